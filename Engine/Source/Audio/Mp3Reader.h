#pragma once

#include "Core/SharedPointer.h"
#include "Core/String.h"

struct mpg123_handle_struct;

/** Reads an MP3 file piece by piece, so that a long recording neither waits to be read nor fills the memory. */
class FMp3Reader : FNoncopyable
{
public:
	/** Null for any other file. */
	static TUniquePtr<FMp3Reader> Open(const FString& File, int32 Rate);
	/** In seconds; 0 for any other file. */
	static float ReadDuration(const FString& File);
	~FMp3Reader();

	/** Left and right by turns. Returns the pairs that were read: none at the end. */
	int32 Read(float* Out, int32 Pairs);
	void Rewind();

private:
	mpg123_handle_struct* Handle = nullptr;

	FMp3Reader() = default;
};
