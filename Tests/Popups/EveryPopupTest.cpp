#include "Career/CareerMapFixture.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Career/PG2PopupFinishedFirstStageReward.h"
#include "Club/PG2PopupMicroSubscription.h"
#include "Club/PG2PopupSubscription.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Clock.h"
#include "Customization/PG2PopupChangeName.h"
#include "Customization/PG2PopupFighterCreatorNameProblem.h"
#include "Customization/PG2PopupFighterCreatorReward.h"
#include "EventScreens/PG2BoxingNightUnlockedPopup.h"
#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "EventScreens/PG2PopupBoxingNight.h"
#include "EventScreens/PG2PopupBoxingNightGiveUp.h"
#include "EventScreens/PG2PopupBoxingNightUnlocked.h"
#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"
#include "EventScreens/PG2PopupTournamentIsOver.h"
#include "EventScreens/PG2PopupTournamentsJoin.h"
#include "EventScreens/PG2PopupTournamentsPostFight.h"
#include "Events/PG2TournamentService.h"
#include "Fighter/PG2FighterProfile.h"
#include "Gym/PG2PanelMinigamesResults.h"
#include "HUD/TWHUDButton.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2DailyLotteryReward.h"
#include "Lottery/PG2PopupLotteryCard.h"
#include "Lottery/PG2PopupLotteryDailyReward.h"
#include "Lottery/PG2PopupRandomPrizes.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "Menu/PG2NewsBarFullScreenItemWidget.h"
#include "Menu/PG2TopBarWidget.h"
#include "Object/AllTypes.h"
#include "Object/TypeRegistry.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "OfferScreens/PG2OfferBaseParametric.h"
#include "OfferScreens/PG2PopupOffer.h"
#include "OfferScreens/PG2PopupPrefightStorePack.h"
#include "OfferScreens/PG2PopupRvWidget.h"
#include "OfferScreens/PG2PopupsAggregatorWidget.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2OfferItemOfTheDayWidget.h"
#include "Popups/PG2PopupBlackFriday.h"
#include "Popups/PG2PopupChallengedByFriend.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Popups/PG2PopupConditionWidget.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDiamondOfferwall.h"
#include "Popups/PG2PopupDiscordWidget.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Popups/PG2PopupDoubleRewardWidget.h"
#include "Popups/PG2PopupInvitation.h"
#include "Popups/PG2PopupMonetizationResult.h"
#include "Popups/PG2PopupRateUs.h"
#include "Popups/PG2PopupStoreDiscount.h"
#include "Popups/PG2PopupUpdateReward.h"
#include "Popups/TestPopup.h"
#include "ProfilePages/PG2NewProfileAllStatisticsPopupWidget.h"
#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2GiftData.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PopupRandomPack.h"
#include "Store/PG2StoreEncouragementWidget.h"
#include "Store/RandomPacks.h"
#include "Training/PG2ControllerMinigames.h"
#include "Training/PG2PopupChooseParry.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2MainMenuWidget.h"
#include "World/GameplayStatics.h"

namespace
{
/** Opens every popup, and closes it in each way that a player has. */
class EveryPopup : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2GameInstance& Instance = *Game.GameInstance;
	TMap<FString, TFunction<void()>> Openings;

	EveryPopup()
	{
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		GEngine->Exec(Game.GetWorld(), TEXT("LocalTournament"));
		Game.Run(0.3f);
		Instance.GetPlayerProfile()->AddGems(100000);
		AddOwnOpenings();
		AddMenuOpenings();
		AddWidgetOpenings();
	}
	~EveryPopup() override
	{
		// The tournament knows this game.
		IPG2TournamentService::Set(nullptr);
		FClock::Restart();
	}

	APG2HUD& GetHUD() const { return *Game.GetHUD(); }
	UPG2PopupController* GetPopups() const { return GetHUD().GetPopupController(); }

