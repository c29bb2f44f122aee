#include "Career/CareerMapFixture.h"
#include "Career/OpponentFighter.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Events/EventFights.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2SpecialMove.h"
#include "MenuHUD/MenuFixture.h"
#include "Online/GhostOpponent.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2StoreUtils.h"
#include "Store/PG2VipManager.h"
#include "World/GameViewportClient.h"
#include "World/GameplayStatics.h"

namespace
{
class PreFight : public testing::Test
{
protected:
	FMenuFixture Menu{TEXT("Start")};
	UPG2ControllerCareer* Career = nullptr;
	UPG2PanelMenuCarrierFight* Panel = nullptr;

	void SetUp() override
	{
		Menu.Tick(0.5f, 0.1f);
		Menu.GameInstance->InitControllers();
		OpenMenus();
		Career = Menu.GameInstance->GetControllerCareer();
	}
	void OpenMenus()
	{
		UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
		for (int32 Frame = 0; Frame < 5; ++Frame)
			Menu.Frame();
		Panel = Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>();
	}
	void Open(int32 Stage, int32 Tier) { Career->GetNewCareerManager()->OpenStage(0, Stage, Tier); }
	void Wait(float Seconds)
	{
		for (float Time = 0.0f; Time < Seconds; Time += 0.1f)
			Menu.Frame();
	}
	/** Of opponents who have to be beaten in a row. */
	static int32 CountMarks(const UTWHUDObject& Object)
	{
		int32 Count = Object.bActive && Object.Layout.Name.ToString().Contains(TEXT("_slot")) ? 1 : 0;
		for (const UTWHUDObject* Child : Object.Children)
			Count += CountMarks(*Child);
		return Count;
	}
};
}

TEST_F(PreFight, ABossWithoutABiographyHasNoHeadingForIt)
{
	for (const auto& [Boss, bHasOne] : {std::pair(TEXT("Otavio Braga"), true), std::pair(TEXT("Newcomer"), false)})
	{
		Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("Chapter1"),
			FString::Printf(
				TEXT(R"({"MapPos": "0", "S01": "Town", "S01_T2": "bossfight", "S01_T2_B1": "BR,%s"})"), Boss));
		Career->GetNewCareerManager()->Initialize(Menu.GameInstance);
		Menu.GetHUD()->GetNavigation()->OpenPanel(TEXT("mainHub"));
		Open(0, 1);
		EXPECT_EQ(FCareerMapFixture::Find(Panel, TEXT("area_text_biography"))->bActive, bHasOne);
	}
}

TEST_F(PreFight, OpponentIsMadeFromItsEntry)
{
	Open(4, 1);
	const FEventOpponent& Opponent = Career->GetCurrentStageTier().Opponents[0];
	const UPG2FighterProfile* Fighter = Menu.GameInstance->GetOpponentProfile()->GetCurrentFighter();
	EXPECT_TEXT(Fighter->GetName(), Opponent.DisplayName);
	EXPECT_EQ(Fighter->GetStat(EFighterStat::EFS_Speed), Opponent.GetStat(EFighterStat::EFS_Speed));
	// Behind it stands what is special about his style.
	EXPECT_TRUE(Fighter->AIPersonality.StartsWith(Menu.GameInstance->GetControllerOnlineSettings()->GetString(
		FOpponentMind(Opponent.AIProfile).Name, TEXT("GameplayAIProfilesConfig_New"))));
	ASSERT_TRUE(Fighter->GetEquippedSpecialMove());
	EXPECT_TEXT(Fighter->GetEquippedSpecialMove()->SpecialMoveUID, Opponent.SpecialMoveId);
	EXPECT_TRUE(Opponent.ItemIds[0].StartsWith(Fighter->GetEquippedItemUID(ECustomizableAppearanceType::ECAT_Gloves)));
}

TEST_F(PreFight, AHostWithoutANameBoxesAllTheSame)
{
	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("LiveOps"));
	Fight.Opponents.Add(EventFights::MakeOpponent(
		FString(), *Menu.GameInstance, [](EventFights::EOpponentEntry) { return FString(); }));
	EventFights::Open(*Menu.GameInstance, Fight);
	EXPECT_EQ(Menu.GameInstance->GetOpponentProfile()->GetCurrentFighter()->GetHealth(), 25);
}

