#include "Scene/CardScenePainter.h"

#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "Platform/Shader.h"
#include "Scene/SceneShaders.h"

#include <epoxy/gl.h>

using namespace SceneShaders;

namespace
{
constexpr float NearPlane = 4.0f;
/** How far things spread that are completely blurred, as a share of the picture's height. */
constexpr float BlurredShare = 0.009f;
enum EBlock : uint32
{
	FrameBlock,
	ItemBlock
};

/** They are drawn in different ways. */
enum EItemKind : uint8
{
	Moving,
	Still,
	Hairy
};

EItemKind GetKind(const FSceneItem& Item)
{
	if (Item.bStill)
		return Still;
	const bool bHairy =
		Item.Mesh->Elements.ContainsByPredicate([](const FSceneElement& Element) { return Element.Strands > 0.0f; });
	return bHairy ? Hairy : Moving;
}

struct FNumbers
{
	float X = 0.0f;
	float Y = 0.0f;
	float Z = 0.0f;
	float W = 0.0f;

	FNumbers() = default;
	FNumbers(const FVector& V, float InW) : X(V.X), Y(V.Y), Z(V.Z), W(InW) {}
	FNumbers(const FLinearColor& Color, float InW) : X(Color.R), Y(Color.G), Z(Color.B), W(InW) {}
};

/** Column after column, as the card wants it. */
struct FMatrix
{
	FNumbers Columns[4];

	/** The rows are what a place is multiplied with. */
	static FMatrix FromRows(const FNumbers (&Rows)[4])
	{
		const auto Get = [&](float FNumbers::*Part)
		{
			FNumbers Column;
			Column.X = Rows[0].*Part;
			Column.Y = Rows[1].*Part;
			Column.Z = Rows[2].*Part;
			Column.W = Rows[3].*Part;
			return Column;
		};
		return {{Get(&FNumbers::X), Get(&FNumbers::Y), Get(&FNumbers::Z), Get(&FNumbers::W)}};
	}
};

FNumbers GetRow(const FVector& Axis, const FVector& Origin, float Scale)
{
	return FNumbers(Axis * Scale, -(Axis | Origin) * Scale);
}

/** Several of them lie in one buffer, in which a block may begin only here and there. */
struct alignas(FCardScenePainter::BlockStep) FFrameNumbers
{
	FMatrix ToScreen;
	FNumbers Eye;
	FNumbers Sky;
	FNumbers Ground;
	FNumbers Rim;
	FNumbers Focus;
	FNumbers LampPlaces[MostLamps];
	FNumbers LampDirections[MostLamps];
	FNumbers LampColors[MostLamps];
	FMatrix ToShadow[MostShadows];
};

uint32 MakeBuffer()
{
	uint32 Buffer = 0;
	glGenBuffers(1, &Buffer);
	return Buffer;
}

void Fill(uint32 Buffer, uint32 Kind, const void* Content, int64 Bytes)
{
	glBindBuffer(Kind, Buffer);
	glBufferData(Kind, Bytes, Content, GL_STREAM_DRAW);
	FGraphicsCard::GetEffort().UploadedBytes += Bytes;
}

/** Asks once for everything that was made so far. */
bool HasError()
{
	// A driver that gave up never stops complaining.
	constexpr int32 MostErrors = 16;
	int32 Count = 0;
	while (Count < MostErrors && glGetError() != GL_NO_ERROR)
		++Count;
	return Count > 0;
}

bool IsTargetComplete()
{
	return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}
}

const int32 FCardScenePainter::BlockSize = (2 * MostElements + 3 * MostBones) * sizeof(FNumbers);

