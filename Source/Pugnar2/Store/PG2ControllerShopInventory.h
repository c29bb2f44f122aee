#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2EconomyEvent.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "World/TimerManager.h"
#include "PG2ControllerShopInventory.generated.h"

class FPG2PlayerParameters;
class UPG2FighterProfile;
class UPG2PlayerProfile;
class UPG2PlayerProfileManager;
class UPG2ShopAndInventoryBaseWidget;
class UPG2StoreEncouragementWidget;

/** The step before, and the present one. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnStoreTutorialStep, int32, int32);

/** How the shop fills its shelves. */
struct FShopInventoryConfig
{
	bool ItemSetEnabled = false;
	bool RandomItemSetShuffleAndDetection = false;
	int32 GenerateSetChance = 0;
	int32 UniqueSetChance = 0;
	TArray<int32> ShopSetDiscount;
	TArray<int32> ShopSetRarityProbability;

	bool ShowOnlyNew = false;
	bool AppearanceRarity = false;
	bool ShowCareerItem = false;
	bool ShowLotteryItem = true;
	int32 BuyMax = 6;
	int32 RefreshItemsTimeMinutes = 720;
	/** "200 SC": what the next early delivery costs, and the one after that. */
	TArray<FString> RefreshItemsPrices;
	/** Coins for a diamond. */
	int32 SellHcSc = 200;
	int32 SellDiv = 4;
	int32 PromotionPercentageOnScreen = 3;
	TArray<int32> PromotionPercentage;
	TArray<int32> PromotionPercentageProbability;
	/** The lowest and the highest sum of each stat band. */
	TArray<int32> ItemsRarityCategoryRange;
	/** A weight for each stat band, by chapter of the career. */
	TArray<TArray<int32>> ItemsProbabilityChapter;
	TArray<uint8> ItemsMaxRarityOnChapter;
	/** Lowest and highest sum, and the price of items that have none. */
	TArray<int32> ItemsCountData;

	bool TutorialEnabled = false;
	bool TutorialStepLegendaryFightLostEnabled = false;
	TArray<FString> TutorialItemsUIDs;
	TArray<int32> TutorialItemsPromotion;
	int32 TutorialRewardAmount = 10;

	bool ReminderShopEnabled = false;
	bool ReminderShopBossBattleEnabled = false;
	TArray<int32> ReminderShop;
};

/**
 * The shop for clothes and looks, and what the player does with his own. Two of its pages have a few items that change
 * with time, or at once for who pays: 0 for gear and 1 for looks.
 */
