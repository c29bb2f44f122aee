#include "Popups/PG2PopupConditionWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2PopupConditionWidget::Announce(APG2HUD& HUD)
{
	auto* Popup = Make<UPG2PopupConditionWidget>(
		&HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets()->PopupConditionWidgetClass);
	if (!Popup)
		return;
	Popup->PopupState = EPG2PopupState::Queued;
	// It tells the condition as it is by then.
	Popup->bExclusiveInGroup = true;
	Popup->Present();
}

void UPG2PopupConditionWidget::NativeConstruct()
{
	Super::NativeConstruct();
	const auto SetText = [](UPG2TextBlock* Block, const TCHAR* Table, const TCHAR* Key)
	{
		if (Block)
			Block->SetText(FText::FromStringTable(Table, Key));
	};
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	SetText(TitleTextRef, TEXT("CONDITION_POPUP_REFILL"), TEXT("LEVEL UP!"));
	SetText(HeaderTextRef, TEXT("MAIN_MENU"), TEXT("MM COND"));
	if (ProgressTextRef)
		ProgressTextRef->SetString(FString::Printf(TEXT("%d/%d"), Profile.GetCondition(), Profile.GetMaxCondition()));
	if (!ThanksButtonRef)
		return;
	ThanksButtonRef->SetButtonText(GetText(TEXT("STORE"), TEXT("THANKS")));
	OnRelease(ThanksButtonRef, &UPG2PopupConditionWidget::ThanksButtonReleased);
}

void UPG2PopupConditionWidget::ThanksButtonReleased()
{
	Dismiss();
}
