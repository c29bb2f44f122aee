#pragma once

#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2StoreItemData.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2ShopAndInventoryBaseWidget.generated.h"

class UGridPanel;
class UPG2AllStatsPage;
class UPG2BoxingNightTutorial;
class UPG2ControllButtonRhomboidCash;
class UPG2ControllerShopInventory;
class UPG2ControllerShopMicropayments;
class UPG2ScrollBox;
class UPG2ShopIndexedButtonsWidget;
class UPG2ShopItemWidget;
class UPG2TextBlock;
enum class EStoreResult : int32;
struct FStorePurchase;

/** What a lesson of the shop waits for. */
enum class EShopLessonAction : uint8
{
	/** Anywhere. */
	Tap,
	Choose,
	Buy,
	GoToInventory,
	Wear
};

/**
 * The shop with all its pages, and next to them those of the player's own things. What is chosen is tried on by the
 * boxer beside it, who gets his own clothes back afterwards.
 */
UCLASS()
class UPG2ShopAndInventoryBaseWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ShopIndexedButtonsWidget* MainSectionsRef;
	UPROPERTY() UPG2ShopIndexedButtonsWidget* SectionsRef;
	UPROPERTY() UPG2ScrollBox* ItemsScrollBoxRef;
	UPROPERTY() UGridPanel* ItemsGridRef;
	UPROPERTY() UPG2TextBlock* EmptyTextRef;
	UPROPERTY() UWidget* RefreshRef;
	UPROPERTY() UPG2TextBlock* RefreshTextRef;
	UPROPERTY() UPG2ControllButtonRhomboidCash* RefreshButtonRef;
	UPROPERTY() UWidget* DetailsRef;
	UPROPERTY() UPG2TextBlock* ItemNameTextRef;
	/** Only some do more than raise statistics. */
	UPROPERTY() UPG2TextBlock* ItemDescriptionTextRef;
	UPROPERTY() UPG2ControllButtonRhomboidCash* BuyButtonRef;
	UPROPERTY() UPG2ControllButtonRhomboidCash* EquipButtonRef;
	UPROPERTY() UPG2ControllButtonRhomboidCash* UpgradeButtonRef;
	UPROPERTY() UPG2ControllButtonRhomboidCash* SellButtonRef;
	UPROPERTY() UWidget* StatsRef;
	UPROPERTY() UPG2AllStatsPage* StatsPageRef;
	UPROPERTY() UPG2Button* BackButtonRef;
	UPROPERTY() UPG2TextBlock* BackTextRef;
	/** Beside what is sold for money. */
	UPROPERTY() UPG2Button* VipButtonRef;
	UPROPERTY() UPG2TextBlock* VipTextRef;
	UPROPERTY() UPG2Button* OffersButtonRef;
	UPROPERTY() UPG2TextBlock* OffersTextRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	// clang-format on

	FSimpleDelegate OnBack;

	/** An `EShopInventorySection`. */
	void SetSection(int32 Section);
	/** Goes to the page where the item is and chooses it. */
	void ShowItem(const FString& ItemUID);
	/** Once the page is chosen, by the player or by what led him there. */
	void BeginLessons(bool bLed);

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeConstruct() override;
	virtual void NativeDestruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	UPROPERTY()
	TArray<UPG2ShopItemWidget*> Cards;
	/** Shown on the cards of coins and diamonds. */
	TArray<FStoreItemData> Packs;
	int32 Section = ESIS_NONE;
	/** Among the cards. */
	int32 Selected = INDEX_NONE;
	int64 ShownSeconds = -1;

	UPG2ControllerShopInventory* GetShop() const;
	UPG2ControllerShopMicropayments* GetMicropayments() const;
	bool IsMoneySection() const { return Section == ESIS_SHOP_COINS || Section == ESIS_SHOP_DIAMONDS; }
	bool IsInventory() const { return Section >= ESIS_INVENTORY_GEAR && Section < ESIS_NONE; }

	void ShowSectionButtons();
	void MarkNewItems();
	void Refresh();
	void UpdateRefreshButton() const;
	void ShowItems(const TArray<FShopInventoryItem>& Items);
	void ShowPacks();
	UPG2ShopItemWidget* GetCard(int32 Index);
	void HideCardsFrom(int32 Index);
	/** Those that are paid for with videos have to wait now and then. */
	void UpdateVideoPacks();
	TArray<FShopInventoryItem> GetItems() const;

	void Select(UPG2ShopItemWidget* Card);
	/** Chooses what a video pays for, if this page has it. */
	void ShowVideoPack();
	/** Hair and tattoos aren't seen on somebody else's body. The player is asked to take that off first. */
	void AskToSee(const FCustomizable& Item) const;
	void ShowDetails();
	/** On the button with which a pack is bought for money. */
	void ShowStorePrice(const FString& ProductId) const;
	void ShowPackDetails(const FStoreItemData& Pack);
	void ShowItemDetails(const FShopInventoryItem& Item);
	void HideDetails();
	/** Null puts his own clothes back on. */
	void TryOn(const FCustomizable* Item) const;
	const FShopInventoryItem* GetSelectedItem() const;
	/** Of an item or a pack; empty without a choice. */
	FString GetSelectedId() const;
	void SellSelected();

	void ShowLesson();
	/** The trainer keeps quiet while the player looks at something else, and goes on when he is back. */
	void ContinueLessonOfPage();
	void FinishLesson(EShopLessonAction Action);
	/** The lesson goes on with what can be bought or put on, and back from anything else. */
	void FollowChoice();
	bool IsLearning() const;
	bool HasSomethingToPutOn() const;
	/** The one that the lessons are about. */
	UPG2Button* FindFirstItemCard() const;
	void GiveMoneyForFirstItem() const;
	void OpenMenu(const TCHAR* MenuName) const;
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);

	// clang-format off
	UFUNCTION() void MainSectionSelected(int32 Index);
	UFUNCTION() void SectionSelected(int32 Index);
	UFUNCTION() void BuyReleased();
	UFUNCTION() void EquipReleased();
	UFUNCTION() void UpgradeReleased();
	UFUNCTION() void SellReleased();
	UFUNCTION() void RefreshReleased();
	UFUNCTION() void BackReleased() { OnBack.ExecuteIfBound(); }
	UFUNCTION() void VipReleased() { OpenMenu(TEXT("vip")); }
	UFUNCTION() void LessonTapped() { FinishLesson(EShopLessonAction::Tap); }
	UFUNCTION() void OffersReleased() { OpenMenu(TEXT("specialOffer")); }
	// clang-format on
};
