#pragma once

#include "Boxer/PG2Boost.h"
#include "Controllers/PG2Controller.h"
#include "Items/PG2Customizable.h"
#include "Items/PG2SpecialMove.h"
#include "PG2ControllerItems.generated.h"

/**
 * The catalogue: all that the game knows of items, sets, boosts and special moves. What it hands out lies in its lists
 * and stays valid as long as they don't change.
 */
UCLASS()
class UPG2ControllerItems : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** The one that was initialised last; null before. */
	static UPG2ControllerItems* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;

	UPROPERTY()
	TArray<FBoost> BoostsData;
	TArray<FSpecialMove> SpecialMoves;
	TArray<FCustomizable> Hairs;
	TArray<FCustomizable> Beards;
	TArray<FCustomizable> Moustaches;
	TArray<FCustomizable> Gloves;
	TArray<FCustomizable> Pants;
	TArray<FCustomizable> Boots;
	TArray<FCustomizable> ChestTattoos;
	TArray<FCustomizable> BackTattoos;
	/** For both arms. */
	TArray<FCustomizable> ArmTattoos;
	TArray<FCustomizable> Bodies;
	TArray<FCustomizable> Cloaks;
	TArray<FCustomizableSet> ItemSets;

	/** ECAT_Max gives those of all categories. */
	TArray<FString> GetItemsOfCategory(ECustomizableAppearanceType Category) const;
	const FCustomizable* FindItemInCategory(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	/** Of two items with this UID, the one in the earlier category. */
	const FCustomizable* FindItem(const FString& ItemUID) const;
	const FBoost* FindBoostByUID(const FString& BoostUID) const;
	const FSpecialMove* FindSpecialMove(const FString& SpecialMoveUID) const;

	/** Joins items with their boosts, and sets with their items. Call it when the lists are complete. */
	void LinkRecords();

private:
	/** Null for a category that doesn't exist. */
	const TArray<FCustomizable>* GetList(ECustomizableAppearanceType Category) const;
	FCustomizable* FindItemToLink(const FString& ItemUID) { return const_cast<FCustomizable*>(FindItem(ItemUID)); }
};
