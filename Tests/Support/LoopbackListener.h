#pragma once

#include "CoreMinimal.h"

/** Lets clients on this machine connect. */
class FLoopbackListener : FNoncopyable
{
public:
	FLoopbackListener();
	~FLoopbackListener();

	int32 GetPort() const { return Port; }
	/** Waits for the next client and gives its socket; below 0 after `Stop`. */
	int Accept() const;
	/** From another thread. */
	void Stop() const;

private:
	const int Socket;
	int32 Port = 0;
};
