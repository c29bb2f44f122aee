#include "PreFight/PG2ManagerPreFightSuggestions.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Core/Clock.h"
#include "Events/PG2ControllerTimeGates.h"
#include "FightHUD/PG2ControlTutorialHand.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/MenuFixture.h"
#include "OfferScreens/PG2PopupPrefightStorePack.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Popups/PG2PopupController.h"
#include "PreFight/PG2ControlSuggestion.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/ItemTrade.h"
#include "Store/ItemTrial.h"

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

	// What he only tries on is as good as if he had bought it.
	const TCHAR* const Tried = TEXT("premium_set_gloves_8");
	ItemTrial::Start(*Fighter, *UPG2ControllerItems::Get()->FindItem(Tried), 2);
	ASSERT_TRUE(Fighter->IsItemEquipped(Gloves, Tried));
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
	const auto Count = [this] { return Manager->Collect(TEXT("upgrade statistic")).Num(); };
	Fighter->AddModePoints(1000000);
	EXPECT_EQ(Count(), 0) << "Nobody has shown him the gym yet";
	Menu.GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::GymLesson, 4);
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
	EXPECT_EQ(CountPresents(), 0) << "Whoever leaves it doesn't find it again.";
	FClock::SetUtc(FClock::GetUtc() + FTimespan::FromHours(25));
	EXPECT_EQ(CountPresents(), 1);
}

TEST_F(Suggestions, DoWhatTheirButtonsSay)
{
	const UPG2ControllerItems& Items = *Menu.GameInstance->GetControllerItems();
	const auto Show = [&](const TCHAR* UID, bool bSpecialOffer = false)
	{
		const FPG2SuggestionProposal Proposal{.Item = Items.FindItem(UID), .bSpecialOffer = bSpecialOffer};
		return UPG2ControlSuggestion::Create(
			Menu.GetHUD()->RootObject, {TEXT("Test"), TEXT("USE BETTER ITEM"), Proposal}, NAME_None);
	};
	const auto Tap = [](UPG2ControlSuggestion* Advice)
	{
		for (UTWHUDObject* Child : Advice->Children)
		{
			if (auto* Button = Cast<UPG2ControlButtonRhomboid>(Child))
				return Button->OnReleased.Broadcast(Button);
		}
	};
	UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();
	Profile.AddCoins(10000);

	// What is improved isn't put on again instead of better gloves.
	Fighter->EquipItem(Gloves, TEXT("glo_com01_01"));
	Fighter->AddInventoryItem(Gloves, TEXT("premium_set_gloves_1"));
	UPG2ControlSuggestion* const Better = Show(TEXT("premium_set_gloves_1"));
	UPG2ControlSuggestion* const Improve = Show(TEXT("glo_com01_01"));
	Tap(Better);
	Tap(Improve);
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Gloves), "premium_set_gloves_1");
	EXPECT_EQ(Fighter->GetInventoryItemLevel(Gloves, TEXT("glo_com01_01")), 1);

	// An offer that ends while he thinks it over isn't paid at the usual price without his seeing it.
	FClock::SetUtc(FDateTime(2026, 5, 31, 23, 50));
	Menu.Tick(0.5f, 0.1f);
	const FSpecialOfferConfig* const Offer = Menu.GameInstance->GetControllerSpecialOffer()->GetActiveOffer();
	ASSERT_TRUE(Offer);
	const FCustomizable& Item = *Items.FindItem(Offer->ItemUID);
	UPG2ControlSuggestion* const Special = Show(*Offer->ItemUID, true);
	Profile.AddGems(1000);
	const int32 Gems = Profile.GetGems(), Coins = Profile.GetCoins();
	FClock::SetUtc(FDateTime(2026, 6, 1, 0, 10));
	Tap(Special);
	EXPECT_EQ(Profile.GetGems(), Gems);
	const int32 UsualCoins = ItemTrade::GetPrice(Item).Amount;
	Tap(Special);
	EXPECT_EQ(Profile.GetGems(), Gems);
	EXPECT_EQ(Profile.GetCoins(), Coins - UsualCoins);
	EXPECT_TRUE(Fighter->HasItem(Item.Category, Item.ItemUID));
}

TEST_F(Suggestions, MissingCoinsAreSoldForAsManyDiamondsAsTheButtonSays)
{
	Menu.Tick(0.5f, 0.1f);
	UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();
	Profile.AddGems(1000);
	const int32 Gems = Profile.GetGems();
	ASSERT_FALSE(UPG2PopupPrefightStorePack::CheckMoney(Menu.GetHUD()->RootObject, false, 5000));
	auto* Popup = Cast<UTWHUDObject>(Menu.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	auto* Yes = Cast<UPG2ControlButtonRhomboid>(UPG2ControlTutorialHand::FindControl(Popup, TEXT("area_btn_yes")));
	ASSERT_TRUE(Yes);
	const FString Shown = Yes->Caption->GetText();
	Yes->OnReleased.Broadcast(Yes);
	EXPECT_GE(Profile.GetCoins(), 5000);
	ASSERT_LT(Profile.GetGems(), Gems);
	EXPECT_TRUE(Shown.Contains(FString::FromInt(Gems - Profile.GetGems()))) << Shown.ToUtf8();
}
