#pragma once

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

/** The settings of one section, for whoever reads several of them. Defaults are as in `UPG2ControllerOnlineSettings`. */
class FConfigSection
{
public:
	FConfigSection(const UPG2ControllerOnlineSettings& InSettings, const FString& InName)
		: Settings(InSettings), Name(InName)
	{
	}

	FString GetString(const FString& Key, const FString& Default = FString()) const
	{
		return Settings.GetString(Key, Name, Default);
	}
	float GetFloat(const FString& Key, float Default = 0.0f) const { return Settings.GetFloat(Key, Name, Default); }
	int32 GetInt(const FString& Key, int32 Default = 0) const { return Settings.GetInt(Key, Name, Default); }
	int32 GetCount(const FString& Key, int32 Default = 0) const { return Settings.GetCount(Key, Name, Default); }
	bool GetBool(const FString& Key, bool bDefault = false) const { return Settings.GetBool(Key, Name, bDefault); }
	TArray<FString> GetStringArray(
		const FString& Key, const FString& Default = FString(), const TCHAR* Separator = TEXT(",")) const
	{
		return Settings.GetStringArray(Key, Name, Default, Separator);
	}
	TArray<int32> GetIntArray(const FString& Key, const FString& Default = FString()) const
	{
		return Settings.GetIntArray(Key, Name, Default);
	}
	TArray<float> GetFloatArray(const FString& Key, const FString& Default = FString()) const
	{
		return Settings.GetFloatArray(Key, Name, Default);
	}

private:
	const UPG2ControllerOnlineSettings& Settings;
	FString Name;
};
