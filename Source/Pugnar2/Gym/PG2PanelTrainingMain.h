#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelTrainingMain.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlNavigationBar;
class UPG2PanelGym;
class UPG2PanelGymLeaderboards;
class UPG2PanelProfileStats;
class UPG2PanelSpecialMoveItems;
class UTWHUDButton;

/** The training screen: statistics, minigames and special moves, each on a page of its own. */
UCLASS()
class UPG2PanelTrainingMain : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;

	void OpenStatsTab() { SelectTab(StatsPage); }
	void OpenGymTab() { SelectTab(GymPage); }
	void OpenSpecialMovesTab() { SelectTab(SpecialMovesPage); }
	/** From the gym. Without the server there is only a message. */
	void OnLeaderboardsPressed();
	virtual void HandleBack() override;

	/** Back leads to who has sent the player. */
	void OpenSpecialMoves(UPG2MenuPanel* From);
	/** Marks the pages where there is something to do; false when there is none. */
	bool UpdateTabBadges();
	bool HasTrainableSpecialMove() const;

protected:
	virtual bool LeadsBackTo(const UTWHUDObject& Panel) const override { return &Panel == Opener.Get(); }

private:
	enum EPage : int32
	{
		StatsPage,
		SpecialMovesPage,
		GymPage,
		TabCount,
		/** Has no tab of its own. */
		LeaderboardsPage = TabCount,
		PageCount
	};

	// clang-format off
	UPROPERTY() UPG2ControlNavigationBar* NavigationBar;
	UPROPERTY() UPG2PanelProfileStats* StatsPanel;
	UPROPERTY() UPG2PanelSpecialMoveItems* SpecialMovesPanel;
	UPROPERTY() UPG2PanelGym* GymPanel;
	UPROPERTY() UPG2PanelGymLeaderboards* GymLeaderboardsPanel;
	UPROPERTY() UTWHUDButton* SpecialMoveButton;
	// clang-format on
	/** Null for the navigation's return panel. */
	TWeakObjectPtr<UPG2MenuPanel> Opener;
	TArray<FString> Captions;
	int32 OpenPage = StatsPage;
	bool bShown = false;

	template <typename T>
	T* MakePage();
	void MakeSpecialMoveButton();
	UPG2MenuPanel* GetPage(int32 Page) const;
	void SelectTab(int32 Page);
	void ShowPage(bool bPageShown);
};
