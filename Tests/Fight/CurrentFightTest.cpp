#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2GameInstance.h"
#include "Support/GameFixture.h"

/** The level is opened behind the loading screen, and two impatient taps on the way out leave the menu in peace. */
TEST(CurrentFight, GoesToTheRingAndBack)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	Instance->InitControllers();
	UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	ASSERT_TRUE(Fight);

	const FString Arena = Game.WriteLevel(TEXT("Arena"), R"({ "actors": [] })");
	Game.WriteLevel(TEXT("Menu_Back"), R"({ "actors": [] })");
	Fight->OpenLevelFight(*Arena, EFightMode::EFM_Career, 4, 60, true);
	EXPECT_EQ(Fight->PlayerRoundStatistics.Num(), 4);
	Game.Tick(1.5f, 0.1f);
	EXPECT_NE(Game.GetWorld()->GetMapName(), Arena);
	Game.Tick(1.0f, 0.1f);
	EXPECT_EQ(Game.GetWorld()->GetMapName(), Arena);

	Fight->BackToMenuLevel();
	Game.Tick(0.5f, 0.1f);
	Fight->BackToMenuLevel();
	Game.Tick(1.2f, 0.1f);
	EXPECT_EQ(Game.GetWorld()->GetMapName(), TEXT("Menu_Back"));

	// Developers open another ring as they like.
	GEngine->SetClientTravel(Game.GetWorld(), *Arena);
	Game.Tick(0.2f, 0.1f);
	Fight->BackToMenuLevel();
	Game.Tick(1.2f, 0.1f);
	EXPECT_EQ(Game.GetWorld()->GetMapName(), TEXT("Menu_Back"));
}

TEST(CurrentFight, DevelopersChooseTheArena)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	Instance->InitControllers();
	UPG2CurrentFightController* Fight = Instance->GetFightController();
	const struct
	{
		const TCHAR* Wish;
		const TCHAR* Level;
	} Cases[] = {
		{TEXT("GYM by the air"), TEXT("/Game/Maps/Level04_Low/Level04GymLow__p")},
		{TEXT("China"), TEXT("/Game/Maps/Level01/Level01China__p")},
		{TEXT(""), TEXT("/Game/Maps/Level04_Low/Level04GymLow__p")},
	};
	for (const auto& Case : Cases)
	{
		Instance->UseMap(Case.Wish);
		Fight->OpenLevelFight(TEXT("/Game/Maps/NoSuchArena"), EFightMode::EFM_Career, 3, 60, true);
		EXPECT_EQ(Fight->ServerFightConfig.ArenaName, FName(Case.Level));
	}
}

TEST(CurrentFight, RoundsPastTheLastAreIgnored)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	Instance->InitControllers();
	UPG2CurrentFightController* Fight = Instance->GetFightController();
	Fight->SetCurrentRound(7);
	EXPECT_EQ(Fight->GetCurrentRound(), 2);
	Fight->SetRoundLabel(TEXT("Hard"));
	EXPECT_EQ(Fight->RoundLabels, (TArray<FString>{TEXT("None"), TEXT("None"), TEXT("Hard")}));

	FFightStatistic Player;
	Player.Blocks = 5;
	Fight->SetRoundStatistics(3, Player, Player);
	Fight->SetRoundStatistics(1, Player, FFightStatistic());
	EXPECT_EQ(Fight->PlayerRoundStatistics[1].Blocks, 5);
	EXPECT_EQ(Fight->PlayerRoundStatistics.Num(), 3);
}

/** The player won two rounds of three and was done 40 seconds before the end of the second. */
TEST(CurrentFight, TotalsTellHowItWent)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	Instance->InitControllers();
	UPG2CurrentFightController* Fight = Instance->GetFightController();
	FFightStatistic Player;
	Player.ThrowedPunches = 100;
	Player.PunchLanded = 57;
	Player.Hpleft = 80;
	Player.SuccesfulHaymakers = 2;
	Player.RoundJuryScore = 10;
	FFightStatistic Opponent;
	Opponent.Hpleft = 60;
	Opponent.RoundJuryScore = 9;
	Fight->SetRoundStatistics(0, Player, Opponent);
	Player.ThrowedPunches = Player.PunchLanded = 0;
	Player.Timeleft = 40;
	Player.Hpleft = 70;
	Fight->SetRoundStatistics(1, Player, Opponent);

	Fight->ComputeFightTotals();
	const FFightStatistic Total = Fight->GetFightStatisticTotal();
	EXPECT_EQ(Total.PunchLandedPercent, 57u);
	EXPECT_EQ(Total.SuccesfulHaymakersExperience, 40);
	EXPECT_EQ(Total.Timeleft, 160);
	EXPECT_EQ(Total.Hpleft, 70);
	EXPECT_EQ(Fight->GetTotalExperience(), 40 + 57 + 70);
	EXPECT_EQ(Instance->GetControllerCareer()->GetLastFightResult(), EFightResult::EFR_Win);

	// A knockout stands, whatever the jury counted.
	Instance->GetControllerCareer()->SetLastFightResult(EFightResult::EFR_LoseByKD);
	Fight->ComputeFightTotals();
	EXPECT_EQ(Instance->GetControllerCareer()->GetLastFightResult(), EFightResult::EFR_LoseByKD);
}
