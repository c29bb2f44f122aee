#include "Customization/PG2PanelFighterCreatorHairColorPicker.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BoxerMenu.h"

namespace
{
constexpr FColor HairColors[] = {{220, 220, 220}, {89, 54, 36}, {191, 71, 19}, {230, 170, 73}, {30, 27, 22}};
}

void UPG2PanelFighterCreatorHairColorPicker::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorHairColorPicker(LayoutsArray);
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_tiles"));
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	const UTWHUDImage* Wheel = UTWHUDImage::Create(this, TEXT("icon_color"));
	UTWHUDTextBox* Title = UTWHUDTextBox::Create(this, TEXT("area_text_choose_color"),
		GetCreatorText(TEXT("CHOOSE COLOR")), {.Font = GetAssets()->FontHandle72, .Alignment = TBA_Left | TBA_Middle});
	Title->AlignToX(Wheel, 1.3f, 0.0f);
	for (int32 Index = 0; Index < GetArrayCount(HairColors); ++Index)
		AddColorTile(*FString::Printf(TEXT("area_hair_colour_outline%d"), Index + 1), HairColors[Index]);
}

void UPG2PanelFighterCreatorHairColorPicker::AddColorTile(const FName& Area, const FColor& Color)
{
	UTWHUDButton* Button = UTWHUDButton::Create(this, Area);
	const FLinearColor Shown = Color.ReinterpretAsLinear();
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(Button, NAME_None, Shown);
	Face->SetVerticalGradient((Shown * 1.25f).CopyWithNewOpacity(1.0f), (Shown * 0.75f).CopyWithNewOpacity(1.0f));
	Face->SetSize(Button->GetSize());
	Button->OnReleased.AddUObject(this, &UPG2PanelFighterCreatorHairColorPicker::OnColorTilePressed);
	FHairColorItem& Item = HairColorTiles.AddDefaulted_GetRef();
	Item.Button = Button;
	Item.Color = Shown;
}

void UPG2PanelFighterCreatorHairColorPicker::SetCategory(ECustomizableAppearanceType NewCategory)
{
	Category = NewCategory;
	MarkColor();
}

void UPG2PanelFighterCreatorHairColorPicker::MarkColor()
{
	const FColor Now = GetFighter()
		? GetFighter()->GetItemColors(Category, GetFighter()->GetEquippedItemUID(Category)).Primary
		: FColor();
	const FHairColorItem* Tile = HairColorTiles.FindByPredicate(
		[&Now](const FHairColorItem& Candidate) { return Candidate.Color.Quantize() == Now; });
	MarkChoice(Tile ? Tile->Button : nullptr);
}

void UPG2PanelFighterCreatorHairColorPicker::OnColorTilePressed(UTWHUDButton* Button)
{
	const FHairColorItem* Item =
		HairColorTiles.FindByPredicate([Button](const FHairColorItem& Tile) { return Tile.Button == Button; });
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Item || !Fighter)
		return;
	MarkChoice(Button);
	Fighter->SetItemPrimaryColor(Category, Fighter->GetEquippedItemUID(Category), Item->Color.Quantize());
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->SetPartMaterialParameter(Category, Item->Color);
}

void UPG2PanelFighterCreatorHairColorPicker::Randomize()
{
	OnColorTilePressed(HairColorTiles[FMath::RandHelper(HairColorTiles.Num())].Button);
}

FColor UPG2PanelFighterCreatorHairColorPicker::DrawColor()
{
	return HairColors[FMath::RandHelper(GetArrayCount(HairColors))];
}
