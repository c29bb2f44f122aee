#include "Career/CareerMapFixture.h"
#include "Club/PG2ControllerPopupSubscriptionWidgets.h"
#include "Club/PG2PopupSubscriptionWidget.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2Customizable.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PopupLotteryDailyReward.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "Menu/PG2MenuBoxerReaction.h"
#include "OfferScreens/PG2PopupMailingListWidget.h"
#include "Online/PlatformStore.h"
#include "MultiMobileAds.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDoubleRewardWidget.h"
#include "Popups/PG2PopupRateUs.h"
#include "Popups/PG2PopupUpdateReward.h"
#include "Popups/SpecialOfferPopups.h"
#include "ProfilePages/PG2NewProfileFlagButtonWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"
#include "Shared/PG2Countries.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2ControllerGifts.h"
#include "Social/PG2FriendsGiftPopups.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "Social/PG2GiftData.h"
#include "Store/PG2ControllerStore.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "World/GameplayStatics.h"

namespace
{
class MapPopups : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();

	void SetUpdate(const TCHAR* Installed, const TCHAR* Target) const
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("UpdateRewardConfig"),
			FString::Printf(TEXT(R"({"Enabled": true, "HCReward": 20, "SCReward": 500,
				"DebugCurrentGameVersion": "%s", "TargetIOSVersion": "%s"})"),
				Installed, Target));
	}
	bool IsShown(const UClass* Class) { return Game.GetHUD()->GetPopupController()->IsPopupOfClassShown(Class); }
	void Press(const TCHAR* Area)
	{
		UTWHUDObject* Popup = Cast<UTWHUDObject>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
		const UTWHUDObject* Button = FCareerMapFixture::Find(Popup, Area);
		ASSERT_TRUE(Button);
		const FVector2D Middle = Button->GetAbsolutePosition() + Button->GetSize() / 2.0f;
		Game.GetHUD()->HandleTouch(0, ETouchType::Began, Middle);
		Game.GetHUD()->HandleTouch(0, ETouchType::Ended, Middle);
		Game.Run(0.2f);
	}
	static constexpr int32 SenderId = 7;
	UPG2FriendsGiftReceivedWidget* OpenGift()
	{
		Game.ShowMap();
		const TSharedPtr<FPG2GiftData> Gift = MakeShared<FPG2GiftData>();
		Gift->SenderAccountId = SenderId;
		Gift->Reward = TEXT("Coins 50");
		Game.GameInstance->GetControllerFriendsWidgets()->OpenGiftReceivedPopup(Gift);
		return Cast<UPG2FriendsGiftReceivedWidget>(
			Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	}
};
}

TEST_F(MapPopups, GoWithTheMenuAndCanBeOpenedAgain)
{
	for (int32 Stage = 0; Stage < 4; ++Stage)
		Game.WinStage(0, Stage);
	Game.ShowMap();
	const TFunction<void()> Openings[] = {[this]
		{ Game.GameInstance->GetControllerLiveOpsWidgets()->ShowEvent(TEXT("Test")); },
		[this] { Game.GetNavigation()->OpenEnergyRefill(); },
		[this]
		{ Game.GameInstance->GetControllerArenasIntroduction()->Show(EArenasIntroduction::OnRequest, TEXT("Test")); },
		[this] { UPG2PopupRateUs::RequestRateUs(*Profile), UPG2PopupRateUs::OpenIfDue(*Game.GetHUD()); }};
	const auto Travel = [this]
	{
		UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
		Game.Run(0.3f);
	};
	for (size_t Index = 0; Index < std::size(Openings) * 2; ++Index)
	{
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
		Openings[Index / 2]();
		EXPECT_TRUE(Game.GetHUD()->CheckPopupVisible()) << Index;
		Index % 2 == 0 ? Game.GetNavigation()->OpenPanel(TEXT("gym")) : Travel();
		EXPECT_FALSE(Game.GetHUD()->CheckPopupVisible()) << Index;
		EXPECT_FALSE(Game.GameInstance->GetControllerWidgets()->IsPopupBlockerShown()) << Index;
	}
}

