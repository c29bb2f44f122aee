#include "EventScreens/PG2BoxingNightMenuList.h"

#include "Controls/RewardLook.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "EventScreens/BoxingNightRegions.h"
#include "EventScreens/PG2BoxingNightMenu.h"
#include "EventScreens/PG2BoxingNightMenuListElement.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/PG2BottomButtonsWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
constexpr int32 NightCount = 6;
}

UPG2BoxingNightMenuListElement* UPG2BoxingNightMenuList::GetCard(int32 Night) const
{
	UPG2BoxingNightMenuListElement* const Cards[NightCount] = {ContinentAmericaNorthRef, ContinentEuropeRef,
		ContinentAsiaRef, ContinentAustraliaRef, ContinentAmericaSouthRef, ContinentWorldRef};
	return Cards[Night];
}

void UPG2BoxingNightMenuList::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (BottomButtonsRef)
		BottomButtonsRef->OnButtonClicked.BindUObject(this, &UPG2BoxingNightMenuList::OnBottomButton);
	for (int32 Night = 0; Night < NightCount; ++Night)
	{
		if (GetCard(Night))
			GetCard(Night)->OnPlay.BindWeakLambda(this, [this, Night] { ButtonPlayClicked(Night); });
	}
}

void UPG2BoxingNightMenuList::SetUp(UPG2BoxingNightMenu* InMenu)
{
	Menu = InMenu;
	SetupContinents();
	if (BottomButtonsRef)
	{
		BottomButtonsRef->SetElementVisible(BBEButton_Left, true);
		BottomButtonsRef->SetElementVisible(BBEButton_Right, Menu->GetLastOpenContinent() != INDEX_NONE);
		BottomButtonsRef->SetElementVisible(BBEText_Center, false);
	}
	TryShowTutorial();
}

// --- The cards

void UPG2BoxingNightMenuList::SetupContinents()
{
	SetText(TextBoxingNightRef, GetText(TEXT("CAREER"), TEXT("BOXING_NIGHTS")));
	for (int32 Night = 0; Night < NightCount; ++Night)
	{
		if (!GetCard(Night))
			continue;
		SetupContinentElement(Night);
		ApplyContinentState(Night);
	}
}

void UPG2BoxingNightMenuList::SetupContinentElement(int32 Night) const
{
	const auto GetCareerText = [](const TCHAR* Key, const FString& Name = FString())
	{ return GetText(TEXT("CAREER"), Key).Replace(TEXT("<NAME>"), *Name); };
	const UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	const UPG2BoxingNightMenuListElement& Card = *GetCard(Night);
	const FBoxingNightRegion& Region = FBoxingNightRegion::Get(*GetPG2GameInstance(), Night);
	const bool bWorld = Region.IsWorld();

	SetText(Card.TextNameRef, Region.GetName());
	SetText(Card.TextAllStatsRef, GetCareerText(TEXT("ALL_STATS")));
	SetText(Card.TextPercentRef, FString::Printf(TEXT("+%d%% "), Nights.GetBeltStatsBonus(Night)));
	SetText(Card.TextBlockedRef,
		bWorld ? GetCareerText(TEXT("COMPLETE_ALL_CAREER_TO_UNLOCK"))
			   : GetCareerText(TEXT("COMPLETE_CAREER_TO_UNLOCK"), Menu->GetContinentName(FMath::Max(Night - 1, 0))));
	SetText(Card.TextBlockedPreviousRef, GetCareerText(TEXT("WIN_PREVIOUS_TO_JOIN")));
	SetText(Card.TextPlayRef,
		bWorld ? GetCareerText(TEXT("WIN_THE_INTERCONTINENTAL_BOXING_NIGHT"))
			   : GetCareerText(TEXT("WIN_BOXING_NIGHT_OF"), Region.GetName()));
	SetText(Card.TextWonRef, GetText(TEXT("LEADERBOARDS"), TEXT("WON")));
	SetText(Card.TextOwnedRef, GetCareerText(TEXT("OWNED")));
	if (Card.ImageBeltRef)
		Card.ImageBeltRef->ShowAtlasItem(FRewardLook::Find(FString::Printf(TEXT("BoxingNightBelt%d"), Night + 1)).Icon);
	if (Card.ImageContinentRef)
		Card.ImageContinentRef->ShowAtlasItem(Region.CardImage);
	if (Card.ButtonPlayRef)
		Card.ButtonPlayRef->SetButtonText(GetText(TEXT("TRAINING"), TEXT("PLAY")));
}

