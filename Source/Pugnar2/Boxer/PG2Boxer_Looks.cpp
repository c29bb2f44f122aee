#include "Boxer/PG2Boxer.h"

#include "Animation/AnimSequence.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Boxer/PG2BoxerAnimInstance.h"
#include "Core/OnScreenMessages.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/PG2LegacyItems.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "World/EngineUtils.h"
#include "Animation/SkeletalMeshComponent.h"

namespace
{

struct FMorphTarget
{
	const TCHAR* Name;
	float Weight;
};

auto GetMorphTargets(const FFighterMorphs& Morphs)
{
	/** Of the morphs that go both ways: the value that changes nothing. */
	constexpr float Middle = 0.5f;
	return std::to_array<FMorphTarget>({
		{TEXT("Nose_Wide"), Morphs.Morph_Nose_Wide},
		{TEXT("Nose_Narrow"), Morphs.Morph_Nose_Narrow},
		{TEXT("CHEEKBONES_Wide"), Morphs.Morph_CHEEKBONES_Wide},
		{TEXT("CHEEKBONES_Narrow"), Morphs.Morph_CHEEKBONES_Narrow},
		{TEXT("EYES_Sad"), Morphs.Morph_EYES_Sad},
		{TEXT("EYES_Angry"), Morphs.Morph_EYES_Angry},
		{TEXT("LIPS_Narrow"), Morphs.Morph_LIPS_Narrow},
		{TEXT("LIPS_Wide"), Morphs.Morph_LIPS_Wide},
		{TEXT("EARS_Width"), Morphs.Morph_EARS_Width},
		{TEXT("EARS_Size"), Morphs.Morph_EARS_Size},
		{TEXT("Face LATINO"), Morphs.Morph_Face_LATINO},
		{TEXT("Face AFRICAN"), Morphs.Morph_Face_AFRICAN},
		{TEXT("Face ASIAN"), Morphs.Morph_Face_ASIAN},
		{TEXT("Morph CHEST"), Morphs.Morph_CHEST},
		{TEXT("Morph ARMS"), Morphs.Morph_ARMS},
		{TEXT("Morph LEGS"), Morphs.Morph_LEGS},
		{TEXT("Morph TORSO"), Morphs.Morph_TORSO},
		{TEXT("BELLY"), Morphs.Morph_BELLY},
		{TEXT("Chest_Size"), Morphs.Morph_CHEST - Middle},
		{TEXT("Arms_Size"), Morphs.Morph_ARMS - Middle},
		{TEXT("Legs_Size"), Morphs.Morph_LEGS - Middle},
		{TEXT("Waist_Size"), Morphs.Morph_TORSO - Middle},
		{TEXT("Belly_Size"), Morphs.Morph_BELLY - Middle},
		{TEXT("Belly_Flat"), FMath::Max(Middle - Morphs.Morph_BELLY, 0.0f)},
		{TEXT("SPEED"), Morphs.Morph_SPEED},
		{TEXT("HEALTH Sculpt"), Morphs.Morph_HEALTH_Sculpt},
		{TEXT("HEALTH Mass"), Morphs.Morph_HEALTH_Mass},
		{TEXT("STRENGHT"), Morphs.Morph_STRENGTH},
		{TEXT("Eye_Damage_R"), Morphs.Morph_Eye_Damage_R},
		{TEXT("Eye_Damage_L"), Morphs.Morph_Eye_Damage_L},
		{TEXT("Nose_Damage"), Morphs.Morph_Nose_Damage},
		// The skull, which has no bones of its own for this.
		{TEXT("Head_Width"), Morphs.Bone_HeadScZ_Scale},
		{TEXT("Head_Narrow"), FMath::Max(-Morphs.Bone_HeadScZ_Scale, 0.0f)},
		{TEXT("Head_Height"), Morphs.Bone_HeadScX_Scale},
		{TEXT("Head_Depth"), Morphs.Bone_HeadScY_Scale},
		{TEXT("Brow_Position"), Morphs.Bone_BrowTr_Scale - Middle},
		{TEXT("Brow_Size"), Morphs.Bone_BrowSc_Scale - Middle},
		{TEXT("Brow_Rotation"), Morphs.Bone_BrowRot_Scale - Middle},
		{TEXT("Nose_Width"), Morphs.Bone_NoseDSc_Scale},
		{TEXT("Nose_Tip"), Morphs.Bone_NoseBaseTr_Scale},
		{TEXT("Nose_Bridge"), Morphs.Bone_NoseBaseRot_Scale},
		{TEXT("Nose_Position"), Morphs.Bone_NoseDTr_Scale - Middle},
		{TEXT("Mouth_Width"), Morphs.Bone_MouthWidh_Scale},
		{TEXT("Mouth_Position"), Morphs.Bone_MouthTrX_Scale},
		// Two bones turn against each other for the width of the jaw.
		{TEXT("Jaw_Width"), (Morphs.Bone_ChikRotZ_Scale - Morphs.Bone_ChikRotX_Scale) / 2.0f},
		{TEXT("Jaw_Protrusion"), Morphs.Bone_ChikRotY_Scale},
		{TEXT("Jaw_Height"), Morphs.Bone_JawSc_Scale - Middle},
		{TEXT("Jaw_Position"), Morphs.Bone_JawY_Scale},
	});
}

/** Who wears somebody else's body has that one's face and build, too. Only what the fight did to it is his. */
FFighterMorphs GetMorphsOfOthers(const FFighterMorphs& Own)
{
	FFighterMorphs Morphs(FFighterAppearance().Morphs);
	Morphs.Morph_Eye_Damage_R = Own.Morph_Eye_Damage_R;
	Morphs.Morph_Eye_Damage_L = Own.Morph_Eye_Damage_L;
	Morphs.Morph_Nose_Damage = Own.Morph_Nose_Damage;
	return Morphs;
}

struct FDefaultItem
{
	ECustomizableAppearanceType Slot;
	const TCHAR* ItemUID;
};

const FDefaultItem DefaultItems[] = {
	{ECustomizableAppearanceType::ECAT_Gloves, DefaultGlovesItemUID},
	{ECustomizableAppearanceType::ECAT_Pants, DefaultPantsItemUID},
	{ECustomizableAppearanceType::ECAT_Boots, DefaultShoesItemUID},
};

}

