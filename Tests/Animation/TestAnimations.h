/*
 * Gives the animation tests something to read: an instance, a notify and a window that write each
 * event as text into one journal. The notify and the window find it through the mesh they are
 * called with, so lines stand in the order of the calls.
 */
#pragma once

#include "Animation/AnimInstance.h"
#include "Animation/AnimNotify.h"
#include "Animation/AnimNotifyState.h"
#include "Animation/SkeletalMeshActor.h"
#include "TestAnimations.generated.h"

/** Keeps a journal of what its animations do. */
UCLASS()
class UTestAnimInstance : public UAnimInstance
{
	GENERATED_BODY()

public:
	TArray<FString> Journal;

	/* Empties the journal too, so each check sees only what happened since the last one. */
	FString TakeJournal()
	{
		const FString Text = FString::Join(Journal, TEXT(", "));
		Journal.Empty();
		return Text;
	}
	/* The mesh must be driven by a UTestAnimInstance. */
	static void Note(const USkeletalMeshComponent* Mesh, const FString& Text)
	{
		Cast<UTestAnimInstance>(Mesh->GetAnimInstance())->Journal.Add(Text);
	}

	/* Found by its name: a notify called Start that has no object of its own ends up here. */
	UFUNCTION()
	void AnimNotify_Start() { Journal.Add(TEXT("Start")); }

	virtual void NativeInitializeAnimation() override
	{
		OnMontageEnded.AddWeakLambda(this,
			[this](UAnimMontage*, bool bInterrupted)
			{ Journal.Add(bInterrupted ? TEXT("montage is cut off") : TEXT("montage ends")); });
	}
};

UCLASS()
class UTestNotify : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FString Name;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override
	{
		UTestAnimInstance::Note(MeshComp, Name);
	}
};

UCLASS()
class UTestWindow : public UAnimNotifyState
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FString Name;

	virtual void NotifyBegin(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) override
	{
		UTestAnimInstance::Note(MeshComp, FString::Printf(TEXT("%s begins for %.1f"), *Name, TotalDuration));
	}
	virtual void NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override
	{
		UTestAnimInstance::Note(MeshComp, Name + TEXT(" ends"));
	}
};
