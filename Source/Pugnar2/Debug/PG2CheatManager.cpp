#include "Debug/PG2CheatManager.h"

#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "Social/PG2SocialSubsystem.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Training/PG2MinigameTraining.h"
#include "World/PlayerController.h"

namespace
{
constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
constexpr float LoginMessageSeconds = 30.0f;

/** Scripts of testers still have them. What they changed is gone, and the scripts go on. */
const TCHAR* const RetiredCommands[] = {TEXT("SetUnusedXP"), TEXT("DebugAddStarChampTokens"), TEXT("DebugAddWinStreak"),
	TEXT("AddDiscountTokens"), TEXT("SpendDiscountTokens"), TEXT("SCShowDebugDate"), TEXT("MarketingHideDebugButton"),
	TEXT("TestPostFightPopup"), TEXT("MinigamesShowFriendsRecords"), TEXT("ShowXPUpgradeForHCTables"),
	TEXT("DebugSetBoxerRenderTarget"), TEXT("SetDeviceInfo"), TEXT("MLWriteInt"), TEXT("MLWriteFloat"),
	TEXT("MLWriteBool"), TEXT("MLWriteString"), TEXT("SetReplaysEnabled"), TEXT("AcceptInvitation"), TEXT("FBLogin"),
	TEXT("FBSetLogin"), TEXT("GCLogin"), TEXT("GetNextInvitation"), TEXT("GetSubFriends"), TEXT("InviteFriend"),
	TEXT("IAPBuy"), TEXT("IAPConsume"), TEXT("IAPDownload"), TEXT("IAPLast"), TEXT("IAPRestore"),
	TEXT("MicroSubscriptionOn"), TEXT("MicroSubscriptionOff"), TEXT("GodModeOn"), TEXT("GodModeOff"), TEXT("TestELO"),
	TEXT("StartRec"), TEXT("StopRec"), TEXT("StopRecPrev"), TEXT("DiscRec"), TEXT("PrevRec"), TEXT("IsRec"),
	TEXT("IsRecAv"), TEXT("IsPrevAv"), TEXT("AddMHPopup"), TEXT("AddMHPopup2"), TEXT("AddMiniGameScores"),
	TEXT("ShowMiniGameScores"), TEXT("AddKELPScores"), TEXT("ShowKELPScores"), TEXT("KELPLog"), TEXT("ShowUI"),
	TEXT("DebugGui"), TEXT("ShowNotifs"), TEXT("RenderIconsOpaque"), TEXT("RenderIconsRender"),
	TEXT("RenderIconsUseCaching"), TEXT("GetEvs"), TEXT("SendEmptyEventsAndProps"), TEXT("UnlockAchievement"),
	TEXT("ResetAchievements"), TEXT("TestPushNotif"), TEXT("GetCC"), TEXT("TestSC"), TEXT("Crash"), TEXT("CrashArray"),
	TEXT("CrashSimple"), TEXT("RapidConnectionsTest"), TEXT("SetPlayerLastPlayedSeason"), TEXT("TestPG2CheatManager"),
	TEXT("GooglePlayLogin"), TEXT("AIListProfiles"), TEXT("AIReadProfile"), TEXT("AIOpponentReadProfile")};

const bool bRetiredCommandsAccepted = []
{
	for (const TCHAR* Name : RetiredCommands)
		IConsoleManager::Get().RegisterConsoleCommand(
			Name, [](const TArray<FString>&) {}, TEXT("Does nothing any more"));
	return true;
}();
}

UPG2GameInstance& UPG2CheatManager::GetGame() const
{
	return *static_cast<APlayerController*>(GetOuter())->GetGameInstance<UPG2GameInstance>();
}

void UPG2CheatManager::MinigameAutoHit()
{
	if (APG2MinigameTraining* Minigame = APG2MinigameTraining::Find(this))
		Minigame->HitByItself();
}

void UPG2CheatManager::SetStoreTutorial(int32 Step)
{
	if (UPG2ControllerShopInventory* Shop = GetGame().GetControllerShopInventory())
		Shop->SetStoreTutorialStep(Step);
}

void UPG2CheatManager::ExtendedFacebookLogin()
{
	UPG2ControllerServer* Server = GetGame().GetControllerServer();
	if (!Server || !Server->FindSocialService(Facebook))
		return;
	Server->OnSocialServiceStateChanged.RemoveAll(this);
	Server->OnSocialServiceStateChanged.AddUObject(this, &UPG2CheatManager::OnSocialServiceStateChanged);
	Server->LogIn(Facebook);
}

void UPG2CheatManager::OnSocialServiceStateChanged(ESocialServiceType Type, ESocialServiceState State)
{
	if (Type != ESocialServiceType::SST_Facebook || State == ESocialServiceState::ESSS_LoggingIn)
		return;
	GetGame().GetControllerServer()->OnSocialServiceStateChanged.RemoveAll(this);
	State == ESocialServiceState::ESSS_LoggedIn ? ExtendedFacebookLoginSuccess() : ExtendedFacebookLoginFail();
}

void UPG2CheatManager::ExtendedFacebookLoginSuccess()
{
	GetGame().PrintMessage(TEXT("ExtendedFacebookLoginSuccess"), LoginMessageSeconds, FLinearColor::Green);
}

void UPG2CheatManager::ExtendedFacebookLoginFail()
{
	GetGame().PrintMessage(TEXT("ExtendedFacebookLoginFail"), LoginMessageSeconds, FLinearColor::White);
}
