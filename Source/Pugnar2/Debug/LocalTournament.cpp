#include "Debug/LocalTournament.h"

#include "Core/Console.h"
#include "Events/PG2ControllerTournaments.h"
#include "Shared/ServerTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/Engine.h"
#include "World/Ticker.h"

namespace
{
constexpr int32 RivalCount = 99;
constexpr int64 TwoDays = 172800;

/** Made of two halves, so that few of them are enough. */
FString GetRivalName(int32 Index)
{
	const TCHAR* const First[] = {TEXT("Iron"), TEXT("Quick"), TEXT("Silent"), TEXT("Mad"), TEXT("Little"),
		TEXT("Golden"), TEXT("Lucky"), TEXT("Old"), TEXT("Stone"), TEXT("Royal")};
	const TCHAR* const Last[] = {TEXT("Ollie"), TEXT("Bastien"), TEXT("Nadir"), TEXT("Piotr"), TEXT("Kenji"),
		TEXT("Tomasz"), TEXT("Rafa"), TEXT("Emeka"), TEXT("Dario"), TEXT("Yusuf")};
	return FString(First[Index % 10]) + TEXT(" ") + Last[Index / 10 % 10];
}

template <typename Answer>
void AnswerLater(TFunction<void(bool, const TArray<Answer>&)> OnAnswer, TArray<Answer> Answers)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnAnswer, Answers] { OnAnswer(true, Answers); });
}
}

FLocalTournament::FLocalTournament(UPG2GameInstance& InGame) : Game(InGame)
{
	constexpr int32 BestScore = 1500, Step = 15, MostLevel = 40, AvatarCount = 16;
	const int64 Now = ServerTime::GetNow();
	Tournament.Id = Tournament.BoardId = 1;
	Tournament.Name = Tournament.ResId = TEXT("Tournament_Open");
	Tournament.StartTime = Now - TwoDays;
	Tournament.EndTime = Now + TwoDays;
	Tournament.RewardExpirationDate = Tournament.EndTime + TwoDays;
	for (int32 Index = 0; Index < RivalCount; ++Index)
		Board.Add({Index + 1, Index, BestScore - Index * Step, GetRivalName(Index), MostLevel - Index / 3,
			FString::Printf(TEXT("IT_players_profile_avatar_%d"), Index % AvatarCount + 1)});
	Set(this);
}

FLocalTournament::~FLocalTournament()
{
	if (Get() == this)
		Set(nullptr);
}

FPG2Standing* FLocalTournament::FindPlayer()
{
	const int32 Account = Game.GetPlayerProfile()->GetAccountId();
	return Board.FindByPredicate([Account](const FPG2Standing& Standing) { return Standing.AccountId == Account; });
}

void FLocalTournament::Sort()
{
	Board.Sort([](const FPG2Standing& Left, const FPG2Standing& Right) { return Left.Score > Right.Score; });
	for (int32 Index = 0; Index < Board.Num(); ++Index)
		Board[Index].Position = Index;
}

void FLocalTournament::End()
{
	const FPG2Standing* Player = FindPlayer();
	if (!bJoined || !Player)
		return;
	FPG2Tournament Ended = Tournament;
	Ended.EndTime = ServerTime::GetNow();
	Game.GetControllerTournaments()->OnTournamentEndMessage(Ended, Player->Score, Player->Position);
}

void FLocalTournament::ListTournaments(const FString&, FOnTournaments OnAnswer)
{
	AnswerLater<FPG2Tournament>(OnAnswer, {Tournament});
}

void FLocalTournament::ListFutureTournaments(const FString&, int64, FOnTournaments OnAnswer)
{
	AnswerLater<FPG2Tournament>(OnAnswer, {});
}

void FLocalTournament::ListPlayerTournaments(const FString&, FOnTournaments OnAnswer)
{
	AnswerLater<FPG2Tournament>(OnAnswer, bJoined ? TArray<FPG2Tournament>{Tournament} : TArray<FPG2Tournament>());
}

void FLocalTournament::JoinTournament(const FString&, int32, int32, FOnTournaments OnAnswer)
{
	const UPG2PlayerProfile& Player = *Game.GetPlayerProfile();
	if (!std::exchange(bJoined, true))
		Board.Add({Player.GetAccountId(), 0, 0, GetShownName(*Player.GetCurrentFighter()),
			Player.GetCurrentFighter()->GetLevel()});
	Sort();
	AnswerLater<FPG2Tournament>(OnAnswer, {Tournament});
}

void FLocalTournament::RequestStandings(const FString&, const FPG2StandingsQuery& Query, FOnStandings OnAnswer)
{
	const FPG2Standing* Player = FindPlayer();
	if (Query.Kind == FPG2StandingsQuery::EKind::Player)
		return AnswerLater<FPG2Standing>(OnAnswer, Player ? TArray<FPG2Standing>{*Player} : TArray<FPG2Standing>());
	AnswerLater<FPG2Standing>(OnAnswer, Board);
}

void FLocalTournament::AddScore(int32, int32 Points)
{
	if (FPG2Standing* Player = FindPlayer())
		Player->Score = FMath::Max(Player->Score + Points, 0);
	Sort();
}

namespace
{
TSharedPtr<FLocalTournament> LocalTournament;

UPG2GameInstance* GetGame()
{
	return GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
}

const bool bCommandsRegistered = []
{
	IConsoleManager& Console = IConsoleManager::Get();
	Console.RegisterConsoleCommand(
		TEXT("LocalTournament"),
		[](const TArray<FString>&)
		{
			UPG2GameInstance* Game = GetGame();
			if (!Game)
				return;
			LocalTournament = MakeShared<FLocalTournament>(*Game);
			Game->GetControllerTournaments()->OnCheckedIn();
		},
		TEXT("Holds a tournament without a server"));
	Console.RegisterConsoleCommand(
		TEXT("LocalTournamentPoints"),
		[](const TArray<FString>& Arguments)
		{
			if (LocalTournament && !Arguments.IsEmpty())
				LocalTournament->AddScore(0, FCString::Atoi(*Arguments[0]));
		},
		TEXT("So many points for the player"));
	Console.RegisterConsoleCommand(
		TEXT("LocalTournamentEnd"),
		[](const TArray<FString>&)
		{
			if (LocalTournament)
				LocalTournament->End();
		},
		TEXT("Ends that tournament"));
	return true;
}();
}
