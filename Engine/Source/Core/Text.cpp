#include "Core/Text.h"

struct FText::FData
{
	FString Namespace;
	FString Key;
	FString Source;
};

const FText& FText::GetEmpty()
{
	static const FText Empty;
	return Empty;
}

FText FText::FromString(const FString& Text)
{
	return FromKey(FString(), FString(), Text);
}

FText FText::FromKey(const FString& Namespace, const FString& Key, const FString& Source)
{
	FText Result;
	Result.Data = MakeShared<FData>(Namespace, Key, Source);
	return Result;
}

FText FText::AsNumber(int64 Number)
{
	return FromString(FString::FormatAsNumber(Number));
}

const FString& FText::ToString() const
{
	static const FString Empty;
	return Data ? Data->Source : Empty;
}
