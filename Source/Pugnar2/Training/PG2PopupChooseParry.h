#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupChooseParry.generated.h"

class UPG2ControlButtonRhomboid;
class UTWHUDTextBox;

/** Whoever has learnt to parry is asked whether his fights shall have the controls for it. */
UCLASS()
class UPG2PopupChooseParry : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupChooseParry* Create(UTWHUDObject* Parent) { return Make<UPG2PopupChooseParry>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** He has decided. */
	FSimpleMulticastDelegate OnClosed;

private:
	// clang-format off
	UPROPERTY() UTWHUDTextBox* TextBoxChallenged;
	UPROPERTY() UPG2ControlButtonRhomboid* YesButton;
	UPROPERTY() UPG2ControlButtonRhomboid* NoButton;
	// clang-format on

	void MakePicture(const UTWHUDObject& Frame);
	UTWHUDTextBox* MakeText(const TCHAR* Area, const FString& Text, int32 Font);
	UPG2ControlButtonRhomboid* MakeButton(
		const TCHAR* Area, const TCHAR* Key, const FLinearColor& Color, void (UPG2PopupChooseParry::*OnClicked)());
	void OnYesClicked() { Decide(true); }
	void OnNoClicked() { Decide(false); }
	void Decide(bool bParry);
};
