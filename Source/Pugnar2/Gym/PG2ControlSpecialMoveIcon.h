#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlSpecialMoveIcon.generated.h"

class UPG2FighterProfile;
class UTWHUDImage;

/** A special move's picture with a mark for each of its three levels. */
UCLASS()
class UPG2ControlSpecialMoveIcon : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static constexpr int32 MarkCount = 3;

	static UPG2ControlSpecialMoveIcon* Create(UTWHUDObject* Parent) { return Make<UPG2ControlSpecialMoveIcon>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** What the fighter has chosen; an empty place when there is nothing. */
	void ShowMoveOf(const UPG2FighterProfile* Fighter);
	void SetPicture(int32 ImageId);
	/** At the highest one all of it shines, unless the move is locked. */
	void SetLevel(int32 Level, bool bLocked);

	/** The picture of a special move or a perk; that of the first move for anything else. */
	static int32 GetItemImage(const FString& ItemId);

	/** Its parts grow along. */
	virtual void SetSize(const FVector2D& NewSize) override;

private:
	/** The picture. */
	UPROPERTY()
	UTWHUDImage* IconContainer;
	/** What shines behind it. */
	UPROPERTY()
	UTWHUDImage* MoveImage;
	/** Drawn always, and when the level is reached. */
	UPROPERTY()
	TArray<UTWHUDImage*> Frames;
	UPROPERTY()
	TArray<UTWHUDImage*> Filled;

	/** As the design has it, in the size of the whole. */
	void PlacePart(UTWHUDObject* Part, const FName& Area) const;
};
