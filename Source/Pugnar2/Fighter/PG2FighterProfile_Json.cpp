#include "Fighter/PG2FighterProfile.h"

#include "Fighter/PG2RecordJson.h"

TSharedPtr<FJsonObject> UPG2FighterProfile::ToJson() const
{
	return FRecordJson::Write(*this);
}

void UPG2FighterProfile::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FRecordJson::Read(Object, *this);
}

void UPG2FighterProfile::MapJson(FRecordJson& Json)
{
	int32 FormatVersion = 8;
	Json.Map(TEXT("v"), FormatVersion);
	Json.MapWhole(TEXT("i"), Inventory);
	Json.MapWhole(TEXT("b"), BasicInfo);
	Json.MapWhole(TEXT("a"), Appearance);
	Json.MapWhole(TEXT("C"), Career);
	Json.MapWhole(TEXT("x"), Accomplishments);
	Json.Map(TEXT("AI"), AIPersonality);
	Json.Map(TEXT("GA"), GhostStyle.Aggression);
	Json.Map(TEXT("GSB"), GhostStyle.Block);
	Json.Map(TEXT("GSD"), GhostStyle.Dodge);
	Json.Map(TEXT("GSP"), GhostStyle.Parry);
	Json.Map(TEXT("GBR"), GhostStyle.BlockedShare);
	Json.Map(TEXT("GDR"), GhostStyle.AvoidedShare);
	Json.Map(TEXT("GPR"), GhostStyle.ParriedShare);
	Json.Map(TEXT("GCA"), GhostStyle.ClinchTaps);
	Json.Map(TEXT("CSD"), TextCSD);
	Json.Map(TEXT("DCS"), TextDCS);
	Json.Map(TEXT("DTD"), DailyTasksData);
	Json.Map(TEXT("ru"), RateUsLevel);

	TArray<FString> Boosts = BoostHistory;
	if (!Json.IsReading())
		Boosts.SetNum(FMath::Min(Boosts.Num(), MostRememberedBoosts));
	Json.Map(TEXT("FVB"), Boosts);
	if (Json.IsReading())
		BoostHistory = MoveTemp(Boosts);
}
