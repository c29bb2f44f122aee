#pragma once

#include "CoreMinimal.h"
#include "PG2MorphTypes.generated.h"

/** The parts of face and body that a fighter profile shapes with one byte each. */
UENUM(BlueprintType)
enum class EMorphType : uint8
{
	EMT_Bone_HeadScZ_Scale,
	EMT_Bone_HeadScY_Scale,
	EMT_Bone_HeadScX_Scale,
	EMT_Bone_MouthSc_Scale,
	EMT_Bone_MouthTrX_Scale,
	EMT_Bone_MouthWidh_Scale,
	EMT_Bone_ChikRotZ_Scale,
	EMT_Bone_ChikRotY_Scale,
	EMT_Bone_ChikRotX_Scale,
	EMT_Bone_NoseBaseSc_Scale,
	EMT_Bone_NoseBaseRot_Scale,
	EMT_Bone_NoseBaseTr_Scale,
	EMT_Bone_NoseDSc_Scale,
	EMT_Bone_NoseDTr_Scale,
	EMT_Bone_BrowSc_Scale,
	EMT_Bone_BrowRot_Scale,
	EMT_Bone_BrowTr_Scale,
	EMT_Bone_JawSc_Scale,
	EMT_Bone_JawY_Scale,
	EMT_Morph_Nose_Wide,
	EMT_Morph_Nose_Narrow,
	EMT_Morph_CHEEKBONES_Wide,
	EMT_Morph_CHEEKBONES_Narrow,
	EMT_Morph_EYES_Sad,
	EMT_Morph_EYES_Angry,
	EMT_Morph_LIPS_Narrow,
	EMT_Morph_LIPS_Wide,
	EMT_Morph_Face_LATINO,
	EMT_Morph_Face_AFRICAN,
	EMT_Morph_Face_ASIAN,
	EMT_Morph_CHEST,
	EMT_Morph_ARMS,
	EMT_Morph_LEGS,
	EMT_Morph_TORSO,
	EMT_Morph_BELLY,
	EMT_Morph_SPEED,
	EMT_Morph_HEALTH_Sculpt,
	EMT_Morph_HEALTH_Mass,
	EMT_Morph_STRENGTH,
	EMT_Morph_EARS_Width,
	EMT_Morph_EARS_Size,
	EMT_Morph_Eye_Damage_R,
	EMT_Morph_Eye_Damage_L,
	EMT_Morph_Nose_Damage,
	EMT_Max
};
