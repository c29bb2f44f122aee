#include "Career/PG2CloudRenderer.h"

#include "Controls/ControlAssets.h"
#include "Controls/ParticleQuads.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/TextureRenderTarget2D.h"

namespace
{
/** The largest puffs stick out so far beyond their cloud. */
const FVector2D PuffReach(124.0f, 157.0f);

/** From the low corner to the high one, each direction by itself. */
FVector2D PickBetween(const FVector2D& Low, const FVector2D& High)
{
	return {FMath::FRandRange(Low.X, High.X), FMath::FRandRange(Low.Y, High.Y)};
}
}

void UPG2CloudRenderer::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	Scale = Size.X / 768.0f;
	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	if (GameInstance && GameInstance->GetIsLowEndDevice())
		return;
	bWantsTick = true;
	// Beside the clouds: what has children doesn't reach the edges of the window.
	CloudTextures.Add(UTWHUDImage::Create(NewParent, NAME_None, ControlAssets::FindImage(TEXT("IT_particle"))));
	CloudTextures.Last()->bVisible = false;
	Reset();
}

void UPG2CloudRenderer::Reset()
{
	if (CloudTextures.IsEmpty())
		return;
	PuffCount = 0;
	Generate(false, WantedPuffs);
	SecondsToPaint = 0.0f;
}

void UPG2CloudRenderer::Generate(bool bAtEdges, int32 Target)
{
	while (PuffCount < Target)
	{
		const float Base = FMath::FRandRange(150.0f, 300.0f);
		const FVector2D CloudSize = PickBetween({0.9f, 0.9f}, {1.1f, 1.5f}) * Base;
		const int32 Area = FMath::TruncToInt(CloudSize.X * CloudSize.Y * 0.00025f);
		AddCloud(
			Area, bAtEdges ? PickEdgePlace(CloudSize) : Size * PickBetween({-0.2f, -0.2f}, {1.2f, 1.2f}), CloudSize);
	}
}

FVector2D UPG2CloudRenderer::PickEdgePlace(const FVector2D& CloudSize)
{
	const FVector2D Inside = Size * PickBetween({-0.1f, -0.1f}, {1.1f, 1.1f});
	const FVector2D Outside = (CloudSize + PuffReach) * (0.5f * Scale);
	switch (++EdgeCounter % 4)
	{
	case 0:
		return {Inside.X, -Outside.Y};
	case 1:
		return {Inside.X, Size.Y + Outside.Y};
	case 2:
		return {-Outside.X, Inside.Y};
	default:
		return {Size.X + Outside.X, Inside.Y};
	}
}

void UPG2CloudRenderer::AddCloud(int32 Area, const FVector2D& Centre, FVector2D CloudSize)
{
	const bool bSparse = FMath::FRand() > 0.33f;
	if (bSparse)
		CloudSize *= 0.5f;
	// Even the smallest cloud has a puff, or there would never be enough of them.
	const int32 Wanted = FMath::Max(bSparse ? FMath::TruncToInt(FMath::Sqrt(static_cast<float>(Area))) : Area, 1);
	const FVector2D Velocity =
		Scale * (bSparse ? PickBetween({0.0f, 2.0f}, {2.0f, 7.0f}) : PickBetween({1.33f, 6.65f}, {5.0f, 18.75f}));
	const float Spread = bSparse ? 0.025f : 0.055f;

	for (int32 Count = FMath::Min(Wanted, MaxPuffs - PuffCount); Count > 0; --Count)
	{
		FPuff& Puff = Puffs[PuffCount++];
		const float Distance = 0.5f * FMath::FRand(), Angle = 2.0f * PI * FMath::FRand();
		Puff.Offset = CloudSize * FVector2D(FMath::Cos(Angle), FMath::Sin(Angle)) * (Distance * Scale);
		Puff.BaseSize = Puff.Size =
			PickBetween({0.9f, 0.8f}, {1.1f, 1.4f}) * (FMath::FRandRange(32.0f, 112.0f) * Scale);
		Puff.HalfExtent = CloudSize * Scale;
		Puff.Velocity = Velocity;
		Puff.Centre = Centre;
		Puff.TextureIndex = FMath::RandHelper(CloudTextures.Num());
		Puff.RotationSpeed = FMath::FRandRange(0.0075f, 0.02f) * 1.33f;
		Puff.Phase = FMath::FRand();
		Puff.Opacity = 0.01f + Spread * FMath::FRand();
		Puff.Age = 0.0f;
		Puff.Colour = FLinearColor::White.CopyWithNewOpacity(Puff.Opacity);
	}
}

