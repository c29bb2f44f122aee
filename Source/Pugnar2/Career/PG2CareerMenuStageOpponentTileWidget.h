#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2CareerMenuStageOpponentTileWidget.generated.h"

class UPG2CareerMenuStageWidget;
class UPG2Image;
class UPG2TextBlock;
enum class ECareerEventType : uint8;
struct FCareerEventSettings;
struct FEventOpponent;

/** One of the three fights of a stage, with who waits there next, or an exercise in the gym. */
UCLASS()
class UPG2CareerMenuStageOpponentTileWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TextNameRef;
	UPROPERTY() UPG2TextBlock* TextStarCountRef;
	UPROPERTY() UWidget* CanvasWonRef;
	UPROPERTY() UWidget* CanvasBlockRef;
	UPROPERTY() UWidget* CanvasAllRef;
	UPROPERTY() UWidget* CanvasMinigameHeavyBag;
	UPROPERTY() UWidget* CanvasMinigameJumpingRope;
	UPROPERTY() UWidget* CanvasMinigameSpeedBag;
	UPROPERTY() UPG2Image* ImageBoxerRef;
	UPROPERTY() UPG2Image* ImageBoxerStarRef;
	UPROPERTY() UPG2Image* ImageFlagRef;
	UPROPERTY() UPG2Image* ImageGlowRef;
	UPROPERTY() UWidget* ImageBGRef;
	UPROPERTY() UWidget* ImageBGGoldRef;
	UPROPERTY() UPG2Button* ButtonAllRef;
	UPROPERTY() UWidgetAnimation* AnimationShowRef;
	UPROPERTY() UPG2TextBlock* TextOpponentNameRef;
	UPROPERTY() UPG2TextBlock* TextOpponenSurnameRef;
	// clang-format on

	/** 0 on the left, 1 in the middle, 2 on the right. */
	void Init(UPG2CareerMenuStageWidget* InOwner, int32 InKind);
	/** Stars are fights won. */
	void SetUpFight(const FCareerEventSettings& Tier, int32 Stars, bool bUnlocked);
	void SetUpMinigame(const FCareerEventSettings& Tier, int32 Stars);
	/** Only his shadow is left, until the next one comes. */
	void ShowBoxerDefeated();

	void PlayShowAnimation();
	void PlayHideAnimation();
	bool IsLocked() const { return bLocked; }
	bool IsWon() const { return bWon; }

	UFUNCTION()
	void ButtonAllClicked();

	/** An atlas item with a painted boxer, until boxers are pictured themselves. */
	static FString GetPortrait(const FEventOpponent& Opponent);
	static FString GetFlag(const FString& Country);

private:
	TWeakObjectPtr<UPG2CareerMenuStageWidget> StageMenu;
	int32 Kind = 0;
	bool bLocked = false;
	bool bWon = false;
	/** On its way off the screen. */
	bool bBusy = false;

	void SetStars(int32 Stars, int32 Most);
	void ShowOpponent(const FEventOpponent& Opponent, int32 Pose);
	void ShowMinigame(ECareerEventType Type);
	static FString GetEventCaption(ECareerEventType Type);
};
