#include "Store/PG2StoreUtils.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/MenuFixture.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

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
	Menu.GameInstance->GetControllerOnlineSettings()->downloadOnlineSettings();
	Menu.Tick(0.5f, 0.1f);
	Menu.GameInstance->InitControllers();
	UPG2PlayerProfileManager& Purse = *Menu.GameInstance->GetPlayerProfileManager();
	const UPG2PlayerProfile& Profile = *Menu.GameInstance->GetPlayerProfile();

	const int32 Coins = Profile.GetCoins();
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("Coins 50"), TEXT("Test"), 2));
	EXPECT_EQ(Profile.GetCoins(), Coins + 100);
	EXPECT_FALSE(PG2StoreUtils::GrantReward(Purse, TEXT("Coins -50"), TEXT("Test")));
	EXPECT_EQ(Profile.GetCoins(), Coins + 100);

	const FString Gloves = TEXT("premium_set_gloves_1");
	EXPECT_FALSE(Profile.GetCurrentFighter()->HasInventoryItem(Gloves));
	EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, TEXT("Item ") + Gloves, TEXT("Test")));
	EXPECT_TRUE(Profile.GetCurrentFighter()->HasInventoryItem(Gloves));
	EXPECT_FALSE(PG2StoreUtils::GrantReward(Purse, TEXT("Item nothing"), TEXT("Test")));
}
