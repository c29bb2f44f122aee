#include "Customization/PG2PopupFighterCreatorNameProblem.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"

void UPG2PopupFighterCreatorNameProblem::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutPopupUpgraded(LayoutsArray);
	UTWHUDObject* Frame = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack);
	UPG2MenuPanel::MakeTileFace(Frame);
	UTWHUDTextBox::Create(this, TEXT("area_header"), GetText(TEXT("POPUPS"), TEXT("POP IMPORTANT")),
		Assets.FontHandle72, false, TBA_Centered, PaletteGold);
	TextBoxMessage = UTWHUDTextBox::Create(
		Frame, NAME_None, GetText(TEXT("POPUPS"), TEXT("YOURNAMESHOULD")), Assets.FontHandle52, true, TBA_Centered);
	TextBoxMessage->SetSize(Frame->GetSize() * FVector2D(0.8f, 0.4f));
	TextBoxMessage->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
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
