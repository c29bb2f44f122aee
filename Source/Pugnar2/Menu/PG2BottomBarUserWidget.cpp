#include "Menu/PG2BottomBarUserWidget.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2NewCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "EventScreens/PG2ControllerBoxingNightWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2BottomBarOfferSlot.h"
#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "SeasonThemes/PG2SeasonThemeBottomBarOverlayWidget.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerShopInventory.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/NamedSlot.h"
#include "UI/Widgets/SizeBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
constexpr FLinearColor DimmedColor(0.5f, 0.5f, 0.5f);
constexpr FLinearColor FadedColor(1.0f, 1.0f, 1.0f, 0.5f);
const FString NewShopLesson = TEXT("newshop_tutorial");

void SetText(UPG2TextBlock* Block, const TCHAR* Table, const TCHAR* Key)
{
	if (Block)
		Block->SetString(GetText(Table, Key));
}

void Show(UWidget* Widget, bool bShown)
{
	if (Widget)
		Widget->SetVisibility(bShown ? ESlateVisibility::Visible : ESlateVisibility::Hidden);
}
}

/** Calls the macro with each button and the function that hears of it. */
#define FOR_EACH_BUTTON(Macro) \
	Macro(DailyTasksButtonRef, DailyTasksButtonReleased); \
	Macro(GymButtonRef, GymButtonReleased); \
	Macro(FightButtonRef, MainButtonReleased); \
	Macro(CustomizationButtonRef, CustomizationOrNewShopButtonReleased); \
	Macro(LotteryButtonRef, LotteryButtonReleased); \
	Macro(BackButtonRef, BackButtonReleased); \
	Macro(NextButtonRef, NextButtonReleased);

void UPG2BottomBarUserWidget::NativeConstruct()
{
	Super::NativeConstruct();
#define BIND(Button, Handler) OnRelease(Button, &UPG2BottomBarUserWidget::Handler)
	FOR_EACH_BUTTON(BIND)
#undef BIND
	const UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer();
	bNewCareerEnabled = Career && Career->GetNewCareerManager()->IsNewCareerEnabled();
	for (int32 Category = 0; Category < 4; ++Category)
	{
		if (const UPG2Image* Icon = GetParts(Category).Icons[0])
			DefaultIconColors[Category] = Icon->ColorAndOpacity;
	}
	SetTexts();
	SetSpacerPadding();
	SetNextButtonVisible(false);
	SetBackButtonVisible(false);
	UpdateMainButton();
	if (GetPG2GameInstance()->IsShopInventoryEnabled())
		PlayAnimation(IconCrossfadeAnimationRef, 0.0f, 0);
	DecorateForSeason();
}

void UPG2BottomBarUserWidget::DecorateForSeason()
{
	const UPG2ControllerSeasonThemes* Themes = GetPG2GameInstance()->GetControllerSeasonThemes();
	if (!Themes || !SeasonThemeOverlayNamedSlotRef || SeasonThemeOverlayNamedSlotRef->HasAnyChildren())
		return;
	if (UWidget* Overlay = Themes->CreateBottomBarOverlay())
	{
		SeasonThemeOverlayNamedSlotRef->SetContent(Overlay);
		Overlay->SetVisibility(ESlateVisibility::HitTestInvisible);
	}
}

void UPG2BottomBarUserWidget::NativeDestruct()
{
	HideNewShopTutorial();
	if (APG2HUD* HUD = GetHUD())
		HUD->RemoveOpenWidget(BackButtonRef);
	Super::NativeDestruct();
}

