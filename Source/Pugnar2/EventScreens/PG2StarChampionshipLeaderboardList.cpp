#include "EventScreens/PG2StarChampionshipLeaderboardList.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipLeaderboardEntry.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipLeaderboardList::Open(APG2HUD& HUD)
{
	OpenPopup(HUD,
		HUD.GetGameInstance<UPG2GameInstance>()
			->GetControllerStarChampionshipWidgets()
			->StarChampLeaderbaordPopupClass);
}

void UPG2StarChampionshipLeaderboardList::FillEntries()
{
	WidgetHelpers::SetText(TitleTextRef, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("LEADERBOARD")));
	if (!EntriesScrollBox)
		return;
	EntriesScrollBox->OnUserScrolled.AddUniqueDynamic(this, &UPG2StarChampionshipLeaderboardList::OnUserScrolled);
	ShowEntries(0, FMath::Max(EntriesScrollBox->GetChildrenCount(), PageSize));
	RemoveEntriesFrom(GetChampionship().GetLeaderboardSize());
}

void UPG2StarChampionshipLeaderboardList::ShowEntries(int32 First, int32 Count)
{
	const TArray<FPG2Standing>& Standings = GetChampionship().GetLeaderboard();
	for (int32 Index = First; Index < FMath::Min(First + Count, GetChampionship().GetLeaderboardSize()); ++Index)
	{
		auto* Entry = FindOrAddEntry<UPG2StarChampionshipLeaderboardEntry>(
			Index, GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->StarChampEntryLeaderboardEntryClass);
		if (!Entry)
			return;
		Entry->SetEntry(Standings[Index]);
	}
}

void UPG2StarChampionshipLeaderboardList::OnUserScrolled(float Value)
{
	if (Value >= EntriesScrollBox->GetScrollOffsetOfEnd())
		ShowEntries(EntriesScrollBox->GetChildrenCount(), PageSize);
}
