#include "Career/CareerFightReport.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"

void CareerFightReport::AddPlace(const UPG2ControllerCareer& Career, FPG2EventParameters& Parameters)
{
	Parameters.Texts.Add(TEXT("currentStage"), Career.GetCurrentStageId());
	if (!Career.GetNewCareerManager()->IsRegularStageFight())
		return;
	Parameters.Integers.Add(TEXT("currentFight"), Career.GetNewCareerManager()->GetCurrentOpponentIndex() + 1);
	Parameters.Integers.Add(TEXT("tileIndex"), Career.GetCurrentTierIndex() + 1);
}

void CareerFightReport::AddType(const UPG2ControllerCareer& Career, FPG2EventParameters& Parameters)
{
	const FCareerEventSettings& Fight = Career.GetCurrentStageTier();
	Parameters.Texts.Add(TEXT("fightType"),
		Career.GetNewCareerManager()->IsRegularStageFight()
			? Fight.EventWord
			: UPG2ControllerCareer::GetCareerEventTypeName(Fight.EventType));
}
