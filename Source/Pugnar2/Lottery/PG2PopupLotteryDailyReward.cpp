#include "Lottery/PG2PopupLotteryDailyReward.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr int32 RowLength = 7;
constexpr FLinearColor FrameColor(0.69f, 0.17f, 0.14f);

FString GetLotteryText(const TCHAR* Key)
{
	return GetText(TEXT("LOTTERY"), Key);
}

struct FTier
{
	const TCHAR* Deck;
	const TCHAR* Card;
	const TCHAR* Stack;
	FString FDailyLotterySyncData::*FeaturedItem;
};
const FTier Tiers[] = {
	{TEXT("BRONZE"), TEXT("IT_lottery_popup_card_bronze"), TEXT("IT_daily_reward_card_bronze_back"),
		&FDailyLotterySyncData::FeaturedBronzeItemUID},
	{TEXT("SILVER"), TEXT("IT_lottery_popup_card_silver"), TEXT("IT_daily_reward_card_silver_back"),
		&FDailyLotterySyncData::FeaturedSilverItemUID},
	{TEXT("GOLD"), TEXT("IT_lottery_popup_card_gold"), TEXT("IT_daily_reward_card_gold_back"),
		&FDailyLotterySyncData::FeaturedGoldItemUID},
};

const FTier& FindTier(const FString& CardName)
{
	const FTier* Tier = FindRow(Tiers, &FTier::Deck, UPG2DailyLotteryManager::GetDeckName(CardName));
	return Tier ? *Tier : Tiers[0];
}

/** Whoever comes back every day shines more and more. */
FLinearColor GetGlow(int32 Day)
{
	constexpr int32 FirstSilverDay = 3, FirstGoldDay = 6;
	constexpr FLinearColor Bronze(0.66f, 0.308f, 0.095f), Silver(0.25f, 0.516f, 0.795f), Gold(0.865f, 0.514f, 0.095f);
	return Day >= FirstGoldDay ? Gold : Day >= FirstSilverDay ? Silver : Bronze;
}
}

void UPG2PopupLotteryDailyReward::Init(UTWHUDObject* NewParent, bool bFree)
{
	Super::Init(NewParent);
	// Nobody is asked for a video that there isn't, and turns his gift down for it.
	bForVideo = !bFree
		&& Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_DailyReward);
	UPG2DailyLotteryManager::Get()->OfferDailyGift();
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	Assets->AppendLayoutPopupLotteryDailyReward(LayoutsArray);
	SetSize(Owner->GetScreenSize());
	bExclusiveInGroup = bBelongsToMenu = true;
	UPG2ControlRectangle::Create(this, TEXT("area_popup_bg_frame"), FrameColor.CopyWithNewOpacity(0.9f))
		->ScaleWidthByHUDFactor();
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack);
	Face->SetVerticalGradient({0.05f, 0.07f, 0.13f}, {0.014f, 0.018f, 0.04f});
	Face->ScaleWidthByHUDFactor();
	MakeRibbon();
	UTWHUDTextBox::Create(this, TEXT("area_text_header"), GetLotteryText(TEXT("CLAIM_1_15")),
		{.Font = Assets->FontHandle100, .Alignment = TBA_Centered});
	for (const TCHAR* Star : {TEXT("area_header_star_1"), TEXT("area_header_star_2")})
		UTWHUDImage::Create(this, Star, Assets->GetImageId(TEXT("IT_lottery_popup_star")));
	GreetingText = UTWHUDTextBox::Create(
		this, TEXT("area_text_under_header"), FString(), {.Font = Assets->FontHandle52, .Alignment = TBA_Centered});
	Scrollbox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_popup_scrollbox"), true);
	Scrollbox->ScaleWidthByHUDFactor();
	Scrollbox->SetGradientColor({0.03f, 0.045f, 0.08f});
	MakeButton(TEXT("area_btn_claim"), GetLotteryText(TEXT("CLAIM")) + (bForVideo ? TEXT(" <watch_ad>") : TEXT("")),
		PaletteRed)
		->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Claim(); });
	if (!bFree)
		MakeButton(TEXT("area_btn_reject"), GetText(TEXT("POPUPS"), TEXT("NO_THANKS_POPUP")), PaletteSlate)
			->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Finish(false); });
	SetActive(false);
}

