#pragma once

#include "Core/Map.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

/** A language as it is spoken somewhere, such as "zh-Hant-TW". */
class FCulture
{
public:
	explicit FCulture(const FString& InName) : Name(InName) {}

	const FString& GetName() const { return Name; }
	/** "zh". */
	FString GetTwoLetterISOLanguageName() const;
	/** "TW", or empty. */
	FString GetRegion() const;
	/** In that language itself. */
	FString GetNativeName() const;
	/** From this one to its plainest form: "zh-Hant-TW", "zh-Hant", "zh". */
	TArray<FString> GetPrioritizedParentCultureNames() const;

private:
	FString Name;
};

using FCulturePtr = TSharedPtr<FCulture>;
using FCultureRef = TSharedRef<FCulture>;

/**
 * The language of the game and its translations: all files `Content/Localization/<culture>/ *.json`, each
 * {"NAMESPACE": {"KEY": "text"}}. What a culture lacks comes from its plainer forms, then from English.
 */
class FInternationalization : FNoncopyable
{
public:
	static FInternationalization& Get();

	FCultureRef GetCurrentCulture() const { return Culture; }
	/** Reads its translations. All texts follow at once. False for a name that no culture has. */
	bool SetCurrentCulture(const FString& Name);
	/** The language of this device. */
	static FString GetDeviceCulture();

	/** Null when there is no translation. */
	const FString* FindText(const FString& Namespace, const FString& Key) const;
	/** Changes with the language. Never 0. */
	uint32 GetRevision() const { return Revision; }

private:
	using FTable = TMap<FString, TMap<FString, FString>>;

	FCultureRef Culture = MakeShared<FCulture>(TEXT("en"));
	FTable Texts;
	uint32 Revision = 1;

	FInternationalization() { LoadTexts(); }
	void LoadTexts();
};
