/*
 * Walks a new customer through a fixed table of lessons on the shop and inventory pages. The
 * current step is kept by the shop controller, so the methods look their lesson up again each time
 * instead of remembering it. ShowLesson presents the step with its message and finger;
 * FinishLesson moves on only when the reported action is the one that the step waits for, and then
 * shows the next. FollowChoice ties this to the selected item, going forward when the choice suits
 * the lesson and back when it no longer does.
 */
#include "Store/PG2ShopAndInventoryBaseWidget.h"

#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopIndexedButtonsWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"

// What new customers learn: to buy something, and to put it on.

namespace
{
// One row leads from Step to Next once Action is done. With Section left at ESIS_NONE, the lesson
// holds on whatever page is open.
struct FLesson
{
	uint8 Step;
	EShopLessonAction Action;
	uint8 Next;
	/** Where it is learnt. */
	uint8 Section = ESIS_NONE;
};

// Two chains share this table. Both end in ESITS_Main_End, which has no row of its own, so the
// search then finds nothing and the lessons stop. FollowChoice also reads the table backwards by
// Next, so no two rows may lead to the same Buy or Wear step.
constexpr FLesson Lessons[] = {
	{ESITS_02_Gift, EShopLessonAction::Tap, ESITS_03_Occasion, ESIS_SHOP_EQUIPMENT},
	{ESITS_03_Occasion, EShopLessonAction::Choose, ESITS_04_Buy, ESIS_SHOP_EQUIPMENT},
	{ESITS_04_Buy, EShopLessonAction::Buy, ESITS_05_GoInventory, ESIS_SHOP_EQUIPMENT},
	{ESITS_05_GoInventory, EShopLessonAction::GoToInventory, ESITS_06_Try},
	{ESITS_06_Try, EShopLessonAction::Choose, ESITS_07_Equip, ESIS_INVENTORY_GEAR},
	{ESITS_07_Equip, EShopLessonAction::Wear, ESITS_08_Summary, ESIS_INVENTORY_GEAR},
	{ESITS_08_Summary, EShopLessonAction::Tap, ESITS_Main_End},
	{ESITS_OLD_02_BuyInfo, EShopLessonAction::Tap, ESITS_OLD_03_TimeInfo, ESIS_SHOP_EQUIPMENT},
	{ESITS_OLD_03_TimeInfo, EShopLessonAction::Tap, ESITS_OLD_04_GoInventory, ESIS_SHOP_EQUIPMENT},
	{ESITS_OLD_04_GoInventory, EShopLessonAction::GoToInventory, ESITS_OLD_05_Summary},
	{ESITS_OLD_05_Summary, EShopLessonAction::Tap, ESITS_Main_End},
};

const FLesson* FindLesson(const UPG2ControllerShopInventory& Shop)
{
	for (const FLesson& Lesson : Lessons)
	{
		if (Shop.IsStoreTutorialActive() && Lesson.Step == Shop.GetStoreTutorialStep())
			return &Lesson;
	}
	// Steps without a row, such as ESITS_Start or ESITS_Main_End, end here too.
	return nullptr;
}

/** Null where the player looks at other things. */
const FLesson* FindLessonOfPage(const UPG2ControllerShopInventory& Shop, int32 Section)
{
	const FLesson* Lesson = FindLesson(Shop);
	return Lesson && (Lesson->Section == ESIS_NONE || Lesson->Section == Section) ? Lesson : nullptr;
}
}

