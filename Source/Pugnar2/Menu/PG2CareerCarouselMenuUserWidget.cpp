#include "Menu/PG2CareerCarouselMenuUserWidget.h"

#include "Career/FightMode.h"
#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareerMap.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2CareerCarouselMenuSlot.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "SeasonThemes/PG2SeasonThemeCarouselMenuSlotOverlayWidget.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/NamedSlot.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
using FCards = UPG2ControllerCareerCarouselMenu;
struct FCard
{
	ECareerCarouselMenuSlotType Type;
	TSubclassOf<UPG2UserWidget> FCards::*Content;
};
/** In the order in which they lie there. */
constexpr FCard GameModes[] = {
	{ECCMST_CAREER, &FCards::CarouselMenuSlotContentCareerWidgetClass},
	{ECCMST_CAREERNIGHT, &FCards::CarouselMenuSlotContentCareerNightWidgetClass},
	{ECCMST_TUTORIALS, &FCards::CarouselMenuSlotContentTutorialsWidgetClass},
	{ECCMST_ONLINEFIGHTS, &FCards::CarouselMenuSlotContentOnlineFightsWidgetClass},
	{ECCMST_BOXINGNIGHT, &FCards::CarouselMenuSlotContentBoxingNightWidgetClass},
	{ECCMST_TOURNAMENT, &FCards::CarouselMenuSlotContentTournamentWidgetClass},
	{ECCMST_LIVEOPS, &FCards::CarouselMenuSlotContentLiveOpsWidgetClass},
	{ECCMST_STARCHAMPIONSHIP, &FCards::CarouselMenuSlotContentStarChampionshipWidgetClass},
	{ECCMST_ROADTOGLORY, &FCards::CarouselMenuSlotContentRoadToGloryWidgetClass},
};
/** Seconds in which the player sees what he has tapped. */
constexpr float NavigationDelay = 0.25f;
}

UPG2ControllerCareerCarouselMenu* UPG2CareerCarouselMenuUserWidget::GetController() const
{
	return GetPG2GameInstance()->GetControllerCareerCarouselMenu();
}

void UPG2CareerCarouselMenuUserWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(PreviousSlotButtonRef, &UPG2CareerCarouselMenuUserWidget::PreviousSlotButtonClicked);
	OnClick(NextSlotButtonRef, &UPG2CareerCarouselMenuUserWidget::NextSlotButtonClicked);
}

void UPG2CareerCarouselMenuUserWidget::NativeConstruct()
{
	Super::NativeConstruct();
	CreateScrollBoxElements();
}

void UPG2CareerCarouselMenuUserWidget::CreateScrollBoxElements()
{
	if (!ScrollBoxRef)
		return;
	ScrollBoxRef->ClearChildren();
	Slots.Empty();
	const bool bLessons = GetController()->GetSelectedSlot() == 1;
	const int32 Count = bLessons ? UPG2NewCareer::GetTutorialOrder().Num() : static_cast<int32>(std::size(GameModes));
	AddSlot(ECCMST_EMPTY, 0);
	for (int32 Index = 0; Index < Count; ++Index)
		AddSlot(bLessons ? ECCMST_TUTORIAL : GameModes[Index].Type, Index + 1);
	AddSlot(ECCMST_EMPTY, Count + 1);
	if (TitleTextRef)
		TitleTextRef->SetString(GetText(TEXT("CAREER"), bLessons ? TEXT("TUTORIALS") : TEXT("GAME_MODES")));
	MiddleSlot = bLessons ? 0 : GetController()->GetScrollSlot();
	ScreenWidth = 0.0f;
	PointAtNewMode();
}

void UPG2CareerCarouselMenuUserWidget::RefreshCards()
{
	for (const UPG2CareerCarouselMenuSlot* Card : Slots)
	{
		if (IPG2CareerCarouselMenuSlotInterface* Content = Card->GetContent())
			Content->SetUpContent(Card->SlotId);
	}
}

void UPG2CareerCarouselMenuUserWidget::PointAtNewMode()
{
	const ECareerCarouselMenuSlotType Mode = GetController()->GetTaughtMode();
	TaughtSlot = Slots.IndexOfByPredicate([Mode](const UPG2CareerCarouselMenuSlot* Card)
		{ return Card->NavigationDestination == Mode && !Card->IsLocked(); });
	if (TaughtSlot != INDEX_NONE)
		Slots[TaughtSlot]->PlayTutorialFingerAnimation();
}

void UPG2CareerCarouselMenuUserWidget::UpdateArrows(float DeltaTime)
{
	constexpr float Speed = 4.0f, Growth = 0.3f;
	BeckonTime += DeltaTime;
	const int32 Shown = FindClosestSlotIndex(), Last = Slots.Num() - 1;
	const int32 Way = TaughtSlot == INDEX_NONE ? 0 : TaughtSlot - Shown;
	const float Scale = 1.0f + Growth * FMath::Abs(FMath::Sin(Speed * BeckonTime));
	const auto Update = [Scale](UPG2Button* Arrow, bool bLeadsOn, bool bBeckons)
	{
		if (!Arrow)
			return;
		Arrow->SetVisibility(bLeadsOn ? ESlateVisibility::Visible : ESlateVisibility::Hidden);
		Arrow->SetRenderScale(FVector2D(bBeckons ? Scale : 1.0f));
	};
	Update(PreviousSlotButtonRef, Shown > 0, Way < 0);
	Update(NextSlotButtonRef, Last > Shown, Way > 0);
}

