#include "Events/PG2ControllerWinStreak.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Log.h"
#include "Object/TypeRegistry.h"
#include "Shared/ServerTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2StoreUtils.h"
#include "UMG/Common/PG2PopupWidget.h"

DEFINE_LOG_CATEGORY_STATIC(LogWinStreak, Log, All);

namespace
{
const TCHAR* const ConfigSection = TEXT("WinStreak");
const TCHAR* const RangeSectionPrefix = TEXT("WinStreakRange_");
/** The profile keeps the streak in a byte. */
constexpr int32 MostPoints = 255;
}

void UPG2ControllerWinStreak::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (bEnabled)
		OnProfileReplaced();
}

void UPG2ControllerWinStreak::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	BoostRanges.Empty();
	bEnabled = Settings.GetBool(TEXT("Enabled"), ConfigSection);
	bAffectAI = Settings.GetBool(TEXT("AffectAI"), ConfigSection);
	bAffectRewards = Settings.GetBool(TEXT("AffectRewards"), ConfigSection);
	bPreventionTillNextFight = Settings.GetBool(TEXT("PreventionTillNextFight"), ConfigSection);
	Denominator = Settings.GetInt(TEXT("Denominator"), ConfigSection);
	MaxPercent = Settings.GetInt(TEXT("MaxPercent"), ConfigSection, 125);
	DecayBasePeriod = Settings.GetInt(TEXT("DecayBasePeriod"), ConfigSection, SecondsPerDay);
	if (!bEnabled)
		return;

	TArray<TArray<ECareerEventType>> Categories;
	for (int32 Index = 0; Index < Settings.GetCount(TEXT("CategoriesAmount"), ConfigSection); ++Index)
	{
		TArray<ECareerEventType>& Types = Categories.AddDefaulted_GetRef();
		for (const FString& Word : Settings.GetStringArray(TEXT("Category_") + FString::FromInt(Index), ConfigSection))
			Types.Add(ParseCareerEventType(Word));
	}
	for (int32 Index = 0; Index < Settings.GetCount(TEXT("RangesAmount"), ConfigSection); ++Index)
		BoostRanges.Add(ReadRange(Settings, RangeSectionPrefix + FString::FromInt(Index), Categories));
}

void UPG2ControllerWinStreak::OnProfileReplaced()
{
	// The game was left in the middle of a fight.
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const bool bFights = Career && Career->IsFightOpen();
	if (bEnabled && !bFights && GetProfile().IsWinStreakLossPending())
		ResetStreak();
	ApplyDecay();
}

FBoostRange UPG2ControllerWinStreak::ReadRange(const UPG2ControllerOnlineSettings& Settings, const FString& Section,
	const TArray<TArray<ECareerEventType>>& Categories) const
{
	FBoostRange Range;
	Range.MaxBoostRange = Settings.GetInt(TEXT("MaxBoostRange"), Section);
	Range.LossPreventCost = Settings.GetInt(TEXT("LossPreventCost"), Section);
	Range.PerLevelAdditionalPreventCost = Settings.GetFloat(TEXT("PerLevelAdditionalPreventCost"), Section);
	Range.WinStreakLifetime = Settings.GetInt(TEXT("WinStreakLifetime"), Section);
	Range.DecayValue = Settings.GetInt(TEXT("DecayValue"), Section);
	Range.DecayTick = Settings.GetInt(TEXT("DecayTick"), Section);
	Range.bDecayPercent = Settings.GetBool(TEXT("bDecayPercent"), ConfigSection);

	const int32 ForAll = Settings.GetInt(TEXT("IncreasePerWin"), Section);
	for (const int32 Category : Settings.GetIntArray(TEXT("BoostCategory"), Section))
	{
		if (!Categories.IsValidIndex(Category))
			continue;
		const int32 ForCategory =
			Settings.GetInt(TEXT("IncreasePerWinCategory_") + FString::FromInt(Category), Section);
		for (const ECareerEventType Type : Categories[Category])
		{
			const int32 ForType =
				Settings.GetInt(FString(TEXT("IncreasePerWinMode_")) + FFightMode::Of(Type).ReportName, Section);
			if (!Range.IncreasePerWin.Contains(Type))
				Range.IncreasePerWin.Add(Type, ForType > 0 ? ForType : ForCategory > 0 ? ForCategory : ForAll);
		}
	}
	return Range;
}

