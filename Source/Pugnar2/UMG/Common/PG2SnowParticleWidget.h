#pragma once

#include "UMG/Common/PG2ParticleWidget.h"
#include "PG2SnowParticleWidget.generated.h"

class UPG2Image;

/** A flake. No two are alike. */
UCLASS()
class UPG2SnowParticleWidget : public UPG2ParticleWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	/** From the least to the most. */
	UPROPERTY(EditAnywhere) FVector2D RandomScaleRange{1.0f, 1.0f};
	/** Names on the HUD's atlases. */
	UPROPERTY(EditAnywhere) TArray<FString> TextureIdsToRandomizeRef;
	UPROPERTY() UPG2Image* ImageRef;
	// clang-format on

	virtual void Spawn(UPG2ParticleEmitterWidget* EmitterWidget) override;
};
