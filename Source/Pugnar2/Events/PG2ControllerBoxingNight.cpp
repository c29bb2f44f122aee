#include "Events/PG2ControllerBoxingNight.h"

#include "Career/CareerTableSelection.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/Deeds.h"
#include "Events/EventFights.h"
#include "EventScreens/PG2PanelBoxingNightLeaderboard.h"
#include "EventScreens/PG2PopupBoxingNight.h"
#include "EventScreens/PG2PopupBoxingNightUnlocked.h"
#include "Events/PG2TournamentService.h"
#include "EventScreens/PG2BoxingNightUnlockedPopup.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("BoxingNightConfig");
constexpr int32 MostNights = 10;
constexpr int32 MostOpponents = 10;

FString GetNightKey(int32 Number)
{
	return FString::Printf(TEXT("BN%d_"), Number);
}

FString GetBoxerKey(int32 Night, int32 Number)
{
	return FString::Printf(TEXT("BN%d_Boxer%d_"), Night, Number);
}

/** "+5" and "5.5" are numbers, too. Nothing counts as 0. */
TArray<int32> ReadNumbers(const FString& Text)
{
	TArray<int32> Numbers;
	for (const FString& Piece : PG2Utils::SplitString(Text, TEXT(","), false, true))
	{
		if (Piece.IsEmpty() || Piece.IsNumeric())
			Numbers.Add(FCString::Atoi(*Piece));
	}
	return Numbers;
}
}

void UPG2ControllerBoxingNight::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Career = InGameInstance->GetControllerCareer();
	// Whoever had come this far before isn't told any more.
	if (Career->GetTotalCareerProgress() >= UnlockInStage)
		GetProfile().SetBoxingNightUnlockedPopupShown(true);
	if (UPG2ControllerServer* Server = InGameInstance->GetControllerServer())
		Server->CallWhenOpen(this, [this] { SendBestTimes(); });
}

FKeyedRecord& UPG2ControllerBoxingNight::GetUnsentTimes() const
{
	return GetProfile().GetNamedRecord(TEXT("BoxingNightTimes"));
}

UPG2PlayerProfile& UPG2ControllerBoxingNight::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

// --- Configuration

void UPG2ControllerBoxingNight::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FConfigSection Settings(Online, ConfigSection);
	Nights.Empty();
	for (int32 Number = 1; Number <= MostNights; ++Number)
	{
		const FString Arena = Settings.GetString(GetNightKey(Number) + TEXT("Arena"));
		if (Arena.IsEmpty())
			break;
		Nights.Add(ReadNight(Number, Arena));
	}
	BeltStatsBonus = ReadNumbers(Settings.GetString(TEXT("BeltStatsBonus"), TEXT("5, 10, 15, 20, 25, 30")));
	bFeatureEnabled = Settings.GetBool(TEXT("FeatureEnabled"));
	UnlockInStage = Settings.GetInt(TEXT("UnlockInStage"), 5);
	bTutorialEnabled = Settings.GetBool(TEXT("TutorialEnabled"), true);
	if (const UPG2ControllerSegmentation* Segmentation = GameInstance->GetControllerSegmentation())
		RefreshSegmentedArenas(
			[Segmentation](const FString& Key) { return Segmentation->GetParamString(Key, FString(), ConfigSection); });
}

FCareerEventSettings UPG2ControllerBoxingNight::ReadNight(int32 Number, const FString& Arena) const
{
	FCareerEventSettings Night;
	Night.SetEventWord(TEXT("BoxingNight"));
	Night.DisplayName = GetText(TEXT("CAREER"), FString::Printf(TEXT("BOXING_NIGHT_%d"), Number));
	Night.Arena = Arena;
	Night.BaseRewards[0] = TEXT("BoxingNightBelt") + FString::FromInt(Number);
	for (int32 Boxer = 1; Boxer <= MostOpponents; ++Boxer)
	{
		FEventOpponent Opponent = ReadOpponent(GetBoxerKey(Number, Boxer));
		if (Opponent.Name.IsEmpty())
			break;
		Night.Opponents.Add(MoveTemp(Opponent));
	}
	return Night;
}

