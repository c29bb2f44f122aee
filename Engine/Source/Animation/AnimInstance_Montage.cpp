/*
 * Keeps the list of montages from their start until they have faded out. Montage_Play appends an
 * instance, and stopping one only marks it; UpdateMontages then steps the unmarked ones and moves
 * all weights. EndMontages removes those that are stopping and have no weight left, and tells the
 * listeners. Most queries go through FindMontage, which passes over stopping instances, so a
 * montage can still be seen after they no longer report it.
 */
#include "Animation/AnimInstance.h"

#include "Animation/AnimSequence.h"
#include "Animation/BonePose.h"

float UAnimInstance::Montage_Play(UAnimMontage* Montage, float PlayRate, float StartAt, bool bStopAllMontages)
{
	if (!Montage || Montage->Length <= 0.0f)
		return 0.0f;
	// The others fade out over the new montage's BlendInTime, so both blends take equally long. An
	// instance of the same montage is stopped even without bStopAllMontages; for a while the list
	// may hold it twice, once fading and once playing.
	for (FAnimMontageInstance& Playing : Montages)
		if (bStopAllMontages || Playing.GetMontage() == Montage)
			StopMontage(Playing, Montage->BlendInTime, true);

	FAnimMontageInstance Instance;
	Instance.Playback.Start(Montage, PlayRate);
	Instance.Playback.Position = StartAt;
	// Without a blend it has full weight at once, even if the pose is evaluated before the next
	// update.
	Instance.Playback.Weight = Montage->BlendInTime > 0.0f ? 0.0f : 1.0f;
	Instance.BlendTime = Montage->BlendInTime;
	Instance.PlaysLeft = Montage->LoopCount;
	Montages.Add(Instance);
	return Montage->Length;
}

void UAnimInstance::Montage_Stop(float BlendOutTime, const UAnimMontage* Montage)
{
	for (FAnimMontageInstance& Playing : Montages)
		if (!Montage || Playing.GetMontage() == Montage)
			StopMontage(Playing, BlendOutTime, true);
}

void UAnimInstance::StopMontage(FAnimMontageInstance& Instance, float BlendOutTime, bool bInterrupted)
{
	// The first stop wins: a montage that fades out after its natural end isn't reported as
	// interrupted when Montage_Stop comes later.
	if (Instance.bStopping)
		return;
	Instance.bStopping = true;
	Instance.bInterrupted = bInterrupted;
	// BlendTime is for the whole way from 1 to 0, and the fade starts at the present weight: at
	// 0.5, a time of 0.2 leaves 0.1 seconds.
	Instance.BlendTime = BlendOutTime;
}

void UAnimInstance::Montage_JumpToSection(const FName& SectionName, const UAnimMontage* Montage)
{
	FAnimMontageInstance* Instance = FindMontage(Montage);
	const int32 Section = Instance ? Instance->GetMontage()->GetSectionIndex(SectionName) : INDEX_NONE;
	// Sets the position without Advance, so the notifies in between don't happen. An unknown
	// section changes nothing.
	if (Section != INDEX_NONE)
		Instance->Playback.Position = Instance->GetMontage()->Sections[Section].Time;
}

void UAnimInstance::Montage_SetPlayRate(const UAnimMontage* Montage, float PlayRate)
{
	if (FAnimMontageInstance* Instance = FindMontage(Montage))
		Instance->Playback.PlayRate = PlayRate;
}

void UAnimInstance::Montage_SetPosition(const UAnimMontage* Montage, float Position)
{
	if (FAnimMontageInstance* Instance = FindMontage(Montage))
		Instance->Playback.Position = FMath::Clamp(Position, 0.0f, Instance->GetMontage()->Length);
}

float UAnimInstance::Montage_GetPosition(const UAnimMontage* Montage) const
{
	const FAnimMontageInstance* Instance = FindMontage(Montage);
	return Instance ? Instance->Playback.Position : 0.0f;
}

float UAnimInstance::Montage_GetPlayRate(const UAnimMontage* Montage) const
{
	const FAnimMontageInstance* Instance = FindMontage(Montage);
	return Instance ? Instance->Playback.PlayRate : 0.0f;
}

FName UAnimInstance::Montage_GetCurrentSection(const UAnimMontage* Montage) const
{
	const FAnimMontageInstance* Instance = FindMontage(Montage);
	const int32 Section =
		Instance ? Instance->GetMontage()->GetSectionIndexAt(Instance->Playback.Position) : INDEX_NONE;
	return Section == INDEX_NONE ? NAME_None : Instance->GetMontage()->Sections[Section].Name;
}

bool UAnimInstance::Montage_IsPlaying(const UAnimMontage* Montage) const
{
	return FindMontage(Montage) != nullptr;
}

bool UAnimInstance::Montage_IsActive(const UAnimMontage* Montage) const
{
	return Montages.ContainsByPredicate(
		[Montage](const FAnimMontageInstance& Instance) { return !Montage || Instance.GetMontage() == Montage; });
}

UAnimMontage* UAnimInstance::GetCurrentActiveMontage() const
{
	const FAnimMontageInstance* Instance = FindMontage(nullptr);
	return Instance ? Instance->GetMontage() : nullptr;
}

