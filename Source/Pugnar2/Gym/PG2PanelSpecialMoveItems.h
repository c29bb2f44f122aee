#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelSpecialMoveItems.generated.h"

class UPG2ControlSpecialMoveItem;

/** All special moves there are, with those that the fighter knows first. */
UCLASS()
class UPG2PanelSpecialMoveItems : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override { Refresh(); }

	/** The player could make one of them stronger now. */
	bool HasTrainableSpecialMove() const;

private:
	UPROPERTY()
	TArray<UPG2ControlSpecialMoveItem*> Items;
	TArray<FString> MoveUIDs;

	void Refresh();
};
