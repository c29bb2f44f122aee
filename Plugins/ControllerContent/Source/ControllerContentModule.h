#pragma once

#include "Core/Modules/ModuleManager.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE_OneParam(FOnContentIsInitialized, bool bInitialized);
DECLARE_DELEGATE_TwoParams(FOnContentFileDownloadProgress, const FString& FileName, float Progress);
DECLARE_DELEGATE_TwoParams(FOnContentFileDownloadFinished, const FString& FileName, int32 ErrorCode);

/** Who offers which files, and to whom. */
struct FContentSource
{
	FString Address;
	FString FileNames;
	FString AppId;
	FString Version;
	FString Platform;
};

/**
 * Fetches content that isn't on the device yet. All of it comes with this program, so the service is played: it fetches
 * the files that "content.Missing FILE..." names once more, and "content.Error 3" leaves no room for them.
 */
class FControllerContentModule : public IModuleInterface
{
public:
	/** The end of a download: all went well, or the device is full. */
	static constexpr int32 NoError = 0;
	static constexpr int32 NoSpace = 3;

	static FControllerContentModule& Get();
	virtual void ShutdownModule() override;

	/** Run on the game's thread. They take the place of earlier ones. */
	void BindCallbacks(const FOnContentIsInitialized& InOnIsInitialized,
		const FOnContentFileDownloadProgress& InOnFileDownloadProgress,
		const FOnContentFileDownloadFinished& InOnFileDownloadFinished);
	/** From now on the service is listened to. */
	bool InitDelegate() { return bListening = true; }

	/** The service says when it is ready. */
	static void Start(const FContentSource& Source);
	bool IsMissing(const FString& FileName) const { return Missing.Contains(FileName); }
	void Fetch(const FString& FileName);
	/** Nothing more is heard of it; of none without a name. */
	void Cancel(const FString& FileName = FString());
	/** Whatever was fetched has to be fetched anew. */
	bool Clean();

	// For the service, from any thread.
	static void ContentIsInitialized(bool bInitialized);
	static void ContentFileDownloadProgressChange(const FString& FileName, float Progress);
	static void ContentFileDownloadFinished(const FString& FileName, int32 ErrorCode);

	/** For whoever plays the service. */
	void AddMissing(const FString& FileName) { Missing.AddUnique(FileName); }

private:
	struct FDownload
	{
		FString FileName;
		float Progress = 0.0f;
	};

	FOnContentIsInitialized OnIsInitialized;
	FOnContentFileDownloadProgress OnFileDownloadProgress;
	FOnContentFileDownloadFinished OnFileDownloadFinished;
	bool bListening = false;

	TArray<FString> Missing;
	TArray<FString> Fetched;
	TArray<FDownload> Downloads;
	FDelegateHandle DownloadTicker;

	bool Download(float DeltaTime);
	static void Report(TFunction<void(const FControllerContentModule&)> Event);
};
