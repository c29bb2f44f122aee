#include "Server/PG2ServerApi.h"

#include "Core/Json/JsonObject.h"
#include "Server/PG2ServerConnection.h"
#include "TWIOSPlatformMisc.h"

namespace
{
FJsonValue::FArray NetworksToJson(const TArray<FPG2LinkedAccount>& Networks)
{
	FJsonValue::FArray Json;
	WriteLinkedAccountList(Networks, Json);
	return Json;
}

const auto WriteDevice = [](FJsonObject& Body)
{
	constexpr int32 OsType = 1;
	Body.SetNumberField(TEXT("os"), OsType);
	Body.SetStringField(TEXT("osv"), FTWIOSPlatformMisc::GetOSDescription());
	Body.SetStringField(TEXT("uuid"), FTWIOSPlatformMisc::GetDeviceUdid());
};

FServerCheckIn ReadCheckIn(const FJsonObject& Json, const FTimeLockManager& Clock)
{
	FServerCheckIn CheckIn;
	CheckIn.AccountId = FMath::Max(Json.GetIntegerField(TEXT("aid")), 0);
	CheckIn.Text = Json.GetStringField(TEXT("c"));
	if (Json.HasField(TEXT("ad")))
		CheckIn.AppData = ParseJsonObjectText(Json.GetStringField(TEXT("ad")));
	ReadLinkedAccounts(Json.GetArrayField(TEXT("acts")), CheckIn.Networks);
	CheckIn.Friends = ReadServerAccountList(Json.GetArrayField(TEXT("frds")));
	for (const TSharedPtr<FJsonValue>& Value : Json.GetArrayField(TEXT("scrs")))
	{
		const FJsonObject& Score = *Value->AsObject();
		const TSharedPtr<FLeaderboardEntry> Entry = MakeShared<FLeaderboardEntry>();
		Entry->AccountId = CheckIn.AccountId;
		Entry->Position = Score.GetIntegerField(TEXT("p"));
		Entry->Score = Score.GetIntegerField(TEXT("v"));
		Entry->Time = Clock.ParseServerTime(Score.TryGetField(TEXT("ts")));
		CheckIn.Scores.Add(Score.GetIntegerField(TEXT("b")), Entry);
	}
	return CheckIn;
}
}

const FTimeLockManager& FServerApi::GetClock() const
{
	return Connection.GetTimeLocks();
}

FServerAnswerHandler FServerApi::Done(const FString& Context, const FOnServerRequestDone& OnComplete)
{
	return [=](bool bSuccess, const FJsonValue&) { OnComplete.ExecuteIfBound(Context, bSuccess); };
}

FJsonValue::FArray FServerApi::ToJson(const TArray<int32>& Numbers, int32 Most)
{
	FJsonValue::FArray Json;
	for (int32 Index = 0; Index < FMath::Min(Numbers.Num(), Most); ++Index)
		Json.Add(MakeShared<FJsonValueNumber>(Numbers[Index]));
	return Json;
}

bool FServerApi::Send(EServerRequest Request, FBodyWriter WriteBody, FServerAnswerHandler OnAnswer)
{
	FServerRequestQueue& Queue = Connection.GetQueue();
	if (!Queue.CanSend(Request))
		return false;
	const TSharedPtr<FJsonObject> Body = MakeShared<FJsonObject>();
	WriteBody(*Body);
	Queue.Send(Request, WriteJsonObjectText(Body), MoveTemp(OnAnswer));
	return true;
}

bool FServerApi::SendWithoutBody(EServerRequest Request, FServerAnswerHandler OnAnswer)
{
	FServerRequestQueue& Queue = Connection.GetQueue();
	if (!Queue.CanSend(Request))
		return false;
	Queue.Send(Request, FString(), MoveTemp(OnAnswer));
	return true;
}

bool FServerApi::Register(const FString& Context, const FOnServerNumber& OnComplete)
{
	return Send(EServerRequest::Register, WriteDevice,
		[=](bool bSuccess, const FJsonValue& Data)
		{ OnComplete.ExecuteIfBound(Context, Data.AsObject()->GetIntegerField(TEXT("id")), bSuccess); });
}

bool FServerApi::UpdateDevice(const FString& Context, const FOnServerRequestDone& OnComplete)
{
	return Send(EServerRequest::UpdateDevice, WriteDevice, Done(Context, OnComplete));
}

