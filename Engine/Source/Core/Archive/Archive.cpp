#include "Core/Archive/Archive.h"

namespace
{
std::u16string ToUtf16(const FString& Text)
{
	std::u16string Result;
	for (const TCHAR Char : Text)
	{
		if (Char < 0x10000)
		{
			Result += static_cast<char16_t>(Char);
			continue;
		}
		Result += static_cast<char16_t>(0xD7C0 + (Char >> 10));
		Result += static_cast<char16_t>(0xDC00 + (Char & 0x3FF));
	}
	return Result;
}

FString FromUtf16(const std::u16string& Text)
{
	std::wstring Result;
	for (size_t Place = 0; Place < Text.size(); ++Place)
	{
		const TCHAR First = Text[Place];
		const TCHAR Second = Place + 1 < Text.size() ? Text[Place + 1] : 0;
		const bool bPair = (First & 0xFC00) == 0xD800 && (Second & 0xFC00) == 0xDC00;
		Result += bPair ? 0x10000 + ((First & 0x3FF) << 10) + (Second & 0x3FF) : First;
		Place += bPair;
	}
	return FString(MoveTemp(Result));
}

void SaveText(FArchive& Archive, const FString& Text)
{
	const std::u16string Wide = ToUtf16(Text);
	const bool bPlain = std::all_of(Wide.begin(), Wide.end(), [](char16_t Char) { return Char < 128; });
	const int32 Length = Text.IsEmpty() ? 0 : static_cast<int32>(Wide.size()) + 1;
	int32 Count = bPlain ? Length : -Length;
	Archive << Count;
	if (bPlain)
		Archive.Serialize(Text.ToUtf8().data(), Length);
	else
		Archive.Serialize(const_cast<char16_t*>(Wide.data()), 2 * static_cast<int64>(Length));
}

void LoadText(FArchive& Archive, FString& Text)
{
	int32 Count = 0;
	Archive << Count;
	const int64 Length = std::abs(static_cast<int64>(Count));
	const int64 Bytes = Count < 0 ? 2 * Length : Length;
	if (Bytes > Archive.TotalSize() - Archive.Tell())
		Archive.SetError();
	if (Archive.IsError())
		return;
	if (Length == 0)
	{
		Text.Empty();
		return;
	}
	std::u16string Wide(static_cast<size_t>(Length), 0);
	if (Count < 0)
		Archive.Serialize(Wide.data(), Bytes);
	else
	{
		std::string Plain(static_cast<size_t>(Length), 0);
		Archive.Serialize(Plain.data(), Bytes);
		std::transform(Plain.begin(), Plain.end(), Wide.begin(), [](char Char) { return static_cast<uint8>(Char); });
	}
	Wide.pop_back(); // The final zero.
	Text = FromUtf16(Wide);
}
}

int32 FArchive::SerializeCount(int32 Count, int64 LeastElementSize)
{
	*this << Count;
	if (IsLoading() && (Count < 0 || Count > (TotalSize() - Tell()) / LeastElementSize))
		SetError();
	return IsError() ? 0 : Count;
}

FArchive& operator<<(FArchive& Archive, bool& bValue)
{
	uint32 Bits = bValue;
	Archive << Bits;
	bValue = Bits != 0;
	return Archive;
}

FArchive& operator<<(FArchive& Archive, FString& Text)
{
	Archive.IsLoading() ? LoadText(Archive, Text) : SaveText(Archive, Text);
	return Archive;
}

FArchive& operator<<(FArchive& Archive, FName& Name)
{
	FString Text = Name.ToString();
	Archive << Text;
	Name = FName(Text);
	return Archive;
}

FArchive& operator<<(FArchive& Archive, FDateTime& Date)
{
	int64 Ticks = Date.GetTicks();
	Archive << Ticks;
	Date = FDateTime(Ticks);
	return Archive;
}

FArchive& operator<<(FArchive& Archive, FTimespan& Span)
{
	int64 Ticks = Span.GetTicks();
	Archive << Ticks;
	Span = FTimespan(Ticks);
	return Archive;
}
