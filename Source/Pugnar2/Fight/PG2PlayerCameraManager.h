#pragma once

#include "World/PlayerCameraManager.h"
#include "PG2PlayerCameraManager.generated.h"

/** A fade that takes over from another one doesn't flash. */
UCLASS()
class APG2PlayerCameraManager : public APlayerCameraManager
{
	GENERATED_BODY()

public:
	/** Goes on from what covers the view already, and keeps its last amount. */
	virtual void StartCameraFade(float FromAlpha, float ToAlpha, float Duration, const FLinearColor& Color,
		bool bHoldWhenFinished = false) override
	{
		Super::StartCameraFade(FMath::Max(GetFade().GetAmount(), FromAlpha), ToAlpha, Duration, Color, true);
	}
};
