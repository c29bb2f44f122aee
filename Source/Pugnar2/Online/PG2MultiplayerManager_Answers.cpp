#include "Online/PG2MultiplayerManager.h"

#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2GameInstance.h"
#include "Online/OnlineSession.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
const TCHAR* const HostOptions = TEXT("?Listen= -game");
/** The service joins both machines, so a guest needs no address of the host's. */
const TCHAR* const GuestAddress = TEXT("0.0.0.0");

/** "192.168.0.5 42": what follows the first blank, or all of it without one. */
int32 ReadOpponentNumber(const FString& ConnectText)
{
	FString Address, Number = ConnectText;
	ConnectText.Split(TEXT(" "), &Address, &Number);
	return FCString::Atoi(*Number);
}

bool IsHostText(const FString& ConnectText)
{
	return ConnectText.Equals(TEXT("host"), ESearchCase::IgnoreCase);
}
}

// --- The way into the level

bool UPG2MultiplayerManager::LoadMap(const FString& MapName, bool bForce)
{
	const UWorld* World = GameInstance->GetWorld();
	if (!World || !World->GetFirstPlayerController())
		return false;
	const FString Map = bForce || ForcedMap.IsEmpty() ? MapName : ForcedMap;
	Say(FString::Printf(TEXT("LoadMap() MapName: '%s'"), *Map));
	if (bForce)
		Say(TEXT("LoadMap() Force: true"));
	SayNetMode(TEXT("LoadMap"));
	Say(World->GetNetMode() == NM_Client ? TEXT("LoadMap() ### FAILED ###") : TEXT("LoadMap() ### SUCCESS ###"));
	const bool bGuest = !bIsHost && OpponentNumber != INDEX_NONE;
	if (bForce)
		TravelTo(Map);
	else if (bGuest)
		TravelTo(GuestAddress);
	else
		OpenAsHost(Map);
	return true;
}

void UPG2MultiplayerManager::OpenAsHost(const FString& MapName) const
{
	TravelTo(GameInstance->GetFightController()->ChooseArena(*MapName).ToString() + HostOptions);
}

void UPG2MultiplayerManager::TravelTo(const FString& Address) const
{
	if (APlayerController* Player = GameInstance->GetFirstLocalPlayerController())
		Player->ClientTravel(Address);
}

FString UPG2MultiplayerManager::GetConnectText() const
{
	const IOnlineSession* Session = FindProvider();
	return Session ? Session->GetResolvedConnectString(SessionName) : FString();
}

// --- What a provider answers

bool UPG2MultiplayerManager::Conclude(
	const TCHAR* Step, bool bWasSuccessful, EMultiplayerError Error, const TCHAR* Detail)
{
	if (!bWasSuccessful)
		ReportError(Error);
	Say(FString(Step) + (bWasSuccessful ? TEXT("() ### SUCCESS ###") : TEXT("() ### FAILED ###")) + Detail);
	return bWasSuccessful;
}

bool UPG2MultiplayerManager::Conclude(const TCHAR* Step, bool bWasSuccessful, EMultiplayerError Error)
{
	return Conclude(Step, bWasSuccessful, Error, bWasSuccessful ? TEXT("") : TEXT(" Callback fail"));
}

void UPG2MultiplayerManager::OnDestroySessionComplete(const FName& Name, bool bWasSuccessful)
{
	Conclude(TEXT("OnDestroySessionComplete"), bWasSuccessful, EMultiplayerError::Destroy_Session_Failed);
}

void UPG2MultiplayerManager::OnMatchmakingComplete(const FName& Name, bool bWasSuccessful)
{
	if (!Conclude(TEXT("OnMatchmakingComplete"), bWasSuccessful, EMultiplayerError::Start_Matchmaking_Failed))
		return;
	if (IsHostText(GetConnectText()))
		OpenAsHost(FightMapName);
	else
		TravelTo(GuestAddress);
}

void UPG2MultiplayerManager::OnHostSessionComplete(const FName& Name, bool bWasSuccessful)
{
	if (Conclude(TEXT("OnHostSessionComplete"), bWasSuccessful, EMultiplayerError::Create_Host_Session_Failed))
		StartSession();
}

void UPG2MultiplayerManager::OnCreateSessionComplete(const FName& Name, bool bWasSuccessful)
{
	if (Conclude(TEXT("OnCreateSessionComplete"), bWasSuccessful, EMultiplayerError::Create_Session_Failed))
		JoinSession();
}

