#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Online/PlatformStore.h"
#include "Popups/PG2ControllerRefillEnergyWidgets.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Items/PG2SpecialMove.h"
#include "Menu/PG2TopBarWidget.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Popups/PG2PopupConditionWidget.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupRefillEnergyWidget.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
class Condition : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	UPG2PopupConditionRefill* Popup = Game.GetHUD()->GetNavigation()->ConditionRefill;

	Condition() { FClock::Stop(FDateTime(2026, 2, 1)); }
	~Condition() override { FClock::Restart(); }

	void UsePopup(bool bNew) const
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
			TEXT("EnergyConfig"), bNew ? TEXT("{\"NewEnergyPopup\":true}") : TEXT("{\"NewEnergyPopup\":false}"));
	}
	int32 GetConditionAfter(double Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		Popup->UpdateCondition();
		return Profile->GetCondition();
	}
	void Tap(const TCHAR* Area)
	{
		const UTWHUDObject* Button = FCareerMapFixture::Find(Popup, Area);
		const FVector2D Middle = Button->GetAbsolutePosition() + Button->GetSize() / 2.0f;
		Game.GetHUD()->HandleTouch(0, ETouchType::Began, Middle);
		Game.GetHUD()->HandleTouch(0, ETouchType::Ended, Middle);
	}
	/** The fighter has none left. */
	void Exhaust()
	{
		for (int32 Fight = 0; Fight < Profile->GetMaxCondition(); ++Fight)
		{
			Popup->RecordFightStart();
			Popup->UpdateCondition();
		}
	}
};
}

TEST_F(Condition, FightsCostItAndRestBringsItBack)
{
	ASSERT_EQ(Profile->GetMaxCondition(), 3);
	EXPECT_EQ(GetConditionAfter(0), 3);
	Popup->RecordFightStart();
	// In the ring nobody rests.
	EXPECT_EQ(GetConditionAfter(1500), 2);
	EXPECT_EQ(GetConditionAfter(0), 2);

	const int32 LastPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(2);
	EXPECT_EQ(GetConditionAfter(LastPoint - 1), 2);
	EXPECT_EQ(GetConditionAfter(1), 3);
	EXPECT_EQ(GetConditionAfter(1000000), 3);

	Exhaust();
	EXPECT_EQ(Profile->GetCondition(), 0);
	EXPECT_EQ(GetConditionAfter(1000000), 3);
}

TEST_F(Condition, WhoeverQuitsInTheRingPaysNextTime)
{
	EXPECT_EQ(GetConditionAfter(0), 3);
	Popup->RecordFightStart();
	Game.GameInstance->GetControllerTimedEvents()->Init(Game.GameInstance);
	EXPECT_EQ(GetConditionAfter(60), 2);
	// But he rests until he comes back.
	Popup->RecordFightStart();
	EXPECT_EQ(GetConditionAfter(86400), 3);
}

TEST_F(Condition, WhatEndedDuringAFightEndsOnceThatIsPaid)
{
	TArray<int32> Conditions;
	Game.GameInstance->GetControllerTimedEvents()->OnBackFromFight.AddWeakLambda(
		Profile, [&] { Conditions.Add(Profile->GetCondition()); });
	Popup->RecordFightStart();
	// He may look at something else while the ring is loading. He pays at once, but the fight is still before him.
	Game.GameInstance->bFightLevelRequested = true;
	Game.GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_EQ(Profile->GetCondition(), 2);
	EXPECT_TRUE(Conditions.IsEmpty());
	Game.GameInstance->bFightLevelRequested = false;
	// In the ring he doesn't rest any more than others.
	GetConditionAfter(1500);
	GetConditionAfter(60);
	EXPECT_EQ(Conditions, TArray<int32>({2}));
}

TEST_F(Condition, AFightThatBeganForFreeStaysFree)
{
	Profile->bUnlimitedCondition = true;
	Popup->RecordFightStart();
	Profile->bUnlimitedCondition = false;
	EXPECT_EQ(GetConditionAfter(60), 3);
}

