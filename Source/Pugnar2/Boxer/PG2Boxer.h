#pragma once

#include "Boxer/PG2BoxerTypes.h"
#include "Fight/PG2Pawn.h"
#include "Fighter/PG2ProfileChange.h"
#include "World/TimerManager.h"
#include "PG2Boxer.generated.h"

class APG2FightClinchMinigame;
class APG2FightKDMinigame;
class UAnimSequence;
class UCameraComponent;
class UParticleSystemComponent;
class UPG2BoxerAnimInstance;
class UPG2BoxerGloveHandle;
class UPG2ControllerSound;
class UPG2CustomizationComponent;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2PlayerProfile;
class UPG2TWUberPostProcessComponent;
class USkeletalMesh;
class USkeletalMeshComponent;
struct FFighterMorphs;

/** A boxer, wherever one is seen: his body with all that he wears, the fighter he stands for, and what he does now. */
UCLASS()
class APG2Boxer : public APG2Pawn
{
	GENERATED_BODY()

public:
	APG2Boxer();

	// clang-format off
	UPROPERTY() UPG2CustomizationComponent* CustomizationComponent;
	UPROPERTY() UCameraComponent* PlayerCamera;
	UPROPERTY() UPG2TWUberPostProcessComponent* UberPostProcess;
	UPROPERTY() USkeletalMeshComponent* MeshBoots;
	UPROPERTY() USkeletalMeshComponent* MeshPants;
	UPROPERTY() USkeletalMeshComponent* MeshGloves;
	UPROPERTY() USkeletalMeshComponent* MeshBeard;
	UPROPERTY() USkeletalMeshComponent* MeshHairSK;
	UPROPERTY() USkeletalMeshComponent* MeshMustache;
	UPROPERTY() USkeletalMeshComponent* MeshCloak;
	UPROPERTY() UPG2BoxerGloveHandle* HandleGloveLeft;
	UPROPERTY() UPG2BoxerGloveHandle* HandleGloveRight;
	UPROPERTY() UParticleSystemComponent* LeftGloveParticle;
	UPROPERTY() UParticleSystemComponent* RightGloveParticle;
	UPROPERTY() UParticleSystemComponent* LeftShoeParticle;
	UPROPERTY() UParticleSystemComponent* RightShoeParticle;
	UPROPERTY() UParticleSystemComponent* PantsParticle;
	// clang-format on

	UPROPERTY(BlueprintReadOnly)
	UPG2FighterProfile* FighterProfile;
	UPROPERTY(EditAnywhere)
	TArray<FActionDescription> ActionDescriptions;
	/** The boxer keeps the looks that he has. */
	UPROPERTY(EditAnywhere)
	bool bDisableOnProfileChangedAppearanceRefresh = false;

	EActionType Action = EActionType::AT_ActionNone;
	EActionType NextAction = EActionType::AT_ActionNone;
	EActionType PreviousAction = EActionType::AT_ActionNone;

	// --- Who he is

	/** The flag goes on to whoever dresses him. */
	UFUNCTION(BlueprintCallable)
	virtual void SetProfile(UPG2FighterProfile* Profile, bool bFlag = false);
	UFUNCTION(BlueprintCallable)
	UPG2FighterProfile* CreateNewFighterProfile();
	/** Null for a fighter that no player owns. */
	UFUNCTION(BlueprintPure)
	UPG2PlayerProfile* GetPlayerProfile() const;

	// --- How he looks

	UFUNCTION(BlueprintCallable)
	virtual void ResetAppearence();
	/** What the worn body changes: "Name:weight" each. */
	UFUNCTION(BlueprintCallable)
	void ApplyCustomMorphs();
	void ApplyMorphs(const FFighterMorphs& Morphs);
	/** On every boxer of the level. */
	UFUNCTION(Exec)
	void ChangeMorph(const FString& MorphName, float Weight);
	UFUNCTION(BlueprintCallable)
	void SetSweatIntensity(float Intensity);
	float GetSweatIntensity() const { return SweatIntensity; }
	UFUNCTION(BlueprintCallable)
	void PlayAnim(UAnimSequence* Animation, bool bLoop, float BlendIn, float BlendOut);
	UFUNCTION(BlueprintImplementableEvent)
	void ApplyRace();

	// --- What he does

	UFUNCTION(NetMulticast, Reliable)
	void MultiSetAction(EActionType NewAction);
	UFUNCTION(NetMulticast, Reliable)
	void MultiTeleportTo(FVector Location, FRotator Rotation);

	/** Does it now, or when the present action lets him, if that is soon. */
	UFUNCTION(BlueprintCallable)
	virtual void SetNextAction(EActionType NewAction);
	virtual void StartNextAction();
	virtual void ClearNextAction() { NextAction = EActionType::AT_ActionNone; }
	/** How long a wish is remembered: below 0 it is for good, and at 0 not at all. */
	virtual float GetNextActionDelay(EActionType NewAction) const { return NextActionDelay; }
	virtual bool CanPlayActionNow(EActionType Current, EActionType Requested);
	/** The animation is over. */
	virtual void FinishAction(float Delay, float BlendOutTime) { StartNextAction(); }
	virtual void OnMovementFinished() {}
	/** A usual one for actions that the content doesn't describe. */
	FActionDescription GetActionDescription(EActionType OfAction) const;

	// --- Where his parts are

	virtual float GetDistanceToOpponent() const { return 0.1f; }
	virtual FVector GetLeftHandLocation() const { return GetBoneLocation(TEXT("b_l_hand")); }
	virtual FVector GetRightHandLocation() const { return GetBoneLocation(TEXT("b_r_hand")); }
	virtual FVector GetHeadLocation() const;
	virtual FVector GetSpineLocation() const;
	/** Null for actions without a glove. */
	UFUNCTION(BlueprintCallable)
	virtual UPG2BoxerGloveHandle* GetAttackHandleGlove(EActionType OfAction) const { return nullptr; }
	virtual void RestoreDefaultPhysics() {}

	/** Null while something else moves the body. */
	UFUNCTION(BlueprintPure)
	UPG2BoxerAnimInstance* GetBoxerAnimInstance() const;

	/** Of the fight that he is in. */
	APG2FightKDMinigame* GetKDMinigame() const;
	APG2FightClinchMinigame* GetClinchMinigame() const;

	virtual void ResetBoxer();

	virtual void PostInitializeComponents() override;
	virtual void BeginPlay() override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;
	virtual void SetupPlayerInputComponent(UInputComponent* Input) override;
	/** A swipe is as long on every screen, also when the window changes during the fight. */
	void FitSwipesToScreen();
	virtual void MultiRestart_Implementation() override;

protected:
	float NextActionDelay = 0.3f;
	FTimerHandle NextActionTimer;
	/** Ends the present action before its animation does. */
	FTimerHandle ActionTimer;

	UPG2GameInstance* GetPG2GameInstance() const;
	UPG2ControllerSound* GetSound() const;

private:
	float SweatIntensity = 0.0f;
	FDelegateHandle ProfileChangedHandle;
	/** By action; INDEX_NONE where there is no description. */
	int32 ActionDescriptionIndex[static_cast<int32>(EActionType::AT_Max)];

	USkeletalMeshComponent* CreateClothes(const TCHAR* Name, float BoundsScale);
	UParticleSystemComponent* CreateParticle(const TCHAR* Name, const TCHAR* BoneName);
	void EquipDefaults();
	void OnProfileChanged(const FProfileChangedEventArgs& Change);
	void SetGloveModes(EActionType NewAction);
	/** A little above the bone; above his feet without a body. */
	FVector GetBoneLocation(const FName& BoneName) const;
};
