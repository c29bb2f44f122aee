#pragma once

#include "Server/PG2ServerApi.h"
#include "Server/PG2ServerAuthCipher.h"
#include "Server/PG2ServerErrorHandler.h"
#include "Server/PG2ServerRequestQueue.h"
#include "Server/PG2ServerSession.h"
#include "Server/PG2ServerSocket.h"

/** The one connection to the game's server, and all that belongs to it. What has to outlive it has a file. */
class FServerConnection final : public FTWSaveRecord, FNoncopyable
{
public:
	explicit FServerConnection(const FServerConnectionSettings& InSettings);
	~FServerConnection() override;

	void Start();
	void Stop();
	void Tick(float DeltaTime);

	const FServerConnectionSettings& GetSettings() const { return Settings; }
	void SetGameVersion(const FString& Version) { Settings.GameVersion = Version; }
	const FServerAuthCipher& GetCipher() const { return Cipher; }
	FTimeLockManager& GetTimeLocks() { return TimeLocks; }
	const FTimeLockManager& GetTimeLocks() const { return TimeLocks; }
	FServerErrorHandler& GetErrorHandler() { return ErrorHandler; }
	FServerRequestQueue& GetQueue() { return Queue; }
	FServerApi& GetApi() { return Api; }
	FServerSession& GetSession() { return Session; }
	FServerSocket& GetSocket() { return Socket; }

	void SetServerTime(const TSharedPtr<FJsonValue>& Time);
	/** The server didn't tell the time, so nobody knows it for now. */
	void LoseServerTime();

	virtual void SerializeRecord(FArchive& Archive) override;
	void Save();
	// Both are true once after an update of the game: for the server, and for what was downloaded.
	bool TakeGameVersionChanged() { return std::exchange(bGameVersionChanged, false); }
	bool TakeContentOutdated() { return std::exchange(bContentOutdated, false); }

private:
	FServerConnectionSettings Settings;
	const FServerAuthCipher Cipher;
	FTimeLockManager TimeLocks;
	FServerErrorHandler ErrorHandler;
	FServerRequestQueue Queue;
	FServerApi Api;
	FServerSession Session;
	FServerSocket Socket;

	bool bStarted = false;
	bool bTimeRequested = false;
	bool bGameVersionChanged = false;
	bool bContentOutdated = false;
	/** The server may be told another one. */
	FString InstalledVersion;
	float StartDelay = 0.0f;
	FRetryPause TimeRequests;
	FDelegateHandle ReactivatedHandle;

	void Load();
	void RequestServerTime();
};
