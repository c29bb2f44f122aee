#include "Core/Clock.h"
#include "Core/Files/FileManager.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "Server/PG2ControllerServer.h"
#include "Store/DueGifts.h"
#include "Store/PG2VipManager.h"
#include "Store/ShopFixture.h"

namespace
{
const FString Bundle = TEXT("com.tessaryworks.pugnar2.");
const TCHAR* const Boxer = TEXT("body_24");

/** A purchase from its first answer to the restore years later. */
class PurchaseLife : public FShopFixture
{
protected:
	EStoreResult Result = EStoreResult::Unknown;

	void SetUp() override
	{
		FShopFixture::SetUp();
		Sell(TEXT("diamonds_5"));
		Sell(TEXT("offer_butcher"));
		Sell(TEXT("metal_golem_pack_double_offer"));
		Sell(TEXT("sub_a_week"), 7);
		Sell(TEXT("sub_a_month_d20"), 31);
		Sell(TEXT("sub_micro_old"), 31);
		Open();
		// The shelves were empty when the game began.
		WaitDays(0);
		Store->OnPurchaseResult.AddLambda(
			[this](EStoreResult NewResult, const FStorePurchase&, bool) { Result = NewResult; });
	}
	static void Sell(const TCHAR* Name, int32 Days = 0)
	{
		FScriptedStore::Get().Products.Add({Bundle + Name, 9.99f, TEXT("USD"), Days});
	}
	void Buy(const TCHAR* Name, EStoreResult Answer = EStoreResult::Success)
	{
		FScriptedStore::Get().Answer = Answer;
		Store->Trigger(Name);
		Wait(1.0f);
	}
	void Restore()
	{
		Store->RestorePurchases();
		Wait(1.0f);
	}
	/** The store's account stays. */
	void BeginAnew()
	{
		GameInstance->GetProfilesManager()->ResetProfile(true, true);
		GetFighter()->ValidateInventory();
		Wait(1.0f);
	}
	void WaitDays(int32 Days)
	{
		FClock::Advance(FTimespan::FromDays(Days));
		Store->FinishTransactions();
		Wait(1.0f);
	}
	int32 CountOpenTransactions()
	{
		int32 Count = -1;
		FScriptedStore::Get().QueryOpenTransactions(FOnStoreTransactions::CreateLambda(
			[&Count](const TArray<FStoreTransaction>& Transactions) { Count = Transactions.Num(); }));
		Wait(1.0f);
		return Count;
	}
	void SetOffers(const TCHAR* Contents)
	{
		SetSection(TEXT("StoreOffersConfig"), Contents);
		GameInstance->GetControllerOffers()->ReadConfig(*GameInstance->GetControllerOnlineSettings());
	}
	bool HasBoxer(const TCHAR* UID) const { return GetFighter()->HasItem(ECustomizableAppearanceType::ECAT_Body, UID); }
	bool IsMember() const { return Store->IsSubscriptionActive(StoreSubscription_A); }
	void Restart()
	{
		GameInstance->GetProfilesManager()->ReloadProfile();
		WaitDays(0);
	}
	/** As at every start, until the server answers. */
	void WaitForServer()
	{
		SetSection(TEXT("KELP_Configurations"), TEXT(R"({"Address_PROD": "localhost"})"));
		GameInstance->GetControllerServer()->Init(GameInstance);
		ASSERT_EQ(Store->GetServerTimestamp(), -1);
	}
	/** Packs, offers, pairs of boxers, and memberships. */
	TArray<FString> GetEverythingOnSale() const
	{
		TArray<FString> Names = GameInstance->GetControllerOffers()->GetStoreOfferNames();
		Names.Append(GameInstance->GetControllerDoubleOffer()->GetProductIds());
		for (const FStoreItemData& Pack : Store->Products)
			Names.Append(Pack.GetAllProductIds());
		for (int32 Type = StoreSubscription_A; Type <= StoreSubscription_D_Yearly; ++Type)
			Names.Add(PG2StoreSubscriptions::GetProductId(Type));
		Names.RemoveAll([](const FString& Name) { return Name.IsEmpty(); });
		return Names;
	}
	/** All that somebody may have paid for. */
	TArray<int32> GetBelongings() const
	{
		const UPG2PlayerProfile& Profile = *GetProfile();
		TArray<int32> Things = GetWealth();
		Things.Append({Profile.GetStandUpTickets(), Profile.GetDiscountTokens(), Profile.GetRoadToGloryTokens(),
			Profile.HasPremiumBoxingPass(), Store->IsSubscriptionActive(StoreSubscription_Any)});
		for (const uint8 Count : GetFighter()->Inventory.Boosts)
			Things.Add(Count);
		for (int32 Category = 0; Category < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Category)
			Things.Add(Shop->CountOwnedItems({static_cast<ECustomizableAppearanceType>(Category)}));
		return Things;
	}
	/** What can be spent. */
	TArray<int32> GetWealth() const
	{
		return {GetProfile()->GetGems(), GetProfile()->GetCoins(), GetFighter()->GetModePoints(),
			GetProfile()->GetOwnedItemCount(TEXT("GOLD"))};
	}
};

class StartWithoutStore : public PurchaseLife
{
protected:
	void SetUp() override
	{
		FShopFixture::SetUp();
		Open();
	}
};
}