void UPG2BottomBarUserWidget::ReleaseSlateResources(bool bReleaseChildren)
{
#define UNBIND(Button, Handler) \
	if (Button) \
	Button->OnReleased.RemoveDynamic(this, &UPG2BottomBarUserWidget::Handler)
	FOR_EACH_BUTTON(UNBIND)
#undef UNBIND
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2BottomBarUserWidget::SetTexts()
{
	SetText(DailyTasksButtonTextRef, TEXT("DAILY TASKS"), TEXT("DT_PANEL_DT"));
	SetText(GymButtonTextRef, TEXT("TRAINING"), TEXT("TRAINING GYM"));
	SetText(LotteryButtonTextRef, TEXT("MAIN_MENU"), TEXT("LOTTERY"));
	SetText(BackButtonTextRef, TEXT("MAIN_MENU"), TEXT("MM BACK"));
	SetText(NextButtonTextRef, TEXT("POSTFIGHT"), TEXT("PFNEXT"));
	if (GetPG2GameInstance()->IsShopInventoryEnabled())
		SetText(CustomizationButtonTextRef, TEXT("SHOP_AND_INVENTORY"), TEXT("SHOP"));
	else
		SetText(CustomizationButtonTextRef, TEXT("MAIN_MENU"), TEXT("MM CUSTOMIZATION"));
}

void UPG2BottomBarUserWidget::SetSpacerPadding()
{
	const APG2HUD* HUD = GetHUD();
	if (!HUD)
		return;
	// On narrow screens the buttons move together.
	constexpr float ReferenceAspect = 1080.0f / 1920.0f;
	const FVector2D Screen = HUD->GetScreenSize();
	const float Padding = FMath::Clamp(-60.0f * (Screen.Y / Screen.X) / ReferenceAspect, -60.0f, -45.0f);
	const auto SetPadding = [](USizeBox* Spacer, float FMargin::*Side, float Value)
	{
		UHorizontalBoxSlot* Slot = Spacer ? Cast<UHorizontalBoxSlot>(Spacer->Slot) : nullptr;
		if (!Slot)
			return;
		FMargin Margin = Slot->Padding;
		Margin.*Side = Value;
		Slot->SetPadding(Margin);
	};
	SetPadding(SpacerLeft1Ref, &FMargin::Left, Padding);
	SetPadding(SpacerLeft2Ref, &FMargin::Left, Padding);
	SetPadding(SpacerRight1Ref, &FMargin::Right, Padding);
	SetPadding(SpacerRight2Ref, &FMargin::Right, Padding);
}

UPG2ControllerCareerCarouselMenu* UPG2BottomBarUserWidget::GetCarousel() const
{
	return GetPG2GameInstance()->GetControllerCareerCarouselMenu();
}

bool UPG2BottomBarUserWidget::IsCarouselOpen() const
{
	return GetCarousel() && GetCarousel()->IsCarouselOpen();
}

void UPG2BottomBarUserWidget::UpdateMainButton()
{
	const bool bLeadsHome =
		bNewCareerEnabled && GetCarousel() && (!IsCarouselOpen() || GetCarousel()->GetSelectedSlot() != 0);
	SetText(FightButtonTextRef, TEXT("MAIN_MENU"), bLeadsHome ? TEXT("Main_M_1_2") : TEXT("MM FIGHT"));
	if (!MainButtonIconRef)
		return;
	MainButtonIconRef->ShowAtlasItem(bLeadsHome ? TEXT("IT_Bottom_bar_home_icon") : TEXT("IT_Bottom_bar_fight_icon"));
	// The glove's picture is twice as wide as the house's, and empty at both sides.
	MainButtonIconRef->SetRenderScale(FVector2D(bLeadsHome ? 1.0f : 2.1f, 1.0f));
}

void UPG2BottomBarUserWidget::Tell(const UPG2Button* Button, const FPG2BottomBarEvent& Event) const
{
	if (!NewShopAndInventoryTutorialWidget || Button == CustomizationButtonRef)
		Event.Broadcast();
}

void UPG2BottomBarUserWidget::CustomizationOrNewShopButtonReleased()
{
	FinishNewShopTutorial();
	Tell(CustomizationButtonRef, OnBottomBarCustomizationOrNewShopButtonReleased);
}

void UPG2BottomBarUserWidget::StartNewShopTutorial()
{
	constexpr float DimFactor = 5.0f, FingerDelay = 0.5f;
	const UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	const int32 Step = Shop && Shop->IsStoreTutorialActive() ? Shop->GetStoreTutorialStep() : 0;
	if (NewShopAndInventoryTutorialWidget || (Step != ESITS_01_MenuInfo && Step != ESITS_OLD_01_MenuInfo))
		return;
	NewShopAndInventoryTutorialWidget =
		GetPG2GameInstance()->GetControllerWidgets()->CreateWidget<UPG2BoxingNightTutorial>(
			GetPG2GameInstance()->GetControllerBoxingNightWidgets()->BoxingNightTutorialClass, EWA_Popup);
	if (!NewShopAndInventoryTutorialWidget)
		return;
	const TCHAR* const Key = Step == ESITS_01_MenuInfo ? TEXT("ESITS_01_MenuInfo") : TEXT("ESITS_OLD_01_MenuInfo");
	NewShopAndInventoryTutorialWidget->SetMessage(FText::FromString(GetText(TEXT("SHOP_AND_INVENTORY"), Key)));
	NewShopAndInventoryTutorialWidget->SetMessageOffset(0.2f);
	NewShopAndInventoryTutorialWidget->ShowTutorial();
	NewShopAndInventoryTutorialWidget->SetFingerToButton(
		CustomizationButtonRef, ETutorialFingerDirection::DownRight, FingerDelay);
	FocusButtons({CustomizationButtonRef}, DimFactor);
	if (UPG2TopBarWidget* TopBar = GetHUD()->GetNavigation()->TopBar)
		TopBar->SetDimRequest(true, NewShopLesson);
}

void UPG2BottomBarUserWidget::FinishNewShopTutorial()
{
	if (!NewShopAndInventoryTutorialWidget)
		return;
	HideNewShopTutorial();
	UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	Shop->SetStoreTutorialStep(Shop->GetStoreTutorialStep() + 1);
}

void UPG2BottomBarUserWidget::HideNewShopTutorial()
{
	if (!NewShopAndInventoryTutorialWidget)
		return;
	NewShopAndInventoryTutorialWidget->HideTutorialHighlights();
	GetPG2GameInstance()->GetControllerWidgets()->ReleaseWidget(NewShopAndInventoryTutorialWidget);
	NewShopAndInventoryTutorialWidget = nullptr;
	UnfocusButtons();
	UPG2HUDNavigation* Navigation = GetHUD() ? GetHUD()->GetNavigation() : nullptr;
	if (Navigation && Navigation->TopBar)
		Navigation->TopBar->SetDimRequest(false, NewShopLesson);
}

void UPG2BottomBarUserWidget::BackButtonReleased()
{
	Tell(BackButtonRef, OnBottomBarBackButtonReleased);
	UpdateMainButton();
}

void UPG2BottomBarUserWidget::NextButtonReleased()
{
	Tell(NextButtonRef, OnBottomBarNextButtonReleased);
	UpdateMainButton();
}

void UPG2BottomBarUserWidget::SlideDown(float StartTime)
{
	if (!SlideDownAnimationRef || IsSlidDown())
		return;
	bIsSlidDown = true;
	StopAnimation(SlideUpAnimationRef);
	PlayAnimation(SlideDownAnimationRef, StartTime);
	if (APG2HUD* HUD = GetHUD())
		HUD->RemoveOpenWidget(BackButtonRef);
}

void UPG2BottomBarUserWidget::SlideUp()
{
	if (!SlideUpAnimationRef || !IsSlidDown())
		return;
	constexpr float StartTime = 0.2f;
	bIsSlidDown = false;
	StopAnimation(SlideDownAnimationRef);
	PlayAnimation(SlideUpAnimationRef, StartTime);
	if (APG2HUD* HUD = GetHUD())
		HUD->PushOpenWidget(BackButtonRef);
}

void UPG2BottomBarUserWidget::SetBackButtonVisible(bool InNewState)
{
	Show(BackButtonRef, InNewState);
	APG2HUD* HUD = GetHUD();
	if (HUD && InNewState)
		HUD->PushOpenWidget(BackButtonRef);
	else if (HUD)
		HUD->RemoveOpenWidget(BackButtonRef);
}

void UPG2BottomBarUserWidget::SetNextButtonVisible(bool InNewState)
{
	Show(NextButtonRef, InNewState);
}

bool UPG2BottomBarUserWidget::ShouldBeUp() const
{
	APG2HUD* HUD = GetHUD();
	const UPG2PlayerProfile* Profile = GetPG2GameInstance()->GetPlayerProfile();
	const int32 Step = Profile->GetServerValue(EPlayerStep::MapLesson);
	if (!HUD || !HUD->GetNavigation() || (Step > MapTutorial::NotStarted && Step < MapTutorial::Finished))
		return false;
	const UPG2ControllerDailyTasks* Tasks = GetPG2GameInstance()->GetControllerDailyTasks();
	if (HUD->GetPopupController()->IsAnyPopupShown() || (Tasks && Tasks->IsPanelOpen()))
		return false;
	return HUD->GetNavigation()->GetCurrentMenuName() == TEXT("careerMap");
}

void UPG2BottomBarUserWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (ShouldBeUp())
		SlideUp();
	else
		SlideDown(0.0f);
	if (!IsSlidDown())
		UpdateForCarousel();
}

