#include "Boxer/PG2BoxerFeatures.h"

#include "Career/CareerTableSelection.h"
#include "Career/PG2ControllerCareer.h"
#include "Training/PG2ControllerFlexTutorials.h"

static bool IsOpen(const FGameMechanicUnlock& Unlock, const UPG2NewCareer& Table)
{
	if (Unlock.Stage < 1)
		return true;
	return Unlock.bEvent ? Table.GetStageTierProgress(0, Unlock.Stage - 1, Unlock.Event - 1) > 0
						 : Table.IsStageUnlocked(0, Unlock.Stage - 1);
}

int32 PG2Features::FindLocked(const UPG2ControllerCareer& Career)
{
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	if (!Lessons)
		return 0;
	const TPair<const FGameMechanicUnlock&, int32> Mechanics[] = {
		{Lessons->Dash, JumpTowards | JumpAway},
		{Lessons->Dodge, DodgeButton},
		{Lessons->Focus, SuperFocus},
		{Lessons->Parry, Parry},
		{Lessons->Sidestep, JumpRight | JumpLeft},
	};
	UPG2NewCareer& Table = *Career.GetNewCareerManager();
	const FCareerTableSelection Selection(Table, false);
	int32 Locked = 0;
	for (const auto& [Unlock, Features] : Mechanics)
	{
		if (!IsOpen(Unlock, Table))
			Locked |= Features;
	}
	return Locked;
}
