#include "Items/PG2SpecialMove.h"

#include "Items/PG2ItemRow.h"

FSpecialMove::FSpecialMove(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	ReadTrainingPrices(Row, *this);
	CooldownCost = ReadItemNumbers<int32>(Row.Get(TEXT("CooldownCost")));
	CooldownTimes = ReadItemNumbers<int32>(Row.Get(TEXT("CooldownTimes")));
	Damage = ReadItemNumbers<int16>(Row.Get(TEXT("Damage")));
	DamagePercent = ReadItemNumbers<int16>(Row.Get(TEXT("DamagePercent")));
	NumberOfStrikes = ReadItemNumbers<int16>(Row.Get(TEXT("NumberOfStrikes")));
	BoostForOpponent = Row.Get(TEXT("BoostForOpponent")) != TEXT("false");
}

float FSpecialMove::GetDamageGain(int32 Level) const
{
	if (Level < 1 || Level >= NumberOfStrikes.Num())
		return 0.0f;

	float Before = 0.0f;
	float Added = 0.0f;
	int32 Strike = 0;
	for (int32 Group = 0; Group < NumberOfStrikes.Num() && NumberOfStrikes[Group] > 0; ++Group)
	{
		for (int32 Count = NumberOfStrikes[Group]; Count > 0; --Count, ++Strike)
		{
			if (!Damage.IsValidIndex(Strike))
				return 0.0f;
			if (Group < Level)
				Before += Damage[Strike];
			else if (Group == Level)
				Added += Damage[Strike];
		}
	}
	return Before == 0.0f ? 0.0f : Added / Before;
}
