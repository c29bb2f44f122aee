#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameCenterBackground.generated.h"

class UPG2ControlFillBar;
class UPG2ControlImageContent;
class UPG2ControlLoadingIndicator;
class UPG2ControlOnlineFightRank;
class UPG2ControlTournamentPlayerPlaceBox;
class UPG2ControllerFriends;
class UPG2FrameFriendFights;
class UPG2FrameOnlineFightPlaces;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTWHUDTextBox;
struct FCareerEventSettings;
struct FOnlineFightRankingRecord;
struct FPVPLeague;

/** Stands between the two boxers before a fight and says what it is about: who has to be beaten, and for what. */
UCLASS()
class UPG2FrameCenterBackground : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameCenterBackground* Create(UTWHUDObject* Parent) { return Make<UPG2FrameCenterBackground>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/**
	 * The opponent's index among those of the event, and what the fight brings: texts such as "Coins 50". Where all is
	 * won, there is nothing left to fight for.
	 */
	void SetCareerEvent(const FString& Title, const FCareerEventSettings& Event, int32 Opponent,
		const TArray<FString>& Rewards, bool bCompleted);
	/** What a lesson teaches, by its number. */
	void SetTutorialFight(int32 Number);
	/** Something to read, where nobody can tell yet what the fight is about. */
	void SetNotice(const FString& Title, const FString& Subtitle, const FString& Text);
	/** Whoever fights for his rating sees his league, and how far it is to the next one. */
	void SetLeague(const FPVPLeague& League, int32 Points, int32 PointsBefore);
	/** Somebody is looked for; how long that may take is unknown below 0 seconds. */
	void SetSearch(int32 Seconds);
	/** Fights of the rankings have a frame of their own, and what they cost stands on it. */
	void ShowOnlineFrame(bool bShown, int32 Cost);
	/** Its sign, and how far the player has come in it. */
	void SetTournament(const FString& Logo, int32 Place, int32 Points, const UPG2PlayerProfile* Player);
	/** Where a boxer stands in the rankings. */
	void SetOnlineFightsTile(
		const FString& Title, const FOnlineFightRankingRecord& Record, const FString& RegionalName);
	void SetFriendsBeaten(const UPG2ControllerFriends& Friends);
	void SetStoryTitle(const FString& Title);
	/** 1 to 4. */
	static FString GetCareerMedal(int32 Level);

	/** Those before it are beaten. */
	void SetSelectedSlot(int32 Index);
	int32 GetSelectedSlot() const { return SelectedSlot; }

private:
	/** No night has more opponents. */
	static constexpr int32 MostSlots = 10;
	static constexpr int32 MostRewards = 3;

	UPROPERTY()
	UTWHUDTextBox* TitleText;
	UPROPERTY()
	UTWHUDTextBox* SubtitleText;
	/** Above the story of a boss. */
	UPROPERTY()
	UTWHUDTextBox* BiographyTitle;
	/** About a single opponent, or a lesson. */
	UPROPERTY()
	UTWHUDTextBox* StoryText;
	UPROPERTY()
	TArray<UTWHUDImage*> Slots;
	UPROPERTY()
	TArray<UTWHUDImage*> RewardIcons;
	UPROPERTY()
	TArray<UTWHUDTextBox*> RewardTexts;
	UPROPERTY()
	TArray<UTWHUDImage*> Laurels;
	UPROPERTY()
	UTWHUDObject* OnlineFrame;
	UPROPERTY()
	UTWHUDTextBox* OnlineCost;
	UPROPERTY()
	UPG2ControlLoadingIndicator* SearchCircle;
	UPROPERTY()
	UTWHUDTextBox* SearchText;
	UPROPERTY()
	UTWHUDTextBox* SearchTimeText;
	UPROPERTY()
	UPG2FrameFriendFights* FriendFights;
	UPROPERTY()
	UPG2FrameOnlineFightPlaces* OnlinePlaces;
	UPROPERTY()
	UPG2ControlImageContent* TournamentLogo;
	UPROPERTY()
	UPG2ControlTournamentPlayerPlaceBox* TournamentPlace;
	UPROPERTY()
	UTWHUDTextBox* LeagueText;
	UPROPERTY()
	UTWHUDImage* LeagueBelt;
	UPROPERTY()
	UTWHUDTextBox* GroupText;
	UPROPERTY()
	UPG2ControlFillBar* LeagueBar;
	/** What the last fight has changed. */
	UPROPERTY()
	UPG2ControlOnlineFightRank* Rank;

	int32 SlotsInUse = 0;
	float SlotScale = 1.0f;
	int32 SelectedSlot = 0;

	UTWHUDTextBox* MakeText(const TCHAR* Area, int32 Font, bool bWordWrap = false);
	void MakeGround();
	void MakeOnlineFrame();
	void MakeRank();
	TArray<UTWHUDObject*> GetLeagueParts() const;
	/** What only some kinds of fights have. */
	void HideModeParts();
	void ShowSlots(int32 Count);
	/** Where a single opponent's story is told, what he brings stands below it. */
	float GetRewardTop(const UTWHUDObject& Part) const;
	void ShowRewards(const TArray<FString>& Rewards);
	void ShowReward(int32 Index, const FString& Reward);
};
