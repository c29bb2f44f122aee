#pragma once

#include "Core/Array.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

enum class EAppleCredentialState : uint8
{
	Revoked,
	Authorized,
	NotFound,
	Transferred
};

/** What the system tells of the player who has just signed in. Name and mail come only the first time. */
struct FAppleCredential
{
	FString UserId;
	FString IdentityToken;
	FString EMail;
	FString GivenName;
	FString FamilyName;
	/** 0 when it went well. */
	int32 ErrorCode = 0;
	FString Error;
};

DECLARE_DELEGATE_OneParam(FOnAppleCredential, const FAppleCredential& Credential);
DECLARE_DELEGATE_OneParam(FOnAppleCredentialState, EAppleCredentialState State);

/** The system's own sheet, where the player signs in, and its memory of who did. It answers on a later frame. */
class IAppleSignIn
{
public:
	virtual ~IAppleSignIn() = default;
	/** Null on a device without it. */
	static IAppleSignIn* Get();

	static constexpr int32 Cancelled = 1001;
	static constexpr int32 Failed = 1004;

	/** The scopes are "email" and "fullName". */
	virtual void ShowSheet(const TArray<FString>& Scopes, const FOnAppleCredential& OnDone) = 0;
	virtual void FindCredentialState(const FString& UserId, const FOnAppleCredentialState& OnFound) = 0;
};
