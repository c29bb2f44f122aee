#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

TEST(GameVisuals, FollowTheConfiguration)
{
	FGameFixture Fixture;
	UPG2GameInstance* Game = Fixture.Start<UPG2GameInstance>();
	FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
	const auto Read = [&](const TCHAR* Section)
	{
		Store.SetSectionFromText(TEXT("GameVisualsConfig"), Section);
		UPG2ControllerGameVisuals* Visuals = NewObject<UPG2ControllerGameVisuals>(Game);
		Visuals->Init(Game);
		return Visuals;
	};

	const UPG2ControllerGameVisuals* Usual = Read(TEXT("{}"));
	EXPECT_TRUE(Usual->TurnOffDefaultHaymakerSlowmo);
	EXPECT_EQ(Usual->GetComboCameraShakeScale(2), 0.0f);
	EXPECT_FLOAT_EQ(Usual->GetComboCameraShakeScale(3), 0.8f);
	EXPECT_FLOAT_EQ(Usual->GetComboCameraShakeScale(5), 4.255f);
	EXPECT_FLOAT_EQ(Usual->GetComboCameraShakeScale(9), 7.71f);

	UPG2ControllerGameVisuals* Changed =
		Read(TEXT("{\"HaymakerSlowmoTimeDilitation\":-1,\"PerfectDodgeWindow\":0,"
				  "\"HaymakerChargeCameraShakeMultiplyer\":\"4\",\"BloodIntensity\":1,"
				  "\"HaymakerSlowmoEnabled\":\"false\",\"CameraShakeCurve\":\"0,1;x,2\"}"));
	EXPECT_EQ(Changed->GetHaymakerSlowmoTimeDilation(), 0.1f);
	EXPECT_FALSE(Changed->IsPerfectDodgeEnabled());
	EXPECT_EQ(Changed->GetHaymakerChargeCameraShakeMultiplier(), 1.0f);
	EXPECT_EQ(Changed->GetBloodIntensity(), 1);
	EXPECT_FALSE(Changed->TurnOffDefaultHaymakerSlowmo);
	EXPECT_FLOAT_EQ(Changed->GetComboCameraShakeScale(8), 3.0f);
	Changed->SetCameraShakeMultiplierOverride(2.0f);
	Changed->ReadConfig(*Game->GetControllerOnlineSettings());
	EXPECT_EQ(Changed->GetCameraShakeMultiplier(), 2.0f);
	EXPECT_FLOAT_EQ(Changed->GetComboCameraShakeScale(0), 1.0f);
}
