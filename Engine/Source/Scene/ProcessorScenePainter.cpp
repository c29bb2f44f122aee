#include "Scene/ProcessorScenePainter.h"

#include "Core/ShareOut.h"
#include "Platform/DrawTexture.h"

#include <chrono>

namespace
{
/** Vertices that one thread works on at a time. */
constexpr int32 PieceSize = 1024;
/** Parts of a whole picture that are painted at the same time. */
constexpr int32 BandCount = 64;

/** Brings any amount of light to what a screen can show: bright places keep their colour. */
float Expose(float Light)
{
	const float Shown = Light * (2.51f * Light + 0.03f) / (Light * (2.43f * Light + 0.59f) + 0.14f);
	// Close enough to the sRGB curve.
	return 255.0f * FMath::Sqrt(FMath::Clamp(Shown, 0.0f, 1.0f));
}

/** Light goes a little way round, as it does on skin. */
float GetLitShare(float Facing)
{
	return FMath::Max((Facing + 0.2f) / 1.2f, 0.0f);
}

/** In the level. */
FVector FindPlace(const FSceneItem& Item, const FSceneVertex& Vertex)
{
	const int32 Index = static_cast<int32>(&Vertex - Item.Mesh->Vertices.GetData());
	const FVector Position =
		Item.Swelling.IsEmpty() ? Vertex.Position : Vertex.Position + Vertex.Way * Item.Swelling.GetData()[Index];
	FVector Place;
	for (int32 Slot = 0; Slot < FSceneVertex::MaxBones && Vertex.Shares[Slot] > 0.0f; ++Slot)
		Place += Item.Bones.GetData()[Vertex.Bones[Slot]].TransformPosition(Position) * Vertex.Shares[Slot];
	return Place;
}

/** The smallest part of an area that has all they have of it. */
FIntRect Unite(const TArray<FIntRect>& Parts, const FIntRect& Area)
{
	FIntRect All;
	for (const FIntRect& Part : Parts)
		All = All.Unite(Part.Intersect(Area));
	return All;
}

FIntRect Widen(const FIntRect& Area, int32 Pixels)
{
	return {Area.Min.X - Pixels, Area.Min.Y - Pixels, Area.Max.X + Pixels, Area.Max.Y + Pixels};
}

float RaiseTo16(float Value)
{
	Value *= Value;
	Value *= Value;
	Value *= Value;
	return Value * Value;
}

/** How much of a light reaches a place, and from where. */
float Reach(const FSceneLight& Light, const FVector& Place, FVector& ToLight)
{
	if (Light.bSun)
	{
		ToLight = -Light.Direction;
		return 1.0f;
	}
	ToLight = (Light.Place - Place).GetSafeNormal();
	const float Cone = -(ToLight | Light.Direction);
	return FMath::Clamp((Cone - Light.OuterCone) / (Light.InnerCone - Light.OuterCone), 0.0f, 1.0f);
}
}

void FProcessorScenePainter::Draw(
	const FSceneFrame& InFrame, FDrawTexture& Target, const FPictureMood& Mood, int32 Economy)
{
	const auto Start = std::chrono::steady_clock::now();
	Frame = &InFrame;
	Smoothness = Economy < 1 ? 2 : 1;
	const bool bDirect = !Target.GetPixels().IsEmpty();
	if (!bDirect && !(Painted.Size == Target.GetSize()))
		Painted = FPicture(Target.GetSize());
	Prepare(Target.GetSize());
	TArray<FIntRect> Moved = FindMoved(Target.GetSize());
	TArray<FIntRect> Changed = {{{}, Target.GetSize()}};
	if (Shown.Change == Target.GetLastChange() && Shown.Mood == Mood)
	{
		Changed = Moved;
		Changed.Append(Shown.Moved);
	}
	const FIntRect Area = Unite(Changed, {{}, Target.GetSize()});
	FPicture& Out = bDirect ? Target.ChangePixels(Area) : Painted;
	Paint(Out, Changed, Mood);
	if (!bDirect || Frame->Background.A < 255)
		Target.Upload(Out, Area);
	Shown = {Target.GetLastChange(), Mood, MoveTemp(Moved)};
	Duration = std::chrono::duration<float>(std::chrono::steady_clock::now() - Start).count();
}

FIntPoint FProcessorScenePainter::GetPictureSize(const FIntPoint& Screen, int32 Economy) const
{
	// The last step: the screen stretches a smaller one.
	return Economy < MostEconomy ? Screen : FIntPoint((Screen.X + 1) / 2, (Screen.Y + 1) / 2);
}

