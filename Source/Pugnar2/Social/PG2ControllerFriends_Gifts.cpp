#include "Social/PG2ControllerFriends.h"

#include "Career/PG2ControllerCareer.h"
#include "Events/EventRewards.h"
#include "Shared/ServerTime.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Utils.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2ControllerGifts.h"
#include "Store/PG2StoreUtils.h"

namespace
{
const TCHAR* const RotationTimeKey = TEXT("GRT");
const TCHAR* const GiftListKey = TEXT("GL");
/** Numbers of gifts. */
const TCHAR* const SentKey = TEXT("GSL");
/** Who got them. */
const TCHAR* const RecipientsKey = TEXT("GSFL");
const TCHAR* const RecipientNameKey = TEXT("GSFN");
/** How many were given since the last reward for it, and how many such rewards there were. */
const TCHAR* const GivenKey = TEXT("GG");
const TCHAR* const GiverRewardsKey = TEXT("GR");
const TCHAR* const UsualGift = TEXT("Coins 100");

TArray<FString> SplitList(const FString& Text)
{
	TArray<FString> Parts;
	Text.ParseIntoArray(Parts, TEXT(","));
	return Parts;
}

/** "Coins 200(5)", where the weight may be missing. */
FFriendGift ReadGift(const FString& Text)
{
	FFriendGift Gift;
	const int32 Bracket = Text.Find(TEXT("("));
	Gift.Reward = (Bracket == INDEX_NONE ? Text : Text.Left(Bracket)).TrimStartAndEnd();
	const FString Weight = Bracket == INDEX_NONE ? FString() : Text.Mid(Bracket + 1).Replace(TEXT(")"), TEXT(""));
	if (Weight.IsNumeric())
		Gift.Weight = FCString::Atoi(*Weight);
	return Gift;
}
}

void UPG2ControllerFriends::ReadGifts()
{
	constexpr int32 MostRows = 25;
	Gifts.Empty();
	for (int32 Row = 1; Row <= MostRows; ++Row)
	{
		const TArray<FString> Parts = GameInstance->GetControllerOnlineSettings()->GetStringArray(
			FString::Printf(TEXT("Gifts%d"), Row), TEXT("Friends"));
		for (int32 Index = 2; Index < Parts.Num(); ++Index)
		{
			FFriendGift Gift = ReadGift(Parts[Index]);
			Gift.Minimum = FCString::Atoi(*Parts[0]);
			Gift.Maximum = FCString::Atoi(*Parts[1]);
			if (!Gift.Reward.IsEmpty())
				Gifts.Add(Gift);
		}
	}
}

void UPG2ControllerFriends::CheckGiftsRotation()
{
	constexpr float CheckSeconds = 1.0f;
	RotationCheckDelay = CheckSeconds;
	// While the server may still have a newer profile, this one must not change.
	if (ServerTime::GetNow() > 0 && !GetServer()->IsBusy() && GetGiftsRotationTimeLeft() <= 0)
		RotateGifts();
}

int64 UPG2ControllerFriends::GetRotationSeconds() const
{
	constexpr int64 SecondsPerMinute = 60;
	return SecondsPerMinute * GetSetting(TEXT("GiftsRotationTime"), 1440);
}

int32 UPG2ControllerFriends::GetGiftRoundsPerDay() const
{
	return static_cast<int32>(SecondsPerDay / FMath::Clamp<int64>(GetRotationSeconds(), 1, SecondsPerDay));
}

int64 UPG2ControllerFriends::GetGiftsRotationTimeLeft() const
{
	const int64 End = FCString::Atoi64(*GetValue(RotationTimeKey)), Now = ServerTime::GetNow();
	return Now >= 0 && ServerTime::IsAhead(End, GetRotationSeconds(), Now) ? End - Now : 0;
}

void UPG2ControllerFriends::RotateGifts()
{
	const int32 Progress = GameInstance->GetControllerCareer()->GetTotalCareerProgress();
	TArray<FFriendGift> Candidates = Gifts;
	Candidates.RemoveAll(
		[Progress](const FFriendGift& Gift) { return Progress < Gift.Minimum || Progress > Gift.Maximum; });
	FString List;
	for (int32 Count = 0; Count < GiftCount; ++Count)
	{
		if (Candidates.IsEmpty())
		{
			List += FString(UsualGift) + TEXT(",");
			continue;
		}
		TArray<float> Weights;
		for (const FFriendGift& Gift : Candidates)
			Weights.Add(static_cast<float>(Gift.Weight));
		const int32 Chosen = PG2Utils::PickWeightedIndex(Weights);
		List += Candidates[Chosen].Reward + TEXT(",");
		Candidates.RemoveAt(Chosen);
	}
	const int64 End = ServerTime::GetNow() + GetRotationSeconds();
	SetValue(RotationTimeKey, FString::Printf(TEXT("%lld"), static_cast<long long>(End)));
	SetValue(GiftListKey, List);
	SetValue(SentKey, FString());
	SetValue(RecipientsKey, FString());
	GetProfile().Save();
	GiftsResetEvent.Broadcast();
}

TArray<FString> UPG2ControllerFriends::GetGiftList() const
{
	return SplitList(GetValue(GiftListKey));
}

bool UPG2ControllerFriends::IsGiftSent(int32 Index) const
{
	return SplitList(GetValue(SentKey)).Contains(FString::FromInt(Index));
}

