#include "FightTuning/FightTuning.h"

#define TUNING_FLOAT(Name, Default) float Name = Default;
#define TUNING_INT(Name, Default) int32 Name = Default;
#define TUNING_TRUNCATED(Name, Default) int32 Name = Default;
#define TUNING_BOOL(Name, Default) bool Name = Default;
#define TUNING_FIXED(Name, Default) float Name = Default;
#include "FightTuning/FightTuningConstants.inc"

// clang-format off
float HEALTH_MAX_DAMAGE_SCALE[3][2][2][2] = {
	{{{0.1f, 0.3f}, {0.1f, 0.3f}}, {{0.2f, 0.5f}, {0.2f, 0.5f}}},
	{{{0.15f, 0.45f}, {0.15f, 0.45f}}, {{0.35f, 0.65f}, {0.35f, 0.65f}}},
	{{{0.25f, 0.6f}, {0.25f, 0.6f}}, {{0.5f, 0.8f}, {0.5f, 0.8f}}},
};
// clang-format on
int32 FOCUS_BONUS_PLAYER[8] = {0, 0, 0, 1, 5, 10, 15, 0};
int32 FOCUS_BONUS_OPPONENT[8] = {0, 0, 15, 2, 0, 0, 0, 100};
int32 FOCUS_BONUS_ATTACK[12] = {5, 5, 3, 3, 5, 5, 3, 3, 5, 5, 3, 3};
float ATTACK_RATE_CAHNGE[12] = {0.1f, 0.1f, 0.1f, 0.1f, 0.0f, 0.0f, 0.0f, 0.0f, -0.5f, -0.5f, -0.5f, -0.5f};

namespace
{
enum class EKind : uint8
{
	Float,
	Int,
	/** A whole number that the configuration writes as a fraction. */
	Truncated,
	Bool,
	Fixed,
};

struct FTuningRow
{
	FString Name;
	EKind Kind;
	void* Value;
	/** What the value was when the program started. */
	double Default;

	template <typename T>
	FTuningRow(const FString& InName, EKind InKind, T& InValue)
		: Name(InName), Kind(InKind), Value(&InValue), Default(static_cast<double>(InValue))
	{
	}

	void Set(double Number) const
	{
		// The difference of any two is a whole number, too.
		constexpr double MostInt = 1e9;
		if (Kind == EKind::Bool)
			*static_cast<bool*>(Value) = Number != 0.0;
		else if (Kind == EKind::Int || Kind == EKind::Truncated)
			*static_cast<int32*>(Value) = static_cast<int32>(FMath::Clamp(Number, -MostInt, MostInt));
		else
			*static_cast<float*>(Value) = static_cast<float>(Number);
	}

