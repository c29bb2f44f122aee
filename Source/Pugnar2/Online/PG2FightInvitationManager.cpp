#include "Online/PG2FightInvitationManager.h"

#include "Core/Config/ConfigCache.h"
#include "Events/EventFights.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/GhostOpponent.h"
#include "Popups/PG2PopupChallengedByFriend.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupInvitation.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2StateManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Constants.h"
#include "Social/PG2ControllerFriends.h"
#include "TWIOSPlatformMisc.h"

namespace
{
using enum EFightInvitationState;

const TCHAR* const Errors = TEXT("ERRORMESSAGES");
const TCHAR* const Friends = TEXT("MULTIPLAYER_FRIENDS");

constexpr int32 Accepted = static_cast<int32>(EFightResponse::Accepted);
constexpr int32 Declined = static_cast<int32>(EFightResponse::Declined);
constexpr int32 Failed = static_cast<int32>(EFightResponse::Failed);

bool IsFriend(const UPG2GameInstance& Game, int32 AccountId)
{
	return Game.GetFriendsController()->IsFriend(AccountId)
		|| Game.GetControllerServer()->GetFriendsManager()->IsFriend(AccountId);
}
}

void UPG2FightInvitationManager::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, NAME_None);
	ControllerServer = GetGame().GetControllerServer();
	GConfig->GetFloat(TEXT("PVP"), TEXT("FightInvitationTimeout"), InvitationTimeout, GGameIni);
	bWantsTick = true;
	Listen();
}

void UPG2FightInvitationManager::Listen()
{
	const UPG2MessagesManager& Messages = *ControllerServer->GetMessagesManager();
	Messages.GetFightInvitationMessages()->OnInvitation.AddWeakLambda(this,
		[this](int32 SenderId, const FString& Name, const FString& PackedProfile) {
			OnInvited({SenderId, Name, PackedProfile});
		});
	Messages.GetFightResponseMessages()->OnResponse.AddUObject(this, &UPG2FightInvitationManager::OnResponse);
	Messages.GetShareProfileMessages()->OnProfile.AddWeakLambda(this,
		[this](int32 SenderId, const FString& PackedProfile, bool bAsksForOurs)
		{
			if (bAsksForOurs)
				OnProfileAsked(SenderId);
			else
				OnProfileGiven(SenderId, PackedProfile);
		});
}

UPG2GameInstance& UPG2FightInvitationManager::GetGame() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

bool UPG2FightInvitationManager::IsPossibleHere(const UPG2GameInstance& Game)
{
	return !Game.GetIsLowEndDevice() && !FTWIOSPlatformMisc::IsConnectedWithIPv6();
}

bool UPG2FightInvitationManager::IsWelcome(const UPG2GameInstance& Game, int32 SenderId)
{
	// Who was removed may still have the player in his own list.
	return IsPossibleHere(Game) && IsFriend(Game, SenderId)
		&& !Game.GetControllerServer()->GetFriendsManager()->IsBlocked(SenderId);
}

bool UPG2FightInvitationManager::IsOffered(const UPG2GameInstance& Game)
{
	return IsPossibleHere(Game)
		&& Game.GetControllerOnlineSettings()->GetBool(
			TEXT("FriendsMultiplayerEnabled"), TEXT("KelpMultiplayerServerConfig"));
}

bool UPG2FightInvitationManager::IsBusy() const
{
	return ControllerServer->GetStateManager()->GetState() != InMenuState;
}

bool UPG2FightInvitationManager::IsAsking() const
{
	return State == EFIS_IsPreInviting || State == EFIS_IsInviting;
}

bool UPG2FightInvitationManager::IsOpponent(int32 AccountId) const
{
	return AccountId != 0 && AccountId == OpponentId;
}

