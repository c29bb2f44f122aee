#include "Server/PG2ServerSession.h"

#include "Core/Json/JsonObject.h"
#include "Server/PG2ServerConnection.h"
#include "Shared/PG2Constants.h"

using enum EServerSessionState;

namespace
{
constexpr int32 MostNetworkFailures = 3;
}

void FServerSession::SetNetwork(uint8 NetworkCode, const FString& Id)
{
	if (Id.IsEmpty())
	{
		WantedNetworks.Remove(NetworkCode);
		return;
	}
	WantedNetworks.Add(NetworkCode, Id);
	if (State == CheckedIn)
		AlignNetworks();
}

void FServerSession::AlignNetworks()
{
	OutdatedNetworks.Empty();
	MissingNetworks.Empty();
	ReplacedNetworks.Empty();
	NetworkFailures = 0;
	for (const auto& [Code, Id] : WantedNetworks)
	{
		const FString* Known = CheckIn.Networks.Find(Code);
		if (Known && Known->Equals(Id))
			continue;
		if (Known)
			OutdatedNetworks.Add({Code, *Known});
		MissingNetworks.Add({Code, Id});
	}
	EnterNextNetworkStep();
}

void FServerSession::EnterNextNetworkStep()
{
	if (!OutdatedNetworks.IsEmpty())
		State = WaitingForRemoveNetworks;
	else if (!MissingNetworks.IsEmpty())
		State = WaitingForAddNetworks;
	else
		FinishCheckIn();
}

void FServerSession::RemoveNetworks()
{
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		if (State == RemovingNetworks)
			OnNetworksChanged(OutdatedNetworks, WaitingForRemoveNetworks, bSuccess);
	};
	if (Connection.GetApi().RemoveNetwork(
			RemoveNetworkRequestTag, FOnServerRequestDone::CreateLambda(OnAnswer), OutdatedNetworks))
		State = RemovingNetworks;
}

void FServerSession::AddNetworks(bool bForceAdd, bool bForceReplace)
{
	const auto OnAnswer = [this, bForceReplace](const FString&, bool bSuccess)
	{
		if (State != AddingNetworks)
			return;
		// The device belongs to the other profile now, and nobody shall take it for the old one's any more.
		if (bSuccess && bForceReplace)
			return ResetCheckIn();
		OnNetworksChanged(MissingNetworks, WaitingForAddNetworks, bSuccess);
	};
	if (Connection.GetApi().AddNetwork(AddNetworkRequestTag, FOnServerRequestDone::CreateLambda(OnAnswer),
			MissingNetworks, bForceAdd, bForceReplace))
		State = AddingNetworks;
}

void FServerSession::OnNetworksChanged(TArray<FPG2LinkedAccount>& Done, EServerSessionState Retry, bool bSuccess)
{
	// A network that can't be linked mustn't keep the player out.
	if (!bSuccess && !Done.IsEmpty() && ++NetworkFailures < MostNetworkFailures)
		return TryLater(Retry);
	if (!bSuccess && Retry == WaitingForAddNetworks)
		RestoreNetworks();
	for (const FPG2LinkedAccount& Account : Done)
	{
		if (!bSuccess)
			WantedNetworks.Remove(Account.NetworkCode);
		else if (Retry == WaitingForAddNetworks)
			CheckIn.Networks.Add(Account.NetworkCode, Account.Id);
		else
			ReplacedNetworks.Add(Account);
	}
	Done.Empty();
	EnterNextNetworkStep();
}

void FServerSession::OnConflict(const FJsonValue::FArray& Accounts)
{
	if (State != AddingNetworks)
		return;
	State = WaitingForConflictDecision;
	// Until the player has decided, the account stays with whom it belonged to.
	RestoreNetworks();
	SetConflict(Accounts.IsEmpty() ? MakeShared<FServerAccount>() : ReadServerAccount(*Accounts[0]->AsObject()));
}

void FServerSession::RestoreNetworks() const
{
	if (!ReplacedNetworks.IsEmpty())
		Connection.GetApi().AddNetwork(AddNetworkRequestTag, {}, ReplacedNetworks, false, false);
}

void FServerSession::SetConflict(const TSharedPtr<FServerAccount>& NewConflict)
{
	if (Conflict == NewConflict)
		return;
	Conflict = NewConflict;
	OnConflictChanged.ExecuteIfBound(Conflict);
}

void FServerSession::Resolve(bool bForceAdd, bool bForceReplace)
{
	if (State != WaitingForConflictDecision)
		return;
	SetConflict(nullptr);
	if (bForceAdd && !ReplacedNetworks.IsEmpty())
		Connection.GetApi().RemoveNetwork(RemoveNetworkRequestTag, {}, ReplacedNetworks);
	State = WaitingForAddNetworks;
	AddNetworks(bForceAdd, bForceReplace);
}

uint8 FServerSession::CancelConflict()
{
	if (State != WaitingForConflictDecision)
		return 0;
	SetConflict(nullptr);
	const uint8 Code = MissingNetworks.IsEmpty() ? 0 : MissingNetworks[0].NetworkCode;
	for (const FPG2LinkedAccount& Account : MissingNetworks)
		WantedNetworks.Remove(Account.NetworkCode);
	MissingNetworks.Empty();
	EnterNextNetworkStep();
	return Code;
}

void FServerSession::OnNetworkTaken(uint8 NetworkCode)
{
	const FString Id = WantedNetworks.FindRef(NetworkCode);
	WantedNetworks.Remove(NetworkCode);
	MissingNetworks.RemoveAll([=](const FPG2LinkedAccount& Account) { return Account.NetworkCode == NetworkCode; });
	// Whoever comes back with the same account has no other.
	if (!Id.IsEmpty() && !std::exchange(TakenNetworks.FindOrAdd(NetworkCode), Id).Equals(Id))
		OnNetworkLost.ExecuteIfBound(NetworkCode);
}