void UPG2ShopAndInventoryBaseWidget::BeginLessons(bool bLed)
{
	// Who was led to a certain thing learns another time, and so does who lacks the money for one.
	if (bLed && IsMoneySection())
		return TutorialLayerRef->HideTutorialHighlights();
	// With something selected already, the step stays as it is and nothing is shown.
	if (Selected != INDEX_NONE)
		return;
	UPG2ControllerShopInventory* Shop = GetShop();
	const int32 Step = Shop->IsStoreTutorialActive() ? Shop->GetStoreTutorialStep() : ESITS_Start;
	// The menu steps have no row in the table, so without this move ShowLesson would find no
	// lesson. Each goes to the first step of its own chain.
	if (Step == ESITS_01_MenuInfo)
		Shop->SetStoreTutorialStep(ESITS_02_Gift);
	else if (Step == ESITS_OLD_00_MenuPopup || Step == ESITS_OLD_01_MenuInfo)
		Shop->SetStoreTutorialStep(ESITS_OLD_02_BuyInfo);
	// The lessons have shelves of their own.
	Refresh();
	ShowLesson();
	FollowChoice();
}

UPG2Button* UPG2ShopAndInventoryBaseWidget::FindFirstItemCard() const
{
	// Only the first UID of the list counts. If there is none, or no card shows it, the result is
	// null and ShowLesson points no finger.
	const TArray<FString>& Items = GetShop()->GetConfig().TutorialItemsUIDs;
	UPG2ShopItemWidget* const* Card = Cards.FindByPredicate([&Items](const UPG2ShopItemWidget* Each)
		{ return Items.IsValidIndex(0) && Each->GetItem().ItemUID == Items[0]; });
	return Card ? (*Card)->ButtonRef : nullptr;
}

