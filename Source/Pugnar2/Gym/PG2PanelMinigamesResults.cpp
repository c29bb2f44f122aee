#include "Gym/PG2PanelMinigamesResults.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlLevelBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Gym/PG2PanelGym.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2ControllerMinigames.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("TRAINING"), Key);
}

UPG2ControllerMinigames* UPG2PanelMinigamesResults::GetMinigames(const ATWHUD& HUD)
{
	return HUD.GetGameInstance<UPG2GameInstance>()->GetControllerMinigames();
}

const FMinigameResult* UPG2PanelMinigamesResults::GetResult() const
{
	return GetMinigames(*Owner)->GetResult();
}

void UPG2PanelMinigamesResults::OpenIfThereAreAny(APG2HUD& HUD)
{
	const UPG2ControllerMinigames* Minigames = GetMinigames(HUD);
	UPG2PopupController& Popups = *HUD.GetPopupController();
	if (!Minigames || !Minigames->GetResult() || Popups.IsPopupOfClassShown(StaticClass()))
		return;
	UPG2PanelMinigamesResults* Popup = Make<UPG2PanelMinigamesResults>(&Popups);
	Popups.PresentPopup(Popup);
}

void UPG2PanelMinigamesResults::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets::Get()->AppendLayoutPanelMinigamesResults(LayoutsArray);
	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack);
	Frame->ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(Frame);
	const FMinigameResult& Result = *GetResult();
	MakeTexts(Result);
	MakeStatistic(Result);
	MakeButtons(Result);
}

void UPG2PanelMinigamesResults::MakeTexts(const FMinigameResult& Result)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDTextBox* Header = UTWHUDTextBox::Create(this, TEXT("area_text_HEADER_reward"),
		GetText(TEXT("TR_MINIGAME_TRAINING_OVER")),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	Header->SetPositionY(Header->GetPosition().Y + 0.5f * Header->GetSize().Y);
	UTWHUDTextBox::Create(this, TEXT("area_text_count_of_points"),
		FString::Printf(TEXT("%d %s"), Result.Score, *GetText(TEXT("POINTS"))),
		{.Font = Assets.FontHandle200, .Alignment = TBA_Centered});
	if (Result.BonusExperience > 0)
		UTWHUDTextBox::Create(this, TEXT("area_text_xpboost_points"),
			GetText(TEXT("BONUS XP + <X>")).Replace(TEXT("<X>"), *FString::FromInt(Result.BonusExperience)),
			{.Font = Assets.FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});
}

void UPG2PanelMinigamesResults::MakeStatistic(const FMinigameResult& Result)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	ExperienceBar = UPG2ControlLevelBar::Create(this, TEXT("area_results_bar"));
	constexpr const TCHAR* Names[] = {TEXT("TRAINING STRENGTH"), TEXT("TRAINING STAMINA"), TEXT("TRAINING SPEED")};
	ExperienceBar->SetCaption(GetText(Names[static_cast<int32>(Result.Stat)]));
	ExperienceBar->SetFillValue(Result.StatLevelStart, Result.StatProgressStart);
	UTWHUDTextBox* Text =
		UTWHUDTextBox::Create(this, TEXT("area_text_points"), FString::Printf(TEXT("+%d XP"), Result.ExperienceGained),
			{.Font = Assets.FontHandle72,
				.Alignment = TBA_Centered,
				.Color = Result.LevelsEarned > 0 ? PaletteGold : PaletteWhite});
	Text->SetPositionY(ExperienceBar->GetPosition().Y + ExperienceBar->GetSize().Y * 1.4f);
}

void UPG2PanelMinigamesResults::MakeButtons(const FMinigameResult& Result)
{
	const UPG2FighterProfile* Fighter =
		Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile()->GetCurrentFighter();
	UPG2ControlButtonRhomboid* Continue =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_thanks_2"), GetText(TEXT("CONTINUE")));
	Continue->Name = TEXT("BtnContinue");
	Continue->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Close(); });
	if (Fighter->GetTrainingSlots(Result.Stat) <= 0)
		return Continue->AlignToX(this, 0.5f, 0.5f);
	UPG2ControlButtonRhomboid* Again =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_play_again"), GetText(TEXT("PLAY AGAIN")));
	Again->Name = TEXT("BtnPlayAgain");
	Again->SetColor(PaletteGrey24);
	Again->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { PlayAgain(); });
}

void UPG2PanelMinigamesResults::OnShow()
{
	constexpr float SecondsPerLevel = 1.0f;
	const FMinigameResult* Result = GetResult();
	if (!Result)
		return;
	ExperienceBar->SetFillValue(Result->StatLevelStart + Result->LevelsEarned,
		static_cast<float>(Result->LevelsEarned) + Result->StatProgress, SecondsPerLevel);
	if (Result->bBestScore)
		InterfaceSound::Play(TEXT("CUE_miniGameSuccess"));
}

void UPG2PanelMinigamesResults::OnHide()
{
	// It would still be heard.
	ExperienceBar->ResetFill();
}

void UPG2PanelMinigamesResults::PlayAgain()
{
	const EMinigameType Minigame = GetResult()->Kind;
	Close();
	UPG2PanelGym::Play(*Owner->GetGameInstance<UPG2GameInstance>(), Minigame);
}

void UPG2PanelMinigamesResults::Close()
{
	GetMinigames(*Owner)->ClearResult();
	Dismiss();
}
