#pragma once

#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerAccount.h"
#include "Support/GameFixture.h"
#include "Support/TestGameServer.h"

/** The whole game and its server, with the line between them as players have it. */
class FServerGameFixture : public testing::Test
{
protected:
	const FTestCertificate Certificate;
	FTestGameServer Server{&Certificate};
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	/** The settings can be changed when they have arrived, before anybody reads them. */
	void StartGame(bool bWithServer = true, TFunction<void(FPG2OnlineSettingsStore&)> OnSettings = nullptr)
	{
		Game.Stop();
		FFileHelper::SaveUtf8ToFile(Certificate.Pem, *(FPaths::ProjectSavedDir() / TEXT("kelpca.pem")));
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
		if (OnSettings)
			Settings.OnInitializedNative.AddLambda(
				[OnSettings, &Settings](bool, bool) { OnSettings(Settings.GetStore()); });
		if (bWithServer)
			Settings.GetStore().SetSectionFromText(TEXT("KELP_Configurations"),
				FString::Printf(TEXT("{\"Address_PROD\":\"localhost\",\"Port_PROD\":%d}"), Server.GetPort()));
		GameInstance->GetControllerGameLaunch()->StartSequence();
	}
	/** Another device, which has nothing. */
	void ForgetEverything()
	{
		Game.Stop();
		IFileManager::Get().DeleteDirectory(*FPaths::ProjectSavedDir(), false, true);
	}
	bool WaitUntil(TFunctionRef<bool()> IsDone)
	{
		for (int32 Count = 0; Count < 10000 && !IsDone(); ++Count)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Game.Tick(0.01f);
		}
		return IsDone();
	}
	/** Pauses before the game tries something once more don't take their time. */
	bool WaitWithoutPauses(TFunctionRef<bool()> IsDone)
	{
		FClock::Stop(FClock::GetUtc());
		const bool bDone = WaitUntil(
			[&IsDone]
			{
				FClock::Advance(FTimespan::FromSeconds(1));
				return IsDone();
			});
		FClock::Restart();
		return bDone;
	}
	bool WaitForProfile()
	{
		return WaitUntil([this] { return GameInstance->GetProfilesManager()->IsSynchronized(); });
	}
	/** The last that has arrived; null before the first. */
	TSharedPtr<FJsonObject> GetSentProfile()
	{
		const TSharedPtr<FJsonObject> Body =
			ParseJsonObjectText(FString::FromUtf8(Server.GetBody(EServerRequest::SendPackage).c_str()));
		return Body && Body->HasField(TEXT("pckg")) ? UnpackJson(Body->GetStringField(TEXT("pckg"))) : nullptr;
	}
	UPG2ControllerServer& Controller() { return *GameInstance->GetControllerServer(); }
	UPG2PlayerProfile& Profile() { return *GameInstance->GetPlayerProfile(); }
};
