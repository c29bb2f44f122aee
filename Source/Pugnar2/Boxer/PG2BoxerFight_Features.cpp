#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2ControllerFlexTutorials.h"

namespace
{
/** Fights of the career, and of the events beside it. */
bool IsBoundToCareer(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	return FFightMode::Chosen(Game).bNeedsCareerLessons
		|| (Career.GetCurrentChapterIndex() >= 0 && Career.GetCurrentStageIndex() >= 0
			&& Career.GetCurrentTierIndex() >= 0);
}

bool IsOpen(const FGameMechanicUnlock& Unlock, const UPG2NewCareer& Table)
{
	if (Unlock.Stage < 1)
		return true;
	return Unlock.bEvent ? Table.GetStageTierProgress(0, Unlock.Stage - 1, Unlock.Event - 1) > 0
						 : Table.IsStageUnlocked(0, Unlock.Stage - 1);
}

/** What the first career hasn't opened yet, whichever one is played now. */
int32 FindLockedFeatures(const UPG2ControllerFlexTutorials& Lessons, UPG2NewCareer& Table)
{
	const TPair<const FGameMechanicUnlock&, int32> Mechanics[] = {
		{Lessons.Dash, PG2Features::JumpTowards | PG2Features::JumpAway},
		{Lessons.Dodge, PG2Features::DodgeButton},
		{Lessons.Focus, PG2Features::SuperFocus},
		{Lessons.Parry, PG2Features::Parry},
		{Lessons.Sidestep, PG2Features::JumpRight | PG2Features::JumpLeft},
	};
	const bool bSecondTable = Table.IsSecondTableActive();
	if (bSecondTable)
		Table.SetSecondTable(false);
	int32 Locked = 0;
	for (const auto& [Unlock, Features] : Mechanics)
	{
		if (!IsOpen(Unlock, Table))
			Locked |= Features;
	}
	if (bSecondTable)
		Table.SetSecondTable(true);
	return Locked;
}

/** Nobody shall go into the ring without a move that he has earned. */
void TakeEarnedSpecialMove(UPG2FighterProfile& Fighter, const UPG2ControllerCareer& Career)
{
	if (Fighter.GetEquippedSpecialMove())
		return;
	const TArray<FString> Moves = Career.UnlockCareerSpecialMoves(true);
	if (!Moves.IsEmpty())
		Fighter.EquipSpecialMove(Moves[0]);
}
}

void APG2BoxerFight::SetupFeatureLocks()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	bNewComboSystemEnabled =
		!Settings || Settings->GetBool(TEXT("NewComboSystemEnabled"), TEXT("GameplaySettings"), true);

	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	const bool bBound = Career && IsBoundToCareer(*Game);
	if (bBound && FighterProfile && IsLocalPlayer())
		TakeEarnedSpecialMove(*FighterProfile, *Career);
	PG2Utils::SetAllBitFlags(FeatureMask, true);
	PG2Utils::SetBitFlags(
		FeatureMask, FighterProfile && FighterProfile->GetEquippedSpecialMove(), PG2Features::SpecialMove);
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	if (bBound && Lessons)
		FeatureMask &= ~FindLockedFeatures(*Lessons, *Career->GetNewCareerManager());
}
