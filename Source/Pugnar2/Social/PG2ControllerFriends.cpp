#include "Social/PG2ControllerFriends.h"

#include "Career/PG2ControllerCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Json/JsonObject.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/ServerTime.h"
#include "Events/EventRewards.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/PG2ControllerSocialConfig.h"
#include "Social/PG2FBLoginEncouragingNotificationWidget.h"
#include "Store/PG2StoreUtils.h"

namespace
{
const TCHAR* const Section = TEXT("Friends");
const TCHAR* const FriendListKey = TEXT("FL");
const TCHAR* const HistoryKey = TEXT("H");
const TCHAR* const FightsKey = TEXT("FF");
const TCHAR* const OpponentsKey = TEXT("LP");

TArray<FString> SplitAll(const FString& Text, const TCHAR* Separator)
{
	TArray<FString> Parts;
	Text.ParseIntoArray(Parts, Separator, false);
	return Parts;
}

/** Players choose their names, and the history is a text with separators of its own. */
FString MakeField(const FString& Text)
{
	FString Field = Text;
	for (const TCHAR* Separator : {TEXT(":"), TEXT(","), TEXT(";")})
		Field = Field.Replace(Separator, TEXT(" "));
	return Field;
}
}

void UPG2ControllerFriends::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (UPG2ControllerServer* Server = GameInstance->GetControllerServer())
		Server->OnSocialServiceStateChanged.AddUObject(this, &UPG2ControllerFriends::OnSocialServiceStateChanged);
}

void UPG2ControllerFriends::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	constexpr int64 SecondsPerMinute = 60;
	MaxCachedFriendProfiles = GetSetting(TEXT("MaxCachedFriendProfiles"), 24);
	ProfileCacheLifetime = SecondsPerMinute * GetSetting(TEXT("FriendProfileCacheExpirationTime"), 10);
	for (const FPG2ConfigRow& Row : Online.GetRows(TEXT("FriendsSettings")))
		Settings = FFriendsControllerData(Row);
	ReadGifts();
}

void UPG2ControllerFriends::Tick(float DeltaTime)
{
	if (CurrentRequest == 0 && !PendingRequests.IsEmpty() && ProfilePause.IsOver(GetServer()->GetDeviceTime()))
		StartNextProfileRequest();
	if (bLoginRewardDue)
		GiveLoginReward();
	RotationCheckDelay -= DeltaTime;
	if (RotationCheckDelay <= 0.0f)
		CheckGiftsRotation();
}

void UPG2ControllerFriends::OnProfileReplaced()
{
	FriendListChangedEvent.Broadcast();
	// That player may have had others to give, or have given them.
	GiftsResetEvent.Broadcast();
}

UPG2PlayerProfile& UPG2ControllerFriends::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

const UPG2ControllerServer* UPG2ControllerFriends::GetServer() const
{
	return GameInstance->GetControllerServer();
}

FString UPG2ControllerFriends::GetValue(const TCHAR* Key) const
{
	return GetProfile().GetFriendsData().Get(Key);
}

void UPG2ControllerFriends::SetValue(const FString& Key, const FString& Value)
{
	GetProfile().GetFriendsData().Set(Key, Value);
}

int32 UPG2ControllerFriends::GetSetting(const TCHAR* Key, int32 Default) const
{
	return GameInstance->GetControllerOnlineSettings()->GetInt(Key, Section, Default);
}

bool UPG2ControllerFriends::IsNewFriendsFeatureEnabled() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("NewFriendsFeatureEnabled"), Section);
}

