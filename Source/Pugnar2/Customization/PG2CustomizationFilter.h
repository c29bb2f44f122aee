#pragma once

#include "Customization/ItemOffer.h"
#include "PG2CustomizationFilter.generated.h"

/** Decides whether an item is listed. */
UCLASS()
class UPG2CustomizationFilter : public UObject
{
	GENERATED_BODY()

public:
	bool bEnabled = true;

	virtual bool Passes(const FCustomizable& Item) const { return bEnabled; }
};

UCLASS()
class UPG2CustomizationFilterByCategory : public UPG2CustomizationFilter
{
	GENERATED_BODY()

public:
	EItemRarity Rarity = EItemRarity::Normal;

	virtual bool Passes(const FCustomizable& Item) const override
	{
		return bEnabled && ItemOffer::GetRarity(Item) == Rarity;
	}
};

UCLASS()
class UPG2CustomizationFilterByStats : public UPG2CustomizationFilter
{
	GENERATED_BODY()

public:
	EFighterStat Stat = EFighterStat::EFS_Strength;
	/** What he owns may be better than what the shop has. */
	UPROPERTY()
	UPG2FighterProfile* Fighter;

	virtual bool Passes(const FCustomizable& Item) const override;
};
