#include "Popups/PG2PopupController.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2Popup.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/PayingTap.h"

namespace
{
const TCHAR* const DimReason = TEXT("popup_controller");

template <typename Condition>
IPG2PopupInterface* FindPopup(const TArray<TScriptInterface<IPG2PopupInterface>>& Popups, const Condition& IsMeant)
{
	const auto* Found = Popups.FindByPredicate([&](const auto& Popup) { return IsMeant(*Popup); });
	return Found ? Found->GetInterface() : nullptr;
}
}

void UPG2PopupController::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	Owner->SetPopupLayer(this);
	Dim = UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.7f));
	Dim->SetSize(Owner->GetScreenSize());
	HideDim();
	UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	if (!GameInstance)
		return;
	GameInstance->OnPlayerProfileReplaced.AddUObject(this, &UPG2PopupController::TellProfileReplaced);
	if (UPG2ProfilesManager* Profiles = GameInstance->GetProfilesManager())
		Profiles->OnProfileChanged.AddUObject(this, &UPG2PopupController::TellProfileChanged);
}

UPG2Popup* UPG2PopupController::GetHUDPopup(IPG2PopupInterface& Popup)
{
	return Popup.IsWidgetPopup() ? nullptr : static_cast<UPG2Popup*>(Popup.GetPopupObject());
}

UPG2ControllerWidgets* UPG2PopupController::GetWidgets() const
{
	UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetControllerWidgets() : nullptr;
}

UPG2TopBarWidget* UPG2PopupController::GetTopBar() const
{
	const APG2HUD* HUD = Cast<APG2HUD>(Owner);
	return HUD && HUD->GetNavigation() ? HUD->GetNavigation()->TopBar : nullptr;
}

void UPG2PopupController::ShowPopup(IPG2PopupInterface* Popup, bool bTransient, bool bShowDim)
{
	if (!Popup)
		return;
	Popup->bShowDim = bShowDim;
	if (bTransient)
		Popup->PopupState = EPG2PopupState::Transient;
	PresentPopup(Popup);
}

void UPG2PopupController::PresentPopup(IPG2PopupInterface* Popup)
{
	if (!Popup || bDisabled)
		return;
	const FPopupRef Ref(Popup->GetPopupObject());
	if (IsRefused(*Popup))
	{
		Popup->SetPopupActive(false);
		if (!Popup->bKeepAttachedOnClose)
			Detach(*Popup);
		return Popup->OnPopupClosed();
	}
	if (Popup->PopupState == EPG2PopupState::Queued)
		Queue(Ref);
	else if (GetTopPopup() != Popup)
		Show(Ref);
}

bool UPG2PopupController::IsRefused(const IPG2PopupInterface& Popup) const
{
	const IPG2PopupInterface* Namesake = FindPopupByName(Popup.PopupName);
	if (Namesake && Namesake != &Popup)
		return true;
	if (Popup.PopupGroup.IsEmpty())
		return false;

	const auto IsRival = [&Popup](const IPG2PopupInterface& Other) { return Other.PopupGroup == Popup.PopupGroup; };
	const IPG2PopupInterface* Shown = FindPopup(PopupStack, IsRival);
	if (Shown && Shown != &Popup && Shown->bExclusiveInGroup)
		return true;
	const IPG2PopupInterface* Waiting = FindPopup(PopupQueue, IsRival);
	return Waiting && Waiting != &Popup && Waiting->bExclusiveInGroup;
}

void UPG2PopupController::Queue(const FPopupRef& Popup)
{
	if (UPG2Popup* HUDPopup = GetHUDPopup(*Popup))
		HUDPopup->SetParent(this);
	Popup->SetPopupActive(false);
	PopupQueue.Insert(Popup, 0);
	OnPopupQueued.Broadcast();
}

void UPG2PopupController::Show(const FPopupRef& Popup)
{
	if (Popup->PopupState == EPG2PopupState::Pinned)
		CloseAllPopupsInState(EPG2PopupState::Transient);
	UPG2Popup* HUDPopup = GetHUDPopup(*Popup);
	if (HUDPopup)
	{
		ATWHUD::LoadResourcesInTree(HUDPopup, true);
		HUDPopup->SetParent(this);
	}

	SetActive(true);
	for (const FPopupRef& Waiting : PopupQueue)
		Waiting->SetPopupActive(false);
	PopupStack.Remove(Popup);
	if (IPG2PopupInterface* Covered = GetTopPopup())
		Covered->SetPopupActive(false);
	PopupStack.Add(Popup);
	InterfaceSound::Play(TEXT("CUE_GUI_SubMenuReveal_type_A"));
	UpdateDim(*Popup);
	Popup->SetPopupActive(true);
	BringToFront();
	if (HUDPopup)
		HUDPopup->OnShow();
	OnPopupShown.Broadcast(Popup->IsWidgetPopup());
	// What is under the finger now isn't what he has tapped.
	FPayingTap::NoteView();
}

