#pragma once

#include "UI/Widgets/UserWidget.h"
#include "PG2UserWidget.generated.h"

class APG2HUD;
class UPG2Button;
class UPG2GameInstance;

/** What all widgets of the game derive from. It can darken itself around a few buttons. */
UCLASS()
class UPG2UserWidget : public UUserWidget
{
	GENERATED_BODY()

public:
	/** Null when the level has a HUD of another kind. */
	APG2HUD* GetHUD() const;
	UPG2GameInstance* GetPG2GameInstance() const;
	/** By its name in the HUD's assets. Nothing is heard without the game's own HUD. */
	void PlaySound(const TCHAR* Sound, float Volume = 1.0f) const;

	UFUNCTION(BlueprintImplementableEvent)
	void OnShow();

	/** Divides the widget's colour by the factor and multiplies that of the buttons. */
	void FocusButtons(const TArray<UPG2Button*>& Buttons, float Factor);
	void UnfocusButtons();
	void SetColorScaled(float Factor);

private:
	UPROPERTY()
	TArray<UPG2Button*> FocusedButtons;
	float FocusFactor = 1.0f;

	void ScaleButtons(float Factor);
};