TEST_F(MapPopups, AskForStarsWhenTheBoxerHasGrown)
{
	APG2HUD& HUD = *Game.GetHUD();
	UPG2PopupRateUs::RequestAfterFight(*Profile);
	EXPECT_FALSE(UPG2PopupRateUs::OpenIfDue(HUD)) << "a beginner";
	Profile->GetCurrentFighter()->RateUsLevel = 0;
	UPG2PopupRateUs::RequestAfterFight(*Profile);
	ASSERT_TRUE(UPG2PopupRateUs::OpenIfDue(HUD));
	Press(TEXT("area_btn_thanks"));
	EXPECT_FALSE(IsShown(UPG2PopupRateUs::StaticClass()));
	UPG2PopupRateUs::RequestAfterFight(*Profile);
	EXPECT_FALSE(UPG2PopupRateUs::OpenIfDue(HUD)) << "the level counts once";

	UPG2PopupRateUs::RequestRateUs(*Profile);
	ASSERT_TRUE(UPG2PopupRateUs::OpenIfDue(HUD)) << "later isn't never";
	Press(TEXT("area_btn_no"));
	UPG2PopupRateUs::RequestRateUs(*Profile);
	EXPECT_FALSE(UPG2PopupRateUs::OpenIfDue(HUD));
}

TEST_F(MapPopups, AnUpdateIsRewardedOnce)
{
	APG2HUD& HUD = *Game.GetHUD();
	SetUpdate(TEXT("1.4.0"), TEXT("1.5"));
	EXPECT_FALSE(UPG2PopupUpdateReward::OpenIfDue(HUD)) << "versions are compared from their last part on";
	SetUpdate(TEXT("1.0.0"), TEXT("1.2.0"));
	ASSERT_TRUE(UPG2PopupUpdateReward::OpenIfDue(HUD));
	Press(TEXT("area_btn_later"));
	EXPECT_FALSE(UPG2PopupUpdateReward::OpenIfDue(HUD)) << "once each time the game runs";
	Profile->StartSession();
	ASSERT_TRUE(UPG2PopupUpdateReward::OpenIfDue(HUD));
	Press(TEXT("area_btn_update"));
	Profile->StartSession();
	EXPECT_FALSE(UPG2PopupUpdateReward::OpenIfDue(HUD)) << "promised, but not installed";

	// What counts is what was promised.
	SetUpdate(TEXT("1.2.0"), TEXT("1.1.0"));
	const int32 Gems = Profile->GetGems(), Coins = Profile->GetCoins();
	ASSERT_TRUE(UPG2PopupUpdateReward::OpenIfDue(HUD));
	// The back key is no way to lose it.
	HUD.HandleBackButton();
	EXPECT_EQ(Profile->GetGems(), Gems + 20);
	EXPECT_EQ(Profile->GetCoins(), Coins + 500);
	EXPECT_FALSE(UPG2PopupUpdateReward::OpenIfDue(HUD));
}

TEST_F(MapPopups, SayOfNewArenasWhatTheConfigurationWants)
{
	FPG2OnlineSettingsStore& Settings = Game.GameInstance->GetControllerOnlineSettings()->GetStore();
	Settings.SetSectionFromText(TEXT("ArenasIntroduction"), TEXT(R"({"Popup": "SUMMER_TITLE;TIP;BADGE;goto-gym"})"));
	Settings.SetSectionFromText(TEXT("Glosset_ARENAS_en"), TEXT(R"({"SUMMER_TITLE": "Box at the beach"})"));
	const UPG2ControllerArenasIntroduction& Arenas = *Game.GameInstance->GetControllerArenasIntroduction();
	const FArenasIntroductionTexts Texts = Arenas.GetTexts(EArenasIntroduction::OnRequest);
	EXPECT_TEXT(Texts.Title, "Box at the beach");
	EXPECT_EQ(Texts.Button, GetText(TEXT("ARENAS"), TEXT("BADGE")));
	EXPECT_TEXT(Arenas.GetLink(), "goto-gym");
}

