#include "Server/PG2ServerAccount.h"

#include "Core/Archive/Compression.h"
#include "Core/Base64.h"
#include "Core/Json/JsonSerializer.h"
#include "Server/IncomingLimits.h"

TSharedPtr<FServerAccount> ReadServerAccount(const FJsonObject& Json)
{
	const TSharedPtr<FServerAccount> Account = MakeShared<FServerAccount>();
	Account->AccountId = Json.GetIntegerField(TEXT("aid"));
	Account->Name =
		IncomingLimits::CleanName(Json.GetStringField(TEXT("an")), IncomingLimits::AccountNameLetters);
	Account->AppData = ParseJsonObjectText(Json.GetStringField(TEXT("ad")));
	ReadLinkedAccounts(Json.GetArrayField(TEXT("acts")), Account->Networks);
	Account->bOnline = Json.GetBoolField(TEXT("o"));
	if (Account->bOnline)
		Account->State = Json.GetStringField(TEXT("as"));
	return Account;
}

TArray<TSharedPtr<FServerAccount>> ReadServerAccountList(const FJsonValue::FArray& Values)
{
	TArray<TSharedPtr<FServerAccount>> Accounts;
	for (const TSharedPtr<FJsonValue>& Value : Values)
		Accounts.Add(ReadServerAccount(*Value->AsObject()));
	return Accounts;
}

TSharedPtr<FJsonObject> WriteServerAccount(const FServerAccount& Account)
{
	FJsonValue::FArray Networks;
	WriteLinkedAccounts(Account.Networks, Networks);
	const TSharedPtr<FJsonObject> Json = MakeShared<FJsonObject>();
	Json->SetNumberField(TEXT("aid"), Account.AccountId);
	Json->SetStringField(TEXT("an"), Account.Name);
	Json->SetStringField(TEXT("ad"), WriteJsonObjectText(Account.AppData));
	Json->SetArrayField(TEXT("acts"), Networks);
	return Json;
}

TSharedPtr<FJsonObject> ParseJsonObjectText(const FString& Text)
{
	if (Text.IsEmpty())
		return MakeShared<FJsonObject>();
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Object);
	return Object;
}

FString WriteJsonObjectText(const TSharedPtr<FJsonObject>& Object)
{
	if (!Object)
		return TEXT("{}");
	FJsonWriter Writer(nullptr, false);
	Writer.WriteValue(Object);
	return FString::FromUtf8(Writer.GetUtf8());
}

FString PackJson(const TSharedPtr<FJsonObject>& Object)
{
	const std::string Text = WriteJsonObjectText(Object).ToUtf8();
	TArray<uint8> Packed;
	FCompression::CompressMemory(
		NAME_Zlib, Packed, TArray<uint8>(reinterpret_cast<const uint8*>(Text.data()), static_cast<int32>(Text.size())));
	return FBase64::Encode(Packed);
}

TSharedPtr<FJsonObject> UnpackJson(const FString& Packed)
{
	constexpr int32 Most = IncomingLimits::ProfileBytes;
	TArray<uint8> Bytes;
	if (Packed.Len() > Most || !FBase64::Decode(Packed, Bytes)
		|| !FCompression::UncompressMemory(NAME_Zlib, Bytes, Bytes, Most))
		return nullptr;
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(std::string(
									 reinterpret_cast<const char*>(Bytes.GetData()), static_cast<size_t>(Bytes.Num()))),
		Object);
	return Object;
}
