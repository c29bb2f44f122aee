#include "Debug/PG2ControllerAutomation.h"

#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "TestLabService.h"
#include "UltimateMobileKit.h"
#include "World/Engine.h"

static TSharedPtr<ITestLabService> GetTestLab()
{
	IUltimateMobileKit* Kit = IUltimateMobileKit::Get();
	return Kit ? Kit->GetTestLab() : nullptr;
}

void UPG2ControllerAutomation::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (const TSharedPtr<ITestLabService> TestLab = GetTestLab())
		Scenario = TestLab->GetScenario();
}

bool UPG2ControllerAutomation::StartTestScenario()
{
	constexpr int32 FirstWithFight = 2;
	constexpr int32 Rounds = 3, RoundSeconds = 12000;
	constexpr const TCHAR* Levels[] = {
		TEXT("/Game/Maps/Level04/Level04Gym__p"), TEXT("/Game/Maps/Level02/Level02inDoor__p")};
	if (Scenario < FirstWithFight)
		return false;
	for (const TCHAR* Statistic : {TEXT("stat fps"), TEXT("stat unit")})
		GEngine->Exec(GameInstance->GetWorld(), Statistic);
	const int32 Level = Scenario - FirstWithFight;
	if (Level < GetArrayCount(Levels))
		GameInstance->GetFightController()->OpenLevelFight(
			Levels[Level], EFightMode::EFM_Career, Rounds, RoundSeconds, true);
	return true;
}

void UPG2ControllerAutomation::RegisterFight(APG2GameStateFight& Fight)
{
	if (IsTestActive())
		Fight.OnRoundStart.AddUniqueDynamic(this, &UPG2ControllerAutomation::OnRoundStart);
}

void UPG2ControllerAutomation::OnRoundStart()
{
	constexpr float TestSeconds = 30.0f;
	FTimerManager& Timers = GameInstance->GetTimerManager();
	if (!Timers.IsTimerActive(FinishTimer))
		Timers.SetTimer(FinishTimer, this, &UPG2ControllerAutomation::FinishTest, TestSeconds);
}

void UPG2ControllerAutomation::FinishTest()
{
	if (const TSharedPtr<ITestLabService> TestLab = GetTestLab())
		TestLab->FinishTest();
}
