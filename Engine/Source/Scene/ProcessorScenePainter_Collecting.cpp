#include "Scene/ProcessorScenePainter.h"

#include "Core/ShareOut.h"

#include <atomic>

/** Whether nothing of a picture is to be seen in a triangle. */
static bool IsBlank(const FPicture& Picture, const FVector2D (&Places)[3])
{
	const FVector2D &A = Places[0], &B = Places[1], &C = Places[2];
	const auto GetTexel = [](float Place, int32 Count)
	{ return static_cast<int32>(FMath::Clamp(Place, 0.0f, static_cast<float>(Count - 1))); };
	// Each place is seen between four texels.
	const int32 Left = GetTexel(FMath::Min3(A.X, B.X, C.X) * Picture.Size.X - 0.5f, Picture.Size.X);
	const int32 Right = GetTexel(FMath::Max3(A.X, B.X, C.X) * Picture.Size.X + 0.5f, Picture.Size.X);
	const int32 Top = GetTexel(FMath::Min3(A.Y, B.Y, C.Y) * Picture.Size.Y - 0.5f, Picture.Size.Y);
	const int32 Bottom = GetTexel(FMath::Max3(A.Y, B.Y, C.Y) * Picture.Size.Y + 0.5f, Picture.Size.Y);
	uint8 Opacity = 0;
	for (int32 Row = Top; Row <= Bottom; ++Row)
	{
		const FColor* Pixels = Picture.Pixels.GetData() + Row * Picture.Size.X;
		for (int32 Column = Left; Column <= Right; ++Column)
			Opacity |= Pixels[Column].A;
	}
	return Opacity == 0;
}

void FProcessorScenePainter::Collect()
{
	constexpr int32 PartSize = 3 * 1024;
	int32 Count = 0;
	TArray<FFloorShadows::FRange> Casters;
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const FSceneItem& Item = Frame->Items[Index];
		for (int32 First = 0; First < Item.Mesh->Triangles.Num(); First += PartSize)
		{
			// They keep the room that they needed before.
			if (Count == Parts.Num())
				Parts.AddDefaulted();
			FPart& Part = Parts[Count++];
			Part.Item = Index;
			Part.First = First;
			Part.End = FMath::Min(First + PartSize, Item.Mesh->Triangles.Num());
			Part.bStill = Item.bStill;
		}
		if (Item.bCastsShadow && !Item.bStill)
			Casters.Add({FirstVertices[Index], Item.Mesh->Vertices.Num()});
	}
	Parts.SetNum(Count + 1);
	Adornments.SetNum(Frame->Items.Num());

	const int32 LampCount = Shadows.GetLampCount(), ItemCount = Frame->Items.Num();
	ShareOut(LampCount + ItemCount + Count,
		[&](int32 Work)
		{
			if (Work < LampCount)
				return Shadows.Measure(Work, Casters);
			if (Work < LampCount + ItemCount)
				return CollectAdornment(Work - LampCount);
			// Its neighbours are filled at the same time: cores that write side by side wait for each other.
			FPart& Part = Parts[Work - LampCount - ItemCount];
			FPart Own = MoveTemp(Part);
			CollectPart(Own);
			Part = MoveTemp(Own);
		});
	CastShadowsAndLight();
	CollectParticles(Parts.Last());
	for (FPart& Part : Parts)
	{
		for (const FTriangle& Triangle : TArray<FTriangle>(Part.Cut))
			AddClipped(Part, Triangle);
	}
}

void FProcessorScenePainter::CastShadowsAndLight()
{
	const int32 SheetCount = Shadows.GetLampCount() * FFloorShadows::SheetCount;
	if (SheetCount > 0)
		Shadows.Unroll(FindSeenFloor());
	ShadowExtents.Reset();
	TArray<int32> LeftLight;
	for (int32 Lamp = 0; Lamp < Shadows.GetLampCount(); ++Lamp)
	{
		ShadowExtents.Add(FindShadow(Shadows.GetArea(Lamp)));
		LeftLight.Add(FindLightWithout(Lamp));
	}
	ShareOut(SheetCount + Pieces.Num(),
		[&](int32 Work)
		{
			if (Work < SheetCount)
				CastShadows(Work / FFloorShadows::SheetCount, Work % FFloorShadows::SheetCount);
			else
				LightPiece(Pieces[Work - SheetCount]);
		});
	if (SheetCount > 0)
		Shadows.Blend(LeftLight);
}