void UPG2CareerCarouselMenuUserWidget::AddSlot(ECareerCarouselMenuSlotType Type, int32 Id)
{
	UPG2CareerCarouselMenuSlot* Card =
		CreateWidget<UPG2CareerCarouselMenuSlot>(GetPG2GameInstance(), GetController()->CarouselMenuSlotWidgetClass);
	if (!Card)
		return;
	Card->SlotId = Id;
	Card->NavigationDestination = Type;
	Card->ParentScrollBoxRef = ScrollBoxRef;
	Card->ParentRef = this;
	Card->Initialize();
	ScrollBoxRef->AddChild(Card);
	if (Type == ECCMST_EMPTY)
		return Card->SetVisibility(ESlateVisibility::Hidden);

	Slots.Add(Card);
	UUserWidget* Content = CreateWidget(GetPG2GameInstance(), GetContentClass(Type));
	if (!Content || !Card->ContentSlotRef)
		return;
	Content->Initialize();
	Card->ContentSlotRef->SetContent(Content);
	const UPG2ControllerSeasonThemes* Themes = GetPG2GameInstance()->GetControllerSeasonThemes();
	if (UWidget* Overlay = Themes ? Themes->CreateCarouselMenuSlotOverlay(Type) : nullptr)
		Card->SeasonThemeOverlayNamedSlotRef->SetContent(Overlay);
	if (IPG2CareerCarouselMenuSlotInterface* Interface = Cast<IPG2CareerCarouselMenuSlotInterface>(Content))
		Interface->SetUpContent(Id);
}

void UPG2CareerCarouselMenuUserWidget::KeepRoomForMiddle()
{
	const float Screen = FWidgetScreen::Get().GetGeometry().GetLocalSize().X;
	if (std::exchange(ScreenWidth, Screen) == Screen)
		return;
	FramesToWait = 2;
	// On wide screens one empty card isn't enough for its neighbour to reach the middle.
	for (const int32 End : {0, ScrollBoxRef->GetChildrenCount() - 1})
	{
		UWidget* Card = ScrollBoxRef->GetChildAt(End);
		const float Missing = 0.5f * Screen - 1.5f * Card->GetDesiredSize().X;
		if (UAlignedSlot* Place = Cast<UAlignedSlot>(Card->Slot))
			Place->SetPadding(FMargin(0.5f * FMath::Max(Missing, 0.0f), 0.0f));
	}
}

UClass* UPG2CareerCarouselMenuUserWidget::GetContentClass(ECareerCarouselMenuSlotType Type) const
{
	const FCard* Mode = FindRow(GameModes, &FCard::Type, Type);
	return GetController()->*(Mode ? Mode->Content : &FCards::CarouselMenuSlotContentSingleTutorialWidgetClass);
}

void UPG2CareerCarouselMenuUserWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	// The news take the title's place.
	const UPG2ControllerNewsBar* News = GetPG2GameInstance()->GetControllerNewsBar();
	if (TitleTextRef)
		TitleTextRef->SetVisibility(
			News && News->IsNewsBarShown() ? ESlateVisibility::Hidden : ESlateVisibility::HitTestInvisible);
	if (!ScrollBoxRef || Slots.IsEmpty())
		return;
	KeepRoomForMiddle();
	for (UPG2CareerCarouselMenuSlot* Card : Slots)
	{
		Card->Measure();
		Card->ScaleUpDownDependingOnPosition();
	}
	UpdateArrows(InDeltaTime);
	if (FramesToWait > 0 && --FramesToWait == 0)
		ScrollSlotIntoView(MiddleSlot, false);

	// The list comes to rest with a card in the middle. While its room changes, no card is where it will be.
	const bool bScrolling = ScrollBoxRef->GetIsScrolling();
	if (bWasScrolling && !bScrolling && FramesToWait == 0)
		ScrollClosestSlotIntoView();
	bWasScrolling = bScrolling;
}

void UPG2CareerCarouselMenuUserWidget::ScrollSlotIntoView(int32 Index, bool bAnimate)
{
	if (!Slots.IsValidIndex(Index))
		return;
	MiddleSlot = Index;
	ScrollBoxRef->ScrollWidgetIntoView(Slots[Index], bAnimate, EDescendantScrollDestination::Center);
	if (GetController()->GetSelectedSlot() == 0)
		GetController()->SetScrollSlot(Index);
}

