#include "EventScreens/PG2StarChampionshipLeaderboardEntry.h"

#include "Controls/RewardLook.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2StarChampionshipLeaderboardList.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "PostFight/PG2PostFightSmallReward.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipLeaderboardEntry::SetEntry(const FPG2Standing& Standing)
{
	const FLinearColor Own(0.81f, 0.45f, 0.05f, 0.45f);
	PlayerId = Standing.AccountId;
	const bool bOwn = PlayerId == GetPG2GameInstance()->GetPlayerProfile()->GetAccountId();
	if (BackgroundRef)
		BackgroundRef->SetColorAndOpacity(bOwn ? Own : UPG2StarChampionshipListPopup::GetLineColor(Standing.Position));
	SetText(PositionTextBox, FString::FromInt(Standing.Position + 1));
	SetText(PlayerNameTextBox, Standing.Name);
	SetText(ScoreTextBox, FString::FromInt(FStarChampionshipScore::Decode(Standing.Score).Points));
	if (PlayerAvatar)
		PlayerAvatar->SetPlayer(PlayerId, Standing.Avatar);
	OnClick(ButtonRef, &UPG2StarChampionshipLeaderboardEntry::OnButtonReleased);
	if (RewardsHoriozntalBox)
		RewardsHoriozntalBox->ClearChildren();
	for (const FString& Reward :
		GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetTournamentRewards(Standing.Position + 1))
		AddReward(Reward);
}

void UPG2StarChampionshipLeaderboardEntry::AddReward(const FString& Reward)
{
	UPG2PostFightSmallReward* Picture = CreateWidget<UPG2PostFightSmallReward>(this);
	const FRewardLook Look = FRewardLook::Find(Reward);
	Picture->RewardImageRef->ShowAtlasItem(Look.Icon);
	Picture->RewardValueTextRef->SetString(Look.Amount);
	if (RewardsHoriozntalBox)
		RewardsHoriozntalBox->AddChildToHorizontalBox(Picture);
}

void UPG2StarChampionshipLeaderboardEntry::OnButtonReleased()
{
	UPG2StarChampionshipListPopup::OpenProfile(
		*GetHUD(), PlayerId, TEXT("StarChampionshipLeaderboard"), UPG2StarChampionshipLeaderboardList::ReportName);
}
