#include "EventScreens/PG2RTGBoxerWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

UPG2ControllerRoadToGlory& UPG2RTGBoxerWidget::GetRoad() const
{
	return *GetPG2GameInstance()->GetControllerRoadToGlory();
}

void UPG2RTGBoxerWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("ROAD TO GLORY");
	OnClick(BoxerButton, &UPG2RTGBoxerWidget::OnBoxerButtonRealeased);
	if (BuyButton)
	{
		BuyButton->SetButtonText(GetText(Texts, TEXT("BUY")));
		OnClick(BuyButton, &UPG2RTGBoxerWidget::OnBuyButtonRealeased);
	}
	SetText(TitleTextRef, GetText(Texts, TEXT("BECOME_HIM")));
	SetText(DescTextRef, GetText(Texts, TEXT("DOUBLE_POINTS")));
}

void UPG2RTGBoxerWidget::SetupBoxer(bool bRight)
{
	bIsRightBoxer = bRight;
	SetText(BoxerNameTextRef, GetRoad().GetBoxerSetting(bRight, TEXT("Boxer_Name")));
	const FString Picture = GetRoad().GetBoxerSetting(bRight, TEXT("Boxer_Image"));
	// The event may have ended on the way here.
	Show(BoxerImage, !Picture.IsEmpty());
	if (!BoxerImage)
		return;
	BoxerImage->ShowAtlasItem(Picture);
	// They face each other.
	BoxerImage->SetRenderScale({bRight ? -1.0f : 1.0f, 1.0f});
}

void UPG2RTGBoxerWidget::RefreshVisuals(EView View)
{
	const FLinearColor Shadow(0.3f, 0.3f, 0.36f);
	const UPG2ControllerRoadToGlory& Road = GetRoad();
	const bool bJoined = Road.IsAvailable();
	const bool bChosen = bJoined && Road.IsRightSide() == bIsRightBoxer;
	if (BoxerImage)
		BoxerImage->SetColorAndOpacity(bJoined && !bChosen ? Shadow : FLinearColor::White);
	Show(LightImage, bChosen);
	// Whoever has bought a boxer may take either side later, too.
	const bool bHub = View == EView::Hub;
	const bool bChoice = View == EView::Choice || (bHub && Road.IsBoxerOfferOwned());
	if (BoxerButton)
		BoxerButton->SetVisibility(bChoice ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	// The name keeps its place.
	if (PlateRef)
		PlateRef->SetVisibility(View == EView::Choice ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Hidden);

	const FString Discount = bChosen ? Road.GetDiscountText(Road.GetUnlockedDiscount()) : FString();
	Show(BuyOverlay, bHub && !bChoice && Road.IsBoxerForSale(bIsRightBoxer));
	Show(DiscountSB, !Discount.IsEmpty());
	SetText(PromoValue, Discount);
}

void UPG2RTGBoxerWidget::OnBoxerButtonRealeased()
{
	GetRoad().SelectTeam(bIsRightBoxer);
	OnBoxerSelected.ExecuteIfBound();
}

void UPG2RTGBoxerWidget::OnBuyButtonRealeased()
{
	GetRoad().ShowBoxerOffer(bIsRightBoxer, OnOfferClosed);
}
