#include "Controls/PG2SnowEffect.h"

#include "Controls/ControlAssets.h"
#include "Controls/ParticleQuads.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"

void UPG2SnowEffect::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	if (GameInstance && GameInstance->GetIsLowEndDevice())
		return;
	SetSize(Owner->GetScreenSize());
	bWantsTick = true;
	// A blurred one for the small flakes, the rest for the large ones.
	for (const TCHAR* Item : {TEXT("IT_holliday_snowflake_blur_2"), TEXT("IT_holliday_snowflake_blur_3"),
			 TEXT("IT_holliday_snowflake_blur_4"), TEXT("IT_holliday_snowflake_blur_5")})
	{
		Images.Add(UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(Item)));
		Images.Last()->bVisible = false;
	}
}

void UPG2SnowEffect::Tick(float DeltaSeconds)
{
	// Small flakes sway more.
	const float LargestFlake = 0.033f * Size.Y;
	for (int32 Index = Flakes.Num() - 1; Index >= 0; --Index)
	{
		FFlake& Flake = Flakes[Index];
		const float Lightness = 0.5f + 0.5f * (1.0f - Flake.Size / LargestFlake);
		Flake.Place = Flake.Start + Flake.Speed * Flake.Age;
		Flake.Place.X += FMath::Sin(Flake.Age * PI * Lightness * 0.5f) * Size.Y / 768.0f * Lightness * 12.0f;
		Flake.Age += DeltaSeconds;
		// Turned on its corner, it reaches that far up.
		constexpr float HalfDiagonal = 0.5f * 1.414f;
		if (Flake.Place.Y - HalfDiagonal * Flake.Size > Size.Y)
			Flakes.RemoveAtSwap(Index);
	}

	TimeToSpawn -= DeltaSeconds;
	if (TimeToSpawn < 0.0f)
	{
		TimeToSpawn = 0.17f;
		AddFlakes();
	}
}

void UPG2SnowEffect::AddFlakes()
{
	for (const bool bLarge : {false, false, false, true, true})
	{
		if (Flakes.Num() < MaxFlakes)
			AddFlake(bLarge);
	}
}

void UPG2SnowEffect::AddFlake(bool bLarge)
{
	FFlake& Flake = Flakes.AddDefaulted_GetRef();
	Flake.Start = {Size.X * FMath::FRand(), 0.0f};
	Flake.Speed = {FMath::FRandRange(-3.0f, 12.0f), FMath::FRandRange(45.0f, 55.0f)};
	Flake.Speed *= (bLarge ? 1.5f : 1.0f) * Size.Y / 768.0f;
	Flake.Size = 0.033f * Size.Y * (bLarge ? FMath::FRandRange(0.6f, 0.75f) : FMath::FRandRange(0.5f, 0.6f));
	Flake.Image = bLarge ? FMath::RandRange(1, 3) : 0;
	Flake.Spin = FMath::FRandRange(-0.1f, 0.1f);
	Flake.Opacity = bLarge ? FMath::FRandRange(0.45f, 0.55f) : FMath::FRandRange(0.25f, 0.33f);
	Flake.Place = Flake.Start;
}

void UPG2SnowEffect::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	FParticleQuads Quads;
	for (const FFlake& Flake : Flakes)
		Quads.Add(*Images[Flake.Image], DrawPosition + Flake.Place, FVector2D(Flake.Size),
			2.0f * PI * Flake.Spin * Flake.Age, FLinearColor::White.CopyWithNewOpacity(Flake.Opacity * DrawAlpha));
	Quads.Draw(Drawer);
}
