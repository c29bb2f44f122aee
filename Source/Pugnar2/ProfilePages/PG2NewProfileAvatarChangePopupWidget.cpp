#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"

#include "ProfilePages/PG2ControllerNewProfileWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAvatarBuyWidget.h"
#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileAvatarChangePopupWidget::Open(APG2HUD& HUD)
{
	const UPG2ControllerNewProfileWidgets& Widgets =
		*HUD.GetGameInstance<UPG2GameInstance>()->GetControllerNewProfileWidgets();
	if (auto* Popup =
			Cast<UPG2NewProfileAvatarChangePopupWidget>(OpenPopup(HUD, Widgets.NewProfileAvatarChangePopupWidgetClass)))
		Popup->FillAvatars();
}

void UPG2NewProfileAvatarChangePopupWidget::FillAvatars()
{
	constexpr int32 PerRow = 6;
	UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	Controller.OnAvatarChanged.AddUObject(this, &UPG2NewProfileAvatarChangePopupWidget::OnAvatarChange);
	WidgetHelpers::SetText(TitleTextRef, GetText(TEXT("PROFILE"), TEXT("CHANGE_AVATAR")));
	if (FullScreenBuyWidgetRef)
		FullScreenBuyWidgetRef->OnBought.BindWeakLambda(this, [this] { Dismiss(); });
	UHorizontalBox* const Rows[] = {Row1Ref, Row2Ref, Row3Ref};
	UClass* const ElementClass =
		GetPG2GameInstance()->GetControllerNewProfileWidgets()->NewProfileAvatarContainerWidgetClass;
	for (const UPG2ControllerProfileInfo::FAvatarOffer& Offer : Controller.GetAvatarList())
	{
		const int32 Row = ScrollBoxAvatarElements.Num() / PerRow;
		auto* Element =
			Row < 3 && Rows[Row] ? CreateWidget<UPG2NewProfileAvatarContainerWidget>(this, ElementClass) : nullptr;
		if (!Element)
			return;
		Rows[Row]->AddChildToHorizontalBox(Element);
		Element->Initialize();
		Element->Setup(Offer.Id, Offer.Price);
		Element->OnBuyRequested.BindWeakLambda(this,
			[this, Element]
			{
				if (FullScreenBuyWidgetRef)
					FullScreenBuyWidgetRef->SetAvatar(
						Element->GetAvatarId(), Element->GetPrice(), Element->GetCurrency());
			});
		ScrollBoxAvatarElements.Add(Element);
	}
}

void UPG2NewProfileAvatarChangePopupWidget::OnAvatarChange()
{
	for (UPG2NewProfileAvatarContainerWidget* Element : ScrollBoxAvatarElements)
		Element->Refresh();
}

void UPG2NewProfileAvatarChangePopupWidget::NativeDestruct()
{
	if (UPG2ControllerProfileInfo* Controller = GetPG2GameInstance()->GetControllerProfileInfo())
		Controller->OnAvatarChanged.RemoveAll(this);
	Super::NativeDestruct();
}
