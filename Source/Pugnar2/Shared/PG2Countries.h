/*
 * A fixed list pairs each country's code with the picture of its flag. It is plain constant data,
 * so whoever needs one country walks the array and compares the texts of the codes. The order of
 * the rows is the order of the choice, so moving a row changes what players see.
 */
#pragma once

#include "Core/String.h"

/* The flag's name can't be worked out from the code: the pictures carry a running number and
   uneven spellings, such as "IT_5_French" for FR or "IT_13_brasil" for BR. A new country therefore
   needs both fields written out. The number is one more than the row's index, so US at index 0 has
   1 and RO at index 47 has 48. */
struct FPG2Country
{
	/** ISO 3166. */
	const TCHAR* Code;
	/** The flag's picture in the menu atlas. */
	const TCHAR* FlagItem;
};

/** The countries a player may choose, in the order in which they are offered. */
inline constexpr FPG2Country PG2Countries[] = {
	{TEXT("US"), TEXT("IT_1_United_States")},
	{TEXT("GB"), TEXT("IT_2_United_Kingdom")},
	{TEXT("CN"), TEXT("IT_3_china")},
	{TEXT("RU"), TEXT("IT_4_Russia")},
	{TEXT("FR"), TEXT("IT_5_French")},
	{TEXT("JP"), TEXT("IT_6_Japan")},
	{TEXT("AU"), TEXT("IT_7_australia")},
	{TEXT("TR"), TEXT("IT_8_turkey")},
	{TEXT("IT"), TEXT("IT_9_Italy")},
	{TEXT("DE"), TEXT("IT_10_Germany")},
	{TEXT("CA"), TEXT("IT_11_canada")},
	{TEXT("KR"), TEXT("IT_12_south_korea")},
	{TEXT("BR"), TEXT("IT_13_brasil")},
	{TEXT("MX"), TEXT("IT_14_mexico")},
	{TEXT("CH"), TEXT("IT_15_Switzerland")},
	{TEXT("TH"), TEXT("IT_16_Thailand")},
	{TEXT("ID"), TEXT("IT_17_Indonesia")},
	{TEXT("ES"), TEXT("IT_18_Spain")},
	{TEXT("MY"), TEXT("IT_19_malaysia")},
	{TEXT("DK"), TEXT("IT_20_Denmark")},
	{TEXT("NZ"), TEXT("IT_21_NewZealand")},
	{TEXT("NO"), TEXT("IT_22_Norway")},
	{TEXT("SE"), TEXT("IT_23_Sweden")},
	{TEXT("BE"), TEXT("IT_24_Belgium")},
	{TEXT("SG"), TEXT("IT_25_Singapore")},
	{TEXT("ZA"), TEXT("IT_26_south_africa")},
	{TEXT("AZ"), TEXT("IT_27_Azerbaijan")},
	{TEXT("IN"), TEXT("IT_28_india")},
	{TEXT("PH"), TEXT("IT_29_philippines")},
	{TEXT("KZ"), TEXT("IT_30_Kazakhstan")},
	{TEXT("CL"), TEXT("IT_31_Chile")},
	{TEXT("AT"), TEXT("IT_32_austria")},
	{TEXT("NL"), TEXT("IT_33_Netherlands")},
	{TEXT("IL"), TEXT("IT_34_Israel")},
	{TEXT("AE"), TEXT("IT_35_United_Arab_Emirates")},
	{TEXT("IE"), TEXT("IT_36_Ireland")},
	{TEXT("TW"), TEXT("IT_37_Taiwan")},
	{TEXT("HK"), TEXT("IT_38_HongKong")},
	{TEXT("AR"), TEXT("IT_39_Argentina")},
	{TEXT("PT"), TEXT("IT_40_PORTUGAL")},
	{TEXT("PL"), TEXT("IT_41_Poland")},
	{TEXT("UA"), TEXT("IT_42_Ukraine")},
	{TEXT("KW"), TEXT("IT_43_Kuwait")},
	{TEXT("SA"), TEXT("IT_44_SaudiArabia")},
	{TEXT("NG"), TEXT("IT_45_Nigeria")},
	{TEXT("GR"), TEXT("IT_46_Greece")},
	{TEXT("CO"), TEXT("IT_47_Colombia")},
	{TEXT("RO"), TEXT("IT_48_Romania")},
};
