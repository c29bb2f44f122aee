#pragma once

#include "Store/PG2ShopInventoryTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2ShopItemWidget.generated.h"

class UPG2ControlImage3d;
class UPG2FighterProfile;
class UPG2Image;
class UPG2TextBlock;
struct FStoreItemData;

/** Where the card is shown, which decides what it says. */
enum class EShopItemMode : int32
{
	Shop,
	OwnProfile,
	Inventory,
	/** Without a price. */
	Reward,
	OtherProfile
};

/** A card with an item, or with a pack of coins or diamonds. */
UCLASS()
class UPG2ShopItemWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* ButtonRef;
	UPROPERTY() UPG2Image* FrameImageRef;
	UPROPERTY() UWidget* SelectionImageRef;
	UPROPERTY() UPG2Image* PictureImageRef;
	UPROPERTY() UPG2Image* TrimImageRef;
	UPROPERTY() UPG2Image* MetalImageRef;
	/** What has no drawing of its own, as it looks on a boxer. */
	UPROPERTY() UPG2Image* PhotographImageRef;
	UPROPERTY() UPG2TextBlock* NameTextRef;
	/** Why this pack and no other. */
	UPROPERTY() UPG2TextBlock* BadgeTextRef;
	UPROPERTY() UWidget* StatRef;
	UPROPERTY() UPG2Image* StatImageRef;
	UPROPERTY() UPG2TextBlock* StatTextRef;
	UPROPERTY() UPG2TextBlock* OldPriceTextRef;
	UPROPERTY() UPG2Image* PriceImageRef;
	UPROPERTY() UPG2TextBlock* PriceTextRef;
	UPROPERTY() UWidget* DiscountRef;
	UPROPERTY() UPG2TextBlock* DiscountTextRef;
	UPROPERTY() UWidget* WornImageRef;
	// clang-format on

	TDelegate<void(UPG2ShopItemWidget*)> OnSelected;

	void Setup(EShopItemMode Mode, const FShopInventoryItem& InItem, bool bWorn = false);
	/** On the HUD's atlases. */
	static FString FindBoxerPicture(const FCustomizable& Boxer);
	/** The size goes from 0 to 5. */
	void SetupPack(const FStoreItemData& Pack, bool bDiamonds, int32 PictureSize);
	const FShopInventoryItem& GetItem() const { return Item; }
	void SetSelected(bool bSelected);
	void SetBadge(const FString& Text);
	/** How many there are today, or how long it takes until the next. */
	void ShowVideos(int32 Slot);

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	FShopInventoryItem Item;
	UPROPERTY()
	UPG2ControlImage3d* Photographer;

	/** Clothes have the colours that he has given them. */
	void ShowPicture(const UPG2FighterProfile& Wearer);
	/** Until it is there, a drawing says what kind of thing it is. */
	void TakePhotograph();
	void OnPhotographReady(bool bReady);
	void ForgetPhotograph();
	void ShowPrice(const FString& Icon, const FString& Text, const FString& OldPrice, int32 Discount);
	UFUNCTION()
	void ButtonReleased() { OnSelected.ExecuteIfBound(this); }
};
