#include "EventScreens/PG2StarChampionshipBoxerEntryWidget.h"

#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipBoxerEntryWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(SelectButtonRef, &UPG2StarChampionshipBoxerEntryWidget::OnSelectButtonReleased);
}

void UPG2StarChampionshipBoxerEntryWidget::SetBoxer(const FStarChampionshipBoxer& NewBoxer)
{
	Boxer = NewBoxer;
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	WidgetHelpers::SetText(BoxerNameTextBlock, Master.GetBoxerTitle(Boxer));
	bLocked = !Master.IsBoxerOwned(Boxer);
	WidgetHelpers::Show(LockRef, bLocked);
}

bool UPG2StarChampionshipBoxerEntryWidget::IsLockOutdated() const
{
	return bLocked && GetPG2GameInstance()->GetControllerStarChampionshipMaster()->IsBoxerOwned(Boxer);
}

void UPG2StarChampionshipBoxerEntryWidget::SetButtonActive(bool bActive)
{
	WidgetHelpers::Show(ActiveRef, bActive);
}
