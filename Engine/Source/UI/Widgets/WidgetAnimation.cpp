#include "UI/Widgets/WidgetAnimation.h"

#include "UI/Widgets/Widget.h"

FLinearColor FWidgetTrack::Evaluate(float Time) const
{
	const int32 Next = Keys.IndexOfByPredicate([Time](const FKey& Key) { return Key.Time > Time; });
	if (Next == 0)
		return Keys[0].Value;
	if (Next == INDEX_NONE)
		return Keys.Last().Value;
	const FKey& From = Keys[Next - 1];
	const FKey& To = Keys[Next];
	const float Alpha = (Time - From.Time) / (To.Time - From.Time);
	return FMath::Lerp(From.Value, To.Value, bLinear ? Alpha : Alpha * Alpha * (3.0f - 2.0f * Alpha));
}

void FWidgetTrack::Apply(UWidget& Target, float Time) const
{
	if (Keys.IsEmpty())
		return;
	const FLinearColor Value = Evaluate(Time);
	switch (Kind)
	{
	case EWidgetTrack::Translation:
		return Target.SetRenderTranslation({Value.R, Value.G});
	case EWidgetTrack::Scale:
		return Target.SetRenderScale({Value.R, Value.G});
	case EWidgetTrack::Shear:
		return Target.SetRenderShear({Value.R, Value.G});
	case EWidgetTrack::Angle:
		return Target.SetRenderTransformAngle(Value.R);
	case EWidgetTrack::Opacity:
		return Target.SetRenderOpacity(Value.R);
	case EWidgetTrack::Color:
		return Target.SetTint(Value);
	}
}
