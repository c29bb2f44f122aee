#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2CareerMenuStageWidget.generated.h"

class UHorizontalBox;
class UPG2BottomButtonsWidget;
class UPG2BoxingNightTutorial;
class UPG2CareerMenuStageOpponentTileWidget;
class UPG2CareerMenuStageStarWonWidget;
class UPG2ControllerCareer;
class UPG2Image;
class UPG2NewCareer;
class UPG2PanelCareer;
class UPG2TextBlock;
class UScaleBox;
enum EBottomButtonElement : uint8;

/** The fights of a stage. The one in the middle opens when enough of the others are won. */
UENUM(BlueprintType)
enum ECareerNewMenuFightTile : uint8
{
	CNMFT_Left,
	CNMFT_Center,
	CNMFT_Right,
	/** On to the next stage. */
	CNMFT_Next
};

/** Shows the three fights of the chosen stage, and leads to the one that the player picks. */
UCLASS()
class UPG2CareerMenuStageWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TextStageNameRef;
	UPROPERTY() UPG2TextBlock* TextStarRef;
	UPROPERTY() UHorizontalBox* HorizontalBoxStarRef;
	UPROPERTY() UPG2Image* ImageBackgroundRef;
	UPROPERTY() UScaleBox* ScaleBoxBackgroundRef;
	UPROPERTY() UPG2CareerMenuStageOpponentTileWidget* TileLeftRef;
	UPROPERTY() UPG2CareerMenuStageOpponentTileWidget* TileRightRef;
	UPROPERTY() UPG2CareerMenuStageOpponentTileWidget* TileCenterRef;
	UPROPERTY() UPG2BottomButtonsWidget* BottomButtonsRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	UPROPERTY() UPG2CareerMenuStageStarWonWidget* StarWonWidgetRef;
	// clang-format on

	void SetUp(UPG2PanelCareer* InPanel);
	/** Shows the stage anew. */
	void Refresh();

	/** The others leave, then the fight begins. */
	void SelectTile(int32 Tile, bool bByNextButton);
	/** The trainer says it until the next tap. The key is one of table "CAREER". */
	void ShowHint(const TCHAR* Key);
	/** While the trainer explains the menu, there is no way but his. */
	bool IsLessonShown() const
	{
		return bLessonShown && IsLessonDue(GetLessonStep()) && !IsLessonPast(GetLessonStep());
	}
	void HideLesson();

	UFUNCTION()
	void ButtonBackClicked();
	UFUNCTION()
	void ButtonNextClicked();
	UFUNCTION()
	void ButtonTutorialClicked();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	TWeakObjectPtr<UPG2PanelCareer> Panel;
	int32 NeededStars = 0;
	bool bFightStarting = false;
	/** Its star is still on the way. */
	bool bStarFlying = false;
	int32 StarTile = 0;
	FTimerHandle StartTimer;
	FTimerHandle StarTimer;
	FTimerHandle ShowTimers[3];
	FTimerHandle SoundTimer;
	bool bLessonShown = false;
	/** What the lesson wants to be tapped, if anything. */
	int32 LessonTile = INDEX_NONE;

	UPG2ControllerCareer* GetController() const;
	UPG2NewCareer* GetCareer() const;
	int32 GetStars(int32 Tile) const;
	int32 GetOuterStars() const { return GetStars(CNMFT_Left) + GetStars(CNMFT_Right); }
	UPG2CareerMenuStageOpponentTileWidget* GetTile(int32 Tile) const;
	void ShowBackground(const FString& Item);
	void RefreshTile(int32 Tile);
	void RefreshStarRow();
	/** The player comes from a fight that he has won. */
	void ShowStarWon();
	void FlyStar();
	void OnStarArrived();
	/** Who goes on at once needn't see it. */
	void FinishStar();
	void ShowTiles();
	void Start(int32 Tile);
	bool IsMinigame(int32 Tile) const;
	void StartMinigame(int32 Tile);
	void Report(const TCHAR* Event, const FString& Tile, const TMap<FString, FString>& More = {}) const;

	/** An `EStageStep`. */
	int32 GetLessonStep() const;
	bool IsLessonDue(int32 Step) const;
	/** What it speaks of has been done. */
	bool IsLessonPast(int32 Step) const;
	void SkipPastLessons() const;
	void ShowLesson();
	/** The next one may follow. */
	void FinishLesson();
	void DimTopBar(bool bDim) const;
	/** Somebody here has a trick that the player doesn't know. Once in each town. */
	void GiveTip();
	/** He teaches, or gives a tip. */
	void LetTrainerSpeak();
	void OnBottomButton(EBottomButtonElement Element);
};
