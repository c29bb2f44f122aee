#include "Training/PG2TutorialManager.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fight/PG2CustomModesManager.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/FindRow.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "Training/PG2PopupChooseParry.h"
#include "World/World.h"

namespace
{
const TCHAR* const RuleName = TEXT("Tutorial");

using enum ETutorialState;

/** Without a name it is the career's. */
const TMap<ETutorialState, const TCHAR*> LentSpecialMoves = {{ETS_FireworksPunches0, TEXT("SpecialMove_03")},
	{ETS_SpecialMove0, TEXT("SpecialMove_03")}, {ETS_SpecialMove16, TEXT("SpecialMove_06")},
	{ETS_SpecialMoveSimple, TEXT("SpecialMove_06")}, {ETS_RefillSpecialMove, nullptr}};

struct FStateBoosts
{
	ETutorialState State;
	/** Otherwise only the opponent has them. */
	bool bForBoth;
	float Value;
	TArray<EBoostEffect> Effects;
};

const TArray<EBoostEffect> Untiring = {EBoostEffect::EBE_HpStopConsumption,
	EBoostEffect::EBE_ConsciousnessStopConsumption, EBoostEffect::EBE_StaminaStopConsumption};

const FStateBoosts Boosts[] = {
	{ETS_FightState16, true, 2.0f, Untiring},
	{ETS_SecondFightState16, true, 2.0f, Untiring},
	// One punch is enough.
	{ETS_GettingDamage, false, 1000.0f,
		{EBoostEffect::EBE_DmgUpcutValue, EBoostEffect::EBE_DmgHookValue, EBoostEffect::EBE_DmgJabValue}},
};

/** What the sparring at the end of a lesson allows on top of punches. */
const TMap<int32, int32> SparringActions = {
	{1, 0x8000}, {2, 0x28000}, {3, 0x24000}, {4, 0x2C000}, {5, 0x2C000}, {7, 0xF2F000}, {8, 0xF6D000}};

/** Both begin the sparring as if it were their first round. */
void Refresh(APG2BoxerFight& Boxer)
{
	Boxer.ChangeMaxHealth(false, Boxer.TotalHealth);
	Boxer.ChangeHealth(false, Boxer.TotalHealth);
	Boxer.ChangeMaxStamina(false, Boxer.TotalStamina);
}

/** Whoever has won there doesn't begin with a lesson again. */
bool HasBegunStage(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	return Career
		&& Career->GetStageTierProgress(
			   Career->GetCurrentChapterIndex(), Career->GetCurrentStageIndex(), Career->GetCurrentTierIndex())
		> 0;
}
}

APG2GameStateFight* APG2TutorialManager::GetFight() const
{
	return GetGameStateFight(this);
}

APG2BoxerFight* APG2TutorialManager::GetPlayer() const
{
	return GetFight() ? GetFight()->GetBoxerPlayer() : nullptr;
}

APG2BoxerFight* APG2TutorialManager::GetOpponent() const
{
	return GetFight() ? GetFight()->GetBoxerOpponent() : nullptr;
}

ETutorialState APG2TutorialManager::GetCurrentState() const
{
	return IsRunning() ? Steps[StateIndex].State : ETutorialState::ETS_None;
}

bool APG2TutorialManager::TeachesToGetUp() const
{
	const ETutorialState State = GetCurrentState();
	return TutorialType == KnockdownType || State == ETutorialState::ETS_GettingDamage
		|| State == ETutorialState::ETS_KDMinigame;
}

