#include "ProfilePages/PG2ControllerProfileInfo.h"

#include "Career/PG2ControllerCareer.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2BoxerMenu.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Social/PG2SocialSubsystem.h"

namespace
{
const TCHAR* const Section = TEXT("NewProfile");
const TCHAR* const DefaultAvatarIcon = TEXT("IT_icon_avatar_basic");
/** Until a known profile is shown, and one that hasn't come is asked for again. */
constexpr float AnswerSeconds = 0.1f;
}

UPG2ControllerProfileInfo::UPG2ControllerProfileInfo()
{
	constexpr int32 PaintedAvatars = 17;
	Avatars.Add(DefaultAvatarIcon, DefaultAvatarIcon);
	for (int32 Number = 1; Number <= PaintedAvatars; ++Number)
	{
		const FString Icon = FString::Printf(TEXT("IT_players_profile_avatar_%d"), Number);
		Avatars.Add(Icon, Icon);
	}
}

void UPG2ControllerProfileInfo::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	constexpr int32 Minute = 60;
	const TCHAR* const Options = TEXT("OptionsConfiguration");
	MaxCachedProfiles = Settings.GetInt(TEXT("MaxCachedProfiles"), Options, 8);
	ProfileCacheExpirationTime = Minute * Settings.GetInt(TEXT("ProfileCacheExpirationTime"), Options, 15);
	bNewProfileEnabled = Settings.GetBool(TEXT("NewProfileEnabled"), Section);
}

void UPG2ControllerProfileInfo::OnProfileReplaced()
{
	// Whoever looks at it sees what it holds now. Who waits for somebody else's doesn't.
	if (WantedAccountId == 0 && IsOwnProfile())
		Answer();
}

UPG2PlayerProfile* UPG2ControllerProfileInfo::GetOwnProfile() const
{
	return GameInstance->GetPlayerProfile();
}

UPG2PlayerProfile* UPG2ControllerProfileInfo::GetShownProfile() const
{
	return Profile ? Profile : GetOwnProfile();
}

int32 UPG2ControllerProfileInfo::GetShownAccountId() const
{
	return GetShownProfile()->GetAccountId();
}

bool UPG2ControllerProfileInfo::IsOwnProfile() const
{
	return GetShownProfile() == GetOwnProfile();
}

void UPG2ControllerProfileInfo::AddCachedProfile(UPG2PlayerProfile* NewProfile)
{
	if (!NewProfile || FindCachedProfile(NewProfile->GetAccountId()))
		return;
	if (MaxCachedProfiles >= 1 && CachedProfiles.Num() >= MaxCachedProfiles)
		CachedProfiles.RemoveAt(0);
	CachedProfiles.Add({NewProfile->GetAccountId(), ServerTime::GetNow() + ProfileCacheExpirationTime, NewProfile});
}

UPG2PlayerProfile* UPG2ControllerProfileInfo::FindCachedProfile(int32 AccountId)
{
	if (AccountId == GetOwnProfile()->GetAccountId())
		return GetOwnProfile();
	const int64 Now = ServerTime::GetNow();
	CachedProfiles.RemoveAll([Now](const FPICachedProfile& Each) { return Each.Expiry <= Now; });
	const FPICachedProfile* Found = CachedProfiles.FindByPredicate(
		[AccountId](const FPICachedProfile& Each) { return Each.AccountId == AccountId; });
	return Found ? Found->Profile : nullptr;
}

void UPG2ControllerProfileInfo::RequestProfile(int32 AccountId)
{
	// Whoever was asked for before mustn't come in between.
	CancelRequest();
	Profile = FindCachedProfile(AccountId);
	if (Profile)
		GameInstance->GetTimerManager().SetTimer(AnswerTimer, this, &UPG2ControllerProfileInfo::Answer, AnswerSeconds);
	else
		DownloadProfile(AccountId);
}

