#include "Scene/DepthPicture.h"

#include "Platform/Picture.h"
#include "Scene/FloorShadows.h"

namespace
{
constexpr int32 Lanes = 4;
using FFloats = float __attribute__((vector_size(16)));
using FInts = int32 __attribute__((vector_size(16)));

/** Of the first pixels in a row or a column. */
constexpr FFloats Centres{0.5f, 1.5f, 2.5f, 3.5f};
constexpr uint32 Opaque = 0xFF000000;
/** How much two measurements of the same surface differ. Skin lies hardly further from the hair below it. */
constexpr float Roundoff = 0.0001f;

FFloats Spread(float Value)
{
	return FFloats{Value, Value, Value, Value};
}

/** Of a row, from any pixel on. */
template <typename T>
T LoadLanes(const void* Pixels)
{
	T Four;
	std::memcpy(&Four, Pixels, sizeof(Four));
	return Four;
}

template <typename T>
void StoreLanes(void* Pixels, const T& Four)
{
	std::memcpy(Pixels, &Four, sizeof(Four));
}

/** The part of a row in which all planes are positive, and a little more. */
void FindPositive(const TArray<FPlane>& Planes, float Row, int32 Width, int32& First, int32& End)
{
	float Left = 0.0f, Right = static_cast<float>(Width);
	for (const FPlane& Plane : Planes)
	{
		const float AtLeft = Plane.At(0.0f, Row);
		if (Plane.PerX > 0.0f)
			Left = FMath::Max(Left, -AtLeft / Plane.PerX);
		else if (Plane.PerX < 0.0f)
			Right = FMath::Min(Right, -AtLeft / Plane.PerX);
		else if (AtLeft <= 0.0f)
			Right = 0.0f;
	}
	First = static_cast<int32>(FMath::Min(Left, static_cast<float>(Width))) / Lanes * Lanes;
	End = FMath::Min(static_cast<int32>(FMath::Max(Right, 0.0f)) + Lanes, Width);
}

/** Between the four nearest pixels; nothing beyond the edge. */
float GetOpacity(const FPicture& Picture, float X, float Y)
{
	const float Column = X * Picture.Size.X - 0.5f, Row = Y * Picture.Size.Y - 0.5f;
	if (!(Column >= 0.0f && Row >= 0.0f && Column < Picture.Size.X - 1 && Row < Picture.Size.Y - 1))
		return 0.0f;
	const int32 Left = static_cast<int32>(Column), Top = static_cast<int32>(Row);
	const float Right = Column - Left, Down = Row - Top;
	const FColor* First = Picture.Pixels.GetData() + Top * Picture.Size.X + Left;
	const FColor* Second = First + Picture.Size.X;
	if (!(First[0].A | First[1].A | Second[0].A | Second[1].A))
		return 0.0f;
	const float Upper = FMath::Lerp<float>(First[0].A, First[1].A, Right);
	const float Lower = FMath::Lerp<float>(Second[0].A, Second[1].A, Right);
	return FMath::Lerp(Upper, Lower, Down) / 255.0f;
}

/** From 0 to 1, the same for the same whole numbers. */
float GetRandom(int32 X, int32 Y, int32 Z)
{
	uint32 Bits = static_cast<uint32>(X) * 0x8DA6B343u ^ static_cast<uint32>(Y) * 0xD8163841u
		^ static_cast<uint32>(Z) * 0xCB1AB31Fu;
	Bits = (Bits ^ Bits >> 15) * 0x2C1B3C6Du;
	return static_cast<float>((Bits ^ Bits >> 12) & 0xFFFF) / 65535.0f;
}

/** Soft lumps with a size of one. */
float GetNoise(const FVector& At)
{
	const int32 X = FMath::FloorToInt(At.X), Y = FMath::FloorToInt(At.Y), Z = FMath::FloorToInt(At.Z);
	const auto Smooth = [](float Part) { return Part * Part * (3.0f - 2.0f * Part); };
	const float Along = Smooth(At.X - X), Across = Smooth(At.Y - Y), Up = Smooth(At.Z - Z);
	const auto GetRow = [&](int32 Beside, int32 Above)
	{ return FMath::Lerp(GetRandom(X, Y + Beside, Z + Above), GetRandom(X + 1, Y + Beside, Z + Above), Along); };
	return FMath::Lerp(
		FMath::Lerp(GetRow(0, 0), GetRow(1, 0), Across), FMath::Lerp(GetRow(0, 1), GetRow(1, 1), Across), Up);
}

/** Hair grows from the crown to all sides. The result is measured in strands. */
FVector Comb(const FVector& Place, float StrandWidth)
{
	if (StrandWidth < 0.0f)
		return Place / -StrandWidth;
	const float Away = FMath::Sqrt(Place.X * Place.X + Place.Y * Place.Y), Spread = 8.0f / FMath::Max(Away, 0.5f);
	return FVector(Place.X * Spread, Place.Y * Spread, (Away - Place.Z) * 0.12f) / StrandWidth;
}
}

