#include "Menu/PG2FrameMainHubCustomization.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlTimer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

UPG2FrameMainHubCustomization* UPG2FrameMainHubCustomization::Create(UTWHUDObject* Parent, const FName& LayoutName)
{
	UPG2FrameMainHubCustomization* Frame = NewObject<UPG2FrameMainHubCustomization>();
	Frame->Init(Parent, LayoutName);
	return Frame;
}

void UPG2FrameMainHubCustomization::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName, true);
	ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(this);
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const auto MakeText = [](UTWHUDObject* Parent, const TCHAR* Area, const TCHAR* Key, int32 Font)
	{
		return UTWHUDTextBox::Create(Parent, Area, FText::FromStringTable(TEXT("MAIN_MENU"), Key).ToString(), Font,
			false, TBA_FromLayout, FLinearColor::White, true, EHOAP_LEFT);
	};
	MakeText(this, TEXT("area_text_customization"), TEXT("MM CUSTOMIZATION"), Assets->FontHandle72);
	RewardPreview = UPG2ControlReward::Create(this, TEXT("area_special_offer_item"));
	RewardPreview->SetHighlighted(true);

	SpecialOfferGroup = UTWHUDObject::Create(this);
	SpecialOfferGroup->SetSize(Size);
	MakeText(SpecialOfferGroup, TEXT("area_text_special_offer"), TEXT("SPECIAL OFFER"), Assets->FontHandle52)
		->SetTextColor(PaletteGold);
	OfferTimer = UPG2ControlTimer::Create(
		SpecialOfferGroup, TEXT("area_time_offer_timer"), FLinearColor::White, true, TBA_Left | TBA_Middle, 0.0f);
	SpecialOfferGroup->SetActive(false);
	Notification = UTWHUDImage::Create(this, TEXT("icon_notification_customization"), INDEX_NONE, EHOAP_RIGHT);
	Notification->SetActive(false);
	// The button lies under all that now, which can't be touched.
	TouchArea->BringToFront();
}

/** One of those that the shop is proud of, and another one each time. */
const FCustomizable* UPG2FrameMainHubCustomization::PickItem() const
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerItems* Items = Game ? Game->GetControllerItems() : nullptr;
	if (!Items)
		return nullptr;
	const UPG2FighterProfile* Fighter = Game->GetPlayerProfile()->GetCurrentFighter();
	TArray<const FCustomizable*> Candidates;
	for (const TArray<FCustomizable>* List : {&Items->Gloves, &Items->Pants, &Items->Boots})
	{
		for (const FCustomizable& Item : *List)
		{
			if (Item.GetTotalStatAtLevel(0) > 0 && !Fighter->HasItem(Item.Category, Item.ItemUID))
				Candidates.Add(&Item);
		}
	}
	if (Candidates.IsEmpty())
		return Items->Gloves.IsEmpty() ? nullptr : &Items->Gloves[0];
	return Candidates[FMath::RandHelper(Candidates.Num())];
}

void UPG2FrameMainHubCustomization::Refresh()
{
	const FCustomizable* Before = ShownItem;
	ShownItem = PickItem();
	SpecialOfferGroup->SetActive(false);
	if (ShownItem != Before)
		SetRewardItem(ShownItem);
}

void UPG2FrameMainHubCustomization::SetRewardItem(const FCustomizable* Item)
{
	if (Item)
		RewardPreview->SetRewardFromCode(TEXT("Item ") + Item->ItemUID);
}

void UPG2FrameMainHubCustomization::SetNotification(bool bShown)
{
	Notification->SetActive(bShown);
}
