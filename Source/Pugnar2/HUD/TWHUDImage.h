#pragma once

#include "HUD/TWHUDAssetData.h"
#include "HUD/TWHUDObject.h"
#include "TWHUDImage.generated.h"

class UTexture2D;

/** A picture from an atlas, or any other texture. */
UCLASS()
class UTWHUDImage : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Without a picture it shows that of its area; without an area it is as large as its picture. */
	static UTWHUDImage* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 ImageIndex = INDEX_NONE,
		EHudObjectAdjustPosition AdjustPosition = EHOAP_DONT_ADJUST)
	{
		return Make<UTWHUDImage>(Parent, LayoutName, ImageIndex, AdjustPosition);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 ImageIndex = INDEX_NONE,
		EHudObjectAdjustPosition AdjustPosition = EHOAP_DONT_ADJUST);

	FLinearColor Color = FLinearColor::White;
	/** An `ESimpleElementBlendMode`. */
	uint8 BlendMode = 2;
	bool bFlipX = false;
	bool bFlipY = false;
	/** A black copy below, two pixels away. */
	bool bShadow = false;

	void SetColor(const FLinearColor& NewColor) { Color = NewColor; }
	/** How large the picture is drawn, about the middle of the object. Without Y it is the same in both directions. */
	void SetImageScale(float X, float Y = 0.0f) { ImageScale = {X, Y == 0.0f ? X : Y}; }

	/** Takes a picture by its number in the HUD's assets; does nothing for an unknown one. */
	void SetImageIndex(int32 Index, bool bUseImageSize = false, bool bFitKeepAspect = false);
	/** The part is in texels. */
	void SetTexture(
		UTexture2D* Texture, bool bUseTextureSize, bool bFitKeepAspect, const FVector2D& UV, const FVector2D& UVSize);
	/** Loads a texture that isn't an atlas. An atlas item tells which part of it to show. */
	void SetTextureFromPath(const FString& Path, int32 ImageIndex);
	/** What that path leads to. */
	virtual void SetTextureFromObject(UTexture2D* Texture);
	/** Shown while a texture is loaded from its path. */
	void SetLoadingIndicator(UTWHUDObject* Indicator) { LoadingIndicator = Indicator; }

	int32 GetImageIndex() const { return Image.ImageId; }
	bool HasTexture() const { return Image.TextureRef != nullptr; }
	/** Loads it first, if need be. */
	UTexture2D* GetTexture();

	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
	virtual void LoadResources(bool bImmediate) override;
	virtual void ReleaseResources() override;
	virtual void ResolveContent() override;
	virtual bool IsContentPending() const override { return bContentPending; }

	/** The part of the texture, in texels. */
	FVector2D SourceUV;
	FVector2D SourceSize;

protected:
	/** Everything but the picture that the creator asked for. */
	void InitFromLayout(UTWHUDObject* NewParent, const FName& LayoutName);
	void Adjust(EHudObjectAdjustPosition AdjustPosition);
	/** Null for anything that isn't on an atlas. */
	const FImageData* GetAtlasItem() const;

	FVector2D ImageScale{1.0f, 1.0f};

private:
	UPROPERTY()
	FImageRef Image;
	/** Empty for atlas items. */
	UPROPERTY()
	FString TexturePath;
	UPROPERTY()
	UTWHUDObject* LoadingIndicator;
	/** Not from an atlas. */
	bool bFreeTexture = false;
	bool bContentPending = false;

	void TakeSize(const FVector2D& NaturalSize, float Scale, bool bUseNaturalSize, bool bFitKeepAspect);
	/** Nobody waits for it any more. */
	void ForgetPath();
	void OnPathLoaded(FString Path);
	void SetLoading(bool bLoading);
};
