#include "World/CameraFade.h"

void FCameraFade::Start(float InFrom, float InTo, float InDuration, const FLinearColor& InColor, bool bInHold)
{
	Color = InColor;
	Amount = From = InFrom;
	To = InTo;
	Duration = InDuration;
	Elapsed = 0.0f;
	bRunning = true;
	bHold = bInHold;
}

void FCameraFade::Update(float DeltaTime)
{
	if (!bRunning)
		return;

	Elapsed += DeltaTime;
	bRunning = Elapsed < Duration;
	if (bRunning)
		Amount = FMath::Lerp(From, To, Elapsed / Duration);
	else
		Amount = bHold ? To : 0.0f;
}
