#include "OfferScreens/PG2BonusFrameRowWidget.h"

#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2BonusFrameRowWidget::SetContent(const FString& Content)
{
	FString Text = Content, Picture, Caption;
	Content.Split(TEXT("^"), &Text, &Picture);
	Picture.Split(TEXT("^"), &Picture, &Caption);
	WidgetHelpers::SetText(TextBlockRef, Text);
	WidgetHelpers::Show(CaptionTextBlockRef, !Caption.IsEmpty());
	WidgetHelpers::SetText(CaptionTextBlockRef, Caption);
	WidgetHelpers::Show(ImageRef, !Picture.IsEmpty());
	if (ImageRef && !Picture.IsEmpty())
		ImageRef->ShowAtlasItem(Picture);
}
