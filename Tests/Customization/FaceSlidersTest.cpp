#include "Appearance/FaceSliders.h"
#include "Fighter/PG2FighterProfile.h"
#include "Support/Test.h"

namespace
{
using enum EFighterCreatorAttribute;
using enum EMorphType;

TEST(FaceSliders, ShapeTheFace)
{
	const struct
	{
		EFighterCreatorAttribute Slider;
		float Value;
		EMorphType First;
		int32 FirstByte;
		EMorphType Second;
		int32 SecondByte;
	} Cases[] = {
		{FAS_EyesAttitude, 0.0f, EMT_Morph_EYES_Angry, 0, EMT_Morph_EYES_Sad, 255},
		{FAS_EyesAttitude, 1.0f, EMT_Morph_EYES_Angry, 255, EMT_Morph_EYES_Sad, 0},
		// The middle is never quite neutral.
		{FAS_EyesAttitude, 0.5f, EMT_Morph_EYES_Angry, 0, EMT_Morph_EYES_Sad, 1},
		{FAS_JawWidth, 1.0f, EMT_Bone_ChikRotZ_Scale, 255, EMT_Bone_ChikRotX_Scale, 0},
		{FAS_NoseWidth, 0.25f, EMT_Bone_NoseDSc_Scale, 63, EMT_Morph_Nose_Wide, 0},
	};
	for (const auto& Case : Cases)
	{
		UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
		Fighter->SetMorph(static_cast<uint8>(EMT_Morph_Nose_Wide), 0);
		FaceSliders::Apply(Case.Slider, Case.Value, *Fighter);
		const uint8* Morphs = Fighter->Appearance.Morphs;
		EXPECT_EQ(Morphs[static_cast<int32>(Case.First)], Case.FirstByte);
		EXPECT_EQ(Morphs[static_cast<int32>(Case.Second)], Case.SecondByte);
	}
}

/** A face that is opened again puts the sliders where the player left them. */
TEST(FaceSliders, FindTheirPlaceAgain)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	int32 Count = 0;
	for (int32 Category = 0; Category < FaceSliders::CategoryCount; ++Category)
	{
		for (const EFighterCreatorAttribute Slider : FaceSliders::GetSliders(Category))
		{
			++Count;
			for (const float Value : {0.0f, 0.3f, 0.8f, 1.0f})
			{
				FaceSliders::Apply(Slider, Value, *Fighter);
				EXPECT_NEAR(FaceSliders::GetValue(Slider, Fighter->GetPlayerMorphs()), Value, 0.01f)
					<< static_cast<int32>(Slider);
			}
		}
	}
	EXPECT_EQ(Count, FaceSliders::Count);
}
}