TEST_F(Condition, SubscribersHaveTwoPointsMoreOrNoEnd)
{
	const auto Subscribe = [this](const TCHAR* Product)
	{
		Profile->GetSubscriptions().Add(
			Product, {.ValidUntil = FClock::GetUtc().ToUnixTimestamp() + 3600, .bValid = true});
		Game.Frame();
	};
	UPG2VipManager& Vips = *Game.GetHUD()->GetVipManager();
	Vips.AddVipPoints(50);
	EXPECT_EQ(Profile->GetMaxCondition(), 3) << "not on the first level";
	UPG2ProfileFixer& Server = *Game.GameInstance->GetProfilesManager()->GetProfileFixer();
	Server.AddVipPoints(200);
	Server.ApplyPending();
	EXPECT_EQ(Profile->GetMaxCondition(), 5);
	Subscribe(TEXT("com.tessaryworks.pugnar2.sub_a_week"));
	Popup->UpdateMaxCondition();
	EXPECT_EQ(Profile->GetMaxCondition(), 5) << "not for both";
	EXPECT_FALSE(Profile->bUnlimitedCondition);
	Subscribe(TEXT("com.tessaryworks.pugnar2.sub_micro_month"));
	EXPECT_TRUE(Profile->bUnlimitedCondition);
}

TEST_F(Condition, MorePointsAreToldAtOnceAndOnlyOnce)
{
	UsePopup(true);
	Profile->SetMaxCondition(1);
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Frame();
	UPG2PopupController& Popups = *Game.GetHUD()->GetPopupController();
	const auto IsTold = [&Popups]
	{ return Popups.GetTopPopup() && Cast<UPG2PopupConditionWidget>(Popups.GetTopPopup()->GetPopupObject()); };
	ASSERT_TRUE(IsTold());
	Popups.ClosePopup(Popups.GetTopPopup());

	for (int32 Times = 0; Times < 2; ++Times)
		UPG2PopupConditionWidget::Announce(*Game.GetHUD());
	Popups.ShowNextQueuedPopup();
	ASSERT_TRUE(IsTold());
	Popups.ClosePopup(Popups.GetTopPopup());
	EXPECT_FALSE(IsTold());
}

TEST_F(Condition, WhoeverBuysItWithoutEndIsntToldOfMorePoints)
{
	FScriptedStore::Get().Products = {{TEXT("com.tessaryworks.pugnar2.sub_micro_month"), 3.99f, TEXT("USD")}};
	UPG2ControllerStore& Store = *Game.GameInstance->GetControllerStore();
	Store.TriggerQuery();
	Game.Run(0.5f);
	Store.BuySubscriptionByType(StoreSubscription_Micro);
	Game.Run(0.5f);
	EXPECT_TRUE(Profile->HasUnlimitedCondition());
	EXPECT_FALSE(Game.GetHUD()->CheckPopupVisible());
	FScriptedStore::Get().Reset();
}

TEST_F(Condition, MembersOfTheVipClubWaitLess)
{
	const UPG2ControllerRangeValues& Ranges = *UPG2ControllerRangeValues::Get();
	FSpecialMove Move;
	Move.CooldownTimes = {1000};
	const auto GetWaits = [&]
	{
		return TArray<int32>{Ranges.GetEnergyRefillTime(2), Ranges.GetStatUpgradeTime(100),
			Game.GameInstance->GetControllerTimeGates()->GetSpecialMoveGateDuration(Move, 1)};
	};
	const TArray<int32> Whole = GetWaits();
	Profile->SetVipLevel(0);
	const TArray<int32> Shorter = GetWaits();
	for (int32 Wait = 0; Wait < Whole.Num(); ++Wait)
	{
		EXPECT_GT(Whole[Wait], 0);
		EXPECT_NEAR(Shorter[Wait], Whole[Wait] * 0.9, 1.0) << Wait;
	}
}

