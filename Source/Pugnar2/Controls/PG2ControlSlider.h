#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlSlider.generated.h"

class UPG2ControlRhomboid;
class UPG2ControlSlider;
class UTWHUDImage;

DECLARE_MULTICAST_DELEGATE_OneParam(FSliderEvent, UPG2ControlSlider*);
DECLARE_MULTICAST_DELEGATE_ThreeParams(FSliderMoved, UPG2ControlSlider*, float, float);

/** What a slider is made of and which values it has. */
struct FSliderSetup
{
	/** Behind the thumb. With none there is a plain bar. */
	int32 BackgroundImageIndex = INDEX_NONE;
	int32 ThumbImageIndex = INDEX_NONE;
	FVector2D Minimum;
	FVector2D Maximum{1.0f, 1.0f};
	FVector2D InitialValue;
};

/**
 * A thumb that is moved to choose a value: to the right, unless `SetAxisModes` says otherwise, downwards, or anywhere
 * on a round pad. The value always has two parts; one that can't be moved keeps its number.
 */
UCLASS()
class UPG2ControlSlider : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlSlider* Create(UTWHUDObject* Parent, const FName& LayoutName, const FSliderSetup& Setup)
	{
		return Make<UPG2ControlSlider>(Parent, LayoutName, Setup);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FSliderSetup& Setup);

	/** Only for what the player does. */
	FSliderMoved OnValueChanged;
	FSliderEvent OnPressed;
	FSliderEvent OnReleased;
	/** The finger was taken away. */
	FSliderEvent OnTouchLeft;

	virtual void SetRange(const FVector2D& NewMinimum, const FVector2D& NewMaximum, const FVector2D& NewValue);
	virtual void SetValue(const FVector2D& NewValue);
	virtual void SetValueX(float X) { SetValue({X, Value.Y}); }
	const FVector2D& GetValue() const { return Value; }
	/** Before the last change, or, while the player holds the thumb, before he took it. */
	virtual FVector2D GetPreviousValue() const { return PreviousValue; }
	/** Of the thumb's middle, from 0 to 1. */
	virtual FVector2D GetNormalizedPosition() const;
	/** A part of -1 stays as it is. */
	virtual void SetNormalizedPosition(float X, float Y);
	virtual void SetAxisModes(bool bNewFixX, bool bNewFixY, bool bNewCircular = false);

	/** Numbers of sounds in the HUD's assets; 0 and below for none. */
	int32 PressSoundIndex = INDEX_NONE;
	int32 ReleaseSoundIndex = INDEX_NONE;

	UPROPERTY()
	UTWHUDImage* Background;
	UPROPERTY()
	UTWHUDImage* Thumb;

	virtual void SetSize(const FVector2D& NewSize) override;
	/** The thumb can be larger than the slider, and stand over its ends. */
	virtual bool ContainsPoint(const FVector2D& Point) const override;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
	virtual void OnTouchMoved(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;
	virtual void OnTouchCancelled(const FFocusHandle& Touch) override;

private:
	/** The plain bar; null with a background. */
	UPROPERTY()
	UPG2ControlRhomboid* Track;
	FVector2D Minimum;
	FVector2D Maximum{1.0f, 1.0f};
	FVector2D Value;
	FVector2D PreviousValue;
	/** From the thumb's middle to where the finger took it. */
	FVector2D GrabOffset;
	bool bFixX = false;
	bool bFixY = true;
	bool bCircular = false;

	void PlaceParts();
	void PlaceThumb();
	/** Inside the ellipse that the thumb of a round pad can't leave. */
	FVector2D KeepInCircle(const FVector2D& Place) const;
	void AnimateThumbScale(float TargetScale);
	void PlaySound(int32 SoundIndex);
};