void UPG2PopupLotteryDailyReward::MakeRibbon()
{
	constexpr FLinearColor Dark(0.41f, 0.1f, 0.08f), Fold(0.2f, 0.05f, 0.04f);
	constexpr float Lower = 0.18f, Height = 0.72f;
	for (const TCHAR* Area : {TEXT("area_header_left"), TEXT("area_header_right"), TEXT("area_header_middle")})
	{
		const bool bMiddle = FString(Area).EndsWith(TEXT("middle"));
		UPG2ControlRectangle* Part = UPG2ControlRectangle::Create(this, Area, FrameColor);
		Part->ScaleWidthByHUDFactor();
		// Its ends are folded behind it.
		const float Full = Part->GetSize().Y;
		Part->SetPositionY(Part->GetPosition().Y + (bMiddle ? 0.0f : Full * Lower));
		Part->SetSize({Part->GetSize().X, Full * Height});
		Part->SetVerticalGradient(bMiddle ? FrameColor : Dark, bMiddle ? Dark : Fold);
	}
}

UPG2ControlButtonRhomboid* UPG2PopupLotteryDailyReward::MakeButton(
	const TCHAR* Area, const FString& Caption, const FLinearColor& Color)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
	Button->SetColor(Color);
	return Button;
}

TArray<int32> UPG2PopupLotteryDailyReward::GetDays(int32 Streak)
{
	TArray<int32> Days;
	for (int32 Day = 1; Day <= RowLength; ++Day)
		Days.Add(Day);
	constexpr int32 MoreDays = 3;
	for (int32 Day = 1; Day <= MoreDays && Streak >= RowLength - 1; ++Day)
		Days.Add(FMath::Max(Streak, RowLength) + Day);
	return Days;
}

void UPG2PopupLotteryDailyReward::OnShow()
{
	Super::OnShow();
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	GreetingText->SetText(GetLotteryText(TEXT("GOOD_TO_1_15")) + TEXT(" <color=d68a10>")
		+ GetShownName(*Game->GetPlayerProfile()->GetCurrentFighter()) + TEXT("</color>"));
	for (UTWHUDObject* Card : DayCards)
		Card->Destroy();
	DayCards.Empty();

	const float ShownCards = 2.9f * Owner->HorizontalStretch;
	const int32 Streak = UPG2DailyLotteryManager::Get()->GetTodaysStreak();
	const TArray<int32> Days = GetDays(Streak);
	const float Step = Scrollbox->GetSize().X / ShownCards;
	for (int32 Index = 0; Index < Days.Num(); ++Index)
		MakeDay(Days[Index], Days[Index] == Streak + 1, Step * static_cast<float>(Index));
	Scrollbox->ScrollArea->SetSize({Step * static_cast<float>(Days.Num()), Scrollbox->GetSize().Y});
	const int32 Today = FMath::Min(Streak, RowLength);
	Scrollbox->ScrollToDistance(Step * static_cast<float>(FMath::Max(Today - 1, 0)));
}

void UPG2PopupLotteryDailyReward::MakeDay(int32 Day, bool bToday, float Place)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const UPG2DailyLotteryManager& Lottery = *UPG2DailyLotteryManager::Get();
	const FString CardName = Lottery.GetDailyGift(Day - 1).CardName;

	UTWHUDObject* Card = UTWHUDObject::Create(Scrollbox->ScrollArea, TEXT("area_left_day_card"));
	DayCards.Add(Card);
	if (bToday)
	{
		UTWHUDImage* Glow = UTWHUDImage::Create(Card, NAME_None, Assets->GetImageId(TEXT("IT_light_round")));
		Glow->SetSize(Card->GetSize() * 1.35f);
		Glow->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
		Glow->SetColor(GetGlow(Day));
	}
	MakeDayFace(Card, bToday);
	const FString Title = bToday ? GetLotteryText(TEXT("LOTTERY_TODAY"))
								 : GetLotteryText(TEXT("DAY")) + TEXT(" ") + FString::FromInt(Day);
	UTWHUDTextBox::Create(Card, TEXT("area_text_day"), Title,
		{.Font = Assets->FontHandle72, .Alignment = TBA_Centered, .Color = bToday ? PaletteGold : PaletteWhite})
		->AlignToX(Card, 0.5f, 0.5f);
	if (Place > 0.0f)
	{
		// The days between the first week and a later today are left out.
		const bool bGap = bToday && Day > RowLength + 1;
		UTWHUDImage::Create(Card, NAME_None, Assets->GetImageId(bGap ? TEXT("IT_popup_dots") : TEXT("IT_arrow")))
			->AlignToParent({-0.16f, 0.5f}, {0.5f, 0.5f});
	}
	MakePrize(Card, CardName, Day);
	constexpr int32 MostCards = 10;
	MakeGift(Card, CardName, FMath::Min(Lottery.GetFreeDecksForStreak(Day - 1), MostCards));
	// Only now: the layout means its children as if it were the first card.
	Card->SetPosition({Place + Card->GetSize().X * 0.06f, (Scrollbox->GetSize().Y - Card->GetSize().Y) * 0.5f});
}

