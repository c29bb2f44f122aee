#include "Customization/PG2ControlItemLevel.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr int32 BlockCount = 5, StarCount = 3;
constexpr FLinearColor Empty(0.2f, 0.25f, 0.32f);
}

void UPG2ControlItemLevel::Init(UTWHUDObject* NewParent, const FVector2D& NewSize)
{
	Super::Init(NewParent);
	SetSize(NewSize);
	const FVector2D Cell(Size.X / static_cast<float>(BlockCount + StarCount), Size.Y);
	for (int32 Index = 0; Index < BlockCount; ++Index)
	{
		UPG2ControlRectangle* Block = UPG2ControlRectangle::Create(this, NAME_None, Empty);
		Block->SetSize(Cell * FVector2D(0.8f, 0.45f));
		Block->SetPosition({Cell.X * (static_cast<float>(Index) + 0.1f), Cell.Y * 0.28f});
		Blocks.Add(Block);
	}
	for (int32 Index = 0; Index < StarCount; ++Index)
	{
		UTWHUDImage* Star = UTWHUDImage::Create(this, NAME_None);
		Star->SetSize(Cell);
		Star->SetPosition({Cell.X * static_cast<float>(BlockCount + Index), 0.0f});
		Stars.Add(Star);
	}
	ShowLevel(0);
}

void UPG2ControlItemLevel::ShowLevel(int32 Marks)
{
	for (int32 Index = 0; Index < BlockCount; ++Index)
		Blocks[Index]->SetColor(Index >= Marks ? Empty : Marks >= BlockCount + StarCount ? PaletteGold : PaletteLime);
	for (int32 Index = 0; Index < StarCount; ++Index)
	{
		const bool bFull = Marks > BlockCount + Index;
		Stars[Index]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(
										bFull ? TEXT("IT_star_gold_small_full") : TEXT("IT_star_gold_small_empty")),
			false, true);
	}
}

void UPG2ControlItemLevel::PlaySound(int32 Level)
{
	InterfaceSound::Play(Level < BlockCount		 ? TEXT("CUE_GUI_UPGRADE_BASIC")
			: Level < BlockCount + StarCount - 1 ? TEXT("CUE_GUI_UPGRADE_STARS_PROGRESS")
												 : TEXT("CUE_GUI_UPGRADE_STARS_FINAL"));
}
