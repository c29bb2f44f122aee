#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingNightMenuOpponent.generated.h"

class UHorizontalBox;
class UPG2BottomButtonsWidget;
class UPG2BoxingNightMenu;
class UPG2BoxingNightMenuOpponentElement;
class UPG2BoxingNightTimer;
class UPG2BoxingNightTutorial;
class UPG2Image;
class UPG2TextBlock;
enum EBottomButtonElement : uint8;

/** One boxing night: its belt, its opponents in their order, and how quickly the player gets through them. */
UCLASS()
class UPG2BoxingNightMenuOpponent : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* ButtonLeaderboardRef;
	UPROPERTY() UPG2TextBlock* TextLeaderboardRef;
	UPROPERTY() UWidget* CanvasButtonLeaderboardRef;
	UPROPERTY() UPG2Image* LeaderboardButtonBackgroundImageRef;
	UPROPERTY() UPG2Image* LeaderboardButtonIconImageRef;
	UPROPERTY() UPG2TextBlock* TextBoxingNightRef;
	UPROPERTY() UPG2Image* ImageBeltRef;
	UPROPERTY() UPG2Image* ImageContinentRef;
	UPROPERTY() UPG2Image* ImageContinentNameRef;
	UPROPERTY() UHorizontalBox* HorizontalBoxRef;
	UPROPERTY() TArray<UPG2BoxingNightMenuOpponentElement*> OpponentElements;
	UPROPERTY() UPG2BottomButtonsWidget* BottomButtonsRef;
	UPROPERTY() UPG2BoxingNightTimer* BestTimeRef;
	UPROPERTY() UPG2BoxingNightTimer* CurrentTimeRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	// clang-format on

	/** The night that is shown. */
	int32 ContinentIndex = 0;

	void SetMenu(UPG2BoxingNightMenu* InMenu);
	void Refresh();
	void TryShowTutorial();
	bool IsTutorialActive() const { return bTutorialActive; }

	// clang-format off
	UFUNCTION() void ButtonFightClicked();
	UFUNCTION() void ButtonLeaderboardClicked();
	/** The next opponent's card. */
	UFUNCTION() void ButtonOpponentClicked();
	/** On the button that covers everything. */
	UFUNCTION() void TutorialClicked();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	UPROPERTY()
	UPG2BoxingNightMenu* Menu;
	bool bTutorialActive = false;

	void CreateOpponentElements();
	void OnBottomButton(EBottomButtonElement Element);
	void ShowLeaderboardMaintenanceHint();
	void ShowTutorialStep(const FString& Message, int32 Card);
	void AdvanceTutorial();
	void UpdateTutorialFinger();
	/** Dull without a connection. */
	void RefreshLeaderboardButton() const;
};