UCLASS()
class UPG2ControllerShopInventory : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	static constexpr int32 SectionCount = 2;

	UPROPERTY()
	UPG2ShopAndInventoryBaseWidget* ShopAndInventoryBaseWidget;
	UPROPERTY()
	UPG2StoreEncouragementWidget* ShopEncouragementWidget;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;
	virtual void BeginDestroy() override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void OnProfileReplaced() override;

	/** Other items, or another price for new ones. */
	FSimpleMulticastDelegate OnShopRefreshed;
	FSimpleMulticastDelegate OnSectionHasNewItems;
	FPG2OnStoreTutorialStep OnStoreTutorialStepChanged;

	bool IsFeatureEnabled() const { return bFeatureEnabled; }
	const FShopInventoryConfig& GetConfig() const { return Config; }
	void ReadConfiguration();

	// --- The shelves

	TArray<FShopInventoryItem> GetShopItems(int32 Section);
	void RegenerateSection(int32 Section);
	static TArray<ECustomizableAppearanceType> GetSectionCategories(int32 Section);
	bool IsItemOfferable(const FString& ItemUID, bool bSkipOwned, bool bApplyNewOnly) const;
	/** Items that the player doesn't have yet. */
	TArray<FString> CollectCategoryItems(
		const TArray<ECustomizableAppearanceType>& Categories, const TArray<int32>& Bands) const;
	/** The player didn't want it. */
	bool IsItemNotExcluded(const FString& ItemUID) const { return !NoLongerOfferedItems.Contains(ItemUID); }
	/** The first three, or else those behind them. */
	bool IsSetOfferShown(bool bSetPositions, const TArray<FShopInventoryItem>& ShownItems) const;
	bool IsSectionUnavailable(int32 Section) const;
	/** The price of an item that has none. */
	int32 GetItemCountValue(const FCustomizable& Item) const;

	// --- New items

	int64 GetSecondsToRefresh() const;
	int32 GetRefreshPrice() const;
	ECurrencyType GetRefreshCurrency() const;
	/** There is something that could come. */
	bool CanBeRefreshed() const;
	/** False when the player can't pay, or would pay for nothing. */
	bool BuyRefresh(int32 Where);
	void MarkSectionNew(int32 Section);
	bool HasSectionsWithNewItems() const { return !SectionsWithNewItems.IsEmpty(); }
	void ClearSectionNew(int32 Section) { SectionsWithNewItems.Remove(Section); }
	int32 GetActiveDiscountTokenPromo() const;

	// --- Items as the player sees them

	int32 GetItemStatBand(const FCustomizable* Item) const;
	bool IsItemOwned(const FCustomizable* Item) const;
	bool IsItemWorn(const FCustomizable& Item) const;
	/** What a boxer has on who hasn't anything else. Empty for other places than clothes. */
	static FString GetDefaultItem(ECustomizableAppearanceType Category);
	/** Not what is put on instead of other things. */
	static bool CanBeTakenOff(const FCustomizable& Item);
	/** Percent that are taken off today: by a discount token of the player, or else by the shelf. */
	int32 GetItemPromotion(const FString& ItemUID) const;
	FShopInventoryItem GetItemShopInfo(const FString& ItemUID, int32 Promotion = 0) const;
	TArray<FString> GetOwnedItemUIDs(const TArray<ECustomizableAppearanceType>& Categories) const;
	int32 CountOwnedItems(const TArray<ECustomizableAppearanceType>& Categories) const
	{
		return GetOwnedItemUIDs(Categories).Num();
	}
	/** The best first, but worn ones before all others. Without a count, all from the first on. */
	TArray<FShopInventoryItem> GetOwnedItemsPage(
		const TArray<ECustomizableAppearanceType>& Categories, int32 First = 0, int32 Count = 0) const;

	// --- What the player does. False, and nothing has changed, when it can't be done. All of them save

	/** A price in coins or diamonds takes the place of the shop's. */
	bool BuyItem(const FCustomizable* Item, const FCustomizable::FPrice* GivenPrice = nullptr);
	bool UpgradeItem(const FCustomizable* Item);
	bool EquipItem(const FCustomizable* Item);
	bool UnequipItem(const FCustomizable* Item, bool bEquipDefault);
	bool SellItem(const FCustomizable* Item);

	// --- Lessons and reminders

	int32 GetStoreTutorialStep() const;
	void SetStoreTutorialStep(int32 Step, bool bSilent = false);
	bool IsStoreTutorialActive() const;
	/** The next lesson is where the shop is. */
	bool IsWayToShopTaught() const;
	/** As long as he learns to buy, the shelf has the same items, however often it is filled. */
	bool HasTutorialItems() const;
	void SendTutorialStepShown() { ReportTutorialStep(TEXT("store_tutorial_step_shown")); }
	void SendTutorialStepDone() { ReportTutorialStep(TEXT("store_tutorial_step_done")); }
	void SkipLegendaryFightWait();
	/** After a fight, by how it ended: 1, 4 and 5 bring the reminder nearer, 2 and 3 begin the count anew. */
	void CountReminderEvent(int32 Event, bool bBossBattle);
	/** Null when nobody needs one. */
	UPG2StoreEncouragementWidget* ShowReminderIfDue(int32 Argument);
	void ReleaseEncouragementWidget();

	// --- The screen

	UPG2ShopAndInventoryBaseWidget* ShowShopWidget();
	void HideShopWidget();
	/** An `EShopInventorySection`. */
	int32 GetCurrentSection() const { return CurrentSection; }
	void SetCurrentSection(int32 Section) { CurrentSection = Section; }

	// --- Its state as a text

	FString SaveState() const;
	void LoadState(const FString& Text);