FEventOpponent UPG2ControllerBoxingNight::ReadOpponent(const FString& Key) const
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const auto ReadElement = [&](int32 Index)
	{ return Settings.GetStringFromList(Key + TEXT("Profile"), ConfigSection, Index); };
	FEventOpponent Opponent = EventFights::MakeOpponent(ReadElement(0), *GameInstance,
		[&ReadElement](EventFights::EOpponentEntry Element) { return ReadElement(static_cast<int32>(Element) + 1); });
	Opponent.ItemIds = Settings.GetStringArray(Key + TEXT("Items"), ConfigSection);
	Opponent.Appearance = FFighterAppearance::FromHexCode(Settings.GetString(Key + TEXT("Morphs"), ConfigSection));
	Opponent.Country = Settings.GetString(Key + TEXT("Country"), ConfigSection, Opponent.Country);
	Opponent.Arena = Settings.GetString(Key + TEXT("Arena"), ConfigSection);
	return Opponent;
}

void UPG2ControllerBoxingNight::RefreshSegmentedArenas(TFunctionRef<FString(const FString& Key)> FindText)
{
	const auto Replace = [&FindText](FString& Arena, const FString& Key)
	{
		const FString Text = FindText(Key + TEXT("Arena"));
		if (!Text.IsEmpty())
			Arena = Text;
	};
	for (int32 Night = 0; Night < Nights.Num(); ++Night)
	{
		Replace(Nights[Night].Arena, GetNightKey(Night + 1));
		for (int32 Boxer = 0; Boxer < Nights[Night].Opponents.Num(); ++Boxer)
			Replace(Nights[Night].Opponents[Boxer].Arena, GetBoxerKey(Night + 1, Boxer + 1));
	}
}

bool UPG2ControllerBoxingNight::IsCareerChapterCompleted(int32 Chapter) const
{
	const FCareerTableSelection Selection(*Career->GetNewCareerManager(), false);
	return Career->GetNewCareerManager()->IsChapterCompleted(Chapter);
}

bool UPG2ControllerBoxingNight::IsUnlocked() const
{
	return bFeatureEnabled
		&& (Career->GetTotalCareerProgress() >= UnlockInStage || Career->GetNewCareerManager()->IsFirstTableFinished());
}

const FCareerEventSettings* UPG2ControllerBoxingNight::GetNight(int32 Night) const
{
	return Nights.IsValidIndex(Night) ? &Nights[Night] : nullptr;
}

int32 UPG2ControllerBoxingNight::GetNightOpponentCount(int32 Night) const
{
	return Nights.IsValidIndex(Night) ? Nights[Night].Opponents.Num() : 0;
}

bool UPG2ControllerBoxingNight::HasProfileEntry(int32 Night) const
{
	return GetProfile().ContainsBoxingNightId(Night);
}

int32 UPG2ControllerBoxingNight::GetFightsWon(int32 Night) const
{
	return GetProfile().GetBoxingNightResult(Night) + GetLastChance(Night);
}

int32 UPG2ControllerBoxingNight::GetBestSeconds(int32 Night) const
{
	return GetProfile().GetBoxingNightCounter(Night);
}

// --- What a night brings

int32 UPG2ControllerBoxingNight::GetBeltStatsBonus(int32 Night) const
{
	return BeltStatsBonus.IsValidIndex(Night) ? BeltStatsBonus[Night] : 0;
}

int32 UPG2ControllerBoxingNight::GetBeltStatsBonusOf(const UPG2PlayerProfile& Profile) const
{
	for (int32 Night = BeltStatsBonus.Num() - 1; Night >= 0; --Night)
	{
		if (Profile.ContainsBoxingNightId(Night))
			return BeltStatsBonus[Night];
	}
	return 0;
}

int32 UPG2ControllerBoxingNight::GetBaseCoinsReward(int32 Night, EFightResult Result) const
{
	constexpr int32 UsualCoins = 200;
	const int32 Coins = GameInstance->GetControllerOnlineSettings()->GetIntFromList(
		TEXT("BaseCoinsReward"), ConfigSection, Night, UsualCoins);
	const bool bLost = Result == EFightResult::EFR_Lose || Result == EFightResult::EFR_LoseByKD;
	return bLost ? Coins / 2 : Coins;
}

bool UPG2ControllerBoxingNight::AreLeaderboardsEnabled() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("LeaderboardsEnabled"), ConfigSection, true);
}

int32 UPG2ControllerBoxingNight::GetLeaderboardId(int32 Night) const
{
	return GameInstance->GetControllerOnlineSettings()->GetIntFromList(TEXT("LeaderboardIds"), ConfigSection, Night);
}

