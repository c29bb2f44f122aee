#pragma once

#include "Fighter/PG2FightRecord.h"
#include "Fighter/PG2FighterStats.h"

class FJsonObject;

/** Who the fighter is and what it has achieved. */
struct FFighterBasicInfo
{
	FString Name = TEXT("ENEMY");
	FString CountryCode = TEXT("PL");
	EFighterSpecialization Specialization = EFighterSpecialization::EFS_None;
	/** The rating in online fights. */
	int32 BasicValue = 0;
	FFightRecord Record;
	FFighterStats Stats;

	FProfileChangedEvent OnChanged;

	void SetName(const FString& NewName);
	FFighterBasicInfo SetNationality(const FString& Code);
	/** What the fighter earned: it counts for the level. */
	void AddExperience(int32 Amount);

	void MapJson(FRecordJson& Json);
	TSharedPtr<FJsonObject> ToJson() const;
	static FFighterBasicInfo FromJson(const TSharedPtr<FJsonObject>& Object);

private:
	void RaiseChanged(const FString& Text) { OnChanged.Raise(EProfileChangeType::EPCT_BasicInfoChanged, Text); }
};
