/*
 * Runs a scripted play against a local test server while the profile on that server is changed as
 * if the player had been on another device. The script reaches the C++ side through console
 * commands registered here: some act on the running game, and PlayElsewhere rewrites the server's
 * copy. A result of 0 from the run means success.
 */
#include "Career/MapTutorial.h"
#include "Core/Console.h"
#include "EventScreens/PG2BoxingNightMenu.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Lottery/LotteryLesson.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"

static UPG2GameInstance& GetGame()
{
	return *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
}

TEST(ElsewherePlay, OpenScreensShowWhatHeDidThere)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	TArray<FName> Commands;
	// Remembers the name as well as registering it, so the cleanup at the end can't miss a
	// command.
	const auto Add = [&Commands](const TCHAR* Name, TFunction<void(const TArray<FString>&)> Run)
	{
		Commands.Add(Name);
		IConsoleManager::Get().RegisterConsoleCommand(Name, Run);
	};
	Add(TEXT("Begin"),
		[](const TArray<FString>&)
		{
			UPG2PlayerProfile& Profile = *GetGame().GetPlayerProfile();
			Profile.SetServerValue(EPlayerStep::MapLesson, MapTutorial::Finished);
			Profile.SetServerValue(EPlayerStep::LotteryLesson, LotteryLesson::Finished);
			Profile.SetServerValue(EPlayerStep::BoxingNightLesson, BNMTS_End);
			Profile.Save();
		});
	Add(TEXT("GiveCards"),
		[](const TArray<FString>&)
		{
			UPG2DailyLotteryManager::Get()->GiveReward(TEXT("GOLD"), 2, TEXT("Test"));
			GetGame().GetPlayerProfile()->Save();
		});
	Add(TEXT("OpenMenu"),
		[](const TArray<FString>& Words) { GetGame().GetMenuHUD()->GetNavigation()->OpenPanel(*Words[0]); });
	// The first word is required, the second is optional and names gloves to equip. With "5" as
	// the first word, the stored friends text becomes "Diamonds 5,".
	Add(TEXT("PlayElsewhere"),
		[&Server](const TArray<FString>& Words)
		{
			EXPECT_TRUE(Server.ChangeProfile(
				[&Words](UPG2PlayerProfile& Profile)
				{
					for (const FString& Card : Profile.GetOwnedItemKeys())
						Profile.SetOwnedItemCount(Card, 0);
					if (Words.Num() > 1)
						Profile.GetCurrentFighter()->EquipItem(ECustomizableAppearanceType::ECAT_Gloves, Words[1]);
					Profile.SetBoxingNightResult(0, Profile.GetBoxingNightResult(0) + 1);
					Profile.GetFriendsData().Set(TEXT("GL"), TEXT("Diamonds ") + Words[0] + TEXT(","));
					Profile.GetRoadToGloryData().SetInt(TEXT("JoinTimestamp"), 1);
					Profile.GetRoadToGloryData().Set(TEXT("CurrentPointsLeftSide"), Words[0]);
					Profile.GetMenuMarks().FighterCreatorVisits = 1;
					// Raises the change counter by 100, so this state is numbered well above the
					// one it was made from.
					Profile.MarkChanged(Profile.GetChangeCounter() + 100);
				}));
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("Elsewhere.play")), 0);
	// PlayElsewhere refers to the local server, so the commands must be gone before this function
	// returns.
	for (const FName Command : Commands)
		IConsoleManager::Get().UnregisterConsoleCommand(Command);
}
