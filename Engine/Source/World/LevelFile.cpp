#include "World/LevelFile.h"

#include "Core/Json/JsonSerializer.h"
#include "Object/TypeRegistry.h"
#include "World/GameMode.h"
#include "World/World.h"
#include "World/WorldSettings.h"

#include <filesystem>
#include <fstream>

DEFINE_LOG_CATEGORY_STATIC(LogLevel, Log, All);

namespace
{
/** An object of the file that tells where it is when something is wrong with it. */
struct FLevelSection
{
	const FString& File;
	FString Place;
	TSharedPtr<FJsonObject> Json;

	void Complain(const FString& Fault) const { PG_LOG(LogLevel, Warning, TEXT("%s: %s%s"), *File, *Place, *Fault); }

	template <typename T>
	UClass* ReadClass(const FString& Field, UClass* Default) const
	{
		if (Default && !Json->HasField(Field))
			return Default;
		const FString ClassName = Json->GetStringField(Field);
		UClass* Class = FindType<UClass>(ClassName);
		if (Class && Class->IsChildOf(T::StaticClass()))
			return Class;
		Complain(FString::Printf(TEXT("\"%s\" is no %s"), *ClassName, *T::StaticClass()->GetName()));
		return Default;
	}

	FVector ReadVector(const FString& Field, const FVector& Default) const
	{
		if (!Json->HasField(Field))
			return Default;
		const FJsonValue::FArray& Numbers = Json->GetArrayField(Field);
		if (Numbers.Num() == 3)
			return {Numbers[0]->AsNumber<float>(), Numbers[1]->AsNumber<float>(), Numbers[2]->AsNumber<float>()};
		Complain(FString::Printf(TEXT("\"%s\" isn't three numbers"), *Field));
		return Default;
	}

	FTransform ReadTransform() const
	{
		const FVector Angles = ReadVector(TEXT("rotation"), FVector());
		return FTransform(FRotator(Angles.X, Angles.Y, Angles.Z), ReadVector(TEXT("location"), FVector()),
			ReadVector(TEXT("scale"), FVector(1.0f)));
	}

	void ReadProperties(UObject& Object) const
	{
		for (const FJsonMembers::FMember& Member : Json->GetObjectField(TEXT("properties"))->Values)
			ReadProperty(Object, Member.Key, Member.Value->AsString());
	}

	void ReadProperty(UObject& Object, const FString& Name, const FString& Value) const
	{
		const UClass* Class = Object.GetClass();
		const FProperty* Property = Class->FindPropertyByName(FName(Name));
		if (!Property)
			Complain(FString::Printf(TEXT("%s has no property \"%s\""), *Class->GetName(), *Name));
		else if (!Property->ImportText(Value, Property->ContainerPtrToValuePtr(&Object)))
			Complain(FString::Printf(TEXT("property \"%s\" can't be \"%s\""), *Name, *Value));
	}
};
}

static const FString Extension = TEXT(".map.json");

/** Empty when there is none. */
static FString FindLevelFile(const FString& NameOrPath)
{
	if (NameOrPath.EndsWith(Extension))
		return NameOrPath;
	std::error_code Error;
	for (const auto& Entry : std::filesystem::recursive_directory_iterator("Content/Maps", Error))
	{
		const FString File = Entry.path().c_str();
		const FString Package = TEXT("/Game/") + File.RightChop(8).LeftChop(Extension.Len());
		if (File.EndsWith(Extension) && (Package == NameOrPath || Package.EndsWith(TEXT("/") + NameOrPath)))
			return File;
	}
	return FString();
}

FLevelFile::FLevelFile() : GameModeClass(AGameMode::StaticClass()), WorldSettingsClass(AWorldSettings::StaticClass()) {}

bool FLevelFile::Load(const FString& NameOrPath)
{
	File = FindLevelFile(NameOrPath);
	std::ifstream Stream(File.ToUtf8());
	std::string Text(std::istreambuf_iterator<char>(Stream), {});
	if (!Stream)
	{
		PG_LOG(LogLevel, Warning, TEXT("There is no level \"%s\""), *NameOrPath);
		return false;
	}

	const TSharedRef<FJsonReader> Reader = TJsonReaderFactory<>::CreateFromUtf8(MoveTemp(Text));
	if (!FJsonSerializer::Deserialize(Reader, Content))
	{
		PG_LOG(LogLevel, Warning, TEXT("%s: %s"), *File, *Reader->GetErrorMessage());
		return false;
	}

	Name = std::filesystem::path(File.ToUtf8()).stem().stem().c_str();
	const FLevelSection Section{File, FString(), Content};
	GameModeClass = Section.ReadClass<AGameMode>(TEXT("gameMode"), GameModeClass);
	WorldSettingsClass = Section.ReadClass<AWorldSettings>(TEXT("worldSettings"), WorldSettingsClass);
	return true;
}

void FLevelFile::SpawnActors(UWorld& World) const
{
	if (!Content)
		return;

	int32 Number = 0;
	for (const TSharedPtr<FJsonValue>& Value : Content->GetArrayField(TEXT("actors")))
	{
		const FLevelSection Section{File, FString::Printf(TEXT("actor %d: "), ++Number), Value->AsObject()};
		FActorSpawnParameters Parameters;
		Parameters.Name = FName(Section.Json->GetStringField(TEXT("name")));
		AActor* Actor =
			World.SpawnActor(Section.ReadClass<AActor>(TEXT("class"), nullptr), Section.ReadTransform(), Parameters);
		if (!Actor)
			continue;

		TArray<FString> Tags;
		Section.Json->TryGetStringArrayField(TEXT("tags"), Tags);
		for (const FString& Tag : Tags)
			Actor->Tags.Add(FName(Tag));
		Section.ReadProperties(*Actor);
	}
}
