#pragma once

#include "Training/PG2TutorialBase.h"
#include "PG2FightHints.generated.h"

class APG2BoxerFight;

/** Explains to a new player what just happened to him, in the middle of his career's fights. He hears it only once. */
UCLASS()
class APG2FightHints : public APG2TutorialBase
{
	GENERATED_BODY()

public:
	virtual void Tick(float DeltaSeconds) override;
	virtual bool IsRunning() const override { return Shown != INDEX_NONE; }
	virtual FTutorialView GetView() const override;
	virtual void OnTapToContinue(UTWHUDObject* Sender) override;

	/** The boxer will hear about his knockdown as soon as he stands. */
	bool WillExplainKnockdown(const APG2BoxerFight& Boxer) const;

private:
	int32 Shown = INDEX_NONE;
	float SecondsOnHisFeet = 0.0f;

	bool IsNews(int32 Hint) const;
	bool CanRead(const APG2BoxerFight& Player) const;
	/** INDEX_NONE for nothing. */
	int32 FindHint(const APG2BoxerFight& Player) const;
	void Show(int32 Hint);
};
