#include "UMG/Common/PG2AllStatsPage.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Store/ItemTrade.h"
#include "UMG/Common/PG2StatsBar.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
struct FStatRow
{
	EFighterStat Stat;
	const TCHAR* Icon;
};
constexpr FStatRow Rows[] = {{EFighterStat::EFS_Strength, TEXT("IT_icon_stats_strength")},
	{EFighterStat::EFS_Stamina, TEXT("IT_icon_stats_stamina")}, {EFighterStat::EFS_Speed, TEXT("IT_icon_stats_speed")},
	{EFighterStat::EFS_Health, TEXT("IT_icon_stats_health")}};
constexpr int32 RowCount = 4;

/** What isn't his comes at the first one. */
uint8 GetLevel(const UPG2FighterProfile& Fighter, const FCustomizable& Item)
{
	return Fighter.HasItem(Item.Category, Item.ItemUID) ? Fighter.GetInventoryItemLevel(Item.Category, Item.ItemUID)
														: 0;
}
}

void UPG2AllStatsPage::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	for (UPG2StatsBar* Bar : {StrengthBarRef, StaminaBarRef, SpeedBarRef, HealthBarRef})
		AddStatWidgetToArray(Bar);
	if (StatsImpactTextRef)
		StatsImpactTextRef->SetString(GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("STATS_IMPACT")));
}

void UPG2AllStatsPage::AddStatWidgetToArray(UPG2StatsBar* StatBar)
{
	if (StatBar)
		StatBars.AddUnique(StatBar);
}

void UPG2AllStatsPage::ReleaseSlateResources(bool bReleaseChildren)
{
	StatBars.Empty();
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2AllStatsPage::Show(const FCustomizable* Item)
{
	if (!Item || Item->GetLevelCount() <= 0)
		return SetVisibility(ESlateVisibility::Collapsed);
	SetVisibility(ESlateVisibility::SelfHitTestInvisible);

	const UPG2FighterProfile* Fighter = GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
	const TArray<const FCustomizable*> PutOn = ItemTrade::GetPutOnWith(*Fighter, *Item);
	int32 Old[RowCount], New[RowCount];
	for (int32 Index = 0; Index < RowCount; ++Index)
	{
		const EFighterStat Stat = Rows[Index].Stat;
		Old[Index] = Fighter->GetStatValue(Stat);
		New[Index] = Fighter->GetScaledStat(Stat) + Fighter->GetItemBonusWith(Stat, PutOn);
		for (const FCustomizable* Each : PutOn)
			New[Index] += Each->GetStatBonusAtLevel(Stat, GetLevel(*Fighter, *Each));
	}
	ShowBars(Old, New);
}

void UPG2AllStatsPage::Compare(const UPG2FighterProfile& Fighter, const UPG2FighterProfile& Other)
{
	int32 Old[RowCount], New[RowCount];
	for (int32 Index = 0; Index < RowCount; ++Index)
	{
		Old[Index] = Fighter.GetStatValue(Rows[Index].Stat);
		New[Index] = Other.GetStatValue(Rows[Index].Stat);
	}
	ShowBars(Old, New);
	for (UPG2StatsBar* Bar : StatBars)
	{
		if (Bar->ChangeTextRef)
			Bar->ChangeTextRef->SetVisibility(
				&Fighter == &Other ? ESlateVisibility::Hidden : ESlateVisibility::HitTestInvisible);
	}
}

void UPG2AllStatsPage::ShowBars(const int32* Old, const int32* New)
{
	int32 Largest = UPG2FighterCreatorStatsManager::GetBarScale(*GetPG2GameInstance());
	for (int32 Index = 0; Index < RowCount; ++Index)
		Largest = FMath::Max3(Largest, Old[Index], New[Index]);
	for (int32 Index = 0; Index < FMath::Min(StatBars.Num(), RowCount); ++Index)
		StatBars[Index]->Show(Rows[Index].Icon, Old[Index], New[Index], Largest);
}
