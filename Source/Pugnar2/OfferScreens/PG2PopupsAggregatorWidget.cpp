#include "OfferScreens/PG2PopupsAggregatorWidget.h"

#include "Game/PG2GameInstance.h"
#include "UI/Widgets/NamedSlot.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2DotsContainerWidget.h"
#include "UMG/Common/WidgetHelpers.h"

UPG2PopupsAggregatorWidget* UPG2PopupsAggregatorWidget::Open(APG2HUD& HUD, const TArray<UClass*>& Pages)
{
	auto* Popup = Pages.IsEmpty() ? nullptr : Make<UPG2PopupsAggregatorWidget>(&HUD);
	if (!Popup)
		return nullptr;
	for (UClass* Page : Pages)
		Popup->AddPopup(Page);
	Popup->Present();
	return Popup;
}

void UPG2PopupsAggregatorWidget::NativeOnInitialized()
{
	using F = UPG2PopupsAggregatorWidget;
	Super::NativeOnInitialized();
	OnRelease(PreviousOfferButtonRef, &F::PreviousOfferButtonReleased);
	OnRelease(NextOfferButtonRef, &F::NextOfferButtonReleased);
	OnRelease(CloseButtonRef, &F::ClosePopup);
}

void UPG2PopupsAggregatorWidget::AddPopup(UClass* Class)
{
	if (!Class || !Class->IsChildOf(UPG2UserWidget::StaticClass()))
		return;
	PopupClasses.Add(Class);
	if (PG2DotsContainerRef)
		PG2DotsContainerRef->SetDotCount(PopupClasses.Num());
	ShowPage(CurrentIndex);
}

void UPG2PopupsAggregatorWidget::ShowPage(int32 Index)
{
	CurrentIndex = FMath::Clamp(Index, 0, PopupClasses.Num() - 1);
	if (CurrentPopup)
		CurrentPopup->RemoveFromParent();
	CurrentPopup = Cast<UPG2UserWidget>(::CreateWidget(GetPG2GameInstance(), PopupClasses[CurrentIndex]));
	PopupWidgetRef->SetContent(CurrentPopup);
	if (PG2DotsContainerRef)
		PG2DotsContainerRef->SelectDot(CurrentIndex);
	PreviousOfferButtonRef->SetVisibility(CurrentIndex > 0 ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	NextOfferButtonRef->SetVisibility(
		CurrentIndex < PopupClasses.Num() - 1 ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
}

void UPG2PopupsAggregatorWidget::ClosePopup()
{
	Dismiss();
}