private:
	/** What a section has on its shelves. */
	struct FShelf
	{
		TArray<FString> ItemUIDs;
		TArray<int32> Promotions;
	};
	/** Items that go together stand at the beginning. */
	static constexpr int32 SetSize = 3;

	FShopInventoryConfig Config;
	TArray<FShelf> Shelves;
	TArray<FString> NoLongerOfferedItems;
	TArray<int32> SectionsWithNewItems;
	int64 NextRefreshTime = 0;
	int32 RefreshPriceIndex = 0;
	int64 RefreshPriceResetTime = 0;
	float TickAccumulator = 0.0f;
	int32 CurrentSection = ESIS_NONE;
	bool bConfigurationRead = false;
	bool bFeatureEnabled = false;
	bool bSetOfferPlaced = false;
	int32 ReminderShopFirst = -1;
	int32 ReminderShopCounter = 0;
	FTimerHandle WidgetTimer;

	UPG2PlayerProfile* GetProfile() const;
	UPG2FighterProfile* GetFighter() const;
	UPG2PlayerProfileManager* GetPurse();
	int64 GetNow() const;
	/** The same, or a guess until the server has told it. */
	int64 GetLikelyNow() const;
	int32 GetChapter() const;

	void ReadShelfSettings(const FPG2PlayerParameters& Parameters);
	void ReadSetSettings();
	void ReadLessonSettings(const FPG2PlayerParameters& Parameters);
	void LoadProfileState();
	void SaveProfileState();
	void CheckRefreshPricesReset();

	int64 GetRefreshSeconds() const;
	void RefreshIfDue();
	void ScheduleNextRefresh(bool bMarkNew);
	void ReportRefresh(const TCHAR* Trigger, int32 Where);
	/** The mark stands between an item and its promotion. */
	void AddOfferedItems(FPG2EventParameters& Parameters, const TCHAR* PromotionMark) const;
	FString GetNextRefreshPrice() const;

	TArray<FString> GenerateSectionItems(int32 Section);
	TArray<FString> CollectBandCandidates(int32 Band, int32 Section) const;
	/** What the next delivery may bring of it. */
	TArray<FString> CollectOffers(int32 Band, int32 Section) const;
	bool HasMoreToOffer(int32 Section) const;
	/** How strong its items are depends on the player's career. */
	bool HasBands(int32 Section) const;
	TArray<int32> GetBandWeights() const;
	int32 PickItemBand(const TArray<int32>& Exhausted) const;
	void TryPlaceSetOffer(TArray<FString>& Result);
	TArray<const FCustomizable*> FindSetToPlace(const FCustomizable& Candidate, bool bItemSet) const;
	void PlaceSetItems(const TArray<const FCustomizable*>& Set, TArray<FString>& Result);
	void GroupSetItems(TArray<FString>& ItemUIDs) const;
	/** Those before the first keep what they have. */
	void AssignPromotions(TArray<int32>& Promotions, int32 First) const;

	void AddOfferParameters(FPG2EventParameters& Parameters, const FShopInventoryItem& Item) const;
	void AddInventoryCountParameters(FPG2EventParameters& Parameters) const;
	void ReportItem(const TCHAR* Event, const FCustomizable& Item, bool bBodyIsGear);
	/** Where he wears it. */
	TArray<ECustomizableAppearanceType> GetPlacesOnFighter(const FCustomizable& Item) const;

	void ReportTutorialStep(const TCHAR* Event);
	void ApplyTutorialItems();
	void StartTutorial();
	void ArmReminder();
};