FPicture FProcessorScenePainter::Draw(const FSceneFrame& InFrame, const FIntPoint& Size)
{
	Frame = &InFrame;
	Smoothness = 2;
	FPicture Target(Size);
	Prepare(Size);
	Paint(Target, {{{}, Size}}, {});
	return Target;
}

void FProcessorScenePainter::Prepare(const FIntPoint& TargetSize)
{
	SetView(TargetSize);
	PlaceVertices();
	Collect();
	KeepStillPicture();
}

void FProcessorScenePainter::Paint(FPicture& Target, const TArray<FIntRect>& Changed, const FPictureMood& Mood)
{
	const FIntRect Whole({}, Target.Size);
	const auto ForEachBand = [&](const TArray<FIntRect>& Parts, TFunctionRef<void(const FIntRect& Band)> Run)
	{
		// Where only a part is painted, bands are higher and take as much room: fewer triangles lie in two of them.
		constexpr int32 LeastBands = 16;
		const FIntRect Area = Unite(Parts, Whole);
		const int32 Count = FMath::Max(BandCount * Area.Width() / Target.Size.X, LeastBands);
		const auto GetRow = [&](int32 Band) { return Area.Min.Y + Area.Height() * Band / Count; };
		ShareOut(Count,
			[&](int32 Band) {
				Run(Unite(Parts, {Area.Min.X, GetRow(Band), Area.Max.X, GetRow(Band + 1)}));
			});
	};
	if (Smoothness > 1 || Frame->Background.A < 255)
	{
		ForEachBand(Changed,
			[&](const FIntRect& Band)
			{
				// Each thread has its own, which is small enough to stay near its core.
				static thread_local FDepthPicture Fine;
				const FIntRect Squares(
					Band.Min.X * Smoothness, Band.Min.Y * Smoothness, Band.Max.X * Smoothness, Band.Max.Y * Smoothness);
				Fine.Reset(Size, Squares.Min.Y, Squares.Max.Y);
				PaintArea(Fine, Squares);
				Fine.Shrink(Band, Smoothness, Target);
				Mood.ApplyTo(Target, Band);
			});
		return;
	}
	Picture.Reset(Size, 0, Size.Y);
	Picture.BeginSmoothing();
	const FIntRect Area = Unite(Changed, Whole);
	ForEachBand({Widen(Area, FEdgeSmoother::Reach)},
		[&](const FIntRect& Band)
		{
			PaintArea(Picture, Band);
			Picture.MeasureRows(Band.Min.Y, Band.Max.Y);
		});
	ForEachBand({Area},
		[&](const FIntRect& Band)
		{
			Picture.Smooth(Band, Target);
			Mood.ApplyTo(Target, Band);
		});
}

TArray<FIntRect> FProcessorScenePainter::FindMoved(const FIntPoint& TargetSize) const
{
	if (!HasStillPicture() || Frame->Background.A < 255)
		return {{{}, TargetSize}};
	// Edges that are smoothed afterwards depend on what lies beside them.
	const int32 Beside = Smoothness == 1 ? FEdgeSmoother::Reach : 0;
	TArray<FIntRect> Moved;
	const auto Add = [&](const FExtent& Extent)
	{
		const auto ToTarget = [this](float Place, int32 Most)
		{ return static_cast<int32>(FMath::Clamp(Place, 0.0f, static_cast<float>(Most))) / Smoothness; };
		if (!Extent.IsEmpty())
			Moved.Add(Widen({ToTarget(Extent.Left, Size.X), ToTarget(Extent.Top, Size.Y),
								ToTarget(Extent.Right, Size.X) + 1, ToTarget(Extent.Bottom, Size.Y) + 1},
				Beside));
	};
	for (const FPart& Part : Parts)
	{
		if (!Part.bStill)
			Add(Part.Extent);
	}
	std::for_each(ShadowExtents.begin(), ShadowExtents.end(), Add);
	return Moved;
}

void FProcessorScenePainter::KeepStillPicture()
{
	// Not for a camera that only rests on its way.
	constexpr int32 LongEnough = 8;
	if (PicturesStood < LongEnough || HasStillPicture())
		return;
	StillPicture.Reset(Size, 0, Size.Y);
	ShareOut(BandCount,
		[&](int32 Band)
		{
			const int32 First = Size.Y * Band / BandCount, End = Size.Y * (Band + 1) / BandCount;
			StillPicture.ClearRows(First, End, Frame->Background);
			for (const FPart& Part : Parts)
			{
				if (Part.bStill)
					FillRows(StillPicture, First, End, Part);
			}
		});
}

