#include "Core/Json/JsonObject.h"
#include "Core/Json/JsonReader.h"
#include "Core/Json/JsonWriter.h"
#include "Fighter/PG2FighterProfile.h"
#include "Support/Test.h"

namespace
{

using EPlace = ECustomizableAppearanceType;

FString WriteText(const UPG2FighterProfile& Fighter)
{
	FString Text;
	TJsonWriter<TCHAR, TCondensedJsonPrintPolicy<TCHAR>> Writer(&Text);
	Writer.WriteValue(Fighter.ToJson());
	Writer.Close();
	return Text;
}

TSharedPtr<FJsonObject> Parse(const char* Text)
{
	const TSharedPtr<FJsonValue> Value = FJsonReader(Text).Read();
	return Value ? Value->AsObject() : nullptr;
}

UPG2FighterProfile* Read(const FString& Text)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->FromJson(Parse(Text.ToUtf8().c_str()));
	return Fighter;
}

/** Something in every record. */
UPG2FighterProfile* MakeVeteran()
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->SetName(TEXT("Żółw \"Iron\" Nowak"));
	Fighter->SetNationality(TEXT("DE"));
	Fighter->SetSpecialization(EFighterSpecialization::EFS_SteelSkin);
	Fighter->SetBasicValue(1873);
	Fighter->BasicInfo.Record.RecordResult(EFightOutput::EFO_WonByKO);
	Fighter->BasicInfo.Stats.SetExperience(5'000'000'000'000'001);
	Fighter->SetModePoints(-3);
	Fighter->SetTrainingSlots(EFighterStat::EFS_Speed, 0);
	Fighter->SetMorph(5, 200);
	Fighter->EquipItem(EPlace::ECAT_Gloves, TEXT("premium_set_gloves_40"));
	Fighter->Inventory.Gloves[0].PrimaryColor = FColor(12, 34, 56);
	Fighter->Inventory.Gloves[0].SetMark(false, TEXT("WIN 3 FIGHTS"), FString());
	Fighter->AddInventoryItem(EPlace::ECAT_LeftTattoo, TEXT("tattoo_arm_3"));
	Fighter->RemoveInventoryItem(EPlace::ECAT_RightTattoo, TEXT("tattoo_arm_3"));
	Fighter->AddSpecialMove(TEXT("SpecialMove_04"));
	Fighter->SetSpecialMoveGated(TEXT("SpecialMove_04"), true);
	Fighter->AddBoost(EBoostsType::EBT_Adrenaline);
	Fighter->Career.GetOrAddStage(2, 4).Stars[1] = 3;
	Fighter->Career.SetOpponentStat({1, 2, 1, 3}, 2, 99);
	Fighter->Accomplishments.Title = 4;
	Fighter->UpdateAIGhostProfile({.Aggression = 0.1f, .Dodge = 0.8f});
	Fighter->RememberBoost(TEXT("Boost_01"));
	Fighter->DailyTasksData = TEXT("{\"day\":3}");
	return Fighter;
}

}

TEST(FighterProfile, WritesWhatItRead)
{
	for (const UPG2FighterProfile* Fighter : {NewObject<UPG2FighterProfile>(), MakeVeteran()})
	{
		const FString Text = WriteText(*Fighter);
		EXPECT_TEXT(WriteText(*Read(Text)), Text);
	}
}

TEST(FighterProfile, KeepsWhatTheTextLacks)
{
	UPG2FighterProfile* Fighter = MakeVeteran();
	const FString Before = WriteText(*Fighter);
	Fighter->FromJson(Parse("{}"));
	Fighter->FromJson(nullptr);
	EXPECT_TEXT(WriteText(*Fighter), Before);

	// A record that is there replaces the old one as a whole.
	Fighter->FromJson(Parse(R"({"a": {"T": 300.7, "M": [1, null, 2]}, "b": {"O": 5, "E": 77}})"));
	EXPECT_EQ(Fighter->GetSkinTone(), 300 - 256);
	EXPECT_EQ(Fighter->Appearance.Morphs[1], 2);
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Gloves), TEXT(""));
	EXPECT_TEXT(Fighter->GetNationality(), TEXT(""));
	EXPECT_EQ(Fighter->BasicInfo.Stats.GetTotalExperience(), 77);
	EXPECT_EQ(Fighter->GetTrainingSlots(EFighterStat::EFS_Speed), 3);
	EXPECT_EQ(Fighter->GetSpecialMoveLevel(TEXT("SpecialMove_04")), 0);
	EXPECT_EQ(Fighter->GetSpecialMoveLevel(TEXT("SpecialMove_04"), true), 1);
}

