#include "ServerData/PG2GhostManager.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Json/JsonObject.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"

void UPG2GhostManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	const TCHAR* const Section = TEXT("ControllerServer.Ghost");
	GConfig->GetFloat(Section, TEXT("UpdateTimeLockAfterSuccess"), SuccessLock, GGameIni);
	GConfig->GetFloat(Section, TEXT("UpdateTimeLockAfterFailuere"), FailLock, GGameIni);
	const UPG2ControllerOnlineSettings& Remote = *Server->GetGameInstance()->GetControllerOnlineSettings();
	const TCHAR* const RemoteSection = TEXT("KELP.Configurations");
	SuccessLock = Remote.GetFloat(TEXT("GhostUpdateSuccessTL"), RemoteSection, SuccessLock);
	FailLock = Remote.GetFloat(TEXT("GhostUpdateFailTL"), RemoteSection, FailLock);
}

void UPG2GhostManager::UpdateGhostParams()
{
	if (bWaiting || TimeLock > 0.0f || !Server->IsCheckedIn() || !Server->GetProfilesManager()->IsSynchronized())
		return;
	const UPG2PlayerProfile& Profile = *Server->GetGameInstance()->GetPlayerProfile();
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	int32 StatsSum = 0;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		StatsSum += Fighter.GetStatValue(static_cast<EFighterStat>(Stat));

	const TSharedPtr<FJsonObject> Params = MakeShared<FJsonObject>();
	Params->SetNumberField(TEXT("EloPoints"), Fighter.GetEloRating());
	Params->SetNumberField(TEXT("FightsNumber"), Fighter.GetWins() + Fighter.GetLosses() + Fighter.GetDraws());
	Params->SetNumberField(TEXT("Level"), Profile.GetPlayerLevel());
	Params->SetNumberField(TEXT("StatsSum"), StatsSum);
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		bWaiting = false;
		TimeLock = bSuccess ? SuccessLock : FailLock;
	};
	bWaiting = Server->GetServerApi()->UpdateGhostParams(
		TEXT("GhostPrms"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), Params);
}
