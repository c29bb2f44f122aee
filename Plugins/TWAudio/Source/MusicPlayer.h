#pragma once

#include "Object/StrongObjectPtr.h"
#include "VolumeClass.h"

class USoundBase;

/** One song while it plays. It also goes its way when nobody can hear it. */
class IPhoneMusicPlayer : FNoncopyable
{
public:
	const EVolumeClass VolumeClass;

	IPhoneMusicPlayer(USoundBase* InSong, EVolumeClass InVolumeClass, bool bInLooping);
	~IPhoneMusicPlayer() { Stop(); }

	/** Volumes are those before that of the class. */
	void FadeIn(float Seconds, float Volume, float ClassVolume);
	/** The song ends when it is there. */
	void FadeOut(float Seconds, float Volume);
	/** As many times as it was paused, it must be resumed. */
	void Pause();
	void Resume();
	bool IsPaused() const { return PauseCounter > 0; }
	void Stop();

	/** False when it is over. */
	bool Tick(float Seconds);
	void UpdateVolume(float NewClassVolume);

	const USoundBase* GetSong() const { return Song.Get(); }
	/** As it is heard. */
	float GetVolume() const;

private:
	const TStrongObjectPtr<USoundBase> Song;
	const bool bLooping;
	const uint32 Voice;
	float ClassVolume = 1.0f;
	float SecondsLeft;
	int32 PauseCounter = 0;
	bool bFinished = false;

	float FadeTime = 0.0f;
	float FadeTimeLeft = 0.0f;
	float FadeFrom = 0.0f;
	float FadeTo = 0.0f;
	bool bFadesOut = false;

	void Fade(float Seconds, float Volume);
	float GetFadeVolume() const;
	void SendVolume() const;
};
