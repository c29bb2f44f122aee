#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlAvatars.h"
#include "Economy/PG2PanelDailyTasks.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/ServerTime.h"
#include "Social/PG2ControllerFriends.h"

// Who and what else waits on the map.

bool UPG2PanelCareerMap::ShowPlacedOffer(const FString& Place, EOfferTrigger Trigger)
{
	UPG2ControllerOffers* Controller = GetGameInstance()->GetControllerOffers();
	const FString Offer = FPG2PlayerParameters(*GetGameInstance(), TEXT("Seg_CareerMapOffers")).GetText(Place);
	return Controller && !Offer.IsEmpty() && Controller->ShowOfferIfAllowed(Offer, Trigger);
}

void UPG2PanelCareerMap::ShowNews()
{
	UPG2GameInstance& Game = *GetGameInstance();
	const int32 Stage = GetCareer()->GetCareerProgress();
	if (PG2Consent::ShouldShowIdfaDialog(Game, Stage))
		PG2Consent::ShowIdfaDialog(Game, Stage, false);
	ShowTournamentPrize();
	if (UPG2ControllerTournaments* Tournaments = Game.GetControllerTournaments(); Tournaments && IsFreeForNews())
		Tournaments->ShowNews();
	if (IsFreeForNews())
		Game.GetControllerArenasIntroduction()->Show(EArenasIntroduction::AfterPurchase, TEXT("CareerMap"));
}

void UPG2PanelCareerMap::ShowTournamentPrize()
{
	UPG2ControllerTournaments* Tournaments = GetGameInstance()->GetControllerTournaments();
	// It can be taken for some days only, and the game modes may lie over the map all that time.
	if (Tournaments && Tournaments->IsRewardWaiting() && IsFreeForPrizes() && !std::exchange(bPrizeShown, true))
		Tournaments->ShowNews();
}

bool UPG2PanelCareerMap::IsFreeForPrizes() const
{
	return !GetHUD()->CheckPopupVisible() && !(DailyTasksPanel && DailyTasksPanel->IsShown())
		&& GetMenuTutorialStep() >= MapTutorial::Finished;
}

bool UPG2PanelCareerMap::IsFreeForNews() const
{
	return IsFreeForPrizes() && !bCarouselOpen;
}

// --- Friends

void UPG2PanelCareerMap::MakeFriends(FCareerMapStageIcon& Icon)
{
	Icon.Friends = UPG2ControlAvatars::Create(Icon.Group, TEXT("area_avatar_friend_group"),
		{TEXT("area_avatar_friend_new_1"), TEXT("area_avatar_friend_new_2"), TEXT("area_avatar_friend_new_3")});
	Icon.Friends->AnchorLeftToParentLayout();
	Icon.Friends->OnPlayerClicked.AddWeakLambda(this,
		[this](UPG2PlayerProfile* Player)
		{
			GetGameInstance()->GetControllerProfileInfo()->AddCachedProfile(Player);
			UPG2PanelNewProfile::Open(*GetHUD(), Player->GetAccountId(), TEXT("career_map"));
		});
}

void UPG2PanelCareerMap::RequestFriends()
{
	UPG2ControllerFriends* Friends = GetGameInstance()->GetFriendsController();
	const int64 Now = ServerTime::GetNow();
	if (!Friends || Now < NextFriendsRefreshTime)
		return;
	constexpr int64 Minute = 60;
	NextFriendsRefreshTime = Now
		+ Minute
			* GetGameInstance()->GetControllerOnlineSettings()->GetInt(
				TEXT("CareerMapFriendsRefreshTime"), TEXT("Friends"), 10);
	for (const FCareerMapStageIcon& Icon : StageIcons)
		Icon.Friends->Clear();
	PendingFriends = Friends->GetFriendIds();
	for (const int32 Id : TArray<int32>(PendingFriends))
		Friends->RequestFriendProfile(Id);
}

FCareerMapStageIcon* UPG2PanelCareerMap::FindFurthestIcon(const UPG2PlayerProfile& Player)
{
	const auto HasWon = [&Player](const FCareerMapStageIcon& Icon, bool bByNight)
	{
		return (bByNight ? Player.GetCareerNightTierProgress(Icon.Chapter, Icon.Stage, MainTier)
						 : Player.GetStageTierProgress(Icon.Chapter, Icon.Stage, MainTier))
			> 0;
	};
	const bool bNight = GetCareer()->IsSecondTableActive();
	FCareerMapStageIcon *Furthest = nullptr, *Last = nullptr;
	for (FCareerMapStageIcon& Icon : StageIcons)
	{
		if (Icon.IconType == ECareerMapIconType::SideEvent)
			continue;
		if (!Last || (Furthest == Last && HasWon(*Last, bNight)))
			Furthest = &Icon;
		Last = &Icon;
	}
	// The night begins when the day is won.
	return bNight && Last && !HasWon(*Last, false) ? nullptr : Furthest;
}

void UPG2PanelCareerMap::OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Friend)
{
	// Others ask for profiles, too.
	if (PendingFriends.Remove(AccountId) == 0 || !Friend || !Friend->GetCurrentFighter())
		return;
	if (const FCareerMapStageIcon* Icon = FindFurthestIcon(*Friend))
		Icon->Friends->AddPlayer(Friend);
}
