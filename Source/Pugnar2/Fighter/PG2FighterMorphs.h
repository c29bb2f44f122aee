/*
 * Holds the floats that shape a fighter, open to Blueprints, and the count that sizes the byte
 * array they come from. The conversion runs one way: changing a float here doesn't reach the bytes
 * of the profile.
 */
#pragma once

#include "Fighter/PG2MorphTypes.h"
#include "PG2FighterMorphs.generated.h"

/* Follows the enum's last entry, so a new morph type lengthens the byte array and needs a row at
   the same place in the table of ranges. */
inline constexpr int32 MorphCount = static_cast<int32>(EMorphType::EMT_Max);

/** A fighter's face and body as the skeleton and its morph targets take them. */
USTRUCT(BlueprintType)
struct FFighterMorphs
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite)
	float Bone_HeadScZ_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_HeadScY_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_HeadScX_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_MouthTrX_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_MouthWidh_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_ChikRotZ_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_ChikRotY_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_ChikRotX_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_NoseBaseRot_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_NoseBaseTr_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_NoseDSc_Scale = 0.0f;
	/* From here to Bone_JawSc_Scale a byte gives 0 to 1, so these move one way only, unlike the
	   bones above. */
	UPROPERTY(BlueprintReadWrite)
	float Bone_NoseDTr_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_BrowSc_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_BrowRot_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_BrowTr_Scale = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Bone_JawSc_Scale = 0.0f;
	/* Goes both ways again, -1 to 1. */
	UPROPERTY(BlueprintReadWrite)
	float Bone_JawY_Scale = 0.0f;
	/* Wide and narrow are separate values with a byte each; the conversion doesn't weigh one
	   against the other. */
	UPROPERTY(BlueprintReadWrite)
	float Morph_Nose_Wide = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Nose_Narrow = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_CHEEKBONES_Wide = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_CHEEKBONES_Narrow = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_EYES_Sad = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_EYES_Angry = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_LIPS_Narrow = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_LIPS_Wide = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Face_LATINO = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Face_AFRICAN = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Face_ASIAN = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_CHEST = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_ARMS = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_LEGS = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_TORSO = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_BELLY = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_SPEED = 0.0f;
	/* The full byte goes beyond 1 here, to 1.15. */
	UPROPERTY(BlueprintReadWrite)
	float Morph_HEALTH_Sculpt = 0.0f;
	/* Reaches only 0.15 at the full byte; 51 gives 0.03. */
	UPROPERTY(BlueprintReadWrite)
	float Morph_HEALTH_Mass = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_STRENGTH = 0.0f;
	/* Both ear values run from -1 to 1. */
	UPROPERTY(BlueprintReadWrite)
	float Morph_EARS_Width = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_EARS_Size = 0.0f;
	/* The bytes of the three damage morphs are set to 0 by ResetFightDamage, which gives 0 here. */
	UPROPERTY(BlueprintReadWrite)
	float Morph_Eye_Damage_R = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Eye_Damage_L = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float Morph_Nose_Damage = 0.0f;

	/* Leaves every morph at 0. That isn't the same as bytes of 0, which push the two-way morphs to
	   -1. */
	FFighterMorphs() = default;
	/** From the profile's bytes, 0 to 255 over the range of each morph. */
	explicit FFighterMorphs(const uint8 (&Bytes)[MorphCount]);
};
