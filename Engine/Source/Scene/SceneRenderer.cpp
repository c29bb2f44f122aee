#include "Scene/SceneRenderer.h"

#include "Core/ShareOut.h"
#include "Platform/DrawTexture.h"

#include <chrono>

namespace
{
constexpr float NearPlane = 4.0f;
constexpr int32 MostShadows = 3;

/** Brings any amount of light to what a screen can show: bright places keep their colour. */
float Expose(float Light)
{
	const float Shown = Light * (2.51f * Light + 0.03f) / (Light * (2.43f * Light + 0.59f) + 0.14f);
	// Close enough to the sRGB curve.
	return 255.0f * FMath::Sqrt(FMath::Clamp(Shown, 0.0f, 1.0f));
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

void FSceneRenderer::Draw(const FSceneFrame& InFrame, FDrawTexture& Target, const FPictureMood& Mood, int32 Economy)
{
	const auto Start = std::chrono::steady_clock::now();
	Frame = &InFrame;
	Smoothness = Economy < 1 ? 2 : 1;
	bShadows = Economy < 2;
	bStrands = Economy < 1;
	const bool bDirect = !Target.GetPixels().IsEmpty();
	if (!bDirect && !(Painted.Size == Target.GetSize()))
		Painted = FPicture(Target.GetSize());
	FPicture& Out = bDirect ? Target.GetPixels() : Painted;
	Paint(Out);
	Mood.ApplyTo(Out);
	if (!bDirect || Frame->Background.A < 255)
		Target.Upload(Out, {{}, Out.Size});
	Duration = std::chrono::duration<float>(std::chrono::steady_clock::now() - Start).count();
}

FPicture FSceneRenderer::Draw(const FSceneFrame& InFrame, const FIntPoint& Size)
{
	Frame = &InFrame;
	Smoothness = 2;
	bShadows = bStrands = true;
	FPicture Target(Size);
	Paint(Target);
	return Target;
}

void FSceneRenderer::Paint(FPicture& Target)
{
	SetView(Target.Size);
	PlaceVertices();
	CollectTriangles();
	CollectPrints();
	CollectHair();
	CollectParticles();
	CollectShadows();

	constexpr int32 Bands = 16;
	ShareOut(Bands,
		[&](int32 Band)
		{
			const int32 First = Target.Size.Y * Band / Bands, End = Target.Size.Y * (Band + 1) / Bands;
			Picture.ClearRows(First * Smoothness, End * Smoothness, Frame->Background);
			FillRows(First * Smoothness, End * Smoothness);
			Picture.ShrinkRows(First, End, Smoothness, Target);
		});
}

void FSceneRenderer::SetView(const FIntPoint& Size)
{
	Picture.Reset({Size.X * Smoothness, Size.Y * Smoothness});
	const FQuat Rotation = Frame->View.Rotation.Quaternion();
	Axes[0] = Rotation.RotateVector(FVector::ForwardVector);
	Axes[1] = Rotation.RotateVector(FVector::RightVector);
	Axes[2] = Rotation.RotateVector(FVector::UpVector);
	CentreX = Picture.GetSize().X * 0.5f;
	CentreY = Picture.GetSize().Y * 0.5f;
	Zoom = CentreX / FMath::Tan(FMath::DegreesToRadians(FMath::Clamp(Frame->View.FOV, 1.0f, 170.0f) * 0.5f));
}

void FSceneRenderer::PlaceVertices()
{
	constexpr int32 PieceSize = 1024;
	struct FPiece
	{
		int32 Item;
		int32 First;
	};
	TArray<FPiece> Pieces;
	int32 Count = 0;
	FirstVertices.Reset();
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const int32 Own = Frame->Items[Index].Mesh->Vertices.Num();
		for (int32 First = 0; First < Own; First += PieceSize)
			Pieces.Add({Index, First});
		FirstVertices.Add(Count);
		Count += Own;
		if (Frame->Items[Index].bStill)
			FindStillLight(Frame->Items[Index]);
	}
	DropStillLights();
	Vertices.Reset();
	Vertices.SetNum(Count);

	ShareOut(Pieces.Num(),
		[&](int32 Index)
		{
			const FPiece& Piece = Pieces[Index];
			const FSceneItem& Item = Frame->Items[Piece.Item];
			const TArray<FSceneVertex>& Source = Item.Mesh->Vertices;
			FSeenVertex* Out = Vertices.GetData() + FirstVertices[Piece.Item];
			const int32 End = FMath::Min(Piece.First + PieceSize, Source.Num());
			if (Item.bStill)
				return PlaceStillVertices(Item, Piece.First, End, Out);
			for (int32 Vertex = Piece.First; Vertex < End; ++Vertex)
				PlaceVertex(Item, Source.GetData()[Vertex], Out[Vertex]);
		});
}

void FSceneRenderer::FindStillLight(const FSceneItem& Item)
{
	if (!(StillLamps == Frame->Lights))
	{
		StillLamps = Frame->Lights;
		StillLights.Empty();
	}
	FStillLight* Known = StillLights.FindByPredicate([&](const FStillLight& Light)
		{ return Light.Mesh == Item.Mesh && Light.Place == Item.Bones[0] && Light.Colors == Item.Colors; });
	if (Known)
	{
		Known->bUsed = true;
		return;
	}

	FStillLight& Light = StillLights.AddDefaulted_GetRef();
	Light.Mesh = Item.Mesh;
	Light.Place = Item.Bones[0];
	Light.Colors = Item.Colors;
	for (const FSceneVertex& Vertex : Item.Mesh->Vertices)
	{
		FSeenVertex Lit;
		PlaceVertex(Item, Vertex, Lit);
		Light.Shown.Add({Lit.Screen.Color[0], Lit.Screen.Color[1], Lit.Screen.Color[2]});
	}
}

void FSceneRenderer::DropStillLights()
{
	StillLights.RemoveAll([](const FStillLight& Light) { return !Light.bUsed; });
	for (FStillLight& Light : StillLights)
		Light.bUsed = false;
}

void FSceneRenderer::PlaceStillVertices(const FSceneItem& Item, int32 First, int32 End, FSeenVertex* Out) const
{
	const FStillLight& Light = *StillLights.FindByPredicate([&](const FStillLight& Candidate)
		{ return Candidate.Mesh == Item.Mesh && Candidate.Place == Item.Bones[0] && Candidate.Colors == Item.Colors; });
	const FSceneVertex* Source = Item.Mesh->Vertices.GetData();
	for (int32 Vertex = First; Vertex < End; ++Vertex)
	{
		SeePoint(Item.Bones[0].TransformPosition(Source[Vertex].Position), Out[Vertex]);
		const FVector& Shown = Light.Shown.GetData()[Vertex];
		Out[Vertex].Screen.Color[0] = Shown.X;
		Out[Vertex].Screen.Color[1] = Shown.Y;
		Out[Vertex].Screen.Color[2] = Shown.Z;
	}
}

void FSceneRenderer::PlaceVertex(const FSceneItem& Item, const FSceneVertex& Vertex, FSeenVertex& Out) const
{
	const int32 Index = static_cast<int32>(&Vertex - Item.Mesh->Vertices.GetData());
	const FVector Position =
		Item.Swelling.IsEmpty() ? Vertex.Position : Vertex.Position + Vertex.Normal * Item.Swelling.GetData()[Index];
	FVector Place, Normal;
	for (int32 Slot = 0; Slot < FSceneVertex::MaxBones && Vertex.Shares[Slot] > 0.0f; ++Slot)
	{
		const FAffine& Bone = Item.Bones.GetData()[Vertex.Bones[Slot]];
		Place += Bone.TransformPosition(Position) * Vertex.Shares[Slot];
		Normal += Bone.TransformDirection(Vertex.Normal) * Vertex.Shares[Slot];
	}
	SeePoint(Place, Out);
	const FLinearColor Lit = Light(Item, Vertex, Place, Normal.GetSafeNormal());
	Out.Screen.Color[0] = Expose(Lit.R);
	Out.Screen.Color[1] = Expose(Lit.G);
	Out.Screen.Color[2] = Expose(Lit.B);
}

void FSceneRenderer::SeePoint(const FVector& Point, FSeenVertex& Out) const
{
	const FVector Offset = Point - Frame->View.Location;
	Out.Seen = {Offset | Axes[0], Offset | Axes[1], Offset | Axes[2]};
	if (Out.Seen.X >= NearPlane)
		Project(Out);
}

void FSceneRenderer::Project(FSeenVertex& Vertex) const
{
	Vertex.Screen.Nearness = 1.0f / Vertex.Seen.X;
	Vertex.Screen.X = CentreX + Vertex.Seen.Y * Zoom * Vertex.Screen.Nearness;
	Vertex.Screen.Y = CentreY - Vertex.Seen.Z * Zoom * Vertex.Screen.Nearness;
}

FLinearColor FSceneRenderer::Light(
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
		// Light goes a little way round, as it does on skin.
		const float Share = (Facing + 0.2f) / 1.2f;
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

void FSceneRenderer::CollectTriangles()
{
	Triangles.Reset();
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const TArray<int32>& Corners = Frame->Items[Index].Mesh->Triangles;
		const int32 First = FirstVertices[Index];
		for (int32 Corner = 0; Corner + 2 < Corners.Num(); Corner += 3)
		{
			const int32* Triangle = Corners.GetData() + Corner;
			AddTriangle(Triangles, First + Triangle[0], First + Triangle[1], First + Triangle[2], false);
		}
	}
}

void FSceneRenderer::AddTriangle(TArray<FTriangle>& List, int32 A, int32 B, int32 C, bool bFromBehind)
{
	const FSeenVertex* Seen = Vertices.GetData();
	const int32 Behind = (Seen[A].Seen.X < NearPlane) + (Seen[B].Seen.X < NearPlane) + (Seen[C].Seen.X < NearPlane);
	if (Behind == 3)
		return;
	if (Behind > 0)
		return AddClipped(List, {A, B, C}, bFromBehind);

	const FScreenVertex &P = Seen[A].Screen, &Q = Seen[B].Screen, &R = Seen[C].Screen;
	const float Area = (Q.X - P.X) * (R.Y - P.Y) - (R.X - P.X) * (Q.Y - P.Y);
	const float Top = FMath::Min3(P.Y, Q.Y, R.Y), Bottom = FMath::Max3(P.Y, Q.Y, R.Y);
	const bool bOutside = FMath::Max3(P.X, Q.X, R.X) < 0.0f || FMath::Min3(P.X, Q.X, R.X) > CentreX * 2.0f
		|| Bottom < 0.0f || Top > CentreY * 2.0f;
	if (!bOutside && (Area > 0.001f || (bFromBehind && Area < -0.001f)))
		List.Add({{A, B, C}, Top, Bottom});
}

void FSceneRenderer::AddClipped(TArray<FTriangle>& List, const int32 (&Corners)[3], bool bFromBehind)
{
	int32 Kept[4];
	int32 Count = 0;
	for (int32 Index = 0; Index < 3; ++Index)
	{
		const FSeenVertex From = Vertices[Corners[Index]], To = Vertices[Corners[(Index + 1) % 3]];
		const bool bFromSeen = From.Seen.X >= NearPlane, bToSeen = To.Seen.X >= NearPlane;
		if (bFromSeen)
			Kept[Count++] = Corners[Index];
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
		AddTriangle(List, Kept[0], Kept[Index - 1], Kept[Index], bFromBehind);
}

bool FSceneRenderer::IsWholeSeen(FTriangle& Triangle) const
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

void FSceneRenderer::CollectPrints()
{
	Prints.Reset();
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		for (const FScenePrintPicture& Shown : Frame->Items[Index].Prints)
		{
			const FPicture& Picture = Shown.Picture->GetPicture();
			const FScenePrint& Print = Frame->Items[Index].Mesh->Prints[Shown.Print];
			for (int32 Corner = 0; !Picture.IsEmpty() && Corner + 2 < Print.Corners.Num(); Corner += 3)
			{
				FPrintTriangle Triangle;
				for (int32 Side = 0; Side < 3; ++Side)
				{
					Triangle.Corners[Side] = FirstVertices[Index] + Print.Corners[Corner + Side];
					Triangle.Places[Side] = Print.Places[Corner + Side];
				}
				Triangle.Picture = &Picture;
				Triangle.Color = Shown.Color;
				if (IsWholeSeen(Triangle))
					Prints.Add(Triangle);
			}
		}
	}
}

void FSceneRenderer::CollectHair()
{
	Hair.Reset();
	for (int32 Index = 0; bStrands && Index < Frame->Items.Num(); ++Index)
	{
		const FSceneMesh& Mesh = *Frame->Items[Index].Mesh;
		if (!Mesh.Elements.ContainsByPredicate([](const FSceneElement& Element) { return Element.Strands > 0.0f; }))
			continue;
		for (int32 Corner = 0; Corner + 2 < Mesh.Triangles.Num(); Corner += 3)
		{
			const int32* Source = Mesh.Triangles.GetData() + Corner;
			const FSceneElement& Element = Mesh.Elements[Mesh.Vertices[Source[0]].Element];
			if (Element.Strands <= 0.0f)
				continue;
			FHairTriangle Triangle;
			for (int32 Side = 0; Side < 3; ++Side)
			{
				Triangle.Corners[Side] = FirstVertices[Index] + Source[Side];
				Triangle.Places[Side] =
					Mesh.Vertices[Source[Side]].Position - FVector(Element.Crown.X, Element.Crown.Y, 0.0f);
			}
			Triangle.StrandWidth = Element.bCurly ? -Element.Strands : Element.Strands;
			if (IsWholeSeen(Triangle))
				Hair.Add(Triangle);
		}
	}
}

void FSceneRenderer::CollectParticles()
{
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
		AddTriangle(Triangles, First, First + 1, First + 2, true);
		AddTriangle(Triangles, First, First + 2, First + 3, true);
	}
}

