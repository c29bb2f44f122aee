#include "Boxer/PG2BoxerFight.h"

#include "Fighter/PG2BoostOffer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerBoostShop.h"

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
	UPG2ControllerBoostShop* Shop = GetGameInstance<UPG2GameInstance>()->GetBoostShopController();
	if (Wanted.IsEmpty() && Shop)
	{
		// He is offered as many as the player, and takes one.
		const TArray<FString> Offered = Shop->RandomizeBoosts(*this, 0);
		if (!Offered.IsEmpty())
			Wanted.Add(Offered[FMath::RandHelper(Offered.Num())]);
	}
	for (const FString& BoostUID : Wanted)
		if (const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID))
			FighterProfile->AttachBoost(*Boost);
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
	FGhostStyle Style;
	Style.Aggression = GetShare(Seen.AttackTime, Seen.AttackTime + Seen.IdleTime);
	Style.Block = GetShare(Seen.Held + Seen.PerfectBlocks, Seen.Blocked);
	Style.Dodge = GetShare(2.0f * Seen.PerfectDodges, Seen.Avoided);
	Style.Parry = GetShare(Seen.PerfectBlocks, Seen.Parried);
	Style.BlockedShare = GetShare(Seen.Blocked, Defended);
	Style.AvoidedShare = GetShare(Seen.Avoided, Defended);
	Style.ParriedShare = GetShare(Seen.Parried, Defended);
	Style.ClinchTaps = GetShare(Seen.ClinchTaps, Seen.ClinchTime * 1000.0f);
	FighterProfile->UpdateAIGhostProfile(Style);
}
