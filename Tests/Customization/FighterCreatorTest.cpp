#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Customization/PG2PanelSurgeon.h"
#include "Customization/PG2PopupChangeName.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{
TEST(FighterName, IsCheckedByItsRules)
{
	const struct
	{
		const TCHAR* Name;
		/** Null for a good name. */
		const TCHAR* Fault;
	} Cases[] = {
		{TEXT("Al"), TEXT("YOURNAMESHOULD")},
		{TEXT("Bob"), nullptr},
		{TEXT("TenLetters"), nullptr},
		{TEXT("ElevenLette"), TEXT("YOURNAMESHOULD")},
		{TEXT("Bob+Joe"), TEXT("YOURNAMESHOULD")},
		{TEXT("   "), TEXT("WRONGNAME")},
		{TEXT("-Bob"), TEXT("YOURNAMESHOULDSTART")},
		{TEXT("Bob_"), TEXT("YOURNAMESHOULDEND")},
		{TEXT("Jo B"), nullptr},
		{TEXT("Jo  B"), TEXT("YOURNAMESHOULDSPECIALSIGNS")},
		{TEXT("Jo-_B"), TEXT("YOURNAMESHOULDSPECIALSIGNS")},
	};
	for (const auto& Case : Cases)
		EXPECT_TRUE(FString(UPG2PopupChangeName::FindFault(Case.Name)) == FString(Case.Fault))
			<< FString(Case.Name).ToUtf8();
}

TEST(Surgeon, ChargesOnlyForWhatIsDifferent)
{
	UPG2ControllerOnlineSettings* Online = NewObject<UPG2ControllerOnlineSettings>();
	FPG2OnlineSettingsStore& Store = Online->GetStore();
	Store.SetSectionFromText(TEXT("AllResources"), TEXT(R"({"SurgeonConfigCount": 1, "SurgeonConfig_00": "Surgeon"})"));
	Store.SetSectionFromText(
		TEXT("Surgeon"), TEXT(R"({"ChangeRacePrice": "50", "ChangeBodyPrice": "7", "ChangeFacePrice": "3"})"));
	UPG2FighterCreatorStatsManager* Prices = NewObject<UPG2FighterCreatorStatsManager>();
	Prices->LoadSurgeonConfig(*Online);

	FFighterAppearance Before;
	Before.SetEyesColor(2);
	FFighterAppearance Now = Before;
	const auto GetTotal = [&] { return FSurgeonBill::Make(Before, Now, *Prices).GetTotal(); };
	EXPECT_EQ(GetTotal(), 0);
	Now.SetSkinTone(Before.SkinTone + 1);
	EXPECT_EQ(GetTotal(), 50);
	Now.SetRace(EFighterRace::EFR_Black);
	EXPECT_EQ(GetTotal(), 100);
	// What goes along with another origin is part of its price.
	Now.SetEyesColor(Prices->GetRaceEyeColor(Now.Race));
	Now.SetMorph(EMorphType::EMT_Morph_Face_AFRICAN, 255);
	EXPECT_EQ(GetTotal(), 100);
	Now.SetEyesColor(3);
	EXPECT_EQ(GetTotal(), 103);
	Now.SetEyesColor(Before.EyesColor);
	EXPECT_EQ(GetTotal(), 100) << "They are his own.";
	Now.SetMorph(EMorphType::EMT_Morph_BELLY, 200);
	Now.SetMorph(EMorphType::EMT_Morph_CHEST, 200);
	EXPECT_EQ(GetTotal(), 107);
	Now.SetMorph(EMorphType::EMT_Bone_JawSc_Scale, 1);
	EXPECT_EQ(GetTotal(), 110);
	Now = Before;
	EXPECT_EQ(GetTotal(), 0);
}
}
