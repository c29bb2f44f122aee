/*
 * Steps the animations of one mesh and turns what they pass into notifies, curve values and root
 * motion. UpdateAnimation drives a frame: every animation goes through Advance, which hands the
 * stretch it covered to Pass. Pass only queues notifies and adds up movement, so TriggerNotifies
 * can run the handlers once all stepping is done. Root motion stays stored until
 * ConsumeExtractedRootMotion takes it.
 */
#include "Animation/AnimInstance.h"

#include "Animation/AnimNotify.h"
#include "Animation/AnimNotifyState.h"
#include "Animation/BonePose.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Object/Function.h"
#include "World/Pawn.h"

USkeletalMeshComponent* UAnimInstance::GetSkelMeshComponent() const
{
	return GetTypedOuter<USkeletalMeshComponent>();
}

AActor* UAnimInstance::GetOwningActor() const
{
	return GetTypedOuter<AActor>();
}

APawn* UAnimInstance::TryGetPawnOwner() const
{
	return GetTypedOuter<APawn>();
}

bool UAnimInstance::IsPlayingRootMotion() const
{
	if (RootMotionMode == ERootMotionMode::RootMotionFromEverything)
		return true;
	const UAnimMontage* Montage = GetCurrentActiveMontage();
	// A montage that only fades out doesn't count here, as GetCurrentActiveMontage skips it.
	return RootMotionMode == ERootMotionMode::RootMotionFromMontagesOnly && Montage && !Montage->RootMotion.IsEmpty();
}

FRootMotionMovementParams UAnimInstance::ConsumeExtractedRootMotion(float Alpha)
{
	const FRootMotionMovementParams Extracted = ExtractedRootMotion;
	// Cleared even when Alpha is 0, so refused movement is dropped instead of piling up for the
	// next caller.
	ExtractedRootMotion.Clear();
	return Alpha > 0.0f ? Extracted : FRootMotionMovementParams();
}

float UAnimInstance::CalculateDirection(const FVector& Velocity, const FRotator& BaseRotation)
{
	if (Velocity.IsNearlyZero())
		return 0.0f;
	return FMath::FindDeltaAngleDegrees(BaseRotation.Yaw, Velocity.Rotation().Yaw);
}

// Curves are published before the notifies so that handlers read this update's values. Montages
// end last, so their final notifies come before OnMontageEnded.
void UAnimInstance::UpdateAnimation(float DeltaSeconds)
{
	NewCurveValues.Empty();
	NativeUpdateAnimation(DeltaSeconds);
	UpdateMontages(DeltaSeconds);
	CurveValues = NewCurveValues;
	TriggerNotifies(DeltaSeconds);
	EndMontages();
}

void UAnimInstance::UninitializeAnimation()
{
	CloseWindows([](const FAnimNotifyWindow&) { return true; });
}

void UAnimInstance::Advance(FAnimPlayback& Playback, float DeltaSeconds, float End)
{
	UAnimSequenceBase* Animation = Playback.Animation;
	if (!Animation)
		return;
	const float Length = Animation->Length;
	const float From = Playback.Position;
	float To = From + DeltaSeconds * Playback.PlayRate * Animation->RateScale;
	// From 0.9 of 1.0, a step of 0.2 passes 0.9 to 1.0, then 0 to 0.1. Two passes keep the root
	// motion from jumping back at the seam.
	if (Animation->bLoop && Length > 0.0f && To >= Length)
	{
		Pass(*Animation, From, Length);
		To = FMath::Fmod(To, Length);
		Pass(*Animation, 0.0f, To);
	}
	else
	{
		To = FMath::Clamp(To, 0.0f, FMath::Min(Length, End));
		Pass(*Animation, From, To);
	}
	Playback.Position = To;
	// Adding replaces, so the animation stepped last decides a shared curve, whatever its weight.
	for (const auto& [CurveName, Curve] : Animation->Curves)
		NewCurveValues.Add(CurveName, Curve.Eval(To));
}

