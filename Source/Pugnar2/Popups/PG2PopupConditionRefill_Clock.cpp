#include "Popups/PG2PopupConditionRefill.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFillBar.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2ControllerRefillEnergyWidgets.h"
#include "Popups/PG2PopupConditionWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"
#include "World/World.h"

namespace
{
const FName CostParam = TEXT("Cost");
/** Enough for any condition to be full. */
constexpr int64 Forever = 1000000000;
/** In seconds, with its breaks. */
constexpr int64 LongestFight = 1800;
const TCHAR* const CountdownTween = TEXT("ConditionBarUpdate");
}

UPG2ControllerTimedEvents* UPG2PopupConditionRefill::GetTimedEvents() const
{
	return GetGameInstance().GetControllerTimedEvents();
}

bool UPG2PopupConditionRefill::IsConditionUnlimited() const
{
	return GetProfile().HasUnlimitedCondition();
}

int32 UPG2PopupConditionRefill::GetPointSeconds(int32 MissingPoints) const
{
	const UPG2ControllerRangeValues* Ranges = GetGameInstance().GetControllerRangeValues();
	return Ranges ? FMath::Max(Ranges->GetEnergyRefillTime(MissingPoints + 1), 0) : 0;
}

int32 UPG2PopupConditionRefill::ComputeRegeneratedLevel(int64 ElapsedSeconds, float& OutProgress) const
{
	const int32 Slots = GetProfile().GetMaxCondition();
	OutProgress = 0.0f;
	for (int32 Level = 0; Level < Slots; ++Level)
	{
		const int32 Needed = GetPointSeconds(Slots - Level);
		if (Needed == 0)
			break;
		if (ElapsedSeconds < Needed)
		{
			OutProgress = FMath::Max(static_cast<float>(ElapsedSeconds) / static_cast<float>(Needed), 0.0f);
			return Level;
		}
		ElapsedSeconds -= Needed;
	}
	return Slots;
}

int64 UPG2PopupConditionRefill::GetSecondsForLevel(int32 Level, float Progress) const
{
	const int32 Slots = GetProfile().GetMaxCondition();
	const int32 Next = Level < Slots ? GetPointSeconds(Slots - Level) : 0;
	if (Next == 0)
		return Forever;
	int64 Seconds = 0;
	for (int32 Point = 0; Point < Level; ++Point)
		Seconds += GetPointSeconds(Slots - Point);
	return Seconds + FMath::RoundToInt(static_cast<float>(Next) * Progress);
}

void UPG2PopupConditionRefill::UpdateCondition()
{
	constexpr float RetrySeconds = 1.0f;
	UPG2PlayerProfile& Profile = GetProfile();
	const int32 Before = Profile.GetCondition();
	int64 Now = 0;
	if (!GetTimedEvents())
		return;
	if (!GetTimedEvents()->GetServerTime(Now))
		return Owner->GetWorldTimerManager().SetTimer(
			RetryTimer, this, &UPG2PopupConditionRefill::UpdateCondition, RetrySeconds);

	// Whoever was full didn't rest for the fight that he pays now.
	const bool bWasFull = Before >= Profile.GetMaxCondition();
	const bool bPays = GetTimedEvents()->GetEventOfType(ETimedEvent::Fight);
	const int64 FightStart = bPays ? PayForFight(Now) : Now;
	// Whoever left the game in the middle of it has rested since.
	const int64 AfterFight = FMath::Max<int64>(Now - FightStart - LongestFight, 0);
	float Progress = 0.0f;
	const int32 Level =
		IsConditionUnlimited() ? Profile.GetMaxCondition() : Rest(bWasFull ? 0 : FightStart, AfterFight, Progress);
	GetTimedEvents()->RemoveTimedEvents(ETimedEvent::Rest);
	GetTimedEvents()->AddTimedEvent(
		{.Type = ETimedEvent::Rest, .StartTime = Now - GetSecondsForLevel(Level, Progress), .EndTime = Now});
	Profile.SetCurrentCondition(Level);
	if (Level != Before)
		Profile.Save();
	if (Level == 0 && Before > 0)
		GetGameInstance().GetControllerAnalytics()->LogDesignEvent(TEXT("[Profile] Lack of condition"), {});
	StartCountdown(Level, Progress);
	RefreshView();
	if (bPays && !GetTimedEvents()->GetEventOfType(ETimedEvent::Fight))
		GetTimedEvents()->OnBackFromFight.Broadcast();
}

