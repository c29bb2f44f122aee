#pragma once

#include "Core/Modules/ModuleManager.h"
#include "MusicPlayer.h"

/** Plays the game's music beside its sounds: any number of songs, each with the volume of its class on top. */
class FTWAudioDeviceIOS : public IModuleInterface
{
public:
	static FTWAudioDeviceIOS& Get();

	virtual void StartupModule() override;
	virtual void ShutdownModule() override;

	// An unknown class of volume is ignored.
	void PlaySong(USoundBase* Song, EVolumeClass VolumeClass, bool bLooping, float Volume, float FadeInTime);
	void StopSong(EVolumeClass VolumeClass, float FadeOutTime, float FadeOutVolume = 0.0f);
	void StopAllSongs(float FadeOutTime, float FadeOutVolume = 0.0f);
	void PauseSong();
	void ResumeSong();

	void ScaleMusicVolume(float Multiplier, EVolumeClass VolumeClass);
	/** -1 for an unknown class. */
	float GetMusicVolumeForVolumeClass(EVolumeClass VolumeClass) const;

	const TArray<TUniquePtr<IPhoneMusicPlayer>>& GetMusicPlayers() const { return MusicPlayers; }

private:
	/** More than have a name: content may use the others. */
	static constexpr int32 VolumeClasses = 8;

	TArray<TUniquePtr<IPhoneMusicPlayer>> MusicPlayers;
	float VolumeMultiplier[VolumeClasses] = {1.0f, 1.0f, 1.0f, 1.0f, 1.0f, 1.0f, 1.0f, 1.0f};
	/** While another program is in front. What begins then waits, too. */
	bool bPaused = false;
	FDelegateHandle MusicLoopTicker;
	FDelegateHandle PauseHandle;
	FDelegateHandle ResumeHandle;

	bool TickMusicLoop(float DeltaTime);
	static bool IsKnown(EVolumeClass VolumeClass) { return static_cast<int32>(VolumeClass) < VolumeClasses; }
};
