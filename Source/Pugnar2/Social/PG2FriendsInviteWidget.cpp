#include "Social/PG2FriendsInviteWidget.h"

#include "ExtendedFacebook.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/ServerTime.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/PG2ControllerStore.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
const TCHAR* const Section = TEXT("Friends");
const TCHAR* const NumberKey = TEXT("InvRewNum");
const TCHAR* const TimeKey = TEXT("InvTimeSt");
}

bool UPG2FriendsInviteWidget::IsPossible(const UPG2GameInstance& Game)
{
	const uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
	return Game.GetControllerServer()->GetSocialServiceState(Facebook) != ESocialServiceState::ESSS_NotAvailable
		&& Game.GetControllerOnlineSettings()->GetBool(TEXT("InviteEnabled"), Section);
}

void UPG2FriendsInviteWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("INVITE_FRIENDS")));
	SetText(PlayWithFriendsTextRef, FriendsUI::GetText(TEXT("PLAY_AND_EARN_REWARDS")));
	SetText(NextRewardTextRef, FriendsUI::GetText(TEXT("NEXT_REWARD_POST_IN")));
	FriendsUI::SetCaption(PostAnInvitationButtonRef, TEXT("POST_INVITATION_FACEBOOK"));
	OnClick(PostAnInvitationButtonRef, &UPG2FriendsInviteWidget::OnPostAnInvitationButtonReleased);
	if (NextRewardTimerRef)
	{
		NextRewardTimerRef->Initialize();
		NextRewardTimerRef->OnTimerFinished.AddUObject(this, &UPG2FriendsInviteWidget::ShowRewardsOrTimer);
	}
	ShowRewardsOrTimer();
}

int32 UPG2FriendsInviteWidget::GetRewardNumber() const
{
	return GetPG2GameInstance()->GetPlayerProfile()->GetFriendsData().GetInt(NumberKey);
}

int64 UPG2FriendsInviteWidget::RefreshInviteRewards()
{
	const FConfigSection Settings(*GetPG2GameInstance()->GetControllerOnlineSettings(), Section);
	const int64 Now = ServerTime::GetLocalNow();
	const int64 Last = ServerTime::GetPast(UPG2ControllerStore::ParseDateToUnixTime(
											   GetPG2GameInstance()->GetPlayerProfile()->GetFriendsData().Get(TimeKey)),
		Now);
	const int64 Due = Last + SecondsPerDay * Settings.GetInt(TEXT("InviteCooldown"));
	Rewards.Empty();
	if (Now < 0 || Now < Due)
		return Now < 0 ? 0 : Due - Now;
	const TArray<FString> Steps = Settings.GetStringArray(TEXT("InviteRewards"), FString(), TEXT(";"));
	if (Steps.IsEmpty())
		return 0;
	// Who has had them all gets the last ones again and again.
	Steps[FMath::Clamp(GetRewardNumber(), 0, Steps.Num() - 1)].ParseIntoArray(Rewards, TEXT(","));
	// What is shown is given, and stands in the history.
	for (FString& Reward : Rewards)
		Reward = ChooseReward(*GetPG2GameInstance(), Reward.TrimStartAndEnd());
	// More than these nobody sees.
	constexpr int32 MostRewards = 2;
	if (Rewards.Num() > MostRewards)
		Rewards.SetNum(MostRewards);
	return 0;
}

void UPG2FriendsInviteWidget::ShowRewardsOrTimer()
{
	const int64 Wait = RefreshInviteRewards();
	int32 Index = 0;
	for (UPG2LiveOpsRewardSummary* Slot : {RewardSlot1Ref, RewardSlot2Ref})
	{
		Show(Slot, Rewards.IsValidIndex(Index));
		if (Slot && Rewards.IsValidIndex(Index))
		{
			Slot->Initialize();
			Slot->SetReward(Rewards[Index]);
		}
		++Index;
	}
	Show(LeftImageRef, Rewards.Num() == 1);
	Show(RightImageRef, Rewards.Num() == 1);
	Show(NextRewardBoxRef, Rewards.IsEmpty());
	// Until somebody knows the time, it is asked for every second.
	if (NextRewardTimerRef && Rewards.IsEmpty())
		NextRewardTimerRef->StartTimer(static_cast<float>(Wait + 1));
	SetText(PostAnInvitationTextRef,
		FriendsUI::GetText(Rewards.IsEmpty() ? TEXT("POST_INVITATION_FACEBOOK_WALL")
											 : TEXT("POST_INVITATION_FACEBOOK_WALL_AND_RECEIVE_REWARDS")));
}

void UPG2FriendsInviteWidget::OnPostAnInvitationButtonReleased()
{
	const FString Address = GetPG2GameInstance()->GetControllerOnlineSettings()->GetString(
		TEXT("InviteUrl_iOS"), Section, UPG2ControllerGameLaunch::GetStorePage());
	ExtendedFacebook::ShareLink(Address,
		[Weak = TWeakObjectPtr<UPG2FriendsInviteWidget>(this)](bool bShared)
		{
			// The popup may have closed in the meantime.
			if (bShared && Weak.IsValid() && Weak->IsConstructed())
				Weak->OnShared();
		});
}

void UPG2FriendsInviteWidget::OnShared()
{
	UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	if (!Rewards.IsEmpty())
	{
		const int32 Number = GetRewardNumber() + 1;
		FKeyedRecord& Data = GetPG2GameInstance()->GetPlayerProfile()->GetFriendsData();
		Data.SetInt(NumberKey, Number);
		Data.Set(TimeKey, UPG2ControllerTimedEvents::TimestampToString(ServerTime::GetLocalNow()));
		for (const FString& Reward : Rewards)
		{
			GrantEventReward(*GetPG2GameInstance(), Reward, TEXT("facebook_post"));
			Friends.ArchiveAction(TEXT("IN"), nullptr, Reward);
		}
		FPG2EventParameters Parameters;
		Parameters.Integers.Add(TEXT("reward_number"), Number);
		Friends.OnReport.Broadcast(TEXT("friend_invite"), Parameters);
	}
	Dismiss();
}
