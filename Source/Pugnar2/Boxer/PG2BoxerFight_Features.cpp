#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
/** Fights of the career, and of the events beside it. */
bool IsBoundToCareer(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	// A lesson needs what it teaches.
	if (Career.GetCurrentStageTier().EventType == ECareerEventType::CareerEventType_Tutorial)
		return false;
	return FFightMode::Chosen(Game).bNeedsCareerLessons
		|| (Career.GetCurrentChapterIndex() >= 0 && Career.GetCurrentStageIndex() >= 0
			&& Career.GetCurrentTierIndex() >= 0);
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
	if (bBound)
		FeatureMask &= ~PG2Features::FindLocked(*Career);
}
