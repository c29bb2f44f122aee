#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorFaceCategories.generated.h"

class UPG2PanelFighterCreatorFace;
enum class ECustomizableAppearanceType : uint8;

DECLARE_DELEGATE_OneParam(FPG2OnFaceSection, int32);
DECLARE_DELEGATE_OneParam(FPG2OnFaceColor, ECustomizableAppearanceType);

/** A tile for each part of the face, and for what hair has a colour. */
UCLASS()
class UPG2PanelFighterCreatorFaceCategories : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** In the order of the face's sections. */
	FPG2OnFaceSection OnSectionPressed;
	FPG2OnFaceColor OnColorPressed;

	virtual void Build() override;
	/** Hair that isn't there has no colour. */
	void RefreshTiles(const UPG2PanelFighterCreatorFace& Face);

private:
	UPROPERTY()
	TArray<UTWHUDButton*> ColorTiles;
};
