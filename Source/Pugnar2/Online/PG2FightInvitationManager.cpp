#include "Online/PG2FightInvitationManager.h"

#include "Core/Config/ConfigCache.h"
#include "Events/EventFights.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/GhostOpponent.h"
#include "Online/PG2MultiplayerManager.h"
#include "Popups/PG2PopupChallengedByFriend.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupInvitation.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2StateManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Constants.h"
#include "Social/PG2ControllerFriends.h"

namespace
{
using enum EFightInvitationState;

// What friends answer each other.
constexpr int32 ResponseDeclined = 1;
constexpr int32 ResponseFailed = 2;

}

void UPG2FightInvitationManager::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, NAME_None);
	ControllerServer = GetGame().GetControllerServer();
	MultiplayerManager = GetGame().GetMultiplayerManager();
	GConfig->GetFloat(TEXT("PVP"), TEXT("FightInvitationTimeout"), InvitationTimeout, GGameIni);
	bWantsTick = true;
	Listen();
}

void UPG2FightInvitationManager::Listen()
{
	const UPG2MessagesManager& Messages = *ControllerServer->GetMessagesManager();
	Messages.GetFightInvitationMessages()->OnInvitation.AddUObject(this, &UPG2FightInvitationManager::OnInvited);
	Messages.GetFightResponseMessages()->OnResponse.AddWeakLambda(this,
		[this](int32 SenderId, int32 Response) { OnResponse(SenderId, Response); });
	Messages.GetShareProfileMessages()->OnProfile.AddUObject(this, &UPG2FightInvitationManager::OnProfileShared);
	MultiplayerManager->OnCreateRoomForInviteCompleteEvent.AddUObject(this, &UPG2FightInvitationManager::OnRoomCreated);
	MultiplayerManager->OnJoinRoomFromInviteCompleteEvent.AddUObject(this, &UPG2FightInvitationManager::OnRoomJoined);
}

UPG2GameInstance& UPG2FightInvitationManager::GetGame() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

bool UPG2FightInvitationManager::IsBusy() const
{
	return ControllerServer->GetStateManager()->GetState() != InMenuState;
}

bool UPG2FightInvitationManager::IsFriend(int32 AccountId) const
{
	return GetGame().GetFriendsController()->IsFriend(AccountId)
		|| ControllerServer->GetFriendsManager()->IsFriend(AccountId);
}

bool UPG2FightInvitationManager::IsOpponent(int32 AccountId) const
{
	return AccountId != 0 && AccountId == ControllerServer->GetOpponentAccountId();
}

void UPG2FightInvitationManager::Tick(float DeltaSeconds)
{
	const bool bWaits =
		State != EFIS_IsAborted && State != EFIS_IsFree && State != EFIS_IsPreInvited && State != EFIS_IsInvited;
	if (!bWaits || Countdown <= 0.0f)
		return;
	Countdown -= DeltaSeconds;
	if (Countdown <= 0.0f)
		EndInvitation(true, true, EEnd::TimeOut);
}

// --- Who invites

void UPG2FightInvitationManager::ChallengeFriend(int32 AccountId)
{
	ControllerServer->SetOpponentAccountId(AccountId);
	bProfileOnlyMode = true;
	InviteFriend(FOnInvitationResult::CreateWeakLambda(this,
		[this](bool)
		{
			if (!SendInvitation())
				return EndInvitation(true, false, EEnd::NoConnection);
			SendInvitationMessage();
			OpenFight();
		}));
}

void UPG2FightInvitationManager::SendInvitationMessage() const
{
	ControllerServer->GetMessagesManager()->GetFightInvitationMessages()->SendInvitation(
		ControllerServer->GetOpponentAccountId(), OthersProfile::MakeOwn(*GetGame().GetPlayerProfile()));
}

void UPG2FightInvitationManager::OpenFight()
{
	State = EFIS_IsFree;
	if (!OpponentProfile || !OpponentProfile->GetCurrentFighter())
		return EndInvitation(true, false, EEnd::NoConnection);
	FCareerEventSettings Fight;
	Fight.EventType = ECareerEventType::CareerEventType_FriendsPVP;
	Fight.DisplayName = GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUCHAL"));
	Fight.Opponents = {MakeGhostOpponent(GetGame(), *OpponentProfile)};
	EventFights::Open(GetGame(), Fight);
}

