#include "Animation/SkeletalMeshComponent.h"
#include "Fight/PG2InputComponent.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/MenuFixture.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Support/GameFixture.h"
#include "World/CameraActor.h"
#include "World/GameViewportClient.h"

namespace
{
class MenuSceneTest : public testing::Test
{
protected:
	FGameFixture Game;
	APG2SceneManager* Manager = nullptr;
	APG2BoxerMenu* Boxer = nullptr;
	ACameraActor* Camera = nullptr;

	MenuSceneTest()
	{
		Game.Start();
		UWorld& World = *Game.GetWorld();
		Boxer = World.SpawnActor<APG2BoxerMenu>(APG2BoxerMenu::StaticClass(), FVector(0, 0, 70));
		Camera = World.SpawnActor<ACameraActor>();
		Manager = World.SpawnActor<APG2SceneManager>();
		AddTarget(ECameraTarget::ECT_Main, FVector(300, 0, 100));
		AddTarget(ECameraTarget::ECT_Face, FVector(100, 0, 140));
		Manager->SetBodies(Boxer);
		Manager->SetCamera(Camera);
	}

	void AddTarget(ECameraTarget Type, const FVector& Place)
	{
		FCameraTargetMenuItem& Target = Manager->CameraTargets.AddDefaulted_GetRef();
		Target.Type = Type;
		Target.TargetActor = Game.GetWorld()->SpawnActor<ACameraActor>(ACameraActor::StaticClass(), Place);
		Target.CachedLocation = Place;
	}
};

TEST_F(MenuSceneTest, CameraGoesToItsTargets)
{
	EXPECT_EQ(Camera->GetActorLocation(), FVector(300, 0, 100));
	Manager->ChangeCamera(ECameraTarget::ECT_Face, false);
	EXPECT_EQ(Camera->GetActorLocation(), FVector(100, 0, 140));
	// A target that the level doesn't have is the first one. Softly: a part of the rest in each frame, then the end.
	Manager->ChangeCamera(ECameraTarget::ECT_BackTatoo, true);
	Game.Tick(0.1f, 0.1f);
	EXPECT_NEAR(Camera->GetActorLocation().X, 180.0f, 0.1f);
	Game.Tick(1.6f, 0.1f);
	EXPECT_EQ(Camera->GetActorLocation(), FVector(300, 0, 100));
}

TEST_F(MenuSceneTest, TheCameraNeverFliesThroughTheBoxer)
{
	AddTarget(ECameraTarget::ECT_LeftTatoo, FVector(-24, -140, 118));
	AddTarget(ECameraTarget::ECT_RightTatoo, FVector(54, 126, 118));
	Manager->ChangeCamera(ECameraTarget::ECT_LeftTatoo, true);
	EXPECT_EQ(Camera->GetActorLocation(), FVector(300, 0, 100)) << "There is room beside him.";
	Game.Tick(1.6f, 0.1f);
	Manager->ChangeCamera(ECameraTarget::ECT_RightTatoo, true);
	EXPECT_EQ(Camera->GetActorLocation(), FVector(54, 126, 118));
}

TEST_F(MenuSceneTest, FingersTurnTheBoxerWhereMenusAllowIt)
{
	Manager->OnMenuDrag(0.5f, 0.0f);
	EXPECT_EQ(Boxer->GetActorRotation().Yaw, 0.0f);
	Manager->SetInteractionEnabled(false, true);
	Manager->OnMenuDrag(0.5f, 0.9f);
	EXPECT_NEAR(Boxer->GetActorRotation().Yaw, -90.0f, 0.01f);

	// Close up, the head stays where it is.
	Manager->ChangeCamera(ECameraTarget::ECT_Face, false);
	const FVector Head(5.57f, 8.74f, 54.85f);
	const FVector Before = Boxer->GetActorTransform().TransformPosition(Head);
	Manager->OnMenuDrag(0.25f, 0.0f);
	EXPECT_LT(FVector::Dist(Boxer->GetActorTransform().TransformPosition(Head), Before), 0.01f);
	Manager->RestoreBoxerPlacement();
	EXPECT_EQ(Boxer->GetActorLocation(), FVector(0, 0, 70));
}
}

