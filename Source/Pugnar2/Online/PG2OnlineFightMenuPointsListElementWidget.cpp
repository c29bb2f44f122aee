#include "Online/PG2OnlineFightMenuPointsListElementWidget.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "Controls/RewardLook.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2LeaderboardEntry.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Canvas/MaterialInterface.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

namespace
{
/** Neighbouring columns differ a little. */
struct FRowColours
{
	FLinearColor Outer;
	FLinearColor Inner;
};
constexpr FRowColours HeaderColours = {{0.010f, 0.016f, 0.034f}, {0.014f, 0.022f, 0.046f}};
constexpr FRowColours RowColours = {{0.016f, 0.026f, 0.054f}, {0.022f, 0.036f, 0.074f}};
constexpr FRowColours TopThreeColours = {{0.075f, 0.048f, 0.010f}, {0.105f, 0.066f, 0.014f}};
constexpr FRowColours PlayerColours = {{0.30f, 0.010f, 0.014f}, {0.42f, 0.014f, 0.020f}};
constexpr float RowOpacity = 0.9f;

void ApplyGoldFont(std::initializer_list<UPG2TextBlock*> Texts)
{
	const TCHAR* const Gold = TEXT("/Game/GUI/UMG/Materials/MI_TextGradientBoxingNight.MI_TextGradientBoxingNight");
	for (UPG2TextBlock* Text : Texts)
	{
		if (!Text)
			continue;
		FSlateFontInfo Font = Text->GetFont();
		Font.FontMaterial = LoadObject<UMaterialInterface>(nullptr, Gold);
		Text->SetFont(Font);
	}
}

void SetColour(UPG2Image* Image, const FLinearColor& Colour)
{
	if (Image)
		Image->SetTint(Colour);
}

/** Of the two only the one that fits is seen, and neither without a change. */
void ShowMove(int32 Gain, UWidget* Up, UPG2TextBlock* UpText, UWidget* Down, UPG2TextBlock* DownText)
{
	Show(Up, Gain > 0);
	Show(Down, Gain < 0);
	SetText(Gain > 0 ? UpText : DownText, FString::FromInt(FMath::Abs(Gain)));
}
}

void UPG2OnlineFightMenuPointsListElementWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(ButtonRef, &UPG2OnlineFightMenuPointsListElementWidget::OnButtonReleased);
	SetMoveIndicators(0, 0);
}

EOnlineFightRow UPG2OnlineFightMenuPointsListElementWidget::GetKind(int32 Position)
{
	if (Position == 0)
		return EOnlineFightRow::First;
	return Position == 1 || Position == 2 ? EOnlineFightRow::SecondOrThird : EOnlineFightRow::Other;
}

void UPG2OnlineFightMenuPointsListElementWidget::ShowEmpty()
{
	if (CanvasMainRef)
		CanvasMainRef->SetVisibility(ESlateVisibility::Hidden);
}

void UPG2OnlineFightMenuPointsListElementWidget::ShowHeader(const FString& RankingName)
{
	const TCHAR* const Texts = TEXT("ONLINE FIGHTS");
	ApplyRowColours(EOnlineFightRow::Header, false);
	SetText(TextPositionRef, GetText(Texts, TEXT("RANK")));
	SetText(TextNameCenterRef, RankingName);
	SetText(TextPointsRef, GetText(TEXT("LEADERBOARDS"), TEXT("POINTS")));
	SetText(TextAwardUpRef, GetText(Texts, TEXT("AWARDS")));
	SetText(TextAwardTimeRef, TEXT(" "));
	ApplyGoldFont({TextPositionRef, TextNameCenterRef, TextPointsRef, TextAwardUpRef});
	for (UWidget* Unused :
		{static_cast<UWidget*>(TextNameWithIconRef), static_cast<UWidget*>(AvatarRef), CanvasAwardRef, CanvasSelectRef})
		Show(Unused, false);
}

void UPG2OnlineFightMenuPointsListElementWidget::SetAwardTime(int32 Seconds)
{
	constexpr int32 LastMinute = 60;
	SetText(
		TextAwardTimeRef, TEXT("  ") + PG2Utils::FormatTimeSpan(true, true, TEXT(":"), static_cast<float>(Seconds)));
	if (!AnimationTimerBlinkRef)
		return;
	// It blinks every other second.
	if (IsAnimationPlaying(AnimationTimerBlinkRef))
		StopAnimation(AnimationTimerBlinkRef);
	else if (Seconds < LastMinute)
		PlayAnimation(AnimationTimerBlinkRef, 0.0f, 0);
}

