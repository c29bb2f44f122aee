#include "Segmentation/PG2ControllerRemoteMLChurn.h"

#include "Economy/PG2ControllerPushNotifications.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "PushNotification.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Constants.h"
#include "Shared/SettingFactor.h"

namespace
{
const TCHAR* const ReminderType = TEXT("Churn");
/** Stored when there is a popup, but nothing in it. */
const FString NoneAction = TEXT("None");
/** Before it are a flag and the popup's texts. */
constexpr int32 RewardField = 4;

FString JoinFrom(const TArray<FString>& Fields, int32 First)
{
	TArray<FString> Rest;
	for (int32 Index = First; Index < Fields.Num(); ++Index)
		Rest.Add(Fields[Index]);
	return Rest.IsEmpty() ? NoneAction : FString::Join(Rest, TEXT(";"));
}
}

FPG2ChurnFactorRange UPG2ControllerRemoteMLChurn::GetChurnFactorRange() const
{
	return {GetSettings().GetInt(TEXT("ChurnThreshold"), RemoteMLSection, -100),
		GetSettings().GetInt(TEXT("ChurnThresholdMax"), RemoteMLSection, -100)};
}

int32 UPG2ControllerRemoteMLChurn::GetChurnPercent() const
{
	return ChurnFactorDebug >= 0 ? ChurnFactorDebug
								 : SettingFactor::MultiplyAndCut(100, static_cast<float>(ChurnProbability));
}

float UPG2ControllerRemoteMLChurn::GetReportedFactor() const
{
	return static_cast<float>(ChurnFactorDebug >= 0 ? ChurnFactorDebug / 100.0 : ChurnProbability);
}

void UPG2ControllerRemoteMLChurn::SetChurnFactorDebug(int32 Value)
{
	ChurnFactorDebug = Value;
	GameInstance->PrintMessage(TEXT("Churn Factor Debug set to: ") + FString::FromInt(Value), 10.0f);
}

void UPG2ControllerRemoteMLChurn::CheckAction()
{
	if (GetSecondsSince(LastActionCheckTime) <= ActionCooldown && !bForceActionCheck)
		return;
	LastActionCheckTime = FDateTime::UtcNow();
	bForceActionCheck = false;
	if (std::exchange(bScoreReportPending, false))
		ReportModelScore();
	// Who came for a gift gets that one first.
	if (!bActionsEnabled || bFollowedPush || (!bFirstAction && SendTriggerCount < SendTriggerThreshold))
		return;

	const FPG2ChurnFactorRange Range = GetChurnFactorRange();
	const int32 Percent = GetChurnPercent();
	if (Percent < 0 || Range.Min < 0 || Percent < Range.Min || Percent >= Range.Max)
		return DropAction();
	if (!bActionsInGameEnabled)
		return ApplyPushAction();
	TriggerInGameAction(true);
	TryShowInGameAction();
}

void UPG2ControllerRemoteMLChurn::DropAction()
{
	GameInstance->GetControllerPushNotifications()->Cancel(ReminderType);
	if (!GetProfile().GetChurnAction().IsEmpty())
	{
		GetProfile().SetChurnAction(FString());
		GetProfile().Save();
	}
	LastAction.Empty();
}

bool UPG2ControllerRemoteMLChurn::IsPayer() const
{
	return GetProfile().GetBasketGroupName().Contains(TEXT("iap"));
}

FString UPG2ControllerRemoteMLChurn::GetPayerSize() const
{
	const FString& Segment = GetProfile().GetSegmentName();
	for (const TCHAR* Size : {TEXT("Plankton"), TEXT("Dolphin"), TEXT("Whale")})
	{
		if (!Segment.IsEmpty() && FString(Size).Contains(*Segment))
			return Size;
	}
	return {};
}

TArray<FString> UPG2ControllerRemoteMLChurn::GetFields(const FString& Key) const
{
	TArray<FString> Fields;
	GetSettings().GetString(Key, RemoteMLSection).ParseIntoArray(Fields, TEXT(";"));
	return Fields;
}

FString UPG2ControllerRemoteMLChurn::GetInGameActionKey() const
{
	const FString Size = GetPayerSize();
	if (IsPayer() && Size.IsEmpty())
		return TEXT("Default");
	const FString Base = TEXT("InGamePlayer_") + (IsPayer() ? Size : FString(TEXT("NonPayer")));
	const FString Number = FString::FromInt(GetProfile().GetChurnActionCount() + 1);
	return HasOwnedReward(GetFields(Base + Number)) ? Base + TEXT("_Alternative") + Number : Base + Number;
}

FString UPG2ControllerRemoteMLChurn::GetPushActionKey() const
{
	if (!IsPayer())
		return TEXT("NonPayer");
	const FString Size = GetPayerSize();
	const int32 Threshold =
		Size.IsEmpty() ? -1 : GetSettings().GetInt(Size + TEXT("_Threshold_HC"), RemoteMLSection, -1);
	if (Threshold < 0)
		return TEXT("Default");
	return TEXT("Payer_") + Size + (GetProfile().GetGems() < Threshold ? TEXT("_Lo") : TEXT("_Hi"));
}

bool UPG2ControllerRemoteMLChurn::HasOwnedReward(const TArray<FString>& Fields) const
{
	if (!Fields.IsValidIndex(RewardField))
		return false;
	TArray<FString> Rewards;
	Fields[RewardField].ParseIntoArray(Rewards, TEXT(","));
	return Rewards.ContainsByPredicate(
		[this](const FString& Reward)
		{
			FString Verb, Item;
			return Reward.Split(TEXT("-"), &Verb, &Item) && (Verb == TEXT("additem") || Verb == TEXT("addskin"))
				&& GameInstance->GetControllerDeeplinks()->IsItemOwned(Item);
		});
}

