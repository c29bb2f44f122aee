#pragma once

#include "Core/String.h"
#include "Core/SharedPointer.h"

class FJsonValue;

/** A text that is about to be read as JSON, and what was wrong with it. */
class FJsonReader
{
public:
	/** Deeper than any text of the game; one that goes beyond is refused. */
	static constexpr int32 MaxDepth = 256;

	explicit FJsonReader(std::string InUtf8) : Utf8(MoveTemp(InUtf8)) {}

	/** Null when the text isn't JSON. A text can be read once. */
	TSharedPtr<FJsonValue> Read();
	/** Names line and column. */
	const FString& GetErrorMessage() const { return Error; }

private:
	std::string Utf8;
	FString Error;

	FString DescribePlace(size_t Offset) const;
};

template <typename Char = TCHAR>
using TJsonReader = FJsonReader;

template <typename Char = TCHAR>
struct TJsonReaderFactory
{
	static TSharedRef<FJsonReader> Create(const FString& Text) { return MakeShared<FJsonReader>(Text.ToUtf8()); }
	static TSharedRef<FJsonReader> CreateFromUtf8(std::string Text) { return MakeShared<FJsonReader>(MoveTemp(Text)); }
};