void FProcessorScenePainter::PaintArea(FDepthPicture& Out, const FIntRect& Area)
{
	const int32 First = Area.Min.Y, End = Area.Max.Y;
	if (HasStillPicture())
		Out.Copy(Area, StillPicture);
	else
		Out.ClearRows(First, End, Frame->Background);
	for (const FPart& Part : Parts)
		FillRows(Out, First, End, Part);
	AdornRows(Out, First, End);
	Shade(Out, Area);
}

void FProcessorScenePainter::SetView(const FIntPoint& TargetSize)
{
	Size = {TargetSize.X * Smoothness, TargetSize.Y * Smoothness};
	const FQuat Rotation = Frame->View.Rotation.Quaternion();
	Axes[0] = Rotation.RotateVector(FVector::ForwardVector);
	Axes[1] = Rotation.RotateVector(FVector::RightVector);
	Axes[2] = Rotation.RotateVector(FVector::UpVector);
	CentreX = Size.X * 0.5f;
	CentreY = Size.Y * 0.5f;
	Zoom = CentreX / FMath::Tan(FMath::DegreesToRadians(FMath::Clamp(Frame->View.FOV, 1.0f, 170.0f) * 0.5f));
}

void FProcessorScenePainter::CompareStanding()
{
	FStanding Now{Frame->View, Size, Frame->Background, {}, {}};
	for (const FSceneItem& Item : Frame->Items)
	{
		Now.Meshes.Add(Item.Mesh);
		Now.Lights.Add(Item.bStill ? FindStillLight(Item) : nullptr);
	}
	PicturesStood = Now == Standing ? PicturesStood + 1 : 0;
	Standing = MoveTemp(Now);
	if (PicturesStood == 0)
		StillPicture = FDepthPicture();
	// Pictures of single things are taken in between, and the level is seen again afterwards.
	if (Standing.Lights.ContainsByPredicate([](const FStillLightRef& Light) { return Light != nullptr; }))
		StillLights = Standing.Lights;
}

void FProcessorScenePainter::PlaceVertices()
{
	CompareStanding();
	Pieces.Reset();
	int32 Count = 0;
	FirstVertices.Reset();
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const int32 Own = Frame->Items[Index].Mesh->Vertices.Num();
		for (int32 First = 0; First < Own; First += PieceSize)
			Pieces.Add({Index, First, FMath::Min(First + PieceSize, Own)});
		FirstVertices.Add(Count);
		Count += Own;
	}
	// What reaches behind the camera gets new corners; for the first of them, all others would have to move.
	constexpr int32 MostCuts = 4096;
	Vertices.Reserve(Count + MostCuts);
	Vertices.SetNum(Count);
	Shadows.Reset(*Frame, Count);

	SeenVertices.Init(0, Count);
	ShareOut(Pieces.Num(), [&](int32 Index) { PlacePiece(Pieces[Index]); });
}

void FProcessorScenePainter::PlacePiece(const FPiece& Piece)
{
	const FSceneItem& Item = Frame->Items[Piece.Item];
	FSeenVertex* Out = Vertices.GetData() + FirstVertices[Piece.Item];
	if (Item.bStill && HasStillPicture())
		return;
	if (Item.bStill)
		return PlaceStillPiece(Piece, Out);
	for (int32 Vertex = Piece.First; Vertex < Piece.End; ++Vertex)
	{
		const FVector Place = FindPlace(Item, Item.Mesh->Vertices.GetData()[Vertex]);
		SeePoint(Place, Out[Vertex]);
		if (Item.bCastsShadow)
			Shadows.Throw(FirstVertices[Piece.Item] + Vertex, Place);
	}
}

void FProcessorScenePainter::LightPiece(const FPiece& Piece)
{
	const FSceneItem& Item = Frame->Items[Piece.Item];
	const int32 Before = FirstVertices[Piece.Item];
	for (int32 Vertex = Piece.First; !Item.bStill && Vertex < Piece.End; ++Vertex)
	{
		if (SeenVertices.GetData()[Before + Vertex])
			LightVertex(Item, Item.Mesh->Vertices.GetData()[Vertex], Vertices.GetData()[Before + Vertex]);
	}
}

