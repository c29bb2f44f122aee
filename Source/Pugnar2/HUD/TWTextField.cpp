#include "HUD/TWTextField.h"

#include "HUD/TWTextEntry.h"
#include "UI/Widgets/Button.h"
#include "UI/Widgets/WidgetScreen.h"

bool UTWTextField::IsAcceptable(const FString& Text)
{
	// They would mean something in the texts and files that names go into.
	static const FString Forbidden = TEXT(".*/'|][+=~`<>@#$%^&()");
	const auto IsForbidden = [](TCHAR Char)
	{
		int32 Index;
		return FChar::IsEmoji(Char) || Forbidden.FindChar(Char, Index);
	};
	return Text.Len() <= FTWTextEntry::MaxLength && std::none_of(Text.begin(), Text.end(), IsForbidden);
}

void UTWTextField::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (TextRef)
	{
		TextRef->OnTextChanged.AddDynamic(this, &UTWTextField::OnTextChanged);
		TextRef->OnTextCommitted.AddDynamic(this, &UTWTextField::OnTextCommitted);
	}
	if (OkRef)
		OkRef->OnClicked.AddDynamic(this, &UTWTextField::OnOkClicked);
	if (CancelRef)
		CancelRef->OnClicked.AddDynamic(this, &UTWTextField::OnCancelClicked);
}

void UTWTextField::Begin(const FString& Text)
{
	Accepted = Text;
	if (!TextRef)
		return;
	TextRef->SetText(FText::FromString(Text));
	FWidgetScreen::Get().SetFocus(TextRef);
}

void UTWTextField::OnTextChanged(const FText& Text)
{
	if (!IsAcceptable(Text.ToString()))
		return TextRef->SetText(FText::FromString(Accepted));
	Accepted = Text.ToString();
	OnTyped.ExecuteIfBound(Accepted);
}

void UTWTextField::OnTextCommitted(const FText& Text, ETextCommit::Type Method)
{
	if (Method == ETextCommit::OnEnter)
		OnOkClicked();
	// Whoever keeps the focus has his own way out.
	if (Method == ETextCommit::OnCleared && !bKeepsFocus)
		OnCancelClicked();
	if (bKeepsFocus && IsInViewport())
		FWidgetScreen::Get().SetFocus(TextRef);
}

void UTWTextField::OnOkClicked()
{
	RemoveFromViewport();
	OnEntered.ExecuteIfBound(Accepted);
}

void UTWTextField::OnCancelClicked()
{
	RemoveFromViewport();
}
