#include "FightHUD/PG2PanelPause.h"

#include "Audio/AudioDevice.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Core/Culture/Internationalization.h"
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
	Dimmer = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Dimmer->SetSize(Size);
	// Nothing behind it can be touched.
	Dimmer->bTouchable = true;
	UTWHUDTextBox* Headline = UTWHUDTextBox::Create(this, TEXT("area_pause_headline"), GetText(TEXT("PAUSE")),
		{.Font = GetAssets()->FontHandle200, .Alignment = TBA_Centered});
	// Their letters are as high as the line.
	const FString Language = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName();
	if (Language == TEXT("zh") || Language == TEXT("ja"))
	{
		Headline->bUseRenderTransform = true;
		Headline->Scale.Y = 0.8f;
	}
	ResumeButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_resume"), GetText(TEXT("RESUME")));
	ResumeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Resume(); });
	MakeRows();
	Items = {ResumeButton};
	if (MoveListButton)
		Items.Add(MoveListButton);
	for (UPG2FramePause* Row : Rows)
		Items.Add(Row);
	for (const UTWHUDObject* Item : Items)
		ColumnPlaces.Add(Item->GetPosition());
}

void UPG2PanelPause::MakeRows()
{
	// The panels of the first levels are made before anything is configured.
	const UPG2GameInstance* Game = GetGameInstance();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	const bool bMoveList = !Settings || Settings->GetBool(TEXT("MoveListEnabled"), TEXT("NewCareer"), true);
	if (bMoveList)
		MakeMoveListButton();
	MakeSoundRow(bMoveList ? TEXT("area_btn_controls") : TEXT("area_btn_sound"));

	MakeSurrenderRow(bMoveList ? TEXT("area_btn_replays") : TEXT("area_btn_controls"), TEXT("SURRENDER FIGHT"));
}

int32 UPG2PanelPause::GetConditionPenalty() const
{
	return GetPlayerProfile()->HasUnlimitedCondition()
		? 0
		: GetGameInstance()->GetControllerCondition()->GetFightConditionCost();
}

FString UPG2PanelPause::GetSurrenderQuestion() const
{
	const FString Question = GetText(GetQuestionKey());
	if (!IsConditionAtStake())
		return Question;
	return Question + TEXT("\n")
		+ GetCountedText(TEXT("PAUSE"), TEXT("YOU WILL LOSE 1 CONDITION POINT"), GetConditionPenalty());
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
	MoveListButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_sound"), GetText(TEXT("MOVE_LIST")));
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
	SfxSlider = MakeSlider(Row, TEXT("PAUSE SFX"), 0.0f);
	MusicSlider = MakeSlider(Row, TEXT("PAUSE MUSIC"), 0.5f);
	// As loud as the fight will be.
	SfxSlider->OnReleased.AddWeakLambda(
		this, [](UPG2ControlSlider*) { InterfaceSound::Play(TEXT("CUE_GUI_pickingControls")); });
}

UPG2ControlSlider* UPG2PanelPause::MakeSlider(UPG2FramePause* Row, const TCHAR* Caption, float Left)
{
	const FVector2D Room = Row->Content->GetSize();
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Row->Content, NAME_None, GetText(Caption), {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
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

void UPG2PanelPause::MakeSurrenderRow(const TCHAR* Area, const TCHAR* CaptionKey)
{
	UPG2FramePause* Row = MakeRow(Area, GetText(CaptionKey));
	const FVector2D Room = Row->Content->GetSize();
	QuestionText = UTWHUDTextBox::Create(Row->Content, NAME_None, FString(),
		{.Font = GetAssets()->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	QuestionText->SetPosition(Room * FVector2D(0.0f, 0.05f));
	QuestionText->SetSize(Room * FVector2D(0.95f, 0.42f));
	MakeAnswer(Row, TEXT("SurrenderNo"), GetText(TEXT("PAUSE NO")), PaletteGrey24, 0.1f, &UPG2PanelPause::FightOn);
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
	QuestionText->SetText(GetSurrenderQuestion());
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
	const float Aside = GetLayoutX(TEXT("area_btn_resume_position_opened_list")) - GetLayoutX(TEXT("area_btn_resume"))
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