FString APG2TutorialManager::GetText() const
{
	const FTutorialStep& Step = Steps[StateIndex];
	// A part without hints has the word for nothing as its only one.
	if (Step.Part && Step.Part->Hints.IsValidIndex(Step.PlaceInPart)
		&& Step.Part->Hints[Step.PlaceInPart] != TEXT("null"))
		return Step.Part->Hints[Step.PlaceInPart];
	// Each round has its own words.
	constexpr const TCHAR* RoundKeys[] = {TEXT("STG_0TXT8_1_15"), TEXT("STG_0TXT9_1_15"), TEXT("STG_0TXT10_1_15")};
	const int32 Round = FMath::Clamp(GetFight() ? GetFight()->RoundIndex : 0, 0, GetArrayCount(RoundKeys) - 1);
	const TCHAR* const Key = GetCurrentState() == ETS_Stage01Fight17 ? RoundKeys[Round] : GetScript().TextKey;
	if (!GetScript().TextSection)
		return GetLessonText(Key);
	return GetPG2GameInstance()->GetControllerOnlineSettings()->GetGlossetText(GetScript().TextSection, Key);
}

bool APG2TutorialManager::CanSkip() const
{
	const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings();
	// His special move is the end of it anyway.
	return bIsInStage0 && GetCurrentState() != ETS_Stage0Cinematic16
		&& GetScript().Gesture != ETutorialGesture::SpecialMove && Settings
		&& Settings->GetBool(TEXT("isSkipActive"), TEXT("FirstTutorialConfig"), false);
}

FTutorialView APG2TutorialManager::GetView() const
{
	if (!IsRunning())
		return {};
	const FTutorialScript& Script = GetScript();
	FTutorialView View;
	constexpr int32 MostStates = 100;
	View.Number = 2 * (StateIndex + (GetFight() ? GetFight()->RoundIndex * MostStates : 0)) + bAwaitsTap;
	View.Text = GetText();
	View.Gesture = Script.Gesture;
	View.bLeft = Script.bLeft;
	View.bHold = Script.IsHeld();
	// Either hand will do.
	View.bBothHands = Script.IsHeld();
	View.bTapToContinue = Script.End == ETutorialEnd::Tap || bAwaitsTap;
	View.bDone = SecondsSinceDone > 0.0f;
	View.bComplete = GetCurrentState() == ETutorialState::ETS_TutorialComplete
		|| GetCurrentState() == ETutorialState::ETS_TutorialCompleteText;
	View.bDimAll = View.bTapToContinue && !View.bComplete;
	// A punch is a finger anywhere on its half; everything else has a button.
	const bool bPunch = (Script.Gesture >= ETutorialGesture::Jab && Script.Gesture <= ETutorialGesture::BodyHit)
		|| Script.Gesture == ETutorialGesture::AnyPunch;
	// Where either hand will do, the sparks of the loaded glove are easier to see in the light.
	const bool bOneHalf = bPunch && !View.bDone && !View.bBothHands;
	View.bDimLeft = bOneHalf && View.bLeft;
	View.bDimRight = bOneHalf && !View.bLeft;
	View.bFleeting = Script.Mind && !bAwaitsTap;
	View.bHighlightBars = bIsInStage0 && Script.Mind;
	View.bCanSkip = !View.bComplete && CanSkip();
	return View;
}

// --- The course of a lesson

void APG2TutorialManager::StartTutorial(int32 NewTutorialType)
{
	TutorialType = NewTutorialType;
	const UPG2ControllerFlexTutorials* Tutorials = UPG2ControllerFlexTutorials::Get();
	if (const FFlexTutorial* Found = Tutorials ? Tutorials->FindTutorial(TutorialType) : nullptr)
		FlexTutorial = *Found;
	bIsInStage0 = TutorialType == FirstFightType || FlexTutorial.IsStageZero();
	if (TutorialType == FirstStageType && HasBegunStage(*GetPG2GameInstance()))
		return;
	ReportStart();
	Steps = FTutorialStep::MakeList(TutorialType, FlexTutorial, !IsDeviceWeak());
	if (APG2GameStateFight* Fight = GetFight())
		Fight->OnRoundStart.AddDynamic(this, &APG2TutorialManager::OnRoundStart);
	for (APG2BoxerFight* Boxer : {GetPlayer(), GetOpponent()})
	{
		if (Boxer)
			Boxer->OnBoxerFightEvent.AddUObject(this, &APG2TutorialManager::OnBoxerDown);
	}
}

