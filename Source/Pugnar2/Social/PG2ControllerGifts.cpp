#include "Social/PG2ControllerGifts.h"

#include "Core/Json/JsonSerializer.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/ServerTime.h"
#include "Social/PG2ControllerFriends.h"

namespace
{
const TCHAR* const NewestKey = TEXT("LGRT");
/** Who sent something on the day of the newest gift, and which day that was. */
const TCHAR* const DayKey = TEXT("RGD");
const TCHAR* const SendersKey = TEXT("RGS");

UPG2ControllerGifts::FGifts ReadGifts(const FString& Text)
{
	UPG2ControllerGifts::FGifts Gifts;
	TSharedPtr<FJsonObject> Json;
	if (!FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Json) || !Json)
		return Gifts;
	for (const TSharedPtr<FJsonValue>& Value : Json->GetArrayField(TEXT("d")))
		Gifts.Add(MakeShared<FPG2GiftData>(GiftRecordFromJson(*Value->AsObject())));
	return Gifts;
}

FString WriteGifts(const UPG2ControllerGifts::FGifts& Gifts)
{
	FJsonValue::FArray Values;
	for (const TSharedPtr<FPG2GiftData>& Gift : Gifts)
		Values.Add(MakeShared<FJsonValueObject>(GiftRecordToJson(*Gift)));
	const TSharedRef<FJsonObject> Json = MakeShared<FJsonObject>();
	Json->SetArrayField(TEXT("d"), Values);
	FString Text;
	FJsonSerializer::Serialize(Json, TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(&Text));
	return Text;
}
}

void UPG2ControllerGifts::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	MaxPendingGifts = Settings.GetInt(TEXT("MaxPendingGifts"), TEXT("Friends"), 20);
}

void UPG2ControllerGifts::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	GameInstance->GetControllerServer()->GetMessagesManager()->GetGiftsMessages()->OnGift.AddUObject(
		this, &UPG2ControllerGifts::OnGiftReceived);
}

const UPG2ControllerGifts::FGifts& UPG2ControllerGifts::GetGifts()
{
	const FString& Text = GameInstance->GetPlayerProfile()->GetFriendsState().GiftsText;
	if (!Text.Equals(LoadedText))
	{
		LoadedText = Text;
		Gifts = ReadGifts(Text);
	}
	return Gifts;
}

void UPG2ControllerGifts::SendGiftMessage(int32 AccountId, const FString& Reward) const
{
	constexpr int32 NotGranted = 0;
	GameInstance->GetControllerServer()->GetMessagesManager()->GetGiftsMessages()->SendGift(
		AccountId, NotGranted, Reward);
	GameInstance->GetControllerGameEvents()->GetEventsList()->SendGiftType(Reward);
}

void UPG2ControllerGifts::OnGiftReceived(int64 Time, int32 SenderId, int32 Granted, const FString& Reward)
{
	// Whoever's clock is ahead sends no better gifts.
	const int64 Now = ServerTime::GetNow();
	const TSharedPtr<FPG2GiftData> Gift = MakeShared<FPG2GiftData>();
	Gift->Reward = Reward;
	Gift->Time = Now > 0 ? FMath::Min(Time, Now) : Time;
	Gift->Granted = Granted != 0 ? 1 : 0;
	Gift->SenderAccountId = SenderId;
	if (!GameInstance->GetFriendsController()->IsPossibleGift(Reward) || !IsWithinLimits(*Gift)
		|| !MakeRoom(Gift->Time))
		return;
	Gifts.Add(Gift);
	// Older games take no gifts from before this moment.
	GameInstance->GetPlayerProfile()->GetFriendsData().Set(
		NewestKey, FString::Printf(TEXT("%lld"), static_cast<long long>(Gift->Time)));
	SaveGifts();
}

bool UPG2ControllerGifts::IsWithinLimits(const FPG2GiftData& Gift) const
{
	constexpr int32 MostByStrangers = 3;
	const UPG2ControllerFriends& Friends = *GameInstance->GetFriendsController();
	FKeyedRecord& Data = GameInstance->GetPlayerProfile()->GetFriendsData();
	// Whoever was away for some days finds what each of them brought.
	const FString Day = FString::FromInt(Gift.Time / SecondsPerDay);
	if (!Data.Get(DayKey).Equals(Day))
	{
		Data.Set(DayKey, Day);
		Data.Set(SendersKey, FString());
	}
	TArray<FString> Senders;
	Data.Get(SendersKey).ParseIntoArray(Senders, TEXT(","));
	int32 BySender = 0, ByStrangers = 0;
	for (const FString& Sender : Senders)
	{
		BySender += FCString::Atoi(*Sender) == Gift.SenderAccountId;
		ByStrangers += !Friends.IsFriend(FCString::Atoi(*Sender));
	}
	// His own day may begin within this one.
	if (BySender > Friends.GetGiftRoundsPerDay()
		|| (!Friends.IsFriend(Gift.SenderAccountId) && ByStrangers >= MostByStrangers))
		return false;
	Data.Set(SendersKey, Data.Get(SendersKey) + FString::FromInt(Gift.SenderAccountId) + TEXT(","));
	return true;
}

bool UPG2ControllerGifts::MakeRoom(int64 Time)
{
	if (GetGifts().Num() < MaxPendingGifts)
		return true;
	// Late ones stand behind newer ones.
	const auto Oldest =
		std::ranges::min_element(Gifts, {}, [](const TSharedPtr<FPG2GiftData>& Gift) { return Gift->Time; });
	if (Oldest == Gifts.end() || (*Oldest)->Time >= Time)
		return false;
	Gifts.RemoveAt(static_cast<int32>(Oldest - Gifts.begin()));
	return true;
}

int32 UPG2ControllerGifts::FindGift(const FPG2GiftData& Gift)
{
	return GetGifts().IndexOfByPredicate(
		[&Gift](const TSharedPtr<FPG2GiftData>& Other) {
			return Other->Time == Gift.Time && Other->SenderAccountId == Gift.SenderAccountId
				&& Other->Reward == Gift.Reward;
		});
}

bool UPG2ControllerGifts::RemoveGift(const FPG2GiftData& Gift)
{
	const int32 Index = FindGift(Gift);
	if (Index == INDEX_NONE)
		return false;
	Gifts.RemoveAt(Index);
	SaveGifts();
	return true;
}

void UPG2ControllerGifts::SaveGifts()
{
	LoadedText = WriteGifts(Gifts);
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	Profile.GetFriendsState().GiftsText = LoadedText;
	Profile.Save();
	OnGiftsChanged.Broadcast();
}