FString UPG2FightInvitationManager::GetOpponentName() const
{
	const UPG2FighterProfile* Fighter = OpponentProfile ? OpponentProfile->GetCurrentFighter() : nullptr;
	const bool bNamed = Fighter && !Fighter->GetName().Equals(FFighterBasicInfo().Name, ESearchCase::IgnoreCase);
	const TSharedPtr<FServerAccount> Friend = ControllerServer->GetFriendsManager()->FindFriend(OpponentId);
	if (!bNamed && Friend && !Friend->Name.IsEmpty())
		return Friend->Name;
	return Fighter ? GetShownName(*Fighter) : FString();
}

void UPG2FightInvitationManager::Respond(int32 AccountId, int32 Response) const
{
	ControllerServer->GetMessagesManager()->GetFightResponseMessages()->SendResponse(AccountId, Response, nullptr);
}

void UPG2FightInvitationManager::Tick(float DeltaSeconds)
{
	if (!IsAsking() || Countdown <= 0.0f)
		return;
	Countdown -= DeltaSeconds;
	if (Countdown <= 0.0f)
		EndInvitation(EEnd::TimeOut);
}

// --- Who invites

void UPG2FightInvitationManager::ChallengeFriend(int32 AccountId)
{
	// He has tapped twice.
	if (State == EFIS_IsPreInviting)
		return;
	if (State != EFIS_IsFree || IsBusy() || !ControllerServer->IsCheckedIn() || AccountId == 0)
		return EndInvitation(EEnd::NoConnection);
	OpponentId = AccountId;
	OpponentProfile = GetGame().GetFriendsController()->FindCachedProfile(AccountId);
	Countdown = 0.0f;
	State = EFIS_IsPreInviting;
	ShowWaiting();
	const auto OnLoaded = [this, AccountId](UPG2PlayerProfile* Profile, bool bSuccess)
	{
		// The player may have given up meanwhile.
		if (State == EFIS_IsPreInviting && IsOpponent(AccountId))
			OnOpponentProfileReceived(Profile, bSuccess);
	};
	GetGame().GetProfilesManager()->GetPlayerProfileInTurn(
		AccountId, FPG2OnProfileDownloaded::CreateWeakLambda(this, OnLoaded));
}

void UPG2FightInvitationManager::OnOpponentProfileReceived(UPG2PlayerProfile* Profile, bool bSuccess)
{
	// The list of friends has shown him a moment ago.
	if (!bSuccess)
		Profile = GetGame().GetFriendsController()->FindCachedProfile(OpponentId);
	if (Profile)
		return InviteOpponent(*Profile);
	if (!IsOpponentOnline())
		return EndInvitation(EEnd::NoConnection);
	Countdown = InvitationTimeout;
	ControllerServer->GetMessagesManager()->GetShareProfileMessages()->AskForProfile(OpponentId);
}

void UPG2FightInvitationManager::OnProfileGiven(int32 SenderId, const FString& PackedProfile)
{
	UPG2PlayerProfile* Profile = State == EFIS_IsPreInviting && IsOpponent(SenderId) && Countdown > 0.0f
		? OthersProfile::Unpack(PackedProfile)
		: nullptr;
	if (Profile)
		InviteOpponent(*Profile);
}

bool UPG2FightInvitationManager::IsOpponentOnline() const
{
	const TSharedPtr<FServerAccount> Friend = ControllerServer->GetFriendsManager()->FindFriend(OpponentId);
	return Friend && Friend->bOnline;
}

void UPG2FightInvitationManager::InviteOpponent(UPG2PlayerProfile& Profile)
{
	OpponentProfile = &Profile;
	SendInvitation();
	// Who isn't there never hears of it, and the computer boxes for him all the same.
	if (IsOpponentOnline())
		WaitForAnswer();
	else
		OpenFight();
}

void UPG2FightInvitationManager::SendInvitation() const
{
	ControllerServer->GetMessagesManager()->GetFightInvitationMessages()->SendInvitation(
		OpponentId, OthersProfile::MakeOwn(*GetGame().GetPlayerProfile()));
	if (UPG2ControllerGameEvents* Events = GetGame().GetControllerGameEvents())
		Events->SendEvent(EGameEvent::FriendInvited);
}

