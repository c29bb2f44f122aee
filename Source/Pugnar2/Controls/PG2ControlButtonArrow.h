#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2ControlButtonArrow.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;

/** One step of several that are done one after the other: a ribbon that points on to the next. */
UCLASS()
class UPG2ControlButtonArrow : public UTWHUDButton
{
	GENERATED_BODY()

public:
	static UPG2ControlButtonArrow* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText)
	{
		return Make<UPG2ControlButtonArrow>(Parent, LayoutName, CaptionText);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText);

	/** 0 can't be reached yet, 1 is the current step, 2 can be gone back to. Only 2 can be clicked. */
	void SetArrowState(int32 NewState);
	void SetCaption(const FString& Text);
	void SetPieceColor(const FLinearColor& Color);
	void SetCaptionColor(const FLinearColor& Color);

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;

private:
	UPROPERTY()
	UTWHUDImage* Middle;
	UPROPERTY()
	UTWHUDImage* End;
	UPROPERTY()
	UTWHUDImage* Start;
	UPROPERTY()
	UTWHUDTextBox* Caption;
	int32 ArrowState = 0;

	void PlacePieces();
};
