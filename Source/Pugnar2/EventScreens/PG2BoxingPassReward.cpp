#include "EventScreens/PG2BoxingPassReward.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "EventScreens/PG2BoxingPassFrame.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/BoxSlot.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::Show;

static void SetFillWeight(UWidget* Part, float Weight)
{
	UBoxSlot* Slot = Part ? Cast<UBoxSlot>(Part->Slot) : nullptr;
	if (!Slot)
		return;
	FSlateChildSize Size(ESlateSizeRule::Fill);
	Size.Value = Weight;
	Slot->SetSize(Size);
}

void UPG2BoxingPassReward::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const FString Caption = GetText(TEXT("LOTTERY"), TEXT("CLAIM"));
	if (ClaimFreeButtonRef)
	{
		ClaimFreeButtonRef->SetButtonText(Caption);
		OnClick(ClaimFreeButtonRef, &UPG2BoxingPassReward::OnClaimFreeButtonReleased);
	}
	if (ClaimPremiumButtonRef)
	{
		ClaimPremiumButtonRef->SetButtonText(Caption);
		OnClick(ClaimPremiumButtonRef, &UPG2BoxingPassReward::OnClaimPremiumButtonReleased);
	}
	OnClick(FreeWhholeButton, &UPG2BoxingPassReward::OnClaimFreeButtonReleased);
	OnClick(PremiumWholeButton, &UPG2BoxingPassReward::OnClaimPremiumButtonReleased);
	OnClick(LockImageButtonRef, &UPG2BoxingPassReward::OnLockImageButtonReleased);
}

void UPG2BoxingPassReward::SetupReward(const FString& Rewards, int32 InLevel)
{
	Level = InLevel;
	WidgetHelpers::SetText(LevelTextBlockRef, FString::FromInt(Level));
	const TArray<FString> Parts = PG2Utils::SplitString(Rewards, TEXT(","), false, true);
	UPG2LiveOpsRewardSummary* const Summaries[] = {RewardFreeRef, RewardPremiumRef};
	for (int32 Index = 0; Index < static_cast<int32>(std::size(Summaries)); ++Index)
	{
		const bool bReward = Parts.IsValidIndex(Index) && !Parts[Index].IsEmpty();
		Show(Summaries[Index], bReward);
		if (Summaries[Index] && bReward)
			Summaries[Index]->SetReward(Parts[Index]);
	}
	// What everybody may wear is shown larger, without a word.
	constexpr float ThingScale = 1.2f;
	if (RewardFreeRef && RewardFreeRef->RewardImageRef && !Parts.IsEmpty() && Parts[0].Contains(TEXT("ITEM")))
	{
		Show(RewardFreeRef->RewardNameTextRef, false);
		RewardFreeRef->RewardImageRef->SetRenderScale(FVector2D(ThingScale));
	}
	FollowPlayer();
}

void UPG2BoxingPassReward::FollowPlayer() const
{
	ShowTrack();
	ShowClaims();
}

void UPG2BoxingPassReward::ShowTrack() const
{
	const UPG2ControllerBoxingPass& Pass = *GetPG2GameInstance()->GetControllerBoxingPass();
	// A level's part of the way begins in the middle between two badges. Before the first one there is a whole level.
	constexpr float Half = 0.5f;
	const float Reached = Pass.GetFractionalLevel();
	const float Fill = Level == 1 && Reached < 1.0f
		? Reached * Half
		: FMath::Clamp(Reached - static_cast<float>(Level) + Half, 0.0f, 1.0f);
	// Behind the last badge there is nothing.
	const float End = Level == Pass.GetMaxLevel() ? Half : 0.0f;
	SetFillWeight(LevelBarMiddleFill, Fill);
	SetFillWeight(EmptyFillSpacer, FMath::Max(1.0f - Fill - End, 0.0f));
	SetFillWeight(ProgressBarEndSpacer, End);
	const bool bReached = Level <= Pass.GetCurrentLevel();
	if (ProgressBadge)
		ProgressBadge->ShowAtlasItem(
			bReached ? TEXT("IT_boxing_pass_progress_gold") : TEXT("IT_boxing_pass_progress_black"));
	if (LevelTextBlockRef)
		LevelTextBlockRef->SetColorAndOpacity(bReached ? FilledColor : EmptyColor);
}

void UPG2BoxingPassReward::ShowClaims() const
{
	constexpr float Taken = 0.45f;
	const UPG2ControllerBoxingPass& Pass = *GetPG2GameInstance()->GetControllerBoxingPass();
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	const bool bFreeTaken = Profile.IsBoxingPassRewardClaimed(Level, false);
	const bool bPremiumTaken = Profile.IsBoxingPassRewardClaimed(Level, true);
	const auto ShowClaim = [](UWidget* Button, UPG2Button* Cell, bool bShown)
	{
		Show(Button, bShown);
		// Where there is nothing to take, one scrolls.
		if (Cell)
			Cell->SetVisibility(bShown ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	};
	ShowClaim(ClaimFreeButtonRef, FreeWhholeButton, Pass.CanClaimReward(Level, false));
	ShowClaim(ClaimPremiumButtonRef, PremiumWholeButton, Pass.CanClaimReward(Level, true, false));
	// Under the lock, the button tells what the pass would bring.
	if (ClaimPremiumButtonRef)
		ClaimPremiumButtonRef->SetIsEnabled(Profile.HasPremiumBoxingPass());
	Show(FreeRewardFinishImage, bFreeTaken);
	Show(PremiumRewardFinishImage, bPremiumTaken);
	if (FreeRewardSizeBox)
		FreeRewardSizeBox->SetRenderOpacity(bFreeTaken ? Taken : 1.0f);
	if (PremiumRewardGridPanel)
		PremiumRewardGridPanel->SetRenderOpacity(bPremiumTaken ? Taken : 1.0f);
	if (LockImageButtonRef)
		LockImageButtonRef->SetVisibility(
			bPremiumTaken || Profile.HasPremiumBoxingPass() ? ESlateVisibility::Collapsed : ESlateVisibility::Visible);
}

void UPG2BoxingPassReward::Claim(bool bPremium)
{
	if (bPremium && !GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass())
		return OnLockImageButtonReleased();
	if (!GetPG2GameInstance()->GetControllerBoxingPass()->CanClaimReward(Level, bPremium))
		return;
	GetPG2GameInstance()->GetControllerBoxingPass()->ClaimReward(Level, bPremium);
	ShowClaims();
	PlayAnimation(bPremium ? ClaimPremiumAnimationRef : ClaimFreeAnimationRef);
}

void UPG2BoxingPassReward::OnLockImageButtonReleased()
{
	if (FrameParentRef)
		FrameParentRef->OnUnlockButtonReleased();
}
