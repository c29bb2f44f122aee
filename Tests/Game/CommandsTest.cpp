#include "Game/PG2GameInstance.h"
#include "Support/GameFixture.h"
#include "World/PlayerController.h"

TEST(Commands, DoNoHarmBeforeAndAfterTheControllersExist)
{
	const TCHAR* const Names[] = {
		// clang-format off
		TEXT("ForceGC"), TEXT("PG2MemStats"), TEXT("DebugSystemBackButtonPress"), TEXT("SetForceCleanMap"), TEXT("UseMap"), TEXT("IsProfane"), TEXT("DebugFirebaseToFile"), TEXT("TestPerf"), TEXT("ShowXPTables"), TEXT("SetBoxerNameOpponent"), TEXT("BlockIS"), TEXT("BlockISCheck"), TEXT("ResetSubscriptionDailyClaimTimeA"), TEXT("ResetSubscriptionDailyClaimTimeD"), TEXT("ResetPlayerProfile"), TEXT("ReloadPlayerProfile"), TEXT("SetBoxerName"), TEXT("EquipSkin"), TEXT("DebugAddXP"), TEXT("DebugSetFightsRecord"), TEXT("DebugAddFreeRefill"), TEXT("DebugSpendEnergy"), TEXT("DebugAddUnlimitedEnergyTime"), TEXT("DebugAddLastLotteryTime"), TEXT("DebugSetLastLotteryTime"), TEXT("DebugOffsetOfferTimeLimit"), TEXT("DebugResetMailingList"), TEXT("DebugResetShopItemUpgradeHand"), TEXT("DebugAddBoxingPassExp"), TEXT("DebugSetBoxingPassPremiumState"), TEXT("DebugClearRTGData"), TEXT("DebugAddRTGTokens"), TEXT("ABTest"), TEXT("ABTestReset"), TEXT("ResetBoxingNight"), TEXT("ResetBNUnlockedPopup"), TEXT("OnlineFightReset"), TEXT("DifficultyReset"), TEXT("LockTavroContent"), TEXT("UnlockTavroContent"),
		TEXT("ExecuteDeepLink"), TEXT("BuySubscriptionAW"), TEXT("BuySubscriptionDY"), TEXT("BuyMicroSubscription"), TEXT("BuyIAP"), TEXT("RestorePayments"), TEXT("DebugFinishTransactions"), TEXT("DumpStoreDebugInfo"), TEXT("AutoTestTriggerInterstitial"), TEXT("AutoTestTriggerRewardVideo"), TEXT("DebugShowIS"), TEXT("DebugShowRV"), TEXT("DebugShowOW"), TEXT("DebugOnISReady"), TEXT("SetSwrveUserProperty"), TEXT("DebugPush"), TEXT("AddKELPFriend"), TEXT("SendMsg"), TEXT("KELPEchoTest"), TEXT("ShowPopup"), TEXT("GenerateMailingList"), TEXT("PG2WinByKd"), TEXT("PG2LoseByKd"), TEXT("PG2DrawFight"), TEXT("PG2FightStats"), TEXT("DebugSetCamShakeScale"), TEXT("DebugSetCamShakeStart"), TEXT("DebugSetBloodEffectIntensity"), TEXT("DebugSetSweatEffectIntensity"), TEXT("DebugSetHaymakerSlowmoDuration"), TEXT("DebugSetSlowmoEnabled"), TEXT("PG2UnlockChapter"), TEXT("ProfileSetProgress"), TEXT("ShowBNUnlockedPopup"), TEXT("DebugResetBoxingPass"), TEXT("DebugAddRTGPoints"), TEXT("LiveOpsSetEndTime"), TEXT("LiveOpsTaskAddEvent"), TEXT("LiveOpsCompleteTask"), TEXT("LiveOpsCompleteAllTasks"), TEXT("LiveOpsReset"), TEXT("SCJoin"), TEXT("SCForceJoin"), TEXT("SCActiveTournament"), TEXT("SCGetScore"), TEXT("SCDecodeScore"), TEXT("SCRefreshPlayerDayData"), TEXT("SCLoad"), TEXT("SCSave"), TEXT("SCListFights"), TEXT("SCListProfileData"), TEXT("SCPlayerTournaments"), TEXT("SCAddScore"), TEXT("SCSendMessage"), TEXT("SCTestQualifiedPopup"), TEXT("SCTestTournamentEndPopup"), TEXT("PG2StarWon"), TEXT("ResetFavBoosts"), TEXT("MarketingSetBoxerNames"), TEXT("SendGift"), TEXT("ClaimAllGifts"), TEXT("DabugButtonPress"), TEXT("PG2TestPushMessage")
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

TEST(Commands, TheBackgroundPausesAndGivesBackWhatWas)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	APlayerController* Player = GameInstance->GetFirstLocalPlayerController();
	for (const bool bPaused : {false, true})
	{
		Player->SetPause(bPaused);
		GEngine->Exec(Game.GetWorld(), TEXT("EnterBackground"));
		EXPECT_TRUE(GameInstance->IsInBackground());
		EXPECT_TRUE(Player->IsPaused());
		GEngine->Exec(Game.GetWorld(), TEXT("Reactivate"));
		EXPECT_FALSE(GameInstance->IsInBackground());
		EXPECT_EQ(Player->IsPaused(), bPaused);
	}
}
