#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Object/StrongObjectPtr.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/Test.h"

namespace
{
using EPlace = ECustomizableAppearanceType;

class PlayerFighter : public testing::Test
{
protected:
	TStrongObjectPtr<UPG2ControllerItems> Catalogue{NewObject<UPG2ControllerItems>()};
	TStrongObjectPtr<UPG2PlayerProfile> Profile{NewObject<UPG2PlayerProfile>()};
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();

	PlayerFighter()
	{
		Catalogue->Init(nullptr);
		Catalogue->Bodies = {MakeItem(EPlace::ECAT_Body, TEXT("body_pirate"))};
		Catalogue->Bodies[0].SetUID = {TEXT("set_pirate")};
		Catalogue->Gloves = {MakeItem(EPlace::ECAT_Gloves, TEXT("gloves_pirate"))};
		Catalogue->Pants = {MakeItem(EPlace::ECAT_Pants, TEXT("pants_pirate"))};
		Catalogue->Hairs = {MakeItem(EPlace::ECAT_Hair, TEXT("hair_pirate"))};
		FCustomizableSet& Set = Catalogue->ItemSets.AddDefaulted_GetRef();
		Set.Name = TEXT("set_pirate");
		Set.Item1UID = TEXT("gloves_pirate");
		Set.Item2UID = TEXT("pants_pirate");
		Set.Item3UID = TEXT("hair_pirate");
	}

	static FCustomizable MakeItem(EPlace Category, const TCHAR* UID)
	{
		FCustomizable Item;
		Item.Category = Category;
		Item.ItemUID = UID;
		return Item;
	}
};
}

TEST_F(PlayerFighter, GivesABorrowedBodyBackWithItsClothes)
{
	Fighter->SetEquippedItem(EPlace::ECAT_Body, TEXT("body_pirate"));
	Fighter->EquipItem(EPlace::ECAT_Gloves, TEXT("gloves_pirate"));
	Fighter->EquipItem(EPlace::ECAT_Hair, TEXT("hair_pirate"));
	Profile->RemoveItemSetFromCurrentFighter(TEXT("BODY_pirate"));

	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Body), TEXT(""));
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Gloves), TEXT("normal_gloves_5"));
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Hair), TEXT("hair_pirate"));
	EXPECT_FALSE(Fighter->HasItem(EPlace::ECAT_Hair, TEXT("hair_pirate")));
}

TEST_F(PlayerFighter, BecomesARandomOpponent)
{
	FMath::RandInit(1);
	for (int32 Round = 0; Round < 50; ++Round)
	{
		Profile->RandomizeCurrentFighter(50);
		EXPECT_NE(Fighter->GetSpecialization(), EFighterSpecialization::EFS_None);
		const FFighterAppearance& Appearance = Fighter->Appearance;
		EXPECT_TEXT(Appearance.GetItem(EPlace::ECAT_Gloves), TEXT("gloves_pirate"));
		EXPECT_TEXT(Appearance.GetItem(EPlace::ECAT_Boots), TEXT("normal_shoes_5"));
		// Nobody looks sad and angry at once, or comes with a broken nose.
		EXPECT_EQ(Appearance.Morphs[23] * Appearance.Morphs[24], 0);
		EXPECT_EQ(Appearance.Morphs[43], 0);
	}
}
