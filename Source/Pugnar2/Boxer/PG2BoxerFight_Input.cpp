#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2ControlScheme.h"
#include "Boxer/PunchKeys.h"
#include "Core/Console.h"
#include "Events/Deeds.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2InputComponent.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2Sounds.h"
#include "Net/NetDriver.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2FlexTutorial.h"
#include "Training/PG2TutorialManager.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
/** A desktop has one finger, its mouse: keys help it out in every way of playing. */
TAutoConsoleVariable<int32> CVarFightKeys(
	TEXT("pg2.FightKeys"), 1, TEXT("Whether the keyboard fights beside the touch gestures."));

struct FNamedSpecialMove
{
	const TCHAR* Name;
	int32 Index;
	int32 Part;
};

/** A key does what its button on the screen does, and is dead while that is hidden. */
struct FNamedButton
{
	const TCHAR* Name;
	int32 Feature;
	EFlexTutorialOption Control;
	void (*Press)(APG2BoxerFight&);
};

const FNamedButton NamedButtons[] = {
	{TEXT("Block"), PG2Features::BlockButton, EFlexTutorialOption::VisibleBlockButton,
		[](APG2BoxerFight& Boxer) { Boxer.HoldBlock(true); }},
	{TEXT("AutoDodge"), PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton,
		[](APG2BoxerFight& Boxer) { Boxer.DodgeButtonPressed(true); }},
	{TEXT("DodgeJumpBack"), PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton,
		[](APG2BoxerFight& Boxer) { Boxer.StepAside(FVector2D(0.0f, 1.0f)); }},
	{TEXT("DodgeJumpFront"), PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton,
		[](APG2BoxerFight& Boxer) { Boxer.StepAside(FVector2D(0.0f, -1.0f)); }},
	{TEXT("DodgeJumpLeft"), PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton,
		[](APG2BoxerFight& Boxer) { Boxer.StepAside(FVector2D(-1.0f, 0.0f)); }},
	{TEXT("DodgeJumpRight"), PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton,
		[](APG2BoxerFight& Boxer) { Boxer.StepAside(FVector2D(1.0f, 0.0f)); }},
	{TEXT("Focus"), PG2Features::SuperFocus, EFlexTutorialOption::VisibleFocusButton,
		[](APG2BoxerFight& Boxer) { Boxer.InputFocus(); }},
	{TEXT("SpecialMove"), PG2Features::SpecialMove, EFlexTutorialOption::VisibleSMButton,
		[](APG2BoxerFight& Boxer) { Boxer.InputSpecialMove(); }},
	{TEXT("Clinch"), PG2Features::ClinchButton, EFlexTutorialOption::VisibleClinchButton,
		[](APG2BoxerFight& Boxer) { Boxer.InputClinch(); }},
};

/** Any of them at any moment, for whoever tests. */
const FNamedSpecialMove NamedSpecialMoves[] = {
	{TEXT("SpecialMove1"), 0, 0},
	{TEXT("SpecialMove2"), 0, 1},
	{TEXT("SpecialMove3"), 0, 2},
	{TEXT("SpecialMove4"), 0, 3},
	{TEXT("SpecialMove5"), 4, 0},
	{TEXT("SpecialMove6"), 4, 1},
	{TEXT("SpecialMove7"), 4, 2},
	{TEXT("SpecialMove8"), 4, 0},
	{TEXT("SpecialMove9"), 5, 0},
};

/** Near its end the first lesson gives a taste of what strong punches are. */
bool DoesLessonCharge(const APG2TutorialManager* Lesson, int32 PunchesThrown)
{
	constexpr int32 FirstStrongPunch = 8;
	const ETutorialState State = Lesson ? Lesson->GetCurrentState() : ETutorialState::ETS_None;
	return State == ETutorialState::ETS_SecondFightState16
		|| (State == ETutorialState::ETS_FireworksPunches0 && PunchesThrown >= FirstStrongPunch);
}

}

uint8 APG2BoxerFight::GetControlScheme() const
{
	// How the player likes to play must not change what the computer's gestures mean: it parries with the slider.
	if (!IsPlayerControlled())
		return EControlScheme::Buttons;
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2PlayerProfile* Player = Game ? Game->GetPlayerProfile() : nullptr;
	return Player ? Player->GetControlScheme() : EControlScheme::Classic;
}

UPG2InputComponent* APG2BoxerFight::GetTouchInput() const
{
	return Cast<UPG2InputComponent>(InputComponent);
}

UInputComponent* APG2BoxerFight::CreatePlayerInputComponent()
{
	return NewObject<UPG2InputComponent>(this, TEXT("BoxerFightInputComponent0"));
}

