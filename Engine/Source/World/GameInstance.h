#pragma once

#include "Object/Cast.h"
#include "World/TimerManager.h"
#include "GameInstance.generated.h"

class APlayerController;

/** What lasts while levels come and go: one object from the start of the program to its end. */
UCLASS()
class UGameInstance : public UObject
{
	GENERATED_BODY()

public:
	/** Before the first level opens. */
	virtual void Init() {}
	/** After the last level has closed. */
	virtual void Shutdown() {}
	/** Nothing else happens in this frame, and nobody leaves the level: whoever wants to may open another one. */
	virtual void FinishFrame() {}

	/** The open level; null between two. */
	virtual UWorld* GetWorld() const override { return World; }
	APlayerController* GetFirstLocalPlayerController() const;

	/** These timers run on real time, whatever happens to the levels. */
	FTimerManager& GetTimerManager() const { return TimerManager; }

private:
	friend class UEngine;

	UPROPERTY()
	UWorld* World;
	mutable FTimerManager TimerManager;
};
