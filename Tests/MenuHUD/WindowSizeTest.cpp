#include "Career/CareerMapFixture.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Controls/PG2ControlSlider.h"
#include "Core/Clock.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Customization/PG2PanelCustomization.h"
#include "Events/PG2TournamentService.h"
#include "HUD/TWHUDButton.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2BoxerMenuOpponent.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "Object/ObjectIterator.h"
#include "Popups/PG2PopupController.h"
#include "Scene/SceneView.h"
#include "Shared/PayingTap.h"
#include "World/EngineUtils.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/Tickable.h"

TEST(Navigation, NoScreenGivesOrLosesAnythingWithTheSizeOfTheWindow)
{
	FCareerMapFixture Game;
	// Some screens are for events, which take place now.
	FClock::Stop(FDateTime(2026, 12, 31, 12));
	GEngine->Exec(Game.GetWorld(), TEXT("LocalTournament"));
	Game.Run(0.3f);
	APG2HUD* HUD = Game.GetHUD();
	UPG2HUDNavigation* Navigation = HUD->GetNavigation();
	const UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	TArray<const UClass*> Classes;
	for (TObjectIterator<UPG2MenuPanel> It; It; ++It)
	{
		if (Navigation->FindPanel(It->GetClass()) == *It && !It->IsA<UPG2PanelLoadingScreen>())
			Classes.Add(It->GetClass());
	}
	ASSERT_GT(Classes.Num(), 20);
	for (const UClass* Class : Classes)
	{
		SCOPED_TRACE(Class->GetName().ToUtf8().c_str());
		Navigation->ShowPanel(Navigation->FindPanel(Class));
		Game.Run(0.5f);
		// Some lead on at once, such as one for a tournament that doesn't take place.
		const FString Shown = Navigation->GetCurrentMenuName();
		const int32 Coins = Profile.GetCoins(), Gems = Profile.GetGems();
		for (const FVector2D& Window :
			{FVector2D(1000.0f, 480.0f), FVector2D(480.0f, 700.0f), FVector2D(800.0f, 600.0f)})
		{
			GEngine->GameViewport->SetViewportSize(Window);
			Game.Run(0.3f);
			EXPECT_TEXT(Navigation->GetCurrentMenuName(), Shown);
		}
		EXPECT_EQ(Profile.GetCoins(), Coins);
		EXPECT_EQ(Profile.GetGems(), Gems);
		HUD->GetPopupController()->CloseAllPopups();
		Navigation->OpenPanel(TEXT("mainHub"));
		Game.Run(0.2f);
	}
	IPG2TournamentService::Set(nullptr);
	FClock::Restart();
}

namespace
{
/** A message that the server sends in the very frame in which the window has settled. */
class FMessageInTheLastMoment : public FTickableGameObject
{
public:
	explicit FMessageInTheLastMoment(APG2HUD& InHUD) : HUD(InHUD) {}
	virtual void Tick(float DeltaTime) override
	{
		if (HUD.IsOutOfShape() && !std::exchange(bSent, true))
			HUD.ShowPopupNotOpenYet();
	}
	bool bSent = false;

private:
	APG2HUD& HUD;
};
}

TEST(Navigation, TheHubTakesTheWholeWindowOnceThePlayerWouldMissNothing)
{
	const FVector2D Wide(1600.0f, 720.0f);
	FCareerMapFixture Game;
	const auto GetHub = [&Game] { return Game.GetHUD()->GetNavigation()->GetCurrentPanel(); };
	const FVector2D Before = GetHub()->GetSize();
	UPG2ControllerGameEvents* Events = Game.GameInstance->GetControllerGameEvents();
	const int32 Visits = Events->SumCountsOfType(EGameEvent::HubEntered);
	{
		FMessageInTheLastMoment Message(*Game.GetHUD());
		GEngine->GameViewport->SetViewportSize(Wide);
		Game.Run(1.0f);
		EXPECT_TRUE(Message.bSent);
	}
	EXPECT_TRUE(Game.GetHUD()->CheckPopupVisible());
	EXPECT_EQ(GetHub()->GetSize(), Before);
	GEngine->GameViewport->InputTouch(0, ETouchType::Began, {1.0f, 599.0f});
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	Game.Run(0.5f);
	EXPECT_EQ(GetHub()->GetSize(), Before) << "He holds something.";
	GEngine->GameViewport->InputTouch(0, ETouchType::Ended, {1.0f, 599.0f});
	Game.GetHUD()->ShowGiftsSoon({TEXT("Coins;100")});
	Game.Run(1.0f);
	EXPECT_EQ(GetHub()->GetSize(), Before) << "He is about to read what he has got.";
	Game.Run(1.5f);
	EXPECT_TRUE(Game.GetHUD()->CheckPopupVisible());
	Game.GetHUD()->GetPopupController()->CloseAllPopups();

	Game.Run(0.3f);
	EXPECT_EQ(GetHub()->GetSize(), Wide);
	EXPECT_TRUE(Game.GetHUD()->IsWideScreen());
	EXPECT_TEXT(Game.GetHUD()->GetNavigation()->GetCurrentMenuName(), TEXT("mainHub"));
	EXPECT_EQ(Events->SumCountsOfType(EGameEvent::HubEntered), Visits) << "He has been there all the time.";
}

