#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Events/PG2TournamentService.h"
#include "HUD/TWHUDButton.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "Object/ObjectIterator.h"
#include "Popups/PG2PopupController.h"
#include "Shared/PayingTap.h"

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

TEST(Navigation, KeepsItsPanelsInEachWindowUntilTheNextLevel)
{
	FCareerMapFixture Game;
	const UTWHUDObject* Hub = Game.GetHUD()->GetNavigation()->GetCurrentPanel();
	GEngine->GameViewport->SetViewportSize({1600.0f, 720.0f});
	Game.Run(0.2f);
	EXPECT_EQ(Game.GetHUD()->GetNavigation()->GetCurrentPanel(), Hub);
	EXPECT_EQ(Hub->GetSize(), FVector2D(800.0f, 600.0f));

	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Run(0.5f);
	EXPECT_EQ(Game.GetHUD()->GetNavigation()->GetCurrentPanel()->GetSize(), FVector2D(1600.0f, 720.0f));
	EXPECT_TRUE(Game.GetHUD()->IsWideScreen());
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
}
