#pragma once

#include "Object/Object.h"
#include "Sound.generated.h"

/**
 * A sound of the content, such as "/Game/Sounds/Bell", which is the file "Content/Sounds/Bell.wav" or "Bell.mp3".
 * "Bell_2.wav" and those that follow are other recordings of it, just as long.
 */
UCLASS()
class USoundBase : public UObject
{
	GENERATED_BODY()

public:
	/** Recordings take turns, so that what is heard again and again is never quite the same. */
	const FString& TakeRecording() const { return Recordings[Turn++ % Recordings.Num()]; }
	/** In seconds. */
	float GetDuration() const { return Duration; }

	/** Null for a file that holds no sound. */
	static USoundBase* LoadFromFile(const FString& File, UObject* Outer, const FName& Name);

private:
	TArray<FString> Recordings;
	mutable int32 Turn = 0;
	float Duration = 0.0f;
};
