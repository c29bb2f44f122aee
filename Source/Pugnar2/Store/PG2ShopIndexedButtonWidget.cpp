/*
 * Reports its release to whoever bound OnPressed, along with the index that it was given, and
 * changes its look when told to. It never marks itself as selected; that is left to its owner.
 */
#include "Store/PG2ShopIndexedButtonWidget.h"

#include "UI/Widgets/Image.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2ShopIndexedButtonWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(ButtonRef, &UPG2ShopIndexedButtonWidget::ButtonReleased);
}

void UPG2ShopIndexedButtonWidget::SetText(const FString& Text)
{
	if (TextRef)
		TextRef->SetString(Text);
}

void UPG2ShopIndexedButtonWidget::SetSelected(bool bSelected)
{
	constexpr FLinearColor Chosen(0.72f, 0.063f, 0.11f), Other(0.094f, 0.137f, 0.231f, 0.94f);
	if (BackgroundImageRef)
		BackgroundImageRef->SetColorAndOpacity(bSelected ? Chosen : Other);
	// Made transparent instead of collapsed, so the line keeps its room in the layout.
	if (LineImageRef)
		LineImageRef->SetOpacity(bSelected ? 1.0f : 0.0f);
	if (TextRef)
		TextRef->SetOpacity(bSelected ? 1.0f : 0.7f);
}

void UPG2ShopIndexedButtonWidget::SetNew(bool bNew)
{
	if (NewImageRef)
		NewImageRef->SetVisibility(bNew ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
}