void APG2TutorialManager::ReportStart() const
{
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	if (TutorialType == SecondFightType)
		Game.GetControllerGameEvents()->SendEvent(EGameEvent::SecondLessonStarted);
	if (!bIsInStage0)
		return;
	const FVector2D Screen = Game.GetMenuHUD() ? Game.GetMenuHUD()->GetScreenSize() : FVector2D();
	Game.GetControllerGameEvents()->SendEvent(EGameEvent::FirstFightStarted);
	Game.GetControllerAnalytics()->LogEvent(TEXT("career_startTutorial"),
		{.Texts = {{TEXT("resolution"),
			 FString::Printf(TEXT("%dx%d"), static_cast<int32>(Screen.X), static_cast<int32>(Screen.Y))}}});
}

bool APG2TutorialManager::IsDeviceWeak() const
{
	return GetPG2GameInstance()->GetIsLowEndDevice() || GetPG2GameInstance()->GetIsLowEnd512();
}

void APG2TutorialManager::LogRound(int32 Round, const TCHAR* What) const
{
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(
		FString::Printf(TEXT("tutorial_round%d_%s"), Round, What));
}

void APG2TutorialManager::ReportState(ETutorialState State) const
{
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	if (!bIsInStage0)
		return;
	if (State == ETutorialState::ETS_FightState16)
		Game.GetControllerGameEvents()->SendEvent(EGameEvent::FirstFightRound1Ended);
	static const TMap<ETutorialState, const TCHAR*> FirstPunches = {{ETutorialState::ETS_RightJab, TEXT("1jab")},
		{ETutorialState::ETS_RightHook, TEXT("2hook")}, {ETutorialState::ETS_RightUppercut, TEXT("3uppercut")},
		{ETutorialState::ETS_RightBody, TEXT("4bodyPunch")}};
	if (StateIndex > 0 && Steps[StateIndex - 1].State == ETutorialState::ETS_SpecialMoveSimple)
		LogRound(3, TEXT("2specialMoveEnd"));
	if (State == ETutorialState::ETS_StarterSentence && StateIndex == 0)
		LogRound(1, TEXT("begin"));
	else if (const TCHAR* const* Punch = FirstPunches.Find(GetScript().State))
		LogRound(1, *Punch);
	else if (IsFirstFreeFight())
		LogRound(1, TEXT("5freeFight"));
	else if (State == ETutorialState::ETS_SpecialMoveSimple)
		LogRound(3, TEXT("1specialMoveStart"));
	else if (State == ETutorialState::ETS_ChangeRound)
		LogRound(GetFight()->RoundIndex + 1, TEXT("end"));
	else if (State == ETutorialState::ETS_Stage0Cinematic16)
		Game.GetControllerGameEvents()->RegisterEventOccurrence(
			EGameEvent::FirstFightEnded, {{.Name = TEXT("Type of ended stage"), .StringValue = TEXT("normal fight")}});
}

bool APG2TutorialManager::IsFirstFreeFight() const
{
	constexpr int32 FreePart = 3;
	const FTutorialStep& Step = Steps[StateIndex];
	if (Step.State != ETS_DelayPart)
		return Step.State == ETS_FightState16
			|| (Step.State == ETS_PunchExchangeSimple && GetFight()->RoundIndex == 0);
	// Some lessons have nothing but a pause there.
	const TArray<FFlexTutorialStep>& FirstRound = FlexTutorial.Rounds[0];
	return FirstRound.IsValidIndex(FreePart) && Step.Part == &FirstRound[FreePart];
}

void APG2TutorialManager::ReportNextRound() const
{
	constexpr EGameEvent Ended[] = {EGameEvent::FirstFightRound1Ended, EGameEvent::FirstFightRound2Ended};
	const int32 Last = GetFight()->RoundIndex - 1;
	if (!bIsInStage0)
		return;
	if (Last >= 0 && Last < GetArrayCount(Ended))
		GetPG2GameInstance()->GetControllerGameEvents()->SendEvent(Ended[Last]);
	LogRound(Last + 2, TEXT("start"));
}