	void SetSection(const TCHAR* Name, const TCHAR* Json) const
	{
		Instance.GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Json);
	}

	/** Those that only need to be made. */
	template <typename T, typename... Arguments>
	void AddPlain(Arguments... With)
	{
		Openings.Add(
			T::StaticClass()->GetName(), [this, With...] { GetPopups()->ShowPopup(T::Create(GetPopups(), With...)); });
	}
	template <typename T>
	void Add(TFunction<void()> Open)
	{
		Openings.Add(T::StaticClass()->GetName(), MoveTemp(Open));
	}
	void Add(const TCHAR* Class, TFunction<void()> Open) { Openings.Add(Class, MoveTemp(Open)); }

	void AddOwnOpenings();
	void AddMenuOpenings();
	void AddWidgetOpenings();

	/** Without those that are only there for others. */
	TArray<UClass*> FindPopupClasses() const;
	/** Null when it doesn't come up. */
	UObject* Open(UClass* Class);
	/** The middles of all buttons that can be seen. */
	TArray<FVector2D> FindButtons(const UObject* Popup) const;
	void Tap(const FVector2D& Place) const;
	void ExpectNothingLeft(const FString& Way);
	bool IsElsewhere() const;
	bool KeepsFingers() const;
	void ReturnToHub();
};

// --- How they come up

void EveryPopup::AddOwnOpenings()
{
	AddPlain<UPG2PopupBoxingNight>();
	AddPlain<UPG2PopupBoxingNightUnlocked>();
	AddPlain<UPG2PopupChangeName>();
	AddPlain<UPG2PopupChooseParry>();
	AddPlain<UPG2PopupFighterCreatorNameProblem>();
	AddPlain<UPG2PopupFighterCreatorReward>();
	AddPlain<UPG2PopupLotteryDailyReward>(false);
	AddPlain<UPG2PopupStoreDiscount>();
	Add<UPG2PopupMicroSubscription>([this] { UPG2PopupMicroSubscription::Create(GetPopups(), FString())->Open(); });
	Add<UPG2PopupSubscription>([this] { UPG2PopupSubscription::Create(GetPopups(), 2, FString())->Open(); });
	Add<UPG2PopupBoxingNightGiveUp>(
		[this] { GetPopups()->ShowPopup(UPG2PopupBoxingNightGiveUp::Create(GetPopups(), [] {})); });
	Add<UPG2PopupBlackFriday>(
		[this]
		{
			SetSection(TEXT("BlackFridayPopupConfig"), TEXT(R"({"Enabled": true})"));
			GetPopups()->ShowPopup(UPG2PopupBlackFriday::Create(GetPopups()));
		});
	Add<UPG2PopupFinishedFirstStageReward>(
		[this] { GetPopups()->ShowPopup(Make<UPG2PopupFinishedFirstStageReward>(GetPopups())); });
	Add<UPG2PopupInvitation>(
		[this]
		{
			UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(GetPopups());
			Popup->SetButtons(3);
			Popup->Open();
		});
	Add<UPG2PopupRateUs>([this] { Make<UPG2PopupRateUs>(GetPopups())->Open(); });
	Add<UPG2PopupUpdateReward>(
		[this]
		{
			SetSection(TEXT("UpdateRewardConfig"), TEXT(R"({"Enabled": true, "HCReward": 20, "SCReward": 500,
				"DebugCurrentGameVersion": "1.0.0", "TargetIOSVersion": "1.1.0"})"));
			Instance.GetPlayerProfile()->StartSession();
			Instance.GetPlayerProfile()->SetUpdateRewardTargetVersion(FString());
			UPG2PopupUpdateReward::OpenIfDue(GetHUD());
		});
	Add<UPG2PopupDiamondOfferwall>([this] { UPG2PopupDiamondOfferwall::Open(GetHUD(), {TEXT("Diamonds 5")}); });
	Add<UPG2PopupDoubleOffer>([this] { UPG2PopupDoubleOffer::OpenPopup(Instance, TEXT("Test")); });
	Add<UPG2PopupChallengedByFriend>([this] { UPG2PopupChallengedByFriend::Create(GetPopups())->Open(); });
}

