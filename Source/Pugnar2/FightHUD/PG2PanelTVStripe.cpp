#include "FightHUD/PG2PanelTVStripe.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/ShownName.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/FindRow.h"
#include "Shared/PG2Countries.h"
#include "Shared/PG2Palette.h"

void UPG2PanelTVStripe::Build()
{
	GetAssets()->FillLayoutPowerupsAndInfoBars(LayoutsArray);
	AddArea(TEXT("area_img_flag"), {1010, 1244}, {90, 58});
	AddArea(TEXT("area_img_flag_2"), {1010, 1324}, {90, 58});
	AddArea(TEXT("area_text_player_1_lvl_number"), {1110, 1232}, {210, 80});
	AddArea(TEXT("area_text_player_2_lvl_number"), {1110, 1312}, {210, 80});
	const auto AddBar = [this](const TCHAR* Area, const FLinearColor& Color)
	{
		UPG2ControlRectangle* Bar = UPG2ControlRectangle::Create(this, Area, Color);
		Bar->ScaleWidthByHUDFactor();
		return Bar;
	};
	AddBar(TEXT("area_player_info_bars"), PaletteBlack.CopyWithNewOpacity(0.7f));
	const UTWHUDObject* RoundBar = AddBar(TEXT("area_bar_round_number"), PaletteRed);
	const UTWHUDObject* const Rows[] = {
		AddBar(TEXT("area_bar_player1_score"), PaletteGrey24), AddBar(TEXT("area_bar_player2_score"), PaletteDarkGrey)};

	RoundTextBox = MakeText(TEXT("area_bar_round_number"));
	// Both as large as the longer one allows.
	const int32 HeadingFont = GetAssets()->FontHandle40;
	MakeText(TEXT("area_text_landed"), NSLOCTEXT("INGAME", "LANDED", "LANDED").ToString())->SetFont(HeadingFont);
	MakeText(TEXT("area_text_thrown"), NSLOCTEXT("INGAME", "THROWN", "THROWN").ToString())->SetFont(HeadingFont);
	for (const TCHAR* Area : {TEXT("area_bar_player_name_player1"), TEXT("area_text_player_1_landed"),
			 TEXT("area_text_player_1_thrown"), TEXT("area_text_player_1_lvl_number"),
			 TEXT("area_bar_player_name_player2"), TEXT("area_text_player_2_landed"), TEXT("area_text_player_2_thrown"),
			 TEXT("area_text_player_2_lvl_number")})
		BoxerTexts.Add(MakeText(Area));
	for (const TCHAR* Area : {TEXT("area_img_flag"), TEXT("area_img_flag_2")})
		Flags.Add(UTWHUDImage::Create(this, Area));
	for (int32 Side = 0; Side < Flags.Num(); ++Side)
	{
		// Between the number of the round and the flag, on the row of its numbers.
		UTWHUDTextBox* Name = BoxerTexts[Side * TextsPerBoxer];
		const float Gap = 0.3f * Rows[Side]->GetSize().Y;
		const float Left = RoundBar->GetPosition().X + RoundBar->GetSize().X + Gap;
		Name->SetAlignment(TBA_Left | TBA_Middle);
		Name->SetSize({Flags[Side]->GetPosition().X - Gap - Left, Rows[Side]->GetSize().Y});
		Name->SetPosition({Left, Rows[Side]->GetPosition().Y});
	}
	SetActive(false);
}

UTWHUDTextBox* UPG2PanelTVStripe::MakeText(const TCHAR* Area, const FString& Text)
{
	return UTWHUDTextBox::Create(this, Area, Text, {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
}

void UPG2PanelTVStripe::OnShow()
{
	const APG2GameStateFight* Fight = GetFight();
	const UPG2CurrentFightController* Statistics = UPG2CurrentFightController::Get();
	if (!Fight || !Statistics || !GetBoxer())
		return;
	// The next round counts already, but nothing has happened in it.
	const int32 Round = FMath::Max(Fight->RoundIndex - 1, 0);
	RoundTextBox->SetText(FString::Printf(TEXT("%s %d"), *NSLOCTEXT("INGAME", "ROUND", "ROUND").ToString(), Round + 1));
	ShowBoxer(0, GetBoxer(), Statistics->PlayerRoundStatistics, Round);
	ShowBoxer(1, GetBoxer()->Opponent, Statistics->OpponentRoundStatistics, Round);
}

void UPG2PanelTVStripe::ShowBoxer(
	int32 Side, const APG2BoxerFight* Boxer, const TArray<FFightStatistic>& Rounds, int32 Round)
{
	if (!Boxer || !Boxer->FighterProfile || !Rounds.IsValidIndex(Round))
		return;
	UTWHUDTextBox* const* Texts = &BoxerTexts[Side * TextsPerBoxer];
	Texts[0]->SetText(GetShownName(*Boxer->FighterProfile));
	Texts[1]->SetText(FString::FromInt(Rounds[Round].PunchLanded));
	Texts[2]->SetText(FString::FromInt(Rounds[Round].ThrowedPunches));
	const FPG2Country* Country = FindRow(PG2Countries, &FPG2Country::Code, Boxer->FighterProfile->GetNationality());
	Flags[Side]->SetActive(Country != nullptr);
	if (Country)
		Flags[Side]->SetImageIndex(GetAssets()->GetImageId(Country->FlagItem));
	// Only players have levels.
	if (Boxer->IsLocalPlayer() || GetFight()->IsPvP())
		Texts[3]->SetText(FString::Printf(TEXT("LVL %d"), Boxer->FighterProfile->GetLevel()));
}
