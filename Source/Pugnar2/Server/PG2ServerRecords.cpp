#include "Server/PG2ServerRecords.h"

#include "Core/Json/JsonObject.h"
#include "Server/PG2TimeLocks.h"

TSharedPtr<FServerMessage> FServerMessage::Read(const FJsonObject& Json, const FTimeLockManager& Clock)
{
	const TSharedPtr<FServerMessage> Message = MakeShared<FServerMessage>();
	Message->bMd = Json.GetBoolField(TEXT("md"));
	Message->Id = Json.GetStringField(TEXT("mid"));
	Message->AccountId = Json.GetIntegerField(TEXT("sid"));
	Message->Type = Json.GetStringField(TEXT("mt"));
	Message->Body = Json.GetObjectField(TEXT("mb"));
	Message->Time = Clock.ParseServerTime(Json.TryGetField(TEXT("t")));
	return Message;
}

void FServerMessage::Write(FJsonObject& Json) const
{
	Json.SetStringField(TEXT("mt"), Type);
	Json.SetObjectField(TEXT("mb"), Body ? Body : MakeShared<FJsonObject>());
	Json.SetBoolField(TEXT("md"), bMd);
}

FScoreQuery FScoreQuery::Range(uint8 Id, int32 BoardId, const FString& From, int32 Count)
{
	return {Id, 'r', {BoardId}, From, FString::FromInt(Count)};
}

FScoreQuery FScoreQuery::AroundPlayer(uint8 Id, int32 BoardId, int32 Count, bool bTopWhenUnranked)
{
	const int32 Half = Count / 2;
	return Range(Id, BoardId,
		bTopWhenUnranked ? FString::Printf(TEXT("if (playerpos != -1, playerpos - %i, 0)"), Half)
						 : FString::Printf(TEXT("if (playerpos != -1, playerpos - %i, size - %i)"), Half, Count),
		Count);
}

TSharedPtr<FJsonObject> FScoreQuery::ToJson() const
{
	FJsonValue::FArray Boards;
	for (const int32 BoardId : BoardIds)
		Boards.Add(MakeShared<FJsonValueNumber>(BoardId));
	const TSharedPtr<FJsonObject> Json = MakeShared<FJsonObject>();
	Json->SetNumberField(TEXT("id"), Id);
	Json->SetStringField(TEXT("t"), FString::Chr(Type));
	Json->SetArrayField(TEXT("brds"), Boards);
	if (Type == 'r')
	{
		const TSharedPtr<FJsonObject> Parameters = MakeShared<FJsonObject>();
		Parameters->SetStringField(TEXT("f"), From);
		Parameters->SetStringField(TEXT("c"), Count);
		Json->SetObjectField(TEXT("prms"), Parameters);
	}
	return Json;
}
