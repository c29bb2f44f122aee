#include "Game/PG2GameInstance.h"
#include "Platform/GraphicsCard.h"
#include "Platform/ScreenPainter.h"
#include "Support/GameFixture.h"
#include "UI/Canvas/Canvas.h"
#include "World/GameViewportClient.h"

TEST(FightEffort, AnyCardHasTimeToSpare)
{
	FGameFixture Game;
	Game.Start<UPG2GameInstance>(TEXT("Arena"));
	GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
	GEngine->GameViewport->SetViewportSize({320.0f, 240.0f});
	FScreenPainter Painter({320, 240});
	AActor* const Camera = Game.FindActor(TEXT("ArenaCamera"));
	const auto Draw = [&](float Rise)
	{
		Camera->SetActorLocation(Camera->GetActorLocation() + Rise * FVector::UpVector);
		Game.Tick(0.1f, 0.05f);
		const FGraphicsCard::FEffort Before = FGraphicsCard::GetEffort();
		FDrawList List;
		NewObject<UCanvas>()->Draw(List, Painter.GetSize(), [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
		Painter.Draw(List);
		const FGraphicsCard::FEffort& After = FGraphicsCard::GetEffort();
		return FGraphicsCard::FEffort{After.DrawCalls - Before.DrawCalls, After.UploadedBytes - Before.UploadedBytes};
	};
	// The first picture takes the meshes to the card.
	Draw(1.0f);
	const FGraphicsCard::FEffort Effort = Draw(1.0f);
	EXPECT_GT(Effort.DrawCalls, 10);
	EXPECT_LT(Effort.DrawCalls, 150);
	EXPECT_LT(Effort.UploadedBytes, 1 << 18);
	EXPECT_LT(Draw(0.0f).DrawCalls, 10) << "nothing has moved";
}
