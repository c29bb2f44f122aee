#include "Profile/PG2PlayerProfileManager.h"

#include "Marketing/GameEvents.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"
#include "Support/Test.h"

namespace
{
class PlayerProfileManager : public testing::Test
{
protected:
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
	UPG2PlayerProfileManager* Manager = UPG2PlayerProfileManager::Create(nullptr, Profile);
	TArray<FPG2EconomyEvent> Events;
	TArray<EGameEvent> Counted;

	PlayerProfileManager()
	{
		Profile->OnEconomyEvent.AddLambda([this](const FPG2EconomyEvent& Event) { Events.Add(Event); });
		Profile->OnPurseEvent.AddLambda([this](EGameEvent Event, int32) { Counted.Add(Event); });
	}
};
}

TEST_F(PlayerProfileManager, EveryCurrencyCanBeEarnedAndSpentDownToNothing)
{
	const UEnum* Currencies = StaticEnum<ECurrencyType>();
	for (int32 Type = 0; !Currencies->GetNameStringByValue(Type).IsEmpty(); ++Type)
	{
		SCOPED_TRACE(Currencies->GetNameStringByValue(Type).ToUtf8());
		const ECurrencyType Currency = static_cast<ECurrencyType>(Type);
		EXPECT_EQ(FCurrencyLook::Find(Currency).Currency, Currency) << "Nobody can see it.";
		const bool bKept = Currency != ECurrencyType::ECT_None && Currency != ECurrencyType::ECT_Hard
			&& Currency != ECurrencyType::ECT_Ad;
		Manager->AddCurrency(5, Currency, false, TEXT("Test"));
		EXPECT_EQ(Manager->GetCurrencyAmount(Currency), bKept ? 5 : 0);
		EXPECT_EQ(UPG2PlayerProfile::CreateFromData(Profile->SerializeToJson())->GetBalance(Currency), bKept ? 5 : 0)
			<< "It is lost with the end of the game.";
		EXPECT_FALSE(Manager->SpendCurrency(6, Currency));
		EXPECT_FALSE(Manager->SpendCurrency(-1, Currency));
		EXPECT_EQ(Manager->SpendCurrency(5, Currency), bKept);
		EXPECT_EQ(Manager->GetCurrencyAmount(Currency), 0);
	}
}

TEST_F(PlayerProfileManager, TellsWhatWasBoughtAndWhatWasMissing)
{
	Manager->AddCurrency(100, ECurrencyType::ECT_Gems, true, TEXT("Gift"), TEXT("Friend"));
	EXPECT_TRUE(Manager->SpendCurrencyWithEvent(60, ECurrencyType::ECT_Gems, TEXT("gloves"), 2));
	EXPECT_FALSE(Manager->SpendCurrencyWithEvent(60, ECurrencyType::ECT_Gems, TEXT("gloves"), 2));

	ASSERT_EQ(Events.Num(), 3);
	EXPECT_EQ(Events[0].Kind, EPG2EconomyEvent::Given);
	EXPECT_TEXT(Events[0].Source, TEXT("Gift"));
	EXPECT_EQ(Events[1].Kind, EPG2EconomyEvent::Spent);
	EXPECT_EQ(Events[1].Balance, 40);
	EXPECT_EQ(Events[2].Kind, EPG2EconomyEvent::Missing);
	EXPECT_EQ(Events[2].Amount, 20);
	Manager->AddCurrency(1, ECurrencyType::ECT_DiscountTokens, true, TEXT("Gift"));
	EXPECT_EQ(Counted, TArray<EGameEvent>({EGameEvent::GemsAdded, EGameEvent::DiscountTokensAdded}));
}

TEST_F(PlayerProfileManager, ChampionshipTokensBecomeCoinsOnce)
{
	Profile->AddStarChampionshipTokens(7);
	Manager->ConvertStarChampionshipTokens();
	Manager->ConvertStarChampionshipTokens();
	EXPECT_EQ(Profile->GetCoins(), 700);
	EXPECT_EQ(Profile->GetStarChampionshipTokens(), 0);

	Profile->AddStarChampionshipTokens(MAX_int32);
	Manager->ConvertStarChampionshipTokens();
	EXPECT_EQ(Profile->GetCoins(), MAX_int32);
}