TEST_F(MenuSceneTest, TwoFingersBringTheCameraCloser)
{
	const auto Touch = [this](int32 Finger, EInputEvent Event, float X)
	{ Boxer->InputComponentForMenuBoxer->OnTouch(Event, Finger, FVector(X, 300, 0), 1.0f); };
	GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
	GEngine->GameViewport->SetViewportSize({1280.0f, 720.0f});
	Boxer->CreateBoxerInputComponent();
	Manager->SetInteractionEnabled(true, true);
	Camera->SetActorRotation(FRotator(0, 180, 0));
	Touch(0, IE_Pressed, 300);
	Touch(1, IE_Pressed, 400);
	for (float Way = 20.0f; Way <= 100.0f; Way += 20.0f)
	{
		Touch(0, IE_Repeat, 300 - Way);
		Touch(1, IE_Repeat, 400 + Way);
	}
	EXPECT_LT(Camera->GetActorLocation().X, 300.0f);
	// A pinch doesn't turn him.
	EXPECT_EQ(Boxer->GetActorRotation().Yaw, 0.0f);

	const float Close = Camera->GetActorLocation().X;
	for (float Way = 100.0f; Way >= 0.0f; Way -= 20.0f)
		Touch(1, IE_Repeat, 400 + Way);
	EXPECT_GT(Camera->GetActorLocation().X, Close);
}

TEST(MenuScene, WhoeverTurnsTheBoxerCloseUpStillSeesHisFace)
{
	FMenuFixture Menu;
	Menu.Frame();
	APG2SceneManager* Scene = APG2SceneManager::Get();
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	ASSERT_TRUE(Scene && Boxer);
	Scene->ChangeCamera(ECameraTarget::ECT_Face, false);
	Scene->SetInteractionEnabled(false, true);
	const auto GetHead = [&] { return Boxer->Mesh->GetSocketLocation(TEXT("b_head")); };
	const FVector Before = GetHead();
	Scene->OnMenuDrag(1.0f, 0.0f);
	EXPECT_NEAR(FMath::Abs(Boxer->GetActorRotation().Yaw), 168.0f, 0.1f);
	EXPECT_LT(FVector::Dist2D(GetHead(), Before), 15.0f);
}

/** The profile hears only of fingers on the boxer. */
TEST(MenuScene, AFingerThatLeftTheBoxerTurnsHimOnTheNextTime)
{
	FMenuFixture Menu;
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	UPG2HUDNavigation* Navigation = Menu.GetHUD()->GetNavigation();
	Navigation->ShowPanel(Navigation->FindPanel<UPG2PanelNewProfile>());
	Menu.Tick(2.0f, 0.1f);
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	FVector2D Screen;
	GEngine->GameViewport->GetViewportSize(Screen);
	const auto Turn = [&]
	{
		const float Before = Boxer->GetActorRotation().Yaw;
		const auto Touch = [&](EInputEvent Event, float X)
		{
			Boxer->InputComponentForMenuBoxer->OnTouch(Event, 0, FVector(X * Screen.X, 0.45f * Screen.Y, 0.0f), 1.0f);
			Menu.Frame();
		};
		Touch(IE_Pressed, 0.3f);
		Touch(IE_Repeat, 0.4f);
		Touch(IE_Repeat, 0.8f);
		Touch(IE_Released, 0.8f);
		return FMath::FindDeltaAngleDegrees(Before, Boxer->GetActorRotation().Yaw);
	};
	const float First = Turn();
	EXPECT_GT(FMath::Abs(First), 5.0f);
	EXPECT_NEAR(Turn(), First, 0.1f);
}