void UPG2ControllerProfileInfo::DownloadProfile(int32 AccountId)
{
	WantedAccountId = AccountId;
	const auto OnAnswer = [this, AccountId](UPG2PlayerProfile* Downloaded, bool)
	{
		AddCachedProfile(Downloaded);
		if (WantedAccountId != AccountId)
			return;
		if (!Downloaded)
		{
			GameInstance->GetTimerManager().SetTimer(
				AnswerTimer, [this, AccountId] { DownloadProfile(AccountId); }, AnswerSeconds);
			return;
		}
		WantedAccountId = 0;
		Profile = Downloaded;
		Answer();
	};
	GameInstance->GetProfilesManager()->GetPlayerProfile(
		AccountId, FPG2OnProfileDownloaded::CreateWeakLambda(this, OnAnswer));
}

void UPG2ControllerProfileInfo::CancelRequest()
{
	GameInstance->GetTimerManager().ClearTimer(AnswerTimer);
	WantedAccountId = 0;
	Profile = nullptr;
}

void UPG2ControllerProfileInfo::Answer()
{
	if (IsOwnProfile())
		StoreCareerProgress();
	BuildBoxers();
	OnProfileInfoReady.Broadcast(GetShownAccountId());
}

void UPG2ControllerProfileInfo::BuildBoxers()
{
	const UPG2FighterProfile* Fighter = GetShownProfile()->GetCurrentFighter();
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	Boxers.Empty();
	if (!Fighter)
		return;
	Boxers.Add({GetShownName(*Fighter).ToUpper(), FString()});
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	for (const FString& Skin : Items ? Items->GetItemsOfCategory(Body) : TArray<FString>())
	{
		if (Fighter->HasItem(Body, Skin))
			Boxers.Add({GameInstance->GetControllerOnlineSettings()->GetGlossetText(TEXT("SKINS"), Skin), Skin});
	}
}

UPG2FighterProfile* UPG2ControllerProfileInfo::MakeFighter(const FPIBoxerInfo& Boxer) const
{
	UPG2FighterProfile* Fighter = GetShownProfile()->GetCurrentFighter();
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Skin = Items && !Boxer.ItemUID.IsEmpty() ? Items->FindItem(Boxer.ItemUID) : nullptr;
	if (!Fighter || !Skin)
		return Fighter;

	UPG2FighterProfile* Wearer = NewObject<UPG2FighterProfile>();
	Wearer->BasicInfo.Stats = Fighter->BasicInfo.Stats;
	for (const FCustomizable* Item : Items->GetWithClothes(*Skin))
		Wearer->EquipItem(Item->Category, Item->ItemUID);
	return Wearer;
}

void UPG2ControllerProfileInfo::ApplyBoxerToMenuBoxer(const FPIBoxerInfo& Boxer) const
{
	APG2BoxerMenu* MenuBoxer = APG2BoxerMenu::GetInstance();
	UPG2FighterProfile* Fighter = MakeFighter(Boxer);
	if (MenuBoxer && Fighter)
		MenuBoxer->SetProfile(Fighter);
}

int32 UPG2ControllerProfileInfo::GetMaxBoxerStatValue() const
{
	int32 Largest = 0;
	for (const FPIBoxerInfo& Boxer : Boxers)
	{
		const UPG2FighterProfile* Fighter = MakeFighter(Boxer);
		for (int32 Stat = 0; Fighter && Stat < TrainedStatCount; ++Stat)
			Largest = FMath::Max(Largest, Fighter->GetStatValue(static_cast<EFighterStat>(Stat)));
	}
	return Largest;
}

