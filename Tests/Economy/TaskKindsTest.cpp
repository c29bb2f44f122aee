#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/ScriptedTournaments.h"
#include "Fight/PG2FightTypes.h"
#include "Fighter/PG2FighterProfile.h"
#include "Gym/PG2ControlSpecialMoveItem.h"
#include "Items/PG2ControllerItems.h"
#include "Shared/ServerTime.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/ItemTrade.h"
#include "Store/PG2StoreUtils.h"

using EType = EDailyTaskType;

namespace
{
/** A player who may do everything that a task can ask for. */
class FAccomplishedPlayer
{
public:
	FScriptedTournaments Server;
	FCareerMapFixture Menus;
	UPG2GameInstance* Game = Menus.GameInstance;
	UPG2ControllerDailyTasks& Tasks = *Game->GetControllerDailyTasks();
	const UPG2ControllerItems& Items = *Game->GetControllerItems();
	UPG2PlayerProfile& Profile = *Game->GetPlayerProfile();
	UPG2PlayerProfileManager& Purse = *UPG2PlayerProfileManager::Create(Game, &Profile);

	FAccomplishedPlayer()
	{
		FClock::Stop(FClock::GetUtc());
		for (int32 Stage = 0; Stage < Menus.Career->GetStageCount(0, true); ++Stage)
			Menus.WinStage(0, Stage);
		Profile.AddCoins(1000000);
		Profile.AddGems(1000);
		Profile.GetOptions().ParryControls = 1;
		for (const TCHAR* Reward : {TEXT("SpecialMove SpecialMove_01"), TEXT("SpecialMove SpecialMove_02"),
				 TEXT("Item glo_com01_01"), TEXT("Set premium_set_3")})
			EXPECT_TRUE(PG2StoreUtils::GrantReward(Purse, Reward, TEXT("Test"))) << Reward;
		UPG2PlayerProfile* Friend = NewObject<UPG2PlayerProfile>();
		Friend->SetAccountId(7);
		Game->GetFriendsController()->AddFriend(Friend, TEXT("Test"));
		FPG2Tournament Spring;
		Spring.Id = 7;
		Spring.StartTime = ServerTime::GetLocalNow() - 3600;
		Spring.EndTime = Spring.StartTime + 86400;
		Server.Tournaments = {Spring};
		Game->GetControllerTournaments()->OnCheckedIn();
	}

	~FAccomplishedPlayer() { FClock::Restart(); }

	static constexpr int32 BossStage = 5;
	/** He hasn't beaten him yet. */
	void LeaveBoss() const { Menus.Career->GetNewCareerManager()->SetTierProgress(0, BossStage, MainTier, 0); }

	/** The first one on the list shows where it can be done. */
	void FollowTask() const
	{
		// A second tap at once, where a screen has just opened, would count for nothing.
		FClock::Advance(FTimespan::FromSeconds(1.0));
		Menus.GetNavigation()->ShowPanel(Menus.Map);
		Menus.Run(0.5f);
		Menus.GetHUD()->GetPopupController()->CloseAllPopups();
		Menus.Map->OnBottomBarDailyTasksButtonReleased();
		Menus.Run(0.5f);
		// The list lies over the map, which has a button of that name, too.
		Menus.Tap(TEXT("area_btn_claim"), Menus.Map->Children.Last());
		Menus.Run(0.7f);
	}

	/** A day with nothing else to do. */
	void Ask(EType Type) const
	{
		FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
		const FString Section = DailyTaskLook::Find(Type)->GetSection();
		Store.SetSectionFromText(TEXT("DailyTasksConfig"),
			FString::Printf(TEXT(R"({"DailyTasks_Count": 1, "DailyTasks_ExpirationTime": 86400,
				"DailyTask_00": "%s", "DailyTask_00_Active": true})"),
				*Section));
		Store.SetSectionFromText(Section,
			TEXT(R"({"Steps_Required": 1, "Trigger_Value": 5, "Reward_00_Count": 1, "Reward_00_Type": "COINS"})"));
		Tasks.Update(true);
	}
};
}

