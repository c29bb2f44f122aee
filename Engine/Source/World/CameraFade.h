#pragma once

#include "Core/Color.h"

/** A colour that covers the view more and more, or less and less. */
class FCameraFade
{
public:
	void Start(float InFrom, float InTo, float InDuration, const FLinearColor& InColor, bool bInHold);
	void Stop() { *this = FCameraFade(); }
	void Update(float DeltaTime);

	/** 0 shows the view, 1 only the colour. */
	float GetAmount() const { return Amount; }
	const FLinearColor& GetColor() const { return Color; }

private:
	FLinearColor Color;
	float Amount = 0.0f;
	float From = 0.0f;
	float To = 0.0f;
	float Duration = 0.0f;
	float Elapsed = 0.0f;
	bool bRunning = false;
	bool bHold = false;
};
