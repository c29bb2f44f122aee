#include "Fighter/PG2FighterBasicInfo.h"

#include "Fighter/PG2RecordJson.h"

void FFighterBasicInfo::SetName(const FString& NewName)
{
	Name = NewName;
	RaiseChanged(TEXT("FighterName=") + Name);
}

FFighterBasicInfo FFighterBasicInfo::SetNationality(const FString& Code)
{
	CountryCode = Code;
	RaiseChanged(TEXT("Nationality=") + CountryCode);
	return *this;
}

void FFighterBasicInfo::AddExperience(int32 Amount)
{
	const int32 LevelBefore = Stats.GetLevel();
	Stats.SetExperience(Stats.Experience + Amount);
	RaiseChanged(TEXT("Experience=") + FString::FromInt(Stats.Experience));
	if (Stats.ExperienceLevel != LevelBefore)
		RaiseChanged(TEXT("Level=") + FString::FromInt(Stats.ExperienceLevel + 1));
}

void FFighterBasicInfo::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("N"), Name);
	Json.Map(TEXT("O"), CountryCode);
	Json.Map(TEXT("X"), Specialization);
	// The statistics hold the same number in full. Of an object without them, this is the experience.
	uint32 Experience = static_cast<uint32>(Stats.Experience);
	Json.Map(TEXT("E"), Experience);
	if (Json.IsReading())
		Stats.Experience = Experience;
	Json.Map(TEXT("R"), Record);
	Json.Map(TEXT("S"), Stats);
	Json.MapUnless(TEXT("ER"), BasicValue, 0);
}

TSharedPtr<FJsonObject> FFighterBasicInfo::ToJson() const
{
	return FRecordJson::Write(*this);
}

FFighterBasicInfo FFighterBasicInfo::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FFighterBasicInfo Info;
	Info.Name.Empty();
	FRecordJson::Read(Object, Info);
	if (!Object || !Object->HasTypedField<EJson::String>(TEXT("O")))
		Info.CountryCode.Empty();
	return Info;
}
