#include "World/LevelFile.h"

#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyJson.h"
#include "World/GameMode.h"
#include "World/World.h"
#include "World/WorldSettings.h"

DEFINE_LOG_CATEGORY_STATIC(LogLevel, Log, All);

/** The class that the field names; without such a field the base itself. The source is the file and the place in it. */
static UClass* ReadClass(const FJsonObject& Json, const TCHAR* Field, const FString& Source, UClass* Base)
{
	FString Name;
	if (!Json.TryGetStringField(Field, Name))
		return Base;
	UClass* Class = StaticLoadClass(Base, nullptr, *Name);
	if (!Class)
		PG_LOG(LogLevel, Error, TEXT("%s: %s: \"%s\" is no %s."), *Source, Field, *Name, *Base->GetName());
	return Class;
}

static void SpawnActor(UWorld& World, const FJsonObject& Json, const FString& Source)
{
	UClass* Class = ReadClass(Json, TEXT("class"), Source, AActor::StaticClass());
	AActor* Actor = World.SpawnActor(Class, FTransform(), {FName(Json.GetStringField(TEXT("name")))});
	if (!Actor)
		return;

	ImportProperties(*Class, Actor, *Json.GetObjectField(TEXT("properties")), Source);
	if (USceneComponent* Root = Actor->GetRootComponent())
		ImportProperties(*Root->GetClass(), Root, *Json.GetObjectField(TEXT("root")), Source);
}

FLevelFile::FLevelFile() : GameModeClass(AGameMode::StaticClass()), WorldSettingsClass(AWorldSettings::StaticClass()) {}

bool FLevelFile::Load(const FString& NameOrPath)
{
	const FAssetFile* Found = FAssetFiles::FindOfKind(TEXT("map.json"), NameOrPath);
	if (!Found)
		PG_LOG(LogLevel, Error, TEXT("There is no level \"%s\"."), *NameOrPath);
	const TSharedPtr<FJsonObject> Json = Found ? LoadJsonFile(Found->File) : nullptr;
	if (!Json)
		return false;

	Name = Found->Name;
	File = Found->File;
	Content = *Json;
	if (UClass* Class = ReadClass(Content, TEXT("gameMode"), File, AGameMode::StaticClass()))
		GameModeClass = Class;
	if (UClass* Class = ReadClass(Content, TEXT("worldSettings"), File, AWorldSettings::StaticClass()))
		WorldSettingsClass = Class;
	return true;
}

void FLevelFile::SpawnActors(UWorld& World) const
{
	const FJsonValue::FArray& Actors = Content.GetArrayField(TEXT("actors"));
	for (int32 Index = 0; Index < Actors.Num(); ++Index)
		SpawnActor(World, *Actors[Index]->AsObject(), FString::Printf(TEXT("%s: actors[%d]"), *File, Index));
}

bool FLevelFile::IsOpenToGuests() const
{
	return GameModeClass->GetDefaultObject<AGameMode>()->IsOpenToGuests();
}
