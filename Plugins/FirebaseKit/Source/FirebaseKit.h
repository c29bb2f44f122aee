#pragma once

#include "Core/Map.h"
#include "Core/Modules/ModuleManager.h"
#include "Core/String.h"

/**
 * What a report about a crash would tell of the minutes before. Reports aren't sent from the machines that this runs
 * on, so the lines end up in the log.
 */
class FFirebaseKitCore : public IModuleInterface
{
public:
	static FFirebaseKitCore& Get();
	virtual void StartupModule() override;

	void Log(const FString& Message);
	void SetCustomKey(const FString& Key, const FString& Value);
	void SetCustomKeyBool(const FString& Key, bool bValue) { SetCustomKey(Key, LexToString(bValue)); }
	void SetCustomKeyInt(const FString& Key, int32 Value) { SetCustomKey(Key, LexToString(Value)); }

	/** The last lines, and all keys. */
	const TArray<FString>& GetLines() const { return Lines; }
	const TMap<FString, FString>& GetKeys() const { return Keys; }

	/** Ends the program at once, to see what becomes of a crash. */
	[[noreturn]] static void ForceCrash();
	/** Logs by which name the developers know this installation. */
	void DebugTokens() const;

private:
	TArray<FString> Lines;
	TMap<FString, FString> Keys;
	bool bInitialized = true;
};
