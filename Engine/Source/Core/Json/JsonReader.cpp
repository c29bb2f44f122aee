#include "Core/Json/JsonReader.h"

#include "Core/Json/JsonObject.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

namespace
{
/** Builds the values while the parser walks the text. */
class FJsonBuilder
{
public:
	TSharedPtr<FJsonValue> Result;

	bool Null() { return Add(FJsonValue::Null()); }
	bool Bool(bool bValue) { return Add(MakeShared<FJsonValueBoolean>(bValue)); }
	bool Int(int32 Value) { return AddNumber(Value); }
	bool Uint(uint32 Value) { return AddNumber(Value); }
	bool Int64(int64_t Value) { return AddNumber(Value); }
	bool Uint64(uint64_t Value) { return AddNumber(Value); }
	bool Double(double Value) { return AddNumber(Value); }
	bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
	bool String(const char* Text, rapidjson::SizeType Length, bool)
	{
		return Add(MakeShared<FJsonValueString>(FString::FromUtf8({Text, Length})));
	}

	bool StartObject() { return Open(MakeShared<FJsonObject>()); }
	bool Key(const char* Text, rapidjson::SizeType Length, bool)
	{
		Containers.Last().Name = FString::FromUtf8({Text, Length});
		return true;
	}
	bool EndObject(rapidjson::SizeType) { return Add(MakeShared<FJsonValueObject>(Containers.Pop().Object)); }

	bool StartArray() { return Open(nullptr); }
	bool EndArray(rapidjson::SizeType) { return Add(MakeShared<FJsonValueArray>(MoveTemp(Containers.Pop().Elements))); }

private:
	struct FContainer
	{
		TSharedPtr<FJsonObject> Object; // An array has none.
		FJsonValue::FArray Elements;
		FString Name;
	};
	TArray<FContainer> Containers;

	bool AddNumber(FJsonNumber Number) { return Add(MakeShared<FJsonValueNumber>(Number)); }

	bool Open(TSharedPtr<FJsonObject> Object)
	{
		Containers.Emplace_GetRef().Object = MoveTemp(Object);
		return Containers.Num() <= FJsonReader::MaxDepth;
	}

	bool Add(TSharedPtr<FJsonValue> Value)
	{
		if (Containers.IsEmpty())
			Result = MoveTemp(Value);
		else if (FContainer& Container = Containers.Last(); Container.Object)
			Container.Object->Values.Add(MoveTemp(Container.Name), MoveTemp(Value));
		else
			Container.Elements.Add(MoveTemp(Value));
		return true;
	}
};
}

TSharedPtr<FJsonValue> FJsonReader::Read()
{
	rapidjson::Reader Reader;
	rapidjson::InsituStringStream Stream(Utf8.data());
	FJsonBuilder Builder;
	const rapidjson::ParseResult Parsed =
		Reader.Parse<rapidjson::kParseInsituFlag | rapidjson::kParseFullPrecisionFlag>(Stream, Builder);
	if (!Parsed.IsError())
		return Builder.Result;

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
