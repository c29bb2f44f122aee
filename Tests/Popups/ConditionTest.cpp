#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Popups/PG2PopupController.h"

namespace
{
class Condition : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	UPG2PopupConditionRefill* Popup = Game.GetHUD()->GetNavigation()->ConditionRefill;

	Condition() { FClock::Stop(FDateTime(2026, 2, 1)); }
	~Condition() override { FClock::Restart(); }

	int32 GetConditionAfter(double Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		Popup->UpdateCondition();
		return Profile->GetCondition();
	}
	void Tap(const TCHAR* Area)
	{
		const UTWHUDObject* Button = FCareerMapFixture::Find(Popup, Area);
		const FVector2D Middle = Button->GetAbsolutePosition() + Button->GetSize() / 2.0f;
		Game.GetHUD()->HandleTouch(0, ETouchType::Began, Middle);
		Game.GetHUD()->HandleTouch(0, ETouchType::Ended, Middle);
	}
	/** The fighter has none left. */
	void Exhaust()
	{
		for (int32 Fight = 0; Fight < Profile->GetMaxCondition(); ++Fight)
		{
			Popup->RecordFightStart();
			Popup->UpdateCondition();
		}
	}
};
}

TEST_F(Condition, FightsCostItAndRestBringsItBack)
{
	ASSERT_EQ(Profile->GetMaxCondition(), 3);
	EXPECT_EQ(GetConditionAfter(0), 3);
	Popup->RecordFightStart();
	// In the ring nobody rests.
	EXPECT_EQ(GetConditionAfter(5000), 2);
	EXPECT_EQ(GetConditionAfter(0), 2);

	const int32 LastPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(2);
	EXPECT_EQ(GetConditionAfter(LastPoint - 1), 2);
	EXPECT_EQ(GetConditionAfter(1), 3);
	EXPECT_EQ(GetConditionAfter(1000000), 3);

	Exhaust();
	EXPECT_EQ(Profile->GetCondition(), 0);
	EXPECT_EQ(GetConditionAfter(1000000), 3);
}

TEST_F(Condition, SecondsAndPointsAreTheSameBothWays)
{
	for (const int64 Seconds : {0, 100, 1164, 1500, 2035, 2600})
	{
		float Progress = 0.0f;
		const int32 Level = Popup->ComputeRegeneratedLevel(Seconds, Progress);
		EXPECT_EQ(Popup->GetSecondsForLevel(Level, Progress), Seconds);
	}
}

TEST_F(Condition, NothingIsLostWhenTheClockGoesBackOrTheFighterGrows)
{
	Exhaust();
	const int32 FirstPoint = UPG2ControllerRangeValues::Get()->GetEnergyRefillTime(4);
	EXPECT_EQ(GetConditionAfter(FirstPoint), 1);
	FClock::SetUtc(FClock::GetUtc() - FTimespan::FromSeconds(86400));
	EXPECT_EQ(GetConditionAfter(0), 1);

	Popup->SetConditionSlots(5, false);
	EXPECT_EQ(Profile->GetCondition(), 1);
	Popup->SetConditionSlots(6, true);
	EXPECT_EQ(Profile->GetCondition(), 6);
}

TEST_F(Condition, CanBeBoughtOrGiven)
{
	Exhaust();
	Game.GetHUD()->GetNavigation()->OpenEnergyRefill();
	EXPECT_EQ(Game.GetHUD()->GetPopupController()->GetTopPopup(), Popup);
	Profile->SpendGems(Profile->GetGems());
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetCondition(), 0);
	Game.TapKey(EKeys::Android_Back);

	Profile->AddGems(100);
	Tap(TEXT("area_btn_refill"));
	EXPECT_EQ(Profile->GetCondition(), 1);
	Profile->GiveFreeFullRefills(1, TEXT("Test"));
	Popup->UpdateCondition();
	Tap(TEXT("area_btn_full_refill"));
	EXPECT_EQ(Profile->GetCondition(), 3);
	EXPECT_EQ(Profile->GetFreeFullRefills(), 0);
	EXPECT_GT(Profile->GetGems(), 90);
}