TEST_F(PreFight, EachOpponentOfANightHasAMark)
{
	constexpr int32 LastNight = 5;
	Menu.GameInstance->GetControllerBoxingNight()->StartNight(LastNight);
	EXPECT_EQ(CountMarks(*Panel), 7);
}

TEST_F(PreFight, AnotherPlayersBoxerBringsHisLevelAndWhatHisClothesAndBeltsAdd)
{
	UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();
	UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	Fighter.BasicInfo.AddExperience(5000);
	ASSERT_GT(Fighter.GetLevel(), 1);
	PG2StoreUtils::GrantReward(
		*Menu.GameInstance->GetPlayerProfileManager(), TEXT("Set premium_set_3"), TEXT("Test"), {.bWear = true});
	Profile.AddBoxingNightId(0);
	const int32 Belt = Menu.GameInstance->GetControllerBoxingNight()->GetBeltStatsBonus(0);
	ASSERT_GT(Belt, 0);
	const FEventOpponent Ghost = MakeGhostOpponent(*Menu.GameInstance, Profile);
	for (const EFighterStat Stat : {EFighterStat::EFS_Strength, EFighterStat::EFS_Speed})
		EXPECT_EQ(
			Ghost.GetStat(Stat), Fighter.GetStatWithBonus(Stat) + (Fighter.GetScaledStat(Stat) * Belt + 99) / 100);
	UPG2FighterProfile& Opponent = *Menu.GameInstance->GetOpponentProfile()->GetCurrentFighter();
	SetUpOpponentFighter(Opponent, Ghost, *Menu.GameInstance->GetControllerOnlineSettings());
	EXPECT_EQ(Opponent.GetLevel(), Fighter.GetLevel());
}

TEST_F(PreFight, AnotherPlayersBoxerHasHisOwnRatingAndLeavesNothingBehind)
{
	// As it comes from another machine
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
	Profile->AddBoxingNightId(0);
	UPG2FighterProfile& Fighter = *Profile->GetCurrentFighter();
	Fighter.BasicInfo.Record.SetDraws(2);
	Fighter.SetBasicValue(1500);
	Fighter.SetSpecialization(EFighterSpecialization::EFS_Endurance);
	Profile->SetAccountId(42);
	Profile->SetAvatarId(TEXT("IT_avatar_7"));
	Profile->SetVipLevel(0);
	Profile->AddVipPoints(1000000);
	using enum ECustomizableAppearanceType;
	Fighter.SetEquippedItem(ECAT_LeftTattoo, TEXT("tattoo_arm_2"));
	const FEventOpponent Ghost = MakeGhostOpponent(*Menu.GameInstance, *Profile);
	UPG2PlayerProfile* Shown = NewObject<UPG2PlayerProfile>(Menu.GameInstance);
	SetUpOpponentProfile(*Shown, Ghost, *Menu.GameInstance->GetControllerOnlineSettings());
	const UPG2FighterProfile& Opponent = *Shown->GetCurrentFighter();
	EXPECT_EQ(Opponent.GetDraws(), 2);
	EXPECT_EQ(Opponent.GetEloRating(), 1500);
	EXPECT_EQ(Opponent.GetSpecialization(), EFighterSpecialization::EFS_Endurance);
	EXPECT_TEXT(Opponent.GetEquippedItemUID(ECAT_LeftTattoo), TEXT("tattoo_arm_2"));
	EXPECT_TEXT(Opponent.GetEquippedItemUID(ECAT_RightTattoo), TEXT(""));
	EXPECT_EQ(Shown->GetAccountId(), 42);
	EXPECT_TEXT(Shown->GetAvatarId(), TEXT("IT_avatar_7"));
	EXPECT_EQ(UPG2VipManager::Find(Menu.GameInstance)->GetVipLevelForProfile(*Shown), UPG2VipManager::LastLevel);

	Menu.GameInstance->SetOpponentProfile(Profile);
	Open(4, 1);
	EXPECT_FALSE(Menu.GameInstance->GetOpponentProfile()->ContainsBoxingNightId(0));
	EXPECT_EQ(Menu.GameInstance->GetOpponentProfile()->GetCurrentFighter()->GetEloRating(), 0);
}

