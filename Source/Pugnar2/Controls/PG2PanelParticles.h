#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelParticles.generated.h"

class UPG2ControlParticleEmitter;
class UTWHUDTextBox;

/** Shows what particles can do, one kind after the other, and what they cost. */
UCLASS()
class UPG2PanelParticles : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelParticles* Create(UTWHUDObject* Parent) { return Make<UPG2PanelParticles>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** After the last kind nothing is shown for a while, to compare the frame rate. */
	void ShowNextPreset();

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UTWHUDTextBox* InfoText;
	UPROPERTY()
	UPG2ControlParticleEmitter* Emitter;
	int32 Preset = 0;
};
