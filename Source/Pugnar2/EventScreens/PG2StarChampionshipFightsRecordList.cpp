#include "EventScreens/PG2StarChampionshipFightsRecordList.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipFightRecordEntry.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipFightsRecordList::Open(APG2HUD& HUD)
{
	OpenPopup(HUD,
		HUD.GetGameInstance<UPG2GameInstance>()
			->GetControllerStarChampionshipWidgets()
			->StarChampFightsRecordsPopupClass);
}

void UPG2StarChampionshipFightsRecordList::FillEntries()
{
	WidgetHelpers::SetText(TitleTextRef, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("FIGHTS_OF_THE_ROUND")));
	if (!EntriesScrollBox)
		return;
	int32 Number = 0;
	for (const FPG2StarChampionshipFightResult& Fight : GetChampionship().GetShownFights())
	{
		const FPG2Standing* Opponent = GetChampionship().GetLeaderboard().FindByPredicate(
			[&Fight](const FPG2Standing& Standing) { return Standing.AccountId == Fight.OpponentId; });
		// Nobody was there for a fight that the player missed.
		if (!Opponent)
			continue;
		auto* Entry = FindOrAddEntry<UPG2StarChampionshipFightRecordEntry>(
			Number, GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->StarChampFightsRecordEntryClass);
		if (!Entry)
			return;
		Entry->SetRecord(++Number, Opponent->Name, Fight.Result,
			FStarChampionshipScore::Decode(Opponent->Score).StatsSum, Fight.OpponentId);
	}
	RemoveEntriesFrom(Number);
}
