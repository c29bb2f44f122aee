#include "Training/PG2MinigameHeavybag.h"

#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2BoxerTypes.h"
#include "Boxer/PG2ControlScheme.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Game/PG2Sounds.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2ControllerMinigames.h"
#include "World/CameraActor.h"

namespace
{
using EAction = EMinigameHeavyAction;

/** In the profile's records. */
constexpr const TCHAR* ControlsKey = TEXT("GC");
constexpr float SecondsBetweenSequences = 1.0f;
/** He warms up. */
constexpr float FastestBoxer = 1.3f;

EAction ToBody(EAction Head)
{
	return static_cast<EAction>(static_cast<int32>(Head) + 1);
}
}

int32 FMinigameHeavySequence::GetCurrentTile() const
{
	return Tiles.IndexOfByPredicate([](const FMinigameHeavyTile& Tile) { return !Tile.bCompleted; });
}

EMinigameType APG2MinigameHeavybag::GetMinigameKind() const
{
	return EMinigameType::MT_HeavyBag;
}

bool APG2MinigameHeavybag::IsRightHand(EMinigameHeavyAction Action)
{
	return Action == EAction::EMHA_RightFail
		|| (Action > EAction::EMHA_None && Action < EAction::EMHA_LeftFail
			&& (static_cast<int32>(Action) - 1) % 4 >= 2);
}

float APG2MinigameHeavybag::GetSequenceProgress() const
{
	return Sequence.Duration > 0.0f ? FMath::Clamp(Sequence.UpTime / Sequence.Duration, 0.0f, 1.0f) : 0.0f;
}

// --- A run

void APG2MinigameHeavybag::Initialize()
{
	Super::Initialize();
	if (const UPG2ControllerMinigames* Minigames = GetPG2GameInstance()->GetControllerMinigames())
		Params = IsPracticeRun() ? Minigames->GetHeavybagCareerParams() : Minigames->GetHeavybagParams();
	if (const FString Settings = GetCareerSettings(); !Settings.IsEmpty())
		ApplyCareerSettings(Settings, Params);
}

void APG2MinigameHeavybag::ApplyCareerSettings(const FString& Text, FMinigameHeavybagParams& Params)
{
	float* const Combos[][3] = {
		{&Params.Begin2TileSpawn, &Params.BeginCombo2ProbabilityWeight, &Params.EndCombo2ProbabilityWeight},
		{&Params.Begin3TileSpawn, &Params.BeginCombo3ProbabilityWeight, &Params.EndCombo3ProbabilityWeight},
		{&Params.Begin4TileSpawn, &Params.BeginCombo4ProbabilityWeight, &Params.EndCombo4ProbabilityWeight},
		{&Params.Begin5TileSpawn, &Params.BeginCombo5ProbabilityWeight, &Params.EndCombo5ProbabilityWeight},
		{&Params.Begin6TileSpawn, &Params.BeginCombo6ProbabilityWeight, &Params.EndCombo6ProbabilityWeight},
	};
	// Only lengths that the text names are possible.
	for (const auto& Combo : Combos)
		*Combo[1] = *Combo[2] = 0.0f;
	ApplyCareerTimes(Text, Params);
	for (const FCareerSetting& Setting : ReadCareerSettings(Text))
	{
		const FString& Key = Setting.Key;
		if (Setting.Values.Num() == 2 && (Key == TEXT("tt") || Key == TEXT("tiletime")))
		{
			Params.BeginTimePerTile = Setting.Get(0, 1.25f);
			Params.EndTimePerTile = Setting.Get(1, 0.4f);
		}
		for (int32 Length = 2; Length <= LongestSequence && Setting.Values.Num() == 3; ++Length)
		{
			if (Key != FString::Printf(TEXT("c%d"), Length) && Key != FString::Printf(TEXT("combo%d"), Length))
				continue;
			for (int32 Value = 0; Value < 3; ++Value)
				*Combos[Length - 2][Value] = Setting.Get(Value);
		}
	}
}

void APG2MinigameHeavybag::StartMinigame()
{
	Super::StartMinigame();
	StartNextSequence();
}

void APG2MinigameHeavybag::SetCamera(ACameraActor* Cam, AActor* CamTarget)
{
	Camera = Cam;
	CameraTarget = CamTarget;
}

void APG2MinigameHeavybag::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (Camera && CameraTarget)
		MoveCamera(DeltaSeconds);
}

