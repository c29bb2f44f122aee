#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Events/EventOffers.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2Customizable.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "OfferScreens/PG2BonusesFrameWidget.h"
#include "OfferScreens/PG2BuyButtonWithDiscount.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "OfferScreens/PG2OfferBaseWidget.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/PlatformStore.h"
#include "Popups/PG2PopupController.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlButtonRhomboidPriceLoaderWidget.h"

namespace
{
/** The offers that come with the game, and a store that sells them. */
class ShippedOffers : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2ControllerOffers& Offers = *Game.GameInstance->GetControllerOffers();
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	UPG2PopupController& Popups = *Game.GetHUD()->GetPopupController();

	ShippedOffers()
	{
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		for (const FString& Name : Offers.GetStoreOfferNames())
			FScriptedStore::Get().Products.Add({TEXT("com.tessaryworks.pugnar2.") + Name, 4.99f, TEXT("USD")});
		Game.GameInstance->GetControllerStore()->TriggerQuery();
		Game.Run(0.3f);
	}
	~ShippedOffers() override
	{
		FScriptedStore::Get().Reset();
		FClock::Restart();
	}

	/** Null for one that isn't to be had now. */
	UPG2OfferBaseWidget* Open(const FStoreOfferInfo& Offer)
	{
		Popups.CloseAllPopups();
		if (!Offers.TryShowOffer({Offer.OfferName}, true, false))
			return nullptr;
		Game.Run(0.2f);
		return Cast<UPG2OfferBaseWidget>(Popups.GetTopPopup()->GetPopupObject());
	}

	static void ExpectWithin(const FVector2D& Screen, const UWidget* Part, const TCHAR* Name)
	{
		const FGeometry Geometry = Part->GetCachedGeometry();
		const FVector2D Start = Geometry.GetAbsolutePosition(), End = Start + Geometry.GetAbsoluteSize();
		EXPECT_TRUE(Start.GetMin() >= -1.0f && End.X <= Screen.X + 1.0f && End.Y <= Screen.Y + 1.0f)
			<< Name << " " << Start.X << "," << Start.Y << " to " << End.X << "," << End.Y;
	}
};
}

TEST_F(ShippedOffers, FitEveryScreenAndBringWhatTheyShow)
{
	// During a sale, the old price stands there, too.
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("OffersDiscounts"),
		TEXT(R"({"Enabled": true, "GlobalEnabled": true, "BadgeEnabled": true, "PriceReductionPercentageGlobal": 50})"));
	for (const FVector2D& Screen : {FVector2D(1280.0f, 720.0f), FVector2D(1170.0f, 540.0f), FVector2D(800.0f, 600.0f)})
	{
		GEngine->GameViewport->SetViewportSize(Screen);
		Game.Frame();
		for (const FString& Product : Offers.GetStoreOfferNames())
		{
			const FStoreOfferInfo& Offer = *Offers.FindStoreOfferByProduct(Product);
			SCOPED_TRACE(*Offer.OfferName);
			if (!Offers.IsOfferAvailable(Offer.OfferName))
				continue;
			const UPG2OfferBaseWidget* Widget = Open(Offer);
			ASSERT_TRUE(Widget);
			ExpectWithin(Screen, Widget->CloseButtonRef, TEXT("cross"));
			ExpectWithin(Screen, Widget->DiscountWidget, TEXT("price"));
			ExpectWithin(Screen, Widget->BonusFrameWidgetRef, TEXT("contents"));
		}
	}

	for (const FString& Product : Offers.GetStoreOfferNames())
	{
		// Whoever pays for the first time gets other settings.
		const FStoreOfferInfo Offer = *Offers.FindStoreOfferByProduct(Product);
		SCOPED_TRACE(*Offer.OfferName);
		// Some have boxers in common.
		const UPG2OfferBaseWidget* Widget = Offers.IsOfferAvailable(Offer.OfferName) ? Open(Offer) : nullptr;
		if (!Widget)
			continue;
		const int32 Gems = Profile.GetGems();
		const FString Diamonds = Offers.DescribeContents(Widget->GetSale()->GetContents())[TEXT("itemsAmount")];
		const bool bDiamonds =
			Offers.DescribeContents(Widget->GetSale()->GetContents())[TEXT("itemsList")].StartsWith(TEXT("Diamonds"));
		Widget->DiscountWidget->BuyButtonRef->ButtonRef->SimulateClick();
		FClock::Advance(FTimespan::FromSeconds(1));
		Game.Run(1.0f);
		EXPECT_EQ(Profile.GetGems(), Gems + (bDiamonds ? FCString::Atoi(*Diamonds) : 0));
		EXPECT_TRUE(Profile.AreAdsRemoved()) << "Who pays is left alone by adverts.";
		for (const FCustomizable* Item : Offers.GetOfferItems(Offer))
			EXPECT_TRUE(Profile.GetCurrentFighter()->HasItem(Item->Category, Item->ItemUID)) << *Item->ItemUID;
	}
}

