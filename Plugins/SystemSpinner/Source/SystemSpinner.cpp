#include "SystemSpinner.h"

#include "Core/Clock.h"
#include "UI/Canvas/Canvas.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

IMPLEMENT_MODULE(FSystemSpinner, SystemSpinner);

namespace
{
constexpr int32 SmallSize = 20;
constexpr int32 Spokes = 12;
constexpr double TurnsPerSecond = 1.0;

UGameViewportClient* GetViewport()
{
	return GEngine ? GEngine->GameViewport : nullptr;
}

FVector2D GetViewSize()
{
	FVector2D View;
	if (GetViewport())
		GetViewport()->GetViewportSize(View);
	return View;
}
}

FSystemSpinner& FSystemSpinner::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FSystemSpinner>(TEXT("SystemSpinner"));
}

void FSystemSpinner::StartupModule()
{
	const FVector2D View = GetViewSize();
	PosX = DefaultPosX = static_cast<int32>(View.X / 2.0f);
	PosY = DefaultPosY = static_cast<int32>(View.Y / 2.0f);
	Size = DefaultSize = SmallSize;
}

void FSystemSpinner::Show()
{
	if (bVisible)
		return;
	bVisible = true;
	ShownPosition = FVector2D(static_cast<float>(PosX), static_cast<float>(PosY));
	// The window may have another size by now.
	if (PosX == DefaultPosX && PosY == DefaultPosY)
		ShownPosition = GetViewSize() * 0.5f;
	ShownSize = static_cast<float>(Size);
	if (GetViewport())
		DrawHandle = GetViewport()->OnDrawn.AddRaw(this, &FSystemSpinner::Draw);
}

void FSystemSpinner::Hide()
{
	bVisible = false;
	if (GetViewport())
		GetViewport()->OnDrawn.Remove(DrawHandle);
}

void FSystemSpinner::Draw(UCanvas* Canvas)
{
	const double Turns = FPlatformTime::Seconds() * TurnsPerSecond;
	const int32 Brightest = static_cast<int32>((Turns - std::floor(Turns)) * Spokes);
	for (int32 Spoke = 0; Spoke < Spokes; ++Spoke)
	{
		const float Angle = 2.0f * PI * static_cast<float>(Spoke) / Spokes;
		const FVector2D Direction(FMath::Sin(Angle), -FMath::Cos(Angle));
		const int32 Age = (Brightest - Spoke + Spokes) % Spokes;
		Canvas->K2_DrawLine(ShownPosition + Direction * (ShownSize * 0.25f),
			ShownPosition + Direction * (ShownSize * 0.5f), ShownSize * 0.08f,
			FLinearColor(1.0f, 1.0f, 1.0f, 1.0f - 0.8f * static_cast<float>(Age) / Spokes));
	}
}