struct FCardScenePainter::FTools : ::FNoncopyable
{
	/** By the number of lamps, of those with shadows, and by what kind of things they show. */
	TMap<int32, TSharedPtr<FShader>> Items;
	FShader Shadows{Common, ItemVertices, ShadowPixels};
	FShader Prints{Common, ItemVertices, PrintPixels};
	FShader Particles{Common, ParticleVertices, ParticlePixels};
	FShader Develop{"", DevelopVertices, DevelopPixels};
	FShader DevelopWithLens{"", DevelopVertices, DevelopPixels, "#define LENS\n"};
	uint32 FrameNumbers = MakeBuffer();
	uint32 ShadowNumbers = MakeBuffer();
	uint32 ItemNumbers = MakeBuffer();
	uint32 Dots = MakeBuffer();
	uint32 DotLayout = 0;
	uint32 Nothing = 0;
	uint32 ShadowMaps = 0;
	uint32 ShadowTarget = 0;
	bool bHasShadows = false;
	/** Not every card has the usual four. */
	int32 MostSamples = 1;
	/** Tells how long the card drew. It answers later, and isn't asked again before. */
	uint32 Timer = 0;
	bool bTimerRuns = false;

	FTools()
	{
		// What went wrong before isn't this one's fault.
		HasError();
		for (const FShader* Shader : {&Shadows, &Prints, &Particles})
			SetBlocks(*Shader);
		int32 MostColors = 1, MostDepths = 1;
		glGetIntegerv(GL_MAX_COLOR_TEXTURE_SAMPLES, &MostColors);
		glGetIntegerv(GL_MAX_SAMPLES, &MostDepths);
		MostSamples = FMath::Clamp(FMath::Min(MostColors, MostDepths), 1, 4);
		glGenVertexArrays(1, &Nothing);
		glGenQueries(1, &Timer);
		MakeDotLayout();
		MakeShadowMaps();
	}
	~FTools()
	{
		glDeleteFramebuffers(1, &ShadowTarget);
		glDeleteTextures(1, &ShadowMaps);
	}

	bool HasAllShaders() const
	{
		for (const FShader* Shader : {&Shadows, &Prints, &Particles, &Develop, &DevelopWithLens})
		{
			if (!Shader->IsGood())
				return false;
		}
		return true;
	}

	static void SetBlocks(const FShader& Shader)
	{
		Shader.SetBlock("FrameNumbers", FrameBlock);
		Shader.SetBlock("ItemNumbers", ItemBlock);
	}

	const FShader& FindItemShader(int32 LampCount, int32 WithShadow, EItemKind Kind)
	{
		TSharedPtr<FShader>& Shader = Items.FindOrAdd(LampCount << 8 | WithShadow << 2 | Kind);
		if (!Shader)
		{
			constexpr const TCHAR* Kinds[] = {TEXT(""), TEXT("#define STILL\n"), TEXT("#define STRANDS\n")};
			FString Options = FString(Kinds[Kind]) + TEXT("#define ADD_LAMPS");
			for (int32 Lamp = 0; Lamp < LampCount; ++Lamp)
				Options += Lamp < WithShadow ? FString::Printf(TEXT(" AddLamp(%d, SeeLamp(%d));"), Lamp, Lamp)
											 : FString::Printf(TEXT(" AddLamp(%d, 1.0);"), Lamp);
			Options += TEXT("\n");
			Shader = MakeShared<FShader>(Common, ItemVertices, ItemPixels, Options.ToUtf8().c_str());
			SetBlocks(*Shader);
		}
		return *Shader;
	}

	void MakeDotLayout()
	{
		glGenVertexArrays(1, &DotLayout);
		glBindVertexArray(DotLayout);
		glBindBuffer(GL_ARRAY_BUFFER, Dots);
		for (const uint32 Attribute : {0, 1})
		{
			glVertexAttribPointer(Attribute, 4, GL_FLOAT, GL_FALSE, 2 * sizeof(FNumbers),
				reinterpret_cast<const void*>(Attribute * sizeof(FNumbers)));
			glVertexAttribDivisor(Attribute, 1);
			glEnableVertexAttribArray(Attribute);
		}
	}

