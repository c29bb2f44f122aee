#pragma once

#include "Controllers/PG2Controller.h"
#include "RemoteConfig/PG2ABTest.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "RemoteConfig/PG2OnlineSettingsStore.h"
#include "PG2ControllerOnlineSettings.generated.h"

class IRemoteConfig;
class UPG2PlayerProfile;

DECLARE_MULTICAST_DELEGATE_TwoParams(FOnOnlineSettingsInitializedNative, bool bHasValues, bool bFetched);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnOnlineSettingsInitialized, bool, bHasValues);

/**
 * The game's configuration, from which every controller reads its settings by key and section.
 * Blanks and full stops in a section's name count as underscores; letter case doesn't matter. Reading never fails: a
 * missing setting gives the caller's default, one of another kind gives 0, false or an empty text.
 */
UCLASS()
class UPG2ControllerOnlineSettings : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/**
	 * The configuration has been brought up to date. Without a network it may still have the values of an earlier run;
	 * without any values, every setting has its default.
	 */
	FOnOnlineSettingsInitializedNative OnInitializedNative;
	UPROPERTY()
	FOnOnlineSettingsInitialized OnInitializedEvent;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void BeginDestroy() override;
	/** Whoever plays now may take part in another experiment. */
	virtual void OnProfileReplaced() override;

	/** Asks the remote service for its values. They only count when somebody waits for them, as Refresh does. */
	UFUNCTION()
	virtual void downloadOnlineSettings();
	/** Brings the configuration up to date, and tells everybody once. */
	void Refresh();

	/** Whoever plays before the service has ever answered has the settings that ship with the game. */
	void BeginWithoutService();

	/** Finds out which experiment the player takes part in, and writes its settings over the others. */
	void ApplyABTests(int32 DeviceId = 0);

	virtual FString GetString(const FString& Key, const FString& Section, const FString& Default = FString()) const;
	virtual float GetFloat(const FString& Key, const FString& Section, float Default = 0.0f) const;
	/** Cuts off a fraction. */
	virtual int32 GetInt(const FString& Key, const FString& Section, int32 Default = 0) const;
	/** How many there are of something: not less than none, and no more than the game could go through. */
	int32 GetCount(const FString& Key, const FString& Section, int32 Default = 0) const;
	virtual bool GetBool(const FString& Key, const FString& Section, bool bDefault = false) const;
	/** Leaves the text as it is when there is no such setting. */
	virtual bool TryGetString(const FString& Key, const FString& Section, FString& OutText) const;
	/** Like GetInt, but values of "AllResources" may be overridden by "AllResources_Override". */
	int32 GetIntWithOverride(const FString& Key, const FString& Section, int32 Default = 0) const;

	/** A text of several pieces. They are trimmed, empty ones are dropped; the default is split the same way. */
	TArray<FString> GetStringArray(const FString& Key, const FString& Section, const FString& Default = FString(),
		const TCHAR* Separator = TEXT(",")) const;
	/** What isn't a number counts as 0. */
	TArray<int32> GetIntArray(const FString& Key, const FString& Section, const FString& Default = FString()) const;
	TArray<float> GetFloatArray(const FString& Key, const FString& Section, const FString& Default = FString()) const;
	/** One piece of such a text. */
	FString GetStringFromList(const FString& Key, const FString& Section, int32 Index,
		const FString& Default = FString(), const TCHAR* Separator = TEXT(",")) const;
	int32 GetIntFromList(const FString& Key, const FString& Section, int32 Index, int32 Default = 0,
		const TCHAR* Separator = TEXT(",")) const;

	bool HasConfigSection(const FString& Section) const;
	/** The keys of a section in their order. */
	virtual TArray<FString> GetSectionKeys(const FString& Section) const;
	/** The rows of a table. Each is a section of its own, and this gives their names. */
	TArray<FString> GetResourceUIDs(const FString& Table) const;
	/** All texts of a section. "ResourceUID" is the section's name, and so is "Name" unless it has one. */
	FPG2ConfigRow GetRow(const FString& Section) const;
	TArray<FPG2ConfigRow> GetRows(const FString& Table) const;
	/** The objects in "Items" of the sections Name, Name1 to Name9. */
	void CollectSectionItems(const FString& Name, TArray<TSharedPtr<FJsonObject>>& OutItems) const;

	/** A text that came with the configuration, in the game's language or another. Without a translation, the key. */
	FString GetGlossetText(const FString& Category, const FString& Key) const;
	FString GetGlossetText(const FString& Category, const FString& Key, const FString& Language) const;

	/** After a change of the game's language. Texts come in English where the configuration has no others. */
	void DetermineLanguageCode();

	/** Writes two lists into the folder of the logs: all sections there are, and those that were asked for. */
	void DumpConfigFiles() const;

	/** Where sections are put in, by tests as well. */
	FPG2OnlineSettingsStore& GetStore() { return Store; }

	/** "X=1 Y=2 Z=3" or "1,2,3"; any other text leaves the vector as it is. */
	static bool ParseVectorText(const FString& Text, FVector& OutVector);
	/** The value is left as it is when the text isn't an array, or an object, as asked. */
	static bool ParseJsonText(const FString& Text, TSharedPtr<FJsonValue>& OutValue, bool bAsArray);

private:
	FPG2OnlineSettingsStore Store;
	TSharedPtr<IRemoteConfig> ConfigInterface;
	bool bFetchPending = false;
	bool bWaitingForReady = false;
	/** "en", "de", "zh_Hans" */
	FString LanguageCode = TEXT("en");

	void LoadGlossetResources();
	void OnFetchCompleted(bool bSuccess);
	void OnActivateCompleted(bool bSuccess);
	void ApplyValues(bool bFetched);

	/** Those that this player may be in. */
	TArray<FPG2ABTest> EligibleABTests;
	/** Whose settings are written over the others. */
	FString AppliedABTest;
	int32 AppliedTreatment = 0;

	void ReadABTests(int32 DeviceId);
	bool IsMeantForUs(const FString& Prefix) const;
	const FPG2ABTest* FindABTest(const FString& Id) const;
	bool AssignByDevice(UPG2PlayerProfile& Profile, int32 DeviceId);
	bool AssignByChance(UPG2PlayerProfile& Profile);
	void AssignABTest(UPG2PlayerProfile& Profile, const FString& Id, int32 Treatment);
	void ApplyAssignedTreatment(const UPG2PlayerProfile& Profile);

	/** Null when there is no such setting. */
	TSharedPtr<FJsonValue> FindValue(const FString& Key, const FString& Section) const;
};
