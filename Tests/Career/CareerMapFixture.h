#pragma once

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareerMap.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDObject.h"
#include "MenuHUD/MenuFixture.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopInventory.h"
#include "World/GameViewportClient.h"
#include "World/GameplayStatics.h"

/** The shipped career on its map, for a player who knows the map, the menu of its stages and the shop already. */
class FCareerMapFixture : public FMenuFixture
{
public:
	UPG2PanelCareerMap* Map;
	UPG2ControllerCareer* Career;

	explicit FCareerMapFixture(int32 TutorialStep = MapTutorial::Finished)
	{
		Run(0.5f);
		GameInstance->InitControllers();
		Career = GameInstance->GetControllerCareer();
		GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::MapLesson, TutorialStep);
		GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::StageMenuLesson, MapTutorial::StageStepsDone);
		GameInstance->GetControllerShopInventory()->SetStoreTutorialStep(ESITS_End);
		// No gifts today.
		GameInstance->GetPlayerProfile()->SetLastLocalDay(99999);
		// The menus begin again, now that there is a career.
		GEngine->GameViewport->SetViewportSize({800.0f, 600.0f});
		UGameplayStatics::OpenLevel(GameInstance, TEXT("Menu_Back"));
		Frame();
		GetHUD()->GetPopupController()->CloseAllPopups();
		Map = GetNavigation()->FindPanel<UPG2PanelCareerMap>();
	}

	UPG2HUDNavigation* GetNavigation() const { return GetHUD()->GetNavigation(); }

	void ShowMap(float Seconds = 0.2f)
	{
		GetNavigation()->ShowPanel(Map);
		Run(Seconds);
	}

	void Run(float Seconds) const
	{
		for (float Time = 0.0f; Time < Seconds; Time += 0.1f)
			Frame();
	}

	/** All fights of that stage. */
	void WinStage(int32 Chapter, int32 Stage) const
	{
		for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
			Career->GetNewCareerManager()->SetTierProgress(
				Chapter, Stage, Tier, Career->GetNewCareerManager()->GetTierFightCount(Chapter, Stage, Tier));
	}

	static UTWHUDObject* Find(UTWHUDObject* Object, const FName& Name)
	{
		if (Object->Name == Name)
			return Object;
		for (UTWHUDObject* Child : Object->Children)
		{
			if (UTWHUDObject* Found = Find(Child, Name))
				return Found;
		}
		return nullptr;
	}

	/** As a finger would, with all that lies in the way. */
	void Tap(const TCHAR* Name, UTWHUDObject* Where = nullptr) const
	{
		const UTWHUDObject* Object = Find(Where ? Where : GetNavigation()->GetCurrentPanel(), Name);
		ASSERT_TRUE(Object);
		const FVector2D Place = Object->GetAbsolutePosition() + Object->GetSize() / 2.0f;
		GetHUD()->HandleTouch(0, ETouchType::Began, Place);
		GetHUD()->HandleTouch(0, ETouchType::Ended, Place);
		Frame();
	}
};
