#include "HUD/TWHUDRenderImage.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/EngineUtils.h"
#include "World/SceneCapture2D.h"

void UTWHUDRenderImage::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FName& NewCaptureActorName,
	const FVector2D& NewTargetSize, int32 MaterialIndex)
{
	Super::Init(NewParent, LayoutName, MaterialIndex);
	CaptureActorName = NewCaptureActorName;
	TargetSize = NewTargetSize;
	SourceUV = FVector2D();
	SourceSize = TargetSize;
	LoadResources(true);
}

void UTWHUDRenderImage::LoadResources(bool bImmediate)
{
	Super::LoadResources(bImmediate);
	RenderTexture = NewObject<UTextureRenderTarget2D>();
	RenderTexture->InitAutoFormat(FMath::TruncToInt(TargetSize.X), FMath::TruncToInt(TargetSize.Y));
	BindCapture();
}

void UTWHUDRenderImage::ReleaseResources()
{
	Super::ReleaseResources();
	StopCapture();
}

void UTWHUDRenderImage::BindCapture()
{
	for (TActorIterator<ASceneCapture2D> It(Owner->GetWorld()); It && !SceneCaptureActor; ++It)
	{
		if (It->ActorHasTag(CaptureActorName))
			SceneCaptureActor = *It;
	}
	SetCaptureTarget(RenderTexture);
	StartCapture();
}

void UTWHUDRenderImage::SetCaptureTarget(UTextureRenderTarget2D* Target)
{
	if (IsValid(SceneCaptureActor))
		SceneCaptureActor->CaptureComponent2D->TextureTarget = Target;
}

void UTWHUDRenderImage::SetCapturing(bool bCapturing)
{
	if (IsValid(SceneCaptureActor))
		SceneCaptureActor->CaptureComponent2D->bCaptureEveryFrame = bCapturing;
}

UTexture* UTWHUDRenderImage::GetMaterialPicture()
{
	return RenderTexture;
}

void UTWHUDRenderImage::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	if (HasMaterialIndex())
		return Super::Draw(Drawer, DrawPosition, DrawAlpha);
	Drawer.DrawImage(RenderTexture, DrawPosition, Size, SourceUV, SourceSize, FVector2D(),
		FLinearColor::White.CopyWithNewOpacity(DrawAlpha));
}
