#include "Online/PG2PopupOnlineFightsRulesWidget.h"

#include "Game/PG2GameInstance.h"
#include "Online/PG2OnlineFightsRulesLine.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2PopupOnlineFightsRulesWidget::Open(UPG2GameInstance& Game, UClass* WidgetClass)
{
	if (auto* Popup = Make<UPG2PopupOnlineFightsRulesWidget>(Game.GetMenuHUD(), WidgetClass))
		Popup->Present();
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
	OnRelease(CloseButtonRef, &UPG2PopupOnlineFightsRulesWidget::CloseButtonReleased);
}

void UPG2PopupOnlineFightsRulesWidget::CloseButtonReleased()
{
	Dismiss();
}
