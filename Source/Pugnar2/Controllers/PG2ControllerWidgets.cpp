#include "Controllers/PG2ControllerWidgets.h"

#include "Debug/PG2PanelDebugConsole.h"
#include "FightHUD/PG2PopupMoveListWidget.h"
#include "FirebaseKit.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2PopupDeeplinkRewardWidget.h"
#include "Menu/PG2TopBarWidget.h"
#include "OfferScreens/PG2PopupMailingListWidget.h"
#include "OfferScreens/PG2PopupRvWidget.h"
#include "Popups/PG2PopupArenasIntroductionWidget.h"
#include "Popups/PG2PopupBlackFridayWidget.h"
#include "Popups/PG2PopupConditionWidget.h"
#include "Popups/PG2PopupDiscordWidget.h"
#include "Popups/PG2PopupNotEnoughCurrencyWidget.h"
#include "Popups/PG2PopupResetProfileWidget.h"
#include "Popups/PG2PopupWinStreakInfoWidget.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Social/PG2FBLoginEncouragingNotificationWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UMG/Common/PG2MainMenuWidget.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "World/World.h"

namespace
{
constexpr int32 MainMenuZOrder = 0;
/** Seconds. Closing one list often opens the next. */
constexpr float ItemWidgetsReleaseDelay = 30.0f;
}

UPG2ControllerWidgets::UPG2ControllerWidgets()
{
	MainMenuUMGWidgetClass = UPG2MainMenuWidget::StaticClass();
	TopBarWidgetClass = UPG2TopBarWidget::StaticClass();
	PopupMoveListWidgetClass = UPG2PopupMoveListWidget::StaticClass();
	PopupDeeplinkRewardWidgetClass = UPG2PopupDeeplinkRewardWidget::StaticClass();
	PopupNotEnoughCurrencyWidgetClass = UPG2PopupNotEnoughCurrencyWidget::StaticClass();
	SimpleMessagePopupWidgetClass = UPG2SimpleMessagePopupWidget::StaticClass();
	PopupConditionWidgetClass = UPG2PopupConditionWidget::StaticClass();
	PopupDiscordWidgetClass = UPG2PopupDiscordWidget::StaticClass();
	PopupBlackFridaydWidgetClass = UPG2PopupBlackFridayWidget::StaticClass();
	PopupArenasIntroductionWidgetClass = UPG2PopupArenasIntroductionWidget::StaticClass();
	PopupMailingListWidgetClass = UPG2PopupMailingListWidget::StaticClass();
	FBEncourageLoginNotificationWidgetClass = UPG2FBLoginEncouragingNotificationWidget::StaticClass();
	PopupRvWidgetClass = UPG2PopupRvWidget::StaticClass();
	ItemWidgetClass = UPG2ShopItemWidget::StaticClass();
	PopupResetProfileWidgetClass = UPG2PopupResetProfileWidget::StaticClass();
	WinStreakInfoWidgetClass = UPG2PopupWinStreakInfoWidget::StaticClass();
}

UPG2MainMenuWidget* UPG2ControllerWidgets::GetMainMenuWidget()
{
	APlayerController* Player = GameInstance->GetFirstLocalPlayerController();
	if (!MainMenuWidget && Player)
		MainMenuWidget = Cast<UPG2MainMenuWidget>(::CreateWidget(GameInstance.Get(), MainMenuUMGWidgetClass.Get()));
	// A new level begins without widgets.
	if (MainMenuWidget && !MainMenuWidget->IsInViewport())
		MainMenuWidget->AddToViewport(MainMenuZOrder);
	return MainMenuWidget;
}

UUserWidget* UPG2ControllerWidgets::CreateOnLayer(UClass* Class, int32 Area)
{
	UUserWidget* Widget = ::CreateWidget(GameInstance.Get(), Class);
	RegisterWidget(Widget, Area);
	FFirebaseKitCore::Get().Log(TEXT("UMG Shown: ") + Class->GetName());
	UPG2PanelDebugConsole::AddLine(TEXT("UMG Shown: ") + Class->GetName());
	return Widget;
}

