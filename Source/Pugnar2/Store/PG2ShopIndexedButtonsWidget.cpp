/*
 * Builds a row of equally wide buttons from a list of texts and marks one of them. A press comes
 * in through the button's delegate, moves the mark and is then broadcast, while SetSelectedIndex
 * moves the mark silently. A button's Index is also its place in Buttons.
 */
#include "Store/PG2ShopIndexedButtonsWidget.h"

#include "Game/PG2GameInstance.h"
#include "Store/PG2ShopIndexedButtonWidget.h"
#include "UI/Widgets/HorizontalBox.h"

void UPG2ShopIndexedButtonsWidget::SetButtons(const TArray<FString>& Texts)
{
	// Emptied even if there is no box, so that the methods that take an index find no buttons of
	// the former row.
	Buttons.Empty();
	if (!ButtonsBoxRef)
		return;
	ButtonsBoxRef->ClearChildren();
	for (int32 Index = 0; Index < Texts.Num(); ++Index)
	{
		UPG2ShopIndexedButtonWidget* Button = CreateWidget<UPG2ShopIndexedButtonWidget>(GetPG2GameInstance());
		Button->Initialize();
		Button->Index = Index;
		Button->SetText(Texts[Index]);
		Button->SetSelected(false);
		Button->OnPressed.BindUObject(this, &UPG2ShopIndexedButtonsWidget::OnButtonPressed);
		ButtonsBoxRef->AddChildToHorizontalBox(Button)->SetSize(ESlateSizeRule::Fill);
		Buttons.Add(Button);
	}
}

UPG2Button* UPG2ShopIndexedButtonsWidget::GetButton(int32 Index) const
{
	return Buttons.IsValidIndex(Index) ? Buttons[Index]->ButtonRef : nullptr;
}

void UPG2ShopIndexedButtonsWidget::SetButtonText(int32 Index, const FString& Text)
{
	if (Buttons.IsValidIndex(Index))
		Buttons[Index]->SetText(Text);
}

void UPG2ShopIndexedButtonsWidget::SetButtonNew(int32 Index, bool bNew)
{
	if (Buttons.IsValidIndex(Index))
		Buttons[Index]->SetNew(bNew);
}

void UPG2ShopIndexedButtonsWidget::SetSelectedIndex(int32 Index)
{
	// An index that no button has, such as INDEX_NONE, takes the mark from all of them.
	for (UPG2ShopIndexedButtonWidget* Button : Buttons)
		Button->SetSelected(Button->Index == Index);
}

void UPG2ShopIndexedButtonsWidget::OnButtonPressed(int32 Index)
{
	// Marked before the broadcast, so a listener that selects another index has the last word.
	SetSelectedIndex(Index);
	OnIndexSelected.Broadcast(Index);
}
