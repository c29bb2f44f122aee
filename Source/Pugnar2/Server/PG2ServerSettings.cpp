#include "Server/PG2ServerSettings.h"

#include "Core/Config/ConfigCache.h"

FServerConnectionSettings FServerConnectionSettings::Load()
{
	FServerConnectionSettings Settings;
	const TCHAR* const Section = TEXT("ServerConnection");
	const auto Read = [Section]<typename T>(const TCHAR* Key, T& Value)
	{
		if constexpr (std::is_same_v<T, FString>)
			GConfig->GetString(Section, Key, Value, GGameIni);
		else if constexpr (std::is_same_v<T, bool>)
			GConfig->GetBool(Section, Key, Value, GGameIni);
		else if constexpr (std::is_same_v<T, float>)
			GConfig->GetFloat(Section, Key, Value, GGameIni);
		else
			GConfig->GetInt(Section, Key, Value, GGameIni);
	};
	Read(TEXT("Address_PROD"), Settings.Address);
	Read(TEXT("Port"), Settings.Port);
	Read(TEXT("HeartBeatEnabled"), Settings.HeartBeatEnabled);
	Read(TEXT("HeartBeatPeriod"), Settings.HeartBeatPeriod);
	Read(TEXT("MaxMissedBeats"), Settings.MaxMissedBeats);
	Read(TEXT("MaxUnsentBeats"), Settings.MaxUnsentBeats);
	Read(TEXT("QuickReconnectPeriod"), Settings.QuickReconnectPeriod);
	Read(TEXT("LongReconnectPeriod"), Settings.LongReconnectPeriod);
	Read(TEXT("MaxQuickReconnections"), Settings.MaxQuickReconnections);
	Read(TEXT("AutomaticReconnection"), Settings.AutomaticReconnection);
	Read(TEXT("TimestampsInMiliseconds"), Settings.TimestampsInMiliseconds);
	Read(TEXT("DefaultAskTimeOut"), Settings.DefaultAskTimeOut);
	Read(TEXT("DefaultGlobalTimeLockValue"), Settings.DefaultGlobalTimeLockValue);
	Read(TEXT("StartDelay"), Settings.StartDelay);
	Read(TEXT("Version"), Settings.Version);
	Read(TEXT("DeviceIdKey"), Settings.DeviceIdKey);
	GConfig->GetInt(TEXT("GameInfo"), TEXT("AppId"), Settings.AppId, GGameIni);
	GConfig->GetString(TEXT("GameInfo"), TEXT("GameVersion"), Settings.GameVersion, GGameIni);
	return Settings;
}
