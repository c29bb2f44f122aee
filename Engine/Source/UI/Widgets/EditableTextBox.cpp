#include "UI/Widgets/EditableTextBox.h"

#include "UI/Widgets/PointerEvent.h"
#include "UI/Widgets/WidgetPainter.h"
#include "UI/Widgets/WidgetScreen.h"

static constexpr float Padding = 10.0f;

FVector2D UEditableTextBox::ComputeDesiredSize()
{
	constexpr float UsualLength = 300.0f;
	return {UsualLength, Font.GetLineHeight() + Padding * 2.0f};
}

void UEditableTextBox::Paint(FWidgetPainter& Painter) const
{
	const FVector2D& Size = Painter.GetSize();
	Painter.DrawBrush(Background, FVector2D::ZeroVector, Size);

	// The end of a long text is what the player is writing.
	const FString Written = Text.ToString();
	const float Width = Font.GetWidth(Written);
	const float Start = FMath::Min(Padding, Size.X - Padding - Width);
	const float Top = (Size.Y - Font.GetLineHeight()) * 0.5f;
	const bool bHint = Written.IsEmpty();
	Painter.DrawLine(bHint ? HintText.ToString() : Written, Font, {Start, Top}, 0.0f,
		bHint ? ForegroundColor.CopyWithNewOpacity(ForegroundColor.A * 0.5f) : ForegroundColor);
	if (FWidgetScreen::Get().GetFocus() == this)
		Painter.DrawBrush(FSlateBrush(), {Start + Width + 2.0f, Top}, {2.0f, Font.GetLineHeight()}, ForegroundColor);
}

void UEditableTextBox::OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event)
{
	if (Event.bOverWidget && !IsReadOnly)
		FWidgetScreen::Get().SetFocus(this);
}

void UEditableTextBox::Change(const FString& NewText)
{
	Text = FText::FromString(NewText);
	OnTextChanged.Broadcast(Text);
}

bool UEditableTextBox::OnTextTyped(const FString& Typed)
{
	Change(Text.ToString() + Typed);
	return true;
}

bool UEditableTextBox::OnKeyPressed(const FName& Key)
{
	static const FName BackSpace(TEXT("BackSpace"));
	static const FName Enter(TEXT("Enter"));
	if (Key == BackSpace && !Text.IsEmpty())
		Change(Text.ToString().LeftChop(1));
	if (Key != Enter)
		return Key == BackSpace;
	CommitMethod = ETextCommit::OnEnter;
	FWidgetScreen::Get().SetFocus(nullptr);
	CommitMethod = ETextCommit::OnUserMovedFocus;
	return true;
}

void UEditableTextBox::OnFocusLost()
{
	OnTextCommitted.Broadcast(Text, CommitMethod);
}