TEST_F(PurchaseLife, RestoringGivesThingsOnceAndMoneyNever)
{
	const struct
	{
		const TCHAR* Product;
		const TCHAR* Item;
	} Cases[] = {{TEXT("diamonds_5"), TEXT("")}, {TEXT("offer_butcher"), Boxer},
		{TEXT("metal_golem_pack_double_offer"), TEXT("body_20")}};
	for (const auto& Case : Cases)
	{
		Buy(Case.Product);
		EXPECT_TRUE(GetProfile()->IsProductPurchased(Bundle + Case.Product));
	}
	const TArray<int32> Bought = GetWealth();
	Restore();
	EXPECT_TRUE(GetWealth() == Bought);

	BeginAnew();
	const TArray<int32> New = GetWealth();
	Restore();
	EXPECT_TRUE(GetWealth() == New);
	for (const auto& Case : Cases)
		EXPECT_TRUE(!*Case.Item || HasBoxer(Case.Item)) << FString(Case.Item).ToUtf8();
}

TEST_F(PurchaseLife, NobodyPaysTwice)
{
	const struct
	{
		const TCHAR* Product;
		EStoreResult Answer;
		EStoreResult Told;
	} Cases[] = {{TEXT("offer_butcher"), EStoreResult::Restored, EStoreResult::Restored},
		{TEXT("offer_butcher"), EStoreResult::AlreadyOwned, EStoreResult::Restored},
		// They were spent long ago.
		{TEXT("diamonds_5"), EStoreResult::AlreadyOwned, EStoreResult::Failed},
		{TEXT("offer_butcher"), EStoreResult::Cancelled, EStoreResult::Cancelled}};
	for (const auto& Case : Cases)
	{
		BeginAnew();
		const TArray<int32> Before = GetWealth();
		Buy(Case.Product, Case.Answer);
		EXPECT_EQ(Result, Case.Told);
		EXPECT_TRUE(GetWealth() == Before);
		EXPECT_EQ(HasBoxer(Boxer), Case.Told == EStoreResult::Restored);
	}
}

TEST_F(PurchaseLife, WhatIsApprovedLateArrivesAndCounts)
{
	const int32 Gems = GetProfile()->GetGems();
	FScriptedStore::Get().Approve(Bundle + TEXT("diamonds_5"));
	for (int32 Look = 0; Look < 2; ++Look)
	{
		Store->FinishTransactions();
		Wait(1.0f);
		EXPECT_EQ(GetProfile()->GetGems(), Gems + 700);
	}
	EXPECT_TEXT(GetProfile()->GetLastPurchaseCurrencyCode(), TEXT("USD"));
	// Also who looks for it himself gets all of it.
	FScriptedStore::Get().Approve(Bundle + TEXT("diamonds_5"));
	Restore();
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 1400);
}

TEST_F(StartWithoutStore, WhatWasPaidArrivesWithThePrices)
{
	const int32 Gems = GetProfile()->GetGems();
	FScriptedStore::Get().Approve(Bundle + TEXT("diamonds_5"));
	WaitDays(0);
	EXPECT_EQ(GetProfile()->GetGems(), Gems);
	// The player is back in the net and looks into the shop.
	Sell(TEXT("diamonds_5"));
	Store->TriggerQuery();
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 700);
}

TEST_F(PurchaseLife, ArrivesInTheProfileThatStays)
{
	BeginAnew();
	const int32 Gems = GetProfile()->GetGems();
	WaitForServer();
	Buy(TEXT("diamonds_5"));
	// Neither is there the platform's store for a while.
	const TArray<FStoreProduct> Products = std::exchange(FScriptedStore::Get().Products, {});
	WaitDays(0);
	FScriptedStore::Get().Products = Products;
	WaitDays(0);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 700);
	// As when the player's own comes from another device.
	BeginAnew();
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 700);

	GameInstance->GetControllerServer()->Shutdown();
	WaitDays(0);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 700);
	BeginAnew();
	EXPECT_EQ(GetProfile()->GetGems(), Gems) << "The store has forgotten it.";
}