TEST(DailyTasks, CountTheLastThingThatCanBeImproved)
{
	const FAccomplishedPlayer Player;
	UPG2FighterProfile& Fighter = *Player.Profile.GetCurrentFighter();
	const FCustomizable& Gloves = *Player.Items.FindItem(TEXT("glo_com01_01"));
	for (const FString& UID : Player.Tasks.FindUpgradableItems())
	{
		const FCustomizable& Item = *Player.Items.FindItem(UID);
		const int32 LastLevel = Item.GetLevelCount() - (&Item == &Gloves ? 2 : 1);
		while (Fighter.GetInventoryItemLevel(Item.Category, UID) < LastLevel)
			Fighter.RaiseItemLevel(Item.Category, UID);
	}
	Player.Ask(EType::DT_UPGRADE_IN_CUSTOMIZATION);
	EXPECT_TRUE(ItemTrade::Upgrade(Player.Purse, Gloves));
	EXPECT_TRUE(Player.Tasks.FindTask(EType::DT_UPGRADE_IN_CUSTOMIZATION)->IsComplete());
}

TEST(DailyTasks, CountASpecialMoveThatIsPutToUse)
{
	const FAccomplishedPlayer Player;
	Player.Ask(EType::DT_SPECIAL_MOVE);
	EXPECT_TRUE(UPG2ControlSpecialMoveItem::Choose(*Player.Game, TEXT("SpecialMove_02"), TEXT("Test")));
	EXPECT_TRUE(Player.Tasks.FindTask(EType::DT_SPECIAL_MOVE)->IsComplete());
}

TEST(DailyTasks, AskForNoBossWhoIsBeaten)
{
	const FAccomplishedPlayer Player;
	Player.Ask(EType::DT_LEGENDARY_BOSS);
	EXPECT_FALSE(Player.Tasks.FindTask(EType::DT_LEGENDARY_BOSS)->bUnlocked);
	Player.LeaveBoss();
	Player.Ask(EType::DT_LEGENDARY_BOSS);
	EXPECT_TRUE(Player.Tasks.FindTask(EType::DT_LEGENDARY_BOSS)->bUnlocked);
	Player.Menus.WinStage(0, Player.BossStage);
	Player.Tasks.Update(false);
	EXPECT_TRUE(Player.Tasks.FindTask(EType::DT_LEGENDARY_BOSS)->bUnlocked) << "It can still be claimed.";
}

TEST(DailyTasks, AskForTheBossesOfTheNightAlsoByDay)
{
	const FAccomplishedPlayer Player;
	UPG2NewCareer& Career = *Player.Menus.Career->GetNewCareerManager();
	for (int32 Chapter = 0; Chapter < Career.GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < Career.GetStageCount(Chapter, true); ++Stage)
			Player.Menus.WinStage(Chapter, Stage);
	}
	Career.SetSecondTable(true);
	for (int32 Stage = 0; Stage < Player.BossStage; ++Stage)
		Player.Menus.WinStage(0, Stage);
	for (const bool bNight : {true, false})
	{
		Career.SetSecondTable(bNight);
		Player.Ask(EType::DT_LEGENDARY_BOSS);
		EXPECT_TRUE(Player.Tasks.FindTask(EType::DT_LEGENDARY_BOSS)->bUnlocked) << bNight;
		Player.FollowTask();
		EXPECT_TRUE(Career.IsSecondTableActive());
		EXPECT_EQ(Player.Menus.Career->GetCurrentStageIndex(), Player.BossStage) << bNight;
	}
}

TEST(DailyTasks, OpenNoStageThatHasToBePaidFor)
{
	const FAccomplishedPlayer Player;
	Player.Ask(EType::DT_SIDE_EVENT);
	for (const bool bPaid : {true, false})
	{
		Player.Profile.SetSideEventUnlocked(0, bPaid);
		Player.FollowTask();
		EXPECT_TEXT(
			Player.Menus.GetNavigation()->GetCurrentMenuName(), bPaid ? TEXT("careerEvents") : TEXT("careerMap"));
	}
	EXPECT_TRUE(Player.Menus.GetHUD()->CheckPopupVisible()) << "It is offered.";
}