void UPG2ControllerWinStreak::BeginDestroy()
{
	if (GameInstance.IsValid())
		GameInstance->GetTimerManager().ClearTimer(DecayRetryTimer);
	Super::BeginDestroy();
}

UPG2PlayerProfile& UPG2ControllerWinStreak::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

int32 UPG2ControllerWinStreak::GetProgressPercent() const
{
	return bEnabled && Denominator > 0 ? GetProfile().GetWinStreak() * 100 / Denominator : 0;
}

int32 UPG2ControllerWinStreak::GetExperienceBonus(const FString& Reward) const
{
	constexpr float Percent = 100.0f;
	if (PG2StoreUtils::ParseRewardType(Reward) != EPG2RewardType::XP)
		return 0;
	return FMath::CeilToInt(
		static_cast<float>(GetProgressPercent() * PG2StoreUtils::GetRewardAmount(Reward)) / Percent);
}

int32 UPG2ControllerWinStreak::FindBoostRangeIndex(int32 Value) const
{
	for (int32 Index = 0; Index < BoostRanges.Num(); ++Index)
	{
		if (BoostRanges[Index].MaxBoostRange > Value)
			return Index;
	}
	return BoostRanges.Num() - 1;
}

FBoostRange UPG2ControllerWinStreak::GetCurrentBoostRange() const
{
	const int32 Streak = GetProfile().GetWinStreak();
	const FBoostRange* Found = BoostRanges.FindByPredicate(
		[Streak](const FBoostRange& Range) { return Range.MaxBoostRange < 0 || Range.MaxBoostRange > Streak; });
	return Found ? *Found : FBoostRange();
}

int32 UPG2ControllerWinStreak::GetIncreasePerWin(ECareerEventType EventType) const
{
	return GetCurrentBoostRange().IncreasePerWin.FindRef(EventType);
}

void UPG2ControllerWinStreak::AddProgress(int32 Points)
{
	if (!bEnabled)
		return;
	UPG2PlayerProfile& Profile = GetProfile();
	Profile.SetWinStreakProtectionOffered(false);
	// A negative one is none.
	const int32 Most = MaxPercent < 0 ? MostPoints : FMath::Min(MaxPercent, MostPoints);
	Profile.SetWinStreak(static_cast<uint8>(FMath::Clamp(Profile.GetWinStreak() + Points, 0, Most)));
	Profile.Save();
}

bool UPG2ControllerWinStreak::OnFightResult(EFightResult Result, ECareerEventType EventType)
{
	if (!bEnabled)
		return false;
	UPG2PlayerProfile& Profile = GetProfile();
	if (Profile.IsWinStreakLossPending())
		ResetStreak();
	if (IsWonInRing(Result))
	{
		AddProgress(GetIncreasePerWin(EventType));
		return false;
	}
	if (Result != EFightResult::EFR_Lose && Result != EFightResult::EFR_LoseByKD)
		return false;

	// A second defeat takes away the streak that the first one left on offer.
	const bool bWorthKeeping = !Profile.IsWinStreakProtectionOffered() && Profile.GetWinStreak() > 0;
	Profile.SetWinStreakProtectionOffered(bWorthKeeping);
	if (!bWorthKeeping)
		Profile.SetLostWinStreak(0);
	Profile.SetWinStreak(0);
	Profile.Save();
	return bWorthKeeping;
}

