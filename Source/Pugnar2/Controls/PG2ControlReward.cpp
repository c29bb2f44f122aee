#include "Controls/PG2ControlReward.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlImage3d.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2FrameLotteryCard.h"
#include "Store/PG2StoreUtils.h"

DEFINE_LOG_CATEGORY_STATIC(LogRewards, Log, All);

namespace
{
/** The largest icon leaves that much of the square. */
constexpr float IconPart = 0.86f;
constexpr float GlowPart = 1.5f;

/** What comes with an amount looks like one of the packs. */
EPG2RewardType GetSizedKind(EPG2RewardType Type)
{
	switch (Type)
	{
	case EPG2RewardType::SoftCurrency:
		return EPG2RewardType::SmallCoinsPack;
	case EPG2RewardType::HardCurrency:
		return EPG2RewardType::SmallDiamondsPack;
	case EPG2RewardType::XP:
		return EPG2RewardType::InsaneXP;
	default:
		return Type;
	}
}
}

void UPG2ControlReward::Init(UTWHUDObject* NewParent, const FName& LayoutName, UTWHUDTextBox* NewTitleText,
	UTWHUDTextBox* NewDescriptionLine1, UTWHUDTextBox* NewDescriptionLine2)
{
	Super::Init(NewParent, LayoutName);
	UPG2HUDAssets::Get()->FillLayoutControlReward(LayoutsArray);
	TitleText = NewTitleText;
	DescriptionLine1 = NewDescriptionLine1;
	DescriptionLine2 = NewDescriptionLine2;
	Look.Type = EPG2RewardType::Unknown;
	Glow = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_Tournaments_gold_glow")));
	Icon = UTWHUDImage::Create(this, NAME_None);
	ItemRender = UPG2ControlImage3d::Create(this);
	ItemRender->OnImageReady.AddWeakLambda(this, [this](bool) { ShowParts(); });
	PlaceParts();
	ShowParts();
}

void UPG2ControlReward::SetRewardFromCode(const FString& Code)
{
	if (Code.IsEmpty())
		return;
	RewardCode = Code;
	Show(FRewardLook::Find(Code));
}

void UPG2ControlReward::SetReward_NEW(const FDailyLotteryReward* Reward)
{
	RewardCode = Reward ? Reward->GetRewardText() : FString();
	FRewardLook NewLook{.Type = EPG2RewardType::Unknown};
	if (Reward && Reward->Kind == EDailyLotteryRewardKind::Pack)
		NewLook.Icon = TEXT("IT_icon_pack");
	else if (Reward)
		NewLook = FRewardLook::Find(RewardCode);
	if (Reward && Reward->Kind == EDailyLotteryRewardKind::Item && !NewLook.Item)
		PG_LOG(LogRewards, Warning, TEXT("SetReward_NEW(): Failed to GetItemByUID! ItemUID=[%s]"),
			*PG2StoreUtils::GetRewardItem(RewardCode));
	if (Reward && !Reward->Name.IsEmpty())
	{
		NewLook.Title = Reward->Name;
		NewLook.Description = Reward->Description;
		// The name has the amount already.
		NewLook.Amount.Empty();
	}
	Show(NewLook);
}

void UPG2ControlReward::Show(const FRewardLook& NewLook)
{
	Look = NewLook;
	if (Look.Item)
		ItemRender->SetItem(Look.Item);
	if (const TCHAR* Deck = FRewardLook::GetDeck(Look.Type))
	{
		if (!LotteryCard)
			LotteryCard = UPG2FrameLotteryCard::Create(this, NAME_None, Deck);
		LotteryCard->SetCard(Deck);
	}
	PlaceParts();
	ShowParts();
	if (TitleText)
		TitleText->SetText(GetRewardText());
	ShowDescription(Look.Description);
}

void UPG2ControlReward::ShowDescription(const FString& Text)
{
	if (!DescriptionLine1)
		return;
	TArray<FString> Lines;
	Text.Replace(TEXT("\\n"), TEXT("\n")).ParseIntoArrayLines(Lines);
	if (!DescriptionLine2)
		return DescriptionLine1->SetText(FString::Join(Lines, TEXT(" ")));
	DescriptionLine1->SetFont(Lines.Num() < 2 ? ControlAssets::GetMenuFont() : ControlAssets::GetSmallFont());
	DescriptionLine1->SetText(Lines.IsEmpty() ? FString() : Lines[0]);
	DescriptionLine2->SetText(Lines.Num() < 2 ? FString() : Lines[1]);
}

void UPG2ControlReward::PlaceParts()
{
	const float Square = Size.GetMin();
	const auto Place = [this](UTWHUDObject* Part, float Width)
	{
		Part->SetSize(FVector2D(Width));
		Part->SetPosition((Size - Part->GetSize()) * 0.5f);
	};
	Place(ItemRender, Square);
	Place(Glow, Square * GlowPart);
	if (LotteryCard)
	{
		constexpr FVector2D CardPart(0.9f * 0.74715f, 0.9f);
		LotteryCard->SetSize(Square * CardPart);
		LotteryCard->SetPosition((Size - LotteryCard->GetSize()) * 0.5f);
	}
	Place(Icon, Square * IconPart * FMath::Min(Look.IconScale, 1.1f));
	// The lottery's prizes have sizes of their own, in the order of their numbers.
	constexpr int32 SizedKinds = 40;
	const int32 Kind = static_cast<int32>(GetSizedKind(Look.Type));
	const float Whole = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("reward_square")).Size.GetMin();
	if (Kind < SizedKinds && Whole > 0.0f)
	{
		Icon->SetSize(FVector2D(LayoutsArray[Kind].Size) * (Square / Whole));
		Icon->SetPosition((Size - Icon->GetSize()) * 0.5f);
	}
	if (!Look.Icon.IsEmpty())
		Icon->SetImageIndex(ControlAssets::FindImage(*Look.Icon), false, true);
}

void UPG2ControlReward::ShowParts()
{
	const bool bItem = Look.Item != nullptr, bCard = FRewardLook::GetDeck(Look.Type) != nullptr;
	if (LotteryCard)
		LotteryCard->SetActive(bVisible && bCard);
	ItemRender->SetActive(bVisible && bItem);
	// A thing that can't be photographed has at least a sign.
	Icon->SetActive(bVisible && !bCard && !Look.Icon.IsEmpty() && (!bItem || ItemRender->IsCancelled()));
	Glow->SetActive(bVisible && bHighlighted);
}

void UPG2ControlReward::SetHighlighted(bool bOn)
{
	bHighlighted = bOn;
	ShowParts();
}

void UPG2ControlReward::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (ItemRender)
		PlaceParts();
}

void UPG2ControlReward::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	if (ItemRender)
		ShowParts();
}
