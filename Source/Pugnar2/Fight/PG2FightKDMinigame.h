#pragma once

#include "Fight/PG2FightMinigame.h"
#include "Fight/PG2FightMinigameParams.h"
#include "PG2FightKDMinigame.generated.h"

class APG2BoxerFight;

/**
 * The referee counts to ten over a boxer who is down. An indicator runs to and fro along a bar; a tap while it is in
 * the middle part is a point, and with enough points in time the boxer gets up.
 */
UCLASS()
class APG2FightKDMinigame : public APG2FightMinigame
{
	GENERATED_BODY()

public:
	/** How the boxer fell. */
	enum EFall : uint8
	{
		OnTheBack,
		FaceDown,
		/** Or on his knees. */
		OnTheSide
	};

	/** One more knockdown of this boxer. */
	void StartMinigame(APG2BoxerFight* Boxer);
	/** Anything but 0: the boxer gets up. */
	UFUNCTION(BlueprintCallable)
	void FinishMinigame(int32 Result);
	/** From 0, the easiest, to 4. */
	UFUNCTION(BlueprintCallable)
	void SetDifficulty(int32 NewDifficulty);
	/** The boxer who is down gets up at once. */
	UFUNCTION(Server, Reliable)
	void ServerInstantWin(APG2BoxerFight* Loser);

	bool CanTap() const;
	/** The tap may have taken a while to get here: seconds. */
	void InputTap(float Delay = 0.0f);

	APG2BoxerFight* GetKnockedDownBoxer() const { return KnockedDownBoxer; }
	bool HasGotUp() const { return bGotUp; }
	/** The last knockdown that the rules allow can't be tapped away. */
	bool CanGetUp() const;

	float GetPoints() const { return Points; }
	int32 GetCurrentStep() const { return FMath::TruncToInt(Points); }
	/** The points that it takes, at least 1. */
	int32 GetCurrentDifficultyLevel() const;
	bool HasAllPoints() const { return GetCurrentStep() >= GetCurrentDifficultyLevel(); }
	/** From 0 to 1 along the bar. */
	float GetIndicatorPosition() const;
	/** The part of the bar, around its middle, in which a tap counts. */
	float GetAreaWidth() const;
	/** Seconds. */
	float GetTimeLeft() const { return FMath::Max(CountTime - Count, 0.0f); }
	static float GetCountTime() { return CountTime; }
	/** In lessons nobody counts, and there is nothing to pause. */
	bool IsCountStopped() const { return bCountStopped; }

	const FFightMinigameKdParams& GetParams() const { return Params; }

	EFall GetFall() const { return Fall; }
	void SetFall(EFall NewFall) { Fall = NewFall; }
	/** The computer makes up its mind once a knockdown. */
	bool HasAIDecided() const { return bAIDecided; }
	void SetAIDecided() { bAIDecided = true; }

protected:
	virtual void Play(float DeltaSeconds) override;

private:
	static constexpr float CountTime = 10.0f;

	UPROPERTY()
	APG2BoxerFight* KnockedDownBoxer;

	FFightMinigameKdParams Params;
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "100"))
	int32 Difficulty = 0;
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "100"))
	float Points = 0.0f;
	/** In lengths of the bar. */
	float IndicatorWay = 0.0f;
	float FreezeLeft = 0.0f;
	float Count = 0.0f;
	int32 CountVoice = 0;
	EFall Fall = OnTheBack;
	UPROPERTY(Replicated)
	bool bGotUp = false;
	bool bCountStopped = false;
	bool bAIDecided = false;

	/** Lengths of the bar a second. */
	float GetIndicatorSpeed() const;
	void ContinueCount(float DeltaSeconds);
	void SayCount(int32 Number) const;
};
