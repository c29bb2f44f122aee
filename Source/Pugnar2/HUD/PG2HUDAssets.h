#pragma once

#include "HUD/PG2HUDAssetsGenerated.h"
#include "PG2HUDAssets.generated.h"

/** The assets of the running HUD. They fit pictures and areas to the device. */
UCLASS()
class UPG2HUDAssets : public UPG2HUDAssetsGenerated
{
	GENERATED_BODY()

public:
	/** Those of the HUD that was made last; null when there is none. */
	static UPG2HUDAssets* Get();
	static UPG2HUDAssets* Create(ATWHUD* OwnerHUD);

	/** Their numbers tell the size of their letters in the design. */
	int32 FontHandle32;
	int32 FontHandle40;
	int32 FontHandle52;
	int32 FontHandle72;
	int32 FontHandle200;
	int32 FontHandle100;
	int32 FontHandle52Second;
	/** For all scripts that need no font of their own. */
	FName DefaultFontName = TEXT("Oswald-Medium_Font");
	/** One white pixel. */
	int32 WhitePixelImage;

	/** Adds the pictures of all atlases. The suffix is the folder for small devices. */
	void RegisterMenuAtlases(const FString& Prefix, const FString& Suffix, bool bHolidayTheme, bool bNewCampaign);

	/** Adds the sounds and materials that all screens share. */
	void RegisterResources();
	// By the names of their assets; 0 for unknown ones.
	int32 FindSound(const FName& SoundName) const;
	int32 FindMaterial(const FName& MaterialName) const;

	virtual void AddAtlasItem(int32& Handle, const FString& ItemName, const FName& Folder, const FName& Atlas, float X,
		float Y, float Width, float Height) override;
	virtual FLayoutData AddLayoutArea(const FLayoutData& Design) const override;
	virtual float GetFontSize(int32 FontHandle) const override;
};
