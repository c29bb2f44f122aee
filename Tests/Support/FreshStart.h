#pragma once

#include "Core/Clock.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Shared/PayingTap.h"

#include <gtest/gtest.h>
#include <unistd.h>

/**
 * Gives every test its own empty folder for saved files, and clears it away afterwards. Whatever ran before, in which
 * process, chance begins anew: a test that fails does so again.
 */
class FFreshStart : public testing::EmptyTestEventListener
{
	const FString Folder = FString::Printf(TEXT("/tmp/Pugnar2Tests-%d/"), getpid());
	int32 Count = 0;

	void OnTestStart(const testing::TestInfo& Test) override
	{
		// Settings are remembered by their path, so a test that is repeated needs another.
		FPaths::SetProjectSavedDir(Folder / FString::FromInt(++Count) / Test.test_suite_name() / Test.name());
		FMath::RandInit(1);
		// The last test may have paid a moment ago, where this one taps first.
		FClock::Stop(FClock::GetUtc());
		FClock::Advance(FTimespan::FromSeconds(1.0));
		FPayingTap::PassFrame();
		FClock::Restart();
	}
	void OnTestEnd(const testing::TestInfo&) override { IFileManager::Get().DeleteDirectory(*Folder, false, true); }
};
