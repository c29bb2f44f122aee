#include "Gym/PG2PanelTrainingMain.h"

#include "Controls/PG2ControlNavigationBar.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelGym.h"
#include "Gym/PG2PanelGymLeaderboards.h"
#include "Gym/PG2PanelProfileStats.h"
#include "Gym/PG2PanelSpecialMoveItems.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Training/PG2ControllerMinigames.h"

template <typename T>
T* UPG2PanelTrainingMain::MakePage()
{
	T* Page = NewObject<T>();
	Page->Init(this);
	Page->SetSize(Size);
	Page->Build();
	Page->SetActive(false);
	return Page;
}

void UPG2PanelTrainingMain::Build()
{
	Super::Build();
	GetAssets()->FillLayoutControlNavigationBar(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	UTWHUDButton* Back = MakeBackButton(TEXT("area_btn_back"));
	for (const TCHAR* Key : {TEXT("TRAINING STATS"), TEXT("SPECIAL MOVES"), TEXT("TRAINING GYM")})
		Captions.Add(GetText(TEXT("TRAINING"), Key));
	// In the order in which they are made, so they have the pages' order.
	StatsPanel = MakePage<UPG2PanelProfileStats>();
	StatsPanel->BackButton = Back;
	SpecialMovesPanel = MakePage<UPG2PanelSpecialMoveItems>();
	GymPanel = MakePage<UPG2PanelGym>();
	GymPanel->OnLeaderboardsPressed.AddUObject(this, &UPG2PanelTrainingMain::OnLeaderboardsPressed);
	GymLeaderboardsPanel = MakePage<UPG2PanelGymLeaderboards>();
	for (FSimpleMulticastDelegate* Trained : {&StatsPanel->OnTrained, &SpecialMovesPanel->OnTrained})
		Trained->AddWeakLambda(this, [this] { UpdateTabBadges(); });
	MakeSpecialMoveButton();
	NavigationBar = UPG2ControlNavigationBar::Create(this, Captions[0], Captions[1], Captions[2]);
	NavigationBar->OnTabChanged.AddWeakLambda(
		this, [this](FName Tab) { SelectTab(Captions.IndexOfByKey(Tab.ToString())); });
}

/** Beside every page. */
void UPG2PanelTrainingMain::MakeSpecialMoveButton()
{
	GetAssets()->AppendLayoutControlSpecialMoveItem(LayoutsArray);
	SpecialMoveButton = UTWHUDButton::Create(this, TEXT("area_slot_specialmove_icon"));
	SpecialMoveButton->Name = TEXT("BtnSpecialMoves");
	UTWHUDImage* Icon = UTWHUDImage::Create(
		SpecialMoveButton, NAME_None, GetAssets()->GetImageId(TEXT("IT_special_move_tutorial_popup_icon")));
	Icon->SetSize(SpecialMoveButton->GetSize());
	Icon->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	SpecialMoveButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OpenSpecialMovesTab(); });
}

UPG2MenuPanel* UPG2PanelTrainingMain::GetPage(int32 Page) const
{
	UPG2MenuPanel* const Pages[PageCount] = {StatsPanel, SpecialMovesPanel, GymPanel, GymLeaderboardsPanel};
	return Pages[Page];
}

void UPG2PanelTrainingMain::OnShow()
{
	bShown = true;
	// Its prices stand where the hub has its tiles.
	if (GetNavigation()->GetPreviousPanel() == GetNavigation()->GetReturnPanel())
		FPayingTap::Note();
	// Who comes from a minigame goes on with the next one.
	UPG2ControllerMinigames* Minigames = GetGameInstance()->GetControllerMinigames();
	if (Minigames && (std::exchange(Minigames->bReturnsWithoutResult, false) || Minigames->GetResult()))
		OpenPage = GymPage;
	ShowPage(true);
	UpdateTabBadges();
}

void UPG2PanelTrainingMain::OnHide()
{
	ShowPage(false);
	bShown = false;
	// From the leaderboards one looks at somebody's profile, and comes back.
	if (OpenPage != LeaderboardsPage)
		OpenPage = StatsPage;
}

void UPG2PanelTrainingMain::OnProfileReplaced()
{
	ShowPage(false);
	ShowPage(true);
	UpdateTabBadges();
}

void UPG2PanelTrainingMain::OnProfileChanged()
{
	GetPage(OpenPage)->OnProfileChanged();
	UpdateTabBadges();
}

void UPG2PanelTrainingMain::ShowPage(bool bPageShown)
{
	NavigationBar->SetActive(OpenPage < TabCount);
	SpecialMoveButton->SetActive(OpenPage < TabCount && OpenPage != SpecialMovesPage);
	if (OpenPage < TabCount)
		NavigationBar->Select(*Captions[OpenPage]);
	GetPage(OpenPage)->SetActive(bPageShown);
	if (bPageShown && OpenPage == SpecialMovesPage)
		GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::SpecialMovesEntered);
	if (bPageShown)
		GetPage(OpenPage)->OnShow();
	else
		GetPage(OpenPage)->OnHide();
}

void UPG2PanelTrainingMain::SelectTab(int32 Page)
{
	if (Page < 0 || Page >= PageCount || Page == OpenPage)
		return;
	if (bShown)
		ShowPage(false);
	OpenPage = Page;
	if (!bShown)
		return;
	ShowPage(true);
	UpdateTabBadges();
}

void UPG2PanelTrainingMain::OnLeaderboardsPressed()
{
	if (GymPanel->HasLeaderboards())
	{
		UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics();
		Analytics->LogDesignEvent(TEXT("[MENU] Click on Leaderboards in Gym"));
		Analytics->LogEvent(TEXT("gym.leaderboards"));
		return SelectTab(LeaderboardsPage);
	}
	GetHUD()->ShowMessagePopup(true,
		{{SMK_Title, GetText(TEXT("TRAINING"), TEXT("TRAINING LEADERBOARDS"))},
			{SMK_Message, GetText(TEXT("ERRORMESSAGES"), TEXT("FUNCTIONALITY_TEMPORARILY_UNAVAILABLE"))},
			{.Kind = SMK_CenterButton, .Text = GetText(TEXT("POPUPS"), TEXT("OK_BUTTON")), .bBack = true}});
}

void UPG2PanelTrainingMain::HandleBack()
{
	if (OpenPage == LeaderboardsPage)
		return SelectTab(GymPage);
	StatsPanel->OnBack();
	Super::HandleBack();
}

void UPG2PanelTrainingMain::OpenSpecialMoves(UPG2MenuPanel* From)
{
	SelectTab(SpecialMovesPage);
	GetNavigation()->ShowPanel(this);
	Opener = From;
}

bool UPG2PanelTrainingMain::HasTrainableSpecialMove() const
{
	return SpecialMovesPanel->HasTrainableSpecialMove();
}

bool UPG2PanelTrainingMain::UpdateTabBadges()
{
	const UPG2FighterProfile& Fighter = *GetPlayerProfile()->GetCurrentFighter();
	const bool bNews[TabCount] = {UPG2PanelProfileStats::HasExperienceToSpend(*GetGameInstance()),
		SpecialMovesPanel->HasTrainableSpecialMove(),
		Fighter.GetTrainingSlots(EFighterStat::EFS_Strength) > 0
			|| Fighter.GetTrainingSlots(EFighterStat::EFS_Stamina) > 0};
	for (int32 Page = 0; Page < TabCount; ++Page)
		NavigationBar->SetNotification(*Captions[Page], bNews[Page]);
	return bNews[0] || bNews[1] || bNews[2];
}
