#include "World/Ticker.h"
#include "Support/Test.h"

TEST(Ticker, RunsUntilToldToStop)
{
	FTicker Ticker;
	FString Log;
	FDelegateHandle Removed;
	Ticker.AddTicker(FTickerDelegate::CreateLambda(
		[&](float DeltaTime)
		{
			Log.Appendf(TEXT("a%.0f "), DeltaTime);
			Ticker.ExecuteNextTick([&] { Log += TEXT("next "); });
			Ticker.RemoveTicker(Removed);
			return Log.Len() < 6;
		}));
	Removed = Ticker.AddTicker(FTickerDelegate::CreateLambda(
		[&](float)
		{
			Log += TEXT("never ");
			return true;
		}));
	Ticker.AddTicker(FTickerDelegate::CreateLambda(
						 [&](float DeltaTime)
						 {
							 Log.Appendf(TEXT("slow%.0f "), DeltaTime);
							 return true;
						 }),
		2.0f);

	for (int32 Frame = 0; Frame < 4; ++Frame)
	{
		Ticker.Tick(1.0f);
		Log += TEXT("| ");
	}
	EXPECT_TEXT(Log, TEXT("a1 | a1 slow2 next | next | slow2 | "));
}
