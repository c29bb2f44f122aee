#include "Training/PG2MinigameSpeedbag.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Game/PG2Sounds.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2ControllerMinigames.h"
#include "World/GameplayStatics.h"

EMinigameType APG2MinigameSpeedbag::GetMinigameKind() const
{
	return EMinigameType::MT_SpeedBag;
}

void APG2MinigameSpeedbag::Initialize()
{
	Super::Initialize();
	if (const UPG2ControllerMinigames* Minigames = GetPG2GameInstance()->GetControllerMinigames())
		Params = IsPracticeRun() ? Minigames->GetSpeedbagCareerParams() : Minigames->GetSpeedbagParams();
	ApplyCareerTimes(GetCareerSettings(), Params);
	DisabledLines = PG2Utils::SplitInts(Params.DisabledLines);
	DisabledColumns = PG2Utils::SplitInts(Params.DisabledColumns);
	if (UAnimInstance* Animation = Boxer->Mesh->GetAnimInstance())
		Animation->OnMontageEnded.AddUObject(this, &APG2MinigameSpeedbag::RaiseFists);
	Boxer->PlayMove(IdleAnimation);
}

float APG2MinigameSpeedbag::GetDifficulty() const
{
	return GrownFor / FMath::Max(Params.DifficultyGrowDuration, KINDA_SMALL_NUMBER);
}

void APG2MinigameSpeedbag::GrowHarder(float DeltaSeconds)
{
	constexpr float StepSeconds = 0.5f;
	TimeToGrow -= DeltaSeconds;
	if (TimeToGrow >= 0.0f)
		return;
	TimeToGrow = StepSeconds;
	// Afterwards it stays as hard as it has become.
	const float Growing = GetTotalTime() - Params.DifficultyGrowStart;
	if (Growing >= 0.0f && Growing <= Params.DifficultyGrowDuration)
		GrownFor = Growing;
}

void APG2MinigameSpeedbag::Play(float DeltaSeconds)
{
	GrowHarder(DeltaSeconds);
	UpdateTiles(DeltaSeconds);
	TimeToSpawn -= IsPatient() && !Tiles.IsEmpty() ? 0.0f : DeltaSeconds;
	if (TimeToSpawn <= 0.0f)
		SpawnNewTiles();
	if (!bAutoInputEnabled)
		return;
	const FMinigameSpeedTile* Ripe = Tiles.FindByPredicate([](const FMinigameSpeedTile& Tile)
		{ return Tile.Kind != EMinigameBonus::EMB_Fail && Tile.Age > 0.25f * Tile.LifeTime; });
	if (Ripe)
		OnTileTap(Ripe->Number);
}

void APG2MinigameSpeedbag::HitByItself()
{
	const FMinigameSpeedTile* Target =
		Tiles.FindByPredicate([](const FMinigameSpeedTile& Tile) { return Tile.Kind != EMinigameBonus::EMB_Fail; });
	if (Target)
		OnTileTap(Target->Number);
}

void APG2MinigameSpeedbag::OnTimeOver()
{
	Super::OnTimeOver();
	Tiles.Empty();
}

// --- Tiles

void APG2MinigameSpeedbag::UpdateTiles(float DeltaSeconds)
{
	bool bMissed = false;
	for (FMinigameSpeedTile& Tile : Tiles)
	{
		// A bad one goes away, as the player shall see.
		if (IsPatient() && Tile.Kind != EMinigameBonus::EMB_Fail && Tile.Age > 0.3f * Tile.LifeTime)
			continue;
		Tile.Age += DeltaSeconds;
		// Whoever leaves a bad one alone does well.
		bMissed |= Tile.Age >= Tile.LifeTime && Tile.Kind != EMinigameBonus::EMB_Fail;
	}
	Tiles.RemoveAll([](const FMinigameSpeedTile& Tile) { return Tile.Age >= Tile.LifeTime; });
	if (bMissed)
		Fail(EFailReason::EFR_TooLate);
}

bool APG2MinigameSpeedbag::HasTile(EMinigameBonus Kind) const
{
	return Tiles.ContainsByPredicate([Kind](const FMinigameSpeedTile& Tile) { return Tile.Kind == Kind; });
}