void APG2MinigameHeavybag::MoveCamera(float DeltaSeconds)
{
	constexpr float BeforeFace = 30.0f;
	constexpr float GlideSpeed = 1.0f;
	const FVector Face = Boxer->GetHeadLocation();
	if (LookHeight == 0.0f)
		LookHeight = Face.Z;
	FVector Look = (Face + Boxer->GetActorForwardVector() * BeforeFace + Prop->GetActorLocation()) * 0.5f;
	Look.Z = LookHeight;
	const FVector From = Camera->GetActorLocation();
	const FVector To(CameraTarget->GetActorLocation().X, CameraTarget->GetActorLocation().Y, From.Z);
	Camera->SetActorLocationAndRotation(FMath::VInterpTo(From, To, DeltaSeconds, GlideSpeed), (Look - From).Rotation());
}

void APG2MinigameHeavybag::Play(float DeltaSeconds)
{
	BoxerAnimSpeed = FMath::Max(BoxerAnimSpeed, 1.0f + (FastestBoxer - 1.0f) * GetDifficulty());
	if (bAutoInputEnabled && Boxer->CanHit && PendingAction == EAction::EMHA_None)
		HitByItself();
	if (Boxer->CanHit && PendingAction != EAction::EMHA_None)
		ApplyAction(std::exchange(PendingAction, EAction::EMHA_None));
	if (Sequence.Tiles.IsEmpty() || IsPatient())
		return;
	Sequence.UpTime += DeltaSeconds;
	if (Sequence.UpTime >= Sequence.Duration)
		ApplyMiss(EAction::EMHA_None, EFailReason::EFR_TooLate);
}

// --- Answers

void APG2MinigameHeavybag::HitByItself()
{
	if (Sequence.Tiles.IsValidIndex(Sequence.GetCurrentTile()))
		Answer(Sequence.Tiles[Sequence.GetCurrentTile()].Action);
}

void APG2MinigameHeavybag::Answer(EMinigameHeavyAction Action)
{
	if (!IsRunning() || Sequence.Tiles.IsEmpty())
		return;
	PendingAction = Action;
	bPendingTooSoon = !Boxer->CanHit;
}

void APG2MinigameHeavybag::OnAreaPressed(bool bLeft)
{
	Answer(bLeft ? EAction::EMHA_JabLeftHead : EAction::EMHA_JabRightHead);
}

EMinigameHeavyAction APG2MinigameHeavybag::ReadGesture(bool bLeft, const FVector& Direction)
{
	// A hook goes inwards, with either hand; for the others the half of the screen is the hand.
	if (FMath::Abs(Direction.X) > FMath::Abs(Direction.Y))
		return Direction.X > 0.0f ? EAction::EMHA_HookLeftHead : EAction::EMHA_HookRightHead;
	if (Direction.Y > 0.0f)
		return bLeft ? EAction::EMHA_UppercutLeftHead : EAction::EMHA_UppercutRightHead;
	return bLeft ? EAction::EMHA_JabLeftBody : EAction::EMHA_JabRightBody;
}

EMinigameHeavyAction APG2MinigameHeavybag::ReadOpenGesture(const FVector& Direction)
{
	constexpr float Part = PI / 3.0f;
	const bool bLeft = Direction.X > 0.0f;
	const float FromBelow = FMath::Atan2(FMath::Abs(Direction.X), -Direction.Y);
	if (FromBelow < Part)
		return bLeft ? EAction::EMHA_JabLeftBody : EAction::EMHA_JabRightBody;
	if (FromBelow < 2.0f * Part)
		return bLeft ? EAction::EMHA_HookLeftHead : EAction::EMHA_HookRightHead;
	return bLeft ? EAction::EMHA_UppercutLeftHead : EAction::EMHA_UppercutRightHead;
}

void APG2MinigameHeavybag::SetControls(UPG2PlayerProfile& Profile, int32 Scheme)
{
	Profile.GetFightStatsData().SetInt(ControlsKey, Scheme);
}

bool APG2MinigameHeavybag::HasOneArea() const
{
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	return Profile.GetFightStatsData().GetInt(ControlsKey, Profile.GetControlScheme()) == EControlScheme::OneZone;
}

void APG2MinigameHeavybag::OnGesture(bool bLeft, const FVector& Direction)
{
	Answer(HasOneArea() ? ReadOpenGesture(Direction) : ReadGesture(bLeft, Direction));
}

