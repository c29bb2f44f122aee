#include "Platform/SeenText.h"

#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include <algorithm>

/** From Hebrew to the last of the Arabic letters. */
static bool IsReadFromTheRight(TCHAR Char)
{
	return Char >= 0x590 && Char <= 0x8FF;
}

/** Hindi's short i stands before the letters that it is spoken after. */
static const FString& PlaceShortIs(const FString& Text, FString& Buffer)
{
	constexpr TCHAR ShortI = 0x93F, Joiner = 0x94D;
	if (std::ranges::find(Text, ShortI) == Text.end())
		return Text;
	Buffer = Text;
	for (int32 Index = 1; Index < Buffer.Len(); ++Index)
	{
		if (Buffer[Index] != ShortI)
			continue;
		int32 First = Index - 1;
		while (First >= 2 && Buffer[First - 1] == Joiner)
			First -= 2;
		std::rotate(Buffer.begin() + First, Buffer.begin() + Index, Buffer.begin() + Index + 1);
	}
	return Buffer;
}

const FString& GetSeenText(const FString& Text, FString& Buffer)
{
	if (std::ranges::none_of(Text, IsReadFromTheRight))
		return PlaceShortIs(Text, Buffer);
	const icu::UnicodeString Written = icu::UnicodeString::fromUTF8(Text.ToUtf8());
	const int32 Room = Written.length();
	UErrorCode Status = U_ZERO_ERROR;
	icu::UnicodeString Joined, Seen;
	Joined.releaseBuffer(u_shapeArabic(Written.getBuffer(), Room, Joined.getBuffer(Room), Room,
		U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_GROW_SHRINK | U_SHAPE_TEXT_DIRECTION_LOGICAL, &Status));

	const icu::LocalUBiDiPointer Order(ubidi_open());
	ubidi_setPara(Order.getAlias(), Joined.getBuffer(), Joined.length(), 0, nullptr, &Status);
	Seen.releaseBuffer(ubidi_writeReordered(
		Order.getAlias(), Seen.getBuffer(Room), Room, UBIDI_DO_MIRRORING | UBIDI_REMOVE_BIDI_CONTROLS, &Status));
	if (U_FAILURE(Status))
		return Text;
	std::string Utf8;
	Buffer = FString::FromUtf8(Seen.toUTF8String(Utf8).c_str());
	return Buffer;
}
