/*
 * Fills settings records from configuration rows, with ReadRecord first and then the fields that
 * need special treatment.
 */
#include "Shared/PG2ConfigRecords.h"

#include "Shared/PG2Utils.h"

FFriendsControllerData::FFriendsControllerData(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	// The row's names lack the "Str" of the fields, so these two are read by hand.
	Row.Read(TEXT("RewardTypes"), RewardTypesStr);
	Row.Read(TEXT("RewardValues"), RewardValuesStr);
}

FCustomizationApperance::FCustomizationApperance(const FPG2ConfigRow& Row)
	: ClothesItemUID(), SpecialItemsItemUID(), HairnessItemUID(), TattoosItemUID()
{
	Row.ReadRecord(*this);
	SellItemsWithSkins = Row.Get(TEXT("SellItemsWithSkins")).Equals(TEXT("true"));
}

FOptionsControllerData::FOptionsControllerData(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);

	const FString Popup = Row.Get(TEXT("NoTavroPopupActive"));
	const bool bNever = Popup == TEXT("0") || Popup == TEXT("false");
	// "0" and "false" give 0, "2" gives 2, and anything else, even a missing value, gives 1.
	NoTavroPopupActive = bNever ? 0 : Popup == TEXT("2") ? 2 : 1;
}

FStoreOfferInfo::FStoreOfferInfo(const FString& Key, const FString& Value) : Name(Key)
{
	const TArray<FString> Parts = PG2Utils::SplitString(Value, TEXT(","), true, true);
	if (Parts.Num() > 0)
		OfferName = Parts[0];
	if (Parts.Num() > 1)
		ContentsByStore = Parts[1].Contains(TEXT("true"));
	// "Offer, false, Coins 500, XP 20" leaves two rewards here.
	for (int32 Index = 2; Index < Parts.Num(); ++Index)
		Contents.Add(Parts[Index]);
}