void APG2BoxerFight::SetupPlayerInputComponent(UInputComponent* Input)
{
	Super::SetupPlayerInputComponent(Input);
	SetupTouchControls();
	if (GetControlScheme() == EControlScheme::Development || CVarFightKeys.GetValueOnGameThread() != 0)
		BindKeys(*Input);
	BindTesterKeys(*Input);
}

bool APG2BoxerFight::IsControlOffered(int32 Feature, EFlexTutorialOption Control) const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2TutorialManager* Lesson = Fight ? Fight->TutorialManager : nullptr;
	return PG2Utils::HasBitFlag(FeatureMask, Feature) && (!Lesson || Lesson->IsControlVisible(Control));
}

void APG2BoxerFight::BindKeys(UInputComponent& Input)
{
	const auto Bind = [&](const TCHAR* Name, EInputEvent Event, TFunction<void()> Handler)
	{ Input.BindAction(Name, Event, FSimpleDelegate::CreateWeakLambda(this, MoveTemp(Handler))); };
	for (const FPunchKey& Key : PunchKeys)
	{
		Bind(Key.Name, IE_Pressed, [this, Key] { PressAttackKey(Key.Punch); });
		Bind(Key.Name, IE_Released, [this, Key] { ReleaseAttackKey(Key.Punch); });
	}
	for (const FNamedButton& Button : NamedButtons)
	{
		Bind(Button.Name, IE_Pressed,
			[this, Button]
			{
				if (IsControlOffered(Button.Feature, Button.Control))
					Button.Press(*this);
			});
	}
	Bind(TEXT("Block"), IE_Released,
		[this]
		{
			if (bBlockButtonHeld)
				HoldBlock(false);
		});
	Bind(TEXT("KDMinigameTap"), IE_Pressed, [this] { TapKDMinigame(); });
	Bind(TEXT("CancelAttack"), IE_Pressed, [this] { ServerCancelAttack(); });
	Input.BindAxis(TEXT("MoveAxisX"), TDelegate<void(float)>::CreateUObject(this, &APG2BoxerFight::MoveAlongFacing));
	Input.BindAxis(TEXT("MoveAxisY"), TDelegate<void(float)>::CreateUObject(this, &APG2BoxerFight::MoveAcrossFacing));
}

/** They ask no rule, so nobody else may find them. The way of playing may change during the fight. */
void APG2BoxerFight::BindTesterKeys(UInputComponent& Input)
{
	const auto Bind = [&](const TCHAR* Name, TFunction<void()> Handler)
	{
		Input.BindAction(Name, IE_Pressed,
			FSimpleDelegate::CreateWeakLambda(this,
				[this, Handler = MoveTemp(Handler)]
				{
					if (GetControlScheme() == EControlScheme::Development)
						Handler();
				}));
	};
	const auto BindAxis = [&](const TCHAR* Name, void (APG2BoxerFight::*Handler)(float))
	{
		Input.BindAxis(Name,
			TDelegate<void(float)>::CreateWeakLambda(this,
				[this, Handler](float Value)
				{
					if (GetControlScheme() == EControlScheme::Development)
						(this->*Handler)(Value);
				}));
	};

	for (const FNamedSpecialMove& Move : NamedSpecialMoves)
		Bind(Move.Name, [this, Move] { PerformSpecialMove(Move.Index, Move.Part); });
	Bind(TEXT("RestartFight"), [this] { ServerRestartFight(); });
	Bind(TEXT("KnockdownFinish"), [this] { FinishKnockdown(); });
	Bind(TEXT("TestInput"), [this] { ThrowTestAction(TestAction); });
	Bind(TEXT("TestInput2"), [this] { ThrowTestAction(TestAction2); });
	Bind(TEXT("TestInput3"), [this] { ThrowTestAction(TestAction3); });
	BindAxis(TEXT("DodgeAxisX"), &APG2BoxerFight::InputDodgeAxisX);
	BindAxis(TEXT("DodgeAxisY"), &APG2BoxerFight::InputDodgeAxisY);
}

void APG2BoxerFight::SetNextActionByName(const FString& actionName, uint8 InputEvent)
{
	if (InputComponent)
		InputComponent->RunAction(actionName, static_cast<EInputEvent>(InputEvent));
}

// --- Attack

bool APG2BoxerFight::MayBeginAttack(EActionType Attack) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return !(Game && Game->IsInBackground()) && PG2Utils::IsActionAllowed(FeatureMask, Attack) && !bMoveStickHeld
		&& (!InputComponent || PressedTouchIndex == INDEX_NONE);
}