void UPG2ShopAndInventoryBaseWidget::ShowLesson()
{
	constexpr float LayoutSeconds = 0.3f, AboveButtons = 0.1f, AboveStatistics = 0.38f;
	TutorialLayerRef->HideTutorialHighlights();
	UpdateRefreshButton();
	const FLesson* Lesson = FindLesson(*GetShop());
	if (!Lesson)
		return;
	if (Lesson->Section != ESIS_NONE && Lesson->Section != Section)
		SetSection(Lesson->Section);
	// With nothing to put on, trying and equipping are both skipped. The repeated call can't come
	// back here, because the summary is a different step.
	if (Lesson->Step == ESITS_06_Try && !HasSomethingToPutOn())
	{
		GetShop()->SetStoreTutorialStep(ESITS_08_Summary);
		return ShowLesson();
	}
	// The enumerator's own name is the text key, for example ESITS_04_Buy, so renaming a step also
	// changes the text that is looked up.
	const UEnum* Steps = StaticEnum<EShopInventoryTutorialState>();
	TutorialLayerRef->SetMessage(
		FText::FromString(GetText(TEXT("SHOP_AND_INVENTORY"), *Steps->GetNameStringByValue(Lesson->Step))));
	// Who tries something on wants to see what it does, and what it costs.
	const bool bTriesOn = Lesson->Action == EShopLessonAction::Buy || Lesson->Action == EShopLessonAction::Wear;
	TutorialLayerRef->SetMessageOffset(bTriesOn || StatsRef->IsVisible() ? AboveStatistics : AboveButtons);
	TutorialLayerRef->ShowTutorial();
	TutorialLayerRef->ButtonAllRef->SetVisibility(
		Lesson->Action == EShopLessonAction::Tap ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	GetShop()->SendTutorialStepShown();

	// The action's value is the index, so this order has to be that of EShopLessonAction. A null
	// entry means that no finger is shown.
	UPG2Button* const Targets[] = {nullptr, FindFirstItemCard(), BuyButtonRef->ButtonRef,
		MainSectionsRef->GetButton(ESIMS_INVENTORY), EquipButtonRef->ButtonRef};
	if (UPG2Button* Target = Targets[static_cast<int32>(Lesson->Action)])
		TutorialLayerRef->SetFingerToButton(
			Target, bTriesOn ? ETutorialFingerDirection::DownRight : ETutorialFingerDirection::UpLeft, LayoutSeconds);
}

/** Not if he wears it already, because the shop let him, or has sold it again. */
bool UPG2ShopAndInventoryBaseWidget::HasSomethingToPutOn() const
{
	const TArray<FString>& Taught = GetShop()->GetConfig().TutorialItemsUIDs;
	bool bSomething = false;
	for (const FShopInventoryItem& Item : GetItems())
	{
		const bool bWorn = Item.Item && GetShop()->IsItemWorn(*Item.Item);
		// The taught item being worn settles the answer at once, whatever else lies in the
		// inventory. Otherwise a single unworn thing is enough.
		if (bWorn && Taught.IsValidIndex(0) && Item.ItemUID == Taught[0])
			return false;
		bSomething |= !bWorn;
	}
	return bSomething;
}

void UPG2ShopAndInventoryBaseWidget::GiveMoneyForFirstItem() const
{
	// He gets the configured reward or the price of the first item on the page, whichever is more,
	// in that item's currency. With a reward of 100 and a price of 250 he gets 250, so the gift
	// alone pays for it. With an empty page he gets nothing, and the lesson still goes on.
	const TArray<FShopInventoryItem> Items = GetShop()->GetShopItems(ESIS_SHOP_EQUIPMENT);
	if (!Items.IsEmpty())
		GetHUD()->GetPlayerProfileManager()->AddCurrency(
			FMath::Max(GetShop()->GetConfig().TutorialRewardAmount, Items[0].Price), Items[0].Currency, true,
			TEXT("ShopTutorial"));
}

void UPG2ShopAndInventoryBaseWidget::ContinueLessonOfPage()
{
	const FLesson* Lesson = FindLessonOfPage(*GetShop(), Section);
	if (!Lesson)
		return TutorialLayerRef->HideTutorialHighlights();
	// Being in the inventory is already what this lesson asks for, so it is finished instead of
	// shown.
	if (Lesson->Action == EShopLessonAction::GoToInventory && IsInventory())
		return FinishLesson(Lesson->Action);
	ShowLesson();
	FollowChoice();
}

void UPG2ShopAndInventoryBaseWidget::FinishLesson(EShopLessonAction Action)
{
	UPG2ControllerShopInventory* Shop = GetShop();
	const FLesson* Lesson = FindLessonOfPage(*Shop, Section);
	// An action that comes at the wrong step or on another page changes nothing, so callers may
	// report it without asking first.
	if (!Lesson || Lesson->Action != Action)
		return;
	if (Lesson->Step == ESITS_02_Gift)
		GiveMoneyForFirstItem();
	// The call is given no step, so it goes out while the controller still holds the finished one.
	Shop->SendTutorialStepDone();
	Shop->SetStoreTutorialStep(Lesson->Next);
	ShowLesson();
}

void UPG2ShopAndInventoryBaseWidget::FollowChoice()
{
	const FShopInventoryItem* Item = GetSelectedItem();
	const bool bInventory = Section == ESIS_INVENTORY_GEAR;
	// In the inventory a thing suits that isn't worn, in the shop one that he doesn't own. If the
	// lesson is already at Buy or Wear, FinishLesson ignores this and the step stays.
	if (Item && (bInventory ? !GetShop()->IsItemWorn(*Item->Item) : !Item->bOwned))
		return FinishLesson(EShopLessonAction::Choose);
	// Without a suitable choice, Buy and Wear fall back to the row that leads to them:
	// ESITS_04_Buy to ESITS_03_Occasion, ESITS_07_Equip to ESITS_06_Try. The found row is used
	// without a check, so such a step always needs one before it.
	const FLesson* Lesson = FindLessonOfPage(*GetShop(), Section);
	if (!Lesson || (Lesson->Action != EShopLessonAction::Buy && Lesson->Action != EShopLessonAction::Wear))
		return;
	// There is nothing that he could buy or put on, so he chooses again.
	GetShop()->SetStoreTutorialStep(FindRow(Lessons, &FLesson::Next, Lesson->Step)->Step);
	ShowLesson();
}

bool UPG2ShopAndInventoryBaseWidget::IsLearning() const
{
	return FindLessonOfPage(*GetShop(), Section) != nullptr;
}
