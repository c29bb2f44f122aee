#include "Events/PG2ControllerRoadToGlory.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/DateTime.h"
#include "Events/EventFights.h"
#include "Events/EventOffers.h"
#include "Events/EventRewards.h"
#include "Events/EventSchedule.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Shared/ServerTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("RoadToGlory");
const TCHAR* const RewardsSection = TEXT("RoadToGloryRewards");
const TCHAR* const DiscountWord = TEXT("boxerdiscount");
constexpr int32 DiscountCount = 3;
}

void UPG2ControllerRoadToGlory::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	// The start of the game may bring another profile.
	if (UPG2ControllerGameLaunch* Launch = GameInstance->GetControllerGameLaunch())
		Launch->GameLaunchFinihsed.AddUniqueDynamic(this, &UPG2ControllerRoadToGlory::PostInit);
	GameInstance->GetControllerTimedEvents()->OnBackFromFight.AddUObject(this, &UPG2ControllerRoadToGlory::PostInit);
	// The timer to its end stands still while the device sleeps.
	GameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ControllerRoadToGlory::PostInit);
}

void UPG2ControllerRoadToGlory::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	bEnabled = Settings.GetBool(TEXT("Enabled"), ConfigSection);
	UnlockStage = Settings.GetInt(TEXT("UnlockStage"), ConfigSection);
	FightsCount = Settings.GetCount(TEXT("FightsCount"), ConfigSection, 12);
	ChangeTeamFight = Settings.GetInt(TEXT("ChangeTeamFight"), ConfigSection, 3);
	PostInit();
}

void UPG2ControllerRoadToGlory::BeginDestroy()
{
	if (GameInstance.IsValid())
		GameInstance->GetTimerManager().ClearTimer(EndTimer);
	Super::BeginDestroy();
}

FString UPG2ControllerRoadToGlory::GetSide(bool bRight)
{
	return bRight ? TEXT("Right") : TEXT("Left");
}

FString UPG2ControllerRoadToGlory::GetPointsKey(bool bRight)
{
	return TEXT("CurrentPoints") + GetSide(bRight) + TEXT("Side");
}

FString UPG2ControllerRoadToGlory::GetDifficultyKey(bool bRight)
{
	return TEXT("Current") + GetSide(bRight) + TEXT("FightDifficulty");
}

FString UPG2ControllerRoadToGlory::GetClaimKey(int32 Tier, bool bRight)
{
	return TEXT("RewardCliam") + GetSide(bRight) + FString::FromInt(Tier);
}

FString UPG2ControllerRoadToGlory::GetRewardSource(int32 Tier)
{
	return TEXT("RoadToGlory_TresholdReward") + FString::FromInt(Tier);
}

FString UPG2ControllerRoadToGlory::GetDiscountKey(int32 Discount, bool bRight)
{
	return TEXT("DiscountUnlocked") + GetSide(bRight) + FString::FromInt(Discount);
}

const UPG2ControllerOnlineSettings& UPG2ControllerRoadToGlory::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

UPG2PlayerProfile& UPG2ControllerRoadToGlory::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

FKeyedRecord& UPG2ControllerRoadToGlory::GetRecord() const
{
	return GetProfile().GetRoadToGloryData();
}

int64 UPG2ControllerRoadToGlory::GetTime(const TCHAR* Key) const
{
	return FCString::Atoi64(*GetRecord().Get(Key));
}

// --- The event

void UPG2ControllerRoadToGlory::PostInit()
{
	constexpr float SecondsToLookAgain = 3600.0f;
	const int64 Now = ServerTime::GetNow();
	if (!bEnabled || Now <= 0)
		return;
	// Whoever is in the ring when it ends has fought in it.
	if (HasJoined() && GameInstance->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight))
		return;
	if (GetTime(TEXT("EndTimestamp")) > 0 && !IsEventRunning())
		EndEvent();
	ReturnToEventOfNow(GetRecord(), GetProfile().GetNamedRecord(LastEvent), TEXT("StartTimestamp"), Now);
	if (!IsAvailable())
		TakeEvent(Now);
	GameInstance->GetTimerManager().SetTimer(EndTimer, this, &UPG2ControllerRoadToGlory::PostInit,
		IsEventRunning() ? static_cast<float>(GetSecondsLeft()) : SecondsToLookAgain);
	OnEventReady.Broadcast();
}