void APG2BoxerFight::PressAttack(EActionType Attack)
{
	// Every tap helps a stunned boxer to his senses.
	if (ConsumeTap() || !MayBeginAttack(Attack))
		return;
	ReleaseAttackKey(HeldKeyAttack);
	const UPG2InputComponent* Touch = GetTouchInput();
	PressedTouchIndex = Touch ? Touch->GetLastFingerIndex() : INDEX_NONE;
	HeldTouchAttack = Attack;
	BeginAttack(Attack);
	// Who can't hold a punch yet lets go at once.
	if (!PG2Utils::HasBitFlag(FeatureMask, PG2Features::Haymaker))
		ReleaseHeldAttack();
}

void APG2BoxerFight::BeginAttack(EActionType Attack)
{
	ServerSetAction(Attack);
	if (!PG2Utils::HasBitFlag(FeatureMask, PG2Features::Haymaker)
		&& DoesLessonCharge(GetLesson(), FightStatistic.ThrowedPunches))
		UpdateHaymakerCharge(HAYMAKER_CHARGE_TIME);
}

void APG2BoxerFight::ReleaseHeldAttack()
{
	if (const UPG2InputComponent* Touch = GetTouchInput())
	{
		const bool bSameFinger = Touch->GetLastFingerIndex() == PressedTouchIndex;
		if (!bSameFinger && (PressedTouchIndex == INDEX_NONE || Touch->GetTouchCount() != 1))
			return;
		PressedTouchIndex = INDEX_NONE;
		if (!bSameFinger)
		{
			ServerCancelAttack();
			return;
		}
	}
	// What a guest knows of his fist may still be the last punch.
	ServerSetAction(HeldTouchAttack, IE_Released);
}

void APG2BoxerFight::PressAttackKey(EActionType Attack)
{
	// Fast hands press the next key before they have let go of the last one.
	ReleaseAttackKey(HeldKeyAttack);
	if (ConsumeTap() || !MayBeginAttack(Attack))
		return;
	HeldKeyAttack = Attack;
	BeginAttack(Attack);
	if (!PG2Utils::HasBitFlag(FeatureMask, PG2Features::Haymaker))
		ReleaseAttackKey(Attack);
}

void APG2BoxerFight::ReleaseAttackKey(EActionType Attack)
{
	if (Attack == EActionType::AT_ActionNone || Attack != HeldKeyAttack)
		return;
	HeldKeyAttack = EActionType::AT_ActionNone;
	ServerSetAction(Attack, IE_Released);
}

void APG2BoxerFight::PerformSpecialMove(int32 Index, int32 Part)
{
	ServerSetSpecialMoveInfo(Index, Part);
	ServerSetAction(EActionType::AT_AttackSpecial);
}

void APG2BoxerFight::ThrowTestAction(EActionType Attack)
{
	if (!Opponent)
		return;
	Opponent->ServerSetAction(Attack);
	Opponent->ServerSetAction(Attack, IE_Released);
}

// --- Guard and dodges

void APG2BoxerFight::PressBlock(bool bCount)
{
	ServerCancelAttack();
	BlockActionPending = EActionType::AT_Block;
	if (!bBlockHeld)
	{
		bBlockHeld = true;
		ServerBlockVector(true, 0.0f);
	}
	if (IsBlockParryAction(Action))
		return;
	FightStatistic.BlockUsage += bCount;
	BlockTiltValues = SteeringTiltValues;
	ServerSetAction(EActionType::AT_Block);
}

void APG2BoxerFight::HoldBlock(bool bHeld)
{
	bBlockButtonHeld = bHeld;
	if (bHeld)
		PressBlock();
	else
		ReleaseBlock();
}

void APG2BoxerFight::ReleaseBlock()
{
	LastDragX = 0.0f;
	BlockActionPending = EActionType::AT_BlockOut;
	if (bBlockHeld)
	{
		bBlockHeld = false;
		ServerBlockVector(true, 0.0f);
	}
	// Whoever runs the rules has to know it during a parry, too.
	ServerSetAction(EActionType::AT_BlockOut);
	if (!IsBlockParryAction(Action))
		BlockDirection.X = 0.0f;
}

void APG2BoxerFight::InputDodgeAxisX(float Value)
{
	if (std::exchange(DodgeAxisXValue, Value) != Value && AIMode == EAIMode::AILM_None)
		ServerDodgeVectorX(Value);
}

void APG2BoxerFight::InputDodgeAxisY(float Value)
{
	if (std::exchange(DodgeAxisYValue, Value) != Value && AIMode == EAIMode::AILM_None)
		ServerDodgeVectorY(Value);
}