int32 UPG2PopupConditionRefill::Rest(int64 Until, int64 AfterFight, float& OutProgress) const
{
	const FTimedEvent* Anchor = GetTimedEvents()->GetEventOfType(ETimedEvent::Rest);
	const int32 Slots = GetProfile().GetMaxCondition();
	const int32 Condition = FMath::Clamp(GetProfile().GetCondition(), 0, Slots);
	if (!Anchor || Condition == Slots)
		return Slots;
	// Others give and take points, too. What is given comes in place of the point that was on its way.
	float Progress = 0.0f;
	if (ComputeRegeneratedLevel(Anchor->EndTime - Anchor->StartTime, Progress) < Condition)
		Progress = 0.0f;
	// A clock that was put back takes nothing away.
	const int64 Seconds = FMath::Max<int64>(Until - Anchor->EndTime, 0) + AfterFight;
	return ComputeRegeneratedLevel(GetSecondsForLevel(Condition, Progress) + Seconds, OutProgress);
}

void UPG2PopupConditionRefill::RecordFightStart()
{
	int64 Now = 0;
	UPG2ControllerCondition* Condition = GetGameInstance().GetControllerCondition();
	if (!Condition || !GetTimedEvents() || !GetTimedEvents()->GetServerTime(Now))
		return;
	// Free is free, also when that ends during the fight.
	const int32 Cost = IsConditionUnlimited() ? 0 : Condition->GetFightConditionCost();
	GetTimedEvents()->RemoveTimedEvents(ETimedEvent::Fight);
	GetTimedEvents()->AddTimedEvent({.Type = ETimedEvent::Fight,
		.StartTime = Now,
		.EndTime = Now,
		.Params = {{.Name = CostParam, .IntValue = Cost}}});
}

int64 UPG2PopupConditionRefill::PayForFight(int64 Now)
{
	FTimedEvent Fight = *GetTimedEvents()->GetEventOfType(ETimedEvent::Fight);
	const FGameEventParam* Param = Fight.FindParam(CostParam);
	const int32 Cost = Param ? Param->IntValue : 0;
	const bool bFree = Param && Cost <= 0;
	GetTimedEvents()->RemoveTimedEvents(ETimedEvent::Fight);
	if (GetGameInstance().bFightLevelRequested)
	{
		// Whoever still waits for the ring isn't back from it, but pays only once.
		if (!bFree)
			Fight.Params.Empty();
		GetTimedEvents()->AddTimedEvent(Fight);
	}
	if (Cost <= 0)
		return bFree ? Now : Fight.StartTime;
	if (!IsConditionUnlimited())
		GetProfile().RefillCondition(-Cost);
	if (UPG2TopBarWidget* TopBar = GetHUD()->GetNavigation()->TopBar)
		TopBar->FlashCondition();
	return Fight.StartTime;
}

void UPG2PopupConditionRefill::SetConditionSlots(int32 NewSlots, bool bRefill)
{
	// Whoever has no end to it doesn't count.
	const bool bTell = !IsConditionUnlimited(), bWidget = IsNewerPopupUsed();
	bLevelUpShown = bTell && !bWidget;
	GetProfile().SetMaxCondition(NewSlots);
	if (bRefill)
		GetProfile().RefillCondition(NewSlots);
	UpdateCondition();
	GetProfile().Save();
	GetGameInstance().GetControllerAnalytics()->LogEvent(
		TEXT("condition.levelUp"), {.Integers = {{TEXT("conditionSlots"), NewSlots}}});
	if (bTell && bWidget)
		UPG2PopupConditionWidget::Announce(*GetHUD());
}

void UPG2PopupConditionRefill::UpdateMaxCondition()
{
	const int32 Slots = ComputeConditionSlots();
	if (Slots > GetProfile().GetMaxCondition())
		SetConditionSlots(Slots, true);
	else if (Slots >= 1)
		GetProfile().SetMaxCondition(Slots);
}

