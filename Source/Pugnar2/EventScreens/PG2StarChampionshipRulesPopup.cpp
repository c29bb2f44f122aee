#include "EventScreens/PG2StarChampionshipRulesPopup.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipRulesPopup::Open(APG2HUD& HUD)
{
	OpenPopup(
		HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerStarChampionshipWidgets()->StarChampRulesPopupClass);
}

void UPG2StarChampionshipRulesPopup::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const struct
	{
		UPG2TextBlock* Block;
		const TCHAR* Key;
	} Rows[] = {
		{TitleTextRef, TEXT("RULES")},
		{SelectTextBlock, TEXT("RULES_SELECT")},
		{SelectDescTextBlock, TEXT("RULES_SELECT_DESC")},
		{UpgradeTextBlock, TEXT("RULES_UPGRADE")},
		{UpgradeDescTextBlock, TEXT("RULES_UPGRADE_DESC")},
		{DailyTextBlock, TEXT("RULES_DAILY")},
		{DailyDescTextBlock, TEXT("RULES_DAILY_DESC")},
		{NoteDescTextBlock, TEXT("RULES_NOTE")},
		{GoodLuckTextBlock, TEXT("GOOD_LUCK")},
	};
	for (const auto& Row : Rows)
		WidgetHelpers::SetText(Row.Block, GetText(TEXT("STAR_CHAMPIONSHIP"), Row.Key));
}
