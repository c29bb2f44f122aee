/*
 * Shows text in the font that the current language needs. SetString and SetNumericIntegerString
 * prepare their text and pass it to SetText, which checks the font each time. UseFontForLanguage
 * loads another font only when the language has its own and it isn't in use yet.
 */
#include "UMG/Common/PG2TextBlock.h"

#include "HUD/TWHUDObject.h"
#include "Object/AssetLoading.h"
#include "Shared/LanguageFont.h"
#include "UI/Canvas/Font.h"

namespace
{
/** The size of most texts in a font. */
constexpr TPair<const TCHAR*, float> UsualSizes[] = {{TEXT("Tandelle"), 70.0f}, {TEXT("Tahoma"), 36.0f},
	{TEXT("Impact"), 38.0f}, {TEXT("SimSun"), 32.0f}, {TEXT("gulim"), 33.0f}, {TEXT("ChihayaGothic"), 36.0f},
	{TEXT("Font_KDCounter_00"), 30.0f}, {TEXT("Oswald-Medium_Font"), 38.0f}};
}

void UPG2TextBlock::SetText(FText InText)
{
	Super::SetText(InText);
	UseFontForLanguage();
}

void UPG2TextBlock::SetString(const FString& InText)
{
	// Texts may hold a backslash and an n as two characters; these become a real line break.
	SetText(FText::FromString(InText.Replace(TEXT("\\n"), TEXT("\n"))));
}

void UPG2TextBlock::SetNumericIntegerString(int32 InValue)
{
	FString Number = UTWHUDObject::FormatThousands(InValue);
	// The font must be settled before its name is tested below; SetText would change it too late.
	UseFontForLanguage();
	// Its commas are too narrow to be seen.
	if (IsFontCalled(TEXT("Tandelle")))
		Number = Number.Replace(TEXT(","), TEXT(", "));
	SetText(FText::FromString(Number));
}

bool UPG2TextBlock::IsFontCalled(const TCHAR* Name) const
{
	return Font.FontObject && Font.FontObject->GetName() == Name;
}

float UPG2TextBlock::GetFontScale() const
{
	for (const auto& Usual : UsualSizes)
	{
		if (IsFontCalled(Usual.Key))
			return static_cast<float>(Font.Size) / Usual.Value;
	}
	return 1.0f;
}

void UPG2TextBlock::UseFontForLanguage()
{
	if (bTurnOffAutomaticLanguageFontFallback || !Font.FontObject)
		return;
	const FLanguageFont* Own = FLanguageFont::Find();
	// Texts change often, so the names come before any loading.
	if (!Own || IsFontCalled(Own->Name))
		return;
	if (FString(Own->Language) == TEXT("ko"))
		Font.OutlineSettings.OutlineSize = 0;
	UFont* Loaded = LoadObject<UFont>(nullptr, *FString::Printf(TEXT("/Game/GUI/Fonts/%s.%s"), Own->Name, Own->Name));
	if (!Loaded)
		return;
	FSlateFontInfo New = Font;
	New.FontObject = Loaded;
	// The old typeface name needn't exist in the new font.
	New.TypefaceFontName = NAME_None;
	// Font still holds the old font and size here: Tandelle at 35 gives a scale of 35 / 70 = 0.5,
	// and an own size of 33 then becomes 16.5, cut to 16.
	if (!bTurnOffAutomaticLanguageFontScalling)
		New.Size = FMath::TruncToInt(GetFontScale() * static_cast<float>(Own->Size));
	SetFont(New);
}
