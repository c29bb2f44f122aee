#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Set.h"
#include "PG2ControllerContent.generated.h"

class UPG2ContentLoader;
class UPG2ContentLoaderPackage;

/** Has the content loaded that the next screens and fights need, so that nobody waits for it later. */
UCLASS()
class UPG2ControllerContent : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;

	UPG2ContentLoader* GetContentLoader() const { return ContentLoader; }

	/** The game can't go on without it. Such packages load one after the other. */
	void AddNecessaryPackage(UPG2ContentLoaderPackage* Package);
	bool IsPackageLoading(bool bNecessaryOnly) const
	{
		return !NecessaryPackages.IsEmpty() || (!bNecessaryOnly && CurrentOptionalPackage);
	}

	/** Finds out for which career stages the configuration names content, in their order. */
	void BuildStageList();
	/**
	 * Loads what a stage can't do without and then, at leisure, what it would like to have. A stage that wishes for
	 * nothing gives its time to those before it. Nothing new begins while something of the kind still loads.
	 */
	void PrepareStageContent(const FString& StageName, bool bSkipOptional, bool bSkipNecessary);

private:
	UPROPERTY()
	UPG2ContentLoader* ContentLoader;
	/** The first one loads, the others wait. */
	UPROPERTY()
	TArray<UPG2ContentLoaderPackage*> NecessaryPackages;

	UPROPERTY()
	UPG2ContentLoaderPackage* CurrentOptionalPackage;
	TArray<FString> Stages;
	/** The lists of stages that are loaded or on their way. */
	TSet<FString> CollectedLists;

	UPG2ContentLoaderPackage* CollectOptionalContent(const FString& StageName);
	UPG2ContentLoaderPackage* CollectLists(const TArray<FString>& Lists);
	void AddContent(UPG2ContentLoaderPackage& Package, const FString& Entry) const;

	void StartNecessaryPackage();
	void OnNecessaryPackageEnded();
};
