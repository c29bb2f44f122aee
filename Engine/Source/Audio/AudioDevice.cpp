#include "Audio/AudioDevice.h"

#include "Audio/Sound.h"
#include "Core/Log.h"
#include "Object/ReferenceCollector.h"
#include "Platform/CoreDelegates.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogSound, Log, All);

/** Seconds in which everything happens at the same time for a person's ear. */
static constexpr float Moment = 0.03f;

FAudioDevice& FAudioDevice::Get()
{
	static FAudioDevice Device;
	return Device;
}

FAudioDevice::FAudioDevice()
{
	FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[this](float DeltaTime)
		{
			Tick(DeltaTime);
			return true;
		}));
	FCoreDelegates::ApplicationWillDeactivateDelegate.AddLambda([this] { SetPaused(true); });
	FCoreDelegates::ApplicationHasReactivatedDelegate.AddLambda([this] { SetPaused(false); });
}

void FAudioDevice::SetPaused(bool bNewPaused)
{
	bPaused = bNewPaused;
	for (const FActiveSound& Active : ActiveSounds)
		SendPause(Active);
}

void FAudioDevice::Hold(bool bHeld)
{
	for (FActiveSound& Active : ActiveSounds)
	{
		// The click that holds the others has just begun.
		Active.bHeld = bHeld && Active.Age >= Moment;
		SendPause(Active);
	}
}

void FAudioDevice::SendPause(const FActiveSound& Active) const
{
	if (Output)
		Output->SetPaused(Active.Id, bPaused || Active.bHeld);
}

void FAudioDevice::SetOutput(TUniquePtr<IAudioOutput> NewOutput)
{
	Output = MoveTemp(NewOutput);
}

uint32 FAudioDevice::Play(USoundBase* Sound, float Volume, float Pitch, float StartTime)
{
	if (!Sound || Pitch <= 0.0f)
		return 0;
	FActiveSound* Same = ActiveSounds.FindByPredicate(
		[Sound](const FActiveSound& Active) { return Active.Sound == Sound && Active.Age < Moment; });
	if (Same)
	{
		if (Volume > Same->Volume)
		{
			Same->Volume = Same->TargetVolume = Volume;
			SendVolume(*Same);
		}
		return Same->Id;
	}
	PG_LOG(LogSound, Log, TEXT("%s is heard"), *Sound->GetName());
	const FActiveSound Active{MakeVoice(), Sound, Volume, (Sound->GetDuration() - StartTime) / Pitch, 0.0f, Volume};
	ActiveSounds.Add(Active);
	if (Output)
		Output->Start(Active.Id, *Sound, GetOutputVolume(Active), Pitch, StartTime, false);
	if (bPaused)
		SendPause(Active);
	return Active.Id;
}

void FAudioDevice::Stop(uint32 Id)
{
	if (ActiveSounds.RemoveAll([Id](const FActiveSound& Active) { return Active.Id == Id; }) > 0 && Output)
		Output->Stop(Id);
}

void FAudioDevice::Fade(uint32 Id, float Seconds, float Volume)
{
	FActiveSound* Active = Find(Id);
	if (!Active)
		return;
	Active->TargetVolume = Volume;
	Active->bStopsAfterFade = Volume <= 0.0f;
	Active->FadeSpeed = FMath::Abs(Volume - Active->Volume) / FMath::Max(Seconds, SMALL_NUMBER);
}

bool FAudioDevice::IsPlaying(const USoundBase* Sound) const
{
	return ActiveSounds.ContainsByPredicate([Sound](const FActiveSound& Active) { return Active.Sound == Sound; });
}

void FAudioDevice::SetMasterVolume(float Volume)
{
	MasterVolume = Volume;
	for (const FActiveSound& Active : ActiveSounds)
		SendVolume(Active);
}

void FAudioDevice::Tick(float DeltaTime)
{
	if (bPaused)
		return;
	TArray<uint32> Ended;
	for (FActiveSound& Active : ActiveSounds)
	{
		if (Active.bHeld)
			continue;
		Active.TimeLeft -= DeltaTime;
		Active.Age += DeltaTime;
		if (Active.Volume != Active.TargetVolume)
		{
			Active.Volume = FMath::FInterpConstantTo(Active.Volume, Active.TargetVolume, DeltaTime, Active.FadeSpeed);
			SendVolume(Active);
		}
		if (Active.TimeLeft <= 0.0f || (Active.bStopsAfterFade && Active.Volume <= 0.0f))
			Ended.Add(Active.Id);
	}
	for (const uint32 Id : Ended)
		Stop(Id);
}

void FAudioDevice::AddReferencedObjects(FReferenceCollector& Collector)
{
	for (FActiveSound& Active : ActiveSounds)
		Collector.AddReferencedObject(Active.Sound);
}

FActiveSound* FAudioDevice::Find(uint32 Id)
{
	return ActiveSounds.FindByPredicate([Id](const FActiveSound& Active) { return Active.Id == Id; });
}

void FAudioDevice::SendVolume(const FActiveSound& Active) const
{
	if (Output)
		Output->SetVolume(Active.Id, GetOutputVolume(Active));
}