TEST_F(Condition, SecondsAndPointsAreTheSameBothWays)
{
	const int64 AlmostAll = Popup->GetSecondsForLevel(Profile->GetMaxCondition() - 1, 0.99f);
	for (const int64 Seconds : {int64(0), AlmostAll / 20, AlmostAll / 3, AlmostAll / 2, AlmostAll})
	{
		float Progress = 0.0f;
		const int32 Level = Popup->ComputeRegeneratedLevel(Seconds, Progress);
		EXPECT_EQ(Popup->GetSecondsForLevel(Level, Progress), Seconds);
	}
}

TEST_F(Condition, NothingIsLostWhenTheClockGoesBackOrTheFighterGrows)
{
	Exhaust();
	const int32 FirstPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(4);
	EXPECT_EQ(GetConditionAfter(FirstPoint), 1);
	FClock::SetUtc(FClock::GetUtc() - FTimespan::FromSeconds(86400));
	EXPECT_EQ(GetConditionAfter(0), 1);

	Popup->SetConditionSlots(5, false);
	EXPECT_EQ(Profile->GetCondition(), 1);
	Popup->SetConditionSlots(6, true);
	EXPECT_EQ(Profile->GetCondition(), 6);
}

TEST_F(Condition, APointThatComesWithoutTheServersTimeComesOnce)
{
	Exhaust();
	const int32 FirstPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(4);
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("KELP_Configurations"), TEXT("{\"Address_PROD\": \"localhost\"}"));
	Game.GameInstance->GetControllerServer()->Init(Game.GameInstance);
	FClock::Advance(FTimespan::FromSeconds(FirstPoint + 10));
	Game.Tick(static_cast<float>(FirstPoint + 10), 10.0f);
	EXPECT_EQ(Profile->GetCondition(), 1);
	Game.GameInstance->GetControllerServer()->Shutdown();
	EXPECT_EQ(GetConditionAfter(0), 1);
}

TEST_F(Condition, CanBeBoughtOrGiven)
{
	UsePopup(false);
	Profile->SetServerValue(EPlayerStep::FirstRefill, 1);
	Exhaust();
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	EXPECT_EQ(Game.GetHUD()->GetPopupController()->GetTopPopup(), Popup);
	Profile->SpendGems(Profile->GetGems());
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetCondition(), 0);
	Game.TapKey(EKeys::Android_Back);
	FClock::Advance(FTimespan::FromSeconds(1));

	Profile->AddGems(100);
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetCondition(), 1);
	Profile->GiveFreeFullRefills(1, TEXT("Test"));
	Popup->UpdateCondition();
	Tap(TEXT("area_btn_full_refill"));
	EXPECT_EQ(Profile->GetCondition(), 3);
	EXPECT_EQ(Profile->GetFreeFullRefills(), 0);
	EXPECT_GT(Profile->GetGems(), 90);
}

TEST_F(Condition, TheNewerPopupFollowsItAndSellsIt)
{
	UsePopup(true);
	Exhaust();
	const UPG2ControllerRefillEnergyWidgets* Widgets = Game.GameInstance->GetControllerRefillEnergyWidgets();
	// Whoever leaves it open and comes back finds the same one.
	for (int32 Visit = 0; Visit < 2; ++Visit)
	{
		Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
		ASSERT_EQ(Game.GetHUD()->GetPopupController()->GetTopPopup(), Widgets->PopupConditionWidget);
		if (Visit == 0)
			Game.GetHUD()->GetPopupController()->CloseAllPopups();
	}
	UPG2PopupRefillEnergyWidget* Widget = Widgets->PopupConditionWidget;
	EXPECT_TRUE(Widget->SingleRefillBoxRef->IsVisible());
	const FString Tired = Widget->Description1TextBlockRef->GetText().ToString();

	Profile->AddGems(100);
	Widget->SingleRefillButton->ButtonRef->SimulateClick();
	EXPECT_EQ(Profile->GetCondition(), 1);
	EXPECT_NE(Widget->Description1TextBlockRef->GetText().ToString(), Tired);
	Profile->RefillCondition(1);
	Popup->UpdateCondition();
	EXPECT_TRUE(Widget->SingleRefillBoxRef->IsVisible()) << "A full refill costs more, also when one point is missing.";
	Widget->FullRefillButton->ButtonRef->SimulateClick();
	EXPECT_EQ(Profile->GetCondition(), 3);
	EXPECT_FALSE(Widget->FullRefillBoxRef->IsVisible());
	Game.TapKey(EKeys::Android_Back);
	EXPECT_EQ(Widgets->PopupConditionWidget, nullptr);
	EXPECT_FALSE(Game.GetHUD()->CheckPopupVisible());
}

