#pragma once

#include "World/CheatManager.h"
#include "PG2CheatManager.generated.h"

class UPG2ControllerStarChampionship;
class UPG2GameInstance;
enum class EFightResult : uint8;
enum class ESocialServiceState : uint8;
enum class ESocialServiceType : uint8;

/** What developers and tests type into the console; the game instance has more of it. */
UCLASS()
class UPG2CheatManager : public UCheatManager
{
	GENERATED_BODY()

public:
	// clang-format off
	/** Runs what a link outside the game would. */
	UFUNCTION(Exec) void ExecuteDeepLink(const FString& Deeplink);
	UFUNCTION(Exec) void BuySubscriptionAW();
	UFUNCTION(Exec) void BuySubscriptionAM();
	UFUNCTION(Exec) void BuySubscriptionAY();
	UFUNCTION(Exec) void BuySubscriptionDW();
	UFUNCTION(Exec) void BuySubscriptionDM();
	UFUNCTION(Exec) void BuySubscriptionDY();
	UFUNCTION(Exec) void BuyMicroSubscription();
	UFUNCTION(Exec) void BuyIAP(const FString& ItemId);
	UFUNCTION(Exec) void RestorePayments();
	UFUNCTION(Exec) void ShowSubscription();
	UFUNCTION(Exec) void DebugFinishTransactions();
	UFUNCTION(Exec) void DebugConsumeTransaction() { DebugFinishTransactions(); }
	UFUNCTION(Exec) void DumpStoreDebugInfo();
	UFUNCTION(Exec) void AutoTestTriggerInterstitial();
	UFUNCTION(Exec) void AutoTestTriggerRewardVideo();
	/** Adverts without asking whether the player should see one: between screens, for a reward, and the offer wall. */
	UFUNCTION(Exec) void DebugShowIS();
	UFUNCTION(Exec) void DebugShowRV();
	UFUNCTION(Exec) void DebugShowOW();
	UFUNCTION(Exec) void DebugOnISReady();
	UFUNCTION(Exec) void SetSwrveUserProperty(const FString& PropertyName, const FString& PropertyValue);
	/** Tells all services again who the player is, if they may know it. */
	UFUNCTION(Exec) void TestSendUserIds();
	/** What the adverts in the arenas tell: Impression or Empty with a number, ProgressComplete or Complete. */
	UFUNCTION(Exec) void TellANZU(const FString& Event, const FString& ChannelName, int32 Count);
	/** As from the makers of the game; "push.Receive" sends others. */
	UFUNCTION(Exec) void PG2TestPushMessage();
	/** Reminds the player in a minute. */
	UFUNCTION(Exec) void DebugPush(const FString& Title, const FString& Desc, const FString& Action, const FString& Deeplink);

	UFUNCTION(Exec) void AddKELPFriend(int32 Id);
	UFUNCTION(Exec) void SendMsg(int32 Id, const FString& Msg);
	UFUNCTION(Exec) void KELPEchoTest(int32 Size);
	UFUNCTION(Exec) void SendGift(int32 AccountId, const FString& Reward);
	UFUNCTION(Exec) void ClaimAllGifts();
	UFUNCTION(Exec) void DabugButtonPress(int32 Button, int32 Param, const FString& Options);
	UFUNCTION(Exec) void ShowPopup(const FString& PopupName);
	UFUNCTION(Exec) void GenerateMailingList();
	/** Who has signed up, from that place on. */
	UFUNCTION(Exec) void ShowMailingList(int32 From, int32 Count);

	UFUNCTION(Exec) void PG2WinByKd();
	UFUNCTION(Exec) void PG2LoseByKd();
	UFUNCTION(Exec) void PG2DrawFight();
	UFUNCTION(Exec) void PG2FightStats();
	/** 255 for the keys of whoever tests. */
	UFUNCTION(Exec) void DebugSetControlScheme(int32 Scheme);
	UFUNCTION(Exec) void DebugSetCamShakeScale(float Scale);
	UFUNCTION(Exec) void DebugSetCamShakeStart(int32 ComboStartShake);
	UFUNCTION(Exec) void DebugSetBloodEffectIntensity(int32 Intensity);
	UFUNCTION(Exec) void DebugSetSweatEffectIntensity(int32 Intensity);
	UFUNCTION(Exec) void DebugSetHaymakerSlowmoDuration(float Duration);
	UFUNCTION(Exec) void DebugSetSlowmoEnabled(bool bState);