TEST_F(PurchaseLife, PaidHoursBeginWhenTheTimeIsKnown)
{
	constexpr int64 Week = 168 * 3600;
	Sell(TEXT("offer_maverick"));
	WaitForServer();
	Buy(TEXT("offer_maverick"));
	EXPECT_TRUE(DueGifts::GiveForgotten(GetPlayerPurse(*GameInstance)).IsEmpty());
	GameInstance->GetControllerServer()->Shutdown();
	for (int32 Start = 0; Start < 2; ++Start)
	{
		DueGifts::GiveForgotten(GetPlayerPurse(*GameInstance));
		EXPECT_EQ(GetProfile()->GetEnergyUnlimitedSecondsLeft(), Week);
	}
}

TEST_F(PurchaseLife, WaitsForTheSettingsThatSayWhatIsInIt)
{
	const int32 Coins = GetProfile()->GetCoins();
	FScriptedStore::Get().Approve(Bundle + TEXT("offer_carnival"));
	const TCHAR* const Right = TEXT(R"({"offer_carnival": "Carnival, false, Coins 500"})");
	for (const TCHAR* Contents : {TEXT(R"({"offer_carnival": "Carnival, false, Cions 500"})"), Right})
	{
		WaitDays(0);
		EXPECT_EQ(GetProfile()->GetCoins(), Coins);
		SetOffers(Contents);
	}
	for (int32 Look = 0; Look < 2; ++Look)
	{
		WaitDays(0);
		EXPECT_EQ(GetProfile()->GetCoins(), Coins + 500);
	}

	// It may also be withdrawn while he pays.
	Sell(TEXT("offer_carnival"));
	Store->Trigger(TEXT("offer_carnival"));
	SetOffers(TEXT("{}"));
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetCoins(), Coins + 500);
	SetOffers(Right);
	WaitDays(0);
	EXPECT_EQ(GetProfile()->GetCoins(), Coins + 1000);
}

TEST_F(PurchaseLife, EndsAtTheStoreAsSoonAsThereIsRoomAgain)
{
	const FString Path = UPG2ProfilesManager::GetProfileFilePath();
	IFileManager::Get().Delete(*Path);
	// Stands where the file belongs.
	IFileManager::Get().MakeDirectory(*Path);
	Buy(TEXT("diamonds_5"));
	EXPECT_EQ(CountOpenTransactions(), 1);
	IFileManager::Get().DeleteDirectory(*Path);
	Wait(10.0f);
	EXPECT_EQ(CountOpenTransactions(), 0);
}

TEST_F(PurchaseLife, IsRestoredWhenTheSettingsSayAgainWhatIsInIt)
{
	const TCHAR* const Right = TEXT(R"({"offer_butcher": "ButcherOffer, false, Item body_24"})");
	SetOffers(Right);
	Buy(TEXT("offer_butcher"));
	BeginAnew();
	SetOffers(TEXT("{}"));
	Restore();
	Buy(TEXT("offer_butcher"), EStoreResult::AlreadyOwned);
	EXPECT_EQ(Result, EStoreResult::Failed);
	SetOffers(Right);
	Restore();
	EXPECT_TRUE(HasBoxer(TEXT("body_24")));
}

TEST_F(PurchaseLife, APairWaitsForBothBoxers)
{
	const TCHAR* const Section = TEXT("DoubleOffer_golem");
	const FString Golem = GameInstance->GetControllerOnlineSettings()->GetString(TEXT("SkinUID"), Section);
	FScriptedStore::Get().Approve(Bundle + TEXT("metal_golem_pack_double_offer"));
	SetSection(Section, TEXT(R"({"SkinUID": "nobody"})"));
	WaitDays(0);
	SetSection(Section, *(TEXT("{\"SkinUID\": \"") + Golem + TEXT("\"}")));
	WaitDays(0);
	EXPECT_TRUE(HasBoxer(*Golem));
}

TEST_F(PurchaseLife, MembersSellNothingThatComesAgain)
{
	Buy(TEXT("sub_a_week"));
	const FCustomizable& Boxer = *Items->FindItem(Store->GetSubscriptionConfig(StoreSubscription_A).BoxerBodyId);
	EXPECT_GT(Items->GetWithClothes(Boxer).Num(), 1);
	for (const FCustomizable* Each : Items->GetWithClothes(Boxer))
		EXPECT_FALSE(Shop->SellItem(Each)) << Each->ItemUID.ToUtf8();
}

