#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"
#include "Training/PG2ControllerMinigames.h"

TEST(ControllerMinigames, TakesItsNumbersFromTheLastRow)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	FPG2OnlineSettingsStore& Store = Instance->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(
		TEXT("AllResources"), TEXT("{\"Minigames.KdCount\":2,\"Minigames.Kd_00\":\"A\",\"Minigames.Kd_01\":\"B\"}"));
	Store.SetSectionFromText(TEXT("A"), TEXT("{\"FreezeTime\":9}"));
	Store.SetSectionFromText(TEXT("B"), TEXT("{\"Difficulty2Speed\":\"30\"}"));

	UPG2ControllerMinigames* Minigames = NewObject<UPG2ControllerMinigames>();
	Minigames->Init(Instance);
	EXPECT_EQ(UPG2ControllerMinigames::Get(), Minigames);
	EXPECT_EQ(Minigames->GetKdParams().GetDifficulty(2).Speed, 30.0f);
	EXPECT_EQ(Minigames->GetKdParams().FreezeTime, 0.5f);
}
