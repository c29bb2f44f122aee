#pragma once

#include "Training/PG2MinigameTraining.h"
#include "Training/PG2TrainingMinigameParams.h"
#include "PG2MinigameSpeedbag.generated.h"

class UAnimMontage;
class UParticleSystem;

/** A target on the screen that is gone soon. */
struct FMinigameSpeedTile
{
	/** Never the same twice. */
	int32 Number = 0;
	EMinigameBonus Kind = EMinigameBonus::EMB_None;
	float BonusValue = 0.0f;
	float Age = 0.0f;
	float LifeTime = 1.0f;
	int32 Column = 0;
	int32 Line = 0;
};

/** The speed bag: targets to tap before they are gone, and some to leave alone. Trains speed. */
UCLASS()
class APG2MinigameSpeedbag : public APG2MinigameTraining
{
	GENERATED_BODY()

public:
	static constexpr int32 Columns = 8;
	static constexpr int32 Lines = 5;

	/** Left, right, and so on. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> BoxerAnimations;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* IdleAnimation;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* FailAnimation;
	UPROPERTY(EditDefaultsOnly)
	UParticleSystem* HitBloodTemplate;

	/** The ball is hit; whether by the left hand. */
	TMulticastDelegate<void(bool)> OnBagHit;

	const TArray<FMinigameSpeedTile>& GetTiles() const { return Tiles; }
	/** For lessons: these come next, each by itself. */
	void SetNextTiles(const TArray<EMinigameBonus>& Kinds) { NextTiles = Kinds; }
	UFUNCTION(BlueprintCallable)
	void OnTileTap(int32 Number);
	/** By the part of its time that is gone. */
	static EMinigameInput GradeTap(float Ratio);
	/** The ball has come back. */
	UFUNCTION(BlueprintCallable)
	void SpawnBloodParticleOnFace();

	virtual void Initialize() override;
	virtual void OnBoxerHit() override;
	virtual void HitByItself() override;

	virtual EMinigameType GetMinigameKind() const override;
	virtual EFighterStat GetTrainedStatistic() const override { return EFighterStat::EFS_Speed; }
	virtual const FMinigameBaseParams& GetParams() const override { return Params; }

protected:
	virtual void Play(float DeltaSeconds) override;
	virtual void OnTimeOver() override;
	virtual float GetDifficulty() const override;
	/** Its time bonuses are counted, however long they are. */
	virtual float GetTimeBonusLimit() const override { return std::numeric_limits<float>::max(); }

private:
	FMinigameSpeedbagParams Params;
	TArray<FMinigameSpeedTile> Tiles;
	TArray<EMinigameBonus> NextTiles;
	TArray<int32> DisabledLines;
	TArray<int32> DisabledColumns;
	int32 TilesSpawned = 0;
	int32 TimeTilesSpawned = 0;
	float TimeToSpawn = 0.0f;
	float TimeToGrow = 0.5f;
	/** The seconds of growing difficulty that the numbers have followed. */
	float GrownFor = 0.0f;
	bool bLeftHand = false;
	static constexpr float Never = -1.0f;
	/** Of the last punch, unless it was one with both hands. */
	float OneHandTime = Never;

	void GrowHarder(float DeltaSeconds);
	void UpdateTiles(float DeltaSeconds);
	void SpawnNewTiles();
	void SpawnTile(EMinigameBonus Kind, float BonusValue);
	FBonus DrawSpecialTile() const;
	bool HasTile(EMinigameBonus Kind) const;
	bool PlaceTile(FMinigameSpeedTile& Tile) const;
	/** Two at once are one with both hands. */
	void CountPunch();
	void Fail(EFailReason Reason);
	/** To the ball again, as before the punch. */
	void RaiseFists(UAnimMontage* Ended, bool bInterrupted);
};
