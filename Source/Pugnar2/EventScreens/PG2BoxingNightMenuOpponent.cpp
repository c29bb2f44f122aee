#include "EventScreens/PG2BoxingNightMenuOpponent.h"

#include "Controls/RewardLook.h"
#include "EventScreens/PG2ControllerBoxingNightWidgets.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2TournamentService.h"
#include "EventScreens/BoxingNightRegions.h"
#include "EventScreens/PG2BoxingNightMenu.h"
#include "EventScreens/PG2BoxingNightMenuOpponentElement.h"
#include "EventScreens/PG2BoxingNightTimer.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2BottomButtonsWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("CAREER"), Key);
}

void UPG2BoxingNightMenuOpponent::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (BottomButtonsRef)
	{
		BottomButtonsRef->OnButtonClicked.BindUObject(this, &UPG2BoxingNightMenuOpponent::OnBottomButton);
		BottomButtonsRef->SetElementText(BBEButton_Right, GetText(TEXT("FIGHT")));
		for (const EBottomButtonElement Element : {BBEButton_Left, BBEButton_Right, BBEText_Center})
			BottomButtonsRef->SetElementVisible(Element, true);
	}
	OnClick(ButtonLeaderboardRef, &UPG2BoxingNightMenuOpponent::ButtonLeaderboardClicked);
	if (TutorialLayerRef)
		OnClick(TutorialLayerRef->ButtonAllRef, &UPG2BoxingNightMenuOpponent::TutorialClicked);
}

void UPG2BoxingNightMenuOpponent::SetMenu(UPG2BoxingNightMenu* InMenu)
{
	Menu = InMenu;
	WidgetHelpers::Show(
		CanvasButtonLeaderboardRef, GetPG2GameInstance()->GetControllerBoxingNight()->AreLeaderboardsEnabled());
}

void UPG2BoxingNightMenuOpponent::Refresh()
{
	const UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	const FBoxingNightRegion& Region = FBoxingNightRegion::Get(*GetPG2GameInstance(), ContinentIndex);
	if (BottomButtonsRef)
		BottomButtonsRef->SetElementText(BBEText_Center,
			GetText(Region.IsWorld() ? TEXT("DEFEAT_ALL_OPPONENTS_INTERCONTINENTAL") : TEXT("DEFEAT_ALL_OPPONENTS"))
				.Replace(TEXT("<NAME>"), *Region.GetName()));
	if (ImageBeltRef)
		ImageBeltRef->ShowAtlasItem(
			FRewardLook::Find(FString::Printf(TEXT("BoxingNightBelt%d"), ContinentIndex + 1)).Icon);
	if (ImageContinentRef)
		ImageContinentRef->ShowAtlasItem(Region.LargeImage);
	if (ImageContinentNameRef)
		ImageContinentNameRef->ShowAtlasItem(Region.Sign);
	SetText(TextBoxingNightRef, GetText(TEXT("BOXING NIGHT")));
	SetText(TextLeaderboardRef, GetText(TEXT("TRAINING"), TEXT("LEADERBOARDS")));
	if (BestTimeRef)
		BestTimeRef->SetTime(GetText(TEXT("BEST_TIME")), Nights.GetBestSeconds(ContinentIndex));
	if (CurrentTimeRef)
		CurrentTimeRef->SetTime(GetText(TEXT("CURRENT_TIME")),
			GetPG2GameInstance()->GetPlayerProfile()->GetBoxingNightProgress(ContinentIndex));
	CreateOpponentElements();
}

void UPG2BoxingNightMenuOpponent::CreateOpponentElements()
{
	const UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	const FCareerEventSettings* Night = Nights.GetNight(ContinentIndex);
	OpponentElements.Empty();
	if (!HorizontalBoxRef || !Night)
		return;
	const int32 Beaten = Nights.GetFightsWon(ContinentIndex);
	HorizontalBoxRef->ClearChildren();
	for (int32 Index = 0; Index < Night->Opponents.Num(); ++Index)
	{
		auto* Card = CreateWidget<UPG2BoxingNightMenuOpponentElement>(GetPG2GameInstance(),
			GetPG2GameInstance()->GetControllerBoxingNightWidgets()->BoxingNightMenuOpponentElementClass);
		if (!Card)
			return;
		Card->SetOpponent(Night->Opponents[Index], Index, Beaten);
		if (Card->AnimHoverActive && Card->ButtonAllRef)
			OnClick(Card->ButtonAllRef, &UPG2BoxingNightMenuOpponent::ButtonOpponentClicked);
		HorizontalBoxRef->AddChildToHorizontalBox(Card)->SetSize(ESlateSizeRule::Fill);
		OpponentElements.Add(Card);
	}
}

// --- Buttons

void UPG2BoxingNightMenuOpponent::OnBottomButton(EBottomButtonElement Element)
{
	if (!Menu || bTutorialActive)
		return;
	if (Element == BBEButton_Left)
		Menu->GoBack();
	else
		ButtonFightClicked();
}

