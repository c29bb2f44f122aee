#pragma once

#include "Customization/PG2RenderIconTask.h"
#include "World/SceneCapture2D.h"
#include "PG2RenderIconManager.generated.h"

/** Takes pictures of items for the screens, one each frame, and the urgent ones first. */
UCLASS()
class APG2RenderIconManager : public ASceneCapture2D
{
	GENERATED_BODY()

public:
	APG2RenderIconManager();

	/** One of the two is told on a later frame. The package is loaded by then; the name is only for RemoveTasksByName.
	 */
	void RequestIcon(const FVector2D& Size, UPG2ContentLoaderPackage* Package, const FPG2OnIconRendered& OnRendered,
		const FSimpleDelegate& OnCancelled, int32 Priority, const FString& Name,
		const FPG2RenderIconCustomParameters* CustomParams = nullptr);
	/** All whose name contains this. Nobody is told. */
	void RemoveTasksByName(const FString& Name);
	void CancelAll();
	bool IsBusy() const { return !RenderQueue.IsEmpty(); }

	virtual void Tick(float DeltaSeconds) override;

private:
	/** The last one came last. */
	UPROPERTY()
	TArray<UPG2RenderIconTask*> RenderQueue;
};
