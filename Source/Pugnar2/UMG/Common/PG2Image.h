#pragma once

#include "UI/Widgets/Image.h"
#include "PG2Image.generated.h"

/** A picture from the HUD's atlases, by its name there. */
UCLASS()
class UPG2Image : public UImage
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	FString TWImageAtlasName;
	/** Draws the picture with a material: the one below, or else the atlases' own. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool bConvertToSRGB = false;
	/** The widget would like to be as large as the picture. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool bOverrideSize = true;
	/**
	 * How the picture lies in the widget: ScaleToFit shows all of it, ScaleToFill cuts off what hangs over, both
	 * without pressing it. One with a material always fills the widget.
	 */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	EStretch::Type Stretch = EStretch::Fill;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	UMaterialInterface* CustomMaterialToUseWithTWImageAtlas;

	/** Counts once the atlas is applied. */
	void SetTWImageAtlasName(const FString& Name) { TWImageAtlasName = Name; }
	/** Does nothing while the name is the same, unless forced. */
	void ApplyTWImageAtlas(bool bForce = false);
	/** Both at once. */
	void ShowAtlasItem(const FString& Name);

	// These do nothing without a material.

	UFUNCTION(BlueprintCallable)
	void SetCustomMaterialTextureAtRuntime(FName InParameterName, UTexture2D* InTexture);
	UFUNCTION(BlueprintCallable)
	void SetCustomMaterialScalarAtRuntime(FName InParameterName, float InScalar);
	UFUNCTION(BlueprintCallable)
	void SetCustomMaterialVector4AtRuntime(FName InParameterName, FLinearColor InVector4);

protected:
	virtual void RebuildWidget() override;
	virtual void Paint(FWidgetPainter& Painter) const override;

private:
	FString AppliedName;
};
