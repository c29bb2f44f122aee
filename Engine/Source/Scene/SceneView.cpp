#include "Scene/SceneView.h"

#include "Core/Clock.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "Scene/SceneGathering.h"
#include "Scene/ScenePainter.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/EngineUtils.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/SceneCapture2D.h"
#include "World/World.h"

void FSceneView::Draw(FTriangleCanvas& Canvas, const UWorld& World, const FMinimalViewInfo& View)
{
	if (!HasScene(World))
	{
		Target = nullptr;
		Painted = nullptr;
		return;
	}
	const FIntPoint Size = Canvas.GetSize();
	const FIntPoint Wanted = FScenePainter::Get().GetPictureSize(Size, Pace->GetEconomy());
	if (!Target || !(Target->GetSize() == Wanted))
	{
		Target = FTextureResource::MakeTarget(TEXT("Scene"), Wanted);
		Painted = MakeShared<FPainted>();
	}
	Paint(World, View);
	Canvas.DrawTile(Target, FVector2D(), FVector2D(static_cast<float>(Size.X), static_cast<float>(Size.Y)), FVector2D(),
		FVector2D::UnitVector, FLinearColor::White, SE_BLEND_Opaque);
}

float FSceneView::WidenFOV(float FOV, const FIntPoint& Screen)
{
	const float HalfWidth = FMath::Tan(FMath::DegreesToRadians(FOV * 0.5f)) * GetWidening(Screen);
	return 2.0f * FMath::RadiansToDegrees(FMath::Atan(HalfWidth));
}

float FSceneView::GetWidening(const FIntPoint& Screen)
{
	constexpr float UsualShape = 4.0f / 3.0f;
	const float Shape = static_cast<float>(Screen.X) / static_cast<float>(FMath::Max(Screen.Y, 1));
	return FMath::Max(Shape / UsualShape, 1.0f);
}

void FSceneView::DrawCaptures(const UWorld& World)
{
	for (const AActor* Actor : World.GetActors())
	{
		const USceneCaptureComponent2D* Component = Actor->FindComponentByClass<USceneCaptureComponent2D>();
		if (Component && Component->bCaptureEveryFrame)
			Capture(*Component);
	}
}

void FSceneView::Capture(const USceneCaptureComponent2D& Capture)
{
	const UWorld* World = Capture.GetWorld();
	if (!World || !Capture.TextureTarget || !Capture.TextureTarget->Resource)
		return;
	const FMinimalViewInfo View{Capture.GetComponentLocation(), Capture.GetComponentRotation(), Capture.FOVAngle};
	const TSharedPtr<FSceneFrame> Frame = MakeShared<FSceneFrame>(GatherScene(*World, View, &Capture));
	Frame->Background = FColor::Transparent;
	Capture.TextureTarget->Resource->SetPainter(
		[Frame](FDrawTexture& Texture) { FScenePainter::Get().Draw(*Frame, Texture); });
}

bool FSceneView::IsAlike(const FPainted& Painted, const FPainted& Wanted, int32 Width)
{
	// Who only breathes takes two or three frames for the next pixel. Pictures of a play are taken too seldom to gain
	// by that, and are the same on every machine.
	const float MostPixels = FClock::IsStopped() ? 0.0f : 1.0f;
	return Painted.Mood == Wanted.Mood && Painted.Economy == Wanted.Economy && Painted.Generation == Wanted.Generation
		&& Wanted.Frame.LooksLike(Painted.Frame, Width, MostPixels);
}

void FSceneView::Paint(const UWorld& World, const FMinimalViewInfo& View)
{
	Target->SetPainter(
		[Level = TWeakObjectPtr<const UWorld>(&World), View, Pace = Pace, Painted = Painted](FDrawTexture& Texture)
		{
			if (!Level.IsValid())
				return;
			const APlayerController* Player = Level->GetFirstPlayerController();
			FPainted Wanted{GatherScene(*Level.Get(), View), {}, Pace->GetEconomy(), FGraphicsCard::GetGeneration()};
			if (Player && Player->PlayerCameraManager)
				Wanted.Mood = FPictureMood::Read(Player->PlayerCameraManager->GetViewTarget());
			if (IsAlike(*Painted, Wanted, Texture.GetSize().X))
				return;
			*Painted = MoveTemp(Wanted);
			FScenePainter& Painter = FScenePainter::Get();
			Painter.Draw(Painted->Frame, Texture, Painted->Mood, Painted->Economy);
			// Pictures of a play are the same on every machine.
			if (!FClock::IsStopped())
				Pace->Add(Painter.GetDuration());
		});
}
