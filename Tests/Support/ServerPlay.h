#pragma once

#include "Core/Optional.h"

class FTestGameServer;
struct FTestCertificate;

/**
 * A play as all others, but with a server, which has to use that certificate. PICTURES says where its pictures go.
 * Returns the exit status, after telling what went wrong. Long waits are over sooner with longer steps.
 */
int RunServerPlay(
	FTestGameServer& Server, const FTestCertificate& Certificate, const TCHAR* Play, TOptional<float> Step = {});