void EveryPopup::AddMenuOpenings()
{
	const auto MakePrize = []
	{
		const TSharedPtr<FDailyLotteryReward> Prize = MakeShared<FDailyLotteryReward>();
		Prize->Kind = EDailyLotteryRewardKind::Coins;
		Prize->Value = 50;
		return Prize;
	};
	Add<UPG2PopupLotteryCard>(
		[this, MakePrize]
		{
			UPG2PopupLotteryCard* Popup = UPG2PopupLotteryCard::Create(GetPopups());
			Popup->SetReward(MakePrize(), TEXT("GOLD"), 50, TEXT("COINS"), true);
			GetPopups()->ShowPopup(Popup);
		});
	Add<UPG2PopupRandomPrizes>(
		[this, MakePrize]
		{
			UPG2PopupRandomPrizes* Popup = UPG2PopupRandomPrizes::Create(GetPopups(), TEXT("Pack"), {MakePrize()}, 5);
			// The panel with the cards does more.
			Popup->OnClaimClicked.BindWeakLambda(Popup, [Popup] { Popup->Dismiss(); });
			GetPopups()->ShowPopup(Popup);
		});
	Add<UPG2PopupRandomPack>([this]
		{ GetPopups()->ShowPopup(UPG2PopupRandomPack::Create(GetPopups(), RandomPacks::GetPacks(Instance)[0])); });
	Add<UPG2PanelMinigamesResults>(
		[this]
		{
			Instance.GetControllerMinigames()->SetResult({.Score = 500, .bBestScore = true});
			UPG2PanelMinigamesResults::OpenIfThereAreAny(GetHUD());
		});
	const auto OpenRefill = [this](const TCHAR* Config)
	{
		SetSection(TEXT("EnergyConfig"), Config);
		Instance.GetPlayerProfile()->RefillCondition(-100);
		Instance.GetPlayerProfile()->SetServerValue(EPlayerStep::FirstRefill, 1);
		GetHUD().GetNavigation()->OpenEnergyRefill();
	};
	Add(TEXT("PG2PopupConditionRefill"), [=] { OpenRefill(TEXT(R"({"NewEnergyPopup": false})")); });
	Add(TEXT("PG2PopupRefillEnergyWidget"), [=] { OpenRefill(TEXT(R"({"NewEnergyPopup": true})")); });
	Add<UPG2PopupPrefightStorePack>([this] { UPG2PopupPrefightStorePack::CheckMoney(GetPopups(), true, MAX_int32); });
	Add<UPG2PopupTournamentsJoin>([this] { UPG2PopupTournamentsJoin::Open(GetHUD()); });
	Add<UPG2PopupTournamentIsOver>([this] { UPG2PopupTournamentIsOver::Open(GetHUD()); });
	Add<UPG2PopupTournamentsPostFight>([this] { UPG2PopupTournamentsPostFight::Open(GetHUD()); });
}

