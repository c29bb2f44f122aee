/*
 * Picks a replacement font by the two-letter code of the current culture; the table is static, so
 * the returned pointer stays valid and nobody has to free it.
 */
#include "Shared/LanguageFont.h"

#include "Core/Culture/Internationalization.h"

const FLanguageFont* FLanguageFont::Find()
{
	static constexpr FLanguageFont Fonts[] = {
		{TEXT("ja"), TEXT("ChihayaGothic"), 36},
		{TEXT("ko"), TEXT("gulim"), 33},
		{TEXT("th"), TEXT("Tahoma"), 36},
		{TEXT("zh"), TEXT("SimSun"), 36},
		{TEXT("tr"), TEXT("Impact"), 36},
	};
	const FString Language = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName();
	for (const FLanguageFont& Font : Fonts)
	{
		if (Language == Font.Language)
			return &Font;
	}
	return nullptr;
}
