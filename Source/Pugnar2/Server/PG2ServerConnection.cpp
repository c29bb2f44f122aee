#include "Server/PG2ServerConnection.h"

#include "Core/Archive/Archive.h"
#include "Core/Json/JsonObject.h"
#include "Platform/CoreDelegates.h"

namespace
{
const TCHAR* const SaveSlotName = TEXT("ServerConnection.sav");
}

FServerConnection::FServerConnection(const FServerConnectionSettings& InSettings)
	: Settings(InSettings), TimeLocks(Settings), ErrorHandler(*this), Queue(*this), Api(*this), Session(*this),
	  Socket(*this)
{
	Load();
	// The device may have slept for days.
	ReactivatedHandle = FCoreDelegates::ApplicationHasReactivatedDelegate.AddLambda([this] { bTimeRequested = false; });
}

FServerConnection::~FServerConnection()
{
	FCoreDelegates::ApplicationHasReactivatedDelegate.Remove(ReactivatedHandle);
}

void FServerConnection::Start()
{
	bStarted = true;
	StartDelay = Settings.StartDelay;
	TimeLocks.UpdateLocalTime();
	Socket.TryConnect();
}

void FServerConnection::Stop()
{
	bStarted = false;
	Socket.Disconnect();
	ErrorHandler.ResetBlock();
	ErrorHandler.TellAgain();
}

void FServerConnection::Tick(float DeltaTime)
{
	if (!bStarted)
		return;
	if (StartDelay > 0.0f)
	{
		StartDelay -= DeltaTime;
		return;
	}
	if (TimeLocks.UpdateLocalTime())
		bTimeRequested = false;
	if (TimeLocks.IsGlobalLocked())
		return;
	if (ErrorHandler.IsMaintenanceOver())
	{
		ErrorHandler.ResetBlock();
		Socket.TryConnect();
	}
	if (ErrorHandler.IsBlocked())
		return;

	Socket.Tick(DeltaTime);
	Queue.Tick(DeltaTime);
	if (!Socket.IsConnected())
		return;
	if (!bTimeRequested && TimeRequests.IsOver(TimeLocks.GetLocalTime()))
		RequestServerTime();
	if (TimeLocks.IsTimeSynchronised())
		Session.Tick();
}

void FServerConnection::RequestServerTime()
{
	// The time itself comes in the header, as with every answer.
	const auto OnTime = [this](const FString&, int64, bool bSuccess)
	{
		bTimeRequested &= bSuccess;
		if (bSuccess)
			TimeRequests.OnSuccess();
		else
			TimeRequests.OnFailure(TimeLocks.GetLocalTime());
	};
	bTimeRequested = Api.GetTime(TEXT("FSCTime"), FOnServerTime::CreateLambda(OnTime));
}

void FServerConnection::SetServerTime(const TSharedPtr<FJsonValue>& Time)
{
	if (TimeLocks.SetServerTime(TimeLocks.ParseServerTime(Time)))
		Save();
}

void FServerConnection::LoseServerTime()
{
	TimeLocks.MarkTimeUnknown();
	TimeLocks.LockGlobal();
	bTimeRequested = false;
}

void FServerConnection::SerializeRecord(FArchive& Archive)
{
	int64 Offset = TimeLocks.GetServerTimeOffset();
	FServerIdentity& Identity = Session.GetIdentity();
	Archive << Identity.DeviceId << Offset << Identity.LastAccount << InstalledVersion << Identity.bRegistered;
	TimeLocks.SetServerTimeOffset(Offset);
}

void FServerConnection::Load()
{
	const bool bLoaded =
		LoadRecordFile(*this, SaveSlotName, static_cast<uint8>(Settings.Version)) == ERecordLoadResult::Loaded;
	bGameVersionChanged = bContentOutdated = bLoaded && !InstalledVersion.Equals(Settings.GameVersion);
	InstalledVersion = Settings.GameVersion;
	Session.LoadDeviceId(Settings.DeviceIdKey);
}

void FServerConnection::Save()
{
	SaveRecordFile(*this, SaveSlotName, false, true, static_cast<uint8>(Settings.Version));
}