void EveryPopup::AddWidgetOpenings()
{
	const auto AddOffer = [this](const TCHAR* Class, const TCHAR* Offer)
	{ Add(Class, [this, Offer] { Instance.GetControllerOfferWidgets()->ShowOfferWidget({Offer}); }); };
	AddOffer(TEXT("PG2OfferBaseWidget"), TEXT("FightPackOffer"));
	AddOffer(TEXT("PG2OfferBoxingPassWidget"), TEXT("BoxingPassOffer"));
	AddOffer(TEXT("PG2PopupUnlimitedEnergyWidget"), TEXT("MicroSubscriptionOffer"));
	Add<UPG2PopupOffer>(
		[this] { GetPopups()->ShowPopup(UPG2PopupOffer::Create(GetHUD().RootObject, {TEXT("BoostsOffer")}), false); });
	Add<UPG2OfferBaseParametric>(
		[this]
		{
			auto* Popup = UPG2PopupWidget::Make<UPG2OfferBaseParametric>(&GetHUD());
			Popup->SetupOffer({TEXT("FightPackOffer")});
			Popup->Present();
		});
	const auto OpenAggregator = [this](const TCHAR* Config)
	{
		SetSection(TEXT("FeatureOfferWidgets"), Config);
		Instance.GetControllerOfferWidgets()->ShowAggregator();
	};
	Add(TEXT("PG2PopupOffersAggregator"), [=] { OpenAggregator(TEXT("{}")); });
	Add(TEXT("PG2OffersAggregatorWidget"), [=] { OpenAggregator(TEXT(R"({"AggregatorWidgetEnabled": true})")); });
	Add<UPG2PopupsAggregatorWidget>(
		[this] { UPG2PopupsAggregatorWidget::Open(GetHUD(), {UPG2PopupDiscordWidget::StaticClass()}); });
	Add<UPG2BoxingNightUnlockedPopup>([this] { UPG2BoxingNightUnlockedPopup::Open(GetHUD()); });
	Add<UPG2PopupConditionWidget>(
		[this]
		{
			UPG2PopupConditionWidget::Announce(GetHUD());
			GetPopups()->ShowNextQueuedPopup();
		});
	Add<UPG2PopupDoubleRewardWidget>([this] { UPG2PopupDoubleRewardWidget::Open(GetHUD(), TEXT("Coins 50"), {}); });
	Add<UPG2PopupRvWidget>([this] { UPG2PopupRvWidget::Open(GetHUD(), {TEXT("Coins 50")}); });
	Add<UPG2PopupMonetizationResult>(
		[this]
		{
			const UPG2ControllerItems& Items = *Instance.GetControllerItems();
			const FString Gloves = Items.GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Gloves)[0];
			UPG2PopupMonetizationResult::Open(GetHUD(), Items.FindItem(Gloves));
		});
	Add(TEXT("PG2PopupNotEnoughCurrencyWidget"),
		[this] { GetHUD().ShowPopupNotEnough(ENotEnoughPopups::PopType_Diamonds); });
	Add(TEXT("PG2SimpleMessagePopupWidget"), [this] { GetHUD().ShowPopupNoVideo(); });
	Add(TEXT("PG2PopupArenasIntroductionWidget"),
		[this] { Instance.GetControllerArenasIntroduction()->Show(EArenasIntroduction::OnRequest, TEXT("Test")); });
	Add<UPG2StoreEncouragementWidget>(
		[this] { UPG2PopupWidget::Make<UPG2StoreEncouragementWidget>(&GetHUD())->Setup(0); });
	Add(TEXT("PG2PopupStarChampionshipQualifiedWidget"),
		[this] { UPG2PopupStarChampionshipQualifiedWidget::Open(GetHUD(), 1, 3, {TEXT("Coins 50")}); });
	Add<UPG2NewsBarFullScreenItemWidget>(
		[this]
		{
			auto* Popup = UPG2PopupWidget::Make<UPG2NewsBarFullScreenItemWidget>(&GetHUD());
			Popup->SetUp(FItemOfTheDay::Read(Instance, TEXT("Item glo_com01_02,5 HC,10 HC")));
			Popup->Present();
		});
	Add<UPG2OfferItemOfTheDayWidget>(
		[this]
		{
			SetSection(TEXT("ItemPopup"), TEXT(R"({"Popup1Date": "31/12/2026", "Popup1Content":
				"Title;Text;Item glo_com01_02,5 HC,10 HC"})"));
			UPG2OfferItemOfTheDayWidget::Open(GetHUD(), TEXT("Test"));
		});
	Add(TEXT("PG2LiveOpsWidget"), [this] { Instance.GetControllerLiveOpsWidgets()->ShowEvent(TEXT("Test")); });
	Add(TEXT("PG2BoxingPassBase"), [this] { Instance.GetControllerBoxingPassWidgets()->ShowMainWidget(); });
	Add<UPG2CareerPremiumStagePopupWidget>(
		[this]
		{
			const int32 Stage = Game.Career->GetNewCareerManager()->GetFirstSideEventIndex(0);
			UPG2CareerPremiumStagePopupWidget::Open(
				GetHUD(), 0, Stage, ECareerPremiumStagePopupMode::ECPSPM_BUY_ACCESS);
		});
	Add(TEXT("PG2PopupDeeplinkRewardWidget"),
		[this] { Instance.GetControllerDeeplinks()->ExecuteCommand(TEXT("addcoins-50,addgems-1"), false, true); });
	Add<UPG2NewProfileAvatarChangePopupWidget>([this] { UPG2NewProfileAvatarChangePopupWidget::Open(GetHUD()); });
	Add<UPG2NewProfileFlagNameChangePopupWidget>([this] { UPG2NewProfileFlagNameChangePopupWidget::Open(GetHUD()); });
	Add<UPG2NewProfileAllStatisticsPopupWidget>([this] { UPG2NewProfileAllStatisticsPopupWidget::Open(GetHUD()); });
	const auto AddClub = [this](const TCHAR* Class, int32 Group)
	{
		Add(Class,
			[this, Group]
			{
				SetSection(TEXT("Subscription.Config"), TEXT(R"({"UMGVersion_Enabled": true})"));
				Instance.GetControllerStore()->OpenSubscriptionPopup(TEXT("Test"), Group, false);
			});
	};
	AddClub(TEXT("PG2PopupSubscriptionWidget"), StoreSubscription_A);
	AddClub(TEXT("PG2PopupSubscriptionLandonWidget"), StoreSubscription_D);
	UPG2ControllerFriendsWidgets* Friends = Instance.GetControllerFriendsWidgets();
	UPG2PlayerProfile* Profile = Instance.GetPlayerProfile();
	Add(TEXT("PG2FriendsGiftReceivedWidget"),
		[=]
		{
			const TSharedPtr<FPG2GiftData> Gift = MakeShared<FPG2GiftData>();
			Gift->Reward = TEXT("Coins 50");
			// Whose it is must be known.
			Profile->SetAccountId(Gift->SenderAccountId = 7);
			Friends->OpenGiftReceivedPopup(Gift);
		});
	Add(TEXT("PG2FriendsSendGiftWidget"), [=] { Friends->OpenSendGiftPopup(Profile, TEXT("Test")); });
	Add(TEXT("PG2FriendsRemoveFriendWidget"), [=] { Friends->OpenRemoveFriendPopup(Profile); });
}