TEST_F(Condition, WhoHasItWithoutEndReadsForHowLong)
{
	UsePopup(true);
	Profile->AddEnergyUnlimitedTime(2, true, false);
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	const UPG2PopupRefillEnergyWidget* Widget =
		Game.GameInstance->GetControllerRefillEnergyWidgets()->PopupConditionWidget;
	EXPECT_TRUE(Widget->UnlimitedTimerTextBlockRef->GetText().ToString().EndsWith(TEXT("02H:00M:00S")));
	EXPECT_FALSE(Widget->TimerTextBlockRef->IsVisible());
	FClock::Advance(FTimespan::FromHours(3));
	Game.Tick(1.1f);
	EXPECT_FALSE(Widget->UnlimitedTimerTextBlockRef->IsVisible());
	EXPECT_TRUE(Widget->TimerTextBlockRef->IsVisible());
}

TEST_F(Condition, GrowsAlsoWhereNobodyIsSortedIntoGroups)
{
	UPG2ControllerOnlineSettings& Settings = *Game.GameInstance->GetControllerOnlineSettings();
	Settings.GetStore().SetSectionFromText(TEXT("SegmentationFeatures"), TEXT("{\"Energy1Chapter\":\"5\"}"));
	Settings.GetStore().SetSectionFromText(TEXT("SegmentationConfig"), TEXT("{\"SegmentationEnabled\":false}"));
	Game.GameInstance->GetControllerSegmentation()->ReadConfig(Settings);
	Profile->SetNewEnergySystem(true);
	Popup->UpdateMaxCondition();
	EXPECT_EQ(Profile->GetMaxCondition(), 5);
}

TEST_F(Condition, AFullRefillCostsWhatIsMissingOfTheMostThereIs)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("SegmentationFeatures"), TEXT("{\"EnergyCostFull\":\"0,15 HC\",\"MaxEnergy\":\"8\"}"));
	Profile->SetNewEnergySystem(true);
	Exhaust();
	EXPECT_EQ(Popup->GetOffer().FullPrice.Amount, 5) << "three of ten, rounded up";
}

TEST_F(Condition, APriceThatCannotBeReadIsntFree)
{
	Profile->SetNewEnergySystem(true);
	Exhaust();
	for (const TCHAR* Price : {TEXT("0,0 HC,0,0"), TEXT("1,,0,0"), TEXT("0,HC"), TEXT("0,1 rv")})
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("SegmentationFeatures"),
			FString::Printf(TEXT("{\"EnergyCostBase\":\"%s\",\"EnergyCostFull\":\"%s\"}"), Price, Price));
		const FConditionOffer Offer = Popup->GetOffer();
		EXPECT_EQ(Offer.SinglePrice.Amount, 2) << FString(Price).ToUtf8();
		EXPECT_EQ(Offer.FullPrice.Amount, 5) << FString(Price).ToUtf8();
		EXPECT_FALSE(Offer.FullPrice.IsVideo());
	}
}

