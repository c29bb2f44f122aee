#include "Core/Files/FileManager.h"

#include "Core/Files/Paths.h"

#include <filesystem>

namespace
{
namespace fs = std::filesystem;

fs::path Native(const TCHAR* Path)
{
	return FString(Path).ToUtf8();
}

FString FromNative(const fs::path& Path)
{
	return FString(Path.c_str());
}

template <typename Iterator>
bool Walk(const TCHAR* Folder, IFileManager::FVisitor Visit)
{
	std::error_code Error;
	for (Iterator Place(Native(Folder), fs::directory_options::skip_permission_denied, Error);
		 !Error && Place != Iterator(); Place.increment(Error))
	{
		std::error_code Unknown; // An entry that vanished meanwhile is no folder.
		if (!Visit(FromNative(Place->path()), Place->is_directory(Unknown)))
			return false;
	}
	return !Error;
}
}

IFileManager& IFileManager::Get()
{
	static IFileManager Manager;
	return Manager;
}

bool IFileManager::FileExists(const TCHAR* Path) const
{
	std::error_code Error;
	return fs::is_regular_file(Native(Path), Error);
}

bool IFileManager::DirectoryExists(const TCHAR* Path) const
{
	std::error_code Error;
	return fs::is_directory(Native(Path), Error);
}

int64 IFileManager::FileSize(const TCHAR* Path) const
{
	std::error_code Error;
	const uintmax_t Size = fs::file_size(Native(Path), Error);
	return Error ? -1 : static_cast<int64>(Size);
}

FDateTime IFileManager::GetTimeStamp(const TCHAR* Path) const
{
	std::error_code Error;
	const fs::file_time_type Time = fs::last_write_time(Native(Path), Error);
	if (Error)
		return FDateTime::MinValue();
	const auto Nanoseconds = std::chrono::file_clock::to_sys(Time).time_since_epoch() / std::chrono::nanoseconds(1);
	return FDateTime::FromUnixTimestamp(0) + FTimespan(Nanoseconds / 100);
}

bool IFileManager::SetTimeStamp(const TCHAR* Path, FDateTime Utc)
{
	const std::chrono::nanoseconds SinceEpoch((Utc - FDateTime::FromUnixTimestamp(0)).GetTicks() * 100);
	std::error_code Error;
	fs::last_write_time(Native(Path), std::chrono::file_clock::from_sys(std::chrono::sys_time<std::chrono::nanoseconds>(SinceEpoch)), Error);
	return !Error;
}

bool IFileManager::Delete(const TCHAR* Path, bool bRequireExists)
{
	std::error_code Error;
	if (fs::is_directory(Native(Path), Error))
		return false;
	const bool bDeleted = fs::remove(Native(Path), Error);
	return !Error && (bDeleted || !bRequireExists);
}

bool IFileManager::Move(const TCHAR* To, const TCHAR* From)
{
	std::error_code Error;
	fs::rename(Native(From), Native(To), Error);
	return !Error;
}

bool IFileManager::Copy(const TCHAR* To, const TCHAR* From)
{
	std::error_code Error;
	return fs::copy_file(Native(From), Native(To), fs::copy_options::overwrite_existing, Error);
}

bool IFileManager::MakeDirectory(const TCHAR* Path)
{
	std::error_code Error;
	fs::create_directories(Native(Path), Error);
	return DirectoryExists(Path);
}

bool IFileManager::DeleteDirectory(const TCHAR* Path, bool bRequireExists, bool bTree)
{
	if (!DirectoryExists(Path))
		return !bRequireExists && !FileExists(Path);
	std::error_code Error;
	if (bTree)
		fs::remove_all(Native(Path), Error);
	else
		fs::remove(Native(Path), Error);
	return !Error;
}

void IFileManager::FindFiles(TArray<FString>& OutNames, const TCHAR* Pattern, bool bFiles, bool bDirectories) const
{
	OutNames.Reset();
	const FString Wanted = FPaths::GetCleanFilename(Pattern);
	const FString Folder = FPaths::GetPath(Pattern);
	IterateDirectory(Folder.IsEmpty() ? TEXT(".") : *Folder,
		[&](const FString& Path, bool bIsDirectory)
		{
			const FString Name = FPaths::GetCleanFilename(Path);
			if ((bIsDirectory ? bDirectories : bFiles) && Name.MatchesWildcard(Wanted))
				OutNames.Add(Name);
			return true;
		});
	OutNames.Sort();
}

void IFileManager::FindFilesRecursive(TArray<FString>& OutPaths, const TCHAR* Folder, const TCHAR* Pattern) const
{
	OutPaths.Reset();
	IterateDirectoryRecursively(Folder,
		[&](const FString& Path, bool bIsDirectory)
		{
			if (!bIsDirectory && FPaths::GetCleanFilename(Path).MatchesWildcard(Pattern))
				OutPaths.Add(Path);
			return true;
		});
	OutPaths.Sort();
}

bool IFileManager::IterateDirectory(const TCHAR* Folder, FVisitor Visit) const
{
	return Walk<fs::directory_iterator>(Folder, Visit);
}

bool IFileManager::IterateDirectoryRecursively(const TCHAR* Folder, FVisitor Visit) const
{
	return Walk<fs::recursive_directory_iterator>(Folder, Visit);
}
