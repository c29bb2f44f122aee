#pragma once

#include "Popups/PG2PopupInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2PopupWidget.generated.h"

class UPG2ControlRectangle;

/** A popup that is a widget. */
UCLASS()
class UPG2PopupWidget : public UPG2UserWidget, public IPG2PopupInterface
{
	GENERATED_BODY()

public:
	virtual UObject* GetPopupObject() override { return this; }
	virtual bool IsWidgetPopup() const override { return true; }
	virtual void SetPopupActive(bool bActive) override;

	/** Darkens the HUD objects behind the popup. */
	virtual void ShowBackgroundRectangle();
	virtual void HideBackgroundRectangle();

protected:
	virtual void NativeOnInitialized() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	UPROPERTY()
	UPG2ControlRectangle* BackgroundRectangle;
};
