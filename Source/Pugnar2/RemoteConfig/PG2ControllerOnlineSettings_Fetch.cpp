#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig.h"
#include "Server/PG2ControllerServer.h"
#include "UltimateMobileKit.h"
#include "World/Ticker.h"

void UPG2ControllerOnlineSettings::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Refresh();
}

void UPG2ControllerOnlineSettings::BeginDestroy()
{
	ConfigInterface = nullptr;
	Super::BeginDestroy();
}

void UPG2ControllerOnlineSettings::Refresh()
{
	bWaitingForReady = true;
	downloadOnlineSettings();
}

void UPG2ControllerOnlineSettings::downloadOnlineSettings()
{
	if (bFetchPending)
		return;
	bFetchPending = true;

	IUltimateMobileKit* Kit = IUltimateMobileKit::Get();
	ConfigInterface = Kit ? Kit->GetRemoteConfig() : nullptr;
	const auto OnCompleted = FOnRemoteConfigCompleted::CreateUObject(this, &ThisClass::OnFetchCompleted);
	if (ConfigInterface)
	{
		ConfigInterface->SetChangeHandler(FSimpleDelegate::CreateUObject(this, &ThisClass::Refresh));
		ConfigInterface->Fetch(OnCompleted);
	}
	else
		FTicker::GetCoreTicker().ExecuteNextTick([OnCompleted] { OnCompleted.ExecuteIfBound(false); });
}

void UPG2ControllerOnlineSettings::BeginWithoutService()
{
	Store.FillWithDefaults();
	DetermineLanguageCode();
}

void UPG2ControllerOnlineSettings::OnFetchCompleted(bool bSuccess)
{
	if (bSuccess)
		ConfigInterface->Activate(FOnRemoteConfigCompleted::CreateUObject(this, &ThisClass::OnActivateCompleted));
	else
		OnActivateCompleted(false);
}

void UPG2ControllerOnlineSettings::OnActivateCompleted(bool bSuccess)
{
	bFetchPending = false;
	// Prices and rules stay as they are while somebody plays.
	if (std::exchange(bWaitingForReady, false))
		ApplyValues(bSuccess);
}

void UPG2ControllerOnlineSettings::ApplyValues(bool bFetched)
{
	const bool bHasValues = bFetched || (ConfigInterface && !ConfigInterface->GetKeys().IsEmpty());
	if (bHasValues)
	{
		Store.ForgetDefaults();
		LoadGlossetResources();
		Store.Refresh(*ConfigInterface);
		// What came later has written over the player's experiment.
		const UPG2GameInstance* Game = GetGameInstance();
		if (const UPG2ControllerServer* Server = Game ? Game->GetControllerServer() : nullptr)
			ApplyABTests(Server->GetDeviceId());
	}
	DetermineLanguageCode();
	OnInitializedNative.Broadcast(bHasValues, bFetched);
	OnInitializedEvent.Broadcast(bHasValues);
}
