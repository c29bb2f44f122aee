#pragma once

#include "CoreMinimal.h"
#include "Core/Optional.h"

class FTestGameServer;
struct FTestCertificate;

/** While this lives, the game that saves there finds the server, which has to use that certificate. */
class FServerNearby : FNoncopyable
{
public:
	/** It waits so many frames in a row; then there seems to be no line. */
	FServerNearby(const FTestGameServer& Server, const FTestCertificate& Certificate, const FString& Saved,
		int32 MostFrames = MAX_int32);
	~FServerNearby();

private:
	FDelegateHandle Waiter;
};

/**
 * A play as all others, but with a server, which has to use that certificate. PICTURES says where its pictures go.
 * Returns the exit status, after telling what went wrong. Long waits are over sooner with longer steps.
 */
int RunServerPlay(
	FTestGameServer& Server, const FTestCertificate& Certificate, const TCHAR* Play, TOptional<float> Step = {});