FString UPG2ControllerProfileInfo::FindSkinOffer(const FPIBoxerInfo& Boxer) const
{
	const UPG2FighterProfile* Own = GetOwnProfile()->GetCurrentFighter();
	const UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers();
	if (Boxer.ItemUID.IsEmpty() || !Offers || !Own
		|| Own->HasItem(ECustomizableAppearanceType::ECAT_Body, Boxer.ItemUID))
		return FString();
	for (const FString& Name : FPG2PlayerParameters(*GameInstance).GetTexts(TEXT("ProfileOfferList")))
	{
		const FStoreOfferInfo* Offer = Offers->FindOffer(Name);
		const auto IsBoxer = [&Boxer](const FCustomizable* Item) { return Item->ItemUID == Boxer.ItemUID; };
		if (Offer && Offers->GetOfferItems(*Offer).ContainsByPredicate(IsBoxer))
			return Name;
	}
	return FString();
}

bool UPG2ControllerProfileInfo::IsNewProfilePending() const
{
	// Before the first town is won, there are other things to learn.
	return bNewProfileEnabled && GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::ProfileSeen) == 0
		&& GameInstance->GetControllerCareer()->GetTotalCareerProgress() > 1;
}

void UPG2ControllerProfileInfo::RestoreMenuBoxer() const
{
	APG2BoxerMenu* MenuBoxer = APG2BoxerMenu::GetInstance();
	if (MenuBoxer && GetOwnProfile()->GetCurrentFighter())
		MenuBoxer->SetProfile(GetOwnProfile()->GetCurrentFighter());
}

void UPG2ControllerProfileInfo::SetAvatar(const FString& AvatarId)
{
	GetOwnProfile()->AddOwnedAvatar(AvatarId);
	GetOwnProfile()->SetAvatarId(AvatarId);
	GetOwnProfile()->Save();
	OnAvatarChanged.Broadcast();
}

void UPG2ControllerProfileInfo::SetName(const FString& Name)
{
	if (UPG2FighterProfile* Fighter = GetOwnProfile()->GetCurrentFighter())
		Fighter->SetName(Name);
	BuildBoxers();
	GetOwnProfile()->Save();
	OnNameChange.Broadcast();
}

void UPG2ControllerProfileInfo::SetNationality(const FString& CountryCode)
{
	if (UPG2FighterProfile* Fighter = GetOwnProfile()->GetCurrentFighter())
		Fighter->SetNationality(CountryCode);
	GetOwnProfile()->Save();
	OnNameChange.Broadcast();
}

TArray<UPG2ControllerProfileInfo::FAvatarOffer> UPG2ControllerProfileInfo::GetAvatarList() const
{
	TArray<FAvatarOffer> Offers;
	const UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	if (Server && Server->IsLoggedIn(static_cast<uint8>(ESocialServiceType::SST_Facebook)))
		Offers.Add({TEXT("FACEBOOK"), TEXT("FREE")});
	for (const FString& Entry :
		GameInstance->GetControllerOnlineSettings()->GetStringArray(TEXT("AvatarList"), Section))
	{
		TArray<FString> Words;
		if (Entry.ParseIntoArrayWS(Words) >= 2 && Avatars.Contains(Words[0]))
			Offers.Add({Words[0], Words[1]});
	}
	return Offers;
}

FString UPG2ControllerProfileInfo::GetAvatarForConnector(const FString& AvatarId) const
{
	if (AvatarId == TEXT("FACEBOOK"))
		return FString();
	const FString* Icon = Avatars.Find(AvatarId);
	return Icon ? *Icon : DefaultAvatarIcon;
}

void UPG2ControllerProfileInfo::ReportEntered(const FString& From) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("from"), From);
	Parameters.Texts.Add(TEXT("screen"), TEXT("Player Info"));
	Parameters.Texts.Add(TEXT("profile_nickname"), GetBasicInfo().Name);
	Parameters.Integers.Add(TEXT("profile_account_id"), GetShownAccountId());
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("profile_enter"), Parameters);
}

void UPG2ControllerProfileInfo::ReportAction(const FString& Action, FPG2EventParameters Parameters) const
{
	Parameters.Texts.Add(TEXT("action"), Action);
	Parameters.Integers.Add(TEXT("profile_account_id"), GetShownAccountId());
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("profile_action"), Parameters);
}
