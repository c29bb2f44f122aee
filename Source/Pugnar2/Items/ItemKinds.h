#pragma once

#include "Fighter/PG2FighterTypes.h"

/** With beards and moustaches. */
constexpr bool IsHair(ECustomizableAppearanceType Place)
{
	return Place <= ECustomizableAppearanceType::ECAT_Moustache;
}

constexpr bool IsTattoo(ECustomizableAppearanceType Place)
{
	return Place >= ECustomizableAppearanceType::ECAT_ChestTattoo
		&& Place <= ECustomizableAppearanceType::ECAT_LeftTattoo;
}

/** Gloves, pants and boots. */
constexpr bool IsClothing(ECustomizableAppearanceType Place)
{
	return Place >= ECustomizableAppearanceType::ECAT_Gloves && Place <= ECustomizableAppearanceType::ECAT_Boots;
}