void APG2TutorialManager::ReportEnd() const
{
	const TCHAR* const Name = TEXT("career_endTutorial");
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	if (!bIsInStage0)
		return;
	Game.GetControllerAnalytics()->LogEvent(
		Name, {.Texts = {{TEXT("decision"), bSkipped ? TEXT("skipped") : TEXT("normal")}}});
	Game.GetControllerMarketingAnalyticsAttribution()->SendEvent(Name);
	// Elsewhere the cinematic tells it.
	if (IsDeviceWeak())
		Game.GetControllerGameEvents()->RegisterEventOccurrence(
			EGameEvent::FirstFightEnded, {{.Name = TEXT("Type of ended stage"), .StringValue = TEXT("normal fight")}});
}

EFightState APG2TutorialManager::GetFirstFightState() const
{
	constexpr int32 FocusType = 5;
	if (TutorialType < 1 || bIsInStage0)
		return EFightState::FS_Entrance;
	const bool bBeginsWithFocus = !Steps.IsEmpty() && Steps[0].State == ETutorialState::ETS_FocusBoost;
	return TutorialType == FocusType || bBeginsWithFocus ? EFightState::FS_PreFight : EFightState::FS_Greeting;
}

void APG2TutorialManager::OnRoundStart()
{
	const bool bNext = IsRunning() && GetScript().End == ETutorialEnd::NextRound;
	if (bNext)
		ReportNextRound();
	if (bNext || StateIndex == INDEX_NONE)
		ChangeTutorialStateAfterSkipPoint();
	else if (IsRunning())
		ContinueState();
}

void APG2TutorialManager::ContinueState()
{
	const FTutorialScript& Script = GetScript();
	if (!GetPlayer() || !GetOpponent())
		return;
	GetFight()->SetRoundClockFrozen(IsClockFrozen());
	AllowActions();
	// With every round a boxer is back at what he has learnt himself.
	for (int32 Index = 0; Index <= StateIndex; ++Index)
	{
		if (LentSpecialMoves.Contains(Steps[Index].State))
			LendSpecialMove(Steps[Index].State);
	}
	GetOpponent()->AISetMode(Script.Mind && !bAwaitsTap ? EAIMode::AILM_Play : EAIMode::AILM_None, true);
}

void APG2TutorialManager::ChangeTutorialState()
{
	if (!bSkipped)
		ChangeTutorialStateAfterSkipPoint();
}

void APG2TutorialManager::ChangeTutorialStateAfterSkipPoint()
{
	while (!bEnded && !Steps.IsEmpty())
	{
		if (StateIndex + 1 >= Steps.Num())
			return EndTutorial();
		++StateIndex;
		EnterState();
		// Some have nothing to wait for.
		if (GetScript().End != ETutorialEnd::AtOnce
			&& !(GetScript().End == ETutorialEnd::Time && IsTimeOver(GetScript())))
			return;
	}
}

void APG2TutorialManager::OnTapToContinue(UTWHUDObject* Sender)
{
	if (std::exchange(bAwaitsTap, false))
		PrepareState();
	else if (GetScript().End == ETutorialEnd::Tap)
		ChangeTutorialState();
}

void APG2TutorialManager::SkipTutorial()
{
	bSkipped = true;
	EndTutorial();
}

void APG2TutorialManager::EndTutorial()
{
	if (std::exchange(bEnded, true))
		return;
	APG2GameStateFight* Fight = GetFight();
	if (!Fight || Fight->FightState == EFightState::FS_Summary)
		return;
	ReportEnd();
	Fight->OnGameplayAction.Broadcast(static_cast<uint8>(EGameplayAction::EGA_TutorialComplete));
	UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2CustomModesManager* Modes = Game->GetCustomModesManager())
	{
		Modes->ProcessPendingEvents();
		Modes->OnFightEvent(ECustomModeEvent::Resume, GetPlayer());
	}
	for (const APG2BoxerFight* Boxer : {GetPlayer(), GetOpponent()})
	{
		if (Boxer && Boxer->FighterProfile)
			Boxer->FighterProfile->ClearBoosts();
	}
	TakeBackBoosts();
	TakeBackSpecialMove();
	Fight->SetRoundClockFrozen(false);
	// The lesson is over before anybody has counted the one who lies there.
	if (APG2BoxerFight* Player = GetPlayer(); Player && !bSkipped)
		Player->FightStatistic.OpponentsKDs = FMath::Max<uint8>(Player->FightStatistic.OpponentsKDs, 1);
	if (UPG2ControllerCareer* Career = Game->GetControllerCareer())
		Career->SetLastFightResult(EFightResult::EFR_WinByKD);
	Fight->ChangeFightState(EFightState::FS_Summary);
}

