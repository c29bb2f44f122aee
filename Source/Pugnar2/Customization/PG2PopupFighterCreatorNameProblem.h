#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupFighterCreatorNameProblem.generated.h"

/** Says what is wrong with a name. */
UCLASS()
class UPG2PopupFighterCreatorNameProblem : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	static UPG2PopupFighterCreatorNameProblem* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PopupFighterCreatorNameProblem>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	UPROPERTY()
	UTWHUDTextBox* TextBoxMessage;
	FSimpleMulticastDelegate OnClosed;

	void Close();
	virtual void OnCloseRequested() override { Close(); }
};