TArray<FString> UPG2ControllerFriends::GetLoginRewards() const
{
	const auto Make = [](const TCHAR* Kind, int32 Amount) { return FString::Printf(TEXT("%s %d"), Kind, Amount); };
	if (GetProfile().GetFriendsState().bFacebookRewardGiven)
		return {};
	if (IsNewFriendsFeatureEnabled())
		return {Make(TEXT("Diamonds"), GetSetting(TEXT("LogInHCRewardAmount"), 30))};
	const FControllerSocialConfigData& Config = GameInstance->GetControllerSocialConfig()->GetData();
	TArray<FString> Rewards;
	if (Config.IsUsedFBRewardHard)
		Rewards.Add(Make(TEXT("Diamonds"), Config.FBRewardHardValue));
	if (Config.IsUsedFBRewardSoft)
		Rewards.Add(Make(TEXT("Coins"), Config.FBRewardSoftValue));
	if (Config.IsUsedFBRewardExp)
		Rewards.Add(Make(TEXT("XP"), Config.FBRewardExpValue));
	return Rewards;
}

void UPG2ControllerFriends::ReportFriend(
	const TCHAR* Event, int32 AccountId, const FString& Channel, const FString& Gift) const
{
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("friend_account_id"), AccountId);
	if (!Channel.IsEmpty())
		Parameters.Texts.Add(TEXT("channel"), Channel);
	TArray<FString> Words;
	if (Gift.ParseIntoArrayWS(Words) > 0)
	{
		Parameters.Texts.Add(TEXT("gift"), Words[0]);
		Parameters.Integers.Add(TEXT("amount"), PG2StoreUtils::GetRewardAmount(Gift));
	}
	OnReport.Broadcast(Event, Parameters);
}

int32 UPG2ControllerFriends::GetMaxFriends() const
{
	return IsNewFriendsFeatureEnabled() ? GetSetting(TEXT("MaxFriends"), 20)
										: GetServer()->GetFriendsManager()->GetFriendsInviting()->GetMaxFriends();
}

TArray<int32> UPG2ControllerFriends::ReadIds(const TCHAR* Key) const
{
	TArray<FString> Parts;
	GetValue(Key).ParseIntoArray(Parts, TEXT(" "));
	TArray<int32> Ids;
	for (const FString& Part : Parts)
	{
		if (Part.IsNumeric())
			Ids.Add(FCString::Atoi(*Part));
	}
	return Ids;
}

TArray<int32> UPG2ControllerFriends::GetFriendIds() const
{
	TArray<int32> Ids;
	if (IsNewFriendsFeatureEnabled())
		Ids = ReadIds(FriendListKey);
	else
		GetServer()->GetFriendsManager()->GetFriends().GenerateKeyArray(Ids);
	Ids.SetNum(FMath::Clamp(GetMaxFriends(), 0, Ids.Num()));
	return Ids;
}

TArray<int32> UPG2ControllerFriends::GetLastOpponents() const
{
	return ReadIds(OpponentsKey);
}

void UPG2ControllerFriends::RememberOpponent(int32 AccountId)
{
	constexpr int32 MostOpponents = 20;
	if (AccountId <= 0)
		return;
	FString List = FString::FromInt(AccountId);
	int32 Count = 1;
	for (const int32 Earlier : GetLastOpponents())
	{
		if (Earlier != AccountId && ++Count <= MostOpponents)
			List += TEXT(" ") + FString::FromInt(Earlier);
	}
	SetValue(OpponentsKey, List);
}

bool UPG2ControllerFriends::AddFriendId(int32 AccountId, const FString& Channel)
{
	if (IsFriend(AccountId))
		return false;
	SetValue(FriendListKey, GetValue(FriendListKey) + FString::FromInt(AccountId) + TEXT(" "));
	GetProfile().Save();
	ReportFriend(TEXT("friend_add"), AccountId, Channel);
	FriendListChangedEvent.Broadcast();
	return true;
}

void UPG2ControllerFriends::AddFriend(const UPG2PlayerProfile* Profile, const FString& Channel)
{
	if (!Profile || !AddFriendId(Profile->GetAccountId(), Channel))
		return;
	ArchiveAction(TEXT("AF"), Profile);
	GetServer()->GetFriendsManager()->GetFriendsInviting()->BefriendPlayer(Profile->GetAccountId());
}

