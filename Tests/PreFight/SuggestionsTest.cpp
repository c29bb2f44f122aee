#include "PreFight/PG2ManagerPreFightSuggestions.h"

#include "Core/Clock.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/MenuFixture.h"
#include "PreFight/PG2ControllerPreFightSuggestions.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
constexpr ECustomizableAppearanceType Gloves = ECustomizableAppearanceType::ECAT_Gloves;

class Suggestions : public testing::Test
{
protected:
	FMenuFixture Menu{TEXT("Start")};
	UPG2FighterProfile* Fighter = nullptr;
	UPG2ManagerPreFightSuggestions* Manager = nullptr;

	void SetUp() override
	{
		Menu.GameInstance->GetControllerOnlineSettings()->downloadOnlineSettings();
		Menu.Tick(0.5f, 0.1f);
		Menu.GameInstance->InitControllers();
		Fighter = Menu.GameInstance->GetPlayerProfile()->GetCurrentFighter();
		Manager = UPG2ManagerPreFightSuggestions::Create(Menu.GameInstance);
	}
	bool Suggests(const TCHAR* Kind, const TCHAR* ItemUID) const
	{
		for (const FPG2SuggestionProposal& Proposal : Manager->Collect(Kind))
		{
			if (Proposal.Item && Proposal.Item->ItemUID == ItemUID)
				return true;
		}
		return false;
	}
};
}

TEST_F(Suggestions, BetterClothesFromTheBag)
{
	const TCHAR* const Better = TEXT("premium_set_gloves_1");
	EXPECT_FALSE(Suggests(TEXT("use better item"), Better));
	Fighter->AddInventoryItem(Gloves, Better);
	EXPECT_TRUE(Suggests(TEXT("use better item"), Better));
	Fighter->EquipItem(Gloves, Better);
	EXPECT_FALSE(Suggests(TEXT("use better item"), Better));
}

TEST_F(Suggestions, WhoKeepsLosingIsToldToProtectHimself)
{
	const UPG2ControllerItems& Items = *Menu.GameInstance->GetControllerItems();
	FString Healthy;
	for (const FString& UID : Items.GetItemsOfCategory(Gloves))
	{
		if (Items.FindItem(UID)->GetStatBonusAtLevel(EFighterStat::EFS_Health, 0) > 0)
			Healthy = UID;
	}
	ASSERT_FALSE(Healthy.IsEmpty());
	Fighter->AddInventoryItem(Gloves, Healthy);
	for (int32 Lost = 0; Lost < 3; ++Lost)
	{
		EXPECT_FALSE(Suggests(TEXT("use defensive item"), *Healthy));
		Menu.GameInstance->GetControllerAnalyticsHelper()->SetOutcomeStreak(1, Lost + 1);
	}
	EXPECT_TRUE(Suggests(TEXT("use defensive item"), *Healthy));
	EXPECT_FALSE(Suggests(TEXT("use offensive item"), *Healthy));
}

TEST_F(Suggestions, EarnedExperienceCanBeTrainedAtOnce)
{
	constexpr int32 TrainingLesson = 5;
	const auto Count = [this] { return Manager->Collect(TEXT("upgrade statistic")).Num(); };
	Fighter->AddModePoints(1000000);
	EXPECT_EQ(Count(), 0) << "Nobody has shown him the gym yet";
	Menu.GameInstance->GetPlayerProfile()->SetServerValue(TrainingLesson, 4);
	EXPECT_EQ(Count(), 4);
	Menu.GameInstance->GetControllerTimeGates()->StartStatGate(EFighterStat::EFS_Speed, 50);
	EXPECT_EQ(Count(), 3);
	Fighter->SetModePoints(0);
	EXPECT_EQ(Count(), 0);
}

TEST_F(Suggestions, OnePresentADayAndNothingTwice)
{
	const auto CountPresents = [this]
	{
		int32 Presents = 0;
		const TArray<FPG2PreFightSuggestion> Chosen = Manager->Choose(10);
		for (int32 Index = 0; Index < Chosen.Num(); ++Index)
		{
			Presents += Chosen[Index].Proposal.Reward.IsEmpty() ? 0 : 1;
			for (int32 Other = 0; Other < Index; ++Other)
				EXPECT_FALSE(Chosen[Index].Proposal.IsSame(Chosen[Other].Proposal));
		}
		return Presents;
	};
	Fighter->AddInventoryItem(Gloves, TEXT("premium_set_gloves_1"));
	EXPECT_EQ(CountPresents(), 1);
	EXPECT_EQ(CountPresents(), 0);
	FClock::SetUtc(FClock::GetUtc() + FTimespan::FromHours(25));
	EXPECT_EQ(CountPresents(), 1);
}
