#include "EventScreens/PG2BoxingNightTimer.h"

#include "UMG/Common/WidgetHelpers.h"

void UPG2BoxingNightTimer::SetTime(const FString& Name, int32 Seconds)
{
	WidgetHelpers::SetText(TextNameRef, Name);
	WidgetHelpers::SetText(TextTimeRef, FormatTime(Seconds));
}

FString UPG2BoxingNightTimer::FormatTime(int32 Seconds)
{
	constexpr int32 SecondsPerMinute = 60;
	return Seconds == 0 ? FString(TEXT("-"))
						: FString::Printf(TEXT("%02d:%02d"), Seconds / SecondsPerMinute, Seconds % SecondsPerMinute);
}
