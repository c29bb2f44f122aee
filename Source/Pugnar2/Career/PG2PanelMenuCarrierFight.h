#pragma once

#include "Career/PG2CareerSettings.h"
#include "Core/Optional.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelMenuCarrierFight.generated.h"

class APG2BoxerMenu;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlSpecialMoveIcon;
class UPG2ControlTutorialArrow;
class UPG2ControllerCareer;
class UPG2FighterProfile;
class UPG2FrameCenterBackground;
class UPG2MenuMultiplayerFightController;
class UPG2PanelMenuCarrierPlayerStats;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;
struct FFightMode;

DECLARE_MULTICAST_DELEGATE(FPG2OnFightStart);

/**
 * The last screen before a fight of any kind: both boxers and what they can do, what is at stake, and the button that
 * opens the ring. Whoever offers a fight tells the panel of it with SetFightInfo and then shows the panel.
 */
UCLASS()
class UPG2PanelMenuCarrierFight : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UTWHUDTextBox* CenterTextBox;
	UPROPERTY() UPG2PanelMenuCarrierPlayerStats* PanelStatsP1;
	UPROPERTY() UPG2PanelMenuCarrierPlayerStats* PanelStatsP2;
	UPROPERTY() UTWHUDButton* ButtonFight;
	UPROPERTY() UTWHUDButton* ButtonSpecialMove;
	/** The last seconds before a fight that nobody can leave any longer. */
	UPROPERTY() UTWHUDTextBox* CountDownText;
	/** The offer to be stronger in this one fight. */
	UPROPERTY() UTWHUDObject* BaseStatsPercentBoostArea;
	UPROPERTY() UPG2ControlButtonRhomboidCash* BaseStatsPercentBoostBuyWithAdButton;
	UPROPERTY() UPG2ControlButtonRhomboidCash* BaseStatsPercentBoostBuyWithHCButton;
	UPROPERTY() UPG2ControlButtonRhomboidCash* BaseStatsPercentBoostBuyWithSCButton;
	UPROPERTY() UTWHUDImage* BaseStatsPercentBoostAreaPercentBadgeImage;
	UPROPERTY() UTWHUDTextBox* BaseStatsPercentBoostAreaPercentBadgeText;
	/** How much stronger the player is once he has taken it. */
	UPROPERTY() UTWHUDImage* BaseStatsPercentBoostBoughtPercentBadgeImage;
	UPROPERTY() UTWHUDTextBox* BaseStatsPercentBoostBoughtPercentBadgeText;
	// clang-format on

	/** Right before a fight is opened. */
	FPG2OnFightStart OnFightStart;

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileChanged() override { RefreshTiles(); }
	virtual void Tick(float DeltaSeconds) override;
	virtual void DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
	/** The screen fades before it goes. */
	virtual void HandleBack() override;
	/** To where the fight was chosen. */
	void GoBack();

	void SetFightInfo(const FCareerEventSettings& FightRecord);
	ECareerEventType GetFightType() const { return Fight.EventType; }
	const FEventOpponent& GetOpponent() const { return Opponent; }

	// For who looks for an opponent

	/** From now on there is no way back. */
	void ShowPvpOpponent(const FEventOpponent& Ghost);
	/** As before the search. */
	void PrepareOnlineFight();
	/** There is none. */
	void ShowPvpErrorPopup(const FString& Message);

	/** Without being asked. */
	void StartFight() { Leave(true); }
	/** Otherwise offers the player more of it, unless that is to stay silent. */
	bool HasEnoughCondition(bool bSilent) const;
	void OnFightClicked();

