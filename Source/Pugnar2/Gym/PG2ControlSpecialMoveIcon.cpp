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

/** Around the picture, from the first level on. */
struct FMark
{
	const TCHAR* Area;
	const TCHAR* Empty;
	const TCHAR* Full;
};
constexpr FMark Marks[] = {{TEXT("special_move_basic_1"), TEXT("IT_special_move_basic"), TEXT("IT_special_move_basic")},
	{TEXT("special_move_basic_2"), TEXT("IT_special_move_basic_2"), TEXT("IT_special_move_basic_2")},
	{TEXT("special_move_gold_empty"), TEXT("IT_special_move_gold_empty"), TEXT("IT_special_move_gold_full")}};
static_assert(std::size(Marks) == UPG2ControlSpecialMoveIcon::MarkCount);
}

void UPG2ControlSpecialMoveIcon::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, TEXT("area_skills_container"));
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutControlSpecialMoveItem(LayoutsArray);
	MoveImage = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_particle")));
	MoveImage->SetColor(PaletteGold);
	IconContainer = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(ItemPictures[0]));
	for (const FMark& Mark : Marks)
	{
		Frames.Add(UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(Mark.Empty)));
		Filled.Add(UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(Mark.Full)));
	}
	SetSize(GetSize());
	SetLevel(0, false);
}

void UPG2ControlSpecialMoveIcon::PlacePart(UTWHUDObject* Part, const FName& Area) const
{
	const FLayoutData& Whole = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_skills_container"));
	const FLayoutData& Place = UTWHUDAssets::FindLayout(LayoutsArray, Area);
	const FVector2D Growth = Size / Whole.Size;
	Part->SetSize(Place.Size * Growth);
	Part->SetPosition((Place.UnstretchedPosition - Whole.UnstretchedPosition) * Growth);
}

void UPG2ControlSpecialMoveIcon::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!IconContainer)
		return;
	constexpr float ShineSize = 1.75f;
	PlacePart(IconContainer, TEXT("area_skills_icon"));
	MoveImage->SetSize(IconContainer->GetSize() * ShineSize);
	MoveImage->AlignTo(IconContainer, {0.5f, 0.5f}, {0.5f, 0.5f});
	for (int32 Mark = 0; Mark < Frames.Num(); ++Mark)
	{
		PlacePart(Frames[Mark], Marks[Mark].Area);
		PlacePart(Filled[Mark], Marks[Mark].Area);
	}
}

void UPG2ControlSpecialMoveIcon::ShowMoveOf(const UPG2FighterProfile* Fighter)
{
	const FSpecialMove* Move = Fighter ? Fighter->GetEquippedSpecialMove() : nullptr;
	SetPicture(Move ? GetItemImage(Move->IconID) : UPG2HUDAssets::Get()->GetImageId(TEXT("IT_star_gold_small_empty")));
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
		// The last one is of gold by itself.
		if (Mark < MarkCount - 1)
		{
			Frames[Mark]->SetColor(PaletteMidGrey);
			Filled[Mark]->SetColor(bHighest ? PaletteGold : PaletteLime);
		}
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
