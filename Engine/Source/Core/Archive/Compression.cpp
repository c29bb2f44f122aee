#include "Core/Archive/Compression.h"

#include "Core/Math.h"

#include <zlib.h>

namespace
{
/** What zlib calls the format: the size of its window, which also tells the frame; 0 for an unknown one. */
int32 GetWindowBits(FName Format)
{
	return Format == NAME_Zlib ? MAX_WBITS : Format == NAME_Gzip ? MAX_WBITS + 16 : 0;
}

z_stream MakeStream(const TArray<uint8>& In)
{
	z_stream Stream = {};
	Stream.next_in = const_cast<uint8*>(In.GetData());
	Stream.avail_in = static_cast<uInt>(In.Num());
	return Stream;
}

/** Calls zlib until the data ends, with a buffer that grows up to the limit. */
template <typename Step>
bool RunToEnd(z_stream& Stream, TArray<uint8>& Out, int32 Room, int32 Limit, const Step& Run)
{
	for (;;)
	{
		Out.SetNum(FMath::Min(Room, Limit));
		Stream.next_out = Out.GetData() + Stream.total_out;
		Stream.avail_out = static_cast<uInt>(Out.Num() - static_cast<int32>(Stream.total_out));
		const int Result = Run(Stream);
		if (Result == Z_STREAM_END)
		{
			Out.SetNum(static_cast<int32>(Stream.total_out));
			return true;
		}
		// With room left, zlib has nothing more to read.
		if (Result != Z_OK || Stream.avail_out > 0 || Out.Num() == Limit)
			return false;
		Room = Out.Num() > Limit / 2 ? Limit : Out.Num() * 2;
	}
}
}

bool FCompression::CompressMemory(FName Format, TArray<uint8>& Out, const TArray<uint8>& In)
{
	const int32 WindowBits = GetWindowBits(Format);
	z_stream Stream = MakeStream(In);
	if (WindowBits == 0
		|| deflateInit2(&Stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, WindowBits, 8, Z_DEFAULT_STRATEGY) != Z_OK)
		return false;
	TArray<uint8> Result;
	const int32 Bound = static_cast<int32>(FMath::Min<uLong>(deflateBound(&Stream, In.Num()), MAX_int32));
	const bool bDone = RunToEnd(Stream, Result, Bound, MAX_int32, [](z_stream& S) { return deflate(&S, Z_FINISH); });
	deflateEnd(&Stream);
	if (bDone)
		Out = MoveTemp(Result);
	return bDone;
}

bool FCompression::UncompressMemory(FName Format, TArray<uint8>& Out, const TArray<uint8>& In, int32 Limit)
{
	const int32 WindowBits = GetWindowBits(Format);
	z_stream Stream = MakeStream(In);
	if (WindowBits == 0 || inflateInit2(&Stream, WindowBits) != Z_OK)
		return false;
	TArray<uint8> Result;
	const int32 Guess = 4 * FMath::Clamp(In.Num(), 256, DefaultLimit / 4);
	const bool bDone = RunToEnd(Stream, Result, Guess, Limit, [](z_stream& S) { return inflate(&S, Z_NO_FLUSH); });
	inflateEnd(&Stream);
	if (bDone)
		Out = MoveTemp(Result);
	return bDone;
}
