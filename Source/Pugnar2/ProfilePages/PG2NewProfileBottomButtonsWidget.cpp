#include "ProfilePages/PG2NewProfileBottomButtonsWidget.h"

#include "Store/PG2ShopIndexedButtonsWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileBottomButtonsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(LeftButtonTextRef, GetText(TEXT("MAIN_MENU"), TEXT("MM BACK")));
	OnClick(LeftButtonRef, &UPG2NewProfileBottomButtonsWidget::LeftButtonClicked);
	if (!IndexedButtonsWidgetRef)
		return;
	IndexedButtonsWidgetRef->Initialize();
	IndexedButtonsWidgetRef->OnIndexSelected.AddUniqueDynamic(
		this, &UPG2NewProfileBottomButtonsWidget::IndexedButtonClicked);
}

void UPG2NewProfileBottomButtonsWidget::SetSections(bool bOwnProfile)
{
	static const TCHAR* const Titles[] = {TEXT("PLAYER_INFO"), TEXT("ACHIEVEMENTS"), TEXT("TROPHIES")};
	ButtonToSection = {ENPS_NEWPROFILE_INFO, ENPS_NEWPROFILE_ACHIEVEMENTS, ENPS_NEWPROFILE_TROPHIES};
	if (!bOwnProfile)
		ButtonToSection.Remove(ENPS_NEWPROFILE_ACHIEVEMENTS);
	TArray<FString> Texts;
	for (const ENewProfileSection Section : ButtonToSection)
		Texts.Add(GetText(TEXT("PROFILE"), Titles[Section]));
	if (IndexedButtonsWidgetRef)
		IndexedButtonsWidgetRef->SetButtons(Texts);
}

void UPG2NewProfileBottomButtonsWidget::SetSection(ENewProfileSection Section)
{
	if (IndexedButtonsWidgetRef)
		IndexedButtonsWidgetRef->SetSelectedIndex(ButtonToSection.Find(Section));
}
