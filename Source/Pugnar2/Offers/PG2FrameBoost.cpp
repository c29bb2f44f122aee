#include "Offers/PG2FrameBoost.h"

#include "Fighter/PG2Boost.h"
#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/BoostText.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2PanelBoosts.h"
#include "Profile/PG2CurrencyTypes.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
FName GetArea(const TCHAR* Start, int32 Slot)
{
	return *(Start + FString::FromInt(Slot + 1));
}

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("INGAME"), Key);
}
}

UPG2FrameBoost* UPG2FrameBoost::Create(UTWHUDObject* Parent, int32 Slot)
{
	UPG2FrameBoost* Frame = Make<UPG2FrameBoost>(Parent, GetArea(TEXT("area_tile_boost_"), Slot));
	Frame->ScaleWidthByHUDFactor();
	Frame->Build(Slot);
	return Frame;
}

void UPG2FrameBoost::Build(int32 Slot)
{
	const UPG2HUDAssets* Assets = Cast<UPG2HUDAssets>(Owner->Images);
	Icon = UTWHUDImage::Create(this, GetArea(TEXT("area_boost_icon_"), Slot));
	// The area has room for the name and two lines below it.
	constexpr float NameHeight = 0.38f;
	const FName TextArea = GetArea(TEXT("area_text_boost_description_"), Slot);
	NameText = UTWHUDTextBox::Create(this, TextArea, FString(),
		{.Font = Assets->FontHandle72, .Alignment = TBA_Left | TBA_Middle, .Color = PaletteGold});
	const FVector2D Room = NameText->GetSize();
	NameText->SetSize(Room * FVector2D(1.0f, NameHeight));
	DescriptionText = UTWHUDTextBox::Create(
		this, TextArea, FString(), {.Font = Assets->FontHandle52, .bWraps = true, .Alignment = TBA_Left | TBA_Top});
	DescriptionText->SetPositionY(DescriptionText->GetPosition().Y + Room.Y * NameHeight);
	DescriptionText->SetSize(Room * FVector2D(1.0f, 1.0f - NameHeight));

	BuyButton = UPG2ControlButtonRhomboidCashWithSkewLeft::Create(this, GetArea(TEXT("area_btn_buy_"), Slot),
		GetText(TEXT("INGAME BUY")), GetText(TEXT("INGAME USE")), 0, ECurrencyType::ECT_Coins);
	// The price stands left of what is pressed.
	const float PriceWidth = BuyButton->GetSize().X;
	BuyButton->SetPositionX(BuyButton->GetPosition().X - PriceWidth);
	BuyButton->SetSize({BuyButton->GetSize().X + PriceWidth, BuyButton->GetSize().Y});
	BuyButton->bCollapseWhenBought = false;
	CountText = UTWHUDTextBox::Create(this, GetArea(TEXT("area_text_count_left_"), Slot), FString(),
		{.Font = Assets->FontHandle52, .Alignment = TBA_Centered});
}

const UTWHUDObject* UPG2FrameBoost::GetArrowTarget() const
{
	return CountText->bActive ? static_cast<UTWHUDObject*>(CountText) : BuyButton;
}

void UPG2FrameBoost::ShowBoost(const FBoost& Boost, int32 OwnedCount, int32 Price, ECurrencyType Currency)
{
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	Icon->SetImageIndex(UPG2PanelBoosts::GetBoostIconAsset(Boost.IconID), false, true);
	NameText->SetText(Game.GetControllerItems()->GetBoostDisplayName(Boost));
	DescriptionText->SetText(DescribeBoost(Boost, *Game.GetControllerOnlineSettings()));
	BuyButton->SetPriceList({Price}, {Currency});
	BuyButton->SetSelected(OwnedCount > 0);
	CountText->SetActive(OwnedCount > 0);
	CountText->SetText(GetText(TEXT("AMOUNT_LEFT")) + TEXT(" ") + FString::FromInt(OwnedCount));
}
