#include "Shared/PriceText.h"

#include "Shared/CurrencyLook.h"

FPriceText::FPriceText(const FString& Text)
{
	TArray<FString> Words;
	if (Text.ParseIntoArrayWS(Words) < 2)
		return;
	Amount = FCString::Atoi(*Words[0]);
	Word = Words[1];
}

ECurrencyType FPriceText::GetCurrency() const
{
	return FCurrencyLook::FindInPrice(Word, ECurrencyType::ECT_None);
}
