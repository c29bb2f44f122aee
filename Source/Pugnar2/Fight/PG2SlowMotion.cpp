#include "Fight/PG2SlowMotion.h"

#include "Fight/PG2WorldSettings.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"

void FPG2SlowMotion::Start(const FSlowMotionTimes& NewTimes, int32 Id)
{
	From = Dilation;
	Target = NewTimes.Dilation;
	End = 1.0f;
	Timer = 0.0f;
	HoldTime = NewTimes.Hold;
	BlendInTime = NewTimes.BlendIn;
	BlendOutTime = NewTimes.BlendOut;
	State = EState::BlendIn;
	SlowMotionId = Id;
	PlaySound(ESounds::SlowMotionStarts);
}

void FPG2SlowMotion::BlendTo(float NewDilation, float BlendTime, EEasingFunc Easing)
{
	Target = Dilation;
	From = End = NewDilation;
	Timer = HoldTime = BlendInTime = 0.0f;
	BlendOutTime = BlendTime;
	BlendFunc = Easing;
	State = EState::BlendOut;
	SlowMotionId = 0;
}

void FPG2SlowMotion::SetFixed(float NewDilation)
{
	State = EState::Fixed;
	Dilation = NewDilation;
}

void FPG2SlowMotion::AddExemptActor(AActor* Actor)
{
	if (!Actor)
		return;
	Actor->CustomTimeDilation = GetCompensation();
	ExemptActors.AddUnique(Actor);
}

void FPG2SlowMotion::RemoveExemptActor(AActor* Actor)
{
	for (const TWeakObjectPtr<AActor>& Exempt : ExemptActors)
		if (Exempt.IsValid() && (!Actor || Exempt == Actor))
			Exempt->CustomTimeDilation = 1.0f;
	ExemptActors.RemoveAll([Actor](const TWeakObjectPtr<AActor>& Exempt) { return !Actor || Exempt == Actor; });
}

void FPG2SlowMotion::Tick(float DeltaTime)
{
	// A guest's time passes as the host's does.
	if (!Owner.HasAuthority())
		return;
	if (ForcedDilation >= 0.0f)
	{
		Owner.TimeDilation = ForcedDilation;
		return;
	}
	if (State == EState::Idle)
		return;
	if (State == EState::Reset)
		Dilation = 1.0f;
	else if (State != EState::Fixed)
		Advance(DeltaTime);

	Owner.TimeDilation = Dilation;
	Owner.CustomTimeDilation = GetCompensation();
	for (const TWeakObjectPtr<AActor>& Exempt : ExemptActors)
		if (Exempt.IsValid())
			Exempt->CustomTimeDilation = GetCompensation();
}

bool FPG2SlowMotion::EndPhase(float PhaseTime, EState Next)
{
	if (Timer < PhaseTime)
		return false;
	Timer -= PhaseTime;
	State = Next;
	return true;
}

void FPG2SlowMotion::Advance(float DeltaTime)
{
	Timer += DeltaTime;
	if (State == EState::BlendIn && !EndPhase(BlendInTime, EState::Hold))
		Dilation = From + (Target - From) * Timer / BlendInTime;
	if (State == EState::Hold)
	{
		Dilation = Target;
		if (HoldTime >= 0.0f && EndPhase(HoldTime, EState::BlendOut))
			PlaySound(ESounds::SlowMotionEnds);
	}
	if (State != EState::BlendOut)
		return;
	if (EndPhase(BlendOutTime, EState::Idle))
	{
		Dilation = End;
		SlowMotionId = 0;
		return;
	}
	Dilation = Ease(Target, End, Timer / BlendOutTime, BlendFunc, 3.0f, 1);
}

void FPG2SlowMotion::PlaySound(ESounds Sound) const
{
	const UPG2GameInstance* GameInstance = Owner.GetGameInstance<UPG2GameInstance>();
	if (UPG2ControllerSound* Controller = GameInstance ? GameInstance->GetControllerSound() : nullptr)
		Controller->PlaySound2D(Sound);
}
