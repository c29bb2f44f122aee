#pragma once

#include "Core/Config/ConfigFile.h"

/**
 * The configuration, by file, section and key. Each file has two layers: `Config/Default<Name>.ini`, which ships with
 * the game, and below the saved folder what was set since. A missing key leaves the caller's variable untouched.
 */
class FConfigCacheIni
{
public:
	bool GetString(const TCHAR* Section, const TCHAR* Key, FString& Out, const FString& File);
	bool GetInt(const TCHAR* Section, const TCHAR* Key, int32& Out, const FString& File);
	bool GetFloat(const TCHAR* Section, const TCHAR* Key, float& Out, const FString& File);
	bool GetDouble(const TCHAR* Section, const TCHAR* Key, double& Out, const FString& File);
	bool GetBool(const TCHAR* Section, const TCHAR* Key, bool& Out, const FString& File);
	/** How many there are. */
	int32 GetArray(const TCHAR* Section, const TCHAR* Key, TArray<FString>& Out, const FString& File);
	/** Null when there is none. Holds until something is set. */
	const FConfigSection* GetSection(const TCHAR* Section, const FString& File);
	bool DoesSectionExist(const TCHAR* Section, const FString& File) { return GetSection(Section, File) != nullptr; }

	/** Written to the disk at once. */
	void SetString(const TCHAR* Section, const TCHAR* Key, const TCHAR* Value, const FString& File);
	void SetInt(const TCHAR* Section, const TCHAR* Key, int32 Value, const FString& File);
	void SetFloat(const TCHAR* Section, const TCHAR* Key, float Value, const FString& File);
	void SetDouble(const TCHAR* Section, const TCHAR* Key, double Value, const FString& File);
	void SetBool(const TCHAR* Section, const TCHAR* Key, bool bValue, const FString& File);
	void SetArray(const TCHAR* Section, const TCHAR* Key, const TArray<FString>& Values, const FString& File);
	/** Back to what ships with the game. */
	void RemoveKey(const TCHAR* Section, const TCHAR* Key, const FString& File);
	/** Everything is on the disk already; true as the first argument reads the file anew. */
	void Flush(bool bRead, const FString& File);
};

/** Ready before `main`. */
inline constinit FConfigCacheIni GConfigCache;
inline constinit FConfigCacheIni* const GConfig = &GConfigCache;

inline const FString GEngineIni = TEXT("Engine");
inline const FString GGameIni = TEXT("Game");
inline const FString GInputIni = TEXT("Input");
inline const FString GGameUserSettingsIni = TEXT("GameUserSettings");
inline const FString GDeviceProfilesIni = TEXT("DeviceProfiles");
