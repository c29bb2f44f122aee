#include "Store/ProductName.h"

FString GetProductName(const FString& ProductId)
{
	FString Name = ProductId;
	ProductId.Split(TEXT("."), nullptr, &Name, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	return Name;
}
