#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupInvitation.generated.h"

class UPG2ControlFrameHeader;

/** What becomes of a fight between friends: somebody is ready, has declined, or can't be reached. */
UCLASS()
class UPG2PopupInvitation : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	static UPG2PopupInvitation* Create(UTWHUDObject* Parent) { return Make<UPG2PopupInvitation>(Parent); }
	void Init(UTWHUDObject* NewParent);

	// Each runs once, and every button closes the popup.

	FSimpleDelegate OnFirstButton;
	FSimpleDelegate OnMiddleButton;
	FSimpleDelegate OnThirdButton;

	/** One in the middle, two, or all three. Captions that are left out have their usual text. */
	void SetButtons(int32 Count, const FString& FirstCaption = FString(), const FString& MiddleCaption = FString(),
		const FString& ThirdCaption = FString());
	/** Two buttons, and no comes first. */
	void AskNoOrYes();
	/** The description moves along below it. */
	void SetIcon(const TCHAR* AtlasItem);
	void SetTexts(const FString& HeaderText, const FString& Description);
	/** A cross over the icon: it won't happen. */
	void SetSecondIconVisible(bool bVisible);
	/** As if the player had pressed the button that does the least. */
	virtual void OnCloseRequested() override;

private:
	// clang-format off
	UPROPERTY() UTWHUDTextBox* DescriptionText;
	UPROPERTY() UPG2ControlFrameHeader* Header;
	UPROPERTY() UTWHUDImage* Icon;
	UPROPERTY() UTWHUDImage* SecondIcon;
	UPROPERTY() UPG2ControlButtonRhomboid* FirstButton;
	UPROPERTY() UPG2ControlButtonRhomboid* MiddleButton;
	UPROPERTY() UPG2ControlButtonRhomboid* ThirdButton;
	// clang-format on
	bool bFirstAccepts = true;

	void SetFirstAccepts(bool bAccepts);
	void CloseAndRun(FSimpleDelegate& Action);
	void OnMiddleClicked();
};
