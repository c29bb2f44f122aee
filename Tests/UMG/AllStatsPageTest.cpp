/*
 * Checks that the stats page foretells what an item would change before the player has it. The
 * fixture puts the page on screen for the current fighter; the tests find an item, show it and
 * read the strength bar's text. One test then gives the item for real and compares the promise
 * with the gain.
 */
#include "Career/CareerMapFixture.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2Customizable.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/ItemTrade.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2AllStatsPage.h"
#include "UMG/Common/PG2StatsBar.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
class AllStatsPage : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2FighterProfile* Fighter = Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	// Game must stay declared above these two members: members are made in order of declaration,
	// and both start from its game instance.
	UPG2AllStatsPage* Page = CreateWidget<UPG2AllStatsPage>(Game.GameInstance);

	AllStatsPage() { Page->AddToViewport(); }
};
}

TEST_F(AllStatsPage, SaysWhatAnItemWouldChange)
{
	const FCustomizable* Gloves = Game.GameInstance->GetControllerItems()->FindItem(TEXT("premium_set_gloves_2"));
	ASSERT_TRUE(Gloves);
	const FString Worn = Fighter->GetEquippedItemUID(Gloves->Category);

	Page->Show(Gloves);
	Game.Frame();
	EXPECT_TEXT(Page->StrengthBarRef->ChangeTextRef->GetText().ToString(), TEXT("+4"));
	EXPECT_GT(Page->StrengthBarRef->ChangeBarRef->Percent, Page->StrengthBarRef->BaseBarRef->Percent);
	// It only looked.
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Gloves->Category), *Worn);

	Page->Show(nullptr);
	EXPECT_FALSE(Page->IsVisible());
}

TEST_F(AllStatsPage, CountsTheClothesInWhichANewBoxerComes)
{
	const FCustomizable* Boxer = Game.GameInstance->GetControllerItems()->FindItem(TEXT("body_4"));
	ASSERT_TRUE(Boxer);
	// Read before the trade, so that the gain is the difference between two readings.
	const int32 Before = Fighter->GetStatValue(EFighterStat::EFS_Strength);
	Page->Show(Boxer);
	const FString Promised = Page->StrengthBarRef->ChangeTextRef->GetText().ToString();

	ItemTrade::Give(*Game.GameInstance->GetPlayerProfileManager(), *Boxer, {});
	const int32 Gained = Fighter->GetStatValue(EFighterStat::EFS_Strength) - Before;
	// The boxer's own bonus at level 0 must be less than the gain. Otherwise a promise that left
	// out his clothes would pass the next check too.
	EXPECT_GT(Gained, Boxer->GetStatBonusAtLevel(EFighterStat::EFS_Strength, 0));
	EXPECT_TEXT(Promised, *FString::Printf(TEXT("+%d"), Gained));
}
