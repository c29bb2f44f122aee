#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTutorialHand.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ETutorialGesture : uint8;

/** A hand that shows over and over how a finger moves. Its areas are those of the lesson's panel, made for the right
 * hand. */
UCLASS()
class UPG2ControlTutorialHand : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlTutorialHand* Create(UTWHUDObject* Parent);

	/** Of a left hand all is seen as in a mirror. */
	void Show(ETutorialGesture Gesture, bool bLeft, bool bHold);
	void Hide() { SetActive(false); }

	virtual void Tick(float DeltaSeconds) override;

	/** Something on the screen by its name; null when it isn't there. */
	static const UTWHUDObject* FindControl(const UTWHUDObject* Root, const FName& Name);
	/** Whether there is a control on which the gesture is made; punches have the screen's halves. */
	static bool HasControl(ETutorialGesture Gesture);

private:
	// clang-format off
	UPROPERTY() UTWHUDImage* Arrow;
	UPROPERTY() UTWHUDImage* JabsDot;
	UPROPERTY() UTWHUDImage* ImageTapResponse;
	UPROPERTY() UTWHUDImage* IconFinger;
	UPROPERTY() UTWHUDImage* ClockIcon;
	UPROPERTY() UPG2ControlRectangle* TextGround;
	UPROPERTY() UTWHUDTextBox* TextBoxInfo;
	// clang-format on

	/** Where the finger goes down, and where it rises. */
	FVector2D From;
	FVector2D To;
	ETutorialGesture ShownGesture{};
	bool bShownLeft = false;
	bool bHolds = false;
	float Clock = 0.0f;

	const UTWHUDObject* FindShownControl() const;
	void FindWay();
	void PlaceArrow();
	void PlaceText();
};
