#include "Boxer/PG2BoxerFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/SettingFactor.h"

namespace
{
constexpr uint16 LeastStat = 5;

/** Above 0 for harder opponents, whom winners meet in a chapter; below 0 for easier ones, after a loss. */
int32 GetStreakDirection(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	const UPG2PlayerProfile* Player = Game.GetPlayerProfile();
	const UPG2FighterProfile* Fighter = Player ? Player->GetCurrentFighter() : nullptr;
	const bool bInChapter = Career && Career->GetCurrentChapterIndex() >= 0;
	if (!bInChapter || !Fighter)
		return 0;
	if (Fighter->GetWinningStreak() > 0)
		return 1;
	const UPG2ControllerGameDifficulty* Difficulty = Game.GetControllerGameDifficulty();
	return Difficulty && Difficulty->GetLossesInRow(Difficulty->GetFightKind()) > 0 ? -1 : 0;
}
}

void APG2BoxerFight::SetProfile(UPG2FighterProfile* Profile, bool bFlag)
{
	Super::SetProfile(Profile, bFlag);
	StatLimits.Reset();
	FOnScreenMessages::Get().Add(5.0f, FColor::Cyan, TEXT("APG2BoxerFight::SetProfile #####################"));
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	SetSweatIntensity(GetRoundSweat(Fight ? Fight->RoundIndex : 0));
	if (!FighterProfile)
		return;

	const UPG2GameInstance* Game = GetPG2GameInstance();
	bUseStatBonuses = false;
	RefreshFightStats(AllStats);
	LoadPersonality();
	bUseStatBonuses = CountsEquipment() || TakeStatsFromStage();
	// Nobody makes a living opponent weaker.
	if (Game && GetPlayerProfile() != Game->GetPlayerProfile() && GetNetMode() == NM_Standalone)
		AdaptToPlayer();
	RefreshFightStats(AllStats);
}

void APG2BoxerFight::LoadPersonality()
{
	if (!FighterProfile->AIPersonality.IsEmpty())
	{
		const UPG2GameInstance* Game = GetPG2GameInstance();
		const bool bOpponent = Game && GetPlayerProfile() != Game->GetPlayerProfile();
		AIAdjustProfileForStreak(bOpponent ? GetStreakDirection(*Game) : 0);
		AILoadProfile(FighterProfile->AIPersonality, false);
		AISetKnockdownUps(FighterProfile->AIKDUps);
		AISetAggroProfile(FighterProfile->AIAggroProfile);
		AISetSpecialMoveActivation(FighterProfile->AISpecialMoveActivation);
	}
	AISetLowHPProfile(FighterProfile->AILowHpActions, GetMaxHealthForStat(HealthStat));
}

bool APG2BoxerFight::CountsEquipment() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return !Career || Career->IsFriendsFightStageSelected() || IsPlayerControlled() || (Fight && Fight->IsPvP())
		|| Game->IsOfflineMode();
}

bool APG2BoxerFight::TakeStatsFromStage()
{
	UPG2ControllerCareer& Career = *GetPG2GameInstance()->GetControllerCareer();
	const FCareerEventSettings& Event = Career.GetCurrentStageTier();
	const FFightMode& Mode = FFightMode::Of(Event.EventType);
	const int32 Count = Event.Opponents.Num();
	const int32 Index = FMath::Min(Mode.ChooseOpponent(*GetPG2GameInstance(), Count), Count - 1);
	if (Index < 0)
		return true;

	FEventOpponent Entry = Event.Opponents[Index];
	if (!Mode.bOpponentsHaveStats)
		Career.PrepareOpponent(Entry, Index);
	StrengthStat = static_cast<uint16>(Entry.GetStat(EFighterStat::EFS_Strength));
	StaminaStat = static_cast<uint16>(Entry.GetStat(EFighterStat::EFS_Stamina));
	SpeedStat = static_cast<uint16>(Entry.GetStat(EFighterStat::EFS_Speed));
	HealthStat = static_cast<uint16>(Entry.GetStat(EFighterStat::EFS_Health));
	return Mode.bAgainstPlayer;
}

