#include "Events/PG2ControllerStarChampionshipMaster.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2ServerTournaments.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("StarChampionship");
constexpr int32 SecondsPerHour = 3600;
constexpr EStarChampionshipClass Classes[] = {EStarChampionshipClass::ESCC_OPEN_CLASS,
	EStarChampionshipClass::ESCC_HEAVY_WEIGHT_CLASS, EStarChampionshipClass::ESCC_BOXER_CLASS};

UPG2ControllerStarChampionshipMaster* Instance = nullptr;
}

UPG2ControllerStarChampionshipMaster* UPG2ControllerStarChampionshipMaster::Get()
{
	return Instance;
}

void UPG2ControllerStarChampionshipMaster::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Instance = this;
	BindServer();
	InGameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ControllerStarChampionshipMaster::OnReactivated);
}

void UPG2ControllerStarChampionshipMaster::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FConfigSection Settings(Online, ConfigSection);
	const auto ReadBool = [&Settings](const TCHAR* Key) { return Settings.GetBool(Key); };
	const auto ReadInt = [&Settings](const TCHAR* Key, int32 Default) { return Settings.GetInt(Key, Default); };
	bEnabled = ReadBool(TEXT("Enabled"));
	bNotificationEnabled = ReadBool(TEXT("NotificationEnabled"));
	bTutorialEnabled = ReadBool(TEXT("TutorialEnabled"));
	bSeparateStatsCounters = ReadBool(TEXT("SeperateStatsCounterEnabled"));
	UnlocksInStage = ReadInt(TEXT("UnlocksInStage"), 0);
	TournamentIds[0] = ReadInt(TEXT("OpenTournamentId"), 0);
	TournamentIds[1] = ReadInt(TEXT("HeavyWeightTournamentId"), 0);
	TournamentIds[2] = ReadInt(TEXT("BoxerTournamentId"), 0);
	QualifyingPlayersForDay = Settings.GetIntArray(TEXT("QualifyingPlayersForDay"), TEXT("1000, 500, 400, 300, 200"));
	StartDay = ReadInt(TEXT("StartDayOfWeekNumOfTournament"), 0);
	FightsPerRound = FMath::Max(ReadInt(TEXT("NumberOfFightsPerRound"), 24), 1);
	DebugDay = ReadInt(TEXT("DebugCurrentDayNum"), -1);
	DebugTournamentDay = ReadInt(TEXT("DebugCurrentTournamentDayNum"), -1);
	bDebugJoinOnStartDay = ReadBool(TEXT("DebugJoinOnStartDayNum"));
	DebugHour = ReadInt(TEXT("DebugCurrentDayHour"), -1);
	DebugMinute = ReadInt(TEXT("DebugCurrentDayMinute"), -1);
	bDebugNoRefresh = ReadBool(TEXT("DebugDisableAutomaticRefresh"));
	ReadBoxers();
}

void UPG2ControllerStarChampionshipMaster::BeginDestroy()
{
	if (Instance == this)
		Instance = nullptr;
	Super::BeginDestroy();
}

/** "Boxers" has their names, and under each name there are four statistics, a weight and a body. */
void UPG2ControllerStarChampionshipMaster::ReadBoxers()
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	Boxers.Empty();
	for (const FString& Name : Settings.GetStringArray(TEXT("Boxers"), ConfigSection))
	{
		FStarChampionshipBoxer& Boxer = Boxers.AddDefaulted_GetRef();
		Boxer.Name = Name;
		for (int32 Stat = 0; Stat < FStarChampionshipState::StatCount; ++Stat)
			Boxer.Stats[Stat] = Settings.GetIntFromList(Name, ConfigSection, Stat);
		Boxer.WeightClass = ParseWeightClass(Settings.GetStringFromList(Name, ConfigSection, 4));
		// The player's own fighter comes as he is.
		if (Name != TEXT("default"))
			Boxer.ItemUID = Settings.GetStringFromList(Name, ConfigSection, 5);
	}
}

void UPG2ControllerStarChampionshipMaster::BindServer()
{
	UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	if (!Server || !Server->GetMessagesManager())
		return;
	Server->ApplyRemoteGameVersion(); // The configuration is there, or there would be no championship yet.
	Server->OnCheckedIn.AddWeakLambda(this, [this](int32) { RequestTournaments(); });
	Server->GetMessagesManager()->GetTournamentEndsMessages()->OnTournamentEnded.AddWeakLambda(this,
		[this, Server](const FJsonObject& Json, int32 Score, int32 Place)
		{
			const FPG2Tournament Ended =
				FServerTournaments::ReadTournament(Json, Server->GetConnection()->GetTimeLocks());
			for (const EStarChampionshipClass Class : Classes)
				GetStarChampionship(Class)->OnTournamentEnds(Ended, Score, Place);
		});
}

void UPG2ControllerStarChampionshipMaster::OnReactivated()
{
	if (!bDebugNoRefresh)
		RequestTournaments();
}

void UPG2ControllerStarChampionshipMaster::RequestTournaments() const
{
	for (const EStarChampionshipClass Class : Classes)
	{
		if (UPG2ControllerStarChampionship* Championship = GetStarChampionship(Class))
			Championship->RequestTournaments();
	}
}

// --- Classes

