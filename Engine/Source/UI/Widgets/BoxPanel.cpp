#include "UI/Widgets/BoxPanel.h"

#include "UI/Widgets/Axis.h"
#include "UI/Widgets/TextBlock.h"

FVector2D UBoxPanel::ComputeDesiredSize()
{
	return GetRowSize({GetOrientation()});
}

void UBoxPanel::ArrangeChildren(const FVector2D& Size)
{
	const FAxis Axis{GetOrientation()};
	TArray<FLengthShare> Shares;
	Shares.Reserve(Slots.Num());
	for (const UPanelSlot* Child : Slots)
	{
		const UBoxSlot* BoxSlot = static_cast<const UBoxSlot*>(Child);
		const bool bCollapsed = Child->Content->GetVisibility() == ESlateVisibility::Collapsed;
		const bool bFill = BoxSlot->Size.SizeRule == ESlateSizeRule::Fill && !bCollapsed;
		const FVector2D Fixed = bFill ? BoxSlot->Padding.GetDesiredSize() : BoxSlot->GetDesiredSize();
		const UTextBlock* Text = Axis.Orientation == Orient_Horizontal ? Cast<UTextBlock>(Child->Content) : nullptr;
		Shares.Add({Axis.Along(Fixed), bFill ? BoxSlot->Size.Value : 0.0f, Text && Text->CanShrink()});
	}
	ShareLength(Axis.Along(Size), Shares);

	for (int32 Index = 0; Index < Slots.Num(); ++Index)
	{
		const FLengthShare& Share = Shares[Index];
		static_cast<UBoxSlot*>(Slots[Index])
			->ArrangeContent({Axis.Make(Share.Start, 0.0f), Axis.Make(Share.Length, Axis.Across(Size))});
	}
}