void UPG2PopupController::ClosePopup(IPG2PopupInterface* Popup)
{
	if (!Popup)
		return;
	// The stack may hold the last reference.
	const FPopupRef Closed(Popup->GetPopupObject());
	UPG2Popup* HUDPopup = GetHUDPopup(*Popup);
	if (HUDPopup)
		Owner->TweenManager->RemoveTweensOf(HUDPopup);
	if (PopupStack.IsEmpty())
		return;

	PopupQueue.Remove(Closed);
	Popup->SetPopupActive(false);
	if (!RemoveFromStack(Closed))
		return HideMenuWidgets(false);
	FPayingTap::NoteView();
	Popup->OnPopupClosed();
	OnPopupClosed.Broadcast(Popup->IsWidgetPopup());
	if (PopupStack.IsEmpty())
		HideDim();
	// A listener may have shown it again.
	if (!Popup->bKeepAttachedOnClose && !PopupStack.Contains(Closed))
		Detach(*Popup);
	TellTop();
}

bool UPG2PopupController::RemoveFromStack(const FPopupRef& Popup)
{
	const int32 Index = PopupStack.Find(Popup);
	if (Index == INDEX_NONE)
		return true;
	if (Popup->PopupState == EPG2PopupState::Pinned)
		return false;

	const bool bWasTop = Index == PopupStack.Num() - 1;
	PopupStack.RemoveAt(Index);
	if (bWasTop && !bClosingMany)
		InterfaceSound::Play(TEXT("CUE_GUI_SubMenuHide"));
	if (UPG2Popup* HUDPopup = GetHUDPopup(*Popup))
		HUDPopup->OnHide();
	if (!bWasTop || PopupStack.IsEmpty())
		return true;
	const FPopupRef Revealed = PopupStack.Last();
	UpdateDim(*Revealed);
	Revealed->SetPopupActive(true);
	TellTop();
	return true;
}

void UPG2PopupController::TellTop()
{
	IPG2PopupInterface* Top = GetTopPopup();
	if (UPG2Popup* HUDPopup = Top ? GetHUDPopup(*Top) : nullptr)
		HUDPopup->OnShow();
}

void UPG2PopupController::Detach(IPG2PopupInterface& Popup)
{
	if (UPG2Popup* HUDPopup = GetHUDPopup(Popup))
		HUDPopup->SetParent(nullptr);
}

void UPG2PopupController::CloseWhere(const TFunction<bool(const IPG2PopupInterface&)>& IsMeant)
{
	const bool bBefore = std::exchange(bClosingMany, true);
	for (int32 Index = 0; Index < PopupStack.Num();)
	{
		const FPopupRef Popup = PopupStack[Index];
		if (IsMeant(*Popup))
			ClosePopup(Popup.GetInterface());
		Index += PopupStack.IsValidIndex(Index) && PopupStack[Index] == Popup;
	}
	bClosingMany = bBefore;
}

void UPG2PopupController::CloseAllPopupsInState(EPG2PopupState State)
{
	CloseWhere([State](const IPG2PopupInterface& Popup) { return Popup.PopupState == State; });
}

void UPG2PopupController::CloseAllPopups()
{
	CloseWhere([](const IPG2PopupInterface&) { return true; });
}

bool UPG2PopupController::LeaveMenu()
{
	const int32 Before = PopupStack.Num();
	NotifyNavigateAway();
	CloseWhere([](const IPG2PopupInterface& Popup) { return !Popup.bMustBeAnswered; });
	for (const FPopupRef& Popup : TArray<FPopupRef>(PopupQueue))
	{
		if (!Popup->bBelongsToMenu)
			continue;
		PopupQueue.Remove(Popup);
		Detach(*Popup);
		Popup->OnPopupClosed();
	}
	// Whatever else had locked it, such as a lesson, belongs to the menu that the player leaves.
	if (UPG2TopBarWidget* TopBar = GetTopBar())
		TopBar->ClearDimRequests();
	if (const IPG2PopupInterface* Top = GetTopPopup())
		UpdateDim(*Top);
	return PopupStack.Num() < Before;
}

