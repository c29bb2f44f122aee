#include "World/GameViewportClient.h"

#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/HUD.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"

void UGameViewportClient::SetViewportSize(const FVector2D& NewSize)
{
	Size = NewSize;
	FWidgetScreen::Get().SetSize({FMath::TruncToInt(Size.X), FMath::TruncToInt(Size.Y)});
}

void UGameViewportClient::InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	if (Type == ETouchType::Began)
		Fingers.Add(FingerIndex);
	else if (Type == ETouchType::Ended)
		Fingers.Remove(FingerIndex);
	Waiting.Add({NAME_None, IE_Pressed, FingerIndex, Type, Location, Force});
}

void UGameViewportClient::InputKey(const FKey& Key, EInputEvent Event)
{
	Waiting.Add({Key, Event});
}

void UGameViewportClient::InputWheel(const FVector2D& Location, float Notches)
{
	if (FWidgetScreen::Get().TurnMouseWheel(Location, Notches))
		return;
	WheelPosition = Location;
	WheelRest += Notches;
	for (; FMath::Abs(WheelRest) >= 1.0f; WheelRest -= FMath::Sign(WheelRest))
		InputKey(WheelRest > 0.0f ? EKeys::MouseScrollUp : EKeys::MouseScrollDown, IE_Pressed);
}

void UGameViewportClient::InputText(const FString& Text)
{
	Waiting.Add_GetRef({}).Text = Text;
}

void UGameViewportClient::ProcessInput(APlayerController* Player)
{
	// What widgets take is none of the player's business.
	const TArray<FInput> Inputs = MoveTemp(Waiting);
	for (const FInput& Input : Inputs)
	{
		if (IsHeldBack(Input))
			continue;
		const bool bTaken = PassToWidgets(Input) || (Player && PassToPlayer(Input, *Player));
		if (Input.Key.IsNone() && Input.Text.IsEmpty() && Input.TouchType == ETouchType::Began)
			bTouchTaken = bTaken;
	}
}

bool UGameViewportClient::IsHeldBack(const FInput& Input)
{
	if (!Input.Key.IsNone() || !Input.Text.IsEmpty())
		return bInputHeld && Input.KeyEvent != IE_Released;
	if (Input.TouchType == ETouchType::Ended)
		return HeldFingers.Remove(Input.FingerIndex) > 0;
	if (Input.TouchType == ETouchType::Began && bInputHeld)
		HeldFingers.Add(Input.FingerIndex);
	return HeldFingers.Contains(Input.FingerIndex);
}

bool UGameViewportClient::PassToPlayer(const FInput& Input, APlayerController& Player)
{
	if (Input.Key.IsNone())
		return Player.InputTouch(Input.FingerIndex, Input.TouchType, Input.Location, Input.Force);
	return Player.InputKey(Input.Key, Input.KeyEvent);
}

bool UGameViewportClient::PassToWidgets(const FInput& Input)
{
	FWidgetScreen& Screen = FWidgetScreen::Get();
	// Typing is for widgets; players have keys.
	if (!Input.Text.IsEmpty())
	{
		Screen.TypeText(Input.Text);
		return true;
	}
	if (!Input.Key.IsNone())
		return Input.KeyEvent != IE_Released && Screen.PressKey(Input.Key);
	if (Input.TouchType == ETouchType::Began)
		return Screen.PressPointer(Input.FingerIndex, Input.Location);
	if (Input.TouchType == ETouchType::Ended)
		return Screen.ReleasePointer(Input.FingerIndex, Input.Location);
	return Screen.MovePointer(Input.FingerIndex, Input.Location);
}

void UGameViewportClient::Draw(UCanvas* Canvas, APlayerController* Player)
{
	if (!Canvas->Triangles)
		return;
	if (Player && Player->PlayerCameraManager)
	{
		const APlayerCameraManager& Camera = *Player->PlayerCameraManager;
		const FIntPoint Window = Canvas->Triangles->GetSize();
		const FIntPoint Stage = Player->GetHUD() ? Player->GetHUD()->GetStage(Window) : Window;
		Scene.Draw(*Canvas->Triangles, *Player->GetWorld(),
			{Camera.GetCameraLocation(), Camera.GetCameraRotation(),
				FSceneView::WidenFOV(Camera.GetFOVAngle(), Stage)});
		if (Canvas->Triangles->IsSeen())
			FSceneView::DrawCaptures(*Player->GetWorld());
		DrawFade(*Canvas->Triangles, Camera.GetFade());
	}
	if (Player && Player->GetHUD())
		Player->GetHUD()->PostRender(Canvas);
	FWidgetScreen::Get().Draw(*Canvas->Triangles);
	OnDrawn.Broadcast(Canvas);
}

void UGameViewportClient::DrawFade(FTriangleCanvas& Canvas, const FCameraFade& Fade)
{
	const FVector2D All(static_cast<float>(Canvas.GetSize().X), static_cast<float>(Canvas.GetSize().Y));
	if (Fade.GetAmount() > 0.0f)
		Canvas.DrawRect(FVector2D(), All, Fade.GetColor().CopyWithNewOpacity(Fade.GetAmount()));
}
