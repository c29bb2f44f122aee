#pragma once

#include "Scene/SceneFrame.h"

class UPG2AssetItem;
class UPG2RenderIconTask;
class USkeletalMesh;
class UTextureRenderTarget2D;
struct FCustomizable;
struct FPG2RenderIconCustomParameters;
enum class ECustomizableAppearanceType : uint8;

/** Lays items before a camera so that they fill the picture: gloves upright side by side, all else as it is worn. */
class FItemPhotograph
{
public:
	explicit FItemPhotograph(const UPG2RenderIconTask& InTask) : Task(InTask) {}

	/** Null when there is nothing to be seen of the items. */
	UTextureRenderTarget2D* Take();

private:
	struct FColors
	{
		FLinearColor Primary;
		FLinearColor Secondary;
	};

	const UPG2RenderIconTask& Task;
	/** The part of the picture's height that is shown, from the top, and from which side. */
	struct FCrop
	{
		float Top = 0.0f;
		float Part = 1.0f;
		float Turn = 0.0f;
	};

	FSceneFrame Frame;
	FCrop Crop;
	/** Somebody has the hair or the tattoos on. */
	bool bHasWearer = false;
	/** Where the next item goes. */
	float NextPlace = 0.0f;

	void AddItem(const UPG2AssetItem& Asset);
	bool AddMesh(USkeletalMesh* Mesh, const FColors& Colors);
	void AddBoxer(USkeletalMesh* Body, const FColors& Colors);
	/** Hair can't be judged without a head, or a tattoo without skin. */
	void AddWearer(const FCustomizable& Item, UObject* Asset);
	FColors GetColors(const FCustomizable& Item) const;
	static USkeletalMesh* FindMesh(const UPG2AssetItem& Asset, ECustomizableAppearanceType Category);
	static void RaiseGloves(FSceneItem& Item);
	void PutBesideOthers(int32 FirstItem);
	void PointCamera(float Yaw);
};
