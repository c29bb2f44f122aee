#pragma once

#include "UI/Widgets/ContentWidget.h"
#include "RetainerBox.generated.h"

class UMaterialInstanceDynamic;
class UMaterialInterface;

/** Draws its content in the colour and opacity of a material. */
UCLASS()
class URetainerBox : public UContentWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UMaterialInterface* EffectMaterial;

	/** Made when it is first asked for. Null without a material. */
	UFUNCTION()
	UMaterialInstanceDynamic* GetEffectMaterial();
	UFUNCTION()
	void SetEffectMaterial(UMaterialInterface* InEffectMaterial) { EffectMaterial = InEffectMaterial; }

protected:
	virtual void Paint(FWidgetPainter& Painter) const override;
};
