#include "Online/PG2MultiplayerRatingSystem.h"

UPG2MultiplayerRatingSystem::FLeague UPG2MultiplayerRatingSystem::GetLeague(float Rating) const
{
	const FMatchmakingRatingConfig& C = Config;
	if (Rating <= C.BronzeGroup1Ceiling)
		return {C.BronzeKFactor, C.BronzeWinKOSFactor, C.BronzeWinSFactor, C.BronzeDrawSFactor, C.BronzeLoseSFactor};
	if (Rating <= C.SilverGroup1Ceiling)
		return {C.SilverKFactor, C.SilverWinKOSFactor, C.SilverWinSFactor, C.SilverDrawSFactor, C.SilverLoseSFactor};
	if (Rating <= C.GoldGroup1Ceiling)
		return {C.GoldKFactor, C.GoldWinKOSFactor, C.GoldWinSFactor, C.GoldDrawSFactor, C.GoldLoseSFactor};
	return {
		C.PlatinumKFactor, C.PlatinumWinKOSFactor, C.PlatinumWinSFactor, C.PlatinumDrawSFactor, C.PlatinumLoseSFactor};
}

int32 UPG2MultiplayerRatingSystem::GetBronzeGroup(float Rating) const
{
	const float Ceilings[] = {Config.BronzeGroup5Ceiling, Config.BronzeGroup4Ceiling, Config.BronzeGroup3Ceiling,
		Config.BronzeGroup2Ceiling, Config.BronzeGroup1Ceiling};
	int32 Group = static_cast<int32>(std::size(Ceilings));
	for (const float Ceiling : Ceilings)
	{
		if (Rating < Ceiling)
			return Group;
		--Group;
	}
	return 0;
}

int32 UPG2MultiplayerRatingSystem::ComputeRatingChange(
	int32 Rating, int32 OpponentRating, int32 Streak, EFightResult Result) const
{
	const float Own = static_cast<float>(Rating);
	const FLeague League = GetLeague(Own);
	const float Score = Result == EFightResult::EFR_WinByKD ? League.WinKOS
		: IsWin(Result)										? League.WinS
		: Result == EFightResult::EFR_Draw					? League.DrawS
															: League.LoseS;
	// A setting that makes no sense would stop all ratings.
	const float Chaos = Config.ChaosCoefficient > 0.0f ? Config.ChaosCoefficient : decltype(Config)().ChaosCoefficient;
	const auto GetStrength = [Chaos](float Points) { return FMath::Pow(10.0f, Points / Chaos); };
	const float Expected = GetStrength(Own) / (GetStrength(Own) + GetStrength(static_cast<float>(OpponentRating)));
	float Change = League.KFactor * (Score - Expected);
	if (FMath::Abs(Streak) >= Config.MinStreakToMultiplyELOChange)
		Change *= 1.0f
			+ Config.StreakIncrementalMultiplier * static_cast<float>(Streak - Config.MinStreakToMultiplyELOChange + 1);
	const bool bSecure =
		Own <= Config.BronzeGroup1Ceiling && GetBronzeGroup(Own) >= Config.TopSecureBronzeGroup && Change <= 0.0f;
	return bSecure ? 0 : FMath::TruncToInt(Change);
}

int32 UPG2MultiplayerRatingSystem::GetAdjustedRating(int32 Rating, int32 Streak) const
{
	// Only a full streak counts.
	const bool bFull = Config.MMRStreakMax > 0 && FMath::Abs(Streak) >= Config.MMRStreakMax;
	return bFull ? FMath::Max(Rating + FMath::Sign(Streak) * Config.MMRDeviationMax, 0) : Rating;
}
