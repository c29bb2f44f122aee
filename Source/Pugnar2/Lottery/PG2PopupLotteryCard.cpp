#include "Lottery/PG2PopupLotteryCard.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/LotteryLesson.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

static FString GetLotteryText(const TCHAR* Key)
{
	return GetText(TEXT("LOTTERY"), Key);
}

void UPG2PopupLotteryCard::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	Assets->AppendLayoutPopupLotteryCard(LayoutsArray);
	SetSize(Owner->GetScreenSize());
	bKeepAttachedOnClose = true;
	Background = UTWHUDObject::Create(this, TEXT("area_popup_bg"));
	Background->ScaleWidthByHUDFactor();
	Background->bUseRenderTransform = true;
	MakeFace();
	UTWHUDTextBox::Create(Background, TEXT("area_text_header"), GetLotteryText(TEXT("CONGRATULATIONS")),
		{.Font = Assets->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	UTWHUDTextBox* NameText = UTWHUDTextBox::Create(
		Background, TEXT("area_text_reward"), FString(), {.Font = Assets->FontHandle72, .Alignment = TBA_Centered});
	DescriptionText = UTWHUDTextBox::Create(Background, TEXT("area_text_reward"), FString(),
		{.Font = Assets->FontHandle40, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteGrey70});
	DescriptionText->SetPositionY(NameText->GetPosition().Y + NameText->GetSize().Y * 0.95f);
	RewardControl = UPG2ControlReward::Create(Background, TEXT("reward_square"), NameText, DescriptionText);
	RewardControl->SetHighlighted(true);
	PackScrollbox = UPG2ControlStandardScrollbox::Create(Background, TEXT("area_scrollbox_rewards"), true);
	PackScrollbox->SetGradientsHidden(true);

	MakeButton(TEXT("area_green_round_button"), TEXT("area_text_claim"), TEXT("IT_lottery_round_button"), ClaimButton)
		->SetText(GetLotteryText(TEXT("CLAIM")));
	ClaimButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Claim(); });
	Ribbon = UTWHUDImage::Create(
		Background, TEXT("area_splendor_ribbon"), Assets->GetImageId(TEXT("IT_splendor_banderola")));
	// In the corner, however wide the screen is.
	constexpr float Overhang = 13.0f;
	Ribbon->SetPositionX(-Overhang * Owner->UIScale);
	RepickText = MakeButton(
		TEXT("area_gray_round_button"), TEXT("area_text_drawn"), TEXT("IT_lottery_round_button_gray"), RepickButton);
	RepickButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Repick(); });
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	TutorialText = UPG2ControlTutorialText::Create(this);
	SetActive(false);
}

void UPG2PopupLotteryCard::MakeFace()
{
	UPG2ControlRectangle* Edge = UPG2ControlRectangle::Create(Background, TEXT("area_popup_bg"), PaletteGold);
	Edge->ScaleWidthByHUDFactor();
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(Background, NAME_None, PaletteBlack);
	const FVector2D Thickness(FMath::Max(6.0f * Owner->UIScale, 2.0f));
	Face->SetPosition(Edge->GetPosition() + Thickness);
	Face->SetSize(Edge->GetSize() - Thickness * 2.0f);
	Face->SetVerticalGradient({0.045f, 0.065f, 0.12f}, {0.012f, 0.016f, 0.035f});
	UTWHUDImage* Rays = UTWHUDImage::Create(
		Background, TEXT("area_popup_glow"), UPG2HUDAssets::Get()->GetImageId(TEXT("IT_background_splendor")));
	Rays->SetSize(FVector2D(Edge->GetSize().X * 0.82f));
	Rays->AlignToParent({0.5f, 0.46f}, {0.5f, 0.5f});
	Rays->Alpha = 0.33f;
	Rays->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Rays, TEXT("RewardGlowAnim"), &Rays->Angle, 0.0f, 360.0f,
		{.Duration = 20.0f, .LoopMode = TweenLoopMode_Repeat});
}

