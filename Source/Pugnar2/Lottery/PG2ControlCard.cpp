#include "Lottery/PG2ControlCard.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/PG2FrameLotteryCard.h"
#include "Shared/FindRow.h"
#include "Shared/PG2Palette.h"

namespace
{
const FName MoveTween(TEXT("deal_card_from_below")), FlipTween(TEXT("card reset"));
constexpr float FlipSeconds = 0.375f, DealSeconds = 0.3f;
}

void UPG2ControlCard::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bAnimateOnTouch = false;
	HomePosition = Position;
	Body = UTWHUDObject::Create(this);
	Body->SetSize(Size);
	Body->bUseRenderTransform = true;
	MakeFront();
	BackFrame = UPG2FrameLotteryCard::Create(Body, NAME_None, FString());
	BackFrame->SetSize(Size);
	MakeShine();
	ShowSide(false);
	SetActive(false);
}

void UPG2ControlCard::MakeShine()
{
	constexpr float Edge = 0.1f, Width = 0.14f, Pause = 5.0f;
	Shine = UTWHUDObject::Create(BackFrame);
	Shine->SetPosition(FVector2D(Size.X * Edge));
	Shine->SetSize(Size - FVector2D(Size.X * Edge * 2.0f));
	Shine->bClipChildren = true;
	UPG2ControlRhomboid* Light = UPG2ControlRhomboid::Create(Shine, NAME_None);
	Light->StartColor = Light->EndColor = FLinearColor(1.0f, 1.0f, 1.0f, 0.15f);
	Light->SetSize({Size.X * Width, Shine->GetSize().Y});
	// It crosses the card in a second. The rest of the way nobody sees it.
	const float Start = Light->GetSlantWidth() + Light->GetSize().X * 2.0f;
	Owner->TweenManager->AddTween(Light, TEXT("ShineBlink"), &Light->Position.X, -Start, Size.X * Pause * 1.4f,
		{.Duration = Pause, .LoopMode = TweenLoopMode_Repeat});
}

