#include "World/GameViewportClient.h"

#include "World/HUD.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"

void UGameViewportClient::InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	Waiting.Add({NAME_None, IE_Pressed, FingerIndex, Type, Location, Force});
}

void UGameViewportClient::InputKey(const FKey& Key, EInputEvent Event)
{
	Waiting.Add({Key, Event});
}

void UGameViewportClient::ProcessInput(APlayerController* Player)
{
	const TArray<FInput> Inputs = MoveTemp(Waiting);
	if (!Player)
		return;
	for (const FInput& Input : Inputs)
	{
		if (Input.Key.IsNone())
			Player->InputTouch(Input.FingerIndex, Input.TouchType, Input.Location, Input.Force);
		else
			Player->InputKey(Input.Key, Input.KeyEvent);
	}
}

void UGameViewportClient::Draw(UCanvas* Canvas, APlayerController* Player)
{
	if (Player && Player->GetHUD())
		Player->GetHUD()->PostRender(Canvas);
}
