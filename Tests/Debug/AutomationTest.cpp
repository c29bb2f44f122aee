#include "Core/Console.h"
#include "Debug/PG2ControllerAutomation.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Support/GameFixture.h"

TEST(Automation, TheSecondScenarioIsAFight)
{
	IConsoleVariable* Scenario = IConsoleManager::Get().FindConsoleVariable(TEXT("testlab.Scenario"));
	for (const int32 Number : {0, 1, 2})
	{
		Scenario->Set(Number);
		FGameFixture Game;
		UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
		Scenario->Set(0);
		Instance->InitControllers();
		UPG2ControllerAutomation* Automation = Instance->GetControllerAutomation();
		EXPECT_EQ(Automation->IsTestActive(), Number > 0);
		EXPECT_EQ(Automation->StartTestScenario(), Number > 1);
		Game.Tick(5.0f, 0.1f);
		EXPECT_EQ(Game.GetWorld()->GetGameState<APG2GameStateFight>() != nullptr, Number > 1);
	}
}
