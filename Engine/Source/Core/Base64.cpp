/*
 * Turns each three bytes into four letters of six bits, and back through a small bit buffer.
 * `Values` is the reverse of `Alphabet`, built from it at compile time, so the two can't disagree.
 */
#include "Core/Base64.h"

#include <array>

namespace
{

constexpr std::wstring_view Alphabet = L"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr uint8 NoLetter = 255;

/** The value of a letter. */
constexpr auto Values = []
{
	std::array<uint8, 128> Result{};
	Result.fill(NoLetter);
	for (size_t Value = 0; Value < Alphabet.size(); ++Value)
		Result[static_cast<size_t>(Alphabet[Value])] = static_cast<uint8>(Value);
	return Result;
}();

}

FString FBase64::Encode(const TArray<uint8>& Bytes)
{
	std::wstring Text;
	Text.reserve(static_cast<size_t>(Bytes.Num() + 2) / 3 * 4);
	for (int32 Index = 0; Index < Bytes.Num(); Index += 3)
	{
		const int32 Count = std::min(Bytes.Num() - Index, 3);
		uint32 Group = 0;
		for (int32 Byte = 0; Byte < 3; ++Byte)
			Group = Group << 8 | (Byte < Count ? Bytes[Index + Byte] : 0u);
		// `Count` bytes fill `Count` + 1 letters, and "=" the rest: the single byte 0x4D gives 19
		// and 16, so "TQ==".
		for (int32 Letter = 0; Letter < 4; ++Letter)
			Text += Letter <= Count ? Alphabet[Group >> (18 - 6 * Letter) & 63] : L'=';
	}
	return FString(MoveTemp(Text));
}

bool FBase64::Decode(const FString& Text, TArray<uint8>& OutBytes)
{
	// Emptied first and filled only at the very end, so each failure leaves it empty.
	OutBytes.Empty();
	std::wstring_view Letters = Text.View();
	if (Letters.size() % 4 != 0)
		return false;
	for (int32 Ends = 0; Ends < 2 && Letters.ends_with(L'='); ++Ends)
		Letters.remove_suffix(1);

	TArray<uint8> Bytes;
	Bytes.Reserve(static_cast<int32>(Letters.size() * 3 / 4));
	uint32 Bits = 0;
	int32 BitCount = 0;
	for (TCHAR Letter : Letters)
	{
		const uint8 Value =
			static_cast<uint32>(Letter) < Values.size() ? Values[static_cast<size_t>(Letter)] : NoLetter;
		if (Value == NoLetter)
			return false;
		// Older bits run off the top; only the lowest `BitCount` are still waiting.
		Bits = Bits << 6 | Value;
		BitCount += 6;
		if (BitCount >= 8)
		{
			BitCount -= 8;
			Bytes.Add(static_cast<uint8>(Bits >> BitCount));
		}
	}
	OutBytes = MoveTemp(Bytes);
	return true;
}
