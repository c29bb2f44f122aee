#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlFrame.generated.h"

class UPG2ControlRectangle;
class UTWHUDButton;

/** The dark panel behind rows, tiles and sections. One that can be touched changes its colour while it is pressed. */
UCLASS()
class UPG2ControlFrame : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlFrame* Create(UTWHUDObject* Parent, const FName& LayoutName, bool bCanBePressed = false)
	{
		return Make<UPG2ControlFrame>(Parent, LayoutName, bCanBePressed);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bCanBePressed = false);

	UPROPERTY()
	UPG2ControlRectangle* Background;
	/** Null for a frame that can't be touched. */
	UPROPERTY()
	UTWHUDButton* TouchArea;

	void SetColor(const FLinearColor& Color);
	virtual void SetSize(const FVector2D& NewSize) override;

private:
	void OnPressed(UTWHUDButton* Button);
	void OnReleased(UTWHUDButton* Button);
	void FadeTo(const TCHAR* TweenName, const FLinearColor& Color);
};