void APG2Boxer::SetProfile(UPG2FighterProfile* Profile, bool bFlag)
{
	if (FighterProfile)
		FighterProfile->OnChanged.Remove(ProfileChangedHandle);
	FighterProfile = Profile;
	if (FighterProfile)
	{
		ProfileChangedHandle = FighterProfile->OnChanged.AddUObject(this, &APG2Boxer::OnProfileChanged);
		EquipDefaults();
		ApplyMorphs(FighterProfile->GetPlayerMorphs());
	}
	if (CustomizationComponent)
		CustomizationComponent->LoadFromProfile(Profile, bFlag);
}

void APG2Boxer::EquipDefaults()
{
	for (const FDefaultItem& Item : DefaultItems)
		if (FighterProfile->GetEquippedItemUID(Item.Slot).IsEmpty())
			FighterProfile->SetEquippedItem(Item.Slot, Item.ItemUID);

	// Who chose no hair is bald, but nobody loses it because the game no longer has his style.
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	if (!FighterProfile->Appearance.GetItem(Hair).IsEmpty() && FighterProfile->GetEquippedItemUID(Hair).IsEmpty())
		FighterProfile->SetEquippedItem(Hair, DefaultHairItemUID);
}

void APG2Boxer::OnProfileChanged(const FProfileChangedEventArgs& Change)
{
	if (bDisableOnProfileChangedAppearanceRefresh || !CustomizationComponent)
		return;
	switch (Change.ChangeType)
	{
	case EProfileChangeType::EPCT_AppearanceRaceChanged:
		// The morphs are in the profile already; writing them would report the next change.
		CustomizationComponent->SetRace(FighterProfile->GetRace(), true, FighterProfile);
		return ApplyRace();
	case EProfileChangeType::EPCT_AppearanceSkinToneChanged:
		return CustomizationComponent->SetSkinTone(FighterProfile->GetSkinTone() / 255.0f);
	case EProfileChangeType::EPCT_AppearanceEyesColorChanged:
		return CustomizationComponent->SetEyeColor(FighterProfile->GetEyesColorIndex());
	case EProfileChangeType::EPCT_AppearanceMorphsChanged:
		return ApplyMorphs(FighterProfile->GetPlayerMorphs());
	default:
		break;
	}
}

