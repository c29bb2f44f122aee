#include "FightHUD/PG2PanelTVStripe.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2PanelTVStripe::Build()
{
	GetAssets()->FillLayoutPowerupsAndInfoBars(LayoutsArray);
	const auto AddBar = [this](const TCHAR* Area, const FLinearColor& Color)
	{ UPG2ControlRectangle::Create(this, Area, Color)->ScaleWidthByHUDFactor(); };
	AddBar(TEXT("area_player_info_bars"), PaletteBlack.CopyWithNewOpacity(0.7f));
	AddBar(TEXT("area_bar_round_number"), PaletteRed);
	AddBar(TEXT("area_bar_player1_score"), PaletteGrey24);
	AddBar(TEXT("area_bar_player2_score"), PaletteDarkGrey);

	RoundTextBox = MakeText(TEXT("area_bar_round_number"));
	MakeText(TEXT("area_text_landed"), NSLOCTEXT("INGAME", "LANDED", "LANDED").ToString());
	MakeText(TEXT("area_text_thrown"), NSLOCTEXT("INGAME", "THROWN", "THROWN").ToString());
	for (const TCHAR* Area :
		{TEXT("area_bar_player_name_player1"), TEXT("area_text_player_1_landed"), TEXT("area_text_player_1_thrown"),
			TEXT("area_bar_player_name_player2"), TEXT("area_text_player_2_landed"), TEXT("area_text_player_2_thrown")})
		BoxerTexts.Add(MakeText(Area));
	SetActive(false);
}

UTWHUDTextBox* UPG2PanelTVStripe::MakeText(const TCHAR* Area, const FString& Text)
{
	return UTWHUDTextBox::Create(this, Area, Text, GetAssets()->FontHandle52, false, TBA_Centered);
}

void UPG2PanelTVStripe::OnShow()
{
	const APG2GameStateFight* Fight = GetFight();
	const APG2BoxerFight* Boxer = GetBoxer();
	if (!Fight || !Boxer)
		return;
	RoundTextBox->SetText(
		FString::Printf(TEXT("%s %d"), *NSLOCTEXT("INGAME", "HUD_ROUND", "ROUND").ToString(), Fight->RoundIndex + 1));
	int32 Index = 0;
	for (const APG2BoxerFight* Each : {Boxer, static_cast<const APG2BoxerFight*>(Boxer->Opponent)})
	{
		if (!Each || !Each->FighterProfile)
			continue;
		BoxerTexts[Index++]->SetText(Each->FighterProfile->GetName().ToUpper());
		BoxerTexts[Index++]->SetText(FString::FromInt(Each->FightStatistic.PunchLanded));
		BoxerTexts[Index++]->SetText(FString::FromInt(Each->FightStatistic.ThrowedPunches));
	}
}
