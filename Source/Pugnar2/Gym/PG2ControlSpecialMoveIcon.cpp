#include "Gym/PG2ControlSpecialMoveIcon.h"

#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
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
	MoveImage = UTWHUDImage::Create(this, TEXT("area_skills_icon"), Assets.GetImageId(ItemPictures[0]));
	MoveImage->AnchorLeftToParentLayout();
	for (int32 Mark = 0; Mark < MarkCount; ++Mark)
		MakeMark(Mark);
}

/** In a row below the picture. */
void UPG2ControlSpecialMoveIcon::MakeMark(int32 Mark)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	for (TArray<UTWHUDImage*>* Images : {&Frames, &Filled})
	{
		UTWHUDImage* Image = UTWHUDImage::Create(this, NAME_None,
			Assets.GetImageId(Images == &Frames ? TEXT("IT_star_gold_small_empty") : TEXT("IT_star_gold_small_full")));
		Image->SetSize(Size * FVector2D(0.2f, 0.19f));
		Image->SetPosition(Size * FVector2D(0.18f + 0.22f * static_cast<float>(Mark), 0.79f));
		Images->Add(Image);
	}
}

void UPG2ControlSpecialMoveIcon::SetPicture(int32 ImageId)
{
	MoveImage->SetImageIndex(ImageId, false, true);
}

void UPG2ControlSpecialMoveIcon::SetLevel(int32 Level, bool bLocked)
{
	for (int32 Mark = 0; Mark < MarkCount; ++Mark)
		Filled[Mark]->bVisible = Mark < Level && !(bLocked && Mark == MarkCount - 1);
	MoveImage->SetColor(bLocked ? PaletteMidGrey : PaletteWhite);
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
