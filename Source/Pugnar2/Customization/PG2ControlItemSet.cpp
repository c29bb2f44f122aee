#include "Customization/PG2ControlItemSet.h"

#include "Controls/RewardLook.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Shared/PG2Palette.h"

static FString GetIcon(const FCustomizable& Item)
{
	const TCHAR* const Hair[] = {TEXT("IT_icon_haircut"), TEXT("IT_icon_beard"), TEXT("IT_icon_mustache")};
	return IsHair(Item.Category) ? FString(Hair[static_cast<int32>(Item.Category)])
								 : FRewardLook::Find(TEXT("Item ") + Item.ItemUID).SmallIcon;
}

void UPG2ControlItemSet::Init(UTWHUDObject* NewParent, const FCustomizableSet& NewSet, float Height)
{
	Super::Init(NewParent);
	Set = &NewSet;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	// These pictures have wide margins.
	constexpr float IconScale = 1.6f;
	const float Step = Height * 1.08f;
	SetSize({Step * 6.0f, Height});
	for (int32 Index = 0; Index < FCustomizableSet::ItemCount; ++Index)
	{
		const float Left = Step * static_cast<float>(Index);
		UTWHUDImage* Icon = UTWHUDImage::Create(this, NAME_None);
		Icon->SetSize(FVector2D(Height * IconScale));
		if (const FCustomizable* Item = Set->Items[Index])
			Icon->SetImageIndex(Assets.GetImageId(GetIcon(*Item)), false, true);
		Icon->SetPosition(FVector2D(Left + Height * 0.5f, Height * 0.5f) - Icon->GetSize() * 0.5f);
		Icons.Add(Icon);
		UTWHUDImage* Check = UTWHUDImage::Create(this, NAME_None);
		Check->SetSize(FVector2D(Height * 0.6f));
		Check->SetPosition({Left + Height * 0.5f, Height * 0.5f});
		Check->SetImageIndex(Assets.GetImageId(TEXT("IT_icon_checked_stroked")), false, true);
		Checks.Add(Check);
	}
	if (Set->BonusValue > 0)
		MakeBonus(Step * FCustomizableSet::ItemCount);
}

void UPG2ControlItemSet::MakeBonus(float Left)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const float Height = Size.Y;
	const auto MakeIcon = [&](const FString& Name, float Place, float Part)
	{
		UTWHUDImage* Icon = UTWHUDImage::Create(this, NAME_None);
		Icon->SetSize(FVector2D(Height * Part));
		Icon->SetPosition({Place, Height * (1.0f - Part) / 2.0f});
		Icon->SetImageIndex(Assets.GetImageId(Name), false, true);
	};
	MakeIcon(TEXT("IT_icon_result_arrow"), Left, 0.5f);
	MakeIcon(GetStatIconName(Set->BonusType), Left + Height * 0.6f, 0.85f);
	BonusText = UTWHUDTextBox::Create(
		this, NAME_None, FString(), {.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle});
	BonusText->SetSize({Height * 1.5f, Height});
	BonusText->SetPositionX(Left + Height * 1.55f);
}

bool UPG2ControlItemSet::IsWorn(const FCustomizableSet& Set, const UPG2FighterProfile& Fighter)
{
	return std::all_of(std::begin(Set.Items), std::end(Set.Items),
		[&Fighter](const FCustomizable* Item)
		{ return Item && Fighter.IsItemEquipped(Item->Category, Item->ItemUID); });
}

void UPG2ControlItemSet::Refresh(const UPG2FighterProfile& Fighter)
{
	constexpr float Missing = 0.8f;
	TArray<const FCustomizable*> Items;
	for (int32 Index = 0; Index < FCustomizableSet::ItemCount; ++Index)
	{
		const FCustomizable* Item = Set->Items[Index];
		if (!Item)
			continue;
		Items.Add(Item);
		Icons[Index]->Alpha = Fighter.HasItem(Item->Category, Item->ItemUID) ? 1.0f : Missing;
		Checks[Index]->SetActive(Fighter.IsItemEquipped(Item->Category, Item->ItemUID));
	}
	if (!BonusText)
		return;
	BonusText->SetText(
		FString::Printf(TEXT("+%d%s"), UPG2ControllerItems::GetTotalBonus(Set->BonusType, Items), BonusMark));
	BonusText->SetTextColor(IsWorn(*Set, Fighter) ? PaletteLime : PaletteWhite);
}
