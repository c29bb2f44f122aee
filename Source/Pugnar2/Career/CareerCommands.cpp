#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "World/Engine.h"

/** Every fight of the career's first stages is won, and none of the others. */
static void WinCareerStages(const TArray<FString>& Arguments)
{
	const UPG2GameInstance* GameInstance = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	UPG2ControllerCareer* Controller = GameInstance ? GameInstance->GetControllerCareer() : nullptr;
	if (!Controller)
		return;
	int32 Left = Arguments.IsEmpty() ? MAX_int32 : FCString::Atoi(*Arguments[0]);
	UPG2NewCareer& Career = *Controller->GetNewCareerManager();
	for (int32 Chapter = 0; Chapter < Career.GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < Career.GetStageCount(Chapter, true); ++Stage)
		{
			const bool bRegular = !Career.FindStage(Chapter, Stage)->IsSideEvent();
			const bool bWin = bRegular && Left > 0;
			Left -= bRegular ? 1 : 0;
			for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
				Career.SetTierProgress(Chapter, Stage, Tier, bWin ? Career.GetTierFightCount(Chapter, Stage, Tier) : 0);
		}
	}
	Controller->InvalidateProgressCaches();
	// As after every win.
	Controller->UnlockCareerSpecialMoves(true);
}

static const FAutoConsoleCommand WinCareerStagesCommand(
	TEXT("WinCareerStages"), TEXT("Wins all fights of so many stages, from the first one on"), &WinCareerStages);