// --- What a player does with them

TArray<UClass*> EveryPopup::FindPopupClasses() const
{
	TArray<UClass*> Classes = GetDerivedClasses(UPG2Popup::StaticClass());
	Classes.Append(GetDerivedClasses(UPG2PopupWidget::StaticClass()));
	const auto IsOpened = [this](const UClass* Class)
	{
		const bool bForOthers = GetDerivedClasses(Class).Num() > 1 || Class->HasAnyClassFlags(CLASS_Abstract);
		return Class != UTestPopup::StaticClass() && (!bForOthers || Openings.Contains(Class->GetName()));
	};
	return Classes.FilterByPredicate(IsOpened);
}

UObject* EveryPopup::Open(UClass* Class)
{
	if (const TFunction<void()>* Opening = Openings.Find(Class->GetName()))
		(*Opening)();
	else if (UPG2PopupWidget* Popup = UPG2PopupWidget::Make<UPG2PopupWidget>(&GetHUD(), Class))
		Popup->Present();
	Game.Run(0.4f);
	IPG2PopupInterface* Top = GetPopups()->GetTopPopup();
	return Top && Top->GetPopupObject()->IsA(Class) ? Top->GetPopupObject() : nullptr;
}

void AddButtons(const UTWHUDObject& Object, TArray<FVector2D>& Places)
{
	if (!Object.bVisible || !Object.bInputEnabled)
		return;
	if (Object.IsA(UTWHUDButton::StaticClass()) && Object.bTouchable)
		Places.Add(Object.GetAbsolutePosition() + Object.GetSize() / 2.0f);
	for (const UTWHUDObject* Child : Object.Children)
		AddButtons(*Child, Places);
}

/** What the others stand on. Null for a popup that has the whole screen. */
const UTWHUDObject* FindFrame(const UTWHUDObject& Object)
{
	if (Object.Name.ToString().Contains(TEXT("popup")))
		return &Object;
	for (const UTWHUDObject* Child : Object.Children)
	{
		if (const UTWHUDObject* Frame = FindFrame(*Child))
			return Frame;
	}
	return nullptr;
}

bool IsInside(const UWidget* Widget, const UObject* Popup)
{
	while (Widget && Widget != Popup)
	{
		const UWidget* Parent = Widget->GetParent();
		Widget = Parent ? Parent : Widget->GetTypedOuter<UUserWidget>();
	}
	return Widget != nullptr;
}

TArray<FVector2D> EveryPopup::FindButtons(const UObject* Popup) const
{
	TArray<FVector2D> Places;
	if (const UTWHUDObject* Object = Cast<UTWHUDObject>(Popup))
	{
		AddButtons(*Object, Places);
		for (FVector2D& Place : Places)
			Place = GetHUD().GetPlaceInWindow().TransformPoint(Place);
	}
	else
		FWidgetScreen::Get().FindShown(
			[&](const UWidget& Widget)
			{
				if (Widget.IsA(UPG2Button::StaticClass()) && IsInside(&Widget, Popup))
				{
					const FGeometry Geometry = Widget.GetCachedGeometry();
					Places.Add(Geometry.GetAbsolutePosition() + Geometry.GetAbsoluteSize() / 2.0f);
				}
				return false;
			});
	return Places;
}

