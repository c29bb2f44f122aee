/*
 * Gives the two answers their captions and shows or hides their pictograms once, when the widget
 * is initialized. WarnOfYes can later recolour both answers.
 */
#include "UMG/Common/PG2RhomboidYesNoButtonsWidget.h"

#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2RhomboidYesNoButtonsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const auto SetUp = [this](UPG2TextBlock* Caption, const TCHAR* Key, UPG2Image* Pictogram)
	{
		if (Caption)
			Caption->SetString(GetText(TEXT("PAUSE"), Key));
		if (Pictogram)
			Pictogram->SetVisibility(
				bShowPictograms ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
	};
	SetUp(LeftButtonTextRef, TEXT("YES"), LeftButtonPictogramImageRef);
	SetUp(RightButtonTextRef, TEXT("PAUSE NO"), RightButtonPictogramImageRef);
}

void UPG2RhomboidYesNoButtonsWidget::WarnOfYes()
{
	// Both faces or none, so that the colours never change on one answer alone.
	if (LeftButtonFaceRef && RightButtonFaceRef)
	{
		LeftButtonFaceRef->SetColorAndOpacity(PaletteRed);
		RightButtonFaceRef->SetColorAndOpacity(PaletteGreen);
	}
}