void UPG2PopupLotteryDailyReward::MakeDayFace(UTWHUDObject* Card, bool bToday)
{
	UPG2ControlRectangle::Create(Card, NAME_None, bToday ? PaletteGold : PaletteGrey24)->SetSize(Card->GetSize());
	const FVector2D Edge(FMath::Max(5.0f * Card->Owner->UIScale, 2.0f));
	UPG2ControlRectangle* Inner = UPG2ControlRectangle::Create(Card, NAME_None, PaletteBlack);
	Inner->SetPosition(Edge);
	Inner->SetSize(Card->GetSize() - Edge * 2.0f);
	Inner->SetVerticalGradient({0.04f, 0.055f, 0.1f}, {0.01f, 0.013f, 0.03f});
}

void UPG2PopupLotteryDailyReward::MakeGift(UTWHUDObject* Card, const FString& CardName, int32 Count)
{
	constexpr float StackStep = 0.16f, FanAngle = 9.0f, SwaySeconds = 1.5f, SwayDelay = 0.3f;
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const FVector2D Room = Card->GetSize();
	const FVector2D StackSize(Room.X * 0.36f, Room.X * 0.5f);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		UTWHUDImage* Back = UTWHUDImage::Create(Card, NAME_None, Assets->GetImageId(FindTier(CardName).Stack));
		Back->SetSize(StackSize);
		const float Offset = static_cast<float>(Index) - static_cast<float>(Count - 1) * 0.5f;
		Back->SetPosition({(Room.X - StackSize.X) * 0.5f + Offset * StackStep * StackSize.X, Room.Y * 0.2f});
		Back->bUseRenderTransform = true;
		Back->Angle = Offset * FanAngle;
		Card->Owner->TweenManager->AddTween(Back, TEXT("CardAnim"), &Back->Position.X, Back->Position.X,
			Back->Position.X + 8.0f * Card->Owner->UIScale,
			{.Duration = SwaySeconds,
				.Delay = SwayDelay * static_cast<float>(Index),
				.Method = InterpolationMethod_Smoothstep,
				.LoopMode = TweenLoopMode_Bounce});
	}
}

void UPG2PopupLotteryDailyReward::MakePrize(UTWHUDObject* Card, const FString& CardName, int32 Day)
{
	const FVector2D Room = Card->GetSize();
	const FString Number = FString::FromInt(FMath::Min(Day, RowLength));
	UTWHUDImage* Ground = UTWHUDImage::Create(
		Card, *(TEXT("area_prize") + Number), UPG2HUDAssets::Get()->GetImageId(*(TEXT("IT_lottery_prize_") + Number)));
	Ground->AlignToX(Card, 0.5f, 0.5f);
	Ground->Alpha = 0.8f;
	UPG2ControlReward* Prize = UPG2ControlReward::Create(Card, NAME_None);
	Prize->SetSize(FVector2D(Room.Y * 0.3f));
	Prize->SetPosition({(Room.X - Room.Y * 0.3f) * 0.5f, Room.Y * 0.66f});
	Prize->SetRewardFromCode(
		TEXT("Item ") + UPG2DailyLotteryManager::Get()->GetConfig().*FindTier(CardName).FeaturedItem);
}

void UPG2PopupLotteryDailyReward::Claim()
{
	if (bBusy)
		return;
	UPG2ControllerAds& Ads = *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAds();
	// Nobody goes without because there is no video.
	if (!bForVideo || !Ads.CanShowAd(ERVPlacement::ERV_DailyReward))
		return Finish(true);
	bBusy = true;
	bVideoSeen = false;
	const auto OnDone = [this](ERVPlacement, bool bWatched)
	{
		bBusy = false;
		// Also when that turned out only now.
		if (bWatched || !bVideoSeen)
			Finish(true);
	};
	Ads.ShowRewardedVideo(ERVPlacement::ERV_DailyReward, FOnRewardedVideoFinished::CreateWeakLambda(this, OnDone),
		FOnRewardedVideoOpened::CreateWeakLambda(this, [this] { bVideoSeen = true; }));
}

void UPG2PopupLotteryDailyReward::OnProfileReplaced()
{
	// Today's may have been taken there.
	if (UPG2DailyLotteryManager::Get()->IsGiftWaiting())
		OnShow();
	else if (!bBusy)
		Dismiss();
}

void UPG2PopupLotteryDailyReward::Finish(bool bGrant)
{
	if (bBusy)
		return;
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	HUD->GetDailyLotteryManager()->ClaimDailyGift(bGrant);
	HUD->GetGameInstance<UPG2GameInstance>()->GetControllerAnalytics()->LogEvent(
		TEXT("popup.dailyReward"), {.Texts = {{TEXT("decision"), bGrant ? TEXT("Claim") : TEXT("NoThanks")}}});
	Dismiss();
	if (!bGrant)
		return;
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
	HUD->GetNavigation()->OpenPanel(TEXT("lotteryDeck"));
}
