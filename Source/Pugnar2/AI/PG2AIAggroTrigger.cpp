#include "AI/PG2AIAggroTrigger.h"

#include "Core/Json/JsonObject.h"
#include "Core/OnScreenMessages.h"
#include "Object/TypeRegistry.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
/** "Dodge" for ETA_Dodge. */
FString GetTriggerName(ETriggerAction Action)
{
	return StaticEnum<ETriggerAction>()->GetNameStringByValue(static_cast<int64>(Action)).RightChop(4);
}

TArray<float> ReadNumbers(const FString& Text, float Least, float Most)
{
	constexpr int32 MostNumbers = 5;
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(";"));
	TArray<float> Numbers;
	for (int32 Index = 0; Index < FMath::Min(Pieces.Num(), MostNumbers); ++Index)
		Numbers.Add(FMath::Clamp(FCString::Atof(*Pieces[Index]), Least, Most));
	return Numbers;
}

float PickOne(const TArray<float>& Numbers)
{
	return Numbers.IsEmpty() ? 0.0f : Numbers[FMath::RandHelper(Numbers.Num())];
}
} // namespace

FPG2AIAggroTrigger::FPG2AIAggroTrigger(const UPG2ControllerOnlineSettings& Settings, const FString& Section)
{
	if (Section.IsEmpty())
		return;
	for (uint8 Value = 1; Value < static_cast<uint8>(ETriggerAction::ETA_Max); ++Value)
	{
		const ETriggerAction Action = static_cast<ETriggerAction>(Value);
		const FString Name = GetTriggerName(Action);
		const FString Probabilities = Settings.GetString(Name + TEXT("_Prob"), Section);
		const FString Times = Settings.GetString(Name + TEXT("_Time"), Section);
		const FString Values = Settings.GetString(Name + TEXT("_Value"), Section);
		if (Probabilities.IsEmpty() || Times.IsEmpty() || Values.IsEmpty())
			continue;
		FPG2AIAggroTriggerInner& Trigger = Triggers.Add(Action);
		Trigger.Probabilities = ReadNumbers(Probabilities, 0.0f, 1.0f);
		Trigger.Times = ReadNumbers(Times, 0.0f, MAX_FLT);
		Trigger.Values = ReadNumbers(Values, -MAX_FLT, MAX_FLT);
	}
}

void FPG2AIAggroTrigger::RerollProbabilities()
{
	for (auto& [Action, Trigger] : Triggers)
		Trigger.CurrentProbability = PickOne(Trigger.Probabilities);
}

bool FPG2AIAggroTrigger::Try(ETriggerAction Action, float& OutAggression)
{
	const FPG2AIAggroTriggerInner* Trigger = Triggers.Find(Action);
	if (!Trigger || Action >= ActiveTrigger || Trigger->CurrentProbability <= FMath::FRand())
		return false;
	ActiveTrigger = Action;
	TimeLeft = PickOne(Trigger->Times);
	OutAggression = PickOne(Trigger->Values);
	const FString Text = TEXT("AggroTriggered:") + GetTriggerName(Action);
	FOnScreenMessages::Get().Add(TimeLeft, FColor::Magenta, Text);
	return true;
}

bool FPG2AIAggroTrigger::Advance(float DeltaTime)
{
	if (ActiveTrigger == ETriggerAction::ETA_Max)
		return false;
	TimeLeft -= DeltaTime;
	if (TimeLeft > 0.0f)
		return false;
	ActiveTrigger = ETriggerAction::ETA_Max;
	return true;
}