void UPG2ControlCard::MakeFront()
{
	constexpr float Edge = 0.035f;
	FrontGroup = UTWHUDObject::Create(Body);
	FrontGroup->SetSize(Size);
	FrontEdge = UPG2ControlRectangle::Create(FrontGroup, NAME_None, PaletteGold);
	FrontEdge->SetSize(Size);
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(FrontGroup, NAME_None, PaletteBlack);
	Face->SetVerticalGradient({0.05f, 0.075f, 0.14f}, {0.012f, 0.018f, 0.04f});
	Face->SetPosition(FVector2D(Size.X * Edge));
	Face->SetSize(Size - FVector2D(Size.X * Edge * 2.0f));
	UPG2HUDAssets::Get()->FillLayoutControlCard(LayoutsArray);
	const int32 Circle = ControlAssets::FindImage(TEXT("IT_daily_lottery_prize_circle_background_silver"));
	for (const TCHAR* Area :
		{TEXT("area_daily_lottery_prize_circle_background_1"), TEXT("area_daily_lottery_prize_circle_background_2")})
	{
		UTWHUDImage* Half = UTWHUDImage::Create(FrontGroup, NAME_None, Circle);
		PlaceOnFront(Half, Area);
		Half->bFlipX = FString(Area).EndsWith(TEXT("2"));
	}
	Ribbon = UTWHUDImage::Create(FrontGroup, NAME_None, ControlAssets::FindImage(TEXT("IT_splendor_ribbon")));
	PlaceOnFront(Ribbon, TEXT("splendor_ribbon"));
	PrizeText = UTWHUDTextBox::Create(FrontGroup, NAME_None, FString(),
		{.Font = ControlAssets::GetSecondMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	PlaceOnFront(PrizeText, TEXT("area_text_prize"));
	for (const TCHAR* Area : {TEXT("icon_prize_leaves_gold_2"), TEXT("icon_prize_leaves_gold_1")})
	{
		UTWHUDImage* Leaf = UTWHUDImage::Create(FrontGroup, NAME_None);
		PlaceOnFront(Leaf, Area);
		Leaf->bFlipX = Leaves.IsEmpty();
		// The text lies between them.
		const float Outwards = Leaf->GetSize().X * (Leaves.IsEmpty() ? -0.4f : 0.4f);
		Leaf->SetPositionX(Leaf->GetPosition().X + Outwards);
		Leaves.Add(Leaf);
	}
	RewardControl = UPG2ControlReward::Create(FrontGroup, NAME_None, PrizeText);
	PlaceOnFront(RewardControl, TEXT("reward_square"));
	Banderola = UTWHUDImage::Create(FrontGroup, NAME_None, ControlAssets::FindImage(TEXT("IT_splendor_banderola")));
	PlaceOnFront(Banderola, TEXT("splendor_banderola"));
}

void UPG2ControlCard::PlaceOnFront(UTWHUDObject* Part, const TCHAR* Area) const
{
	const FLayoutData Card = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_card"));
	const FLayoutData Place = UTWHUDAssets::FindLayout(LayoutsArray, Area);
	const FVector2D Scale = Size / Card.Size;
	Part->SetSize(Place.Size * Scale);
	Part->SetPosition((Place.UnstretchedPosition - Card.UnstretchedPosition) * Scale);
}

void UPG2ControlCard::TakeColorsOf(const FString& Deck)
{
	struct FTier
	{
		const TCHAR* Deck;
		const TCHAR* Leaves;
		FLinearColor Color;
	};
	static const FTier Tiers[] = {{TEXT("BRONZE"), TEXT("IT_icon_prize_leaves_bronze"), {0.7f, 0.4f, 0.06f}},
		{TEXT("GOLD"), TEXT("IT_icon_prize_leaves_gold"), {0.811f, 0.592f, 0.204f}},
		{TEXT("SILVER"), TEXT("IT_icon_prize_leaves_silver"), {0.7f, 0.7f, 0.7f}}};
	constexpr int32 Gold = 1, Silver = 2;
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	const FDailyLotteryDeckConfig* Config = Lottery ? Lottery->FindDeck(Deck) : nullptr;
	// Some decks bring pictures of their own.
	const bool bOwnPictures = Config && !Config->Texture.IsEmpty();
	const FTier* Tier = bOwnPictures ? &Tiers[Gold] : FindRow(Tiers, &FTier::Deck, Deck);
	if (!Tier)
		Tier = &Tiers[Silver];
	const int32 StockRibbon = ControlAssets::FindImage(TEXT("IT_splendor_ribbon"));
	if (bOwnPictures)
		Ribbon->SetTextureFromPath(Config->Texture, StockRibbon);
	else
		Ribbon->SetImageIndex(StockRibbon);
	FrontEdge->SetColor(Tier->Color);
	PrizeText->SetTextColor(bOwnPictures ? PaletteWhite : Tier->Color);
	for (UTWHUDImage* Leaf : Leaves)
		Leaf->SetImageIndex(ControlAssets::FindImage(Tier->Leaves), false, true);
}

void UPG2ControlCard::ShowSide(bool bFront)
{
	FrontGroup->SetActive(bFront);
	BackFrame->SetActive(!bFront);
	// Where it is cut off doesn't turn with the card.
	Shine->SetActive(Body->Scale == FVector2D(1.0f));
}

void UPG2ControlCard::ResetCard(const FString& NewCardName, float Delay)
{
	UTWHUDTweenManager* Tweens = Owner->TweenManager;
	Tweens->RemoveTweens(this, MoveTween);
	Tweens->RemoveTweens(this, FlipTween);
	CardName = NewCardName;
	Reward = nullptr;
	bBusy = true;
	bFaceUp = false;
	Alpha = 1.0f;
	Body->Scale = FVector2D(1.0f);
	BackFrame->SetCard(CardName);
	TakeColorsOf(BackFrame->GetDeck());
	SetActive(true);
	ShowSide(false);

	Position = {HomePosition.X, Owner->GetScreenSize().Y + Size.Y * 0.1f};
	Tweens->AddTween(this, MoveTween, &Position, Position, HomePosition,
		{.Duration = DealSeconds,
			.Delay = Delay,
			.Method = InterpolationMethod_SmoothstepOut,
			.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, [this](UObject*, FName) { bBusy = false; })});
}

TSharedPtr<FDailyLotteryReward> UPG2ControlCard::DrawReward(
	EDailyLotteryDraw Draw, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded)
{
	UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	if (!Lottery)
		return nullptr;
	const FDailyLotterySingleCard* Option = Lottery->PickPrizeOf(CardName, Draw, Excluded);
	Reward = Option ? Option->Reward : nullptr;
	RewardId = Option ? Option->RewardId : FString();
	RewardControl->SetReward_NEW(Reward.Get());
	Ribbon->bVisible = Banderola->bVisible = Option && Option->OptionFlag1;
	return Reward;
}

bool UPG2ControlCard::HasRibbon() const
{
	return Ribbon->bVisible;
}

void UPG2ControlCard::Flip(const FSimpleDelegate& OnDone)
{
	bBusy = true;
	InterfaceSound::Play(TEXT("CUE_LOTTERY_CardTurnSide"));
	const float From = bFaceUp ? 180.0f : 0.0f;
	bFaceUp = !bFaceUp;
	Owner->TweenManager->AddTween(this, FlipTween,
		TDelegate<void(float)>::CreateUObject(this, &UPG2ControlCard::OnFlipStep), From, 180.0f - From,
		{.Duration = FlipSeconds,
			.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this,
				[this, OnDone](UObject*, FName)
				{
					bBusy = false;
					OnDone.ExecuteIfBound();
				})});
}

void UPG2ControlCard::OnFlipStep(float Angle)
{
	const float Width = FMath::Cos(FMath::DegreesToRadians(Angle));
	Body->Scale.X = FMath::Max(FMath::Abs(Width), 0.01f) * Body->Scale.Y;
	ShowSide(Width < 0.0f);
}

void UPG2ControlCard::FlyToCentre(float Seconds, float Growth)
{
	BringToFront();
	const FVector2D Centre = (Owner->GetScreenSize() - Size) * 0.5f;
	Owner->TweenManager->AddTween(this, MoveTween, &Position, Position, Centre,
		{.Duration = Seconds, .Method = InterpolationMethod_SmoothstepOut});
	Owner->TweenManager->AddTween(this, MoveTween, &Body->Scale, Body->Scale, FVector2D(Growth),
		{.Duration = Seconds, .Method = InterpolationMethod_SmoothstepOut});
}

void UPG2ControlCard::FlyHome(float Seconds)
{
	Owner->TweenManager->AddTween(this, MoveTween, &Position, Position, HomePosition,
		{.Duration = Seconds, .Method = InterpolationMethod_SmoothstepOut});
}

void UPG2ControlCard::Leave()
{
	bBusy = true;
	// It lies above others, which the player may still want to turn.
	const auto OnGone = [this](UObject*, FName) { SetActive(false); };
	Owner->TweenManager->AddOrReplaceTween(this, MoveTween, &Alpha, Alpha, 0.0f,
		{.Duration = DealSeconds, .OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, OnGone)});
}
