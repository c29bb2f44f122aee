#pragma once

#include "Career/CareerMapParts.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/Countdown.h"
#include "World/TimerManager.h"
#include "PG2PanelCareerMap.generated.h"

class UPG2BottomBarUserWidget;
class UPG2CloudRenderer;
class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UPG2ControllerCareer;
class UPG2ControllerCareerCarouselMenu;
class UPG2FrameCareerMapButtons;
class UPG2NewCareer;
class UPG2PanelDailyTasks;
class UPG2PlayerProfile;
class UPG2UserWidget;
enum class EOfferTrigger : uint8;

/**
 * The map of the player's career. It shows the whole world with a button for each chapter, or one chapter with its
 * stages and the ways between them. Places on the map go from 0 to 1 in both directions.
 */
UCLASS()
class UPG2PanelCareerMap : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override { UpdateBottomBarBadges(); }
	/** From a chapter to the world, and from there home. */
	virtual void HandleBack() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void Arrange() override;
	virtual void DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;

	int32 GetCurrentChapter() const { return CurrentChapter; }
	int32 GetSelectedStage() const { return SelectedStage; }
	/** The whole world is seen, not one chapter. */
	bool IsWorldShown() const { return bIntroActive; }

	/** Moves the view from one chapter to another. Beyond the last comes the first. */
	void GoToChapter(int32 Chapter, float Duration, float Delay = 0.0f);
	/** To the next fight, or to where the player chooses it. */
	void GoToCurrentStage();
	/** The fighter stands there from now on. */
	void SelectStage(int32 Chapter, int32 Stage);
	UFUNCTION()
	void OnStageReleased(UTWHUDObject* Sender);

	/** They come when the map is shown next. */
	void RequestGameModes(bool bLessons);
	/** The game modes over the map, if somebody has asked for them. */
	void ShowCareerCarouselMenu();
	/** As the player has got farther elsewhere. */
	void RefreshCarousel() const;
	/** Where the shop is, if that is what its lessons want now. */
	void ShowNewShopTutorial();
	void CloseCareerCarouselMenu(bool bEnterMap);
	/** One of the two careers was chosen there. */
	void EnterCareer(bool bCareerNight);
	void SwitchCareerTable(bool bSecond);
	/** What has to be paid for is offered first. */
	void GoToStage(int32 Chapter, int32 Stage);
	void RefreshBottomBar();

	UFUNCTION()
	void UpdatePlayerAvatar();

	// Buttons of the bottom bar

	void OnBottomBarMainButtonReleased();
	void OnBottomBarNextButtonReleased();
	void OnBottomBarBackButtonReleased() { HandleBack(); }
	void OnBottomBarDailyTasksButtonReleased();
	/** How far its lesson has come: one of MapTutorial::EStep. */
	int32 GetMenuTutorialStep() const;
	void OnBottomBarGymButtonReleased();
	void OnBottomBarLotteryButtonReleased();
	void OnBottomBarCustomizationOrNewShopButtonReleased();

