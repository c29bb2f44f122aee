#include "TWTrackingPermission.h"

#include "Core/Console.h"
#include "World/Ticker.h"

namespace
{
TAutoConsoleVariable<int32> CVarStatus(
	TEXT("tracking.Status"), -1, TEXT("-1: the system is too old to ask, 0: not asked yet, 2: denied, 3: allowed"));
TAutoConsoleVariable<int32> CVarAnswer(TEXT("tracking.Answer"), 2, TEXT("The status after the player was asked"));
}

bool FTWTrackingPermission::IsAvailable()
{
	return CVarStatus.GetValueOnGameThread() >= 0;
}

ETrackingStatus FTWTrackingPermission::GetStatus()
{
	return static_cast<ETrackingStatus>(CVarStatus.GetValueOnGameThread());
}

void FTWTrackingPermission::Request(const FOnTrackingAnswered& OnAnswered)
{
	const auto Answer = [OnAnswered]
	{
		if (GetStatus() == ETrackingStatus::NotDetermined)
			CVarStatus->Set(CVarAnswer.GetValueOnGameThread());
		OnAnswered.ExecuteIfBound(GetStatus());
	};
	FTicker::GetCoreTicker().ExecuteNextTick(Answer);
}
