/*
 * Writes values or whole trees as JSON text, condensed or indented with tabs. Each public call
 * goes through `Write`, which picks one of two rapidjson writers over one shared buffer. Trees are
 * walked by `TTreeWriter`, which `FJsonValue::Visit` calls back with the content of each value. As
 * soon as an end or a whole tree completes the text, `HandOver` copies it to the target, if there
 * is one; `GetUtf8` gives it without conversion.
 */
#include "Core/Json/JsonWriter.h"

#include "Core/Json/JsonObject.h"

#include <rapidjson/prettywriter.h>

namespace
{
/** Hands a value of any kind, with all below it, to the writer. */
template <typename Writer>
struct TTreeWriter
{
	Writer& Out;

	void operator()(std::nullptr_t) const { Out.Null(); }
	void operator()(bool bValue) const { Out.Bool(bValue); }
	void operator()(const std::string& Utf8) const
	{
		Out.String(Utf8.data(), static_cast<rapidjson::SizeType>(Utf8.size()));
	}
	void operator()(const FString& Text) const { (*this)(Text.ToUtf8()); }
	void operator()(FJsonNumber Number) const
	{
		// Unsigned comes first, because as int64 the value 18446744073709551615 would shrink to
		// 9223372036854775807. A real 5.0 is written as 5. JSON has no infinity or NaN, so these
		// become null.
		if (Number.IsUnsigned())
			Out.Uint64(Number.Get<uint64>());
		else if (Number.IsWhole())
			Out.Int64(Number.Get<int64>());
		else if (Number.IsFinite())
			Out.Double(Number.Get<double>());
		else
			Out.Null();
	}
	void operator()(const FJsonValue::FArray& Elements) const
	{
		Out.StartArray();
		for (const TSharedPtr<FJsonValue>& Element : Elements)
			(*this)(Element);
		Out.EndArray();
	}
	void operator()(const TSharedPtr<FJsonObject>& Object) const
	{
		// An Object value can hold a null pointer, as `SetObjectField` allows.
		if (!Object)
			return (*this)(nullptr);
		Out.StartObject();
		// The name goes out as a plain string: inside an object, rapidjson takes every other value
		// for a name and sets the colon itself.
		Object->Values.Visit(
			[this](const std::string& Name, const TSharedPtr<FJsonValue>& Value)
			{
				(*this)(Name);
				(*this)(Value);
			});
		Out.EndObject();
	}
	// A null pointer is written as null. The walk goes down by recursion, so an object must not
	// contain itself, or it would never end.
	void operator()(const TSharedPtr<FJsonValue>& Value) const { (Value ? *Value : *FJsonValue::Null()).Visit(*this); }
};
}

struct FJsonWriter::FImplementation
{
	// Declared before the two writers, which are made with it.
	rapidjson::StringBuffer Buffer;
	rapidjson::Writer<rapidjson::StringBuffer> Condensed{Buffer};
	rapidjson::PrettyWriter<rapidjson::StringBuffer> Pretty{Buffer};
	bool bPretty;

	explicit FImplementation(bool bInPretty) : bPretty(bInPretty) { Pretty.SetIndent('\t', 1); }

	// Each writer tracks its own nesting, so only the one in use can tell.
	bool IsComplete() const { return bPretty ? Pretty.IsComplete() : Condensed.IsComplete(); }

	template <typename Visitor>
	void Write(const Visitor& Call)
	{
		// The methods of rapidjson's writers aren't virtual, so Call must be generic and get the
		// writer by its real type.
		bPretty ? Call(Pretty) : Call(Condensed);
	}
	template <typename T>
	void WriteTree(const T& Value)
	{
		Write([&Value](auto& Out) { TTreeWriter<std::remove_reference_t<decltype(Out)>>{Out}(Value); });
	}
};

// Target may be null; otherwise it has to live until the text is complete.
FJsonWriter::FJsonWriter(FString* InTarget, bool bPretty)
	: Implementation(new FImplementation(bPretty)), Target(InTarget)
{
}

FJsonWriter::~FJsonWriter() = default;

void FJsonWriter::WriteObjectStart()
{
	Implementation->Write([](auto& Out) { Out.StartObject(); });
}

void FJsonWriter::WriteObjectEnd()
{
	Implementation->Write([](auto& Out) { Out.EndObject(); });
	// Does nothing for an inner object, since the text is complete only when the outermost one
	// ends.
	HandOver();
}

void FJsonWriter::WriteArrayStart()
{
	Implementation->Write([](auto& Out) { Out.StartArray(); });
}

void FJsonWriter::WriteArrayEnd()
{
	Implementation->Write([](auto& Out) { Out.EndArray(); });
	HandOver();
}

void FJsonWriter::WriteNull()
{
	Implementation->WriteTree(nullptr);
}

void FJsonWriter::WriteValue(bool bValue)
{
	Implementation->WriteTree(bValue);
}

void FJsonWriter::WriteValue(const FString& Value)
{
	Implementation->WriteTree(Value);
}

void FJsonWriter::WriteValue(FJsonNumber Value)
{
	Implementation->WriteTree(Value);
}

void FJsonWriter::WriteValue(const TSharedPtr<FJsonValue>& Value)
{
	Implementation->WriteTree(Value);
	HandOver();
}

void FJsonWriter::WriteValue(const TSharedPtr<FJsonObject>& Value)
{
	Implementation->WriteTree(Value);
	HandOver();
}

bool FJsonWriter::Close()
{
	// Writes nothing and closes nothing: it only tells whether there is a value with no object or
	// array left open.
	return Implementation->IsComplete();
}

std::string_view FJsonWriter::GetUtf8() const
{
	// The view leads into the writer's buffer, so it is good only until the next write or the
	// writer's end.
	return {Implementation->Buffer.GetString(), Implementation->Buffer.GetSize()};
}

void FJsonWriter::HandOver()
{
	// Waiting for the end means that the text is converted once, and Target doesn't see half of
	// it.
	if (Target && Implementation->IsComplete())
		*Target = FString::FromUtf8(GetUtf8());
}