void UPG2ControllerRoadToGlory::TakeEvent(int64 Now)
{
	const UPG2ControllerOnlineSettings& Settings = GetSettings();
	const int32 EventCount = Settings.GetCount(TEXT("EventsCount"), ConfigSection);
	const auto GetEntry = [&](int32 Number, int32 Element) {
		return Settings.GetStringFromList(
			TEXT("Event") + FString::FromInt(Number), ConfigSection, Element, TEXT("null"));
	};

	const auto HasBoxers = [&GetEntry](int32 Number)
	{ return GetEntry(Number, 0) != TEXT("null") && GetEntry(Number, 1) != TEXT("null"); };

	FEventWindow Window = FindRepeatedEvent(Settings, ConfigSection, EventCount, Now);
	for (int32 Number = EventCount; Number >= 1; --Number)
	{
		const int64 Start = PG2Utils::ParseDateToUnixTime(GetEntry(Number, 2));
		const int64 End = PG2Utils::ParseDateToUnixTime(GetEntry(Number, 3));
		if (Start > 0 && Start <= Now && Now < End && HasBoxers(Number))
			Window = {Number, Start, End};
	}

	// It goes on, and the player may have been invited already.
	if (Window.Number != 0 && GetTime(TEXT("StartTimestamp")) == Window.Start
		&& GetTime(TEXT("EndTimestamp")) == Window.End && GetBoxer(false) == GetEntry(Window.Number, 0)
		&& GetBoxer(true) == GetEntry(Window.Number, 1))
		return;
	// Whether the player was told of the last one says nothing about this one.
	GetRecord().Clear();
	if (Window.Number == 0 || !HasBoxers(Window.Number))
		return;
	const FString Start = FString::FromInt(Window.Start), End = FString::FromInt(Window.End);
	GetRecord().Set(TEXT("BoxerLeft"), GetEntry(Window.Number, 0));
	GetRecord().Set(TEXT("BoxerRight"), GetEntry(Window.Number, 1));
	GetRecord().Set(TEXT("StartTimestamp"), Start);
	GetRecord().Set(TEXT("StartTime"), Start);
	GetRecord().Set(TEXT("EndTimestamp"), End);
	GetRecord().Set(TEXT("EndTime"), End);
	// Whoever repeats an event writes no dates.
	const auto Describe = [&](int32 Element, int64 Time)
	{
		const FString Written = GetEntry(Window.Number, Element);
		return PG2Utils::ParseDateToUnixTime(Written) == Time
			? Written
			: FDateTime::FromUnixTimestamp(Time).ToString(TEXT("%d/%m/%Y %H:%M"));
	};
	GetRecord().Set(TEXT("StartTimeString"), Describe(2, Window.Start));
	GetRecord().Set(TEXT("EndTimeString"), Describe(3, Window.End));
	ClearClaims();
	GetProfile().Save();
}

void UPG2ControllerRoadToGlory::ClearClaims()
{
	// Other versions of the game that open the profile remember only what is counted and listed here.
	const int32 RewardCount = GetSettings().GetCount(TEXT("RewardsCount"), RewardsSection);
	GetRecord().SetInt(TEXT("RewardsCount"), RewardCount);
	for (const FString& Side : {FString(), GetSide(false), GetSide(true)})
	{
		for (int32 Tier = 1; Tier <= RewardCount; ++Tier)
			GetRecord().SetInt(TEXT("RewardCliam") + Side + FString::FromInt(Tier), 0);
		for (int32 Discount = 1; Discount <= DiscountCount; ++Discount)
		{
			GetRecord().SetInt(TEXT("DiscountUnlocked") + Side + FString::FromInt(Discount), 0);
			GetRecord().SetInt(TEXT("DiscountClaimed") + Side + FString::FromInt(Discount), 0);
		}
	}
}