FPlane FProcessorScenePainter::FindSeenFloor() const
{
	// At right angles to the plane that the eye sees as that edge.
	const FVector Up = Axes[0] * CentreY + Axes[2] * Zoom;
	const FVector Start = FVector(0.0f, 0.0f, Frame->FloorHeight) - Frame->View.Location;
	return {Up.X, Up.Y, Up | Start};
}

FProcessorScenePainter::FExtent FProcessorScenePainter::FindShadow(const FFloorShadows::FArea& Area) const
{
	FExtent Extent;
	for (int32 Corner = 0; !Area.IsEmpty() && Corner < 4; ++Corner)
	{
		FSeenVertex Seen;
		SeePoint(
			{Corner % 2 ? Area.High.X : Area.Low.X, Corner / 2 ? Area.High.Y : Area.Low.Y, Frame->FloorHeight}, Seen);
		// What reaches behind the camera may lie anywhere.
		if (Seen.Seen.X < NearPlane)
			return {0.0f, 0.0f, CentreX * 2.0f, CentreY * 2.0f};
		Extent.Include({Seen.Screen.X, Seen.Screen.Y, Seen.Screen.X, Seen.Screen.Y});
	}
	const bool bBeside =
		Extent.Right < 0.0f || Extent.Left > CentreX * 2.0f || Extent.Bottom < 0.0f || Extent.Top > CentreY * 2.0f;
	return bBeside ? FExtent() : Extent;
}

void FProcessorScenePainter::CastShadows(int32 Lamp, int32 Sheet)
{
	if (ShadowExtents.GetData()[Lamp].IsEmpty())
		return;
	// The last part has the particles.
	for (int32 Index = Sheet; Index < Parts.Num() - 1; Index += FFloorShadows::SheetCount)
	{
		const FPart& Part = Parts.GetData()[Index];
		const FSceneItem& Item = Frame->Items.GetData()[Part.Item];
		if (Item.bCastsShadow && !Part.bStill)
			Shadows.Cover(Lamp, Sheet, FirstVertices[Part.Item], Item.Mesh->Triangles.GetData() + Part.First,
				Part.End - Part.First);
	}
}

void FProcessorScenePainter::FExtent::Include(const FExtent& Other)
{
	Left = FMath::Min(Left, Other.Left);
	Top = FMath::Min(Top, Other.Top);
	Right = FMath::Max(Right, Other.Right);
	Bottom = FMath::Max(Bottom, Other.Bottom);
}

void FProcessorScenePainter::FPart::Begin()
{
	Seen.Reset();
	Cut.Reset();
	Extent = {};
}

void FProcessorScenePainter::CollectPart(FPart& Part)
{
	Part.Begin();
	if (Part.bStill && HasStillPicture())
		return;
	const int32* Corners = Frame->Items.GetData()[Part.Item].Mesh->Triangles.GetData();
	const int32 First = FirstVertices.GetData()[Part.Item];
	for (int32 Corner = Part.First; Corner + 2 < Part.End; Corner += 3)
		AddTriangle(Part, First + Corners[Corner], First + Corners[Corner + 1], First + Corners[Corner + 2], false);
	if (Part.bStill)
		return;
	for (const TArray<FTriangle>* Triangles : {&Part.Seen, &Part.Cut})
	{
		for (const FTriangle& Triangle : *Triangles)
		{
			// Other parts of the same thing may have them, too.
			for (const int32 Corner : Triangle.Corners)
				std::atomic_ref(SeenVertices.GetData()[Corner]).store(1, std::memory_order_relaxed);
		}
	}
}

