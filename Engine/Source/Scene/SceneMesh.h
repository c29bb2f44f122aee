#pragma once

#include "Core/Array.h"
#include "Core/Color.h"
#include "Core/Name.h"
#include "Core/SharedPointer.h"
#include "Core/Vector.h"

/** A colour, or the name of the material's value that has it. */
struct FSceneColor
{
	FName Parameter;
	FLinearColor Color;
};

/** A colour that a material's value decides. */
struct FSceneTint
{
	FName Parameter;
	/** The value 0 gives the first colour, 1 the last. Without colours the parameter is a colour itself. */
	TArray<FSceneColor> Colors;
	/** Covers what is there as far as the value says, instead of replacing it. */
	bool bCovers = false;
};

/** Parts of a mesh that share a material. */
struct FSceneElement
{
	FLinearColor Color = FLinearColor::Gray;
	/** 0 is dull, 1 is patent leather. */
	float Shine = 0.0f;
	/** The share of its colour that it shows without any light. */
	float Glow = 0.0f;
	/** How wide a strand of hair is; 0 for what is smooth. */
	float Strands = 0.0f;
	/** The strands don't lie in one direction. */
	bool bCurly = false;
	/** Seen from above, where it grows from. */
	FVector2D Crown;
	TArray<FSceneTint> Tints;
};

struct FSceneVertex
{
	static constexpr int32 MaxBones = 3;

	/** In the bind pose, like the normal. */
	FVector Position;
	FVector Normal;
	/** Where it goes as the skin swells: along its normal, or with the skin that it lies on. */
	FVector Way;
	/** Those that move it, as indices into the mesh's bones, and how much each does. The shares add up to 1. */
	uint8 Bones[MaxBones] = {};
	float Shares[MaxBones] = {1.0f, 0.0f, 0.0f};
	uint8 Element = 0;
	/** Where two elements meet, their colours go over into each other. */
	uint8 OtherElement = 0;
	float OtherShare = 0.0f;
	/** 0 in the deepest folds, where hardly any light gets in. */
	float Openness = 1.0f;
};

/** A part that swells: how far each vertex goes its way at full weight. */
struct FSceneMorph
{
	FName Name;
	/** In their order, each once. */
	TArray<int32> Vertices;
	TArray<float> Distances;

	float GetDistance(int32 Vertex) const;
	/** Behind the others. */
	void Add(int32 Vertex, float Distance);
};

/**
 * A bone that no animation knows: it stays halfway between two others. Skin that followed both of them alike would cut
 * the corner of a sharp bend.
 */
struct FSceneJoint
{
	uint8 Bone = 0;
	uint8 Upper = 0;
	/** It turns around this one's place. */
	uint8 Lower = 0;
};

/** Where a texture of a material is seen on the mesh, as a tattoo is on skin. */
struct FScenePrint
{
	/** The names of the material's values. What has no colour is black. */
	FName Texture;
	FName Color;
	/** How strongly it shows, from 0 to 1; always fully without a name. */
	FName Strength;
	/** The value weakens it instead. */
	bool bFades = false;
	uint8 Element = 0;
	/** Three vertices a triangle, and where each of them lies in the picture, from 0 to 1. */
	TArray<int32> Corners;
	TArray<FVector2D> Places;
};

/** A shape that many components may show, each in its own pose and colours. */
struct FSceneMesh
{
	TArray<FSceneVertex> Vertices;
	/** Three vertices a triangle. The cross product of two sides in this order points outwards. */
	TArray<int32> Triangles;
	TArray<FSceneElement> Elements;
	/** Names and places in the bind pose. The first one is the mesh itself. */
	TArray<FName> Bones;
	TArray<FVector> BindPlaces;
	/** Their own bones have no name. */
	TArray<FSceneJoint> Joints;
	TArray<FSceneMorph> Morphs;
	TArray<FScenePrint> Prints;

	FSceneMorph& FindOrAddMorph(const FName& Name);
};

using FSceneMeshRef = TSharedPtr<const FSceneMesh>;
