#include "Core/Files/FileHelper.h"

#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

DEFINE_LOG_CATEGORY_STATIC(LogFile, Log, All);

namespace
{
/** An open file of the system, closed at the end of its block. */
class FDescriptor : FNoncopyable
{
public:
	FDescriptor(const FString& Path, int Flags) : Number(open(Path.ToUtf8().c_str(), Flags | O_CLOEXEC, 0666)) {}
	~FDescriptor()
	{
		if (IsOpen())
			close(Number);
	}

	bool IsOpen() const { return Number >= 0; }
	/** Below 0 for what is no file, such as a folder. */
	int64 GetSize() const
	{
		struct stat Status;
		return IsOpen() && fstat(Number, &Status) == 0 && S_ISREG(Status.st_mode) ? Status.st_size : -1;
	}

	/** Piece by piece. Some files are longer than they say. */
	bool ReadAll(TFunctionRef<void(std::string_view Piece)> Take) const
	{
		char Piece[65536];
		for (;;)
		{
			const ssize_t Got = read(Number, Piece, sizeof(Piece));
			if (Got == 0)
				return true;
			if (Got > 0)
				Take({Piece, static_cast<size_t>(Got)});
			else if (errno != EINTR)
				return false;
		}
	}
	bool WriteAll(std::string_view Bytes) const
	{
		while (!Bytes.empty())
		{
			const ssize_t Written = write(Number, Bytes.data(), Bytes.size());
			if (Written >= 0)
				Bytes.remove_prefix(static_cast<size_t>(Written));
			else if (errno != EINTR)
				return false;
		}
		return true;
	}
	bool Flush() const { return fsync(Number) == 0; }

private:
	int Number;
};

bool WriteNewFile(std::string_view Bytes, const FString& Path, EFileSafety Safety)
{
	const FDescriptor File(Path, O_WRONLY | O_CREAT | O_TRUNC);
	return File.IsOpen() && File.WriteAll(Bytes) && (Safety == EFileSafety::Program || File.Flush());
}

bool WriteBesideAndRename(std::string_view Bytes, const FString& Path, EFileSafety Safety)
{
	const FString Folder = FPaths::GetPath(Path);
	if (!Folder.IsEmpty() && !IFileManager::Get().MakeDirectory(*Folder))
		return false;
	const FString Beside = Path + TEXT(".new");
	// Whoever lets go of the old file last waits while the disk still writes it. That shan't be the game.
	const int Old = open(Path.ToUtf8().c_str(), O_RDONLY | O_CLOEXEC);
	const bool bSaved = WriteNewFile(Bytes, Beside, Safety) && IFileManager::Get().Move(*Path, *Beside);
	if (Old >= 0)
		std::thread(close, Old).detach();
	if (!bSaved)
		return false;
	// The new name stands in the folder, which is written on its own.
	return Safety == EFileSafety::Program
		|| FDescriptor(Folder.IsEmpty() ? FString(TEXT(".")) : Folder, O_RDONLY | O_DIRECTORY).Flush();
}
}

bool FFileHelper::LoadFileToUtf8(std::string& OutUtf8, const TCHAR* Path)
{
	const FDescriptor File(Path, O_RDONLY);
	std::string Bytes;
	Bytes.reserve(static_cast<size_t>(FMath::Max<int64>(File.GetSize(), 0)));
	if (File.GetSize() < 0 || !File.ReadAll([&Bytes](std::string_view Piece) { Bytes += Piece; }))
		return false;
	OutUtf8 = MoveTemp(Bytes);
	return true;
}

bool FFileHelper::LoadFileToArray(TArray<uint8>& OutBytes, const TCHAR* Path)
{
	const FDescriptor File(Path, O_RDONLY);
	if (File.GetSize() < 0 || File.GetSize() > MAX_int32)
		return false;
	TArray<uint8> Bytes;
	Bytes.Reserve(static_cast<int32>(File.GetSize()));
	const auto Take = [&Bytes](std::string_view Piece)
	{ Bytes.Append(reinterpret_cast<const uint8*>(Piece.data()), static_cast<int32>(Piece.size())); };
	if (!File.ReadAll(Take))
		return false;
	OutBytes = MoveTemp(Bytes);
	return true;
}

bool FFileHelper::LoadFileToString(FString& OutText, const TCHAR* Path)
{
	std::string Utf8;
	if (!LoadFileToUtf8(Utf8, Path))
		return false;
	constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
	OutText =
		FString::FromUtf8(std::string_view(Utf8).substr(Utf8.starts_with(ByteOrderMark) ? ByteOrderMark.size() : 0));
	return true;
}

bool FFileHelper::LoadFileToStringArray(TArray<FString>& OutLines, const TCHAR* Path)
{
	FString Text;
	if (!LoadFileToString(Text, Path))
		return false;
	Text.ParseIntoArrayLines(OutLines, false);
	return true;
}

bool FFileHelper::SaveUtf8ToFile(std::string_view Utf8, const TCHAR* Path, EFileSafety Safety)
{
	errno = 0;
	if (WriteBesideAndRename(Utf8, Path, Safety))
		return true;
	PG_LOG(LogFile, Error, TEXT("%s can't be saved: %s"), Path, *FString(std::strerror(errno)));
	return false;
}

bool FFileHelper::SaveArrayToFile(const TArray<uint8>& Bytes, const TCHAR* Path, EFileSafety Safety)
{
	return SaveUtf8ToFile(
		{reinterpret_cast<const char*>(Bytes.GetData()), static_cast<size_t>(Bytes.Num())}, Path, Safety);
}

bool FFileHelper::SaveStringToFile(const FString& Text, const TCHAR* Path, EFileSafety Safety)
{
	return SaveUtf8ToFile(Text.ToUtf8(), Path, Safety);
}
