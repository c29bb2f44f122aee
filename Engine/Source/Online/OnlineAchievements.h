#pragma once

#include "Core/Map.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE_OneParam(FOnAchievementsDone, bool bSuccess);

/** What the player has achieved, as a provider shows it. */
class IOnlineAchievements
{
public:
	virtual ~IOnlineAchievements() = default;

	/** Each with the percentage that is reached. Tells of each by itself. */
	virtual void WriteAchievements(const TMap<FString, float>& Achievements, const FOnAchievementsDone& OnDone) = 0;
};
