#include "ProfilePages/PG2ControllerProfileInfo.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/ServerTime.h"
#include "Social/PG2ControllerAchievements.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
const TCHAR* const Table = TEXT("PROFILE");
const TCHAR* const FightCount = TEXT("FN");
constexpr const TCHAR* OnlineRow = TEXT("OFWS");
constexpr const TCHAR* LongestOnlineRow = TEXT("OFHWS");
/** Players that have never won have no shortest win. */
constexpr int32 NoTimeYet = 999999;

enum class EValue
{
	Number,
	Seconds,
	/** Below 1 there is none. */
	Place
};

struct FLine
{
	const TCHAR* Label;
	const TCHAR* Key;
	EValue Kind = EValue::Number;
};

constexpr FLine StyleLines[] = {
	{TEXT("HIGHEST_ONLINE_FIGHTS_WS"), LongestOnlineRow},
	{TEXT("HIT_ACCURACY"), nullptr},
	{TEXT("HIGHEST_COMBO"), TEXT("HC")},
	{TEXT("MAX_COMBO_DAMAGE"), TEXT("CHD")},
	{TEXT("FIRST_ROUND_WINS"), TEXT("FRW")},
	{TEXT("NO_HP_LOSS_WINS"), TEXT("NHPLW")},
	{TEXT("SPECIAL_MOVE_FINISH"), TEXT("FFWSM")},
	{TEXT("SHORTEST_ROUND_WIN"), TEXT("SRW"), EValue::Seconds},
	{TEXT("SHORTEST_MATCH_WIN"), TEXT("SMW"), EValue::Seconds},
	{TEXT("DAMAGE_ON_DISORIENTED_BOXER"), TEXT("DODO")},
};

constexpr FLine ActionLines[] = {
	{TEXT("DODGED_ATTACKS"), TEXT("DOD")},
	{TEXT("DEFENDED_ATTACKS"), TEXT("DEF")},
	{TEXT("COUNTERATTACKS"), TEXT("COA")},
	{TEXT("FOCUS_PUNCH_USE"), TEXT("SFU")},
	{TEXT("SPECIAL_MOVE_USES"), TEXT("SMU")},
};

constexpr struct
{
	const TCHAR* Label;
	const TCHAR* Key;
	FColor Color;
} ProgressBars[] = {
	{TEXT("CAREER_PROGRESS"), TEXT("CAP"), {0x1F, 0xD1, 0x5B}},
	{TEXT("CAREER_NIGHT_PROGRESS"), TEXT("CNP"), {0xD1, 0xB3, 0x1F}},
	{TEXT("BOXING_NIGHT_PROGRESS"), TEXT("BNP"), {0x1F, 0xC8, 0xD1}},
};

FString GetAccuracy(const FKeyedRecord& Records)
{
	const int32 Thrown = Records.GetInt(TEXT("HAPC"));
	const float Percent = Thrown < 1 ? 0.0f : 100.0f * Records.GetInt(TEXT("HAPL")) / Thrown;
	return FString::Printf(TEXT("%d%%"), FMath::FloorToInt(Percent + 0.5f));
}

FString GetValue(const FKeyedRecord& Records, const FLine& Line)
{
	if (!Line.Key)
		return GetAccuracy(Records);
	const int32 Value = Records.GetInt(Line.Key);
	if (Line.Kind == EValue::Number)
		return FString::FromInt(Value);
	if (Value < 1 || Value >= NoTimeYet)
		return TEXT("N/A");
	return FString::FromInt(Value) + (Line.Kind == EValue::Seconds ? TEXT("s") : TEXT(""));
}

template <size_t Count>
TArray<FPostFightStatistic> MakePage(const FKeyedRecord& Records, const FLine (&Lines)[Count])
{
	TArray<FPostFightStatistic> Page;
	for (const FLine& Line : Lines)
		Page.Add({GetText(Table, Line.Label), GetValue(Records, Line)});
	return Page;
}
}

FKeyedRecord& UPG2ControllerProfileInfo::GetRecords(UPG2PlayerProfile* Whose)
{
	return Whose->GetFightStatsData();
}

FPIBasicInfo UPG2ControllerProfileInfo::GetBasicInfo() const
{
	const UPG2FighterProfile* Fighter = GetShownProfile()->GetCurrentFighter();
	FPIBasicInfo Info;
	if (!Fighter)
		return Info;
	Info.Name = GetShownName(*Fighter);
	Info.AvatarId = GetShownProfile()->GetAvatarId();
	Info.Nationality = Fighter->GetNationality();
	Info.Level = Fighter->GetLevel();
	for (const auto& Bar : ProgressBars)
		Info.Progress.Add({GetText(Table, Bar.Label), FMath::FloorToInt(GetRecords().GetFloat(Bar.Key) + 0.5f),
			Bar.Color.ReinterpretAsLinear()});
	return Info;
}

