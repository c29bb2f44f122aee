#pragma once

#include "World/ActorComponent.h"
#include "PG2TWUberPostProcessComponent.generated.h"

class UCameraComponent;
class UMaterial;
class UMaterialInstanceDynamic;

/** Changes what one camera sees: colours that drift apart, less colour, darkness, a background far away. */
UCLASS()
class UPG2TWUberPostProcessComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	bool bIsEnabled = true;
	TWeakObjectPtr<UCameraComponent> Camera;
	UPROPERTY(EditAnywhere)
	UMaterial* PostProcessMaterial;
	UPROPERTY(Transient)
	UMaterialInstanceDynamic* PostProcessMaterialInst;

	/** Null lets go of the present one. */
	UFUNCTION(BlueprintCallable)
	void SetCamera(UCameraComponent* InCamera);
	/** The offset is the share of the picture that stays clear. */
	UFUNCTION(BlueprintCallable)
	void SetChromaticAberration(float Intensity, float Offset);
	UFUNCTION(BlueprintCallable)
	void SetBackgroundDistance(float Distance);
	UFUNCTION(BlueprintCallable)
	void Desaturate(float Scale);
	UFUNCTION(BlueprintCallable)
	void Darken(float Amount, float Treshold);
	UFUNCTION(BlueprintCallable)
	void ClearPostprocesses();

private:
	void SetParameter(const TCHAR* Name, float Value);
};