void UPG2BottomBarUserWidget::UpdateForCarousel()
{
	const bool bOpen = IsCarouselOpen(), bInsideMode = bOpen && GetCarousel()->GetSelectedSlot() == 1;
	if (bOpen && BackButtonRef && BackButtonRef->IsVisible() != bInsideMode)
		SetBackButtonVisible(bInsideMode);
	FadeOfferSlot(EBBUWOS_LEFT, !bOpen || bInsideMode);
	FadeOfferSlot(EBBUWOS_RIGHT, !bOpen);
}

void UPG2BottomBarUserWidget::FadeOfferSlot(EBottomBarUserWidgetOfferSide Side, bool bFade)
{
	const bool bLeft = Side == EBBUWOS_LEFT;
	bool& bFaded = bLeft ? bLeftOfferSlotFaded : bRightOfferSlotFaded;
	if (bFaded == bFade)
		return;
	bFaded = bFade;
	UWidgetAnimation* Animation =
		bLeft ? ShowLeftOfferSlotWithAlphaAnimationRef : ShowRightOfferSlotWithAlphaAnimationRef;
	if (bFade)
		PlayAnimationForward(Animation, 5.0f);
	else
		PlayAnimationReverse(Animation);
	if (UNamedSlot* Place = bLeft ? LeftOfferNamedSlotRef : RightOfferNamedSlotRef)
		Place->SetVisibility(bFade ? ESlateVisibility::HitTestInvisible : ESlateVisibility::SelfHitTestInvisible);
}