// --- The run

bool UPG2ControllerBoxingNight::IsNightJustCompleted() const
{
	return IsWonInRing(Career->GetLastFightResult()) && CurrentFightIndex == 0;
}

bool UPG2ControllerBoxingNight::StartNight(int32 Night)
{
	if (!Nights.IsValidIndex(Night) || Nights[Night].Opponents.IsEmpty())
		return false;
	CurrentNightIndex = Night;
	CurrentFightIndex = FMath::Clamp(GetFightsWon(Night), 0, Nights[Night].Opponents.Num() - 1);
	FCareerEventSettings Fight = Nights[Night];
	// There is one of each.
	if (HasProfileEntry(Night))
		Fight.BaseRewards[0].Empty();
	EventFights::Open(*GameInstance, Fight);
	return true;
}

FKeyedRecord& UPG2ControllerBoxingNight::GetLastChances() const
{
	return GetProfile().GetNamedRecord(TEXT("BoxingNightLastChances"));
}

int32 UPG2ControllerBoxingNight::GetLastChance(int32 Night) const
{
	return GetLastChances().GetInt(FString::FromInt(Night));
}

void UPG2ControllerBoxingNight::StoreRun(int32 FightsWon, int32 Seconds) const
{
	GetLastChances().Remove(FString::FromInt(CurrentNightIndex));
	GetProfile().SetBoxingNightResult(CurrentNightIndex, FightsWon);
	GetProfile().SetBoxingNightProgress(CurrentNightIndex, Seconds);
}

void UPG2ControllerBoxingNight::OnFightStarting()
{
	RunTime = GetProfile().GetBoxingNightProgress(CurrentNightIndex);
	StoreRun(0, 0);
	GetProfile().Save();
}

int32 UPG2ControllerBoxingNight::GetFightSeconds() const
{
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	int32 Seconds = 0;
	for (int32 Round = 0; Fight && Round <= Fight->GetCurrentRound(); ++Round)
	{
		if (Fight->PlayerRoundStatistics.IsValidIndex(Round))
			Seconds += Fight->ServerFightConfig.RoundLength - Fight->PlayerRoundStatistics[Round].Timeleft;
	}
	return Seconds;
}

void UPG2ControllerBoxingNight::OnFightFinished()
{
	if (!Nights.IsValidIndex(CurrentNightIndex))
		return;
	const EFightResult Result = Career->GetLastFightResult();
	bBeltNew = false;
	if (IsWonInRing(Result))
		WinFight();
	else
		GetProfile().SetBoxingNightProgress(CurrentNightIndex, RunTime);
	if (Result == EFightResult::EFR_Lose || Result == EFightResult::EFR_LoseByKD)
		GetLastChances().SetInt(FString::FromInt(CurrentNightIndex), std::exchange(CurrentFightIndex, 0));
	GetProfile().SetBoxingNightResult(CurrentNightIndex, CurrentFightIndex);
	GetProfile().Save();
}

void UPG2ControllerBoxingNight::WinFight()
{
	const int32 Seconds = RunTime + GetFightSeconds();
	GetProfile().SetBoxingNightProgress(CurrentNightIndex, Seconds);
	++CurrentFightIndex;
	RaiseProgress();
	if (CurrentFightIndex >= GetNightOpponentCount(CurrentNightIndex))
		WinNight(Seconds);
}

void UPG2ControllerBoxingNight::WinNight(int32 Seconds)
{
	const int32 Best = GetBestSeconds(CurrentNightIndex);
	if (Best <= 0 || Seconds < Best)
		GetProfile().SetBoxingNightCounter(CurrentNightIndex, Seconds);
	bBeltNew = !HasProfileEntry(CurrentNightIndex);
	GetProfile().AddBoxingNightId(CurrentNightIndex);
	GetProfile().SetBoxingNightProgress(CurrentNightIndex, 0);
	CurrentFightIndex = 0;
	GetUnsentTimes().SetInt(FString::FromInt(CurrentNightIndex), 1);
	SendBestTime(CurrentNightIndex);
	Deeds::Tell(GameInstance.Get(), EDeed::BoxingNightWon);
}

void UPG2ControllerBoxingNight::SendBestTimes() const
{
	for (int32 Night = 0; Night < Nights.Num(); ++Night)
	{
		if (GetUnsentTimes().GetInt(FString::FromInt(Night)) != 0)
			SendBestTime(Night);
	}
}

