#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameFriendFights.generated.h"

class UPG2ControlFillBar;
class UPG2ControllerFriends;
class UTWHUDImage;
class UTWHUDTextBox;

/** How many fights against friends there were, and after which ones there are clothes. */
UCLASS()
class UPG2FrameFriendFights : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameFriendFights* Create(UTWHUDObject* Parent) { return Make<UPG2FrameFriendFights>(Parent); }
	void Init(UTWHUDObject* NewParent);

	void Show(const UPG2ControllerFriends& Friends);

private:
	UPROPERTY()
	UTWHUDTextBox* CountText;
	UPROPERTY()
	UPG2ControlFillBar* Bar;
	/** Between the laurels stand those that come next. */
	UPROPERTY()
	UTWHUDImage* NextClothes;
	/** In the order in which they are won. */
	UPROPERTY()
	TArray<UTWHUDImage*> Clothes;
	UPROPERTY()
	TArray<UTWHUDImage*> Marks;
};
