#include "FightHUD/PG2PanelPauseTrainingMinigame.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Core/OnScreenMessages.h"
#include "FightHUD/PG2FramePause.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameHeavybag.h"

static constexpr const TCHAR* Schemes[] = {TEXT("REAL"), TEXT("ARCADE"), TEXT("CLASSIC")};

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("PAUSE"), Key);
}

void UPG2PanelPauseTrainingMinigame::MakeRows()
{
	MakeControlsRow(TEXT("area_text_controls"));
	MakeSurrenderRow(TEXT("area_text_camera"), TEXT("GIVE UP"));
}

void UPG2PanelPauseTrainingMinigame::MakeControlsRow(const TCHAR* Area)
{
	UPG2FramePause* Row = MakeRow(Area, GetText(TEXT("CONTROLS")));
	for (int32 Scheme = 0; Scheme < GetArrayCount(Schemes); ++Scheme)
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(
			Row->Content, FName(FString::Printf(TEXT("area_touch_controls_%d"), Scheme + 1)), GetText(Schemes[Scheme]));
		Button->Name = FName(FString(TEXT("Controls_")) + Schemes[Scheme]);
		Button->SetColor(PaletteGrey24);
		// Below the caption of the row.
		const float Room = Button->GetSize().Y, Height = Room * 0.55f;
		Button->SetPositionY(Button->GetPosition().Y + (Room - Height) * 0.5f);
		Button->SetSize({Button->GetSize().X, Height});
		Button->OnReleased.AddWeakLambda(this, [this, Scheme](UTWHUDButton*) { ChooseControls(Scheme); });
		UTWHUDImage* Mark = UTWHUDImage::Create(Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_checked")));
		Mark->AlignToParent({1.0f, 0.0f}, {0.7f, 0.4f});
		ControlMarks.Add(Mark);
	}
}

void UPG2PanelPauseTrainingMinigame::OnShow()
{
	Super::OnShow();
	// They answer a choice, and don't show the last one.
	MarkControls(INDEX_NONE);
}

void UPG2PanelPauseTrainingMinigame::OnHide()
{
	Super::OnHide();
	const APG2MinigameTraining* Minigame = APG2MinigameTraining::Find(Owner);
	if (Minigame && Minigame->IsPracticeRun() && Minigame->IsMinigameStarted())
		UPG2ControllerSound::StartHall();
}

void UPG2PanelPauseTrainingMinigame::MarkControls(int32 Chosen)
{
	for (int32 Scheme = 0; Scheme < ControlMarks.Num(); ++Scheme)
		ControlMarks[Scheme]->bVisible = Scheme == Chosen;
}

void UPG2PanelPauseTrainingMinigame::ChooseControls(int32 Scheme)
{
	APG2MinigameHeavybag::SetControls(*GetPlayerProfile(), Scheme);
	FOnScreenMessages::Get().Add(1, 15.0f, FColor::Green, FString(TEXT("Controls changed to ")) + Schemes[Scheme]);
	MarkSettingsChanged();
	MarkControls(Scheme);
}

bool UPG2PanelPauseTrainingMinigame::IsConditionAtStake() const
{
	return GetGameInstance()->GetMenuManager()->IsMinigameInCareer();
}

int32 UPG2PanelPauseTrainingMinigame::GetConditionPenalty() const
{
	return IsConditionAtStake() ? Super::GetConditionPenalty() : 0;
}

void UPG2PanelPauseTrainingMinigame::Surrender()
{
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::FightGivenUp);
	GetPlayerProfile()->RefillCondition(-GetConditionPenalty());
	GetPlayerProfile()->Save();
	GetNavigation()->CloseCurrentPanel();
	if (APG2MinigameTraining* Minigame = APG2MinigameTraining::Find(Owner))
		Minigame->GiveUp();
}