TEST_F(PreFight, ItsNumbersFollowWhatThePlayerPutsOn)
{
	const UPG2FighterProfile& Fighter = *Menu.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Open(0, 0);
	PG2StoreUtils::GrantReward(
		*Menu.GameInstance->GetPlayerProfileManager(), TEXT("Set premium_set_3"), TEXT("Test"), {.bWear = true});
	Wait(0.2f);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		EXPECT_EQ(Panel->PanelStatsP1->GetTotal(Stat), Fighter.GetStatWithBonus(static_cast<EFighterStat>(Stat)));
}

TEST_F(PreFight, AnotherWindowShowsTheSameFight)
{
	Open(4, 1);
	const ECareerEventType Type = Panel->GetFightType();
	const FString Title(Panel->CenterTextBox->GetText()), Boxer = Panel->GetOpponent().DisplayName;
	GEngine->GameViewport->SetViewportSize({1000.0f, 600.0f});
	Wait(0.5f);
	Panel = Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>();
	EXPECT_EQ(Panel->GetFightType(), Type);
	EXPECT_TEXT(Panel->CenterTextBox->GetText(), Title);
	EXPECT_TEXT(Panel->GetOpponent().DisplayName, Boxer);
}

TEST_F(PreFight, TheHalvesOfItsFrameMeetInEveryWindow)
{
	for (const FVector2D& Window : {FVector2D(1920.0f, 864.0f), FVector2D(1366.0f, 768.0f), FVector2D(800.0f, 600.0f)})
	{
		GEngine->GameViewport->SetViewportSize(Window);
		OpenMenus();
		const UTWHUDObject* Left = FCareerMapFixture::Find(Panel, TEXT("career_event_background_1"));
		const UTWHUDObject* Right = FCareerMapFixture::Find(Panel, TEXT("career_event_background_2"));
		const float Middle = Right->GetAbsolutePosition().X;
		EXPECT_EQ(Middle, FMath::RoundToFloat(Middle)) << Window.X;
		EXPECT_EQ(Left->GetAbsolutePosition().X + Left->GetSize().X, Middle) << Window.X;
	}
}

TEST_F(PreFight, AnotherProfileLeadsBackToItsOwnFights)
{
	UPG2HUDNavigation* Navigation = Menu.GetHUD()->GetNavigation();
	const auto GetMenuAfter = [&](int32 Stage)
	{
		Open(Stage, 0);
		Menu.GameInstance->TellProfileReplaced();
		Menu.Frame();
		return Navigation->GetCurrentMenuName();
	};
	EXPECT_TEXT(GetMenuAfter(0), TEXT("careerEvents"));
	// It hasn't come so far.
	EXPECT_TEXT(GetMenuAfter(4), TEXT("careerMap"));
	ASSERT_TRUE(Menu.GameInstance->GetControllerBoxingNight()->StartNight(0));
	// He was looking at his special moves.
	Navigation->OpenPanel(TEXT("gym"));
	Menu.GameInstance->TellProfileReplaced();
	Navigation->ShowPanel(Panel);
	Menu.Frame();
	EXPECT_TEXT(Navigation->GetCurrentMenuName(), TEXT("boxingNight"));
}

TEST_F(PreFight, FightStartsOnceThePlayerIsFitForIt)
{
	UPG2PlayerProfile* Profile = Menu.GameInstance->GetPlayerProfile();
	const UPG2CurrentFightController* Ring = Menu.GameInstance->GetFightController();
	Profile->SetCurrentCondition(0);
	Open(0, 0);
	Wait(3.5f);
	Panel->ButtonFight->OnReleased.Broadcast(Panel->ButtonFight);
	Wait(1.0f);
	EXPECT_FALSE(Menu.GameInstance->bFightLevelRequested);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetLosses(), 0);

	Profile->SetCurrentCondition(3);
	Panel->ButtonFight->OnReleased.Broadcast(Panel->ButtonFight);
	Panel->ButtonFight->OnReleased.Broadcast(Panel->ButtonFight);
	Wait(1.0f);
	EXPECT_TRUE(Menu.GameInstance->bFightLevelRequested);
	EXPECT_EQ(Ring->ServerFightConfig.FightMode, EFightMode::EFM_Career);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetLosses(), 1);
}

