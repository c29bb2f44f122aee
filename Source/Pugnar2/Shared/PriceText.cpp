#include "Shared/PriceText.h"

#include "Shared/CurrencyLook.h"

FPriceText::FPriceText(const FString& Text)
{
	const FString Trimmed = Text.TrimStartAndEnd();
	int32 Digits = 0;
	while (Digits < Trimmed.Len() && FChar::IsDigit(Trimmed[Digits]))
		++Digits;
	Amount = FCString::Atoi(*Trimmed.Left(Digits));
	Word = Trimmed.Mid(Digits).TrimStartAndEnd();
	Word.RemoveFromStart(TEXT("-"));
}

ECurrencyType FPriceText::GetCurrency() const
{
	return FCurrencyLook::FindInPrice(Word, ECurrencyType::ECT_None);
}

FPriceText FPriceText::Read(const FString& Text, const FString& Standard)
{
	FPriceText Price(Text);
	const FPriceText Usual(Standard);
	if (Price.Word.IsEmpty())
		Price.Word = Usual.Word;
	return Price.Amount >= 1 && Price.GetCurrency() != ECurrencyType::ECT_None ? Price : Usual;
}
