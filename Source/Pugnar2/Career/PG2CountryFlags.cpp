#include "Career/PG2CountryFlags.h"

#include "Core/Map.h"

FString GetCountryFlag(const FString& CountryCode)
{
	static const TMap<FString, const TCHAR*> Countries = {
		{TEXT("IN"), TEXT("India")},
		{TEXT("CL"), TEXT("Chile")},
		{TEXT("IT"), TEXT("Italy")},
		{TEXT("TR"), TEXT("Turkey")},
		{TEXT("PH"), TEXT("Philippines")},
		{TEXT("NZ"), TEXT("New_Zealand")},
		{TEXT("TH"), TEXT("Thailand")},
		{TEXT("KR"), TEXT("South_Korea")},
		{TEXT("JP"), TEXT("Japan")},
		{TEXT("AU"), TEXT("Australia")},
		{TEXT("GB"), TEXT("United_Kingdom")},
		{TEXT("MX"), TEXT("Mexico")},
		{TEXT("CA"), TEXT("Canada")},
		{TEXT("BR"), TEXT("Brazil")},
		{TEXT("AR"), TEXT("Argentina")},
		{TEXT("RU"), TEXT("Russia")},
		{TEXT("PL"), TEXT("Poland")},
		{TEXT("DE"), TEXT("Germany")},
		{TEXT("FR"), TEXT("France")},
	};
	const TCHAR* const* Country = Countries.Find(CountryCode);
	return FString(TEXT("IT_career_flag_")) + (Country ? *Country : TEXT("USA"));
}
