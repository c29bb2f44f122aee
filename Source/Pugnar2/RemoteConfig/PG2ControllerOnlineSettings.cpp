#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonSerializer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

#include <random>

namespace
{
const TCHAR* const AllResources = TEXT("AllResources");

/** Each list goes to a new file, so that two of them can be compared. */
void SaveNames(TArray<FString> Names, const TCHAR* Kind)
{
	Names.Sort();
	FString Text;
	for (const FString& Name : Names)
		Text += Name + TEXT("\n");
	std::random_device Random;
	const FString Id = FString::Printf(TEXT("%08X%08X%08X%08X"), Random(), Random(), Random(), Random());
	FFileHelper::SaveStringToFile(Text, *(FPaths::ProjectSavedDir() + TEXT("Logs/") + Kind + Id + TEXT(".txt")));
}

/** Reads the number behind "X=" or the like. */
bool ParseLabelled(const FString& Text, const TCHAR* Label, float& OutNumber)
{
	const int32 Place = Text.Find(Label);
	if (Place == INDEX_NONE)
		return false;
	OutNumber = FCString::Atof(*Text + Place + FCString::Strlen(Label));
	return true;
}
}

TSharedPtr<FJsonValue> UPG2ControllerOnlineSettings::FindValue(const FString& Key, const FString& Section) const
{
	const TSharedPtr<FJsonObject> Object = Store.GetSection(FPG2OnlineSettingsStore::ToStoredName(Section));
	const TSharedPtr<FJsonValue> Value = Object ? Object->TryGetField(Key) : nullptr;
	if (!Value || Value->IsNull())
		return nullptr;
	// An empty text stands for the usual value.
	return Value->GetType() == EJson::String && Value->AsString().IsEmpty() ? nullptr : Value;
}

FString UPG2ControllerOnlineSettings::GetString(
	const FString& Key, const FString& Section, const FString& Default) const
{
	const TSharedPtr<FJsonValue> Value = FindValue(Key, Section);
	return Value ? Value->AsString() : Default;
}

float UPG2ControllerOnlineSettings::GetFloat(const FString& Key, const FString& Section, float Default) const
{
	const TSharedPtr<FJsonValue> Value = FindValue(Key, Section);
	return Value ? Value->AsNumber<float>() : Default;
}

int32 UPG2ControllerOnlineSettings::GetInt(const FString& Key, const FString& Section, int32 Default) const
{
	const TSharedPtr<FJsonValue> Value = FindValue(Key, Section);
	return Value ? Value->AsNumber<int32>() : Default;
}

int32 UPG2ControllerOnlineSettings::GetCount(const FString& Key, const FString& Section, int32 Default) const
{
	constexpr int32 Most = 1000;
	return FMath::Clamp(GetInt(Key, Section, Default), 0, Most);
}

bool UPG2ControllerOnlineSettings::GetBool(const FString& Key, const FString& Section, bool bDefault) const
{
	const TSharedPtr<FJsonValue> Value = FindValue(Key, Section);
	return Value ? Value->AsBool() : bDefault;
}

bool UPG2ControllerOnlineSettings::TryGetString(const FString& Key, const FString& Section, FString& OutText) const
{
	const TSharedPtr<FJsonValue> Value = FindValue(Key, Section);
	if (!Value)
		return false;
	OutText = Value->AsString();
	return true;
}

int32 UPG2ControllerOnlineSettings::GetIntWithOverride(const FString& Key, const FString& Section, int32 Default) const
{
	if (Section == AllResources)
		Default = GetInt(Key, Section, Default);
	return GetInt(Key, Section == AllResources ? TEXT("AllResources_Override") : Section, Default);
}

TArray<FString> UPG2ControllerOnlineSettings::GetStringArray(
	const FString& Key, const FString& Section, const FString& Default, const TCHAR* Separator) const
{
	return PG2Utils::SplitString(GetString(Key, Section, Default), Separator, true, true);
}

TArray<int32> UPG2ControllerOnlineSettings::GetIntArray(
	const FString& Key, const FString& Section, const FString& Default) const
{
	TArray<int32> Numbers;
	for (const FString& Piece : GetStringArray(Key, Section, Default))
		Numbers.Add(FCString::Atoi(*Piece));
	return Numbers;
}

TArray<float> UPG2ControllerOnlineSettings::GetFloatArray(
	const FString& Key, const FString& Section, const FString& Default) const
{
	TArray<float> Numbers;
	for (const FString& Piece : GetStringArray(Key, Section, Default))
		Numbers.Add(FCString::Atof(*Piece));
	return Numbers;
}

FString UPG2ControllerOnlineSettings::GetStringFromList(
	const FString& Key, const FString& Section, int32 Index, const FString& Default, const TCHAR* Separator) const
{
	const TArray<FString> Pieces = GetStringArray(Key, Section, FString(), Separator);
	return Pieces.IsValidIndex(Index) ? Pieces[Index] : Default;
}

