/*
 * Checks the small widgets that the menus share: texts, effects, button focus, particles, the
 * timer and the avatar. The tests make their widgets by hand on the fixture's game instance. Where
 * time matters they let frames pass through the fixture and then look at the widget's public
 * state, such as its font, colour, place or visibility. The culture is shared by the whole
 * process, so the fixture sets it back to English at the end.
 */
#include "Core/Culture/Internationalization.h"
#include "MenuHUD/MenuFixture.h"
#include "Object/AssetLoading.h"
#include "Object/StrongObjectPtr.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Canvas/Font.h"
#include "UI/Widgets/Geometry.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2ParticleEmitterWidget.h"
#include "UMG/Common/PG2ParticleWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/PG2UMGSpecialFXWidget.h"

namespace
{
UPG2TextBlock* MakeText(const TCHAR* FontPath, int32 Size)
{
	UPG2TextBlock* Text = NewObject<UPG2TextBlock>();
	Text->Font.FontObject = LoadObject<UFont>(nullptr, FontPath);
	Text->Font.Size = Size;
	return Text;
}

class CommonWidgets : public testing::Test
{
protected:
	FMenuFixture Game;

	// Without this the last culture of a test would leak into the tests that run after it.
	~CommonWidgets() override { FInternationalization::Get().SetCurrentCulture(TEXT("en")); }
};
}

TEST_F(CommonWidgets, TextsUseAFontThatHasTheLanguagesLetters)
{
	constexpr const TCHAR* Numbers = TEXT("/Game/GUI/Fonts/Tandelle.Tandelle");
	constexpr const TCHAR* Texts = TEXT("/Game/GUI/Fonts/Oswald-Medium_Font.Oswald-Medium_Font");
	const struct
	{
		const TCHAR* Culture;
		const TCHAR* From;
		int32 FromSize;
		bool bKeepsSize;
		const TCHAR* Font;
		int32 Size;
	} Cases[] = {
		{TEXT("en"), Numbers, 70, false, TEXT("Tandelle"), 70},
		{TEXT("ja"), Numbers, 70, false, TEXT("ChihayaGothic"), 36},
		{TEXT("ja"), Numbers, 70, true, TEXT("ChihayaGothic"), 70},
		{TEXT("ko"), Numbers, 70, false, TEXT("gulim"), 33},
		{TEXT("tr"), Texts, 19, false, TEXT("Impact"), 18},
	};
	// The culture and the flag are in place before the number is set, and the font is looked at
	// afterwards. With the flag on, Japanese still changes the font but keeps size 70 instead of
	// going down to 36.
	for (const auto& Case : Cases)
	{
		FInternationalization::Get().SetCurrentCulture(Case.Culture);
		UPG2TextBlock* Text = MakeText(Case.From, Case.FromSize);
		Text->bTurnOffAutomaticLanguageFontScalling = Case.bKeepsSize;
		Text->SetNumericIntegerString(1234567);
		EXPECT_TEXT(Text->Font.FontObject->GetName(), Case.Font);
		EXPECT_EQ(Text->Font.Size, Case.Size) << FString(Case.Culture).ToUtf8();
	}
}

TEST_F(CommonWidgets, EffectsEndWhereTheyShould)
{
	UPG2UMGSpecialFXWidget* Effects = CreateWidget<UPG2UMGSpecialFXWidget>(Game.GameInstance);
	Effects->AddToViewport();
	Game.Frame();
	UPG2TextBlock* Text = MakeText(TEXT("/Game/GUI/Fonts/Impact.Impact"), 20);
	// The text belongs to no widget tree, so this pointer is what keeps the garbage collector from
	// taking it while frames pass.
	const TStrongObjectPtr<UPG2TextBlock> KeepAlive(Text);
	Text->SetRenderTranslation({5.0f, 5.0f});
	Text->SetString(TEXT("100"));
	// Counts from the 100 that the text shows to 0 in one second, so a quarter of a second later
	// it shows 75.
	Effects->CountTo(Text, 0, 1.0f, 1.0f, 0.0f);
	Effects->Shake(Text, 30.0f, 30.0f, 10.0f, 10.0f, 1.0f);
	Game.Frame(0.25f);
	EXPECT_TEXT(Text->GetText().ToString(), TEXT("75"));
	// One that begins while the widget is off its place.
	Effects->Shake(Text, 30.0f, 30.0f, 10.0f, 10.0f, 0.5f);
	// With the quarter above this makes 1.5 seconds, which is past the end of the count.
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Game.Frame(0.25f);
	EXPECT_TEXT(Text->GetText().ToString(), TEXT("0"));
	// The second shake began while the first had moved the text. Had it taken that place for the
	// resting place, the text would end beside (5, 5).
	EXPECT_EQ(Text->RenderTransform.Translation, FVector2D(5.0f, 5.0f));
}

