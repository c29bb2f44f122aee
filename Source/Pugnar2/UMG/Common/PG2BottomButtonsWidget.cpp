#include "UMG/Common/PG2BottomButtonsWidget.h"

#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2BottomButtonsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(ButtonLeftRef, &UPG2BottomButtonsWidget::ButtonLeftClicked);
	OnClick(ButtonRightRef, &UPG2BottomButtonsWidget::ButtonRightClicked);
	for (const EBottomButtonElement Element : {BBEButton_Left, BBEButton_Right, BBEText_Center})
		SetElementVisible(Element, false);
	SetElementText(BBEButton_Left, GetText(TEXT("FIGHTER_CREATOR"), TEXT("FCBACK")));
	SetElementText(BBEButton_Right, GetText(TEXT("FIGHTER_CREATOR"), TEXT("NEXT")));
}

void UPG2BottomButtonsWidget::NativeDestruct()
{
	if (APG2HUD* HUD = GetHUD())
		HUD->RemoveOpenWidget(ButtonLeftRef);
	Super::NativeDestruct();
}

void UPG2BottomButtonsWidget::SetElementText(EBottomButtonElement Element, const FString& Text)
{
	UPG2TextBlock* const Blocks[] = {TextLeftRef, TextRightRef, TextCenterRef};
	if (UPG2TextBlock* Block = Blocks[Element])
		Block->SetString(Text);
}

void UPG2BottomButtonsWidget::SetElementVisible(EBottomButtonElement Element, bool bVisible)
{
	UWidget* const Panels[] = {CanvasLeftRef, CanvasRightRef, CanvasCenterRef};
	if (UWidget* Panel = Panels[Element])
		Panel->SetVisibility(bVisible ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Hidden);
}
