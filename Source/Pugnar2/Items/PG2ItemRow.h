#pragma once

#include "Profile/PG2CurrencyTypes.h"
#include "RemoteConfig/PG2ConfigRow.h"

// How the rows of the catalogue write their lists.

/** Commas part the pieces, and so do blanks. */
inline TArray<FString> SplitItemList(const FString& Text, const TCHAR* Separator = TEXT(","))
{
	TArray<FString> Pieces;
	Text.Replace(Separator, TEXT(" ")).ParseIntoArrayWS(Pieces);
	return Pieces;
}

/** What isn't a number counts as 0. */
template <typename NumberType>
TArray<NumberType> ReadItemNumbers(const FString& Text)
{
	TArray<NumberType> Numbers;
	for (const FString& Piece : SplitItemList(Text))
		Numbers.Add(static_cast<NumberType>(FCString::Atoi(*Piece)));
	return Numbers;
}

/** What one costs that is bought, and then trained with coins or gems. */
template <typename RecordType>
void ReadTrainingPrices(const FPG2ConfigRow& Row, RecordType& OutRecord)
{
	OutRecord.Unlocked = Row.Get(TEXT("Unlocked")).ToBool();
	if (Row.Values.Contains(TEXT("PrizeCurrency")))
	{
		const bool bCoins = Row.Get(TEXT("PrizeCurrency")) == TEXT("coins");
		OutRecord.PrizeCurrency = bCoins ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems;
	}
	OutRecord.UpgradeCosts = ReadItemNumbers<int32>(Row.Get(TEXT("UpgradeCosts")));
	TArray<FString> Currencies;
	Row.Get(TEXT("UpgradeCurrency")).ParseIntoArray(Currencies, TEXT(","));
	for (const FString& Currency : Currencies)
		OutRecord.UpgradeCurrency.Add(
			RecordType::IsCoins(Currency) ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems);
}