TEST_F(Condition, TheTrainerPaysForTheFirstRefill)
{
	UsePopup(true);
	Exhaust();
	Profile->SpendGems(Profile->GetGems());
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	const UPG2PopupRefillEnergyWidget* Widget =
		Game.GameInstance->GetControllerRefillEnergyWidgets()->PopupConditionWidget;
	for (int32 Tap = 0; Tap < 2; ++Tap)
		Widget->TutorialLayerRef->ButtonAllRef->SimulateClick();
	EXPECT_EQ(Profile->GetGems(), Popup->GetOffer().FullPrice.Amount);
	Widget->FullRefillButton->ButtonRef->SimulateClick();
	EXPECT_EQ(Profile->GetGems(), 0);
	EXPECT_EQ(Profile->GetCondition(), 3);
}

TEST_F(Condition, TheTrainerPaysMoneyWhereOthersWatchVideos)
{
	UsePopup(false);
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("SegmentationFeatures"), TEXT("{\"ConditionRefill\":\"1 rv,3 rv\"}"));
	Exhaust();
	Profile->SpendGems(Profile->GetGems());
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	Game.TapKey(EKeys::Android_Back);
	EXPECT_GT(Profile->GetGems(), 0);
	Tap(TEXT("area_btn_full_refill"));
	EXPECT_EQ(Profile->GetGems(), 0);
	EXPECT_EQ(Profile->GetCondition(), 3);
}

TEST_F(Condition, WhoeverKeepsTheTrainersMoneyMayWatchVideos)
{
	UsePopup(true);
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	Exhaust();
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	Popup->PayFirstRefill();
	EXPECT_FALSE(Popup->GetOffer().SinglePrice.IsVideo());
	Game.TapKey(EKeys::Android_Back);
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	EXPECT_TRUE(Popup->GetOffer().SinglePrice.IsVideo());
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST_F(Condition, WhoTapsTwiceOnAFreeRefillPaysForNone)
{
	UsePopup(false);
	Profile->SetServerValue(EPlayerStep::FirstRefill, 1);
	Exhaust();
	Profile->AddGems(100);
	const int32 Gems = Profile->GetGems();
	Profile->GiveFreeRefills(1, TEXT("Test"));
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	Tap(TEXT("area_btn_refill"));
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetCondition(), 1);
	EXPECT_EQ(Profile->GetGems(), Gems);
}

TEST_F(Condition, WhoHasAFreeRefillReadsItBeforeHeTaps)
{
	UsePopup(true);
	Profile->SetServerValue(EPlayerStep::FirstRefill, 1);
	Exhaust();
	Profile->GiveFreeRefills(1, TEXT("Test"));
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	const UPG2PopupRefillEnergyWidget* Widget =
		Game.GameInstance->GetControllerRefillEnergyWidgets()->PopupConditionWidget;
	EXPECT_TRUE(Widget->SinglePriceBoxRef->IsVisible());
	EXPECT_TEXT(Widget->SinglePriceTextBlockRef->GetText().ToString(), "FREE (1)");
	Widget->SingleRefillButton->ButtonRef->SimulateClick();
	EXPECT_TEXT(Widget->SinglePriceTextBlockRef->GetText().ToString(), "2") << "The next one has a price.";
}

TEST_F(Condition, NobodyPaysWhatNoButtonHasShown)
{
	UsePopup(false);
	Profile->SetServerValue(EPlayerStep::FirstRefill, 1);
	const auto SetPrices = [this](const TCHAR* Prices)
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
			TEXT("SegmentationFeatures"), FString::Printf(TEXT("{\"ConditionRefill\":\"%s\"}"), Prices));
	};
	SetPrices(TEXT("2 hc,1 rv,0,4"));
	Exhaust();
	Profile->AddGems(100);
	const int32 Gems = Profile->GetGems();
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	EXPECT_TRUE(Popup->GetOffer().FullPrice.IsVideo());
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
	Tap(TEXT("area_btn_full_refill"));
	EXPECT_EQ(Profile->GetGems(), Gems) << "He wanted to watch a video.";

	SetPrices(TEXT("7 hc,9 hc"));
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetGems(), Gems) << "In his new group it costs more.";
	FClock::Advance(FTimespan::FromSeconds(1));
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetGems(), Gems - 7);
}

