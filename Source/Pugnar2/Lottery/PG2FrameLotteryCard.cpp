#include "Lottery/PG2FrameLotteryCard.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlReward.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

static const FName BestRewardTween(TEXT("ShowBestReward"));

void UPG2FrameLotteryCard::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, const FString& CardName, bool bShowBestReward)
{
	Super::Init(NewParent, LayoutName);
	CardImage =
		UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_daily_lottery_rewers_silver_back")));
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this);
	LoadingIndicator->ShowLoadingCircle();
	LoadingIndicator->SetActive(false);
	CardImage->SetLoadingIndicator(LoadingIndicator);
	LogoImage = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_pugnar_2_logo")));
	if (bShowBestReward)
		MakeBestReward();
	SetSize(Size);
	SetCard(CardName);
}

void UPG2FrameLotteryCard::MakeBestReward()
{
	BestRewardGroup = UTWHUDObject::Create(this);
	BestRewardGroup->SetSize(Size);
	const auto MakeText = [this](float Top, const FString& Text, const FLinearColor& Color)
	{
		UTWHUDTextBox* Box = UTWHUDTextBox::Create(BestRewardGroup, NAME_None, Text,
			{.Font = ControlAssets::GetSecondMenuFont(), .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
		Box->SetPosition({Size.X * 0.08f, Size.Y * Top});
		Box->SetSize({Size.X * 0.84f, Size.Y * 0.18f});
		return Box;
	};
	MakeText(0.06f, GetText(TEXT("ONBOARDING&TUTORIALS"), TEXT("BEST_REWARD")), PaletteGold);
	BestRewardIcon = UPG2ControlReward::Create(BestRewardGroup, NAME_None, MakeText(0.76f, FString(), PaletteWhite));
	BestRewardIcon->SetSize(FVector2D(Size.X * 0.7f));
	BestRewardIcon->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	for (const float Place : {0.17f, 0.83f})
	{
		UTWHUDImage* Leaf = UTWHUDImage::Create(
			BestRewardGroup, NAME_None, ControlAssets::FindImage(TEXT("IT_icon_prize_leaves_gold")));
		Leaf->SetSize(Size * FVector2D(0.16f, 0.2f));
		Leaf->AlignToParent({Place, 0.5f}, {0.5f, 0.5f});
		Leaf->bFlipX = Place < 0.5f;
	}
	BestRewardGroup->SetActive(false);
}

void UPG2FrameLotteryCard::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!LogoImage)
		return;
	CardImage->SetSize(NewSize);
	LoadingIndicator->SetSize(NewSize);
	PlaceLogo();
}

void UPG2FrameLotteryCard::PlaceLogo()
{
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	const FDailyLotteryDeckConfig* Deck = Lottery ? Lottery->FindDeck(DeckName) : nullptr;
	if (!Deck)
		return;
	constexpr FVector2D LogoPart(0.7203f, 0.1847f);
	LogoImage->SetSize(Size * LogoPart * Deck->LogoScale);
	LogoImage->SetPosition(Size * Deck->LogoAlign - LogoImage->GetSize() * 0.5f);
}

void UPG2FrameLotteryCard::SetCard(const FString& CardName)
{
	DeckName = UPG2DailyLotteryManager::GetDeckName(CardName);
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	if (const FDailyLotteryDeckConfig* Deck = Lottery ? Lottery->FindDeck(DeckName) : nullptr)
	{
		CardImage->SetColor(Deck->DeckColor);
		const int32 Stock = ControlAssets::FindImage(TEXT("IT_daily_lottery_rewers_silver_back"));
		if (Deck->Texture.IsEmpty())
			CardImage->SetImageIndex(Stock);
		else
			CardImage->SetTextureFromPath(Deck->Texture, Stock);
	}
	PlaceLogo();
}

bool UPG2FrameLotteryCard::IsShowingBestReward() const
{
	return Owner->TweenManager->FindTween(this, BestRewardTween);
}

void UPG2FrameLotteryCard::HideBestReward()
{
	Owner->TweenManager->RemoveTweens(this, BestRewardTween);
	if (BestRewardGroup)
		BestRewardGroup->SetActive(false);
	CardImage->Alpha = LogoImage->Alpha = 1.0f;
}

void UPG2FrameLotteryCard::ShowBestReward(float HoldTime, float Delay)
{
	UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	UTWHUDTweenManager* Tweens = Owner->TweenManager;
	FDailyLotteryCard* Card = Lottery ? Lottery->GetCurrentCardOptions(DeckName) : nullptr;
	if (!BestRewardGroup || !Card || IsShowingBestReward())
		return;
	const FDailyLotterySingleCard* Prize = Lottery->PickCardOption(
		*Card, EDailyLotteryDraw::Advertise, Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile());
	if (!Prize)
		return;
	BestRewardIcon->SetReward_NEW(Prize->Reward.Get());
	BestRewardGroup->SetActive(true);
	BestRewardGroup->Alpha = 0.0f;

	constexpr float Fade = 0.5f, Overlap = 0.2f, DarkCard = 0.25f;
	const float End = Delay + Fade + HoldTime;
	const auto FadeTo = [&](UTWHUDObject* Part, float From, float To, float After)
	{ Tweens->AddTween(this, BestRewardTween, &Part->Alpha, From, To, {.Duration = Fade, .Delay = After}); };
	FadeTo(BestRewardGroup, 0.0f, 1.0f, Delay + Overlap);
	FadeTo(BestRewardGroup, 1.0f, 0.0f, End);
	for (UTWHUDObject* Part : {CardImage, LogoImage})
	{
		const float Dark = Part == CardImage ? DarkCard : 0.0f;
		FadeTo(Part, 1.0f, Dark, Delay);
		FadeTo(Part, Dark, 1.0f, End + Overlap);
	}
}
