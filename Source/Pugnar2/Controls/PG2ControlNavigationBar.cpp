#include "Controls/PG2ControlNavigationBar.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"

void UPG2ControlNavigationBar::Init(UTWHUDObject* NewParent, const TArray<FString>& Captions)
{
	Super::Init(NewParent);
	TArray<FString> Shown = Captions;
	Shown.Remove(FString());
	const int32 Places = Shown.Num() == 3 ? 3 : 4;
	for (int32 Index = 0; Index < Shown.Num(); ++Index)
		AddTab(Shown[Index], *FString::Printf(TEXT("area_btn_menu%d_%d"), Places, Index + 1));
	UpdateTabs();
}

void UPG2ControlNavigationBar::AddTab(const FString& Caption, const FName& AreaName)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, AreaName, Caption);
	Button->Name = *Caption;
	Button->OnReleased.AddUObject(this, &UPG2ControlNavigationBar::OnTabClicked);
	Buttons.Add(Button);

	UTWHUDImage* Notification =
		UTWHUDImage::Create(Button, NAME_None, ControlAssets::FindImage(TEXT("IT_icon_notification_submenu")));
	Notification->SetActive(false);
	Notifications.Add(Notification);
	PlaceNotification(Notifications.Num() - 1);
}

void UPG2ControlNavigationBar::PlaceNotification(int32 Index)
{
	const UPG2ControlButtonRhomboid* Button = Buttons[Index];
	UTWHUDImage* Notification = Notifications[Index];
	const FVector2D TextSize = Button->Caption->GetTextSize();
	Notification->SetPosition(
		(Button->GetSize() + FVector2D(TextSize.X, -Notification->GetSize().Y)) * 0.5f + FVector2D(2.0f, 0.0f));
}

UPG2ControlButtonRhomboid* UPG2ControlNavigationBar::FindButton(const FName& Tab) const
{
	UPG2ControlButtonRhomboid* const* Found =
		Buttons.FindByPredicate([&](const UPG2ControlButtonRhomboid* Button) { return Button->Name == Tab; });
	return Found ? *Found : nullptr;
}

void UPG2ControlNavigationBar::OnTabClicked(UTWHUDButton* Button)
{
	const FName Tab = Button->Name;
	if (Tab == Selected)
		return;
	OnTabChanged.Broadcast(Tab);
	Select(Tab);
}

void UPG2ControlNavigationBar::Select(const FName& Tab)
{
	Selected = FindButton(Tab) ? Tab : NAME_None;
	UpdateTabs();
}

void UPG2ControlNavigationBar::SetTabEnabled(const FName& Tab, bool bEnabled)
{
	if (bEnabled)
		DisabledTabs.Remove(Tab);
	else
		DisabledTabs.Add(Tab);
	UpdateTabs();
}

void UPG2ControlNavigationBar::SetNotification(const FName& Tab, bool bShown)
{
	for (int32 Index = 0; Index < Buttons.Num(); ++Index)
	{
		if (Buttons[Index]->Name == Tab)
			Notifications[Index]->SetActive(bShown);
	}
}

void UPG2ControlNavigationBar::UpdateTabs()
{
	for (UPG2ControlButtonRhomboid* Button : Buttons)
	{
		const bool bSelected = Button->Name == Selected;
		const bool bDisabled = DisabledTabs.Contains(Button->Name);
		Button->bTouchable = !bDisabled;
		Button->SetColor(bDisabled ? PaletteDarkGrey : bSelected ? PaletteWhite : PaletteMidGrey);
		Button->SetCaptionColor(bDisabled || bSelected ? PaletteBlack : PaletteWhite);
	}
}
