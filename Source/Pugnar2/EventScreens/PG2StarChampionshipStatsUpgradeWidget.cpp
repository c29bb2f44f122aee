#include "EventScreens/PG2StarChampionshipStatsUpgradeWidget.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipStatsGrouped.h"
#include "EventScreens/PG2StarChampionshipStatWidget.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");

void UPG2StarChampionshipStatsUpgradeWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(AvaiableTokensTextBoxRef, GetText(Texts, TEXT("AVAILABLE_TOKENS")).Replace(TEXT("<X>"), TEXT(" ")));
}

void UPG2StarChampionshipStatsUpgradeWidget::ShowChampion(bool bOut)
{
	SetText(UpgradeChampionTextboxRef, GetText(Texts, bOut ? TEXT("YOUR_CHAMPION") : TEXT("UPGRADE_CHAMPION")));
	if (!StatsGrouped)
		return;
	StatsGrouped->Build(GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetState().Stats, !bOut);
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
