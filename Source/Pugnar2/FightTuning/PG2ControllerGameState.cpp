#include "FightTuning/PG2ControllerGameState.h"

FString UPG2ControllerGameState::GetValue(const FString& Key, const FString& Default) const
{
	const FString* Value = Values.Find(Key);
	return Value ? *Value : Default;
}