TEST(FighterProfile, ReadsAnything)
{
	const char* Texts[] = {
		R"({"i": 5, "b": "x", "a": [], "C": {"C": 7, "OS": "???"}, "x": {"F": {}}, "FVB": 1, "GA": "much"})",
		R"({"i": {"G": [{"u": "g"}, 3, null, "x", {"p": "1,2", "l": 999}], "S": ["a:1:true", "b:2:true:false"]}})",
		R"({"i": {"O": [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23], "S": 3}})",
		R"({"b": {"R": 3, "S": {"L": 1e300, "M1": null}}, "a": {"S": ["a", 1, {}, []]}, "AI": null})",
	};
	for (const char* Text : Texts)
	{
		const TSharedPtr<FJsonObject> Object = Parse(Text);
		ASSERT_TRUE(Object) << Text;
		UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
		Fighter->FromJson(Object);
		const FString Written = WriteText(*Fighter);
		EXPECT_TEXT(WriteText(*Read(Written)), Written) << Text;
	}
}

TEST(FighterProfile, TellsEachChangeOnce)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->FromJson(MakeVeteran()->ToJson());
	Fighter->FromJson(MakeVeteran()->ToJson());

	std::string Heard;
	Fighter->OnChanged.AddLambda([&](const FProfileChangedEventArgs& Change)
		{ Heard += std::to_string(static_cast<int32>(Change.ChangeType)) + Change.Text.ToUtf8() + " "; });
	Fighter->SetMorph(5, 200);
	Fighter->SetFightRecord(4, 2);
	Fighter->SetNationality(FString());
	Fighter->AddInventoryItem(EPlace::ECAT_Boots, TEXT("shoes_1"));
	Fighter->AddInventoryItem(EPlace::ECAT_Boots, TEXT("shoes_1"));
	Fighter->RaiseSpecialMoveLevel(TEXT("SpecialMove_04"));
	EXPECT_EQ(
		Heard, "6Morph=5 0Wins=4 0KOs=2 0Draws=0 0Losses=0 2Nationality= 8Boots=shoes_1 10SpecialMove=SpecialMove_04 ");
}

TEST(FighterProfile, RemembersFiftyBoosts)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	for (int32 Boost = 0; Boost < 60; ++Boost)
		Fighter->RememberBoost(FString::FromInt(Boost));
	Fighter->FromJson(Fighter->ToJson());
	ASSERT_EQ(Fighter->GetBoostHistory().Num(), 50);
	EXPECT_TEXT(Fighter->GetBoostHistory()[0], TEXT("59"));
}

TEST(FighterProfile, SpendsEarnedExperienceWhereItsPlayerSaysSo)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->AddExperience(100);
	EXPECT_EQ(Fighter->GetModePoints(), 100);
	EXPECT_EQ(Fighter->BasicInfo.Stats.GetTotalExperience(), 100);

	Fighter->bAlternativeExperience = true;
	Fighter->AddExperience(40);
	EXPECT_EQ(Fighter->GetModePoints(), 40);
	EXPECT_EQ(Fighter->BasicInfo.Stats.GetTotalExperience(), 100);
	Fighter->AddTrainedPoints(30);
	EXPECT_EQ(Fighter->BasicInfo.Stats.GetTotalExperience(), 130);

	Fighter->AddModePoints(MAX_int32);
	EXPECT_EQ(Fighter->GetModePoints(), MAX_int32);
	Fighter->AddModePoints(MIN_int32);
	EXPECT_EQ(Fighter->GetModePoints(), 0);
}