APG2MinigameTraining::FBonus APG2MinigameSpeedbag::DrawSpecialTile() const
{
	const float Difficulty = GetDifficulty();
	const auto Happens = [Difficulty](float Begin, float End)
	{ return FMath::FRand() < FMath::Lerp(Begin, End, Difficulty); };
	const auto GetValue = [](float Offset, float Range) { return Offset + Range * (FMath::FRand() - 0.5f); };
	// One of each at a time. Here, whoever is good waits longer.
	const auto IsDue = [this](EMinigameBonus Kind, float AtMinimum, float AtMaximum, EFighterStat Stat)
	{ return !HasTile(Kind) && GetTotalTime() > GetBonusDelay(AtMaximum, AtMinimum, Stat); };

	if (Happens(Params.MultiplierBonusProbabilityBegin, Params.MultiplierBonusProbabilityEnd)
		&& GetMultiplier() < GetMultiplierLimit()
		&& IsDue(EMinigameBonus::EMB_Multiplier, Params.MultiplierBonusDelayAtMinimalStat,
			Params.MultiplierBonusDelayAtMaximalStat, EFighterStat::EFS_Health))
		return {EMinigameBonus::EMB_Multiplier, 1.0f};
	if (Happens(Params.FocusBonusProbabilityBegin, Params.FocusBonusProbabilityEnd) && GetFocus() <= 0.0f
		&& IsDue(EMinigameBonus::EMB_Slomo, Params.SlomoBonusDelayAtMinimalStat, Params.SlomoBonusDelayAtMaximalStat,
			EFighterStat::EFS_Speed))
		return {EMinigameBonus::EMB_Slomo, GetValue(Params.SlomoBonusValueOffset, Params.SlomoBonusValueRange)};
	// Otherwise a good player would never come to an end.
	const bool bTimeLeftToGive = static_cast<float>(TimeTilesSpawned) < Params.TimeBonusMaxCumulative
		&& GetTotalTime() < Params.ExperienceGainDuration;
	if (Happens(Params.TimeBonusProbabilityBegin, Params.TimeBonusProbabilityEnd) && bTimeLeftToGive
		&& IsDue(EMinigameBonus::EMB_Time, Params.TimeBonusDelayAtMinimalStat, Params.TimeBonusDelayAtMaximalStat,
			EFighterStat::EFS_Stamina))
		return {EMinigameBonus::EMB_Time, GetValue(Params.TimeBonusValueOffset, Params.TimeBonusValueRange)};
	if (Happens(Params.FailCircleProbabilityBegin, Params.FailCircleProbabilityEnd))
		return {EMinigameBonus::EMB_Fail, 0.0f};
	return {};
}

void APG2MinigameSpeedbag::SpawnNewTiles()
{
	TimeToSpawn += FMath::Lerp(Params.BeginTimeBetweenCircles, Params.EndTimeBetweenCircles,
		GrownFor / FMath::Max(Params.TimeBetweenGrowDuration, KINDA_SMALL_NUMBER));
	if (!NextTiles.IsEmpty())
	{
		SpawnTile(NextTiles[0], 0.0f);
		return NextTiles.RemoveAt(0);
	}
	const FBonus Special = DrawSpecialTile();
	if (Special.Kind != EMinigameBonus::EMB_None)
		SpawnTile(Special.Kind, Special.Value);
	SpawnTile(EMinigameBonus::EMB_None, 0.0f);
}

void APG2MinigameSpeedbag::SpawnTile(EMinigameBonus Kind, float BonusValue)
{
	FMinigameSpeedTile Tile;
	Tile.Number = ++TilesSpawned;
	Tile.Kind = Kind;
	Tile.BonusValue = BonusValue;
	Tile.LifeTime = FMath::Lerp(Params.CircleLifeTimeBegin, Params.CircleLifeTimeEnd, GetDifficulty());
	if (!PlaceTile(Tile))
		return;
	TimeTilesSpawned += Kind == EMinigameBonus::EMB_Time;
	Tiles.Add(Tile);
}