	void MakeShadowMaps()
	{
		glGenTextures(1, &ShadowMaps);
		glBindTexture(GL_TEXTURE_2D_ARRAY, ShadowMaps);
		glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_DEPTH_COMPONENT32F, ShadowSide, ShadowSide, MostShadows, 0,
			GL_DEPTH_COMPONENT, GL_FLOAT, nullptr);
		for (const uint32 Filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
			glTexParameteri(GL_TEXTURE_2D_ARRAY, Filter, GL_LINEAR);
		glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
		glGenFramebuffers(1, &ShadowTarget);
		glBindFramebuffer(GL_FRAMEBUFFER, ShadowTarget);
		glDrawBuffer(GL_NONE);
		glReadBuffer(GL_NONE);
		glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, ShadowMaps, 0, 0);
		bHasShadows = IsTargetComplete() && !HasError();
	}
};

/** A picture that isn't finished: several samples a pixel, and how far away each of them is. */
struct FCardScenePainter::FSamples : ::FNoncopyable
{
	const FIntPoint Size;
	const int32 Count;
	uint32 Colors = 0;
	uint32 Depths = 0;
	FDrawTarget Target;

	FSamples(const FIntPoint& InSize, int32 InCount) : Size(InSize), Count(InCount)
	{
		Target.Size = Size;
		glGenTextures(1, &Colors);
		glBindTexture(GL_TEXTURE_2D_MULTISAMPLE, Colors);
		glTexImage2DMultisample(GL_TEXTURE_2D_MULTISAMPLE, Count, GL_RGBA8, Size.X, Size.Y, GL_TRUE);
		glGenRenderbuffers(1, &Depths);
		glBindRenderbuffer(GL_RENDERBUFFER, Depths);
		glRenderbufferStorageMultisample(GL_RENDERBUFFER, Count, GL_DEPTH_COMPONENT24, Size.X, Size.Y);
		glGenFramebuffers(1, &Target.Framebuffer);
		Target.Use();
		glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D_MULTISAMPLE, Colors, 0);
		glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, Depths);
	}
	~FSamples()
	{
		glDeleteFramebuffers(1, &Target.Framebuffer);
		glDeleteRenderbuffers(1, &Depths);
		glDeleteTextures(1, &Colors);
	}
};

FCardScenePainter::FCardScenePainter() : Tools(MakeUnique<FTools>())
{
	if (!Tools->HasAllShaders())
		Fault = TEXT("its driver refuses a program");
	else if (!Tools->bHasShadows)
		Fault = TEXT("it can't draw shadows");
}

FCardScenePainter::~FCardScenePainter() = default;

void FCardScenePainter::Draw(const FSceneFrame& InFrame, FDrawTexture& Texture, const FPictureMood& Mood, int32 Economy)
{
	const FDrawTarget& Target = Texture.GetTarget();
	const int32 SampleCount = Economy < 2 ? Tools->MostSamples : 1;
	Frame = &InFrame;
	BeginTiming();
	SetView(Target.Size);
	SortLamps(Economy < 1);
	// Prints may be drawn for the first time, which would disturb this picture.
	for (const FSceneItem& Item : Frame->Items)
	{
		for (const FScenePrintPicture& Print : Item.Prints)
			FDrawTexture::Prepare(*Print.Picture);
	}
	UploadItems();
	UploadFrame(Mood);

	glEnable(GL_DEPTH_TEST);
	glEnable(GL_CULL_FACE);
	DrawShadows();
	const FSamples& Picture = FindSamples(Target.Size, SampleCount);
	Picture.Target.Use();
	// Nothing is further away than the background.
	const FLinearColor Behind = Frame->Background.ReinterpretAsLinear();
	glClearColor(Behind.R * Behind.A, Behind.G * Behind.A, Behind.B * Behind.A, Behind.A * (1.0f - Mood.Blur));
	glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
	DrawItems();
	// What follows lies on the things or before them, and hides nothing.
	glDepthMask(GL_FALSE);
	glDepthFunc(GL_LEQUAL);
	glEnable(GL_BLEND);
	DrawPrints();
	glDisable(GL_CULL_FACE);
	DrawParticles();
	glDisable(GL_BLEND);
	glDepthFunc(GL_LESS);
	glDepthMask(GL_TRUE);
	glDisable(GL_DEPTH_TEST);
	Develop(Picture, Target, Mood);
	EndTiming();
}

