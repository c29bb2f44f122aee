#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Events/EventFights.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/MenuFixture.h"
#include "World/GameplayStatics.h"

TEST(FightMode, EveryKindOfFightHasItsAnswers)
{
	for (int32 Index = 0; Index < static_cast<int32>(ECareerEventType::CareerEventType_Max); ++Index)
	{
		const ECareerEventType Type = static_cast<ECareerEventType>(Index);
		const FFightMode& Mode = FFightMode::Of(Type);
		ASSERT_EQ(Mode.Type, Type) << "Nobody answers for the type " << Index;
		for (const TCHAR* Word : Mode.Words)
			EXPECT_TRUE(!Word || ParseCareerEventType(Word) == Type) << "Another kind has the same word as " << Index;
		EXPECT_TRUE(!Mode.Menu || UPG2HUDNavigation::HasPanelClass(Mode.Menu)) << Index;
	}
}

TEST(FightMode, FightsAgainstOtherPlayersBoxersHaveTheirOwnRules)
{
	const struct
	{
		ECareerEventType Type;
		EFightMode Ring;
		bool bCanPause;
		EDifficultyFightKind Difficulty;
	} Cases[] = {
		{ECareerEventType::CareerEventType_OnlineFight, EFightMode::EFM_Multi, false, EDifficultyFightKind::OnlineFight},
		{ECareerEventType::CareerEventType_Tournament, EFightMode::EFM_Multi, true, EDifficultyFightKind::Tournament},
		{ECareerEventType::CareerEventType_RoadToGlory, EFightMode::EFM_Career, true, EDifficultyFightKind::None},
	};
	FMenuFixture Menu{TEXT("Start")};
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	for (const auto& Case : Cases)
	{
		UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
		for (int32 Frame = 0; Frame < 5; ++Frame)
			Menu.Frame();
		FCareerEventSettings Fight;
		Fight.EventType = Case.Type;
		Fight.Opponents.AddDefaulted_GetRef().SetName(TEXT("Somebody"));
		ASSERT_TRUE(EventFights::Open(*Menu.GameInstance, Fight));
		Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>()->StartFight();
		for (int32 Frame = 0; Frame < 8; ++Frame)
			Menu.Frame();
		EXPECT_EQ(Menu.GameInstance->GetFightController()->ServerFightConfig.FightMode, Case.Ring);
		EXPECT_EQ(Menu.GameInstance->CanPauseFight(), Case.bCanPause);
		EXPECT_EQ(Menu.GameInstance->GetControllerGameDifficulty()->GetFightKind(), Case.Difficulty);
		Menu.GameInstance->GetControllerCareer()->UpdateCareerProgress();
	}
}
