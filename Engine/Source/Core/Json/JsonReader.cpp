/*
 * Turns a UTF-8 text into a tree of JSON values. The rapidjson parser walks the text in place and
 * calls the builder, which keeps finished values on a stack; the end of an object or array
 * replaces its parts by one new value. `Read` then takes the one value that is left, or describes
 * the place and reason of the failure.
 */
#include "Core/Json/JsonReader.h"

#include "Core/BlockPool.h"
#include "Core/Json/JsonObject.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

namespace
{
/** Builds the values while the parser walks the text. */
class FJsonBuilder
{
public:
	TSharedPtr<FJsonValue> TakeResult() { return Values.Pop(); }

	bool Null()
	{
		Values.Add(FJsonValue::Null());
		return true;
	}
	bool Bool(bool bValue) { return Add<FJsonValueBoolean>(bValue); }
	// With `kParseNumbersAsStringsFlag` the parser sends numbers to `RawNumber`, so these five
	// only complete the interface.
	bool Int(int32) { return false; }
	bool Uint(uint32) { return false; }
	bool Int64(int64_t) { return false; }
	bool Uint64(uint64_t) { return false; }
	bool Double(double) { return false; }
	/** The parser would read some zeros as other numbers, so it only tells where a number stands. */
	bool RawNumber(const char* Text, rapidjson::SizeType Length, bool)
	{
		FJsonNumber Number;
		// What no number can hold becomes the nearest one.
		if (!FJsonNumber::Parse({Text, Length}, Number))
			Number = FCString::Atod(*FString::FromUtf8({Text, Length}));
		return Add<FJsonValueNumber>(Number);
	}
	bool String(const char* Text, rapidjson::SizeType Length, bool)
	{
		// The value needs its own copy, as the text it is read from belongs to the reader.
		return Add<FJsonValueString>(std::string_view(Text, Length));
	}

	// Answering false stops the parser with `kParseErrorTermination`. The parser calls itself for
	// each level, so the limit also bounds the stack: level 256 passes, level 257 doesn't.
	bool StartObject() { return ++Depth <= FJsonReader::MaxDepth; }
	bool Key(const char* Text, rapidjson::SizeType Length, bool)
	{
		Names.Add({Text, Length});
		return true;
	}
	bool EndObject(rapidjson::SizeType Length)
	{
		// The last Count names and values belong to this object, because inner ones have already
		// shrunk to one value each. In {"a":1,"b":[2,3]} the stack 1, 2, 3 becomes 1, [2,3] at the
		// bracket, and Count is 2 at the brace.
		const int32 Count = static_cast<int32>(Length);
		std::shared_ptr<FJsonObject> Object = MakePooled<FJsonObject>();
		Object->Values.Reserve(Count);
		// Going from the deepest entry upwards keeps the order of the text. When a name comes
		// twice, the later value replaces the earlier.
		for (int32 FromEnd = Count - 1; FromEnd >= 0; --FromEnd)
		{
			const std::string_view Name = Names.Last(FromEnd);
			TSharedPtr<FJsonValue>& Value = Values.Last(FromEnd);
			// `FString` replaces what isn't UTF-8, which a plain name doesn't need.
			if (std::ranges::all_of(Name, [](char Char) { return Char >= 0; }))
				Object->Values.Add(Name, MoveTemp(Value));
			else
				Object->Values.Add(FString::FromUtf8(Name), MoveTemp(Value));
		}
		// `Close` takes only values off, so the names have to go here.
		Names.RemoveAt(Names.Num() - Count, Count);
		return Close<FJsonValueObject>(Count, MoveTemp(Object));
	}

	bool StartArray() { return StartObject(); }
	bool EndArray(rapidjson::SizeType Length)
	{
		const int32 Count = static_cast<int32>(Length);
		FJsonValue::FArray Elements;
		Elements.Reserve(Count);
		for (int32 FromEnd = Count - 1; FromEnd >= 0; --FromEnd)
			Elements.Add(MoveTemp(Values.Last(FromEnd)));
		return Close<FJsonValueArray>(Count, MoveTemp(Elements));
	}

private:
	/** What all open objects and arrays hold so far. Names stay where they are in the text that is read. */
	TArray<std::string_view> Names;
	FJsonValue::FArray Values;
	int32 Depth = 0;

	template <typename T, typename... Arguments>
	static std::shared_ptr<T> MakePooled(Arguments&&... Parts)
	{
		// Puts the value and its reference count into one allocation from the pool.
		return std::allocate_shared<T>(TBlockPool<T>(), Forward<Arguments>(Parts)...);
	}

	template <typename T, typename Content>
	bool Add(Content&& Value)
	{
		Values.Emplace(MakePooled<T>(Forward<Content>(Value)));
		return true;
	}

	template <typename T, typename Content>
	bool Close(int32 Count, Content&& Value)
	{
		--Depth;
		// The moved-out parts must go before the new value is added, or it would be removed in
		// their place.
		Values.RemoveAt(Values.Num() - Count, Count);
		return Add<T>(MoveTemp(Value));
	}
};
}

TSharedPtr<FJsonValue> FJsonReader::Read()
{
	rapidjson::Reader Reader;
	// Parsing in place writes decoded strings back into `Utf8`, which is why a text can be read
	// only once.
	rapidjson::InsituStringStream Stream(Utf8.data());
	FJsonBuilder Builder;
	const rapidjson::ParseResult Parsed =
		Reader.Parse<rapidjson::kParseInsituFlag | rapidjson::kParseNumbersAsStringsFlag>(Stream, Builder);
	// The parser takes a zero character for the end. Zeros behind the value are accepted; anything
	// after them is an error.
	const size_t End = Utf8.find_first_not_of('\0', Stream.Tell());
	if (!Parsed.IsError() && End == std::string::npos)
		return Builder.TakeResult();
	if (!Parsed.IsError())
	{
		Error = DescribePlace(End) + TEXT(": There is more behind the end.");
		return nullptr;
	}

	// The builder's only refusal that can occur is the one for depth, so this code has just that
	// meaning.
	const FString Reason = Parsed.Code() == rapidjson::kParseErrorTermination
		? FString::Printf(TEXT("Nested deeper than %d levels."), MaxDepth)
		: FString(rapidjson::GetParseError_En(Parsed.Code()));
	Error = DescribePlace(Parsed.Offset()) + TEXT(": ") + Reason;
	return nullptr;
}

FString FJsonReader::DescribePlace(size_t Offset) const
{
	const std::string_view Before = std::string_view(Utf8).substr(0, Offset);
	const auto Line = std::count(Before.begin(), Before.end(), '\n') + 1;
	const size_t Column = Before.size() - (Before.rfind('\n') + 1) + 1; // Without a line feed, npos + 1 is 0.
	return FString::Printf(TEXT("line %d, column %d"), static_cast<int32>(Line), static_cast<int32>(Column));
}
