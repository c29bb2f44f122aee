#include "Customization/PG2PanelCustomizationColorPicker.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlColorPicker.h"
#include "Controls/PG2ControlSlider.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerStore.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("CUSTOMIZATION"), Key);
}

void UPG2PanelCustomizationColorPicker::Build()
{
	GetAssets()->FillLayoutPanelCustomizationColorPicker(LayoutsArray);
	// Nothing behind it can be pressed.
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_colour_change_panel"));
	Frame->ScaleWidthByHUDFactor();
	Frame->bTouchable = true;
	MakeTileFace(Frame);
	MakeGroup(TEXT("area_colour_change_main"), 2, TEXT("MAIN COLOR"));
	MakeGroup(TEXT("area_colour_change_main"), 2, TEXT("DETAIL COLOR"));
	Groups[1].Frame->ApplyLayoutPositionByName(LayoutsArray, TEXT("area_colour_change_details"));
	MakeGroup(TEXT("group_colour_change_hair"), 1, TEXT("COLOR"));
	MakeSeparator();

	ConfirmButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_hire"), GetText(TEXT("CHANGE")));
	ConfirmButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Confirm(); });
	UPG2ControlButtonRhomboid* ResetButton =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_hire"), GetText(TEXT("DEF_1_15")));
	ResetButton->SetColor(PaletteSlate);
	ResetButton->SetPositionX(Frame->GetPosition().X + 70.0f * Owner->UIScale);
	ResetButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Reset(); });
}

void UPG2PanelCustomizationColorPicker::MakeSeparator()
{
	Separator = UTWHUDImage::Create(this, TEXT("line_adjustable"));
	Separator->bUseRenderTransform = true;
	Separator->Angle = 90.0f;
}

void UPG2PanelCustomizationColorPicker::MakeGroup(const TCHAR* Area, int32 Parts, const TCHAR* CaptionKey)
{
	const auto GetPart = [Parts](const TCHAR* Name) { return FName(FString::Printf(TEXT("%s_%d"), Name, Parts)); };
	FColorGroup Group;
	Group.Frame = UTWHUDObject::Create(this, Area);
	const UTWHUDImage* Wheel = UTWHUDImage::Create(Group.Frame, GetPart(TEXT("icon_color")));
	UTWHUDTextBox::Create(Group.Frame, TEXT("area_text_maincolour"), GetText(CaptionKey),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle})
		->AlignToX(Wheel, 1.3f, 0.0f);
	Group.Picker = UPG2ControlColorPicker::Create(Group.Frame, GetPart(TEXT("color_palette")),
		GetAssets()->GetImageId(TEXT("IT_color_palette")), GetAssets()->GetImageId(TEXT("IT_colour_picker")));
	Group.Brightness = UPG2ControlSlider::Create(Group.Frame, GetPart(TEXT("brightness_bar")),
		{.BackgroundImageIndex = GetAssets()->GetImageId(TEXT("IT_brightness_bar")),
			.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big")),
			.InitialValue = {1.0f, 0.0f}});

	const int32 Index = Groups.Num();
	Group.Picker->OnColorChanged.BindWeakLambda(this, [this](const FLinearColor&) { ShowColors(); });
	Group.Brightness->OnValueChanged.AddWeakLambda(
		this, [this, Index](UPG2ControlSlider*, float X, float) { Groups[Index].Picker->SetBrightness(X); });
	Groups.Add(Group);
}

bool UPG2PanelCustomizationColorPicker::HasDetails() const
{
	return !IsHair(Category);
}

int32 UPG2PanelCustomizationColorPicker::GetPrice() const
{
	const FStoreSettings& Settings = GetGameInstance()->GetControllerStore()->GetSettings();
	const FCustomizable* Item =
		GetGameInstance()->GetControllerItems()->FindItem(GetFighter()->GetEquippedItemUID(Category));
	const FString Kind = Item ? UPG2ControllerItems::GetItemCategoryName(*Item) : TEXT("");
	if (Kind == TEXT("HAIRNESS"))
		return Settings.HairColorChangePrice;
	if (Kind == TEXT("PREMIUMCLOTHES"))
		return Settings.ColorChangePricePremium;
	if (Kind == TEXT("RARECLOTHES"))
		return Settings.ColorChangePriceRare;
	if (Kind == TEXT("UNIQUECLOTHES"))
		return Settings.ColorChangePriceUnique;
	return Settings.ColorChangePricePlain;
}

void UPG2PanelCustomizationColorPicker::Open(ECustomizableAppearanceType NewCategory)
{
	Category = NewCategory;
	const UPG2FighterProfile::FItemColors Colors =
		GetFighter()->GetItemColors(Category, GetFighter()->GetEquippedItemUID(Category));
	GetMainGroup().Before = Colors.Primary.ReinterpretAsLinear();
	Groups[1].Before = Colors.Secondary.ReinterpretAsLinear();
	SetActive(true);
	for (int32 Index = 0; Index < Groups.Num(); ++Index)
		Groups[Index].Frame->SetActive((Index < 2) == HasDetails());
	Separator->SetActive(HasDetails());
	const int32 Price = GetPrice();
	const FString PriceText = FString::FormatAsNumber(Price) + FCurrencyLook::Find(ECurrencyType::ECT_Coins).SmallTag;
	ConfirmButton->SetCaption(Price > 0 ? GetText(TEXT("CHANGE")) + TEXT(" ") + PriceText : GetText(TEXT("CHANGE")));
	Reset();
}

void UPG2PanelCustomizationColorPicker::Reset()
{
	for (FColorGroup& Group : Groups)
	{
		Group.Brightness->SetValueX(FMath::Max3(Group.Before.R, Group.Before.G, Group.Before.B));
		Group.Picker->SetColor(Group.Before);
	}
	ShowColors();
}

void UPG2PanelCustomizationColorPicker::ShowColors()
{
	// Not while they are still being set up.
	const APG2BoxerMenu* Boxer = bVisible && Groups.Num() == 3 ? APG2BoxerMenu::GetInstance() : nullptr;
	if (!Boxer)
		return;
	Boxer->CustomizationComponent->SetPartMaterialParameter(Category, GetMainGroup().Picker->GetColor());
	if (HasDetails())
		Boxer->CustomizationComponent->SetPartSecondaryColor(Category, Groups[1].Picker->GetColor());
	UpdateConfirmButton();
}

void UPG2PanelCustomizationColorPicker::UpdateConfirmButton()
{
	const auto IsSame = [](const FColorGroup& Group)
	{ return Group.Picker->GetColor().Quantize() == Group.Before.Quantize(); };
	ConfirmButton->SetActive(!IsSame(GetMainGroup()) || (HasDetails() && !IsSame(Groups[1])));
}

void UPG2PanelCustomizationColorPicker::Confirm()
{
	UPG2FighterProfile* Fighter = GetFighter();
	const FString ItemUID = Fighter->GetEquippedItemUID(Category);
	const int32 Price = GetPrice();
	if (Price > 0
		&& !GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Price, ECurrencyType::ECT_Coins, TEXT("COLOR CHANGE")))
		return;
	Fighter->SetItemPrimaryColor(Category, ItemUID, GetMainGroup().Picker->GetColor().Quantize());
	if (HasDetails())
		Fighter->SetItemSecondaryColor(Category, ItemUID, Groups[1].Picker->GetColor().Quantize());
	SetActive(false);
	OnClosed.ExecuteIfBound();
}

void UPG2PanelCustomizationColorPicker::Cancel()
{
	SetActive(false);
	OnClosed.ExecuteIfBound();
}
