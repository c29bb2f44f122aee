#pragma once

#include "Core/SharedPointer.h"
#include "Core/String.h"
#include "Object/SubclassOf.h"

class AGameMode;
class AWorldSettings;
class FJsonObject;
class UWorld;

/**
 * A level as data: `Name.map.json` anywhere below `Content/Maps`.
 *
 *	{
 *		"gameMode": "PG2GameMenu",
 *		"worldSettings": "PG2WorldSettings",
 *		"actors": [
 *			{ "class": "CameraActor", "name": "MenuCamera", "tags": ["Menu"],
 *				"location": [0, 0, 150], "rotation": [0, 90, 0], "scale": [1, 1, 1],
 *				"properties": { "CustomTimeDilation": 0.5 } }
 *		]
 *	}
 *
 * Only an actor's class is needed. What is done in code for one level is an actor, too.
 * Whatever is wrong in the file is named in the log and left out.
 */
struct FLevelFile
{
	FString Name = TEXT("Empty");
	TSubclassOf<AGameMode> GameModeClass;
	TSubclassOf<AWorldSettings> WorldSettingsClass;

	FLevelFile();
	/** By short name, by full path such as "/Game/Maps/Ring/Gym". False when there is no such level or it can't be
	 * read. */
	bool Load(const FString& NameOrPath);
	void SpawnActors(UWorld& World) const;

private:
	FString File;
	TSharedPtr<FJsonObject> Content;
};
