#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlScrollboxDots.generated.h"

class UTWHUDButton;
class UTWHUDImage;
class UTWHUDScrollbox;

/** One dot for each page of a scroll box. A tap on a dot leads to its page. */
UCLASS()
class UPG2ControlScrollboxDots : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The box must have its pages already. */
	static UPG2ControlScrollboxDots* Create(UTWHUDObject* Parent, const FName& LayoutName, UTWHUDScrollbox* ScrollBox)
	{
		return Make<UPG2ControlScrollboxDots>(Parent, LayoutName, ScrollBox);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, UTWHUDScrollbox* NewScrollBox);

	virtual void Highlight(int32 Index);

private:
	UPROPERTY()
	UTWHUDScrollbox* ScrollBox;
	UPROPERTY()
	TArray<UTWHUDImage*> Dots;
	int32 Highlighted = INDEX_NONE;
	/** Of the dots that aren't. */
	float OtherScale = 1.0f;

	void OnScrolled(UTWHUDScrollbox* Box, float X, float Y);
};