UPG2ControllerStarChampionship* UPG2ControllerStarChampionshipMaster::GetStarChampionship(
	EStarChampionshipClass Class) const
{
	switch (Class)
	{
	case EStarChampionshipClass::ESCC_BOXER_CLASS:
		return GameInstance->GetControllerStarChampionshipBoxerClass();
	case EStarChampionshipClass::ESCC_HEAVY_WEIGHT_CLASS:
		return GameInstance->GetControllerStarChampionshipHeavyWeightClass();
	default:
		return GameInstance->GetControllerStarChampionshipOpenClass();
	}
}

const TCHAR* UPG2ControllerStarChampionshipMaster::GetClassSection(EStarChampionshipClass Class)
{
	static const TCHAR* const Sections[] = {TEXT("StarChampionshipOpenClass"), TEXT("StarChampionshipHeavyWeightClass"),
		TEXT("StarChampionshipBoxerClass"), TEXT("")};
	return Sections[static_cast<int32>(Class)];
}

int32 UPG2ControllerStarChampionshipMaster::GetTournamentIdForClass(EStarChampionshipClass Class) const
{
	return Class == EStarChampionshipClass::ESCC_NONE ? -1 : TournamentIds[static_cast<int32>(Class)];
}

FString UPG2ControllerStarChampionshipMaster::GetWeightClassTitle(EStarChampionshipClass Class) const
{
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	FText Title;
	switch (Class)
	{
	case EStarChampionshipClass::ESCC_OPEN_CLASS:
		Title = FText::FromStringTable(Texts, TEXT("OPEN"));
		break;
	case EStarChampionshipClass::ESCC_HEAVY_WEIGHT_CLASS:
		Title = FText::FromStringTable(Texts, TEXT("HEAVYWEIGHT"));
		break;
	case EStarChampionshipClass::ESCC_BOXER_CLASS:
		Title = FText::FromStringTable(TEXT("STABLES"), TEXT("BOXER"));
		break;
	default:
		return FString();
	}
	return Title.ToString() + TEXT(" ") + GetText(Texts, TEXT("CLASS"));
}

bool UPG2ControllerStarChampionshipMaster::IsChampionshipAvailable() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!bEnabled || !Career || Career->GetTotalCareerProgress() < UnlocksInStage)
		return false;
	for (const EStarChampionshipClass Class : Classes)
	{
		const UPG2ControllerStarChampionship* Championship = GetStarChampionship(Class);
		if (Championship && Championship->IsAvailable()
			&& (Championship->GetActiveTournament() || Championship->HasJoined()))
			return true;
	}
	return false;
}

FStarChampionshipBoxer UPG2ControllerStarChampionshipMaster::FindSCBoxer(const FString& Name) const
{
	const FStarChampionshipBoxer* Found =
		Boxers.FindByPredicate([&Name](const FStarChampionshipBoxer& Boxer) { return Boxer.Name == Name; });
	return Found ? *Found : FStarChampionshipBoxer();
}

FString UPG2ControllerStarChampionshipMaster::GetBoxerTitle(const FStarChampionshipBoxer& Boxer) const
{
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	if (!Boxer.ItemUID.IsEmpty())
		return GameInstance->GetControllerOnlineSettings()->GetGlossetText(TEXT("SKINS"), Boxer.ItemUID);
	return Fighter ? GetShownName(*Fighter).ToUpper() : FString();
}

bool UPG2ControllerStarChampionshipMaster::IsBoxerOwned(const FStarChampionshipBoxer& Boxer) const
{
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	return Boxer.ItemUID.IsEmpty()
		|| (Fighter && Fighter->HasItem(ECustomizableAppearanceType::ECAT_Body, Boxer.ItemUID));
}

EStarChampionshipWeightClass UPG2ControllerStarChampionshipMaster::ParseWeightClass(const FString& Text)
{
	if (Text.Contains(TEXT("HeavyWeightClass")))
		return EStarChampionshipWeightClass::ESCWC_HEAVY;
	if (Text.Contains(TEXT("MediumWeightClass")))
		return EStarChampionshipWeightClass::ESCWC_MEDIUM;
	return Text.Contains(TEXT("LightWeightClass")) ? EStarChampionshipWeightClass::ESCWC_LIGHT
												   : EStarChampionshipWeightClass::ESCWC_NONE;
}

// --- Time

int32 UPG2ControllerStarChampionshipMaster::GetFightSlotSeconds() const
{
	constexpr int32 HoursPerDay = 24;
	return FMath::Max(HoursPerDay / FightsPerRound, 1) * SecondsPerHour;
}

int32 UPG2ControllerStarChampionshipMaster::GetSecondsToNextDay(int64 Time)
{
	return SecondsPerDay - static_cast<int32>(Time % SecondsPerDay);
}

int32 UPG2ControllerStarChampionshipMaster::GetSecondsToNextFight(int64 Time) const
{
	const int32 Slot = GetFightSlotSeconds();
	return (Slot - static_cast<int32>(Time % SecondsPerDay) % Slot) % Slot;
}

int64 UPG2ControllerStarChampionshipMaster::GetTimeOfDay(int64 Time) const
{
	constexpr int32 SecondsPerMinute = 60;
	if (DebugHour < 0 || DebugMinute < 0)
		return Time;
	return Time - Time % SecondsPerDay + DebugHour * SecondsPerHour + DebugMinute * SecondsPerMinute;
}

int32 UPG2ControllerStarChampionshipMaster::GetToday(int64 Now) const
{
	return DebugDay >= 0 ? DebugDay : PG2Utils::GetWeekDayFromUnixTime(Now);
}
