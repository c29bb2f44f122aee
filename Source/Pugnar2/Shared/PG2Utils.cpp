#include "Shared/PG2Utils.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerTypes.h"
#include "Core/Culture/Internationalization.h"
#include "Core/DateTime.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Shared/PG2NameFilter.h"
#include "World/GameplayStatics.h"

namespace
{
constexpr int32 SecondsInDay = 86400;

/** What isn't a number counts as 0. */
TArray<int32> ReadFields(const FString& Text, const TCHAR* Delimiter)
{
	TArray<int32> Fields;
	for (const FString& Piece : PG2Utils::SplitString(Text, Delimiter, true, false))
		Fields.Add(Piece.IsNumeric() ? FCString::Atoi(*Piece) : 0);
	return Fields;
}
}

FString PG2Utils::FormatTimeSpan(bool bAlwaysShowSeconds, bool bNoUnitLetters, const FString& Separator, float Seconds)
{
	const int32 Total = FMath::Max(FMath::TruncToInt(Seconds), 0);
	const int32 Days = Total / SecondsInDay;
	const auto Unit = [bNoUnitLetters](const TCHAR* Letter) { return bNoUnitLetters ? TEXT("") : Letter; };

	FString Text;
	if (Days > 0)
		Text.Appendf(TEXT("%d%s%s"), Days, Unit(TEXT("D")), *Separator);
	Text.Appendf(TEXT("%02d%s%s"), Total / 3600 % 24, Unit(TEXT("H")), *Separator);
	Text.Appendf(TEXT("%02d%s"), Total / 60 % 60, Unit(TEXT("M")));
	if (Days == 0 || bAlwaysShowSeconds)
		Text.Appendf(TEXT("%s%02d%s"), *Separator, Total % 60, Unit(TEXT("S")));
	return Text;
}

int64 PG2Utils::ParseDateToUnixTime(const FString& Text)
{
	const TArray<FString> Parts = SplitString(Text, TEXT(" "), true, false);
	const TArray<int32> Date = Parts.Num() > 0 ? ReadFields(Parts[0], TEXT("/")) : TArray<int32>();
	const TArray<int32> Time = Parts.Num() > 1 ? ReadFields(Parts[1], TEXT(":")) : TArray<int32>{0, 0};
	if (Date.Num() < 3 || Time.Num() < 2 || !FDateTime::Validate(Date[2], Date[1], 1, 0, 0, 0, 0))
		return 0;
	// Whoever writes 31/02 means the days after it.
	const FDateTime Month(Date[2], Date[1], 1);
	return Month.ToUnixTimestamp() + (int64{Date[0]} - 1) * SecondsInDay + Time[0] * int64{3600} + Time[1] * int64{60};
}

int32 PG2Utils::GetWeekDayFromUnixTime(int64 UnixTime)
{
	return ToSundayBasedWeekDay(static_cast<int32>(FDateTime::FromUnixTimestamp(UnixTime).GetDayOfWeek()));
}

int32 PG2Utils::ToSundayBasedWeekDay(int32 MondayBasedDay)
{
	return MondayBasedDay >= 0 && MondayBasedDay < 7 ? (MondayBasedDay + 1) % 7 : -1;
}

int32 PG2Utils::GetSecondsToWeekDayNextWeek(int64 UnixTime, int32 MondayBasedDay)
{
	const int32 SecondsToday = static_cast<int32>(UnixTime % SecondsInDay);
	const int32 Days = ToSundayBasedWeekDay(MondayBasedDay) - GetWeekDayFromUnixTime(UnixTime) + 7;
	return Days * SecondsInDay - SecondsToday;
}

TArray<FString> PG2Utils::SplitString(
	const FString& Source, const TCHAR* Delimiter, bool bCullEmpty, bool bTrimElements)
{
	TArray<FString> Elements;
	Source.ParseIntoArray(Elements, Delimiter, bCullEmpty);
	if (!bTrimElements)
		return Elements;
	for (FString& Element : Elements)
		Element.TrimStartAndEndInline();
	if (bCullEmpty)
		Elements.RemoveAll([](const FString& Element) { return Element.IsEmpty(); });
	return Elements;
}

TArray<int32> PG2Utils::SplitInts(const FString& Source)
{
	TArray<int32> Values;
	for (const FString& Piece : SplitString(Source, TEXT(","), true, true))
		Values.Add(FCString::Atoi(*Piece));
	return Values;
}

FString PG2Utils::JoinInts(const TArray<int32>& Values, const FString& Separator)
{
	FString Text;
	for (const int32 Value : Values)
		Text += FString::FromInt(Value) + Separator;
	return Text;
}

int32 PG2Utils::PickWeightedIndex(const TArray<float>& Weights)
{
	float Sum = 0.0f;
	for (const float Weight : Weights)
		Sum += Weight;
	if (Sum <= 0.0f)
		return 0;

	const float Wanted = FMath::FRand() * Sum;
	float Total = 0.0f;
	for (int32 Index = 0; Index < Weights.Num(); ++Index)
	{
		Total += Weights[Index];
		if (Weights[Index] > 0.0f && Total >= Wanted)
			return Index;
	}
	return 0;
}

float PG2Utils::GetAngleBetween2D(const FVector2D& A, const FVector2D& B)
{
	const float Angle = FMath::RadiansToDegrees(FMath::Atan2(A.Y, A.X) - FMath::Atan2(B.Y, B.X));
	return Angle > 180.0f ? Angle - 360.0f : Angle < -180.0f ? Angle + 360.0f : Angle;
}

FVector2D PG2Utils::StepTowards(const FVector2D& Current, const FVector2D& Target, float Step)
{
	const FVector2D Way = Target - Current;
	const float Length = Way.Size();
	return Length <= Step ? Target : Current + Way * (Step / Length);
}

bool PG2Utils::IsActionAllowed(int32 FeatureMask, EActionType Action)
{
	if (Action == EActionType::AT_AttackSpecial)
		return HasBitFlag(FeatureMask, PG2Features::SpecialMove);
	if (!IsAttackAction(Action))
		return true;
	// From AT_AttackJabLeftHead on.
	static constexpr int32 Bits[] = {0x100, 0x200, 0x400, 0x800, 0x10, 0x20, 0x40, 0x80, 0x1, 0x2, 0x4, 0x8};
	return HasBitFlag(
		FeatureMask, Bits[static_cast<int32>(Action) - static_cast<int32>(EActionType::AT_AttackJabLeftHead)]);
}

FString PG2Utils::GetDeviceCountryCode()
{
	const FString Region = FCulture(FInternationalization::GetDeviceCulture()).GetRegion();
	return Region.IsEmpty() ? TEXT("?") : Region;
}

bool PG2Utils::IsProfane(const FString& Name, const UObject* WorldContext)
{
	const UPG2GameInstance* Game = Cast<UPG2GameInstance>(UGameplayStatics::GetGameInstance(WorldContext));
	const FString Reason = FPG2NameFilter(Game ? Game->GetControllerOnlineSettings() : nullptr).FindReason(Name);
	if (Reason.IsEmpty())
		return false;
	if (UPG2ControllerAnalytics* Analytics = Game ? Game->GetControllerAnalytics() : nullptr)
		Analytics->LogEvent(TEXT("profanity"), {.Texts = {{TEXT("type"), Name}, {TEXT("reason"), Reason}}});
	return true;
}
