#pragma once

#include "Audio/AudioDevice.h"
#include "Audio/Mp3Reader.h"
#include "Audio/SoundLimiter.h"
#include "Core/Map.h"

#include <vector>

/** Plays through the loudspeakers. SDL mixes on a thread of its own. */
class FSdlAudioOutput : public IAudioOutput
{
public:
	/** Null when the machine has no sound. */
	static TUniquePtr<IAudioOutput> Open();
	virtual ~FSdlAudioOutput();

	virtual void Start(
		uint32 Voice, const USoundBase& Sound, float Volume, float Pitch, float StartTime, bool bLooping) override;
	virtual void SetVolume(uint32 Voice, float Volume) override;
	virtual void SetPaused(uint32 Voice, bool bPaused) override;
	virtual void Stop(uint32 Voice) override;

private:
	/** Left and right take turns, at the device's rate. */
	using FSamples = std::vector<float>;

	struct FVoice
	{
		uint32 Id;
		TSharedPtr<const FSamples> Samples;
		float Volume;
		/** Follows within a few milliseconds, because a jump cracks. */
		float HeardVolume;
		float Pitch;
		/** In pairs of samples. */
		double Position;
		bool bLooping;
		bool bPaused = false;
		bool bStopped = false;
		/** Long recordings are read while they play; they have no samples here and no pitch. */
		TUniquePtr<FMp3Reader> Stream = nullptr;

		bool IsSilenced() const { return bPaused || bStopped; }
		float FollowVolume();
	};

	uint32 Device = 0;
	/** Of every short sound that was played. */
	TMap<FString, TSharedPtr<const FSamples>> Loaded;
	/** Belongs to SDL's thread, unless the device is locked. */
	std::vector<FVoice> Voices;
	FSoundLimiter Limiter;

	FSdlAudioOutput() = default;
	static TSharedPtr<const FSamples> Load(const FString& File);
	void Mix(float* Out, int32 Pairs);
	// False when the voice has ended.
	static bool MixVoice(FVoice& Voice, float* Out, int32 Pairs);
	static bool MixSamples(FVoice& Voice, float* Out, int32 Pairs);
	static bool MixStream(FVoice& Voice, float* Out, int32 Pairs);
};