void UPG2BoxingNightMenuList::ApplyContinentState(int32 Night) const
{
	const TCHAR* const Bars[] = {TEXT("IT_Boxing_night_sign_background_lock"),
		TEXT("IT_Boxing_night_sign_background_lock"), TEXT("IT_Boxing_night_sign_background_neutral"),
		TEXT("IT_Boxing_night_sign_background_won")};
	constexpr FLinearColor Dark(0.16f, 0.18f, 0.24f);
	const UPG2BoxingNightMenuListElement& Card = *GetCard(Night);
	const EBoxingNightMenuContinentState State = Menu->GetContinentState(Night);
	const bool bBlocked = State < BNMCS_Play;
	if (Card.ImageBGbarRef)
		Card.ImageBGbarRef->ShowAtlasItem(Bars[State]);
	if (Card.ImageBeltRef)
		Card.ImageBeltRef->SetColorAndOpacity(bBlocked ? Dark : FLinearColor::White);
	Show(Card.CanvasBlockedRef, bBlocked);
	Show(Card.TextBlockedRef, State == BNMCS_Block);
	Show(Card.TextBlockedPreviousRef, State == BNMCS_BlockPrevious);
	Show(Card.CanvasPlayRef, State == BNMCS_Play);
	Show(Card.ButtonPlayRef, !bBlocked);
	Show(Card.CanvasWonRef, State == BNMCS_Win);
	Show(Card.TextOwnedRef, State == BNMCS_Win);
}

// --- Buttons

void UPG2BoxingNightMenuList::OnBottomButton(EBottomButtonElement Element)
{
	if (!Menu || bTutorialActive)
		return;
	if (Element == BBEButton_Left)
		Menu->GoBack();
	else
		ButtonPlayClicked(Menu->GetLastOpenContinent());
}

void UPG2BoxingNightMenuList::ButtonPlayClicked(int32 Night)
{
	if (!Menu || Night == INDEX_NONE)
		return;
	CompleteTutorialStep();
	Menu->ShowOpponents(Night);
}

// --- Tutorial

void UPG2BoxingNightMenuList::TryShowTutorial()
{
	const UPG2ControllerBoxingNight& Nights = *GetPG2GameInstance()->GetControllerBoxingNight();
	if (!TutorialLayerRef || !Nights.IsTutorialEnabled() || Nights.HasProfileEntry(0) || Nights.GetFightsWon(0) > 0
		|| Menu->GetTutorialState() > BNMTS_MenuListContinent)
		return;
	Menu->SetTutorialState(BNMTS_MenuListContinent);
	bTutorialActive = true;
	TutorialLayerRef->ShowOverScreen(*this,
		GetText(TEXT("CAREER"), TEXT("BOXINGNIGHT_TUTORIAL_1")) + TEXT("  ")
			+ GetText(TEXT("CAREER"), TEXT("BOXINGNIGHT_TUTORIAL_2")),
		{GetCard(0)});
	Menu->SetTopBarEnabled(false);
}

void UPG2BoxingNightMenuList::CompleteTutorialStep()
{
	if (!bTutorialActive)
		return;
	bTutorialActive = false;
	Menu->SetTutorialState(BNMTS_MenuOpponent1);
	TutorialLayerRef->HideTutorialHighlights();
	Menu->SetTopBarEnabled(true);
}

void UPG2BoxingNightMenuList::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	UpdateTutorialFinger();
}

void UPG2BoxingNightMenuList::UpdateTutorialFinger()
{
	if (bTutorialActive && !TutorialLayerRef->bFingerPlaced && GetCard(0) && GetCard(0)->ButtonPlayRef)
		TutorialLayerRef->PointAt(*GetCard(0)->ButtonPlayRef);
}
