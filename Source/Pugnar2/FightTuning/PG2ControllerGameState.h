#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerGameState.generated.h"

/** Notes that a menu leaves for the fight, such as the boost that was bought last. They aren't saved. */
UCLASS()
class UPG2ControllerGameState : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	void SetValue(const FString& Key, const FString& Value) { Values.Add(Key, Value); }
	FString GetValue(const FString& Key, const FString& Default) const;

private:
	TMap<FString, FString> Values;
};
