#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "World/TimerManager.h"
#include "PG2PanelMainHub.generated.h"

class UPG2ControlFillBar;
class UPG2ControlReward;
class UPG2ControlTinyMessageFrame;
class UPG2FrameMainHubCustomization;
class UPG2FrameMainHubFriends;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EFighterStat : uint8;

/** The menu's home: tiles that lead to the other screens, and the way to the next fight. */
UCLASS()
class UPG2PanelMainHub : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;

	/** Nothing is told, asked or under way. If the hub were made anew now, the player would miss nothing. */
	bool IsAtRest() const;
	/** The four statistics on the training tile. */
	void RefreshStatistics();
	void DressBoxer() const;
	/** To them, to the login or to the invitations: whatever the tile shows. */
	void PressFriends();
	/** What came while the player was busy. False when nothing waits, or this isn't the moment. */
	bool ShowFightInvitations(bool bCheckEarlyPlayer);

private:
	/** What he got for it needs no words, but why it comes today. */
	void TellOfLatePurchase();
	/** A tile, or the fight button. */
	struct FEntry;

	/** How many contracts came since he was here last. */
	void TellOfContracts();
	/** With what the game has got since he was here. */
	void BringUpToDate(UPG2PlayerProfile& Profile) const;
	/** The player is at home: how often, and with what. */
	void TellStatistics(const UPG2PlayerProfile& Profile) const;

	UPROPERTY()
	UTWHUDButton* FightButton;
	UPROPERTY()
	TArray<UPG2ControlFillBar*> StatisticBars;
	UPROPERTY()
	TArray<UTWHUDTextBox*> StatisticTexts;
	UPROPERTY()
	UPG2FrameMainHubCustomization* Customization;
	UPROPERTY()
	UPG2FrameMainHubFriends* Friends;
	/** One of them has sent something. */
	UPROPERTY()
	UTWHUDImage* FriendsNotification;
	UPROPERTY()
	UPG2ControlTinyMessageFrame* News;
	/** One of the prizes that can be won. */
	UPROPERTY()
	UPG2ControlReward* LotteryReward;
	UPROPERTY()
	UTWHUDImage* LotteryNotification;
	/** There is experience to spend. */
	UPROPERTY()
	UTWHUDImage* TrainingNotification;
	FTimerHandle IdleTimer;
	int32 LastIdleAnimation = 0;

	UTWHUDButton* MakeTile(const FEntry& Entry);
	void MakeTileIcon(UTWHUDButton* Tile, const TCHAR* Item);
	void MakeCustomization();
	void MakeFriends();
	void RefreshFriendsNotification();
	/** Of the gym, the wardrobe and the lottery. */
	void RefreshNotifications();
	void OpenFriends();
	/** Has other things on his mind than challenges. */
	bool IsEarlyPlayer() const;
	/** Somebody would like to be a friend. */
	bool ShowFriendInvitation();
	void MakeLottery(UTWHUDButton* Tile);
	void RefreshLottery();
	void MakeStatistics(UTWHUDButton* Tile);
	void MakeFightButton();
	/** Stands there until the level has an actor for him. */
	void MakeBoxer();
	void OnPressed(const TCHAR* MenuName);
	void ShowOfflineMessage();
	/** Offers wait until he has read it. False for nothing. */
	bool ShowWhatComesFirst();
	void ShowOffers();
	/** The boxer doesn't like to stand still. */
	void PlayIdleAnimation();
};
