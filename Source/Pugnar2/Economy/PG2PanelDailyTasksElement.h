#pragma once

#include "Economy/PG2DailyTask.h"
#include "HUD/TWHUDObject.h"
#include "PG2PanelDailyTasksElement.generated.h"

class UPG2Border;
class UPG2ControlRectangle;
class UPG2PanelDailyTasksElement;
class UTWHUDImage;
class UTWHUDTextBox;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnTaskClicked, UPG2PanelDailyTasksElement*);

/** One row of the daily tasks: what to do, what it brings, and how far the player is. */
UCLASS()
class UPG2PanelDailyTasksElement : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelDailyTasksElement* Create(UTWHUDObject* Parent, const FDailyTaskRewardItem& NewTask, bool bOddLine)
	{
		return Make<UPG2PanelDailyTasksElement>(Parent, NewTask, bOddLine);
	}
	void Init(UTWHUDObject* NewParent, const FDailyTaskRewardItem& NewTask, bool bOddLine);

	FPG2OnTaskClicked OnClicked;
	const FDailyTaskRewardItem& GetTask() const { return Task; }
	void SetMarked(bool bMarked);
	/** Every other line is a little brighter. */
	void MoveTo(float Top, bool bOddLine, float Seconds);

private:
	UPROPERTY()
	UPG2ControlRectangle* Stripe;
	UPROPERTY()
	UTWHUDImage* Glow;
	UPROPERTY()
	UTWHUDImage* TypeIcon;
	UPROPERTY()
	UTWHUDTextBox* TitleText;
	UPROPERTY()
	UTWHUDTextBox* DescriptionText;
	UPROPERTY()
	UTWHUDTextBox* StatusText;
	UPROPERTY()
	UPG2Border* Border;
	FDailyTaskRewardItem Task;

	void MakeRewards();
	void ShowProgress();
};