bool UPG2ControllerFriends::AllGiftsSent() const
{
	for (int32 Index = 0; Index < GiftCount; ++Index)
	{
		if (!IsGiftSent(Index))
			return false;
	}
	return true;
}

bool UPG2ControllerFriends::IsGiftSentToFriend(int32 AccountId) const
{
	return SplitList(GetValue(RecipientsKey)).Contains(FString::FromInt(AccountId));
}

bool UPG2ControllerFriends::CanSendGift(int32 AccountId) const
{
	return AccountId != 0 && GetServer()->IsCheckedIn() && !IsGiftSentToFriend(AccountId) && !AllGiftsSent();
}

FString UPG2ControllerFriends::GetGiftRecipientName(int32 Index) const
{
	return GetValue(*(RecipientNameKey + FString::FromInt(Index)));
}

bool UPG2ControllerFriends::SendGift(const UPG2PlayerProfile* FriendProfile, int32 Index, const FString& Channel)
{
	const TArray<FString> List = GetGiftList();
	if (!FriendProfile || !List.IsValidIndex(Index) || !GetServer()->IsCheckedIn())
		return false;
	const int32 AccountId = FriendProfile->GetAccountId();
	const UPG2FighterProfile* Fighter = FriendProfile->GetCurrentFighter();
	GameInstance->GetGiftsController()->SendGiftMessage(AccountId, List[Index]);
	SetValue(SentKey, GetValue(SentKey) + FString::FromInt(Index) + TEXT(","));
	SetValue(RecipientsKey, GetValue(RecipientsKey) + FString::FromInt(AccountId) + TEXT(","));
	SetValue(RecipientNameKey + FString::FromInt(Index), Fighter ? GetShownName(*Fighter) : FString());
	GetProfile().GetFriendsData().SetInt(GivenKey, GetProfile().GetFriendsData().GetInt(GivenKey) + 1);
	ArchiveAction(TEXT("SG"), FriendProfile, List[Index]);
	GiftSentEvent.Broadcast();
	ReportFriend(TEXT("friend_send_gift"), AccountId, Channel, List[Index]);
	return true;
}

FString UPG2ControllerFriends::GetGiverReward() const
{
	const TArray<FString> Types = SplitList(Settings.RewardTypesStr);
	const TArray<FString> Values = SplitList(Settings.RewardValuesStr);
	const int32 Count = FMath::Min(Types.Num(), Values.Num());
	const int32 Index = Count > 0 ? GetProfile().GetFriendsData().GetInt(GiverRewardsKey) % Count : 0;
	return Count > 0 ? Types[Index] + TEXT(" ") + Values[Index] : FString();
}

int32 UPG2ControllerFriends::CountGiftsToReward() const
{
	return FMath::Max(GiftsForReward - GetProfile().GetFriendsData().GetInt(GivenKey), 0);
}

void UPG2ControllerFriends::ClaimGiverReward()
{
	const FString Reward = GetGiverReward();
	if (Reward.IsEmpty() || CountGiftsToReward() > 0)
		return;
	FKeyedRecord& Data = GetProfile().GetFriendsData();
	Data.SetInt(GivenKey, 0);
	Data.SetInt(GiverRewardsKey, Data.GetInt(GiverRewardsKey) + 1);
	GrantEventReward(*GameInstance, Reward, TEXT("friend_gifts"));
	GetProfile().Save();
}

bool UPG2ControllerFriends::IsPossibleGift(const FString& Reward) const
{
	const auto IsEnoughFor = [&Reward](const FString& Offered)
	{
		return PG2StoreUtils::ParseRewardType(Reward) == PG2StoreUtils::ParseRewardType(Offered)
			&& PG2StoreUtils::GetRewardItem(Reward) == PG2StoreUtils::GetRewardItem(Offered)
			&& PG2StoreUtils::GetRewardAmount(Reward) <= PG2StoreUtils::GetRewardAmount(Offered);
	};
	return PG2StoreUtils::GetRewardAmount(Reward) > 0
		&& (IsEnoughFor(UsualGift)
			|| Gifts.ContainsByPredicate([&](const FFriendGift& Gift) { return IsEnoughFor(Gift.Reward); }));
}

void UPG2ControllerFriends::ClaimGift(const FPG2GiftData& Gift)
{
	// Whoever taps twice gets it once.
	if (!GameInstance->GetGiftsController()->RemoveGift(Gift))
		return;
	if (Gift.Granted == 0)
		GrantEventReward(*GameInstance, Gift.Reward, TEXT("friend_receive_gift"));
	GetProfile().Save();
	QueueArchiveAction(TEXT("CG"), Gift.SenderAccountId, Gift.Reward);
	ReportFriend(TEXT("friend_receive_gift"), Gift.SenderAccountId, FString(), Gift.Reward);
}

bool UPG2ControllerFriends::ShowReceivedGifts() const
{
	const UPG2ControllerGifts::FGifts Received = GameInstance->GetGiftsController()->GetGifts();
	UPG2ControllerFriendsWidgets& Widgets = *GameInstance->GetControllerFriendsWidgets();
	if (Received.Num() > 1)
		Widgets.OpenMultipleGiftsReceivedPopup();
	else if (Received.Num() == 1)
		Widgets.OpenGiftReceivedPopup(Received[0]);
	return !Received.IsEmpty();
}
