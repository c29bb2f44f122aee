/*
 * Sets the caption and the background colour of a button, and skips whichever part the design
 * lacks.
 */
#include "UMG/Common/PG2RhomboidButtonWidget.h"

#include "UI/Widgets/Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2RhomboidButtonWidget::SetButtonText(const FString& Text)
{
	if (TextRef)
		TextRef->SetString(Text);
}

void UPG2RhomboidButtonWidget::SetButtonColor(const FLinearColor& Color)
{
	if (BackgroundImageRef)
		BackgroundImageRef->SetColorAndOpacity(Color);
}
