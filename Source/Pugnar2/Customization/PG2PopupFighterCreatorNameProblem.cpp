#include "Customization/PG2PopupFighterCreatorNameProblem.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"

void UPG2PopupFighterCreatorNameProblem::Init(UTWHUDObject* NewParent)
{
	const TCHAR* const Table = TEXT("POPUPS");
	Super::Init(NewParent);
	GetAssets().AppendLayoutPanelMinigamesResults(LayoutsArray);
	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_bg"));
	UTWHUDImage* Light = MakeImage(Frame, TEXT("area_popup_bg"));
	Light->SetImageIndex(GetAssets().GetImageId(TEXT("IT_background_splendor_small")), false, true);
	Light->SetColor(PaletteGold);
	Light->Alpha = 0.3f;
	TurnForever(*Light);
	MakeText(Frame, TEXT("area_text_HEADER_reward"), GetText(Table, TEXT("POP IMPORTANT")), GetAssets().FontHandle72,
		PaletteGold);
	TextBoxMessage = MakeText(
		Frame, TEXT("area_text_name_too_short"), GetText(Table, TEXT("YOURNAMESHOULD")), GetAssets().FontHandle52);
	MakeImage(Frame, TEXT("icon_keyboard_big"));
	MakeButton(Frame, TEXT("area_btn_thanks_1"), GetText(Table, TEXT("POP THANKS")), PaletteGreen, [this] { Close(); })
		->AlignToX(Frame, 0.5f, 0.5f);
}

void UPG2PopupFighterCreatorNameProblem::Close()
{
	Dismiss();
	OnClosed.Broadcast();
}