void FDepthPicture::Reset(const FIntPoint& InSize, int32 InFirstRow, int32 EndRow)
{
	Size = InSize;
	FirstRow = InFirstRow;
	Stride = (Size.X + Lanes - 1) / Lanes * Lanes + Lanes;
	Colors.Reserve(Stride * (EndRow - FirstRow));
	Depths.Reserve(Stride * (EndRow - FirstRow));
}

void FDepthPicture::ClearRows(int32 First, int32 End, const FColor& Background)
{
	std::fill(GetColors(First), GetColors(End), Background.ToPackedARGB());
	std::fill(GetDepths(First), GetDepths(End), 0.0f);
}

void FDepthPicture::Copy(const FIntRect& Area, const FDepthPicture& Source)
{
	for (int32 Row = Area.Min.Y; Row < Area.Max.Y; ++Row)
	{
		std::copy_n(Source.GetColors(Row) + Area.Min.X, Area.Width(), GetColors(Row) + Area.Min.X);
		std::copy_n(Source.GetDepths(Row) + Area.Min.X, Area.Width(), GetDepths(Row) + Area.Min.X);
	}
}

void FDepthPicture::FillRows(
	int32 First, int32 End, const FScreenVertex& A, const FScreenVertex& B, const FScreenVertex& C)
{
	const FTriangleSpans Spans(A.GetPlace(), B.GetPlace(), C.GetPlace());
	const int32 Top = FMath::Max(Spans.GetTop(), First), Bottom = FMath::Min(Spans.GetBottom(End), End);
	if (Top >= Bottom)
		return;
	// Nearness and colours at once.
	const auto Load = [](const FScreenVertex& Vertex) {
		return FFloats{Vertex.Nearness, Vertex.Color[0], Vertex.Color[1], Vertex.Color[2]};
	};
	const TPlane<FFloats> Surface = Spans.GetPlane(Load(A), Load(B), Load(C));

	const FFloats Width = Spread(static_cast<float>(Size.X));
	float Lefts[Lanes], Rights[Lanes];
	for (int32 Row = Top; Row < Bottom; ++Row)
	{
		const uint32 Lane = static_cast<uint32>(Row - Top) % Lanes;
		if (Lane == 0)
		{
			FFloats Left, Right;
			Spans.GetEdges(Centres + static_cast<float>(Row), Left, Right);
			Left = Left < 0.0f ? Spread(0.0f) : Left;
			StoreLanes(Lefts, Left < Width ? Left : Width);
			StoreLanes(Rights, Right < Width ? Right : Width);
		}
		const float Left = Lefts[Lane], Right = Rights[Lane];
		const FFloats Start = Surface.AtOrigin + Surface.PerY * (Row + 0.5f);
		float* const RowDepths = GetDepths(Row);
		uint32* const RowColors = GetColors(Row);
		int32 X = static_cast<int32>(Left);
		for (FFloats Places = Centres + static_cast<float>(X); Places[0] < Right; X += Lanes, Places += Lanes)
		{
			const FFloats Depths4 = LoadLanes<FFloats>(RowDepths + X);
			const FFloats Nearness = Places * Surface.PerX[0] + Start[0];
			const FInts Shown = (Places >= Left) & (Places < Right) & (Nearness > Depths4);
			if (!(Shown[0] | Shown[1] | Shown[2] | Shown[3]))
				continue;

			FInts Pixels = Spread(0.0f) == Spread(0.0f);
			Pixels <<= 24;
			for (int32 Channel = 0; Channel < 3; ++Channel)
			{
				FFloats Value = Places * Surface.PerX[Channel + 1] + Start[Channel + 1];
				Value = Value < 0.0f ? Spread(0.0f) : Value;
				Value = Value > 255.0f ? Spread(255.0f) : Value;
				Pixels |= __builtin_convertvector(Value, FInts) << (16 - 8 * Channel);
			}
			StoreLanes(RowColors + X, (Pixels & Shown) | (LoadLanes<FInts>(RowColors + X) & ~Shown));
			StoreLanes(RowDepths + X, Shown ? Nearness : Depths4);
		}
	}
}