void UPG2OnlineFightMenuPointsListElementWidget::ShowEntry(
	const FLeaderboardEntry& Entry, const FString& Award, bool bPlayer, int32 PositionChange, int32 PointsChange)
{
	AccountId = Entry.AccountId;
	const EOnlineFightRow Kind = GetKind(Entry.Position);
	ApplyRowColours(Kind, bPlayer);
	SetText(TextPositionRef, FString::FromInt(Entry.Position + 1));
	SetText(TextNameWithIconRef, Entry.Player ? Entry.Player->Name : FString());
	SetText(TextPointsRef, FString::FromInt(Entry.Score));
	for (UWidget* Unused :
		{static_cast<UWidget*>(TextNameCenterRef), CanvasAwardTimeRef, static_cast<UWidget*>(ImageBGBorderRef)})
		Show(Unused, false);
	Show(CanvasSelectRef, bPlayer);
	Show(CanvasAwardLeavesRef, Kind != EOnlineFightRow::Other);
	ShowAward(Award);
	if (bPlayer)
	{
		SetMoveIndicators(PositionChange, PointsChange);
		ApplyGoldFont({TextPositionRef, TextNameWithIconRef, TextPointsRef, TextAwardRef});
	}

	if (!AvatarRef)
		return;
	const UPG2CustomDataManager* Data = GetPG2GameInstance()->GetControllerServer()->GetCustomDataManager();
	AvatarRef->SetPlayer(
		Entry.AccountId, Entry.Player && Entry.Player->AppData ? Data->GetAvatar(Entry.Player->AppData) : FString());
}

void UPG2OnlineFightMenuPointsListElementWidget::ShowAward(const FString& Award)
{
	const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Award);
	const bool bItem = Type == EPG2RewardType::Item;
	Show(CanvasAwardRef, !Award.IsEmpty());
	Show(ControlRewardWidgetRef, bItem);
	Show(TextAwardRef, !bItem);
	Show(ImageCoinsGoldRef, !bItem);
	if (bItem && ControlRewardWidgetRef)
	{
		// In a line there is no room for its name.
		ControlRewardWidgetRef->SetupRewardFromString(Award);
		Show(ControlRewardWidgetRef->DescriptionLine1Ref, false);
		Show(ControlRewardWidgetRef->DescriptionLine2Ref, false);
		return;
	}

	const bool bHours = Type == EPG2RewardType::UnlimitedEnergy;
	const FRewardLook Look = FRewardLook::Find(Award);
	SetText(TextAwardRef, Look.GetCaption() + (bHours ? TEXT(" H") : TEXT(" ")));
	if (ImageCoinsGoldRef)
		ImageCoinsGoldRef->ShowAtlasItem(
			bHours ? FString(TEXT("IT_Energy_unlimited_gold_icon_small")) : Look.SmallIcon);
}

void UPG2OnlineFightMenuPointsListElementWidget::ApplyRowColours(EOnlineFightRow Kind, bool bPlayer)
{
	const bool bTopThree = Kind == EOnlineFightRow::First || Kind == EOnlineFightRow::SecondOrThird;
	const FRowColours& Colours = bPlayer  ? PlayerColours
		: Kind == EOnlineFightRow::Header ? HeaderColours
		: bTopThree						  ? TopThreeColours
										  : RowColours;
	const float Opacity = bPlayer ? 1.0f : RowOpacity;
	for (UPG2Image* Image : {ImageBGPositionRef, ImageBGPointsRef})
		SetColour(Image, Colours.Outer.CopyWithNewOpacity(Opacity));
	for (UPG2Image* Image : {ImageBGNameRef, ImageBGAwardRef})
		SetColour(Image, Colours.Inner.CopyWithNewOpacity(Opacity));
}

void UPG2OnlineFightMenuPointsListElementWidget::SetMoveIndicators(int32 PositionChange, int32 PointsChange)
{
	// The first place is the best one.
	ShowMove(-PositionChange, CanvasPositionMoveRef, TextPositionMoveRef, CanvasPositionMoveDownRef,
		TextPositionMoveDownRef);
	ShowMove(PointsChange, CanvasPointsMoveRef, TextPointsMoveRef, CanvasPointsMoveDownRef, TextPointsMoveDownRef);
}

void UPG2OnlineFightMenuPointsListElementWidget::OnButtonReleased()
{
	if (GetHUD())
		UPG2PanelNewProfile::Open(*GetHUD(), AccountId, TEXT("OnlineFightLeaderboard"));
}
