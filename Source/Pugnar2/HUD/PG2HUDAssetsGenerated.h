#pragma once

#include "HUD/PG2HUDLayouts.h"
#include "HUD/TWHUDAssets.h"
#include "PG2HUDAssetsGenerated.generated.h"

#define DECLARE_HUD_LAYOUT(Name) \
	void Name(TArray<FLayoutData>& Areas) const \
	{ \
		FillLayout(TEXT(#Name), Areas); \
	}

/** What the designers made: the menu's atlases, and the areas of every screen. Both are tables in the content. */
UCLASS()
class UPG2HUDAssetsGenerated : public UTWHUDAssets
{
	GENERATED_BODY()

public:
	// One function for each layout. It adds the layout's areas behind those that are in the list already.
	HUD_LAYOUTS(DECLARE_HUD_LAYOUT)

	/** The same by name. */
	void FillLayout(const FName& LayoutName, TArray<FLayoutData>& Areas) const;

	/** Adds the pictures of an atlas that lies in that folder of the content. */
	void RegisterAtlas(const FName& Folder, const FName& Atlas);
};

#undef DECLARE_HUD_LAYOUT
