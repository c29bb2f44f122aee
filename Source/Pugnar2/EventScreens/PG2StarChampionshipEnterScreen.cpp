#include "EventScreens/PG2StarChampionshipEnterScreen.h"

#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipEnterScreen::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	SetText(HeaderTextBlock, GetText(Texts, TEXT("WELCOME_TO")));
	SetText(TitleTextBlock, GetText(Texts, TEXT("STAR_CHAMPIONSHIP")));
	SetText(DescriptionTextBlock1, GetText(Texts, TEXT("PICK_A_BOXER")));
	SetText(DescriptionTextBlock2, GetText(Texts, TEXT("KEEP_WINNING")));
	SetText(FootNoteTextBlock, GetText(Texts, TEXT("GOOD_LUCK")));
}
