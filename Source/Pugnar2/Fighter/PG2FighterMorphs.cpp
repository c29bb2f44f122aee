/*
 * Turns the bytes of a profile into the floats of FFighterMorphs. A table pairs each morph type
 * with a member and a range, and the constructor walks bytes and table by the same index. Rows
 * must therefore stay in the order of EMorphType: one swapped pair would move the wrong parts of
 * the face.
 */
#include "Fighter/PG2FighterMorphs.h"

namespace
{

/** How far a morph goes at 0 and at 255. */
struct FMorphRange
{
	/** Null for the two that the skeleton no longer has. */
	float FFighterMorphs::*Morph;
	// Rows that name only their member go from 0 to 1.
	float Min = 0.0f;
	float Max = 1.0f;
};

/** By EMorphType. */
constexpr FMorphRange Ranges[MorphCount] = {
	{&FFighterMorphs::Bone_HeadScZ_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_HeadScY_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_HeadScX_Scale, -1.0f, 1.0f},
	{nullptr},
	{&FFighterMorphs::Bone_MouthTrX_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_MouthWidh_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_ChikRotZ_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_ChikRotY_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_ChikRotX_Scale, -1.0f, 1.0f},
	{nullptr},
	{&FFighterMorphs::Bone_NoseBaseRot_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_NoseBaseTr_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_NoseDSc_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Bone_NoseDTr_Scale},
	{&FFighterMorphs::Bone_BrowSc_Scale},
	{&FFighterMorphs::Bone_BrowRot_Scale},
	{&FFighterMorphs::Bone_BrowTr_Scale},
	{&FFighterMorphs::Bone_JawSc_Scale},
	{&FFighterMorphs::Bone_JawY_Scale, -1.0f, 1.0f},
	{&FFighterMorphs::Morph_Nose_Wide},
	{&FFighterMorphs::Morph_Nose_Narrow},
	{&FFighterMorphs::Morph_CHEEKBONES_Wide},
	{&FFighterMorphs::Morph_CHEEKBONES_Narrow},
	{&FFighterMorphs::Morph_EYES_Sad},
	{&FFighterMorphs::Morph_EYES_Angry},
	{&FFighterMorphs::Morph_LIPS_Narrow},
	{&FFighterMorphs::Morph_LIPS_Wide},
	{&FFighterMorphs::Morph_Face_LATINO},
	{&FFighterMorphs::Morph_Face_AFRICAN},
	{&FFighterMorphs::Morph_Face_ASIAN},
	{&FFighterMorphs::Morph_CHEST},
	{&FFighterMorphs::Morph_ARMS},
	{&FFighterMorphs::Morph_LEGS},
	{&FFighterMorphs::Morph_TORSO},
	{&FFighterMorphs::Morph_BELLY},
	{&FFighterMorphs::Morph_SPEED},
	{&FFighterMorphs::Morph_HEALTH_Sculpt, 0.0f, 1.15f},
	{&FFighterMorphs::Morph_HEALTH_Mass, 0.0f, 0.15f},
	{&FFighterMorphs::Morph_STRENGTH},
	{&FFighterMorphs::Morph_EARS_Width, -1.0f, 1.0f},
	{&FFighterMorphs::Morph_EARS_Size, -1.0f, 1.0f},
	{&FFighterMorphs::Morph_Eye_Damage_R},
	{&FFighterMorphs::Morph_Eye_Damage_L},
	{&FFighterMorphs::Morph_Nose_Damage},
};

}

FFighterMorphs::FFighterMorphs(const uint8 (&Bytes)[MorphCount])
{
	// A row too many doesn't compile, but one too few leaves the last type with a null member, and
	// its byte is then ignored.
	for (int32 Type = 0; Type < MorphCount; ++Type)
	{
		// Over -1 to 1, byte 0 gives -1, 255 gives 1 and 128 about 0.004, so no byte hits 0
		// exactly. Over 0 to 1.15, byte 255 gives 1.15.
		const FMorphRange& Range = Ranges[Type];
		// A null member pointer can't be followed. The bytes of such types still hold their
		// places, so that later ones keep their index.
		if (Range.Morph)
			this->*Range.Morph = Range.Min + (Range.Max - Range.Min) * static_cast<float>(Bytes[Type]) / 255.0f;
	}
}
