#pragma once

#include "HUD/TWHUDImage.h"
#include "TWHUDMaterialImage.generated.h"

class UMaterialInstanceDynamic;
class UMaterialInterface;
class UTexture;

/** A picture drawn with a material. Without the material, the picture is drawn plainly. */
UCLASS()
class UTWHUDMaterialImage : public UTWHUDImage
{
	GENERATED_BODY()

public:
	static UTWHUDMaterialImage* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 MaterialIndex,
		int32 ImageIndex = INDEX_NONE, bool bUseImageSize = false,
		EHudObjectAdjustPosition AdjustPosition = EHOAP_DONT_ADJUST)
	{
		return Make<UTWHUDMaterialImage>(Parent, LayoutName, MaterialIndex, ImageIndex, bUseImageSize, AdjustPosition);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 MaterialIndex, int32 ImageIndex = INDEX_NONE,
		bool bUseImageSize = false, EHudObjectAdjustPosition AdjustPosition = EHOAP_DONT_ADJUST);

	/** By its number in the HUD's assets; -1 for none. */
	void SetMaterialIndex(int32 Index);
	/** A material takes the place of this one, a texture becomes its picture, once it is loaded. */
	void SetMaterialTexture(const FString& Path);

	// Values last, whichever material there is or will be.

	void SetScalarParameter(const FName& ParameterName, float Value);
	void SetVectorParameter(const FName& ParameterName, const FLinearColor& Value);
	void ClearParameters();

	virtual void Tick(float DeltaSeconds) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
	virtual void LoadResources(bool bImmediate) override;
	virtual void ReleaseResources() override;

protected:
	/** Loads it first, if need be. Null without a material. */
	UMaterialInstanceDynamic* GetMaterialToDraw();
	virtual UTexture* GetMaterialPicture();
	bool HasMaterialIndex() const { return MaterialIndex > 0; }

private:
	UPROPERTY()
	UMaterialInstanceDynamic* MaterialToDraw;
	int32 MaterialIndex = INDEX_NONE;
	FName TextureParamName;
	TMap<FName, float> ScalarParameters;
	TMap<FName, FLinearColor> VectorParameters;
	/** Of a material or texture that doesn't come from the HUD's assets. */
	FString MaterialTexturePath;
	float Time = 0.0f;

	void SetMaterial(UMaterialInterface* Material);
	void OnMaterialTextureLoaded(FString Path);
	/** The material shows the part of the texture that the picture is on. */
	void UpdatePicture();
};
