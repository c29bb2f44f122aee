#pragma once

#include "Controllers/PG2Controller.h"
#include "Game/PG2Sounds.h"
#include "PG2ControllerSound.generated.h"

class USoundBase;

/**
 * Plays the sounds of fights and menus by name, and keeps those quiet that were heard a moment ago. The crowd's
 * reactions come in five variants each, which take turns. A sound that the content doesn't have is silence.
 */
UCLASS()
class UPG2ControllerSound : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;

	void PlaySound2D(ESounds Sound, float Volume = 1.0f, float Pitch = 1.0f, float StartTime = 0.0f);
	/** Fades with the distance from the camera. */
	void PlaySoundAtLocation(
		ESounds Sound, const FVector& Location, float Volume = 1.0f, float Pitch = 1.0f, float StartTime = 0.0f);
	/** The referee counts, from 1 to 10, in one of two voices. */
	void PlayCountSound(int32 Count, int32 Voice);
	/** Null for a sound without a file. */
	USoundBase* GetSound(ESounds Sound);

	/** Below 0 seconds it lasts until UnblockSound. Of two times, the longer one counts. */
	void BlockSound(ESounds Sound, float Seconds);
	void UnblockSound(ESounds Sound) { BlockedSounds.Remove(Sound); }
	void SetCrowdBlocked(bool bBlocked, float Seconds);
	/** Nothing new is heard for so long. */
	void BlockAllSounds(float Seconds) { SilentSeconds = Seconds; }

	/** Brings a sound that plays by then to another volume. */
	void QueueSound(ESounds Sound, float FadeTime, float Volume, float Delay);
	/** It is full, and never quite silent. */
	static void StartHall();
	/** Ends the sounds of this controller or, with the background, all there are. */
	UFUNCTION(BlueprintCallable)
	void MuteSounds(float FadeTime, bool bKillBackground);

	/** As the player has set them, from 0 to 1. */
	UFUNCTION(BlueprintPure)
	float GetMusicVolume() const;
	UFUNCTION(BlueprintPure)
	float GetSFXVolume() const;

private:
	struct FFade
	{
		ESounds Sound;
		float FadeTime;
		float Volume;
		float Delay;
	};

	/** Also those that turned out to be missing, as null. */
	UPROPERTY()
	TMap<FString, USoundBase*> LoadedSounds;
	TMap<ESounds, float> BlockedSounds;
	float SilentSeconds = 0.0f;
	TArray<FFade> QueuedFades;
	int32 CrowdVariants[5] = {};

	/** Some devices can't bear fades. */
	bool AreFadesAllowed() const;

	USoundBase* Load(const FString& Name);
	/** The name of its song. */
	FString GetNextCrowdVariant(ESounds Sound);
	bool IsOurs(const USoundBase* Sound) const
	{
		return LoadedSounds.FindKey(const_cast<USoundBase*>(Sound)) != nullptr;
	}
};
