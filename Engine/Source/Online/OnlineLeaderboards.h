#pragma once

#include "Core/String.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE_OneParam(FOnLeaderboardFlushed, bool bSuccess);

/** The best players, as a provider shows them. */
class IOnlineLeaderboards
{
public:
	virtual ~IOnlineLeaderboards() = default;

	/** Nothing leaves before the flush. */
	virtual bool WriteLeaderboards(const FString& Name, int32 Score) = 0;
	/** False when nobody is logged in; the answer says so, too. */
	virtual bool FlushLeaderboards(const FString& Name, const FOnLeaderboardFlushed& OnFlushed) = 0;
};
