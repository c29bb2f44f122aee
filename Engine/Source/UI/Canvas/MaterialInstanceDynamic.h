#pragma once

#include "UI/Canvas/MaterialInterface.h"
#include "MaterialInstanceDynamic.generated.h"

/** A material whose values change while the game runs. */
UCLASS()
class UMaterialInstanceDynamic : public UMaterialInterface
{
	GENERATED_BODY()

public:
	/** Null without a parent. */
	static UMaterialInstanceDynamic* Create(UMaterialInterface* ParentMaterial, UObject* Outer);

	UPROPERTY()
	UMaterialInterface* Parent;

	void SetScalarParameterValue(const FName& ParameterName, float Value)
	{
		ScalarParameters.Add(ParameterName, Value);
	}
	void SetVectorParameterValue(const FName& ParameterName, const FLinearColor& Value)
	{
		VectorParameters.Add(ParameterName, Value);
	}
	void SetTextureParameterValue(const FName& ParameterName, UTexture* Value)
	{
		TextureParameters.Add(ParameterName, Value);
	}
	/** Back to the parent's values. */
	void ClearParameterValues();

protected:
	virtual const UMaterialInterface* GetParent() const override { return Parent; }
};
