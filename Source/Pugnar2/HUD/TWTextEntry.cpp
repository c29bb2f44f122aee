#include "HUD/TWTextEntry.h"

#include "HUD/TWTextField.h"
#include "UI/Widgets/EditableTextBox.h"

FTWTextEntry::~FTWTextEntry()
{
	Close();
}

void FTWTextEntry::Close()
{
	if (IsShown())
		Field->RemoveFromViewport();
}

bool FTWTextEntry::IsShown() const
{
	return Field && Field->IsInViewport();
}

int32 FTWTextEntry::GetCaret() const
{
	return IsShown() && Field->TextRef ? Field->TextRef->GetCaret() : 0;
}

void FTWTextEntry::Show(UObject* Context, const FString& Placeholder)
{
	if (!IsShown())
		Open(Context, Placeholder, FString());
}

void FTWTextEntry::Listen(UObject* Context, const FString& Text)
{
	Close();
	Open(Context, FString(), Text);
	Field->SetVisibility(ESlateVisibility::HitTestInvisible);
	Field->SetRenderOpacity(0.0f);
	Field->bKeepsFocus = true;
}

void FTWTextEntry::Open(UObject* Context, const FString& Placeholder, const FString& Text)
{
	constexpr int32 InFrontOfAll = 1000;
	Field.Reset(CreateWidget<UTWTextField>(Context));
	Field->OnEntered.BindLambda([this](const FString& Text) { OnTextEntered.ExecuteIfBound(Text); });
	Field->OnTyped.BindLambda([this](const FString& Typed) { OnTextTyped.ExecuteIfBound(Typed); });
	Field->Initialize();
	if (Field->TextRef)
		Field->TextRef->SetHintText(FText::FromString(Placeholder));
	Field->AddToViewport(InFrontOfAll);
	Field->Begin(Text);
}
