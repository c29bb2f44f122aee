#include "PreFight/PG2PanelPreFightSuggestions.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "PreFight/PG2ControlSuggestion.h"
#include "PreFight/PG2ManagerPreFightSuggestions.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Training/PG2ControllerMenuTutorial.h"

static const FName Frames[] = {
	TEXT("area_statistics_frame_1"), TEXT("area_statistics_frame_2"), TEXT("area_statistics_frame_3")};

void UPG2PanelPreFightSuggestions::Build()
{
	GetAssets()->AppendLayoutPanelPreFightSuggestions(LayoutsArray);
	UTWHUDTextBox::Create(this, TEXT("area_header"), GetText(TEXT("MISSINGTRANSLATIONS"), TEXT("UPGD_BX_1_2")),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	MakeBackButton(TEXT("area_btn_back"));
	UPG2ControlButtonRhomboid* Next =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_next"), GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")));
	Next->SetColor(PaletteRed);
	Next->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GoToFight(); });
}

bool UPG2PanelPreFightSuggestions::Prepare()
{
	const UPG2ControllerMenuTutorial& Lessons = *GetGameInstance()->GetMenuTutorialController();
	const int32 Stars = GetGameInstance()->GetControllerCareer()->GetTotalStars();
	if (Stars < Lessons.StarsNeededToShowPrefightSuggestions || GetGameInstance()->IsShopInventoryEnabled())
		return false;
	for (UPG2ControlSuggestion* Suggestion : Suggestions)
		Suggestion->Destroy();
	Suggestions.Empty();
	const UPG2ManagerPreFightSuggestions* Manager = UPG2ManagerPreFightSuggestions::Create(GetGameInstance());
	const TArray<FPG2PreFightSuggestion> Chosen = Manager->Choose(std::size(Frames));
	// A single one stands in the middle.
	const int32 First = Chosen.Num() == 1 ? 1 : 0;
	for (const FPG2PreFightSuggestion& Suggestion : Chosen)
	{
		UPG2ControlSuggestion* Control =
			UPG2ControlSuggestion::Create(this, Suggestion, Frames[First + Suggestions.Num()]);
		Control->OnSuggestionUsed.AddWeakLambda(this,
			[this]
			{
				if (GetNavigation()->TopBar)
					GetNavigation()->TopBar->Refresh();
			});
		Suggestions.Add(Control);
	}
	return !Suggestions.IsEmpty();
}

void UPG2PanelPreFightSuggestions::OnShow()
{
	// Its prices stand where the opponents were.
	FPayingTap::Note();
	GetHUD()->ChangeTopBarState(true);
}

void UPG2PanelPreFightSuggestions::OnHide()
{
	for (const UPG2ControlSuggestion* Suggestion : Suggestions)
	{
		if (Suggestion->IsUntouched())
			Suggestion->SendSuggestionEvent();
	}
}

void UPG2PanelPreFightSuggestions::GoToFight()
{
	const bool bNothingTaken = !Suggestions.ContainsByPredicate(
		[](const UPG2ControlSuggestion* Suggestion) { return !Suggestion->IsUntouched(); });
	if (UPG2ControllerGameEvents* Events = GetGameInstance()->GetControllerGameEvents(); Events && bNothingTaken)
		Events->SendEvent(EGameEvent::SuggestionsSkipped);
	GetNavigation()->OpenPanel(TEXT("prefight"));
}

void UPG2PanelPreFightSuggestions::HandleBack()
{
	GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>()->GoBack();
}
