#pragma once

#include "HUD/TWHUDObject.h"
#include "Object/ScriptInterface.h"
#include "Popups/PG2PopupInterface.h"
#include "PG2PopupController.generated.h"

class UPG2ControlRectangle;
class UPG2ControllerWidgets;
class UPG2Popup;
class UPG2TopBarWidget;

/** Whether it is a widget. */
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2PopupEvent, bool);

/**
 * Keeps the popups of the menus: a stack, of which only the top is seen, and a queue of those that wait. Popups may be
 * opened and closed at any time, also while they are told of such changes.
 */
UCLASS()
class UPG2PopupController : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PopupController* Create(UTWHUDObject* Parent) { return Make<UPG2PopupController>(Parent); }
	void Init(UTWHUDObject* NewParent);

	FSimpleMulticastDelegate OnPopupQueued;
	FPG2PopupEvent OnPopupShown;
	FPG2PopupEvent OnPopupClosed;

	/** A transient one, unless its own state shall stay. */
	void ShowPopup(IPG2PopupInterface* Popup, bool bTransient = true, bool bShowDim = true);
	/** Shows or queues it, as its state says. One that its name or group forbids isn't shown at all. */
	void PresentPopup(IPG2PopupInterface* Popup);
	void ClosePopup(IPG2PopupInterface* Popup);
	void CloseAllPopupsInState(EPG2PopupState State);
	void CloseAllPopups();
	void NotifyNavigateAway();
	/** Before the menu changes: only what must be answered stays. True when anything was closed. */
	bool LeaveMenu();
	/** Widgets outlive their level. */
	void LeaveLevel();

	/** The one that has waited longest, if nothing else is shown. */
	void ShowNextQueuedPopup();
	/** For the back key. False when there is nothing that it may close. */
	bool RequestCloseTopPopup();

	/** Of those on the stack. Null for an empty name. */
	IPG2PopupInterface* FindPopupByName(const FString& Name) const;
	bool IsPopupOfClassShown(const UClass* Class) const;
	bool IsAnyPopupShown() const { return !PopupStack.IsEmpty(); }
	bool IsAnyPopupWaiting() const { return !PopupQueue.IsEmpty(); }
	bool IsPopupKnown(const UObject* Popup) const;
	IPG2PopupInterface* GetTopPopup() const
	{
		return PopupStack.IsEmpty() ? nullptr : PopupStack.Last().GetInterface();
	}

private:
	using FPopupRef = TScriptInterface<IPG2PopupInterface>;

	/** The last one is the top. */
	UPROPERTY()
	TArray<TScriptInterface<IPG2PopupInterface>> PopupStack;
	/** The first one came last. */
	UPROPERTY()
	TArray<TScriptInterface<IPG2PopupInterface>> PopupQueue;
	UPROPERTY()
	UPG2ControlRectangle* Dim;
	/** Those that wait stay out of it. */
	bool bClosingMany = false;

	bool IsRefused(const IPG2PopupInterface& Popup) const;
	void CloseWhere(const TFunction<bool(const IPG2PopupInterface&)>& IsMeant);
	void Queue(const FPopupRef& Popup);
	void Show(const FPopupRef& Popup);
	/** False for a pinned one, which stays. */
	bool RemoveFromStack(const FPopupRef& Popup);
	void UpdateDim(const IPG2PopupInterface& Popup);
	void HideDim();
	void HideMenuWidgets(bool bHide);
	void TellTop();

	void TellProfileReplaced();
	void TellProfileChanged();
	/** One may close another. */
	void ForEachPopup(TFunctionRef<void(IPG2PopupInterface&)> Call);

	static void Detach(IPG2PopupInterface& Popup);
	/** Null for a widget. */
	static UPG2Popup* GetHUDPopup(IPG2PopupInterface& Popup);
	UPG2ControllerWidgets* GetWidgets() const;
	UPG2TopBarWidget* GetTopBar() const;
};
