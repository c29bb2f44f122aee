#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelDailyTasksNotification.generated.h"

enum class EDailyTaskType : int32;

/** A card slides in for every step that the player makes with a daily task. */
UCLASS()
class UPG2PanelDailyTasksNotification : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Destroy() override;

	void OnTaskProgress(EDailyTaskType Type, int32 Progress, int32 Required);

private:
	/** The first one is seen. */
	UPROPERTY()
	TArray<UTWHUDObject*> NotificationsArray;
	FDelegateHandle ProgressHandle;
	FDelegateHandle DrawnHandle;

	UTWHUDObject* CreateFrame(const FString& Icon, int32 Progress, int32 Required);
	void PlayNext();
	void OnCardGone();
};
