#include "Audio/Mp3Reader.h"

#include "Core/Files/Paths.h"

#include <mpg123.h>

namespace
{
constexpr int32 DurationRate = 44100;
constexpr size_t PairSize = 2 * sizeof(float);
}

TUniquePtr<FMp3Reader> FMp3Reader::Open(const FString& File, int32 Rate)
{
	if (FPaths::GetExtension(File) != TEXT("mp3"))
		return nullptr;
	TUniquePtr<FMp3Reader> Reader(new FMp3Reader);
	Reader->Handle = mpg123_new(nullptr, nullptr);
	mpg123_param(Reader->Handle, MPG123_ADD_FLAGS, MPG123_QUIET, 0.0);
	mpg123_param(Reader->Handle, MPG123_FORCE_RATE, Rate, 0.0);
	if (mpg123_open_fixed(Reader->Handle, File.ToUtf8().c_str(), MPG123_STEREO, MPG123_ENC_FLOAT_32) != MPG123_OK)
		return nullptr;
	return Reader;
}

float FMp3Reader::ReadDuration(const FString& File)
{
	const TUniquePtr<FMp3Reader> Reader = Open(File, DurationRate);
	const off_t Pairs = Reader ? mpg123_length(Reader->Handle) : 0;
	return static_cast<float>(FMath::Max<off_t>(Pairs, 0)) / DurationRate;
}

FMp3Reader::~FMp3Reader()
{
	mpg123_delete(Handle);
}

int32 FMp3Reader::Read(float* Out, int32 Pairs)
{
	size_t Bytes = 0;
	mpg123_read(Handle, Out, static_cast<size_t>(Pairs) * PairSize, &Bytes);
	return static_cast<int32>(Bytes / PairSize);
}

void FMp3Reader::Rewind()
{
	mpg123_seek(Handle, 0, SEEK_SET);
}
