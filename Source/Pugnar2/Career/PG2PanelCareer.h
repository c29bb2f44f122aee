#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelCareer.generated.h"

class UPG2CareerMenuStageWidget;

/** The fights of one stage: the screen between the career's map and the fight. A widget shows them. */
UCLASS()
class UPG2PanelCareer : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	/** Back to the map. */
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UTWHUDImage* Background;
	UPROPERTY()
	UPG2CareerMenuStageWidget* StageWidget;

	/** The town that was shown last. */
	int32 Chapter = INDEX_NONE;
	int32 Stage = INDEX_NONE;

	/** False when no town is chosen. */
	bool FindTown();
	void RemoveWidget();
};
