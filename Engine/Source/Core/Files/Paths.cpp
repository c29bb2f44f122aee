#include "Core/Files/Paths.h"

#include "Core/Files/FileManager.h"
#include "Core/Forever.h"

#include <cstdlib>
#include <filesystem>

#include <pwd.h>
#include <unistd.h>

namespace
{
struct FFolders
{
	FString Project;
	FString Saved;
};

FFolders& GetFolders()
{
	static auto& Folders = MakeForever<FFolders>(); // Objects that live longer than `main` still save their state.
	return Folders;
}

FString AsFolder(const FString& Path)
{
	return Path.IsEmpty() || Path.EndsWith(TEXT("/")) ? Path : Path + TEXT("/");
}

FString FindProject()
{
	std::error_code Error;
	std::filesystem::path Folder = std::filesystem::read_symlink("/proc/self/exe", Error).parent_path();
	for (; Folder.has_relative_path(); Folder = Folder.parent_path())
	{
		// A build folder has painted content, but no configuration.
		if (std::filesystem::is_directory(Folder / "Config", Error))
			return AsFolder(FString(Folder.c_str()));
	}
	return TEXT("./");
}

FString FindSaved()
{
	if (const char* Data = std::getenv("XDG_DATA_HOME"); Data && *Data == '/')
		return FString(Data) / TEXT("Pugnar2/");
	const char* Home = std::getenv("HOME");
	const bool bHome = Home && *Home;
	const passwd* Person = bHome ? nullptr : getpwuid(getuid());
	return FString(bHome ? Home : Person ? Person->pw_dir : "/tmp") / TEXT(".local/share/Pugnar2/");
}

/** The place behind the last slash. */
int32 NameStart(const FString& Path)
{
	int32 Slash;
	Path.FindLastChar('/', Slash);
	return Slash + 1;
}

/** The place of the dot before the extension, or the end. */
int32 NameEnd(const FString& Path)
{
	int32 Dot;
	return Path.FindLastChar('.', Dot) && Dot >= NameStart(Path) ? Dot : Path.Len();
}
}

FString FPaths::ProjectDir()
{
	FString& Folder = GetFolders().Project;
	if (Folder.IsEmpty())
		Folder = FindProject();
	return Folder;
}

FString FPaths::ProjectSavedDir()
{
	FString& Folder = GetFolders().Saved;
	if (Folder.IsEmpty())
		Folder = FindSaved();
	return Folder;
}

void FPaths::SetProjectDir(const FString& Folder)
{
	GetFolders().Project = AsFolder(ConvertRelativePathToFull(Folder));
}

void FPaths::SetProjectSavedDir(const FString& Folder)
{
	GetFolders().Saved = AsFolder(ConvertRelativePathToFull(Folder));
}

FString FPaths::GetPath(const FString& Path)
{
	return Path.Left(NameStart(Path) - 1);
}

FString FPaths::GetCleanFilename(const FString& Path)
{
	return Path.Mid(NameStart(Path));
}

FString FPaths::GetBaseFilename(const FString& Path, bool bRemovePath)
{
	const int32 Start = bRemovePath ? NameStart(Path) : 0;
	return Path.Mid(Start, NameEnd(Path) - Start);
}

FString FPaths::GetExtension(const FString& Path, bool bIncludeDot)
{
	return Path.Mid(NameEnd(Path) + (bIncludeDot ? 0 : 1));
}

FString FPaths::ChangeExtension(const FString& Path, const FString& Extension)
{
	return Path.Left(NameEnd(Path)) + (Extension.StartsWith(TEXT(".")) ? TEXT("") : TEXT(".")) + Extension;
}

FString FPaths::MakeValidFileName(const FString& Name)
{
	FString Result = Name;
	for (TCHAR& Char : Result)
	{
		if (Char < 32 || std::wstring_view(L"/\\:*?\"<>|").find(Char) != std::wstring_view::npos)
			Char = '_';
	}
	return Result;
}

bool FPaths::FileExists(const FString& Path)
{
	return IFileManager::Get().FileExists(*Path);
}

bool FPaths::DirectoryExists(const FString& Path)
{
	return IFileManager::Get().DirectoryExists(*Path);
}

FString FPaths::ConvertRelativePathToFull(const FString& Path)
{
	std::error_code Error;
	const std::filesystem::path Full = std::filesystem::absolute(Path.ToUtf8(), Error).lexically_normal();
	return Error ? Path : FString(Full.c_str());
}