TEST(Navigation, OtherScreensKeepTheirShapeUntilThePlayerIsHome)
{
	FCareerMapFixture Game;
	Game.GetHUD()->GetNavigation()->OpenPanel(TEXT("options"));
	const UTWHUDObject* Options = Game.GetHUD()->GetNavigation()->GetCurrentPanel();
	GEngine->GameViewport->SetViewportSize({1600.0f, 720.0f});
	Game.Run(1.0f);
	EXPECT_EQ(Game.GetHUD()->GetNavigation()->GetCurrentPanel(), Options);
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.1f);
	EXPECT_EQ(Game.GetHUD()->GetNavigation()->GetCurrentPanel()->GetSize(), FVector2D(1600.0f, 720.0f));
}

namespace
{
/** From 0 at its left and upper edges to 1 at the others. */
FVector2D GetPlaceOnHUD(const APG2HUD& HUD, const AActor& Actor)
{
	FVector2D Window;
	GEngine->GameViewport->GetViewportSize(Window);
	const APlayerCameraManager& Camera = *HUD.GetWorld()->GetFirstPlayerController()->PlayerCameraManager;
	const FVector Way =
		Camera.GetCameraRotation().UnrotateVector(Actor.GetActorLocation() - Camera.GetCameraLocation());
	const FIntPoint Stage = HUD.GetStage({FMath::TruncToInt(Window.X), FMath::TruncToInt(Window.Y)});
	const float HalfWidth =
		FMath::Tan(FMath::DegreesToRadians(FSceneView::WidenFOV(Camera.GetFOVAngle(), Stage) * 0.5f));
	const FVector2D FromMiddle(Way.Y / Way.X / HalfWidth, -Way.Z / Way.X / HalfWidth);
	return HUD.GetPlaceInWindow().Inverse().TransformPoint((Window + FromMiddle * Window.X) * 0.5f)
		/ HUD.GetScreenSize();
}
}

TEST(Navigation, BoxersStayAtTheirPlacesInEveryWindow)
{
	const FVector2D Windows[] = {{1680.0f, 720.0f}, {960.0f, 768.0f}, {720.0f, 1600.0f}, {1280.0f, 720.0f}};
	for (const FVector2D& First : Windows)
	{
		FCareerMapFixture Game;
		GEngine->GameViewport->SetViewportSize(First);
		Game.Run(1.0f);
		const APG2HUD& HUD = *Game.GetHUD();
		HUD.GetNavigation()->OpenPanel(TEXT("customization"));
		Game.Run(2.0f);
		const FVector2D Place = GetPlaceOnHUD(HUD, *APG2BoxerMenu::GetInstance());
		EXPECT_NEAR(Place.X, 0.25f, 0.05f);
		for (const FVector2D& Window : Windows)
		{
			GEngine->GameViewport->SetViewportSize(Window);
			Game.Run(0.2f);
			const FVector2D Now = GetPlaceOnHUD(HUD, *APG2BoxerMenu::GetInstance());
			EXPECT_NEAR(Now.X, Place.X, 0.01f);
			EXPECT_NEAR(Now.Y, Place.Y, 0.01f);
		}

		HUD.GetNavigation()->FindPanel<UPG2PanelCustomization>()->SetGroup(UPG2PanelCustomization::Skins);
		Game.Run(1.0f);
		for (const FVector2D& Window : Windows)
		{
			GEngine->GameViewport->SetViewportSize(Window);
			Game.Run(0.2f);
			TArray<float> Places;
			for (TActorIterator<APG2BoxerMenuDummy> Boxer(HUD.GetWorld()); Boxer; ++Boxer)
			{
				if (!Boxer->IsHidden())
					Places.Add(GetPlaceOnHUD(HUD, **Boxer).X);
			}
			Places.Sort();
			ASSERT_EQ(Places.Num(), 3);
			for (int32 Index = 0; Index < Places.Num(); ++Index)
				EXPECT_NEAR(Places[Index], (static_cast<float>(Index) + 0.5f) / 3.0f, 0.05f);
		}

		HUD.GetNavigation()->ShowPanel(HUD.GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>());
		Game.Run(2.0f);
		for (const FVector2D& Window : Windows)
		{
			GEngine->GameViewport->SetViewportSize(Window);
			Game.Run(0.2f);
			const TActorIterator<APG2BoxerMenuOpponent> Opponent(HUD.GetWorld());
			ASSERT_TRUE(Opponent);
			EXPECT_NEAR(GetPlaceOnHUD(HUD, *APG2BoxerMenu::GetInstance()).X, 0.2f, 0.1f);
			EXPECT_NEAR(GetPlaceOnHUD(HUD, **Opponent).X, 0.8f, 0.1f);
		}
	}
}

