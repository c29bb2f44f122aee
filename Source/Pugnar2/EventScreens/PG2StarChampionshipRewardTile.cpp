#include "EventScreens/PG2StarChampionshipRewardTile.h"

#include "Controls/RewardLook.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipLeaderboardList.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/PG2Utils.h"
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
	SetText(TitleTextBlockRef, GetText(Texts, TEXT("ROUND_REWARD")));
	// A round may bring several; the first is the one to fight for.
	const TArray<FString> Rewards = PG2Utils::SplitString(Open.GetNextRoundReward(), TEXT("|"), true, true);
	if (!Rewards.IsEmpty())
	{
		const FRewardLook Look = FRewardLook::Find(ChooseReward(*GetPG2GameInstance(), Rewards[0]));
		SetText(AmountTextBlockRef, Look.Amount);
		if (RewardImageRef)
			RewardImageRef->ShowAtlasItem(Look.Icon);
	}
	const bool bLastRound = Open.GetCurrentDayIndex() >= UPG2ControllerStarChampionship::LastRound;
	SetText(DescriptionTextBlockRef,
		GetText(Texts, bLastRound ? TEXT("SHOW LEADERBOARDS") : TEXT("PLACE_IN"))
			.Replace(TEXT("<X>"), *FString::FromInt(Open.GetQualifyingPlaces())));
}

void UPG2StarChampionshipRewardTile::OnLeaderboarButtonReleased()
{
	UPG2StarChampionshipLeaderboardList::Open(*GetHUD());
}
