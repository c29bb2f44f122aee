#include "Fight/PG2FightStatistic.h"

#include "Boxer/PG2BoxerFight.h"
#include "Core/Log.h"
#include "Object/PropertyKinds.h"
#include "Object/ScriptStruct.h"

DEFINE_LOG_CATEGORY_STATIC(LogFightStatistic, Log, All);

namespace
{
using FCount = uint16 FFightStatistic::*;

/** The punches in the order of their actions: left and right to the head, left and right to the body. */
constexpr FCount LandedPunches[] = {
	&FFightStatistic::LeftHeadJab,
	&FFightStatistic::RightHeadJab,
	&FFightStatistic::LeftBodyJab,
	&FFightStatistic::RightBodyJab,
	&FFightStatistic::LeftHeadHook,
	&FFightStatistic::RightHeadHook,
	&FFightStatistic::LeftBodyHook,
	&FFightStatistic::RightBodyHook,
	&FFightStatistic::LeftHeadUpper,
	&FFightStatistic::RightHeadUpper,
	&FFightStatistic::LeftBodyUpper,
	&FFightStatistic::RightBodyUpper,
};
constexpr FCount MissedPunches[] = {
	&FFightStatistic::LeftHeadJabMiss,
	&FFightStatistic::RightHeadJabMiss,
	&FFightStatistic::LeftBodyJabMiss,
	&FFightStatistic::RightBodyJabMiss,
	&FFightStatistic::LeftHeadHookMiss,
	&FFightStatistic::RightHeadHookMiss,
	&FFightStatistic::LeftBodyHookMiss,
	&FFightStatistic::RightBodyHookMiss,
	&FFightStatistic::LeftHeadUpperMiss,
	&FFightStatistic::RightHeadUpperMiss,
	&FFightStatistic::LeftBodyUpperMiss,
	&FFightStatistic::RightBodyUpperMiss,
};
constexpr FCount NearMisses[] = {
	&FFightStatistic::LeftHeadJabPhysicsMiss,
	&FFightStatistic::RightHeadJabPhysicsMiss,
	&FFightStatistic::LeftBodyJabPhysicsMiss,
	&FFightStatistic::RightBodyJabPhysicsMiss,
	&FFightStatistic::LeftHeadHookPhysicsMiss,
	&FFightStatistic::RightHeadHookPhysicsMiss,
	&FFightStatistic::LeftBodyHookPhysicsMiss,
	&FFightStatistic::RightBodyHookPhysicsMiss,
	&FFightStatistic::LeftHeadUpperPhysicsMiss,
	&FFightStatistic::RightHeadUpperPhysicsMiss,
	&FFightStatistic::LeftBodyUpperPhysicsMiss,
	&FFightStatistic::RightBodyUpperPhysicsMiss,
};
constexpr int32 FirstPunch = 93;

void CountPunch(FFightStatistic& Statistic, const FCount (&Counts)[12], EActionType Punch)
{
	const int32 Index = static_cast<int32>(Punch) - FirstPunch;
	if (FMath::IsWithin(Index, 0, 12))
		++(Statistic.*Counts[Index]);
}
}

void FFightStatistic::AddEvent(const APG2BoxerFight* OtherBoxer, EStatisticAction Event, float Value)
{
	switch (Event)
	{
	case EStatisticAction::ESA_PunchThrown:
		++ThrowedPunches;
		break;
	case EStatisticAction::ESA_PunchBlocked:
		--UnblockedPunchLanded; // RecordLandedPunch counts every punch, before this or after it.
		break;
	case EStatisticAction::ESA_Block:
		++Blocks;
		break;
	case EStatisticAction::ESA_PerfectDodge:
		++PerfectDodges;
		break;
	case EStatisticAction::ESA_Parry:
		++SuccesfulParry;
		break;
	case EStatisticAction::ESA_CounterAttack:
		++SuccesfulCounterattacks;
		break;
	case EStatisticAction::ESA_Haymaker:
		++SuccesfulHaymakers;
		break;
	case EStatisticAction::ESA_SuperFocus:
		++SucessfulSuperFocuses;
		break;
	case EStatisticAction::ESA_SpecialMovePart1:
		++SuccesfulSpecialMoves;
		++UsedSpecialMoves1;
		break;
	case EStatisticAction::ESA_SpecialMovePart2:
		++SuccesfulSpecialMoves;
		++UsedSpecialMoves2;
		break;
	case EStatisticAction::ESA_SpecialMovePart3:
		++SuccesfulSpecialMoves;
		++UsedSpecialMoves3;
		break;
	case EStatisticAction::ESA_HPLeftBonus:
		Hpleft = static_cast<uint16>(FMath::Clamp(Value, 0.0f, 100.0f));
		break;
	case EStatisticAction::ESA_PunchInClinch:
		++PunchInClinch;
		break;
	}
}

void FFightStatistic::AddExperience(uint32 Amount)
{
	PlayerExp += Amount;
	PG_LOG(LogFightStatistic, Log, TEXT("Got experience %u"), Amount);
}

void FFightStatistic::RecordLandedPunch(const APG2BoxerFight* OtherBoxer, EActionType Punch, float Damage)
{
	CountPunch(*this, LandedPunches, Punch);
	++PunchLanded;
	++UnblockedPunchLanded;
	const uint32 Points = static_cast<uint32>(FMath::Max(FMath::TruncToInt(Damage), 0));
	DealedDamage += Points;
	if (OtherBoxer && (OtherBoxer->IsStunned() || OtherBoxer->IsInEscapeState()))
		DamageOnDisorientedOpponent += Points;
}

void FFightStatistic::RecordMissedPunch(const APG2BoxerFight* OtherBoxer, EActionType Punch)
{
	CountPunch(*this, MissedPunches, Punch);
}

void FFightStatistic::RecordNearMiss(const APG2BoxerFight* OtherBoxer, EActionType Punch)
{
	CountPunch(*this, NearMisses, Punch);
}

void FFightStatistic::Merge(const FFightStatistic& Round)
{
	const uint8 BestCombo = FMath::Max(MaxComboPunches, Round.MaxComboPunches);
	const bool bBoostWasUsed = BoostUsed || Round.BoostUsed;
	for (const FProperty* Property : StaticStruct()->GetProperties())
	{
		void* Total = Property->ContainerPtrToValuePtr(this);
		const void* Value = Property->ContainerPtrToValuePtr(&Round);
		const FNumericProperty* Number = CastField<FNumericProperty>(Property);
		if (!Number)
			Property->CopyValue(Total, Value); // The last round tells how the fight ended.
		else if (Number->IsInteger())
			Number->SetIntPropertyValue(
				Total, Number->GetSignedIntPropertyValue(Total) + Number->GetSignedIntPropertyValue(Value));
		else
			Number->SetFloatingPointPropertyValue(
				Total, Number->GetFloatingPointPropertyValue(Total) + Number->GetFloatingPointPropertyValue(Value));
	}
	MaxComboPunches = BestCombo;
	BoostUsed = bBoostWasUsed;
}
