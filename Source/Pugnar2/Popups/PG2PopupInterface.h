#pragma once

#include "CoreMinimal.h"
#include "PG2PopupInterface.generated.h"

UENUM()
enum class EPG2PopupState : int32
{
	/** Closing only hides it: it stays on the stack. */
	Pinned,
	Standard,
	/** Makes way for pinned ones. */
	Transient,
	/** Waits for its turn. */
	Queued
};

UINTERFACE()
class UPG2PopupInterface : public UInterface
{
	GENERATED_BODY()
};

/** What the popup controller knows of a popup, whether that is a HUD object or a widget. */
class IPG2PopupInterface
{
	GENERATED_BODY()

public:
	/** The back key may ask it to close. */
	bool bClosableByBack = false;
	EPG2PopupState PopupState = EPG2PopupState::Pinned;
	/** Popups of the same name aren't shown together. Empty for none. */
	FString PopupName;
	FString PopupGroup;
	/** Darkens what is behind it. */
	bool bShowDim = false;
	/** Stays a child of the controller when it is closed. */
	bool bKeepAttachedOnClose = false;
	/** Keeps others of its group away. */
	bool bExclusiveInGroup = false;
	/** Menus made of widgets would cover it, so that they go while it is seen. */
	bool bHidesMenuWidgets = false;
	/** Waits for its answer, wherever the player is led meanwhile. */
	bool bMustBeAnswered = false;
	/** Doesn't wait any longer once the player leaves the menu that wanted to show it. */
	bool bBelongsToMenu = false;

	virtual UObject* GetPopupObject() { return nullptr; }
	virtual bool IsWidgetPopup() const { return false; }
	/** The popup shall close in its own way, as if the player had pressed its button. */
	virtual void OnCloseRequested() {}
	virtual void SetPopupActive(bool bActive) {}
	/** The menu is about to change, and all popups will be closed. */
	virtual void OnNavigateAway() {}
	/** The player's profile is that of another device now, while the popup is open or waits. */
	virtual void OnProfileReplaced() {}
	/** The player has got, spent or done something, here or elsewhere, while the popup is open or waits. */
	virtual void OnProfileChanged() {}
	/** It is gone, whoever closed it, or was never let in. */
	virtual void OnPopupClosed() {}

protected:
	/** What most popups are like. Each class is a group of its own. */
	void InitPopupSettings(const UObject& Popup)
	{
		PopupGroup = Popup.GetClass()->GetName();
		bClosableByBack = bShowDim = true;
		PopupState = EPG2PopupState::Standard;
	}
};