bool UPG2CloudRenderer::IsGone(const FPuff& Puff) const
{
	const FVector2D Reach = (Puff.HalfExtent + PuffReach * Scale) * 0.5f;
	const FVector2D Low = Puff.Centre - Reach, High = Puff.Centre + Reach;
	return Low.X > Size.X || Low.Y > Size.Y || High.X < 0.0f || High.Y < 0.0f;
}

void UPG2CloudRenderer::Tick(float DeltaSeconds)
{
	for (int32 Index = PuffCount - 1; Index >= 0; --Index)
	{
		FPuff& Puff = Puffs[Index];
		const float Breath = 0.15f * FMath::Sin(Puff.Age * PI * 0.0625f);
		Puff.Centre += Puff.Velocity * DeltaSeconds + ScrollShift;
		Puff.Phase += Puff.RotationSpeed * DeltaSeconds;
		Puff.Size = Puff.BaseSize * (1.0f + Breath);
		Puff.Colour = {0.719f, 0.819f, 1.0f, Puff.Opacity * (1.0f + Breath)};
		Puff.Age += DeltaSeconds;
		if (IsGone(Puff))
			Puff = Puffs[--PuffCount];
	}
	Generate(true, WantedPuffs);
	SecondsToPaint -= DeltaSeconds;
}

void UPG2CloudRenderer::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	DrawnCount = 0;
	FParticleQuads Quads;
	for (int32 Index = 0; Index < PuffCount; ++Index)
	{
		const FPuff& Puff = Puffs[Index];
		const FVector2D Place = Puff.Centre + Puff.Offset;
		// Turned by half a quarter, a corner is furthest out.
		const float Reach = 0.5f * Puff.Size.Size();
		if (Place.X + Reach < 0.0f || Place.Y + Reach < 0.0f || Place.X - Reach > Size.X || Place.Y - Reach > Size.Y)
			continue;
		Quads.Add(*CloudTextures[Puff.TextureIndex], Place, Puff.Size, 2.0f * PI * Puff.Phase,
			Puff.Colour.CopyWithNewOpacity(Puff.Colour.A * DrawAlpha));
		++DrawnCount;
	}
	if (DrawnCount == 0)
		return;
	// Soft as they are, nobody sees them move from one frame to the next unless the whole map does.
	const bool bAtRest = ScrollShift == FVector2D() && DrawAlpha == 1.0f;
	if (!bAtRest || SecondsToPaint <= 0.0f)
	{
		constexpr float SecondsAtRest = 1.0f / 15.0f;
		PaintSmall(Drawer, Quads);
		SecondsToPaint = SecondsAtRest;
	}
	const FVector2D Pixels(SmallPicture->GetSurfaceWidth(), SmallPicture->GetSurfaceHeight());
	Drawer.DrawImage(SmallPicture, DrawPosition, Size, FVector2D(), Pixels, FVector2D(), FLinearColor::White);
}

void UPG2CloudRenderer::PaintSmall(UTWDraw& Drawer, FParticleQuads& Quads)
{
	constexpr float Shrinking = 4.0f;
	const FIntPoint Pixels(FMath::CeilToInt(Size.X / Shrinking), FMath::CeilToInt(Size.Y / Shrinking));
	if (!SmallPicture || !(SmallPicture->GetSize() == Pixels))
	{
		SmallPicture = NewObject<UTextureRenderTarget2D>(this);
		SmallPicture->InitAutoFormat(Pixels.X, Pixels.Y);
		SmallCanvas = NewObject<UCanvas>(this);
	}
	FDrawList Content;
	SmallCanvas->Draw(Content, Pixels,
		[&](UCanvas* Canvas)
		{
			Drawer.DrawInto(Canvas,
				[&](UTWDraw& Small)
				{
					Small.PushTransform(FTransform2D::Scale({1.0f / Shrinking, 1.0f / Shrinking}));
					Quads.Draw(Small);
					Small.PopTransform();
				});
		});
	SmallPicture->Resource->SetContent(MoveTemp(Content));
}
