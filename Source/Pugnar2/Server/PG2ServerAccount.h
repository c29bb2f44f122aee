#pragma once

#include "Server/PG2LinkedAccounts.h"

/** A player as the server describes one. */
struct FPG2ServerAccount
{
	int32 AccountId = 0;
	FString Name;
	/** What everybody may know of the player. Null when the server sent something that isn't JSON. */
	TSharedPtr<FJsonObject> AppData;
	FPG2LinkedAccounts Networks;
	bool bOnline = false;
	/** What the player is doing; empty unless online. */
	FString State;
};
using FServerAccount = FPG2ServerAccount;

TSharedPtr<FServerAccount> ReadServerAccount(const FJsonObject& Json);
TArray<TSharedPtr<FServerAccount>> ReadServerAccountList(const TArray<TSharedPtr<FJsonValue>>& Values);
TSharedPtr<FJsonObject> WriteServerAccount(const FServerAccount& Account);

/** An empty text is an empty object; null for one that isn't JSON. */
TSharedPtr<FJsonObject> ParseJsonObjectText(const FString& Text);
/** Without any blanks; "{}" without an object. */
FString WriteJsonObjectText(const TSharedPtr<FJsonObject>& Object);

/** An object as packed text, the form in which profiles travel. */
FString PackJson(const TSharedPtr<FJsonObject>& Object);
/** Null for a damaged text. */
TSharedPtr<FJsonObject> UnpackJson(const FString& Packed);