void FProcessorScenePainter::AddTriangle(FPart& Part, int32 A, int32 B, int32 C, bool bFromBehind)
{
	const FSeenVertex* Seen = Vertices.GetData();
	const int32 Behind = (Seen[A].Seen.X < NearPlane) + (Seen[B].Seen.X < NearPlane) + (Seen[C].Seen.X < NearPlane);
	if (Behind > 0)
	{
		if (Behind < 3)
			Part.Cut.Add({{A, B, C}, 0.0f, 0.0f});
		return;
	}

	const FScreenVertex &P = Seen[A].Screen, &Q = Seen[B].Screen, &R = Seen[C].Screen;
	const float Area = (Q.X - P.X) * (R.Y - P.Y) - (R.X - P.X) * (Q.Y - P.Y);
	if (Area < 0.001f && !(bFromBehind && Area < -0.001f))
		return;
	const float Top = FMath::Min3(P.Y, Q.Y, R.Y), Bottom = FMath::Max3(P.Y, Q.Y, R.Y);
	const float Left = FMath::Min3(P.X, Q.X, R.X), Right = FMath::Max3(P.X, Q.X, R.X);
	if (Right < 0.0f || Left > CentreX * 2.0f || Bottom < 0.0f || Top > CentreY * 2.0f)
		return;
	// Many are so small that they lie between the pixels.
	const auto GetPixel = [](float Place) { return static_cast<int32>(FMath::Max(Place, -1.0f) + 1.5f); };
	if (GetPixel(Left) == GetPixel(Right) || GetPixel(Top) == GetPixel(Bottom))
		return;
	// Made in its place: a copy of what was only just written would have to wait for it.
	Part.Seen.AddDefaulted_GetRef() = {{A, B, C}, Top, Bottom};
	Part.Extent.Include({Left, Top, Right, Bottom});
}

void FProcessorScenePainter::AddClipped(FPart& Part, const FTriangle& Triangle)
{
	int32 Kept[4];
	int32 Count = 0;
	for (int32 Index = 0; Index < 3; ++Index)
	{
		const int32 Corner = Triangle.Corners[Index];
		const FSeenVertex From = Vertices[Corner], To = Vertices[Triangle.Corners[(Index + 1) % 3]];
		const bool bFromSeen = From.Seen.X >= NearPlane, bToSeen = To.Seen.X >= NearPlane;
		if (bFromSeen)
			Kept[Count++] = Corner;
		if (bFromSeen == bToSeen)
			continue;
		const float Share = (NearPlane - From.Seen.X) / (To.Seen.X - From.Seen.X);
		FSeenVertex Cut;
		Cut.Seen = From.Seen + (To.Seen - From.Seen) * Share;
		Cut.Seen.X = NearPlane;
		for (int32 Channel = 0; Channel < 3; ++Channel)
			Cut.Screen.Color[Channel] = FMath::Lerp(From.Screen.Color[Channel], To.Screen.Color[Channel], Share);
		Project(Cut);
		Kept[Count++] = Vertices.Add(Cut);
	}
	for (int32 Index = 2; Index < Count; ++Index)
		AddTriangle(Part, Kept[0], Kept[Index - 1], Kept[Index], false);
}

bool FProcessorScenePainter::IsWholeSeen(FTriangle& Triangle) const
{
	const FSeenVertex* Seen = Vertices.GetData();
	for (const int32 Corner : Triangle.Corners)
	{
		if (Seen[Corner].Seen.X < NearPlane)
			return false;
	}
	const FScreenVertex &P = Seen[Triangle.Corners[0]].Screen, &Q = Seen[Triangle.Corners[1]].Screen,
						&R = Seen[Triangle.Corners[2]].Screen;
	Triangle.Top = FMath::Min3(P.Y, Q.Y, R.Y);
	Triangle.Bottom = FMath::Max3(P.Y, Q.Y, R.Y);
	return (Q.X - P.X) * (R.Y - P.Y) - (R.X - P.X) * (Q.Y - P.Y) > 0.001f;
}