// --- A state

void APG2TutorialManager::EnterState()
{
	if (!GetPlayer() || !GetOpponent())
		return;
	StateSeconds = 0.0f;
	SecondsSinceDone = 0.0f;
	ReportState(GetCurrentState());
	bAwaitsTap = GetScript().bBeginsWithTap;
	if (bAwaitsTap)
		GetOpponent()->AISetMode(EAIMode::AILM_None, true);
	else
		PrepareState();
}

void APG2TutorialManager::PrepareState()
{
	const FTutorialScript& Script = GetScript();
	SecondsToPunch = 1.5f;
	bOpponentFell = false;
	SecondsSinceFall = 0.0f;
	CountAtStart = Script.Count ? Script.Count(*GetPlayer()) : 0;
	GetFight()->SetRoundClockFrozen(IsClockFrozen());
	TakeBackBoosts();
	PrepareOpponent(Script);
	PreparePlayer(Script);
	GrantBoosts(GetCurrentState());
	PlayState(GetCurrentState());
	ApplyOptions();
}

void APG2TutorialManager::PlayState(ETutorialState State) const
{
	constexpr float TiredStamina = 0.2f;
	constexpr float WornOutHealth = 10.0f;
	constexpr int32 KnockdownDifficulty = 2;
	APG2GameStateFight& Fight = *GetFight();
	APG2BoxerFight& Player = *GetPlayer();
	switch (State)
	{
	case ETutorialState::ETS_StaminaWaste:
		return Player.ChangeStamina(false, Player.MaxStamina * TiredStamina);
	case ETutorialState::ETS_Clinch:
		// Whoever is fresh has no reason to hold on.
		Player.ChangeHealth(false, WornOutHealth);
		return Player.ChangeMaxHealth(false, WornOutHealth);
	case ETutorialState::ETS_GettingDamage:
		Player.bHealthFloorOne = false;
		Player.ChangeHealth(false, 1.0f);
		return Player.TestSpecialMove(1, 1, 2);
	case ETutorialState::ETS_RecieveSpecialMove:
		return Player.TestSpecialMove(1, 1, 2);
	case ETutorialState::ETS_ParryRight:
		return AskForParry();
	case ETutorialState::ETS_KDMinigame:
		return Fight.Knockdown->SetDifficulty(KnockdownDifficulty);
	case ETutorialState::ETS_SpecialMoveSimple:
		if (bIsInStage0)
			Fight.OnStage0ShouldPrepare.Broadcast();
		return;
	case ETutorialState::ETS_Stage0Cinematic16:
		return Fight.OnEndStage0.Broadcast();
	case ETutorialState::ETS_ChangeRound:
		return Fight.ForceFinishRound();
	default:
		return;
	}
}

void APG2TutorialManager::AllowActions() const
{
	constexpr int32 Punches = 0xFFF;
	if (UPG2CustomModesManager* Modes = GetPG2GameInstance()->GetCustomModesManager())
		Modes->SetRule(
			RuleName, HiddenControls.Contains(EFlexTutorialOption::EnablePunches) ? Actions & ~Punches : Actions);
}

