#pragma once

#include "Popups/PG2PopupInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2PopupWidget.generated.h"

/**
 * A popup that is a widget. Whoever opens one makes it, tells it what to show and presents it; it goes when it is
 * dismissed, or when the player is led elsewhere. `OnPopupClosed` tells it of either.
 */
UCLASS()
class UPG2PopupWidget : public UPG2UserWidget, public IPG2PopupInterface
{
	GENERATED_BODY()

public:
	/** Null without menus, and for a class that isn't of that type. */
	template <typename T>
	static T* Make(APG2HUD* HUD, UClass* Class = T::StaticClass())
	{
		return Class && Class->IsChildOf(T::StaticClass()) ? static_cast<T*>(MakeOfClass(HUD, Class)) : nullptr;
	}
	void Present();
	void Dismiss();

	virtual UObject* GetPopupObject() override { return this; }
	virtual bool IsWidgetPopup() const override { return true; }
	virtual void SetPopupActive(bool bActive) override;
	virtual void OnPopupClosed() override;

protected:
	virtual void NativeOnInitialized() override;

private:
	static UPG2PopupWidget* MakeOfClass(APG2HUD* HUD, UClass* Class);
};
