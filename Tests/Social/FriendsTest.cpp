#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerGifts.h"
#include "Support/GameFixture.h"

namespace
{
class Friends : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	/** With these settings. */
	UPG2ControllerFriends& Start(const char* Settings = "{}")
	{
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
			TEXT("Friends"), FString::FromUtf8(Settings));
		GameInstance->InitControllers();
		return *GameInstance->GetFriendsController();
	}
	UPG2PlayerProfile* MakeFriend(int32 AccountId, const TCHAR* Name) const
	{
		UPG2PlayerProfile* Friend =
			UPG2PlayerProfile::CreateFromData(GameInstance->GetPlayerProfile()->SerializeToJson());
		Friend->SetAccountId(AccountId);
		Friend->GetCurrentFighter()->SetName(Name);
		return Friend;
	}
	FString Join(const TArray<FString>& Texts) const
	{
		FString Joined;
		for (const FString& Text : Texts)
			Joined += Text + TEXT(";");
		return Joined;
	}
};
}

TEST_F(Friends, TheHistoryKeepsTheNewestWhateverTheirNames)
{
	UPG2ControllerFriends& Controller = Start("{\"MaxArchivedActions\":3,\"NewFriendsFeatureEnabled\":true}");
	Controller.AddFriend(MakeFriend(7, TEXT("Al;i,c:e")), TEXT("t"));
	Controller.AddFriend(MakeFriend(7, TEXT("Twice")), TEXT("t"));
	Controller.AddFriend(MakeFriend(8, TEXT("Bob")), TEXT("t"));
	EXPECT_EQ(Controller.GetFriendIds(), TArray<int32>({7, 8}));
	Controller.RemoveFriend(MakeFriend(7, TEXT("Al;i,c:e")));
	Controller.ArchiveAction(TEXT("IN"), nullptr, TEXT("Coins 5"));

	const TArray<FFriendArchiveAction> History = Controller.GetArchivedActions();
	ASSERT_EQ(History.Num(), 3);
	EXPECT_EQ(History[0].AccountId, 8);
	EXPECT_TEXT(History[1].Action, TEXT("RF"));
	EXPECT_TEXT(History[1].Name, TEXT("Al i c e"));
	EXPECT_TEXT(History[2].Extra, TEXT("Coins 5"));
	EXPECT_EQ(Controller.GetFriendIds(), TArray<int32>({8}));
}

TEST_F(Friends, TheLastOpponentsAreKnown)
{
	UPG2ControllerFriends& Controller = Start();
	for (int32 AccountId = 0; AccountId < 30; ++AccountId)
		Controller.RememberOpponent(AccountId);
	Controller.RememberOpponent(28);
	const TArray<int32> Opponents = Controller.GetLastOpponents();
	ASSERT_EQ(Opponents.Num(), 20);
	EXPECT_EQ(Opponents[0], 28);
	EXPECT_EQ(Opponents[1], 29);
	EXPECT_EQ(Opponents[2], 27);
}

TEST_F(Friends, EachDayHasThreeGifts)
{
	const UPG2ControllerFriends& Empty = Start();
	Game.Tick(0.1f);
	EXPECT_TEXT(Join(Empty.GetGiftList()), TEXT("Coins 100;Coins 100;Coins 100;"));

	Game.Stop();
	UPG2ControllerFriends& Controller =
		Start("{\"Gifts1\":\"0,5,Diamonds 2(3),XP 10\",\"Gifts2\":\"1000,2000,Diamonds 500\"}");
	Controller.RotateGifts();
	const TArray<FString> Gifts = Controller.GetGiftList();
	EXPECT_EQ(Gifts.Num(), 3);
	EXPECT_TRUE(Gifts.Contains(TEXT("Diamonds 2")) && Gifts.Contains(TEXT("XP 10")));
	EXPECT_TEXT(Gifts.Last(), TEXT("Coins 100"));
	EXPECT_GT(Controller.GetGiftsRotationTimeLeft(), 86000);
}

TEST_F(Friends, AGiftIsGivenOnce)
{
	UPG2ControllerFriends& Controller = Start();
	UPG2ControllerGifts& Gifts = *GameInstance->GetGiftsController();
	GameInstance->GetPlayerProfile()->GetFriendsState().GiftsText =
		TEXT("{\"d\":[{\"r\":\"Coins 70\",\"t\":0,\"ts\":10,\"s\":7},{\"r\":\"Coins 50\",\"t\":1,\"ts\":11,\"s\":8}]}");
	ASSERT_EQ(Gifts.GetGifts().Num(), 2);
	const int32 Coins = GameInstance->GetPlayerProfile()->GetCoins();
	const TSharedPtr<FPG2GiftData> First = Gifts.GetGifts()[0], Granted = Gifts.GetGifts()[1];
	Controller.ClaimGift(*First);
	Controller.ClaimGift(*First);
	Controller.ClaimGift(*Granted);
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetCoins(), Coins + 70);
	EXPECT_TRUE(Gifts.GetGifts().IsEmpty());
}

TEST_F(Friends, TheOldestGiftMakesRoomForANewerOne)
{
	Start("{\"MaxPendingGifts\":2}");
	UPG2ControllerGifts& Gifts = *GameInstance->GetGiftsController();
	for (const int64 Time : {30, 10, 20, 5})
		Gifts.OnGiftReceived(Time, static_cast<int32>(Time), 0, TEXT("Coins 100"));
	ASSERT_EQ(Gifts.GetGifts().Num(), 2);
	EXPECT_EQ(Gifts.GetGifts()[0]->Time, 30);
	EXPECT_EQ(Gifts.GetGifts()[1]->Time, 20);
}
