#include "UI/Canvas/TextureRenderTarget2D.h"

#include "Platform/DrawList.h"

void UTextureRenderTarget2D::InitAutoFormat(int32 SizeX, int32 SizeY)
{
	Resource = FTextureResource::MakeTarget(GetName(), {FMath::Max(SizeX, 1), FMath::Max(SizeY, 1)});
}

void UTextureRenderTarget2D::UpdateResourceImmediate(bool bClear)
{
	if (bClear && Resource)
		Resource->SetContent({});
}
