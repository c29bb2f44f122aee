/*
 * Draws one tile of the speed bag as a coloured disc with a closing ring. Show must run before
 * Draw has anything current to paint: it turns the tile's kind and age into Color, Left and the
 * icon, and Draw uses only these.
 */
#include "Gym/PG2SpeedBagTarget.h"

#include "FightHUD/PG2ControlIngameButtonFillUp.h"
#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUDImage.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameSpeedbag.h"

void UPG2SpeedBagTarget::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	BonusIcon = UTWHUDImage::Create(this, NAME_None);
}

void UPG2SpeedBagTarget::Show(const FMinigameSpeedTile& Tile)
{
	// Indexed by the bonus's value, so the order must follow EMinigameBonus, and a new kind needs
	// a colour here.
	constexpr FLinearColor Colors[] = {
		PaletteGold, UPG2ControlIngameButtonFillUp::FocusColor, PaletteOrange, PaletteLime, PaletteRed};
	Color = Colors[static_cast<int32>(Tile.Kind)];
	// A tile of age 1 with a life of 4 gives 0.75.
	Left = 1.0f - Tile.Age / Tile.LifeTime;
	const int32 Picture = UPG2PanelTrainingMinigameHUD::GetBonusPicture(Tile.Kind);
	BonusIcon->bVisible = Picture > 0;
	if (Picture <= 0)
		return;
	BonusIcon->SetSize(FVector2D(Size.Y * 0.42f));
	BonusIcon->SetImageIndex(Picture, false, true);
	BonusIcon->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2SpeedBagTarget::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	constexpr int32 Segments = 32;
	const FVector2D Centre = DrawPosition + Size * 0.5f;
	const float Radius = Size.Y * 0.32f;
	const float Line = FMath::Max(Size.Y * 0.05f, 2.0f);
	Drawer.DrawFilledCircle(Centre, Color.CopyWithNewOpacity(0.8f * DrawAlpha), Segments, Radius);
	Drawer.DrawCircle(Centre, PaletteWhite.CopyWithNewOpacity(DrawAlpha), Segments, Radius, Line);
	// The ring begins at 1.55 times the disc's radius, 0.496 of the target's height and so just
	// within it, and reaches the disc's edge when Left is 0. In a target 200 high it shrinks from
	// 99.2 to 64.
	Drawer.DrawCircle(Centre, PaletteWhite.CopyWithNewOpacity(0.8f * DrawAlpha), Segments,
		Radius * (1.0f + 0.55f * Left), Line * 0.6f);
}
