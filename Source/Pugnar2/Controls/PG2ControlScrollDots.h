#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlScrollDots.generated.h"

class UTWHUDImage;

/** A row of dots, one of them lit. Whoever has the pages moves it. */
UCLASS()
class UPG2ControlScrollDots : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlScrollDots* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 Count)
	{
		return Make<UPG2ControlScrollDots>(Parent, LayoutName, Count);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 Count);

	void SelectFirst() { Select(0); }
	void Select(int32 Index);
	/** The player has tapped the dot of that page. */
	TMulticastDelegate<void(int32)> OnDotTapped;

private:
	UPROPERTY()
	TArray<UTWHUDImage*> Dots;
};
