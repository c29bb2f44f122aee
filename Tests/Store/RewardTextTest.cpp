#include "Store/PG2StoreUtils.h"

#include "Controls/RewardLook.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "MenuHUD/MenuFixture.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/ProfileNews.h"
#include "Server/PG2ServerAccount.h"

TEST(RewardText, SaysWhatAndHowMuch)
{
	const struct
	{
		const TCHAR* Text;
		EPG2RewardType Type;
		int32 Amount;
		const TCHAR* Item;
	} Cases[] = {
		{TEXT("Coins 50"), EPG2RewardType::SoftCurrency, 50, TEXT("")},
		{TEXT(" hc 12 "), EPG2RewardType::HardCurrency, 12, TEXT("")},
		{TEXT("Item gloves_1"), EPG2RewardType::Item, 1, TEXT("gloves_1")},
		{TEXT("GoldTicket"), EPG2RewardType::GoldTicket, 1, TEXT("")},
		{TEXT("BronzeTicket 3"), EPG2RewardType::BronzeTicket, 3, TEXT("")},
		{TEXT("BoxingNightBelt3"), static_cast<EPG2RewardType>(53), 1, TEXT("")},
		{TEXT("Boost_03 2"), EPG2RewardType::Boost, 2, TEXT("Boost_03")},
		{TEXT("Coins"), EPG2RewardType::Unknown, 0, TEXT("")},
		{TEXT("Item"), EPG2RewardType::Unknown, 0, TEXT("")},
		{TEXT("BoxingNightBelt7"), EPG2RewardType::Unknown, 0, TEXT("")},
		{TEXT(""), EPG2RewardType::Unknown, 0, TEXT("")},
	};
	for (const auto& Case : Cases)
	{
		EXPECT_EQ(PG2StoreUtils::ParseRewardType(Case.Text), Case.Type) << *FString(Case.Text);
		EXPECT_EQ(PG2StoreUtils::GetRewardAmount(Case.Text), Case.Amount);
		EXPECT_TEXT(PG2StoreUtils::GetRewardItem(Case.Text), Case.Item);
	}
}

TEST(RewardText, GivesWhatItSays)
{
	FMenuFixture Menu{TEXT("Start")};
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	UPG2PlayerProfileManager& Purse = *Menu.GameInstance->GetPlayerProfileManager();
	UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();

	const int32 Coins = Profile.GetCoins();
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("Coins 50"), TEXT("Test"), {.Multiplier = 2}));
	EXPECT_EQ(Profile.GetCoins(), Coins + 100);
	EXPECT_FALSE(PG2StoreUtils::GrantReward(Purse, TEXT("Coins -50"), TEXT("Test")));
	EXPECT_EQ(Profile.GetCoins(), Coins + 100);

	const FString Gloves = TEXT("premium_set_gloves_1");
	EXPECT_FALSE(Profile.GetCurrentFighter()->HasInventoryItem(Gloves));
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("Item ") + Gloves, TEXT("Test")));
	EXPECT_TRUE(Profile.GetCurrentFighter()->HasInventoryItem(Gloves));
	EXPECT_FALSE(PG2StoreUtils::GrantReward(Purse, TEXT("Item nothing"), TEXT("Test")));

	// Things that are counted.
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	const auto CountSlots = [&]
	{
		return Fighter.GetTrainingSlots(EFighterStat::EFS_Strength)
			+ Fighter.GetTrainingSlots(EFighterStat::EFS_Stamina) + Fighter.GetTrainingSlots(EFighterStat::EFS_Speed);
	};
	const int32 Slots = CountSlots(), Refills = Profile.GetFreeRefills();
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("GymMinigame 2"), TEXT("Test")));
	EXPECT_EQ(CountSlots(), Slots + 2);
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("BigCondition"), TEXT("Test")));
	EXPECT_EQ(Profile.GetFreeRefills(), Refills + 2);
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("Boost_03 2"), TEXT("Test")));
	EXPECT_EQ(Fighter.Inventory.Boosts[4], 2);
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("UnlimitedEnergy 24"), TEXT("Test")));
	EXPECT_NEAR(static_cast<double>(Profile.GetEnergyUnlimitedSecondsLeft()), 86400.0, 5.0);
}