int32 APG2TutorialManager::GetAllowedActions(const FTutorialScript& Script) const
{
	if (Script.State != ETutorialState::ETS_SparringTime)
		return (Actions & Script.KeptActions) | Script.AllowedActions;
	int32 Sparring = Script.AllowedActions | SparringActions.FindRef(TutorialType);
	// Both are done with the dodge stick.
	constexpr int32 Stick = PG2Features::DodgeButton | PG2Features::TwoFingerDrag;
	if (FlexTutorial.HasStep({EFlexTutorialStep::TUT_Sidestep}))
		Sparring |= PG2Features::JumpLeft | PG2Features::JumpRight | Stick;
	if (FlexTutorial.HasStep({EFlexTutorialStep::TUT_Dash}))
		Sparring |= PG2Features::JumpTowards | PG2Features::JumpAway | Stick;
	if (FlexTutorial.HasStep(
			{EFlexTutorialStep::TUT_Parry, EFlexTutorialStep::TUT_ParryPerfect, EFlexTutorialStep::TUT_ParryCounter}))
		Sparring |= PG2Features::Parry;
	return Sparring;
}

void APG2TutorialManager::PreparePlayer(const FTutorialScript& Script)
{
	APG2BoxerFight& Player = *GetPlayer();
	Actions = GetAllowedActions(Script);
	AllowActions();
	// Who has just dashed away shall not drift back by himself, nor his partner follow him.
	const bool bDashes =
		Script.Gesture == ETutorialGesture::StepBack || Script.Gesture == ETutorialGesture::StepForward;
	for (const APG2BoxerFight* Boxer : {GetPlayer(), GetOpponent()})
	{
		if (Boxer->Steering)
			Boxer->Steering->Enabled = !bDashes;
	}
	Player.ServerCancelAttack();
	// Nobody loses while he learns.
	Player.bHealthFloorOne = bIsInStage0 || Script.End != ETutorialEnd::Knockdown;
	if (Script.State == ETS_SparringTime)
		Refresh(Player);
	Player.ChangeStamina(false, Player.MaxStamina);
	// Whoever is dazed can't do what he is asked for.
	Player.ChangeConsciousness(false, Player.MaxConsciousness);
	Player.ServerSetStunState(false);
	Player.ServerSetEscapeState(false);
	if (Script.Gesture == ETutorialGesture::Focus)
		Player.ChangeFocus(false, Player.TotalFocus);
	if (LentSpecialMoves.Contains(GetCurrentState()))
		LendSpecialMove(GetCurrentState());
}

void APG2TutorialManager::ReadySpecialMove() const
{
	// Whoever has missed may try again; there is no other way on.
	if (GetPlayer()->SpecialMove < 1.0f && GetPlayer()->Action != EActionType::AT_AttackSpecial)
		GetPlayer()->ChangeSpecialMove(false, 1.0f);
}

void APG2TutorialManager::LendSpecialMove(ETutorialState State)
{
	constexpr int32 HighestLevel = 3;
	const TCHAR* const Named = LentSpecialMoves.FindRef(State);
	if (UPG2FighterProfile* Fighter = GetPlayer()->FighterProfile)
		Fighter->LendSpecialMove(Named ? FString(Named) : GetCareerSpecialMove());
	GetPlayer()->SetupSpecialMoveBoost();
	GetPlayer()->SpecialMoveLevel = HighestLevel;
}

FString APG2TutorialManager::GetCareerSpecialMove() const
{
	TArray<FString> Locked;
	TMap<FString, int32> Stages;
	if (const UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer())
		Career->CollectSpecialMoveStages(Locked, Stages);
	FString Latest = LentSpecialMoves.FindRef(ETS_SpecialMove16);
	int32 LatestStage = 0;
	for (const auto& [Move, Stage] : Stages)
	{
		if (Stage <= LatestStage || Locked.Contains(Move))
			continue;
		Latest = Move;
		LatestStage = Stage;
	}
	return Latest;
}

void APG2TutorialManager::TakeBackSpecialMove()
{
	const UPG2PlayerProfile* Profile = GetPG2GameInstance() ? GetPG2GameInstance()->GetPlayerProfile() : nullptr;
	if (Profile && Profile->GetCurrentFighter())
		Profile->GetCurrentFighter()->LendSpecialMove(FString());
}

