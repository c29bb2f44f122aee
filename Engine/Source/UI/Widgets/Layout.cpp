#include "UI/Widgets/Layout.h"

/** Takes what is missing from those who can do with less. */
static void Economize(float Missing, TArray<FLengthShare>& Shares)
{
	float Yielding = 0.0f;
	for (const FLengthShare& Share : Shares)
		Yielding += Share.bYields ? Share.Fixed : 0.0f;
	if (Yielding <= 0.0f)
		return;
	const float Left = FMath::Max(1.0f - Missing / Yielding, 0.0f);
	for (FLengthShare& Share : Shares)
		Share.Fixed *= Share.bYields ? Left : 1.0f;
}

void ShareLength(float Total, TArray<FLengthShare>& Shares)
{
	float Weights = 0.0f;
	for (const FLengthShare& Share : Shares)
	{
		Total -= Share.Fixed;
		Weights += Share.Weight;
	}
	if (Total < 0.0f)
		Economize(-Total, Shares);
	const float PerWeight = Weights > 0.0f ? FMath::Max(Total, 0.0f) / Weights : 0.0f;

	float Start = 0.0f;
	for (FLengthShare& Share : Shares)
	{
		Share.Start = Start;
		Share.Length = Share.Fixed + Share.Weight * PerWeight;
		Start += Share.Length;
	}
}

/** Alignments count from 1 for the near end to 3 for the far one. */
static void Align(float& Position, float& Size, int32 Alignment, float Desired)
{
	if (Alignment == 0)
		return;
	const float Free = FMath::Max(Size - Desired, 0.0f);
	Position += Free * 0.5f * static_cast<float>(Alignment - 1);
	Size -= Free;
}

FLayoutArea AlignInSlot(const FLayoutArea& Slot, const FMargin& Padding, EHorizontalAlignment Horizontal,
	EVerticalAlignment Vertical, const FVector2D& DesiredSize)
{
	const FVector2D Room = Slot.Size - Padding.GetDesiredSize();
	FLayoutArea Area{Slot.Position + Padding.GetTopLeft(), {FMath::Max(Room.X, 0.0f), FMath::Max(Room.Y, 0.0f)}};
	Align(Area.Position.X, Area.Size.X, Horizontal, DesiredSize.X);
	Align(Area.Position.Y, Area.Size.Y, Vertical, DesiredSize.Y);
	return Area;
}

FLayoutArea PlaceOnCanvas(const FAnchorData& Layout, const FVector2D& ChildSize, const FVector2D& PanelSize)
{
	const FMargin& Offsets = Layout.Offsets;
	const FVector2D Near = Layout.Anchors.Minimum * PanelSize + Offsets.GetTopLeft();
	const FVector2D Far = Layout.Anchors.Maximum * PanelSize - FVector2D(Offsets.Right, Offsets.Bottom);

	FLayoutArea Area{Near - ChildSize * Layout.Alignment, ChildSize};
	if (Layout.Anchors.IsStretchedHorizontal())
	{
		Area.Position.X = Near.X;
		Area.Size.X = FMath::Max(Far.X - Near.X, 0.0f);
	}
	if (Layout.Anchors.IsStretchedVertical())
	{
		Area.Position.Y = Near.Y;
		Area.Size.Y = FMath::Max(Far.Y - Near.Y, 0.0f);
	}
	return Area;
}

/** A child in the middle has the same room on both sides, so only one at an edge needs its distance from there. */
static float GetCanvasLengthFor(float Minimum, float Maximum, float Near, float Far, float Length)
{
	if (Minimum != Maximum)
		return Near + Far + Length;
	return Minimum == 0.0f || Minimum == 1.0f ? Length + FMath::Abs(Near) : Length;
}

FVector2D GetCanvasSizeFor(const FAnchorData& Layout, const FVector2D& ChildSize)
{
	const FAnchors& Anchors = Layout.Anchors;
	const FMargin& Offsets = Layout.Offsets;
	return {GetCanvasLengthFor(Anchors.Minimum.X, Anchors.Maximum.X, Offsets.Left, Offsets.Right, ChildSize.X),
		GetCanvasLengthFor(Anchors.Minimum.Y, Anchors.Maximum.Y, Offsets.Top, Offsets.Bottom, ChildSize.Y)};
}

FVector2D GetStretchScale(
	EStretch::Type Stretch, EStretchDirection::Type Direction, const FVector2D& ContentSize, const FVector2D& BoxSize)
{
	if (Stretch == EStretch::None || ContentSize.X <= 0.0f || ContentSize.Y <= 0.0f)
		return FVector2D::UnitVector;

	FVector2D Scale = BoxSize / ContentSize;
	switch (Stretch)
	{
	case EStretch::ScaleToFit:
		Scale = FVector2D(Scale.GetMin());
		break;
	case EStretch::ScaleToFill:
		Scale = FVector2D(Scale.GetMax());
		break;
	case EStretch::ScaleToFitX:
		Scale = FVector2D(Scale.X);
		break;
	case EStretch::ScaleToFitY:
		Scale = FVector2D(Scale.Y);
		break;
	default:
		break;
	}

	// Never nothing: the content's size is counted back from this.
	const float Low = Direction == EStretchDirection::UpOnly ? 1.0f : KINDA_SMALL_NUMBER;
	const float High = Direction == EStretchDirection::DownOnly ? 1.0f : MAX_FLT;
	return {FMath::Clamp(Scale.X, Low, High), FMath::Clamp(Scale.Y, Low, High)};
}