void APG2BoxerFight::AdaptToPlayer()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2ControllerGameDifficulty* Difficulty = Game ? Game->GetControllerGameDifficulty() : nullptr;
	const EDifficultyFightKind Kind = Difficulty ? Difficulty->GetFightKind() : EDifficultyFightKind::None;
	const float Factor = Difficulty ? Difficulty->GetStatsModificator(Kind) : 1.0f;
	if (Difficulty)
		Difficulty->LogDebugMessage(FString::Printf(
			TEXT("PlayerSkillScore=%f StatsModificator=%f"), Difficulty->GetPlayerSkillScore(Kind), Factor));
	const auto Scale = [&](EFighterStat Stat, uint16 Value)
	{ FighterProfile->SetStat(Stat, SettingFactor::MultiplyAndCut(Value, Factor)); };
	Scale(EFighterStat::EFS_Strength, StrengthStat);
	Scale(EFighterStat::EFS_Speed, SpeedStat);
	Scale(EFighterStat::EFS_Stamina, StaminaStat);
	Scale(EFighterStat::EFS_Health, HealthStat);
}

void APG2BoxerFight::RefreshFightStats(int32 Which)
{
	struct FRow
	{
		uint16 APG2BoxerFight::*Member;
		EFighterStat Stat;
		EBoxerStatsRange Range;
	};
	static const FRow Rows[AllStats] = {
		{&APG2BoxerFight::HealthStat, EFighterStat::EFS_Health, EBoxerStatsRange::EBSR_Health},
		{&APG2BoxerFight::StaminaStat, EFighterStat::EFS_Stamina, EBoxerStatsRange::EBSR_Stamina},
		{&APG2BoxerFight::StrengthStat, EFighterStat::EFS_Strength, EBoxerStatsRange::EBSR_Strength},
		{&APG2BoxerFight::SpeedStat, EFighterStat::EFS_Speed, EBoxerStatsRange::EBSR_Speed},
	};
	for (int32 Row = 0; Row < AllStats; ++Row)
	{
		if (Which != AllStats && Which != Row)
			continue;
		const auto& [Member, Stat, Range] = Rows[Row];
		int32 Value = 15;
		if (FighterProfile)
			Value = FighterProfile->GetScaledStat(Stat) + (bUseStatBonuses ? FighterProfile->GetItemBonus(Stat) : 0);
		this->*Member =
			StatLimits.ClampStat(Range, static_cast<uint16>(FMath::Clamp<int32>(Value, LeastStat, MAX_uint16)));
	}
	if (Which == AllStats)
		MaxKD = StatLimits.ClampValue(EBoxerStatsRange::EBSR_MaxKD, MaxKD);
}

void APG2BoxerFight::LimitStats(const FBoxerStatLimits& Limits, int32 RoundIndex)
{
	StatLimits = Limits;
	RefreshFightStats(AllStats);
	if (RoundIndex == 0)
		FillNumbers();
}

void APG2BoxerFight::SetBoxer(uint8 Cheat, float Value, int32 Player)
{
	APG2BoxerFight* Boxer = Player >= 2 ? Opponent : this;
	if (!Boxer)
		return;
	switch (static_cast<ECheatState>(Cheat))
	{
	case ECheatState::Focus:
		return Boxer->ChangeFocus(false, Value);
	case ECheatState::Special:
		return Boxer->ChangeSpecialMove(false, Value);
	case ECheatState::Health:
		return Boxer->ChangeHealth(false, Value);
	case ECheatState::Stamina:
		return Boxer->ChangeStamina(false, Value);
	case ECheatState::MaxStamina:
		return Boxer->ChangeMaxStamina(false, Value);
	case ECheatState::MaxHealth:
		return Boxer->ChangeMaxHealth(false, Value);
	case ECheatState::Consciousness:
		return Boxer->ChangeConsciousness(false, Value);
	case ECheatState::Stun:
		return Boxer->ServerSetStunState(Value == 1.0f);
	case ECheatState::Escape:
		return Boxer->ServerSetEscapeState(Value == 1.0f);
	case ECheatState::TestFight:
		Boxer->AIMode = EAIMode::AILM_Play;
		if (Boxer->Opponent)
			Boxer->Opponent->AIMode = EAIMode::AILM_Play;
		return;
	case ECheatState::UnlockSpecial:
		if (Boxer->FighterProfile)
		{
			Boxer->FighterProfile->AddSpecialMove(TEXT("SpecialMove_04"));
			Boxer->FighterProfile->EquipSpecialMove(TEXT("SpecialMove_04"));
			Boxer->SetupFeatureLocks();
		}
		return;
	case ECheatState::Sweat:
		return Boxer->SetSweatIntensity(Value);
	}
}