void FDepthPicture::Shade(const FIntRect& Area, const FPlane& Nearness, const FPlane& Across, const FPlane& Along,
	const FFloorShadows& Shadows)
{
	constexpr float Last = FFloorShadows::Side - 1;
	// Above the horizon there is no floor, and beyond the texels no shadow.
	const TArray<FPlane> Limits = {Nearness, Across, Along, Nearness * Last - Across, Nearness * Last - Along};
	for (int32 Row = Area.Min.Y; Row < Area.Max.Y; ++Row)
	{
		const float Centre = Row + 0.5f;
		int32 Left, Right;
		FindPositive(Limits, Centre, Size.X, Left, Right);
		Left = FMath::Max(Left, Area.Min.X / Lanes * Lanes);
		Right = FMath::Min(Right, Area.Max.X);
		const float* const RowDepths = GetDepths(Row);
		uint32* const RowColors = GetColors(Row);
		FFloats Places = Centres + static_cast<float>(Left);
		for (int32 X = Left; X < Right; X += Lanes, Places += Lanes)
		{
			// The floor is where its distance is the picture's.
			const FFloats There = *reinterpret_cast<const FFloats*>(RowDepths + X);
			const FFloats Floor = Places * Nearness.PerX + Nearness.At(0.0f, Centre);
			const FFloats Away = Floor - There, Slack = There * 0.004f;
			const FInts OnFloor = (Away < Slack) & (-Away < Slack);
			if (!(OnFloor[0] | OnFloor[1] | OnFloor[2] | OnFloor[3]))
				continue;
			const FFloats Distance = 1.0f / Floor;
			const FFloats Column = Across.At(Places, Centre) * Distance, Line = Along.At(Places, Centre) * Distance;
			const FInts Shaded = OnFloor & (Column >= 0.0f) & (Column < Last) & (Line >= 0.0f) & (Line < Last);
			if (!(Shaded[0] | Shaded[1] | Shaded[2] | Shaded[3]))
				continue;
			for (int32 Lane = 0; Lane < Lanes; ++Lane)
			{
				if (!Shaded[Lane])
					continue;
				const uint32 Light = Shadows.GetLight(Column[Lane], Line[Lane]);
				uint32& Pixel = RowColors[X + Lane];
				if (Light < 255)
					Pixel = (Pixel & Opaque) | ((Pixel & 0x00FF00FF) * Light >> 8 & 0x00FF00FF)
						| ((Pixel & 0x0000FF00) * Light >> 8 & 0x0000FF00);
			}
		}
	}
}

