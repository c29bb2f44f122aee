#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/SubclassOf.h"

class AGameMode;
class AWorldSettings;
class UWorld;

/**
 * A level as data: `Name.map.json` anywhere in the content.
 *
 *	{
 *		"gameMode": "PG2GameMenu",
 *		"worldSettings": "PG2WorldSettings",
 *		"actors": [
 *			{ "class": "CameraActor", "name": "MenuCamera", "properties": { "Tags": ["Menu"] },
 *				"root": { "RelativeLocation": { "Z": 150 }, "RelativeRotation": { "Yaw": 90 }, "FieldOfView": 55 } }
 *		]
 *	}
 *
 * An actor needs no more than its class; "root" is its root component. What a single level does in code is an actor of
 * its own. Whatever is wrong in the file gets a line in the log and is left out.
 */
struct FLevelFile
{
	FString Name = TEXT("Empty");
	TSubclassOf<AGameMode> GameModeClass;
	TSubclassOf<AWorldSettings> WorldSettingsClass;

	/** A level with nothing in it. */
	FLevelFile();
	/** By short name, or by full path such as "/Game/Maps/Ring/Gym". False when there is no level of that name. */
	bool Load(const FString& NameOrPath);
	void SpawnActors(UWorld& World) const;
	/** Whether its rules let two machines play there. */
	bool IsOpenToGuests() const;

private:
	FString File;
	FJsonObject Content;
};
