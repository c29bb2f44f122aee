#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorHairColorPicker.generated.h"

enum class ECustomizableAppearanceType : uint8;

USTRUCT()
struct FHairColorItem
{
	GENERATED_BODY()

	UPROPERTY()
	UTWHUDButton* Button = nullptr;
	FLinearColor Color;
};

/** The colours that hair, beard and moustache of a new fighter can have. */
UCLASS()
class UPG2PanelFighterCreatorHairColorPicker : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	/** Whose colour is chosen. */
	void SetCategory(ECustomizableAppearanceType NewCategory);
	/** The one that it has now. */
	void MarkColor();
	void AddColorTile(const FName& Area, const FColor& Color);
	void OnColorTilePressed(UTWHUDButton* Button);
	void Randomize();
	static FColor DrawColor();

private:
	UPROPERTY()
	TArray<FHairColorItem> HairColorTiles;
	ECustomizableAppearanceType Category{};
};