UTWHUDTextBox* UPG2PopupLotteryCard::MakeButton(
	const FName& Area, const FName& TextArea, const TCHAR* Picture, UTWHUDButton*& OutButton)
{
	OutButton = UTWHUDButton::Create(Background, Area);
	UTWHUDImage::Create(OutButton, NAME_None, UPG2HUDAssets::Get()->GetImageId(Picture))->SetSize(OutButton->GetSize());
	return UTWHUDTextBox::Create(
		OutButton, TextArea, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
}

void UPG2PopupLotteryCard::SetReward(const TSharedPtr<FDailyLotteryReward>& NewReward, const FString& NewCard,
	int32 NewRepickPrice, const FString& Currency, bool bSpecial)
{
	Ribbon->SetActive(bSpecial);
	Reward = NewReward;
	Card = NewCard;
	RepickPrice = NewRepickPrice;
	RepickCurrency = FCurrencyLook::FindInPrice(Currency, ECurrencyType::ECT_Gems);
	RewardControl->SetReward_NEW(Reward.Get());
	ShowPack(dynamic_cast<const FDailyLotteryRewardPack*>(Reward.Get()));
	const TCHAR* Tag = RepickCurrency == ECurrencyType::ECT_Coins ? TEXT("<coins>") : TEXT("<diamond_store>");
	RepickText->SetText(FString::FromInt(RepickPrice) + TEXT(" ") + Tag + TEXT(" ") + GetLotteryText(TEXT("REPICK")));
}

void UPG2PopupLotteryCard::ShowPack(const FDailyLotteryRewardPack* Pack)
{
	constexpr float ShownRewards = 3.0f;
	for (UTWHUDObject* Member : PackRewards)
		Member->Destroy();
	PackRewards.Empty();
	RewardControl->SetActive(!Pack);
	DescriptionText->SetActive(!Pack);
	PackScrollbox->SetActive(Pack != nullptr);
	if (!Pack)
		return;
	const float Width = PackScrollbox->GetSize().X / ShownRewards;
	for (const FDailyLotteryRewardPack::FMember& Member : Pack->Members)
	{
		if (Member.Available)
			MakePackReward(*Member.Reward, Width);
	}
	PackScrollbox->ScrollArea->SetSize(
		{Width * FMath::Max(static_cast<float>(PackRewards.Num()), ShownRewards), PackScrollbox->GetSize().Y});
	PackScrollbox->ScrollToDistance(0.0f);
	// What there is no room for comes by itself.
	constexpr float RewardsPerSecond = 0.4f;
	PackScrollbox->SetAutoScrollSpeed(Width * RewardsPerSecond);
}

void UPG2PopupLotteryCard::MakePackReward(const FDailyLotteryReward& Member, float Width)
{
	const FVector2D Room(Width, PackScrollbox->GetSize().Y);
	UTWHUDObject* Place = UTWHUDObject::Create(PackScrollbox->ScrollArea);
	Place->SetSize(Room);
	Place->SetPosition({Width * static_cast<float>(PackRewards.Num()), 0.0f});
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(Place, NAME_None, FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle40, .bWraps = true, .Alignment = TBA_Centered});
	Text->SetSize(Room * FVector2D(0.88f, 0.24f));
	Text->SetPosition(Room * FVector2D(0.06f, 0.62f));
	UPG2ControlReward* Picture = UPG2ControlReward::Create(Place, NAME_None, Text);
	Picture->SetSize(FVector2D(Width * 0.72f));
	Picture->SetPosition({Width * 0.14f, Room.Y * 0.6f - Width * 0.72f});
	Picture->SetReward_NEW(&Member);
	PackRewards.Add(Place);
}

