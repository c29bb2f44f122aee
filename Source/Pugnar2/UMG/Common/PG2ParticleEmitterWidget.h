#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ParticleEmitterWidget.generated.h"

class UCanvasPanel;
class UPG2ParticleWidget;

/** Lets snow fall or sparks fly over a screen. It makes its particles once and sends each of them off again and again.
 */
UCLASS()
class UPG2ParticleEmitterWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UCanvasPanel* CanvasPanelRef;
	UPROPERTY(EditAnywhere) bool AutoStart = true;
	UPROPERTY(EditAnywhere) TArray<TSubclassOf<UPG2ParticleWidget>> Particles;
	/** Of all kinds together. */
	UPROPERTY(EditAnywhere) int32 MaxParticles = 10;
	UPROPERTY(Transient) TArray<UPG2ParticleWidget*> RuntimeParticlePool;
	// clang-format on

	/** Happens by itself unless it shall not. Particles made before are replaced. */
	UFUNCTION(BlueprintCallable)
	void SetupParticlesAndStartEmitting();
	void StartEmitting() { SetupParticlesAndStartEmitting(); }
	UFUNCTION(BlueprintCallable)
	void Play() { bEmitting = true; }
	/** Those in the air finish their flight. */
	UFUNCTION(BlueprintCallable)
	void Stop() { bEmitting = false; }

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	bool bEmitting = true;
	bool bParticlesSetUp = false;

	void RemoveParticles();
};
