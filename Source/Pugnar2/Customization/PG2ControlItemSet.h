#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlItemSet.generated.h"

class UPG2FighterProfile;
class UTWHUDImage;
class UTWHUDTextBox;
struct FCustomizableSet;

/** Things that belong together: which of them the fighter has and wears, and what they bring when he wears them all. */
UCLASS()
class UPG2ControlItemSet : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The height decides on the size of all that is in it. */
	static UPG2ControlItemSet* Create(UTWHUDObject* Parent, const FCustomizableSet& Set, float Height)
	{
		return Make<UPG2ControlItemSet>(Parent, Set, Height);
	}
	void Init(UTWHUDObject* NewParent, const FCustomizableSet& NewSet, float Height);

	/** Behind what they bring. */
	const TCHAR* BonusMark = TEXT("");
	void Refresh(const UPG2FighterProfile& Fighter);
	static bool IsWorn(const FCustomizableSet& Set, const UPG2FighterProfile& Fighter);

private:
	UPROPERTY()
	TArray<UTWHUDImage*> Icons;
	/** On those that the fighter wears. */
	UPROPERTY()
	TArray<UTWHUDImage*> Checks;
	/** Null for things that only look well together. */
	UPROPERTY()
	UTWHUDTextBox* BonusText;

	const FCustomizableSet* Set = nullptr;

	void MakeBonus(float Left);
};
