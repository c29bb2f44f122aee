#include "FightHUD/PG2PanelPause.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2FramePause.h"
#include "FightHUD/PG2PopupMoveListWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Training/PG2TutorialManager.h"
#include "World/PlayerController.h"

namespace
{
constexpr float FullVolume = 255.0f;
constexpr float MoveSeconds = 0.3f;

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("PAUSE"), Key);
}
}

void UPG2PanelPause::Build()
{
	GetAssets()->FillLayoutPanelPause(LayoutsArray);
	Dimmer = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Dimmer->SetSize(Size);
	UTWHUDTextBox::Create(
		this, TEXT("area_pause_headline"), GetText(TEXT("PAUSE")), GetAssets()->FontHandle200, false, TBA_Centered);
	ResumeButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_resume"), GetText(TEXT("RESUME")));
	ResumeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Resume(); });
	MakeRows();
}

void UPG2PanelPause::MakeRows()
{
	MakeMoveListButton();
	MakeSoundRow();
	MakeSurrenderRow(TEXT("area_btn_replays"), TEXT("SURRENDER FIGHT"), TEXT("SURRENDER THE FIGHT?"));
}

UPG2FramePause* UPG2PanelPause::MakeRow(const TCHAR* Area, const FString& Caption)
{
	UPG2FramePause* Row = UPG2FramePause::Create(this, Area, Caption);
	Row->OnButtonClicked.AddUObject(this, &UPG2PanelPause::OnRowPressed);
	Rows.Add(Row);
	return Row;
}

void UPG2PanelPause::MakeMoveListButton()
{
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_sound"), GetText(TEXT("MOVE_LIST")));
	Button->Name = TEXT("BtnMoveList");
	Button->SetColor(PaletteGrey24);
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowMoveList(); });
}

void UPG2PanelPause::ShowMoveList()
{
	CloseRows();
	if (auto* Popup = UPG2PopupWidget::Make<UPG2PopupMoveListWidget>(
			GetHUD(), GetGameInstance()->GetControllerWidgets()->PopupMoveListWidgetClass))
		Popup->Present();
}

void UPG2PanelPause::MakeSoundRow()
{
	UPG2FramePause* Row = MakeRow(TEXT("area_btn_controls"), GetText(TEXT("SOUND")));
	SfxSlider = MakeSlider(Row, TEXT("PAUSE SFX"), 0.0f);
	MusicSlider = MakeSlider(Row, TEXT("PAUSE MUSIC"), 0.5f);
}

UPG2ControlSlider* UPG2PanelPause::MakeSlider(UPG2FramePause* Row, const TCHAR* Caption, float Left)
{
	const FVector2D Room = Row->Content->GetSize();
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Row->Content, NAME_None, GetText(Caption), GetAssets()->FontHandle52, false, TBA_Centered);
	Text->SetPosition(Room * FVector2D(Left, 0.1f));
	Text->SetSize(Room * FVector2D(0.45f, 0.35f));

	FSliderSetup Setup;
	Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Row->Content, TEXT("volume_slider_1"), Setup);
	Slider->SetSize({Room.X * 0.4f, Slider->GetSize().Y});
	Slider->SetPosition(Room * FVector2D(Left + 0.025f, 0.65f));
	Slider->OnValueChanged.AddWeakLambda(
		this, [this](UPG2ControlSlider* Moved, float, float) { OnVolumeChanged(Moved); });
	return Slider;
}

void UPG2PanelPause::MakeSurrenderRow(const TCHAR* Area, const TCHAR* CaptionKey, const TCHAR* QuestionKey)
{
	UPG2FramePause* Row = MakeRow(Area, GetText(CaptionKey));
	const FVector2D Room = Row->Content->GetSize();
	UTWHUDTextBox* Question = UTWHUDTextBox::Create(
		Row->Content, NAME_None, GetText(QuestionKey), GetAssets()->FontHandle52, false, TBA_Centered);
	Question->SetPosition(Room * FVector2D(0.0f, 0.08f));
	Question->SetSize(Room * FVector2D(0.95f, 0.35f));
	MakeAnswer(Row, TEXT("SurrenderNo"), GetText(TEXT("PAUSE NO")), PaletteGrey24, 0.1f, &UPG2PanelPause::CloseRows);
	MakeAnswer(Row, TEXT("SurrenderYes"), GetText(TEXT("YES")), PaletteRed, 0.55f, &UPG2PanelPause::AskToSurrender);
}