void FCardScenePainter::SetView(const FIntPoint& Size)
{
	const FQuat Rotation = Frame->View.Rotation.Quaternion();
	Axes[0] = Rotation.RotateVector(FVector::ForwardVector);
	Axes[1] = Rotation.RotateVector(FVector::RightVector);
	Axes[2] = Rotation.RotateVector(FVector::UpVector);
	Zoom.X = 1.0f / FMath::Tan(FMath::DegreesToRadians(FMath::Clamp(Frame->View.FOV, 1.0f, 170.0f) * 0.5f));
	Zoom.Y = Zoom.X * static_cast<float>(Size.X) / static_cast<float>(Size.Y);
}

void FCardScenePainter::SortLamps(bool bShadows)
{
	Lamps.Reset();
	for (const FSceneLight& Lamp : Frame->Lights)
	{
		if (Lamp.bCastsShadow && Lamps.Num() < MostShadows)
			Lamps.Add(&Lamp);
	}
	ShadowCount = bShadows ? Lamps.Num() : 0;
	for (const FSceneLight& Lamp : Frame->Lights)
	{
		if (Lamps.Num() < MostLamps)
			Lamps.AddUnique(&Lamp);
	}
}

void FCardScenePainter::UploadItems()
{
	TArray<FNumbers> Numbers;
	constexpr int32 Step = BlockStep / sizeof(FNumbers);
	Copies.Reset();
	Places.Reset();
	for (const FSceneItem& Item : Frame->Items)
	{
		FMesh& Mesh = Meshes.FindOrAdd(Item.Mesh.Get());
		if (!Mesh.Copy)
			Mesh = {Item.Mesh, MakeShared<FMeshCopy>(*Item.Mesh)};
		Copies.Add(Mesh.Copy.Get());

		const int32 First = Numbers.Num();
		Places.Add(First);
		const int32 BoneCount = FMath::Min(Item.Bones.Num(), MostBones);
		const int32 BonePlace = First + 2 * MostElements;
		Numbers.SetNum((BonePlace + 3 * BoneCount + Step - 1) / Step * Step);
		for (int32 Element = 0; Element < FMath::Min(Item.Colors.Num(), MostElements); ++Element)
		{
			const FSceneElement& Look = Item.Mesh->Elements[Element];
			Numbers[First + 2 * Element] = FNumbers(Item.Colors[Element], Look.Shine + Item.Wetness);
			Numbers[First + 2 * Element + 1] =
				FNumbers(FVector(Look.Glow, Look.bCurly ? -Look.Strands : Look.Strands, Look.Crown.X), Look.Crown.Y);
		}
		for (int32 Bone = 0; Bone < BoneCount; ++Bone)
		{
			const FAffine& Way = Item.Bones[Bone];
			Numbers[BonePlace + 3 * Bone] = FNumbers(Way.Rows[0], Way.Place.X);
			Numbers[BonePlace + 3 * Bone + 1] = FNumbers(Way.Rows[1], Way.Place.Y);
			Numbers[BonePlace + 3 * Bone + 2] = FNumbers(Way.Rows[2], Way.Place.Z);
		}
	}
	// The last one needs the room of a whole block, too.
	Numbers.SetNum(Numbers.Num() + BlockSize / static_cast<int32>(sizeof(FNumbers)));
	Fill(
		Tools->ItemNumbers, GL_UNIFORM_BUFFER, Numbers.GetData(), Numbers.Num() * static_cast<int64>(sizeof(FNumbers)));
}

FVector FCardScenePainter::MeasureCasters(float& Radius) const
{
	constexpr float FleshAroundBones = 22.0f;
	FVector Low(MAX_FLT), High(-MAX_FLT);
	const auto Add = [&](const FVector& Place, float Around)
	{
		const FVector Extent(Around);
		const FVector From = Place - Extent, To = Place + Extent;
		Low = {FMath::Min(Low.X, From.X), FMath::Min(Low.Y, From.Y), FMath::Min(Low.Z, From.Z)};
		High = {FMath::Max(High.X, To.X), FMath::Max(High.Y, To.Y), FMath::Max(High.Z, To.Z)};
	};
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const FSceneItem& Item = Frame->Items[Index];
		if (!Item.bCastsShadow)
			continue;
		if (!Copies[Index]->HasBones())
			Add(Item.Bones[0].TransformPosition(Copies[Index]->GetCentre()), Copies[Index]->GetRadius());
		for (int32 Bone = 1; Bone < Item.Bones.Num(); ++Bone)
			Add(Item.Bones[Bone].TransformPosition(Item.Mesh->BindPlaces[Bone]), FleshAroundBones);
	}
	Radius = High.X < Low.X ? 0.0f : FVector::Dist(Low, High) * 0.5f;
	return (Low + High) * 0.5f;
}

