#include "Fighter/PG2FighterProfile.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Json/JsonObject.h"
#include "Fighter/PG2RecordJson.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"

namespace
{
const UPG2ControllerCareer* FindCareer()
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	return Items && Items->GetGameInstance() ? Items->GetGameInstance()->GetControllerCareer() : nullptr;
}

/** The oldest list has entries such as "0,1:Name,3". It knows no tiers: all fights of the stage get the stars. */
void MigrateLegacyResult(const FString& Entry, const UPG2ControllerCareer& Controller, FFighterCareerProgress& Career)
{
	FString Place, Result, Chapter, Stage, Name, Stars;
	if (!Entry.Split(TEXT(":"), &Place, &Result) || !Place.Split(TEXT(","), &Chapter, &Stage)
		|| !Result.Split(TEXT(","), &Name, &Stars) || !Chapter.IsNumeric() || !Stage.IsNumeric() || !Stars.IsNumeric())
		return;
	const uint8 ChapterIndex = static_cast<uint8>(FCString::Atoi(*Chapter));
	const uint8 StageIndex = static_cast<uint8>(FCString::Atoi(*Stage));
	const FCareerChapterSettings* Settings = Controller.GetChapterInfo(ChapterIndex);
	if (!Settings || !Settings->Stages.IsValidIndex(StageIndex))
		return;
	for (int32 Tier = 0; Tier < FCareerStageProgress::TierCount; ++Tier)
	{
		const FCareerEventSettings& Event = Settings->Stages[StageIndex].Tiers[Tier];
		if (Event.Minigames.IsEmpty() && !Event.Opponents.IsEmpty())
			Career.GetOrAddStage(ChapterIndex, StageIndex).Stars[Tier] = static_cast<uint8>(FCString::Atoi(*Stars));
	}
}
}

TSharedPtr<FJsonObject> UPG2FighterProfile::ToJson() const
{
	return FRecordJson::Write(*this);
}

void UPG2FighterProfile::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FRecordJson::Read(Object, *this);
	if (const UPG2ControllerCareer* Controller = FindCareer())
		MigrateLegacyCareer(*Controller);
}

void UPG2FighterProfile::MigrateLegacyCareer(const UPG2ControllerCareer& Controller)
{
	for (const FString& Entry : std::exchange(Career.OldestResults, {}))
		MigrateLegacyResult(Entry, Controller, Career);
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