void APG2Boxer::ResetAppearence()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2FighterCreatorStatsManager* Creator = Game ? Game->GetFighterCreatorStatsManager() : nullptr;
	if (!Creator || !FighterProfile)
		return;
	const FFighterAppearance Default = Creator->GetDefaultAppearance();
	FighterProfile->Appearance.SetRace(Default.Race);
	FighterProfile->Appearance.SetSkinTone(Default.SkinTone);
	FighterProfile->Appearance.SetEyesColor(Default.EyesColor);
	FighterProfile->Appearance.SetAllMorphs(Default.Morphs);
	using enum ECustomizableAppearanceType;
	for (const ECustomizableAppearanceType Slot : {ECAT_Hair, ECAT_Beard, ECAT_Moustache})
		FighterProfile->Appearance.SetItem(Slot, Default.GetItem(Slot));
	ApplyMorphs(FighterProfile->GetPlayerMorphs());
	if (CustomizationComponent)
		CustomizationComponent->LoadFromProfile(FighterProfile);
}

void APG2Boxer::ApplyMorphs(const FFighterMorphs& Morphs)
{
	if (!Mesh)
		return;
	const bool bOwnBody = !CustomizationComponent || CustomizationComponent->HasDefaultBody();
	for (const FMorphTarget& Target : GetMorphTargets(bOwnBody ? Morphs : GetMorphsOfOthers(Morphs)))
		Mesh->SetMorphTarget(Target.Name, Target.Weight);
	if (UPG2BoxerAnimInstance* Anim = GetBoxerAnimInstance())
		Anim->ApplyMorphs(Morphs);
	ApplyCustomMorphs();
}

void APG2Boxer::ApplyCustomMorphs()
{
	constexpr ECustomizableAppearanceType Slot = ECustomizableAppearanceType::ECAT_Body;
	const FCustomizable* Body = CustomizationComponent ? CustomizationComponent->GetWornItem(Slot) : nullptr;
	if (!Body && FighterProfile)
		Body = FighterProfile->GetEquippedItem(Slot);
	if (!Body || !Mesh)
		return;
	for (const FString& Morph : Body->CustomBodyMorphs)
	{
		FString Name;
		FString Weight;
		if (!Morph.Split(TEXT(":"), &Name, &Weight))
			Name = Morph;
		Mesh->SetMorphTarget(FName(Name), FCString::Atof(*Weight));
	}
}

void APG2Boxer::ChangeMorph(const FString& MorphName, float Weight)
{
	for (TActorIterator<APG2Boxer> Boxer(GetWorld()); Boxer; ++Boxer)
		if (Boxer->Mesh)
			Boxer->Mesh->SetMorphTarget(FName(MorphName), Weight);
}

void APG2Boxer::SetSweatIntensity(float Intensity)
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerGameVisuals* Visuals = Game ? Game->GetControllerGameVisuals() : nullptr;
	const bool bScaled = Visuals && Visuals->IsNewSweatEnabled();
	SweatIntensity = bScaled ? Intensity * static_cast<float>(Visuals->GetSweatIntensity()) : Intensity;
	if (CustomizationComponent)
		CustomizationComponent->SetSweat(SweatIntensity);
}

void APG2Boxer::PlayAnim(UAnimSequence* Animation, bool bLoop, float BlendIn, float BlendOut)
{
	constexpr int32 Forever = 9999;
	if (UAnimInstance* Anim = Mesh ? Mesh->GetAnimInstance() : nullptr)
		Anim->PlaySlotAnimationAsDynamicMontage(
			Animation, TEXT("DefaultSlot"), BlendIn, BlendOut, 1.0f, bLoop ? Forever : 1);
	else
		FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("Tried play raw anim on boxer with out AnimInstace!!"));
	ApplyCustomMorphs();
}
