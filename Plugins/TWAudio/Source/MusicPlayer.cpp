#include "MusicPlayer.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"

IPhoneMusicPlayer::IPhoneMusicPlayer(USoundBase* InSong, EVolumeClass InVolumeClass, bool bInLooping)
	: VolumeClass(InVolumeClass), Song(InSong), bLooping(bInLooping), Voice(FAudioDevice::Get().MakeVoice()),
	  SecondsLeft(InSong->GetDuration())
{
}

void IPhoneMusicPlayer::FadeIn(float Seconds, float Volume, float InClassVolume)
{
	ClassVolume = InClassVolume;
	Fade(Seconds, Volume);
	if (IAudioOutput* Output = FAudioDevice::Get().GetOutput())
		Output->Start(Voice, *Song, GetVolume(), 1.0f, 0.0f, bLooping);
}

void IPhoneMusicPlayer::FadeOut(float Seconds, float Volume)
{
	bFadesOut = true;
	Fade(Seconds, Volume);
	if (Seconds <= 0.0f)
		Stop();
}

void IPhoneMusicPlayer::Pause()
{
	IAudioOutput* Output = FAudioDevice::Get().GetOutput();
	if (++PauseCounter == 1 && Output)
		Output->SetPaused(Voice, true);
}

void IPhoneMusicPlayer::Resume()
{
	PauseCounter = FMath::Max(PauseCounter - 1, 0);
	IAudioOutput* Output = FAudioDevice::Get().GetOutput();
	if (!IsPaused() && Output)
		Output->SetPaused(Voice, false);
}

void IPhoneMusicPlayer::Stop()
{
	IAudioOutput* Output = FAudioDevice::Get().GetOutput();
	if (!bFinished && Output)
		Output->Stop(Voice);
	bFinished = true;
}

bool IPhoneMusicPlayer::Tick(float Seconds)
{
	if (bFinished || IsPaused())
		return !bFinished;

	SecondsLeft -= Seconds;
	if (FadeTimeLeft > 0.0f)
	{
		FadeTimeLeft = FMath::Max(FadeTimeLeft - Seconds, 0.0f);
		SendVolume();
	}
	if ((bFadesOut && FadeTimeLeft <= 0.0f) || (!bLooping && SecondsLeft <= 0.0f))
		Stop();
	return !bFinished;
}

void IPhoneMusicPlayer::UpdateVolume(float NewClassVolume)
{
	ClassVolume = NewClassVolume;
	SendVolume();
}

float IPhoneMusicPlayer::GetVolume() const
{
	return GetFadeVolume() * ClassVolume;
}

void IPhoneMusicPlayer::Fade(float Seconds, float Volume)
{
	// From what is heard now, so that a song that is still coming doesn't jump up before it goes.
	FadeFrom = GetFadeVolume();
	FadeTo = Volume;
	FadeTime = FadeTimeLeft = FMath::Max(Seconds, 0.0f);
}

float IPhoneMusicPlayer::GetFadeVolume() const
{
	return FadeTimeLeft > 0.0f ? FMath::Lerp(FadeTo, FadeFrom, FadeTimeLeft / FadeTime) : FadeTo;
}

void IPhoneMusicPlayer::SendVolume() const
{
	if (IAudioOutput* Output = FAudioDevice::Get().GetOutput())
		Output->SetVolume(Voice, GetVolume());
}