/** How a lamp sees what casts shadows. */
static FMatrix GetShadowView(const FSceneLight& Lamp, const FVector& Centre, float Radius)
{
	constexpr float FarAway = 8000.0f;
	const FVector Origin = Lamp.bSun ? Centre - Lamp.Direction * FarAway : Lamp.Place;
	const FVector Forward = (Centre - Origin).GetSafeNormal();
	const FVector Right =
		(FMath::Abs(Forward.Z) > 0.9f ? FVector::ForwardVector ^ Forward : FVector::UpVector ^ Forward).GetSafeNormal();
	const FVector Up = Forward ^ Right;
	const float Distance = FMath::Max(FVector::Dist(Centre, Origin), Radius * 1.1f);
	const float Zoom = FMath::Sqrt(Distance * Distance - Radius * Radius) / Radius;
	const float Near = FMath::Max(Distance - Radius, 1.0f);
	FNumbers Depth = GetRow(Forward, Origin, 1.0f);
	const FNumbers Away = Depth;
	Depth.W -= 2.0f * Near;
	return FMatrix::FromRows({GetRow(Right, Origin, Zoom), GetRow(Up, Origin, Zoom), Depth, Away});
}

void FCardScenePainter::UploadFrame(const FPictureMood& Mood)
{
	FFrameNumbers Numbers{};
	const FVector& Eye = Frame->View.Location;
	FNumbers Depth = GetRow(Axes[0], Eye, 1.0f);
	const FNumbers Away = Depth;
	Depth.W -= 2.0f * NearPlane;
	// The upper line of a texture is its first one.
	Numbers.ToScreen = FMatrix::FromRows({GetRow(Axes[1], Eye, Zoom.X), GetRow(Axes[2], Eye, -Zoom.Y), Depth, Away});
	Numbers.Eye = FNumbers(Eye, 0.0f);
	Numbers.Sky = FNumbers(Frame->Sky, 0.0f);
	Numbers.Ground = FNumbers(Frame->Ground, 0.0f);
	Numbers.Rim = FNumbers(Frame->Rim, 0.0f);
	// At twice the distance it is complete.
	if (Mood.Blur > 0.0f && Mood.SharpDistance > 0.0f)
		Numbers.Focus = FNumbers(FVector(Mood.SharpDistance, 1.0f / Mood.SharpDistance, Mood.Blur), 0.0f);
	for (int32 Index = 0; Index < Lamps.Num(); ++Index)
	{
		const FSceneLight& Lamp = *Lamps[Index];
		Numbers.LampPlaces[Index] = Lamp.bSun ? FNumbers(-Lamp.Direction, 0.0f) : FNumbers(Lamp.Place, 1.0f);
		Numbers.LampDirections[Index] = FNumbers(Lamp.Direction, Lamp.bSun ? -2.0f : Lamp.OuterCone);
		Numbers.LampColors[Index] = FNumbers(Lamp.Color, Lamp.bSun ? 1.0f : 1.0f / (Lamp.InnerCone - Lamp.OuterCone));
	}

	float Radius = 0.0f;
	const FVector Centre = MeasureCasters(Radius);
	ShadowCount = Radius > 0.0f ? ShadowCount : 0;
	FFrameNumbers FromLamps[MostShadows] = {};
	for (int32 Index = 0; Index < ShadowCount; ++Index)
	{
		FMatrix View = GetShadowView(*Lamps[Index], Centre, Radius);
		FromLamps[Index].ToScreen = View;
		// From places on the map to places in a texture.
		for (FNumbers& Column : View.Columns)
		{
			Column.X = (Column.X + Column.W) * 0.5f;
			Column.Y = (Column.Y + Column.W) * 0.5f;
			Column.Z = (Column.Z + Column.W) * 0.5f;
		}
		Numbers.ToShadow[Index] = View;
	}
	Fill(Tools->FrameNumbers, GL_UNIFORM_BUFFER, &Numbers, sizeof(Numbers));
	if (ShadowCount > 0)
		Fill(Tools->ShadowNumbers, GL_UNIFORM_BUFFER, FromLamps, sizeof(FromLamps));
}