void FProcessorScenePainter::CollectAdornment(int32 Item)
{
	FAdornment& Adornment = Adornments[Item];
	CollectPrints(Item, Adornment.Prints);
	CollectHair(Item, Adornment.Hair);
	Adornment.Top = MAX_FLT;
	Adornment.Bottom = -MAX_FLT;
	const auto Include = [&](const FTriangle& Triangle)
	{
		Adornment.Top = FMath::Min(Adornment.Top, Triangle.Top);
		Adornment.Bottom = FMath::Max(Adornment.Bottom, Triangle.Bottom);
	};
	std::for_each(Adornment.Prints.begin(), Adornment.Prints.end(), Include);
	std::for_each(Adornment.Hair.begin(), Adornment.Hair.end(), Include);
}

void FProcessorScenePainter::CollectPrints(int32 Item, TArray<FPrintTriangle>& Out) const
{
	Out.Reset();
	for (const FScenePrintPicture& Shown : Frame->Items[Item].Prints)
	{
		const FPicture& Picture = Shown.Picture->GetPicture();
		const FScenePrint& Print = Frame->Items[Item].Mesh->Prints[Shown.Print];
		for (int32 Corner = 0; !Picture.IsEmpty() && Corner + 2 < Print.Corners.Num(); Corner += 3)
		{
			FPrintTriangle Triangle;
			for (int32 Side = 0; Side < 3; ++Side)
			{
				Triangle.Corners[Side] = FirstVertices[Item] + Print.Corners[Corner + Side];
				Triangle.Places[Side] = Print.Places[Corner + Side];
			}
			Triangle.Picture = &Picture;
			Triangle.Color = Shown.Color;
			if (IsWholeSeen(Triangle) && !IsBlank(Picture, Triangle.Places))
				Out.Add(Triangle);
		}
	}
}

void FProcessorScenePainter::CollectHair(int32 Item, TArray<FHairTriangle>& Out) const
{
	Out.Reset();
	const FSceneMesh& Mesh = *Frame->Items[Item].Mesh;
	if (!Mesh.Elements.ContainsByPredicate([](const FSceneElement& Element) { return Element.Strands > 0.0f; }))
		return;
	for (int32 Corner = 0; Corner + 2 < Mesh.Triangles.Num(); Corner += 3)
	{
		const int32* Source = Mesh.Triangles.GetData() + Corner;
		const FSceneElement& Element = Mesh.Elements[Mesh.Vertices[Source[0]].Element];
		if (Element.Strands <= 0.0f)
			continue;
		FHairTriangle Triangle;
		for (int32 Side = 0; Side < 3; ++Side)
		{
			Triangle.Corners[Side] = FirstVertices[Item] + Source[Side];
			Triangle.Places[Side] =
				Mesh.Vertices[Source[Side]].Position - FVector(Element.Crown.X, Element.Crown.Y, 0.0f);
		}
		Triangle.StrandWidth = Element.bCurly ? -Element.Strands : Element.Strands;
		if (IsWholeSeen(Triangle))
			Out.Add(Triangle);
	}
}

void FProcessorScenePainter::CollectParticles(FPart& Part)
{
	Part.Begin();
	Part.bStill = false;
	static const FVector2D Corners[] = {{0.0f, 1.0f}, {1.0f, 0.0f}, {0.0f, -1.0f}, {-1.0f, 0.0f}};
	for (const FParticle& Particle : Frame->Particles)
	{
		// What fades away gets smaller instead of clearer.
		const float Radius = Particle.Size * 0.5f * FMath::Sqrt(FMath::Clamp(Particle.Color.A, 0.0f, 1.0f));
		const int32 First = Vertices.Num();
		for (const FVector2D& Corner : Corners)
		{
			FSeenVertex Vertex;
			SeePoint(Particle.Location + Axes[1] * (Corner.X * Radius) + Axes[2] * (Corner.Y * Radius), Vertex);
			Vertex.Screen.Color[0] = FMath::Clamp(Particle.Color.R, 0.0f, 1.0f) * 255.0f;
			Vertex.Screen.Color[1] = FMath::Clamp(Particle.Color.G, 0.0f, 1.0f) * 255.0f;
			Vertex.Screen.Color[2] = FMath::Clamp(Particle.Color.B, 0.0f, 1.0f) * 255.0f;
			Vertices.Add(Vertex);
		}
		AddTriangle(Part, First, First + 1, First + 2, true);
		AddTriangle(Part, First, First + 2, First + 3, true);
	}
}
