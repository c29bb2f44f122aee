#pragma once

#include "Object/DelegateMacros.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "CanvasRenderTarget2D.generated.h"

class UCanvas;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_ThreeParams(
	FOnCanvasRenderTargetUpdate, UCanvas*, Canvas, int32, Width, int32, Height);

/** A target that asks for its content whenever it is updated. */
UCLASS()
class UCanvasRenderTarget2D : public UTextureRenderTarget2D
{
	GENERATED_BODY()

public:
	static UCanvasRenderTarget2D* CreateCanvasRenderTarget2D(UObject* WorldContextObject, int32 Width, int32 Height);

	UPROPERTY()
	FOnCanvasRenderTargetUpdate OnCanvasRenderTargetUpdate;

	/** Clears it and lets the listeners draw. Works at any time, not only in the draw step. */
	void UpdateResource();
};
