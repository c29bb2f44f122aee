#include "PostFight/PG2ControllerPostFight.h"

#include "Fighter/PG2BoostEffect.h"
#include "Career/FightMode.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Fight/PG2FightStatistic.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/DueGifts.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2StoreUtils.h"

namespace
{

/** What counts besides the fight itself. */
constexpr uint8 FFightStatistic::*Feats[] = {
	&FFightStatistic::PunchLandedExperience,
	&FFightStatistic::SuccesfulHaymakersExperience,
	&FFightStatistic::SuccesfulParryExperience,
	&FFightStatistic::PerfectDodgesExperience,
	&FFightStatistic::SuccesfulCounterattacksExperience,
	&FFightStatistic::SucessfulSuperFocusesExperience,
	&FFightStatistic::SuccesfulSpecialMovesExperience,
	&FFightStatistic::OpponentsKDsExperience,
	&FFightStatistic::TimeLeftExperience,
};
}

void UPG2ControllerPostFight::PayCareerFight()
{
	const TCHAR* const Source = TEXT("CareerFight");
	GiveFightPay(Source);
	if (!IsWonInRing(SummaryData.FightResult) || !ControllerCareer->RecordStageWin())
		return;
	SummaryData.bStageProgressed = true;
	GiveStake(Source);
	TellOfMainFight();
	if (UPG2ControllerProfileInfo* ProfileInfo = GameInstance->GetControllerProfileInfo())
		ProfileInfo->StoreCareerProgress();
}

void UPG2ControllerPostFight::TellOfMainFight() const
{
	const FCareerStageSettings& Stage = ControllerCareer->GetStageInfo(SummaryData.Chapter, SummaryData.Stage);
	if (SummaryData.Tier == MainTier)
	{
		// The shop's lessons wait for this win.
		UPG2ControllerShopInventory* Shop = GameInstance->GetControllerShopInventory();
		if (!Stage.IsSideEvent() && Shop && Shop->GetStoreTutorialStep() == ESITS_00_WaitForLegendaryFight)
			Shop->SetStoreTutorialStep(ESITS_01_MenuInfo);
		return;
	}
	const UPG2NewCareer& Manager = *ControllerCareer->GetNewCareerManager();
	int32 Stars = 0;
	for (const int32 Tier : {MainTier - 1, MainTier + 1})
		Stars += Manager.GetStageTierProgress(SummaryData.Chapter, SummaryData.Stage, Tier);
	if (Stars == Stage.Tiers[MainTier].TierWins)
		OnReport.Broadcast(TEXT("career_stageMainFightUnlock"),
			{.Texts = {{TEXT("currentStage"), ControllerCareer->GetCurrentStageId()}}});
}

void UPG2ControllerPostFight::JudgeExercise()
{
	const FCareerEventSettings& Tier = ControllerCareer->GetCurrentStageTier();
	if (Tier.Minigames.IsEmpty() || !ControllerCareer->GetNewCareerManager()->IsRegularStageFight())
		return;
	SummaryData.bIsMinigame = true;
	SummaryData.MinigameLevel = SummaryData.StageLevel;
	SummaryData.MinigameScore = GameInstance->GetMenuManager()->LastMinigameResult.Score;
	const bool bEnough = SummaryData.MinigameScore >= Tier.Minigames[SummaryData.MinigameLevel].Value;
	SummaryData.FightResult = bEnough ? EFightResult::EFR_Win : EFightResult::EFR_Lose;
	ControllerCareer->SetLastFightResult(SummaryData.FightResult);
}

void UPG2ControllerPostFight::GiveStake(const TCHAR* Source)
{
	// The last one is the prize, and has its own place on the screen.
	for (int32 Index = 0; Index < Stake.Num() - 1; ++Index)
		GiveReward(Stake[Index], Source);
	if (!Stake.IsEmpty())
		SummaryData.RewardItemText = Grant(Stake.Last(), Source);
}

void UPG2ControllerPostFight::KeepReward(const FString& Reward, const TCHAR* Source)
{
	SummaryData.KeptRewards.FindOrAdd(Source).Add(Reward);
	DueGifts::Add(GetProfile(), Source, {Reward});
}

void UPG2ControllerPostFight::PayStreakBonus()
{
	const UPG2ControllerWinStreak& Streak = *GameInstance->GetControllerWinStreak();
	TArray<FString> Kept;
	for (const auto& [Source, Rewards] : SummaryData.KeptRewards)
		Kept.Append(Rewards);
	for (const FString& Reward : Kept)
	{
		if (const int32 Bonus = Streak.GetExperienceBonus(Reward))
			KeepReward(FString::Printf(TEXT("XP %d"), Bonus), TEXT("TournamentFightWinStreak"));
	}
	if (!Streak.DoesAffectRewards() || !IsWin(SummaryData.FightResult))
		return;
	constexpr int32 Whole = 100;
	SummaryData.WinStreakCoins = FMath::DivideAndRoundUp(SummaryData.CoinsOfFight * Streak.GetProgressPercent(), Whole);
	GiveCoins(SummaryData.WinStreakCoins, TEXT("WinStreakBonus"));
}

