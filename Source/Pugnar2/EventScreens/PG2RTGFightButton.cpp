#include "EventScreens/PG2RTGFightButton.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2RhomboidPriceButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

UPG2ControllerRoadToGlory& UPG2RTGFightButton::GetRoad() const
{
	return *GetPG2GameInstance()->GetControllerRoadToGlory();
}

void UPG2RTGFightButton::Setup(int32 InLevel)
{
	Level = InLevel;
	if (FrameButton)
		FrameButton->ShowAtlasItem(TEXT("IT_rtg_frame_") + FString::FromInt(Level));
	OnClick(FightButton, &UPG2RTGFightButton::OnFightButtonReleased);
	SetText(DoubleTextRef, GetText(TEXT("ROAD TO GLORY"), TEXT("DOUBLE_POINTS")));
	if (BuyButton)
	{
		BuyButton->SetButtonText(GetText(TEXT("ROAD TO GLORY"), TEXT("BUY")));
		OnClick(BuyButton, &UPG2RTGFightButton::OnBuyButtonReleased);
	}
	RefreshButton();
}

void UPG2RTGFightButton::RefreshOffer()
{
	const UPG2ControllerRoadToGlory& Road = GetRoad();
	const bool bForSale = Road.IsBoxerForSale(Road.IsRightSide());
	const FString Discount = bForSale ? Road.GetDiscountText(Road.GetUnlockedDiscount()) : FString();
	Show(DoubleTextRef, bForSale || Road.IsBoxerOfferOwned());
	Show(BuyHB, bForSale);
	Show(PromoSizeBox, !Discount.IsEmpty());
	SetText(PromoValue, Discount);
}

void UPG2RTGFightButton::RefreshButton()
{
	const int32 Points = GetRoad().GetFightReward(Level);
	const int32 Cost = GetRoad().IsFightPaid(Level) ? 0 : GetRoad().GetFightRisk(Level);
	SetText(PtsText,
		GetText(TEXT("ROAD TO GLORY"), Points < 2 ? TEXT("PLUS_POINT") : TEXT("PLUS_POINTS"))
			.Replace(TEXT("<X>"), *FString::FromInt(Points)));
	RefreshOffer();
	if (!FightButton)
		return;
	FightButton->SetButtonText(
		GetText(TEXT("ROAD TO GLORY"), GetRoad().GetFightRisk(Level) < 1 ? TEXT("FIGHT") : TEXT("FIGHT_FOR_TOKENS")));
	FightButton->SetPrice(TEXT("IT_rtg_token_big"), Cost < 1 ? FString() : FString::FromInt(Cost));
}

void UPG2RTGFightButton::OnFightButtonReleased()
{
	UPG2PlayerProfileManager& Purse = *GetPG2GameInstance()->GetPlayerProfileManager();
	const int32 Cost = GetRoad().GetFightRisk(Level);
	if (GetRoad().IsFightPaid(Level) || Cost < 1
		|| Purse.SpendCurrencyWithEvent(Cost, ECurrencyType::ECT_RoadToGloryToken, TEXT("Road To Glory Fight Cost")))
		GetRoad().StartFight(Level);
	else
		OnNotEnoughTokens.ExecuteIfBound();
}

void UPG2RTGFightButton::OnBuyButtonReleased()
{
	GetRoad().ShowBoxerOffer(GetRoad().IsRightSide(), OnOfferClosed);
}