/** Not right beside another one. False when there is no room. */
bool APG2MinigameSpeedbag::PlaceTile(FMinigameSpeedTile& Tile) const
{
	TArray<FIntPoint> Free;
	// On the last line lies what a lesson says.
	const int32 FreeLines = IsPatient() ? Lines - 1 : Lines;
	for (int32 Place = 0; Place < Columns * FreeLines; ++Place)
	{
		const FIntPoint Point(Place % Columns, Place / Columns);
		const bool bTaken = Tiles.ContainsByPredicate([&Point](const FMinigameSpeedTile& Other)
			{ return FMath::Abs(Other.Column - Point.X) <= 1 && FMath::Abs(Other.Line - Point.Y) <= 1; });
		if (!bTaken && !DisabledColumns.Contains(Point.X) && !DisabledLines.Contains(Point.Y))
			Free.Add(Point);
	}
	if (Free.IsEmpty())
		return false;
	const FIntPoint Chosen = Free[FMath::RandHelper(Free.Num())];
	Tile.Column = Chosen.X;
	Tile.Line = Chosen.Y;
	return true;
}

// --- Taps

EMinigameInput APG2MinigameSpeedbag::GradeTap(float Ratio)
{
	if (Ratio < 0.4f)
		return EMinigameInput::EMI_Perfect;
	return Ratio < 0.7f ? EMinigameInput::EMI_Great : EMinigameInput::EMI_Almost;
}

void APG2MinigameSpeedbag::OnTileTap(int32 Number)
{
	const int32 Index =
		Tiles.IndexOfByPredicate([Number](const FMinigameSpeedTile& Tile) { return Tile.Number == Number; });
	if (!IsRunning() || Index == INDEX_NONE)
		return;
	const FMinigameSpeedTile Tile = Tiles[Index];
	Tiles.RemoveAt(Index);
	if (Tile.Kind == EMinigameBonus::EMB_Fail)
		return Fail(EFailReason::EFR_WrongAction);

	ApplyActionResult(IsSlomoActive() ? EMinigameInput::EMI_Perfect : GradeTap(Tile.Age / Tile.LifeTime),
		{Tile.Kind, Tile.BonusValue});
	CountPunch();
	const int32 Move = (bLeftHand ? 0 : 1) + 2 * FMath::RandHelper(FMath::Max(BoxerAnimations.Num() / 2, 1));
	if (BoxerAnimations.IsValidIndex(Move))
		Boxer->PlayMove(BoxerAnimations[Move], 1.2f);
}

void APG2MinigameSpeedbag::CountPunch()
{
	constexpr float AtOnce = 0.1f;
	const bool bWithOtherHand = GetTotalTime() - OneHandTime < AtOnce;
	if (bWithOtherHand)
	{
		--(bLeftHand ? Counts.LeftPunches : Counts.RightPunches);
		++Counts.BothHandsPunches;
	}
	bLeftHand = !bLeftHand;
	if (!bWithOtherHand)
		++(bLeftHand ? Counts.LeftPunches : Counts.RightPunches);
	OneHandTime = bWithOtherHand ? Never : GetTotalTime();
}

void APG2MinigameSpeedbag::Fail(EFailReason Reason)
{
	OnActionFailed(Reason);
	ApplyActionResult(EMinigameInput::EMI_Wrong, {}, false);
	Boxer->PlayMove(FailAnimation);
	SpawnBloodParticleOnFace();
}

void APG2MinigameSpeedbag::SpawnBloodParticleOnFace()
{
	if (GetPlayerProfile() && GetPlayerProfile()->GetOptions().bBloodShown)
		UGameplayStatics::SpawnEmitterAttached(HitBloodTemplate, Boxer->Mesh, TEXT("b_nose"));
}

void APG2MinigameSpeedbag::RaiseFists(UAnimMontage* Ended, bool bInterrupted)
{
	if (!bInterrupted)
		Boxer->PlayMove(IdleAnimation);
}

void APG2MinigameSpeedbag::OnBoxerHit()
{
	PlaySound(ESounds::LightPunchBlocked, 0.7f);
	OnBagHit.Broadcast(bLeftHand);
}
