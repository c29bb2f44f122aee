#pragma once

#include "Customization/PG2CustomizationFilter.h"
#include "PG2CustomizationFilteringManager.generated.h"

/** An item must pass one of the filters by rarity, and one of those by statistic. */
UCLASS()
class UPG2CustomizationFilteringManager : public UObject
{
	GENERATED_BODY()

public:
	/** Normal, rare, unique, premium, then strength, stamina, speed, health. */
	static constexpr int32 FilterCount = 8;
	/** What the screen begins with. */
	static constexpr bool UsualStates[FilterCount] = {false, true, true, true, true, true, true, true};

	/** Off, every item passes. */
	bool bFilteringActive = false;

	void Initialize(UPG2FighterProfile* Fighter);
	bool Passes(const FCustomizable& Item) const;
	void SetEnabled(int32 Filter, bool bEnabled) { Filters[Filter]->bEnabled = bEnabled; }
	bool IsEnabled(int32 Filter) const { return Filters[Filter]->bEnabled; }

private:
	UPROPERTY()
	TArray<UPG2CustomizationFilter*> Filters;
};
