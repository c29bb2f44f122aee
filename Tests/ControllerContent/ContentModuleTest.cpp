#include "ControllerContentModule.h"

#include "Core/Async.h"
#include "Support/Test.h"

TEST(ControllerContent, PassesOnWhatTheServiceReports)
{
	FString Events;
	FControllerContentModule& Module = FControllerContentModule::Get();
	Module.BindCallbacks(FOnContentIsInitialized::CreateLambda([&](bool) { Events += TEXT("initialized "); }),
		FOnContentFileDownloadProgress(),
		FOnContentFileDownloadFinished::CreateLambda(
			[&](const FString& FileName, int32 Code) { Events.Appendf(TEXT("%s %d"), *FileName, Code); }));
	const auto ReportAll = []
	{
		FControllerContentModule::ContentIsInitialized(true);
		FControllerContentModule::ContentFileDownloadProgressChange(TEXT("a.pak"), 0.5f);
		FControllerContentModule::ContentFileDownloadFinished(TEXT("a.pak"), 3);
		ProcessGameThreadTasks();
	};
	ReportAll();
	EXPECT_TEXT(Events, TEXT(""));
	EXPECT_TRUE(Module.InitDelegate());
	ReportAll();
	EXPECT_TEXT(Events, TEXT("initialized a.pak 3"));

	// It may go on reporting after the game's end.
	FModuleManager::Get().ShutdownModules();
	ReportAll();
	EXPECT_TEXT(Events, TEXT("initialized a.pak 3"));
}
