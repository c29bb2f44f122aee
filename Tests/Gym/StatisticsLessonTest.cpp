#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Core/Clock.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/PG2ControllerTimeGates.h"
#include "FightHUD/PG2ControlTutorialHand.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2ControlProfileSingleStat.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "MenuHUD/MenuFixture.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "World/Engine.h"
#include "World/GameplayStatics.h"
#include "World/GameViewportClient.h"

/** It locks all but the button that it explains. */
TEST(StatisticsLesson, LetsThoseGoWhoHaveNothingToTrain)
{
	FMenuFixture Menu(TEXT("Start"));
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Menu.Frame();
	constexpr int32 MoreThanAnybody = 300;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Menu.GameInstance->GetPlayerProfile()->GetCurrentFighter()->BasicInfo.Stats.SetStat(
			static_cast<EFighterStat>(Stat), MoreThanAnybody);

	UPG2HUDNavigation& Navigation = *Menu.GetHUD()->GetNavigation();
	Navigation.OpenPanel(TEXT("gym"));
	Menu.Frame();
	const UTWHUDObject* Training = Navigation.GetCurrentPanel();
	ASSERT_EQ(Training, Navigation.FindPanel<UPG2PanelTrainingMain>());
	const UTWHUDObject* Back =
		UPG2ControlTutorialHand::FindControl(Navigation.FindPanel<UPG2PanelTrainingMain>(), TEXT("area_btn_back"));
	ASSERT_TRUE(Back);
	const FVector2D Point = Back->GetAbsolutePosition() + Back->GetSize() * 0.5f;
	for (const ETouchType::Type Touch : {ETouchType::Began, ETouchType::Ended})
	{
		GEngine->GameViewport->InputTouch(0, Touch, Point);
		Menu.Frame();
	}
	EXPECT_NE(Navigation.GetCurrentPanel(), Training);
}

TEST(StatisticsTile, TakesMoreTheLongerItsButtonIsHeld)
{
	constexpr float Frame = 1.0f / 60.0f;
	EXPECT_NEAR(UPG2ControlProfileSingleStat::GetHoldPoints(300, 0.0f, Frame), 3.0, 0.01);
	EXPECT_NEAR(UPG2ControlProfileSingleStat::GetHoldPoints(300, 2.0f, Frame), 9.0, 0.01);
	EXPECT_NEAR(UPG2ControlProfileSingleStat::GetHoldPoints(300, 2.0f, Frame * 2.0f), 18.0, 0.01);
}

TEST(StatisticsTile, ARestCostsTheLessToSkipTheLessIsLeftOfIt)
{
	const FMenuFixture Menu;
	Menu.GameInstance->InitControllers();
	Menu.Frame();
	FClock::Stop(FClock::GetUtc());
	UPG2ControllerOnlineSettings& Settings = *Menu.GameInstance->GetControllerOnlineSettings();
	Settings.GetStore().SetSectionFromText(TEXT("XPConfig"),
		TEXT(R"({"Enabled": true, "Default": "power,0,1,100", "CooldownTimeMultiplier": 1000, "MaxCooldown": 600,)"
			 R"("CooldownSecondsPerHC": 300})"));
	Menu.GameInstance->GetControllerRangeValues()->ReadConfig(Settings);
	ASSERT_EQ(Menu.GameInstance->GetControllerTimeGates()->StartStatGate(EFighterStat::EFS_Strength, 50), 600);
	UPG2HUDNavigation& Navigation = *Menu.GetHUD()->GetNavigation();
	Navigation.OpenPanel(TEXT("gym"));
	Menu.Frame();
	const auto* Unlock = Cast<UPG2ControlButtonRhomboidCash>(
		UPG2ControlTutorialHand::FindControl(Navigation.FindPanel<UPG2PanelTrainingMain>(), TEXT("BtnUnlock0")));
	ASSERT_TRUE(Unlock);
	EXPECT_EQ(Unlock->GetPrice(), 2);
	FClock::Advance(FTimespan::FromMinutes(6));
	Menu.Frame();
	EXPECT_EQ(Unlock->GetPrice(), 1);
	FClock::Restart();
}
