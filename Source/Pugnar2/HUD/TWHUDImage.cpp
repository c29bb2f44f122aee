#include "HUD/TWHUDImage.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "Object/AssetLoading.h"
#include "UI/Canvas/Texture2D.h"

void UTWHUDImage::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, int32 ImageIndex, EHudObjectAdjustPosition AdjustPosition)
{
	InitFromLayout(NewParent, LayoutName);
	if (ImageIndex >= 0)
		SetImageIndex(ImageIndex, LayoutName.IsNone());
	Adjust(AdjustPosition);
}

void UTWHUDImage::InitFromLayout(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	if (Layout.ImageId != 0)
		SetImageIndex(Layout.ImageId);
	bFlipX |= Layout.bFlipX;
	bFlipY |= Layout.bFlipY;
}

void UTWHUDImage::Adjust(EHudObjectAdjustPosition AdjustPosition)
{
	if (AdjustPosition == EHOAP_LEFT)
		AnchorLeftToParentLayout();
	if (AdjustPosition == EHOAP_RIGHT)
		AnchorRightToParentLayout();
}

const FImageData* UTWHUDImage::GetAtlasItem() const
{
	const bool bOnAtlas = !bFreeTexture && Image.ImageId > 0 && Owner && Owner->Images;
	return bOnAtlas ? &Owner->Images->ImagesData[Image.ImageId] : nullptr;
}

void UTWHUDImage::SetImageIndex(int32 Index, bool bUseImageSize, bool bFitKeepAspect)
{
	if (!Owner || !Owner->Images || !Owner->Images->ImagesData.IsValidIndex(Index))
		return;
	bFreeTexture = false;
	ForgetPath();
	Image = {Index, nullptr};
	const FImageData& Item = Owner->Images->ImagesData[Index];
	SourceUV = Item.GetUV();
	SourceSize = Item.GetUVSize();
	TakeSize(Item.GetSize(), Owner->UIScale, bUseImageSize, bFitKeepAspect);
}

void UTWHUDImage::SetTexture(
	UTexture2D* Texture, bool bUseTextureSize, bool bFitKeepAspect, const FVector2D& UV, const FVector2D& UVSize)
{
	bFreeTexture = true;
	ForgetPath();
	Image = {INDEX_NONE, Texture};
	SourceUV = UV;
	SourceSize = UVSize;
	TakeSize(UVSize, 1.0f, bUseTextureSize, bFitKeepAspect);
}

void UTWHUDImage::TakeSize(const FVector2D& NaturalSize, float Scale, bool bUseNaturalSize, bool bFitKeepAspect)
{
	if (bFitKeepAspect && NaturalSize.X > 0.0f && NaturalSize.Y > 0.0f)
	{
		// In the middle of the old place.
		const FVector2D Old = Size;
		SetSize(NaturalSize * (Old / NaturalSize).GetMin());
		SetPosition(Position + (Old - Size) / 2.0f);
	}
	else if (bUseNaturalSize)
		SetSize(NaturalSize * Scale);
}

void UTWHUDImage::SetTextureFromPath(const FString& Path, int32 ImageIndex)
{
	if (!Owner || !Owner->Images || !Owner->Images->ImagesData.IsValidIndex(ImageIndex))
		return;
	bFreeTexture = true;
	TexturePath = Path;
	Image = {ImageIndex, nullptr};
	const FImageData& Item = Owner->Images->ImagesData[ImageIndex];
	SourceUV = Item.GetUV() / Owner->PathTextureScale;
	SourceSize = Item.GetUVSize() / Owner->PathTextureScale;
	LoadResources(false);
}

void UTWHUDImage::SetTextureFromObject(UTexture2D* Texture)
{
	Image.TextureRef = Texture;
	SetLoading(false);
}

void UTWHUDImage::SetLoading(bool bLoading)
{
	bContentPending = bLoading;
	if (LoadingIndicator)
		LoadingIndicator->SetActive(bLoading);
}

void UTWHUDImage::ForgetPath()
{
	if (!TexturePath.IsEmpty())
		SetLoading(false);
	TexturePath.Empty();
}

void UTWHUDImage::OnPathLoaded(FString Path)
{
	// Meanwhile it may have become another picture.
	if (Path.Equals(TexturePath))
		SetTextureFromObject(Cast<UTexture2D>(FSoftObjectPath(Path).ResolveObject()));
}

void UTWHUDImage::LoadResources(bool bImmediate)
{
	if (HasTexture())
		return;
	if (!TexturePath.IsEmpty())
	{
		SetLoading(true);
		FStreamableManager().RequestAsyncLoad(
			TexturePath, FStreamableDelegate::CreateUObject(this, &UTWHUDImage::OnPathLoaded, TexturePath));
	}
	else if (bImmediate)
		GetTexture();
	else if (const FImageData* Item = GetAtlasItem())
	{
		bContentPending = true;
		Owner->Images->RequestAsyncImageForObject(this, Item->AssetRef);
	}
}

void UTWHUDImage::ReleaseResources()
{
	if (GetAtlasItem())
		Image.TextureRef = nullptr;
}

void UTWHUDImage::ResolveContent()
{
	bContentPending = false;
	GetTexture();
}

UTexture2D* UTWHUDImage::GetTexture()
{
	if (!HasTexture() && !bContentPending && GetAtlasItem())
		Image.TextureRef = Owner->Images->GetTexture(Image.ImageId);
	return Image.TextureRef;
}

void UTWHUDImage::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const FVector2D Centre = DrawPosition + Size / 2.0f;
	UTexture2D* Texture = GetTexture();
	if (!Texture && GetAtlasItem() && !IsContentPending())
		Drawer.DrawMissing(GetAtlasItem()->ItemName, DrawPosition, Size, DrawAlpha);
	if (!Texture)
		return;
	const auto DrawCopy = [&](const FVector2D& Offset, const FLinearColor& CopyColor)
	{
		Drawer.DrawImage(Texture, Centre + Offset, Size * ImageScale, SourceUV, SourceSize, {0.5f, 0.5f},
			CopyColor.CopyWithNewOpacity(Color.A * DrawAlpha), {bFlipX, bFlipY, BlendMode});
	};
	if (bShadow)
		DrawCopy({2.0f, 2.0f}, FLinearColor::Black);
	DrawCopy(FVector2D(), Color);
}
