#include "UI/Canvas/ScreenMessages.h"

#include "Core/Console.h"
#include "Core/OnScreenMessages.h"
#include "UI/Canvas/Canvas.h"

static TAutoConsoleVariable<int32> ShowMessages(
	TEXT("r.ScreenMessages"), 0, TEXT("1 shows the developers' messages over the game"));

void DrawScreenMessages(UCanvas* Canvas)
{
	if (ShowMessages.GetValueOnGameThread() == 0)
		return;
	constexpr float Margin = 10.0f;
	float Y = Margin;
	for (const FOnScreenMessages::FMessage& Message : FOnScreenMessages::Get().GetShown())
	{
		Canvas->SetDrawColor(FColor::Black);
		Canvas->DrawText(nullptr, Message.Text, Margin + 1.0f, Y + 1.0f);
		Canvas->SetDrawColor(Message.Color);
		Y += Canvas->DrawText(nullptr, Message.Text, Margin, Y);
	}
}
