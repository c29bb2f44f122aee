#include "Store/PG2ControllerShopInventory.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/PG2ControllerShopAndInventoryWidgets.h"
#include "Store/PG2ShopAndInventoryBaseWidget.h"
#include "Store/PG2StoreEncouragementWidget.h"
#include "World/World.h"

// Lessons for new customers, reminders for others, and the widgets of the shop.

namespace
{
FString GetStepName(int32 Step)
{
	const UEnum* Steps = StaticEnum<EShopInventoryTutorialState>();
	return Step >= 0 && Step <= ESITS_End ? Steps->GetNameStringByValue(Step) : FString();
}
}

int32 UPG2ControllerShopInventory::GetStoreTutorialStep() const
{
	return GetProfile() ? GetProfile()->GetServerValue(EPlayerStep::ShopLesson) : 0;
}

void UPG2ControllerShopInventory::SetStoreTutorialStep(int32 Step, bool bSilent)
{
	if (!GetProfile())
		return;
	const int32 Previous = GetStoreTutorialStep();
	GetProfile()->SetServerValue(EPlayerStep::ShopLesson, Step);
	if (!bSilent)
		OnStoreTutorialStepChanged.Broadcast(Previous, Step);
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("StateName"), GetStepName(Step));
	Parameters.Texts.Add(TEXT("PreviousStateName"), GetStepName(Previous));
	OnReport.Broadcast(TEXT("store_tutorial_step_set"), Parameters);
}

bool UPG2ControllerShopInventory::IsStoreTutorialActive() const
{
	const int32 Step = GetStoreTutorialStep();
	return Config.TutorialEnabled && bFeatureEnabled && Step > ESITS_Start && Step < ESITS_Main_End;
}

bool UPG2ControllerShopInventory::IsWayToShopTaught() const
{
	const int32 Step = GetStoreTutorialStep();
	return IsStoreTutorialActive()
		&& (Step == ESITS_01_MenuInfo || Step == ESITS_OLD_00_MenuPopup || Step == ESITS_OLD_01_MenuInfo);
}

bool UPG2ControllerShopInventory::HasTutorialItems() const
{
	const int32 Step = GetStoreTutorialStep();
	return IsStoreTutorialActive() && Step >= ESITS_02_Gift && Step <= ESITS_04_Buy;
}

void UPG2ControllerShopInventory::StartTutorial()
{
	if (!Config.TutorialEnabled || !GetProfile() || GetStoreTutorialStep() != ESITS_Start)
		return;
	const bool bNewPlayer = GetProfile()->GetServerValue(EPlayerStep::StageMenuLesson) <= 1;
	SetStoreTutorialStep(bNewPlayer ? ESITS_00_WaitForLegendaryFight : ESITS_OLD_00_MenuPopup);
}

void UPG2ControllerShopInventory::SkipLegendaryFightWait()
{
	if (GetStoreTutorialStep() == ESITS_00_WaitForLegendaryFight)
		SetStoreTutorialStep(ESITS_OLD_00_MenuPopup);
}

void UPG2ControllerShopInventory::ApplyTutorialItems()
{
	if (Shelves.IsEmpty())
		return;
	const TArray<FString>& Items = Shelves[0].ItemUIDs;
	const TArray<FString>& Taught = Config.TutorialItemsUIDs;
	bool bApplied = !Items.IsEmpty();
	for (int32 Index = 0; bApplied && Index < FMath::Min(Items.Num(), Taught.Num()); ++Index)
		bApplied = Items[Index].Equals(Taught[Index]);
	if (bApplied)
		return;
	Shelves[0].ItemUIDs = Taught;
	Shelves[0].Promotions = Config.TutorialItemsPromotion;
	SaveProfileState();
}

void UPG2ControllerShopInventory::ReportTutorialStep(const TCHAR* Event)
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("StateName"), GetStepName(GetStoreTutorialStep()));
	OnReport.Broadcast(Event, Parameters);
}

// --- Reminders

void UPG2ControllerShopInventory::ArmReminder()
{
	ReminderShopFirst = Config.ReminderShop.Num() > 0 ? Config.ReminderShop[0] : -1;
	ReminderShopCounter = Config.ReminderShop.Num() > 1 ? Config.ReminderShop[1] : -1;
}

void UPG2ControllerShopInventory::CountReminderEvent(int32 Event, bool bBossBattle)
{
	if (!Config.ReminderShopEnabled)
		return;
	if (ReminderShopFirst == 0)
		ArmReminder();
	if (Event == 2 || Event == 3)
		ReminderShopFirst = Config.ReminderShop.Num() > 0 ? Config.ReminderShop[0] : -1;
	if (Event != 1 && Event != 4 && Event != 5)
		return;
	if (ReminderShopCounter > 0)
		--ReminderShopCounter;
	else if (bBossBattle && Config.ReminderShopBossBattleEnabled)
		ReminderShopFirst = 0;
	else
		--ReminderShopFirst;
}

UPG2StoreEncouragementWidget* UPG2ControllerShopInventory::ShowReminderIfDue(int32 Argument)
{
	const UPG2ControllerShopAndInventoryWidgets* Classes = GameInstance->GetControllerShopAndInventoryWidgets();
	if (!Config.ReminderShopEnabled || ReminderShopCounter != 0 || ReminderShopFirst != 0 || !Classes)
		return nullptr;
	if (!ShopEncouragementWidget)
		ShopEncouragementWidget = UPG2PopupWidget::Make<UPG2StoreEncouragementWidget>(
			GameInstance->GetMenuHUD(), Classes->StoreEncouragementWidgetClass);
	if (!ShopEncouragementWidget)
		return nullptr;
	if (!ShopEncouragementWidget->Setup(Argument))
		ReleaseEncouragementWidget();
	ArmReminder();
	return ShopEncouragementWidget;
}

void UPG2ControllerShopInventory::ReleaseEncouragementWidget()
{
	if (UPG2StoreEncouragementWidget* Widget = std::exchange(ShopEncouragementWidget, nullptr))
		Widget->Dismiss();
}

// --- The screen

UPG2ShopAndInventoryBaseWidget* UPG2ControllerShopInventory::ShowShopWidget()
{
	const UPG2ControllerShopAndInventoryWidgets* Classes = GameInstance->GetControllerShopAndInventoryWidgets();
	if (GameInstance->GetWorld())
		GameInstance->GetWorld()->GetTimerManager().ClearTimer(WidgetTimer);
	if (ShopAndInventoryBaseWidget)
		ShopAndInventoryBaseWidget->SetVisibility(ESlateVisibility::SelfHitTestInvisible);
	else if (Classes)
		ShopAndInventoryBaseWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2ShopAndInventoryBaseWidget>(
			Classes->ShopAndInventoryWidgetClass, EWA_MainMenu);
	return ShopAndInventoryBaseWidget;
}

void UPG2ControllerShopInventory::HideShopWidget()
{
	if (!ShopAndInventoryBaseWidget)
		return;
	ShopAndInventoryBaseWidget->SetVisibility(ESlateVisibility::Collapsed);
	GameInstance->GetControllerWidgets()->ReleaseWidget(ShopAndInventoryBaseWidget);
	ShopAndInventoryBaseWidget = nullptr;
}