bool FServerApi::CheckIn(const FString& Context, const FOnServerCheckInDone& OnComplete,
	const FPG2LinkedAccount& Network, const FString& Name)
{
	return Send(
		EServerRequest::CheckIn,
		[&](FJsonObject& Body)
		{
			Body.SetArrayField(TEXT("acts"), NetworksToJson({Network}));
			Body.SetStringField(TEXT("an"), Name);
			// Everything that the answer may have: data, segments, friends and scores.
			for (const TCHAR* Wanted : {TEXT("gd"), TEXT("gc"), TEXT("gf"), TEXT("gs")})
				Body.SetBoolField(Wanted, true);
		},
		[=, this](bool bSuccess, const FJsonValue& Data)
		{ OnComplete.ExecuteIfBound(Context, ReadCheckIn(*Data.AsObject(), GetClock()), bSuccess); });
}

bool FServerApi::Reconnect(const FString& Context, const FOnServerRequestDone& OnComplete)
{
	return SendWithoutBody(EServerRequest::Reconnect, Done(Context, OnComplete));
}

bool FServerApi::AddNetwork(const FString& Context, const FOnServerRequestDone& OnComplete,
	const TArray<FPG2LinkedAccount>& Networks, bool bForceAdd, bool bForceReplace)
{
	return Send(
		EServerRequest::AddNetwork,
		[&](FJsonObject& Body)
		{
			Body.SetArrayField(TEXT("acts"), NetworksToJson(Networks));
			Body.SetBoolField(TEXT("fa"), bForceAdd);
			Body.SetBoolField(TEXT("fr"), bForceReplace);
		},
		Done(Context, OnComplete));
}

bool FServerApi::RemoveNetwork(
	const FString& Context, const FOnServerRequestDone& OnComplete, const TArray<FPG2LinkedAccount>& Networks)
{
	return Send(
		EServerRequest::RemoveNetwork,
		[&](FJsonObject& Body) { Body.SetArrayField(TEXT("acts"), NetworksToJson(Networks)); },
		Done(Context, OnComplete));
}

bool FServerApi::GetTime(const FString& Context, const FOnServerTime& OnComplete)
{
	return SendWithoutBody(EServerRequest::GetTime,
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			const TSharedPtr<FJsonValue> Time = Data.AsObject()->TryGetField(TEXT("t"));
			OnComplete.ExecuteIfBound(Context, GetClock().ParseServerTime(Time), bSuccess);
		});
}

bool FServerApi::Echo(const FString& Context, const FOnServerText& OnComplete, const FString& Text)
{
	return Send(
		EServerRequest::Echo, [&](FJsonObject& Body) { Body.SetStringField(TEXT("m"), Text); },
		[=](bool bSuccess, const FJsonValue& Data)
		{ OnComplete.ExecuteIfBound(Context, Data.AsObject()->GetStringField(TEXT("m")), bSuccess); });
}

bool FServerApi::SetName(const FString& Context, const FOnServerRequestDone& OnComplete, const FString& Name)
{
	return Send(
		EServerRequest::SetName, [&](FJsonObject& Body) { Body.SetStringField(TEXT("an"), Name); },
		Done(Context, OnComplete));
}

bool FServerApi::SetState(const FString& Context, const FOnServerRequestDone& OnComplete, const FString& State)
{
	return Send(
		EServerRequest::SetState, [&](FJsonObject& Body) { Body.SetStringField(TEXT("as"), State); },
		Done(Context, OnComplete));
}

bool FServerApi::GetConfigs(
	const FString& Context, const FOnServerConfigs& OnComplete, const TArray<FString>& ConfigIds)
{
	return Send(
		EServerRequest::GetConfigs,
		[&](FJsonObject& Body)
		{
			FJsonValue::FArray Ids;
			for (const FString& Id : ConfigIds)
				Ids.Add(MakeShared<FJsonValueString>(Id));
			Body.SetArrayField(TEXT("cfgs"), Ids);
		},
		[=](bool bSuccess, const FJsonValue& Data)
		{
			FJsonMembers Configs;
			for (const TSharedPtr<FJsonValue>& Value : Data.AsObject()->GetArrayField(TEXT("cfgs")))
				Configs.Add(Value->AsObject()->GetStringField(TEXT("cid")), Value->AsObject()->GetField(TEXT("ct")));
			OnComplete.ExecuteIfBound(Context, Configs, bSuccess);
		});
}

