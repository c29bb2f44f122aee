#include "EventScreens/PG2StarChampionshipBoxerScreenWidget.h"

#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2BoxerMenu.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static void Stand(EMenuBoxerIdleAnim Pose)
{
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayIdle(Pose);
}

void UPG2StarChampionshipBoxerScreenWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(BoxerNameTextBox, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("CHAMPION")));
	OnClick(SelectBoxerButton, &UPG2StarChampionshipBoxerScreenWidget::OnSelectButtonReleased);
}

void UPG2StarChampionshipBoxerScreenWidget::SetBoxer(const FStarChampionshipBoxer& Boxer)
{
	ShownBoxer = Boxer;
	GetPG2GameInstance()->GetControllerProfileInfo()->ApplyBoxerToMenuBoxer({Boxer.Name, Boxer.ItemUID});
	ShowName();
}

void UPG2StarChampionshipBoxerScreenWidget::SetChampion(const FStarChampionshipBoxer& Boxer, bool bBeaten)
{
	bScreenSelected = true;
	SetBoxer(Boxer);
	Stand(bBeaten ? EMenuBoxerIdleAnim::MBIA_Beaten : EMenuBoxerIdleAnim::MBIA_IdleDefault);
}

void UPG2StarChampionshipBoxerScreenWidget::StandReady()
{
	Stand(EMenuBoxerIdleAnim::MBIA_IdleDefault);
}

void UPG2StarChampionshipBoxerScreenWidget::OnSelectButtonReleased()
{
	bScreenSelected = true;
	ShowName();
}

void UPG2StarChampionshipBoxerScreenWidget::ShowName()
{
	static const TCHAR* const WeightKeys[] = {nullptr, TEXT("LIGHTWEIGHT"), TEXT("MEDIUMWEIGHT"), TEXT("HEAVYWEIGHT")};
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	const TCHAR* const WeightKey = WeightKeys[static_cast<int32>(ShownBoxer.WeightClass)];
	Show(SelectBoxerButton, !bScreenSelected);
	if (SelectBoxerButton && !bScreenSelected)
		SelectBoxerButton->SetVisibility(ESlateVisibility::Visible);
	SetText(TapToSelectTextBox,
		bScreenSelected ? GetPG2GameInstance()->GetControllerStarChampionshipMaster()->GetBoxerTitle(ShownBoxer)
						: GetText(Texts, TEXT("TAP TO SELECT")));
	if (bScreenSelected && WeightKey)
		SetText(BoxerNameTextBox, GetText(Texts, WeightKey));
}

void UPG2StarChampionshipBoxerScreenWidget::NativeDestruct()
{
	if (const UPG2ControllerProfileInfo* ProfileInfo = GetPG2GameInstance()->GetControllerProfileInfo())
		ProfileInfo->RestoreMenuBoxer();
	StandReady();
	Super::NativeDestruct();
}
