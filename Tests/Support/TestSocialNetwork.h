#pragma once

#include "Support/TestHttpServer.h"

#include <mutex>

/**
 * The social network's web address, where Rocky has a friend who plays, and sixty who don't. While this lives, the
 * device has the network.
 */
class FTestSocialNetwork : FNoncopyable
{
public:
	FTestSocialNetwork();
	~FTestSocialNetwork();

	/** From now on, whatever is asked. */
	std::atomic<bool> bBroken = false;
	/** It doesn't tell of friends yet. */
	std::atomic<bool> bSlow = false;
	/** "POST me/scores" and the like, in their order. */
	FString TakeRequests();
	/** Of the last one. */
	FString GetParameters() const;

private:
	mutable std::mutex Lock;
	FString Requests;
	FString Parameters;
	/** The last member, because its thread uses the others. */
	FTestHttpServer Server;

	std::string Answer(const FTestHttpServer::FRequest& Request);
};