	void Read(const FString& Text) const
	{
		if (Kind == EKind::Float)
			Set(FCString::Atof(*Text));
		else if (Kind == EKind::Int)
			Set(static_cast<int32>(FCString::Atoi64(*Text)));
		else if (Kind == EKind::Truncated)
			Set(FMath::TruncToInt(FCString::Atof(*Text)));
		else if (Kind == EKind::Bool)
			Set(Text == TEXT("true"));
	}
};

void AddDamageScaleRows(TArray<FTuningRow>& Rows)
{
	const TCHAR* const Moments[] = {TEXT("RoundBegin"), TEXT("RoundEnd")};
	const TCHAR* const Parts[] = {TEXT("HitPartHead"), TEXT("HitPartBody")};
	const TCHAR* const Types[] = {TEXT("HitTypePunch"), TEXT("HitTypeHaymaker")};
	for (int32 Round = 0; Round < 3; ++Round)
		for (int32 Moment = 0; Moment < 2; ++Moment)
			for (int32 Part = 0; Part < 2; ++Part)
				for (int32 Type = 0; Type < 2; ++Type)
					Rows.Add({FString::Printf(TEXT("HEALTH_MAX_DAMAGE_SCALE[Round%d][%s][%s][%s]"), Round + 1,
								  Moments[Moment], Parts[Part], Types[Type]),
						EKind::Float, HEALTH_MAX_DAMAGE_SCALE[Round][Moment][Part][Type]});
}

void AddFocusRows(TArray<FTuningRow>& Rows)
{
	const TCHAR* const Results[] = {TEXT("AR_ReceiveHit"), TEXT("AR_HaymakerReceiveHit"), TEXT("AR_Block"),
		TEXT("AR_PerfectBlock"), TEXT("AR_Dodge"), TEXT("AR_PerfectDodge"), TEXT("AR_ReceiveSpecialMove")};
	int32 Index = 0;
	for (const TCHAR* Result : Results)
	{
		++Index; // An unknown result gives no focus, whatever the configuration says.
		Rows.Add({FString::Printf(TEXT("FOCUS_BONUS_PLAYER[%s]"), Result), EKind::Int, FOCUS_BONUS_PLAYER[Index]});
		Rows.Add({FString::Printf(TEXT("FOCUS_BONUS_OPPONENT[%s]"), Result), EKind::Int, FOCUS_BONUS_OPPONENT[Index]});
	}
}

void AddAttackRows(TArray<FTuningRow>& Rows)
{
	const TCHAR* const Punches[] = {TEXT("Jab"), TEXT("Hook"), TEXT("Uppercut")};
	const TCHAR* const Targets[] = {TEXT("LeftHead"), TEXT("RightHead"), TEXT("LeftBody"), TEXT("RightBody")};
	int32 Index = 0;
	for (const TCHAR* Punch : Punches)
	{
		for (const TCHAR* Target : Targets)
		{
			const FString Attack = FString::Printf(TEXT("[Attack%s%s]"), Punch, Target);
			Rows.Add({TEXT("FOCUS_BONUS_ATTACK") + Attack, EKind::Int, FOCUS_BONUS_ATTACK[Index]});
			Rows.Add({TEXT("ATTACK_RATE_CAHNGE") + Attack, EKind::Float, ATTACK_RATE_CAHNGE[Index]});
			++Index;
		}
	}
}

TArray<FTuningRow> MakeRows()
{
	TArray<FTuningRow> Rows;
#define TUNING_FLOAT(Name, Default) Rows.Add({TEXT(#Name), EKind::Float, Name});
#define TUNING_INT(Name, Default) Rows.Add({TEXT(#Name), EKind::Int, Name});
#define TUNING_TRUNCATED(Name, Default) Rows.Add({TEXT(#Name), EKind::Truncated, Name});
#define TUNING_BOOL(Name, Default) Rows.Add({TEXT(#Name), EKind::Bool, Name});
#define TUNING_FIXED(Name, Default) Rows.Add({TEXT(#Name), EKind::Fixed, Name});
#include "FightTuning/FightTuningConstants.inc"
	AddDamageScaleRows(Rows);
	AddFocusRows(Rows);
	AddAttackRows(Rows);
	return Rows;
}

// Made before the program starts, while every constant still has its default.
const TArray<FTuningRow> TuningRows = MakeRows();

/** So that a configuration that raises all weights doesn't raise the effect of every difference. */
void NormalizeWeights()
{
	const float Sum = STRENGTH_WEIGHT + SPEED_WEIGHT + STAMINA_WEIGHT + HEALTH_WEIGHT;
	if (Sum <= 0.0f)
		return;
	for (float* Weight : {&STRENGTH_WEIGHT, &SPEED_WEIGHT, &STAMINA_WEIGHT, &HEALTH_WEIGHT})
		*Weight = *Weight * 4.0f / Sum;
}
}

void ResetFightTuningConstants()
{
	for (const FTuningRow& Row : TuningRows)
		Row.Set(Row.Default);
}

void ApplyFightTuningValues(const TMap<FString, FString>& Values)
{
	for (const FTuningRow& Row : TuningRows)
		if (const FString* Text = Values.Find(Row.Name))
			Row.Read(*Text);
	NormalizeWeights();
}

TArray<FString> GetFightTuningKeys()
{
	TArray<FString> Keys;
	for (const FTuningRow& Row : TuningRows)
		Keys.Add(Row.Name);
	return Keys;
}
