#include "Profile/PG2ProfilesManager.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonSerializer.h"
#include "Core/Log.h"
#include "Core/OnScreenMessages.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PlayerProfileKeys.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2CustomDataManager.h"
#include "Shared/PG2Constants.h"
#include "Shared/ServerTime.h"
#include "Social/PG2ControllerAchievements.h"

DEFINE_LOG_CATEGORY_STATIC(LogProfile, Log, All);

namespace
{
/** Keeps what couldn't be read, for whoever may still make sense of it. */
bool SetAside(const FString& Path)
{
	FString Kept;
	for (int32 Number = 1; Kept.IsEmpty() || FPaths::FileExists(Kept); ++Number)
		Kept = FString::Printf(TEXT("%s.damaged%d"), *Path, Number);
	PG_LOG(LogProfile, Error, TEXT("The profile is damaged. It is kept as %s."), *Kept);
	return IFileManager::Get().Copy(*Kept, *Path);
}

/** The profile as it was when the game began the last time. */
FString GetEarlierPath()
{
	return UPG2ProfilesManager::GetProfileFilePath() + TEXT(".earlier");
}

/** Null when nobody can read it. */
TSharedPtr<FJsonObject> ReadProfile(const FString& Path)
{
	std::string Text;
	TSharedPtr<FJsonObject> Saved;
	if (!FFileHelper::LoadFileToUtf8(Text, *Path)
		|| !FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(MoveTemp(Text)), Saved))
		return nullptr;
	FPlayerProfileKeys::Upgrade(*Saved);
	return Saved;
}

void ShowMessage(const TCHAR* Text)
{
	FOnScreenMessages::Get().Add(3.0f, FColor::Red, Text);
}
}

void UPG2ProfilesManager::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	InGameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2ProfilesManager::Flush);
	ProfileFixer = NewObject<UPG2ProfileFixer>(this);
	ProfileFixer->Init(InGameInstance);
	SetProfile(InGameInstance->GetPlayerProfile());
	InGameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ProfilesManager::CompareAgain);
}

void UPG2ProfilesManager::Tick(float DeltaTime)
{
	if (GameInstance.IsValid())
		ProfileFixer->ApplyPending();
	if (std::exchange(bChangeUntold, false))
		OnProfileChanged.Broadcast();
	// What screens note down while they follow is no news for them.
	bChangeUntold = false;
	SecondsToNextTry -= DeltaTime;
	if (SecondsToNextTry <= 0.0f)
		Flush();
}

void UPG2ProfilesManager::BeginDestroy()
{
	Flush();
	Super::BeginDestroy();
}

FString UPG2ProfilesManager::GetProfileFilePath()
{
	return FPaths::ProjectSavedDir() + ProfilesFolderName + PlayerProfileFileName;
}

void UPG2ProfilesManager::SetProfile(UPG2PlayerProfile* NewProfile)
{
	Flush();
	Profile = NewProfile;
	Profile->SetKeeper(this);
	LoadLocalProfile();
}

void UPG2ProfilesManager::LoadLocalProfile()
{
	const FString Path = GetProfileFilePath();
	bMayWrite = true;
	if (!FPaths::FileExists(Path))
		return;

	TSharedPtr<FJsonObject> Saved = ReadProfile(Path);
	if (Saved && FPlayerProfileKeys::IsSound(*Saved))
		IFileManager::Get().Copy(*GetEarlierPath(), *Path);
	else
		bMayWrite = SetAside(Path);
	Profile->LoadFromJson(Saved ? Saved : ReadProfile(GetEarlierPath()));
	Profile->RequestRangeMigration();
}

bool UPG2ProfilesManager::SaveProfile(UPG2PlayerProfile& Changed, bool bUpload, bool bSkipSync)
{
	if (&Changed != Profile)
		return false;
	if (Changed.IsSavingBlocked())
	{
		ShowMessage(TEXT("PLAYER PROFILE SAVING BLOCKED"));
		return false;
	}
	// To older games, the profile that was played last is right. What changes by itself before both have been compared
	// is no playing.
	Changed.MarkChanged(bSynchronized ? ServerTime::GetNow() : 0);
	bChangeUntold = true;
	const bool bFirstInFrame = !std::exchange(bLocalSavePending, true);
	if (!bSkipSync)
		MarkForUpload(bUpload);
	if (bFirstInFrame && GameInstance.IsValid() && !GameInstance->IsOfflineMode())
		ShowMessage(TEXT("PLAYER PROFILE SAVED"));
	return true;
}

void UPG2ProfilesManager::Flush()
{
	if (bLocalSavePending)
		Write(EFileSafety::Program);
}

bool UPG2ProfilesManager::SaveForGood()
{
	// What the player only tries on isn't his yet.
	return SecondsToNextTry <= 0.0f && !Profile->IsSavingBlocked() && Write(EFileSafety::Power);
}

bool UPG2ProfilesManager::Write(EFileSafety Safety)
{
	if (!bMayWrite)
		return false;
	constexpr float Pause = 5.0f;
	FJsonWriter Writer(nullptr, false);
	Writer.WriteValue(Profile->SerializeToJson());
	bLocalSavePending = !FFileHelper::SaveUtf8ToFile(Writer.GetUtf8(), *GetProfileFilePath(), Safety);
	if (!bLocalSavePending)
		return true;
	SecondsToNextTry = Pause;
	TellOfLackOfSpace();
	return false;
}

void UPG2ProfilesManager::TellOfLackOfSpace()
{
	APG2HUD* HUD = GameInstance.IsValid() ? GameInstance->GetMenuHUD() : nullptr;
	// Nobody is disturbed in the ring.
	if (bToldOfLackOfSpace || !HUD || !HUD->GetNavigation() || !HUD->GetNavigation()->GetCurrentPanel())
		return;
	bToldOfLackOfSpace = true;
	HUD->ShowPopupLackOfSpace();
}

void UPG2ProfilesManager::ReloadProfile()
{
	Flush();
	Profile->ResetToNewPlayer();
	LoadLocalProfile();
	TellEverybody();
}

void UPG2ProfilesManager::TellEverybody() const
{
	if (GameInstance.IsValid())
		GameInstance->TellProfileReplaced();
}

void UPG2ProfilesManager::ResetProfile(bool bFirst, bool bSave)
{
	Profile->ResetToNewPlayer();
	IFileManager::Get().Delete(*GetEarlierPath());
	// Nobody is rewarded for what he did before he began anew.
	Profile->SetCompareAccountDate(true);
	Profile->SetCreationTime(FMath::Max<int64>(ServerTime::GetNow(), 0));
	if (UPG2ControllerTimedEvents* TimedEvents =
			GameInstance.IsValid() ? GameInstance->GetControllerTimedEvents() : nullptr)
	{
		TimedEvents->ClearTimedEvents();
		GameInstance->GetControllerGameEvents()->ClearOccurrences();
		GameInstance->GetControllerAchievements()->ClearProgress();
		GameInstance->GetControllerAnalytics()->ResetUserProperties();
	}
	TellEverybody();
	// The game is about to be closed, and others shan't see the old player for ever.
	if (const UPG2ControllerServer* Server = GetCheckedInServer())
		Server->GetCustomDataManager()->Hurry();
	if (bSave)
		Profile->Save(bFirst, !bFirst);
}