TEST_F(PurchaseLife, AMembershipLastsAsLongAsItIsPaidFor)
{
	const FString Week = Bundle + TEXT("sub_a_week");
	Buy(TEXT("sub_a_week"));
	WaitDays(6);
	Restore();
	EXPECT_TRUE(IsMember());
	WaitDays(20);
	EXPECT_TRUE(IsMember()) << "renewed";
	BeginAnew();
	Restore();
	EXPECT_TRUE(IsMember()) << "on another device";
	EXPECT_TEXT(GetProfile()->FindNamedValue(TEXT("A")), TEXT("Weekly"));

	WaitForServer();
	EXPECT_TRUE(IsMember());
	GameInstance->GetControllerServer()->Shutdown();

	FScriptedStore::Get().Cancel(Week);
	EXPECT_TRUE(IsMember());
	WaitDays(7);
	EXPECT_FALSE(IsMember());
	WaitDays(700);
	BeginAnew();
	Restore();
	EXPECT_FALSE(IsMember()) << "long over";

	Buy(TEXT("sub_a_week"));
	EXPECT_TRUE(IsMember());
	FScriptedStore::Get().Refund(Week);
	WaitDays(0);
	EXPECT_FALSE(IsMember());
}

TEST_F(PurchaseLife, RenewalsReachAGameThatStaysOpen)
{
	Buy(TEXT("sub_a_week"));
	const auto WaitADay = [this]
	{
		FClock::Advance(FTimespan::FromDays(1));
		const bool bMember = IsMember();
		Wait(1.0f);
		return bMember && IsMember();
	};
	for (int32 Day = 0; Day < 31; ++Day)
		EXPECT_TRUE(WaitADay()) << Day;

	// For whoever puts the device away, several weeks are paid for before the game hears of one.
	FClock::Advance(FTimespan::FromDays(21));
	Wait(1.0f);
	EXPECT_TRUE(IsMember());

	// When a device wakes up, it may take a moment to find the network.
	const TArray<FStoreProduct> Products = std::exchange(FScriptedStore::Get().Products, {});
	FClock::Advance(FTimespan::FromDays(21));
	Wait(1.0f);
	FScriptedStore::Get().Products = Products;
	FClock::Advance(FTimespan::FromMinutes(2));
	Wait(1.0f);
	EXPECT_TRUE(IsMember());

	// The week that is paid for ends after four days, and nobody hears of the next one until the store is back.
	FScriptedStore::Get().Products.Empty();
	for (int32 Day = 0; Day < 6; ++Day)
		EXPECT_TRUE(WaitADay()) << Day;
	EXPECT_FALSE(WaitADay());
	FScriptedStore::Get().Products = Products;
	WaitDays(0);
	EXPECT_TRUE(IsMember());

	FScriptedStore::Get().Cancel(Bundle + TEXT("sub_a_week"));
	FClock::Advance(FTimespan::FromDays(7));
	Wait(1.0f);
	EXPECT_FALSE(IsMember());
}

TEST_F(PurchaseLife, MembersHaveTheLongestOfTheirPlansOnEveryDevice)
{
	const auto GetPlan = [this] { return GetProfile()->FindNamedValue(TEXT("A")); };
	Sell(TEXT("sub_a_year"), 366);
	Buy(TEXT("sub_a_week"));
	Buy(TEXT("sub_a_year"));
	EXPECT_TEXT(GetPlan(), TEXT("Yearly"));
	EXPECT_EQ(Store->GetMemberPeriod(StoreSubscription_A), 2);
	BeginAnew();
	WaitDays(0);
	EXPECT_TEXT(GetPlan(), TEXT("Yearly"));
	FScriptedStore::Get().Refund(Bundle + TEXT("sub_a_year"));
	WaitDays(0);
	EXPECT_TEXT(GetPlan(), TEXT("Weekly"));
	Buy(TEXT("sub_a_year"));
	EXPECT_TEXT(GetPlan(), TEXT("Yearly"));
}

TEST_F(PurchaseLife, AFreeTrialIsPromisedOnce)
{
	Sell(TEXT("sub_a_week_3d"), 7);
	Store->TriggerQuery();
	Wait(1.0f);
	EXPECT_TEXT(Store->GetSubscriptionProduct(StoreSubscription_A_Weekly).FreeTrial, TEXT("3 DAYS"));
	EXPECT_TEXT(PG2StoreSubscriptions::ParseProduct(TEXT("sub_a_year_1m")).FreeTrial, TEXT("1 MONTH"));
	Store->BuySubscriptionByType(StoreSubscription_A_Weekly);
	Wait(1.0f);
	EXPECT_TRUE(Store->GetSubscriptionProduct(StoreSubscription_A_Weekly).FreeTrial.IsEmpty());
}

