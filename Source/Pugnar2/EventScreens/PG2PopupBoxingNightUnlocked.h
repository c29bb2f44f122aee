#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupBoxingNightUnlocked.generated.h"

/** The career has come far enough for the boxing nights. */
UCLASS()
class UPG2PopupBoxingNightUnlocked : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupBoxingNightUnlocked* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PopupBoxingNightUnlocked>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** It needs the whole screen. */
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnCloseRequested() override { Answer(false); }

private:
	/** The night that is news, counted from 0. */
	int32 TopNight = 0;

	/** Also finds out which night is news. */
	FString ChooseText();
	void Answer(bool bFight);
};
