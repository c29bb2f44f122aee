#pragma once

#include "Object/Object.h"
#include "Sound.generated.h"

/** A sound of the content, such as "/Game/Sounds/Bell", which is the file "Content/Sounds/Bell.wav" or "Bell.mp3". */
UCLASS()
class USoundBase : public UObject
{
	GENERATED_BODY()

public:
	const FString& GetFile() const { return File; }
	/** In seconds. */
	float GetDuration() const { return Duration; }

	/** Null for a file that holds no sound. */
	static USoundBase* LoadFromFile(const FString& File, UObject* Outer, const FName& Name);

private:
	FString File;
	float Duration = 0.0f;
};
