#include "Server/PG2LinkedAccounts.h"

#include "Core/Json/JsonObject.h"

void ReadLinkedAccounts(const FJsonValue::FArray& Values, FPG2LinkedAccounts& OutAccounts)
{
	if (Values.IsEmpty())
		return;
	OutAccounts.Empty();
	for (const TSharedPtr<FJsonValue>& Value : Values)
	{
		const TSharedPtr<FJsonObject>* Account;
		if (Value->TryGetObject(Account))
			OutAccounts.Add(
				static_cast<uint8>((*Account)->GetIntegerField(TEXT("nt"))), (*Account)->GetStringField(TEXT("nid")));
	}
}

void WriteLinkedAccounts(const FPG2LinkedAccounts& Accounts, FJsonValue::FArray& OutValues)
{
	TArray<FPG2LinkedAccount> List;
	for (const auto& [NetworkCode, Id] : Accounts)
		List.Add({NetworkCode, Id});
	WriteLinkedAccountList(List, OutValues);
}

void WriteLinkedAccountList(const TArray<FPG2LinkedAccount>& Accounts, FJsonValue::FArray& OutValues)
{
	for (const FPG2LinkedAccount& Account : Accounts)
	{
		const TSharedRef<FJsonObject> Json = MakeShared<FJsonObject>();
		Json->SetNumberField(TEXT("nt"), Account.NetworkCode);
		Json->SetStringField(TEXT("nid"), Account.Id);
		OutValues.Add(MakeShared<FJsonValueObject>(Json));
	}
}