void UPG2ControllerRoadToGlory::EndEvent()
{
	FLeftRewards Left;
	for (const bool bRight : {false, true})
	{
		for (int32 Tier = 1; Tier <= GetTier(bRight); ++Tier)
			Left.FindOrAdd(GetRewardSource(Tier)).Append(TakeReward(Tier, bRight));
	}
	GetProfile().Save();
	GiveLeftRewards(*GameInstance, Left);
}

int64 UPG2ControllerRoadToGlory::GetSecondsLeft() const
{
	const int64 Now = ServerTime::GetNow();
	return bEnabled && Now > 0 ? GetTime(TEXT("EndTimestamp")) - Now : 0;
}

bool UPG2ControllerRoadToGlory::HasJoined() const
{
	return GetTime(TEXT("JoinTimestamp")) > 0;
}

bool UPG2ControllerRoadToGlory::IsAvailable() const
{
	return IsEventRunning() && HasJoined();
}

bool UPG2ControllerRoadToGlory::IsUnlocked() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	return Career && Career->GetTotalCareerProgress() >= UnlockStage;
}

bool UPG2ControllerRoadToGlory::IsJoinPopupShown() const
{
	return GetRecord().GetInt(TEXT("JoinPopupShown")) != 0;
}

void UPG2ControllerRoadToGlory::SetJoinPopupShown()
{
	GetRecord().SetInt(TEXT("JoinPopupShown"), 1);
	GetProfile().Save();
}

FString UPG2ControllerRoadToGlory::MakeRTGKey() const
{
	return FString::Printf(
		TEXT("RTG_%s_%s_%s"), *GetBoxer(true), *GetBoxer(false), *GetRecord().Get(TEXT("StartTimeString")));
}

// --- Sides

FString UPG2ControllerRoadToGlory::GetBoxer(bool bRight) const
{
	return GetRecord().Get(TEXT("Boxer") + GetSide(bRight));
}

FString UPG2ControllerRoadToGlory::GetBoxerChosen() const
{
	return GetRecord().Get(TEXT("BoxerChosen"));
}

bool UPG2ControllerRoadToGlory::IsRightSide() const
{
	return GetRecord().GetInt(TEXT("RightSide")) != 0;
}

void UPG2ControllerRoadToGlory::SelectTeam(bool bRight)
{
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!IsEventRunning() || !Fighter)
		return;
	const bool bFirst = !IsAvailable();
	GetRecord().SetInt(TEXT("RightSide"), bRight);
	GetRecord().Set(TEXT("BoxerChosen"), GetBoxer(bRight));
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("title"), MakeRTGKey());
	Parameters.Texts.Add(TEXT("boxer"), GetBoxerChosen());
	if (bFirst)
	{
		const FString Now = FString::FromInt(ServerTime::GetNow());
		GetRecord().Set(TEXT("JoinTimestamp"), Now);
		GetRecord().Set(TEXT("JoinTime"), Now);
		// Opponents are chosen for what the fighter is now, so that training pays.
		GetRecord().SetInt(TEXT("BoxerLevel"),
			Fighter->GetStrength() + Fighter->GetStamina() + Fighter->GetSpeed() + Fighter->GetHealth());
		TArray<FString> Bodies;
		if (const UPG2ControllerItems* Items = GameInstance->GetControllerItems())
			Bodies = Items->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Body);
		Bodies.RemoveAll(
			[Fighter](const FString& Body) { return !Fighter->HasItem(ECustomizableAppearanceType::ECAT_Body, Body); });
		for (FString& Body : Bodies)
			Body = GetSettings().GetGlossetText(TEXT("SKINS"), Body);
		Parameters.Texts.Add(TEXT("boxerInventory"), FString::Join(Bodies, TEXT(";")));
	}
	GetProfile().Save();
	OnReport.Broadcast(bFirst ? TEXT("rtg_team_select") : TEXT("rtg_team_change"), Parameters);
}

// --- Points and rewards

int32 UPG2ControllerRoadToGlory::GetPointsToTier() const
{
	return GetSettings().GetInt(TEXT("PointsToTier"), RewardsSection, 5);
}

