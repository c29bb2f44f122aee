#include "Store/PG2PopupRandomPack.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"
#include "Store/RandomPacks.h"

void UPG2PopupRandomPack::Init(UTWHUDObject* NewParent, const FStoreItemData& NewPack)
{
	Super::Init(NewParent);
	Pack = NewPack;
	SetSize(Owner->GetScreenSize());
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	Assets->AppendLayoutPopupRandomPack(LayoutsArray);
	UTWHUDObject* Tile = UPG2MenuPanel::MakeWideFace(this, TEXT("area_tile_popup"));
	for (const TCHAR* Picture :
		{TEXT("background_splendor"), TEXT("line_adjustable_1"), TEXT("line_adjustable_2"), TEXT("icon_star_1"),
			TEXT("icon_star_2"), TEXT("icon_prize_leaves_gold_left"), TEXT("icon_prize_leaves_gold_right")})
		UTWHUDImage::Create(this, Picture);
	UTWHUDImage::Create(this, TEXT("reward_square"), Assets->GetImageId(TEXT("IT_lottery_cards_pack")));
	Write(TEXT("area_text_popup_title"), RandomPacks::GetName(Pack), Assets->FontHandle72, PaletteGold);
	Write(TEXT("area_text_popup_theme"), RandomPacks::Describe(Pack), Assets->FontHandle52, PaletteWhite);
	Write(TEXT("are_text_poup_description"), GetText(TEXT("STORE"), TEXT("RANDOM_PACK_DESC")), Assets->FontHandle52,
		PaletteWhite);

	UPG2ControlButtonRhomboid* BuyButton =
		UPG2ControlButtonRhomboid::Create(this, TEXT("tile_btn_thanks"), Pack.GetGamePriceText());
	BuyButton->SetColor(PaletteRed);
	BuyButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Buy(); });
	UTWHUDButton* Cross = UTWHUDButton::Create(Tile);
	Cross->SetSize(FVector2D(110.0f * Owner->UIScale));
	Cross->AlignToParent({1.0f, 0.0f}, {1.0f, 0.0f});
	UTWHUDImage::Create(Cross, NAME_None, Assets->GetImageId(TEXT("IT_icon_x")))
		->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Cross->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Dismiss(); });
}

void UPG2PopupRandomPack::Write(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
{
	UTWHUDTextBox::Create(this, Area, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
}

void UPG2PopupRandomPack::Buy()
{
	if (RandomPacks::Buy(*CastChecked<APG2HUD>(Owner), Pack))
		Dismiss();
}