void UAnimInstance::Pass(UAnimSequenceBase& Animation, float From, float To)
{
	// A moment at exactly To is left to the next pass, which starts there, so it happens once. At
	// the animation's end there may be no next pass, so it is included; From < To keeps a playback
	// resting there from repeating it.
	const bool bEnds = From < To && To >= Animation.Length;
	for (const FAnimNotifyEvent& Event : Animation.Notifies)
	{
		const float End = Event.Time + Event.Duration;
		const bool bPassed = Event.Window ? Event.Time <= To && End > From
										  : Event.Time >= From && (Event.Time < To || (bEnds && Event.Time <= To));
		if (bPassed)
			PassedNotifies.Add({&Event, &Animation, End > To && !bEnds});
	}

	const bool bMoves = RootMotionMode == ERootMotionMode::RootMotionFromEverything
		|| (RootMotionMode == ERootMotionMode::RootMotionFromMontagesOnly && Animation.IsA<UAnimMontage>());
	if (bMoves && !Animation.RootMotion.IsEmpty() && From != To)
		ExtractedRootMotion.Accumulate(FTransform(Animation.GetRootLocation(To) - Animation.GetRootLocation(From)));
}

/** Windows end, begin and go on before the moments, because an action's last moment may start the next action. */
void UAnimInstance::TriggerNotifies(float DeltaSeconds)
{
	// Taken out first, so whatever handlers cause to be queued waits for the next update.
	const TArray<FPassedNotify> Passed = MoveTemp(PassedNotifies);
	PassedNotifies.Empty();
	const auto FindWindow = [&Passed](const FAnimNotifyWindow& Window)
	{ return Passed.FindByPredicate([&](const FPassedNotify& P) { return P.Event->Window == Window.Shared; }); };

	CloseWindows([&](const FAnimNotifyWindow& Window) { return !FindWindow(Window); });
	for (const FPassedNotify& Notify : Passed)
		if (Notify.Event->Window)
			OpenWindow(Notify);
	// Ticks a copy, because a handler may change OpenWindows. A window shorter than the frame
	// still gets its begin, tick and end.
	for (const FAnimNotifyWindow& Window : TArray<FAnimNotifyWindow>(OpenWindows))
		Window.Own->NotifyTick(GetSkelMeshComponent(), Window.Animation, DeltaSeconds);
	CloseWindows(
		[&](const FAnimNotifyWindow& Window)
		{
			const FPassedNotify* Notify = FindWindow(Window);
			return Notify && !Notify->bStaysOpen;
		});

	for (const FPassedNotify& Notify : Passed)
	{
		if (Notify.Event->Notify)
			Notify.Event->Notify->Notify(GetSkelMeshComponent(), Notify.Animation);
		const UFunction* Function = Notify.Event->Name.IsNone()
			? nullptr
			: FindFunction(FName(TEXT("AnimNotify_") + Notify.Event->Name.ToString()));
		if (Function)
			Function->Call(this);
	}
}

void UAnimInstance::OpenWindow(const FPassedNotify& Passed)
{
	UAnimNotifyState* Shared = Passed.Event->Window;
	if (OpenWindows.ContainsByPredicate([Shared](const FAnimNotifyWindow& Window) { return Window.Shared == Shared; }))
		return;
	FAnimNotifyWindow Window;
	Window.Shared = Shared;
	Window.Own = GetOwnWindow(Shared);
	Window.Animation = Passed.Animation;
	// Listed before NotifyBegin, so a handler that closes windows also ends this one.
	OpenWindows.Add(Window);
	Window.Own->NotifyBegin(GetSkelMeshComponent(), Passed.Animation, Passed.Event->Duration);
}

// Windows leave the list before their NotifyEnd, so a handler that comes back here can't end them
// twice. IsOver runs twice and must answer the same both times.
void UAnimInstance::CloseWindows(const TFunction<bool(const FAnimNotifyWindow&)>& IsOver)
{
	const TArray<FAnimNotifyWindow> Closing = OpenWindows.FilterByPredicate(IsOver);
	OpenWindows.RemoveAll(IsOver);
	for (const FAnimNotifyWindow& Window : Closing)
		Window.Own->NotifyEnd(GetSkelMeshComponent(), Window.Animation);
}

UAnimNotifyState* UAnimInstance::GetOwnWindow(UAnimNotifyState* Shared)
{
	// The copy is made at the first meeting and kept, so it remembers things between openings and
	// misses later changes to Shared.
	UAnimNotifyState*& Own = OwnWindows.FindOrAdd(Shared);
	if (!Own)
	{
		Own = NewObject<UAnimNotifyState>(this, Shared->GetClass());
		for (const FProperty* Property : Shared->GetClass()->GetProperties())
			Property->CopyValue(Property->ContainerPtrToValuePtr(Own), Property->ContainerPtrToValuePtr(Shared));
	}
	return Own;
}