private:
	UPROPERTY()
	UPG2FrameCenterBackground* CenterBackground;
	/** In the level's ring. Without one there are pictures. */
	UPROPERTY()
	APG2BoxerMenu* OpponentBoxer;
	UPROPERTY()
	UTWHUDImage* PlayerPicture;
	UPROPERTY()
	UTWHUDImage* OpponentPicture;
	UPROPERTY()
	TArray<UTWHUDImage*> Lasers;
	UPROPERTY()
	UTWHUDObject* TitleShade;
	/** In the title's place where two names say what the fight is about. */
	UPROPERTY()
	UTWHUDObject* VersusGroup;
	UPROPERTY()
	UTWHUDTextBox* PlayerNameText;
	UPROPERTY()
	UTWHUDTextBox* OpponentNameText;
	UPROPERTY()
	UTWHUDObject* ConditionGroup;
	UPROPERTY()
	UTWHUDTextBox* ConditionText;
	/** Stands in the opponent's place until there is one. */
	UPROPERTY()
	APG2BoxerMenu* BlackBoxer;
	UPROPERTY()
	UPG2ControlSpecialMoveIcon* PlayerMove;
	UPROPERTY()
	UPG2ControlSpecialMoveIcon* OpponentMove;
	UPROPERTY()
	UTWHUDButton* BackButton;
	/** Shows newcomers how to go on. */
	UPROPERTY()
	UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY()
	UPG2MenuMultiplayerFightController* MultiplayerMenuController;

	FCareerEventSettings Fight;
	FEventOpponent Opponent;
	int32 OpponentIndex = 0;
	/** The player has been in the ring on another device since it was chosen. */
	bool bFightOutdated = false;

	/** Seconds since the panel came up. */
	float IntroTime = 0.0f;
	/** Seconds since it began to go, which it does once the time is up. */
	float LeaveTime = 0.0f;
	bool bLeaving = false;
	bool bStartsFight = false;
	/** A sound for the frame, and one for the title. */
	bool bFrameSoundDone = false;
	bool bTitleSoundDone = false;
	/** Where both tiles belong. */
	float PlayerTileX = 0.0f;
	float OpponentTileX = 0.0f;

	/** How the boost can be paid, while it is offered. */
	TOptional<ECurrencyType> OfferedBoost;

	UPG2ControllerCareer* GetCareer() const;
	const FFightMode& GetMode() const;
	UPG2FighterProfile* GetPlayerFighter() const;
	UPG2FighterProfile* GetOpponentFighter() const;

	void BuildScene();
	void BuildPictures();
	void BuildTiles();
	void BuildCenter();
	void BuildVersus();
	void BuildCondition();
	void BuildBoostOffer();
	UTWHUDImage* MakeBoxer(float CenterX);

	void ShowIntro();
	void PlaySwoosh(bool& bDone, float Part);
	void MoveBoxers(float Part);

	// What is shown of a fight

	void PickOpponent();
	void PrepareOfflineFight();
	void SetupOpponentProfile();
	void ShowEvent();
	FString GetEventName() const;
	void ShowStake();
	void ShowOpponent();
	/** Both boxers stand in the level's ring. */
	void SetupMenuBoxers();
	APG2BoxerMenu* MakeOpponentBoxer() const;
	void ShowBlackBoxer(bool bShown);
	void ReleaseMenuBoxers();
	void RefreshTiles();
	void ShowLasers();
	/** Once for each player. */
	void ShowFirstLesson();
	/** Strong boxers forget that they could still learn something. */
	void RemindOfSpecialMoves();
	/** A newcomer sees only the way into the ring. */
	void DimTopBar(bool bDim) const;

	// The offer before a boss

	int32 GetStageId() const;
	int32 ReadBoostSetting(const TCHAR* End, int32 Default) const;
	bool IsBaseStatsBoostOffered() const;
	bool IsBaseStatsBoostBought() const;
	ECurrencyType ChooseBoostPayment() const;
	int32 GetBoostPrice(ECurrencyType Currency) const;
	bool IsBoostVideoAvailable() const;
	void RefreshBaseStatsBoost();
	void BuyBoost(ECurrencyType Currency);
	void BuyBoostWithVideo();
	void GrantBaseStatsBoost(ECurrencyType PaidWith);

	// Fights against other players' boxers, who have to be found first

	enum class EOnlineSearch : uint8
	{
		None,
		/** Nobody was asked for yet. */
		Idle,
		Searching,
		Found
	};
	EOnlineSearch OnlineSearch = EOnlineSearch::None;
	bool bOpponentReady = false;
	/** What the search is said to take still, and what is left when the opponent may show himself. */
	float SearchTime = 0.0f;
	float FoundAt = 0.0f;
	float CountDown = 0.0f;

	bool IsOnlineFight() const;
	/** Somebody of the player's rating, or of a tournament, has to be found. */
	bool IsPvpFight() const;
	UPG2MenuMultiplayerFightController& GetMultiplayerMenuController();
	void ShowFoundOpponent();
	/** A tournament doesn't wait. */
	void CheckTournament();
	/** In his league or the tournament. False where there is neither, or he has no place yet. */
	bool ShowOwnPlace();
	void StartOnlineFightCountdown();
	void OnOnlineFightCountdownUpdate();
	void StopOnlineSearch();
	/** Whoever is looked for shouldn't wait because the player went shopping. */
	void SetOnlineFightLock(bool bLocked);
	void ShowOpponentSide(bool bShown);
	void StartPvpCountdown();
	void StopPvpCountdown();
	void TickOnlineFight(float DeltaSeconds);

	// What the game's makers hear of it

	/** Whether the player has taken the offer to be stronger. */
	void ReportBoost(bool bTaken, ECurrencyType Currency) const;
	void ReportFightStart() const;
	/** By events that are counted. */
	void CountFightStart() const;

	// Leaving

	void OnSpecialMovesClicked();
	void Leave(bool bToFight);
	void FinishLeaving();
	void OpenCareerLevel();
};