TArray<FPostFightStatistic> UPG2ControllerProfileInfo::GetProfileSummary() const
{
	const int64 Created = GetShownProfile()->GetCreationTime();
	const int64 Days = Created < 1 ? 1 : FMath::Max<int64>((ServerTime::GetNow() - Created) / SecondsPerDay + 1, 1);
	const FKeyedRecord& Records = GetRecords();
	return {
		{GetText(Table, TEXT("ONLINE_FIGHTS_BEST_PLACE")), GetValue(Records, {nullptr, TEXT("OFBP"), EValue::Place})},
		{GetText(Table, TEXT("TOURNAMENTS_WON")), GetValue(Records, {nullptr, TEXT("TO1ST")})},
		{GetText(Table, TEXT("COMPLETED_CHALLENGES")),
			FString::FromInt(GetRecords(GetOwnProfile()).GetInt(TEXT("LOCC")))},
		{GetText(Table, TEXT("IN_GAME_SINCE")), FString::FromInt(static_cast<int32>(Days))},
		{GetText(Table, TEXT("NUMBER_OF_FIGHTS")), GetValue(Records, {nullptr, FightCount})},
	};
}

TArray<FPostFightStatistic> UPG2ControllerProfileInfo::GetStyleStatistics() const
{
	return MakePage(GetRecords(), StyleLines);
}

TArray<FPostFightStatistic> UPG2ControllerProfileInfo::GetActionStatistics() const
{
	return MakePage(GetRecords(), ActionLines);
}

FPIFightsInfo UPG2ControllerProfileInfo::GetFightsInfo(const FString& Label, const FString& Mode) const
{
	const FKeyedRecord& Records = GetRecords();
	return {
		Label, Records.GetInt(Mode + TEXT("W")), Records.GetInt(Mode + TEXT("L")), Records.GetInt(Mode + TEXT("K"))};
}

TArray<FPIFightsInfo> UPG2ControllerProfileInfo::GetFightRecords() const
{
	UPG2NewCareer* Career = GameInstance->GetControllerCareer()->GetNewCareerManager();
	TArray<FPIFightsInfo> Rows;
	if (GameInstance->GetControllerOnlineFight()->IsAvailable())
		Rows.Add(GetFightsInfo(GetText(Table, TEXT("ONLINE_FIGHTS")), TEXT("OF")));
	Rows.Add(GetFightsInfo(GetText(TEXT("ACHIEVEMENTS"), TEXT("CAREER")), TEXT("CA")));
	if (Career->IsCareerNightUnlocked())
		Rows.Add(GetFightsInfo(GetText(TEXT("CAREER"), TEXT("CAREER_NIGHT")), TEXT("CN")));
	if (GameInstance->GetControllerTournaments()->IsUnlocked())
		Rows.Add(GetFightsInfo(GetText(Table, TEXT("TOURNAMENTS")), TEXT("TO")));
	if (GameInstance->GetControllerBoxingNight()->IsUnlocked())
		Rows.Add(GetFightsInfo(GetText(TEXT("CAREER"), TEXT("BOXING NIGHT")), TEXT("BN")));
	return Rows;
}

TArray<FPostFightStatistic> UPG2ControllerProfileInfo::GetAchievements() const
{
	TArray<FPostFightStatistic> Lines;
	UPG2ControllerAchievements* Controller = GameInstance->GetControllerAchievements();
	if (!Controller)
		return Lines;
	for (const auto& [Id, Achievement] : Controller->GetAchievements())
	{
		const FPG2AchievementProgress Progress = Controller->GetProgress().FindRef(Id);
		const int32 Aim = FMath::Max(Achievement.CountToReach, 1);
		Lines.Add({Achievement.Name,
			FString::Printf(TEXT("%d/%d"), Progress.bCompleted ? Aim : FMath::Min(Progress.Count, Aim), Aim)});
	}
	return Lines;
}

TArray<FPostFightStatistic> UPG2ControllerProfileInfo::GetTrophies() const
{
	static constexpr FLine Trophies[] = {
		{TEXT("TOURNAMENTS_WON"), TEXT("TO1ST")},
		{TEXT("ONLINE_FIGHTS_BEST_PLACE"), TEXT("OFBP"), EValue::Place},
		{TEXT("HIGHEST_ONLINE_FIGHTS_WS"), LongestOnlineRow},
		{TEXT("FIRST_ROUND_WINS"), TEXT("FRW")},
	};
	return MakePage(GetRecords(), Trophies);
}

