#pragma once

#include "Controllers/PG2Controller.h"
#include "UI/Widgets/UserWidget.h"
#include "World/TimerManager.h"
#include "PG2ControllerWidgets.generated.h"

class UPG2MainMenuWidget;

/** The layers of the menu's widgets. */
enum EWidgetArea : int32
{
	/** Holds one widget at a time, as the next. */
	EWA_TopBar = 1,
	EWA_SeasonTheme,
	EWA_Popup,
	EWA_Notification,
	/** Every other number means this one, too. */
	EWA_MainMenu,
	EWA_TopPriorityPopup
};

/**
 * Owns the menu's root widget and puts every other widget of the menus on one of its layers. It also knows the classes
 * of the popups that several features open.
 */
UCLASS()
class UPG2ControllerWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerWidgets();

	// clang-format off
	UPROPERTY() TSubclassOf<UUserWidget> MainMenuUMGWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> TopBarWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> WinStreakWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> WinStreakInfoWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> SimpleMessagePopupWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> ItemWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupNotEnoughCurrencyWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupConditionWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupDiscordWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupMoveListWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupDeeplinkRewardWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupBlackFridaydWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupArenasIntroductionWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupMailingListWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupRvWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> PopupResetProfileWidgetClass;
	UPROPERTY() TSubclassOf<UUserWidget> FBEncourageLoginNotificationWidgetClass;
	// clang-format on

	/** Made when first asked for. Null without a player. */
	UPG2MainMenuWidget* GetMainMenuWidget();

	/** Null for a class that isn't of that type. */
	template <typename T>
	T* CreateWidget(UClass* Class, int32 Area)
	{
		return Class && Class->IsChildOf(T::StaticClass()) ? static_cast<T*>(CreateOnLayer(Class, Area)) : nullptr;
	}
	/** Shows the widget over the whole layer, and keeps it until it is released. */
	void RegisterWidget(UUserWidget* Widget, int32 Area);
	void ReleaseWidget(UUserWidget* Widget);

	/** Hides the menu's widgets behind a popup, the HUD's layer only if asked for. */
	void ShowPopupBlocker(bool bIncludeHudLayer);
	void HidePopupBlocker(bool bIncludeHudLayer);
	bool IsPopupBlockerShown() const { return bPopupBlockerShown; }
	void SetPopupDimVisible(bool bVisible);
	void ShowLoadingDimmer() { SetLoadingDimmerVisible(true); }
	void HideLoadingDimmer() { SetLoadingDimmerVisible(false); }

	/** At least that many, to be used by a list. They are shared. */
	TArray<UUserWidget*> GetItemWidgets(int32 Count);
	/** The lists have closed. */
	void ScheduleItemWidgetsRelease();

	bool IsRVPopupEnabled() const;

private:
	UPROPERTY()
	UPG2MainMenuWidget* MainMenuWidget;
	UPROPERTY()
	TArray<UUserWidget*> ObjectReferencesArray;
	UPROPERTY()
	TArray<UUserWidget*> ShopItemWidgets;
	UPROPERTY()
	UUserWidget* WidgetInTopBarSlot;
	UPROPERTY()
	UUserWidget* WidgetInSeasonThemeSlot;

	bool bPopupBlockerShown = false;
	FTimerHandle ItemWidgetsReleaseTimer;

	UUserWidget* CreateOnLayer(UClass* Class, int32 Area);
	void SetBlocked(bool bBlocked, bool bIncludeHudLayer);
	void SetLoadingDimmerVisible(bool bVisible);
	void ReleaseItemWidgets();
};
