#pragma once

#include "CoreMinimal.h"
#include "PG2BoxerMaterialsData.generated.h"

/** How the boxers' materials call their values, and which elements of which mesh have them. */
USTRUCT()
struct FBoxerMaterialsData
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FName PrimaryColorParam = TEXT("PrimaryColor");
	UPROPERTY() FName SecondaryColorParam = TEXT("SecondaryColor");
	/** Spelled like this in the materials. */
	UPROPERTY() FName TattooParam = TEXT("Tatoo");
	UPROPERTY() FName InkColorParam = TEXT("InkColor");
	/** Of all the skin, though only the eyebrows show it. */
	UPROPERTY() FName BrowColorParam = TEXT("BrowColor");
	UPROPERTY() FName AlphaParam = TEXT("Alpha");
	UPROPERTY() FName SkinToneParam = TEXT("SkinTone");
	UPROPERTY() FName NormalBlendingParam = TEXT("Normal_Blending");
	UPROPERTY() FName Normal01Param = TEXT("Normal01");
	UPROPERTY() FName Normal02Param = TEXT("Normal02");
	UPROPERTY() FName SweatParam = TEXT("Sweat");

	// Of the body.
	UPROPERTY() int32 BodyElement = 0;
	/** Right eye, left eye, nose, mouth. */
	UPROPERTY() TArray<int32> BloodElements{1, 2, 3, 4};
	UPROPERTY() int32 RightTattooElement = 5;
	UPROPERTY() int32 LeftTattooElement = 6;
	UPROPERTY() int32 ChestTattooElement = 7;
	UPROPERTY() int32 BackTattooElement = 8;
	TArray<int32> GetTattooElements() const
	{
		return {RightTattooElement, LeftTattooElement, ChestTattooElement, BackTattooElement};
	}
	UPROPERTY() int32 EyeElement = 9;
	UPROPERTY() int32 FaceElement = 11;
	UPROPERTY() int32 MoustacheBodyElement = 12;
	UPROPERTY() int32 BeardBodyElement = 13;

	// Of what he wears.
	UPROPERTY() int32 HairElementA = 0;
	UPROPERTY() int32 HairElementB = 1;
	UPROPERTY() int32 BeardMeshElement = 0;
	UPROPERTY() int32 MoustacheMeshElement = 0;
	UPROPERTY() int32 ItemElement = 0;
	// clang-format on
};
