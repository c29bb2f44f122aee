#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTutorialHand.generated.h"

class UPG2ControlRectangle;
class UPG2ControlVirtualStick;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ETutorialGesture : uint8;

/** What a hand shows. */
struct FHandLesson
{
	ETutorialGesture Gesture{};
	/** Of a left hand all is seen as in a mirror. */
	bool bLeft = false;
	/** The finger stays down at the end of its way. */
	bool bHold = false;
	/** The other hand shows the same on its side. */
	bool bPair = false;
	/** In place of the text that explains the punch. */
	const TCHAR* TextKey = nullptr;
	/** Aslant, towards the middle of the screen. */
	bool bInwards = false;
};

/** A hand that shows over and over how a finger moves. Its areas are those of the lesson's panel, made for the right
 * hand. */
UCLASS()
class UPG2ControlTutorialHand : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlTutorialHand* Create(UTWHUDObject* Parent);

	void Show(const FHandLesson& NewLesson);
	void Hide();
	/** On which it lies; null where the whole half of the screen will do. */
	const UTWHUDObject* GetControl() const { return bActive ? FindShownControl() : nullptr; }

	virtual void Tick(float DeltaSeconds) override;

	/** Something on the screen by its name; null when it isn't there. */
	static UTWHUDObject* FindControl(UTWHUDObject* Root, const FName& Name);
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
	FHandLesson Lesson;
	float Clock = 0.0f;
	/** Of several punches that are shown one after the other; null for one alone. */
	const struct FPunchSeries* Series = nullptr;
	int32 SeriesStep = 0;
	/** Whose knob follows the finger. */
	TWeakObjectPtr<UPG2ControlVirtualStick> Stick;

	void Begin(const FHandLesson& NewLesson);
	const TCHAR* FindTextKey() const;
	UTWHUDObject* FindShownControl() const;
	void MoveStick(const FVector2D& Offset);
	void FindWay();
	void PlaceArrow();
	void PlaceText();
};
