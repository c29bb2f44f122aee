#pragma once

#include "Scene/SceneFrame.h"

class USceneCaptureComponent2D;
class USkeletalMesh;
class USkeletalMeshComponent;
class UWorld;

/** False for levels that are nothing but menus. */
bool HasScene(const UWorld& World);
/** Everything in the level that can be seen now; for a capture, as far as it wants that. */
FSceneFrame GatherScene(
	const UWorld& World, const FMinimalViewInfo& View, const USceneCaptureComponent2D* Capture = nullptr);
/** Where its bones are before anybody moves them. */
TMap<FName, FVector> GetBindPlaces(const USkeletalMesh& Asset);
/** Brings the mesh's skin to where its skeleton's bones are; their places are seen from the mesh. */
void PoseItem(
	FSceneItem& Item, const USkeletalMesh& Skeleton, const TArray<FTransform>& Places, const FTransform& ToLevel);
/** One body or piece of clothes, for pictures of single things. The component needn't be in a level. */
bool AddToScene(FSceneFrame& Frame, const USkeletalMeshComponent& Component);
