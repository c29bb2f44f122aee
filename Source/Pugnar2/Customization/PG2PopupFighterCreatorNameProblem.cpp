#include "Customization/PG2PopupFighterCreatorNameProblem.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"

void UPG2PopupFighterCreatorNameProblem::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	SetHeaderText(GetText(TEXT("POPUPS"), TEXT("POP IMPORTANT")));
	TextBoxMessage = UTWHUDTextBox::Create(Content, NAME_None, GetText(TEXT("POPUPS"), TEXT("YOURNAMESHOULD")),
		{.Font = Assets.FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	TextBoxMessage->SetSize(Content->GetSize() * FVector2D(0.8f, 0.3f));
	TextBoxMessage->AlignToParent({0.5f, 0.34f}, {0.5f, 0.5f});
	UTWHUDImage* Keyboard = UTWHUDImage::Create(Content, NAME_None, Assets.GetImageId(TEXT("IT_icon_keyboard_big")));
	// Between the text and the button
	Keyboard->SetSize(Keyboard->GetSize() * 0.6f);
	Keyboard->AlignToParent({0.5f, 0.58f}, {0.5f, 0.5f});
	UPG2ControlButtonRhomboid* Thanks =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_accept"), GetText(TEXT("POPUPS"), TEXT("POP THANKS")));
	Thanks->AlignToX(this, 0.5f, 0.5f);
	Thanks->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Close(); });
}

void UPG2PopupFighterCreatorNameProblem::Close()
{
	Dismiss();
	OnClosed.Broadcast();
}