TEST_F(ShippedOffers, KeepTheirPriceInSightHoweverMuchTheyBring)
{
	const FVector2D Screen(800.0f, 600.0f);
	GEngine->GameViewport->SetViewportSize(Screen);
	Game.Frame();
	const UPG2OfferBaseWidget* Widget = Open(*Offers.FindOffer(TEXT("KostrovOffer")));
	ASSERT_TRUE(Widget);
	for (int32 Row = 0; Row < 6; ++Row)
		Widget->BonusFrameWidgetRef->AddRow({{TEXT("FIGHT PACK")}});
	Game.Run(0.2f);
	ExpectWithin(Screen, Widget->DiscountWidget, TEXT("price"));
}

TEST_F(ShippedOffers, HaveAButtonForVideosWhereTheSettingsSaySo)
{
	const FVector2D Screen(800.0f, 600.0f);
	GEngine->GameViewport->SetViewportSize(Screen);
	Game.Frame();
	for (const FString& Product : Offers.GetStoreOfferNames())
	{
		const FStoreOfferInfo& Offer = *Offers.FindStoreOfferByProduct(Product);
		SCOPED_TRACE(*Offer.OfferName);
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("SegmentationFeatures"),
			*FString::Printf(TEXT(R"({"%s": "%s,RV,3,1440"})"), *Offer.OfferName, *Product));
		const UPG2OfferBaseWidget* Widget = Open(Offer);
		ASSERT_TRUE(Widget && Widget->WatchAdButtonRef);
		EXPECT_TRUE(Widget->WatchAdButtonRef->IsVisible());
		ExpectWithin(Screen, Widget->WatchAdButtonRef, TEXT("button for videos"));
	}
}

TEST_F(ShippedOffers, StandBesidePacksThatGiveWhatTheyShow)
{
	UPG2ControllerShopMicropayments& Shop = *Game.GameInstance->GetControllerShopMicropayments();
	const auto Count = [&](ECurrencyType Currency)
	{
		return Currency == ECurrencyType::ECT_Coins ? Profile.GetCoins()
			: Currency == ECurrencyType::ECT_Gems	? Profile.GetGems()
													: Profile.GetRoadToGloryTokens();
	};
	Profile.AddGems(2000);
	for (const int32 Type : {SMBT_Coins, SMBT_Diamonds, SMBT_RTGTokens})
	{
		for (const FStoreItemData& Pack : Shop.GetPacks(Type))
			FScriptedStore::Get().Products.Add(
				{TEXT("com.tessaryworks.pugnar2.") + Pack.GetProductId(), 4.99f, TEXT("USD")});
	}
	Game.GameInstance->GetControllerStore()->TriggerQuery();
	Game.Run(0.3f);
	for (const int32 Type : {SMBT_Coins, SMBT_Diamonds, SMBT_RTGTokens})
	{
		EXPECT_GT(Shop.GetPacks(Type).Num(), 1);
		for (const FStoreItemData& Pack : Shop.GetPacks(Type))
		{
			SCOPED_TRACE(*Pack.StoreItemId);
			const ECurrencyType Currency = Shop.GetPackCurrency(Pack);
			const int32 Before = Count(Currency);
			if (Pack.IsAds)
				continue;
			EXPECT_TRUE(Shop.Buy(Pack));
			FClock::Advance(FTimespan::FromSeconds(1));
			Game.Run(1.0f);
			EXPECT_EQ(Count(Currency), Before + Pack.Amount);
		}
	}
	const UPG2ControllerGameEvents& Events = *Game.GameInstance->GetControllerGameEvents();
	EXPECT_GT(Events.SumCountsOfType(EGameEvent::DiamondPackBought), 0);
}

TEST_F(ShippedOffers, RunOutAndStayAwayOnceTheyAreBought)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("SegmentationFeatures"), TEXT(R"({"StarterPackOffer": "offer_starter,IAP,10,1440,1,1,1,H-24",
			"FightPackOffer": "U-cheap"})"));
	const FStoreOfferInfo& Starter = *Offers.FindOffer(TEXT("StarterPackOffer"));
	const FStoreOfferInfo& Pack = *Offers.FindOffer(TEXT("FightPackOffer"));
	const UPG2OfferBaseWidget* Widget = Open(Starter);
	ASSERT_TRUE(Widget);
	EXPECT_EQ(Widget->GetSale()->GetSecondsLeft(), 24 * 3600);
	FClock::Advance(FTimespan::FromHours(23));
	EXPECT_TRUE(Open(Starter));
	FClock::Advance(FTimespan::FromHours(2));
	EXPECT_FALSE(Open(Starter));

	EXPECT_TRUE(Open(Pack));
	Offers.GrantStoreOfferContents(Pack.Name);
	EXPECT_FALSE(Open(Pack));
}

