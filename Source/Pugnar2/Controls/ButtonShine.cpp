#include "Controls/ButtonShine.h"

#include "Controls/PG2ControlRhomboid.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTweenManager.h"

void AddShine(UTWHUDButton& Button)
{
	constexpr float Pause = 3.0f;
	constexpr FLinearColor White(1.0f, 1.0f, 1.0f, 0.3f);
	UPG2ControlRhomboid* Light = UPG2ControlRhomboid::Create(&Button, NAME_None);
	Light->StartColor = Light->EndColor = White;
	Light->SetSize(Button.GetSize() * FVector2D(0.12f, 0.9f));
	Light->SetPositionY(Button.GetSize().Y * 0.05f);
	const auto Move = [Light](float Seconds)
	{
		Light->SetActive(Light->Parent->IsEnabled() && Seconds < 1.0f);
		// From one slanted edge to the other.
		Light->SetPositionX(Light->Parent->GetSize().X * FMath::Lerp(0.1f, 0.78f, Seconds));
	};
	Button.Owner->TweenManager->AddTween(Light, TEXT("ButtonShine"),
		TDelegate<void(float)>::CreateWeakLambda(Light, Move), 0.0f, Pause,
		{.Duration = Pause, .LoopMode = TweenLoopMode_Repeat});
}
