#include "EventScreens/PG2StarChampionshipFightRecordEntry.h"

#include "EventScreens/PG2StarChampionshipFightsRecordList.h"
#include "EventScreens/PG2StarChampionshipLastFightTile.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipFightRecordEntry::SetRecord(
	int32 FightNumber, const FString& OpponentName, int32 Result, int32 StatsSum, int32 InOpponentId)
{
	OpponentId = InOpponentId;
	if (BGImage)
		BGImage->SetColorAndOpacity(UPG2StarChampionshipListPopup::GetLineColor(FightNumber));
	SetText(FightNumberTextBlock, FString::FromInt(FightNumber));
	SetText(OpponentNameTextBlock, OpponentName);
	SetText(StatsSumTextBlock, FString::FromInt(StatsSum));
	SetText(FightDecisionTextBlock, GetText(TEXT("BOXER'SPRESENTATION"), TEXT("K.O.")));
	UPG2StarChampionshipLastFightTile::ShowResult(Result, FightStatusTextBlock, FightStatusBGImage);
	OnClick(ButtonRef, &UPG2StarChampionshipFightRecordEntry::OnButtonReleased);
}

void UPG2StarChampionshipFightRecordEntry::OnButtonReleased()
{
	UPG2StarChampionshipListPopup::OpenProfile(
		*GetHUD(), OpponentId, TEXT("StarChampionshipFightRecord"), UPG2StarChampionshipFightsRecordList::ReportName);
}
