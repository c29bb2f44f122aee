#include "Customization/PG2PanelFighterCreatorFaceCategories.h"

#include "Controls/PG2ControlRectangle.h"
#include "Customization/PG2PanelFighterCreatorFace.h"
#include "Fighter/PG2FighterTypes.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

namespace
{
struct FFaceTile
{
	const TCHAR* Area;
	const TCHAR* TextKey;
	const TCHAR* Icon;
};
constexpr FFaceTile FaceTiles[] = {
	{TEXT("area_face_section_eyes"), TEXT("EYES"), TEXT("IT_icon_face_section_eyes")},
	{TEXT("area_face_section_nose"), TEXT("NOSE"), TEXT("IT_icon_face_section_nose")},
	{TEXT("area_face_section_head"), TEXT("HEAD"), TEXT("IT_icon_face_section_head")},
	{TEXT("area_face_section_mouth"), TEXT("MOUTH"), TEXT("IT_icon_face_section_mouth")},
	{TEXT("area_face_section_jaw"), TEXT("JAW"), TEXT("IT_icon_face_section_jaw")},
	{TEXT("area_face_section_ears"), TEXT("EARS"), TEXT("IT_icon_face_section_ear")},
};

struct FColorTile
{
	const TCHAR* Area;
	const TCHAR* TextKey;
	ECustomizableAppearanceType Category;
};
constexpr FColorTile ColorTileRows[] = {
	{TEXT("area_ccolor_section_hair"), TEXT("HAIR"), ECustomizableAppearanceType::ECAT_Hair},
	{TEXT("area_ccolor_section_mustache"), TEXT("MUSTACHE"), ECustomizableAppearanceType::ECAT_Moustache},
	{TEXT("area_ccolor_section_beard"), TEXT("BEARD"), ECustomizableAppearanceType::ECAT_Beard},
};
}

void UPG2PanelFighterCreatorFaceCategories::Build()
{
	constexpr FTilePattern FacePattern = {
		TEXT("area_face_section_eyes"), TEXT("area_text_face_section"), TEXT("area_icon_face_section")};
	constexpr FTilePattern ColorPattern = {TEXT("area_ccolor_section_hair"), TEXT("area_text_color_hair")};
	GetAssets()->FillLayoutPanelFighterCreatorFaceCategories(LayoutsArray);
	for (int32 Index = 0; Index < GetArrayCount(FaceTiles); ++Index)
	{
		const FFaceTile& Row = FaceTiles[Index];
		UTWHUDButton* Tile = MakeTile(FacePattern, Row.Area, GetCreatorText(Row.TextKey), Row.Icon);
		Tile->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { OnSectionPressed.ExecuteIfBound(Index); });
	}

	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.72f));
	UTWHUDImage::Create(this, TEXT("line_adjustable"))->ScaleWidthByHUDFactor();
	const UTWHUDImage* Wheel = UTWHUDImage::Create(this, TEXT("icon_color_1"));
	// Beside the wheel, however wide the screen is.
	UTWHUDTextBox::Create(this, TEXT("area_text_facialcolor"), GetCreatorText(TEXT("FACIAL HAIR COLOR")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle})
		->SetPositionX(Wheel->GetPosition().X + Wheel->GetSize().X * 1.32f);
	for (const FColorTile& Row : ColorTileRows)
	{
		UTWHUDButton* Tile = MakeTile(ColorPattern, Row.Area, GetCreatorText(Row.TextKey));
		Tile->OnReleased.AddWeakLambda(
			this, [this, Category = Row.Category](UTWHUDButton*) { OnColorPressed.ExecuteIfBound(Category); });
		ColorTiles.Add(Tile);
	}
	// White posts of the ring stand behind the heading, and behind tiles that are dim.
	constexpr float Margin = 0.18f;
	const FVector2D First(ColorTiles[0]->GetPosition().X, Wheel->GetPosition().Y - Margin * Wheel->GetSize().Y);
	Shade->SetPosition(First);
	Shade->SetSize(ColorTiles.Last()->GetPosition() + ColorTiles.Last()->GetSize() - First);
}

void UPG2PanelFighterCreatorFaceCategories::RefreshTiles(const UPG2PanelFighterCreatorFace& Face)
{
	for (int32 Index = 0; Index < ColorTiles.Num(); ++Index)
	{
		if (Face.IsItemEquipped(ColorTileRows[Index].Category))
			ColorTiles[Index]->Enable();
		else
			ColorTiles[Index]->Disable();
	}
}
