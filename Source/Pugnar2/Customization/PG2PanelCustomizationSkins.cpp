#include "Customization/PG2PanelCustomizationSkins.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlRectangle.h"
#include "Customization/PG2ControlSkinDescription.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "Items/PG2ControllerItems.h"

static constexpr int32 VisibleCards = 3;

void UPG2PanelCustomizationSkins::Build()
{
	GetAssets()->FillLayoutControlSkinDescriptionShopInventory(LayoutsArray);
	constexpr FLinearColor Top(0.02f, 0.03f, 0.06f, 0.9f), Bottom(0.005f, 0.008f, 0.02f, 0.98f);
	UPG2ControlRectangle* Ground = UPG2ControlRectangle::Create(this, NAME_None, Top);
	Ground->SetVerticalGradient(Top, Bottom);
	Ground->SetSize(GetSize());
	MakeButtons();
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_2"), -1);
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_1"), 1);
}

void UPG2PanelCustomizationSkins::MakeButtons()
{
	const auto MakeButton = [this](const TCHAR* Area, const TCHAR* TextKey, void (UPG2PanelCustomizationSkins::*Do)())
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(
			this, Area, FText::FromStringTable(TEXT("CUSTOMIZATION"), TextKey).ToString());
		Button->OnReleased.AddWeakLambda(this, [this, Do](UTWHUDButton*) { (this->*Do)(); });
		return Button;
	};
	EquipButton = MakeButton(TEXT("area_btn_equip"), TEXT("EQUIP"), &UPG2PanelCustomizationSkins::Equip);
	ExchangeButton = UPG2ControlButtonRhomboidCash::Create(this, TEXT("area_btn_equip"),
		FText::FromStringTable(TEXT("STORE"), TEXT("BUY")).ToString(), FString(), {0},
		{ECurrencyType::ECT_BoxerContract});
	ExchangeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Buy(); });
	// Below the row.
	for (UTWHUDObject* Button : {static_cast<UTWHUDObject*>(EquipButton), static_cast<UTWHUDObject*>(ExchangeButton)})
		Button->SetPositionY(1415.0f * Owner->UIScale);
	UPG2ControlButtonRhomboid* Default =
		MakeButton(TEXT("area_btn_default"), TEXT("DEF_1_15"), &UPG2PanelCustomizationSkins::ShowDefault);
	Default->SetSize({Default->GetSize().X, 110.0f * Owner->UIScale});
	Default->SetPositionY(1415.0f * Owner->UIScale);
	Default->SetColor(PaletteSlate);
}

void UPG2PanelCustomizationSkins::MakeArrow(const FName& Area, int32 Steps)
{
	UTWHUDButton* Arrow = UTWHUDButton::Create(this, Area);
	UTWHUDImage* Picture =
		UTWHUDImage::Create(Arrow, NAME_None, GetAssets()->GetImageId(TEXT("IT_button_arrow_gray_h")));
	Picture->bFlipX = Steps < 0;
	Picture->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Arrow->OnReleased.AddWeakLambda(this, [this, Steps](UTWHUDButton*) { Move(Steps); });
}

void UPG2PanelCustomizationSkins::OnShow()
{
	TArray<const FCustomizable*> Skins;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	for (int32 Index = 0; Catalogue && Index < Catalogue->Bodies.Num(); ++Index)
	{
		const FCustomizable& Skin = Catalogue->Bodies[Index];
		const bool bHidden = Skin.HiddenIfNotBought || Skin.TavonItem || Skin.LuskoItem;
		if (!bHidden || GetFighter()->HasItem(Skin.Category, Skin.ItemUID))
			Skins.Add(&Skin);
	}
	SetItems(Skins);
}

void UPG2PanelCustomizationSkins::OnHide()
{
	if (ScrollBox)
		ScrollBox->Destroy();
	ScrollBox = nullptr;
	Cards.Empty();
}