bool UPG2FightInvitationManager::InviteFriend(const FOnInvitationResult& OnResult)
{
	const int32 Friend = ControllerServer->GetOpponentAccountId();
	const bool bFree = State == EFIS_IsFree && !IsBusy() && ControllerServer->IsCheckedIn() && Friend != 0;
	if (!bFree)
	{
		EndInvitation(true, false, EEnd::NoConnection);
		return false;
	}
	OnInvitationResult = OnResult;
	State = EFIS_IsPreInviting;
	if (bProfileOnlyMode)
		return GetGame().GetProfilesManager()->GetPlayerProfile(Friend,
			FPG2OnProfileDownloaded::CreateUObject(this, &UPG2FightInvitationManager::OnOpponentProfileReceived));
	Countdown = InvitationTimeout;
	ControllerServer->GetMessagesManager()->GetShareProfileMessages()->AskForProfile(Friend);
	return true;
}

void UPG2FightInvitationManager::OnOpponentProfileReceived(UPG2PlayerProfile* Profile, bool bSuccess)
{
	if (!Profile || !bSuccess || State != EFIS_IsPreInviting)
		return EndInvitation(true, false, EEnd::NoConnection);
	TakeOpponentProfile(Profile);
}

void UPG2FightInvitationManager::TakeOpponentProfile(UPG2PlayerProfile* Profile)
{
	State = EFIS_HasPreInvited;
	OpponentProfile = Profile;
	OnInvitationResult.ExecuteIfBound(true);
}

void UPG2FightInvitationManager::OnProfileShared(int32 SenderId, const FString& PackedProfile, bool bAsked)
{
	const UPG2MessagesManager& Messages = *ControllerServer->GetMessagesManager();
	if (bAsked)
	{
		if (!IsFriend(SenderId) && !IsOpponent(SenderId))
			return;
		if (State != EFIS_IsFree || IsBusy())
			return Messages.GetFightResponseMessages()->SendResponse(SenderId, ResponseDeclined, nullptr);
		return Messages.GetShareProfileMessages()->SendProfile(
			SenderId, OthersProfile::MakeOwn(*GetGame().GetPlayerProfile()));
	}
	if (State != EFIS_IsPreInviting || !IsOpponent(SenderId))
		return;
	if (UPG2PlayerProfile* Profile = OthersProfile::Unpack(PackedProfile))
		TakeOpponentProfile(Profile);
}

bool UPG2FightInvitationManager::SendInvitation()
{
	if (State != EFIS_HasPreInvited || !ControllerServer->IsCheckedIn()
		|| ControllerServer->GetOpponentAccountId() == 0)
		return false;
	if (bProfileOnlyMode)
	{
		State = EFIS_IsFree;
		return true;
	}
	Countdown = InvitationTimeout;
	State = EFIS_IsCreatingRoom;
	return MultiplayerManager->CreateRoomForInvite();
}

void UPG2FightInvitationManager::OnRoomCreated(bool bSuccess)
{
	if (State != EFIS_IsCreatingRoom)
		return;
	bInRoom = bSuccess;
	if (!bSuccess)
		return EndInvitation(true, false, EEnd::NoConnection);
	SendInvitationMessage();
	State = EFIS_IsInviting;
}

void UPG2FightInvitationManager::OnResponse(int32 SenderId, int32 Response)
{
	if (!IsOpponent(SenderId))
		return;
	const bool bWaits = State == EFIS_IsPreInviting || State > EFIS_IsPreInvited;
	if (bWaits && (Response == ResponseDeclined || Response == ResponseFailed))
		EndInvitation(true, false, Response == ResponseDeclined ? EEnd::Declined : EEnd::NoConnection);
	State = EFIS_IsFree;
	ControllerServer->SetOpponentAccountId(0);
}

// --- Who is invited

void UPG2FightInvitationManager::OnInvited(int32 SenderId, const FString& Name, const FString& PackedProfile)
{
	const bool bPossible = !GetGame().GetIsLowEndDevice() && State == EFIS_IsFree && !IsBusy();
	UPG2PlayerProfile* Profile = bPossible ? OthersProfile::Unpack(PackedProfile) : nullptr;
	if (!Profile)
		return ControllerServer->GetMessagesManager()->GetFightResponseMessages()->SendResponse(
			SenderId, ResponseDeclined, nullptr);
	State = EFIS_IsPreInvited;
	ControllerServer->SetOpponentAccountId(SenderId);
	// Not in the ring yet: the player may be preparing another fight.
	OpponentProfile = Profile;
	const UPG2FighterProfile* Fighter = OpponentProfile->GetCurrentFighter();
	const bool bUnnamed = Name.Equals(FFighterBasicInfo().Name, ESearchCase::IgnoreCase);
	OpponentName = bUnnamed && Fighter ? GetShownName(*Fighter) : Name;
	ShowChallenge();
}