TEST_F(PreFight, WhoWasTooTiredAndExercisedIsOfferedRest)
{
	const auto IsOfferedRest = [this](int32 Condition)
	{
		Menu.GameInstance->GetPlayerProfile()->SetCurrentCondition(Condition);
		Menu.GameInstance->GetMenuManager()->OpenMinigame(EMinigameType::MT_HeavyBag, true);
		Menu.GetHUD()->GetNavigation()->OpenPanel(TEXT("careerEvents"));
		return Menu.GetHUD()->CheckPopupVisible();
	};
	Open(0, 0);
	EXPECT_FALSE(IsOfferedRest(3));
	EXPECT_TRUE(IsOfferedRest(0));
}

TEST_F(PreFight, OfflineFightsCostAndBringNothingButExercisesCount)
{
	Menu.GameInstance->StartOfflineMode();
	OpenMenus();
	Open(2, 0);
	ASSERT_EQ(Menu.GetHUD()->GetNavigation()->GetCurrentPanel(), Panel);
	EXPECT_EQ(Menu.GameInstance->GetControllerCondition()->GetFightConditionCost(), 0);
	EXPECT_TRUE(Career->GetStake().IsEmpty());
	EXPECT_EQ(CountMarks(*Panel), 0);
	// He boxed in a town that he hasn't reached.
	Panel->HandleBack();
	Wait(1.0f);
	EXPECT_TEXT(Menu.GetHUD()->GetNavigation()->GetCurrentMenuName(), TEXT("careerMap"));

	constexpr int32 GymTier = 2;
	Career->SetCurrentTierIndex(GymTier);
	ASSERT_FALSE(Career->GetCurrentStageTier().Minigames.IsEmpty());
	EXPECT_FALSE(Career->GetStake().IsEmpty());
}

TEST_F(PreFight, LostBossFightsOfferABoost)
{
	UPG2PlayerProfile* Profile = Menu.GameInstance->GetPlayerProfile();
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	Open(5, 1);
	EXPECT_FALSE(Panel->BaseStatsPercentBoostArea->bVisible);
	Career->SetLastFightResult(EFightResult::EFR_Lose);
	Career->OnFightStarting();
	Career->UpdateCareerProgress();

	Panel->OnShow();
	EXPECT_TRUE(Panel->BaseStatsPercentBoostArea->bVisible);
	const int32 Strength = Fighter->GetStrength();
	UTWHUDButton* Button = Cast<UTWHUDButton>(Panel->BaseStatsPercentBoostArea->GetChild(0));
	// Who lacks the diamonds finds them in the shop, and the offer when he comes back.
	Button->OnReleased.Broadcast(Button);
	UPG2PanelShopAndInventory* Shop =
		Cast<UPG2PanelShopAndInventory>(Menu.GetHUD()->GetNavigation()->GetCurrentPanel());
	ASSERT_TRUE(Shop);
	Shop->HandleBack();
	ASSERT_EQ(Menu.GetHUD()->GetNavigation()->GetCurrentPanel(), Panel);
	Profile->AddGems(11);
	Button->OnReleased.Broadcast(Button);
	EXPECT_EQ(Profile->GetGems(), 1);
	EXPECT_NEAR(Fighter->GetStrength(), Strength * 1.25f, 0.5f);
	EXPECT_FALSE(Panel->BaseStatsPercentBoostArea->bVisible);
	EXPECT_TRUE(Panel->PanelStatsP1->bBaseStatsBoosted);

	// It holds for this boss alone, and nowhere else.
	Menu.GetHUD()->GetNavigation()->OpenPanel(TEXT("mainHub"));
	EXPECT_EQ(Fighter->GetStrength(), Strength);
	Open(0, 0);
	Panel->OnShow();
	EXPECT_EQ(Fighter->GetStrength(), Strength);
}
