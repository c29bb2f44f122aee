#pragma once

#include "HUD/TWHUDObject.h"
#include "World/TimerManager.h"
#include "PG2PanelDailyTasks.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControlStandardScrollbox;
class UPG2ControllerDailyTasks;
class UPG2PanelDailyTasksElement;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EDailyTaskType : int32;

/** The tasks of the day, over the career's map. The player takes his rewards here, or goes where a task can be done. */
UCLASS()
class UPG2PanelDailyTasks : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelDailyTasks* Create(UTWHUDObject* Parent) { return Make<UPG2PanelDailyTasks>(Parent); }
	void Init(UTWHUDObject* NewParent);
	virtual void Destroy() override;

	FSimpleDelegate OnHidden;
	void Show();
	void Hide();
	bool IsShown() const { return bShown; }

private:
	UPROPERTY()
	TArray<UPG2PanelDailyTasksElement*> DailyTasksElementsArray;
	UPROPERTY()
	UPG2PanelDailyTasksElement* Selected;
	UPROPERTY()
	UPG2ControlStandardScrollbox* List;
	UPROPERTY()
	UTWHUDTextBox* HeaderText;
	UPROPERTY()
	UPG2ControlButtonRhomboid* ActionButton;
	/** In place of the list when there is nothing left to do today. */
	UPROPERTY()
	UTWHUDObject* EndView;
	UPROPERTY()
	UTWHUDImage* RewardGlow;
	UPROPERTY()
	UTWHUDImage* EndIcon;
	UPROPERTY()
	TArray<UTWHUDImage*> Laurels;
	UPROPERTY()
	UTWHUDTextBox* EndText;
	FTimerHandle UpdateTimerHandle;
	bool bShown = false;

	APG2HUD* GetHUD() const;
	UPG2ControllerDailyTasks& GetTasks() const;
	void MakeFrame();
	void MakeEndView();
	void RefreshTaskList();
	/** To the rows that there are. */
	void FitList();
	void SelectDefaultTask();
	/** The others move up. */
	void Collapse(UPG2PanelDailyTasksElement* Claimed);
	void UpdateTimer();
	void Select(UPG2PanelDailyTasksElement* Row);
	void UpdateActionButton();
	void ActionButtonReleased();
	void GoTo(EDailyTaskType Type);
	/** To a stage where such fights are. */
	void GoToFight(EDailyTaskType Type) const;
	void UpdateEndView();
	FString GetTimerText() const;
};