void FSceneRenderer::CollectShadows()
{
	Shadows.Reset();
	FirstShadows.Reset();
	for (const FSceneLight& Lamp : Frame->Lights)
	{
		if (!bShadows || !Lamp.bCastsShadow || FirstShadows.Num() == MostShadows)
			continue;
		FirstShadows.Add(Shadows.Num());
		for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
		{
			if (Frame->Items[Index].bCastsShadow)
				CastShadow(Frame->Items[Index], Index, Lamp);
		}
	}
	FirstShadows.Add(Shadows.Num());
}

void FSceneRenderer::CastShadow(const FSceneItem& Item, int32 ItemIndex, const FSceneLight& Lamp)
{
	const int32 First = Vertices.Num();
	const int32 Count = Item.Mesh->Vertices.Num();
	Vertices.SetNum(First + Count);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		const FVector Seen = Vertices.GetData()[FirstVertices[ItemIndex] + Index].Seen;
		const FVector Place = Frame->View.Location + Axes[0] * Seen.X + Axes[1] * Seen.Y + Axes[2] * Seen.Z;
		const FVector Ray = Lamp.bSun ? Lamp.Direction : (Place - Lamp.Place).GetSafeNormal();
		const float Height = FMath::Max(Place.Z - Frame->FloorHeight, 0.0f);
		FVector Fallen = Place + Ray * (Height / FMath::Max(-Ray.Z, 0.1f));
		Fallen.Z = Frame->FloorHeight;
		SeePoint(Fallen, Vertices.GetData()[First + Index]);
	}
	const TArray<int32>& Corners = Item.Mesh->Triangles;
	for (int32 Corner = 0; Corner + 2 < Corners.Num(); Corner += 3)
	{
		const int32* Triangle = Corners.GetData() + Corner;
		// One side of the body throws the whole shadow.
		AddTriangle(Shadows, First + Triangle[0], First + Triangle[1], First + Triangle[2], false);
	}
}

