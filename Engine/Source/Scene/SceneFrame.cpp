#include "Scene/SceneFrame.h"

/** How far something at a bone can have moved, seen from the eye: its way at a distance of one. */
static float GetShownWay(const FAffine& Before, const FAffine& Now, const FVector& BindPlace, const FVector& Eye)
{
	// Limbs end at the next bone; heads, gloves and feet reach so far beyond their last one.
	constexpr float Reach = 20.0f, Nearest = 4.0f;
	float Turned = 0.0f;
	for (int32 Row = 0; Row < 3; ++Row)
		Turned += (Now.Rows[Row] - Before.Rows[Row]).SizeSquared() * 0.5f;
	const FVector Place = Now.TransformPosition(BindPlace);
	const float Way = FVector::Dist(Place, Before.TransformPosition(BindPlace)) + FMath::Sqrt(Turned) * Reach;
	return Way / FMath::Max(FVector::Dist(Place, Eye) - Reach, Nearest);
}

bool FSceneFrame::LooksLike(FSceneFrame Other, int32 Width, float MostPixels) const
{
	if (Items.Num() != Other.Items.Num())
		return false;
	const float Zoom = Width * 0.5f / FMath::Tan(FMath::DegreesToRadians(View.FOV * 0.5f));
	for (int32 Index = 0; Index < Items.Num(); ++Index)
	{
		const FSceneItem& Item = Items[Index];
		TArray<FAffine>& Bones = Other.Items[Index].Bones;
		if (Item.Mesh != Other.Items[Index].Mesh)
			return false;
		// A wall reaches much further from its only bone, and hardly ever moves.
		if (Item.bStill)
			continue;
		for (int32 Bone = 0; Bone < Bones.Num(); ++Bone)
		{
			if (GetShownWay(Bones[Bone], Item.Bones[Bone], Item.Mesh->BindPlaces[Bone], View.Location) * Zoom
				> MostPixels)
				return false;
		}
		Bones = Item.Bones;
	}
	return *this == Other;
}
