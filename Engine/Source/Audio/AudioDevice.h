#pragma once

#include "Core/Function.h"
#include "Core/Math.h"
#include "Object/GarbageCollection.h"

class USoundBase;

/** What makes the sounds heard. A program without a screen has none. */
class IAudioOutput
{
public:
	virtual ~IAudioOutput() = default;

	/** Voices are numbered by the caller. */
	virtual void Start(
		uint32 Voice, const USoundBase& Sound, float Volume, float Pitch, float StartTime, bool bLooping) = 0;
	virtual void SetVolume(uint32 Voice, float Volume) = 0;
	virtual void SetPaused(uint32 Voice, bool bPaused) = 0;
	virtual void Stop(uint32 Voice) = 0;
};

/** A sound while it plays. */
struct FActiveSound
{
	/** Never 0. */
	uint32 Id = 0;
	USoundBase* Sound = nullptr;
	float Volume = 1.0f;
	float TimeLeft = 0.0f;
	float Age = 0.0f;

	/** Volume changes so much in a second until it is there. */
	float TargetVolume = 1.0f;
	float FadeSpeed = 0.0f;
	bool bStopsAfterFade = false;
	/** Until the game goes on. */
	bool bHeld = false;
};

/** All that can be heard at the moment. Sounds also begin and end when nobody can hear them. */
class FAudioDevice : public FGCObject
{
public:
	static FAudioDevice& Get();

	void SetOutput(TUniquePtr<IAudioOutput> NewOutput);
	/** For players with volumes of their own, such as that of the music. Null when nothing can be heard. */
	IAudioOutput* GetOutput() const { return Output.Get(); }
	uint32 MakeVoice() { return ++LastId; }

	/**
	 * Gives the sound's number, or 0 without a sound. Twice at once, a recording would only be louder, so it is one,
	 * as loud as the louder of them.
	 */
	uint32 Play(USoundBase* Sound, float Volume = 1.0f, float Pitch = 1.0f, float StartTime = 0.0f);
	void Stop(uint32 Id);
	/** A pitch that is a little different each time, and leaves the game's luck alone. */
	float VaryPitch(float Pitch = 1.0f, float Range = 0.06f)
	{
		return Pitch * Variety.FRandRange(1.0f - Range, 1.0f + Range);
	}
	/** A sound that fades to silence ends there. */
	void Fade(uint32 Id, float Seconds, float Volume = 0.0f);

	const TArray<FActiveSound>& GetActiveSounds() const { return ActiveSounds; }
	bool IsPlaying(const USoundBase* Sound) const;

	/** Of all sounds, as the player has set it. */
	float GetMasterVolume() const { return MasterVolume; }
	void SetMasterVolume(float Volume);

	/** What could be heard before waits; what begins now or meanwhile doesn't. */
	void Hold(bool bHeld);
	void Tick(float DeltaTime);

	virtual void AddReferencedObjects(FReferenceCollector& Collector) override;

private:
	TUniquePtr<IAudioOutput> Output;
	TArray<FActiveSound> ActiveSounds;
	uint32 LastId = 0;
	float MasterVolume = 1.0f;
	FRandomStream Variety = 1;
	/** While another program is in front. */
	bool bPaused = false;

	FAudioDevice();
	void SetPaused(bool bNewPaused);
	void SendPause(const FActiveSound& Active) const;
	FActiveSound* Find(uint32 Id);
	/** The game asks for more than all there is, and a recording can't get louder without distortion. */
	float GetOutputVolume(const FActiveSound& Active) const { return FMath::Min(Active.Volume, 1.0f) * MasterVolume; }
	void SendVolume(const FActiveSound& Active) const;
};
