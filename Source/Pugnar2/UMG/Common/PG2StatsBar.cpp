/*
 * Draws a statistic's old and new value as two bars, with a signed number for the change. No
 * change counts as a gain for the colours, but leaves the number empty.
 */
#include "UMG/Common/PG2StatsBar.h"

#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

static void SetBar(UProgressBar* Bar, int32 Value, int32 Largest, const FLinearColor& Color)
{
	if (!Bar)
		return;
	// At least 1, so that a largest value of 0 doesn't divide by zero.
	Bar->SetPercent(static_cast<float>(Value) / static_cast<float>(FMath::Max(Largest, 1)));
	Bar->SetFillColorAndOpacity(Color);
}

void UPG2StatsBar::Show(const TCHAR* Icon, int32 OldValue, int32 NewValue, int32 Largest)
{
	const int32 Change = NewValue - OldValue;
	const bool bGain = Change >= 0;
	if (IconRef)
		IconRef->ShowAtlasItem(Icon);
	if (ValueTextRef)
		ValueTextRef->SetString(FString::FromInt(NewValue));
	if (ChangeTextRef)
	{
		ChangeTextRef->SetString(Change == 0 ? FString() : FString::Printf(TEXT("%+d"), Change));
		ChangeTextRef->SetColorAndOpacity(bGain ? PositiveChangeStatColor : NegativeChangeStatColor);
	}
	// From 50 to 70 of 100 the base bar fills 0.5 and the change bar 0.7; from 50 to 30 they fill
	// 0.3 and 0.5.
	SetBar(BaseBarRef, FMath::Min(OldValue, NewValue), Largest, bGain ? PositiveBaseStatColor : NegativeBaseStatColor);
	SetBar(ChangeBarRef, FMath::Max(OldValue, NewValue), Largest,
		bGain ? PositiveChangeStatColor : NegativeChangeStatColor);
}
