/*
 * Keeps the list of slots and the links between panel, slot and child, which have to agree on both
 * sides. Adding and removing call a hook for derived panels and then invalidate the layout.
 * Removal by child and clearing both go through RemoveChildAt. Construction and release walk over
 * a copy of the children, as these may change the panel meanwhile.
 */
#include "UI/Widgets/PanelWidget.h"

#include "Object/NewObject.h"
#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/Axis.h"

UClass* UPanelWidget::GetSlotClass() const
{
	return UAlignedSlot::StaticClass();
}

UPanelSlot* UPanelWidget::AddChild(UWidget* Content)
{
	// A panel for one child refuses even the child that it already holds, as this is checked
	// before the child leaves its parent.
	if (!Content || Content == this || (!CanHaveMultipleChildren() && HasAnyChildren()))
		return nullptr;
	// Has to come before the new links are set, because removal clears the child's Slot and
	// Container.
	Content->RemoveFromParent();

	UPanelSlot* Added = NewObject<UPanelSlot>(this, GetSlotClass());
	Added->Parent = this;
	Added->Content = Content;
	Content->Slot = Added;
	Content->Container = this;
	Slots.Add(Added);
	// The links are complete by now, so a derived panel can change the slot here, before the
	// layout is invalidated.
	OnSlotAdded(Added);
	InvalidateLayoutAndVolatility();
	// In a panel that isn't constructed yet, the child waits for RebuildWidget.
	if (IsConstructed())
		Content->TakeWidget();
	return Added;
}

bool UPanelWidget::RemoveChild(UWidget* Content)
{
	// An unknown child gives INDEX_NONE, for which RemoveChildAt finds no content and returns
	// false.
	return RemoveChildAt(GetChildIndex(Content));
}

bool UPanelWidget::RemoveChildAt(int32 Index)
{
	UWidget* Content = GetChildAt(Index);
	if (!Content)
		return false;
	// Content was read before this, since RemoveSlot clears it in the slot.
	RemoveSlot(Slots[Index]);
	Content->Slot = nullptr;
	Content->Container = nullptr;
	Content->ReleaseWidget();
	return true;
}

// Clears the slot's side of the links; RemoveChildAt clears the child's side after it.
void UPanelWidget::RemoveSlot(UPanelSlot* Removed)
{
	Slots.Remove(Removed);
	OnSlotRemoved(Removed);
	Removed->Parent = nullptr;
	Removed->Content = nullptr;
	InvalidateLayoutAndVolatility();
}

void UPanelWidget::ClearChildren()
{
	while (HasAnyChildren())
		RemoveChildAt(Slots.Num() - 1);
}

UWidget* UPanelWidget::GetChildAt(int32 Index) const
{
	return Slots.IsValidIndex(Index) ? Slots[Index]->Content : nullptr;
}

int32 UPanelWidget::GetChildIndex(const UWidget* Content) const
{
	return Slots.IndexOfByPredicate([Content](const UPanelSlot* Slot) { return Slot->Content == Content; });
}

TArray<UWidget*> UPanelWidget::GetAllChildren() const
{
	TArray<UWidget*> Children;
	for (const UPanelSlot* Slot : Slots)
		Children.Add(Slot->Content);
	return Children;
}

// Adds up the lengths and takes the largest breadth: 100 by 20 and 50 by 40 in a horizontal row
// need 150 by 40. The cast needs slots derived from UAlignedSlot.
FVector2D UPanelWidget::GetRowSize(const FAxis& Axis) const
{
	float Along = 0.0f;
	float Across = 0.0f;
	for (const UPanelSlot* Child : Slots)
	{
		const FVector2D Wanted = static_cast<const UAlignedSlot*>(Child)->GetDesiredSize();
		Along += Axis.Along(Wanted);
		Across = FMath::Max(Across, Axis.Across(Wanted));
	}
	return Axis.Make(Along, Across);
}

void UPanelWidget::RebuildWidget()
{
	// A child may change the panel when it is constructed.
	for (UWidget* Child : GetAllChildren())
	{
		// A child that an earlier one took out is still in the copied list and is passed over
		// here.
		if (Child->Slot && Child->Slot->Parent == this)
			Child->TakeWidget();
	}
}

void UPanelWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	if (!bReleaseChildren)
		return;
	for (UWidget* Child : GetAllChildren())
		Child->ReleaseWidget();
}
