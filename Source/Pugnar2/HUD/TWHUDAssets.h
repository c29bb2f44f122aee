#pragma once

#include "HUD/TWHUDAssetData.h"
#include "HUD/TWHUDLayout.h"
#include "TWHUDAssets.generated.h"

class ATWHUD;
class UTWHUDObject;

/**
 * All that the HUD shows and plays: pictures, fonts, sounds and materials, each known by a number, and the areas of the
 * screens. Number 0 is for "none". Nothing is loaded before somebody needs it.
 */
UCLASS()
class UTWHUDAssets : public UObject
{
	GENERATED_BODY()

public:
	UTWHUDAssets();

	UPROPERTY()
	TArray<FImageData> ImagesData;
	UPROPERTY()
	TArray<FCFontData> FontsData;
	UPROPERTY()
	TArray<FSoundData> SoundsData;
	UPROPERTY()
	TArray<FMaterialData> MaterialsData;
	/** What buttons sound like, unless they say otherwise. */
	int32 ClickSound = 0;
	/** Knows the size of the screen. */
	UPROPERTY()
	ATWHUD* OwnerHUD;

	// Each gives its handle a number, unless it has one already: the first picture of a name counts.

	/** The rectangle is in texels of the atlas. */
	virtual void AddAtlasItem(int32& Handle, const FString& ItemName, const FName& Folder, const FName& Atlas, float X,
		float Y, float Width, float Height);
	void AddFont(int32& Handle, const FName& Folder, const FName& FontName);
	void AddSound(int32& Handle, const FName& Folder, const FName& SoundName);
	void AddMaterial(
		int32& Handle, const FName& Folder, const FName& MaterialName, const FName& TextureParamName = NAME_None);

	/** The number of a picture by its name; 0 for an unknown one. Case counts only where two names differ in nothing
	 * else. */
	int32 GetImageId(const FString& ItemName) const;

	// Null for 0, for unknown numbers and for what the content doesn't have.

	UTexture2D* GetTexture(int32 Id);
	UFont* GetFont(int32 Id);
	USoundBase* GetSound(int32 Id);
	UMaterialInterface* GetMaterial(int32 Id);
	/** The height of its letters in pixels. */
	virtual float GetFontSize(int32 Id) const { return 1.0f; }

	/** Makes an area from a place in the design. */
	virtual FLayoutData AddLayoutArea(const FLayoutData& Design) const;
	/** The first of that name; an area without name, place and size when there is none. */
	static FLayoutData FindLayout(const TArray<FLayoutData>& Areas, const FName& Name);

	/** The object hears of it in `ResolveContent`, on a later frame. */
	void RequestAsyncImageForObject(UTWHUDObject* Object, const FSoftObjectPath& Path);
	/** All will be loaded again when it is needed. */
	void ReleaseAll();

private:
	/** Case counts for nothing. */
	TMap<FString, int32> ImageIds;
};
