#include "Scene/FloorShadows.h"

void FFloorShadows::FArea::Include(const FArea& Other)
{
	Low = {FMath::Min(Low.X, Other.Low.X), FMath::Min(Low.Y, Other.Low.Y)};
	High = {FMath::Max(High.X, Other.High.X), FMath::Max(High.Y, Other.High.Y)};
}

void FFloorShadows::Reset(const FSceneFrame& Frame, int32 VertexCount)
{
	FloorHeight = Frame.FloorHeight;
	int32 Count = 0;
	for (const FSceneLight& Lamp : Frame.Lights)
	{
		if (!Lamp.bCastsShadow || Count == MostLamps)
			continue;
		if (Count == Lamps.Num())
			Lamps.AddDefaulted();
		// Whatever was thrown before is thrown anew.
		Lamps[Count].Light = &Lamp;
		Lamps[Count].Fallen.SetNum(VertexCount);
		Lamps[Count].Covered.Init(0, SheetCount * Side * Side);
		++Count;
	}
	Lamps.SetNum(Count);
	Area = {};
}

void FFloorShadows::Throw(int32 Vertex, const FVector& Place)
{
	const float Height = FMath::Max(Place.Z - FloorHeight, 0.0f);
	for (FLamp& Lamp : Lamps)
	{
		const FVector Ray = Lamp.Light->bSun ? Lamp.Light->Direction : Place - Lamp.Light->Place;
		// What shines from the side throws no endless shadows.
		constexpr float Flattest = 0.1f;
		const float Down = FMath::Max(-Ray.Z, Ray.Size() * Flattest);
		const float Way = Height / Down;
		Lamp.Fallen.GetData()[Vertex] = {Place.X + Ray.X * Way, Place.Y + Ray.Y * Way};
	}
}

void FFloorShadows::Measure(int32 Lamp, const TArray<FRange>& Casters)
{
	FArea Thrown;
	for (const FRange& Range : Casters)
	{
		const FVector2D* Fallen = Lamps[Lamp].Fallen.GetData() + Range.First;
		for (int32 Vertex = 0; Vertex < Range.Count; ++Vertex)
			Thrown.Include({Fallen[Vertex], Fallen[Vertex]});
	}
	Lamps[Lamp].Area = Thrown;
}

void FFloorShadows::Unroll(const FPlane& InSeen)
{
	for (const FLamp& Lamp : Lamps)
		Area.Include(Lamp.Area);
	if (Area.IsEmpty())
		return;
	// Texels that soft edges reach beyond a triangle.
	constexpr float Margin = 3.0f, Smallest = 1.0f;
	Scale = (Side - 1 - 2.0f * Margin) / FMath::Max((Area.High - Area.Low).GetMax(), Smallest);
	const FVector2D Edge(Margin / Scale, Margin / Scale);
	Seen = InSeen;
	Seen.AtOrigin += FVector2D(Seen.PerX, Seen.PerY).Size() * Edge.X;
	Area = {Area.Low - Edge, Area.High + Edge};
	for (FLamp& Lamp : Lamps)
		Lamp.Area = {Lamp.Area.Low - Edge, Lamp.Area.High + Edge};
}

void FFloorShadows::Cover(int32 Lamp, int32 Sheet, int32 FirstVertex, const int32* Corners, int32 CornerCount)
{
	const FVector2D* Fallen = Lamps[Lamp].Fallen.GetData() + FirstVertex;
	uint8* Covered = Lamps[Lamp].Covered.GetData() + Sheet * Side * Side;
	const auto GetTexel = [&](const FVector2D& Place) { return (Place - Area.Low) * Scale + FVector2D(0.5f, 0.5f); };
	for (const int32* End = Corners + CornerCount; Corners < End; Corners += 3)
	{
		const FVector2D &P = Fallen[Corners[0]], &Q = Fallen[Corners[1]], &R = Fallen[Corners[2]];
		// One side of a body throws its whole shadow.
		if ((Q.X - P.X) * (R.Y - P.Y) < (R.X - P.X) * (Q.Y - P.Y))
			continue;
		if (Seen.At(P.X, P.Y) < 0.0f && Seen.At(Q.X, Q.Y) < 0.0f && Seen.At(R.X, R.Y) < 0.0f)
			continue;
		const FVector2D A = GetTexel(P), B = GetTexel(Q), C = GetTexel(R);
		const int32 Left = static_cast<int32>(FMath::Max(FMath::Min3(A.X, B.X, C.X), 0.0f));
		const int32 Top = static_cast<int32>(FMath::Max(FMath::Min3(A.Y, B.Y, C.Y), 0.0f));
		const int32 Right = static_cast<int32>(FMath::Min<float>(FMath::Max3(A.X, B.X, C.X), Side - 1));
		const int32 Bottom = static_cast<int32>(FMath::Min<float>(FMath::Max3(A.Y, B.Y, C.Y), Side - 1));
		// The small ones cover all that they touch, or there would be holes between them.
		if (Right - Left <= 1 && Bottom - Top <= 1)
		{
			for (int32 Row = Top; Row <= Bottom; ++Row)
				Covered[Row * Side + Left] = Covered[Row * Side + Right] = 1;
			continue;
		}
		const FTriangleSpans Spans(A, B, C);
		const int32 LastRow = FMath::Min(Spans.GetBottom(Side), Side);
		for (int32 Row = FMath::Max(Spans.GetTop(), 0); Row < LastRow; ++Row)
		{
			int32 From, To;
			Spans.GetColumns(Row, Side, From, To);
			for (int32 Column = From; Column < To; ++Column)
				Covered[Row * Side + Column] = 1;
		}
	}
}

void FFloorShadows::Blend(const TArray<int32>& LeftLight)
{
	TArray<uint8> Hard;
	Hard.Init(255, Side * Side);
	for (int32 Lamp = 0; Lamp < Lamps.Num(); ++Lamp)
	{
		const int32 Left = LeftLight[Lamp];
		const uint8* Covered = Lamps[Lamp].Covered.GetData();
		uint8* Texels = Hard.GetData();
		for (int32 Texel = 0; Texel < Side * Side; ++Texel)
		{
			uint8 bCovered = 0;
			for (int32 Sheet = 0; Sheet < SheetCount; ++Sheet)
				bCovered |= Covered[Sheet * Side * Side + Texel];
			Texels[Texel] = static_cast<uint8>(bCovered ? Texels[Texel] * Left >> 8 : Texels[Texel]);
		}
	}
	// Large lamps throw soft shadows.
	Light.Init(255, Side * Side);
	for (int32 Row = 1; Row + 1 < Side; ++Row)
	{
		const uint8* Middle = Hard.GetData() + Row * Side;
		uint8* Out = Light.GetData() + Row * Side;
		const auto GetRow = [](const uint8* Texel) { return Texel[-1] + 2 * Texel[0] + Texel[1]; };
		for (int32 Column = 1; Column + 1 < Side; ++Column)
			Out[Column] = static_cast<uint8>(
				(GetRow(Middle + Column - Side) + 2 * GetRow(Middle + Column) + GetRow(Middle + Column + Side)) / 16);
	}
}
