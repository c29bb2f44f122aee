#include "HUD/TWTextEntry.h"

#include "HUD/TWTextField.h"
#include "UI/Widgets/EditableTextBox.h"

FTWTextEntry::~FTWTextEntry()
{
	if (IsShown())
		Field->RemoveFromViewport();
}

bool FTWTextEntry::IsShown() const
{
	return Field && Field->IsInViewport();
}

void FTWTextEntry::Show(UObject* Context, const FString& Placeholder)
{
	if (IsShown())
		return;
	constexpr int32 InFrontOfAll = 1000;
	Field.Reset(CreateWidget<UTWTextField>(Context));
	Field->MaxLength = MaxLength;
	Field->OnEntered.BindLambda([this](const FString& Text) { OnTextEntered.ExecuteIfBound(Text); });
	Field->Initialize();
	if (Field->TextRef)
		Field->TextRef->SetHintText(FText::FromString(Placeholder));
	Field->AddToViewport(InFrontOfAll);
}
