#include "ControllerContentModule.h"

#include "Core/Async.h"

IMPLEMENT_MODULE(FControllerContentModule, ControllerContent);

FControllerContentModule& FControllerContentModule::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FControllerContentModule>(TEXT("ControllerContent"));
}

void FControllerContentModule::BindCallbacks(const FOnContentIsInitialized& InOnIsInitialized,
	const FOnContentFileDownloadProgress& InOnFileDownloadProgress,
	const FOnContentFileDownloadFinished& InOnFileDownloadFinished)
{
	OnIsInitialized = InOnIsInitialized;
	OnFileDownloadProgress = InOnFileDownloadProgress;
	OnFileDownloadFinished = InOnFileDownloadFinished;
}

void FControllerContentModule::ContentIsInitialized(bool bInitialized)
{
	Report([=](const FControllerContentModule& Module) { Module.OnIsInitialized.ExecuteIfBound(bInitialized); });
}

void FControllerContentModule::ContentFileDownloadProgressChange(const FString& FileName, float Progress)
{
	Report([=](const FControllerContentModule& Module)
		{ Module.OnFileDownloadProgress.ExecuteIfBound(FileName, Progress); });
}

void FControllerContentModule::ContentFileDownloadFinished(const FString& FileName, int32 ErrorCode)
{
	Report([=](const FControllerContentModule& Module)
		{ Module.OnFileDownloadFinished.ExecuteIfBound(FileName, ErrorCode); });
}

void FControllerContentModule::Report(TFunction<void(const FControllerContentModule&)> Event)
{
	AsyncTask(ENamedThreads::GameThread,
		[Event = MoveTemp(Event)]
		{
			const IModuleInterface* Module = FModuleManager::Get().GetModule(TEXT("ControllerContent"));
			if (Module && static_cast<const FControllerContentModule*>(Module)->bListening)
				Event(static_cast<const FControllerContentModule&>(*Module));
		});
}
