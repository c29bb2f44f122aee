#include "Server/PG2ServerAccount.h"

#include "Core/Json/JsonSerializer.h"

TSharedPtr<FJsonObject> ParseJsonObjectText(const FString& Text)
{
	if (Text.IsEmpty())
		return MakeShared<FJsonObject>();
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Object);
	return Object;
}
