#pragma once

#include "HUD/TWHUDObject.h"
#include "TWHUDButton.generated.h"

class UTWHUDButton;

UENUM()
enum EButtonStatus : uint8
{
	BS_Released,
	BS_Pressed,
	/** The finger still rests on it. */
	BS_Hovered
};

DECLARE_MULTICAST_DELEGATE_OneParam(FTWHUDButtonEvent, UTWHUDButton*);
DECLARE_MULTICAST_DELEGATE_TwoParams(FTWHUDButtonHeld, UTWHUDButton*, float);

/** An area that can be pressed. What it looks like is up to its children. */
UCLASS()
class UTWHUDButton : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UTWHUDButton* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UTWHUDButton>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	FTWHUDButtonEvent OnPressed;
	/** The click. */
	FTWHUDButtonEvent OnReleased;
	/** The finger left it, or was taken away. */
	FTWHUDButtonEvent OnCancelled;
	/** Every frame, with the seconds that it lasted. */
	FTWHUDButtonHeld OnHeld;

	/** Shrinks while it is pressed. */
	bool bAnimateOnTouch = true;
	float PressedScale = 0.9f;
	/** Seconds. */
	float AnimationTime = 0.15f;

	// Numbers of sounds in the HUD's assets; 0 and below for none.

	bool bPlayPressSound = false;
	bool bPlayReleaseSounds = true;
	int32 PressSoundIndex = INDEX_NONE;
	int32 ReleaseSoundIndex = INDEX_NONE;
	int32 CancelSoundIndex = INDEX_NONE;

	/** How far it can be touched beyond its edges. */
	void SetTouchMargins(float Left, float Top, float Right, float Bottom);
	EButtonStatus GetStatus() const { return Status; }
	virtual void SetStatus(EButtonStatus NewStatus) { Status = NewStatus; }
	virtual void PlayTouchAnimation(float TargetScale);

	virtual bool ContainsPoint(const FVector2D& Point) const override;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;
	virtual void OnTouchCancelled(const FFocusHandle& Touch) override;
	virtual void OnTouchHeld(const FFocusHandle& Touch) override;

protected:
	/** The finger has let it go. */
	virtual void Click();

private:
	EButtonStatus Status = BS_Released;
	float TouchMarginLeft = 0.0f;
	float TouchMarginTop = 0.0f;
	float TouchMarginRight = 0.0f;
	float TouchMarginBottom = 0.0f;

	void Change(EButtonStatus NewStatus, int32 SoundIndex, const FTWHUDButtonEvent& Event, float TargetScale);
	void PlaySound(int32 SoundIndex) const;
};
