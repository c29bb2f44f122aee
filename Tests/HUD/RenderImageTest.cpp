#include "HUD/TWHUDRenderImage.h"

#include "HUD/HUDFixture.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/SceneCapture2D.h"

TEST(RenderImage, ShowsWhatItsActorCaptures)
{
	FHUDFixture Game;
	ASceneCapture2D* Others = Game.GetWorld()->SpawnActor<ASceneCapture2D>();
	ASceneCapture2D* Actor = Game.GetWorld()->SpawnActor<ASceneCapture2D>();
	Actor->Tags.Add(TEXT("Ring"));
	UTWHUDRenderImage* Image = UTWHUDRenderImage::Create(Game.Root, NAME_None, TEXT("Ring"), {64.0f, 32.0f});
	EXPECT_EQ(Others->CaptureComponent2D->TextureTarget, nullptr);
	ASSERT_NE(Actor->CaptureComponent2D->TextureTarget, nullptr);
	EXPECT_EQ(Actor->CaptureComponent2D->TextureTarget->GetSize(), FIntPoint(64, 32));

	Image->SetActive(false);
	EXPECT_FALSE(Actor->CaptureComponent2D->bCaptureEveryFrame);
	Image->SetActive(true);
	EXPECT_TRUE(Actor->CaptureComponent2D->bCaptureEveryFrame);
}