bool FServerApi::GetEvents(const FString& Context, const FOnServerEvents& OnComplete, int64 Since)
{
	return Send(
		EServerRequest::GetEvents, [&](FJsonObject& Body) { Body.SetNumberField(TEXT("et"), Since); },
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			TArray<FServerEvent> Events;
			for (const TSharedPtr<FJsonValue>& Value : Data.AsObject()->GetArrayField(TEXT("evts")))
			{
				const FJsonObject& Json = *Value->AsObject();
				FServerEvent& Event = Events.AddDefaulted_GetRef();
				Event.Id = Json.GetIntegerField(TEXT("eid"));
				Event.Type = Json.GetStringField(TEXT("evt"));
				Event.Name = Json.GetStringField(TEXT("en"));
				Event.Config = Json.GetObjectField(TEXT("cfg"));
				Event.StartTime = GetClock().ParseServerTime(Json.TryGetField(TEXT("st")));
				Event.EndTime = GetClock().ParseServerTime(Json.TryGetField(TEXT("et")));
			}
			OnComplete.ExecuteIfBound(Context, Events, bSuccess);
		});
}

bool FServerApi::SetCustomData(
	const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& CustomData)
{
	return Send(
		EServerRequest::SetCustomData,
		[&](FJsonObject& Body) { Body.SetStringField(TEXT("ad"), WriteJsonObjectText(CustomData)); },
		Done(Context, OnComplete));
}

bool FServerApi::GetCustomData(
	const FString& Context, const FOnServerAccountsDone& OnComplete, const TArray<int32>& AccountIds)
{
	return Send(
		EServerRequest::GetCustomData,
		[&](FJsonObject& Body)
		{
			Body.SetArrayField(TEXT("aids"), ToJson(AccountIds));
			Body.SetArrayField(TEXT("acts"), {});
		},
		[=](bool bSuccess, const FJsonValue& Data)
		{ OnComplete.ExecuteIfBound(Context, ReadServerAccountList(Data.AsArray()), bSuccess); });
}

bool FServerApi::SendPackage(
	const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& Package)
{
	return Send(
		EServerRequest::SendPackage, [&](FJsonObject& Body) { Body.SetStringField(TEXT("pckg"), PackJson(Package)); },
		Done(Context, OnComplete));
}

bool FServerApi::GetPackages(
	const FString& Context, const FOnServerPackages& OnComplete, const TArray<int32>& AccountIds)
{
	return Send(
		EServerRequest::GetPackages,
		[&](FJsonObject& Body)
		{
			Body.SetNumberField(TEXT("n"), AccountIds.Num());
			Body.SetArrayField(TEXT("caid"), ToJson(AccountIds));
		},
		[=](bool bSuccess, const FJsonValue& Data)
		{
			TArray<FServerPackage> Packages;
			for (const TSharedPtr<FJsonValue>& Value : Data.AsArray())
			{
				const FJsonObject& Json = *Value->AsObject();
				const FString Packed = Json.GetStringField(TEXT("pckg"));
				Packages.Add({Json.GetIntegerField(TEXT("aid")), UnpackJson(Packed), Packed.IsEmpty()});
			}
			// An answer without anything doesn't even say that there is nobody.
			OnComplete.ExecuteIfBound(Context, Packages, bSuccess && !Data.IsNull());
		});
}

bool FServerApi::UpdateGhostParams(
	const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& Params)
{
	return Send(
		EServerRequest::UpdateGhostParams, [&](FJsonObject& Body) { Body.SetObjectField(TEXT("prms"), Params); },
		Done(Context, OnComplete));
}

bool FServerApi::GetGhostParams(const FString& Context, const FOnServerGhostParams& OnComplete)
{
	return SendWithoutBody(EServerRequest::GetGhostParams,
		[=](bool bSuccess, const FJsonValue& Data)
		{
			TMap<FString, double> Params;
			for (const auto& [Name, Value] : Data.AsObject()->GetObjectField(TEXT("prms"))->Values)
				Params.Add(Name, Value->AsNumber());
			OnComplete.ExecuteIfBound(Context, Params, bSuccess);
		});
}