void FDepthPicture::PrintRows(int32 First, int32 End, const FScreenVertex (&Corners)[3], const FVector2D (&Places)[3],
	const FPicture& Print, const FLinearColor& Color)
{
	const FScreenVertex &A = Corners[0], &B = Corners[1], &C = Corners[2];
	const FTriangleSpans Spans(A.GetPlace(), B.GetPlace(), C.GetPlace());
	const int32 Top = FMath::Max(Spans.GetTop(), First), Bottom = FMath::Min(Spans.GetBottom(End), End);
	if (Top >= Bottom)
		return;
	const FPlane Depth = Spans.GetPlane(A.Nearness, B.Nearness, C.Nearness);
	const FPlane Column = Spans.GetPlane(Places[0].X, Places[1].X, Places[2].X);
	const FPlane Line = Spans.GetPlane(Places[0].Y, Places[1].Y, Places[2].Y);
	const float Ink[] = {Color.R, Color.G, Color.B};
	for (int32 Row = Top; Row < Bottom; ++Row)
	{
		int32 Left, Right;
		Spans.GetColumns(Row, Size.X, Left, Right);
		for (int32 X = Left; X < Right; ++X)
		{
			const float There = GetDepths(Row)[X];
			if (FMath::Abs(Depth.At(X + 0.5f, Row + 0.5f) - There) > There * Roundoff)
				continue;
			const float Share = GetOpacity(Print, Column.At(X + 0.5f, Row + 0.5f), Line.At(X + 0.5f, Row + 0.5f));
			if (Share <= 0.0f)
				continue;
			// Light and shade of the skin stay.
			uint32& Pixel = GetColors(Row)[X];
			uint32 Printed = Pixel & Opaque;
			for (int32 Channel = 0; Channel < 3; ++Channel)
			{
				const int32 Shift = 16 - 8 * Channel;
				const float Before = static_cast<float>(Pixel >> Shift & 0xFF);
				Printed |= static_cast<uint32>(Before * (1.0f - Share * (1.0f - Ink[Channel]))) << Shift;
			}
			Pixel = Printed;
		}
	}
}

void FDepthPicture::CombRows(
	int32 First, int32 End, const FScreenVertex (&Corners)[3], const FVector (&Places)[3], float StrandWidth)
{
	const FScreenVertex &A = Corners[0], &B = Corners[1], &C = Corners[2];
	const FTriangleSpans Spans(A.GetPlace(), B.GetPlace(), C.GetPlace());
	const int32 Top = FMath::Max(Spans.GetTop(), First), Bottom = FMath::Min(Spans.GetBottom(End), End);
	if (Top >= Bottom)
		return;
	const FPlane Depth = Spans.GetPlane(A.Nearness, B.Nearness, C.Nearness);
	const FPlane Axes[] = {Spans.GetPlane(Places[0].X, Places[1].X, Places[2].X),
		Spans.GetPlane(Places[0].Y, Places[1].Y, Places[2].Y), Spans.GetPlane(Places[0].Z, Places[1].Z, Places[2].Z)};
	const auto FindStrand = [&](float X, float Y) {
		return Comb({Axes[0].At(X, Y), Axes[1].At(X, Y), Axes[2].At(X, Y)}, StrandWidth);
	};

	// Strands that are thinner than a pixel are seen as one.
	const float MiddleX = (A.X + B.X + C.X) / 3.0f, MiddleY = (A.Y + B.Y + C.Y) / 3.0f;
	const FVector Middle = FindStrand(MiddleX, MiddleY);
	const float Thinness = FMath::Max(FVector::Dist(FindStrand(MiddleX + 1.0f, MiddleY), Middle),
		FVector::Dist(FindStrand(MiddleX, MiddleY + 1.0f), Middle));
	// Curls hold each other up, so less light gets lost between them.
	const float Clearness = (1.0f - FMath::Clamp(Thinness - 0.5f, 0.0f, 1.0f)) * (StrandWidth < 0.0f ? 0.45f : 1.0f);
	for (int32 Row = Top; Clearness > 0.0f && Row < Bottom; ++Row)
	{
		int32 Left, Right;
		Spans.GetColumns(Row, Size.X, Left, Right);
		for (int32 X = Left; X < Right; ++X)
		{
			const float There = GetDepths(Row)[X];
			if (FMath::Abs(Depth.At(X + 0.5f, Row + 0.5f) - There) > There * Roundoff)
				continue;
			const float Strand = FMath::Lerp(0.5f, GetNoise(FindStrand(X + 0.5f, Row + 0.5f)), Clearness);
			uint32& Pixel = GetColors(Row)[X];
			// The light is on the screen's curve already, which makes its steps smaller where it is bright.
			const float Shown = FMath::Max3(Pixel & 0xFF, Pixel >> 8 & 0xFF, Pixel >> 16 & 0xFF) / 255.0f;
			const float Light = FMath::Pow(Strand * 1.6f + 0.2f, 0.9f - 0.65f * Shown);
			uint32 Combed = Pixel & Opaque;
			for (const int32 Shift : {0, 8, 16})
				Combed |= static_cast<uint32>(FMath::Min((Pixel >> Shift & 0xFF) * Light, 255.0f)) << Shift;
			Pixel = Combed;
		}
	}
}

