#include "Core/Text.h"

#include "Core/Culture/CultureFormat.h"
#include "Core/Culture/Internationalization.h"

struct FText::FData
{
	TFunction<FString()> Write;
	bool bFromStringTable = false;
	FString Shown;
	uint32 Revision = 0;
};

namespace
{
FString Translate(const FString& Namespace, const FString& Key, const FString& Source)
{
	const FString* Translation = FInternationalization::Get().FindText(Namespace, Key);
	return Translation ? *Translation : Source;
}

/** Copies the pattern and asks for what stands between the braces; a null answer leaves them as they are. */
FString FillPattern(const FString& Pattern, TFunctionRef<const FFormatArgumentValue*(const FString&)> Find)
{
	FString Result;
	for (int32 Place = 0; Place < Pattern.Len(); ++Place)
	{
		const int32 End = Pattern[Place] == '{'
			? Pattern.Find(TEXT("}"), ESearchCase::CaseSensitive, ESearchDir::FromStart, Place)
			: INDEX_NONE;
		const FFormatArgumentValue* Value = End == INDEX_NONE ? nullptr : Find(Pattern.Mid(Place + 1, End - Place - 1));
		if (!Value)
		{
			Result += Pattern[Place];
			continue;
		}
		Result += Value->Text.ToString();
		Place = End;
	}
	return Result;
}
}

const FText& FText::GetEmpty()
{
	static const FText Empty;
	return Empty;
}

FText FText::Make(TFunction<FString()> Write)
{
	FText Result;
	Result.Data = MakeShared<FData>(MoveTemp(Write));
	return Result;
}

FText FText::FromString(const FString& Text)
{
	FText Result;
	Result.Data = MakeShared<FData>(nullptr, false, Text);
	return Result;
}

FText FText::FromKey(const FString& Namespace, const FString& Key, const FString& Source)
{
	return Make([=] { return Translate(Namespace, Key, Source); });
}

FText FText::FromStringTable(const FString& Namespace, const FString& Key)
{
	FText Result = FromKey(Namespace, Key, Key);
	Result.Data->bFromStringTable = true;
	return Result;
}

FText FText::FromNumber(int64 Number, const FNumberFormattingOptions& Options)
{
	return Make([=] { return FCultureFormat::Number(Number, Options); });
}

FText FText::FromNumber(double Number, const FNumberFormattingOptions& Options)
{
	return Make([=] { return FCultureFormat::Number(Number, Options); });
}

FText FText::AsPercent(double Fraction, const FNumberFormattingOptions& Options)
{
	return Make([=] { return FCultureFormat::Percent(Fraction, Options); });
}

FText FText::AsCurrency(double Amount, const FString& CurrencyCode)
{
	return Make([=] { return FCultureFormat::Currency(Amount, CurrencyCode); });
}

FText FText::AsDate(FDateTime Date, EDateTimeStyle Style)
{
	return Make([=] { return FCultureFormat::Date(Date, Style); });
}

FText FText::AsTime(FDateTime Date, EDateTimeStyle Style)
{
	return Make([=] { return FCultureFormat::Time(Date, Style); });
}

FText FText::Format(const FText& Pattern, const FFormatOrderedArguments& Arguments)
{
	return Make(
		[=]
		{
			return FillPattern(Pattern.ToString(),
				[&Arguments](const FString& Name)
				{
					const int32 Index = Name.IsNumeric() ? FCString::Atoi(*Name) : INDEX_NONE;
					return Arguments.IsValidIndex(Index) ? &Arguments[Index] : nullptr;
				});
		});
}

FText FText::Format(const FText& Pattern, const FFormatNamedArguments& Arguments)
{
	return Make(
		[=] {
			return FillPattern(Pattern.ToString(), [&Arguments](const FString& Name) { return Arguments.Find(Name); });
		});
}

const FString& FText::ToString() const
{
	static const FString Empty;
	if (!Data)
		return Empty;
	const uint32 Revision = FInternationalization::Get().GetRevision();
	if (Data->Write && Data->Revision != Revision)
	{
		Data->Shown = Data->Write();
		Data->Revision = Revision;
	}
	return Data->Shown;
}

bool FText::IsFromStringTable() const
{
	return Data && Data->bFromStringTable;
}

FText FText::ToUpper() const
{
	return Make([This = *this] { return FCultureFormat::ToUpper(This.ToString()); });
}

FText FText::ToLower() const
{
	return Make([This = *this] { return FCultureFormat::ToLower(This.ToString()); });
}
