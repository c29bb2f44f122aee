#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelSpecialMoveItems.generated.h"

class UPG2ControlSpecialMoveItem;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;

/** All special moves there are, with those that the fighter knows first. */
UCLASS()
class UPG2PanelSpecialMoveItems : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnProfileChanged() override;
	virtual void OnHide() override { EndLesson(); }

	/** There may be less to train now. */
	FSimpleMulticastDelegate OnTrained;

	/** The player could make one of them stronger now. */
	bool HasTrainableSpecialMove() const;

private:
	UPROPERTY()
	TArray<UPG2ControlSpecialMoveItem*> Items;
	TArray<FString> MoveUIDs;
	UPROPERTY()
	UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY()
	UPG2ControlTutorialText* TutorialText;

	void Refresh();
	/** Those that the fighter knows come first. Gives back how much room they need. */
	float PlaceItems();
	/** Once, as soon as the fighter knows a move. */
	void ShowLesson();
	void EndLesson();
};
