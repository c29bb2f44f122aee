#include "Boxer/PG2BoxerTypes.h"

bool IsAttackBlockParryMatch(EActionType Attack, EActionType Parry)
{
	const bool bLeft = IsAttackLeft(Attack);
	if (!IsAttackHead(Attack))
		return Parry == (bLeft ? EActionType::AT_BlockParryBodyLeft : EActionType::AT_BlockParryBodyRight);
	if (bLeft)
		return Parry == EActionType::AT_BlockParryJabLeft || Parry == EActionType::AT_BlockParryHeadLeft;
	return Parry == EActionType::AT_BlockParryJabRight || Parry == EActionType::AT_BlockParryHeadRight;
}
