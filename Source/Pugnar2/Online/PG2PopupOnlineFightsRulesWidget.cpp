#include "Online/PG2PopupOnlineFightsRulesWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2OnlineFightsRulesLine.h"
#include "Popups/PG2PopupController.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2PopupOnlineFightsRulesWidget::Open(UPG2GameInstance& Game, UClass* WidgetClass)
{
	APG2HUD* HUD = Game.GetMenuHUD();
	auto* Popup = HUD
		? Game.GetControllerWidgets()->CreateWidget<UPG2PopupOnlineFightsRulesWidget>(WidgetClass, EWA_Popup)
		: nullptr;
	if (Popup)
		HUD->GetPopupController()->PresentPopup(Popup);
}

void UPG2PopupOnlineFightsRulesWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (RulesVerticalBoxRef)
	{
		for (int32 Index = 0; Index < RulesVerticalBoxRef->GetChildrenCount(); ++Index)
			if (auto* Line = Cast<UPG2OnlineFightsRulesLine>(RulesVerticalBoxRef->GetChildAt(Index)))
				AddRulesLineRef(Line);
	}
	const UPG2ControllerOnlineSettings& Settings = *GetPG2GameInstance()->GetControllerOnlineSettings();
	for (int32 Index = 0; Index < RulesLines.Num(); ++Index)
	{
		RulesLines[Index]->Initialize();
		SetText(RulesLines[Index]->TextRef,
			Settings.GetGlossetText(TEXT("ONLINE_FIGHTS_DYNAMIC"), FString::Printf(TEXT("OF_RULES_%d"), Index + 1)));
	}
	SetText(RulesTextRef, GetText(TEXT("ONLINE FIGHTS"), TEXT("ONLINE_FIGHT_RULES")));
	if (CloseButtonRef)
		CloseButtonRef->OnReleased.AddUniqueDynamic(this, &UPG2PopupOnlineFightsRulesWidget::CloseButtonReleased);
}

void UPG2PopupOnlineFightsRulesWidget::CloseButtonReleased()
{
	GetHUD()->GetPopupController()->ClosePopup(this);
	GetPG2GameInstance()->GetControllerWidgets()->ReleaseWidget(this);
}
