#pragma once

#include "CoreMinimal.h"
#include "PG2MenuBoxerReaction.generated.h"

struct FCustomizable;

// clang-format off
/** What the boxer of the menus does when he tries something on, or gets it. */
UENUM()
enum class EMenuBoxerReactionAnim : uint8
{
	MBRA_None,
	MBRA_PreviewNormalGloves, MBRA_PreviewNormalPants, MBRA_PreviewNormalBoots,
	MBRA_PreviewNormalHair, MBRA_PreviewNormalBeard, MBRA_PreviewNormalMustache,
	MBRA_PreviewNormalLeftTattoo, MBRA_PreviewNormalRightTattoo,
	MBRA_PreviewNormalChestTattoo, MBRA_PreviewNormalBackTattoo,
	MBRA_PreviewPremiumGloves, MBRA_PreviewPremiumPants, MBRA_PreviewPremiumBoots,
	MBRA_PreviewPremiumHair, MBRA_PreviewPremiumBeard, MBRA_PreviewPremiumMustache,
	MBRA_PreviewPremiumLeftTattoo, MBRA_PreviewPremiumRightTattoo,
	MBRA_PreviewPremiumChestTattoo, MBRA_PreviewPremiumBackTattoo,
	MBRA_PreviewRareGloves, MBRA_PreviewRarePants, MBRA_PreviewRareBoots,
	MBRA_PreviewRareHair, MBRA_PreviewRareBeard, MBRA_PreviewRareMustache,
	MBRA_PreviewRareLeftTattoo, MBRA_PreviewRareRightTattoo,
	MBRA_PreviewRareChestTattoo, MBRA_PreviewRareBackTattoo,
	MBRA_BuyNormalGloves, MBRA_BuyNormalPants, MBRA_BuyNormalBoots,
	MBRA_BuyNormalHair, MBRA_BuyNormalBeard, MBRA_BuyNormalMustache,
	MBRA_BuyNormalLeftTattoo, MBRA_BuyNormalRightTattoo,
	MBRA_BuyNormalChestTattoo, MBRA_BuyNormalBackTattoo,
	MBRA_BuyPremiumGloves, MBRA_BuyPremiumPants, MBRA_BuyPremiumBoots,
	MBRA_BuyPremiumHair, MBRA_BuyPremiumBeard, MBRA_BuyPremiumMustache,
	MBRA_BuyPremiumLeftTattoo, MBRA_BuyPremiumRightTattoo,
	MBRA_BuyPremiumChestTattoo, MBRA_BuyPremiumBackTattoo,
	MBRA_BuyRareGloves, MBRA_BuyRarePants, MBRA_BuyRareBoots,
	MBRA_BuyRareHair, MBRA_BuyRareBeard, MBRA_BuyRareMustache,
	MBRA_BuyRareLeftTattoo, MBRA_BuyRareRightTattoo,
	MBRA_BuyRareChestTattoo, MBRA_BuyRareBackTattoo,
	MBRA_Victory, MBRA_VIP_presenting_01, MBRA_VIP_presenting_02, MBRA_VIP_presenting_03,
	MBRA_VIP_presenting_04, MBRA_VIP_presenting_05,
	MBRA_MAX
};
// clang-format on

/** The words that the name of a reaction is made of. */
struct FMenuBoxerReactionKey
{
	FString Category = TEXT("Gloves");
	FString Rarity = TEXT("Normal");
	/** "Buy" or "Preview". */
	FString Action = TEXT("Buy");

	explicit FMenuBoxerReactionKey(const FCustomizable* Item);

	EMenuBoxerReactionAnim FindReaction() const;
	/** The one that comes closest. */
	const TCHAR* GetGesture() const;

	/** The boxer of the menus shows what he thinks of it, and one hears what is done to him. */
	static void Play(const FCustomizable* Item, bool bBought);
};
