#pragma once

#include "Platform/TextureResource.h"
#include "Scene/Affine.h"
#include "Scene/SceneMesh.h"
#include "World/CameraTypes.h"
#include "World/ParticleView.h"

/** What one of the mesh's prints shows now. */
struct FScenePrintPicture
{
	int32 Print = 0;
	/** Only its opacity counts. */
	FTextureRef Picture;
	FLinearColor Color;

	bool operator==(const FScenePrintPicture&) const = default;
};

/** A mesh in the pose and the colours that it has now. */
struct FSceneItem
{
	FSceneMeshRef Mesh;
	/** Takes a vertex from the bind pose to its place in the level; one for each of the mesh's bones. */
	TArray<FAffine> Bones;
	/** One for each of the mesh's elements. */
	TArray<FLinearColor> Colors;
	/** How far each vertex moves along its normal; empty for a mesh as it was made. */
	TArray<float> Swelling;
	TArray<FScenePrintPicture> Prints;
	/** Wet skin shines more. */
	float Wetness = 0.0f;
	bool bCastsShadow = false;
	/** It never moves. Its light is worked out once, and looks the same from everywhere. */
	bool bStill = false;

	bool operator==(const FSceneItem&) const = default;
};

struct FSceneLight
{
	FVector Place;
	/** Where it shines. */
	FVector Direction = -FVector::UpVector;
	/** Its strength is in the colour. */
	FLinearColor Color = FLinearColor::White;
	/** It is far away and shines everywhere alike. */
	bool bSun = false;
	/** Cosines of the angles at which the light begins to fade, and ends. */
	float InnerCone = -1.0f;
	float OuterCone = -2.0f;
	bool bCastsShadow = false;

	bool operator==(const FSceneLight&) const = default;
};

/** All that is needed to paint one view of a level. */
struct FSceneFrame
{
	FMinimalViewInfo View;
	TArray<FSceneItem> Items;
	TArray<FSceneLight> Lights;
	TArray<FParticle> Particles;
	/** Light without a direction, from above and from below. */
	FLinearColor Sky{0.10f, 0.11f, 0.14f};
	FLinearColor Ground{0.05f, 0.045f, 0.04f};
	/** Makes the outlines stand out from a dark background. */
	FLinearColor Rim{0.35f, 0.4f, 0.5f};
	/** Transparent for pictures that others are drawn behind. */
	FColor Background{6, 7, 12, 255};
	/** Shadows fall on a level floor. */
	float FloorHeight = 0.0f;

	bool operator==(const FSceneFrame&) const = default;
	/** Whether nothing differs but poses, and no point by more than so much of a pixel on a picture of this width. */
	bool LooksLike(FSceneFrame Other, int32 Width, float MostPixels) const;
};
