#include "EventScreens/PG2StarChampionshipRewardTile.h"

#include "Controls/RewardLook.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipLeaderboardList.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipRewardTile::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(LeaderboarButton, &UPG2StarChampionshipRewardTile::OnLeaderboarButtonReleased);
}

void UPG2StarChampionshipRewardTile::RefreshTile()
{
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	const UPG2ControllerStarChampionship& Open = *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
	const FRewardLook Look =
		FRewardLook::Find(Open.GetNextRoundReward(), GetHUD() ? GetHUD()->GetDailyLotteryManager() : nullptr);
	SetText(TitleTextBlockRef, GetText(Texts, TEXT("ROUND_REWARD")));
	SetText(AmountTextBlockRef, Look.Amount);
	if (RewardImageRef)
		RewardImageRef->ShowAtlasItem(Look.Icon);
	const bool bLastRound = Open.GetCurrentDayIndex() >= UPG2ControllerStarChampionship::LastRound;
	SetText(DescriptionTextBlockRef,
		GetText(Texts, bLastRound ? TEXT("SHOW LEADERBOARDS") : TEXT("PLACE_IN"))
			.Replace(TEXT("<X>"), *FString::FromInt(Open.GetQualifyingPlaces())));
}

void UPG2StarChampionshipRewardTile::OnLeaderboarButtonReleased()
{
	UPG2StarChampionshipLeaderboardList::Open(*GetHUD());
}
