#pragma once

#include "Training/PG2TutorialBase.h"
#include "PG2TutorialTrainingMinigames.generated.h"

class APG2MinigameHeavybag;
class APG2MinigameJumpingRope;
class APG2MinigameSpeedbag;
class APG2MinigameTraining;
enum class EMinigameInput : uint8;

/**
 * Teaches a minigame when the player comes to it for the first time. The minigame asks for one thing after the other
 * and waits for each; its clock runs when the lesson is over.
 */
UCLASS(Abstract)
class APG2TutorialTrainingMinigames : public APG2TutorialBase
{
	GENERATED_BODY()

public:
	/** Before its start. Nothing happens when the player has learnt it already. */
	static void TeachIfNew(APG2MinigameTraining& Minigame);

	virtual bool IsRunning() const override { return StepIndex < GetSteps().Num(); }
	virtual FTutorialView GetView() const override;
	virtual void OnTapToContinue(UTWHUDObject* Sender) override;

protected:
	struct FStep
	{
		const TCHAR* TextKey;
		/** Without one there is something to read. */
		ETutorialGesture Gesture = ETutorialGesture::None;
		bool bLeft = false;
		bool bBothHands = false;
		/** The minigame's own word for it. */
		uint8 Asked = 0;
		/** In place of the other text where the finger has to move inwards as well. */
		const TCHAR* InwardsKey = nullptr;
	};

	virtual const TArray<FStep>& GetSteps() const = 0;
	virtual void Connect(APG2MinigameTraining& NewMinigame) = 0;
	/** The minigame shall ask for this next, and again after a mistake. */
	virtual void Ask(const FStep& Step) {}

	/** The halves that are darker. */
	virtual void Dim(FTutorialView& View) const;
	const FStep& GetStep() const { return GetSteps()[StepIndex]; }
	int32 GetStepIndex() const { return StepIndex; }
	bool IsReading() const { return GetStep().Gesture == ETutorialGesture::None; }
	void NextStep();
	void AskAgain();
	/** For minigames that grade each answer. */
	void OnActionGraded(EMinigameInput Grade);

private:
	UPROPERTY()
	APG2MinigameTraining* Minigame;
	int32 StepIndex = 0;

	void BeginStep();
	void FinishLesson();
};

UCLASS()
class APG2TutorialHeavyBag : public APG2TutorialTrainingMinigames
{
	GENERATED_BODY()

public:
	virtual FTutorialView GetView() const override;

protected:
	virtual const TArray<FStep>& GetSteps() const override;
	virtual void Connect(APG2MinigameTraining& NewMinigame) override;
	virtual void Ask(const FStep& Step) override;

private:
	UPROPERTY()
	APG2MinigameHeavybag* MinigameHeavyBag;
};

UCLASS()
class APG2TutorialJumpingRope : public APG2TutorialTrainingMinigames
{
	GENERATED_BODY()

protected:
	virtual const TArray<FStep>& GetSteps() const override;
	virtual void Connect(APG2MinigameTraining& NewMinigame) override;
	virtual void Ask(const FStep& Step) override;

private:
	UPROPERTY()
	APG2MinigameJumpingRope* MinigameJumpingRope;
};

UCLASS()
class APG2TutorialSpeedBag : public APG2TutorialTrainingMinigames
{
	GENERATED_BODY()

public:
	virtual void Tick(float DeltaSeconds) override;

protected:
	virtual void Dim(FTutorialView& View) const override;
	virtual const TArray<FStep>& GetSteps() const override;
	virtual void Connect(APG2MinigameTraining& NewMinigame) override;
	virtual void Ask(const FStep& Step) override;

private:
	UPROPERTY()
	APG2MinigameSpeedbag* MinigameSpeedBag;
	/** The bad one has been there. */
	bool bSawBadTile = false;
};
