#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include "Core/Culture/Internationalization.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"

namespace
{
/** Chinese is written in two ways, and a culture tells by its script or by its country. */
FString GetLanguage(const FCulture& Culture)
{
	const FString& Name = Culture.GetName();
	if (!Name.StartsWith(TEXT("zh")))
		return Culture.GetTwoLetterISOLanguageName();
	if (Name.Contains(TEXT("Hans")))
		return TEXT("zh_Hans");
	const FString Region = Culture.GetRegion();
	const bool bTraditional = Name.Contains(TEXT("Hant")) || Region == TEXT("TW") || Region == TEXT("HK");
	return bTraditional ? TEXT("zh_Hant") : TEXT("zh_Hans");
}
}

void UPG2ControllerOnlineSettings::DetermineLanguageCode()
{
	LanguageCode = GetLanguage(*FInternationalization::Get().GetCurrentCulture());
	if (!GetStringArray(TEXT("GameSupportedLanguages"), TEXT("AllResources"), TEXT("EN")).Contains(LanguageCode))
		LanguageCode = TEXT("en");
}

void UPG2ControllerOnlineSettings::LoadGlossetResources()
{
	FString Text;
	TSharedPtr<FJsonValue> Resources;
	const FString File = FPaths::ProjectContentDir() + TEXT("Defaults/SwrveGlosset_resources.json");
	if (!FFileHelper::LoadFileToString(Text, *File) || !ParseJsonText(Text, Resources, true))
		return;
	for (const TSharedPtr<FJsonValue>& Resource : Resources->AsArray())
	{
		FString Name;
		const TSharedPtr<FJsonObject>* Section;
		if (Resource->TryGetObject(Section) && (*Section)->TryGetStringField(TEXT("uid"), Name))
			Store.SetSection(Name.Replace(TEXT("-"), TEXT("_")), *Section);
	}
}