void FSceneRenderer::FillRows(int32 First, int32 End)
{
	const FSeenVertex* Seen = Vertices.GetData();
	const auto IsHere = [&](const FTriangle& Triangle) { return Triangle.Bottom >= First && Triangle.Top <= End; };
	for (const FTriangle& Triangle : Triangles)
	{
		const int32(&Corners)[3] = Triangle.Corners;
		if (IsHere(Triangle))
			Picture.FillRows(First, End, Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen);
	}
	for (const FPrintTriangle& Triangle : Prints)
	{
		const int32(&Corners)[3] = Triangle.Corners;
		if (IsHere(Triangle))
			Picture.PrintRows(First, End, {Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen},
				Triangle.Places, *Triangle.Picture, Triangle.Color);
	}
	for (const FHairTriangle& Triangle : Hair)
	{
		const int32(&Corners)[3] = Triangle.Corners;
		if (IsHere(Triangle))
			Picture.CombRows(First, End, {Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen},
				Triangle.Places, Triangle.StrandWidth);
	}
	for (int32 Mark = 0; Mark + 1 < FirstShadows.Num(); ++Mark)
	{
		for (int32 Index = FirstShadows[Mark]; Index < FirstShadows[Mark + 1]; ++Index)
		{
			const FTriangle& Triangle = Shadows.GetData()[Index];
			const int32(&Corners)[3] = Triangle.Corners;
			if (IsHere(Triangle))
				Picture.ShadeRows(
					First, End, Seen[Corners[0]].Screen, Seen[Corners[1]].Screen, Seen[Corners[2]].Screen, Mark);
		}
	}
}
