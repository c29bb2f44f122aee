/*
 * Plays its sound through the audio device, at its volume and with a pitch the device varies.
 */
#include "Animation/AnimNotify_PlaySound.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"

void UAnimNotify_PlaySound::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	FAudioDevice& Device = FAudioDevice::Get();
	Device.Play(Sound, VolumeMultiplier, Device.VaryPitch(PitchMultiplier));
}
