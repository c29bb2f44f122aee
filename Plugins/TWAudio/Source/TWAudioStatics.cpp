#include "TWAudioStatics.h"

#include "Audio/Sound.h"
#include "Core/Log.h"
#include "Core/OnScreenMessages.h"
#include "Object/AssetLoading.h"
#include "TWAudioDevice.h"

DEFINE_LOG_CATEGORY_STATIC(LogTWAudio, Log, All);

namespace
{
FString RootPath;

void ShowMessage(const FString& Text)
{
	constexpr float Seconds = 5.0f;
	FOnScreenMessages::Get().Add(static_cast<uint64>(-1), Seconds, FColor::White, Text);
}
}

void UTWAudioStatics::SetRootPath(const FString& Path)
{
	RootPath = Path;
}

void UTWAudioStatics::PlayMusic(
	const FString& SongName, EVolumeClass VolumeClass, float Volume, bool bLooping, float FadeInTime)
{
	if (SongName.IsEmpty())
	{
		ShowMessage(TEXT("Cannot play en empty track!"));
		return;
	}
	const FString Path = TEXT("/Game") / RootPath / SongName;
	USoundBase* Song = LoadObject<USoundBase>(nullptr, *Path);
	ShowMessage((Song ? TEXT("Play song: ") : TEXT("cannot Play song ")) + Path);
	FTWAudioDeviceIOS::Get().PlaySong(Song, VolumeClass, bLooping, Volume, FadeInTime);
}

void UTWAudioStatics::StopMusic(EVolumeClass VolumeClass, float FadeOutTime)
{
	PG_LOG(LogTWAudio, Log, TEXT("Stop song in %.2f s"), FadeOutTime);
	FTWAudioDeviceIOS::Get().StopSong(VolumeClass, FadeOutTime);
}

void UTWAudioStatics::StopAllMusic(float FadeOutTime)
{
	PG_LOG(LogTWAudio, Log, TEXT("Stop all music in %.2f s"), FadeOutTime);
	FTWAudioDeviceIOS::Get().StopAllSongs(FadeOutTime);
}

void UTWAudioStatics::SetMusicVolume(EVolumeClass VolumeClass, float Volume)
{
	FTWAudioDeviceIOS::Get().ScaleMusicVolume(Volume, VolumeClass);
}

float UTWAudioStatics::GetMusicVolume(EVolumeClass VolumeClass)
{
	return FTWAudioDeviceIOS::Get().GetMusicVolumeForVolumeClass(VolumeClass);
}
