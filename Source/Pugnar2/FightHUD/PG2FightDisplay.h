#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FightDisplay.generated.h"

class APG2BoxerFight;
class APG2GameStateFight;
class APG2HUD;
class UPG2GameInstance;
class UPG2HUDAssets;

/** Something that is seen while boxers fight. It covers the screen; its children lie on the areas of its layout. */
UCLASS(Abstract)
class UPG2FightDisplay : public UTWHUDObject
{
	GENERATED_BODY()

public:
	void Init(UTWHUDObject* NewParent);
	/** Once, when the layout can be filled. */
	virtual void Build() {}

protected:
	/** For what has no place in the layout, in the units of the design. */
	void AddArea(const TCHAR* Name, const FVector2D& Position, const FVector2D& AreaSize);
	APG2HUD* GetHUD() const;
	UPG2HUDAssets* GetAssets() const;
	UPG2GameInstance* GetGameInstance() const;
	/** Null when nothing is fought. */
	APG2GameStateFight* GetFight() const;
	/** The boxer of this screen; null before he is there. */
	APG2BoxerFight* GetBoxer() const;
};
