#pragma once

#include "Popups/PG2Popup.h"
#include "Profile/PG2CurrencyTypes.h"
#include "World/TimerManager.h"
#include "PG2PopupConditionRefill.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlFillBar;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UPG2ControllerRangeValues;
class UPG2ControllerTimedEvents;
class UPG2GameInstance;
class UPG2PlayerProfile;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ERVPlacement : uint8;

/** What a refill costs; 0 for one that the player has for free. Videos are counted like a currency. */
struct FRefillPrice
{
	int32 Amount = 0;
	ECurrencyType Currency = ECurrencyType::ECT_Gems;
	/** Videos that the player has watched for it before. */
	int32 Watched = 0;

	bool IsVideo() const { return Amount > 0 && Currency == ECurrencyType::ECT_Ad; }
	bool operator==(const FRefillPrice& Other) const = default;
};

/** What the player can have for his condition now. */
struct FConditionOffer
{
	/** Nothing is missing. */
	bool bRested = false;
	bool bSingle = false;
	FRefillPrice SinglePrice;
	/** For who doesn't want to watch a video; 0 where there is none to watch. */
	FRefillPrice SingleCash;
	bool bFull = false;
	FRefillPrice FullPrice;
	FRefillPrice FullCash;
};

/**
 * The condition of the player's boxer. Every fight takes some of its points, and they come back one by one, also while
 * the game doesn't run. The popup shows how far he is, and sells or gives what is missing; there is always one in the
 * menus, which keeps the condition while nobody looks at it.
 */
UCLASS()
class UPG2PopupConditionRefill : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupConditionRefill* Create(UTWHUDObject* NewParent)
	{
		return Make<UPG2PopupConditionRefill>(NewParent);
	}
	void Init(UTWHUDObject* NewParent);

	// The clock

	/** Brings the profile up to date with what time, fights and refills have done. */
	void UpdateCondition();
	/** It is paid for back in the menu. Time spent in the ring is no rest. */
	void RecordFightStart();
	/** The boxer has grown. The popup says so when it is next opened. */
	void SetConditionSlots(int32 NewSlots, bool bRefill);
	/** As many as the player's career is worth. He is told when there are more. */
	void UpdateMaxCondition();

	/** How many points that many seconds are good for, beginning at none, and how far the next one is. */
	int32 ComputeRegeneratedLevel(int64 ElapsedSeconds, float& OutProgress) const;
	/** The way back. */
	int64 GetSecondsForLevel(int32 Level, float Progress) const;

	/** Of the point that comes back now; 0 when nothing is missing. */
	int32 GetSecondsLeft() const { return SecondsLeft; }
	float GetNextPointProgress() const;

	// Refills. Free ones go first.

	/** For those who don't want to wait ever again. */
	bool IsUnlimitedOnSale() const;
	void OfferUnlimited();
	FConditionOffer GetOffer() const;
	/** For buttons. What is taken afterwards is what they have shown. */
	const FConditionOffer& ShowOffer() { return ShownOffer = GetOffer(); }
	void RefillOne();
	void RefillAll();
	/** Instead of videos. */
	void BuyForMoney(bool bFull);
	/** The fight that the player was about to begin goes on. */
	void GoToFight();

	/** The player has fought himself out for the first time. The trainer explains it, and pays. */
	bool IsFirstRefillDue() const;
	/** Answers what it costs, which the player has now. */
	FRefillPrice PayFirstRefill();

	/** How the player got on, before his condition changes. */
	void Report(const TCHAR* Decision, bool bRefilled);

	FSimpleMulticastDelegate OnConditionShown;
	/** Every second. */
	FSimpleMulticastDelegate OnCountdown;

	// The popup

	/** This one, or the newer one. */
	void Open();
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnCloseRequested() override;