void FCardScenePainter::UseItem(int32 Index, const FShader& Shader)
{
	glBindBufferRange(GL_UNIFORM_BUFFER, ItemBlock, Tools->ItemNumbers,
		Places[Index] * static_cast<int64>(sizeof(FNumbers)), BlockSize);
	Copies[Index]->Use(Frame->Items[Index].Swelling);
	Shader.Use();
	Shader.Set("HasBones", Copies[Index]->HasBones());
}

void FCardScenePainter::DrawShadows()
{
	if (ShadowCount == 0)
		return;
	glBindFramebuffer(GL_FRAMEBUFFER, Tools->ShadowTarget);
	glViewport(0, 0, ShadowSide, ShadowSide);
	for (int32 Lamp = 0; Lamp < ShadowCount; ++Lamp)
	{
		glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, Tools->ShadowMaps, 0, Lamp);
		glClear(GL_DEPTH_BUFFER_BIT);
		glBindBufferRange(GL_UNIFORM_BUFFER, FrameBlock, Tools->ShadowNumbers,
			Lamp * static_cast<int64>(sizeof(FFrameNumbers)), sizeof(FFrameNumbers));
		for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
		{
			if (!Frame->Items[Index].bCastsShadow)
				continue;
			UseItem(Index, Tools->Shadows);
			Copies[Index]->DrawAll();
		}
	}
}

void FCardScenePainter::DrawItems()
{
	glBindBufferBase(GL_UNIFORM_BUFFER, FrameBlock, Tools->FrameNumbers);
	glBindTexture(GL_TEXTURE_2D_ARRAY, Tools->ShadowMaps);
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		const FSceneItem& Item = Frame->Items[Index];
		const FShader& Shader = Tools->FindItemShader(Lamps.Num(), ShadowCount, GetKind(Item));
		if (!Shader.IsGood())
			Fault = TEXT("its driver refuses a program");
		UseItem(Index, Shader);
		const FAffine& Place = Item.Bones[0];
		if (Copies[Index]->HasBones())
			Copies[Index]->DrawAll();
		else
			Copies[Index]->DrawParts([&](const FMeshCopy::FPart& Part) { return IsSeen(Part, Place); });
	}
}

bool FCardScenePainter::IsSeen(const FMeshCopy::FPart& Part, const FAffine& Place) const
{
	const float Radius = Part.Radius * FMath::Max3(Place.Rows[0].Size(), Place.Rows[1].Size(), Place.Rows[2].Size());
	const FVector Offset = Place.TransformPosition(Part.Centre) - Frame->View.Location;
	const float Away = Offset | Axes[0];
	const auto IsBeside = [&](const FVector& Axis, float Scale)
	{ return FMath::Abs(Offset | Axis) * Scale - Away > Radius * FMath::Sqrt(Scale * Scale + 1.0f); };
	return Away > -Radius && !IsBeside(Axes[1], Zoom.X) && !IsBeside(Axes[2], Zoom.Y);
}

void FCardScenePainter::DrawPrints()
{
	glBlendFunc(GL_DST_COLOR, GL_ZERO);
	for (int32 Index = 0; Index < Frame->Items.Num(); ++Index)
	{
		for (const FScenePrintPicture& Print : Frame->Items[Index].Prints)
		{
			const FDrawTexture* Picture = FDrawTexture::Prepare(*Print.Picture);
			if (!Picture)
				continue;
			UseItem(Index, Tools->Prints);
			Picture->Use();
			Tools->Prints.Set("Ink", Print.Color.R, Print.Color.G, Print.Color.B);
			Copies[Index]->DrawPrint(Print.Print);
		}
	}
}

