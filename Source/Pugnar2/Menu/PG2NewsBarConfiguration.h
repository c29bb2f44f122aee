#pragma once

#include "CoreMinimal.h"
#include "PG2NewsBarConfiguration.generated.h"

enum class ECurrencyType : uint8;

/** What the bar's window shows. */
enum class ENewsBarEntryType : uint32
{
	INFO,
	GIFT,
	OFFER,
	BET,
	ITEM,
	NONE
};

/** What is in the news, all texts in the game's language. */
USTRUCT()
struct FNewsBarConfiguration
{
	GENERATED_BODY()

	FString AlertText;
	FString MainText;
	int32 PixelsPerSecondSpeed = 250;
	bool bXButton = false;
	bool bInteractiveButton = false;
	FString InteractiveButtonText;
	/** Where the button leads, instead of to the window: "goto-store". */
	FString InteractiveButtonAction;

	ENewsBarEntryType EntryType = ENewsBarEntryType::NONE;
	FString WindowTitleText;
	FString WindowMainText;
	/** Names on the HUD's atlases. */
	FString WindowBgImage;
	FString WindowBoxerImage;
	bool bDiscordButton = false;
	FString DiscordButtonText;

	/** A reward text. */
	FString Gift;
	bool bClaimButton = false;
	/** "SC", "HC", or "RV" for so many videos; empty for nothing. */
	FString ClaimCurrency;
	int32 ClaimAmount = 0;
	/** Its kind and name, what it costs now, and perhaps what it cost before: "Item glo_com01_01,5 HC,10 HC". */
	FString Item;
};
