#include "Boxer/PG2BoxerFight.h"

#include "Fighter/PG2BoostOffer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"

// What a boxer takes into the ring, and what the fight tells about him
// afterwards.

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
	if (Wanted.IsEmpty())
	{
		const TArray<FString> All = Catalogue->GetBoostList(true);
		const FBoostSituation Situation = GetBoostSituation();
		FBoostOffer Offer;
		for (const FString& BoostUID : All)
		{
			const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID);
			Offer.UsefulWeights.Add(
				Boost && Boost->EnableInFirstRound ? FBoostOffer::GetWeight(*Boost, Situation, 0) : 0);
		}
		const TArray<int32> Drawn = Offer.Draw();
		if (!Drawn.IsEmpty())
			Wanted.Add(All[Drawn[0]]);
	}
	for (const FString& BoostUID : Wanted)
		if (const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID))
			FighterProfile->AttachBoost(*Boost);
}

void APG2BoxerFight::SummarizePlayStyle()
{
	const auto GetShare = [](float Part, float Whole) { return Whole > 0.0f ? Part / Whole : -1.0f; };
	if (IsPlayerControlled() && FighterProfile)
	{
		const float Blocked = static_cast<float>(BlocksMade);
		const float Avoided = static_cast<float>(FightStatistic.PerformedDodges + FightStatistic.PerformedParry);
		const float Parried = static_cast<float>(ParryBlocksMade);
		const float Perfect = static_cast<float>(PerfectBlocks);
		FGhostStyle Style;
		Style.Aggression = GetShare(TotalAttackTime, TotalAttackTime + TotalIdleTime);
		Style.Block = GetShare(static_cast<float>(BlocksHeld) + Perfect, Blocked);
		Style.Dodge = GetShare(2.0f * static_cast<float>(PerfectDodgesMade), Avoided);
		Style.Parry = GetShare(Perfect, Parried);
		Style.BlockedShare = GetShare(Blocked, Blocked + Avoided);
		Style.AvoidedShare = GetShare(Avoided, Blocked + Avoided);
		Style.ParriedShare = GetShare(Parried, Blocked + Avoided);
		Style.ClinchTaps = GetShare(ClinchTapTotal, ClinchTime * 1000.0f);
		FighterProfile->UpdateAIGhostProfile(Style);
	}
	TotalAttackTime = TotalIdleTime = ClinchTapTotal = ClinchTime = 0.0f;
	BlocksMade = BlocksHeld = ParryBlocksMade = PerfectBlocks = PerfectDodgesMade = 0;
}
