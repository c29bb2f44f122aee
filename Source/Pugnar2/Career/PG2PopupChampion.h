#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupChampion.generated.h"

/** Nobody is left to beat: the whole career of the day, or that of the night, is won. It leads to the game modes. */
UCLASS()
class UPG2PopupChampion : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupChampion* Create(UTWHUDObject* Parent) { return Make<UPG2PopupChampion>(Parent); }
	void Init(UTWHUDObject* NewParent);

	FSimpleDelegate OnClosed;

	/** It needs the whole screen. */
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnCloseRequested() override;

private:
	FString GetRecord() const;
};
