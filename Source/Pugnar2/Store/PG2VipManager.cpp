#include "Store/PG2VipManager.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

UPG2VipManager* UPG2VipManager::Create(UObject* Outer, UPG2PlayerProfile* Profile)
{
	UPG2VipManager* Manager = NewObject<UPG2VipManager>(Outer);
	Manager->PlayerProfile = Profile;
	return Manager;
}

UPG2VipManager* UPG2VipManager::Find(const UPG2GameInstance* Game)
{
	const APG2HUD* HUD = Game ? Game->GetMenuHUD() : nullptr;
	return HUD ? HUD->GetVipManager() : nullptr;
}

void UPG2VipManager::GivePoints(UPG2GameInstance& Game, int32 Points)
{
	UPG2VipManager* Manager = Find(&Game);
	if (!Manager)
		Manager = Create(&Game, Game.GetPlayerProfile());
	Manager->AddVipPoints(Points);
}

FString UPG2VipManager::GetSetting(const TCHAR* Key, const TCHAR* Default) const
{
	const UPG2GameInstance* Game = PlayerProfile->GetTypedOuter<UPG2GameInstance>();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	return Settings ? Settings->GetString(Key, TEXT("VipConfig"), Default) : Default;
}

TArray<int32> UPG2VipManager::GetLevelPoints() const
{
	TArray<int32> Points;
	for (const FString& Piece :
		PG2Utils::SplitString(GetSetting(TEXT("LevelPoints"), TEXT("50,250,1000")), TEXT(","), true, true))
		Points.Add(FCString::Atoi(*Piece));
	return Points;
}

bool UPG2VipManager::IsProfileVip(const UPG2PlayerProfile& Profile)
{
	return Profile.GetVipLevel() == 0;
}

int32 UPG2VipManager::GetVipLevel() const
{
	return PlayerProfile ? GetVipLevelForProfile(*PlayerProfile) : 0;
}

int32 UPG2VipManager::GetVipLevelForProfile(const UPG2PlayerProfile& Profile) const
{
	if (!IsProfileVip(Profile))
		return 0;
	int32 Level = 0;
	for (const int32 Needed : GetLevelPoints())
		Level += Profile.GetVipPoints() >= Needed;
	return FMath::Clamp(Level, 1, LastLevel);
}

float UPG2VipManager::GetLevelMultiplier() const
{
	return GetMultiplier(GetVipLevel());
}

float UPG2VipManager::GetMultiplier(int32 Level) const
{
	const TArray<FString> Parts =
		PG2Utils::SplitString(GetSetting(TEXT("LevelMultipliers"), TEXT("0.1,0.2,0.3")), TEXT(","), true, true);
	return Parts.IsValidIndex(Level - 1) ? FMath::Clamp(FCString::Atof(*Parts[Level - 1]), 0.0f, 1.0f) : 0.0f;
}

float UPG2VipManager::ShortenWait(const UPG2GameInstance* Game, float Wait)
{
	constexpr float Tenths = 10.0f;
	const UPG2VipManager* Vips = Find(Game);
	// In whole tenths: 0.6 is a little more in a float, and whoever cuts off the rest would lose a whole one.
	return Vips && Vips->IsProfileVip() ? Wait - Vips->GetLevelMultiplier() * Tenths * Wait / Tenths : Wait;
}

float UPG2VipManager::GetExperienceBonus() const
{
	return GetExperienceBonus(GetVipLevel());
}

FVipLevel UPG2VipManager::DescribeLevel(int32 Level) const
{
	constexpr int32 FirstWithSlots = 2, Slots = 2;
	const auto ToPercent = [](float Part) { return FMath::RoundToInt(Part * 100.0f); };
	const TArray<int32> Points = GetLevelPoints();
	return {.Points = Points.IsValidIndex(Level - 1) ? Points[Level - 1] : 0,
		.ShorterWaits = ToPercent(GetMultiplier(Level)),
		.ConditionSlots = Level >= FirstWithSlots ? Slots : 0,
		.Experience = ToPercent(GetExperienceBonus(Level))};
}

float UPG2VipManager::GetExperienceBonus(int32 Level) const
{
	return Level == LastLevel ? FCString::Atof(*GetSetting(TEXT("ExperienceBonus"), TEXT("0.1"))) : 0.0f;
}

FString UPG2VipManager::GetAvatarFrame(int32 Level)
{
	constexpr const TCHAR* Frames[] = {TEXT(""), TEXT("IT_vip_avatar_frame_gold"), TEXT("IT_vip_avatar_frame_golden"),
		TEXT("IT_vip_avatar_frame_platinum")};
	return Frames[FMath::Clamp(Level, 0, LastLevel)];
}

int32 UPG2VipManager::GetPointsForNextLevel() const
{
	const TArray<int32> Points = GetLevelPoints();
	return Points.IsValidIndex(GetVipLevel()) ? Points[GetVipLevel()] : 0;
}

void UPG2VipManager::AddVipPoints(int32 Points)
{
	if (!PlayerProfile || Points <= 0)
		return;
	const int32 Before = GetVipLevel();
	PlayerProfile->AddVipPoints(Points);
	RaiseLevel(Before);
	PlayerProfile->Save();
	const UPG2GameInstance* Game = PlayerProfile->GetTypedOuter<UPG2GameInstance>();
	if (UPG2ControllerAnalyticsHelper* Helper = Game ? Game->GetControllerAnalyticsHelper() : nullptr)
		Helper->ReportVipStatus();
}

void UPG2VipManager::RaiseLevel(int32 Before)
{
	const TArray<int32> Levels = GetLevelPoints();
	if (!Levels.IsEmpty() && PlayerProfile->GetVipPoints() >= Levels[0])
		PlayerProfile->SetVipLevel(0);
	if (GetVipLevel() <= Before)
		return;
	PlayerProfile->GetCurrentFighter()->RefreshVipItems(true);
	OnLevelChanged.Broadcast(GetVipLevel());
	const UPG2GameInstance* Game = PlayerProfile->GetTypedOuter<UPG2GameInstance>();
	if (Game && Game->GetControllerGameEvents())
		Game->GetControllerGameEvents()->GetEventsList()->SendVipLevel();
}