void APG2TutorialManager::EndPlay(const EEndPlayReason::Type Reason)
{
	// Whoever leaves a lesson before its end keeps nothing of it.
	TakeBackBoosts();
	TakeBackSpecialMove();
	Super::EndPlay(Reason);
}

void APG2TutorialManager::GrantBoosts(ETutorialState State)
{
	const FStateBoosts* Granted = FindRow(Boosts, &FStateBoosts::State, State);
	for (const APG2BoxerFight* Boxer : {GetOpponent(), Granted && Granted->bForBoth ? GetPlayer() : nullptr})
	{
		if (!Granted || !Boxer || !Boxer->FighterProfile)
			continue;
		FBoost& Boost = TutorialBoosts.AddDefaulted_GetRef();
		for (const EBoostEffect Effect : Granted->Effects)
			Boost.AddEffect(Effect, Boxer->FighterProfile, false, 0.0f, Granted->Value);
		Boost.StartEffects(GetWorld());
	}
}

void APG2TutorialManager::TakeBackBoosts()
{
	for (FBoost& Boost : TutorialBoosts)
		Boost.StopEffects();
	TutorialBoosts.Empty();
}

void APG2TutorialManager::AskForParry() const
{
	APG2HUD* HUD = GetPG2GameInstance()->GetMenuHUD();
	if (!HUD)
		return;
	UPG2PopupChooseParry* Popup = UPG2PopupChooseParry::Create(HUD->GetPopupController());
	Popup->OnClosed.AddWeakLambda(this,
		[this]
		{
			SetGamePaused(false);
			if (const UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer())
				Career->GetNewCareerManager()->OnParryChosen();
		});
	SetGamePaused(true);
	HUD->GetPopupController()->ShowPopup(Popup);
}

void APG2TutorialManager::PrepareOpponent(const FTutorialScript& Script) const
{
	APG2BoxerFight& Opponent = *GetOpponent();
	// Whoever fights back can be beaten.
	Opponent.bHealthFloorOne = !Script.Mind && Script.End != ETutorialEnd::Knockdown && !EndsWithKnockout();
	if (Script.Mind)
		Opponent.AILoadProfile(Script.Mind, true);
	Opponent.AISetMode(Script.Mind ? EAIMode::AILM_Play : EAIMode::AILM_None, true);
	// He may be about to punch.
	Opponent.ServerCancelAttack();
	if (!Script.Mind)
		Opponent.ChangeHealth(false, Opponent.TotalHealth, true);
	if (Script.State != ETutorialState::ETS_SparringTime)
		return;
	Opponent.TotalHealth *= 0.7f;
	Refresh(Opponent);
	// The next time he stays down.
	Opponent.KDcounter = 2;
}

// --- Its end

void APG2TutorialManager::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!IsRunning() || bAwaitsTap || !GetPlayer() || !GetFight()->IsRoundRunning())
		return;
	StateSeconds += DeltaSeconds;
	if (GetScript().bPunchingBack)
		PunchBack(DeltaSeconds);
	if (GetScript().Gesture == ETutorialGesture::SpecialMove && SecondsSinceDone <= 0.0f)
		ReadySpecialMove();
	if (EndsWithKnockout() && IsSyncAction(GetPlayer()->Action))
		WearPartnerOut();
	if (EndsWithKnockout() && GetOpponent()->IsInKnockdown())
		return LetPartnerFall(DeltaSeconds);
	if (bOpponentFell ? !GetOpponent()->IsKnockedDown() : IsStateOver(DeltaSeconds))
		ChangeTutorialState();
}

bool APG2TutorialManager::EndsWithKnockout() const
{
	return GetScript().Gesture == ETutorialGesture::SpecialMove && Steps.IsValidIndex(StateIndex + 1)
		&& Steps[StateIndex + 1].State == ETutorialState::ETS_Stage0Cinematic16;
}

