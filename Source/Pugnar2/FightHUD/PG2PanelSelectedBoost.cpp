#include "FightHUD/PG2PanelSelectedBoost.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Game/PG2GameInstance.h"
#include "Shared/PG2Palette.h"

void UPG2PanelSelectedBoost::Build()
{
	GetAssets()->FillLayoutPanelIngameControls(LayoutsArray);
	for (const TCHAR* Area : {TEXT("area_text_player1_boost"), TEXT("area_text_player2_boost")})
	{
		UPG2ControlRectangle* Strip = UPG2ControlRectangle::Create(this, Area, PaletteTranslucentSlate);
		Strip->bClipChildren = true;
		Strips.Add(Strip);
		Icons.Add(UTWHUDImage::Create(Strip, NAME_None));
		Texts.Add(UTWHUDTextBox::Create(Strip, NAME_None, FString(),
			{.Font = GetAssets()->FontHandle52,
				.Alignment = Strips.Num() == 1 ? TBA_Left | TBA_Middle : TBA_Right | TBA_Middle,
				.Color = PaletteGold}));
	}
	SetActive(false);
}

void UPG2PanelSelectedBoost::ShowSelectedBoosts(float Seconds)
{
	const APG2BoxerFight* Boxer = GetBoxer();
	if (!Boxer || !Boxer->Opponent)
		return;
	const bool bPlayer = FillStrip(0, *Boxer);
	const bool bOpponent = FillStrip(1, *Boxer->Opponent);
	TimeLeft = Seconds;
	TimeShown = 0.0f;
	Alpha = 0.0f;
	SetActive(bPlayer || bOpponent);
	if (bVisible)
		InterfaceSound::Play(TEXT("CUE_perk_SlideIn"));
}

bool UPG2PanelSelectedBoost::FillStrip(int32 Side, const APG2BoxerFight& Boxer)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const UPG2FighterProfile* Fighter = Boxer.FighterProfile;
	const FBoost* Shown = nullptr;
	for (const FBoost& Boost : Fighter&& Catalogue ? Fighter->Boosts : TArray<FBoost>())
	{
		if (!Shown && !Boost.OnlyForItems)
			Shown = Catalogue->FindBoostByUID(Boost.BoostUID);
	}
	Strips[Side]->SetActive(Shown != nullptr);
	if (!Shown)
		return false;
	Texts[Side]->SetText(Catalogue->GetBoostDisplayName(*Shown));
	Icons[Side]->SetImageIndex(Owner->Images->GetImageId(FBoost::FindPicture(Shown->IconID)));
	// Strongest at the edge that it comes from.
	const FLinearColor Tint = Shown->HudGlowColour.ReinterpretAsLinear().CopyWithNewOpacity(0.75f);
	Side == 0 ? Strips[Side]->SetHorizontalGradient(Tint, PaletteTranslucentSlate)
			  : Strips[Side]->SetHorizontalGradient(PaletteTranslucentSlate, Tint);
	const float Height = Strips[Side]->Layout.Size.Y;
	Icons[Side]->SetSize(FVector2D(Height));
	Texts[Side]->SetSize(Strips[Side]->Layout.Size);
	// No longer than its text: behind it are the boxers.
	Widths[Side] = FMath::Min(Texts[Side]->GetTextSize().X + 1.6f * Height, Strips[Side]->Layout.Size.X);
	return true;
}

void UPG2PanelSelectedBoost::PlaceStrip(int32 Side, float Opened)
{
	UPG2ControlRectangle* Strip = Strips[Side];
	const FVector2D Full = Strip->Layout.Size;
	const bool bLeft = Side == 0;
	const float Width = FMath::FloorToFloat(Widths[Side] * Opened);
	const float Start = Strip->Layout.Position.X + (bLeft ? 0.0f : Full.X - Width);
	Strip->SetPosition({Start, Strip->GetPosition().Y});
	Strip->SetSize({Width, Full.Y});
	Icons[Side]->SetPosition({bLeft ? 0.0f : Width - Full.Y, 0.0f});
	// The text keeps its size; the strip uncovers it.
	const float TextWidth = Widths[Side] - Full.Y * 1.2f;
	Texts[Side]->SetSize({TextWidth, Full.Y});
	Texts[Side]->SetPosition({bLeft ? Full.Y * 1.2f : Width - Full.Y * 1.2f - TextWidth, 0.0f});
}

void UPG2PanelSelectedBoost::Tick(float DeltaSeconds)
{
	TimeLeft -= DeltaSeconds;
	TimeShown += DeltaSeconds;
	if (TimeLeft < 0.0f)
		return SetActive(false);
	constexpr float Hidden = 0.1f;
	Alpha = FMath::Clamp(TimeShown - Hidden, 0.0f, 1.0f);
	const float Opened = 1.0f - std::pow(0.7f, 10.0f * TimeShown);
	PlaceStrip(0, Opened);
	PlaceStrip(1, Opened);
}
