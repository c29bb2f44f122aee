#pragma once

#include "Customization/PG2RenderIconTask.h"
#include "World/SceneCapture2D.h"
#include "PG2RenderIconManager.generated.h"

class APG2BoxerMenuDummy;
class UAnimMontage;
class UAnimSequence;

/**
 * Takes pictures for the screens, one after the other: the most urgent first, and of those the one that was asked for
 * last. Items are photographed at once. For pictures of boxers there is one who stands below the floor and dresses for
 * each of them. One picture may be live; it makes way for others and comes back.
 */
UCLASS()
class APG2RenderIconManager : public ASceneCapture2D
{
	GENERATED_BODY()

public:
	APG2RenderIconManager();

	// clang-format off
	/** Made when he is first needed. */
	UPROPERTY() APG2BoxerMenuDummy* BodyBoxer;
	UPROPERTY() UAnimMontage* RenderTargetPose01;
	UPROPERTY() UAnimMontage* RenderTargetPose02;
	UPROPERTY() UAnimMontage* RenderTargetPose03;
	UPROPERTY() UAnimSequence* RenderTargetAnimation01;
	UPROPERTY() UAnimSequence* StarChampionshipUpgradeAnimation01;
	UPROPERTY() UAnimSequence* StarChampionshipEliminatedAnimation01;
	// clang-format on

	/** One of the two is told on a later frame. The package is loaded by then. */
	void RequestIcon(const FVector2D& Size, UPG2ContentLoaderPackage* Package, const FPG2OnIconRendered& OnRendered,
		const FSimpleDelegate& OnCancelled, int32 Priority, const FString& Name,
		const FPG2RenderIconCustomParameters* CustomParams = nullptr);
	/** All whose name contains this. Nobody is told. */
	void RemoveTasksByName(const FString& Key);
	void CancelAll();
	/** Somebody has asked for it already. */
	bool IsWanted(const FString& Name) const;
	bool IsBusy() const { return CurrentTask || !RenderQueue.IsEmpty(); }

	virtual void Tick(float DeltaSeconds) override;

private:
	/** The last one came last. */
	UPROPERTY()
	TArray<UPG2RenderIconTask*> RenderQueue;
	/** The boxer is getting ready for it. */
	UPROPERTY()
	UPG2RenderIconTask* CurrentTask;
	/** Comes again and again, as long as nobody else wants the boxer. */
	UPROPERTY()
	UPG2RenderIconTask* LiveTask;
	/** For which he is dressed. */
	UPROPERTY()
	UPG2RenderIconTask* PosedTask;

	void StartNextTask();
	void PoseBoxer(UPG2RenderIconTask& Task);
	void MakeBodyBoxer();
	void PlayAnimation(const UPG2RenderIconTask& Task) const;
	void TakeBoxerPicture();
};