void UPG2PopupController::LeaveLevel()
{
	CloseAllPopups();
	for (TArray<FPopupRef>* Left : {&PopupStack, &PopupQueue})
	{
		for (const FPopupRef& Popup : std::exchange(*Left, {}))
			Popup->OnPopupClosed();
	}
}

void UPG2PopupController::NotifyNavigateAway()
{
	for (const FPopupRef& Popup : TArray<FPopupRef>(PopupStack))
		Popup->OnNavigateAway();
}

void UPG2PopupController::ForEachPopup(TFunctionRef<void(IPG2PopupInterface&)> Call)
{
	TArray<FPopupRef> Popups = PopupStack;
	Popups.Append(PopupQueue);
	for (const FPopupRef& Popup : Popups)
	{
		if (IsPopupKnown(Popup.GetObject()))
			Call(*Popup.GetInterface());
	}
}

void UPG2PopupController::TellProfileReplaced()
{
	ForEachPopup([](IPG2PopupInterface& Popup) { Popup.OnProfileReplaced(); });
}

void UPG2PopupController::TellProfileChanged()
{
	ForEachPopup([](IPG2PopupInterface& Popup) { Popup.OnProfileChanged(); });
}

void UPG2PopupController::ShowNextQueuedPopup()
{
	if (PopupQueue.IsEmpty() || !PopupStack.IsEmpty() || bClosingMany)
		return;
	const FPopupRef Next = PopupQueue.Last();
	Next->PopupState = EPG2PopupState::Transient;
	PresentPopup(Next.GetInterface());
}

bool UPG2PopupController::RequestCloseTopPopup()
{
	IPG2PopupInterface* Top = GetTopPopup();
	if (!Top || !Top->bClosableByBack)
		return false;
	Top->OnCloseRequested();
	return true;
}

IPG2PopupInterface* UPG2PopupController::FindPopupByName(const FString& Name) const
{
	if (Name.IsEmpty())
		return nullptr;
	return FindPopup(PopupStack, [&Name](const IPG2PopupInterface& Popup) { return Popup.PopupName == Name; });
}

bool UPG2PopupController::IsPopupOfClassShown(const UClass* Class) const
{
	const auto IsOfClass = [Class](const IPG2PopupInterface& Popup) { return Popup.PopupGroup == Class->GetName(); };
	return Class && FindPopup(PopupStack, IsOfClass);
}

bool UPG2PopupController::IsPopupKnown(const UObject* Popup) const
{
	const auto IsIt = [Popup](const FPopupRef& Known) { return Known.GetObject() == Popup; };
	return PopupStack.ContainsByPredicate(IsIt) || PopupQueue.ContainsByPredicate(IsIt);
}

void UPG2PopupController::UpdateDim(const IPG2PopupInterface& Popup)
{
	const bool bWidget = Popup.IsWidgetPopup();
	Dim->SetActive(!bWidget && Popup.bShowDim);
	Dim->bTouchable = !bWidget;
	// A finger may still hold a button behind it, or drag a map.
	if (Popup.bShowDim)
		Owner->LetGo();
	HideMenuWidgets(Popup.bHidesMenuWidgets);
	if (UPG2ControllerWidgets* Widgets = GetWidgets())
		Widgets->SetPopupDimVisible(bWidget && Popup.bShowDim);
	if (UPG2TopBarWidget* TopBar = GetTopBar())
		TopBar->SetDimRequest(Popup.bShowDim, DimReason);
}

void UPG2PopupController::HideMenuWidgets(bool bHide)
{
	UPG2ControllerWidgets* Widgets = GetWidgets();
	if (Widgets && bHide)
		Widgets->ShowPopupBlocker(true);
	else if (Widgets)
		Widgets->HidePopupBlocker(true);
}

void UPG2PopupController::HideDim()
{
	HideMenuWidgets(false);
	Dim->SetActive(false);
	Dim->bTouchable = false;
	if (UPG2ControllerWidgets* Widgets = GetWidgets())
		Widgets->SetPopupDimVisible(false);
	if (UPG2TopBarWidget* TopBar = GetTopBar())
		TopBar->SetDimRequest(false, DimReason);
}