void UPG2ControllerRemoteMLChurn::TriggerInGameAction(bool bRespectLimit)
{
	UPG2PlayerProfile& Profile = GetProfile();
	if (!Profile.GetChurnAction().IsEmpty() || (bRespectLimit && Profile.GetChurnActionCount() >= ActionsPerPlayer))
		return;
	LastActionKey = GetInGameActionKey();
	const TArray<FString> Fields = GetFields(LastActionKey);
	if (Fields.Num() < RewardField || HasOwnedReward(Fields))
		return;
	LastAction = JoinFrom(Fields, RewardField);
	Profile.SetChurnRewardParams({Fields[1], Fields[2], Fields[3]});
	Profile.SetChurnAction(LastAction);
	Profile.Save();
}

bool UPG2ControllerRemoteMLChurn::CanShowInGameAction() const
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	return HUD && HUD->GetNavigation() && HUD->GetNavigation()->GetCurrentMenuName() == TEXT("mainHub")
		&& !HUD->GetPopupController()->IsAnyPopupShown();
}

void UPG2ControllerRemoteMLChurn::TryShowInGameAction()
{
	UPG2PlayerProfile& Profile = GetProfile();
	const FString Action = Profile.GetChurnAction();
	const int32 Cooldown = bFirstAction ? 0 : NextPopupCooldown;
	if (Action.IsEmpty() || GetSecondsSince(LastActionTime) <= Cooldown || !CanShowInGameAction())
		return;
	const TArray<FString> Fields = GetFields(GetInGameActionKey());
	const bool bPopup = Fields.IsEmpty() || Fields[0] != TEXT("false");
	const TArray<FString> Texts = bPopup ? Profile.GetChurnRewardParams() : TArray<FString>();

	// It counts before it is given, so that nobody gets it twice.
	Profile.SetChurnRewardParams({});
	Profile.SetChurnAction(FString());
	Profile.IncrementChurnActionCount();
	Profile.Save();
	SendTriggerCount = 0;
	bFirstAction = false;
	LastActionTime = FDateTime::UtcNow();
	GameInstance->GetControllerDeeplinks()->ExecuteCommand(Action, false, bPopup, Texts);
	RememberReturn(Action);
	ReportScheduled();
}

void UPG2ControllerRemoteMLChurn::ApplyPushAction()
{
	const FString Key = GetPushActionKey();
	if (std::exchange(LastActionKey, Key) == Key)
		return;
	const TArray<FString> Fields = GetFields(Key);
	if (Fields.Num() < 3 || !Fields[0].IsNumeric())
		return DropAction();
	// Hours, or minutes below 0.
	const int32 Delay = FCString::Atoi(*Fields[0]);
	FDateTime When = FDateTime::UtcNow() + (Delay >= 0 ? FTimespan::FromHours(Delay) : FTimespan::FromMinutes(-Delay));
	if (ScheduledPushTime.GetTicks() != 0
		&& !GetSettings().GetBool(TEXT("ChurnPushChangingTime"), RemoteMLSection, true))
		When = ScheduledPushTime;
	SchedulePushAction(When, Fields[1], Fields[2], JoinFrom(Fields, 3));
	ReportScheduled();
}

void UPG2ControllerRemoteMLChurn::SchedulePushAction(
	FDateTime When, const FString& Title, const FString& Body, const FString& Action)
{
	GameInstance->GetControllerPushNotifications()->Cancel(ReminderType);
	FPushNotificationIOS::Get().ScheduleLocalNotification(
		{.AlertBody = Title + TEXT("\n") + Body, .UserInfo = {{TEXT("Type"), ReminderType}}, .bAlsoAtNight = true},
		static_cast<int32>(-GetSecondsSince(When)));
	GetProfile().SetChurnAction(Action);
	GetProfile().Save();
	LastAction = Action;
	ScheduledPushTime = When;
}

void UPG2ControllerRemoteMLChurn::OnAppActivated()
{
	// Whoever followed a reminder earlier, before there was a gift, hasn't followed this one.
	const bool bFollowed = FPushNotificationIOS::Get().ConsumeOpenedFromNotification();
	// Presents in the menu come by themselves.
	bFollowedPush |= bFollowed && !bActionsInGameEnabled && !GetProfile().GetChurnAction().IsEmpty();
}

void UPG2ControllerRemoteMLChurn::RetryAction()
{
	if (bActionsInGameEnabled)
		return TryShowInGameAction();
	if (!bFollowedPush || !CanShowInGameAction())
		return;
	bFollowedPush = false;
	const FString Action = GetProfile().GetChurnAction();
	GetProfile().SetChurnAction(FString());
	GetProfile().Save();
	GameInstance->GetControllerDeeplinks()->ExecuteCommand(Action, false, true);
	RememberReturn(Action);
}

void UPG2ControllerRemoteMLChurn::RememberReturn(const FString& Action)
{
	ReturnReport =
		FPG2EventParameters{.Texts = {{TEXT("model"), FString(TEXT("churn"))}, {TEXT("localAction"), Action},
								{TEXT("modelVersion"), GetProfile().GetMLModelVersion()}, {TEXT("userId"), UserId}}};
}

void UPG2ControllerRemoteMLChurn::ReportScheduled() const
{
	if (GetChurnPercent() < 0)
		return;
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ml_scheduled"),
		{.Texts = {{TEXT("churnSegment"), bActionsInGameEnabled ? GetInGameActionKey() : GetPushActionKey()},
			 {TEXT("localAction"), LastAction}, {TEXT("model"), FString(TEXT("churn"))},
			 {TEXT("modelVersion"), GetProfile().GetMLModelVersion()}, {TEXT("userId"), UserId}},
			.Floats = {{TEXT("churnFactor"), GetReportedFactor()}}});
}