TEST(RewardText, EveryKindGivesSomethingThatHasAPictureAndAName)
{
	FMenuFixture Menu{TEXT("Start")};
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	UPG2PlayerProfileManager& Purse = *Menu.GameInstance->GetPlayerProfileManager();
	UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();
	for (const TCHAR* Reward : {TEXT("SC 5"), TEXT("HC 5"), TEXT("XP 5"), TEXT("Item premium_set_gloves_1"),
			 TEXT("SpecialMove SpecialMove_02"), TEXT("Set premium_set_3"), TEXT("SmallXP"), TEXT("MediumXP"),
			 TEXT("BigXP"), TEXT("InsaneXP"), TEXT("SmallCondition"), TEXT("BigCondition"), TEXT("ConditionRefill"),
			 TEXT("GymMinigame"), TEXT("SmallCoinsPack"), TEXT("MediumCoinsPack"), TEXT("BigCoinsPack"),
			 TEXT("SmallDiamondsPack"), TEXT("MediumDiamondsPack"), TEXT("BigDiamondsPack"), TEXT("LotteryCards"),
			 TEXT("BoostPack"), TEXT("UnlimitedEnergy"), TEXT("BronzeTicket"), TEXT("SilverTicket"), TEXT("GoldTicket"),
			 TEXT("StandUpTicket"), TEXT("BlockIS"), TEXT("BlockISForXH"), TEXT("BlockPopups"), TEXT("DiscountToken"),
			 TEXT("BoxerContract"), TEXT("StarToken"), TEXT("RoadToGloryToken"), TEXT("Boost_01 3"),
			 TEXT("PremiumPass")})
	{
		SCOPED_TRACE(FString(Reward).ToUtf8());
		const FRewardLook Look = FRewardLook::Find(Reward);
		EXPECT_TRUE(Look.Item || !Look.Icon.IsEmpty());
		EXPECT_FALSE(Look.GetCaption().IsEmpty());
		EXPECT_FALSE(Look.Title.IsEmpty());
		ProfileNews::Note(Profile);
		UPG2PlayerProfile* Before = UPG2PlayerProfile::CreateFromData(Profile.SerializeToJson());
		EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, Reward, TEXT("Test")));
		EXPECT_EQ(ProfileNews::Compare(Profile, *Before), ProfileNews::EDifference::Here)
			<< "A profile without it could take this one's place.";
	}
	EXPECT_TEXT(FRewardLook::Find(TEXT("Set premium_set_3")).Title, "Frozen North") << "There is more than the gloves.";
}

TEST(RewardText, IsReadAsOneWouldSayIt)
{
	FMenuFixture Game{TEXT("Start")};
	Game.Tick(0.5f, 0.1f);
	Game.GameInstance->InitControllers();
	const struct
	{
		const TCHAR* Reward;
		const TCHAR* Title;
		const TCHAR* Description;
	} Cases[] = {
		{TEXT("Coins 1"), TEXT("1 COIN"), TEXT("Coins for the shop.")},
		{TEXT("ConditionRefill"), TEXT("FULLY RESTED"), TEXT("All your condition back when you need it.")},
		{TEXT("GymMinigame 2"), TEXT("2 TRAINING TICKETS"), TEXT("Some exercises in the gym are free.")},
		{TEXT("GoldTicket 20"), TEXT("20 CARDS"), TEXT("20 more cards to open.")},
		{TEXT("UnlimitedEnergy 3"), TEXT("UNLIMITED CONDITION"), TEXT("Your boxer doesn't tire for 3H")},
		{TEXT("BlockPopups 24"), TEXT("NO OFFERS"), TEXT("Nobody interrupts you with offers for 24H.")},
		{TEXT("SpecialMove SpecialMove_05"), TEXT("Stone Fist"), TEXT("A new special move.")},
	};
	for (const auto& Case : Cases)
	{
		const FRewardLook Look = FRewardLook::Find(Case.Reward);
		EXPECT_TEXT(Look.GetCountedTitle(), Case.Title);
		EXPECT_TEXT(Look.Description, Case.Description);
	}
}