void APG2MinigameHeavybag::OnPunchKey(EActionType Punch, bool bPressed)
{
	static const TMap<EActionType, EAction> Actions = {{EActionType::AT_AttackJabLeftHead, EAction::EMHA_JabLeftHead},
		{EActionType::AT_AttackJabRightHead, EAction::EMHA_JabRightHead},
		{EActionType::AT_AttackJabLeftBody, EAction::EMHA_JabLeftBody},
		{EActionType::AT_AttackJabRightBody, EAction::EMHA_JabRightBody},
		{EActionType::AT_AttackHookLeftHead, EAction::EMHA_HookLeftHead},
		{EActionType::AT_AttackHookRightHead, EAction::EMHA_HookRightHead},
		{EActionType::AT_AttackUppercutLeftHead, EAction::EMHA_UppercutLeftHead},
		{EActionType::AT_AttackUppercutRightHead, EAction::EMHA_UppercutRightHead}};
	const EAction* Action = Actions.Find(Punch);
	if (bPressed && Action)
		Answer(*Action);
}

void APG2MinigameHeavybag::ApplyAction(EMinigameHeavyAction Action)
{
	const int32 TileIndex = Sequence.GetCurrentTile();
	if (TileIndex == INDEX_NONE)
		return;
	const EAction Wanted = Sequence.Tiles[TileIndex].Action;
	if (Action == Wanted)
		return ApplyHit(TileIndex);
	if (bPendingTooSoon)
		return ApplyMiss(Action, EFailReason::EFR_TooSoon);
	const bool bSameHand = IsRightHand(Action) == IsRightHand(Wanted);
	ApplyMiss(Action, bSameHand ? EFailReason::EFR_WrongAction : EFailReason::EFR_WrongSide);
}

EMinigameInput APG2MinigameHeavybag::GradeSequence() const
{
	const float Progress = GetSequenceProgress();
	if (IsSlomoActive() || Progress < Params.ActionPerfectGate)
		return EMinigameInput::EMI_Perfect;
	return Progress < Params.ActionGreatGate ? EMinigameInput::EMI_Great : EMinigameInput::EMI_Almost;
}

void APG2MinigameHeavybag::ApplyHit(int32 TileIndex)
{
	FMinigameHeavyTile& Tile = Sequence.Tiles[TileIndex];
	Tile.bCompleted = true;
	PlayAction(Tile.Action);
	OnTileCompleted.Broadcast(TileIndex);
	const FBonus Bonus{Tile.Bonus, Tile.BonusValue};
	if (Sequence.GetCurrentTile() != INDEX_NONE)
		return ApplyActionResult(EMinigameInput::EMI_Perfect, Bonus, false);
	const EMinigameInput Grade = GradeSequence();
	bHitPending = true;
	LastGrade = Grade;
	PendingPoints = IsPatient() ? 0 : GetPoints(Grade) * GetMultiplier() * Sequence.Tiles.Num();
	AwardGrade(Grade, Sequence.Tiles.Num());
	// A lesson may ask for a single punch.
	if (Sequence.Tiles.Num() >= 2)
		++Counts.Combos[Sequence.Tiles.Num() - 2];
	ApplyActionResult(Grade, Bonus, false);
	EndSequence(SecondsBetweenSequences);
}

void APG2MinigameHeavybag::ApplyMiss(EMinigameHeavyAction Action, EFailReason Reason)
{
	const float Seconds = PlayAction(IsRightHand(Action) ? EAction::EMHA_RightFail : EAction::EMHA_LeftFail);
	OnActionFailed(Reason);
	// Whoever lets the time run out has thrown nothing that could count.
	if (Reason != EFailReason::EFR_TooLate)
		AwardGrade(EMinigameInput::EMI_Wrong, Sequence.GetCurrentTile() + 1);
	ApplyActionResult(EMinigameInput::EMI_Wrong, {}, false);
	// He comes to himself first.
	EndSequence(Seconds + SecondsBetweenSequences);
}

float APG2MinigameHeavybag::PlayAction(EMinigameHeavyAction Action)
{
	CurrentAction = Action;
	const int32 Index = static_cast<int32>(Action);
	const float Length =
		BoxerAnimations.IsValidIndex(Index) ? Boxer->PlayMove(BoxerAnimations[Index], BoxerAnimSpeed) : 0.0f;
	// The glove's contact lets the next punch go.
	if (Length > 0.0f)
		Boxer->CanHit = Action >= EAction::EMHA_LeftFail;
	return Length / BoxerAnimSpeed;
}

