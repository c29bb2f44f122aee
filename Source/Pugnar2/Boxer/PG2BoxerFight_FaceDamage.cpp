#include "Boxer/PG2BoxerFight.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"

namespace
{
/** A part of the face breaks at this share of what it can take. */
constexpr float BreakingPoint = 0.6f;
constexpr float SwellingPeriod = 0.5f;
constexpr uint8 SwellingStep = 2;

struct FFacePart
{
	float UPG2FighterProfile::*Damage;
	/** Null for one that doesn't break; it has no morph either. */
	bool UPG2FighterProfile::*bBroken;
	EMorphType Morph;
	const float& Most;
	const float& ByPunch;
	const float& ByHaymaker;
};

enum EFacePart : int32
{
	Nose,
	RightEye,
	LeftEye,
	Mouth
};

const FFacePart FaceParts[] = {
	{&UPG2FighterProfile::NoseDamage, &UPG2FighterProfile::bNoseBroken, EMorphType::EMT_Morph_Nose_Damage,
		BPP_NOSE_MAX_VALUE, BPP_JAB_VALUE, BPP_JAB_HM_VALUE},
	{&UPG2FighterProfile::RightEyeDamage, &UPG2FighterProfile::bRightEyeBroken, EMorphType::EMT_Morph_Eye_Damage_R,
		BPP_REYE_MAX_VALUE, BPP_HOOK_VALUE, BPP_HOOK_HM_VALUE},
	{&UPG2FighterProfile::LeftEyeDamage, &UPG2FighterProfile::bLeftEyeBroken, EMorphType::EMT_Morph_Eye_Damage_L,
		BPP_LEYE_MAX_VALUE, BPP_HOOK_VALUE, BPP_HOOK_HM_VALUE},
	{&UPG2FighterProfile::MouthDamage, nullptr, EMorphType::EMT_Max, BPP_MOUTH_MAX_VALUE, BPP_UPPERCUT_VALUE,
		BPP_UPPERCUT_HM_VALUE},
};

/** A hook closes the eye on the side from which it comes. */
EFacePart GetHurtPart(EActionType Attack)
{
	if (IsAttackJab(Attack))
		return Nose;
	if (IsAttackUppercut(Attack))
		return Mouth;
	return IsAttackLeft(Attack) ? RightEye : LeftEye;
}
}

bool APG2BoxerFight::IsFacePartBroken(EActionType Attack) const
{
	if (!FighterProfile || !IsAttackAction(Attack))
		return false;
	const FFacePart& Part = FaceParts[GetHurtPart(Attack)];
	return FighterProfile->*Part.Damage >= Part.Most;
}

void APG2BoxerFight::AddFaceDamage(bool bHaymaker, EActionType AttackerAction, bool bFocus)
{
	if (!FighterProfile || !Opponent || !IsAttackAction(AttackerAction) || IsAttackBody(AttackerAction))
		return;
	const EFacePart Index = GetHurtPart(AttackerAction);
	const FFacePart& Part = FaceParts[Index];
	const FFightModifier& Modifiers = Opponent->GetModifiers();
	float& Damage = FighterProfile->*Part.Damage;

	Damage += bHaymaker ? Part.ByHaymaker + Modifiers.FaceDamageByHaymaker : Part.ByPunch + Modifiers.FaceDamageByHit;
	if (bFocus)
		Damage += BPP_SFOCUS_VALUE;
	Damage = FMath::Min(Damage, Part.Most);

	if (Part.bBroken && !(FighterProfile->*Part.bBroken) && Damage / Part.Most >= BreakingPoint)
	{
		FighterProfile->*Part.bBroken = true;
		FighterProfile->SetMorph(static_cast<uint8>(Part.Morph), 1);
		GetWorldTimerManager().SetTimer(SwellingTimers[Index],
			FTimerDelegate::CreateUObject(this, &APG2BoxerFight::Swell, static_cast<int32>(Index)), SwellingPeriod,
			true);
	}
	if (CustomizationComponent)
		CustomizationComponent->SetBloodMaterials();
}

void APG2BoxerFight::Swell(int32 Part)
{
	if (!FighterProfile)
		return;
	const EMorphType Morph = FaceParts[Part].Morph;
	const uint8 Swelling = FighterProfile->Appearance.Morphs[static_cast<int32>(Morph)];
	if (Swelling >= MAX_uint8 - SwellingStep)
		return;
	FighterProfile->SetMorph(static_cast<uint8>(Morph), Swelling + SwellingStep);
	if (CustomizationComponent)
		CustomizationComponent->SetBloodMaterials();
}
