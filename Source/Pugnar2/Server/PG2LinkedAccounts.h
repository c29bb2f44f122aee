#pragma once

#include "Core/Json/JsonObject.h"

/** Who a player is on another network. */
struct FPG2LinkedAccount
{
	uint8 NetworkCode = 0;
	FString Id;
};

/** One account on each network, by the network's code. */
using FPG2LinkedAccounts = TMap<uint8, FString>;

/** An empty list from the server leaves the accounts as they were. Of two on the same network the last one counts. */
void ReadLinkedAccounts(const FJsonValue::FArray& Values, FPG2LinkedAccounts& OutAccounts);
void WriteLinkedAccounts(const FPG2LinkedAccounts& Accounts, FJsonValue::FArray& OutValues);
void WriteLinkedAccountList(const TArray<FPG2LinkedAccount>& Accounts, FJsonValue::FArray& OutValues);
