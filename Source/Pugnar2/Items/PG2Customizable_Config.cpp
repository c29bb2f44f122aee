#include "Items/PG2Customizable.h"

#include "Items/PG2ItemRow.h"
#include "Shared/CurrencyLook.h"

namespace
{

TArray<ECurrencyType> ReadCurrencies(const FString& Text)
{
	static constexpr struct
	{
		const TCHAR* Name;
		ECurrencyType Currency;
	} Known[] = {{TEXT("Coins"), ECurrencyType::ECT_Coins}, {TEXT("Gems"), ECurrencyType::ECT_Gems},
		{TEXT("Diamonds"), ECurrencyType::ECT_Gems}, {TEXT("Hard"), ECurrencyType::ECT_Hard},
		{TEXT("BoxerContracts"), ECurrencyType::ECT_BoxerContract}};
	TArray<ECurrencyType> Currencies;
	for (const FString& Piece : SplitItemList(Text))
	{
		for (const auto& [Name, Currency] : Known)
		{
			if (Piece.Equals(Name))
				Currencies.Add(Currency);
		}
	}
	return Currencies;
}

EPromotionType ReadPromotion(const FString& Text)
{
	if (Text.Equals(TEXT("Low")))
		return EPromotionType::EPT_Low;
	if (Text.Equals(TEXT("High")))
		return EPromotionType::EPT_High;
	return EPromotionType::EPT_None;
}

/** Anything that isn't three numbers leaves the colour as it is. */
void ReadColour(const FString& Text, FColor& OutColour)
{
	const TArray<uint8> Channels = ReadItemNumbers<uint8>(Text);
	if (Channels.Num() >= 3)
		OutColour = FColor(Channels[0], Channels[1], Channels[2]);
}

EFighterStat ReadStat(const FString& Text)
{
	static const TCHAR* const Names[] = {TEXT("Str"), TEXT("Stm"), TEXT("Spd"), TEXT("Hp")};
	static_assert(std::size(Names) == TrainedStatCount);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		if (Text.Equals(Names[Stat]))
			return static_cast<EFighterStat>(Stat);
	}
	return EFighterStat::EFS_Max;
}

}

FCustomizable::FCustomizable(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	ReadPrices(Row);
	ReadBonuses(Row);
	Promotion = ReadPromotion(Row.Get(TEXT("Promotion")));

	SubAssets = SplitItemList(Row.Get(TEXT("SubAssets")));
	SetUID = SplitItemList(Row.Get(TEXT("SetUID")));
	// Names of morphs may hold blanks.
	Row.Get(TEXT("CustomBodyMorphs")).ParseIntoArray(CustomBodyMorphs, TEXT(","));
	const FString Generation = Row.Get(TEXT("V2"));
	V2 = Generation == TEXT("true") || Generation == TEXT("y") || Asset.Contains(TEXT("V2/"));

	const TArray<FString> BackgroundPieces = SplitItemList(Row.Get(TEXT("Background")));
	for (int32 Index = 0; Index < BackgroundPieces.Num(); ++Index)
	{
		if (Index == 0)
			Background = BackgroundPieces[0];
		else
			BackgroundParams.Add(static_cast<int16>(FCString::Atoi(*BackgroundPieces[Index])));
	}
	const TArray<FString> ParticleNames = SplitItemList(Row.Get(TEXT("Particles")));
	if (ParticleNames.Num() > 0)
		Particles = ParticleNames[0];
	if (ParticleNames.Num() > 1)
		ParticlesSecond = ParticleNames[1];

	ReadColour(Row.Get(TEXT("PrimaryColor")), PrimaryColor);
	ReadColour(Row.Get(TEXT("SecondaryColor")), SecondaryColor);
	const TArray<float> Offset = ReadItemNumbers<float>(Row.Get(TEXT("IconLocationOffset")));
	if (Offset.Num() >= 3)
		IconLocationOffset = FVector(Offset[0], Offset[1], Offset[2]);
}

void FCustomizable::ReadPrices(const FPG2ConfigRow& Row)
{
	const TArray<FString> Prices = SplitItemList(Row.Get(TEXT("PriCur")));
	if (Prices.IsEmpty())
	{
		Price = ReadItemNumbers<int16>(Row.Get(TEXT("Price")));
		Currency = ReadCurrencies(Row.Get(TEXT("Currency")));
		return;
	}
	for (const FString& Piece : Prices)
	{
		Price.Add(static_cast<int16>(FCString::Atoi(*Piece)));
		Currency.Add(FCurrencyLook::FindInPrice(Piece));
	}
}

void FCustomizable::ReadBonuses(const FPG2ConfigRow& Row)
{
	struct FBonusKey
	{
		TArray<int16> FCustomizable::*Bonuses;
		const TCHAR* Key;
	};
	// In the order of EFighterStat, like the numbers in "Bonus" and "UpgBon".
	static constexpr FBonusKey Keys[] = {{&FCustomizable::StrBonus, TEXT("StrBonus")},
		{&FCustomizable::StmBonus, TEXT("StmBonus")}, {&FCustomizable::SpdBonus, TEXT("SpdBonus")},
		{&FCustomizable::HpBonus, TEXT("HpBonus")}};
	static_assert(std::size(Keys) == TrainedStatCount);

	const TArray<int16> Bought = ReadItemNumbers<int16>(Row.Get(TEXT("Bonus")));
	const TArray<FString> Upgrades = SplitItemList(Row.Get(TEXT("UpgBon")), TEXT(";"));
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		TArray<int16>& Bonuses = this->*Keys[Stat].Bonuses;
		if (Row.Values.Contains(Keys[Stat].Key))
		{
			Bonuses = ReadItemNumbers<int16>(Row.Get(Keys[Stat].Key));
			continue;
		}
		if (!Bought.IsValidIndex(Stat))
			continue;
		Bonuses.Add(Bought[Stat]);
		for (const FString& Upgrade : Upgrades)
		{
			const TArray<int16> More = ReadItemNumbers<int16>(Upgrade);
			if (More.IsValidIndex(Stat))
				Bonuses.Add(static_cast<int16>(Bonuses.Last() + More[Stat]));
		}
	}
}

FCustomizableSet::FCustomizableSet(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	BonusType = ReadStat(Row.Get(TEXT("BonusType")));
}