int32 UPG2PopupConditionRefill::ComputeConditionSlots() const
{
	constexpr int32 LastChapter = 6, MemberSlots = 2;
	const UPG2GameInstance& Game = GetGameInstance();
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	if (!Career)
		return 0;
	int32 Slots = Career->ComputeMaxEnergy();
	if (GetProfile().IsNewEnergySystem())
	{
		const bool bAllDone = Career->GetNewCareerManager()->IsFirstTableFinished();
		const int32 Chapter = bAllDone ? LastChapter : Career->GetFurthestContinent() + 1;
		const auto GetNumber = [&Game](const FString& Key)
		{
			// Where nobody is sorted into groups, what holds for everybody: members have paid for their points.
			return FPG2PlayerParameters(Game).GetInt(
				Key, Game.GetControllerOnlineSettings()->GetInt(Key, SegmentationFeaturesGroup));
		};
		Slots = GetNumber(FString::Printf(TEXT("Energy%dChapter"), Chapter));
		if (Slots == 0 && Chapter >= LastChapter)
			Slots = GetNumber(TEXT("MaxEnergy"));
	}
	if (Slots < 1)
		return Slots;
	const UPG2ControllerStore* Store = Game.GetControllerStore();
	// Who is both gets them once.
	const UPG2VipManager* Vips = UPG2VipManager::Find(&Game);
	const bool bMember =
		(Vips && Vips->GetConditionSlots() > 0) || (Store && Store->IsSubscriptionActive(StoreSubscription_Any));
	return Slots + (bMember ? MemberSlots : 0);
}

void UPG2PopupConditionRefill::StartCountdown(int32 Level, float Progress)
{
	const int32 Missing = GetProfile().GetMaxCondition() - Level;
	Owner->TweenManager->RemoveTweens(this, CountdownTween);
	if (Missing <= 0)
	{
		SecondsLeft = 0;
		TimeText->SetText(FString());
		ProgressBar->SetFillValue(0, UPG2ControlFillBar::Full);
		return;
	}
	NextPointSeconds = FMath::Max(GetPointSeconds(Missing), 1);
	const float Seconds = static_cast<float>(NextPointSeconds);
	Owner->TweenManager->AddTween(this, CountdownTween,
		TDelegate<void(float)>::CreateUObject(this, &UPG2PopupConditionRefill::OnCountdownTick), Seconds, 0.0f,
		{.Duration = Seconds,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2PopupConditionRefill::OnCountdownFinished)},
		Seconds * Progress);
}

void UPG2PopupConditionRefill::OnCountdownTick(float NewSecondsLeft)
{
	const int32 Seconds = FMath::TruncToInt(NewSecondsLeft);
	if (Seconds == SecondsLeft)
		return;
	const bool bFirst = std::exchange(SecondsLeft, Seconds) == 0;
	const UPG2ControllerRefillEnergyWidgets* Widgets = GetGameInstance().GetControllerRefillEnergyWidgets();
	if (!bFirst && !bVideoRuns && (bVisible || (Widgets && Widgets->PopupConditionWidget)))
		InterfaceSound::Play(TEXT("CUE_timeOutAlert"));
	TimeText->SetText(FString::Printf(TEXT("%02d:%02d"), Seconds / 60, Seconds % 60));
	ProgressBar->SetFillValue(0, GetNextPointProgress());
	// Videos come and go.
	const FConditionOffer Offer = GetOffer();
	if (bVisible && (Offer.SinglePrice != ShownOffer.SinglePrice || Offer.FullPrice != ShownOffer.FullPrice))
		RefreshButtons();
	OnCountdown.Broadcast();
}

float UPG2PopupConditionRefill::GetNextPointProgress() const
{
	return NextPointSeconds > 0 ? 1.0f - static_cast<float>(SecondsLeft) / static_cast<float>(NextPointSeconds) : 0.0f;
}

void UPG2PopupConditionRefill::MoveAnchor()
{
	const FTimedEvent* Anchor = GetTimedEvents()->GetEventOfType(ETimedEvent::Rest);
	if (!Anchor)
		return;
	float Progress = 0.0f;
	ComputeRegeneratedLevel(Anchor->EndTime - Anchor->StartTime, Progress);
	const int64 Now = Anchor->EndTime + FMath::RoundToInt(static_cast<float>(NextPointSeconds) * (1.0f - Progress));
	GetTimedEvents()->RemoveTimedEvents(ETimedEvent::Rest);
	GetTimedEvents()->AddTimedEvent({.Type = ETimedEvent::Rest,
		.StartTime = Now - GetSecondsForLevel(GetProfile().GetCondition(), 0.0f),
		.EndTime = Now});
}

void UPG2PopupConditionRefill::OnCountdownFinished(UObject* Target, FName TweenName)
{
	int64 Now = 0;
	if (GetTimedEvents() && !GetTimedEvents()->GetServerTime(Now))
	{
		// Nobody waits for a server that doesn't answer.
		GetProfile().RefillCondition(1);
		MoveAnchor();
		StartCountdown(GetProfile().GetCondition(), 0.0f);
		RefreshView();
	}
	UpdateCondition();
	if (bVisible)
		PlayPointSound();
}
