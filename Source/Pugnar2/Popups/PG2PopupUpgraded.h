#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupUpgraded.generated.h"

class UPG2Border;
class UPG2ControlRectangle;
class UTWHUDButton;
class UTWHUDTextBox;

/** A frame with a title and a cross to close it, for popups that fill its `Content`. */
UCLASS()
class UPG2PopupUpgraded : public UPG2Popup
{
	GENERATED_BODY()

public:
	void Init(UTWHUDObject* NewParent);

	/** The frame doesn't close itself. */
	FSimpleMulticastDelegate OnCloseClicked;
	void SetHeaderText(const FString& Text);
	void SetCloseButtonActive(bool bNewActive);
	void LayoutAreas(const FVector2D& NewSize);

	virtual void OnCloseRequested() override { OnCloseClicked.Broadcast(); }

protected:
	UPROPERTY()
	UPG2ControlRectangle* Background;
	UPROPERTY()
	UTWHUDObject* Content;

private:
	/** A wide glow, an edge and a line. */
	UPROPERTY()
	TArray<UPG2Border*> Borders;
	UPROPERTY()
	UPG2ControlRectangle* Header;
	UPROPERTY()
	UTWHUDTextBox* HeaderText;
	UPROPERTY()
	UTWHUDButton* CloseButton;
};
