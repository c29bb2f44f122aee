#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlItemLevel.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;

/** How far a garment is improved: first five blocks are filled, then three stars. */
UCLASS()
class UPG2ControlItemLevel : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlItemLevel* Create(UTWHUDObject* Parent, const FVector2D& NewSize)
	{
		return Make<UPG2ControlItemLevel>(Parent, NewSize);
	}
	void Init(UTWHUDObject* NewParent, const FVector2D& NewSize);

	/** 0 for what the fighter doesn't have, 8 for what can't get better. */
	void ShowLevel(int32 Marks);
	/** What one hears when a garment has reached this level, from 0 to 7. */
	static void PlaySound(int32 Level);

private:
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Blocks;
	UPROPERTY()
	TArray<UTWHUDImage*> Stars;
};