TEST(Navigation, AFingerPressesOnlyWhatItWasPutOn)
{
	FMenuFixture Game;
	APG2HUD& HUD = *Game.GetHUD();
	const FVector2D Screen = HUD.GetScreenSize(), OnCorner = Screen * 0.15f;
	FString Pressed;
	const auto MakeButton = [&](const TCHAR* Name, float Share)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(HUD.RootObject, NAME_None);
		Button->SetSize(Screen * Share);
		Button->OnReleased.AddLambda([&Pressed, Name](UTWHUDButton*) { Pressed += Name; });
	};
	MakeButton(TEXT("ground"), 1.0f);
	MakeButton(TEXT("corner"), 0.2f);
	// The window loses the focus.
	HUD.HandleTouch(0, ETouchType::Began, Screen * 0.5f);
	for (const ETouchType::Type Type : {ETouchType::Moved, ETouchType::Ended})
		HUD.HandleTouch(0, Type, FVector2D(-1e6f, -1e6f));
	EXPECT_TEXT(Pressed, TEXT(""));
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(HUD.RootObject, NAME_None, {});
	Slider->SetSize(Screen);
	HUD.HandleTouch(0, ETouchType::Began, Screen * 0.5f);
	HUD.HandleTouch(0, ETouchType::Moved, Screen * 0.6f);
	const float Value = Slider->GetValue().X;
	for (const ETouchType::Type Type : {ETouchType::Moved, ETouchType::Ended})
		HUD.HandleTouch(0, Type, FVector2D(-1e6f, -1e6f));
	EXPECT_EQ(Slider->GetValue().X, Value);
	Slider->Destroy();

	HUD.HandleTouch(0, ETouchType::Began, OnCorner);
	GEngine->GameViewport->SetViewportSize(Screen * 0.5f);
	HUD.HandleTouch(0, ETouchType::Ended, OnCorner);
	EXPECT_TEXT(Pressed, TEXT("corner"));
}

TEST(Navigation, ADoubleClickIsOneInEachWindow)
{
	FMenuFixture Game;
	APG2HUD& HUD = *Game.GetHUD();
	UTWHUDButton* Button = UTWHUDButton::Create(HUD.RootObject, NAME_None);
	Button->SetSize(HUD.GetScreenSize());
	Button->OnReleased.AddLambda([](UTWHUDButton*) { FPayingTap::Note(); });
	GEngine->GameViewport->SetViewportSize({1600.0f, 1200.0f});
	const FVector2D Place(1200.0f, 900.0f);
	for (const ETouchType::Type Type : {ETouchType::Began, ETouchType::Ended})
		HUD.HandleTouch(0, Type, Place);
	// A popup's button may have come up there.
	EXPECT_TRUE(FPayingTap(Place).IsRepeated());

	// The second tap of a thumb is a little beside the first one, which is more pixels on a fine screen.
	GEngine->GameViewport->SetViewportSize({2560.0f, 1920.0f});
	EXPECT_TRUE(FPayingTap(Place + FVector2D(110.0f, 0.0f)).IsRepeated());
}
