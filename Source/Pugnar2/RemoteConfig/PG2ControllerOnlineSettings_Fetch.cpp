#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "RemoteConfig.h"
#include "Server/PG2ControllerServer.h"
#include "UltimateMobileKit.h"
#include "World/Ticker.h"

void UPG2ControllerOnlineSettings::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	InGameInstance->OnPlayerProfileReplaced.AddUObject(this, &UPG2ControllerOnlineSettings::OnProfileReplaced);
	downloadOnlineSettings();
}

void UPG2ControllerOnlineSettings::BeginDestroy()
{
	ConfigInterface = nullptr;
	Super::BeginDestroy();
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
		ConfigInterface->SetChangeHandler(FSimpleDelegate::CreateUObject(this, &ThisClass::downloadOnlineSettings));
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
	const UPG2GameInstance* Game = GetGameInstance();
	const UPG2ControllerAds* Ads = Game ? Game->GetControllerAds() : nullptr;
	// Whoever watches a video gets what the screen has promised him.
	if (bSuccess && Ads && Ads->IsVideoRunning())
		FTicker::GetCoreTicker().ExecuteNextTick(
			[This = TWeakObjectPtr<ThisClass>(this)]
			{
				if (This.IsValid())
					This->OnFetchCompleted(true);
			});
	else if (bSuccess)
		ConfigInterface->Activate(FOnRemoteConfigCompleted::CreateUObject(this, &ThisClass::OnActivateCompleted));
	else
		OnActivateCompleted(false);
}

void UPG2ControllerOnlineSettings::OnActivateCompleted(bool bSuccess)
{
	bFetchPending = false;
	const bool bHasValues = bSuccess || (ConfigInterface && !ConfigInterface->GetKeys().IsEmpty());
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
	OnInitializedNative.Broadcast(bHasValues, bSuccess);
	OnInitializedEvent.Broadcast(bHasValues);
}
