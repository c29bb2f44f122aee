#pragma once

#include "Core/Modules/ModuleManager.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE_OneParam(FOnContentIsInitialized, bool bInitialized);
DECLARE_DELEGATE_TwoParams(FOnContentFileDownloadProgress, const FString& FileName, float Progress);
DECLARE_DELEGATE_TwoParams(FOnContentFileDownloadFinished, const FString& FileName, int32 ErrorCode);

/** Passes on what a service that downloads content reports. This program has none, so everything is there already. */
class FControllerContentModule : public IModuleInterface
{
public:
	static FControllerContentModule& Get();

	/** Run on the game's thread. They take the place of earlier ones. */
	void BindCallbacks(const FOnContentIsInitialized& InOnIsInitialized,
		const FOnContentFileDownloadProgress& InOnFileDownloadProgress,
		const FOnContentFileDownloadFinished& InOnFileDownloadFinished);
	/** From now on the service is listened to. */
	bool InitDelegate() { return bListening = true; }

	// For the service, from any thread.
	static void ContentIsInitialized(bool bInitialized);
	static void ContentFileDownloadProgressChange(const FString& FileName, float Progress);
	static void ContentFileDownloadFinished(const FString& FileName, int32 ErrorCode);

private:
	FOnContentIsInitialized OnIsInitialized;
	FOnContentFileDownloadProgress OnFileDownloadProgress;
	FOnContentFileDownloadFinished OnFileDownloadFinished;
	bool bListening = false;

	static void Report(TFunction<void(const FControllerContentModule&)> Event);
};
