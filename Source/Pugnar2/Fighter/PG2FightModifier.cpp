#include "Fighter/PG2FightModifier.h"

float* FFightModifier::Find(EBoostEffect Effect)
{
	switch (Effect)
	{
#define FIND_FIELD(Name, Usual) \
	case EBoostEffect::EBE_##Name: \
		return &Name;
		FIGHT_MODIFIERS(FIND_FIELD)
#undef FIND_FIELD
	default:
		return nullptr;
	}
}