void UPG2ControllerBoxingNight::SendBestTime(int32 Night) const
{
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	if (!Server || !AreLeaderboardsEnabled())
		return;
	const int32 Board = GetLeaderboardId(Night);
	// Scores can only be added to. Without an answer it is asked again at the next check-in.
	Server->RequestStandings(TEXT("GP"), FPG2StandingsQuery::OfPlayer(Board),
		[Weak = TWeakObjectPtr<const UPG2ControllerBoxingNight>(this), Night, Board](
			bool bSuccess, const TArray<FPG2Standing>& Standings)
		{
			if (!bSuccess || !Weak.IsValid() || !IPG2TournamentService::Get())
				return;
			// It may have been asked twice.
			if (Weak->GetUnsentTimes().GetInt(FString::FromInt(Night)) == 0)
				return;
			// He may have won again meanwhile.
			const int32 Best = Weak->GetBestSeconds(Night);
			const int32 Known = Standings.IsEmpty() ? 0 : Standings[0].Score;
			// Another device may have been quicker.
			if (Known <= 0 || Best < Known)
				IPG2TournamentService::Get()->AddScore(Board, Best - Known);
			Weak->GetUnsentTimes().Remove(FString::FromInt(Night));
			Weak->GetProfile().Save();
		});
}

void UPG2ControllerBoxingNight::RaiseProgress()
{
	const TCHAR* const Record = TEXT("BNP");
	int32 Before = 0, All = 0;
	for (int32 Night = 0; Night < Nights.Num(); ++Night)
	{
		Before += Night < CurrentNightIndex ? GetNightOpponentCount(Night) : 0;
		All += GetNightOpponentCount(Night);
	}
	const float Percent = static_cast<float>(CurrentFightIndex + Before) * 100.0f / static_cast<float>(All);
	FKeyedRecord& Records = GetProfile().GetFightStatsData();
	if (Percent > Records.GetFloat(Record))
		Records.SetFloat(Record, Percent);
}

void UPG2ControllerBoxingNight::ContinueRun()
{
	if (GetLastChanceFightCount() < 1)
		return;
	CurrentFightIndex = GetLastChanceFightCount();
	StoreRun(CurrentFightIndex, GetProfile().GetBoxingNightProgress(CurrentNightIndex));
	GetProfile().Save();
}

void UPG2ControllerBoxingNight::GiveUpRun()
{
	if (CurrentNightIndex != INDEX_NONE)
	{
		StoreRun(0, 0);
		GetProfile().Save();
	}
	RunTime = CurrentFightIndex = 0;
}

void UPG2ControllerBoxingNight::ShowLastChancePopup()
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (HUD && GetLastChanceFightCount() > 0
		&& !HUD->GetPopupController()->IsPopupOfClassShown(UPG2PopupBoxingNight::StaticClass()))
		HUD->GetPopupController()->ShowPopup(UPG2PopupBoxingNight::Create(HUD->GetPopupController()));
}

void UPG2ControllerBoxingNight::ShowLeaderboard(int32 Night) const
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD)
		return;
	if (auto* Panel = HUD->GetNavigation()->FindPanel<UPG2PanelBoxingNightLeaderboard>())
		Panel->SetBoxingNight(Night);
	HUD->GetNavigation()->OpenPanel(TEXT("boxingNightLeaderboard"));
}

// --- The news

bool UPG2ControllerBoxingNight::IsUnlockedPopupActive() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("IsBNUnlockedPopupActive"), ConfigSection);
}

void UPG2ControllerBoxingNight::ShowUnlockedPopupIfDue(bool bChapterCompleted)
{
	if (!IsUnlocked())
		return;
	if (IsUnlockedPopupActive() && !GetProfile().IsBoxingNightUnlockedPopupShown())
		ShowUnlockedPopup();
	else if (bChapterCompleted && !Career->GetNewCareerManager()->IsSecondTableActive())
		ShowNextNightPopup();
}

void UPG2ControllerBoxingNight::ShowUnlockedPopup()
{
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
		UPG2BoxingNightUnlockedPopup::Open(*HUD);
}

void UPG2ControllerBoxingNight::ShowNextNightPopup()
{
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
		HUD->GetPopupController()->ShowPopup(UPG2PopupBoxingNightUnlocked::Create(HUD->GetPopupController()));
}
