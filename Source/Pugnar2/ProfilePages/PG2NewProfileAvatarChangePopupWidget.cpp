#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"

#include "ProfilePages/PG2ControllerNewProfileWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAvatarBuyWidget.h"
#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/ScrollBox.h"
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
	UClass* const ElementClass =
		GetPG2GameInstance()->GetControllerNewProfileWidgets()->NewProfileAvatarContainerWidgetClass;
	UHorizontalBox* Row = nullptr;
	for (const UPG2ControllerProfileInfo::FAvatarOffer& Offer : Controller.GetAvatarList())
	{
		auto* Element = ScrollBoxRef ? CreateWidget<UPG2NewProfileAvatarContainerWidget>(this, ElementClass) : nullptr;
		if (!Element)
			return;
		if (ScrollBoxAvatarElements.Num() % PerRow == 0)
		{
			Row = NewObject<UHorizontalBox>(this);
			ScrollBoxRef->AddChild(Row);
		}
		Row->AddChildToHorizontalBox(Element);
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

void UPG2NewProfileAvatarChangePopupWidget::OnProfileReplaced()
{
	// He may have bought it on another device.
	if (FullScreenBuyWidgetRef)
		FullScreenBuyWidgetRef->OnCloseButtonReleased();
	OnAvatarChange();
}

void UPG2NewProfileAvatarChangePopupWidget::OnCloseRequested()
{
	if (FullScreenBuyWidgetRef && FullScreenBuyWidgetRef->IsVisible())
		FullScreenBuyWidgetRef->OnCloseButtonReleased();
	else
		Super::OnCloseRequested();
}

void UPG2NewProfileAvatarChangePopupWidget::NativeDestruct()
{
	if (UPG2ControllerProfileInfo* Controller = GetPG2GameInstance()->GetControllerProfileInfo())
		Controller->OnAvatarChanged.RemoveAll(this);
	Super::NativeDestruct();
}
