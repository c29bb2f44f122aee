#pragma once

#include "Core/Json/JsonNumber.h"
#include "Core/SharedPointer.h"

class FJsonValue;
class FJsonObject;

/** Writes JSON step by step. The target holds the text as soon as its outermost object or array has ended. */
class FJsonWriter
{
public:
	/** Without a target, take the text from `GetUtf8`. */
	FJsonWriter(FString* InTarget, bool bPretty);
	~FJsonWriter();

	void WriteObjectStart();
	void WriteObjectStart(const FString& Name) { WriteName(Name), WriteObjectStart(); }
	void WriteObjectEnd();
	void WriteArrayStart();
	void WriteArrayStart(const FString& Name) { WriteName(Name), WriteArrayStart(); }
	void WriteArrayEnd();

	void WriteNull();
	void WriteNull(const FString& Name) { WriteName(Name), WriteNull(); }
	void WriteValue(bool bValue);
	void WriteValue(const FString& Value);
	void WriteValue(const TCHAR* Value) { WriteValue(FString(Value)); }
	void WriteValue(FJsonNumber Value);
	template <typename T>
		requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>)
	void WriteValue(T Value) { WriteValue(FJsonNumber(Value)); }
	void WriteValue(const TSharedPtr<FJsonValue>& Value);
	void WriteValue(const TSharedPtr<FJsonObject>& Value);
	template <typename T>
	void WriteValue(const FString& Name, const T& Value)
	{
		WriteName(Name);
		WriteValue(Value);
	}

	/** False when the text isn't complete. */
	bool Close();
	/** The text so far, as UTF-8. */
	std::string_view GetUtf8() const;

private:
	struct FImplementation;

	TUniquePtr<FImplementation> Implementation;
	FString* Target;

	void WriteName(const FString& Name) { WriteValue(Name); }
	void HandOver();
};

template <typename Char>
struct TPrettyJsonPrintPolicy
{
	static constexpr bool bPretty = true;
};

/** Without any blanks. */
template <typename Char>
struct TCondensedJsonPrintPolicy
{
	static constexpr bool bPretty = false;
};

template <typename Char = TCHAR, typename Policy = TPrettyJsonPrintPolicy<Char>>
class TJsonWriter : public FJsonWriter
{
public:
	explicit TJsonWriter(FString* Target) : FJsonWriter(Target, Policy::bPretty) {}
};

template <typename Char = TCHAR, typename Policy = TPrettyJsonPrintPolicy<Char>>
struct TJsonWriterFactory
{
	static TSharedRef<TJsonWriter<Char, Policy>> Create(FString* Target)
	{
		return MakeShared<TJsonWriter<Char, Policy>>(Target);
	}
};
