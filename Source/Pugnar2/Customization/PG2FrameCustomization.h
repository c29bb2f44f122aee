#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "HUD/TWHUDObject.h"
#include "Items/PG2Customizable.h"
#include "PG2FrameCustomization.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlImage3d;
class UPG2ControlItemLevel;
class UPG2ControlItemSet;
class UPG2FighterProfile;
class UPG2PlayerProfileManager;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EFighterStat : uint8;
struct FCustomizable;
struct FCustomizableSet;
struct FFighterInventoryItem;

DECLARE_DELEGATE_OneParam(FPG2OnItemTile, class UPG2FrameCustomization*);

/** An item of the list: its picture, what it does, and what can be done with it. It may also be a set of hair. */
UCLASS()
class UPG2FrameCustomization : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** With a set, the item is one of it. */
	static UPG2FrameCustomization* Create(
		UTWHUDObject* Parent, const FCustomizable& Item, const FCustomizableSet* Set = nullptr)
	{
		return Make<UPG2FrameCustomization>(Parent, Item, Set);
	}
	void Init(UTWHUDObject* NewParent, const FCustomizable& NewItem, const FCustomizableSet* NewSet);

	/** The player wants to see it on the boxer. */
	FPG2OnItemTile OnTried;
	FPG2OnItemTile OnBuy;
	FPG2OnItemTile OnEquip;
	FPG2OnItemTile OnUpgrade;

	/** ECAT_Max when every item goes where it belongs. */
	ECustomizableAppearanceType ListSlot = ECustomizableAppearanceType::ECAT_Max;
	/** Where the fighter wears it. Tattoos fit both arms. */
	ECustomizableAppearanceType GetSlot(const FCustomizable& Part) const;

	void Refresh();
	/** True for what the fighter wears. */
	bool UpdateEquipped();
	const FString& GetItemUID() const;
	const FCustomizable& GetItem() const { return *Item; }
	/** The item, or those of the set. */
	TArray<const FCustomizable*> GetItems() const;
	/** Of all of them that the fighter doesn't have. */
	FCustomizable::FPrice GetPrice() const;
	/** For this price. */
	bool Buy(UPG2PlayerProfileManager& Purse) const;
	/** Takes the picture anew, for example in another colour. */
	void ShowPicture();
	/** Not while somebody explains what it is. */
	void ShowButtons(bool bShown);
	void ReleaseScene();

private:
	UPROPERTY()
	UPG2ControlImage3d* Picture;
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* BuyButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* EquipButton;
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* UpgradeButton;
	UPROPERTY()
	UTWHUDImage* NewMark;
	UPROPERTY()
	UTWHUDImage* DiscountLabel;
	UPROPERTY()
	UTWHUDTextBox* DiscountText;
	UPROPERTY()
	UTWHUDTextBox* StatusText;
	UPROPERTY()
	UTWHUDTextBox* StatsText;
	/** Null for what can't be improved. */
	UPROPERTY()
	UPG2ControlItemLevel* LevelMarks;
	/** Null for what belongs to nothing else. */
	UPROPERTY()
	UPG2ControlItemSet* SetRow;

	const FCustomizable* Item = nullptr;
	const FCustomizableSet* Set = nullptr;

	UPG2FighterProfile* GetFighter() const;
	const FFighterInventoryItem* FindRecord() const;
	void MakeCaption();
	void MakeMarks();
	UPG2ControlButtonRhomboidCash* MakeCashButton(const FName& Area, const FString& Caption);
	bool IsOwned() const;
	void ShowPrice();
	void ShowStats();
	void ShowUpgrade();
};
