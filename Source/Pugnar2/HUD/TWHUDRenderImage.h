#pragma once

#include "HUD/TWHUDMaterialImage.h"
#include "TWHUDRenderImage.generated.h"

class ASceneCapture2D;
class UTextureRenderTarget2D;

/** What a capture actor of the level sees, live, with or without a material. */
UCLASS()
class UTWHUDRenderImage : public UTWHUDMaterialImage
{
	GENERATED_BODY()

public:
	/** The actor is known by its tag. The size is that of the picture, in pixels. */
	static UTWHUDRenderImage* Create(UTWHUDObject* Parent, const FName& LayoutName, const FName& NewCaptureActorName,
		const FVector2D& NewTargetSize, int32 MaterialIndex = INDEX_NONE)
	{
		return Make<UTWHUDRenderImage>(Parent, LayoutName, NewCaptureActorName, NewTargetSize, MaterialIndex);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FName& NewCaptureActorName,
		const FVector2D& NewTargetSize, int32 MaterialIndex = INDEX_NONE);

	/** Into which the actor's picture goes. */
	virtual void SetCaptureTarget(UTextureRenderTarget2D* Target);
	virtual void BindCapture();
	virtual void StartCapture() { SetCapturing(true); }
	virtual void StopCapture() { SetCapturing(false); }

	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
	virtual void LoadResources(bool bImmediate) override;
	virtual void ReleaseResources() override;

protected:
	virtual UTexture* GetMaterialPicture() override;

private:
	/** Null until it was found. */
	UPROPERTY()
	ASceneCapture2D* SceneCaptureActor;
	UPROPERTY()
	UTextureRenderTarget2D* RenderTexture;
	FName CaptureActorName;
	FVector2D TargetSize;

	void SetCapturing(bool bCapturing);
};
