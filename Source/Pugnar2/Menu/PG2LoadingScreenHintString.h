#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2LoadingScreenHintString.generated.h"

class UTWHUDTextBox;

/** The line that helps the player pass the time of loading. */
UCLASS()
class UPG2LoadingScreenHintString : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2LoadingScreenHintString* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2LoadingScreenHintString>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** New players get two certain hints first, and then those for beginners. */
	void ShowHint(bool bBeginnerHints);

private:
	UPROPERTY()
	UTWHUDTextBox* TextBox;

	FText PickHint(bool bBeginnerHints) const;
	/** Now and then there is something to tell in place of a hint; empty otherwise. */
	FString PickTip() const;
};
