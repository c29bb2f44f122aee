#include "Scene/SceneView.h"

#include "Scene/SceneGathering.h"
#include "Scene/SceneRenderer.h"
#include "UI/Canvas/RenderCanvas.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/EngineUtils.h"
#include "World/SceneCapture2D.h"
#include "World/World.h"

void FSceneView::Draw(FCanvas& Canvas, const UWorld& World, const FMinimalViewInfo& View)
{
	if (!HasScene(World))
	{
		Target = nullptr;
		return;
	}
	const FIntPoint Size = Canvas.GetSize();
	if (!Target || !(Target->GetSize() == Size))
		Target = FTextureResource::MakeTarget(TEXT("Scene"), Size);
	Paint(*Target, World, View, false);
	Canvas.DrawTile(Target, FVector2D(), FVector2D(static_cast<float>(Size.X), static_cast<float>(Size.Y)), FVector2D(),
		FVector2D::UnitVector, FLinearColor::White, SE_BLEND_Opaque);
}

void FSceneView::DrawCaptures(const UWorld& World)
{
	for (const AActor* Actor : World.GetActors())
	{
		const USceneCaptureComponent2D* Capture = Actor->FindComponentByClass<USceneCaptureComponent2D>();
		if (!Capture || !Capture->bCaptureEveryFrame || !Capture->TextureTarget || !Capture->TextureTarget->Resource)
			continue;
		const FMinimalViewInfo View{
			Capture->GetComponentLocation(), Capture->GetComponentRotation(), Capture->FOVAngle};
		Paint(*Capture->TextureTarget->Resource, World, View, true);
	}
}

void FSceneView::Paint(FTextureResource& Target, const UWorld& World, const FMinimalViewInfo& View, bool bTransparent)
{
	Target.SetPainter(
		[Level = TWeakObjectPtr<const UWorld>(&World), View, bTransparent](FPicture& Picture)
		{
			if (!Level.IsValid())
				return;
			static FSceneRenderer& Renderer = *new FSceneRenderer;
			FSceneFrame Frame = GatherScene(*Level.Get(), View);
			if (bTransparent)
				Frame.Background = FColor::Transparent;
			Renderer.Draw(Frame, Picture);
		});
}