void UPG2PanelPause::MakeAnswer(UPG2FramePause* Row, const TCHAR* AnswerName, const FString& Caption,
	const FLinearColor& Color, float Left, void (UPG2PanelPause::*Answer)())
{
	const FVector2D Room = Row->Content->GetSize();
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(Row->Content, NAME_None, Caption);
	Button->Name = AnswerName;
	Button->SetPosition(Room * FVector2D(Left, 0.52f));
	Button->SetSize(Room * FVector2D(0.32f, 0.34f));
	Button->SetColor(Color);
	Button->OnReleased.AddWeakLambda(this, [this, Answer](UTWHUDButton*) { (this->*Answer)(); });
}

void UPG2PanelPause::OnShow()
{
	SetGamePaused(true);
	InterfaceSound::Play(TEXT("CUE_GUI_pauseOn-CommonClick_Type_A"));
	const FPlayerOptions& Options = GetPlayerProfile()->GetOptions();
	SfxSlider->SetValueX(Options.EffectsVolume / FullVolume);
	MusicSlider->SetValueX(Options.MusicVolume / FullVolume);
	CloseRows();
	// A new player can skip the lesson, but not lose it.
	const APG2GameStateFight* Fight = GetGameStateFight(Owner);
	Rows.Last()->SetActive(!Fight || !Fight->TutorialManager || !Fight->TutorialManager->IsInStage0());
	Owner->TweenManager->AddOrReplaceTween(
		Dimmer, TEXT("BackgroundAlphaIn"), &Dimmer->Alpha, 0.0f, 0.66f, {.Duration = MoveSeconds});
}

void UPG2PanelPause::OnHide()
{
	SetGamePaused(false);
	if (bSettingsChanged)
		GetPlayerProfile()->Save();
	bSettingsChanged = false;
}

void UPG2PanelPause::SetGamePaused(bool bPaused)
{
	APlayerController* Player = Owner->GetOwningPlayerController();
	if (Player && GetGameInstance()->CanPauseFight())
		Player->SetPause(bPaused);
}

void UPG2PanelPause::OnVolumeChanged(UPG2ControlSlider* Slider)
{
	const float Volume = Slider->GetValue().X;
	Slider == MusicSlider ? Owner->SetMusicVolume(Volume) : Owner->SetSFXVolume(Volume);
	bSettingsChanged = true;
}

void UPG2PanelPause::OnRowPressed(UPG2FramePause* Pressed)
{
	for (UPG2FramePause* Row : Rows)
	{
		if (Row == Pressed && !Row->IsOpened())
			Row->Open();
		else if (Row->IsOpened())
			Row->Close();
	}
	PlaceRows();
}

void UPG2PanelPause::CloseRows()
{
	for (UPG2FramePause* Row : Rows)
		if (Row->IsOpened())
			Row->Close();
	PlaceRows();
}

/** An open row is wider than the column, and those below it make room. */
void UPG2PanelPause::PlaceRows()
{
	float Down = 0.0f;
	for (UPG2FramePause* Row : Rows)
	{
		FVector2D Place = Row->GetRowPosition() + FVector2D(0.0f, Down);
		if (Row->IsOpened())
		{
			Place.X = (Size.X - Row->GetOpenWidth()) * 0.5f;
			Down += Row->GetExtraHeight();
		}
		Owner->TweenManager->AddOrReplaceTween(Row, TEXT("PlacePauseItem"), &Row->Position, Row->Position, Place,
			{.Duration = MoveSeconds, .Method = InterpolationMethod_Smoothstep});
	}
}

void UPG2PanelPause::Resume()
{
	GetNavigation()->CloseCurrentPanel();
}
