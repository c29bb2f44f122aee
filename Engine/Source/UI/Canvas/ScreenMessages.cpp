#include "UI/Canvas/ScreenMessages.h"

#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/OnScreenMessages.h"
#include "UI/Canvas/Canvas.h"

namespace
{
const TAutoConsoleVariable<int32> ShowMessages(
	TEXT("r.ScreenMessages"), 0, TEXT("1 shows the developers' messages over the game"));

struct FStatistic
{
	const TCHAR* Name;
	const TCHAR* Unit;
	float (*Measure)(float FrameSeconds);
	bool bShown = false;
};

FStatistic Statistics[] = {
	{TEXT("fps"), TEXT("frames a second"), [](float FrameSeconds) { return 1.0f / FrameSeconds; }},
	{TEXT("unit"), TEXT("ms a frame"), [](float FrameSeconds) { return 1000.0f * FrameSeconds; }},
};

const FAutoConsoleCommand StatCommand(TEXT("stat"),
	TEXT("Shows or hides how fast the game runs: stat fps, or stat unit for the time of a frame"),
	[](const TArray<FString>& Arguments)
	{
		for (FStatistic& Statistic : Statistics)
		{
			if (Arguments.Contains(Statistic.Name))
				Statistic.bShown = !Statistic.bShown;
		}
	});

/** Of the last ones together: nobody could read numbers that change with every frame. */
float MeasureFrame()
{
	constexpr float Weight = 0.05f;
	static double LastTime = FPlatformTime::Seconds();
	static float FrameSeconds = 1.0f / 60.0f;
	const double Now = FPlatformTime::Seconds();
	FrameSeconds = FMath::Lerp(FrameSeconds, static_cast<float>(Now - std::exchange(LastTime, Now)), Weight);
	return FrameSeconds;
}
}

void DrawScreenMessages(UCanvas* Canvas)
{
	constexpr float Margin = 10.0f;
	float Y = Margin;
	const auto DrawLine = [Canvas, &Y](const FString& Text, const FColor& Color)
	{
		Canvas->SetDrawColor(FColor::Black);
		Canvas->DrawText(nullptr, Text, Margin + 1.0f, Y + 1.0f);
		Canvas->SetDrawColor(Color);
		Y += Canvas->DrawText(nullptr, Text, Margin, Y);
	};
	const float FrameSeconds = MeasureFrame();
	for (const FStatistic& Statistic : Statistics)
	{
		if (Statistic.bShown)
			DrawLine(FString::Printf(TEXT("%.1f %s"), Statistic.Measure(FrameSeconds), Statistic.Unit), FColor::Green);
	}
	if (ShowMessages.GetValueOnGameThread() == 0)
		return;
	const TArray<FOnScreenMessages::FMessage>& Messages = FOnScreenMessages::Get().GetShown();
	for (int32 Line = Messages.Num() - 1; Line >= 0; --Line)
		DrawLine(Messages[Line].Text, Messages[Line].Color);
}