void UPG2ControllerFriends::RemoveFriend(const UPG2PlayerProfile* Profile)
{
	if (!Profile)
		return;
	RemoveFriendId(Profile->GetAccountId());
	ArchiveAction(TEXT("RF"), Profile);
	ReportFriend(TEXT("friend_remove"), Profile->GetAccountId(), FString());
	GetServer()->GetFriendsManager()->RemoveFriend(Profile->GetAccountId());
	FriendListChangedEvent.Broadcast();
}

void UPG2ControllerFriends::RemoveFriendId(int32 AccountId)
{
	TArray<FString> Parts;
	GetValue(FriendListKey).ParseIntoArray(Parts, TEXT(" "));
	FString Others;
	for (const FString& Part : Parts)
	{
		if (!Part.IsNumeric() || FCString::Atoi(*Part) != AccountId)
			Others += Part + TEXT(" ");
	}
	SetValue(FriendListKey, Others);
}

int32 UPG2ControllerFriends::GetNumberOfFightsToGet(EClothes Clothes) const
{
	const FString* const Numbers[] = {
		&Settings.NumberOfFightsToGetPants, &Settings.NumberOfFightsToGetGloves, &Settings.NumberOfFightsToGetBoots};
	return FCString::Atoi(**Numbers[static_cast<int32>(Clothes)]);
}

FString UPG2ControllerFriends::GetRewardItemText(EClothes Clothes) const
{
	const FString* const Ids[] = {&Settings.IDRewardPants, &Settings.IDRewardGloves, &Settings.IDRewardBoots};
	return TEXT("Item ") + *Ids[static_cast<int32>(Clothes)];
}

int32 UPG2ControllerFriends::GetFriendFights() const
{
	return GetProfile().GetFriendsData().GetInt(FightsKey);
}

TArray<FString> UPG2ControllerFriends::CountFriendFight()
{
	const int32 Fights = GetFriendFights() + 1;
	GetProfile().GetFriendsData().SetInt(FightsKey, Fights);
	TArray<FString> Prizes;
	for (const EClothes Clothes : {EClothes::Pants, EClothes::Gloves, EClothes::Boots})
	{
		if (Fights == GetNumberOfFightsToGet(Clothes))
			Prizes.Add(GetRewardItemText(Clothes));
	}
	return Prizes;
}

int32 UPG2ControllerFriends::GetFBEncourageAutoHideTime() const
{
	return GetSetting(TEXT("FBEncourageSimpleNotifAutoHideTime"), 3);
}

bool UPG2ControllerFriends::ShouldEncourageLogin() const
{
	const uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
	const UPG2ControllerStarChampionshipMaster* Championship = GameInstance->GetControllerStarChampionshipMaster();
	// Then the championship has something to say.
	const bool bHasTokensToSpend =
		Championship && Championship->IsChampionshipAvailable() && GetProfile().GetStarChampionshipTokens() > 0;
	const UPG2ControllerServer& Server = *GetServer();
	return Server.IsCheckedIn() && Server.GetSocialServiceState(Facebook) != ESocialServiceState::ESSS_NotAvailable
		&& !Server.IsLoggedIn(Facebook) && !bHasTokensToSpend
		&& GameInstance->GetControllerCareer()->GetFurthestContinent() > 0;
}

void UPG2ControllerFriends::ShowFBEncourageNotification()
{
	const bool bEnabled =
		GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("FBEncourageSimpleNotifEnabled"), Section);
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!bEnabled || FBEncourageWidget || !Widgets || !HUD || !ShouldEncourageLogin())
		return;
	FBEncourageWidget = Widgets->CreateWidget<UPG2FBLoginEncouragingNotificationWidget>(
		Widgets->FBEncourageLoginNotificationWidgetClass, EWA_MainMenu);
	if (!FBEncourageWidget)
		return;
	if (!HUD->GetNavigation()->OnPanelChanged.IsBoundToObject(this))
		HUD->GetNavigation()->OnPanelChanged.AddWeakLambda(
			this, [this](UTWHUDObject*, UTWHUDObject*) { CloseFriendWidget(); });
	FBEncourageWidget->Initialize();
	FBEncourageWidget->ShowNotification(!std::exchange(bFBEncourageShownOnce, true));
}

