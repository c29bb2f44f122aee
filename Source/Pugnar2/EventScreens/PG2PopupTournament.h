#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupTournament.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControllerTournaments;
class UTWHUDImage;
class UTWHUDTextBox;

/** What the popups of the tournaments look like. Their areas come first, then the frame. */
UCLASS(Abstract)
class UPG2PopupTournament : public UPG2Popup
{
	GENERATED_BODY()

protected:
	void MakeFrame(const TCHAR* Area, const FString& Title);
	/** Dark in the middle, and fading to both sides. */
	void MakeShade(const TCHAR* Area);
	/** Turns slowly behind a prize. */
	UTWHUDImage* MakeGlow(const TCHAR* Area);
	UTWHUDTextBox* MakeText(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color);
	UPG2ControlButtonRhomboid* MakeButton(
		const TCHAR* Area, const TCHAR* ButtonName, const FString& Caption, TFunction<void()> OnClicked);

	APG2HUD* GetHUD() const;
	UPG2ControllerTournaments* GetTournaments() const;
	/** Of table "TOURNAMENTS". */
	static FString GetText(const FString& Key);
};
