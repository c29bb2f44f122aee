#include "Core/Culture/Internationalization.h"

#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

namespace
{
icu::Locale MakeLocale(const FString& Name)
{
	UErrorCode Status = U_ZERO_ERROR;
	return icu::Locale::forLanguageTag(Name.Replace(TEXT("_"), TEXT("-")).ToUtf8(), Status);
}

FString GetTag(const icu::Locale& Locale)
{
	UErrorCode Status = U_ZERO_ERROR;
	return FString::FromUtf8(Locale.toLanguageTag<std::string>(Status));
}
}

FString FCulture::GetTwoLetterISOLanguageName() const
{
	return MakeLocale(Name).getLanguage();
}

FString FCulture::GetRegion() const
{
	return MakeLocale(Name).getCountry();
}

FString FCulture::GetNativeName() const
{
	const icu::Locale Locale = MakeLocale(Name);
	icu::UnicodeString Shown;
	std::string Utf8;
	Locale.getDisplayName(Locale, Shown).toUTF8String(Utf8);
	return FString::FromUtf8(Utf8);
}

TArray<FString> FCulture::GetPrioritizedParentCultureNames() const
{
	TArray<FString> Names = {Name};
	for (FString Parent = Name;
		 Parent.Split(TEXT("-"), &Parent, nullptr, ESearchCase::CaseSensitive, ESearchDir::FromEnd);)
		Names.Add(Parent);
	return Names;
}

FInternationalization& FInternationalization::Get()
{
	static FInternationalization& Instance = *new FInternationalization; // Texts may be written after `main`.
	return Instance;
}

bool FInternationalization::SetCurrentCulture(const FString& Name)
{
	const icu::Locale Locale = MakeLocale(Name);
	if (Locale.isBogus() || !*Locale.getLanguage())
		return false;
	Culture = MakeShared<FCulture>(GetTag(Locale));
	LoadTexts();
	++Revision;
	return true;
}

FString FInternationalization::GetDeviceCulture()
{
	const icu::Locale& Locale = icu::Locale::getDefault();
	return *Locale.getLanguage() ? GetTag(Locale) : FString(TEXT("en"));
}

const FString* FInternationalization::FindText(const FString& Namespace, const FString& Key) const
{
	const TMap<FString, FString>* Table = Texts.Find(Namespace);
	return Table ? Table->Find(Key) : nullptr;
}

void FInternationalization::LoadTexts()
{
	Texts.Empty();
	TArray<FString> Names = Culture->GetPrioritizedParentCultureNames();
	Names.AddUnique(TEXT("en"));
	// From the plainest to the most special, which replaces what came before.
	for (int32 Index = Names.Num() - 1; Index >= 0; --Index)
	{
		TArray<FString> Paths;
		IFileManager::Get().FindFilesRecursive(
			Paths, *(FPaths::ProjectContentDir() + TEXT("Localization/") + Names[Index]), TEXT("*.json"));
		for (const FString& Path : Paths)
		{
			const TSharedPtr<FJsonObject> File = LoadJsonFile(Path);
			if (!File)
				continue;
			for (const auto& [Namespace, Entries] : File->Values)
			{
				TMap<FString, FString>& Table = Texts.FindOrAdd(Namespace);
				for (const auto& [Key, Text] : Entries->AsObject()->Values)
					Table.Add(Key, Text->AsString());
			}
		}
	}
}
