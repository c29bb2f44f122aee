#include "Events/PG2StarChampionshipTypes.h"

#include "Core/Json/JsonSerializer.h"
#include "Shared/PG2Utils.h"

namespace
{
constexpr int32 PointsPerWin = 5;

// Where the parts of a packed score begin, and how many bits they have.
constexpr int32 FightsShift = 12, DayShift = 17, PointsShift = 21, ActiveShift = 29;
constexpr int32 StatsMask = 0xFFF, FightsMask = 0x1F, DayMask = 0x7, PointsMask = 0xFF;

const TCHAR* const StatNames[FStarChampionshipState::StatCount] = {
	TEXT("Strength"), TEXT("Stamina"), TEXT("Speed"), TEXT("Health")};

FString JoinNumbers(const TArray<int32>& Numbers)
{
	FString Text = PG2Utils::JoinInts(Numbers, TEXT(","));
	Text.RemoveFromEnd(TEXT(","));
	return Text;
}

/** Empty unless there is one for each day. */
TArray<int32> ReadDays(const FJsonObject& Json, const FString& Key)
{
	TArray<int32> Days = PG2Utils::SplitInts(Json.GetStringField(Key));
	if (Days.Num() != FPG2StatUpgradeInRounds::DayCount)
		Days.Empty();
	return Days;
}

void WriteUpgrades(FJsonObject& Json, const FString& Prefix, const FPG2StatUpgradeInRounds& Upgrades)
{
	Json.SetStringField(Prefix + TEXT("UpgradedStatWithSC"), JoinNumbers(Upgrades.Coins));
	Json.SetStringField(Prefix + TEXT("UpgradedStatWithHC"), JoinNumbers(Upgrades.Diamonds));
	Json.SetStringField(Prefix + TEXT("UpgradedStatWithRV"), JoinNumbers(Upgrades.Videos));
}

FPG2StatUpgradeInRounds ReadUpgrades(const FJsonObject& Json, const FString& Prefix)
{
	return {ReadDays(Json, Prefix + TEXT("UpgradedStatWithSC")), ReadDays(Json, Prefix + TEXT("UpgradedStatWithHC")),
		ReadDays(Json, Prefix + TEXT("UpgradedStatWithRV"))};
}

FString JoinFights(const TArray<FPG2StarChampionshipFightResult>& Fights)
{
	TArray<FString> Entries;
	for (const FPG2StarChampionshipFightResult& Fight : Fights)
		Entries.Add(
			FString::Printf(TEXT("%d_%d_%lld"), Fight.OpponentId, Fight.Result, static_cast<long long>(Fight.Time)));
	return FString::Join(Entries, TEXT(","));
}

TArray<FPG2StarChampionshipFightResult> ReadFights(const FString& Text)
{
	TArray<FPG2StarChampionshipFightResult> Fights;
	for (const FString& Entry : PG2Utils::SplitString(Text, TEXT(","), true, true))
	{
		const TArray<FString> Parts = PG2Utils::SplitString(Entry, TEXT("_"), true, true);
		if (Parts.Num() == 3)
			Fights.Add({FCString::Atoi(*Parts[0]), FCString::Atoi(*Parts[1]), FCString::Atoi64(*Parts[2])});
	}
	return Fights;
}

/** Members that are plain numbers, and under which key they are kept. */
template <typename State, typename Visitor>
void VisitNumbers(State& S, Visitor&& Visit)
{
	Visit(TEXT("SCTId"), S.TournamentId);
	Visit(TEXT("SCTJoinTime"), S.JoinTime);
	Visit(TEXT("SCTDay"), S.Day);
	Visit(TEXT("SCTBlockedRoundEndTime"), S.BlockedRoundEndTime);
	Visit(TEXT("SCFightsPerformed"), S.FightsPerformed);
	Visit(TEXT("SCScore"), S.Points);
	Visit(TEXT("SCLastScoreSentToKelp"), S.LastScoreSent);
	Visit(TEXT("SCLastQualifiedDayPosition"), S.LastQualifiedDayPosition);
	Visit(TEXT("SCDayPosition"), S.DayPosition);
	Visit(TEXT("SCLastQualifiedRoundNumber"), S.LastQualifiedRoundNumber);
	Visit(TEXT("SCLastTournamentScore"), S.LastTournamentScore);
	Visit(TEXT("SCLastTournamentPosition"), S.LastTournamentPosition);
	Visit(TEXT("SCLastTournamentEndTime"), S.LastTournamentEndTime);
	Visit(TEXT("SCLastFreeTokenDay"), S.LastFreeTokenDay);
	Visit(TEXT("SCUpragedStatWithCoins"), S.OldUpgradeCounters[0]);
	Visit(TEXT("SCUpragedStatWithDiamonds"), S.OldUpgradeCounters[1]);
	Visit(TEXT("SCUpragedStatWithRVs"), S.OldUpgradeCounters[2]);
	Visit(TEXT("SCLastSaveTimestamp"), S.LastSaveTime);
	Visit(TEXT("UsedTokensInTournament"), S.UsedTokens);
	Visit(TEXT("AwardedTokensInTournamentForRounds"), S.TokensForRounds);
	Visit(TEXT("AwardedTokensInTournamentForFights"), S.TokensForFights);
}
}

// --- Scores