TEST_F(MapPopups, AskForAnAddressAsOftenAsTheSettingsAllow)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("FishingSystem"), TEXT(R"({"Enabled": true, "MaxShowPopup": 2})"));
	for (const bool bAsked : {true, true, false})
	{
		Profile->StartSession();
		EXPECT_EQ(UPG2PopupMailingListWidget::OpenIfDue(*Game.GetHUD()), bAsked);
		EXPECT_FALSE(UPG2PopupMailingListWidget::OpenIfDue(*Game.GetHUD())) << "once each time the game runs";
	}
}

TEST(MailingList, KnowsWhatMayBeAnAddress)
{
	const struct
	{
		const TCHAR* Typed;
		const TCHAR* Address;
	} Cases[] = {{TEXT("iron@will.com"), TEXT("iron@will.com")}, {TEXT(" iron@will..co.uk "), TEXT("iron@will.co.uk")},
		{TEXT("iron@will"), TEXT("")}, {TEXT("@will.com"), TEXT("")}, {TEXT("iron@w.com"), TEXT("")},
		{TEXT(""), TEXT("")}};
	for (const auto& [Typed, Address] : Cases)
		EXPECT_TEXT(UPG2PopupMailingListWidget::NormalizeAddress(Typed), Address);
}

TEST(MenuBoxerReaction, HasANameForEverythingThatCanBeWorn)
{
	EXPECT_EQ(FMenuBoxerReactionKey(nullptr).FindReaction(), EMenuBoxerReactionAnim::MBRA_BuyNormalGloves);
	for (int32 Category = 0; Category < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Category)
	{
		FCustomizable Item;
		Item.Category = static_cast<ECustomizableAppearanceType>(Category);
		Item.BoostUID = TEXT("Boost_01");
		FMenuBoxerReactionKey Key(&Item);
		Key.Action = TEXT("Preview");
		EXPECT_NE(Key.FindReaction(), EMenuBoxerReactionAnim::MBRA_None) << Category;
	}
}

TEST_F(MapPopups, MembersHearOnceWhatWaitsForThem)
{
	UPG2ControllerStore& Store = *Game.GameInstance->GetControllerStore();
	FScriptedStore::Get().Products = {{TEXT("com.tessaryworks.pugnar2.sub_a_week"), 4.99f, TEXT("USD")}};
	Store.TriggerQuery();
	Game.Run(0.5f);
	Store.BuySubscriptionByType(StoreSubscription_A_Weekly);
	Game.Run(0.5f);
	FClock::SetUtc(FDateTime::UtcNow() + FTimespan::FromDays(1));
	// An offer comes first, but only once.
	UPG2NewProfileFlagNameChangePopupWidget::Open(*Game.GetHUD());
	Store.bSkipNextPopup = true;
	SpecialOfferPopups::ShowOnCareerMap(*Game.GetHUD(), false);
	for (const bool bFirst : {true, false})
	{
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
		Game.ShowMap();
		EXPECT_EQ(
			IsShown(Game.GameInstance->GetControllerPopupSubscriptionWidgets()->PopupSubscriptionWidget_A), bFirst);
	}
	FScriptedStore::Get().Reset();
	FClock::Restart();
}

TEST_F(MapPopups, WhoeverPaysForBothClubsGetsBothGifts)
{
	const auto* Clubs = Game.GameInstance->GetControllerPopupSubscriptionWidgets();
	UPG2ControllerStore& Store = *Game.GameInstance->GetControllerStore();
	for (const TCHAR* Product : {TEXT("sub_a_week"), TEXT("sub_d_week")})
	{
		FPurchaseRecord& Record = Profile->GetSubscriptions().FindOrAdd(Product);
		Record.bValid = true;
		Record.ValidUntil = Store.GetServerTimestamp() + 3600;
	}
	for (UClass* Club : {Clubs->PopupSubscriptionWidget_A, Clubs->PopupSubscriptionWidget_D})
	{
		Store.ShowSubscriptionPopup(TEXT("Test"));
		ASSERT_TRUE(IsShown(Club));
		auto* Popup =
			Cast<UPG2PopupSubscriptionWidget>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
		Popup->ClaimButtonRef->SimulateClick();
	}
}