int32 UPG2ControllerRoadToGlory::GetTierCount() const
{
	return GetSettings().GetCount(TEXT("RewardsCount"), RewardsSection, 5);
}

int32 UPG2ControllerRoadToGlory::GetPoints(bool bRight) const
{
	return GetRecord().GetInt(GetPointsKey(bRight));
}

int32 UPG2ControllerRoadToGlory::GetTier(bool bRight) const
{
	const int32 PointsToTier = GetPointsToTier();
	return PointsToTier > 0 ? GetPoints(bRight) / PointsToTier : 0;
}

void UPG2ControllerRoadToGlory::AddPoints(int32 Points)
{
	constexpr int32 MostTiers = 7;
	const int64 Sum = static_cast<int64>(GetCurrentPoints()) + Points;
	const int64 Most = FMath::Max(MostTiers * GetPointsToTier(), 0);
	GetRecord().SetInt(GetPointsKey(IsRightSide()), static_cast<int32>(FMath::Clamp<int64>(Sum, 0, Most)));
	GetProfile().Save();
}

TArray<FString> UPG2ControllerRoadToGlory::GetTierRewards(int32 Tier, bool bRight) const
{
	const FString Key = TEXT("RewardsTreshold") + FString::FromInt(Tier);
	const TArray<FString> Own = GetSettings().GetStringArray(GetSide(bRight) + Key, RewardsSection);
	return Own.IsEmpty() ? GetSettings().GetStringArray(Key, RewardsSection, TEXT("XP 100, XP 120, Coins 10")) : Own;
}

bool UPG2ControllerRoadToGlory::IsRewardClaimed(int32 Tier, bool bRight) const
{
	return GetRecord().GetInt(GetClaimKey(Tier, bRight)) != 0;
}

int32 UPG2ControllerRoadToGlory::GetDiscountOfReward(const FString& Reward)
{
	FString Word, Discount;
	return Reward.Split(TEXT(" "), &Word, &Discount) && Word == DiscountWord ? FCString::Atoi(*Discount) : 0;
}

void UPG2ControllerRoadToGlory::ClaimReward(int32 Tier)
{
	for (const FString& Reward : TakeReward(Tier, IsRightSide()))
		GrantEventReward(*GameInstance, Reward, GetRewardSource(Tier));
	GetProfile().Save();
	OnRewardClaimed.Broadcast();
}

TArray<FString> UPG2ControllerRoadToGlory::TakeReward(int32 Tier, bool bRight)
{
	const int32 Reached = GetTier(bRight);
	if (Tier < 1 || Tier > Reached || IsRewardClaimed(Tier, bRight))
		return {};
	GetRecord().SetInt(GetClaimKey(Tier, bRight), 1);
	TArray<FString> Rewards = GetTierRewards(Tier, bRight);
	if (!GetProfile().HasPremiumBoxingPass() && !Rewards.IsEmpty())
		Rewards.Pop();
	for (const FString& Reward : Rewards)
	{
		if (const int32 Discount = GetDiscountOfReward(Reward))
			GetRecord().SetInt(GetDiscountKey(Discount, bRight), 1);
	}
	Rewards.RemoveAll([](const FString& Reward) { return GetDiscountOfReward(Reward) > 0; });
	ReportClaim(Reached, bRight);
	return Rewards;
}

void UPG2ControllerRoadToGlory::ReportClaim(int32 Reached, bool bRight) const
{
	int32 Claimed = 0;
	for (int32 Other = 1; Other <= Reached; ++Other)
		Claimed += IsRewardClaimed(Other, bRight);
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("title"), MakeRTGKey());
	Parameters.Texts.Add(TEXT("boxer"), GetBoxerChosen());
	Parameters.Integers.Add(TEXT("rewardsUnlocked"), Reached);
	Parameters.Integers.Add(TEXT("rewardsClaimed"), Claimed);
	Parameters.Integers.Add(TEXT("rewardsUnclaimed"), Reached - Claimed);
	OnReport.Broadcast(TEXT("rtg_claimReward"), Parameters);
}

