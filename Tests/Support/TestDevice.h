#pragma once

#include "CoreMinimal.h"

#include <cstdio>
#include <set>
#include <string>

#include <sys/types.h>

/** What a device's player sees after he has done something. */
struct FTestDeviceState
{
	/** It took him until then. */
	int64 Time = 0;
	/** All that he ever got on any device, by names that a test gives. */
	std::set<std::string> Things;
	/** Where he has to choose between two profiles, what is in the other one. */
	std::set<std::string> OtherThings;
	/** What he has paid for on this device, whether he has got it or not. */
	std::set<std::string> Bills;
	bool bAsked = false;
	/** He has to choose between two accounts, and may not see yet what is in the other one. */
	bool bOtherAccount = false;
	/** The server knows all of it. */
	bool bUploaded = false;
};

/**
 * A device with the whole game, in a program of its own, which is this one once more. It does what it is told and then
 * stands still, so that a test decides what happens on which device, and when. Its clock runs while it waits for
 * nobody, and quickly.
 */
class FTestDevice : FNoncopyable
{
public:
	FTestDevice(int32 Port, const std::string& Certificate);
	~FTestDevice();

	/**
	 * A word and what it needs, "-" for nothing: open, close, earn NAME, win NUMBER in the career, buy PRODUCT, spend a
	 * diamond for gloves with a NAME, box, which begins a fight, bell NAME, which wins it, wait SECONDS, look through
	 * the menus, wake after a sleep, offline, online, login to a social network, logout, and keep or take where he has
	 * to choose. The world's time in seconds has gone on without a device that stood still.
	 *
	 * The game then has a second, and time for all answers. After a word with "!" it has no more than a frame.
	 */
	FTestDeviceState Do(const std::string& Command, int64 Time);
	/** Both belong to the same account at the platform's store, which knows there what was paid for here. */
	void ShareStoreWith(const FTestDevice& Other) const;
	/** The battery is empty. */
	void Kill();

	/** What this program does when it is started as a device; the usual tests don't run then. */
	static bool IsDevice(int32 Count, char** Arguments);
	static int32 Run(char** Arguments);

private:
	std::string Folder;
	const int32 Port;
	pid_t Process = -1;
	FILE* Commands = nullptr;
	FILE* Answers = nullptr;

	void Start();
};