void EveryPopup::Tap(const FVector2D& Place) const
{
	GEngine->GameViewport->InputTouch(0, ETouchType::Began, Place);
	Game.Frame();
	GEngine->GameViewport->InputTouch(0, ETouchType::Ended, Place);
	Game.Run(0.6f);
	// The next tap isn't the second one of a double tap.
	FClock::Advance(FTimespan::FromSeconds(0.6));
}

bool EveryPopup::IsElsewhere() const
{
	return Game.GetWorld()->GetMapName() != TEXT("Menu_Back");
}

/** What lies behind a popup made of widgets gets no finger, wherever it comes down. */
bool EveryPopup::KeepsFingers() const
{
	constexpr int32 Columns = 24, Rows = 18;
	FVector2D Window;
	GEngine->GameViewport->GetViewportSize(Window);
	for (int32 Index = 0; Index < Columns * Rows; ++Index)
	{
		const FVector2D Cell(static_cast<float>(Index % Columns), static_cast<float>(Index / Columns));
		if (!FWidgetScreen::Get().IsCovered(nullptr, Window * (Cell + FVector2D(0.5f)) / FVector2D(Columns, Rows)))
			return false;
	}
	return true;
}

void EveryPopup::ReturnToHub()
{
	// Some buttons lead to a fight or into the gym, though not at once.
	Game.Run(1.0f);
	constexpr int32 MostTries = 20;
	for (int32 Try = 0; Try < MostTries && IsElsewhere(); ++Try)
	{
		UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
		Game.Run(1.0f);
	}
	GetHUD().GetNavigation()->OpenPanel(TEXT("mainHub"));
	// One may bring the next.
	for (int32 Try = 0; Try < MostTries && GetHUD().CheckPopupVisible(); ++Try)
	{
		GetPopups()->CloseAllPopups();
		Game.Run(0.2f);
	}
	ASSERT_FALSE(IsElsewhere() || GetHUD().CheckPopupVisible()) << "no way back to the hub";
}

void EveryPopup::ExpectNothingLeft(const FString& Way)
{
	SCOPED_TRACE(Way.ToUtf8().c_str());
	// What follows may be another popup, or another level.
	if (IsElsewhere() || GetHUD().CheckPopupVisible())
		ReturnToHub();
	UPG2ControllerWidgets& Widgets = *Instance.GetControllerWidgets();
	const UPG2MainMenuWidget& Menu = *Widgets.GetMainMenuWidget();
	EXPECT_FALSE(Widgets.IsPopupBlockerShown());
	EXPECT_FALSE(Menu.PopupDimRef->IsVisible());
	EXPECT_EQ(Menu.PopupsCanvasPanelRef->GetChildrenCount(), 0);
	EXPECT_EQ(Menu.TopPriorityPopupsCanvasPanelRef->GetChildrenCount(), 0);
	for (const UTWHUDObject* Left : GetPopups()->Children)
		EXPECT_FALSE(Left->bVisible) << *Left->GetClass()->GetName();
	if (GetHUD().GetNavigation()->GetCurrentMenuName() == TEXT("mainHub"))
	{
		EXPECT_TRUE(GetHUD().GetNavigation()->TopBar->IsVisible());
		EXPECT_FALSE(GetHUD().GetNavigation()->TopBar->DimImageRef->IsVisible());
	}
	ReturnToHub();
}
}

