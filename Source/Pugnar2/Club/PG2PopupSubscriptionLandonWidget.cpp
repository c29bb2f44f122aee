#include "Club/PG2PopupSubscriptionLandonWidget.h"

#include "Store/SubscriptionTexts.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupSubscriptionLandonWidget::SetStaticTexts()
{
	Super::SetStaticTexts();
	WidgetHelpers::SetText(MembershipTextCenteredRef, SubscriptionTexts::Get(TEXT("TEXT_MEMBERSHIP")));
}

void UPG2PopupSubscriptionLandonWidget::RefreshOffers()
{
	Super::RefreshOffers();
	WidgetHelpers::Show(BoxingClubLogoCanvasPanelRef, !bOwned);
	WidgetHelpers::Show(BoxingClubMembershipTextCanvasPanelRef, !bOwned);
	WidgetHelpers::Show(BoxingClubMembershipTextCanvasPanelCenteredRef, bOwned);
}
