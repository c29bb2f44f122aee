#pragma once

#include "EventScreens/PG2PopupBoxingNightFrame.h"
#include "PG2PopupBoxingNightGiveUp.generated.h"

/** Giving up a fight of a boxing night costs more than the fight, so the player is asked once more. */
UCLASS()
class UPG2PopupBoxingNightGiveUp : public UPG2PopupBoxingNightFrame
{
	GENERATED_BODY()

public:
	static UPG2PopupBoxingNightGiveUp* Create(UTWHUDObject* Parent, TFunction<void()> OnSurrender)
	{
		return Make<UPG2PopupBoxingNightGiveUp>(Parent, MoveTemp(OnSurrender));
	}
	void Init(UTWHUDObject* NewParent, TFunction<void()> OnSurrender);

	virtual void OnCloseRequested() override { Answer(false); }

private:
	TFunction<void()> Surrender;

	void Answer(bool bYes);
};
