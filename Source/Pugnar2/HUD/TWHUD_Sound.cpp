#include "HUD/TWHUD.h"

#include "Audio/AudioDevice.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "TWAudioStatics.h"

void ATWHUD::PlayUISound(USoundBase* SoundToPlay, float FadeTime, float Volume)
{
	if (bUISoundsMuted)
		return;
	FAudioDevice& Device = FAudioDevice::Get();
	const uint32 Id = Device.Play(SoundToPlay, FadeTime > 0.0f ? 0.0f : Volume);
	if (FadeTime > 0.0f)
		Device.Fade(Id, FadeTime, Volume);
}

void ATWHUD::StopUISound(USoundBase* SoundToStop, float FadeTime, bool bOnlyOneInstance)
{
	FAudioDevice& Device = FAudioDevice::Get();
	for (const FActiveSound& Active : TArray<FActiveSound>(Device.GetActiveSounds()))
	{
		if (Active.Sound != SoundToStop)
			continue;
		if (FadeTime > 0.0f)
			Device.Fade(Active.Id, FadeTime);
		else
			Device.Stop(Active.Id);
		if (bOnlyOneInstance)
			return;
	}
}

bool ATWHUD::IsUISoundPlaying(const USoundBase* Sound) const
{
	return FAudioDevice::Get().IsPlaying(Sound);
}

void ATWHUD::FadeOutAllSounds(float FadeTime, bool bFadeSFX, bool bFadeMusic, float EndValue)
{
	FAudioDevice& Device = FAudioDevice::Get();
	for (const FActiveSound& Active : TArray<FActiveSound>(Device.GetActiveSounds()))
	{
		if (bFadeSFX)
			Device.Fade(Active.Id, FadeTime, Active.Volume * EndValue);
	}
	// Songs have only the volume that the player has set.
	if (EndValue > 0.0f)
		return;
	if (bFadeSFX)
		UTWAudioStatics::StopMusic(EVolumeClass::VolumeSFX, FadeTime);
	if (bFadeMusic)
		UTWAudioStatics::StopMusic(EVolumeClass::VolumeMusic, FadeTime);
}

static FPlayerOptions* FindOptions(const AActor& HUD)
{
	const UPG2GameInstance* GameInstance = HUD.GetGameInstance<UPG2GameInstance>();
	UPG2PlayerProfile* Profile = GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
	return Profile ? &Profile->GetOptions() : nullptr;
}

void ATWHUD::SetMusicVolume(float Volume)
{
	if (FPlayerOptions* Options = FindOptions(*this))
		Options->MusicVolume = Volume * 255.0f;
}

void ATWHUD::SetSFXVolume(float Volume)
{
	if (FPlayerOptions* Options = FindOptions(*this))
		Options->EffectsVolume = Volume * 255.0f;
}
