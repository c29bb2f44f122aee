#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTutorialText.generated.h"

class UPG2ControlRectangle;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** What the trainer says in the menus: a text in a bubble, his picture beside it, and perhaps a hint to tap. */
UCLASS()
class UPG2ControlTutorialText : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Shows nothing yet. */
	static UPG2ControlTutorialText* Create(UTWHUDObject* Parent) { return Make<UPG2ControlTutorialText>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** Centre and largest size are fractions of the screen. */
	void ShowAt(const FString& Text, const FVector2D& Center, const FVector2D& TextSize);
	/** Keeps the place. */
	void SetText(const FString& NewText);
	const FString& GetText() const;
	void SetTapHintVisible(bool bShow);

	/** Says what the player sees on the map of his career. */
	static UPG2ControlTutorialText* ShowCareerMapHint(UTWHUDObject* Parent);

	/** The hint below the bubble. */
	UPROPERTY()
	UTWHUDButton* TapToSkip;
	/** How far down the trainer may stand, as a fraction of the screen. Below are the buttons that lead back and on. */
	float Ground = 0.88f;

private:
	UPROPERTY()
	UPG2ControlRectangle* TextBackground;
	/** A corner of it sticks out of the bubble. */
	UPROPERTY()
	UPG2ControlRectangle* BubbleTail;
	UPROPERTY()
	UTWHUDImage* Portrait;
	UPROPERTY()
	UTWHUDTextBox* Text;

	void PlaceAroundText();
	void PlacePortrait();
	/** All but the picture. */
	void MoveBubble(const FVector2D& Distance);
};
