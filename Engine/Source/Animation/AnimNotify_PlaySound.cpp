#include "Animation/AnimNotify_PlaySound.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"

void UAnimNotify_PlaySound::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	FAudioDevice::Get().Play(Sound, VolumeMultiplier, PitchMultiplier);
}