void UPG2ControllerWinStreak::ApplyDecay()
{
	constexpr float RetrySeconds = 10.0f;
	const FBoostRange Range = GetCurrentBoostRange();
	if (!bEnabled || Range.WinStreakLifetime < 1)
		return;
	const int64 Now = ServerTime::GetNow();
	if (Now <= 0)
		return GameInstance->GetTimerManager().SetTimer(
			DecayRetryTimer, this, &UPG2ControllerWinStreak::ApplyDecay, RetrySeconds);

	UPG2PlayerProfile& Profile = GetProfile();
	const int64 LastChange = Profile.GetPastMoment(TEXT("WinStreakClock"), Profile.GetWinStreakChangeTime(), Now);
	const int64 Late = Now - LastChange - int64(Range.WinStreakLifetime) * DecayBasePeriod;
	const int64 Tick = int64(Range.DecayTick) * DecayBasePeriod;
	if (Late <= 0 || Range.DecayValue < 1 || Tick < 1)
		return;
	int32 Streak = Profile.GetWinStreak();
	// A streak never falls into the part below the one in which it was left.
	const int32 Least = FMath::Min(Streak, GetRangeStart(FindBoostRangeIndex(Streak)));
	for (int64 Steps = Late / Tick + 1; Steps > 0 && Streak > Least; --Steps)
	{
		const int32 Loss = Range.bDecayPercent ? Streak * 100 / Range.DecayValue : Range.DecayValue;
		if (Loss == 0)
			break;
		Streak = FMath::Max(Streak - Loss, Least);
	}
	Profile.SetWinStreak(static_cast<uint8>(Streak));
}

bool UPG2ControllerWinStreak::IsProtectionOffered() const
{
	return bEnabled && bPreventionTillNextFight && GetProfile().IsWinStreakProtectionOffered();
}

uint8 UPG2ControllerWinStreak::GetLostStreak() const
{
	return GetProfile().GetLostWinStreak();
}

int32 UPG2ControllerWinStreak::GetProtectionCost() const
{
	const int32 Lost = GetLostStreak();
	const int32 Index = FindBoostRangeIndex(Lost);
	if (Index == INDEX_NONE)
		return 0;
	const FBoostRange& Range = BoostRanges[Index];
	const float Additional = Index > 0 ? FMath::Max(Range.PerLevelAdditionalPreventCost, 0.0f) : 0.0f;
	return FMath::TruncToInt(
		Additional * static_cast<float>(Lost - GetRangeStart(Index)) + static_cast<float>(Range.LossPreventCost));
}

void UPG2ControllerWinStreak::BuyProtection()
{
	UPG2PlayerProfile& Profile = GetProfile();
	const uint8 Streak = Profile.GetLostWinStreak();
	Profile.SetWinStreakLossPending(false);
	Profile.SetWinStreakProtectionOffered(false);
	Profile.SetWinStreak(Streak);
	if (UPG2FighterProfile* Fighter = bAffectAI ? Profile.GetCurrentFighter() : nullptr)
		Fighter->BasicInfo.Record.SetWinningStreak(Streak);
	Profile.Save();
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (HUD && HUD->GetNavigation() && HUD->GetNavigation()->TopBar)
		HUD->GetNavigation()->TopBar->Refresh();
}

void UPG2ControllerWinStreak::ResetStreak()
{
	if (!bEnabled)
		return;
	GetProfile().SetWinStreakLossPending(false);
	GetProfile().SetWinStreak(0);
	GetProfile().Save();
}

void UPG2ControllerWinStreak::ShowWinStreakPopup()
{
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	if (WinStreakPopup || !Widgets)
		return;
	UClass* Usual = FindType<UClass>(TEXT("PG2PopupWinStreakWidget"));
	UClass* Class = Widgets->WinStreakWidgetClass;
	if (!Class || (Usual && !Class->IsChildOf(Usual)))
		Class = Usual;
	WinStreakPopup = UPG2PopupWidget::Make<UPG2PopupWidget>(GameInstance->GetMenuHUD(), Class);
	if (!WinStreakPopup)
		return;
	WinStreakPopup->Present();
	PG_LOG(LogWinStreak, Log, TEXT("UMG Shown: %s"), *WinStreakPopup->GetName());
}