void FCardScenePainter::DrawParticles()
{
	if (Frame->Particles.IsEmpty())
		return;
	TArray<FNumbers> Dots;
	for (const FParticle& Particle : Frame->Particles)
	{
		Dots.Add(FNumbers(Particle.Location, Particle.Size * 0.5f));
		Dots.Add(FNumbers(Particle.Color, FMath::Clamp(Particle.Color.A, 0.0f, 1.0f)));
	}
	glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
	glBindVertexArray(Tools->DotLayout);
	Fill(Tools->Dots, GL_ARRAY_BUFFER, Dots.GetData(), Dots.Num() * static_cast<int64>(sizeof(FNumbers)));
	Tools->Particles.Use();
	Tools->Particles.Set("Right", Axes[1].X, Axes[1].Y, Axes[1].Z);
	Tools->Particles.Set("Up", Axes[2].X, Axes[2].Y, Axes[2].Z);
	glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, Frame->Particles.Num());
	++FGraphicsCard::GetEffort().DrawCalls;
}

FCardScenePainter::FSamples& FCardScenePainter::FindSamples(const FIntPoint& Size, int32 Count)
{
	// The screen's, and those of a few captures.
	constexpr int32 MostKept = 4;
	int32 Known = Samples.IndexOfByPredicate(
		[&](const TSharedPtr<FSamples>& Kept) { return Kept->Size == Size && Kept->Count == Count; });
	if (Known == INDEX_NONE)
	{
		if (Samples.Num() == MostKept)
			Samples.RemoveAt(0);
		Known = Samples.Add(MakeShared<FSamples>(Size, Count));
		if (!IsTargetComplete() || HasError())
			Fault = FString::Printf(TEXT("it has no room for a picture of %d by %d"), Size.X, Size.Y);
	}
	const TSharedPtr<FSamples> Found = Samples[Known];
	Samples.RemoveAt(Known);
	Samples.Add(Found);
	return *Found;
}

void FCardScenePainter::Develop(const FSamples& From, const FDrawTarget& Target, const FPictureMood& Mood)
{
	Target.Use();
	glBindVertexArray(Tools->Nothing);
	glBindTexture(GL_TEXTURE_2D_MULTISAMPLE, From.Colors);
	const bool bLens = Mood.Blur > 0.0f || Mood.Fringe > 0.0f;
	const FShader& Shader = bLens ? Tools->DevelopWithLens : Tools->Develop;
	Shader.Use();
	Shader.Set("SampleCount", From.Count);
	if (bLens)
		Shader.Set("Lens", BlurredShare * static_cast<float>(Target.Size.Y), Mood.Fringe, Mood.ClearShare);
	Shader.Set("Mood", FMath::Clamp(Mood.Desaturation, 0.0f, 1.0f), FMath::Clamp(Mood.Darkening, 0.0f, 1.0f),
		Mood.DarkeningThreshold);
	glDrawArrays(GL_TRIANGLES, 0, 3);
	++FGraphicsCard::GetEffort().DrawCalls;
}

void FCardScenePainter::BeginTiming()
{
	uint32 bAnswered = GL_FALSE;
	if (Tools->bTimerRuns)
		glGetQueryObjectuiv(Tools->Timer, GL_QUERY_RESULT_AVAILABLE, &bAnswered);
	if (bAnswered)
	{
		uint64_t Nanoseconds = 0;
		glGetQueryObjectui64v(Tools->Timer, GL_QUERY_RESULT, &Nanoseconds);
		Duration = static_cast<float>(static_cast<double>(Nanoseconds) * 1e-9);
		Tools->bTimerRuns = false;
	}
	if (!Tools->bTimerRuns)
		glBeginQuery(GL_TIME_ELAPSED, Tools->Timer);
}

void FCardScenePainter::EndTiming()
{
	if (!Tools->bTimerRuns)
		glEndQuery(GL_TIME_ELAPSED);
	Tools->bTimerRuns = true;
}