void APG2MinigameHeavybag::OnBoxerHit()
{
	PlaySound(CurrentAction <= EAction::EMHA_JabRightBody ? ESounds::LightPunchBlocked : ESounds::HardPunchBlocked);
	const bool bLeft = !IsRightHand(CurrentAction);
	OnBagHit.Broadcast(bLeft);
	if (std::exchange(bHitPending, false))
		OnHitScored.Broadcast(PendingPoints, bLeft, LastGrade);
}

// --- Sequences

void APG2MinigameHeavybag::EndSequence(float SecondsToNext)
{
	Sequence = FMinigameHeavySequence();
	PendingAction = EAction::EMHA_None;
	OnSequenceEnded.Broadcast();
	if (!IsMinigameEnded())
		GetWorldTimerManager().SetTimer(SequenceTimer, this, &APG2MinigameHeavybag::StartNextSequence, SecondsToNext);
}

void APG2MinigameHeavybag::StartNextSequence()
{
	if (IsMinigameEnded())
		return;
	TArray<EAction> Actions = std::exchange(NextActions, {});
	for (int32 Missing = Actions.IsEmpty() ? DrawLength() : 0; Missing > 0; --Missing)
		Actions.Add(DrawAction());

	Sequence = FMinigameHeavySequence();
	for (const EAction Action : Actions)
	{
		const FBonus Bonus = DrawTileBonus();
		Sequence.Tiles.Add({Action, false, Bonus.Kind, Bonus.Value});
	}
	const float Difficulty = GetDifficulty();
	const float TimePerTile = FMath::Lerp(Params.BeginTimePerTile, Params.EndTimePerTile, Difficulty);
	const float Speed = FMath::Max(FMath::Lerp(Params.BeginSpeedRatio, Params.EndSpeedRatio, Difficulty), 0.1f);
	Sequence.Duration = static_cast<float>(Actions.Num()) * TimePerTile / Speed;
	// One has to read it first.
	constexpr float SecondsBeforeClock = 0.3f;
	Sequence.UpTime = -SecondsBeforeClock;
	OnSequenceStarted.Broadcast();
}

APG2MinigameTraining::FBonus APG2MinigameHeavybag::DrawTileBonus() const
{
	for (const EMinigameBonus Kind :
		{EMinigameBonus::EMB_Slomo, EMinigameBonus::EMB_Multiplier, EMinigameBonus::EMB_Time})
	{
		if (CanGive(Kind) && FMath::FRand() < GetBonusProbability(Kind))
			return MakeBonus(Kind);
	}
	return {};
}

int32 APG2MinigameHeavybag::DrawLength() const
{
	struct FLength
	{
		float Spawn;
		float Begin;
		float End;
	};
	const FLength Lengths[] = {
		{Params.Begin2TileSpawn, Params.BeginCombo2ProbabilityWeight, Params.EndCombo2ProbabilityWeight},
		{Params.Begin3TileSpawn, Params.BeginCombo3ProbabilityWeight, Params.EndCombo3ProbabilityWeight},
		{Params.Begin4TileSpawn, Params.BeginCombo4ProbabilityWeight, Params.EndCombo4ProbabilityWeight},
		{Params.Begin5TileSpawn, Params.BeginCombo5ProbabilityWeight, Params.EndCombo5ProbabilityWeight},
		{Params.Begin6TileSpawn, Params.BeginCombo6ProbabilityWeight, Params.EndCombo6ProbabilityWeight},
	};
	TArray<float> Weights;
	for (const FLength& Length : Lengths)
		Weights.Add(GetTotalTime() >= Length.Spawn ? FMath::Lerp(Length.Begin, Length.End, GetDifficulty()) : 0.0f);
	return 2 + PG2Utils::PickWeightedIndex(Weights);
}

EMinigameHeavyAction APG2MinigameHeavybag::DrawAction() const
{
	constexpr int32 HeadActionCount = 6;
	const float BodyShare = FMath::Lerp(Params.BeginBodyHitProbability, Params.EndBodyHitProbability, GetDifficulty());
	// Only straight punches have a gesture for the body.
	if (FMath::FRand() < BodyShare)
		return ToBody(FMath::FRand() < 0.5f ? EAction::EMHA_JabLeftHead : EAction::EMHA_JabRightHead);
	return static_cast<EAction>(FMath::RandHelper(HeadActionCount) * 2 + 1);
}
