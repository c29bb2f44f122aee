#pragma once

#include "CoreMinimal.h"
#include "TWHUDAssetData.generated.h"

class UFont;
class UMaterialInterface;
class USoundBase;
class UTexture2D;

USTRUCT()
struct FImageRef
{
	GENERATED_BODY()

	/** 0 and below for none. */
	int32 ImageId = INDEX_NONE;
	UPROPERTY()
	UTexture2D* TextureRef = nullptr;
};

/** A picture on an atlas. */
USTRUCT()
struct FImageData
{
	GENERATED_BODY()

	FString ItemName;
	FSoftObjectPath AssetRef;
	/** Null until somebody needs it. */
	UPROPERTY()
	UTexture2D* Texture = nullptr;
	/** The top left corner, and the size, in texels. */
	float U = 0.0f;
	float V = 0.0f;
	float U2 = 0.0f;
	float V2 = 0.0f;
	/** The size in units of the design, whichever size of atlas the device has. */
	float W = 0.0f;
	float H = 0.0f;

	FVector2D GetUV() const { return {U, V}; }
	FVector2D GetUVSize() const { return {U2, V2}; }
	FVector2D GetSize() const { return {W, H}; }
};

USTRUCT()
struct FCFontData
{
	GENERATED_BODY()

	FSoftObjectPath AssetRef;
	UPROPERTY()
	UFont* Font = nullptr;
};

USTRUCT()
struct FSoundData
{
	GENERATED_BODY()

	FSoftObjectPath AssetRef;
	UPROPERTY()
	USoundBase* Sound = nullptr;
};

USTRUCT()
struct FMaterialData
{
	GENERATED_BODY()

	FSoftObjectPath AssetRef;
	/** Which of the material's textures is the picture it shows. */
	FName TextureParamName;
	UPROPERTY()
	UMaterialInterface* Material = nullptr;
};
