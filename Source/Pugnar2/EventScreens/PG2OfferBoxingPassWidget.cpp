#include "EventScreens/PG2OfferBoxingPassWidget.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "Game/PG2GameInstance.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

void UPG2OfferBoxingPassWidget::SetupOffer(const FOfferRequest& Request)
{
	Super::SetupOffer(Request);
	Sale->ReportName = TEXT("popup_boxingpass");
}

void UPG2OfferBoxingPassWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!Sale || Sale->IsBusy())
		return;
	const int32 Seconds = GetPG2GameInstance()->GetControllerBoxingPass()->GetSecondsLeft();
	if (Seconds < 1)
		return CloseOffer(TEXT("ExitBuy"));
	ShowText(TEXT("FooterTextBlockRef"),
		GetText(TEXT("BOXING_PASS"), TEXT("BOXING_PASS_ENDS")) + TEXT(" ")
			+ PG2Utils::FormatTimeSpan(false, false, TEXT(" "), static_cast<float>(Seconds)));
}
