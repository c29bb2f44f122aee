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
	EntriesScrollBox->ClearChildren();
	int32 Number = 0;
	for (const FPG2StarChampionshipFightResult& Fight : GetChampionship().GetState().FightResults)
	{
		++Number;
		// Nobody's, for a fight that the player missed.
		const FPG2Standing* Opponent = GetChampionship().GetLeaderboard().FindByPredicate(
			[&Fight](const FPG2Standing& Standing) { return Standing.AccountId == Fight.OpponentId; });
		auto* Entry = CreateWidget<UPG2StarChampionshipFightRecordEntry>(
			this, GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->StarChampFightsRecordEntryClass);
		if (!Entry)
			return;
		Entry->SetRecord(Number, Opponent ? Opponent->Name : TEXT("-"), Fight.Result,
			Opponent ? FStarChampionshipScore::Decode(Opponent->Score).StatsSum : 0, Fight.OpponentId);
		EntriesScrollBox->AddChild(Entry);
	}
}
