#pragma once

#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/Widget.h"
#include "Image.generated.h"

class UMaterialInstanceDynamic;
class UMaterialInterface;
class UTexture2D;

/** A picture, a material or an area of one colour. */
UCLASS()
class UImage : public UWidget
{
	GENERATED_BODY()

public:
	UImage() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY()
	FSlateBrush Brush;
	UPROPERTY()
	FLinearColor ColorAndOpacity = FLinearColor::White;

	/** Shown without its colours, as what isn't to be had yet. */
	bool bGrey = false;

	UFUNCTION()
	void SetColorAndOpacity(FLinearColor InColorAndOpacity) { ColorAndOpacity = InColorAndOpacity; }
	virtual void SetTint(const FLinearColor& Color) override { ColorAndOpacity = Color; }
	UFUNCTION()
	void SetOpacity(float InOpacity) { ColorAndOpacity.A = InOpacity; }
	UFUNCTION()
	void SetBrush(const FSlateBrush& InBrush);
	/** Null leaves a plain white area. The widget takes the size of the texture if it shall match. */
	UFUNCTION()
	void SetBrushFromTexture(UTexture2D* Texture, bool bMatchSize = false);
	UFUNCTION()
	void SetBrushFromMaterial(UMaterialInterface* Material);
	UFUNCTION()
	void SetBrushResourceObject(UObject* ResourceObject) { Brush.ResourceObject = ResourceObject; }
	/** The image's material, made to change when it is first asked for. Null when it shows none. */
	UFUNCTION()
	UMaterialInstanceDynamic* GetDynamicMaterial();
	UFUNCTION()
	void SetBrushTintColor(FLinearColor TintColor) { Brush.TintColor = TintColor; }
	/** The size that the widget would like. */
	UFUNCTION()
	void SetBrushSize(FVector2D DesiredSize);

protected:
	virtual FVector2D ComputeDesiredSize() override { return Brush.ImageSize; }
	virtual void Paint(FWidgetPainter& Painter) const override;
};
