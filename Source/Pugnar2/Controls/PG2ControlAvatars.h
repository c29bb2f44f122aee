#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlAvatars.generated.h"

class UPG2ControlPlayerAvatar;
class UPG2PlayerProfile;
class UTWHUDButton;

DECLARE_MULTICAST_DELEGATE_OneParam(FAvatarClicked, UPG2PlayerProfile*);

/** The players at one place, as a small pile. A tap spreads it out; another opens the player that was tapped. */
UCLASS()
class UPG2ControlAvatars : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The pile lies on the first area; spread out, each player has an area of his own. */
	static UPG2ControlAvatars* Create(
		UTWHUDObject* Parent, const FName& LayoutName, const TArray<FName>& SlotLayoutNames)
	{
		return Make<UPG2ControlAvatars>(Parent, LayoutName, SlotLayoutNames);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const TArray<FName>& SlotLayoutNames);

	FAvatarClicked OnPlayerClicked;

	/** Ignored once all areas are taken. */
	void AddPlayer(UPG2PlayerProfile* Profile);
	void Clear();
	void Expand(bool bAnimate);

private:
	UPROPERTY()
	TArray<UTWHUDObject*> Slots;
	UPROPERTY()
	TArray<UPG2ControlPlayerAvatar*> Avatars;
	UPROPERTY()
	TArray<UPG2PlayerProfile*> Players;
	bool bCollapsed = false;

	void OnAvatarClicked(int32 Index);
};
