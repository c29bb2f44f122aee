#include "Marketing/PG2PopupDeeplinkRewardWidget.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "UI/Widgets/PanelWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2PopupDeeplinkRewardWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	bMustBeAnswered = true;
	OnRelease(ClaimButtonRef, &UPG2PopupDeeplinkRewardWidget::OnClaimButtonReleased);
	OnRelease(CloseButtonRef, &UPG2PopupDeeplinkRewardWidget::OnClaimButtonReleased);
	RewardWidgets = {Reward1, Reward2, Reward3, Reward4};
}

void UPG2PopupDeeplinkRewardWidget::Setup(
	const TArray<FString>& InCommands, const FString& InSource, const TArray<FString>& Texts)
{
	Commands = InCommands;
	Source = InSource;
	bClaimed = false;
	const auto SetText = [&Texts](UPG2TextBlock* Block, int32 Index, const TCHAR* Table, const TCHAR* Key)
	{
		const bool bGiven = Texts.IsValidIndex(Index) && !Texts[Index].IsEmpty();
		Block->SetString(bGiven ? Texts[Index] : GetText(Table, Key));
	};
	SetText(CongratulationsTextRef, 0, TEXT("POPUPS"), TEXT("CONGRATULATIONS_HEADER"));
	SetText(ReceivedTextRef, 1, TEXT("LOTTERY"), TEXT("YOU RECEIVED PRIZE!"));
	SetText(ClaimButtonTextRef, 2, TEXT("POPUPS"), TEXT("CLAIM_BUTTON"));

	ShowRewards();
}

void UPG2PopupDeeplinkRewardWidget::ShowRewards()
{
	for (int32 Index = 0; Index < RewardWidgets.Num(); ++Index)
	{
		const FString Reward =
			Commands.IsValidIndex(Index) ? UPG2ControllerDeeplinks::GetRewardText(Commands[Index]) : FString();
		RewardWidgets[Index]->SetupRewardFromString(Reward);
		RewardWidgets[Index]->GetParent()->SetVisibility(
			Reward.IsEmpty() ? ESlateVisibility::Collapsed : ESlateVisibility::SelfHitTestInvisible);
	}
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
}

void UPG2PopupDeeplinkRewardWidget::ReportClaim(const FString& Command) const
{
	FPG2EventParameters Parameters{.Texts = {{TEXT("source"), Source}}, .Integers = {{TEXT("claim"), 1}}};
	FString Kind, Value;
	if (Command.Split(TEXT("-"), &Kind, &Value))
	{
		Parameters.Texts.Add(TEXT("rewardType"), Kind);
		Parameters.Texts.Add(TEXT("reward"), Value);
	}
	Parameters.Texts.Add(TEXT("MenuState"), GetHUD()->GetNavigation()->GetCurrentMenuName());
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(TEXT("popup_reward"), Parameters);
}

void UPG2PopupDeeplinkRewardWidget::OnClaimButtonReleased()
{
	// Two fingers on two buttons would take it twice.
	if (std::exchange(bClaimed, true))
		return;
	const int32 Shown = FMath::Min(Commands.Num(), RewardWidgets.Num());
	for (int32 Index = 0; Index < Shown; ++Index)
		ReportClaim(Commands[Index]);
	GetPG2GameInstance()->GetControllerDeeplinks()->TakeRewards();
	Commands.RemoveAt(0, Shown);
	if (Commands.IsEmpty())
		return Dismiss();
	// All of them are his now, but he wants to see the others, too.
	bClaimed = false;
	ShowRewards();
	FPayingTap::NoteView();
}