void UPG2ControllerRoadToGlory::GrantPremiumRewards()
{
	for (const bool bRight : {false, true})
	{
		for (int32 Tier = 1; Tier <= GetTier(bRight); ++Tier)
		{
			if (IsRewardClaimed(Tier, bRight))
				GrantEventReward(*GameInstance, GetTierRewards(Tier, bRight).Last(),
					TEXT("RoadToGlory_BoxingPassPremiumReward") + FString::FromInt(Tier));
		}
	}
	GetProfile().Save();
}

// --- The boxers, and what they cost

FString UPG2ControllerRoadToGlory::GetBoxerSetting(bool bRight, const FString& Key) const
{
	return GetSettings().GetString(Key, TEXT("RoadToGlory_") + GetBoxer(bRight));
}

FString UPG2ControllerRoadToGlory::GetOffer(bool bRight) const
{
	const int32 Discount = bRight == IsRightSide() ? GetUnlockedDiscount() : 0;
	return GetBoxerSetting(
		bRight, Discount > 0 ? TEXT("BoxerOffer") + FString::FromInt(Discount) : FString(TEXT("BoxerOfferBase")));
}

bool UPG2ControllerRoadToGlory::IsBoxerForSale(bool bRight) const
{
	// A boxer whom he has made cheaper stays on offer, also for who has the other one.
	const bool bWanted = !IsBoxerOfferOwned() || (bRight == IsRightSide() && IsBoxerOfferDiscountAvailable());
	return FEventOffers::Show && FEventOffers::IsAvailable && bWanted && FEventOffers::IsAvailable(GetOffer(bRight));
}

void UPG2ControllerRoadToGlory::ShowBoxerOffer(bool bRight, const FSimpleDelegate& OnClosed) const
{
	if (FEventOffers::Show)
		FEventOffers::Show(GetOffer(bRight), EOfferTrigger::RoadToGlory, [OnClosed] { OnClosed.ExecuteIfBound(); });
}

bool UPG2ControllerRoadToGlory::IsDiscountUnlocked(int32 Discount) const
{
	return Discount >= 1 && Discount <= DiscountCount
		&& GetRecord().GetInt(GetDiscountKey(Discount, IsRightSide())) != 0;
}

int32 UPG2ControllerRoadToGlory::GetUnlockedDiscount() const
{
	int32 Discount = DiscountCount;
	while (Discount > 0 && !IsDiscountUnlocked(Discount))
		--Discount;
	return Discount;
}

FString UPG2ControllerRoadToGlory::GetDiscountText(int32 Discount) const
{
	const int32 Percent = GetDiscountPercent(Discount);
	return Percent > 0 ? FString::Printf(TEXT("-%d%%"), Percent) : FString();
}

int32 UPG2ControllerRoadToGlory::GetDiscountPercent(int32 Discount) const
{
	if (Discount < 1 || Discount > DiscountCount || !FEventOffers::GetPrice)
		return 0;
	const double Full = FEventOffers::GetPrice(GetBoxerSetting(IsRightSide(), TEXT("BoxerOfferBase")));
	const double Reduced =
		FEventOffers::GetPrice(GetBoxerSetting(IsRightSide(), TEXT("BoxerOffer") + FString::FromInt(Discount)));
	if (Full <= 0.0 || Reduced <= 0.0)
		return 0;
	// In single precision, 10 percent aren't 9.99.
	return static_cast<int32>(static_cast<float>((1.0 - Reduced / Full) * 100.0));
}

bool UPG2ControllerRoadToGlory::IsBoxerOfferDiscountAvailable() const
{
	return GetUnlockedDiscount() > 0 && FEventOffers::IsOwned
		&& !FEventOffers::IsOwned(GetBoxerSetting(IsRightSide(), TEXT("BoxerOfferBase")));
}

bool UPG2ControllerRoadToGlory::IsBoxerOfferOwned() const
{
	return FEventOffers::IsOwned
		&& (FEventOffers::IsOwned(GetBoxerSetting(false, TEXT("BoxerOfferBase")))
			|| FEventOffers::IsOwned(GetBoxerSetting(true, TEXT("BoxerOfferBase"))));
}
