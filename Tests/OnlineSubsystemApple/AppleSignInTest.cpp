/*
 * Plays the Apple sign-in of a running game against scripted answers, and checks when the player
 * counts as logged in and which user id the profile keeps. Start() ends the running game and
 * begins another, so a second call within a test acts as a restart, and Pass() ticks the game so
 * that an answer can arrive. The scripted account and answer belong to no single game, so
 * TearDown() puts them back for the next test.
 */
#include "Game/PG2GameInstance.h"
#include "Online/OnlineSubsystem.h"
#include "Online/ScriptedAccounts.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/PG2ControllerAppleID.h"
#include "Support/GameFixture.h"

namespace
{
class AppleSignIn : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	virtual void SetUp() override { ScriptedAccounts::Open(TEXT("APPLE"), TEXT("Rocky")); }
	virtual void TearDown() override
	{
		ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
		ScriptedAccounts::Open(TEXT("APPLE"), FString());
	}
	UPG2ControllerAppleID& Start()
	{
		// Take the reference anew after each call, because GameInstance then points to the new
		// game.
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		GameInstance->InitControllers();
		Pass();
		return *GameInstance->GetControllerAppleID();
	}
	void Pass()
	{
		for (int32 Frame = 0; Frame < 5; ++Frame)
			Game.Tick(0.1f);
	}
	const FString& GetKnownUser() const { return GameInstance->GetPlayerProfile()->GetAppleUserId(); }
};
}

TEST_F(AppleSignIn, LastsUntilThePlayerSignsOut)
{
	UPG2ControllerAppleID& First = Start();
	EXPECT_FALSE(First.IsLoggedIn());
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Cancel);
	First.Login(false);
	Pass();
	EXPECT_FALSE(First.IsLoggedIn());
	EXPECT_TEXT(GetKnownUser(), TEXT(""));

	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	First.Login(false);
	Pass();
	EXPECT_TRUE(First.IsLoggedIn());
	EXPECT_FALSE(GetKnownUser().IsEmpty());

	// The next start asks nobody.
	IOnlineSubsystem::Register(TEXT("APPLE"), nullptr);
	UPG2ControllerAppleID& Second = Start();
	EXPECT_TRUE(Second.IsLoggedIn());
	Second.Logout();
	Pass();
	EXPECT_FALSE(Second.IsLoggedIn());
	EXPECT_TEXT(GetKnownUser(), TEXT(""));
}

TEST_F(AppleSignIn, AsksAnewWhenItsPermissionWasTakenBack)
{
	UPG2ControllerAppleID& First = Start();
	First.Login(false);
	Pass();
	ASSERT_TRUE(First.IsLoggedIn());

	IOnlineSubsystem::Register(TEXT("APPLE"), nullptr);
	// Cancel holds before the game starts, so the remembered sign-in isn't confirmed, yet its id
	// stays until the player is asked.
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Cancel);
	UPG2ControllerAppleID& Second = Start();
	EXPECT_FALSE(Second.IsLoggedIn());
	EXPECT_FALSE(GetKnownUser().IsEmpty()) << "The start asks nobody.";

	// The player taps the button, and says no, and then yes.
	Second.Login(false);
	Pass();
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	// The refused login has cleared the id that the start left alone.
	EXPECT_TEXT(GetKnownUser(), TEXT(""));
	Second.Login(false);
	Pass();
	EXPECT_TRUE(Second.IsLoggedIn());
}