int32 UPG2ControllerOnlineSettings::GetIntFromList(
	const FString& Key, const FString& Section, int32 Index, int32 Default, const TCHAR* Separator) const
{
	const FString Piece = GetStringFromList(Key, Section, Index, FString(), Separator);
	return Piece.IsNumeric() ? FCString::Atoi(*Piece) : Default;
}

bool UPG2ControllerOnlineSettings::HasConfigSection(const FString& Section) const
{
	return Store.HasSection(FPG2OnlineSettingsStore::ToStoredName(Section));
}

TArray<FString> UPG2ControllerOnlineSettings::GetSectionKeys(const FString& Section) const
{
	TArray<FString> Keys;
	if (const TSharedPtr<FJsonObject> Object = Store.GetSection(FPG2OnlineSettingsStore::ToStoredName(Section)))
		Object->Values.GetKeys(Keys);
	return Keys;
}

TArray<FString> UPG2ControllerOnlineSettings::GetResourceUIDs(const FString& Table) const
{
	TArray<FString> Rows;
	constexpr int32 MostRows = 2000;
	const int32 Count = FMath::Min(GetIntWithOverride(Table + TEXT("Count"), AllResources), MostRows);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		const FString Row = GetString(FString::Printf(TEXT("%s_%02d"), *Table, Index), AllResources);
		if (!Row.IsEmpty())
			Rows.Add(Row);
	}
	return Rows;
}

FPG2ConfigRow UPG2ControllerOnlineSettings::GetRow(const FString& Section) const
{
	FPG2ConfigRow Row;
	Row.Values.Add(TEXT("ResourceUID"), Section);
	Row.Values.Add(TEXT("Name"), Section);
	if (const TSharedPtr<FJsonObject> Object = Store.GetSection(FPG2OnlineSettingsStore::ToStoredName(Section)))
		Row.AddFields(*Object);
	return Row;
}

TArray<FPG2ConfigRow> UPG2ControllerOnlineSettings::GetRows(const FString& Table) const
{
	TArray<FPG2ConfigRow> Rows;
	for (const FString& Section : GetResourceUIDs(Table))
		Rows.Add(GetRow(Section));
	return Rows;
}

void UPG2ControllerOnlineSettings::CollectSectionItems(
	const FString& Name, TArray<TSharedPtr<FJsonObject>>& OutItems) const
{
	OutItems.Empty();
	for (int32 Number = 0; Number < 10; ++Number)
	{
		const TSharedPtr<FJsonObject> Section = Store.GetSection(Number == 0 ? Name : Name + FString::FromInt(Number));
		if (!Section)
			continue;
		for (const TSharedPtr<FJsonValue>& Item : Section->GetArrayField(TEXT("Items")))
		{
			const TSharedPtr<FJsonObject>* Object;
			if (Item->TryGetObject(Object))
				OutItems.Add(*Object);
		}
	}
}

FString UPG2ControllerOnlineSettings::GetGlossetText(const FString& Category, const FString& Key) const
{
	return GetGlossetText(Category, Key, LanguageCode);
}

FString UPG2ControllerOnlineSettings::GetGlossetText(
	const FString& Category, const FString& Key, const FString& Language) const
{
	// What the settings leave out, the game may know by itself.
	return GetString(Key, FString::Printf(TEXT("Glosset_%s_%s"), *Category, *Language), GetText(Category, Key));
}

void UPG2ControllerOnlineSettings::DumpConfigFiles() const
{
	SaveNames(Store.GetSectionNames(), TEXT("FirebaseConfigAll"));
	SaveNames(Store.GetRequestedSections().Array(), TEXT("FirebaseConfigUsed"));
}

bool UPG2ControllerOnlineSettings::ParseVectorText(const FString& Text, FVector& OutVector)
{
	FVector Labelled;
	if (ParseLabelled(Text, TEXT("X="), Labelled.X) && ParseLabelled(Text, TEXT("Y="), Labelled.Y)
		&& ParseLabelled(Text, TEXT("Z="), Labelled.Z))
	{
		OutVector = Labelled;
		return true;
	}

	FString X, Y, Z;
	if (!Text.Split(TEXT(","), &X, &Y) || !Y.Split(TEXT(","), &Y, &Z))
		return false;
	OutVector = FVector(FCString::Atof(*X), FCString::Atof(*Y), FCString::Atof(*Z));
	return true;
}

bool UPG2ControllerOnlineSettings::ParseJsonText(const FString& Text, TSharedPtr<FJsonValue>& OutValue, bool bAsArray)
{
	TSharedPtr<FJsonValue> Value;
	if (!FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Value)
		|| Value->GetType() != (bAsArray ? EJson::Array : EJson::Object))
		return false;
	OutValue = Value;
	return true;
}
