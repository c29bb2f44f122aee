#include "ProfilePages/PG2NewProfileAvatarBuyWidget.h"

#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2CurrencyInfo.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/PayingTap.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileAvatarBuyWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::Show(this, false);
	OnClick(CloseButtonRef, &UPG2NewProfileAvatarBuyWidget::OnCloseButtonReleased);
	if (!BuyButtonRef)
		return;
	BuyButtonRef->Initialize();
	BuyButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("BUY")));
	OnClick(BuyButtonRef, &UPG2NewProfileAvatarBuyWidget::OnBuyButtonReleased);
}

void UPG2NewProfileAvatarBuyWidget::SetAvatar(const FString& InAvatarId, int32 InPrice, ECurrencyType InCurrency)
{
	// The price stands where the picture was chosen.
	FPayingTap::Note();
	AvatarId = InAvatarId;
	Price = InPrice;
	Currency = InCurrency;
	if (AvatarImageRef)
		AvatarImageRef->ShowAtlasItem(
			GetPG2GameInstance()->GetControllerProfileInfo()->GetAvatarForConnector(AvatarId));
	if (PriceTypeIconRef)
		PriceTypeIconRef->ShowAtlasItem(FCurrencyLook::Find(Currency).Icon);
	WidgetHelpers::SetText(PriceTextBoxRef, FString::FromInt(Price));
	WidgetHelpers::Show(this, true);
}

void UPG2NewProfileAvatarBuyWidget::OnBuyButtonReleased()
{
	if (GetPG2GameInstance()->GetPlayerProfile()->HasAvatar(AvatarId)
		|| !GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Price, Currency, FString::Printf(TEXT("Avatar:%s Buy"), *AvatarId)))
		return;
	UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("avatar"), AvatarId);
	Parameters.Texts.Add(TEXT("currency"), FPG2CurrencyInfo::Find(Currency)->Name);
	Parameters.Integers.Add(TEXT("cost"), Price);
	Controller.ReportAction(TEXT("avatar_buy"), Parameters);
	Controller.SetAvatar(AvatarId);
	OnCloseButtonReleased();
	OnBought.ExecuteIfBound();
}

void UPG2NewProfileAvatarBuyWidget::OnCloseButtonReleased()
{
	WidgetHelpers::Show(this, false);
}