void APG2BoxerFight::StepAside(const FVector2D& Direction)
{
	if (Direction.IsZero())
		return;
	if (FMath::Abs(Direction.X) > FMath::Abs(Direction.Y))
		DodgeJump(GetActorRightVector() * FMath::Sign(Direction.X));
	else
		DodgeJump(GetActorForwardVector() * FMath::Sign(Direction.Y));
}

// --- Focus

void APG2BoxerFight::InputFocus()
{
	if (bFocusActive || Focus < TotalFocus || !PG2Utils::HasBitFlag(FeatureMask, PG2Features::SuperFocus))
	{
		// An opponent may want it in a fight whose rules don't allow it.
		if (!IsAIPlaying())
			PlaySoundHere(ESounds::SuperFocusNotReady);
		return;
	}
	ServerSetFocusState(true);
	Deeds::Tell(*this, EDeed::FocusUsed);
	AINotifyEvent(ETriggerAction::ETA_FocusOwn);
	if (Opponent)
		Opponent->AINotifyEvent(ETriggerAction::ETA_FocusPlayer);
}

// --- Clinch and knockdown

bool APG2BoxerFight::CanStartClinch() const
{
	const auto IsDown = [](const APG2BoxerFight& Boxer)
	{ return Boxer.Action == EActionType::AT_KnockdownRagdoll || Boxer.Action == EActionType::AT_KnockdownGetUp; };
	const bool bHolding = IsActionBetween(Action, EActionType::AT_ClinchAttacker, EActionType::AT_ClinchOutDefender);
	// Whoever is dazed has no button for it.
	return CanClinch() && (IsAIPlaying() || !bEscapeState) && GetRoundTimeLeft() >= 2 && !bHolding && !IsDown(*this)
		&& Opponent && !IsDown(*Opponent);
}

void APG2BoxerFight::InputClinch()
{
	const bool bMayBegin = CanStartClinch();
	// Each press puts the next clinch off, also one that comes too early.
	if (const APG2FightClinchMinigame* Clinch = GetClinchMinigame())
		RunTimer(ClinchTapTimer, Clinch->GetTapInterval());
	if (IsClinchActive())
	{
		TapClinchMinigame();
		ClinchTapCount += 1.0f;
	}
	else if (bMayBegin)
		ServerSetAction(EActionType::AT_AttackClinch);
}

void APG2BoxerFight::TapClinchMinigame()
{
	if (const APG2FightClinchMinigame* Clinch = GetClinchMinigame())
		ServerInputClinchMinigameTap(this, Clinch->GetCurrentTime());
}

void APG2BoxerFight::TapKDMinigame()
{
	APG2FightKDMinigame* Knockdown = GetKDMinigame();
	if (!Knockdown || Knockdown->GetKnockedDownBoxer() != this || !Knockdown->CanTap())
		return;
	ServerInputKDMinigameTap();
	// A guest's indicator doesn't wait for the answer.
	if (!HasAuthority())
		Knockdown->InputTap();
}

void APG2BoxerFight::FinishKnockdown()
{
	MultiSetAction(EActionType::AT_ActionNone);
	ServerFinishKnockdownGetUp(true, false);
}

void APG2BoxerFight::ServerRestartFight_Implementation()
{
	if (APG2GameStateFight* Fight = GetGameStateFight(this))
		Fight->ChangeFightState(EFightState::FS_Greeting);
}

void APG2BoxerFight::ServerInputKDMinigameTap_Implementation()
{
	MultiInputKDMinigameTap();
}

void APG2BoxerFight::MultiInputKDMinigameTap_Implementation()
{
	// He has stopped the indicator himself.
	if (IsLocalPlayer() && !HasAuthority())
		return;
	// A guest sees the bar late, and his tap comes late, too.
	const FNetDriver* Driver = IsLocalPlayer() ? nullptr : GetWorld()->GetNetDriver();
	if (APG2FightKDMinigame* Knockdown = GetKDMinigame())
		Knockdown->InputTap(Driver ? Driver->GetRoundTrip() : 0.0f);
}

void APG2BoxerFight::ServerInputClinchMinigameTap_Implementation(APG2BoxerFight* caller, float uptime)
{
	MultiInputClinchMinigameTap(caller, uptime);
}

void APG2BoxerFight::MultiInputClinchMinigameTap_Implementation(APG2BoxerFight* caller, float uptime)
{
	if (APG2FightClinchMinigame* Clinch = GetClinchMinigame())
		Clinch->InputTap(caller, uptime);
}

void APG2BoxerFight::MultiPlaySoundForAction_Implementation(EGameplayAction GameplayAction)
{
	APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight && GetWorld()->GetFirstPlayerController() == GetController())
		Fight->OnGameplayAction.Broadcast(static_cast<uint8>(GameplayAction));
}
