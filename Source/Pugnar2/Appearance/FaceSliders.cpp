#include "Appearance/FaceSliders.h"

#include "Fighter/PG2FighterProfile.h"

namespace
{
using enum EFighterCreatorAttribute;
using enum EMorphType;
using FMorphs = FFighterMorphs;

enum class EKind : uint8
{
	/** The face has the slider's value. */
	Plain,
	/** The face's value goes from -1 to 1. */
	Centred,
	/** One morph for each half of the slider. */
	Pair
};

struct FSlider
{
	EFighterCreatorAttribute Attribute;
	int32 Category;
	EKind Kind;
	EMorphType Morph;
	float FMorphs::*Value;
	/** The lower half of a pair. */
	EMorphType LowerMorph = EMT_Max;
	float FMorphs::*LowerValue = nullptr;
};

constexpr int32 Eyes = 0, Mouth = 1, Nose = 2, Ears = 3, Jaw = 4, Head = 5;
constexpr FSlider Sliders[] = {
	{FAS_EyesEyebrowPosition, Eyes, EKind::Plain, EMT_Bone_BrowTr_Scale, &FMorphs::Bone_BrowTr_Scale},
	{FAS_EyesEyebrowSize, Eyes, EKind::Plain, EMT_Bone_BrowSc_Scale, &FMorphs::Bone_BrowSc_Scale},
	{FAS_EyesEyebrowRotation, Eyes, EKind::Plain, EMT_Bone_BrowRot_Scale, &FMorphs::Bone_BrowRot_Scale},
	{FAS_EyesAttitude, Eyes, EKind::Pair, EMT_Morph_EYES_Angry, &FMorphs::Morph_EYES_Angry, EMT_Morph_EYES_Sad,
		&FMorphs::Morph_EYES_Sad},
	{FAS_NosePosition, Nose, EKind::Plain, EMT_Bone_NoseDTr_Scale, &FMorphs::Bone_NoseDTr_Scale},
	{FAS_NoseTipPosition, Nose, EKind::Centred, EMT_Bone_NoseBaseTr_Scale, &FMorphs::Bone_NoseBaseTr_Scale},
	{FAS_NoseSize, Nose, EKind::Pair, EMT_Morph_Nose_Wide, &FMorphs::Morph_Nose_Wide, EMT_Morph_Nose_Narrow,
		&FMorphs::Morph_Nose_Narrow},
	{FAS_NoseWidth, Nose, EKind::Centred, EMT_Bone_NoseDSc_Scale, &FMorphs::Bone_NoseDSc_Scale},
	{FAS_NoseRotation, Nose, EKind::Centred, EMT_Bone_NoseBaseRot_Scale, &FMorphs::Bone_NoseBaseRot_Scale},
	{FAS_HeadHeight, Head, EKind::Centred, EMT_Bone_HeadScX_Scale, &FMorphs::Bone_HeadScX_Scale},
	{FAS_HeadHeadWidth, Head, EKind::Centred, EMT_Bone_HeadScZ_Scale, &FMorphs::Bone_HeadScZ_Scale},
	{FAS_HeadConvexity, Head, EKind::Centred, EMT_Bone_HeadScY_Scale, &FMorphs::Bone_HeadScY_Scale},
	{FAS_HeadCheekWidth, Head, EKind::Pair, EMT_Morph_CHEEKBONES_Wide, &FMorphs::Morph_CHEEKBONES_Wide,
		EMT_Morph_CHEEKBONES_Narrow, &FMorphs::Morph_CHEEKBONES_Narrow},
	{FAS_MouthPosition, Mouth, EKind::Centred, EMT_Bone_MouthTrX_Scale, &FMorphs::Bone_MouthTrX_Scale},
	{FAS_MouthSize, Mouth, EKind::Plain, EMT_Morph_LIPS_Narrow, &FMorphs::Morph_LIPS_Narrow},
	{FAS_MouthWidth, Mouth, EKind::Centred, EMT_Bone_MouthWidh_Scale, &FMorphs::Bone_MouthWidh_Scale},
	{FAS_MouthAttitude, Mouth, EKind::Plain, EMT_Morph_LIPS_Wide, &FMorphs::Morph_LIPS_Wide},
	{FAS_JawPosition, Jaw, EKind::Centred, EMT_Bone_JawY_Scale, &FMorphs::Bone_JawY_Scale},
	{FAS_JawWidth, Jaw, EKind::Centred, EMT_Bone_ChikRotZ_Scale, &FMorphs::Bone_ChikRotZ_Scale},
	{FAS_JawHeight, Jaw, EKind::Plain, EMT_Bone_JawSc_Scale, &FMorphs::Bone_JawSc_Scale},
	{FAS_JawProtrusion, Jaw, EKind::Centred, EMT_Bone_ChikRotY_Scale, &FMorphs::Bone_ChikRotY_Scale},
	{FAS_EarsWidth, Ears, EKind::Centred, EMT_Morph_EARS_Width, &FMorphs::Morph_EARS_Width},
	{FAS_EarsSize, Ears, EKind::Centred, EMT_Morph_EARS_Size, &FMorphs::Morph_EARS_Size},
};
static_assert(std::size(Sliders) == FaceSliders::Count);

const FSlider* Find(EFighterCreatorAttribute Attribute)
{
	const FSlider* Found = std::find_if(
		std::begin(Sliders), std::end(Sliders), [&](const FSlider& Row) { return Row.Attribute == Attribute; });
	return Found == std::end(Sliders) ? nullptr : Found;
}
}

TArray<EFighterCreatorAttribute> FaceSliders::GetSliders(int32 Category)
{
	TArray<EFighterCreatorAttribute> Found;
	for (const FSlider& Slider : Sliders)
	{
		if (Slider.Category == Category)
			Found.Add(Slider.Attribute);
	}
	return Found;
}

float FaceSliders::GetValue(EFighterCreatorAttribute Slider, const FFighterMorphs& Morphs)
{
	const FSlider* Found = Find(Slider);
	if (!Found)
		return 0.0f;
	const float Value = Morphs.*Found->Value;
	if (Found->Kind == EKind::Plain)
		return Value;
	if (Found->Kind == EKind::Centred)
		return (Value + 1.0f) / 2.0f;
	const float Lower = Morphs.*Found->LowerValue;
	return Value > Lower ? 0.5f + 0.5f * Value : 0.5f - 0.5f * Lower;
}

void FaceSliders::Apply(EFighterCreatorAttribute Slider, float Value, UPG2FighterProfile& Fighter)
{
	const FSlider* Found = Find(Slider);
	if (!Found)
		return;
	const int32 Byte = FMath::TruncToInt(FMath::Clamp(Value, 0.0f, 1.0f) * 255.0f);
	const auto Write = [&](EMorphType Type, int32 Morph)
	{ Fighter.SetMorph(static_cast<uint8>(Type), static_cast<uint8>(Morph)); };
	if (Found->Kind != EKind::Pair)
		Write(Found->Morph, Byte);
	else
	{
		const bool bUpper = Byte >= 128;
		Write(Found->Morph, bUpper ? 2 * Byte - 255 : 0);
		Write(Found->LowerMorph, bUpper ? 0 : 255 - 2 * Byte);
	}
	// Both cheeks turn.
	if (Slider == FAS_JawWidth)
		Write(EMT_Bone_ChikRotX_Scale, 255 - Byte);
}
