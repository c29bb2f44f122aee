#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlFillBar.generated.h"

class USoundBase;
class UTWHUDImage;

/**
 * A progress bar: what there is, and in a lighter green what will be added. It can fill bit by bit, also over several
 * levels, each of which is one full bar.
 */
UCLASS()
class UPG2ControlFillBar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	// Played while it fills. Null for silence.

	UPROPERTY()
	USoundBase* SoundProgress;
	UPROPERTY()
	USoundBase* SoundLevelUp;
	UPROPERTY()
	USoundBase* SoundFinished;

	/** Either a plain rectangle or slanted. */
	static UPG2ControlFillBar* Create(UTWHUDObject* Parent, const FName& LayoutName, bool bRectangle = false)
	{
		return Make<UPG2ControlFillBar>(Parent, LayoutName, bRectangle);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewRectangle = false);

	/**
	 * Shows how far a level has come, from 0 to 1. Whole numbers on top are levels that were gained on the way to this
	 * one: with a duration the bar fills that often, each time for that long; without, it shows the level before them.
	 * An empty bar has no gain either.
	 */
	void SetFillValue(int32 Level, float Fraction, float Duration = 0.0f);
	/** A full bar. 1 would be the empty one of the next level. */
	static constexpr float Full = 0.9999f;
	/** What will be added, behind the end of the fill. */
	void SetGain(float Fraction, float Duration = 0.0f);
	void ResetFill();
	void SetFillColor(const FLinearColor& Top, const FLinearColor& Bottom);
	/** What is seen where it isn't filled. */
	void SetTrackColor(const FLinearColor& Color);
	/** It glows while the player puts something in. */
	void SetCharging(bool bCharging);

	int32 GetLevel() const { return ShownLevel; }
	bool IsFilling() const { return bFilling; }

	virtual void SetSize(const FVector2D& NewSize) override;

protected:
	/** During the animation as well as after a plain change. */
	virtual void OnLevelChanged(bool bGained) {}

private:
	/** Around the bar while it fills. */
	UPROPERTY()
	UTWHUDImage* Glow;
	UPROPERTY()
	UTWHUDObject* Track;
	UPROPERTY()
	UTWHUDObject* Gain;
	UPROPERTY()
	UTWHUDObject* Fill;
	/** Over the fill; only seen while it is charged. */
	UPROPERTY()
	UTWHUDObject* Charge;
	/** Runs ahead of the fill while it grows. */
	UPROPERTY()
	UTWHUDObject* Shine;

	bool bRectangle = false;
	bool bFilling = false;
	int32 ShownLevel = 0;
	int32 LevelsToGain = 0;
	float ShownFill = 0.0f;
	float TargetFill = 0.0f;
	float ShownGain = 0.0f;
	float RoundDuration = 0.0f;

	UTWHUDObject* MakeLayer(const FLinearColor& Start, const FLinearColor& End, bool bAcross = false);
	void PaintLayer(UTWHUDObject* Layer, const FLinearColor& Top, const FLinearColor& Bottom) const;
	/** From one part of the bar to another. */
	void PlaceLayer(UTWHUDObject* Layer, float From, float To) const;
	void UpdateLayers();
	void ShowLevel(int32 Level, bool bGained);
	void ShowFill(float Fraction);
	void ShowGain(float Fraction);
	void FillNextRound();
	void OnRoundFilled(UObject* Target, FName TweenName);
	void StopFilling();
};
