#include "UI/Canvas/Texture2D.h"

#include "Object/NewObject.h"

UTexture2D* UTexture2D::CreateTransient(int32 SizeX, int32 SizeY)
{
	return SizeX > 0 && SizeY > 0 ? CreateTransient(FPicture({SizeX, SizeY})) : nullptr;
}

UTexture2D* UTexture2D::CreateTransient(FPicture Picture)
{
	if (Picture.IsEmpty())
		return nullptr;
	UTexture2D* Texture = NewObject<UTexture2D>();
	Texture->Resource = FTextureResource::FromPicture(Texture->GetName(), MoveTemp(Picture));
	return Texture;
}

void UTexture2D::SetPixels(const FPicture& Picture)
{
	if (Resource)
		Resource->Update({}, Picture);
}
