#include "Online/PG2ControllerOnlineFight.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Events/EventFights.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/GhostOpponent.h"
#include "Online/OnlineFightConfig.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"

namespace
{
using namespace OnlineFightConfig;

const FLeaderboardEntry* FindRow(const FLeaderboardEntries& Rows, int32 AccountId)
{
	const TSharedPtr<FLeaderboardEntry>* Found = Rows.FindByPredicate(
		[AccountId](const TSharedPtr<FLeaderboardEntry>& Row) { return Row->AccountId == AccountId; });
	return Found ? Found->Get() : nullptr;
}
}

void UPG2ControllerOnlineFight::PrepareOnlineFight()
{
	bSearching = false;
	Fight = {};
	Fight.EventType = ECareerEventType::CareerEventType_OnlineFight;
	Fight.DisplayName = TEXT("OnlineFight");
	EventFights::Open(*GameInstance, Fight);
}

float UPG2ControllerOnlineFight::GetEntranceSkipDelay() const
{
	constexpr float Soonest = 0.5f, Latest = 3.0f;
	const FString Chance =
		GetSettings().GetStringFromList(TEXT("OpponentEntranceSkipChance"), Section, GetRegionalBoardIndex());
	return FMath::FRand() < FCString::Atof(*Chance) ? FMath::FRandRange(Soonest, Latest) : 0.0f;
}

void UPG2ControllerOnlineFight::FindOpponent(const FSimpleDelegate& OnReady)
{
	if (bSearching)
		return;
	OnOpponentReady = OnReady;
	StartSearch();
}

void UPG2ControllerOnlineFight::CancelOpponentSearch()
{
	GameInstance->GetTimerManager().ClearTimer(RetryTimer);
	Boards.ClearRequests();
	bSearching = false;
}

void UPG2ControllerOnlineFight::StartSearch()
{
	CancelOpponentSearch();
	bSearching = true;
	Ghost = {};
	Boards.QueueSurroundingsScores(EOnlineFightBoard::Regional, MatchmakingRange,
		FOnRankingScores::CreateWeakLambda(
			this, [this](EOnlineFightBoard, bool, const FLeaderboardEntries& Rows) { OnRegionalScores(Rows); }));
}

void UPG2ControllerOnlineFight::SearchAgain(bool bForgetBoards)
{
	if (bForgetBoards)
		Boards.ForgetBoards();
	GameInstance->GetTimerManager().SetTimer(RetryTimer, this, &UPG2ControllerOnlineFight::StartSearch, 1.0f);
}

void UPG2ControllerOnlineFight::OnRegionalScores(const FLeaderboardEntries& Rows)
{
	const FLeaderboardEntry* Own = FindRow(Rows, GameInstance->GetControllerServer()->GetAccountId());
	if (!Own || Own->Position < 0)
		return SearchAgain(true);
	Player.Regional = {Own->Score, Own->Position};
	if (bMatchmakingWithRegionalPlayers)
		PickOpponent(Rows);
	Boards.QueueSurroundingsScores(EOnlineFightBoard::Global, MatchmakingRange,
		FOnRankingScores::CreateWeakLambda(this,
			[this](EOnlineFightBoard, bool, const FLeaderboardEntries& GlobalRows) { OnGlobalScores(GlobalRows); }));
}

void UPG2ControllerOnlineFight::OnGlobalScores(const FLeaderboardEntries& Rows)
{
	const FLeaderboardEntry* Own = FindRow(Rows, GameInstance->GetControllerServer()->GetAccountId());
	if (!Own || Own->Position < 0)
		return SearchAgain(true);
	Player.Global = {Own->Score, Own->Position};
	if (!bMatchmakingWithRegionalPlayers)
		PickOpponent(Rows);
	else if (const FLeaderboardEntry* Other = FindRow(Rows, Ghost.AccountId))
		Ghost.Global = {Other->Score, Other->Position};
	// The answer may come when the player has given up and looks for somebody else.
	const auto OnProfile = [this, AccountId = Ghost.AccountId](UPG2PlayerProfile* Profile, bool bSuccess)
	{
		if (AccountId == Ghost.AccountId)
			OnOpponentProfile(Profile, bSuccess);
	};
	GameInstance->GetProfilesManager()->GetPlayerProfile(
		Ghost.AccountId, FPG2OnProfileDownloaded::CreateWeakLambda(this, OnProfile));
}

