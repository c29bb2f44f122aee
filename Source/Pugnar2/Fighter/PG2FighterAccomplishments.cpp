#include "Fighter/PG2FighterAccomplishments.h"

#include "Fighter/PG2RecordJson.h"

void FFighterAccomplishments::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("F"), Entries);
	Json.Map(TEXT("R"), Record);
	// Readers of older versions expect this one to be there.
	TSharedPtr<FJsonObject> Nothing = MakeShared<FJsonObject>();
	Json.Map(TEXT("C"), Nothing);
	Json.Map(TEXT("B"), Bronze);
	Json.Map(TEXT("S"), Silver);
	Json.Map(TEXT("G"), Gold);
	Json.Map(TEXT("P"), Platinum);
	Json.MapUnless(TEXT("T"), Title, -1);
}

TSharedPtr<FJsonObject> FFighterAccomplishments::ToJson() const
{
	return FRecordJson::Write(*this);
}

FFighterAccomplishments FFighterAccomplishments::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FFighterAccomplishments Accomplishments;
	FRecordJson::Read(Object, Accomplishments);
	return Accomplishments;
}
