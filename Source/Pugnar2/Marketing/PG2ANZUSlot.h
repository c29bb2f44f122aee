#pragma once

#include "World/Actor.h"
#include "PG2ANZUSlot.generated.h"

class UMaterialInterface;
class UTexture2D;

/** A place for an advert in an arena. No service fills them yet, so they go when the play begins. */
UCLASS()
class APG2ANZUSlot : public AActor
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(EditAnywhere) FString SlotId = TEXT("Unknown");
	UPROPERTY(EditAnywhere) UMaterialInterface* TransparentMaterial;
	UPROPERTY(EditAnywhere) UMaterialInterface* OpaqueMaterial;
	UPROPERTY(EditAnywhere) FString ANZUMaterialTexParamName = TEXT("ANZUTex");
	UPROPERTY(EditAnywhere) bool bShouldHaveFrame = false;
	UPROPERTY(EditAnywhere) float FrameThickness = 0.05f;
	UPROPERTY(EditAnywhere) UMaterialInterface* FrameMaterial;
	UPROPERTY(EditAnywhere) UTexture2D* TextureForAd;
	// clang-format on

	virtual void BeginPlay() override
	{
		Super::BeginPlay();
		Destroy();
	}
};
