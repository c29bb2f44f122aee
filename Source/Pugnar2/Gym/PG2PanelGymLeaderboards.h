#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "ServerData/PG2LeaderboardEntry.h"
#include "PG2PanelGymLeaderboards.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlLoadingIndicator;
class UPG2ControlNavigationBar;
class UPG2ControlStandardScrollbox;
class UPG2FrameLeaderboards;
class UPG2LeaderboardMiniGame;
class UTWHUDTextBox;

/** Who trains best: a list for each minigame and one for all, of the best, of those around the player, or of friends.
 */
UCLASS()
class UPG2PanelGymLeaderboards : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	enum EPart : int32
	{
		Top,
		All,
		Friends,
		PartCount
	};

	// clang-format off
	UPROPERTY() UPG2ControlNavigationBar* BoardBar;
	UPROPERTY() TArray<UPG2ControlButtonRhomboid*> PartButtons;
	UPROPERTY() UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY() UPG2FrameLeaderboards* Rows;
	UPROPERTY() UTWHUDTextBox* MessageText;
	UPROPERTY() UPG2ControlLoadingIndicator* LoadingIndicator;
	// clang-format on
	TArray<FString> Captions;
	int32 Board = 0;
	int32 Part = Top;
	/** Answers to earlier questions don't count. */
	int32 RequestNumber = 0;
	bool bWaitsForBoard = false;

	void MakeHeads();
	void MakePartButtons();
	UPG2LeaderboardMiniGame* GetBoard() const;
	/** Another list begins at its top. */
	void Choose(int32 NewBoard, int32 NewPart);
	void Request();
	void Ask();
	void ScrollToPlayer(const FLeaderboardEntries& Entries);
	void Show(const FLeaderboardEntries& Entries, bool bSuccess);
};
