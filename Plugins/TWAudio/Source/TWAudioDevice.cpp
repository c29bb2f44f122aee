#include "TWAudioDevice.h"

#include "Platform/CoreDelegates.h"
#include "World/Ticker.h"

IMPLEMENT_MODULE(FTWAudioDeviceIOS, TWAudio);

FTWAudioDeviceIOS& FTWAudioDeviceIOS::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FTWAudioDeviceIOS>(TEXT("TWAudio"));
}

void FTWAudioDeviceIOS::StartupModule()
{
	MusicLoopTicker =
		FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateRaw(this, &FTWAudioDeviceIOS::TickMusicLoop));
	PauseHandle = FCoreDelegates::ApplicationWillDeactivateDelegate.AddRaw(this, &FTWAudioDeviceIOS::PauseSong);
	ResumeHandle = FCoreDelegates::ApplicationHasReactivatedDelegate.AddRaw(this, &FTWAudioDeviceIOS::ResumeSong);
}

void FTWAudioDeviceIOS::ShutdownModule()
{
	FTicker::GetCoreTicker().RemoveTicker(MusicLoopTicker);
	FCoreDelegates::ApplicationWillDeactivateDelegate.Remove(PauseHandle);
	FCoreDelegates::ApplicationHasReactivatedDelegate.Remove(ResumeHandle);
}

void FTWAudioDeviceIOS::PlaySong(
	USoundBase* Song, EVolumeClass VolumeClass, bool bLooping, float Volume, float FadeInTime)
{
	if (!Song || !IsKnown(VolumeClass))
		return;
	MusicPlayers.Add(MakeUnique<IPhoneMusicPlayer>(Song, VolumeClass, bLooping));
	MusicPlayers.Last()->FadeIn(FadeInTime, Volume, GetMusicVolumeForVolumeClass(VolumeClass));
	if (bPaused)
		MusicPlayers.Last()->Pause();
}

void FTWAudioDeviceIOS::StopSong(EVolumeClass VolumeClass, float FadeOutTime, float FadeOutVolume)
{
	for (const TUniquePtr<IPhoneMusicPlayer>& Player : MusicPlayers)
	{
		if (Player->VolumeClass == VolumeClass)
			Player->FadeOut(FadeOutTime, FadeOutVolume);
	}
}

void FTWAudioDeviceIOS::StopAllSongs(float FadeOutTime, float FadeOutVolume)
{
	for (const TUniquePtr<IPhoneMusicPlayer>& Player : MusicPlayers)
		Player->FadeOut(FadeOutTime, FadeOutVolume);
}

void FTWAudioDeviceIOS::PauseSong()
{
	bPaused = true;
	for (const TUniquePtr<IPhoneMusicPlayer>& Player : MusicPlayers)
		Player->Pause();
}

void FTWAudioDeviceIOS::ResumeSong()
{
	bPaused = false;
	for (const TUniquePtr<IPhoneMusicPlayer>& Player : MusicPlayers)
		Player->Resume();
}

void FTWAudioDeviceIOS::ScaleMusicVolume(float Multiplier, EVolumeClass VolumeClass)
{
	if (!IsKnown(VolumeClass))
		return;
	VolumeMultiplier[static_cast<int32>(VolumeClass)] = Multiplier;
	for (const TUniquePtr<IPhoneMusicPlayer>& Player : MusicPlayers)
	{
		if (Player->VolumeClass == VolumeClass)
			Player->UpdateVolume(Multiplier);
	}
}

float FTWAudioDeviceIOS::GetMusicVolumeForVolumeClass(EVolumeClass VolumeClass) const
{
	return IsKnown(VolumeClass) ? VolumeMultiplier[static_cast<int32>(VolumeClass)] : -1.0f;
}

bool FTWAudioDeviceIOS::TickMusicLoop(float DeltaTime)
{
	MusicPlayers.RemoveAll(
		[DeltaTime](const TUniquePtr<IPhoneMusicPlayer>& Player) { return !Player->Tick(DeltaTime); });
	return true;
}
