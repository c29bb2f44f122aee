#include "RemoteConfig/DefaultConfig.h"

#include "Core/Files/FileManager.h"
#include "Core/Json/JsonFile.h"
#include "Core/Json/JsonSerializer.h"
#include "RemoteConfig/PG2OnlineSettingsStore.h"

namespace
{
class FDefaultConfigReader
{
public:
	FConfigSections Sections;

	/** Sections as texts, each with what the service keeps beside it. */
	void AddExport(const FString& File)
	{
		const TSharedPtr<FJsonObject> Json = LoadJsonFile(File);
		if (!Json)
			return;
		for (const auto& [Name, Parameter] : Json->GetObjectField(TEXT("parameters"))->Values)
		{
			TSharedPtr<FJsonObject> Section;
			const FString Text =
				Parameter->AsObject()->GetObjectField(TEXT("defaultValue"))->GetStringField(TEXT("value"));
			if (FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Section))
				AddSection(Name, *Section);
		}
	}

	void AddFile(const FString& File)
	{
		const TSharedPtr<FJsonObject> Json = LoadJsonFile(File);
		if (!Json)
			return;
		for (const auto& [Name, Value] : Json->Values)
		{
			if (Value->GetType() == EJson::Array)
				AddTable(Name, Value->AsArray());
			else
				AddSection(Name, *Value->AsObject());
		}
	}

private:
	FJsonObject& FindOrAddSection(const FString& Name)
	{
		TSharedPtr<FJsonObject>& Section = Sections.FindOrAdd(FPG2OnlineSettingsStore::ToStoredName(Name));
		if (!Section)
			Section = MakeShared<FJsonObject>();
		return *Section;
	}

	void AddSection(const FString& Name, const FJsonObject& Added)
	{
		FJsonObject& Section = FindOrAddSection(Name);
		for (const auto& [Key, Value] : Added.Values)
		{
			if (!Section.HasField(Key))
				Section.SetField(Key, Value);
		}
	}

	/** Each row becomes a section. "AllResources" tells how many there are and what they are called. */
	void AddTable(const FString& Table, const FJsonValue::FArray& Rows)
	{
		FJsonObject& Tables = FindOrAddSection(TEXT("AllResources"));
		Tables.SetNumberField(Table + TEXT("Count"), Rows.Num());
		for (int32 Index = 0; Index < Rows.Num(); ++Index)
		{
			const TSharedPtr<FJsonObject> Row = Rows[Index]->AsObject();
			const FString Place = FString::Printf(TEXT("%s_%02d"), *Table, Index);
			FString Name = Place;
			Row->TryGetStringField(TEXT("uid"), Name);
			Tables.SetStringField(Place, Name);
			AddSection(Name, *Row);
		}
	}
};
}

FConfigSections LoadDefaultConfig(const FString& Folder)
{
	FDefaultConfigReader Reader;
	Reader.AddExport(Folder / TEXT("DefaultConfig.json"));
	TArray<FString> Files;
	IFileManager::Get().FindFiles(Files, *(Folder / TEXT("DefaultConfig/*.json")));
	for (const FString& File : Files)
		Reader.AddFile(Folder / TEXT("DefaultConfig") / File);
	return MoveTemp(Reader.Sections);
}
