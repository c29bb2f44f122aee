#include "HUD/TWTextField.h"

#include "UI/Widgets/Button.h"
#include "UI/Widgets/EditableTextBox.h"

bool UTWTextField::IsAcceptable(const FString& Text, int32 MaxLength)
{
	// They would mean something in the texts and files that names go into.
	static const FString Forbidden = TEXT(".*/'|][+=~`<>@#$%^&()");
	const auto IsForbidden = [](TCHAR Char)
	{
		int32 Index;
		const bool bPictogram = Char >= 0x2600 && Char < 0x2800;
		return bPictogram || Char >= 0x1F000 || Forbidden.FindChar(Char, Index);
	};
	return Text.Len() <= MaxLength && std::none_of(Text.begin(), Text.end(), IsForbidden);
}

void UTWTextField::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (TextRef)
		TextRef->OnTextChanged.AddDynamic(this, &UTWTextField::OnTextChanged);
	if (OkRef)
		OkRef->OnClicked.AddDynamic(this, &UTWTextField::OnOkClicked);
	if (CancelRef)
		CancelRef->OnClicked.AddDynamic(this, &UTWTextField::OnCancelClicked);
}

void UTWTextField::OnTextChanged(const FText& Text)
{
	if (IsAcceptable(Text.ToString(), MaxLength))
		Accepted = Text.ToString();
	else
		TextRef->SetText(FText::FromString(Accepted));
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
