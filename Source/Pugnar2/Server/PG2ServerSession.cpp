#include "Server/PG2ServerSession.h"

#include "Server/PG2ServerConnection.h"
#include "Shared/PG2Constants.h"
#include "TWIOSPlatformMisc.h"

using enum EServerSessionState;

namespace
{
constexpr int32 MostRenewals = 3;
/** The network of accounts that are nothing but a device. */
constexpr uint8 DeviceNetwork = 4;
}

void FServerSession::LoadDeviceId(const FString& Key)
{
	DeviceIdKey = Key;
	const int32 Kept = Key.IsEmpty() ? 0 : FCString::Atoi(*FTWIOSPlatformMisc::LoadPersistentKeyValue(Key));
	if (Kept > 0)
		Identity.DeviceId = Kept;
}

FString FServerSession::MakeAuthToken(int32 DeviceId, int32 AccountId) const
{
	const auto ToText = [](int32 Id) { return Id == 0 ? FString() : FString::FromInt(Id); };
	return Connection.GetCipher().Encrypt(FString::Printf(TEXT("%i:%lld:%s:%s"), FMath::RandRange(100, 255),
		Connection.GetTimeLocks().Now(), *ToText(AccountId), *ToText(DeviceId)));
}

void FServerSession::Tick()
{
	const int64 Now = Connection.GetTimeLocks().GetLocalTime();
	if (!Pause.IsOver(Now) || !RegistrationPause.IsOver(Now))
		return;
	switch (State)
	{
	case Disconnected:
	case WaitingForSubsystems:
		State = WaitingForSubsystems;
		if (!AreServicesReady.IsBound() || AreServicesReady.Execute())
			State = Identity.DeviceId != 0 ? WaitingForCheckIn : WaitingForRegister;
		break;
	case WaitingForRegister:
		Register();
		break;
	case WaitingForCheckIn:
		StartCheckIn();
		break;
	case WaitingForRemoveNetworks:
		RemoveNetworks();
		break;
	case WaitingForAddNetworks:
		AddNetworks(false, false);
		break;
	case CheckedIn:
		if (!UntoldName.IsEmpty() && NamePause.IsOver(Now))
			TellName();
		break;
	default:
		break;
	}
}

void FServerSession::TryLater(EServerSessionState Step)
{
	State = Step;
	Pause.OnFailure(Connection.GetTimeLocks().GetLocalTime());
}

void FServerSession::Register()
{
	const auto OnAnswer = [this](const FString&, int32 DeviceId, bool bSuccess) { OnRegistered(DeviceId, bSuccess); };
	if (Connection.GetApi().Register(TEXT("Reg"), FOnServerNumber::CreateLambda(OnAnswer)))
		State = Registering;
}

void FServerSession::OnRegistered(int32 DeviceId, bool bSuccess)
{
	if (!bSuccess || DeviceId <= 0)
		return TryLater(WaitingForRegister);
	Identity.DeviceId = DeviceId;
	Identity.bRegistered = true;
	if (!DeviceIdKey.IsEmpty())
		FTWIOSPlatformMisc::SavePersistentKeyValue(DeviceIdKey, FString::FromInt(DeviceId));
	Connection.Save();
	State = WaitingForCheckIn;
}

void FServerSession::StartCheckIn()
{
	const auto OnAnswer = [this](const FString&, const FServerCheckIn& Answer, bool bSuccess)
	{ OnCheckInAnswer(Answer, bSuccess); };
	const FPG2LinkedAccount Device = {DeviceNetwork, FString::FromInt(Identity.DeviceId)};
	if (Connection.GetApi().CheckIn(CheckInRequestTag, FOnServerCheckInDone::CreateLambda(OnAnswer), Device,
			GetName.IsBound() ? GetName.Execute() : FString()))
	{
		State = CheckingIn;
		UntoldName.Empty();
		ToldName.Empty();
	}
}

void FServerSession::OnCheckInAnswer(const FServerCheckIn& Answer, bool bSuccess)
{
	if (State != CheckingIn)
		return;
	RenewalCount = 0;
	// A server that doesn't say who we are hasn't let us in.
	if (!bSuccess || Answer.AccountId <= 0)
		return TryLater(WaitingForCheckIn);
	CheckIn = Answer;
	const FString Account = FString::FromInt(Answer.AccountId);
	if (!Identity.LastAccount.IsEmpty() && !Identity.LastAccount.Equals(Account))
		OnReset.ExecuteIfBound();
	Identity.LastAccount = Account;
	Connection.Save();
	if (Connection.TakeGameVersionChanged())
		Connection.GetApi().UpdateDevice(TEXT("UpdUUID"), FOnServerRequestDone());
	AlignNetworks();
}

void FServerSession::FinishCheckIn()
{
	State = CheckedIn;
	Pause.OnSuccess();
	Connection.GetErrorHandler().TellAgain();
	if (std::exchange(bCheckInTold, true))
		return;
	OnCheckedIn.ExecuteIfBound(true);
}

void FServerSession::ResetCheckIn()
{
	CheckIn = {};
	RenewalCount = 0;
	SetConflict(nullptr);
	if (State != Disconnected && State != WaitingForSubsystems)
		State = Identity.DeviceId != 0 ? WaitingForCheckIn : WaitingForRegister;
	if (std::exchange(bCheckInTold, false))
		OnCheckedIn.ExecuteIfBound(false);
}

bool FServerSession::BeginRenewal()
{
	if (State == CheckedIn)
		State = IsRenewingCredentials;
	return CheckIn.AccountId != 0;
}

bool FServerSession::EndRenewal(bool bSuccess)
{
	if (bSuccess)
	{
		RenewalCount = 0;
		// The player may have logged in elsewhere meanwhile.
		if (State == IsRenewingCredentials)
			AlignNetworks();
		return true;
	}
	if (CheckIn.AccountId != 0 && ++RenewalCount < MostRenewals)
		return false;
	ResetCheckIn();
	return true;
}

void FServerSession::OnCredentialsInvalid()
{
	Identity = {};
	if (!DeviceIdKey.IsEmpty())
		FTWIOSPlatformMisc::SavePersistentKeyValue(DeviceIdKey, FString());
	Connection.Save();
	ResetCheckIn();
	// Registering anew always succeeds, so only a longer peace makes up for it.
	constexpr int64 Peace = 3600;
	const int64 Now = Connection.GetTimeLocks().GetLocalTime();
	if (FMath::Abs(Now - std::exchange(RefusedTime, Now)) > Peace)
		RegistrationPause.OnSuccess();
	RegistrationPause.OnFailure(Now);
	OnReset.ExecuteIfBound();
}

void FServerSession::TellName()
{
	ToldName = std::exchange(UntoldName, {});
	const auto OnAnswer = [this, Name = ToldName](const FString&, bool bSuccess)
	{
		// The player may have another one by now.
		if (bSuccess || !UntoldName.IsEmpty() || !Name.Equals(ToldName))
			return;
		UntoldName = Name;
		NamePause.OnFailure(Connection.GetTimeLocks().GetLocalTime());
	};
	if (!Connection.GetApi().SetName(TEXT("SName"), FOnServerRequestDone::CreateLambda(OnAnswer), ToldName))
		UntoldName = ToldName;
}