int32 FStarChampionshipScore::Encode() const
{
	return FMath::Clamp(StatsSum, 0, StatsMask) | FMath::Clamp(Fights, 0, FightsMask) << FightsShift
		| FMath::Clamp(Day, 0, DayMask) << DayShift | FMath::Clamp(Points / PointsPerWin, 0, PointsMask) << PointsShift
		| bActive << ActiveShift;
}

FStarChampionshipScore FStarChampionshipScore::Decode(int32 Packed)
{
	return {(Packed >> PointsShift & PointsMask) * PointsPerWin, Packed & StatsMask, Packed >> FightsShift & FightsMask,
		Packed >> DayShift & DayMask, (Packed >> ActiveShift & 1) != 0};
}

int32 FStarChampionshipScore::GetElement(int32 Packed, EStarChampionshipScoreElement Element)
{
	const FStarChampionshipScore Score = Decode(Packed);
	switch (Element)
	{
	case EStarChampionshipScoreElement::ESCSE_SCORE:
		return Score.Points;
	case EStarChampionshipScoreElement::ESCSE_STATS_SUM:
		return Score.StatsSum;
	case EStarChampionshipScoreElement::ESCSE_NUMBER_OF_FIGHTS:
		return Score.Fights;
	case EStarChampionshipScoreElement::ESCSE_DAY_NUMBER:
		return Score.Day;
	case EStarChampionshipScoreElement::ESCSE_ACTIVE:
		return Score.bActive;
	}
	return 0;
}

void FPG2StatUpgradeInRounds::Reset()
{
	for (TArray<int32>* Days : {&Coins, &Diamonds, &Videos})
		Days->Init(0, DayCount);
}

// --- The saved state

void FStarChampionshipState::AddFight(const FPG2StarChampionshipFightResult& Fight)
{
	++FightsPerformed;
	Points += Fight.Result == 1 ? PointsPerWin : 0;
	FightResults.Add(Fight);
	TotalFightResults.Add(Fight);
}

FString FStarChampionshipState::ToText() const
{
	const TSharedPtr<FJsonObject> Json = MakeShared<FJsonObject>();
	VisitNumbers(*this, [&Json](const TCHAR* Key, auto Number) { Json->SetNumberField(Key, Number); });
	Json->SetStringField(TEXT("SCBoxer"), Boxer);
	Json->SetStringField(TEXT("SCBoxerStats"), JoinNumbers(TArray<int32>(Stats, StatCount)));
	Json->SetBoolField(TEXT("SCTBlocked"), bBlocked);
	Json->SetStringField(TEXT("SCLastQualifiedDayRewardToClaim"), DayRewardToClaim);
	Json->SetStringField(TEXT("SCFightResults"), JoinFights(FightResults));
	Json->SetStringField(TEXT("SCTotalFightResults"), JoinFights(TotalFightResults));
	FJsonValue::FArray Texts;
	for (const FPG2StarChampionshipMessage& M : Messages)
		Texts.Add(MakeShared<FJsonValueString>(FString::Printf(
			TEXT("%d,%d,%d,%d,%lld"), M.SenderId, M.ReceiverId, M.Day, M.Result, static_cast<long long>(M.Time))));
	Json->SetArrayField(TEXT("SCMessages"), Texts);
	WriteUpgrades(*Json, FString(), Upgrades);
	for (const auto& [Stat, Own] : StatUpgrades)
		WriteUpgrades(*Json, StatNames[Stat], Own);

	FString Text;
	FJsonSerializer::Serialize(Json, TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(&Text));
	return Text;
}

FStarChampionshipState FStarChampionshipState::FromText(const FString& Text, int32 Class)
{
	FStarChampionshipState State;
	TSharedPtr<FJsonObject> Json;
	if (Text.IsEmpty() || !FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Json))
		return State;
	VisitNumbers(State, [&Json](const TCHAR* Key, auto& Number) { Json->TryGetNumberField(Key, Number); });
	State.Boxer = Json->GetStringField(TEXT("SCBoxer"));
	State.bBlocked = Json->GetBoolField(TEXT("SCTBlocked"));
	State.DayRewardToClaim = Json->GetStringField(TEXT("SCLastQualifiedDayRewardToClaim"));
	State.FightResults = ReadFights(Json->GetStringField(TEXT("SCFightResults")));
	State.TotalFightResults = ReadFights(Json->GetStringField(TEXT("SCTotalFightResults")));
	for (const TSharedPtr<FJsonValue>& Value : Json->GetArrayField(TEXT("SCMessages")))
	{
		const TArray<FString> Parts = PG2Utils::SplitString(Value->AsString(), TEXT(","), true, true);
		if (Parts.Num() == 5)
			State.Messages.AddUnique({Class, FCString::Atoi(*Parts[0]), FCString::Atoi(*Parts[1]),
				FCString::Atoi(*Parts[2]), FCString::Atoi(*Parts[3]), FCString::Atoi64(*Parts[4])});
	}

	const TArray<int32> BoxerStats = PG2Utils::SplitInts(Json->GetStringField(TEXT("SCBoxerStats")));
	if (BoxerStats.Num() != StatCount)
		return State;
	State.Upgrades = ReadUpgrades(*Json, FString());
	for (int32 Stat = 0; Stat < StatCount; ++Stat)
	{
		State.Stats[Stat] = BoxerStats[Stat];
		State.StatUpgrades.Add(Stat, ReadUpgrades(*Json, StatNames[Stat]));
	}
	return State;
}
