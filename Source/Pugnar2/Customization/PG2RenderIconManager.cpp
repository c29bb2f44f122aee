#include "Customization/PG2RenderIconManager.h"

#include "Customization/ItemPhotograph.h"
#include "UI/Canvas/TextureRenderTarget2D.h"

APG2RenderIconManager::APG2RenderIconManager()
{
	PrimaryActorTick.bCanEverTick = true;
	CaptureComponent2D->bCaptureEveryFrame = false;
}

void APG2RenderIconManager::RequestIcon(const FVector2D& Size, UPG2ContentLoaderPackage* Package,
	const FPG2OnIconRendered& OnRendered, const FSimpleDelegate& OnCancelled, int32 Priority, const FString& Name,
	const FPG2RenderIconCustomParameters* CustomParams)
{
	const FIntPoint Pixels{FMath::TruncToInt(Size.X), FMath::TruncToInt(Size.Y)};
	if (Pixels.X < 1 || Pixels.Y < 1 || !Package)
		return;
	UPG2RenderIconTask* Task = NewObject<UPG2RenderIconTask>();
	Task->OnRendered = OnRendered;
	Task->OnCancelled = OnCancelled;
	Task->Package = Package;
	Task->Size = Pixels;
	Task->Priority = Priority;
	Task->Name = Name;
	if (CustomParams)
		Task->CustomParams = *CustomParams;
	RenderQueue.Add(Task);
}

void APG2RenderIconManager::RemoveTasksByName(const FString& Name)
{
	RenderQueue.RemoveAll([&Name](const UPG2RenderIconTask* Task) { return Task->Name.Contains(Name); });
}

void APG2RenderIconManager::CancelAll()
{
	for (const UPG2RenderIconTask* Task : TArray<UPG2RenderIconTask*>(MoveTemp(RenderQueue)))
		Task->OnCancelled.ExecuteIfBound();
}

void APG2RenderIconManager::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (RenderQueue.IsEmpty())
		return;
	int32 Best = 0;
	for (int32 Index = 1; Index < RenderQueue.Num(); ++Index)
	{
		if (RenderQueue[Index]->Priority >= RenderQueue[Best]->Priority)
			Best = Index;
	}
	const UPG2RenderIconTask* Task = RenderQueue[Best];
	RenderQueue.RemoveAt(Best);
	if (UTextureRenderTarget2D* Picture = FItemPhotograph(*Task).Take())
		Task->OnRendered.ExecuteIfBound(Picture);
	else
		Task->OnCancelled.ExecuteIfBound();
}
