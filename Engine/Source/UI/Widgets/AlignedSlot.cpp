#include "UI/Widgets/AlignedSlot.h"

#include "UI/Widgets/Widget.h"

void UAlignedSlot::SetPadding(FMargin InPadding)
{
	Padding = InPadding;
	SynchronizeProperties();
}

void UAlignedSlot::SetHorizontalAlignment(EHorizontalAlignment InHorizontalAlignment)
{
	HorizontalAlignment = InHorizontalAlignment;
	SynchronizeProperties();
}

void UAlignedSlot::SetVerticalAlignment(EVerticalAlignment InVerticalAlignment)
{
	VerticalAlignment = InVerticalAlignment;
	SynchronizeProperties();
}

FVector2D UAlignedSlot::GetDesiredSize() const
{
	if (Content->GetVisibility() == ESlateVisibility::Collapsed)
		return FVector2D();
	return Content->GetDesiredSize() + Padding.GetDesiredSize();
}

void UAlignedSlot::ArrangeContent(const FLayoutArea& Room, const FVector2D& Scale)
{
	if (Content->GetVisibility() == ESlateVisibility::Collapsed)
		return;
	const FLayoutArea Area =
		AlignInSlot(Room, Padding, HorizontalAlignment, VerticalAlignment, Content->GetDesiredSize() * Scale);
	Content->Arrange(Area.Position, Area.Size / Scale, Scale);
}
