#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelFireworks.generated.h"

class UPG2ControlParticleEmitter;

/** A few fireworks, one after the other, all over the screen. */
UCLASS()
class UPG2PanelFireworks : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelFireworks* Create(UTWHUDObject* Parent);
	/** Over all of the screen as long as a popup is open, for what the player doesn't get every day. */
	static void Celebrate(const ATWHUD& HUD);

	int32 MaxLaunches = 5;
	void Start();
	void Stop();

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	TArray<UPG2ControlParticleEmitter*> ParticleEmitters;
	int32 LaunchCount = 0;
	float TimeToLaunch = 0.0f;
	bool bStarted = false;
	bool bForPopup = false;

	void LaunchFirework();
};