FProcessorScenePainter::FStillLightRef FProcessorScenePainter::FindStillLight(const FSceneItem& Item)
{
	if (!(StillLamps == Frame->Lights))
	{
		StillLamps = Frame->Lights;
		StillLights.Empty();
	}
	const FStillLightRef* Known = StillLights.FindByPredicate([&](const FStillLightRef& Light)
		{ return Light && Light->Mesh == Item.Mesh && Light->Place == Item.Bones[0] && Light->Colors == Item.Colors; });
	if (Known)
		return *Known;

	const TSharedPtr<FStillLight> Light = MakeShared<FStillLight>();
	Light->Mesh = Item.Mesh;
	Light->Place = Item.Bones[0];
	Light->Colors = Item.Colors;
	const TArray<FSceneVertex>& Source = Item.Mesh->Vertices;
	Light->Shown.SetNum(Source.Num());
	ShareOut((Source.Num() + PieceSize - 1) / PieceSize,
		[&](int32 Piece)
		{
			for (int32 Vertex = Piece * PieceSize; Vertex < FMath::Min((Piece + 1) * PieceSize, Source.Num()); ++Vertex)
			{
				FSeenVertex Lit;
				LightVertex(Item, Source.GetData()[Vertex], Lit);
				Light->Shown.GetData()[Vertex] = {Lit.Screen.Color[0], Lit.Screen.Color[1], Lit.Screen.Color[2]};
			}
		});
	return Light;
}

void FProcessorScenePainter::PlaceStillPiece(const FPiece& Piece, FSeenVertex* Out) const
{
	const FSceneItem& Item = Frame->Items[Piece.Item];
	const FStillLight& Light = *Standing.Lights.GetData()[Piece.Item];
	const FSceneVertex* Source = Item.Mesh->Vertices.GetData();
	for (int32 Vertex = Piece.First; Vertex < Piece.End; ++Vertex)
	{
		SeePoint(Item.Bones[0].TransformPosition(Source[Vertex].Position), Out[Vertex]);
		const FVector& Shown = Light.Shown.GetData()[Vertex];
		Out[Vertex].Screen.Color[0] = Shown.X;
		Out[Vertex].Screen.Color[1] = Shown.Y;
		Out[Vertex].Screen.Color[2] = Shown.Z;
	}
}

void FProcessorScenePainter::LightVertex(const FSceneItem& Item, const FSceneVertex& Vertex, FSeenVertex& Out) const
{
	FVector Normal;
	for (int32 Slot = 0; Slot < FSceneVertex::MaxBones && Vertex.Shares[Slot] > 0.0f; ++Slot)
		Normal += Item.Bones.GetData()[Vertex.Bones[Slot]].TransformDirection(Vertex.Normal) * Vertex.Shares[Slot];
	const FLinearColor Lit = Light(Item, Vertex, FindPlace(Item, Vertex), Normal.GetSafeNormal());
	Out.Screen.Color[0] = Expose(Lit.R);
	Out.Screen.Color[1] = Expose(Lit.G);
	Out.Screen.Color[2] = Expose(Lit.B);
}

void FProcessorScenePainter::SeePoint(const FVector& Point, FSeenVertex& Out) const
{
	const FVector Offset = Point - Frame->View.Location;
	Out.Seen = {Offset | Axes[0], Offset | Axes[1], Offset | Axes[2]};
	if (Out.Seen.X >= NearPlane)
		Project(Out);
}

void FProcessorScenePainter::Project(FSeenVertex& Vertex) const
{
	Vertex.Screen.Nearness = 1.0f / Vertex.Seen.X;
	Vertex.Screen.X = CentreX + Vertex.Seen.Y * Zoom * Vertex.Screen.Nearness;
	Vertex.Screen.Y = CentreY - Vertex.Seen.Z * Zoom * Vertex.Screen.Nearness;
}

FLinearColor FProcessorScenePainter::Light(
	const FSceneItem& Item, const FSceneVertex& Vertex, const FVector& Place, const FVector& Normal) const
{
	const FLinearColor* Colors = Item.Colors.GetData();
	const FLinearColor Color =
		Colors[Vertex.Element] + (Colors[Vertex.OtherElement] - Colors[Vertex.Element]) * Vertex.OtherShare;
	const FSceneElement& Element = Item.Mesh->Elements.GetData()[Vertex.Element];
	const float Openness = Vertex.Openness, Gloss = Element.Shine + Item.Wetness;
	// What never moves shows nothing that depends on where one looks from.
	const FVector ToEye = Item.bStill ? Normal : (Frame->View.Location - Place).GetSafeNormal();
	const float Upwards = 0.5f + 0.5f * Normal.Z;
	FLinearColor Diffuse = (Frame->Ground + (Frame->Sky - Frame->Ground) * Upwards) * Openness;
	FLinearColor Shine;
	for (const FSceneLight& Lamp : Frame->Lights)
	{
		FVector ToLight;
		const float Strength = Reach(Lamp, Place, ToLight);
		const float Facing = Normal | ToLight;
		const float Share = GetLitShare(Facing);
		if (Strength <= 0.0f || Share <= 0.0f)
			continue;
		Diffuse = Diffuse + Lamp.Color * (Strength * Share * (0.35f + 0.65f * Openness));
		if (Gloss > 0.0f && Facing > 0.0f && !Item.bStill)
		{
			const float Mirrored = FMath::Max(Normal | (ToLight + ToEye).GetSafeNormal(), 0.0f);
			Shine = Shine + Lamp.Color * (Strength * Gloss * RaiseTo16(Mirrored) * Openness);
		}
	}
	const float Edge = 1.0f - FMath::Max(Normal | ToEye, 0.0f);
	const FLinearColor Rim = Frame->Rim * (Edge * Edge * Edge * Upwards * Openness);
	return Color * Diffuse + Shine + Rim * (Color + FLinearColor(0.15f, 0.15f, 0.15f)) + Color * Element.Glow;
}

