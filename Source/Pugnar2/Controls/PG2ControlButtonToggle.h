#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlButtonToggle.generated.h"

class UPG2ControlButtonToggle;
class UPG2ControlRhomboid;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

DECLARE_DELEGATE_RetVal_OneParam(bool, FToggleMaySwitch, UPG2ControlButtonToggle*);
DECLARE_MULTICAST_DELEGATE_OneParam(FToggleSwitched, UPG2ControlButtonToggle*);

/** A switch with a knob that slides between two sides, each with a label and perhaps an icon. */
UCLASS()
class UPG2ControlButtonToggle : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Icons are numbers of atlas items; 0 and below for none. */
	static UPG2ControlButtonToggle* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& LeftText,
		const FString& RightText, int32 LeftIconIndex = INDEX_NONE, int32 RightIconIndex = INDEX_NONE)
	{
		return Make<UPG2ControlButtonToggle>(Parent, LayoutName, LeftText, RightText, LeftIconIndex, RightIconIndex);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& LeftText, const FString& RightText,
		int32 LeftIconIndex = INDEX_NONE, int32 RightIconIndex = INDEX_NONE);

	/** Asked before a click switches it; all must agree. */
	TArray<FToggleMaySwitch> MaySwitch;
	FToggleSwitched OnSwitched;
	/** Clicks do nothing. */
	bool bLocked = false;

	/** 0 for the left side, 1 for the right one. */
	int32 GetState() const { return State; }
	/** Tells nobody. */
	void SetState(int32 NewState) { MoveTo(NewState, 0.0f); }
	void Switch(bool bAnimate = true);

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	UPROPERTY()
	UTWHUDButton* TouchArea;
	UPROPERTY()
	UPG2ControlRhomboid* Track;
	UPROPERTY()
	UPG2ControlRhomboid* Knob;
	UPROPERTY()
	UTWHUDTextBox* Labels[2];
	UPROPERTY()
	UTWHUDImage* Icons[2];
	int32 State = 0;

	void OnClicked(UTWHUDButton* Button);
	void MoveTo(int32 NewState, float Duration);
	void PlaceParts();
};
