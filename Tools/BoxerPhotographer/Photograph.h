#pragma once

#include "Platform/Picture.h"
#include "Scene/SceneFrame.h"

class FCatalogue;
class FJsonObject;
class USkeletalMesh;
class USkeletalMeshComponent;

/** A boxer in his guard, from the head to the thighs. */
class FPhotograph
{
public:
	explicit FPhotograph(const FCatalogue& InCatalogue) : Catalogue(InCatalogue) {}

	/**
	 * "body_4", "premium_set_3", "beard_2=200,30,25" for a colour of its own, or an origin with the darkness of the
	 * skin: "EURO:0.3". False for an unknown one.
	 */
	bool PutOn(const FString& Word);
	FPicture Take();

private:
	/** What is worn on a part of the body. */
	struct FPart
	{
		FString Mesh;
		TSharedPtr<FJsonObject> Item;
	};

	const FCatalogue& Catalogue;
	FPart Body{TEXT("Body/SK_BoxerBodyWhite_00"), nullptr};
	FPart Gloves{TEXT("Gloves/AlwaysCook/SK_BoxerGloves_00"), nullptr};
	FPart Trunks{TEXT("Pants/AlwaysCook/SK_BoxerPants_00"), nullptr};
	TArray<FPart> Hair;
	FString Origin;
	float SkinTone = 0.5f;
	FSceneFrame Frame;

	bool PutOnItem(const TSharedPtr<FJsonObject>& Item);
	void AddPart(const FPart& Part);
	void ColorSkin(USkeletalMeshComponent& Component) const;
	static void SetMorphs(USkeletalMeshComponent& Component, const FString& Morphs);
	void Pose(const USkeletalMesh& Skeleton);
};