void UPG2FightInvitationManager::ShowChallenge()
{
	UPG2PopupChallengedByFriend* Popup =
		UPG2PopupChallengedByFriend::Create(CastChecked<APG2HUD>(Owner)->GetPopupController());
	Popup->SetChallengerName(OpponentName);
	Popup->OnDecline.BindUObject(this, &UPG2FightInvitationManager::DeclineInvitation);
	Popup->OnAccept.BindUObject(this, &UPG2FightInvitationManager::AcceptInvitation);
	Popup->Open();
}

void UPG2FightInvitationManager::DeclineInvitation()
{
	ControllerServer->GetMessagesManager()->GetFightResponseMessages()->SendResponse(
		ControllerServer->GetOpponentAccountId(), ResponseDeclined, nullptr);
	ControllerServer->SetOpponentAccountId(0);
	if (State == EFIS_IsPreInvited)
		State = EFIS_IsFree;
}

void UPG2FightInvitationManager::AcceptInvitation()
{
	// The friend needn't be there any more: the computer plays his boxer.
	OpenFight();
}

bool UPG2FightInvitationManager::JoinInvitationRoom()
{
	if (State == EFIS_IsInvited)
	{
		Countdown = InvitationTimeout;
		State = EFIS_IsJoiningRoom;
		if (MultiplayerManager->JoinRoomFromInvite())
			return true;
	}
	EndInvitation(true, true, EEnd::NoConnection);
	return false;
}

void UPG2FightInvitationManager::OnRoomJoined(bool bSuccess)
{
	if (State == EFIS_IsJoiningRoom)
		bInRoom = bSuccess;
}

// --- The end

void UPG2FightInvitationManager::EndInvitation(bool bShow, bool bRespond, EEnd Reason)
{
	if (std::exchange(bInRoom, false))
		MultiplayerManager->DestroySession();
	const int32 Other = ControllerServer->GetOpponentAccountId();
	if (bRespond && State > EFIS_IsPreInvited && Other != 0)
		ControllerServer->GetMessagesManager()->GetFightResponseMessages()->SendResponse(
			Other, Reason == EEnd::Declined ? ResponseDeclined : ResponseFailed, nullptr);
	ControllerServer->SetOpponentAccountId(0);
	State = bShow ? EFIS_IsAborted : EFIS_IsFree;
	if (bShow)
		ShowEnd(Reason);
}

void UPG2FightInvitationManager::ShowEnd(EEnd Reason)
{
	const TCHAR* const Errors = TEXT("ERRORMESSAGES");
	const TCHAR* const Key = Reason == EEnd::TimeOut ? TEXT("TIMEOUT")
		: Reason == EEnd::Declined					 ? TEXT("REJECTED")
													 : TEXT("CONNECTION");
	const auto OnRead = FSimpleDelegate::CreateUObject(this, &UPG2FightInvitationManager::ResetToFree);
	FString Text = GetText(Errors, Key);
	UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(CastChecked<APG2HUD>(Owner)->GetPopupController());
	Popup->SetSecondIconVisible(true);
	Popup->OnMiddleButton = OnRead;
	if (Reason == EEnd::Declined && OnInvitationResult.IsBound())
	{
		// The friend's boxer is here already, and doesn't say no.
		Text += TEXT("\n") + GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUFGHOST")).Replace(TEXT("<X>"), *OpponentName);
		Popup->SetButtons(2, GetText(Errors, TEXT("EMSG YES")), GetText(Errors, TEXT("EMSG NO")));
		Popup->OnThirdButton = OnRead;
		Popup->OnFirstButton.BindWeakLambda(this,
			[this]
			{
				ResetToFree();
				OnInvitationResult.ExecuteIfBound(true);
			});
	}
	Popup->SetTexts(GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUCHAL")), Text);
	Popup->Open();
}
