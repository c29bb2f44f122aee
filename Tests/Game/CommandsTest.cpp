#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/GameFixture.h"
#include "World/PlayerController.h"

#include <functional>

TEST(Commands, DoNoHarmBeforeAndAfterTheControllersExist)
{
	const TCHAR* const Names[] = {
		// clang-format off
		TEXT("ForceGC"), TEXT("PG2MemStats"), TEXT("DebugSystemBackButtonPress"), TEXT("SetForceCleanMap"), TEXT("UseMap"), TEXT("IsProfane"), TEXT("DebugFirebaseToFile"), TEXT("TestPerf"), TEXT("ShowXPTables"), TEXT("SetBoxerNameOpponent"), TEXT("BlockIS"), TEXT("BlockISCheck"), TEXT("ResetSubscriptionDailyClaimTimeA"), TEXT("ResetSubscriptionDailyClaimTimeD"), TEXT("ResetPlayerProfile"), TEXT("ReloadPlayerProfile"), TEXT("SetBoxerName"), TEXT("EquipSkin"), TEXT("DebugAddXP"), TEXT("DebugSetFightsRecord"), TEXT("DebugAddFreeRefill"), TEXT("DebugSpendEnergy"), TEXT("DebugAddUnlimitedEnergyTime"), TEXT("DebugAddLastLotteryTime"), TEXT("DebugSetLastLotteryTime"), TEXT("DebugOffsetOfferTimeLimit"), TEXT("DebugResetMailingList"), TEXT("DebugResetShopItemUpgradeHand"), TEXT("DebugAddBoxingPassExp"), TEXT("DebugSetBoxingPassPremiumState"), TEXT("DebugClearRTGData"), TEXT("DebugAddRTGTokens"), TEXT("ABTest"), TEXT("ABTestReset"), TEXT("ResetBoxingNight"), TEXT("ResetBNUnlockedPopup"), TEXT("OnlineFightReset"), TEXT("DifficultyReset"), TEXT("LockTavroContent"), TEXT("UnlockTavroContent"),
		TEXT("ExecuteDeepLink"), TEXT("BuySubscriptionAW"), TEXT("BuySubscriptionDY"), TEXT("BuyMicroSubscription"), TEXT("BuyIAP"), TEXT("RestorePayments"), TEXT("DebugFinishTransactions"), TEXT("DumpStoreDebugInfo"), TEXT("AutoTestTriggerInterstitial"), TEXT("AutoTestTriggerRewardVideo"), TEXT("DebugShowIS"), TEXT("DebugShowRV"), TEXT("DebugShowOW"), TEXT("DebugOnISReady"), TEXT("SetSwrveUserProperty"), TEXT("DebugPush"), TEXT("AddKELPFriend"), TEXT("SendMsg"), TEXT("KELPEchoTest"), TEXT("ShowPopup"), TEXT("GenerateMailingList"), TEXT("PG2WinByKd"), TEXT("PG2LoseByKd"), TEXT("PG2DrawFight"), TEXT("PG2FightStats"), TEXT("DebugSetCamShakeScale"), TEXT("DebugSetCamShakeStart"), TEXT("DebugSetBloodEffectIntensity"), TEXT("DebugSetSweatEffectIntensity"), TEXT("DebugSetHaymakerSlowmoDuration"), TEXT("DebugSetSlowmoEnabled"), TEXT("PG2UnlockChapter"), TEXT("ProfileSetProgress"), TEXT("ShowBNUnlockedPopup"), TEXT("DebugResetBoxingPass"), TEXT("DebugAddRTGPoints"), TEXT("LiveOpsSetEndTime"), TEXT("LiveOpsTaskAddEvent"), TEXT("LiveOpsCompleteTask"), TEXT("LiveOpsCompleteAllTasks"), TEXT("LiveOpsReset"), TEXT("SCJoin"), TEXT("SCForceJoin"), TEXT("SCActiveTournament"), TEXT("SCGetScore"), TEXT("SCDecodeScore"), TEXT("SCRefreshPlayerDayData"), TEXT("SCLoad"), TEXT("SCSave"), TEXT("SCListFights"), TEXT("SCListProfileData"), TEXT("SCPlayerTournaments"), TEXT("SCAddScore"), TEXT("SCSendMessage"), TEXT("SCTestQualifiedPopup"), TEXT("SCTestTournamentEndPopup"), TEXT("PG2StarWon"), TEXT("ResetFavBoosts"), TEXT("DebugSetProfileTutorial"), TEXT("ShowSubscription"), TEXT("MarketingSetBoxerNames"), TEXT("SendGift"), TEXT("ClaimAllGifts"), TEXT("DabugButtonPress"), TEXT("PG2TestPushMessage"), TEXT("TestSendUserIds"), TEXT("TellANZU"), TEXT("DebugConsumeTransaction"), TEXT("MLWriteString"), TEXT("SetUnusedXP"), TEXT("GodModeOn"), TEXT("ExtendedFacebookLoginSuccess"), TEXT("ExtendedFacebookLoginFail"), TEXT("stat")
		// clang-format on
	};
	FGameFixture Game;
	UPG2GameInstance* GameInstance =
		Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), R"({ "gameMode": "PG2GameMode" })"));
	for (int32 Round = 0; Round < 2; ++Round)
	{
		for (const TCHAR* Name : Names)
			EXPECT_TRUE(GEngine->Exec(Game.GetWorld(), *(FString(Name) + TEXT(" 1 2 3")))) << FString(Name).ToUtf8();
		GameInstance->InitControllers();
		Game.Tick(0.2f, 0.1f);
	}
}

