#include "FightHUD/PG2PanelPause.h"

#include "Audio/AudioDevice.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Core/Culture/Internationalization.h"
#include "Fight/PG2GameModeController.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2FramePause.h"
#include "FightHUD/PG2PopupMoveListWidget.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/TopBarTexts.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "TWAudioStatics.h"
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
	KeepTogether();
	Dimmer = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Dimmer->SetSize(Size);
	// Nothing behind it can be touched.
	Dimmer->bTouchable = true;
	UTWHUDTextBox* Headline =
		UPG2ControlFrameHeader::Create(this, TEXT("area_pause_headline"), 2, GetText(TEXT("PAUSE")))->Title;
	// Their letters are as high as the line.
	const FString Language = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName();
	if (Language == TEXT("zh") || Language == TEXT("ja"))
	{
		Headline->bUseRenderTransform = true;
		Headline->Scale.Y = 0.8f;
	}
	ResumeButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_text_sound"), GetText(TEXT("RESUME")));
	ResumeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Resume(); });
	MakeRows();
	Items = {ResumeButton};
	if (MoveListButton)
		Items.Add(MoveListButton);
	for (UPG2FramePause* Row : Rows)
		Items.Add(Row);
	for (UTWHUDObject* Item : Items)
	{
		const UPG2FramePause* Row = Cast<UPG2FramePause>(Item);
		ColumnPlaces.Add(Row ? Row->RowPlace : Item->GetPosition());
		Item->SetPosition(ColumnPlaces.Last());
	}
}

void UPG2PanelPause::MakeRows()
{
	// The panels of the first levels are made before anything is configured.
	const UPG2GameInstance* Game = GetGameInstance();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	const bool bMoveList = !Settings || Settings->GetBool(TEXT("MoveListEnabled"), TEXT("NewCareer"), true);
	if (bMoveList)
		MakeMoveListButton();
	MakeSoundRow(bMoveList ? TEXT("area_text_camera") : TEXT("area_text_controls"));
	MakeSurrenderRow(bMoveList ? TEXT("area_text_surrender") : TEXT("area_text_camera"), TEXT("SURRENDER FIGHT"));
}

int32 UPG2PanelPause::GetConditionPenalty() const
{
	// Nobody has paid for a ring that he found by its address.
	const bool bFree =
		GetPlayerProfile()->HasUnlimitedCondition() || GetGameInstance()->GetGameModeController()->EndsFightItself();
	return bFree ? 0 : GetGameInstance()->GetControllerCondition()->GetFightConditionCost();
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
	MoveListButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_text_controls"), GetText(TEXT("MOVE_LIST")));
	MoveListButton->Name = TEXT("BtnMoveList");
	MoveListButton->SetColor(PaletteGrey24);
	MoveListButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowMoveList(); });
}

void UPG2PanelPause::ShowMoveList()
{
	CloseRows();
	FPG2EventParameters Parameters;
	if (const int32 Stage = GetGameInstance()->GetControllerCareer()->GetCurrentStageProgressNumber(); Stage > 0)
		Parameters.Texts.Add(TEXT("currentStage"), FString::FromInt(Stage));
	GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("popup_moveList"), Parameters);
	if (auto* Popup = UPG2PopupWidget::Make<UPG2PopupMoveListWidget>(
			GetHUD(), GetGameInstance()->GetControllerWidgets()->PopupMoveListWidgetClass))
		Popup->Present();
}

void UPG2PanelPause::MakeSoundRow(const TCHAR* Area)
{
	UPG2FramePause* Row = MakeRow(Area, GetText(TEXT("SOUND")));
	// The caption of the row would hide part of the first one.
	const float Aside = Row->Content->GetAbsolutePosition().X
		- UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_text_audio")).Position.X;
	SfxSlider = MakeSlider(Row, TEXT("PAUSE SFX"), TEXT("area_text_audio"), TEXT("volume_slider_1"), Aside);
	MusicSlider = MakeSlider(Row, TEXT("PAUSE MUSIC"), TEXT("area_text_music"), TEXT("volume_slider_2"), 0.0f);
	// As loud as the fight will be.
	SfxSlider->OnReleased.AddWeakLambda(
		this, [](UPG2ControlSlider*) { InterfaceSound::Play(TEXT("CUE_GUI_pickingControls")); });
}