TEST_F(PurchaseLife, AnotherPlanOfTheClubEndsItsFreeTrialToo)
{
	Sell(TEXT("sub_a_week_3d"), 7);
	Store->TriggerQuery();
	Buy(TEXT("sub_a_month_d20"));
	EXPECT_TRUE(Store->GetSubscriptionProduct(StoreSubscription_A_Weekly).FreeTrial.IsEmpty());
	EXPECT_FALSE(Store->HasBeenMember(StoreSubscription_D_Weekly));
}

TEST_F(PurchaseLife, WhoHasConditionWithoutEndIsntOfferedIt)
{
	Buy(TEXT("sub_micro_old"));
	EXPECT_TRUE(GetProfile()->IsMicroSubscriptionBought());
}

TEST_F(PurchaseLife, MembersBecomeVips)
{
	EXPECT_FALSE(Store->GetSubscriptionPrice(StoreSubscription_A_Monthly).IsEmpty()) << "only with a discount";
	EXPECT_EQ(Store->GetSubscriptionProduct(StoreSubscription_A_Monthly).DiscountPercent, 20);
	Store->BuySubscriptionByType(StoreSubscription_A_Monthly);
	Wait(1.0f);
	EXPECT_TRUE(IsMember());
	EXPECT_EQ(GetProfile()->GetVipPoints(), 40);
	EXPECT_FALSE(UPG2VipManager::IsProfileVip(*GetProfile()));
	Buy(TEXT("diamonds_5"));
	EXPECT_EQ(GetProfile()->GetVipPoints(), 140);
	EXPECT_TRUE(UPG2VipManager::IsProfileVip(*GetProfile()));
}

TEST_F(PurchaseLife, EverythingOnSaleIsWorthItsMoney)
{
	for (const FString& Name : GetEverythingOnSale())
	{
		SCOPED_TRACE(Name.ToUtf8());
		Sell(*Name);
		BeginAnew();
		const TArray<int32> Before = GetBelongings();
		for (const EStoreResult Refusal : {EStoreResult::Unknown, EStoreResult::Failed, EStoreResult::Cancelled,
				 EStoreResult::Invalid, EStoreResult::NotAllowed})
		{
			Buy(*Name, Refusal);
			EXPECT_TRUE(GetBelongings() == Before);
			EXPECT_EQ(Result, Refusal);
		}
		Buy(*Name);
		const TArray<int32> Bought = GetBelongings();
		EXPECT_FALSE(Bought == Before);
		for (int32 Index = 0; Index < Before.Num(); ++Index)
			EXPECT_GE(Bought[Index], Before[Index]);
		Restart();
		EXPECT_TRUE(GetBelongings() == Bought);
		// Memberships would be there at once for whoever begins anew.
		if (PG2StoreSubscriptions::ParseProduct(Name).bSubscription)
			FScriptedStore::Get().Refund(Bundle + Name);
	}
	BeginAnew();
	const TArray<int32> Poor = GetWealth();
	WaitDays(700);
	Restore();
	EXPECT_TRUE(GetWealth() == Poor);
	EXPECT_TRUE(HasBoxer(Boxer));
	EXPECT_TRUE(GetProfile()->HasPremiumBoxingPass());
}

TEST_F(PurchaseLife, AMembershipOutlivesAClockThatWasAhead)
{
	Buy(TEXT("sub_a_week"));
	FScriptedStore::Get().Cancel(Bundle + TEXT("sub_a_week"));
	for (const int32 Days : {8, -8})
	{
		FClock::Advance(FTimespan::FromDays(Days));
		Wait(1.0f);
		EXPECT_EQ(IsMember(), Days < 0);
	}
}

TEST_F(PurchaseLife, WhoeverBeginsAFightAsAMemberEndsItAsOne)
{
	Buy(TEXT("sub_a_week"));
	FScriptedStore::Get().Cancel(Bundle + TEXT("sub_a_week"));
	UPG2ControllerTimedEvents* TimedEvents = GameInstance->GetControllerTimedEvents();
	TimedEvents->AddTimedEvent({.Type = ETimedEvent::Fight});
	WaitDays(7);
	EXPECT_TRUE(IsMember());
	TimedEvents->RemoveTimedEvents(ETimedEvent::Fight);
	FClock::Advance(FTimespan::FromMinutes(1.0));
	Wait(1.0f);
	EXPECT_FALSE(IsMember());
}
