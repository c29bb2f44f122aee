#pragma once

class APG2HUD;
enum class EStoreResult : int32;

/** Tells the player that he couldn't buy something. Who has changed his mind knows it. */
namespace PurchaseMessages
{
void ShowFailure(APG2HUD* HUD, EStoreResult Result);
}
