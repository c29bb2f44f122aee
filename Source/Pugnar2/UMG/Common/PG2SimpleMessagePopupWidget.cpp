/*
 * Fills a message box from a list of elements and runs the action of the button that answers it.
 * Setup applies the elements and shows the buttons they allow. Clicks, and the back key when an
 * answer is required, go through RunAndClose, which runs the action and then calls Close. Close
 * dismisses the popup before it tells OnClosed.
 */
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"

#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
constexpr int32 SmallMessageSize = 32;

void SetUpButton(UPG2RhomboidButtonWidget* Button, const FSimpleMessagePopupElement& Element)
{
	if (!Button)
		return;
	Button->SetButtonText(Element.Text);
	Button->SetButtonColor(Element.Color);
}

using WidgetHelpers::Show;
}

void UPG2SimpleMessagePopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(ButtonLeftRef, &UPG2SimpleMessagePopupWidget::LeftButtonClicked);
	OnClick(ButtonCenterRef, &UPG2SimpleMessagePopupWidget::CenterButtonClicked);
	OnClick(ButtonRightRef, &UPG2SimpleMessagePopupWidget::RightButtonClicked);
}

void UPG2SimpleMessagePopupWidget::Setup(const TArray<FSimpleMessagePopupElement>& Elements)
{
	int32 Kinds = 0;
	for (const FSimpleMessagePopupElement& Element : Elements)
	{
		Kinds |= Element.Kind;
		ApplyElement(Element);
		// If several elements claim the back key, the last one gets it.
		if (Element.bBack)
			BackButton = Element.Kind;
	}
	const auto Has = [Kinds](int32 Wanted) { return (Kinds & Wanted) == Wanted; };
	// Left and right appear only together: 2 and 8 make 10, which holds both bits, while a left
	// button alone stays hidden.
	const bool bPair = Has(SMK_LeftButton | SMK_RightButton);
	Show(ButtonLeftRef, bPair);
	Show(ButtonRightRef, bPair);
	Show(ButtonCenterRef, Has(SMK_CenterButton));
	SetPopupActive(false);
}

void UPG2SimpleMessagePopupWidget::ApplyElement(const FSimpleMessagePopupElement& Element)
{
	switch (Element.Kind)
	{
	case SMK_Message:
	case SMK_MessageSize32:
		if (!MainMessageTextBlockRef)
			break;
		MainMessageTextBlockRef->SetString(Element.Text);
		if (Element.Kind == SMK_MessageSize32)
		{
			FSlateFontInfo Font = MainMessageTextBlockRef->GetFont();
			Font.Size = SmallMessageSize;
			MainMessageTextBlockRef->SetFont(Font);
		}
		break;
	case SMK_LeftButton:
		SetUpButton(ButtonLeftRef, Element);
		LeftAction = Element.Action;
		break;
	case SMK_CenterButton:
		SetUpButton(ButtonCenterRef, Element);
		CenterAction = Element.Action;
		break;
	case SMK_RightButton:
		SetUpButton(ButtonRightRef, Element);
		RightAction = Element.Action;
		break;
	case SMK_Title:
		if (TitleTextRef)
			TitleTextRef->SetString(Element.Text);
		break;
	case SMK_StoredString:
		StoredString = Element.Text;
		break;
	default:
		break;
	}
}

void UPG2SimpleMessagePopupWidget::OnCloseRequested()
{
	if (!bMustBeAnswered)
		return Close();
	// With no back button chosen, this falls to the centre action; if that is unbound, the popup
	// merely closes.
	RunAndClose(BackButton == SMK_LeftButton ? LeftAction : BackButton == SMK_RightButton ? RightAction : CenterAction);
}

void UPG2SimpleMessagePopupWidget::RunAndClose(const FSimpleDelegate& Action)
{
	Action.ExecuteIfBound();
	Close();
}

void UPG2SimpleMessagePopupWidget::Close()
{
	// While closing is disabled the popup stays, even though a button's action has already run.
	if (!bCloseEnabled)
		return;
	Dismiss();
	OnClosed.ExecuteIfBound();
}