UPG2BottomBarUserWidget::FButtonParts UPG2BottomBarUserWidget::GetParts(int32 Category) const
{
	switch (Category)
	{
	case EBBUWBC_DAILYTASKS:
		return {DailyTasksButtonRef, DailyTasksBackgroundImageRef, {DailyTasksButtonIconRef}};
	case EBBUWBC_GYM:
		return {GymButtonRef, GymBackgroundImageRef, {GymButtonIconRef}};
	case EBBUWBC_CUSTOMIZATION_OR_NEW_SHOP:
		return {CustomizationButtonRef, CustomizationBackgroundImageRef,
			{CustomizationOrNewShopButtonIcon1Ref, CustomizationOrNewShopButtonIcon2Ref}};
	case EBBUWBC_LOTTERY:
		return {LotteryButtonRef, LotteryBackgroundImageRef, {LotteryButtonIconRef}};
	default:
		return {};
	}
}

void UPG2BottomBarUserWidget::SetButtonDisabled(EBottomBarUserWidgetButtonCategory Category, bool bDisabled)
{
	const FButtonParts Parts = GetParts(Category);
	if (Parts.Button)
		Parts.Button->SetVisibility(bDisabled ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Visible);
	if (Parts.Background)
	{
		Parts.Background->SetColorAndOpacity(bDisabled ? DimmedColor : FLinearColor::White);
		Parts.Background->SetCustomMaterialScalarAtRuntime(TEXT("Amount"), bDisabled ? 1.0f : 0.0f);
	}
	for (UPG2Image* Icon : Parts.Icons)
	{
		if (Icon)
			Icon->SetColorAndOpacity(bDisabled ? FadedColor : DefaultIconColors[Category]);
	}
}

void UPG2BottomBarUserWidget::SetOfferSlot(
	bool bRight, const FString& FirstImageAtlasName, const FString& ButtonText, int32 ButtonTime)
{
	UPG2BottomBarOfferSlot*& Offer = bRight ? RightOfferSlot : LeftOfferSlot;
	UNamedSlot* Place = bRight ? RightOfferNamedSlotRef : LeftOfferNamedSlotRef;
	if (!Offer && Place)
	{
		Offer = CreateWidget<UPG2BottomBarOfferSlot>(
			GetPG2GameInstance(), GetPG2GameInstance()->GetControllerBottomBar()->BottomBarOfferSlotWidgetClass);
		Place->SetContent(Offer);
	}
	if (Offer)
		Offer->SetUp(FirstImageAtlasName, FString(), ButtonText, ButtonTime);
}

void UPG2BottomBarUserWidget::SetDoubleOffer()
{
	const UPG2ControllerDoubleOffer* Offers = GetPG2GameInstance()->GetControllerDoubleOffer();
	const TArray<FString> Boxers =
		Offers && Offers->IsDoubleOfferAvailable() ? Offers->GetTodayOffers() : TArray<FString>();
	if (Boxers.Num() != 2)
	{
		if (DoubleOfferSlot)
			DoubleOfferSlot->SetVisibility(ESlateVisibility::Collapsed);
		return;
	}
	if (!DoubleOfferSlot && LeftOfferNamedSlotRef)
	{
		DoubleOfferSlot = CreateWidget<UPG2BottomBarOfferSlotDoubleOffer>(GetPG2GameInstance(),
			GetPG2GameInstance()->GetControllerBottomBar()->BottomBarOfferSlotDoubleOfferWidgetClass);
		LeftOfferNamedSlotRef->SetContent(DoubleOfferSlot);
		DoubleOfferSlot->OnMainButtonReleased.AddWeakLambda(this,
			[this]
			{
				if (!IsLessonRunning())
					UPG2PopupDoubleOffer::OpenPopup(*GetPG2GameInstance(), TEXT("CareerMapButton"));
			});
		if (DoubleOfferSlot->ControlTimerWidgetRef)
			DoubleOfferSlot->ControlTimerWidgetRef->OnTimerFinished.AddUObject(
				this, &UPG2BottomBarUserWidget::SetDoubleOffer);
	}
	const auto GetPicture = [](const FString& Boxer) { return FString::Printf(TEXT("IT_%s_boxer"), *Boxer); };
	if (DoubleOfferSlot)
		DoubleOfferSlot->SetUp(GetPicture(Boxers[0]), GetPicture(Boxers[1]), FString(), -1);
}