void UPG2ControllerPostFight::GiveFightPay(const TCHAR* Source)
{
	// Exercises are for whoever wants to become better, not richer.
	if (SummaryData.bIsMinigame)
		return;
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	SummaryData.CoinsOfFight =
		ControllerCareer->GetFightCoins(Fighter ? Fighter->GetLevel() : 0, SummaryData.FightResult);
	GiveCoins(SummaryData.CoinsOfFight, Source);
	GiveExperience(ComputeFightExperience(), Source);
}

int32 UPG2ControllerPostFight::ComputeFightExperience() const
{
	const FFightStatistic Total = GetFightTotal();
	int32 Experience = ControllerCareer->GetFightExperience();
	for (const auto Feat : Feats)
		Experience += ControllerCareer->GetWinExperience(Total.*Feat);
	return Experience;
}

void UPG2ControllerPostFight::MultiplyCoins()
{
	const int32 Coins = (std::exchange(SummaryData.CoinMultiplier, 1) - 1) * SummaryData.CoinsOfFight;
	GetPlayerPurse(*GameInstance).AddCurrency(Coins, ECurrencyType::ECT_Coins, true, TEXT("DoubleCoins"));
	SummaryData.CoinsOfFight += Coins;
	SummaryData.TotalCoins += Coins;
}

void UPG2ControllerPostFight::GiveCoins(int32 Amount, const TCHAR* Source)
{
	if (Amount <= 0)
		return;
	GetPlayerPurse(*GameInstance).AddCurrency(Amount, ECurrencyType::ECT_Coins, true, Source);
	if (UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter())
		Fighter->AddToRecordTotal(Amount);
	SummaryData.TotalCoins += Amount;
}

void UPG2ControllerPostFight::GiveExperience(int32 Amount, const TCHAR* Source)
{
	if (!Grant(FString::Printf(TEXT("XP %d"), Amount), Source).IsEmpty())
		SummaryData.Experience += Amount;
}

FString UPG2ControllerPostFight::Grant(const FString& Prize, const TCHAR* Source)
{
	const FString Reward = ChooseReward(*GameInstance, Prize);
	if (!PG2StoreUtils::GrantReward(GetPlayerPurse(*GameInstance), Reward, Source))
		return FString();
	if (PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::SoftCurrency)
		SummaryData.TotalCoins += PG2StoreUtils::GetRewardAmount(Reward);
	return Reward;
}

void UPG2ControllerPostFight::GiveReward(const FString& Prize, const TCHAR* Source)
{
	const FString Reward = Grant(Prize, Source);
	if (!Reward.IsEmpty())
		AddUpReward(SummaryData.Rewards, Reward);
}

void UPG2ControllerPostFight::GrantPostFightRewards()
{
	const TCHAR* const Key = FFightMode::Of(SummaryData.EventType).RewardKey;
	const TArray<FString> Rewards =
		Key ? GameInstance->GetControllerOnlineSettings()->GetStringArray(Key, TEXT("Postfight")) : TArray<FString>();
	for (const FString& Reward : Rewards)
		GiveReward(Reward, Key);

	constexpr float Percent = 100.0f;
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Fighter)
		return;
	const UPG2BoostEffect* Item = Fighter->FindEquippedPerk(EBoostEffect::EBE_ExtraExpAfterFight);
	const float ExtraExperience = (Item ? Item->Value : 0.0f) + Fighter->GetTalent(TEXT("perk_xp"));
	if (ExtraExperience > 0.0f)
		GiveExperience(FMath::TruncToInt(SummaryData.Experience * ExtraExperience / Percent), TEXT("PostFightBoost"));
	if (const UPG2BoostEffect* Perk = Fighter->FindEquippedPerk(EBoostEffect::EBE_ExtraCoinsAfterFight))
		GiveCoins(FMath::TruncToInt(SummaryData.CoinsOfFight * Perk->Value / Percent), TEXT("PostFightItemBoost"));
}

int32 UPG2ControllerPostFight::GetSubscriptionRewardBonusPercent() const
{
	constexpr int32 UsualPercent = 25;
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	int32 Percent = 0;
	for (const int32 Group : UPG2ControllerStore::GetSubscriptionGroups())
	{
		if (Store && Store->IsSubscriptionActive(Group))
			Percent += Store->GetSubscriptionConfig(Group).RewardXPandCoinsPercentageBonus;
	}
	return Percent > 0 ? Percent : UsualPercent;
}

void UPG2ControllerPostFight::GrantSubscriptionBonus()
{
	constexpr int32 Whole = 100;
	const int32 Percent = GetSubscriptionRewardBonusPercent();
	SummaryData.SubscriptionCoins = FMath::DivideAndRoundUp(SummaryData.CoinsOfFight * Percent, Whole);
	SummaryData.SubscriptionExperience = FMath::DivideAndRoundUp(SummaryData.Experience * Percent, Whole);
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	SummaryData.bSubscriptionActive = Store
		&& UPG2ControllerStore::GetSubscriptionGroups().ContainsByPredicate(
			[Store](int32 Group) { return Store->IsSubscriptionActive(Group); });
	if (!SummaryData.bSubscriptionActive)
		return;
	GiveCoins(SummaryData.SubscriptionCoins, TEXT("BoxingClubBoost"));
	// The screen shows it beside the fight's own experience.
	Grant(FString::Printf(TEXT("XP %d"), SummaryData.SubscriptionExperience), TEXT("PostFightBoxingNightClub"));
}
