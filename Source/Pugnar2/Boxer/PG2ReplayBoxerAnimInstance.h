#pragma once

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "PG2ReplayBoxerAnimInstance.generated.h"

/** Shows a recorded pose: the rotation of each bone, and where the hips were. */
UCLASS()
class UPG2ReplayBoxerAnimInstance : public UPG2BoxerFighterAnimInstance
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(BlueprintReadWrite) FRotator b_root_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_pelvis_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_spine01_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_spine02_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_spine03_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_neck_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_head_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_nose_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_eye_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_eye_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_eyebrow_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_eyebrow_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_lowerlieds_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_lowerlieds_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_jaw_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_cheek_L_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_cheek_R_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_mouth_R_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_mouth_U_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_mouth_L_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_mouth_D_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_eyelidR_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_eyelidL_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_noseB_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_eyelid_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_clavicle_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_Targeting_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_upperarm_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_upperarm_twist_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_forearm_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_hand_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_finger02_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_finger01_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_finger03_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_forearm_Twist_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_hand_IK_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_clavicle_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_Targeting_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_upperarm_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_hand_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_forearm_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_finger02_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_finger01_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_finger03_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_forearm_Twist_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_upperarm_twist_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_hand_IK_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_thigh_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_calf_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_foot_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_toe01_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsL4_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsL3_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsL2_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsL1_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_thigh_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_calf_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_foot_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_toe01_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsR4_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsR1_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsR2_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator PantsR3_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_Cam_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_Cam2_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_r_foot_IK_Rotator;
	UPROPERTY(BlueprintReadWrite) FRotator b_l_foot_IK_Rotator;
	FTransform b_pelvis_Transform;
	// clang-format on
};