void APG2TutorialManager::WearPartnerOut() const
{
	constexpr float Rest = 0.08f;
	APG2BoxerFight& Partner = *GetOpponent();
	if (Partner.Health > Partner.TotalHealth * Rest)
		Partner.ChangeHealth(false, Partner.TotalHealth * Rest);
}

void APG2TutorialManager::LetPartnerFall(float DeltaSeconds)
{
	// Before anybody counts.
	constexpr float SecondsOnFloor = 2.2f;
	SecondsSinceFall += bOpponentFell ? DeltaSeconds : 0.0f;
	if (SecondsSinceFall >= SecondsOnFloor)
		ChangeTutorialState();
}

bool APG2TutorialManager::IsTimeOver(const FTutorialScript& Script) const
{
	const FFlexTutorialStep* Part = Steps[StateIndex].Part;
	return StateSeconds >= (Part && Part->Param > 0.0f ? Part->Param : Script.Seconds);
}

bool APG2TutorialManager::IsStateOver(float DeltaSeconds)
{
	constexpr float SecondsAfterSuccess = 1.0f;
	const FTutorialScript& Script = GetScript();
	if (Script.End == ETutorialEnd::Time)
		return IsTimeOver(Script);
	// Some lessons don't wait for a tap for ever.
	if (const FFlexTutorialStep* Part = Steps[StateIndex].Part; Script.End == ETutorialEnd::Tap && Part)
		return Part->Param > 0.0f && StateSeconds >= Part->Param;
	if (Script.End == ETutorialEnd::PlayerUp)
		return !GetPlayer()->IsKnockedDown() && StateSeconds > SecondsAfterSuccess;
	if (Script.End != ETutorialEnd::Done || !Script.Count)
		return false;
	const int32 Count = Script.Count(*GetPlayer());
	// What lasted when the state began ends, and another round counts anew.
	CountAtStart = FMath::Min(CountAtStart, Count);
	if (Count > CountAtStart || SecondsSinceDone > 0.0f)
		SecondsSinceDone += DeltaSeconds;
	// What both do together is played to its end.
	return SecondsSinceDone >= SecondsAfterSuccess && !GetPlayer()->IsInSpecialMove()
		&& !IsClinchAction(GetPlayer()->Action);
}

void APG2TutorialManager::PunchBack(float DeltaSeconds)
{
	constexpr float SecondsBetweenPunches = 2.5f;
	// A guard that is held aside answers sooner than a finger.
	const bool bAskedForSide = GetScript().Gesture == ETutorialGesture::Parry;
	const float SecondsShown = bAskedForSide ? 0.25f : 0.35f;
	APG2BoxerFight& Partner = *GetOpponent();
	SecondsToPunch -= DeltaSeconds;
	// Nobody could answer a jab that he has to see first, so it waits a moment before it leaves.
	if (SecondsToPunch <= SecondsBetweenPunches - SecondsShown)
		Partner.ServerSetAction(Partner.Haymaker.Action, IE_Released);
	if (SecondsToPunch > 0.0f)
		return;
	SecondsToPunch = SecondsBetweenPunches;
	// Whoever is out of breath can't dodge at the last moment, and whoever keeps trying never gets it back.
	GetPlayer()->ChangeStamina(false, GetPlayer()->MaxStamina);
	// His right hand comes from the left.
	bPunchWithLeft = bAskedForSide ? !GetScript().bLeft : !bPunchWithLeft;
	const EActionType Punch = bPunchWithLeft ? EActionType::AT_AttackJabLeftHead : EActionType::AT_AttackJabRightHead;
	Partner.ServerSetAction(GetScript().bAtBody ? AttackHeadToBody(Punch) : Punch);
}

void APG2TutorialManager::OnBoxerDown(APG2BoxerFight* Boxer, uint8 Event)
{
	const ETutorialEnd Awaited = Boxer == GetPlayer() ? ETutorialEnd::PlayerDown : ETutorialEnd::Knockdown;
	if (Event != EBoxerFightEvent::WentDown || !IsRunning())
		return;
	if (GetScript().End == Awaited)
		ChangeTutorialState();
	else
		bOpponentFell |= Boxer == GetOpponent();
}