TEST_F(EveryPopup, ClosesInEachWayAndLeavesNothingBehind)
{
	for (UClass* Class : FindPopupClasses())
	{
		const FString Name = Class->GetName();
		SCOPED_TRACE(Name.ToUtf8().c_str());
		UObject* Popup = Open(Class);
		if (!Popup)
		{
			ADD_FAILURE() << "doesn't come up";
			ReturnToHub();
			continue;
		}
		EXPECT_EQ(Instance.GetControllerWidgets()->IsPopupBlockerShown(), Class->IsChildOf(UPG2Popup::StaticClass()))
			<< "menus made of widgets cover it";
		EXPECT_TRUE(Class->IsChildOf(UPG2Popup::StaticClass()) || KeepsFingers())
			<< "a finger reaches what lies behind";
		const int32 ButtonCount = FindButtons(Popup).Num();
		const bool bBackCloses = GetPopups()->GetTopPopup()->bClosableByBack;
		Game.TapKey(EKeys::Android_Back);
		Game.Run(0.3f);
		EXPECT_NE(GetPopups()->IsPopupKnown(Popup), bBackCloses) << "the back key";
		ExpectNothingLeft(TEXT("the back key"));

		int32 Closing = 0;
		// What is bought or drawn anew takes its button with it, and those behind move up.
		for (int32 Button = ButtonCount - 1; Button >= 0; --Button)
		{
			Popup = Open(Class);
			if (!Popup)
				break;
			// The window may change while he reads.
			GEngine->GameViewport->SetViewportSize(
				Button % 2 == 0 ? FVector2D(900.0f, 480.0f) : FVector2D(640.0f, 480.0f));
			Game.Run(0.2f);
			const TArray<FVector2D> Places = FindButtons(Popup);
			if (!Places.IsValidIndex(Button))
			{
				GetPopups()->CloseAllPopups();
				continue;
			}
			Tap(Places[Button]);
			Closing += IsElsewhere() || !GetPopups()->IsPopupKnown(Popup);
			ExpectNothingLeft(FString::Printf(TEXT("button %d"), Button));
		}
		EXPECT_GT(Closing, 0) << "none of " << ButtonCount << " buttons closes it";

		Popup = Open(Class);
		const bool bStays = Popup && GetPopups()->GetTopPopup()->bMustBeAnswered;
		GetHUD().GetNavigation()->OpenPanel(TEXT("gym"));
		EXPECT_TRUE(!Popup || GetPopups()->IsPopupKnown(Popup) == bStays) << "being led elsewhere";
		ExpectNothingLeft(TEXT("being led elsewhere"));
	}
}

TEST_F(EveryPopup, OffersNothingThatThePlayerHasFromAnotherDevice)
{
	UPG2PlayerProfile& Profile = *Instance.GetPlayerProfile();
	const auto OwnGloves = [&]
	{ Profile.GetCurrentFighter()->AddInventoryItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("glo_com01_02")); };
	const TPair<const TCHAR*, TFunction<void()>> Cases[] = {
		{TEXT("PG2CareerPremiumStagePopupWidget"),
			[&] { Profile.SetSideEventUnlocked(Game.Career->GetNewCareerManager()->GetPremiumStagePlace(0), true); }},
		{TEXT("PG2PopupBoxingNight"), [&] { Profile.SetBoxingNightResult(0, 3); }},
		{TEXT("PG2PopupWinStreakWidget"), [&] { Profile.SetWinStreak(80); }},
		{TEXT("PG2PopupLotteryDailyReward"), [] { UPG2DailyLotteryManager::Get()->ClaimDailyGift(false); }},
		{TEXT("PG2OfferItemOfTheDayWidget"), OwnGloves},
		{TEXT("PG2NewsBarFullScreenItemWidget"), OwnGloves},
	};
	for (const auto& [Class, Change] : Cases)
	{
		SCOPED_TRACE(FString(Class).ToUtf8().c_str());
		const UObject* Popup = Open(FindType<UClass>(Class));
		ASSERT_TRUE(Popup);
		Change();
		Instance.TellProfileReplaced();
		EXPECT_FALSE(GetPopups()->IsPopupKnown(Popup));
		ReturnToHub();
	}
	EXPECT_EQ(Profile.GetBoxingNightResult(0), 3) << "He gave up a run that he had never seen here.";
	EXPECT_EQ(Profile.GetWinStreak(), 80);
}

TEST_F(EveryPopup, KeepsItsButtonsTogetherOnAWideScreen)
{
	const FVector2D Wide(1600.0f, 720.0f);
	GEngine->GameViewport->SetViewportSize(Wide);
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Run(0.5f);
	for (UClass* Class : FindPopupClasses())
	{
		if (!Class->IsChildOf(UPG2Popup::StaticClass()))
			continue;
		SCOPED_TRACE(Class->GetName().ToUtf8().c_str());
		const UObject* Popup = Open(Class);
		const UTWHUDObject* Frame = Popup ? FindFrame(*Cast<UTWHUDObject>(Popup)) : nullptr;
		const float Left = Frame ? Frame->GetAbsolutePosition().X : 0.0f;
		const float Right = Frame ? Left + Frame->GetSize().X : Wide.X;
		EXPECT_TRUE(Left >= 0.0f && Right <= Wide.X) << Left << " to " << Right;
		for (const FVector2D& Button : FindButtons(Popup))
			EXPECT_TRUE(Button.X > Left && Button.X < Right) << Button.X << " isn't from " << Left << " to " << Right;
		ReturnToHub();
	}
}
