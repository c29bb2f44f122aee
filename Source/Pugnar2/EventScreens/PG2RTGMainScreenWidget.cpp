#include "EventScreens/PG2RTGMainScreenWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGBoxerWidget.h"
#include "EventScreens/PG2RTGEnterScreenWidget.h"
#include "EventScreens/PG2RTGFightScreenWidget.h"
#include "EventScreens/PG2RTGHubScreenWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/PG2ControllerStore.h"
#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2NavBarWidget.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

UPG2ControllerRoadToGlory& UPG2RTGMainScreenWidget::GetRoad() const
{
	return *GetPG2GameInstance()->GetControllerRoadToGlory();
}

void UPG2RTGMainScreenWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	GetRoad().OnRewardClaimed.AddUObject(this, &UPG2RTGMainScreenWidget::Refresh);
	GetRoad().OnEventReady.AddUObject(this, &UPG2RTGMainScreenWidget::OnEventReady);
	EventKey = GetRoad().MakeRTGKey();
	for (UPG2RTGBoxerWidget* Boxer :
		{EnterScreen->BoxerLeft, EnterScreen->BoxerRight, HubScreen->BoxerLeft, HubScreen->BoxerRight})
		Boxer->OnBoxerSelected.BindUObject(this, &UPG2RTGMainScreenWidget::OnTeamChosen);
	// Nobody takes a side when it is over.
	GetPG2GameInstance()->GetTimerManager().SetTimer(CloseTimer, this, &UPG2RTGMainScreenWidget::ClosePanel,
		static_cast<float>(FMath::Max<int64>(GetRoad().GetSecondsLeft(), 1)));

	const auto MakeEvent = [this](const TCHAR* Function)
	{
		TDynamicDelegate<void()> Event;
		Event.BindUFunction(this, Function);
		return Event;
	};
	RoadToGloryNavBarRef->BindButtonEvents({MakeEvent(TEXT("OnBackButtonRealeased")),
		MakeEvent(TEXT("OnChangeTeamButtonRealeased")), MakeEvent(TEXT("OnFightButtonRealeased"))});
	FightScreen->OnTokenPurchaseStarted.BindUObject(this, &UPG2RTGMainScreenWidget::OnTokenPurchaseStarted);
	GetPG2GameInstance()->GetControllerStore()->OnPurchaseResult.AddUObject(
		this, &UPG2RTGMainScreenWidget::OnPurchaseResult);
	// Discounts are counted from them.
	GetPG2GameInstance()->GetControllerStore()->OnPricesReceived.AddUObject(this, &UPG2RTGMainScreenWidget::Refresh);
	ShowPurchase(false);
	OpenScreen(GetFirstScreen());
}

void UPG2RTGMainScreenWidget::ShowPurchase(bool bRunning)
{
	if (DimmImageRef)
		DimmImageRef->SetVisibility(bRunning ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	WidgetHelpers::Show(ShopLoaderImageRef, bRunning);
}

void UPG2RTGMainScreenWidget::OnPurchaseResult(EStoreResult, const FStorePurchase&, bool)
{
	ShowPurchase(false);
	Refresh();
}

void UPG2RTGMainScreenWidget::NativeDestruct()
{
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
	{
		Store->OnPurchaseResult.RemoveAll(this);
		Store->OnPricesReceived.RemoveAll(this);
	}
	GetPG2GameInstance()->GetTimerManager().ClearTimer(CloseTimer);
	if (GetPG2GameInstance()->GetControllerRoadToGlory())
	{
		GetRoad().OnRewardClaimed.RemoveAll(this);
		GetRoad().OnEventReady.RemoveAll(this);
	}
	Super::NativeDestruct();
}

UPG2RTGMainScreenWidget::EScreen UPG2RTGMainScreenWidget::GetFirstScreen() const
{
	return GetRoad().IsAvailable() ? EScreen::Hub : EScreen::Choice;
}

void UPG2RTGMainScreenWidget::OpenScreen(EScreen Screen)
{
	ContentSwitcher->SetActiveWidgetIndex(static_cast<int32>(Screen));
	ShowNavigation(Screen);
	Refresh();
}

void UPG2RTGMainScreenWidget::ShowNavigation(EScreen Screen)
{
	const TCHAR* const Texts = TEXT("ROAD TO GLORY");
	TArray<FString> Buttons = {GetText(Texts, TEXT("BACK"))};
	if (Screen == EScreen::Hub)
	{
		// After a few fights there is no way back to the others.
		const bool bMayChange = GetRoad().GetCurrentFightDifficulty() < GetRoad().GetChangeTeamFight();
		Buttons.Add(bMayChange ? GetText(Texts, TEXT("CHANGE_SIDE")) : FString());
		Buttons.Add(GetText(Texts, TEXT("FIGHT")));
	}
	RoadToGloryNavBarRef->SetNavBarStrings(Buttons);
}

void UPG2RTGMainScreenWidget::Refresh()
{
	EnterScreen->Refresh();
	HubScreen->Refresh();
	FightScreen->RefreshButtons();
}

void UPG2RTGMainScreenWidget::OnTeamChosen()
{
	OpenScreen(EScreen::Hub);
}

void UPG2RTGMainScreenWidget::OnBackButtonRealeased()
{
	if (ContentSwitcher->GetActiveWidgetIndex() == static_cast<int32>(GetFirstScreen()))
		ClosePanel();
	else
		OpenScreen(GetFirstScreen());
}

void UPG2RTGMainScreenWidget::OnEventReady()
{
	if (GetRoad().MakeRTGKey() != EventKey)
		ClosePanel();
}

void UPG2RTGMainScreenWidget::ClosePanel()
{
	RoadToGloryNavBarRef->Unregister();
	GetHUD()->GetNavigation()->OpenPanel(TEXT("mainHub"));
}
