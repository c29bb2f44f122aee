#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerRemoteML.generated.h"

/** The switch for everything that guesses what a player will do. */
UCLASS()
class UPG2ControllerRemoteML : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	bool IsMLEnabled() const;

	// Guesses that others made about the player. None of them reach the game yet, so the defaults are all there is.

	bool ReadBool(const FString& Key, bool bDefault) const { return bDefault; }
	int32 ReadInt(const FString& Key, int32 Default) const { return Default; }
	float ReadFloat(const FString& Key, float Default) const { return Default; }
	FString ReadString(const FString& Key, const FString& Default) const { return Default; }
};
