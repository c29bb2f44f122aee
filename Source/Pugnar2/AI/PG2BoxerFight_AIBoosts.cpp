#include "Boxer/PG2BoxerFight.h"

#include "AI/PG2AIFighterCore.h"
#include "Boxer/PG2BoxerFeatures.h"
#include "Fighter/PG2BoostEffect.h"
#include "Fighter/PG2BoostOffer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2SpecialMove.h"
#include "Offers/PG2ControllerBoostShop.h"
#include "Shared/PG2Utils.h"

// What a boxer takes into the ring, and what the fight tells about him afterwards.

bool APG2BoxerFight::HasUseFor(const FBoost& Boost) const
{
	// His own level of it isn't known before the first greeting.
	const FSpecialMove* Move = FighterProfile ? FighterProfile->GetEquippedSpecialMove() : nullptr;
	const int32 MoveLevel = Move ? FighterProfile->GetSpecialMoveLevel(Move->SpecialMoveUID) : 0;
	const auto HasUseForEffect = [this, MoveLevel](const UPG2BoostEffect* Effect)
	{
		switch (Effect->Effect)
		{
		case EBoostEffect::EBE_HpFillPercent:
			return Health < TotalHealth;
		case EBoostEffect::EBE_FocusFillInstant:
			return Focus < TotalFocus && PG2Utils::HasBitFlag(FeatureMask, PG2Features::SuperFocus);
		case EBoostEffect::EBE_SpecialMoveFillInstant:
			return SpecialMove < static_cast<float>(MoveLevel) / 3.0f;
		default:
			return true;
		}
	};
	return Boost.Effects.IsEmpty() || Boost.Effects.ContainsByPredicate(HasUseForEffect);
}

FBoostSituation APG2BoxerFight::GetBoostSituation() const
{
	FBoostSituation Situation;
	Situation.SetPercent(TEXT("PlayerHealthPercent"), Health, TotalHealth);
	Situation.SetPercent(TEXT("PlayerFocusPercent"), Focus, TotalFocus);
	Situation.SetPercent(TEXT("PlayerMaxSPPercent"), MaxStamina, TotalStamina);
	Situation.SetPercent(TEXT("PlayerSMPercent"), SpecialMove, 1.0f);
	if (!Opponent)
		return Situation;
	Situation.SetPercent(TEXT("OppHealthPercent"), Opponent->Health, Opponent->TotalHealth);
	Situation.SetPercent(TEXT("OppFocusPercent"), Opponent->Focus, Opponent->TotalFocus);
	Situation.SetPercent(TEXT("OppMaxSPPercent"), Opponent->MaxStamina, Opponent->TotalStamina);
	Situation.SetPercent(TEXT("OppSMPercent"), Opponent->SpecialMove, 1.0f);
	Situation.SetDifference(TEXT("PlayerStrenghtHandicap"), StrengthStat, Opponent->StrengthStat);
	Situation.SetDifference(TEXT("PlayerSpeedHandicap"), SpeedStat, Opponent->SpeedStat);
	Situation.SetDifference(TEXT("PlayerStaminaHandicap"), StaminaStat, Opponent->StaminaStat);
	Situation.SetDifference(TEXT("PlayerHealthHandicap"), HealthStat, Opponent->HealthStat);
	return Situation;
}

void APG2BoxerFight::AIPickBoosts()
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!IsAIPlaying() || IsLocalPlayer() || !FighterProfile || !Catalogue)
		return;

	TArray<FString> Wanted;
	FighterProfile->BoostsDescription.ParseIntoArray(Wanted, TEXT(";"));
	UPG2ControllerBoostShop* Shop = GetGameInstance<UPG2GameInstance>()->GetBoostShopController();
	if (Wanted.IsEmpty() && Shop)
	{
		// He is offered as many as the player, and takes one.
		const TArray<FString> Offered = Shop->RandomizeBoosts(*this, 0);
		TArray<float> Weights;
		for (const FString& BoostUID : Offered)
			Weights.Add(AIGetBoostWeight(BoostUID));
		// When none is of any use, chance takes one.
		const bool bUseful = Weights.ContainsByPredicate([](float Weight) { return Weight > 0.0f; });
		if (!Offered.IsEmpty())
			Wanted.Add(Offered[bUseful ? PG2Utils::PickWeightedIndex(Weights) : FMath::RandHelper(Offered.Num())]);
	}
	for (const FString& BoostUID : Wanted)
		if (const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID))
			FighterProfile->AttachBoost(*Boost);
}