void UPG2PopupLotteryCard::ShowLesson()
{
	UPG2PlayerProfile* Profile = Cast<APG2HUD>(Owner)->GetPlayerProfileManager()->GetPlayerProfile();
	const bool bLesson = Profile->GetServerValue(EPlayerStep::LotteryLesson) == LotteryLesson::PickCard;
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
	RepickButton->SetActive(!bLesson);
	if (!bLesson)
		return;
	Profile->SetServerValue(EPlayerStep::LotteryLesson, LotteryLesson::TakePrize);
	TutorialText->ShowAt(GetText(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_20_1_3")), {0.42f, 0.95f}, {0.5f, 0.08f});
	TutorialText->SetTapHintVisible(false);
	TutorialArrow->PointAt(ClaimButton, ETutorialArrowSide::Right);
}

void UPG2PopupLotteryCard::OnShow()
{
	Super::OnShow();
	bOpen = true;
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	if (HUD->GetPlayerProfileManager()->GetCurrencyAmount(RepickCurrency) >= RepickPrice)
		RepickButton->Enable();
	else
		RepickButton->Disable();
	ShowLesson();
	Owner->TweenManager->AddOrReplaceTween(Background, TEXT("popup entrance"), &Background->Scale,
		FVector2D(0.05f, 1.0f), FVector2D(1.0f), {.Duration = 0.1875f, .Method = InterpolationMethod_SmoothstepOut});
}

void UPG2PopupLotteryCard::Close()
{
	bOpen = false;
	Dismiss();
}

void UPG2PopupLotteryCard::Claim()
{
	if (!bOpen)
		return;
	Close();
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	HUD->GetDailyLotteryManager()->TakePrize(*HUD->GetPlayerProfileManager(), Reward);
	ReportDecision(TEXT("Claim"));
	OnClaimed.ExecuteIfBound();
}

void UPG2PopupLotteryCard::Repick()
{
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	if (!bOpen)
		return;
	const bool bPaid =
		HUD->GetPlayerProfileManager()->SpendCurrencyWithEvent(RepickPrice, RepickCurrency, TEXT("LOTTERY REPICK"));
	ReportDecision(TEXT("Repick"));
	if (!bPaid)
		return;
	Close();
	OnRepicked.ExecuteIfBound();
}

/** What the reports call it. */
static FString GetReportedName(const FDailyLotteryReward* Reward)
{
	using EKind = EDailyLotteryRewardKind;
	static const TMap<EKind, const TCHAR*> Names = {{EKind::Pack, TEXT("Pack")}, {EKind::Cards, TEXT("LotteryCards")},
		{EKind::XP, TEXT("XP")}, {EKind::Coins, TEXT("Coins")}, {EKind::Diamonds, TEXT("Diamonds")},
		{EKind::Condition, TEXT("Condition")}, {EKind::Minigame, TEXT("MinigameAccess")},
		{EKind::Boost, TEXT("RandomBoost")}, {EKind::Energy, TEXT("UnlimitedEnergy")}};
	if (!Reward)
		return TEXT("?");
	if (const TCHAR* const* Name = Names.Find(Reward->Kind))
		return *Name;
	if (const auto* Move = dynamic_cast<const FDailyLotteryRewardSpecialMove*>(Reward))
		return TEXT("SpecialMove") + Move->SpecialMoveUID;
	return Reward->Kind == EKind::Item ? Reward->GetRewardText() : FString(TEXT("?"));
}

void UPG2PopupLotteryCard::ReportDecision(const TCHAR* Decision) const
{
	const FString Name = GetReportedName(Reward.Get());
	const int32 Amount = Reward ? Reward->Value : 0;
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	Game.GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::LotteryCardAnswered, {{.Name = TEXT("Decision"), .StringValue = Decision}});
	UPG2ControllerAnalytics& Analytics = *Game.GetControllerAnalytics();
	if (FString(Decision) == TEXT("Claim"))
		Analytics.LogEvent(TEXT("economy.currencySpend"),
			{.Texts = {{TEXT("item"), Name}, {TEXT("currency"), UPG2DailyLotteryManager::GetAnalyticsCardName(Card)}},
				.Integers = {{TEXT("cost"), 1}, {TEXT("quantity"), Amount}}});
	Analytics.LogEvent(TEXT("lottery.cardsDrawing"),
		{.Texts = {{TEXT("Decision"), Decision}, {TEXT("cardType"), Card}, {TEXT("reward"), Name}},
			.Integers = {
				{TEXT("rewardCount"), Amount}, {TEXT("day"), Game.GetPlayerProfile()->GetLotteryTickets() + 1}}});
}
