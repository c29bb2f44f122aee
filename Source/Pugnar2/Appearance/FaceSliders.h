#pragma once

#include "CoreMinimal.h"
#include "FaceSliders.generated.h"

class UPG2FighterProfile;
struct FFighterMorphs;

/** What can be changed of a new fighter. The sliders of the face come first, after the eyes' colour. */
UENUM()
enum class EFighterCreatorAttribute : uint8
{
	FAS_EyesColor,
	FAS_EyesEyebrowPosition,
	FAS_EyesEyebrowSize,
	FAS_EyesEyebrowRotation,
	FAS_EyesAttitude,
	FAS_NosePosition,
	FAS_NoseTipPosition,
	FAS_NoseSize,
	FAS_NoseWidth,
	FAS_NoseRotation,
	FAS_HeadHeight,
	FAS_HeadHeadWidth,
	FAS_HeadConvexity,
	FAS_HeadCheekWidth,
	FAS_MouthPosition,
	FAS_MouthSize,
	FAS_MouthWidth,
	FAS_MouthAttitude,
	FAS_JawPosition,
	FAS_JawWidth,
	FAS_JawHeight,
	FAS_JawProtrusion,
	FAS_EarsWidth,
	FAS_EarsSize,
	FAS_Skin,
	FAS_SkinTone,
	FAS_Gloves,
	FAS_Pants,
	FAS_Shoes,
	FAS_LeftTatoo,
	FAS_RightTatoo,
	FAS_Hair,
	FAS_Moustache,
	FAS_Beard,
	FAS_ChestTatoo,
	FAS_BackTatoo,
	FAS_MassValue,
	FAS_MuscleValue,
	FAS_Nationality
};

/** How a fighter's face goes with the sliders that change it. Sliders go from 0 to 1, with 0.5 in the middle. */
namespace FaceSliders
{
inline constexpr int32 Count = 23;
inline constexpr int32 CategoryCount = 6;

inline constexpr FColor EyeColors[] = {
	{64, 125, 190}, {19, 94, 174}, {107, 128, 149}, {64, 140, 51}, {172, 116, 57}, {111, 70, 28}};

/** The sliders of a part of the face: 0 eyes, 1 mouth, 2 nose, 3 ears, 4 jaw, 5 head. Empty for other numbers. */
TArray<EFighterCreatorAttribute> GetSliders(int32 Category);

float GetValue(EFighterCreatorAttribute Slider, const FFighterMorphs& Morphs);
/** Does nothing for what is no slider. */
void Apply(EFighterCreatorAttribute Slider, float Value, UPG2FighterProfile& Fighter);
}
