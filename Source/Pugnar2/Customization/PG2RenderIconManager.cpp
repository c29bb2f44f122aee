#include "Customization/PG2RenderIconManager.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Career/OpponentFighter.h"
#include "Customization/ItemPhotograph.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Fight/PlayMontage.h"
#include "Fighter/PG2FighterProfile.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/World.h"

namespace
{
/** Nobody looks there. */
const FVector StudioPlace(0.0f, 0.0f, -3000.0f);
constexpr float FieldOfView = 30.0f;
/** From the camera to the middle of a boxer who fills the picture. */
const FVector BoxerOffset(-360.0f, 0.0f, -12.0f);

/** The same for one whose head and chest do: a little air remains above him, however high the picture is. */
FVector GetPortraitOffset(const FIntPoint& Size)
{
	constexpr float Distance = 125.0f, TopOfHead = 95.0f, Air = 0.1f;
	const float HalfWidth = Distance * FMath::Tan(FMath::DegreesToRadians(FieldOfView / 2.0f));
	const float HalfHeight = HalfWidth * static_cast<float>(Size.Y) / static_cast<float>(Size.X);
	return {-Distance, 0.0f, HalfHeight * (1.0f - Air) - TopOfHead};
}
constexpr float BoxerTurn = 12.0f;
}

APG2RenderIconManager::APG2RenderIconManager()
{
	PrimaryActorTick.bCanEverTick = true;
	CaptureComponent2D->bCaptureEveryFrame = false;
	CaptureComponent2D->FOVAngle = FieldOfView;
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
	if (Task->IsLive())
		RemoveTasksByName(TEXT("StarChampionshipBoxer"));
	RenderQueue.Add(Task);
}

void APG2RenderIconManager::RemoveTasksByName(const FString& Key)
{
	RenderQueue.RemoveAll([&](const UPG2RenderIconTask* Task) { return Task->HasMark(*Key); });
	if (CurrentTask && CurrentTask->HasMark(*Key))
		CurrentTask = nullptr;
	if (LiveTask && LiveTask->HasMark(*Key))
		LiveTask = nullptr;
	if (IsValid(BodyBoxer) && !CurrentTask && !LiveTask)
		BodyBoxer->SetShown(false);
}

bool APG2RenderIconManager::IsWanted(const FString& Name) const
{
	return (CurrentTask && CurrentTask->Name == Name)
		|| RenderQueue.ContainsByPredicate([&](const UPG2RenderIconTask* Task) { return Task->Name == Name; });
}

void APG2RenderIconManager::CancelAll()
{
	TArray<UPG2RenderIconTask*> Cancelled = MoveTemp(RenderQueue);
	RenderQueue.Empty();
	if (CurrentTask)
		Cancelled.Add(CurrentTask);
	CurrentTask = LiveTask = nullptr;
	for (const UPG2RenderIconTask* Task : Cancelled)
		Task->OnCancelled.ExecuteIfBound();
}

void APG2RenderIconManager::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!CurrentTask)
		StartNextTask();
	else if (--CurrentTask->FramesToWait <= 0)
		TakeBoxerPicture();
}

void APG2RenderIconManager::StartNextTask()
{
	if (RenderQueue.IsEmpty())
	{
		if (LiveTask)
			PoseBoxer(*LiveTask);
		return;
	}
	int32 Best = 0;
	for (int32 Index = 1; Index < RenderQueue.Num(); ++Index)
	{
		if (RenderQueue[Index]->Priority >= RenderQueue[Best]->Priority)
			Best = Index;
	}
	UPG2RenderIconTask* Task = RenderQueue[Best];
	RenderQueue.RemoveAt(Best);
	if (Task->CustomParams.bApplyAppearance)
		return PoseBoxer(*Task);
	if (UTextureRenderTarget2D* Picture = FItemPhotograph(*Task).Take())
		Task->OnRendered.ExecuteIfBound(Picture);
	else
		Task->OnCancelled.ExecuteIfBound();
}

// --- Boxers

void APG2RenderIconManager::MakeBodyBoxer()
{
	SetActorLocationAndRotation(StudioPlace, FRotator(0.0f, 180.0f, 0.0f));
	BodyBoxer = GetWorld()->SpawnActor<APG2BoxerMenuDummy>(
		APG2BoxerMenuDummy::StaticClass(), StudioPlace + BoxerOffset, FRotator(0.0f, BoxerTurn, 0.0f));
	BodyBoxer->PlayIdle();
	// Pictures show him fresh, and the studio has no light behind him.
	BodyBoxer->CustomizationComponent->SetSweat(0.0f);
	BodyBoxer->CustomizationComponent->SetRimLight(0.0f);
	CaptureComponent2D->ShowOnlyActors = {BodyBoxer};
}

void APG2RenderIconManager::PoseBoxer(UPG2RenderIconTask& Task)
{
	if (!IsValid(BodyBoxer))
		MakeBodyBoxer();
	CurrentTask = &Task;
	if (PosedTask == &Task)
		return;
	constexpr int32 FramesToDress = 6;
	PosedTask = &Task;
	BodyBoxer->SetActorLocation(StudioPlace + (Task.IsPortrait() ? GetPortraitOffset(Task.Size) : BoxerOffset));
	Task.FramesToWait = FramesToDress;
	BodyBoxer->SetShown(true);
	UPG2FighterProfile* Model = BodyBoxer->CreateNewFighterProfile();
	Model->Appearance = Task.CustomParams.Appearance;
	if (!Task.CustomParams.BoxerItems.IsEmpty())
		WearItems(*Model, Task.CustomParams.BoxerItems);
	BodyBoxer->SetProfile(Model);
	PlayAnimation(Task);
}

void APG2RenderIconManager::PlayAnimation(const UPG2RenderIconTask& Task) const
{
	PlayMontage(BodyBoxer,
		Task.HasMark(TEXT("(1)"))		? RenderTargetPose02
			: Task.HasMark(TEXT("(2)")) ? RenderTargetPose03
										: RenderTargetPose01);
	if (!Task.IsLive())
		return;
	UAnimSequence* Animation = Task.HasMark(TEXT("Eliminated")) ? StarChampionshipEliminatedAnimation01
		: Task.HasMark(TEXT("StatsUpgrade"))					? StarChampionshipUpgradeAnimation01
																: RenderTargetAnimation01;
	if (Animation)
		BodyBoxer->PlayAnim(Animation, !Task.HasMark(TEXT("StatsUpgrade")), 0.0f, 0.0f);
}

void APG2RenderIconManager::TakeBoxerPicture()
{
	UPG2RenderIconTask* Task = CurrentTask;
	CurrentTask = nullptr;
	UTextureRenderTarget2D* Picture = NewObject<UTextureRenderTarget2D>(this);
	Picture->InitAutoFormat(Task->Size.X, Task->Size.Y);
	CaptureComponent2D->TextureTarget = Picture;
	CaptureComponent2D->CaptureScene();
	if (Task->IsLive())
		LiveTask = Task;
	else
		BodyBoxer->SetShown(false);
	Task->OnRendered.ExecuteIfBound(Picture);
}
