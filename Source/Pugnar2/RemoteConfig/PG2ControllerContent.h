#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Set.h"
#include "PG2ControllerContent.generated.h"

class FControllerContentModule;
class UPG2ContentLoader;
class UPG2ContentLoaderPackage;
struct FCustomizable;

/** From 0 to 1. */
DECLARE_DELEGATE_OneParam(FOnContentFileProgress, float);
/** 0 when all went well. */
DECLARE_DELEGATE_OneParam(FOnContentFileFetched, int32 ErrorCode);

/**
 * Has the content loaded that the next screens and fights need, so that nobody waits for it later. What isn't on the
 * device yet is fetched before.
 */
UCLASS()
class UPG2ControllerContent : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;

	UPG2ContentLoader* GetContentLoader() const { return ContentLoader; }

	// Files that somebody still has to fetch

	bool IsFileMissing(const FString& FileName) const;
	/** The second one runs in any case, unless the download is cancelled. */
	void FetchFile(
		const FString& FileName, const FOnContentFileProgress& OnProgress, const FOnContentFileFetched& OnFetched);
	void CancelDownload(const FString& FileName);
	bool IsDownloading() const { return !Files.IsEmpty(); }

	/** The game can't go on without it. Such packages load one after the other. */
	void AddNecessaryPackage(UPG2ContentLoaderPackage* Package);
	bool IsPackageLoading(bool bNecessaryOnly) const
	{
		return !NecessaryPackages.IsEmpty() || (!bNecessaryOnly && CurrentOptionalPackage);
	}

	/** The stages of the career in their order, behind the one that the career begins with. */
	void BuildStageList();
	/**
	 * Loads what a stage can't do without and then, at leisure, what it would like to have. A stage that wishes for
	 * nothing gives its time to those before it. Nothing new begins while something of the kind still loads.
	 */
	void PrepareStageContent(const FString& StageName, bool bSkipOptional, bool bSkipNecessary);

private:
	struct FContentFile
	{
		FString FileName;
		FOnContentFileProgress OnProgress;
		FOnContentFileFetched OnFetched;
	};

	FControllerContentModule* Service = nullptr;
	TArray<FContentFile> Files;
	/** The player knows of it. */
	bool bLackOfSpace = false;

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

	void StartService();
	void OnServiceReady(bool bReady);
	void OnFileProgress(const FString& FileName, float Progress);
	void OnFileFetched(const FString& FileName, int32 ErrorCode);
	void GiveUpDownloads(bool bTellPlayer);

	UPG2ContentLoaderPackage* CollectOptionalContent(const FString& StageName);
	UPG2ContentLoaderPackage* CollectLists(const TArray<FString>& Lists);
	void AddContent(UPG2ContentLoaderPackage& Package, const FString& Entry) const;
	/** Items that an entry means without naming them, such as "PlayerEquippedAssets". */
	TArray<const FCustomizable*> FindItems(const FString& Entry) const;

	void StartNecessaryPackage();
	void OnNecessaryPackageEnded();
};