TEST(DailyTasks, OfEveryKindCanBeDoneAndArePaid)
{
	const FAccomplishedPlayer Player;
	Player.LeaveBoss();
	const auto Tell = [&](EDeed Deed, int32 Amount = 1) -> TFunction<void()>
	{ return [&Player, Deed, Amount] { Deeds::Tell(Player.Game, Deed, Amount); }; };
	const auto Win = [&](ECareerEventType Event) -> TFunction<void()>
	{ return [&Player, Event] { Player.Tasks.ReportFight(Event, EFightResult::EFR_WinByKD); }; };
	const FCustomizable& Gloves = *Player.Items.FindItem(TEXT("glo_com01_01"));
	const FCustomizable& Trunks = *Player.Items.FindItem(TEXT("premium_set_pants_1"));
	const TMap<EType, TFunction<void()>> Deeds = {{EType::DT_LOTTERY, Tell(EDeed::LotteryPrizeClaimed)},
		{EType::DT_STATISTICS, Tell(EDeed::StatisticRaised)}, {EType::DT_MINIGAMES, Tell(EDeed::TrainingPointsScored, 5)},
		{EType::DT_SPECIAL_MOVE,
			[&]
			{ ItemTrade::Upgrade(Player.Purse, *Player.Items.FindSpecialMove(TEXT("SpecialMove_01")), TEXT("Test")); }},
		{EType::DT_TOURNAMENT, Win(ECareerEventType::CareerEventType_Tournament)},
		{EType::DT_CUSTOMIZATION, [&] { ItemTrade::Buy(Player.Purse, Trunks); }},
		{EType::DT_USE_SUPER_FOCUS, Tell(EDeed::FocusUsed)},
		{EType::DT_USE_SPECIAL_MOVE, Tell(EDeed::SpecialMoveLanded)},
		{EType::DT_USE_HAYMAKER, Tell(EDeed::HaymakerLanded)},
		{EType::DT_LEGENDARY_BOSS, Win(ECareerEventType::CareerEventType_StoryBoss)},
		{EType::DT_KO, Win(ECareerEventType::CareerEventType_SuperFight)}, {EType::DT_BOOSTS, Tell(EDeed::BoostChosen)},
		{EType::DT_UPGRADE_IN_CUSTOMIZATION, [&] { ItemTrade::Upgrade(Player.Purse, Gloves); }},
		{EType::DT_SIDE_EVENT, Win(ECareerEventType::CareerEventType_SideEvent)},
		{EType::DT_FRIENDS, Win(ECareerEventType::CareerEventType_FriendsPVP)},
		{EType::DT_PARRY, Tell(EDeed::GuardLeant)}, {EType::DT_DODGE, Tell(EDeed::Dodged)},
		{EType::DT_PREMIUM_SET,
			[&]
			{
				const auto WinFight = Win(ECareerEventType::CareerEventType_SuperFight);
				WinFight();
				EXPECT_FALSE(Player.Tasks.FindTask(EType::DT_PREMIUM_SET)->IsComplete()) << "It is in the wardrobe.";
				for (const FCustomizable* Item : Player.Items.FindCustomizableSet(TEXT("premium_set_3"))->Items)
					Player.Profile.GetCurrentFighter()->SetEquippedItem(Item->Category, Item->ItemUID);
				WinFight();
			}}};
	for (int32 Index = 0; Index < static_cast<int32>(EType::DT_ALL_TASKS); ++Index)
	{
		const EType Type = static_cast<EType>(Index);
		// The one needs a server, and the other's bosses are no more.
		if (Type == EType::DT_ONLINE_FIGHT || Type == EType::DT_UNIQUE_BOSS)
			continue;
		SCOPED_TRACE(testing::Message() << "task " << Index);
		Player.Ask(Type);
		const FDailyTaskRewardItem* Task = Player.Tasks.FindTask(Type);
		ASSERT_TRUE(Task && Deeds.Contains(Type));
		EXPECT_TRUE(Task->bUnlocked);
		Deeds[Type]();
		EXPECT_TRUE(Task->IsComplete());
		EXPECT_TRUE(Player.Tasks.ClaimTask(Type, Player.Purse));
	}
}
