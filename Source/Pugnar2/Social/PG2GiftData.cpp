#include "Social/PG2GiftData.h"

#include "Core/Json/JsonObject.h"

FPG2GiftData GiftRecordFromJson(const FJsonObject& Json)
{
	FPG2GiftData Gift;
	Gift.Reward = Json.GetStringField(TEXT("r"));
	Gift.Time = Json.GetInt64Field(TEXT("ts"));
	Gift.Granted = static_cast<uint8>(Json.GetIntegerField(TEXT("t")));
	Gift.SenderAccountId = Json.GetIntegerField(TEXT("s"));
	return Gift;
}

TSharedRef<FJsonObject> GiftRecordToJson(const FPG2GiftData& Gift)
{
	const TSharedRef<FJsonObject> Json = MakeShared<FJsonObject>();
	Json->SetStringField(TEXT("r"), Gift.Reward);
	Json->SetNumberField(TEXT("ts"), Gift.Time);
	Json->SetNumberField(TEXT("t"), Gift.Granted);
	Json->SetNumberField(TEXT("s"), Gift.SenderAccountId);
	return Json;
}