float APG2BoxerFight::AIGetBoostWeight(const FString& BoostUID) const
{
	const float HealthRatio = MaxHealth > 0.0f ? Health / MaxHealth : 1.0f;
	const float FocusRatio = TotalFocus > 0.0f ? Focus / TotalFocus : 0.0f;
	const float Gain = FocusRatio >= 0.75f ? (1.0f - FocusRatio) * 10.0f : 1.0f;
	const EBoostsType Type = static_cast<EBoostsType>(UPG2ControllerBoostShop::GetBoostNumber(BoostUID));
	switch (Type)
	{
	case EBoostsType::EBT_HealthPack:
		return HealthRatio > 0.85f ? 0.0f : (1.0f - HealthRatio) * 10.0f;
	case EBoostsType::EBT_SpecialUp:
		return TotalFocus > 0.0f && SpecialMove / TotalFocus >= 0.75f ? (1.0f - FocusRatio) * 10.0f : 1.0f;
	case EBoostsType::EBT_Focused:
		return Gain;
	case EBoostsType::EBT_NoNeedToRun:
		return FMath::Square(1.0f - AICore->GetHealthBalance());
	default:
		return Type <= EBoostsType::EBT_FireStarter ? 1.0f : 0.0f;
	}
}

void APG2BoxerFight::RecordPlayStyle()
{
	PlayStyle.AttackTime += TotalAttackTime;
	PlayStyle.IdleTime += TotalIdleTime;
	PlayStyle.ClinchTaps += ClinchTapTotal;
	PlayStyle.ClinchTime += ClinchTime;
	PlayStyle.Blocked += static_cast<float>(BlocksMade);
	PlayStyle.Held += static_cast<float>(BlocksHeld);
	PlayStyle.Avoided += static_cast<float>(FightStatistic.PerformedDodges + FightStatistic.PerformedParry);
	PlayStyle.Parried += static_cast<float>(ParryBlocksMade);
	PlayStyle.PerfectBlocks += static_cast<float>(PerfectBlocks);
	PlayStyle.PerfectDodges += static_cast<float>(PerfectDodgesMade);
	TotalAttackTime = TotalIdleTime = ClinchTapTotal = ClinchTime = 0.0f;
	BlocksMade = BlocksHeld = ParryBlocksMade = PerfectBlocks = PerfectDodgesMade = 0;
}

void APG2BoxerFight::SummarizePlayStyle()
{
	const auto GetShare = [](float Part, float Whole) { return Whole > 0.0f ? Part / Whole : -1.0f; };
	const FPlayStyleRecord Seen = std::exchange(PlayStyle, {});
	if (!IsPlayerControlled() || !FighterProfile)
		return;
	const float Defended = Seen.Blocked + Seen.Avoided;
	// What he did at the last moment, a guest's machine doesn't know, and his ghost shall not forget it.
	const auto GetPerfectShare = [&](float Part, float Whole)
	{ return HasAuthority() ? GetShare(Part, Whole) : -1.0f; };
	FGhostStyle Style;
	Style.Aggression = GetShare(Seen.AttackTime, Seen.AttackTime + Seen.IdleTime);
	Style.Block = GetShare(Seen.Held + Seen.PerfectBlocks, Seen.Blocked);
	Style.Dodge = GetPerfectShare(2.0f * Seen.PerfectDodges, Seen.Avoided);
	Style.Parry = GetPerfectShare(Seen.PerfectBlocks, Seen.Parried);
	Style.BlockedShare = GetShare(Seen.Blocked, Defended);
	Style.AvoidedShare = GetShare(Seen.Avoided, Defended);
	Style.ParriedShare = GetShare(Seen.Parried, Defended);
	Style.ClinchTaps = GetShare(Seen.ClinchTaps, Seen.ClinchTime * 1000.0f);
	FighterProfile->UpdateAIGhostProfile(Style);
}
