#include "HUD/HUDFixture.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"
#include "HUD/TWHUDButton.h"

namespace
{
class ButtonTest : public testing::Test
{
protected:
	const FHUDFixture Game;
	USoundBase* Click = NewObject<USoundBase>();
	UTWHUDButton* Button;
	std::string Events;

	ButtonTest()
	{
		Game.HUD->Images = UPG2HUDAssets::Create(Game.HUD);
		Game.HUD->Images->ClickSound = Game.HUD->Images->SoundsData.Add({{}, Click});
		Button = UTWHUDButton::Create(Game.Root);
		Button->Position = {100.0f, 100.0f};
		Button->Size = {50.0f, 20.0f};
		const auto Write = [this](FTWHUDButtonEvent& Event, const char* Text) {
			Event.AddLambda(
				[this, Text](UTWHUDButton* Sender) { Events += Text + std::to_string(Sender->GetStatus()); });
		};
		Write(Button->OnPressed, "pressed");
		Write(Button->OnReleased, " released");
		Write(Button->OnCancelled, " cancelled");
		Button->OnHeld.AddLambda([this](UTWHUDButton*, float Seconds) { Events += Seconds == 0.05f ? " held" : " ?"; });
	}

	bool Touch(ETouchType::Type Type, float X, float Y) { return Game.HUD->HandleTouch(0, Type, {X, Y}); }
	bool IsClickHeard() const { return FAudioDevice::Get().IsPlaying(Click); }
};
}

TEST_F(ButtonTest, IsPressedHeldAndReleased)
{
	Touch(ETouchType::Began, 110, 110);
	EXPECT_FALSE(IsClickHeard());
	Game.Frame(0.05f);
	EXPECT_GT(Button->Scale.X, 0.9f);
	EXPECT_LT(Button->Scale.X, 1.0f);
	for (int32 Frame = 0; Frame < 3; ++Frame)
		Game.Frame(0.05f);
	EXPECT_EQ(Button->Scale, FVector2D(0.9f));

	Touch(ETouchType::Ended, 110, 110);
	EXPECT_TRUE(IsClickHeard());
	EXPECT_EQ(Events, "pressed1 held held held held released0");
	Game.Frame(0.2f);
	EXPECT_EQ(Button->Scale, FVector2D(1.0f));
}

TEST_F(ButtonTest, IsCancelledByAFingerThatLeaves)
{
	Button->bAnimateOnTouch = false;
	Touch(ETouchType::Began, 110, 110);
	Touch(ETouchType::Moved, 10, 10);
	Touch(ETouchType::Ended, 10, 10);
	EXPECT_EQ(Events, "pressed1 cancelled0");
	EXPECT_FALSE(IsClickHeard());
	Game.Frame(0.05f);
	EXPECT_EQ(Button->Scale, FVector2D(1.0f));
}

TEST_F(ButtonTest, ReachesAsFarAsItsMargins)
{
	Button->SetTouchMargins(5, 6, 7, 8);
	const struct
	{
		float X;
		float Y;
		bool bHit;
	} Cases[] = {
		{95, 94, true}, {94, 94, false}, {95, 93, false}, {157, 128, true}, {158, 128, false}, {157, 129, false}};
	for (const auto& Case : Cases)
	{
		EXPECT_EQ(Touch(ETouchType::Began, Case.X, Case.Y), Case.bHit) << Case.X << " " << Case.Y;
		Touch(ETouchType::Ended, Case.X, Case.Y);
	}
	Button->Disable();
	EXPECT_FALSE(Touch(ETouchType::Began, 110, 110));
	EXPECT_EQ(Button->Alpha, 0.5f);
	Touch(ETouchType::Ended, 110, 110);
	Button->Enable();
	EXPECT_TRUE(Touch(ETouchType::Began, 110, 110));
}

TEST_F(ButtonTest, IsSilentWhileTheHUDIs)
{
	FAudioDevice& Device = FAudioDevice::Get();
	Game.HUD->SetUISoundsMuted(true);
	Touch(ETouchType::Began, 110, 110);
	Touch(ETouchType::Ended, 110, 110);
	Game.HUD->PlayUISound(Click);
	EXPECT_FALSE(IsClickHeard());

	Game.HUD->SetUISoundsMuted(false);
	for (USoundBase* Sound : {NewObject<USoundBase>(), Click})
		Game.HUD->PlayUISound(Sound);
	Game.HUD->StopUISound(Click, 0.0f, true);
	ASSERT_EQ(Device.GetActiveSounds().Num(), 1);
	Game.HUD->FadeOutAllSounds(1.0f, true, false, 0.25f);
	EXPECT_EQ(Device.GetActiveSounds()[0].TargetVolume, 0.25f);
	Game.HUD->StopUISound(Click);
	EXPECT_FALSE(IsClickHeard());
}