void UPG2ControllerWidgets::RegisterWidget(UUserWidget* Widget, int32 Area)
{
	UPG2MainMenuWidget* Menu = GetMainMenuWidget();
	if (!IsValid(Widget) || !Menu)
		return;
	UUserWidget** Occupant = Area == EWA_TopBar ? &WidgetInTopBarSlot
		: Area == EWA_SeasonTheme				? &WidgetInSeasonThemeSlot
												: nullptr;
	if (Occupant && *Occupant != Widget)
	{
		ReleaseWidget(*Occupant);
		*Occupant = Widget;
	}
	UCanvasPanel* Layer = Menu->GetLayer(Area);
	if (!Layer || ObjectReferencesArray.Contains(Widget))
		return;

	UCanvasPanelSlot* Slot = Layer->AddChildToCanvas(Widget);
	Slot->SetAnchors({0.0f, 0.0f, 1.0f, 1.0f});
	Slot->SetOffsets(0.0f);
	ObjectReferencesArray.Add(Widget);
}

void UPG2ControllerWidgets::ReleaseWidget(UUserWidget* Widget)
{
	// Kept any longer, it would go on listening, and report what the next one reports.
	for (UUserWidget** Occupant : {&WidgetInTopBarSlot, &WidgetInSeasonThemeSlot})
	{
		if (*Occupant == Widget)
			*Occupant = nullptr;
	}
	if (ObjectReferencesArray.Remove(Widget) > 0)
		Widget->RemoveFromParent();
}

void UPG2ControllerWidgets::SetBlocked(bool bBlocked, bool bIncludeHudLayer)
{
	const ESlateVisibility Visibility = bBlocked ? ESlateVisibility::Hidden : ESlateVisibility::SelfHitTestInvisible;
	UWidget* const Layers[] = {MainMenuWidget->MainMenuCanvasPanelRef, MainMenuWidget->SeasonThemeCanvasPanelRef,
		bIncludeHudLayer ? MainMenuWidget->HudCanvasPanelRef : nullptr};
	for (UWidget* Layer : Layers)
	{
		if (Layer)
			Layer->SetVisibility(Visibility);
	}
	bPopupBlockerShown = bBlocked;
}

void UPG2ControllerWidgets::ShowPopupBlocker(bool bIncludeHudLayer)
{
	if (MainMenuWidget)
		SetBlocked(true, bIncludeHudLayer);
}

void UPG2ControllerWidgets::HidePopupBlocker(bool bIncludeHudLayer)
{
	if (MainMenuWidget && IsPopupBlockerShown())
		SetBlocked(false, bIncludeHudLayer);
}

static void Show(UWidget* Widget, bool bVisible)
{
	if (Widget)
		Widget->SetVisibility(bVisible ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
}

void UPG2ControllerWidgets::SetPopupDimVisible(bool bVisible)
{
	if (MainMenuWidget)
		Show(MainMenuWidget->PopupDimRef, bVisible);
}

void UPG2ControllerWidgets::SetLoadingDimmerVisible(bool bVisible)
{
	if (MainMenuWidget)
		Show(MainMenuWidget->LoadingFullScreenDimmerCanvasPanelRef, bVisible);
}

TArray<UUserWidget*> UPG2ControllerWidgets::GetItemWidgets(int32 Count)
{
	if (GameInstance->GetWorld())
		GameInstance->GetWorld()->GetTimerManager().ClearTimer(ItemWidgetsReleaseTimer);
	while (ItemWidgetClass && ShopItemWidgets.Num() < Count)
		ShopItemWidgets.Add(::CreateWidget(GameInstance.Get(), ItemWidgetClass.Get()));
	return ShopItemWidgets;
}

void UPG2ControllerWidgets::ScheduleItemWidgetsRelease()
{
	if (GameInstance->GetWorld())
		GameInstance->GetWorld()->GetTimerManager().SetTimer(
			ItemWidgetsReleaseTimer, this, &UPG2ControllerWidgets::ReleaseItemWidgets, ItemWidgetsReleaseDelay);
}

void UPG2ControllerWidgets::ReleaseItemWidgets()
{
	const auto IsInUse = [](const UUserWidget* Widget) { return Widget->GetParent() && Widget->IsVisible(); };
	if (ShopItemWidgets.ContainsByPredicate(IsInUse))
		return;
	for (UUserWidget* Widget : ShopItemWidgets)
		Widget->RemoveFromParent();
	ShopItemWidgets.Empty();
}

bool UPG2ControllerWidgets::IsRVPopupEnabled() const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	return Settings && Settings->GetBool(TEXT("Enabled"), TEXT("RVpopup"));
}
