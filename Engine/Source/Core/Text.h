#pragma once

#include "Core/Map.h"
#include "Core/Name.h"
#include "Core/SharedPointer.h"

/**
 * A text that the player reads. It remembers where it came from, so it speaks the language that holds when it is asked.
 * Texts made by `FromString` are the same in every language.
 */
class FText
{
public:
	FText() = default;

	static const FText& GetEmpty();
	static FText FromString(const FString& Text);
	static FText FromName(const FName& Name) { return FromString(Name.ToString()); }
	/** A translated text; the source shows as long as there is no translation. */
	static FText FromKey(const FString& Namespace, const FString& Key, const FString& Source);

	static FText AsNumber(int64 Number);
	/** Replaces {0}, {1} and so on, or {Name}. Unknown places stay as they stand. */
	static FText Format(const FText& Pattern, const TArray<FText>& Arguments);
	static FText Format(const FText& Pattern, const TMap<FString, FText>& Arguments);

	const FString& ToString() const;
	bool IsEmpty() const { return ToString().IsEmpty(); }
	bool EqualTo(const FText& Other) const { return ToString().Equals(Other.ToString()); }
	int32 CompareTo(const FText& Other) const { return ToString().Compare(Other.ToString()); }
	bool IsFromStringTable() const;

	/** By the rules of the current language. */
	FText ToUpper() const;
	FText ToLower() const;

private:
	struct FData;
	TSharedPtr<FData> Data;
};

#define NSLOCTEXT(Namespace, Key, Source) FText::FromKey(TEXT(Namespace), TEXT(Key), TEXT(Source))
#define LOCTEXT(Key, Source) NSLOCTEXT(LOCTEXT_NAMESPACE, Key, Source)
#define INVTEXT(Source) FText::FromString(TEXT(Source))

inline FString LexToString(const FText& Text) { return Text.ToString(); }