void UPG2ControllerFriends::CloseFriendWidget()
{
	if (UPG2FBLoginEncouragingNotificationWidget* Widget = std::exchange(FBEncourageWidget, nullptr))
		GameInstance->GetControllerWidgets()->ReleaseWidget(Widget);
}

void UPG2ControllerFriends::RequestFriendProfile(int32 AccountId)
{
	if (AccountId <= 0)
		return;
	// He doesn't wait for those whom the server has refused.
	if (!PendingRequests.Contains(AccountId))
		ProfilePause.OnSuccess();
	PendingRequests.Add(AccountId);
}

void UPG2ControllerFriends::ClearProfileRequests()
{
	PendingRequests.Empty();
	CurrentRequest = 0;
}

UPG2PlayerProfile* UPG2ControllerFriends::FindCachedProfile(int32 AccountId)
{
	UPG2PlayerProfile* Other = GameInstance->GetProfilesManager()->GetOtherProfile();
	if (Other && Other->GetAccountId() == AccountId)
		return Other;
	if (AccountId == GetServer()->GetAccountId() || AccountId == GetProfile().GetAccountId())
		return &GetProfile();
	const int64 Now = ServerTime::GetNow();
	CachedFriendProfiles.RemoveAll([Now](const FFriendProfileCache& Entry) { return Entry.ExpiryTime <= Now; });
	const FFriendProfileCache* Found = CachedFriendProfiles.FindByPredicate(
		[AccountId](const FFriendProfileCache& Entry) { return Entry.AccountId == AccountId; });
	return Found ? Found->Profile : nullptr;
}

void UPG2ControllerFriends::AddProfileToCache(UPG2PlayerProfile& Profile)
{
	const int32 AccountId = Profile.GetAccountId();
	if (FindCachedProfile(AccountId))
		return;
	// The friends that were asked for first stay: they are at the top of the list.
	if (MaxCachedFriendProfiles > 0 && CachedFriendProfiles.Num() >= MaxCachedFriendProfiles)
		CachedFriendProfiles.RemoveAt(CachedFriendProfiles.Num() - 1);
	FFriendProfileCache Entry;
	Entry.AccountId = AccountId;
	Entry.ExpiryTime = ServerTime::GetNow() + ProfileCacheLifetime;
	Entry.Profile = &Profile;
	CachedFriendProfiles.Add(Entry);
}

void UPG2ControllerFriends::StartNextProfileRequest()
{
	CurrentRequest = PendingRequests[0];
	if (UPG2PlayerProfile* Cached = FindCachedProfile(CurrentRequest))
		OnFriendProfileLoaded(Cached, true);
	else
		GameInstance->GetProfilesManager()->GetPlayerProfile(CurrentRequest,
			FPG2OnProfileDownloaded::CreateUObject(this, &UPG2ControllerFriends::OnFriendProfileLoaded));
}

void UPG2ControllerFriends::OnFriendProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess)
{
	const int32 AccountId = std::exchange(CurrentRequest, 0);
	if (AccountId == 0 || PendingRequests.IsEmpty())
		return;
	// Who listens may ask for others, or for none.
	PendingRequests.RemoveAt(0);
	if (!bSuccess)
	{
		// Others mustn't wait for him, nor he in several places: every screen asks anew.
		PendingRequests.AddUnique(AccountId);
		// Once the line is back, nobody waits any longer.
		FServerConnection* Connection = GetServer()->GetConnection();
		if (!Connection || !Connection->GetQueue().HasAnswered())
			ProfilePause.OnSuccess();
		return ProfilePause.OnFailure(GetServer()->GetDeviceTime());
	}
	if (Profile && Profile->GetAccountId() == AccountId)
	{
		AddProfileToCache(*Profile);
		ArchiveWaitingActions(*Profile);
	}
	else
	{
		Profile = nullptr;
		if (IsFriend(AccountId))
			RemoveFriendId(AccountId);
	}
	FriendProfileLoadedEvent.Broadcast(AccountId, Profile);
}

