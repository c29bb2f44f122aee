#include "UMG/Common/PG2PopupWidget.h"

#include "Controls/PG2ControlRectangle.h"
#include "MenuHUD/PG2HUD.h"

void UPG2PopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	InitPopupSettings(*this);
}

void UPG2PopupWidget::SetPopupActive(bool bActive)
{
	SetVisibility(bActive ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
}

void UPG2PopupWidget::ShowBackgroundRectangle()
{
	APG2HUD* HUD = GetHUD();
	if (BackgroundRectangle || !HUD)
		return;
	BackgroundRectangle =
		UPG2ControlRectangle::Create(HUD->RootObject, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.7f));
	BackgroundRectangle->SetSize(HUD->GetScreenSize());
	BackgroundRectangle->bTouchable = true;
}

void UPG2PopupWidget::HideBackgroundRectangle()
{
	if (IsValid(BackgroundRectangle))
		BackgroundRectangle->Destroy();
	BackgroundRectangle = nullptr;
}

void UPG2PopupWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	HideBackgroundRectangle();
	Super::ReleaseSlateResources(bReleaseChildren);
}