void UPG2MultiplayerManager::OnStartSessionComplete(const FName& Name, bool bWasSuccessful)
{
	if (!Conclude(TEXT("OnStartSessionComplete"), bWasSuccessful, EMultiplayerError::Create_Session_Failed))
		return;
	FindSession(TEXT("OnStartSessionComplete"));
	OpenAsHost(TEXT("/Game/Maps/Playground/SimpleFight"));
}

void UPG2MultiplayerManager::OnJoinSessionComplete(const FName& Name, bool bWasSuccessful)
{
	if (!Conclude(TEXT("OnJoinSessionComplete"), bWasSuccessful, EMultiplayerError::Join_Session_Error))
		return;
	FindSession(TEXT("OnJoinSessionComplete"));
	TravelTo(GuestAddress);
}

void UPG2MultiplayerManager::OnRecursiveMatchmakingComplete(const FName& Name, bool bWasSuccessful)
{
	const TCHAR* const Step = TEXT("OnRecursiveMatchmakingComplete");
	if (bWasSuccessful)
	{
		FindSession(Step);
		const FString ConnectText = GetConnectText();
		bIsHost = IsHostText(ConnectText);
		if (!bIsHost)
			OpponentNumber = ReadOpponentNumber(ConnectText);
	}
	const TCHAR* const Role = !bWasSuccessful ? TEXT("") : bIsHost ? TEXT(" HOST") : TEXT(" PEER");
	Conclude(Step, bWasSuccessful, EMultiplayerError::Recursive_Matchmaking_Failed, Role);
	OnRecursiveMatchmakingCompleteEvent.Broadcast(bWasSuccessful);
}

// --- Rooms for friends

void UPG2MultiplayerManager::OnCreateSessionForInviteComplete(const FName& Name, bool bWasSuccessful)
{
	const FString Step = TEXT("OnCreateSessionForInviteComplete() ");
	Say(Step + (bWasSuccessful ? TEXT("Callback Succes") : TEXT("Callback Fail")));
	// The room is there when its session has started.
	const bool bStarted = bWasSuccessful && StartSession(&UPG2MultiplayerManager::OnCreateRoomForInviteComplete);
	if (bWasSuccessful)
		Say(Step + (bStarted ? TEXT("StartSession: Valid") : TEXT("Start Session Call Error")));
	if (!bStarted)
		OnCreateRoomForInviteComplete(Name, false);
}

void UPG2MultiplayerManager::OnCreateRoomForInviteComplete(const FName& Name, bool bWasSuccessful)
{
	Conclude(TEXT("OnCreateRoomForInviteComplete"), bWasSuccessful, EMultiplayerError::Create_Room_Failed, TEXT(""));
	OnCreateRoomForInviteCompleteEvent.Broadcast(bWasSuccessful);
}

void UPG2MultiplayerManager::OnJoinSessionFromInviteComplete(const FName& Name, bool bWasSuccessful)
{
	Say(FString(TEXT("OnJoinSessionFromInviteComplete() Callback "))
		+ (bWasSuccessful ? TEXT("Succes") : TEXT("fail")));
	// The room is where its session is.
	OnJoinRoomFromInviteComplete(Name, bWasSuccessful && FindSession(TEXT("OnJoinSessionFromInviteComplete")));
}

void UPG2MultiplayerManager::OnJoinRoomFromInviteComplete(const FName& Name, bool bWasSuccessful)
{
	Conclude(TEXT("OnJoinRoomFromInviteComplete"), bWasSuccessful, EMultiplayerError::Join_Room_Error, TEXT(""));
	OnJoinRoomFromInviteCompleteEvent.Broadcast(bWasSuccessful);
}

bool UPG2MultiplayerManager::PretendAnswer(int32 Step)
{
	static constexpr FAnswer Answers[] = {&UPG2MultiplayerManager::OnMatchmakingComplete,
		&UPG2MultiplayerManager::OnHostSessionComplete, &UPG2MultiplayerManager::OnCreateSessionComplete,
		&UPG2MultiplayerManager::OnJoinSessionComplete, &UPG2MultiplayerManager::OnRecursiveMatchmakingComplete,
		&UPG2MultiplayerManager::OnCreateSessionForInviteComplete,
		&UPG2MultiplayerManager::OnJoinSessionFromInviteComplete};
	if (Step < 1 || Step > static_cast<int32>(std::size(Answers)))
		return false;
	(this->*Answers[Step - 1])(SessionName, true);
	return true;
}
