#pragma once

#include "Object/Object.h"
#include "VolumeClass.h"
#include "TWAudioStatics.generated.h"

/** How the game plays its music. */
UCLASS()
class UTWAudioStatics : public UObject
{
	GENERATED_BODY()

public:
	/** The folder below the content that songs are looked for in. */
	static void SetRootPath(const FString& Path);

	/** A song is the name of a file. One that is missing is reported on the screen. */
	static void PlayMusic(const FString& SongName, EVolumeClass VolumeClass = EVolumeClass::VolumeMusic,
		float Volume = 1.0f, bool bLooping = false, float FadeInTime = 0.0f);
	static void StopMusic(EVolumeClass VolumeClass, float FadeOutTime);
	static void StopAllMusic(float FadeOutTime);

	/** Of all songs of a class, from 0 to 1. */
	static void SetMusicVolume(EVolumeClass VolumeClass, float Volume);
	static float GetMusicVolume(EVolumeClass VolumeClass);
};
