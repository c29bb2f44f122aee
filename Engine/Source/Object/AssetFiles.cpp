#include "Object/AssetFiles.h"

#include "Core/Forever.h"

#include <filesystem>

namespace fs = std::filesystem;

TMap<FString, TArray<FAssetFile>>& FAssetFiles::All()
{
	static auto& Files = MakeForever<TMap<FString, TArray<FAssetFile>>>();
	return Files;
}

TMap<FString, const FAssetFile*>& FAssetFiles::Found()
{
	static auto& Files = MakeForever<TMap<FString, const FAssetFile*>>();
	return Files;
}

void FAssetFiles::Mount(const FString& Directory)
{
	Found().Empty();
	const fs::path Root = Directory.ToUtf8();
	std::error_code Error;
	for (const fs::directory_entry& Entry : fs::recursive_directory_iterator(Root, Error))
	{
		if (!Entry.is_regular_file(Error))
			continue;
		const std::string Name = Entry.path().filename();
		const size_t Dot = Name.find('.');
		if (Dot == 0 || Dot == std::string::npos)
			continue;
		const fs::path Folder = Entry.path().parent_path().lexically_relative(Root);
		const fs::path Package = (fs::path("/Game") / Folder / Name.substr(0, Dot)).lexically_normal();
		const FAssetFile File{FString::FromUtf8(Entry.path().native()), FString::FromUtf8(Name.substr(0, Dot)),
			FString::FromUtf8(Name.substr(Dot + 1))};
		All().FindOrAdd(FString::FromUtf8(Package.native())).Insert(File, 0);
	}
}

void FAssetFiles::Unmount(const FString& Directory)
{
	Found().Empty();
	for (auto& Package : All())
		Package.Value.RemoveAll([&](const FAssetFile& File) { return File.File.StartsWith(Directory); });
}

const TArray<FAssetFile>& FAssetFiles::Find(const FString& PackageName)
{
	static const TArray<FAssetFile> None;
	const TArray<FAssetFile>* Files = All().Find(PackageName);
	return Files ? *Files : None;
}

const FAssetFile* FAssetFiles::FindOfKind(const TCHAR* Kind, const FString& Name)
{
	// Whoever draws asks for the same few in every frame.
	const FString Key = FString(Kind) + TEXT(":") + Name;
	const FAssetFile* const* Known = Found().Find(Key);
	return Known ? *Known : Found().Add(Key, Search(Kind, Name));
}

const FAssetFile* FAssetFiles::Search(const TCHAR* Kind, const FString& Name)
{
	for (const auto& [PackageName, Files] : All())
	{
		for (const FAssetFile& File : Files)
		{
			if (File.Kind == Kind && (File.Name == Name || PackageName == Name))
				return &File;
		}
	}
	return nullptr;
}
