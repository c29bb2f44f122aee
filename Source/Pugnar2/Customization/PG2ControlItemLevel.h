#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlItemLevel.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;

/** How far a garment is improved: first five blocks are filled, then three stars. Some have fewer levels. */
UCLASS()
class UPG2ControlItemLevel : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlItemLevel* Create(UTWHUDObject* Parent, const FVector2D& NewSize, int32 LevelCount)
	{
		return Make<UPG2ControlItemLevel>(Parent, NewSize, LevelCount);
	}
	void Init(UTWHUDObject* NewParent, const FVector2D& NewSize, int32 LevelCount);

	/** 0 for what the fighter doesn't have, as many as there are for what can't get better. */
	void ShowLevel(int32 Marks);
	/** What one hears when a garment has reached this level, from 0 to 7. */
	static void PlaySound(int32 Level);

private:
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Blocks;
	UPROPERTY()
	TArray<UTWHUDImage*> Stars;
};
