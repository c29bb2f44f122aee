#include "Core/Log.h"
#include "Object/AssetFiles.h"
#include "Platform/PicturesAhead.h"
#include "Support/Area.h"
#include "Support/GameProcess.h"
#include "Support/FreshStart.h"
#include "Support/TestDevice.h"

#include <cstdio>
#include <cstdlib>

#ifdef PUGNAR_SANITIZE
/** Who asked for a piece of memory is told, but not all of his callers: every text would pay for that. */
extern "C" const char* __asan_default_options()
{
	return "malloc_context_size=12";
}
/** Graphics drivers keep some memory until the end, and what belonged to a lost card can't be given back. */
extern "C" const char* __lsan_default_suppressions()
{
	return "leak:_dri.so\nleak:FCanvasTools::Get\nleak:TakeCard\n";
}
#endif

int main(int Count, char** Arguments)
{
	// A picture that is only half read would be taken for lost memory.
	std::atexit(&FPicturesAhead::Finish);
	if (FGameProcess::IsGame(Count, Arguments))
		return FGameProcess::Run(Count, Arguments);
	if (FTestDevice::IsDevice(Count, Arguments))
		return FTestDevice::Run(Arguments);
	testing::InitGoogleTest(&Count, Arguments);
	// What the tests provoke would drown what went wrong; those that care listen to the log themselves.
	FLog::SetPrinted(ELogVerbosity::Fatal);
	// Where they were made already, the sanitizers needn't watch how bodies are sculpted for each test.
	FAssetFiles::Mount(TEXT("Build/dev/Content/Meshes"));
	FAssetFiles::Mount(TEXT("Content"));
	const std::string Option = Count > 1 ? Arguments[1] : "";
	const std::string AreaOption = "--area=";
	if (Option.rfind(AreaOption, 0) == 0 && !SelectArea(Option.substr(AreaOption.size())))
	{
		std::fprintf(stderr, "This build has no tests from Tests/%s. TEST_AREAS may leave them out.\n",
			Option.c_str() + AreaOption.size());
		return 1;
	}

	testing::UnitTest::GetInstance()->listeners().Append(new FFreshStart);
	const int Status = RUN_ALL_TESTS();
	const testing::UnitTest& All = *testing::UnitTest::GetInstance();
	std::printf("%d passed, %d failed\n", All.successful_test_count(), All.failed_test_count());
	return Status;
}