TEST_F(MapPopups, ARewardIsDoubledOnceAndAsSoonAsTheVideoIsOver)
{
	for (const bool bByKey : {false, true})
	{
		TArray<FString> Claimed;
		UPG2PopupDoubleRewardWidget::Open(*Game.GetHUD(), TEXT("Coins 50"),
			FPG2OnRewardClaimed::CreateLambda([&Claimed](const FString& Reward) { Claimed.Add(Reward); }));
		auto* Popup =
			Cast<UPG2PopupDoubleRewardWidget>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
		ASSERT_TRUE(Popup);
		IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
		Popup->DoubleRewardButtonRef->ButtonRef->SimulateClick();
		Game.Run(5.0f);
		IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
		EXPECT_TRUE(Claimed == TArray<FString>{TEXT("Coins 100")});
		if (bByKey)
			Popup->OnCloseRequested();
		else
			Popup->ClaimDoubleRewardButtonRef->ButtonRef->SimulateClick();
		EXPECT_EQ(Claimed.Num(), 1);
		EXPECT_FALSE(IsShown(UPG2PopupDoubleRewardWidget::StaticClass()));
	}
}

TEST_F(MapPopups, NobodyGoesWithoutHisGiftBecauseThereIsNoVideo)
{
	const auto CountCards = [this]
	{
		int32 Cards = 0;
		for (const FString& Deck : Game.GetHUD()->GetDailyLotteryManager()->GetDeckNames())
			Cards += Game.GetHUD()->GetDailyLotteryManager()->GetCardCount(Deck);
		return Cards;
	};
	constexpr int32 None = 0, FailsWhenShown = 2;
	for (const int32 Videos : {None, FailsWhenShown})
	{
		IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Available"))->Set(Videos);
		Profile->SetLastLocalDay(1);
		const int32 Before = CountCards();
		auto* Popup = UPG2PopupLotteryDailyReward::Create(Game.GetHUD()->RootObject, false);
		Game.GetHUD()->GetPopupController()->PresentPopup(Popup);
		Game.Run(0.5f);
		// One that comes only now wasn't asked for.
		if (Videos == None)
			IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Available"))->Set(1);
		Popup->Claim();
		EXPECT_EQ(IsShown(UPG2PopupLotteryDailyReward::StaticClass()), Videos != None);
		Game.Run(0.5f);
		EXPECT_GT(CountCards(), Before) << Videos;
		EXPECT_FALSE(IsShown(UPG2PopupLotteryDailyReward::StaticClass()));
		EXPECT_FALSE(IsShown(UPG2SimpleMessagePopupWidget::StaticClass())) << "He has got what he wanted.";
	}
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST_F(MapPopups, TheDailyGiftWaitsForWhoeverIsLedAwayFromTheMap)
{
	Profile->SetLastLocalDay(1);
	Game.WinStage(0, 0);
	Game.ShowMap();
	const auto IsGiftShown = [this] { return IsShown(UPG2PopupLotteryDailyReward::StaticClass()); };
	ASSERT_TRUE(Game.GetHUD()->CheckPopupVisible() && !IsGiftShown()) << "The first town's reward comes first.";
	Game.GetNavigation()->OpenPanel(TEXT("gym"));
	EXPECT_FALSE(IsGiftShown());
	Game.ShowMap();
	Game.GetHUD()->GetPopupController()->ClosePopup(Game.GetHUD()->GetPopupController()->GetTopPopup());
	EXPECT_TRUE(IsGiftShown());
}

TEST_F(MapPopups, WhoWantsToWatchAVideoReadsThatNoneCame)
{
	Game.ShowMap();
	UPG2ControllerAds& Ads = *Game.GameInstance->GetControllerAds();
	const auto IsTold = [this] { return IsShown(UPG2SimpleMessagePopupWidget::StaticClass()); };
	Ads.ShowRewardedVideo(ERVPlacement::ERV_GymStatsAddSpeed, FOnRewardedVideoFinished());
	Game.Run(0.5f);
	EXPECT_FALSE(IsTold()) << "The gym goes on showing what else there is.";
	Ads.ShowRewardedVideo(ERVPlacement::ERV_ShopMicropaymentsHC, FOnRewardedVideoFinished());
	Game.Run(0.5f);
	EXPECT_TRUE(IsTold());
	Game.GetHUD()->GetPopupController()->CloseAllPopups();

	// This one came, and he has closed it before its end.
	UMultiMobileAds::Get()->RewardedVideoAdClosedDelegate.Broadcast();
	Ads.Tick(5.0f);
	EXPECT_FALSE(IsTold());
}

TEST_F(MapPopups, AGiftIsThereAlsoWhenWhoHasSentItIsGone)
{
	const UPG2FriendsGiftReceivedWidget* Popup = OpenGift();
	ASSERT_TRUE(Popup);
	EXPECT_FALSE(Popup->PopupCanvasRef->IsVisible());
	Game.GameInstance->GetFriendsController()->FriendProfileLoadedEvent.Broadcast(SenderId, nullptr);
	EXPECT_TRUE(Popup->PopupCanvasRef->IsVisible());
}

TEST_F(MapPopups, WhoeverClearsTheBoxOfHisNameKeepsIt)
{
	UPG2NewProfileFlagNameChangePopupWidget::Open(*Game.GetHUD());
	auto* Popup = Cast<UPG2NewProfileFlagNameChangePopupWidget>(
		Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	ASSERT_TRUE(Popup);
	const FString Name = Popup->PlayerNameInputTextRef->GetText().ToString();
	// Letter by letter
	for (int32 Length = Name.Len() - 1; Length >= 0; --Length)
		Popup->PlayerNameTextChanged(FText::FromString(Name.Left(Length)));
	Popup->PlayerNameTextCommitted(FText(), ETextCommit::OnEnter);
	EXPECT_TEXT(Popup->PlayerNameInputTextRef->GetText().ToString(), Name);
	// Another country alone is a change, too.
	const bool bFirst =
		Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->GetNationality() == PG2Countries[0].Code;
	Popup->ScrollBoxFlagElements[0]->OnChosen.Execute(PG2Countries[bFirst ? 1 : 0]);
	EXPECT_TRUE(Popup->OKButtonRef->ButtonRef->GetIsEnabled());

	// He has changed his name on another device meanwhile.
	Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->SetName(TEXT("Baker"));
	Game.GameInstance->TellProfileReplaced();
	EXPECT_TEXT(Popup->PlayerNameInputTextRef->GetText().ToString(), "Baker");
	EXPECT_FALSE(Popup->OKButtonRef->ButtonRef->GetIsEnabled());
}

TEST_F(MapPopups, AGiftDoesNotWaitForLongToBeToldWhoHasSentIt)
{
	const UPG2FriendsGiftReceivedWidget* Popup = OpenGift();
	ASSERT_TRUE(Popup);
	Game.Run(1.0f);
	EXPECT_FALSE(Popup->PopupCanvasRef->IsVisible());
	Game.Run(2.0f);
	EXPECT_TRUE(Popup->PopupCanvasRef->IsVisible());
	EXPECT_FALSE(Popup->PlayerAvatarRef->IsVisible());
	Game.GameInstance->GetFriendsController()->FriendProfileLoadedEvent.Broadcast(SenderId, Profile);
	EXPECT_TRUE(Popup->PlayerAvatarRef->IsVisible());
}

TEST_F(MapPopups, SeveralGiftsAreListedAlsoWhenNobodyTellsWhoHasSentThem)
{
	Game.ShowMap();
	for (const int32 Sender : {7, 8})
		Game.GameInstance->GetGiftsController()->OnGiftReceived(Sender, Sender, 0, TEXT("Coins 50"));
	Game.GameInstance->GetControllerFriendsWidgets()->OpenMultipleGiftsReceivedPopup();
	const auto* Popup = Cast<UPG2FriendsMultipleGiftsReceivedWidget>(
		Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	ASSERT_TRUE(Popup);
	ASSERT_EQ(Popup->GiftListItems.Num(), 2);
	Game.GameInstance->GetFriendsController()->FriendProfileLoadedEvent.Broadcast(8, Profile);
	Game.Run(3.0f);
	for (const int32 Index : {0, 1})
	{
		EXPECT_TRUE(Popup->GiftListItems[Index]->IsVisible());
		EXPECT_EQ(Popup->GiftListItems[Index]->PlayerAvatarRef->IsVisible(), Index == 0);
	}
}
