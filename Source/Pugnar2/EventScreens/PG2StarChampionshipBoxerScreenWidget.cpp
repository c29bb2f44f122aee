#include "EventScreens/PG2StarChampionshipBoxerScreenWidget.h"

#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2BoxerMenu.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static void Stand(EMenuBoxerIdleAnim Pose)
{
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayIdle(Pose);
}

void UPG2StarChampionshipBoxerScreenWidget::SetBoxer(const FStarChampionshipBoxer& Boxer, bool bBeaten)
{
	static const TCHAR* const WeightKeys[] = {nullptr, TEXT("LIGHTWEIGHT"), TEXT("MEDIUMWEIGHT"), TEXT("HEAVYWEIGHT")};
	const FString Title = GetPG2GameInstance()->GetControllerStarChampionshipMaster()->GetBoxerTitle(Boxer);
	const TCHAR* const WeightKey = WeightKeys[static_cast<int32>(Boxer.WeightClass)];
	SetText(BoxerNameTextBox, Title);
	SetText(WeightClassTextBox, WeightKey ? GetText(TEXT("STAR_CHAMPIONSHIP"), WeightKey) : FString());
	GetPG2GameInstance()->GetControllerProfileInfo()->ApplyBoxerToMenuBoxer({Title, Boxer.ItemUID});
	Stand(bBeaten ? EMenuBoxerIdleAnim::MBIA_Beaten : EMenuBoxerIdleAnim::MBIA_IdleDefault);
}

void UPG2StarChampionshipBoxerScreenWidget::NativeDestruct()
{
	if (const UPG2ControllerProfileInfo* ProfileInfo = GetPG2GameInstance()->GetControllerProfileInfo())
		ProfileInfo->RestoreMenuBoxer();
	Stand(EMenuBoxerIdleAnim::MBIA_IdleDefault);
	Super::NativeDestruct();
}