TEST_F(ShippedOffers, GoWhenThePlayerHasThemFromAnotherDevice)
{
	const FStoreOfferInfo Pack = *Offers.FindOffer(TEXT("FightPackOffer"));
	ASSERT_TRUE(Open(Pack));
	Game.GameInstance->TellProfileReplaced();
	EXPECT_TRUE(Popups.IsAnyPopupShown());
	for (const FCustomizable* Item : Offers.GetOfferItems(Pack))
		Profile.GetCurrentFighter()->AddInventoryItem(Item->Category, Item->ItemUID);
	Game.GameInstance->TellProfileReplaced();
	EXPECT_FALSE(Popups.IsAnyPopupShown());
}

TEST_F(ShippedOffers, LeaveAnOpenListOnceThePlayerHasThem)
{
	const UPG2ControllerOfferWidgets& Screens = *Game.GameInstance->GetControllerOfferWidgets();
	TArray<FString> Names = Screens.FindOpenOffers();
	ASSERT_GT(Names.Num(), 2);
	const int32 Count = Names.Num();
	const FString Had = TEXT("ButcherOffer");
	int32 Current = (Names.IndexOfByKey(Had) + Count - 1) % Count;
	const FString Next = Names[(Current + 2) % Count];
	for (const FCustomizable* Item : Offers.GetOfferItems(*Offers.FindOffer(Had)))
		Profile.GetCurrentFighter()->AddInventoryItem(Item->Category, Item->ItemUID);
	Screens.TurnOffers(Names, Current, 1);
	EXPECT_EQ(Names[Current], Next);
	EXPECT_EQ(Names.Num(), Count - 1);
}

TEST_F(ShippedOffers, ComeUpUnlessTheStoreSellsOnlyOthers)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("Seg_TimelinesFeatures"), TEXT(R"({"GymTimeline01": "gym, 0, 0, 240, StarterPackOffer"})"));
	Offers.RebuildTimelines();
	UPG2ControllerStore& Store = *Game.GameInstance->GetControllerStore();
	const TArray<FStoreProduct> Products = FScriptedStore::Get().Products;
	const TArray<FStoreProduct> Others = Products.FilterByPredicate(
		[](const FStoreProduct& Product) { return !Product.ProductId.EndsWith(TEXT("offer_starter")); });
	for (const TArray<FStoreProduct>& Sold : {Others, Products})
	{
		Popups.CloseAllPopups();
		FScriptedStore::Get().Products = Sold;
		// It may still answer an earlier question.
		Game.Run(0.1f);
		Store.TriggerQuery();
		Game.Run(0.1f);
		const bool bSold = Sold.Num() == Products.Num();
		EXPECT_EQ(Offers.ShowOfferIfAllowed(TEXT("StarterPackOffer"), EOfferTrigger::CareerEvents), bSold);
		Popups.CloseAllPopups();
		Store.bSkipNextPopup = false;
		EXPECT_EQ(Offers.ShowTriggerOffer(EOfferTrigger::Gym, {}, true), bSold);
		EXPECT_EQ(Store.bSkipNextPopup, bSold);
	}
}

TEST_F(ShippedOffers, ComeUpAgainWhenOneAfterAnAdvertWasLeft)
{
	const auto Set = [&](const TCHAR* Section, const TCHAR* Json)
	{ Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Section, Json); };
	Set(TEXT("SegmentationFeatures"), TEXT(R"({"InterstitialOffer": "JaxStoneOffer"})"));
	Game.GameInstance->GetControllerStore()->TriggerQuery();
	Game.Run(0.3f);
	for (const TCHAR* Widgets : {TEXT("true"), TEXT("false")})
	{
		Set(TEXT("FeatureOfferWidgets"), *FString::Printf(TEXT(R"({"OfferWidgetsEnabled": %s})"), Widgets));
		Offers.LockForInterstitialOffer();
		Offers.ShowInterstitialOffer();
		ASSERT_TRUE(Popups.IsAnyPopupShown() && Offers.OfferLock.IsLocked());
		// As by a link.
		Popups.LeaveMenu();
		EXPECT_FALSE(Offers.OfferLock.IsLocked()) << Widgets;
	}
}

TEST_F(ShippedOffers, ButtonsOfEventsOpenThemWithoutWidgetsToo)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("FeatureOfferWidgets"), TEXT(R"({"OfferWidgetsEnabled": false})"));
	// There is no other look for it.
	const TCHAR* const Offer = TEXT("BoxingPassOffer");
	EXPECT_FALSE(Offers.TryShowOffer({Offer}, true, false));
	EXPECT_TRUE(FEventOffers::Show(Offer, EOfferTrigger::BoxingPass, {}));
}

TEST_F(ShippedOffers, EventsFindThoseOfTheirBoxers)
{
	const auto Find = [] { return FEventOffers::FindForItem(TEXT("body_24")); };
	EXPECT_EQ(Find(), TEXT("ButcherOffer"));
	Offers.GrantStoreOfferContents(TEXT("offer_butcher"));
	EXPECT_EQ(Find(), TEXT(""));
}
