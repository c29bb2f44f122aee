#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelBoosts.generated.h"

class AActor;
class ACameraActor;
class APG2BoxerFight;
class APG2GameStateFight;
class UPG2ControlButtonRhomboid;
class UPG2ControlPurse;
class UPG2ControllerBoostShop;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UPG2FrameBoost;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/**
 * Before a round the player may take a boost into it: one of three that are drawn for him, or of three others, which
 * cost something. Who can't make up his mind in ten seconds fights without.
 */
UCLASS()
class UPG2PanelBoosts : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** 0 when the next ones are free. */
	UPROPERTY()
	int32 BoostsRerollCost = 0;
	UPROPERTY()
	UTWHUDTextBox* TimeCounter;
	UPROPERTY()
	UTWHUDTextBox* TapToSkipTextBox;

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void HandleBack() override { PanelSkipStage0(); }

	/** No boost, thanks. */
	UFUNCTION()
	void PanelSkipStage0();

	/** The picture of a boost; -1 for anything else. */
	static int32 GetBoostIconAsset(const FString& IconName);
	/** The player chooses; the panel leaves the left half of the screen free. */
	static bool IsOpen(const AActor& InFight);
	/** By how many degrees a camera must turn to have what it looks at in the middle of that half; 0 without the panel.
	 */
	static float GetCameraTurn(const ACameraActor& Camera);

private:
	/** By slot. */
	UPROPERTY()
	TArray<UPG2FrameBoost*> Tiles;
	TArray<FString> Offered;
	UPROPERTY()
	UPG2ControlButtonRhomboid* RerollButton;
	/** Over tiles and button, when the offer changes. */
	UPROPERTY()
	TArray<UTWHUDObject*> Lights;
	UPROPERTY()
	UPG2ControlPurse* Purse;

	/** By slot; the first one also points at the button that deals anew. */
	UPROPERTY()
	TArray<UPG2ControlTutorialArrow*> TutorialArrows;
	UPROPERTY()
	UPG2ControlTutorialText* TutorialText;
	/** What a new player learns this time. */
	enum class ELesson : int32
	{
		TakeOne,
		DealAnew,
		None
	};
	ELesson Lesson = ELesson::None;

	int32 RoundIndex = 0;
	int32 RerollCount = 0;
	ECurrencyType RerollCurrency{};
	float Countdown = 0.0f;
	double ShownTime = 0.0;
	/** The choice is made; there is only something left to see. */
	bool bBusy = false;

	APG2GameStateFight* GetFight() const;
	APG2BoxerFight* GetBoxer() const;
	UPG2ControllerBoostShop* GetShop() const;

	void MakeTapToSkip();
	void MakeHeader();
	/** What is seen of the fight itself would only be in the way. */
	void ShowFight(bool bShown) const;
	void DrawOffer();
	void ChooseLesson();
	void ShowLesson();
	void EndLesson();
	/** In a lesson there are always the same. */
	TArray<FString> PickOffer() const;
	void UpdateRerollButton();
	/** A custom mode gives it away by chance. */
	bool IsRerollGiven() const;
	void LightUpTiles();
	/** The other machine isn't heard, and the fight may end here. */
	bool IsLineSilent() const;
	/** False, and the counter blinks, when there isn't enough. */
	bool Pay(int32 Price, ECurrencyType Currency, const FString& Reason);
	void OnRerollClicked();
	void OnBoostClicked(int32 Slot);
	void GoOn();
};