UAnimMontage* UAnimInstance::PlaySlotAnimationAsDynamicMontage(UAnimSequenceBase* Animation, const FName& SlotName,
	float BlendInTime, float BlendOutTime, float PlayRate, int32 LoopCount, float BlendOutTriggerTime, float StartAt)
{
	if (!Animation || LoopCount < 1)
		return nullptr;
	// It gets no sections, so StepMontage plays it through to its length. The notify objects are
	// the animation's own, not copies.
	UAnimMontage* Montage = NewObject<UAnimMontage>(this);
	Montage->Length = Animation->Length;
	Montage->RateScale = Animation->RateScale;
	Montage->Notifies = Animation->Notifies;
	Montage->Curves = Animation->Curves;
	Montage->Movement = Animation;
	Montage->bLoop = LoopCount > 1;
	Montage->LoopCount = LoopCount;
	Montage->BlendInTime = BlendInTime;
	Montage->BlendOutTime = BlendOutTime;
	Montage_Play(Montage, PlayRate, StartAt);
	return Montage;
}

void UAnimInstance::ApplyMontages(FBonePose& Pose) const
{
	// Oldest first, so newer montages are laid over older ones.
	for (const FAnimMontageInstance& Instance : Montages)
		Instance.Playback.ApplyTo(Pose);
}

// Searches from the newest; null matches any that isn't stopping. The pointer holds only until
// Montages changes.
const FAnimMontageInstance* UAnimInstance::FindMontage(const UAnimMontage* Montage) const
{
	for (int32 Index = Montages.Num() - 1; Index >= 0; --Index)
		if (!Montages[Index].bStopping && (!Montage || Montages[Index].GetMontage() == Montage))
			return &Montages[Index];
	return nullptr;
}

void UAnimInstance::UpdateMontages(float DeltaSeconds)
{
	for (FAnimMontageInstance& Instance : Montages)
	{
		// A stopping montage keeps its position, so it adds no more notifies, curves or root
		// motion. StepMontage may stop it, and then the fade begins in this same update.
		if (!Instance.bStopping)
			StepMontage(Instance, DeltaSeconds);
		// With a BlendTime of 0.25 and a frame of 0.05, the weight moves by 0.2. A time of 0 does
		// it all at once.
		const float Change = Instance.BlendTime > 0.0f ? DeltaSeconds / Instance.BlendTime : 1.0f;
		float& Weight = Instance.Playback.Weight;
		Weight = FMath::Clamp(Weight + (Instance.bStopping ? -Change : Change), 0.0f, 1.0f);
	}
}

void UAnimInstance::EndMontages()
{
	const auto IsGone = [](const FAnimMontageInstance& Instance)
	{ return Instance.bStopping && Instance.Playback.Weight <= 0.0f; };
	const TArray<FAnimMontageInstance> Ended = Montages.FilterByPredicate(IsGone);
	// Removed before the broadcast, so a listener may play or stop montages without disturbing the
	// loop, which runs over a copy.
	Montages.RemoveAll(IsGone);
	for (const FAnimMontageInstance& Instance : Ended)
		OnMontageEnded.Broadcast(Instance.GetMontage(), Instance.bInterrupted);
}

void UAnimInstance::StepMontage(FAnimMontageInstance& Instance, float DeltaSeconds)
{
	UAnimMontage& Montage = *Instance.GetMontage();
	FAnimPlayback& Playback = Instance.Playback;
	const float Before = Playback.Position;
	const int32 Section = Montage.GetSectionIndexAt(Before);
	const float SectionEnd = Montage.GetSectionEnd(Section);
	const FCompositeSection* Left = Section == INDEX_NONE ? nullptr : &Montage.Sections[Section];
	// INDEX_NONE when Next names no section; then playback runs on into whichever section follows
	// in time.
	const int32 Next = Left ? Montage.GetSectionIndex(Left->Next) : INDEX_NONE;
	const bool bLast = Left && Left->bLast;
	// However long the frame is, it passes nothing of a section that isn't played.
	Advance(Playback, DeltaSeconds, bLast || Next != INDEX_NONE ? SectionEnd : Montage.Length);

	// Falling behind the old position is the sign of a wrap. With a LoopCount of 3, PlaysLeft goes
	// 2, 1, 0 and the third wrap stops it; a LoopCount of 0 never counts down.
	const bool bBeganAnew = Montage.bLoop && Playback.Position < Before;
	if (bBeganAnew && Montage.LoopCount > 0 && --Instance.PlaysLeft <= 0)
		return StopMontage(Instance, Montage.BlendOutTime, false);
	if (Playback.Position < SectionEnd || bBeganAnew)
		return;

	// With sections at 0, 1 and 2 and the first one's Next naming the third, a step of 0.1 from
	// 0.95 halts at 1 and goes on from 2. The remaining 0.05 is dropped.
	if (Next != INDEX_NONE)
		Playback.Position = Montage.Sections[Next].Time;
	else if (bLast || Playback.Position >= Montage.Length)
		StopMontage(Instance, Montage.BlendOutTime, false);
}
