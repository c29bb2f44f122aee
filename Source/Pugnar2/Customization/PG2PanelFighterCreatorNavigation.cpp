#include "Customization/PG2PanelFighterCreatorNavigation.h"

#include "Controls/PG2ControlButtonArrow.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "HUD/PG2HUDAssets.h"

namespace
{
constexpr FLinearColor FinishDisabledColor(0.15f, 0.15f, 0.15f);
const TCHAR* const TabAreas[] = {TEXT("are_btn_figter_creator_menu_body"), TEXT("are_btn_figter_creator_menu_face"),
	TEXT("are_btn_figter_creator_menu_customization"), TEXT("are_btn_figter_creator_menu_personals")};
}

void UPG2PanelFighterCreatorNavigation::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorNavigation(LayoutsArray);
	GetAssets()->FillLayoutPanelFighterCreatorBody(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	UPG2ControlFrameHeader::Create(this, TEXT("area_text_choose"), 2, GetCreatorText(TEXT("CREATE YOUR FIGHTER")));
	NextButton = MakeButton(TEXT("area_btn_accept"), TEXT("NEXT"), &UPG2PanelFighterCreatorNavigation::OnNextPressed);
	FinishButton =
		MakeButton(TEXT("area_btn_accept"), TEXT("FINISH"), &UPG2PanelFighterCreatorNavigation::OnFinishPressed);
	MakeBackButton(TEXT("area_btn_back"));
	RandomButton = MakeButton(
		TEXT("area_btn_random_customization"), TEXT("RANDOM"), &UPG2PanelFighterCreatorNavigation::OnRandomPressed);
	RandomButton->SetCaption(TEXT("<random> ") + GetCreatorText(TEXT("RANDOM")));
	RandomButton->SetColor(PaletteSlate);
	ChangeColourButton = MakeButton(
		TEXT("area_btn_change_colour"), TEXT("COLOR"), &UPG2PanelFighterCreatorNavigation::OnChangeColourPressed);
	ChangeColourButton->SetCaption(TEXT("<icon_color> ") + GetCreatorText(TEXT("COLOR")));
	AcceptButton =
		MakeButton(TEXT("area_btn_accept"), TEXT("FCACCEPT"), &UPG2PanelFighterCreatorNavigation::OnAcceptPressed);
	ShowFinish(false);
}

void UPG2PanelFighterCreatorNavigation::HandleBack()
{
	OnBackPressed.ExecuteIfBound();
}

UPG2ControlButtonRhomboid* UPG2PanelFighterCreatorNavigation::MakeButton(
	const FName& Area, const TCHAR* TextKey, FSimpleDelegate UPG2PanelFighterCreatorNavigation::*Event)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, GetCreatorText(TextKey));
	Button->OnReleased.AddWeakLambda(this, [this, Event](UTWHUDButton*) { (this->*Event).ExecuteIfBound(); });
	return Button;
}

void UPG2PanelFighterCreatorNavigation::SetSectionTabs(const TArray<FString>& Names)
{
	constexpr int32 FewestTabs = 3;
	for (int32 Index = 0; Names.Num() >= FewestTabs && Index < FMath::Min(Names.Num(), GetArrayCount(TabAreas));
		 ++Index)
	{
		UPG2ControlButtonArrow* Tab =
			UPG2ControlButtonArrow::Create(this, TabAreas[Index], GetCreatorText(*Names[Index].ToUpper()));
		Tab->ScaleWidthByHUDFactor();
		Tab->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { OnTabPressed.ExecuteIfBound(Index); });
		Tabs.Add(Tab);
	}
}

void UPG2PanelFighterCreatorNavigation::SelectTab(int32 Index)
{
	VisitedTabs.Add(Index);
	for (int32 Tab = 0; Tab < Tabs.Num(); ++Tab)
		Tabs[Tab]->SetArrowState(Tab == Index ? 1 : WasVisited(Tab) ? 2 : 0);
}

void UPG2PanelFighterCreatorNavigation::SetFinishEnabled(bool bEnabled)
{
	FinishButton->SetColor(bEnabled ? PaletteGreen : FinishDisabledColor);
	FinishButton->SetCaptionColor(bEnabled ? PaletteWhite : PaletteBlack);
	FinishButton->bInputEnabled = bEnabled;
}

void UPG2PanelFighterCreatorNavigation::ShowFinish(bool bLast)
{
	bLastStep = bLast;
	SetFinishEnabled(bLast);
	ShowColourButtons(false, false);
}

void UPG2PanelFighterCreatorNavigation::ShowColourButtons(bool bCanChange, bool bChoosing)
{
	ChangeColourButton->SetActive(bCanChange && !bChoosing);
	AcceptButton->SetActive(bChoosing);
	NextButton->SetActive(!bLastStep && !bChoosing);
	FinishButton->SetActive(bLastStep && !bChoosing);
}