void UPG2PanelCustomizationSkins::SetItems(const TArray<const FCustomizable*>& Items)
{
	OnHide();
	ScrollBox = UTWHUDScrollbox::Create(this, TEXT("area_scrolllist"));
	ScrollBox->SetPosition({0.0f, ScrollBox->GetPosition().Y});
	const int32 CardWidth = FMath::RoundToInt(GetSize().X / VisibleCards);
	ScrollBox->SetSize({static_cast<float>(CardWidth * VisibleCards), ScrollBox->GetSize().Y});
	ScrollBox->SetHorizontal(true);
	ScrollBox->SetPageSize(CardWidth);
	ScrollBox->SetPageMagnet(0.6f);

	TArray<const FCustomizable*> Entries = Items;
	Entries.Add(nullptr);
	const FVector2D CardSize(static_cast<float>(CardWidth), ScrollBox->GetSize().Y);
	for (const FCustomizable* Skin : Entries)
	{
		UPG2ControlSkinDescription* Card = UPG2ControlSkinDescription::Create(ScrollBox->ScrollArea, Skin, CardSize);
		// The first one can stand in the middle, too.
		Card->SetPosition({CardSize.X * static_cast<float>(Cards.Num() + 1), 0.0f});
		Cards.Add(Card);
	}
	ScrollBox->ScrollArea->SetSize({CardSize.X * static_cast<float>(Cards.Num() + 2), CardSize.Y});
	ScrollBox->OnScrolled.AddWeakLambda(this, [this](UTWHUDScrollbox*, float, float) { OnScrolled(); });
	ScrollBox->SendToBack();
	Children[1]->SendToBack();
	OnScrolled();
}

UPG2ControlSkinDescription* UPG2PanelCustomizationSkins::GetCentredCard() const
{
	const int32 Index = ScrollBox ? ScrollBox->GetPageIndex() : INDEX_NONE;
	return Cards.IsValidIndex(Index) ? Cards[Index] : nullptr;
}

void UPG2PanelCustomizationSkins::OnScrolled()
{
	const float Centre = GetSize().X / 2.0f;
	for (UPG2ControlSkinDescription* Card : Cards)
	{
		const float Offset =
			(Card->GetAbsolutePosition().X + Card->GetSize().X / 2.0f - Centre) / FMath::Max(Card->GetSize().X, 1.0f);
		Card->SetCarouselOffset(Offset);
		if (FMath::Abs(Offset) < 2.0f)
			Card->ShowPicture();
	}
	UpdateButtons();
}

void UPG2PanelCustomizationSkins::UpdateButtons()
{
	const UPG2ControlSkinDescription* Card = GetCentredCard();
	EquipButton->SetActive(Card && Card->IsOwned());
	ExchangeButton->SetActive(Card && !Card->IsOwned());
	if (!Card)
		return;
	ExchangeButton->SetPriceList({Card->GetPrice()}, {Card->GetPriceCurrency()});
	EquipButton->SetCaption(
		FText::FromStringTable(TEXT("CUSTOMIZATION"), Card->IsEquipped() ? TEXT("EQUIPPED") : TEXT("EQUIP"))
			.ToString());
	EquipButton->SetColor(Card->IsEquipped() ? PaletteSlate : PaletteGreen);
}

void UPG2PanelCustomizationSkins::Buy()
{
	if (GetCentredCard() && GetCentredCard()->BuySkin())
		DressBoxer(true);
	UpdateButtons();
}

void UPG2PanelCustomizationSkins::Equip()
{
	UPG2ControlSkinDescription* Card = GetCentredCard();
	if (!Card || Card->IsEquipped())
		return;
	Card->EquipSkin(false);
	DressBoxer(true);
	for (UPG2ControlSkinDescription* Other : Cards)
		Other->RefreshOwnedState();
	UpdateButtons();
}

void UPG2PanelCustomizationSkins::ShowDefault()
{
	ScrollBox->ScrollToIndex(Cards.Num() - 1);
}

void UPG2PanelCustomizationSkins::Move(int32 Steps)
{
	ScrollBox->ScrollToIndex((ScrollBox->GetPageIndex() + Steps + Cards.Num()) % Cards.Num());
}
