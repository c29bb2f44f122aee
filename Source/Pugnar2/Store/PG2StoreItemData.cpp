#include "Store/PG2StoreItemData.h"

#include "Shared/CurrencyLook.h"

namespace
{
constexpr int32 ChapterCount = 10;

EStorePromoType ReadPromoType(const FString& Text)
{
	if (Text.Equals(TEXT("1")))
		return StorePromoType_Regular;
	if (Text.Equals(TEXT("2")))
		return StorePromoType_Big;
	return StorePromoType_None;
}
}

FStoreItemData::FStoreItemData(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	// Only the running game knows these.
	IsBought = false;
	PriceReductionTimeLeft = 0.0f;

	// Older rows have the first of each pair.
	for (const TCHAR* Key : {TEXT("ResourceUID"), TEXT("UID")})
		Row.Read(Key, StoreItemId);
	for (const TCHAR* Key : {TEXT("RegularId"), TEXT("MicroId")})
		Row.Read(Key, RegularId);
	if (Row.Values.Contains(TEXT("MostPopular")))
		IsMostPopular = Row.Get(TEXT("MostPopular")) == TEXT("true");

	PromoType = ReadPromoType(Row.Get(TEXT("PromoType")));
	PriceReductionType = ReadPromoType(Row.Get(TEXT("PriceReductionType")));
	for (int32 Chapter = 1; Chapter <= ChapterCount; ++Chapter)
		Row.Get(*FString::Printf(TEXT("ItemsIDsChapter%d"), Chapter))
			.ParseIntoArray(ItemsIds.AddDefaulted_GetRef().ItemUIDs, TEXT(","));

	TArray<FString> Percentages;
	Row.Get(TEXT("PromoPercentage")).Replace(TEXT(","), TEXT(" ")).ParseIntoArrayWS(Percentages);
	if (Percentages.Num() < 2)
		return;
	PromoAmountPercentage.Empty();
	for (const FString& Percentage : Percentages)
		PromoAmountPercentage.Add(FCString::Atoi(*Percentage));
}

TArray<FStoreItemData> FStoreItemData::Arrange(const TArray<FStoreItemData>& Packs, const FString& Order)
{
	TArray<int32> Places;
	for (const TCHAR Digit : Order)
	{
		if (FChar::IsDigit(Digit) && Packs.IsValidIndex(Digit - '0'))
			Places.AddUnique(Digit - '0');
	}
	for (int32 Index = 0; Index < Packs.Num(); ++Index)
		Places.AddUnique(Index);
	TArray<FStoreItemData> Arranged;
	for (const int32 Place : Places)
		Arranged.Add(Packs[Place]);
	return Arranged;
}

const FString& FStoreItemData::GetProductId() const
{
	if (PriceReductionType == StorePromoType_Regular)
		return PromoId;
	if (PriceReductionType == StorePromoType_Big)
		return PromoLargeId;
	return RegularId;
}

int32 FStoreItemData::GetFullAmount() const
{
	const int32 Promotion = PromoType - 1;
	// Promotions are for those who pay.
	return !IsAds && PromoAmountPercentage.IsValidIndex(Promotion)
		? Amount + Amount * PromoAmountPercentage[Promotion] / 100
		: Amount;
}

FString FStoreItemData::GetGamePriceText() const
{
	return FString::FormatAsNumber(GetGamePrice()) + TEXT(" ") + FCurrencyLook::Find(GetGameCurrency()).SmallTag;
}

TArray<FString> FStoreItemData::GetAllProductIds() const
{
	TArray<FString> Ids;
	for (const FString& Id : {RegularId, PromoId, PromoLargeId})
	{
		if (!Id.Equals(TEXT("nil")))
			Ids.Add(Id);
	}
	return Ids;
}
