#include "MenuHUD/MenuFixture.h"

#include "UI/Canvas/Canvas.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"

FMenuFixture::FMenuFixture(const TCHAR* Level)
{
	GameInstance = Start<UPG2GameInstance>(Level);
	GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
	GEngine->GameViewport->SetViewportSize({640.0f, 480.0f});
	Frame();
}

APG2HUD* FMenuFixture::GetHUD() const
{
	return Cast<APG2HUD>(GetWorld()->GetFirstPlayerController()->GetHUD());
}

void FMenuFixture::Frame(float DeltaSeconds) const
{
	GEngine->Tick(DeltaSeconds);
	FDrawList List;
	NewObject<UCanvas>()->Draw(List, {640, 480}, [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
}

void FMenuFixture::TapKey(const FKey& Key) const
{
	GEngine->GameViewport->InputKey(Key, IE_Pressed);
	GEngine->GameViewport->InputKey(Key, IE_Released);
	Frame();
}
