#include "Core/IntRect.h"
#include "Platform/ScreenPainter.h"
#include "Support/GameFixture.h"
#include "SystemSpinnerStatics.h"
#include "UI/Canvas/Canvas.h"
#include "World/GameViewportClient.h"

namespace
{
/** Where the game's picture isn't black. */
FIntRect FindLight()
{
	FScreenPainter Painter({200, 100});
	FDrawList List;
	NewObject<UCanvas>()->Draw(List, Painter.GetSize(), [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
	Painter.Draw(List);
	const FPicture Picture = Painter.TakePicture();
	FIntRect Light({200, 100}, {0, 0});
	for (int32 Index = 0; Index < Picture.Pixels.Num(); ++Index)
	{
		const FIntPoint Place(Index % 200, Index / 200);
		if (Picture.Pixels[Index].G < 20)
			continue;
		Light.Min = {FMath::Min(Light.Min.X, Place.X), FMath::Min(Light.Min.Y, Place.Y)};
		Light.Max = {FMath::Max(Light.Max.X, Place.X), FMath::Max(Light.Max.Y, Place.Y)};
	}
	return Light;
}
}

TEST(SystemSpinner, StaysWhereItWasShown)
{
	UEngine* Engine = NewObject<UEngine>();
	Engine->GameViewport = NewObject<UGameViewportClient>(Engine);
	Engine->GameViewport->SetViewportSize({200.0f, 100.0f});
	Engine->GameInstanceClass = UGameInstance::StaticClass();
	Engine->Start();

	EXPECT_EQ(USystemSpinnerStatics::GetSystemSpinnerPositionX(), 100);
	// It is in the middle also of a window with another shape.
	Engine->GameViewport->SetViewportSize({60.0f, 90.0f});
	USystemSpinnerStatics::ShowSystemSpinner();
	EXPECT_NEAR(FindLight().Min.X, 20, 3);
	EXPECT_NEAR(FindLight().Min.Y, 35, 3);
	USystemSpinnerStatics::HideSystemSpinner();
	USystemSpinnerStatics::SetSystemSpinnerPositionAndSize(-5, 10, 0);
	EXPECT_EQ(USystemSpinnerStatics::GetSystemSpinnerPositionX(), 0);
	EXPECT_EQ(USystemSpinnerStatics::GetSystemSpinnerSize(), 1);

	USystemSpinnerStatics::SetSystemSpinnerPositionAndSize(60, 50, 40);
	USystemSpinnerStatics::ShowSystemSpinner();
	USystemSpinnerStatics::SetSystemSpinnerPositionAndSize(150, 50, 20);
	USystemSpinnerStatics::ShowSystemSpinner();
	const FIntRect Light = FindLight();
	EXPECT_NEAR(Light.Min.X, 40, 3);
	EXPECT_NEAR(Light.Max.X, 80, 3);
	EXPECT_NEAR(Light.Min.Y, 30, 3);

	USystemSpinnerStatics::HideSystemSpinner();
	USystemSpinnerStatics::HideSystemSpinner();
	EXPECT_FALSE(USystemSpinnerStatics::IsSystemSpinnerVisible());
	EXPECT_LT(FindLight().Width(), 0);
	USystemSpinnerStatics::ShowSystemSpinner();
	EXPECT_NEAR(FindLight().Min.X, 140, 3);
	Engine->Shutdown();
}