void UPG2ControllerFriends::AcceptFriend(int32 AccountId)
{
	GetServer()->GetFriendsManager()->GetFriendsInviting()->AcceptInvitation(AccountId);
	WelcomeFriend(AccountId);
}

void UPG2ControllerFriends::WelcomeFriend(int32 AccountId)
{
	if (AddFriendId(AccountId, TEXT("invitation")))
		QueueArchiveAction(TEXT("AF"), AccountId, FString());
}

void UPG2ControllerFriends::ArchiveWaitingActions(const UPG2PlayerProfile& Profile)
{
	for (int32 Index = WaitingActions.Num() - 1; Index >= 0; --Index)
	{
		if (WaitingActions[Index].AccountId != Profile.GetAccountId())
			continue;
		const FFriendArchiveActionRequest Request = WaitingActions[Index];
		WaitingActions.RemoveAt(Index);
		ArchiveAction(Request.Action, &Profile, Request.Extra);
	}
}

TArray<FFriendArchiveAction> UPG2ControllerFriends::GetArchivedActions() const
{
	TArray<FString> Records;
	GetValue(HistoryKey).ParseIntoArray(Records, TEXT(":"));
	TArray<FFriendArchiveAction> Actions;
	for (const FString& Record : Records)
	{
		const TArray<FString> Fields = SplitAll(Record, TEXT(","));
		const auto GetField = [&Fields](int32 Index) { return Fields.IsValidIndex(Index) ? Fields[Index] : FString(); };
		Actions.Add(
			{GetField(0), FCString::Atoi64(*GetField(1)), FCString::Atoi(*GetField(2)), GetField(3), GetField(4)});
	}
	return Actions;
}

void UPG2ControllerFriends::ArchiveAction(
	const FString& Action, const UPG2PlayerProfile* FriendProfile, const FString& Extra)
{
	TArray<FString> Records;
	GetValue(HistoryKey).ParseIntoArray(Records, TEXT(":"));
	if (!Records.IsEmpty() && Records.Num() >= GetSetting(TEXT("MaxArchivedActions"), 10))
		Records.RemoveAt(0);
	const UPG2FighterProfile* Fighter = FriendProfile ? FriendProfile->GetCurrentFighter() : nullptr;
	Records.Add(FString::Printf(TEXT("%s,%lld,%d,%s,%s"), *Action, static_cast<long long>(ServerTime::GetNow()),
		FriendProfile ? FriendProfile->GetAccountId() : 0, *MakeField(Fighter ? GetShownName(*Fighter) : FString()),
		*MakeField(Extra)));
	FString History;
	for (const FString& Record : Records)
		History += Record + TEXT(":");
	SetValue(HistoryKey, History);
	GetProfile().Save();
}

void UPG2ControllerFriends::QueueArchiveAction(const FString& Action, int32 AccountId, const FString& Extra)
{
	WaitingActions.Add({Action, AccountId, Extra});
	RequestFriendProfile(AccountId);
}

void UPG2ControllerFriends::OnSocialServiceStateChanged(ESocialServiceType Service, ESocialServiceState State)
{
	if (Service != ESocialServiceType::SST_Facebook || State != ESocialServiceState::ESSS_LoggedIn)
		return;
	GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::SocialLogin);
	bLoginRewardDue = true;
}

void UPG2ControllerFriends::GiveLoginReward()
{
	// The player's own profile may still come from the server, and have had it. Until then it would only be something
	// new that the other one lacks.
	const UPG2ControllerServer* Server = GetServer();
	if (Server && Server->IsServerEnabled() && !GameInstance->GetProfilesManager()->IsSynchronized())
		return;
	bLoginRewardDue = false;
	if (GetProfile().GetFriendsState().bFacebookRewardGiven)
		return;
	for (const FString& Reward : GetLoginRewards())
		GrantEventReward(*GameInstance, Reward, IsNewFriendsFeatureEnabled() ? TEXT("FBLoginReward") : TEXT("FBLogin"));
	GetProfile().GetFriendsState().bFacebookRewardGiven = true;
	GetProfile().Save();
}
