#include "Career/PG2FrameFriendFights.h"

#include "Controls/PG2ControlFillBar.h"
#include "Controls/RewardLook.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Social/PG2ControllerFriends.h"

static int32 GetPicture(const FString& Reward)
{
	return UPG2HUDAssets::Get()->GetImageId(FRewardLook::Find(Reward).SmallIcon);
}

void UPG2FrameFriendFights::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const int32 Laurel = Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold"));
	UTWHUDImage::Create(this, TEXT("area_icon_leaves_5"), Laurel)->bFlipX = true;
	UTWHUDImage::Create(this, TEXT("area_icon_leaves_6"), Laurel);
	NextClothes = UTWHUDImage::Create(this, TEXT("uniqueboss_reward"));
	CountText = UTWHUDTextBox::Create(
		this, TEXT("area_text_friends_invited"), FString(), {.Font = Assets.FontHandle40, .Alignment = TBA_Centered});
	Bar = UPG2ControlFillBar::Create(this, TEXT("area_division_progress_bar"), true);
	for (const TCHAR* Area : {TEXT("area_icon_stats_modifier_pants"), TEXT("area_icon_stats_modifier_gloves"),
			 TEXT("area_icon_stats_modifier_shoes")})
		Clothes.Add(UTWHUDImage::Create(this, Area));
	for (const TCHAR* Area : {TEXT("uniqueboss_items_progressbar_line_1"), TEXT("uniqueboss_items_progressbar_line_2"),
			 TEXT("uniqueboss_items_progressbar_line_3")})
	{
		Marks.Add(UTWHUDImage::Create(this, Area));
		Marks.Last()->AlignToY(Bar, 0.5f, 0.5f);
	}
}

void UPG2FrameFriendFights::Show(const UPG2ControllerFriends& Friends)
{
	using EClothes = UPG2ControllerFriends::EClothes;
	constexpr EClothes Order[] = {EClothes::Pants, EClothes::Gloves, EClothes::Boots};
	const int32 Most = FMath::Max(Friends.GetNumberOfFightsToGet(EClothes::Boots), 1);
	// Whoever has all of them boxes on.
	const int32 Fights = FMath::Min(Friends.GetFriendFights(), Most);
	CountText->SetText(
		FString::Printf(TEXT("%s %d / %d"), *GetText(TEXT("CAREER"), TEXT("FRIENDS BEATEN")), Fights, Most));
	Bar->SetFillValue(0, FMath::Min(static_cast<float>(Fights) / static_cast<float>(Most), UPG2ControlFillBar::Full));
	int32 Won = 0;
	for (int32 Index = 0; Index < Clothes.Num(); ++Index)
	{
		const int32 Needed = Friends.GetNumberOfFightsToGet(Order[Index]);
		Won += Fights >= Needed ? 1 : 0;
		Clothes[Index]->SetImageIndex(GetPicture(Friends.GetRewardItemText(Order[Index])), false, true);
		Clothes[Index]->Alpha = Fights >= Needed ? 1.0f : 0.5f;
		Marks[Index]->AlignToX(Bar, static_cast<float>(Needed) / static_cast<float>(Most), 1.0f);
		Clothes[Index]->AlignToX(Marks[Index], 0.5f, 0.5f);
	}
	const EClothes Next = Order[FMath::Min(Won, GetArrayCount(Order) - 1)];
	NextClothes->SetImageIndex(GetPicture(Friends.GetRewardItemText(Next)), false, true);
	SetActive(true);
}