void UPG2FightInvitationManager::WaitForAnswer()
{
	State = EFIS_IsInviting;
	Countdown = InvitationTimeout;
	if (!OpenPopup)
		ShowWaiting();
}

void UPG2FightInvitationManager::ShowWaiting()
{
	UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(CastChecked<APG2HUD>(Owner)->GetPopupController());
	Popup->SetButtons(1, GetText(Errors, TEXT("CANCELERROR")));
	Popup->SetTexts(
		GetText(Friends, TEXT("MUCHAL")), GetText(Friends, TEXT("MUWAIT")).Replace(TEXT("<X>"), *GetOpponentName()));
	Popup->OnMiddleButton.BindUObject(this, &UPG2FightInvitationManager::CancelInvitation);
	Popup->bMustBeAnswered = true;
	Popup->Open();
	OpenPopup = Popup;
}

void UPG2FightInvitationManager::CancelInvitation()
{
	const int32 Waited = FMath::TruncToInt(InvitationTimeout - Countdown);
	TArray<FGameEventParam> Params = {{.Name = TEXT("Time for cancel"), .StringValue = FString::FromInt(Waited)}};
	if (const UPG2ControllerGameEvents* Events = GetGame().GetControllerGameEvents())
		Events->GetEventsList()->SendMatchmaking(EGameEvent::FriendFightCancelled, Params, OpponentProfile);
	// He needn't think about it any more.
	if (State == EFIS_IsInviting)
		Respond(OpponentId, Failed);
	ResetToFree();
}

void UPG2FightInvitationManager::OnResponse(int32 SenderId, int32 Response)
{
	if (!IsOpponent(SenderId))
		return;
	// The player has thought for too long.
	if (State == EFIS_IsPreInvited)
		return ResetToFree();
	if (!IsAsking())
		return;
	if (Response == Accepted)
		OpenFight();
	else
		EndInvitation(Response == Declined ? EEnd::Declined : EEnd::NoConnection);
}

void UPG2FightInvitationManager::OnProfileAsked(int32 SenderId) const
{
	if (!IsFriend(GetGame(), SenderId) && !IsOpponent(SenderId))
		return;
	if (State != EFIS_IsFree || IsBusy())
		return Respond(SenderId, Declined);
	ControllerServer->GetMessagesManager()->GetShareProfileMessages()->SendProfile(
		SenderId, OthersProfile::MakeOwn(*GetGame().GetPlayerProfile()));
}

// --- Who is invited

void UPG2FightInvitationManager::OnInvited(const FFightInvitation& Invitation)
{
	// Both have had the same idea at the same moment.
	const bool bAskedHim = IsAsking() && IsOpponent(Invitation.SenderId);
	const bool bFree = (State == EFIS_IsFree || bAskedHim) && !IsBusy() && IsWelcome(GetGame(), Invitation.SenderId);
	UPG2PlayerProfile* Profile = bFree ? OthersProfile::Unpack(Invitation.PackedProfile) : nullptr;
	if (!Profile)
		return Respond(Invitation.SenderId, Declined);
	OpponentProfile = Profile;
	if (bAskedHim)
		return AcceptChallenge();
	State = EFIS_IsPreInvited;
	OpponentId = Invitation.SenderId;
	const bool bUnnamed = Invitation.Name.Equals(FFighterBasicInfo().Name, ESearchCase::IgnoreCase);
	ShowChallenge(bUnnamed ? GetOpponentName() : Invitation.Name);
}

void UPG2FightInvitationManager::ShowChallenge(const FString& Name)
{
	UPG2PopupChallengedByFriend* Popup =
		UPG2PopupChallengedByFriend::Create(CastChecked<APG2HUD>(Owner)->GetPopupController());
	Popup->SetChallengerName(Name);
	Popup->OnDecline.BindUObject(this, &UPG2FightInvitationManager::DeclineChallenge);
	Popup->OnAccept.BindUObject(this, &UPG2FightInvitationManager::AcceptChallenge);
	// The friend waits, and so do others.
	Popup->bMustBeAnswered = true;
	Popup->Open();
	OpenPopup = Popup;
}

