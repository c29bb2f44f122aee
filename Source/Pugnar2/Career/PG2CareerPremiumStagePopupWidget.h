#pragma once

#include "Career/PG2CareerSettings.h"
#include "UMG/Common/PG2PopupWidget.h"
#include "World/TimerManager.h"
#include "PG2CareerPremiumStagePopupWidget.generated.h"

class UPG2BoxingNightTutorial;
class UPG2ControllerItems;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class USoundBase;
class UWidget;
struct FCustomizable;

UENUM()
enum class ECareerPremiumStagePopupMode : uint8
{
	ECPSPM_BUY_ACCESS,
	/** The stage is won, and its boxer is the player's. */
	ECPSPM_CLAIM
};

/** Sells the way into a premium stage, and afterwards shows which boxer was won there. */
UCLASS()
class UPG2CareerPremiumStagePopupWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* StageNameRef;
	UPROPERTY() UPG2TextBlock* StageDescriptionRef;
	UPROPERTY() UPG2TextBlock* BoxerNameRef;
	UPROPERTY() UPG2TextBlock* BoxerGlovesStatsValueRef;
	UPROPERTY() UPG2TextBlock* BoxerPantsStatsValueRef;
	UPROPERTY() UPG2TextBlock* BoxerShoesStatsValueRef;
	UPROPERTY() UPG2TextBlock* PriceValueRef;
	UPROPERTY() UWidget* PriceRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UPG2Image* BoxerGlovesImageRef;
	UPROPERTY() UPG2Image* BoxerGlovesStatIconImageRef;
	UPROPERTY() UPG2Image* BoxerPantsImageRef;
	UPROPERTY() UPG2Image* BoxerPantsStatIconImageRef;
	UPROPERTY() UPG2Image* BoxerShoesImageRef;
	UPROPERTY() UPG2Image* BoxerShoesStatIconImageRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* AccessButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* RhomboidButtonClaimRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	// clang-format on

	/** The stage has been paid for. */
	FSimpleDelegate OnAccessBought;

	/** Null where the menus can't show it. */
	static UPG2CareerPremiumStagePopupWidget* Open(
		APG2HUD& HUD, int32 Chapter, int32 Stage, ECareerPremiumStagePopupMode Mode);

	UFUNCTION()
	void ButtonAccessClicked();
	UFUNCTION()
	void ButtonCloseClicked();
	/** The trainer has said what there is to say. */
	UFUNCTION()
	void ButtonTutorialClicked();
	virtual void OnCloseRequested() override { ButtonCloseClicked(); }
	virtual void OnProfileReplaced() override;

protected:
	virtual void NativeDestruct() override;

private:
	int32 Chapter = INDEX_NONE;
	int32 Stage = INDEX_NONE;
	int32 Price = 0;
	bool bOnSale = false;
	UPROPERTY()
	USoundBase* Jingle;
	/** As the player has it. */
	float MusicVolume = 0.0f;
	FTimerHandle JingleTimer;

	void SetUp(int32 InChapter, int32 InStage, ECareerPremiumStagePopupMode Mode);
	void ShowBoxer(const FEventOpponent& Boxer, bool bClaimed);
	/** Who has him already wins something else. */
	void ShowOtherPrize(const FCustomizable& Body);
	void Report(const TCHAR* Decision) const;
	/** What one hears there. Everything else is far away for a while. */
	void StartJingle();
	void StopJingle();
	/** For who has never been in such a ring. */
	void ShowLesson();
};
