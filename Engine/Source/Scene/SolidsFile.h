#pragma once

#include "Core/Map.h"
#include "Scene/SceneMesh.h"
#include "Scene/Solid.h"

class FSkinBelow;

/**
 * The look of a mesh as a text file: `Name.solids` is a thing, `Name.body` what a skeletal mesh of that name looks
 * like. One thing a line, `#` begins a comment:
 *
 *	element 0 color B5784E shine 0.2        what has the same material
 *	element 1 strands 0.4                   hair that grows from the crown; with "curls" it doesn't lie flat
 *	element 3 like 0                        the same, and what this line adds
 *	ramp 0 SkinTone F2CDB0 DarkSkin         its colour goes by a material's value; colours may be the material's, too
 *	cover 0 Blood 7A0C0C                    a colour laid over it by a material's value
 *	paint 0 PrimaryColor                    its colour is a material's colour
 *	skin 1.4                                what follows grows together; the number is the size of its cells
 *	facets 60                               what follows keeps its own surface; vertices are at most this far apart
 *	ball b_head 0 2 9 size 7 9 10           a place relative to a bone, and half of the extent
 *	limb b_l_calf size 5 3 to b_l_foot both with its twin on the other side
 *	box - 0 0 5 size 10 10 5 turn 0 45 0    without a bone
 *
 *	joint b_l_upperarm b_l_forearm both     between these bones the skin bends sharply
 *
 *	from SK_BoxerBodyWhite_00               the first line: all of another mesh of this kind, and what follows besides
 *	on SK_BoxerBodyWhite_00 b_head          everything lies on that mesh, and goes with its skin where that swells: the
 *                                                   skin of these bones, or all of it
 *
 *	ball b_spine02 0 9 0 size 9 swell 5 BELLY     the skin inside moves out by a morph target, and carries facets with
 *                                                   it; the target's name may only be followed by "both"
 *
 *	box b_spine03 0 9 2 size 13 6 9 element 7 print Tatoo Ink     a texture of the element's material on the skin inside
 *                                                             it, seen from its positive Y, in another value's colour
 *	... print Normal02 Shade right by Normal_Blending            only the picture's right half (or "left"), as strongly
 *                                                             as a value says; with "less", as weakly
 *
 * Further words for a solid: `element 2` (a second number is the twin's), `blend 3`, `round 1`, `carve`, `dye` (colours
 *the skin inside it; below `facets`, all that is there already), `turns 4` (repeated around the vertical axis).
 */
class FSolidsFile
{
public:
	/** Null for a mesh without such a file. Each file is read once. The places are those of the bind pose. */
	static FSceneMeshRef Find(const TCHAR* Kind, const FString& MeshName, const TMap<FName, FVector>& Bones);
	/** Another number as soon as anything has changed that the mesh is made of. */
	static uint32 GetSource(const TCHAR* Kind, const FString& MeshName, const TMap<FName, FVector>& Bones);

private:
	/** Solids that follow each other in the file and get their surface in the same way. */
	struct FPart
	{
		/** 0 for facets. */
		float Cell = 0.0f;
		float Spacing = 60.0f;
		TArray<FSolid> Solids;
	};
	struct FLine
	{
		TArray<FString> Words;
		int32 Next = 0;

		bool IsOver() const { return Next >= Words.Num(); }
		FString Take() { return IsOver() ? FString() : Words[Next++]; }
		bool IsNumberNext() const { return !IsOver() && Words[Next].IsNumeric(); }
		float TakeNumber() { return FCString::Atof(*Take()); }
		FVector TakeVector(float Missing = 0.0f);
		FSceneColor TakeColor();
	};

	enum class EPictureHalf : uint8
	{
		Left,
		Right,
		Both
	};

	/** How often a solid is there. */
	struct FRepeat
	{
		int32 Turns = 1;
		bool bBoth = false;
		uint8 TwinElement = 0;
	};

	const TCHAR* Kind;
	const FString& File;
	const TMap<FName, FVector>& Bones;
	int32 LineNumber = 0;
	/** Of the solid that is being read. */
	float SwellDistance = 0.0f;
	FString SwellName;
	FScenePrint Print;
	EPictureHalf PrintHalf = EPictureHalf::Both;
	TSharedPtr<FSceneMesh> Mesh;
	/** On whose skin this one lies. */
	FSceneMeshRef Below;
	TArray<FName> BonesBelow;
	TArray<FPart> Parts;
	/** They come after the skin that they move. */
	struct FSwelling
	{
		FSolid Solid;
		float Distance;
		FName Name;
	};
	TArray<FSwelling> Swellings;
	/** Of the vertices that are there: those of `facets`, which keep their form while the skin around them swells. */
	TArray<bool> Rigid;
	struct FPrinting
	{
		FSolid Solid;
		FScenePrint Print;
		EPictureHalf Half;
	};
	TArray<FPrinting> Printings;

	FSolidsFile(const TCHAR* InKind, const FString& InFile, const TMap<FName, FVector>& InBones)
		: Kind(InKind), File(InFile), Bones(InBones)
	{
	}

	FSceneMeshRef Load();
	void ReadLine(FLine& Line);
	void TakeOver(const FString& MeshName);
	void ReadMaterial(const FString& Word, FLine& Line);
	void ReadJoint(FLine& Line);
	void AddJoint(uint8 Upper, uint8 Lower);
	/** Skin that belongs to both bones goes over to the one between them. */
	void BendSkin(const FSceneJoint& Joint);
	void ReadSolid(FSolid::EKind Kind, FLine& Line);
	void ReadOption(const FString& Word, FLine& Line, FSolid& Solid, FRepeat& Repeat);
	uint8 FindBone(const FString& Name);
	void AddMorph(const FSwelling& Swelling);
	/** How far it moves the vertex. */
	float GetDistance(const FSwelling& Swelling, int32 Vertex) const;
	void AddPrint(const FPrinting& Printing);
	void AddFacets(const FPart& Part);
	/** A vertex of `facets`. */
	void LayOnOwnSkin(FSkinBelow& Skin, const FSolid& Solid, int32 Vertex);
	void LayOnSkinBelow();
	void AddSolid(const FSolid& Solid, const FRepeat& Repeat);
	uint8 FindTwinBone(uint8 Bone);
	void Complain(const FString& Sentence) const;
};