void UPG2FightInvitationManager::DeclineChallenge()
{
	Respond(OpponentId, Declined);
	// Who hears it twice has understood.
	if (DeclinedIds.Contains(OpponentId))
		ControllerServer->GetFriendsManager()->KeepQuiet(OpponentId);
	DeclinedIds.Add(OpponentId);
	ResetToFree();
}

void UPG2FightInvitationManager::AcceptChallenge()
{
	Respond(OpponentId, Accepted);
	OpenFight();
}

void UPG2FightInvitationManager::AcceptInvitation(const FFightInvitation& Invitation)
{
	const FFightInvitation Kept = Invitation;
	ControllerServer->GetFriendsManager()->RemoveFightInvitation(Kept.SenderId);
	OpponentProfile = OthersProfile::Unpack(Kept.PackedProfile);
	OpponentId = Kept.SenderId;
	AcceptChallenge();
}

// --- The end

void UPG2FightInvitationManager::StopThinking()
{
	if (UPG2ComposedPopup* Popup = std::exchange(OpenPopup, nullptr))
		Popup->Dismiss();
}

void UPG2FightInvitationManager::ResetToFree()
{
	State = EFIS_IsFree;
	StopThinking();
	OpponentId = 0;
}

void UPG2FightInvitationManager::OpenFight()
{
	if (!OpponentProfile || !OpponentProfile->GetCurrentFighter())
		return EndInvitation(EEnd::NoConnection);
	const int32 FriendId = OpponentId;
	ResetToFree();
	FCareerEventSettings Fight;
	Fight.EventType = ECareerEventType::CareerEventType_FriendsPVP;
	Fight.DisplayName = GetText(Friends, TEXT("MUCHAL"));
	Fight.Opponents = {MakeGhostOpponent(GetGame(), *OpponentProfile)};
	EventFights::Open(GetGame(), Fight);
	// Whoever was looked for until now is forgotten by then.
	ControllerServer->SetOpponentAccountId(FriendId);
}

void UPG2FightInvitationManager::EndInvitation(EEnd Reason)
{
	// The friend's boxer is here already, and doesn't say no.
	const bool bBoxerIsWilling = State == EFIS_IsInviting && Reason == EEnd::Declined;
	if (State == EFIS_IsInviting && Reason == EEnd::TimeOut)
		Respond(OpponentId, Failed);
	StopThinking();
	State = EFIS_IsAborted;
	const auto OnRead = FSimpleDelegate::CreateUObject(this, &UPG2FightInvitationManager::ResetToFree);
	UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(CastChecked<APG2HUD>(Owner)->GetPopupController());
	FString Title = GetText(Errors, Reason == EEnd::TimeOut ? TEXT("TIMEOUT") : TEXT("CONNECTION"));
	FString Text = Title;
	if (Reason == EEnd::Declined)
	{
		Popup->SetSecondIconVisible(true);
		Title = GetText(TEXT("MAIN_MENU"), TEXT("DECLINE_THIS"));
		Text = GetText(Errors, TEXT("REJECTED"));
	}
	else
	{
		Popup->SetIcon(Reason == EEnd::TimeOut ? TEXT("IT_icon_timeout") : TEXT("IT_icon_connection_lost"));
	}
	if (bBoxerIsWilling)
	{
		Text += TEXT("\n") + GetText(Friends, TEXT("MUFGHOST")).Replace(TEXT("<X>"), *GetOpponentName());
		Popup->AskNoOrYes();
		Popup->OnFirstButton = OnRead;
		Popup->OnThirdButton.BindUObject(this, &UPG2FightInvitationManager::OpenFight);
	}
	else
	{
		Popup->OnMiddleButton = OnRead;
	}
	Popup->SetTexts(Title, Text);
	Popup->bMustBeAnswered = true;
	Popup->Open();
}