TEST(Commands, ChangeThePlayersProfile)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance =
		Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), R"({ "gameMode": "PG2GameMode" })"));
	GameInstance->InitControllers();
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const auto Fighter = [&Profile] { return Profile.GetCurrentFighter(); };
	const struct
	{
		const TCHAR* Command;
		std::function<int64()> Read;
		int64 Expected;
	} Cases[] = {
		{TEXT("DebugAddFreeRefill true 500"), [&] { return Profile.GetCoins(); }, Profile.GetCoins() + 500},
		{TEXT("DebugAddFreeRefill false 7"), [&] { return Profile.GetGems(); }, Profile.GetGems() + 7},
		{TEXT("DebugAddFreeRefill false -7"), [&] { return Profile.GetGems(); }, Profile.GetGems() + 7},
		{TEXT("DebugSetFightsRecord 12 5"), [&] { return Fighter()->GetWins(); }, 12},
		{TEXT("DebugSetFightsRecord 12 5"), [&] { return Profile.GetFightStatsData().GetInt(TEXT("K")); }, 5},
		{TEXT("SetBoxerName Rocky"), [&] { return Fighter()->GetName() == TEXT("Rocky"); }, 1},
		{TEXT("DebugSetProfileTutorial true"), [&] { return Profile.GetServerValue(EPlayerStep::ProfileSeen); }, 1},
		{TEXT("DebugAddBoxingPassExp 30"), [&] { return Profile.GetBoxingPass().Points; }, 30},
		{TEXT("DebugSetBoxingPassPremiumState true"), [&] { return Profile.GetBoxingPass().bPremium; }, 1},
		{TEXT("DebugResetBoxingPass"), [&] { return Profile.GetBoxingPass().Points; }, 0},
		{TEXT("DebugAddRTGTokens 9"), [&] { return Profile.GetRoadToGloryTokens(); }, 9},
		{TEXT("ABTest Gloves 2"), [&] { return Profile.GetABTestTreatment(); }, 2},
		{TEXT("ABTest Gloves red"), [&] { return Profile.GetABTestTreatment(); }, 2},
		{TEXT("ABTestReset"), [&] { return Profile.GetABTestTreatment(); }, 0},
	};
	for (const auto& [Command, Read, Expected] : Cases)
	{
		GEngine->Exec(Game.GetWorld(), Command);
		EXPECT_EQ(Read(), Expected) << FString(Command).ToUtf8();
	}
}

TEST(Commands, TheBackgroundPausesAndGivesBackWhatWas)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	APlayerController* Player = GameInstance->GetFirstLocalPlayerController();
	for (const bool bPaused : {false, true})
	{
		Player->SetPause(bPaused);
		for (int32 Count = 0; Count < 2; ++Count)
			GEngine->Exec(Game.GetWorld(), TEXT("EnterBackground"));
		EXPECT_TRUE(GameInstance->IsInBackground());
		EXPECT_TRUE(Player->IsPaused());
		GEngine->Exec(Game.GetWorld(), TEXT("Reactivate"));
		EXPECT_FALSE(GameInstance->IsInBackground());
		EXPECT_EQ(Player->IsPaused(), bPaused);
	}
}