int32 FProcessorScenePainter::FindLightWithout(int32 ShadowLamp) const
{
	const FVector2D Middle = (Shadows.GetArea(ShadowLamp).Low + Shadows.GetArea(ShadowLamp).High) * 0.5f;
	// How bright something looks depends on the green most of all.
	float All = Frame->Sky.G, Own = 0.0f;
	for (const FSceneLight& Lamp : Frame->Lights)
	{
		FVector ToLight;
		const float Strength = Reach(Lamp, {Middle.X, Middle.Y, Frame->FloorHeight}, ToLight);
		const float Given = Lamp.Color.G * Strength * GetLitShare(ToLight.Z);
		All += Given;
		if (&Lamp == &Shadows.GetLamp(ShadowLamp))
			Own = Given;
	}
	// As on a graphics card: who keeps a lamp away keeps other light away, too.
	constexpr float Floor = 0.2f, OtherLight = 0.75f;
	return static_cast<int32>(
		256.0f * Expose((All - Own) * OtherLight * Floor) / FMath::Max(Expose(All * Floor), 1.0f));
}

void FProcessorScenePainter::FillRows(FDepthPicture& Out, int32 First, int32 End, const FPart& Part)
{
	if (Part.Extent.Bottom < First || Part.Extent.Top > End)
		return;
	const FSeenVertex* Seen = Vertices.GetData();
	for (const FTriangle& Triangle : Part.Seen)
	{
		const int32(&Corners)[3] = Triangle.Corners;
		if (Triangle.Bottom >= First && Triangle.Top <= End)
			Out.FillRows(First, End, Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen);
	}
}

void FProcessorScenePainter::AdornRows(FDepthPicture& Out, int32 First, int32 End)
{
	const FSeenVertex* Seen = Vertices.GetData();
	const auto IsHere = [&](const FTriangle& Triangle) { return Triangle.Bottom >= First && Triangle.Top <= End; };
	for (const FAdornment& Adornment : Adornments)
	{
		if (Adornment.Bottom < First || Adornment.Top > End)
			continue;
		for (const FPrintTriangle& Triangle : Adornment.Prints)
		{
			const int32(&Corners)[3] = Triangle.Corners;
			if (IsHere(Triangle))
				Out.PrintRows(First, End, {Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen},
					Triangle.Places, *Triangle.Picture, Triangle.Color);
		}
		for (const FHairTriangle& Triangle : Adornment.Hair)
		{
			const int32(&Corners)[3] = Triangle.Corners;
			if (IsHere(Triangle))
				Out.CombRows(First, End, {Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen},
					Triangle.Places, Triangle.StrandWidth);
		}
	}
}

void FProcessorScenePainter::Shade(FDepthPicture& Out, const FIntRect& Area)
{
	const float Below = Frame->FloorHeight - Frame->View.Location.Z;
	if (Shadows.IsEmpty() || Below >= 0.0f)
		return;
	// How far a ray through a pixel goes along an axis, at a distance of one.
	const auto GetWay = [&](float FVector::*Axis)
	{
		const float Right = Axes[1].*Axis / Zoom, Down = -Axes[2].*Axis / Zoom;
		return FPlane{Right, Down, Axes[0].*Axis - Right * CentreX - Down * CentreY};
	};
	const FPlane Nearness = GetWay(&FVector::Z) * (1.0f / Below);
	const FVector2D Eye(Frame->View.Location.X, Frame->View.Location.Y);
	const FVector2D Start = (Eye - Shadows.GetFirstPlace()) * Shadows.GetScale();
	Out.Shade(Area, Nearness, GetWay(&FVector::X) * Shadows.GetScale() + Nearness * Start.X,
		GetWay(&FVector::Y) * Shadows.GetScale() + Nearness * Start.Y, Shadows);
}
