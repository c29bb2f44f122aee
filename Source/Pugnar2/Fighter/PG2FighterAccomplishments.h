#pragma once

#include "Core/Array.h"
#include "Core/SharedPointer.h"

class FJsonObject;
class FJsonValue;
class FRecordJson;

/** Trophies of a fighter. The game only keeps them, so that a profile loses nothing by being loaded and saved. */
struct FFighterAccomplishments
{
	TArray<TSharedPtr<FJsonValue>> Entries;
	TSharedPtr<FJsonObject> Record;
	int16 Bronze = 0;
	int16 Silver = 0;
	int16 Gold = 0;
	int16 Platinum = 0;
	/** -1 without one. */
	int16 Title = -1;

	void MapJson(FRecordJson& Json);
	TSharedPtr<FJsonObject> ToJson() const;
	static FFighterAccomplishments FromJson(const TSharedPtr<FJsonObject>& Object);
};
