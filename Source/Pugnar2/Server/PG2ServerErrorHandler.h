#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/DelegateMacros.h"

class FServerConnection;

/** Why the server won't have us. */
enum class EServerBlock : uint8
{
	NoError,
	VersionTooOld,
	Maintenance
};

DECLARE_DELEGATE_TwoParams(FOnServerBlocked, EServerBlock Reason, const FString& Text);
DECLARE_DELEGATE_TwoParams(FOnServerError, int32 Status, const FString& Text);

/** What the game makes of the server's refusals. */
class FServerErrorHandler : FNoncopyable
{
public:
	explicit FServerErrorHandler(FServerConnection& InConnection) : Connection(InConnection) {}

	/** Once, until the player has been let in or begins anew. */
	FOnServerBlocked OnBlocked;
	FOnServerError OnError;

	void Handle(int32 Status, const FJsonObject& Body);
	/** A blocked connection stays closed. */
	bool IsBlocked() const { return BlockState != EServerBlock::NoError; }
	EServerBlock GetBlock() const { return BlockState; }
	bool IsMaintenanceOver() const;
	void ResetBlock() { BlockState = EServerBlock::NoError; }
	void TellAgain() { ToldBlock = EServerBlock::NoError; }

private:
	FServerConnection& Connection;
	EServerBlock BlockState = EServerBlock::NoError;
	EServerBlock ToldBlock = EServerBlock::NoError;

	/** False for a refusal that means nothing special. */
	bool HandleForbidden(int32 Code, const FJsonObject& Body);
	void StartMaintenance(const FJsonObject& Body);
	void Block(EServerBlock Reason, const FString& Text);
};
