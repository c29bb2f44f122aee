#pragma once

#include "Core/Map.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

class FJsonObject;
class FJsonValue;

/** Who a player is on another network. */
struct FPG2LinkedAccount
{
	uint8 NetworkCode = 0;
	FString Id;
};

/** One account on each network, by the network's code. */
using FPG2LinkedAccounts = TMap<uint8, FString>;

/** An empty list from the server leaves the accounts as they were. Of two on the same network the last one counts. */
void ReadLinkedAccounts(const TArray<TSharedPtr<FJsonValue>>& Values, FPG2LinkedAccounts& OutAccounts);
void WriteLinkedAccounts(const FPG2LinkedAccounts& Accounts, TArray<TSharedPtr<FJsonValue>>& OutValues);
void WriteLinkedAccountList(const TArray<FPG2LinkedAccount>& Accounts, TArray<TSharedPtr<FJsonValue>>& OutValues);