// --- Fights that were fought

FString UPG2ControllerProfileInfo::GetModePrefix() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!Career)
		return FString();
	if (Career->GetNewCareerManager()->IsRegularStageFight())
		return Career->GetNewCareerManager()->IsSecondTableActive() ? TEXT("CN") : TEXT("CA");
	return FFightMode::Chosen(*GameInstance).RecordPrefix;
}

void UPG2ControllerProfileInfo::AddLastFightResult(EFightResult Result)
{
	constexpr int32 KeptResults = 5;
	if (Result == EFightResult::EFR_None)
		return;
	const bool bDraw = Result == EFightResult::EFR_Draw;
	const TCHAR* const Letter = bDraw ? TEXT("D") : IsWin(Result) ? TEXT("W") : TEXT("L");
	FKeyedRecord& Records = GetRecords(GetOwnProfile());
	Records.Set(TEXT("LFR"), (Letter + Records.Get(TEXT("LFR"))).Left(KeptResults));
	Records.SetInt(FightCount, Records.GetInt(FightCount) + 1);
	if (FFightMode::Chosen(*GameInstance).bRanked)
	{
		OnlineRowBefore = Records.GetInt(OnlineRow);
		Records.SetInt(OnlineRow, IsWonInRing(Result) ? OnlineRowBefore + 1 : 0);
		Records.SetInt(LongestOnlineRow, FMath::Max(Records.GetInt(LongestOnlineRow), Records.GetInt(OnlineRow)));
	}

	const FString Mode = GetModePrefix();
	if (Mode.IsEmpty())
		return;
	Records.SetInt(Mode + Letter, Records.GetInt(Mode + Letter) + 1);
	if (Result == EFightResult::EFR_WinByKD)
		Records.SetInt(Mode + TEXT("K"), Records.GetInt(Mode + TEXT("K")) + 1);
}

void UPG2ControllerProfileInfo::TakeBackLastLoss()
{
	const FString Loss = TEXT("L");
	FKeyedRecord& Records = GetRecords(GetOwnProfile());
	const FString Results = Records.Get(TEXT("LFR"));
	if (!Results.StartsWith(Loss))
		return;
	Records.Set(TEXT("LFR"), Results.Mid(1));
	Records.SetInt(FightCount, Records.GetInt(FightCount) - 1);
	if (FFightMode::Chosen(*GameInstance).bRanked)
		Records.SetInt(OnlineRow, OnlineRowBefore);
	const FString Mode = GetModePrefix();
	if (!Mode.IsEmpty())
		Records.SetInt(Mode + Loss, Records.GetInt(Mode + Loss) - 1);
}

TArray<EFightResult> UPG2ControllerProfileInfo::GetLastFightResults() const
{
	TArray<EFightResult> Results;
	const FString Letters = GetRecords().Get(TEXT("LFR"));
	for (int32 Index = 0; Index < Letters.Len(); ++Index)
		Results.Add(Letters[Index] == TEXT('D') ? EFightResult::EFR_Draw
				: Letters[Index] == TEXT('L')	? EFightResult::EFR_Lose
												: EFightResult::EFR_Win);
	return Results;
}

void UPG2ControllerProfileInfo::AddTournamentWin()
{
	FKeyedRecord& Records = GetRecords(GetOwnProfile());
	Records.SetInt(TEXT("TO1ST"), Records.GetInt(TEXT("TO1ST")) + 1);
}

void UPG2ControllerProfileInfo::StoreCareerProgress()
{
	constexpr float Percent = 100.0f;
	UPG2NewCareer* Career = GameInstance->GetControllerCareer()->GetNewCareerManager();
	FKeyedRecord& Records = GetRecords(GetOwnProfile());
	Records.SetFloat(TEXT("CAP"), Percent * Career->GetCompletionRatio(false));
	Records.SetFloat(TEXT("CNP"), Percent * Career->GetCompletionRatio(true));
}

void UPG2ControllerProfileInfo::SetFightRecordFromText(const FString& Text)
{
	TArray<FString> Parts;
	Text.ParseIntoArrayWS(Parts);
	const FString Mode = Parts.IsEmpty() ? FString(TEXT("CA")) : Parts[0];
	const TCHAR* const Counts[] = {TEXT("W"), TEXT("L"), TEXT("K"), TEXT("D")};
	for (int32 Index = 0; Index < 4 && Index + 1 < Parts.Num(); ++Index)
		GetRecords(GetOwnProfile()).SetInt(Mode + Counts[Index], FCString::Atoi(*Parts[Index + 1]));
}
