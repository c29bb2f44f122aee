#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelPause.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlRectangle;
class UPG2ControlSlider;
class UPG2FramePause;
class UTWHUDTextBox;

/** Stops the fight: the player can go on, turn the sound down, or give up. */
UCLASS()
class UPG2PanelPause : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void HandleBack() override { Resume(); }
	virtual void OnShow() override;
	virtual void OnHide() override;

	/** The player gives up; the fight counts as lost. */
	FSimpleMulticastDelegate OnSurrendered;

protected:
	/** Below the button that goes on. */
	virtual void MakeRows();
	void MakeSoundRow(const TCHAR* Area);
	/** With a question, and both answers to it. */
	void MakeSurrenderRow(const TCHAR* Area, const TCHAR* CaptionKey);
	virtual const TCHAR* GetQuestionKey() const { return TEXT("SURRENDER THE FIGHT?"); }
	/** Otherwise nothing is said of it. */
	virtual bool IsConditionAtStake() const { return true; }
	/** What giving up takes of the player's condition. */
	virtual int32 GetConditionPenalty() const;
	virtual void Surrender();
	UPG2FramePause* MakeRow(const TCHAR* Area, const FString& Caption);
	/** Written when the player goes on. */
	void MarkSettingsChanged() { bSettingsChanged = true; }

private:
	UPROPERTY()
	UPG2ControlRectangle* Dimmer;
	UPROPERTY()
	UPG2ControlButtonRhomboid* ResumeButton;
	UPROPERTY()
	TArray<UPG2FramePause*> Rows;
	UPROPERTY()
	UTWHUDTextBox* QuestionText;
	/** What it costs. */
	UPROPERTY()
	UTWHUDTextBox* ConditionText;
	UPROPERTY()
	UPG2ControlSlider* SfxSlider;
	UPROPERTY()
	UPG2ControlSlider* MusicSlider;

	/** Null when the player has to find out by himself. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* MoveListButton;

	/** From top to bottom, with their places while all rows are closed. */
	UPROPERTY()
	TArray<UTWHUDObject*> Items;
	TArray<FVector2D> ColumnPlaces;

	/** Until then no row opens or closes. */
	bool bItemsMoving = false;
	bool bSettingsChanged = false;

	void MakeMoveListButton();
	void ShowMoveList();
	UPG2ControlSlider* MakeSlider(
		UPG2FramePause* Row, const TCHAR* Caption, const TCHAR* TextArea, const TCHAR* Area, float Aside);
	void MakeAnswer(UPG2FramePause* Row, const TCHAR* AnswerName, const TCHAR* Area, const FString& Caption,
		const FLinearColor& Color, void (UPG2PanelPause::*Answer)());
	void OnVolumeChanged(UPG2ControlSlider* Slider);
	void OnRowPressed(UPG2FramePause* Row);
	/** He has thought better of giving up. */
	void FightOn();
	void CloseRows();
	void PlaceItems();
	void OnItemsMoved(UObject* Target, FName TweenName) { bItemsMoving = false; }
	/** They come from both sides of the screen in turn. */
	void SlideIn();

	bool MaySurrender() const;
	void SetGamePaused(bool bPaused);
	/** The crowd and the music wait, too. */
	void SilenceFight();
	void Resume();
	/** Where more than the fight is lost, the player is asked once more. */
	void AskToSurrender();
	/** The fight isn't heard in the menu. */
	void Hush();
	void RecordLoss();
	void ReportSurrender();
	void LeaveFight();
};
