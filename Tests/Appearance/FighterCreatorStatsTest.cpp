#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{

UPG2FighterCreatorStatsManager* MakeManager(const TCHAR* Row, const TCHAR* SurgeonRow = TEXT("{}"))
{
	UPG2ControllerOnlineSettings* Online = NewObject<UPG2ControllerOnlineSettings>();
	FPG2OnlineSettingsStore& Store = Online->GetStore();
	Store.SetSectionFromText(TEXT("AllResources"), TEXT(R"({"FighterCreatorStatisticConfigCount": 2,
		"FighterCreatorStatisticConfig_00": "Old", "FighterCreatorStatisticConfig_01": "New",
		"SurgeonConfigCount": 1, "SurgeonConfig_00": "Surgeon"})"));
	Store.SetSectionFromText(TEXT("Old"), TEXT(R"({"InitialCoins": "1", "Asian": "hair_9"})"));
	Store.SetSectionFromText(TEXT("New"), Row);
	Store.SetSectionFromText(TEXT("Surgeon"), SurgeonRow);

	UPG2FighterCreatorStatsManager* Manager = NewObject<UPG2FighterCreatorStatsManager>();
	Manager->LoadConfig(*Online);
	Manager->LoadSurgeonConfig(*Online);
	return Manager;
}

}

TEST(FighterCreatorStats, TellClassesApart)
{
	const UPG2FighterCreatorStatsManager* Manager = MakeManager(TEXT(R"({"WhirlwindStartStats": "10,,20",
		"PowerHouseEndStats": "100,110,120,130", "Latino": "hair_4,beard_2", "LatinoEyeColor": "3", "EnableAD": 1})"),
		TEXT(R"({"ChangeFacePrice": "25"})"));

	using EType = EFighterStatsType;
	EXPECT_TRUE(Manager->GetStats(true, EType::FighterStatsType_Whirlwind) == TArray<int32>({10, 20, 66, 66}));
	EXPECT_TRUE(Manager->GetStats(true, EType::FighterStatsType_Endurance) == TArray<int32>({66, 66, 66, 66}));
	EXPECT_TRUE(Manager->GetStats(false, static_cast<EType>(9)) == TArray<int32>({100, 110, 120, 130}));
	EXPECT_EQ(Manager->GetStatMaximum(3), 130);
	EXPECT_EQ(Manager->GetStatMaximum(4), 0);
	EXPECT_TEXT(Manager->GetPerk(EType::FighterStatsType_Endurance), TEXT("perk_stamina"));
	EXPECT_TEXT(Manager->GetSpecialMove(EType::FighterStatsType_Whirlwind), TEXT("SpecialMove_03"));
	EXPECT_EQ(Manager->GetStatsType(EFighterSpecialization::EFS_Whilwind), EType::FighterStatsType_Whirlwind);

	EXPECT_TEXT(Manager->GetItemIcon(TEXT("IT_perk_speed")), TEXT("IT_perk_speed"));
	EXPECT_TEXT(Manager->GetItemIcon(TEXT("IT_perk_Speed")), TEXT("IT_special_move_minigun"));

	UPG2ControllerItems* Catalogue = NewObject<UPG2ControllerItems>();
	Catalogue->Init(nullptr);
	for (const TCHAR* ItemUID : {TEXT("hair_1"), TEXT("hair_4")})
		Catalogue->Hairs.AddDefaulted_GetRef().ItemUID = ItemUID;
	EXPECT_TRUE(Manager->GetRaceItems(EFighterRace::EFR_Indian) == TArray({Catalogue->FindItem(TEXT("hair_4"))}));
	EXPECT_EQ(Manager->GetRaceEyeColor(EFighterRace::EFR_Indian), 3);
	EXPECT_TRUE(Manager->GetRaceItems(EFighterRace::EFR_None).IsEmpty());
	EXPECT_EQ(Manager->GetChangeFacePrice(), 25);

	EXPECT_TRUE(Manager->GetSettings().EnableAd);

	// Only the last row counts.
	EXPECT_EQ(Manager->GetSettings().InitialCoins, 0);
	EXPECT_TRUE(Manager->GetRaceItems(EFighterRace::EFR_Asian) == TArray({Catalogue->FindItem(TEXT("hair_1"))}));
	EXPECT_EQ(Manager->GetDefaultAppearance().Morphs[0], 0x3a);
}
