#include "Social/PG2ControllerFishingSystem.h"

#include "Core/OnScreenMessages.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2CustomDataManager.h"

namespace
{
const TCHAR* const Section = TEXT("FishingSystem");
constexpr int64 RetrySeconds = 60;
constexpr int32 DefaultMostPopups = 3;
constexpr int32 DefaultBoardId = 6;

void ShowMessage(const FString& Text)
{
	FOnScreenMessages::Get().Add(12.0f, FColor(0, 255, 255), Text);
}
}

bool UPG2ControllerFishingSystem::IsEnabled() const
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), Section);
	const UPG2ControllerAnalyticsHelper* Helper = GameInstance->GetControllerAnalyticsHelper();
	const int32 LeastPaid = Settings.GetInt(TEXT("PayerRange"));
	return Settings.GetBool(TEXT("Enabled")) && LeastPaid >= 0
		&& LeastPaid <= (Helper ? Helper->GetTotalUSDSpent() : 0.0);
}

int32 UPG2ControllerFishingSystem::GetBoardId() const
{
	return GameInstance->GetControllerOnlineSettings()->GetInt(TEXT("BoardID"), Section, DefaultBoardId);
}

bool UPG2ControllerFishingSystem::ShouldShowMailingListPopup() const
{
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const int32 MostPopups =
		GameInstance->GetControllerOnlineSettings()->GetInt(TEXT("MaxShowPopup"), Section, DefaultMostPopups);
	return GetEmail().IsEmpty() && !Profile.GetMailingList().bSignUpSent && Profile.ShouldShowFishingPopup(MostPopups)
		&& IsEnabled();
}

FString UPG2ControllerFishingSystem::GetEmail() const
{
	const FString Known = GameInstance->GetControllerServer()->GetCustomDataManager()->GetMailingAddress();
	return Known.IsEmpty() ? GameInstance->GetPlayerProfile()->GetMailingList().Address : Known;
}

void UPG2ControllerFishingSystem::SetEmail(const FString& Email)
{
	GameInstance->GetPlayerProfile()->GetMailingList().Address = Email;
	GameInstance->GetPlayerProfile()->Save();
}

void UPG2ControllerFishingSystem::SendMailingListSignUp()
{
	UPG2ControllerServer& Server = *GameInstance->GetControllerServer();
	LastAttempt = Server.GetServerTimestamp();
	bSignUpPending = true;
	if (!Server.IsCheckedIn())
		return;
	const auto OnAnswer = [this](const FString&, const TArray<FScoreSubmitResult>&, bool bSuccess)
	{ OnSignUpSent(bSuccess); };
	bSignUpPending = !Server.GetServerApi()->SendScores(TEXT("MailingListSendAsk"),
		FOnScoresSent::CreateWeakLambda(this, OnAnswer), {{GetBoardId(), static_cast<int32>(LastAttempt)}});
}

void UPG2ControllerFishingSystem::OnSignUpSent(bool bSuccess)
{
	bSignUpPending = !bSuccess;
	ShowMessage(bSuccess ? TEXT("Score was sent succesfully") : TEXT("failed to send score"));
	if (!bSuccess)
		return;
	GameInstance->GetPlayerProfile()->GetMailingList().bSignUpSent = true;
	GameInstance->GetPlayerProfile()->Save();
}

void UPG2ControllerFishingSystem::Tick(float DeltaTime)
{
	// The game may have ended before an address reached the server.
	const FMailingListState& List = GameInstance->GetPlayerProfile()->GetMailingList();
	const bool bPending = bSignUpPending || (!List.Address.IsEmpty() && !List.bSignUpSent);
	if (bPending && GameInstance->GetControllerServer()->GetServerTimestamp() > LastAttempt + RetrySeconds)
		SendMailingListSignUp();
}

FString UPG2ControllerFishingSystem::ListSignUps(
	const TArray<TSharedPtr<FServerAccount>>& Accounts, const TArray<FScoreAnswer>& Answers) const
{
	const UPG2ControllerServer& Server = *GameInstance->GetControllerServer();
	const uint8 Network = static_cast<uint8>(ESocialServiceType::SST_Facebook);
	const bool bLoggedIn = Server.GetSocialServiceState(Network) == ESocialServiceState::ESSS_LoggedIn;
	FString List;
	for (const FScoreAnswer& Answer : Answers)
	{
		for (const FScoreBoard& Board : Answer.Boards)
		{
			for (const TSharedPtr<FLeaderboardEntry>& Entry : Board.Entries)
			{
				const TSharedPtr<FServerAccount>* Found = Accounts.FindByPredicate(
					[&Entry](const TSharedPtr<FServerAccount>& Each) { return Each->AccountId == Entry->AccountId; });
				// Without data of his own, one would read the player's.
				const FString Address = Found && (*Found)->AppData
					? Server.GetCustomDataManager()->GetMailingAddress((*Found)->AppData)
					: FString();
				if (Address.IsEmpty())
					continue;
				List += FString::Printf(TEXT("%d,%d,%s,%s"), Entry->AccountId, Entry->Score, *(*Found)->Name, *Address);
				List += (bLoggedIn ? TEXT(",") + Server.GetUserId(Network) : FString()) + TEXT("\n");
			}
		}
	}
	return List;
}

void UPG2ControllerFishingSystem::RequestAllScores(int32 From, int32 Count) const
{
	const auto OnAnswer = [this](const FString&, const TArray<TSharedPtr<FServerAccount>>& Accounts,
							  const TArray<FScoreAnswer>& Answers, bool bSuccess)
	{ ShowMessage(bSuccess ? ListSignUps(Accounts, Answers) : TEXT("failed to get scores")); };
	if (FServerApi* Api = GameInstance->GetControllerServer()->GetServerApi())
		Api->GetScores(TEXT("MailingListGetAllScoreAsk"), FOnScoresReceived::CreateWeakLambda(this, OnAnswer),
			{FScoreQuery::Range(0, GetBoardId(), FString::FromInt(From), Count)});
}