TEST_F(Condition, OnlyTheOlderPopupHasNothingButVideos)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("SegmentationFeatures"), TEXT("{\"ConditionRefill\":\"1 rv,3 rv\"}"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	Exhaust();
	for (const bool bNew : {false, true})
	{
		UsePopup(bNew);
		const FConditionOffer Offer = Popup->GetOffer();
		EXPECT_TRUE(Offer.SinglePrice.IsVideo() && Offer.FullPrice.IsVideo());
		EXPECT_EQ(Offer.SingleCash.Amount > 0, bNew);
		EXPECT_EQ(Offer.FullCash.Amount > 0, bNew);
	}
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST_F(Condition, BesideAFreeRefillTheOlderPopupSellsTheFullOne)
{
	UsePopup(false);
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("SegmentationFeatures"), TEXT("{\"ConditionRefill\":\"1 rv,1 rv\"}"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	Exhaust();
	Profile->SetServerValue(EPlayerStep::FirstRefill, 1);
	Profile->GiveFreeRefills(1, TEXT("Test"));
	Profile->AddGems(100);
	const int32 Gems = Profile->GetGems();
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	Tap(TEXT("area_btn_full_refill"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
	EXPECT_EQ(Profile->GetCondition(), 3);
	EXPECT_LT(Profile->GetGems(), Gems);
}

TEST(ConditionDescription, SuitsTheSizeOfTheCondition)
{
	constexpr struct
	{
		int32 Max, Current, Level;
		const TCHAR* Key;
	} Cases[] = {
		{3, 3, 0, TEXT("ENERGY_FULL")},
		{5, 3, 1, TEXT("ENERGY_HALF")},
		{5, 1, 2, TEXT("ENERGY_NEAR_ZERO")},
		{5, 0, 3, TEXT("ENERGY_ZERO")},
		{6, 2, 2, TEXT("ENERGY_ALMOST_ZERO")},
		{8, 7, 0, TEXT("ENERGY_ALMOST_FULL")},
		{10, 3, 2, TEXT("ENERGY_LESS_THAN_HALF")},
		{10, 7, 1, TEXT("ENERGY_HALF")},
		{10, 9, 0, TEXT("ENERGY_ALMOST_FULL")},
		{12, 1, 2, TEXT("ENERGY_NEAR_ZERO")},
	};
	for (const auto& Case : Cases)
	{
		const FConditionDescription Found = FConditionDescription::Find(Case.Max, Case.Current);
		EXPECT_EQ(FString(Found.TextKey), Case.Key) << Case.Max << " " << Case.Current;
		EXPECT_EQ(Found.Level, Case.Level);
	}
	EXPECT_EQ(FConditionDescription::Find(9, 5).TextKey, nullptr);
}

TEST_F(Condition, WhoBeginsAnewOwesNothing)
{
	Popup->RecordFightStart();
	Game.GameInstance->GetProfilesManager()->ResetProfile(true, true);
	EXPECT_EQ(GetConditionAfter(0), 3);
}

TEST_F(Condition, WhoClosesTheGameAtTheSurgeonsHasRestedThereOnce)
{
	const auto RestAtSurgeons = [this](double Seconds)
	{
		Exhaust();
		Game.Frame();
		Profile->BlockSaving();
		return GetConditionAfter(Seconds);
	};
	const auto StartAgain = [this]
	{
		Game.GameInstance->GetControllerTimedEvents()->Init(Game.GameInstance);
		Profile->UnblockSaving();
		Game.GameInstance->GetProfilesManager()->ReloadProfile();
		return GetConditionAfter(0);
	};
	EXPECT_EQ(RestAtSurgeons(1000000), 3);
	EXPECT_EQ(StartAgain(), 3) << "The game was killed.";

	const int32 FirstPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(4);
	EXPECT_EQ(RestAtSurgeons(FirstPoint), 1);
	Profile->UnblockSaving();
	Profile->Save();
	EXPECT_EQ(StartAgain(), 1) << "He left the surgeon when he quit.";
}
