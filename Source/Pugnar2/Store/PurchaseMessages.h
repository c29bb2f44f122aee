#pragma once

class APG2HUD;
enum class EStoreResult : int32;

/** What the platform's store has to say to the player. */
namespace PurchaseMessages
{
/** He couldn't buy something. Who has changed his mind knows it. */
void ShowFailure(APG2HUD* HUD, EStoreResult Result);
/** He has asked for what he bought before, and has anything of it or not. */
void ShowRestored(APG2HUD& HUD, EStoreResult Result, bool bAnything);
}