void UPG2BoxingNightMenuOpponent::ButtonFightClicked()
{
	// Leads to another panel, and this widget goes with its own.
	GetPG2GameInstance()->GetControllerBoxingNight()->StartNight(ContinentIndex);
}

void UPG2BoxingNightMenuOpponent::ButtonOpponentClicked()
{
	if (bTutorialActive)
		AdvanceTutorial();
	ButtonFightClicked();
}

void UPG2BoxingNightMenuOpponent::RefreshLeaderboardButton() const
{
	constexpr float Dull = 0.45f;
	const bool bDull = !IPG2TournamentService::Get();
	for (UPG2Image* Image : {LeaderboardButtonBackgroundImageRef, LeaderboardButtonIconImageRef})
	{
		if (!Image)
			continue;
		Image->bGrey = bDull;
		Image->SetRenderOpacity(bDull ? Dull : 1.0f);
	}
}

void UPG2BoxingNightMenuOpponent::ButtonLeaderboardClicked()
{
	if (bTutorialActive)
		return;
	if (!IPG2TournamentService::Get())
		return ShowLeaderboardMaintenanceHint();
	UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("currentStage"), ContinentIndex + 1);
	Parameters.Integers.Add(TEXT("currentFight"), Nights.GetFightsWon(ContinentIndex) + 1);
	Nights.OnReport.Broadcast(TEXT("boxingNight_enterLeaderboard"), Parameters);
	Nights.ShowLeaderboard(ContinentIndex);
}

void UPG2BoxingNightMenuOpponent::ShowLeaderboardMaintenanceHint()
{
	if (!TutorialLayerRef)
		return;
	TutorialLayerRef->ShowOverScreen(
		*this, GetText(TEXT("ERRORMESSAGES"), TEXT("FUNCTIONALITY_TEMPORARILY_UNAVAILABLE")));
	if (TutorialLayerRef->ButtonAllRef)
		TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
}

// --- Tutorial

void UPG2BoxingNightMenuOpponent::TryShowTutorial()
{
	const UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	if (!TutorialLayerRef || !Nights.IsTutorialEnabled() || ContinentIndex != 0 || Nights.HasProfileEntry(0))
		return;
	const int32 State = Menu->GetTutorialState(), Beaten = Nights.GetFightsWon(0);
	if (State == BNMTS_MenuOpponent1 && Beaten == 0)
	{
		ShowTutorialStep(
			GetText(TEXT("BOXINGNIGHT_TUTORIAL_3")) + TEXT("  ") + GetText(TEXT("BOXINGNIGHT_TUTORIAL_4")), INDEX_NONE);
		if (TutorialLayerRef->ButtonAllRef)
			TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
	}
	else if (State == BNMTS_MenuOpponent2 && Beaten == 0)
		ShowTutorialStep(
			GetText(TEXT("BOXINGNIGHT_TUTORIAL_6")) + TEXT("\n") + GetText(TEXT("BOXINGNIGHT_TUTORIAL_7")), 0);
	else if (State == BNMTS_MenuOpponentWin && Beaten == 1)
		ShowTutorialStep(GetText(TEXT("BOXINGNIGHT_TUTORIAL_8")), 1);
}

void UPG2BoxingNightMenuOpponent::ShowTutorialStep(const FString& Message, int32 Card)
{
	TArray<UPG2UserWidget*> Bright;
	if (OpponentElements.IsValidIndex(Card))
		Bright.Add(OpponentElements[Card]);
	// The trainer stands beside the one who is to be tapped.
	constexpr float Aside = 0.42f;
	TutorialLayerRef->SetMessageOffset(0.0f, Bright.IsEmpty() ? 0.0f : Aside);
	TutorialLayerRef->ShowOverScreen(*this, Message, Bright);
	bTutorialActive = true;
	Menu->SetTopBarEnabled(false);
}

void UPG2BoxingNightMenuOpponent::TutorialClicked()
{
	if (bTutorialActive)
		AdvanceTutorial();
	else
		TutorialLayerRef->HideTutorialHighlights();
}

void UPG2BoxingNightMenuOpponent::AdvanceTutorial()
{
	bTutorialActive = false;
	TutorialLayerRef->HideTutorialHighlights();
	Menu->SetTopBarEnabled(true);
	Menu->SetTutorialState(FMath::Min<int32>(Menu->GetTutorialState() + 1, BNMTS_End));
	if (Menu->GetTutorialState() == BNMTS_MenuOpponent2)
		TryShowTutorial();
}

void UPG2BoxingNightMenuOpponent::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	RefreshLeaderboardButton();
	UpdateTutorialFinger();
}

void UPG2BoxingNightMenuOpponent::UpdateTutorialFinger()
{
	const int32 Card = Menu && bTutorialActive ? Menu->GetTutorialState() - BNMTS_MenuOpponent2 : INDEX_NONE;
	if (OpponentElements.IsValidIndex(Card) && !TutorialLayerRef->bFingerPlaced)
		TutorialLayerRef->PointAt(*OpponentElements[Card]);
}