	/** The shop proposes no boost any more that the player has had. */
	UFUNCTION(Exec) void ResetFavBoosts();
	/** Whether the player knows the screen about himself. */
	UFUNCTION(Exec) void DebugSetProfileTutorial(bool bInstate);
	/** The names that stand beside the bars, for pictures and films. */
	UFUNCTION(Exec) void MarketingSetBoxerNames(const FString& P1Name, const FString& P2Name);

	/** Wins the next fight of the current chapter. */
	UFUNCTION(Exec) void PG2StarWon();
	/** Wins every fight of the chapters before this one. */
	UFUNCTION(Exec) void PG2UnlockChapter(int32 Chapter);
	UFUNCTION(Exec) void ProfileSetProgress(const FString& Param);
	UFUNCTION(Exec) void ShowBNUnlockedPopup();
	UFUNCTION(Exec) void DebugResetBoxingPass();
	UFUNCTION(Exec) void DebugAddRTGPoints(int32 InPoints);
	UFUNCTION(Exec) void LiveOpsSetEndTime(int32 TimeInSeconds);
	UFUNCTION(Exec) void LiveOpsTaskAddEvent(int32 TaskIndex);
	UFUNCTION(Exec) void LiveOpsCompleteTask(int32 TaskIndex);
	UFUNCTION(Exec) void LiveOpsCompleteAllTasks();
	UFUNCTION(Exec) void LiveOpsReset();

	// For the star championship that the player has joined, or the open class.
	UFUNCTION(Exec) void SCJoin() { JoinStarChampionship(false); }
	UFUNCTION(Exec) void SCForceJoin() { JoinStarChampionship(true); }
	UFUNCTION(Exec) void SCActiveTournament();
	UFUNCTION(Exec) void SCGetScore();
	UFUNCTION(Exec) void SCDecodeScore(int32 Score);
	UFUNCTION(Exec) void SCRefreshPlayerDayData();
	UFUNCTION(Exec) void SCLoad();
	UFUNCTION(Exec) void SCSave();
	UFUNCTION(Exec) void SCListFights();
	UFUNCTION(Exec) void SCListProfileData();
	UFUNCTION(Exec) void SCPlayerTournaments();
	/** To the score that the server has, which is packed. */
	UFUNCTION(Exec) void SCAddScore(int32 Amount);
	/** Days count from Sunday; 0 is a fight that the player lost, 1 one that he won, 2 a drawn one. */
	UFUNCTION(Exec) void SCSendMessage(int32 TargetAccountId, int32 DayNumber, int32 FightResult);
	UFUNCTION(Exec) void SCTestQualifiedPopup();
	UFUNCTION(Exec) void SCTestTournamentEndPopup(int32 Place);

	/** One good answer in the minigame that runs. */
	UFUNCTION(Exec) void MinigameAutoHit();
	/** The lessons of the shop go on from there. */
	UFUNCTION(Exec) void SetStoreTutorial(int32 Step);
	/** Says on the screen how it ended. */
	UFUNCTION(Exec) void ExtendedFacebookLogin();
	UFUNCTION(Exec) void ExtendedFacebookLoginSuccess();
	UFUNCTION(Exec) void ExtendedFacebookLoginFail();
	// clang-format on

private:
	UPG2GameInstance& GetGame() const;
	void BuySubscription(int32 Type);
	void EndFightWith(EFightResult Result);
	UPG2ControllerStarChampionship* FindCurrentStarChampionship() const;
	void JoinStarChampionship(bool bForce);
	void ShowQualifiedPopup(int32 Round, int32 Place) const;
	void OnSocialServiceStateChanged(ESocialServiceType Type, ESocialServiceState State);
};
