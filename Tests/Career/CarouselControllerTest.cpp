#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

TEST(CarouselController, BringsTheMapsTutorialToWhereItBelongs)
{
	struct
	{
		int32 KnowsCareer;
		int32 Before;
		int32 After;
	} Cases[] = {{1, 2, 4}, {1, 6, 6}, {0, 2, 2}};
	for (const auto& Case : Cases)
	{
		FGameFixture Game;
		UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
		GameInstance->InitControllers();
		UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
		Profile->SetServerValue(EPlayerStep::KnowsCareer, Case.KnowsCareer);
		Profile->SetServerValue(EPlayerStep::MapLesson, Case.Before);
		UPG2ControllerCareerCarouselMenu* Controller = GameInstance->GetControllerCareerCarouselMenu();
		Controller->IsCarouselAvailable();
		EXPECT_EQ(Profile->GetServerValue(EPlayerStep::MapLesson), Case.After);

		// Only once.
		Profile->SetServerValue(EPlayerStep::MapLesson, 0);
		Controller->IsCarouselAvailable();
		EXPECT_EQ(Profile->GetServerValue(EPlayerStep::MapLesson), 0);
	}
}
