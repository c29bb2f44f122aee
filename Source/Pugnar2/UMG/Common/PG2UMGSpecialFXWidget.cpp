/*
 * Keeps lists of running shakes and number counts and moves them on each frame. The public calls
 * only add entries; the tick first advances them, which writes to the target widgets, and then
 * drops those that are over. Several entries may share one target: they are applied in the order
 * they were added, so the youngest has the last word in a frame.
 */
#include "UMG/Common/PG2UMGSpecialFXWidget.h"

#include "UI/Widgets/TextBlock.h"

void UPG2UMGSpecialFXWidget::Shake(
	UWidget* Target, float FrequencyX, float FrequencyY, float AmountX, float AmountY, float Time)
{
	// A widget that trembles already isn't where it rests.
	const FPG2UMGSpecialFXShake* Running = ActiveShakes.FindByPredicate(
		[Target](const FPG2UMGSpecialFXShake& Other) { return Target && Other.TargetWidget == Target; });
	FPG2UMGSpecialFXShake Shake{Target, {AmountX, AmountY}, {FrequencyX, FrequencyY}, Time, Time};
	if (Running)
		Shake.InitialTranslation = Running->InitialTranslation;
	else if (Target)
		Shake.InitialTranslation = Target->RenderTransform.Translation;
	ActiveShakes.Add(Shake);
}

void UPG2UMGSpecialFXWidget::CountFromTo(
	UTextBlock* Target, int32 FromValue, int32 ToValue, float Time, float Power, float Delay)
{
	CountFromToWithSuffixes(Target, FromValue, ToValue, Time, Power, Delay, FString(), FString());
}

void UPG2UMGSpecialFXWidget::CountFromToWithSuffixes(UTextBlock* Target, int32 FromValue, int32 ToValue, float Time,
	float Power, float Delay, const FString& Prefix, const FString& Postfix)
{
	// Time goes in twice, as the whole duration and as what is left of it.
	ActiveNumberCountings.Add({Target, FromValue, ToValue, Time, Time, Power, Delay, Prefix, Postfix});
}

void UPG2UMGSpecialFXWidget::CountTo(UTextBlock* Target, int32 ToValue, float Time, float Power, float Delay)
{
	const FString Shown = Target ? Target->GetText().ToString() : FString();
	if (Shown.IsNumeric())
		CountFromTo(Target, FCString::Atoi(*Shown), ToValue, Time, Power, Delay);
}

void UPG2UMGSpecialFXWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	for (FPG2UMGSpecialFXShake& Shake : ActiveShakes)
		TickShake(Shake, InDeltaTime);
	for (FPG2UMGSpecialFXNumberCounting& Counting : ActiveNumberCountings)
		TickCounting(Counting, InDeltaTime);
	// Checked after the ticks, so an effect is still applied once with its time used up: that puts
	// the widget back at rest and shows the exact end value.
	const auto IsOver = [](const auto& Effect) { return Effect.TimeLeft < 0.0f; };
	ActiveShakes.RemoveAll(IsOver);
	ActiveNumberCountings.RemoveAll(IsOver);
}

void UPG2UMGSpecialFXWidget::TickShake(FPG2UMGSpecialFXShake& Shake, float DeltaTime)
{
	Shake.TimeLeft -= DeltaTime;
	if (!Shake.TargetWidget)
		return;
	// Falls from 1 to 0: with 0.5 of 2 seconds left it is 0.25, and an amount of 8 swings by 2 at
	// most.
	const float Rest = Shake.Time > 0.0f ? FMath::Max(Shake.TimeLeft / Shake.Time, 0.0f) : 0.0f;
	const FVector2D Swing(
		FMath::Sin(Shake.TimeLeft * Shake.Frequency.X), FMath::Cos(Shake.TimeLeft * Shake.Frequency.Y));
	Shake.TargetWidget->SetRenderTranslation(Shake.InitialTranslation + Shake.Amount * Rest * Swing);
}

void UPG2UMGSpecialFXWidget::TickCounting(FPG2UMGSpecialFXNumberCounting& Counting, float DeltaTime)
{
	// The text stays as it is during the delay, and the frame that uses up the delay doesn't count
	// yet.
	if (Counting.Delay > 0.0f)
	{
		Counting.Delay -= DeltaTime;
		return;
	}
	Counting.TimeLeft -= DeltaTime;
	if (!Counting.TargetWidget)
		return;
	int32 Value = Counting.ToValue;
	// Also keeps a Time of zero away from the division below; such a count shows its end value at
	// once.
	if (Counting.TimeLeft > 0.0f)
	{
		const float Part =
			FMath::Pow(FMath::Clamp(1.0f - Counting.TimeLeft / Counting.Time, 0.0f, 1.0f), Counting.Power);
		// Taken as double because the distance between two int32 may not fit into one. From 0 to
		// 100 with Power 2, half the time gives 0.25 of the way, so 25.
		const double Way = static_cast<double>(Counting.ToValue) - Counting.FromValue;
		Value = static_cast<int32>(Counting.FromValue + Part * Way);
	}
	Counting.TargetWidget->SetText(FText::FromString(Counting.Prefix + FString::FromInt(Value) + Counting.Postfix));
}
