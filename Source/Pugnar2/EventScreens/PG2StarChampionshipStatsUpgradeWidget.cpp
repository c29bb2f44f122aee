#include "EventScreens/PG2StarChampionshipStatsUpgradeWidget.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipStatsGrouped.h"
#include "EventScreens/PG2StarChampionshipStatWidget.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipStatsUpgradeWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	SetText(UpgradeChampionTextboxRef, GetText(Texts, TEXT("UPGRADE_CHAMPION")));
	SetText(AvaiableTokensTextBoxRef, GetText(Texts, TEXT("AVAILABLE_TOKENS")));
}

void UPG2StarChampionshipStatsUpgradeWidget::ShowChampion()
{
	if (!StatsGrouped)
		return;
	StatsGrouped->Build(GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetState().Stats, true);
	for (UPG2StarChampionshipStatWidget* Widget : StatsGrouped->GetStatWidgets())
	{
		if (Widget)
			Widget->OnStatUpgraded.BindUObject(this, &UPG2StarChampionshipStatsUpgradeWidget::RefreshTokens);
	}
	RefreshTokens();
}

void UPG2StarChampionshipStatsUpgradeWidget::RefreshTokens()
{
	SetText(TokenAmountTextBlockRef,
		FString::FromInt(GetPG2GameInstance()->GetPlayerProfile()->GetStarChampionshipTokens()));
	if (!StatsGrouped)
		return;
	for (UPG2StarChampionshipStatWidget* Widget : StatsGrouped->GetStatWidgets())
	{
		if (Widget)
			Widget->RefreshCosts();
	}
}
