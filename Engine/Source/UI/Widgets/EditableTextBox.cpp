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

	const FString Written = Text.ToString();
	const float Caret = Font.GetWidth(Written.Left(GetCaret()));
	// Of a long text the player sees the place where he writes.
	const float Start = FMath::Min(Padding, Size.X - Padding - Caret);
	const float Top = (Size.Y - Font.GetLineHeight()) * 0.5f;
	const bool bFocused = FWidgetScreen::Get().GetFocus() == this;
	const bool bHint = Written.IsEmpty();
	const auto PaintText = [&]
	{
		if (bFocused && bMarked)
			Painter.DrawBrush(FSlateBrush(), {Start, Top}, {Font.GetWidth(Written), Font.GetLineHeight()},
				ForegroundColor.CopyWithNewOpacity(ForegroundColor.A * 0.3f));
		Painter.DrawLine(bHint ? HintText.ToString() : Written, Font, {Start, Top}, 0.0f,
			bHint ? ForegroundColor.CopyWithNewOpacity(ForegroundColor.A * 0.5f) : ForegroundColor);
	};
	Painter.Clip(PaintText, Padding);
	if (bFocused)
		Painter.DrawBrush(FSlateBrush(), {Start + Caret + 2.0f, Top}, {2.0f, Font.GetLineHeight()}, ForegroundColor);
}

void UEditableTextBox::OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event)
{
	if (Event.bOverWidget && !IsReadOnly)
		FWidgetScreen::Get().SetFocus(this);
}

int32 UEditableTextBox::GetCaret() const
{
	return FMath::Max(Text.ToString().Len() - Behind, 0);
}

bool UEditableTextBox::MoveCaret(int32 Place)
{
	const int32 Length = Text.ToString().Len();
	Behind = Length - FMath::Clamp(Place, 0, Length);
	bMarked = false;
	return true;
}

void UEditableTextBox::Replace(int32 Begin, int32 End, const FString& Typed)
{
	const FString Before = Text.ToString();
	if (bMarked)
	{
		Begin = 0;
		End = Before.Len();
	}
	Begin = FMath::Max(Begin, 0);
	End = FMath::Min(End, Before.Len());
	if (Begin >= End && Typed.IsEmpty())
		return;
	bMarked = false;
	Behind = Before.Len() - End;
	Text = FText::FromString(Before.Left(Begin) + Typed + Before.Mid(End));
	OnTextChanged.Broadcast(Text);
}

bool UEditableTextBox::OnTextTyped(const FString& Typed)
{
	// What somebody has copied often ends with a line break, which he wouldn't see here.
	Replace(GetCaret(), GetCaret(), Typed.Replace(TEXT("\r"), TEXT("")).Replace(TEXT("\n"), TEXT("")));
	return true;
}

bool UEditableTextBox::OnKeyPressed(const FName& Key)
{
	const int32 Caret = GetCaret();
	if (Key == TEXT("BackSpace"))
		Replace(Caret - 1, Caret, FString());
	else if (Key == TEXT("Delete"))
		Replace(Caret, Caret + 1, FString());
	else if (Key == TEXT("Left"))
		MoveCaret(Caret - 1);
	else if (Key == TEXT("Right"))
		MoveCaret(Caret + 1);
	else if (Key == TEXT("Home"))
		MoveCaret(0);
	else if (Key == TEXT("End"))
		MoveCaret(MAX_int32);
	else if (Key == TEXT("SelectAll"))
		bMarked = MoveCaret(MAX_int32) && !Text.IsEmpty();
	else if (Key == TEXT("Enter"))
		Leave(ETextCommit::OnEnter);
	else if (Key == TEXT("Android_Back"))
		Leave(ETextCommit::OnCleared);
	else
		return false;
	return true;
}

void UEditableTextBox::Leave(ETextCommit::Type Method)
{
	CommitMethod = Method;
	FWidgetScreen::Get().SetFocus(nullptr);
	CommitMethod = ETextCommit::OnUserMovedFocus;
}

void UEditableTextBox::OnFocusLost()
{
	bMarked = false;
	OnTextCommitted.Broadcast(Text, CommitMethod);
}
