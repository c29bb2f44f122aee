#include "Profile/PlayerProfileCodec.h"

namespace
{
FString GetServerValueKey(int32 Index)
{
	return FString::Printf(TEXT("P%d"), Index);
}
}

void FPlayerBasicInfo::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("I"), SocialId);
	Json.Map(TEXT("N"), SocialName);
	Json.Map(TEXT("V"), bVisible);
}

void FPlayerOptions::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("S"), EffectsVolume);
	Json.Map(TEXT("M"), MusicVolume);
	Json.Map(TEXT("B"), bBloodShown);
	Json.Map(TEXT("C"), ParryControls);
}

void FProgressTier::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("P"), Points);
	Json.Map(TEXT("L"), LifetimePoints);
	Json.Map(TEXT("M"), Minutes);
}

void FTrainingDay::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("A"), HeavyBag);
	Json.Map(TEXT("B"), SpeedBag);
	Json.Map(TEXT("C"), JumpingRope);
	Json.Map(TEXT("D"), Day);
}

void FPurchaseRecord::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("PID"), ProductId);
	Json.Map(TEXT("Pr"), Price);
	Json.Map(TEXT("Cu"), Currency);
	Json.Map(TEXT("Re"), Receipt);
	Json.Map(TEXT("TID"), TransactionId);
	Json.Map(TEXT("Si"), Signature);
	Json.Map(TEXT("VD"), ValidUntil);
	Json.Map(TEXT("IV"), bValid);
	Json.Map(TEXT("GD"), LastGrantDay);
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