UPG2ControlSlider* UPG2PanelPause::MakeSlider(
	UPG2FramePause* Row, const TCHAR* Caption, const TCHAR* TextArea, const TCHAR* Area, float Aside)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Row->Content, TextArea, GetText(Caption), {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	FSliderSetup Setup;
	Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Row->Content, Area, Setup);
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Text), static_cast<UTWHUDObject*>(Slider)})
		Part->SetPositionX(Part->GetPosition().X + Aside);
	Slider->OnValueChanged.AddWeakLambda(
		this, [this](UPG2ControlSlider* Moved, float, float) { OnVolumeChanged(Moved); });
	return Slider;
}

void UPG2PanelPause::MakeSurrenderRow(const TCHAR* Area, const TCHAR* CaptionKey)
{
	UPG2FramePause* Row = MakeRow(Area, GetText(CaptionKey));
	const auto Write = [&](const TCHAR* TextArea)
	{
		return UTWHUDTextBox::Create(Row->Content, TextArea, FString(),
			{.Font = GetAssets()->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	};
	QuestionText = Write(TEXT("area_text_penalty_info"));
	ConditionText = Write(TEXT("area_text_condition_bar_empty"));
	MakeAnswer(Row, TEXT("SurrenderYes"), TEXT("switch_btn_yes"), GetText(TEXT("YES")), PaletteGreen,
		&UPG2PanelPause::AskToSurrender);
	MakeAnswer(Row, TEXT("SurrenderNo"), TEXT("switch_btn_no"), GetText(TEXT("PAUSE NO")), PaletteRed,
		&UPG2PanelPause::FightOn);
}

void UPG2PanelPause::MakeAnswer(UPG2FramePause* Row, const TCHAR* AnswerName, const TCHAR* Area, const FString& Caption,
	const FLinearColor& Color, void (UPG2PanelPause::*Answer)())
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(Row->Content, Area, Caption);
	Button->Name = AnswerName;
	Button->SetColor(Color);
	Button->OnReleased.AddWeakLambda(this, [this, Answer](UTWHUDButton*) { (this->*Answer)(); });
}

void UPG2PanelPause::OnShow()
{
	SetGamePaused(true);
	GetGameInstance()->GetControllerAnalytics()->PauseTimeTracking();
	SilenceFight();
	InterfaceSound::Play(TEXT("CUE_GUI_pauseOn-CommonClick_Type_A"));
	const FPlayerOptions& Options = GetPlayerProfile()->GetOptions();
	if (SfxSlider)
	{
		SfxSlider->SetValueX(Options.EffectsVolume / FullVolume);
		MusicSlider->SetValueX(Options.MusicVolume / FullVolume);
	}
	CloseRows();
	QuestionText->SetText(GetText(GetQuestionKey()));
	ConditionText->SetText(IsConditionAtStake()
			? GetCountedText(TEXT("PAUSE"), TEXT("YOU WILL LOSE 1 CONDITION POINT"), GetConditionPenalty())
			: FString());
	Rows.Last()->SetActive(MaySurrender());
	Owner->TweenManager->AddOrReplaceTween(Dimmer, TEXT("BackgroundAlphaIn"), &Dimmer->Alpha, 0.0f, 0.66f,
		{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep});
	SlideIn();
}

void UPG2PanelPause::OnHide()
{
	// The entrance has music of its own.
	const APG2GameStateFight* Fight = GetGameStateFight(Owner);
	if (Fight && Fight->FightState != EFightState::FS_Loading && Fight->FightState != EFightState::FS_Entrance)
		UPG2ControllerSound::StartHall();
	SetGamePaused(false);
	GetGameInstance()->GetControllerAnalytics()->ResumeTimeTracking();
	if (bSettingsChanged)
		GetPlayerProfile()->Save();
	bSettingsChanged = false;
}

void UPG2PanelPause::SlideIn()
{
	for (int32 Index = 1; Index < Items.Num(); ++Index)
	{
		UTWHUDObject* Item = Items[Index];
		const FVector2D Outside(Index % 2 == 0 ? -Size.X : Size.X, 0.0f);
		Item->bUseRenderTransform = true;
		Owner->TweenManager->AddOrReplaceTween(Item, TEXT("MovePauseItemsToCenter"), &Item->Offset, Outside,
			FVector2D(), {.Duration = 0.6f, .Method = InterpolationMethod_SmoothstepOut});
	}
}

bool UPG2PanelPause::MaySurrender() const
{
	// A new player can't lose his first two fights that way.
	const APG2GameStateFight* Fight = GetGameStateFight(Owner);
	const APG2TutorialManager* Lesson = Fight ? Fight->TutorialManager : nullptr;
	return !GetGameInstance()->IsOfflineMode()
		&& (!Lesson || (!Lesson->IsInStage0() && Lesson->GetTutorialType() != APG2TutorialManager::SecondFightType));
}

void UPG2PanelPause::SilenceFight()
{
	constexpr float MusicFadeTime = 0.5f;
	constexpr float CrowdFadeTime = 0.1f;
	UTWAudioStatics::StopMusic(EVolumeClass::VolumeMusic, MusicFadeTime);
	// The crowd is played as music.
	UTWAudioStatics::StopMusic(EVolumeClass::VolumeSFX, CrowdFadeTime);
}

void UPG2PanelPause::SetGamePaused(bool bPaused)
{
	APlayerController* Player = Owner->GetOwningPlayerController();
	const bool bCanPause = GetGameInstance()->CanPauseFight();
	// Where the fight goes on, its sounds do, too.
	FAudioDevice::Get().Hold(bPaused && bCanPause);
	if (Player && bCanPause)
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
	if (std::exchange(bItemsMoving, true))
		return;
	InterfaceSound::Play(Pressed->IsOpened() ? TEXT("CUE_GUI_SubMenuHide") : TEXT("CUE_GUI_SubMenuReveal_type_A"));
	for (UPG2FramePause* Row : Rows)
	{
		if (Row == Pressed && !Row->IsOpened())
			Row->Open();
		else if (Row->IsOpened())
			Row->Close();
	}
	PlaceItems();
}

void UPG2PanelPause::FightOn()
{
	InterfaceSound::Play(TEXT("CUE_GUI_SubMenuHide"));
	CloseRows();
}

void UPG2PanelPause::CloseRows()
{
	for (UPG2FramePause* Row : Rows)
		if (Row->IsOpened())
			Row->Close();
	PlaceItems();
}

/** An open row is wider than the column. All of them step aside for it, and those below make room. */
void UPG2PanelPause::PlaceItems()
{
	const bool bListOpen = Rows.ContainsByPredicate([](const UPG2FramePause* Row) { return Row->IsOpened(); });
	const auto GetLayoutX = [this](const TCHAR* Area)
	{ return UTWHUDAssets::FindLayout(LayoutsArray, Area).Position.X; };
	const float Aside = GetLayoutX(TEXT("area_btn_resume_position_opened_list")) - ColumnPlaces[0].X
		- ResumeButton->Caption->GetTextSize().Y;
	// The list leans as its buttons do.
	const float Lean = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_tile_distance_2")).Size.X
		/ (ColumnPlaces[1].Y - ColumnPlaces[0].Y);
	float Down = 0.0f;
	for (int32 Index = 0; Index < Items.Num(); ++Index)
	{
		FVector2D Place = ColumnPlaces[Index] + FVector2D(0.0f, Down);
		if (bListOpen)
			Place.X += Aside - Lean * (Place.Y - ColumnPlaces[0].Y);
		if (const UPG2FramePause* Row = Cast<UPG2FramePause>(Items[Index]); Row && Row->IsOpened())
			Down += Row->GetExtraHeight();
		Owner->TweenManager->AddOrReplaceTween(Items[Index], TEXT("PlacePauseItem"), &Items[Index]->Position,
			Items[Index]->Position, Place,
			{.Duration = MoveSeconds,
				.Method = InterpolationMethod_Smoothstep,
				.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2PanelPause::OnItemsMoved)});
	}
}

void UPG2PanelPause::Resume()
{
	InterfaceSound::Play(TEXT("CUE_GUI_Back"));
	CloseRows();
	GetNavigation()->CloseCurrentPanel();
}
