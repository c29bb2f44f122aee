#pragma once

#include "Core/Optional.h"
#include "Object/Property.h"

class UObject;
class UStruct;

/**
 * Reads a value of the running game by a path from object to object, such as "GameInstance.Profile.Name",
 * "HUD.GetTitle" or "Player.Rounds.0.Score". A path begins with GameInstance, World, GameMode, GameState, Player, Pawn
 * or HUD, or with the name of something on the screen; these alone give the object's name. All else is a console variable.
 */
class FValuePath : FNoncopyable
{
public:
	/** Nothing when the path leads nowhere. */
	static TOptional<FString> Read(const FString& Path);

private:
	/** What a function returned, as long as the path goes through it. */
	struct FResult
	{
		const FProperty* Property;
		TArray<uint8> Memory;
	};

	UObject* Object = nullptr;
	const FProperty* Property = nullptr;
	const void* Value = nullptr;
	TArray<FResult> Results;

	explicit FValuePath(UObject* Start) : Object(Start) {}
	~FValuePath();

	static UObject* FindStart(const FString& Name);
	bool Enter(const FString& Name);
	bool EnterMember(const UStruct& Struct, const void* Container, const FString& Name);
	bool EnterResult(const FString& Name);
};
