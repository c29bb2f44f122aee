#include "Profile/PlayerProfileCodec.h"

namespace
{
FString GetServerValueKey(int32 Index)
{
	return FString::Printf(TEXT("P%d"), Index);
}
}

FPlayerProfileCodec::FValue FPlayerProfileCodec::Write(const FLotteryDrawState& Value)
{
	return Write(FString::Printf(TEXT("%s;%d;%s"), *Value.DeckName, Value.PicksLeft, *Value.PendingReward));
}

void FPlayerProfileCodec::Read(const FJsonValue& Saved, FLotteryDrawState& Value)
{
	TArray<FString> Parts;
	Saved.AsString().ParseIntoArray(Parts, TEXT(";"), false);
	Parts.SetNum(3);
	Value.DeckName = Parts[0];
	Value.PicksLeft = FCString::Atoi(*Parts[1]);
	Value.PendingReward = Parts[2];
}

FPlayerProfileCodec::FValue FPlayerProfileCodec::Write(const FServerValues& Value)
{
	const TSharedPtr<FJsonObject> Object = MakeShared<FJsonObject>();
	for (int32 Index = 0; Index < FPlayerProfileData::ServerValueCount; ++Index)
		Object->SetNumberField(GetServerValueKey(Index), Value[Index]);
	return MakeShared<FJsonValueObject>(Object);
}

void FPlayerProfileCodec::Read(const FJsonValue& Saved, FServerValues& Value)
{
	const TSharedPtr<FJsonObject> Object = Saved.AsObject();
	for (int32 Index = 0; Index < FPlayerProfileData::ServerValueCount; ++Index)
		Value[Index] = Object->GetIntegerField(GetServerValueKey(Index));
}
