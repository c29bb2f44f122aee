#include "Items/PG2Perk.h"

#include "Items/PG2ItemRow.h"
#include "Object/TypeRegistry.h"

namespace
{

/** The first type whose name has the identifier in it. */
EPerksType FindPerkType(const FString& PerkUID)
{
	const UEnum* Types = StaticEnum<EPerksType>();
	for (int32 Type = 0; !PerkUID.IsEmpty() && Type < static_cast<int32>(EPerksType::EPT_Max); ++Type)
	{
		if (Types->GetNameStringByValue(Type).Contains(PerkUID))
			return static_cast<EPerksType>(Type);
	}
	return EPerksType::EPT_None;
}

}

FPerk::FPerk(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	PerkType = FindPerkType(PerkUID);
	ReadTrainingPrices(Row, *this);
}
