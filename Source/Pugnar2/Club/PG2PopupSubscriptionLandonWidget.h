#pragma once

#include "Club/PG2PopupSubscriptionWidget.h"
#include "PG2PopupSubscriptionLandonWidget.generated.h"

/** The club in red and green. */
UCLASS()
class UPG2PopupSubscriptionLandonWidget : public UPG2PopupSubscriptionWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* BoxingClubLogoCanvasPanelRef;
	UPROPERTY() UWidget* BoxingClubMembershipTextCanvasPanelRef;
	UPROPERTY() UWidget* BoxingClubMembershipTextCanvasPanelCenteredRef;
	UPROPERTY() UPG2TextBlock* MembershipTextCenteredRef;
	// clang-format on

protected:
	virtual void RefreshOffers() override;
	virtual void SetStaticTexts() override;
};
