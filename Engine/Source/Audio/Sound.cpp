#include "Audio/Sound.h"

#include "Audio/Mp3Reader.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "Object/AssetLoading.h"

#include <cstring>
#include <fstream>

DEFINE_LOG_CATEGORY_STATIC(LogSound, Log, All);

namespace
{
UObject* LoadSound(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	return USoundBase::LoadFromFile(File.File, Package, Name);
}
const FAssetKind WaveFiles(TEXT("wav"), LoadSound);
const FAssetKind Mp3Files(TEXT("mp3"), LoadSound);

/** Walks the chunks to the one with the samples, whose size and rate tell how long they last. */
float ReadWaveDuration(const FString& Path)
{
	std::ifstream File(Path.ToUtf8(), std::ios::binary);
	struct
	{
		char Id[4];
		uint32 Size;
	} Chunk;
	char Header[4];
	uint32 BytesPerSecond = 0;
	if (!File.read(reinterpret_cast<char*>(&Chunk), sizeof(Chunk)) || std::memcmp(Chunk.Id, "RIFF", 4) != 0
		|| !File.read(Header, sizeof(Header)))
		return 0.0f;
	while (File.read(reinterpret_cast<char*>(&Chunk), sizeof(Chunk)))
	{
		const std::streamoff Next = static_cast<std::streamoff>(File.tellg()) + Chunk.Size + Chunk.Size % 2;
		if (std::memcmp(Chunk.Id, "data", 4) == 0)
			return BytesPerSecond ? static_cast<float>(Chunk.Size) / static_cast<float>(BytesPerSecond) : 0.0f;
		if (std::memcmp(Chunk.Id, "fmt ", 4) == 0)
			File.seekg(8, std::ios::cur).read(reinterpret_cast<char*>(&BytesPerSecond), sizeof(BytesPerSecond));
		File.seekg(Next);
	}
	return 0.0f;
}
}

USoundBase* USoundBase::LoadFromFile(const FString& File, UObject* Outer, const FName& Name)
{
	const float Duration =
		FPaths::GetExtension(File) == TEXT("mp3") ? FMp3Reader::ReadDuration(File) : ReadWaveDuration(File);
	if (Duration <= 0.0f)
	{
		PG_LOG(LogSound, Error, TEXT("%s holds no sound."), *File);
		return nullptr;
	}
	USoundBase* Sound = NewObject<USoundBase>(Outer, Name);
	const FString Extension = FPaths::GetExtension(File, true);
	FString Recording = File;
	do
	{
		Sound->Recordings.Add(Recording);
		Recording = FString::Printf(
			TEXT("%s_%d%s"), *FPaths::GetBaseFilename(File, false), Sound->Recordings.Num() + 1, *Extension);
	} while (FPaths::FileExists(Recording));
	Sound->Duration = Duration;
	return Sound;
}
