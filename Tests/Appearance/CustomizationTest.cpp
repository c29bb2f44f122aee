#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Boxer/PG2Boxer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2Customizable.h"
#include "Support/GameFixture.h"
#include "UI/Canvas/MaterialInterface.h"

namespace
{
class CustomizationTest : public testing::Test
{
protected:
	FGameFixture Game;
	APG2Boxer* Boxer = nullptr;
	UPG2CustomizationComponent* Looks = nullptr;

	CustomizationTest()
	{
		Game.Start();
		Boxer = Game.GetWorld()->SpawnActor<APG2Boxer>();
		Looks = Boxer->CustomizationComponent;
	}

	float GetScalar(int32 Element, const TCHAR* Name) const
	{
		float Value = -1.0f;
		if (const UMaterialInterface* Material = Boxer->Mesh->GetMaterial(Element))
			Material->GetScalarParameterValue(Name, Value);
		return Value;
	}
	static FLinearColor GetColor(const USkeletalMeshComponent* Mesh, int32 Element, const TCHAR* Name)
	{
		FLinearColor Value;
		if (const UMaterialInterface* Material = Mesh->GetMaterial(Element))
			Material->GetVectorParameterValue(Name, Value);
		return Value;
	}
};

TEST_F(CustomizationTest, SkinToneReachesAllSkinAndStaysInRange)
{
	Looks->SetSkinTone(1.5f);
	for (const int32 Element : {0, 1, 2, 3, 4, 11})
		EXPECT_EQ(GetScalar(Element, TEXT("SkinTone")), 1.0f) << Element;
}

TEST_F(CustomizationTest, WhoTakesOffAnotherBodyHasHisOwnSkinAgain)
{
	Boxer->FighterProfile->Appearance.SetSkinTone(255);
	Looks->SetBody(Boxer, Boxer->Mesh->GetMaterial(0));
	Looks->LoadFromProfile(Boxer->FighterProfile, true);
	EXPECT_EQ(GetScalar(0, TEXT("SkinTone")), 1.0f);
}

TEST_F(CustomizationTest, EyeColorsBeginAnewAfterTheLast)
{
	Looks->SetEyeColor(1);
	const FLinearColor Second = GetColor(Boxer->Mesh, 9, TEXT("PrimaryColor"));
	EXPECT_NEAR(Second.B, 174 / 255.0f, 0.001f);
	Looks->SetEyeColor(7);
	EXPECT_EQ(GetColor(Boxer->Mesh, 9, TEXT("PrimaryColor")), Second);
}

TEST_F(CustomizationTest, BodyTypesChangeTheFighter)
{
	const auto GetMorph = [&](EMorphType Type)
	{ return Boxer->FighterProfile->Appearance.Morphs[static_cast<int32>(Type)]; };
	Looks->SetBodyNormalMaps(4);
	EXPECT_EQ(GetMorph(EMorphType::EMT_Morph_HEALTH_Sculpt), 250);
	for (const int32 Unknown : {0, 5, -1})
		Looks->SetBodyNormalMaps(Unknown);
	EXPECT_EQ(GetMorph(EMorphType::EMT_Morph_HEALTH_Sculpt), 250);
	Looks->SetBodyBlend(-0.2f);
	EXPECT_EQ(GetMorph(EMorphType::EMT_Morph_BELLY), 0);
}

TEST_F(CustomizationTest, ClothesWithoutContentStillShowTheirColors)
{
	FCustomizable Gloves;
	Gloves.ItemUID = TEXT("gloves");
	Gloves.PrimaryColor = FColor(255, 0, 51);
	Gloves.SetCategory(ECustomizableAppearanceType::ECAT_Gloves);
	USkeletalMesh* const Usual = Boxer->MeshGloves->SkeletalMesh;
	Looks->EquipItem(&Gloves);
	EXPECT_EQ(Boxer->MeshGloves->SkeletalMesh, Usual);
	EXPECT_TRUE(GetColor(Boxer->MeshGloves, 0, TEXT("PrimaryColor")).Equals({1.0f, 0.0f, 0.2f}));
	EXPECT_EQ(Looks->GetWornItem(ECustomizableAppearanceType::ECAT_Gloves), &Gloves);
}

TEST_F(CustomizationTest, WhoWaitsUnseenGetsTheColorOfHisBeard)
{
	Boxer->SetActorHiddenInGame(true);
	Looks->SetBeard(Boxer, Boxer->MeshGloves->SkeletalMesh);
	Looks->SetPartMaterialParameter(ECustomizableAppearanceType::ECAT_Beard, FLinearColor::Red);
	EXPECT_EQ(GetColor(Boxer->MeshBeard, 0, TEXT("PrimaryColor")), FLinearColor::Red);
}

TEST_F(CustomizationTest, HairThatIsGoneIsReplacedButTheBaldStayBald)
{
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	for (const auto& [Chosen, Worn] : {std::pair(TEXT("no_such_hair"), TEXT("hair_16")), {TEXT(""), TEXT("")}})
	{
		Boxer->FighterProfile->SetEquippedItem(Hair, Chosen);
		Boxer->SetProfile(Boxer->FighterProfile);
		EXPECT_EQ(Boxer->FighterProfile->Appearance.GetItem(Hair), Worn);
	}
}

TEST_F(CustomizationTest, NobodyToDressIsNoTrouble)
{
	Boxer->SetProfile(nullptr);
	EXPECT_TRUE(Looks->HasDefaultBody());
	Looks->SetBloodMaterials();
	Looks->SetMorphGroup(1.0f);
	EXPECT_EQ(Boxer->FighterProfile, nullptr);
}
}
