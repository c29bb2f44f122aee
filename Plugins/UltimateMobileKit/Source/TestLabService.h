#pragma once

#include "CoreMinimal.h"

/** Runs the game on many devices without anybody who plays. A number says what shall be tried. */
class ITestLabService
{
public:
	virtual ~ITestLabService() = default;

	/** 0 when the game doesn't run in the laboratory. */
	virtual int32 GetScenario() const = 0;
	virtual void FinishTest() = 0;
};
