/*
 * Keeps settings files in memory, read on first use and keyed by the path of their saved layer. A
 * getter goes through FindFile to the merged Result layer and turns the text found there into the
 * wanted type. A setter turns its value into text and ends in SetArray, which changes both layers
 * and saves the User one. RemoveKey and Flush drop the cached entry, so the next access reads both
 * files again.
 */
#include "Core/Config/ConfigCache.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Forever.h"

#include <charconv>

namespace
{
// User is what gets written back, Result is what the getters read. They are kept apart so that
// shipped values don't get into the saved file, where they would hide later changes to the
// defaults.
struct FLayeredFile
{
	FConfigFile User;
	FConfigFile Result;
};

FString GetUserPath(const FString& File)
{
	return FPaths::ProjectSavedDir() + TEXT("Config/") + File + TEXT(".ini");
}

// A file that can't be loaded leaves Target as it is, so a missing layer counts as empty.
void CombineFile(FConfigFile& Target, const FString& Path)
{
	FString Text;
	if (FFileHelper::LoadFileToString(Text, *Path))
		Target.Combine(Text, Path);
}

FLayeredFile LoadFile(const FString& File)
{
	FLayeredFile Loaded;
	CombineFile(Loaded.User, GetUserPath(File));
	CombineFile(Loaded.Result, FPaths::ProjectConfigDir() + TEXT("Default") + File + TEXT(".ini"));
	// The saved file has to come second: a shipped `Volume=1` and a saved `Volume=2` end as 2.
	CombineFile(Loaded.Result, GetUserPath(File));
	return Loaded;
}

/** By the path of the user's layer, because the host or a test may move the saved folder. */
TMap<FString, FLayeredFile>& GetFiles()
{
	static auto& Files = MakeForever<TMap<FString, FLayeredFile>>();
	return Files;
}

// The reference points into the map, so it must not be kept across Flush, which removes the entry.
FLayeredFile& FindFile(const FString& File)
{
	const FString Path = GetUserPath(File);
	if (FLayeredFile* Found = GetFiles().Find(Path))
		return *Found;
	return GetFiles().Add(Path, LoadFile(File));
}

/** The shortest text that reads back as the same number. */
template <typename T>
FString ToExactText(T Value)
{
	// A double needs at most 24 characters, as in -2.2250738585072014e-308. No end mark is
	// written, so the returned pointer tells where the text ends.
	char Buffer[32];
	return FString::FromUtf8({Buffer, std::to_chars(Buffer, Buffer + sizeof(Buffer), Value).ptr});
}

void SaveUserLayer(const FString& File)
{
	FFileHelper::SaveStringToFile(FindFile(File).User.ToString(), *GetUserPath(File));
}
}

bool FConfigCacheIni::GetString(const TCHAR* Section, const TCHAR* Key, FString& Out, const FString& File)
{
	const TArray<FString>* Values = FindFile(File).Result.Find(Section, Key);
	// A key cleared by `!Key` has an empty list and counts as missing here.
	if (!Values || Values->IsEmpty())
		return false;
	Out = (*Values)[0];
	return true;
}

bool FConfigCacheIni::GetInt(const TCHAR* Section, const TCHAR* Key, int32& Out, const FString& File)
{
	FString Text;
	if (!GetString(Section, Key, Text, File))
		return false;
	Out = FCString::Atoi(*Text);
	return true;
}

bool FConfigCacheIni::GetFloat(const TCHAR* Section, const TCHAR* Key, float& Out, const FString& File)
{
	// Starts from the caller's value, so a missing key writes the same number back.
	double Value = Out;
	const bool bFound = GetDouble(Section, Key, Value, File);
	Out = static_cast<float>(Value);
	return bFound;
}

bool FConfigCacheIni::GetDouble(const TCHAR* Section, const TCHAR* Key, double& Out, const FString& File)
{
	FString Text;
	if (!GetString(Section, Key, Text, File))
		return false;
	Out = FCString::Atod(*Text);
	return true;
}

bool FConfigCacheIni::GetBool(const TCHAR* Section, const TCHAR* Key, bool& Out, const FString& File)
{
	FString Text;
	if (!GetString(Section, Key, Text, File))
		return false;
	Out = Text.ToBool();
	return true;
}

// A missing key leaves Out alone, while a cleared one empties it; both return 0.
int32 FConfigCacheIni::GetArray(const TCHAR* Section, const TCHAR* Key, TArray<FString>& Out, const FString& File)
{
	const TArray<FString>* Values = FindFile(File).Result.Find(Section, Key);
	if (!Values)
		return 0;
	Out = *Values;
	return Out.Num();
}

const FConfigSection* FConfigCacheIni::GetSection(const TCHAR* Section, const FString& File)
{
	return FindFile(File).Result.Sections.Find(Section);
}

void FConfigCacheIni::SetString(const TCHAR* Section, const TCHAR* Key, const TCHAR* Value, const FString& File)
{
	SetArray(Section, Key, {Value}, File);
}

void FConfigCacheIni::SetInt(const TCHAR* Section, const TCHAR* Key, int32 Value, const FString& File)
{
	SetString(Section, Key, *FString::FromInt(Value), File);
}

void FConfigCacheIni::SetFloat(const TCHAR* Section, const TCHAR* Key, float Value, const FString& File)
{
	SetString(Section, Key, *ToExactText(Value), File);
}

void FConfigCacheIni::SetDouble(const TCHAR* Section, const TCHAR* Key, double Value, const FString& File)
{
	SetString(Section, Key, *ToExactText(Value), File);
}

void FConfigCacheIni::SetBool(const TCHAR* Section, const TCHAR* Key, bool bValue, const FString& File)
{
	SetString(Section, Key, bValue ? TEXT("True") : TEXT("False"), File);
}

void FConfigCacheIni::SetArray(
	const TCHAR* Section, const TCHAR* Key, const TArray<FString>& Values, const FString& File)
{
	FLayeredFile& Layers = FindFile(File);
	Layers.User.Sections.FindOrAdd(Section).Add(Key, Values);
	Layers.Result.Sections.FindOrAdd(Section).Add(Key, Values);
	SaveUserLayer(File);
}

void FConfigCacheIni::RemoveKey(const TCHAR* Section, const TCHAR* Key, const FString& File)
{
	if (FConfigSection* Found = FindFile(File).User.Sections.Find(Section))
		Found->Remove(Key);
	// Saved before the flush, or the next read would bring the key back from the old file.
	SaveUserLayer(File);
	Flush(true, File);
}

void FConfigCacheIni::Flush(bool bRead, const FString& File)
{
	if (bRead)
		GetFiles().Remove(GetUserPath(File));
}