int32 UPG2CareerCarouselMenuUserWidget::FindClosestSlotIndex() const
{
	int32 Closest = INDEX_NONE;
	for (int32 Index = 0; Index < Slots.Num(); ++Index)
	{
		if (Closest == INDEX_NONE
			|| FMath::Abs(Slots[Index]->DistanceFromMiddle()) < FMath::Abs(Slots[Closest]->DistanceFromMiddle()))
			Closest = Index;
	}
	return Closest;
}

int32 UPG2CareerCarouselMenuUserWidget::FindClosestSlotIndexInScrollDirection() const
{
	const int32 Closest = FindClosestSlotIndex();
	if (Closest == INDEX_NONE || ScrollBoxRef->ScrollOffsetDifference == 0.0f)
		return Closest;
	const float Distance = Slots[Closest]->DistanceFromMiddle();
	const bool bForward = ScrollBoxRef->ScrollOffsetDifference > 0.0f;
	// Past the middle already, in the direction of the movement.
	if (Distance != 0.0f && (Distance > 0.0f) == bForward && !Slots[Closest]->IsCloseToMiddle())
		return FMath::Clamp(Closest + (bForward ? 1 : -1), 0, Slots.Num() - 1);
	return Closest;
}

void UPG2CareerCarouselMenuUserWidget::ScrollClosestSlotIntoView()
{
	const int32 Index = FindClosestSlotIndexInScrollDirection();
	if (Index != INDEX_NONE && FMath::Abs(Slots[Index]->DistanceFromMiddle()) > 1.0f)
		ScrollSlotIntoView(Index);
}

void UPG2CareerCarouselMenuUserWidget::MoveBy(int32 Cards)
{
	ScrollSlotIntoView(FMath::Clamp(FindClosestSlotIndex() + Cards, 0, Slots.Num() - 1));
}

void UPG2CareerCarouselMenuUserWidget::OnSlotClicked(UPG2CareerCarouselMenuSlot* Clicked)
{
	const int32 Index = Slots.Find(Clicked);
	if (Index == INDEX_NONE)
		return;
	if (!Clicked->IsInSnappingRange())
		return ScrollSlotIntoView(Index);
	if (Clicked->IsLocked())
		return Clicked->GetContent()->OnClickedWhileLocked();
	ScrollBoxRef->SetUserDraggable(false);
	if (APG2HUD* HUD = GetHUD())
		HUD->GetWorldTimerManager().SetTimer(NavigationTimer,
			FTimerDelegate::CreateWeakLambda(
				this, [this, Type = Clicked->NavigationDestination, Id = Clicked->SlotId] { NavigateTo(Type, Id); }),
			NavigationDelay);
}

void UPG2CareerCarouselMenuUserWidget::ShowLevel(int32 Level)
{
	GetController()->SetSelectedSlot(Level);
	CreateScrollBoxElements();
	if (CareerMapRef)
		CareerMapRef->RefreshBottomBar();
}

void UPG2CareerCarouselMenuUserWidget::BackButtonClicked()
{
	if (GetController()->GetSelectedSlot() == 1)
		ShowLevel(0);
}

void UPG2CareerCarouselMenuUserWidget::NavigateTo(ECareerCarouselMenuSlotType Type, int32 SlotId)
{
	ScrollBoxRef->SetUserDraggable(true);
	UPG2NewCareer* Career = GetPG2GameInstance()->GetControllerCareer()->GetNewCareerManager();
	UPG2ControllerAnalytics& Analytics = *GetPG2GameInstance()->GetControllerAnalytics();
	if (Type == ECCMST_ONLINEFIGHTS && Type == GetController()->GetTaughtMode())
		GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(
			EPlayerStep::StageMenuLesson, MapTutorial::StageStepsDone);
	switch (Type)
	{
	case ECCMST_TUTORIALS:
		Analytics.LogEvent(TEXT("menu.enterTutorials"));
		ShowLevel(1);
		GetPG2GameInstance()->GetControllerOffers()->ShowTriggerOffer(EOfferTrigger::TileTutorials);
		return;
	case ECCMST_TUTORIAL:
		Analytics.LogEvent(TEXT("menu.enterTutorial") + FString::FromInt(SlotId));
		return Career->NavigateTo(UPG2NewCareer::GetTutorialOrder()[SlotId - 1]);
	case ECCMST_CAREER:
	case ECCMST_CAREERNIGHT:
		Analytics.LogEvent(TEXT("menu.enterCareer"));
		if (CareerMapRef)
			CareerMapRef->EnterCareer(Type == ECCMST_CAREERNIGHT);
		return;
	case ECCMST_STARCHAMPIONSHIP:
		Analytics.LogEvent(TEXT("menu.enterStarChampionship"));
		return GetHUD()->GetNavigation()->OpenPanel(TEXT("starChampionship"));
	case ECCMST_ROADTOGLORY:
		Analytics.LogEvent(TEXT("menu.enterRoadToGlory"));
		[[fallthrough]];
	default:
		if (const FFightMode* Mode = FFightMode::FindByCard(Type))
			Mode->Enter(*GetPG2GameInstance(), *Mode);
	}
}
