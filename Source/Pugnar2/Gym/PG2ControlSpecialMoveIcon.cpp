#include "Gym/PG2ControlSpecialMoveIcon.h"

#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Items/PG2SpecialMove.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr const TCHAR* ItemPictures[] = {TEXT("IT_special_move_minigun"), TEXT("IT_special_move_berserk"),
	TEXT("IT_special_move_stoner"), TEXT("IT_special_move_lighting"), TEXT("IT_special_move_stamina_eater"),
	TEXT("IT_special_move_corner_evader"), TEXT("IT_special_move_boost_crasher"), TEXT("IT_special_move_clinch"),
	TEXT("IT_perk_discount"), TEXT("IT_perk_xp"), TEXT("IT_perk_coin"), TEXT("IT_perk_condition"), TEXT("IT_perk_x"),
	TEXT("IT_perk_timer"), TEXT("IT_perk_sila"), TEXT("IT_perk_stamina"), TEXT("IT_perk_speed"),
	TEXT("IT_perk_health")};
}

void UPG2ControlSpecialMoveIcon::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, TEXT("area_skills_container"));
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	MoveImage = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_particle")));
	IconContainer = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(ItemPictures[0]));
	for (int32 Mark = 0; Mark < MarkCount; ++Mark)
	{
		Tops.Add(UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_particle"))));
		Frames.Add(UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_star_gold_small_empty"))));
		Filled.Add(UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_star_gold_small_full"))));
	}
	for (UTWHUDImage* Shine : TArray<UTWHUDImage*>{MoveImage, Tops[0], Tops[1], Tops[2]})
		Shine->SetColor(PaletteGold);
	SetSize(GetSize());
	SetLevel(0, false);
}

void UPG2ControlSpecialMoveIcon::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!IconContainer)
		return;
	constexpr float ShineSize = 1.75f;
	const FVector2D PictureSize = Size * FVector2D(0.58f, 0.57f);
	IconContainer->SetSize(PictureSize);
	IconContainer->SetPosition((Size - PictureSize) / 2.0f);
	MoveImage->SetSize(PictureSize * ShineSize);
	MoveImage->AlignTo(IconContainer, {0.5f, 0.5f}, {0.5f, 0.5f});
	// In a row below the picture
	for (int32 Mark = 0; Mark < Frames.Num(); ++Mark)
	{
		for (UTWHUDImage* Image : {Frames[Mark], Filled[Mark]})
		{
			Image->SetSize(Size * FVector2D(0.2f, 0.19f));
			Image->SetPosition(Size * FVector2D(0.18f + 0.22f * static_cast<float>(Mark), 0.79f));
		}
		Tops[Mark]->SetSize(Frames[Mark]->GetSize() * ShineSize);
		Tops[Mark]->AlignTo(Frames[Mark], {0.5f, 0.5f}, {0.5f, 0.5f});
	}
}

void UPG2ControlSpecialMoveIcon::ShowMoveOf(const UPG2FighterProfile* Fighter)
{
	const FSpecialMove* Move = Fighter ? Fighter->GetEquippedSpecialMove() : nullptr;
	SetPicture(
		Move ? GetItemImage(Move->IconID) : UPG2HUDAssets::Get()->GetImageId(TEXT("IT_special_move_gold_empty")));
	SetLevel(Move ? Fighter->GetSpecialMoveLevel(Move->SpecialMoveUID) : 0, !Move);
}

void UPG2ControlSpecialMoveIcon::SetPicture(int32 ImageId)
{
	SetSize(GetSize());
	IconContainer->SetImageIndex(ImageId, false, true);
}

void UPG2ControlSpecialMoveIcon::SetLevel(int32 Level, bool bLocked)
{
	const bool bHighest = Level == MarkCount && !bLocked;
	for (int32 Mark = 0; Mark < MarkCount; ++Mark)
	{
		Filled[Mark]->bVisible = Mark < Level;
		Tops[Mark]->bVisible = bHighest;
	}
	MoveImage->bVisible = bHighest;
	IconContainer->SetColor(bLocked ? PaletteMidGrey : PaletteWhite);
}

int32 UPG2ControlSpecialMoveIcon::GetItemImage(const FString& ItemId)
{
	for (const TCHAR* Picture : ItemPictures)
	{
		if (ItemId == Picture)
			return UPG2HUDAssets::Get()->GetImageId(Picture);
	}
	return UPG2HUDAssets::Get()->GetImageId(ItemPictures[0]);
}