TEST_F(CommonWidgets, FocusBrightensButtonsAndIsUndone)
{
	UPG2UserWidget* Widget = CreateWidget<UPG2UserWidget>(Game.GameInstance);
	UPG2Button* Button = NewObject<UPG2Button>();
	// A factor below one must not brighten the widget around the button, so it stays white.
	Widget->FocusButtons({Button}, 0.5f);
	EXPECT_EQ(Widget->ColorAndOpacity, FLinearColor::White);
	Widget->FocusButtons({Button}, 4.0f);
	// Focusing twice replaces the first factor: the widget gets 1 / 2 = 0.5 and the button 2,
	// which multiply to 1. If the factors piled up, they would be 1 / 8 and 8.
	Widget->FocusButtons({Button}, 2.0f);
	EXPECT_EQ(Widget->ColorAndOpacity, FLinearColor(0.5f, 0.5f, 0.5f));
	EXPECT_EQ(Button->ColorAndOpacity, FLinearColor(2.0f, 2.0f, 2.0f));
	Widget->UnfocusButtons();
	EXPECT_EQ(Widget->ColorAndOpacity, FLinearColor::White);
	EXPECT_EQ(Button->ColorAndOpacity, FLinearColor::White);
}

TEST_F(CommonWidgets, ParticlesFlyAgainAndAgain)
{
	UPG2ParticleEmitterWidget* Emitter = CreateWidget<UPG2ParticleEmitterWidget>(Game.GameInstance);
	Emitter->Particles = {UPG2ParticleWidget::StaticClass()};
	Emitter->AddToViewport();
	Game.Frame();
	Game.Frame();
	ASSERT_EQ(Emitter->RuntimeParticlePool.Num(), 9);
	// A particle counts as flying while it is visible; the pool itself keeps its particles when
	// they are hidden.
	const auto CountFlying = [Emitter]
	{
		int32 Count = 0;
		for (const UPG2ParticleWidget* Particle : Emitter->RuntimeParticlePool)
			Count += Particle->IsVisible();
		return Count;
	};
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Game.Frame();
	EXPECT_EQ(CountFlying(), 9);
	Emitter->Stop();
	// Stopping needn't hide the particles at once, but after five frames none may be left.
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Game.Frame();
	EXPECT_EQ(CountFlying(), 0);
	Emitter->Play();
	// One frame is enough here, as all nine particles must be taken up again from the pool.
	Game.Frame();
	EXPECT_EQ(CountFlying(), 9);
}

TEST_F(CommonWidgets, AClockThatBeginsAnewIsNoLongerInItsLastHour)
{
	UPG2ControlTimerWidget* Timer = CreateWidget<UPG2ControlTimerWidget>(Game.GameInstance);
	Timer->Initialize();
	// One timer goes through all three rounds. The second shows that the red and the outline are
	// taken back, the third that they can return.
	for (const bool bLastHour : {true, false, true})
	{
		Timer->StartTimer(bLastHour ? 60.0f : 7200.0f);
		// The limit is 3600 seconds: 60 lies within the last hour, 7200 outside it.
		Timer->SetTimerParams(3600.0f, FLinearColor::Red, true);
		Timer->GetTimeLeft();
		EXPECT_EQ(Timer->TextBlockRef->ColorAndOpacity == FLinearColor::Red, bLastHour);
		EXPECT_EQ(Timer->TextBlockRef->Font.OutlineSettings.OutlineSize, bLastHour ? 1 : 0);
	}
}

TEST_F(CommonWidgets, ThePlayerHasHisOwnPictureInRankings)
{
	constexpr int32 Account = 5;
	const FString Picture = TEXT("IT_players_profile_avatar_3");
	UPG2PlayerProfile& Player = *Game.GameInstance->GetPlayerProfile();
	// The profile must know its account, since the avatar widget tells the player from others by
	// this number.
	Player.SetAccountId(Account);
	Player.SetAvatarId(Picture);
	UPG2ControlPlayerAvatarWidget* Avatar = CreateWidget<UPG2ControlPlayerAvatarWidget>(Game.GameInstance);
	Avatar->Initialize();
	// The server hasn't heard of it yet.
	Avatar->SetPlayer(Account, FString());
	EXPECT_EQ(Avatar->AvatarImage->TWImageAtlasName, Picture);
	// The same empty picture name with another account must not fall back to the player's own
	// picture.
	Avatar->SetPlayer(Account + 1, FString());
	EXPECT_NE(Avatar->AvatarImage->TWImageAtlasName, Picture);
}
