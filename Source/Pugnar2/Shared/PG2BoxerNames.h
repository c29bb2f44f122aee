/*
 * Collects the names by which code finds a boxer's meshes, bones and components, so that each is
 * spelled in one place. They must agree with the content letter for letter, and a changed name
 * here needs the same change there. These are plain pointers: comparing two with == compares
 * addresses, not texts.
 */
#pragma once

#include "Core/String.h"

// Parts and bones of a boxer, as the content names them.

inline constexpr const TCHAR* BootsMeshName = TEXT("PG2BootsMesh");
inline constexpr const TCHAR* PantsMeshName = TEXT("PG2PantsMesh");
inline constexpr const TCHAR* GlovesMeshName = TEXT("PG2GlovesMesh");
inline constexpr const TCHAR* BeardMeshName = TEXT("PG2BeardMesh");
inline constexpr const TCHAR* MustacheMeshName = TEXT("PG2MustacheMesh");
// This one ends in "SK", unlike the other meshes, so the names can't be built from a pattern.
inline constexpr const TCHAR* HairMeshName = TEXT("PG2HairMeshSK");
inline constexpr const TCHAR* CloakMeshName = TEXT("PG2CloakMesh");
inline constexpr const TCHAR* HandleGloveLeftName = TEXT("PG2HandleGloveLeft");
inline constexpr const TCHAR* HandleGloveRightName = TEXT("PG2HandleGloveRight");
inline constexpr const TCHAR* PlayerCameraName = TEXT("PG2PlayerCamera");

inline constexpr const TCHAR* NeckBoneName = TEXT("b_neck");
inline constexpr const TCHAR* HeadBoneName = TEXT("b_head");
inline constexpr const TCHAR* LeftHandBoneName = TEXT("b_l_hand");
inline constexpr const TCHAR* RightHandBoneName = TEXT("b_r_hand");
inline constexpr const TCHAR* Spine02BoneName = TEXT("b_spine02");

inline constexpr const TCHAR* PawnSkeletalMeshName = TEXT("PG2SkeletalMesh");
inline constexpr const TCHAR* PawnCollisionName = TEXT("PG2Collision");
inline constexpr const TCHAR* PawnMovementName = TEXT("PG2Movement");

/** The parts of a special move. */
inline constexpr const TCHAR* SMPartNames[] = {TEXT("SMPart_1"), TEXT("SMPart_2"), TEXT("SMPart_3")};