void UPG2ControllerOnlineFight::PickOpponent(const FLeaderboardEntries& Rows)
{
	const int32 OwnId = GameInstance->GetControllerServer()->GetAccountId();
	FLeaderboardEntries Others = Rows;
	Others.RemoveAll([OwnId](const TSharedPtr<FLeaderboardEntry>& Row) { return Row->AccountId == OwnId; });
	if (Others.IsEmpty())
		PickConfiguredGhost();
	else
	{
		const FLeaderboardEntry& Other = *Others[FMath::RandHelper(Others.Num())];
		const FRankingPlace Place{Other.Score, Other.Position};
		Ghost = {.AccountId = Other.AccountId, .Regional = Place, .Global = Place};
	}
	Ghost.AIProfile = PickAIProfile();
}

void UPG2ControllerOnlineFight::PickConfiguredGhost()
{
	TArray<int32> Ids = GetSettings().GetIntArray(TEXT("GhostIds"), Section, TEXT("100"));
	Ids.Remove(GameInstance->GetControllerServer()->GetAccountId());
	const FRankingPlace Place{GetStartingRankingPoints(), 0};
	Ghost = {.AccountId = Ids.IsEmpty() ? 0 : Ids[FMath::RandHelper(Ids.Num())], .Regional = Place, .Global = Place};
}

FString UPG2ControllerOnlineFight::PickAIProfile() const
{
	if (GetWins() == 0)
		return GetSettings().GetString(TEXT("AIProfileFirstFight"), Section, TEXT("Easy3"));
	const TArray<FString> Profiles = GetSettings().GetStringArray(
		FString::Printf(TEXT("AIProfileR%d"), GetRegionalBoardIndex() + 1), Section, TEXT("Medium3, Hard3, VHard3"));
	return Profiles.IsEmpty() ? FString() : Profiles[FMath::RandHelper(Profiles.Num())];
}

void UPG2ControllerOnlineFight::OnOpponentProfile(UPG2PlayerProfile* Profile, bool bSuccess)
{
	if (!bSearching)
		return;
	const int32 OwnId = GameInstance->GetControllerServer()->GetAccountId();
	if (!bSuccess || !Profile || !Profile->GetCurrentFighter() || Profile->GetAccountId() == OwnId)
		return SearchAgain(false);
	CancelOpponentSearch();
	GameInstance->GetControllerServer()->SetOpponentAccountId(Profile->GetAccountId());
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	UPG2PanelMenuCarrierFight* Panel = Navigation ? Navigation->FindPanel<UPG2PanelMenuCarrierFight>() : nullptr;
	if (!Panel)
		return;
	Fight.Opponents = {MakeOpponent(*Profile)};
	CareerController->SetCurrentEventOverride(Fight);
	Panel->SetFightInfo(Fight);
	std::exchange(OnOpponentReady, {}).ExecuteIfBound();
}

FEventOpponent UPG2ControllerOnlineFight::MakeOpponent(const UPG2PlayerProfile& Profile) const
{
	constexpr float DefaultChance = 0.5f;
	const int32 Region = GetRegionalBoardIndex();
	FEventOpponent Opponent = MakeGhostOpponent(*GameInstance, Profile);
	Opponent.AIProfile = Opponent.AIProfile1 = Opponent.AIProfile2 = Opponent.AIProfile3 = Ghost.AIProfile;
	Opponent.Param7 = GetSettings().GetString(FString::Printf(TEXT("AIKDUpsR%d"), Region + 1), Section, TEXT("2;2;2"));
	const FString Chance = GetSettings().GetStringFromList(TEXT("OpponentBoostPickChance"), Section, Region);
	if (FMath::FRand() > (Chance.IsNumeric() ? FCString::Atof(*Chance) : DefaultChance))
		Opponent.Boosts = TEXT("Boost_None");
	return Opponent;
}
