#pragma once

#include "World/Actor.h"
#include "PG2TutorialBase.generated.h"

class UPG2GameInstance;
class UTWHUDObject;

/** What a hand on the screen does, or an arrow points at. */
enum class ETutorialGesture : uint8
{
	None,
	Jab,
	Hook,
	Uppercut,
	BodyHit,
	// Several punches, one after the other.
	AnyPunch,
	Combination,
	ClinchPunches,
	Block,
	/** The guard leans to that side. */
	Parry,
	Dodge,
	/** Pushes of the dodge stick. */
	StepAside,
	StepBack,
	StepForward,
	Focus,
	SpecialMove,
	Clinch,
	RopeCircle,
	/** What lies on the speed bag's board. */
	Target,
	LeaveTarget,
	LookAtStamina,
	LookAtHealth,
	LookAtKnockdowns
};

/** What there is to see of a lesson at the moment. */
struct FTutorialView
{
	/** Another one for each thing that is taught. */
	int32 Number = INDEX_NONE;
	/** In the player's language. */
	FString Text;
	ETutorialGesture Gesture = ETutorialGesture::None;
	/** Of the text beside the hand; null for the one that every lesson has there. */
	const TCHAR* HandTextKey = nullptr;
	/** With the left hand; otherwise with the right. */
	bool bLeft = false;
	bool bBothHands = false;
	/** The finger stays down at the end of its way. */
	bool bHold = false;
	/** Up or down isn't enough: the finger's way says which hand it is. */
	bool bInwards = false;
	/** It goes on when the player taps. */
	bool bTapToContinue = false;
	/** The player still taps for something else; the first moment doesn't count. */
	bool bInterrupts = false;
	/** The player has done it; a moment later it goes on. */
	bool bDone = false;
	/** The lesson is over. */
	bool bComplete = false;
	bool bCanSkip = false;
	/** Read once; after that the text would be in the way of a fight. */
	bool bFleeting = false;
	/** From now on they count. */
	bool bHighlightBars = false;
	/** Halves of the screen on which fingers are wanted are darker, so that the hand stands out. */
	bool bDimLeft = false;
	bool bDimRight = false;
	/** There is only something to read. */
	bool bDimAll = false;
};

/** Somebody who teaches, in the ring or in the gym. Whoever shows the lesson asks what there is to show. */
UCLASS(Abstract)
class APG2TutorialBase : public AActor
{
	GENERATED_BODY()

public:
	APG2TutorialBase();

	/** That of the level; null where nobody teaches. */
	static APG2TutorialBase* Find(const UObject* Context);

	virtual bool IsRunning() const { return false; }
	virtual FTutorialView GetView() const { return {}; }
	UFUNCTION()
	virtual void OnTapToContinue(UTWHUDObject* Sender) {}
	/** The player doesn't want to learn. */
	virtual void SkipTutorial() {}

protected:
	UPG2GameInstance* GetPG2GameInstance() const;
	/** In the player's language. */
	static FString GetLessonText(const TCHAR* Key);
	/** While the player reads or decides. */
	void SetGamePaused(bool bPaused) const;
};