private:
	// clang-format off
	UPROPERTY() UPG2ControlFillBar* ProgressBar;
	UPROPERTY() UTWHUDTextBox* CountText;
	/** In its place for who is never tired. */
	UPROPERTY() UTWHUDImage* UnlimitedCountIcon;
	UPROPERTY() UTWHUDTextBox* TitleText;
	UPROPERTY() UTWHUDTextBox* TimeText;
	UPROPERTY() UTWHUDButton* BackButton;
	UPROPERTY() UTWHUDButton* FightButton;
	UPROPERTY() UTWHUDButton* UnlimitedButton;
	/** The glow and the can above the button. */
	UPROPERTY() TArray<UTWHUDImage*> UnlimitedPictures;
	UPROPERTY() UTWHUDButton* ThanksButton;
	UPROPERTY() UTWHUDButton* FreeRefillButton;
	UPROPERTY() UTWHUDButton* FreeFullRefillButton;
	UPROPERTY() UPG2ControlButtonRhomboid* WatchAdSingleButton;
	UPROPERTY() UPG2ControlButtonRhomboid* WatchAdFullButton;
	UPROPERTY() UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY() UPG2ControlTutorialText* TutorialText;
	UPROPERTY() UPG2ControlButtonRhomboidCash* SingleCashButton;
	UPROPERTY() UPG2ControlButtonRhomboidCash* FullCashButton;
	// clang-format on

	FConditionOffer ShownOffer;
	/** Of the point that comes back now. */
	int32 NextPointSeconds = 0;
	int32 SecondsLeft = 0;
	FTimerHandle RetryTimer;
	FTimerHandle UnlimitedTimer;
	bool bLevelUpShown = false;
	bool bVideoRuns = false;
	/** The trainer has paid, and the refill isn't taken yet. */
	bool bLesson = false;
	/** With the one that runs. */
	int32 VideosLeft = 0;
	/** Since it was opened. */
	bool bReported = false;

	APG2HUD* GetHUD() const;
	UPG2GameInstance& GetGameInstance() const;
	UPG2PlayerProfile& GetProfile() const;
	UPG2ControllerTimedEvents* GetTimedEvents() const;
	bool IsConditionUnlimited() const;
	/** The player sees that one, and this one only keeps the condition. */
	bool IsNewerPopupUsed() const;

	// The clock

	/** Seconds that a point takes which so many others are still missing behind; 0 when it is there at once. */
	int32 GetPointSeconds(int32 MissingPoints) const;
	/**
	 * Answers the points that there are then, and how far the next one is. Since the last fight he has rested for so
	 * many seconds more.
	 */
	int32 Rest(int64 Until, int64 AfterFight, float& OutProgress) const;
	/** Below 1 nobody knows. */
	int32 ComputeConditionSlots() const;
	/** Answers when the fight began, until which the fighter has rested; now if it was free. */
	int64 PayForFight(int64 Now);
	void StartCountdown(int32 Level, float Progress);
	/** To the point that has come while nobody knows the time, so that it doesn't come again. */
	void MoveAnchor();
	void OnCountdownTick(float NewSecondsLeft);
	void OnCountdownFinished(UObject* Target, FName TweenName);

	// The popup

	void Build();
	void BuildButtons();
	UPG2ControlButtonRhomboid* MakeButton(
		const TCHAR* Area, const FString& Text, void (UPG2PopupConditionRefill::*Action)());
	UPG2ControlButtonRhomboidCash* MakeCashButton(
		const TCHAR* Area, const FString& Text, void (UPG2PopupConditionRefill::*Action)());
	void RefreshView();
	void RefreshButtons();
	void ShowUnlimitedOffer(bool bShown);
	void ShowLesson();
	void ContinueLesson();
	FString GetTitle(int32 MissingPoints) const;
	static FString GetVideoCaption(const FRefillPrice& Price);
	/** Single or full. Some groups of players have prices of their own. */
	FRefillPrice GetPrice(bool bFull) const;
	FRefillPrice GetCashPrice(bool bFull) const;
	/** A price as the settings write it, such as "2 HC"; 0 for another text. */
	static FRefillPrice ReadPrice(const FString& Text);
	ERVPlacement GetPlacement(bool bFull) const;
	/** So many videos are left to watch for it; 0 when there is none to be had now. */
	int32 GetVideosLeft(int32 Needed, bool bFull) const;
	bool Pay(const FRefillPrice& Price, const TCHAR* Item) const;

	void BuyAsShown(FRefillPrice FConditionOffer::*Price, bool bFull);
	void Buy(const FRefillPrice& Price, bool bFull);
	void WatchVideo(bool bFull);
	void OnVideoWatched(bool bFull);
	void Refill(int32 Points);
	/** The trainer needn't explain it any more. */
	void NoteFirstRefill() const;
	void ThanksClicked();
	void FightClicked();
	void Close();
	void PlayPointSound() const;
};
