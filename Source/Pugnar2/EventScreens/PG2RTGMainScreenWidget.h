#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2RTGMainScreenWidget.generated.h"

class UPG2ControllerRoadToGlory;
class UPG2NavBarWidget;
class UPG2RTGEnterScreenWidget;
class UPG2RTGFightScreenWidget;
class UPG2RTGHubScreenWidget;
class UWidgetSwitcher;
enum class EStoreResult;
struct FStorePurchase;

/** The road to glory: first the player takes a side, then he fights for it, and sees what that brings. */
UCLASS()
class UPG2RTGMainScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RTGHubScreenWidget* HubScreen;
	UPROPERTY() UPG2RTGEnterScreenWidget* EnterScreen;
	UPROPERTY() UPG2RTGFightScreenWidget* FightScreen;
	UPROPERTY() UPG2NavBarWidget* RoadToGloryNavBarRef;
	UPROPERTY() UWidgetSwitcher* ContentSwitcher;
	/** While the platform's store is busy. */
	UPROPERTY() UWidget* DimmImageRef;
	UPROPERTY() UWidget* ShopLoaderImageRef;
	// clang-format on

	/** Shows all anew, whichever screen is open. */
	UFUNCTION()
	void Refresh();
	UFUNCTION()
	void OnTeamChosen();
	UFUNCTION()
	void OnBackButtonRealeased();
	UFUNCTION()
	void OnChangeTeamButtonRealeased() { OpenScreen(EScreen::Choice); }
	UFUNCTION()
	void OnFightButtonRealeased() { OpenScreen(EScreen::Fights); }
	/** Back to the main hub. */
	UFUNCTION()
	void ClosePanel();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	/** In the order of the design. */
	enum class EScreen : int32
	{
		Choice,
		Hub,
		Fights
	};
	FTimerHandle CloseTimer;
	/** Which event it shows. */
	FString EventKey;

	UPG2ControllerRoadToGlory& GetRoad() const;
	EScreen GetFirstScreen() const;
	void OpenScreen(EScreen Screen);
	void ShowNavigation(EScreen Screen);
	void OnEventReady();
	void ShowPurchase(bool bRunning);
	void OnTokenPurchaseStarted() { ShowPurchase(true); }
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
};