private:
	// clang-format off
	UPROPERTY() UPG2ControllerCareer* ControllerCareer;
	/** Everything that moves with the map. */
	UPROPERTY() UTWHUDObject* MapRoot;
	UPROPERTY() UPG2ControlRectangle* Sea;
	UPROPERTY() TArray<UTWHUDImage*> BackgroundTiles;
	UPROPERTY() UPG2CloudRenderer* Clouds;
	UPROPERTY() TArray<FCareerMapStageIcon> StageIcons;
	UPROPERTY() TArray<FCareerMapPath> StagePaths;
	UPROPERTY() UPG2ControlPlayerAvatar* PlayerAvatar;
	/** Parent of the chapters' buttons. */
	UPROPERTY() UTWHUDObject* ChapterButtonsRoot;
	UPROPERTY() TArray<FCareerMapChapter> Chapters;
	UPROPERTY() FCareerMapTitle ChapterTitle;
	/** Of the chapter that the view has left. */
	UPROPERTY() FCareerMapTitle PreviousChapterTitle;
	/** Says what opens a closed chapter. */
	UPROPERTY() UTWHUDTextBox* ChapterHintText;
	/** Buttons over the map. */
	UPROPERTY() UTWHUDObject* MiniHub;
	UPROPERTY() UPG2FrameCareerMapButtons* EventButtons;
	UPROPERTY() UPG2ControlTutorialText* TutorialText;
	/** What the map is for, when the player sees it first. */
	UPROPERTY() UPG2ControlTutorialText* MapHint;
	UPROPERTY() UPG2ControlTutorialArrow* TutorialArrow;
	/** Covers the screen during the flight: a tap ends it. */
	UPROPERTY() UTWHUDButton* IntroTextFrame;
	UPROPERTY() UPG2UserWidget* CarouselMenuWidget;
	/** Made when it is first opened. */
	UPROPERTY() UPG2PanelDailyTasks* DailyTasksPanel;
	// clang-format on

	/** Pixels for each unit of the map's zoom. */
	float MapScale = 1.0f;
	/** The place on the map that is in the middle, and how large the map is. */
	FVector2D MapTranslate;
	float MapViewScale = 1.0f;
	float StageIconScale = 1.0f;
	/** A dark veil while a stage opens. */
	float StageZoomFadeout = 0.0f;
	FVector2D LastMapTranslate;

	int32 CurrentChapter = INDEX_NONE;
	int32 TargetChapter = INDEX_NONE;
	int32 PreviousChapter = INDEX_NONE;
	int32 SelectedChapter = 0;
	int32 SelectedStage = 0;

	bool bIntroActive = false;
	/** Each fight makes the menus anew, and most of them are in a town. */
	bool bWentToTown = true;
	bool bZoomingIn = false;
	bool bZoomingOut = false;
	/** Nothing can be touched for the moment. */
	bool bBusy = false;
	bool bStageIconsDirty = false;
	bool bCarouselOpen = false;
	/** The game modes were left open, and come back with the map or after the tasks of the day. */
	bool bModesWait = false;
	/** Seconds since the zoom began, and since the avatar arrived. They go on, and things pulse with them. */
	float ZoomTime = 0.0f;
	float SelectionGlowTime = 0.0f;

	FVector2D AvatarMapPosition;
	FVector2D AvatarWalkFrom;
	FVector2D AvatarWalkTo;
	bool bAvatarWalking = false;
	float AvatarWalkTime = 0.0f;
	float AvatarWalkDuration = 0.0f;
	FTimerHandle LotteryTimer;
	/** Whose profiles are on their way. */
	TArray<int32> PendingFriends;
	int64 NextFriendsRefreshTime = 0;

	/** The stages that a new player is flown over, the last one first. */
	TArray<FVector2D> IntroStages;
	/** Below 0 while nobody flies. */
	float IntroTime = -1.0f;

	// Content

	void MakeMap();
	void MakeStages();
	void MakeStage(int32 Chapter, int32 Stage);
	void MakePaths(int32 Chapter, int32 Stage);
	/** Who can be won there stands in the light. */
	void MakePremiumBoxer(FCareerMapStageIcon& Icon);
	/** Gives the portrait all its room, of which each picture takes what suits its form. */
	static void PlacePortrait(const FCareerMapStageIcon& Icon);
	void MakePlayerAvatar();
	void MakeChapters();
	void MakeChapter(int32 Chapter);
	FCareerMapTitle MakeTitle();
	void MakeTitles();
	/** Across its picture. */
	static void PlaceName(UTWHUDTextBox* NameText, const UTWHUDImage* Logo);
	void MakeMiniHub();
	void MakeTutorial();
	FCareerMapStageIcon* FindIcon(int32 Chapter, int32 Stage);
	UPG2NewCareer* GetCareer() const;
	bool IsOnScreen() const;

	// View

	/** The size of the whole map in pixels. */
	FVector2D GetMapPixels() const;
	FVector2D GetViewCentre() const;
	FVector2D GetScreenPlace(const FVector2D& MapPlace) const;
	float GetWorldScale() const;
	float GetChapterScale(int32 Chapter) const;
	FVector2D GetChapterPlace(int32 Chapter) const;
	void PlaceMap();
	void PlaceStages();
	void PlaceChapters();
	void PlaceLine(UTWHUDLine* Line, const FVector2D& From, const FVector2D& To, bool bOpen) const;
	/** 0 for the whole world, 1 for the current chapter. */
	void SetZoomProgress(float Progress);
	/** Or at the world, if that was seen last. Whatever moved stands still. */
	void LookAtSelectedChapter();
	void FadeChapterStages(float Progress);
	void SetStageAlpha(TFunctionRef<float(int32)> GetAlpha);
	void StartZoomIn(int32 Chapter);
	void ChapterFadeOut();
	/** From one chapter to another. */
	bool IsTravelling() const;
	void StopTravelling();
	void HideChapterHint(float Delay);
	void TickZoom();
	void OnMapMoveFinished(UObject* Target, FName TweenName);

	// Stages

	void OnChapterReleased(int32 Chapter);
	int32 GetLastUnlockedStage(int32 Chapter) const;
	void SelectOpenStage(int32 Chapter, int32 Stage);
	/** Into the stage of a boxer who can be won, or to what it costs. */
	void OpenPremiumStage(int32 Chapter, int32 Stage);
	/** Straight to the next fight there, or to the stage where none is left. */
	void OpenNextFight(int32 Chapter, int32 Stage);
	void ZoomToStage(int32 Chapter, int32 Stage);
	void OpenSelectedStage(UObject* Target, FName TweenName);
	FVector2D GetStageFocusPoint(int32 Chapter, int32 Stage) const;
	/** From there he comes back to its continent. */
	void EnterTown();
	void PlaceAvatarAfterShow(bool bAdvanceAfterWin);
	void TickAvatar(float DeltaSeconds);
	void TickStages();

	// What the player has reached

	void RefreshStageIcons();
	void RefreshStageIcon(FCareerMapStageIcon& Icon);
	void RefreshWorldMap();
	void SetChapterLogo(const FCareerMapTitle& Title, int32 Chapter) const;
	int32 GetStagePercent(int32 Chapter, int32 Stage) const;
	int32 GetChapterPercent(int32 Chapter) const;
	int32 GetChapterLogo(int32 Chapter) const;
	/** Chapters beyond the last continent are there, too. */
	static const FCareerMapContinent& GetContinent(int32 Chapter);

	// The two careers, and the game modes

	UPG2ControllerCareerCarouselMenu* GetCarousel() const;
	void SwitchToOtherCareer();
	/** Remembers what the last fight has brought. True when nobody has been yet where it leads. */
	bool TakeWhatWasWon(int32 Chapter, int32 Stage);
	/** A boxer, or the reward for the very first win. */
	void ShowWhatWasWon(int32 Chapter, int32 Stage);
	/** Those that belong to the map, when it is time. */
	void ShowOffers();
	/** One that the configuration gives a place in the career. False for none. */
	bool ShowPlacedOffer(const FString& Place, EOfferTrigger Trigger);
	/** What the player hears once he is where he was going. */
	void Arrive();
	void TickArrival();
	bool bArrivalWaits = false;
	bool bJustWon = false;
	/** The last boss has opened another one. */
	bool bBoxingNightIsNew = false;
	/** What is on apart from the career, for who has the time to hear of it. */
	void ShowNews();
	/** Once on each visit. */
	void ShowTournamentPrize();
	bool bPrizeShown = false;
	/** Nothing lies over the map but the game modes. */
	bool IsFreeForPrizes() const;
	/** Nothing lies over the map. */
	bool IsFreeForNews() const;
	void MakeFriends(FCareerMapStageIcon& Icon);
	/** Asks for the friends' profiles, not more than every few minutes. */
	void RequestFriends();
	/** How far somebody has come. Null by night for who hasn't won the day. */
	FCareerMapStageIcon* FindFurthestIcon(const UPG2PlayerProfile& Player);
	void OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Friend);
	void ApplyCareerTableLook();
	UPG2BottomBarUserWidget* GetBottomBar() const;
	void MakeBottomBar();
	void MakeOfferSlots(UPG2BottomBarUserWidget& Bar);
	void Report(const TCHAR* Event) const;
	/** Marks buttons behind which something waits. */
	void UpdateBottomBarBadges();
	void OnDailyTasksHidden();
	/** Once a day. */
	void ShowDailyLotteryPopup();
	/** How long there is to wait for new cards. */
	FCountdown LotteryCountdown;
	void StartLotteryCountdown();
	/** Takes turns with the button's name. */
	void TickLotteryCountdown();
	void RemoveWidgets();

	// Lessons for new players

	/** The player stands still, has heard what awaits him there, and isn't being taught anything. */
	bool IsFreeForLessons() const;
	/** As soon as nothing else has to be said. */
	void SendToShop();
	/** The trainer points at it until the player goes there. */
	bool IsSentToShop() const;
	/** Unless he still has to go there. */
	void StopSendingToShop();
	bool HasBoxed() const;
	bool bMapHintDue = false;
	void SetMenuTutorialStep(int32 Step);
	void ShowMenuTutorialStep();
	void ShowTutorialText(const TCHAR* Key, bool bTapHint);
	/** Flies over the chapter from its end to its beginning. */
	void SelectIntroChapter(int32 Chapter);
	void UpdateIntro(float DeltaSeconds);
	void EndIntro();
	void WaitForTapOnText();
	void ShowBeforeFirstStageStep();
	void ShowFirstCityStep();
	void ShowMapHint();
	void FinishMenuTutorial();
	/** The first ring beside the way has opened. */
	void ShowPremiumStageLesson();
	void EndPremiumStageLesson();
	/** For good. */
	void FinishPremiumStageLesson();
	void SetBarsDimmed(bool bDimmed) const;
	bool bPremiumStageLesson = false;
	/** The last win has opened one. */
	bool bPremiumStageIsNew = false;
	void OnTutorialTextTapped();
	void HideLesson();
};
