/*
 * Plays a download service on the game's ticker. Fetch queues a name, Download moves all queued
 * files on by one step at each tick, and a file that ends well goes from Missing to Fetched, from
 * where Clean can bring it back. News goes through the static functions into Report, which queues
 * it for the game's thread and only there finds the module and its callbacks. BindCallbacks and
 * InitDelegate must have been called by then, or the news is dropped.
 */
#include "ControllerContentModule.h"

#include "Core/Async.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogContentService, Log, All);
IMPLEMENT_MODULE(FControllerContentModule, ControllerContent);

namespace
{
// Read anew at each tick, so a change also affects downloads that have already begun.
TAutoConsoleVariable<int32> CVarError(TEXT("content.Error"), 0, TEXT("How downloads end: 0 well, 3 for want of space"));

const FAutoConsoleCommand MissingCommand(TEXT("content.Missing"), TEXT("Files that have to be fetched: FILE..."),
	[](const TArray<FString>& Words)
	{
		for (const FString& Word : Words)
			FControllerContentModule::Get().AddMissing(Word);
	});
}

FControllerContentModule& FControllerContentModule::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FControllerContentModule>(TEXT("ControllerContent"));
}

void FControllerContentModule::ShutdownModule()
{
	// The ticker holds a raw pointer to this module and can't notice its end, so it must be
	// removed here.
	FTicker::GetCoreTicker().RemoveTicker(DownloadTicker);
}

void FControllerContentModule::BindCallbacks(const FOnContentIsInitialized& InOnIsInitialized,
	const FOnContentFileDownloadProgress& InOnFileDownloadProgress,
	const FOnContentFileDownloadFinished& InOnFileDownloadFinished)
{
	OnIsInitialized = InOnIsInitialized;
	OnFileDownloadProgress = InOnFileDownloadProgress;
	OnFileDownloadFinished = InOnFileDownloadFinished;
}

// --- The service

void FControllerContentModule::Start(const FContentSource& Source)
{
	PG_LOG(LogContentService, Log, TEXT("Content %s of %s for %s from %s"), *Source.Version, *Source.AppId,
		*Source.Platform, *Source.Address);
	ContentIsInitialized(true);
}

void FControllerContentModule::Fetch(const FString& FileName)
{
	constexpr float SecondsBetweenReports = 0.1f;
	// A second request for a name that is under way changes nothing, and its progress goes on.
	if (!Downloads.ContainsByPredicate([&](const FDownload& Each) { return Each.FileName == FileName; }))
		Downloads.Add({FileName});
	// One ticker serves all downloads. A valid handle means that it is running.
	if (!DownloadTicker.IsValid())
		DownloadTicker = FTicker::GetCoreTicker().AddTicker(
			FTickerDelegate::CreateRaw(this, &FControllerContentModule::Download), SecondsBetweenReports);
}

// A file takes eight ticks, about 0.8 seconds: 8 * 0.125 is exactly 1.0 in binary, so no rounding
// adds a ninth. Progress of 1.0 is told before the end is.
bool FControllerContentModule::Download(float)
{
	constexpr float Step = 0.125f;
	const int32 ErrorCode = CVarError.GetValueOnGameThread();
	for (FDownload& Each : Downloads)
	{
		Each.Progress += Step;
		ContentFileDownloadProgressChange(Each.FileName, Each.Progress);
		if (Each.Progress < 1.0f)
			continue;
		// After an error the file stays missing and can be fetched again. A name that wasn't
		// missing isn't put in Fetched, so Clean won't make it so.
		if (ErrorCode == NoError && Missing.Remove(Each.FileName) > 0)
			Fetched.Add(Each.FileName);
		ContentFileDownloadFinished(Each.FileName, ErrorCode);
	}
	// Done after the loop, which must not lose elements while it runs. Callbacks can't disturb it
	// either, as Report only queues them.
	Downloads.RemoveAll([](const FDownload& Each) { return Each.Progress >= 1.0f; });
	// Returning false takes the ticker off, and the reset handle lets the next Fetch add a new
	// one.
	if (Downloads.IsEmpty())
		DownloadTicker.Reset();
	return DownloadTicker.IsValid();
}

void FControllerContentModule::Cancel(const FString& FileName)
{
	// The ticker is left alone: with an empty list, the next Download ends it. Missing keeps the
	// name.
	Downloads.RemoveAll([&](const FDownload& Each) { return FileName.IsEmpty() || Each.FileName == FileName; });
}

bool FControllerContentModule::Clean()
{
	// The exchange empties Fetched as it hands its names over, so a second call adds nothing.
	Missing.Append(std::exchange(Fetched, {}));
	return true;
}

// --- What it tells

void FControllerContentModule::ContentIsInitialized(bool bInitialized)
{
	// Captured by copy here and below, since the event runs after the caller's arguments are gone.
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
			// Looked up when the task runs instead of being captured, as the module may have been
			// unloaded in between.
			const IModuleInterface* Module = FModuleManager::Get().GetModule(TEXT("ControllerContent"));
			if (Module && static_cast<const FControllerContentModule*>(Module)->bListening)
				Event(static_cast<const FControllerContentModule&>(*Module));
		});
}
