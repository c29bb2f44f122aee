#include "MenuHUD/PG2HUD.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/InterfaceSound.h"
#include "HUD/TWHUDObject.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "Popups/PG2PopupController.h"
#include "UMG/Common/PG2Button.h"

static UPG2MenuManager* FindMenuManager(const APG2HUD& HUD)
{
	const UPG2GameInstance* GameInstance = HUD.GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetMenuManager() : nullptr;
}

void APG2HUD::SetPanelToShow(TSubclassOf<UTWHUDObject> InPanelClass)
{
	if (UPG2MenuManager* MenuManager = FindMenuManager(*this))
		MenuManager->PanelToShow = InPanelClass;
}

void APG2HUD::ChangeMenuState(TSubclassOf<UTWHUDObject> InPanelClass)
{
	if (HUDNavigation)
		HUDNavigation->ShowPanel(HUDNavigation->FindPanel(InPanelClass));
	else
		SetPanelToShow(InPanelClass);
}

void APG2HUD::ChangeTopBarState(bool Visibility)
{
	if (HUDNavigation)
		HUDNavigation->SetTopBarShown(Visibility);
	else
		SetTopBarVisibility(Visibility);
}

void APG2HUD::SetTopBarVisibility(bool Visibility)
{
	if (UPG2MenuManager* MenuManager = FindMenuManager(*this))
		MenuManager->ShowTopBar = Visibility;
}

void APG2HUD::ShowLoadingScreen()
{
	ChangeMenuState(UPG2PanelLoadingScreen::StaticClass());
	ChangeTopBarState(false);
}

void APG2HUD::ShowLoadingProgress(float Progress)
{
	if (UPG2PanelLoadingScreen* Panel = HUDNavigation ? HUDNavigation->FindPanel<UPG2PanelLoadingScreen>() : nullptr)
		Panel->SetProgress(Progress);
}

void APG2HUD::PushOpenWidget(UPG2Button* Button)
{
	if (Button)
		OpenWidgets.AddUnique(Button);
}

void APG2HUD::RemoveOpenWidget(UPG2Button* Button)
{
	OpenWidgets.Remove(Button);
}

bool APG2HUD::HandleBackButton()
{
	if (GetPopupController()->RequestCloseTopPopup())
		return true;
	// Nothing changes behind a popup that must be answered.
	if (GetPopupController()->IsAnyPopupShown())
		return false;
	if (PressOpenWidget() || PressFirst(HUDBackButtons))
		return true;
	if (!HUDNavigation)
		return false;
	const FString Current = HUDNavigation->GetCurrentMenuName();
	UPG2MenuPanel* Panel = Cast<UPG2MenuPanel>(HUDNavigation->GetCurrentPanel());
	if (!Panel || Current == TEXT("mainHub") || Current == TEXT("loading"))
		return false;
	Panel->HandleBack();
	// No button was pressed that would have been heard.
	if (HUDNavigation->GetCurrentPanel() != Panel)
		InterfaceSound::Play(TEXT("CUE_GUI_Back"));
	return true;
}

bool APG2HUD::PressOpenWidget()
{
	OpenWidgets.RemoveAll([](const TWeakObjectPtr<UPG2Button>& Button) { return !Button; });
	for (int32 Index = OpenWidgets.Num() - 1; Index >= 0; --Index)
	{
		UPG2Button* Button = OpenWidgets[Index].Get();
		if (!Button->IsConstructed() || !Button->IsVisible() || !Button->GetIsEnabled())
			continue;
		Button->SimulateClick();
		return true;
	}
	return false;
}

bool APG2HUD::HandleEnterKey()
{
	return !GetPopupController()->IsAnyPopupShown() && PressFirst(TapAnywhereButtons);
}

bool APG2HUD::PressFirst(const TArray<TWeakObjectPtr<UTWHUDObject>>& Buttons)
{
	// No finger has that number.
	constexpr int32 BackFinger = 100;
	const FVector2D Screen = GetScreenSize();
	for (const TWeakObjectPtr<UTWHUDObject>& Button : TArray<TWeakObjectPtr<UTWHUDObject>>(Buttons))
	{
		if (!Button || !Button->IsEnabled() || !Button->AreAncestorsEnabled())
			continue;
		const FVector2D Centre = Button->GetAbsolutePosition() + Button->GetSize() / 2.0f;
		if (Centre.X < 0.0f || Centre.Y < 0.0f || Centre.X > Screen.X || Centre.Y > Screen.Y)
			continue;
		// Whatever lies in front of it has its own way back.
		const UTWHUDObject* Reached = RootObject->FindTouchTarget(Centre);
		if (Reached != Button.Get() && !Button->HasDescendant(Reached))
			continue;
		const FVector2D Place = GetPlaceInWindow().TransformPoint(Centre);
		LetGo();
		HandleTouch(BackFinger, ETouchType::Began, Place);
		HandleTouch(BackFinger, ETouchType::Ended, Place);
		return true;
	}
	return false;
}