bool FDepthPicture::ShrinkOpaqueRow(int32 Row, int32 First, int32 End, FColor* Out) const
{
	const uint32* Upper = GetColors(Row * 2);
	const uint32* Lower = Upper + Stride;
	uint32 Seen = Opaque;
	for (int32 Column = First; Column < End; ++Column)
	{
		const uint32 A = Upper[Column * 2], B = Upper[Column * 2 + 1], C = Lower[Column * 2], D = Lower[Column * 2 + 1];
		Seen &= A & B & C & D;
		constexpr uint32 Even = 0x00FF00FF, Odd = 0x0000FF00;
		const uint32 RedBlue = ((A & Even) + (B & Even) + (C & Even) + (D & Even)) >> 2 & Even;
		const uint32 Green = ((A & Odd) + (B & Odd) + (C & Odd) + (D & Odd)) >> 2 & Odd;
		reinterpret_cast<uint32*>(Out)[Column] = Opaque | RedBlue | Green;
	}
	return Seen >> 31;
}

void FDepthPicture::Shrink(const FIntRect& Area, int32 Scale, FPicture& Target) const
{
	const uint32 Count = Scale * Scale;
	for (int32 Row = Area.Min.Y; Row < Area.Max.Y; ++Row)
	{
		FColor* Out = Target.Pixels.GetData() + Row * Target.Size.X;
		if (Scale == 2 && ShrinkOpaqueRow(Row, Area.Min.X, Area.Max.X, Out))
			continue;
		if (Scale == 1)
		{
			const uint32* In = GetColors(Row);
			for (int32 Column = Area.Min.X; Column < Area.Max.X; ++Column)
				reinterpret_cast<uint32*>(Out)[Column] = In[Column] >> 31 ? In[Column] | Opaque : 0;
			continue;
		}
		for (int32 Column = Area.Min.X; Column < Area.Max.X; ++Column)
		{
			uint32 RedBlue = 0, Green = 0, Seen = 0;
			for (int32 Y = 0; Y < Scale; ++Y)
			{
				const uint32* In = GetColors(Row * Scale + Y) + Column * Scale;
				for (int32 X = 0; X < Scale; ++X)
				{
					// Nothing but the background is transparent, and its colour must not show at the edges.
					if (!(In[X] >> 31))
						continue;
					RedBlue += In[X] & 0x00FF00FF;
					Green += In[X] >> 8 & 0xFF;
					++Seen;
				}
			}
			Out[Column] = Seen == 0
				? FColor::Transparent
				: FColor((RedBlue >> 16) / Seen, Green / Seen, (RedBlue & 0xFFFF) / Seen, 255 * Seen / Count);
		}
	}
}

void FDepthPicture::MeasureRows(int32 First, int32 End)
{
	for (int32 Row = First; Row < End; ++Row)
		Smoother.MeasureRow(Row, GetColors(Row));
}

void FDepthPicture::Smooth(const FIntRect& Area, FPicture& Target) const
{
	for (int32 Row = Area.Min.Y; Row < Area.Max.Y; ++Row)
		Smoother.SmoothRow(
			Row, Area.Min.X, Area.Max.X, Colors.GetData(), Stride, Target.Pixels.GetData() + Row * Size.X);
}
