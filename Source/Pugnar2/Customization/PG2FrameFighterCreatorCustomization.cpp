#include "Customization/PG2FrameFighterCreatorCustomization.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlImage3d.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

UPG2FrameFighterCreatorCustomization* UPG2FrameFighterCreatorCustomization::Create(
	UTWHUDObject* Parent, const FCustomizable& NewItem)
{
	UPG2FrameFighterCreatorCustomization* Frame = NewObject<UPG2FrameFighterCreatorCustomization>();
	Frame->Init(Parent, NewItem);
	return Frame;
}

void UPG2FrameFighterCreatorCustomization::Init(UTWHUDObject* NewParent, const FCustomizable& NewItem)
{
	Super::Init(NewParent, TEXT("area_tile_item"));
	ScaleWidthByHUDFactor();
	Item = &NewItem;
	UPG2MenuPanel::MakeTileFace(this);
	Image3d = UPG2ControlImage3d::Create(this, TEXT("area_item_view_1"));
	Image3d->AnchorLeftToParentLayout();
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	UTWHUDTextBox::Create(this, TEXT("area_item_name"), Catalogue->GetItemDisplayName(NewItem),
		{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});

	UTWHUDTextBox* Group = UTWHUDTextBox::Create(this, TEXT("area_item_name"),
		GetText(TEXT("CUSTOMIZATION"), UPG2ControllerItems::GetItemCategoryName(NewItem)),
		{.Font = UPG2HUDAssets::Get()->FontHandle32,
			.Alignment = TBA_Left | TBA_Middle,
			.Color = PaletteGrey70,
			.AdjustPosition = EHOAP_LEFT});
	Group->SetPositionY(Group->GetPosition().Y + Group->GetSize().Y);

	// The whole tile is as good as its button.
	EquipButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_buy"), FString());
	UTWHUDButton* Face = UTWHUDButton::Create(this);
	Face->SetSize(GetSize());
	Face->bAnimateOnTouch = false;
	Face->SendToBack();
	for (UTWHUDButton* Button : {Face, static_cast<UTWHUDButton*>(EquipButton)})
		Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnPressed.ExecuteIfBound(*Item); });
	UpdateLabels(false);
}

void UPG2FrameFighterCreatorCustomization::ShowItem()
{
	if (!Image3d->HasImage())
		Image3d->SetItem(Item);
}

void UPG2FrameFighterCreatorCustomization::UpdateLabels(bool bEquipped)
{
	EquipButton->SetCaption(GetText(TEXT("CUSTOMIZATION"), bEquipped ? TEXT("EQUIPPED") : TEXT("EQUIP")));
	EquipButton->SetColor(bEquipped ? PaletteSlate : PaletteGreen);
}
