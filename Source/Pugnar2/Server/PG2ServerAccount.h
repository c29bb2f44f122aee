#pragma once

#include "Server/PG2LinkedAccounts.h"

/** A player as the server describes one. */
struct FPG2ServerAccount
{
	int32 AccountId = 0;
	FString AccountName;
	/** Null when the server sent something that isn't JSON. */
	TSharedPtr<FJsonObject> AccountData;
	FPG2LinkedAccounts LinkedAccounts;
	bool bO = false;
	/** Only when `bO` is set. */
	FString AsText;
};

/** An empty text is an empty object; null for one that isn't JSON. */
TSharedPtr<FJsonObject> ParseJsonObjectText(const FString& Text);
