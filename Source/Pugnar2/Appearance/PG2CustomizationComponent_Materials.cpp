#include "Appearance/PG2CustomizationComponent.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/FaceSliders.h"
#include "Boxer/PG2Boxer.h"
#include "Boxer/PG2BoxerAnimInstance.h"
#include "Core/OnScreenMessages.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/ItemKinds.h"
#include "Items/PG2Customizable.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/Texture.h"

namespace
{
constexpr int32 LookPriority = 3;
const FName BodyTag(TEXT("body")), FaceTag(TEXT("face"));

/** By race, from the first one on. */
struct FRaceLook
{
	const TCHAR* Materials;
	uint8 African;
	uint8 Latino;
	uint8 Asian;
};
constexpr FRaceLook RaceLooks[] = {
	{TEXT("EURO"), 0, 0, 0}, {TEXT("ASIAN"), 0, 0, 255}, {TEXT("AFRICAN"), 255, 0, 0}, {TEXT("Latino"), 0, 255, 0}};

/** By what a boxer is best at, from type 1 on. */
struct FBodyLook
{
	const TCHAR* Maps;
	uint8 Speed;
	uint8 Health;
	uint8 Strength;
};
constexpr FBodyLook BodyLooks[] = {
	{TEXT("Strenght"), 0, 0, 255}, {TEXT("Stamina"), 0, 0, 0}, {TEXT("Speed"), 255, 0, 0}, {TEXT("Health"), 0, 250, 0}};

uint8 ToByte(float Share)
{
	return static_cast<uint8>(FMath::Clamp(Share, 0.0f, 1.0f) * 255.0f);
}

void SetMorph(UPG2FighterProfile& Profile, EMorphType Type, uint8 Value)
{
	Profile.SetMorph(static_cast<uint8>(Type), Value);
}
}

UMaterialInstanceDynamic* UPG2CustomizationComponent::GetDynamicMaterial(
	USkeletalMeshComponent* Component, int32 Element)
{
	if (!Component)
		return nullptr;
	UMaterialInstanceDynamic* Material = Cast<UMaterialInstanceDynamic>(Component->GetMaterial(Element));
	return Material ? Material : Component->CreateDynamicMaterialInstance(Element);
}

void UPG2CustomizationComponent::SetPartColors(ESlot Slot, const FLinearColor& Primary, const FLinearColor& Secondary)
{
	SetPartMaterialParameter(Slot, Primary);
	SetPartSecondaryColor(Slot, Secondary);
}

void UPG2CustomizationComponent::SetPartMaterialParameter(ESlot Slot, const FLinearColor& Color)
{
	if (IsTattoo(Slot))
		return SetInk(Slot, Color);
	SetColor(Slot, MaterialSlots.PrimaryColorParam, Color);
	if (Slot == ESlot::ECAT_Hair || (Slot == ESlot::ECAT_Beard && !GetWornItem(ESlot::ECAT_Hair)))
		SetBrowColor(Color);
}

/** They are darker than the hair. */
void UPG2CustomizationComponent::SetBrowColor(const FLinearColor& HairColor)
{
	constexpr float Darkness = 0.4f;
	const FLinearColor Dark = FColor(42, 28, 20).ReinterpretAsLinear();
	UMaterialInstanceDynamic* Skin =
		GetDynamicMaterial(Boxer && HasDefaultBody() ? Boxer->Mesh : nullptr, MaterialSlots.BodyElement);
	if (Skin)
		Skin->SetVectorParameterValue(MaterialSlots.BrowColorParam, HairColor + (Dark - HairColor) * Darkness);
}

void UPG2CustomizationComponent::SetPartSecondaryColor(ESlot Slot, const FLinearColor& Color)
{
	SetColor(Slot, MaterialSlots.SecondaryColorParam, Color);
}

void UPG2CustomizationComponent::SetColor(ESlot Slot, const FName& Parameter, const FLinearColor& Color)
{
	const bool bHasColor = Slot <= ESlot::ECAT_Boots || Slot == ESlot::ECAT_Cloak;
	USkeletalMeshComponent* Component = bHasColor ? GetMesh(Slot) : nullptr;
	if (!Component)
		return;
	const bool bBeard = Slot == ESlot::ECAT_Beard;
	TArray<int32> Elements{MaterialSlots.ItemElement};
	if (Slot == ESlot::ECAT_Hair)
		Elements = {MaterialSlots.HairElementA, MaterialSlots.HairElementB};
	else if (IsHair(Slot) && Component->GetVisibleFlag())
		// Stubble is thin hair.
		Elements = {
			bBeard ? MaterialSlots.BeardMeshElement : MaterialSlots.MoustacheMeshElement, MaterialSlots.HairElementB};
	else if (IsHair(Slot))
	{
		Component = Boxer->Mesh;
		Elements = {bBeard ? MaterialSlots.BeardBodyElement : MaterialSlots.MoustacheBodyElement};
	}
	for (const int32 Element : Elements)
	{
		if (UMaterialInstanceDynamic* Material = GetDynamicMaterial(Component, Element))
			Material->SetVectorParameterValue(Parameter, Color);
	}
}

void UPG2CustomizationComponent::SetInk(ESlot Slot, const FLinearColor& Color)
{
	const int32 Element = Slot == ESlot::ECAT_ChestTattoo ? MaterialSlots.ChestTattooElement
		: Slot == ESlot::ECAT_BackTattoo				  ? MaterialSlots.BackTattooElement
		: Slot == ESlot::ECAT_RightTattoo				  ? MaterialSlots.RightTattooElement
														  : MaterialSlots.LeftTattooElement;
	UMaterialInstanceDynamic* Material = GetDynamicMaterial(Boxer ? Boxer->Mesh : nullptr, Element);
	if (Material)
		Material->SetVectorParameterValue(MaterialSlots.InkColorParam, Color);
}

void UPG2CustomizationComponent::SetBodyScalar(const FName& Parameter, float Value, bool bOnlyChanged)
{
	USkeletalMeshComponent* Body = Boxer ? Boxer->Mesh : nullptr;
	for (int32 Element = 0; Body && Element < Body->GetNumMaterials(); ++Element)
	{
		const UMaterialInterface* Material = Body->GetMaterial(Element);
		float Present = 0.0f;
		if (!Material || !Material->GetScalarParameterValue(Parameter, Present)
			|| (bOnlyChanged && !Material->IsA<UMaterialInstanceDynamic>()))
			continue;
		GetDynamicMaterial(Body, Element)->SetScalarParameterValue(Parameter, Value);
	}
}

void UPG2CustomizationComponent::SetSkinTone(float Tone)
{
	SetBodyScalar(MaterialSlots.SkinToneParam, FMath::Clamp(Tone, 0.0f, 1.0f), false);
}

void UPG2CustomizationComponent::SetRimLight(float Strength)
{
	SetBodyScalar(TEXT("Rim"), Strength, true);
}

void UPG2CustomizationComponent::SetSweat(float Intensity)
{
	SetBodyScalar(MaterialSlots.SweatParam, Intensity, false);
}

void UPG2CustomizationComponent::SetEyeColor(int32 Index)
{
	constexpr int32 Count = static_cast<int32>(std::size(FaceSliders::EyeColors));
	if (UMaterialInstanceDynamic* Eyes = GetDynamicMaterial(Boxer ? Boxer->Mesh : nullptr, MaterialSlots.EyeElement))
		Eyes->SetVectorParameterValue(
			MaterialSlots.PrimaryColorParam, FaceSliders::EyeColors[FMath::Abs(Index) % Count].ReinterpretAsLinear());
}

void UPG2CustomizationComponent::ApplyBodyBlend(float Blend)
{
	for (const int32 Element : {MaterialSlots.BodyElement, MaterialSlots.RightTattooElement,
			 MaterialSlots.LeftTattooElement, MaterialSlots.ChestTattooElement, MaterialSlots.BackTattooElement})
	{
		if (UMaterialInstanceDynamic* Material = GetDynamicMaterial(Boxer ? Boxer->Mesh : nullptr, Element))
			Material->SetScalarParameterValue(MaterialSlots.NormalBlendingParam, Blend);
	}
}

void UPG2CustomizationComponent::SetBodyBlend(float Blend)
{
	const float Share = FMath::Clamp(Blend, 0.0f, 1.0f);
	ApplyBodyBlend(Share);
	if (Boxer && Boxer->FighterProfile)
		SetMorph(*Boxer->FighterProfile, EMorphType::EMT_Morph_BELLY, ToByte(Share));
}

void UPG2CustomizationComponent::SetMorphGroup(float Value)
{
	UPG2FighterProfile* Profile = Boxer ? Boxer->FighterProfile : nullptr;
	if (!Profile)
		return;
	for (const EMorphType Type : {EMorphType::EMT_Morph_CHEST, EMorphType::EMT_Morph_ARMS, EMorphType::EMT_Morph_LEGS,
			 EMorphType::EMT_Morph_TORSO})
		SetMorph(*Profile, Type, ToByte(Value));
}

UPG2ContentLoaderPackage* UPG2CustomizationComponent::CreateMaterialPackage(
	void (UPG2CustomizationComponent::*OnLoaded)(UPG2ContentLoaderPackage*))
{
	FindServices();
	if (!ContentLoader)
		return nullptr;
	return ContentLoader->CreatePackage(FOnPackageLoaded::CreateUObject(this, OnLoaded), FOnPackageFailed());
}

void UPG2CustomizationComponent::SetRace(EFighterRace Race, bool bKeepMorphs, UPG2FighterProfile* Profile)
{
	const int32 Index = static_cast<int32>(Race) - static_cast<int32>(EFighterRace::EFR_White);
	if (Index < 0 || Index >= static_cast<int32>(std::size(RaceLooks)))
		return;
	const FRaceLook& Look = RaceLooks[Index];
	if (Profile && !bKeepMorphs)
	{
		SetMorph(*Profile, EMorphType::EMT_Morph_Face_AFRICAN, Look.African);
		SetMorph(*Profile, EMorphType::EMT_Morph_Face_LATINO, Look.Latino);
		SetMorph(*Profile, EMorphType::EMT_Morph_Face_ASIAN, Look.Asian);
	}
	UPG2ContentLoaderPackage* Package = CreateMaterialPackage(&UPG2CustomizationComponent::OnRaceLoaded);
	if (!Package)
		return;
	const auto Add = [&](const TCHAR* Part, const FName& Tag)
	{
		const FString Name = FString::Printf(TEXT("M_Skin%s%s_00_Inst"), Look.Materials, Part);
		Package->AddAssetItem(UPG2AssetItem::CreateFromPath(TEXT("Skins/") + Name + TEXT(".") + Name, Tag));
	};
	Add(TEXT("Tattoo"), BodyTag);
	Add(TEXT("Face"), FaceTag);
	Package->AddCompletionDelegates(FOnPackageLoaded(),
		FOnPackageFailed::CreateLambda(
			[](const auto&...) { FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("cannot read material!!")); }));
	WantedSkin = ContentLoader->AddPackage(Package, LookPriority);
}

/** Tone, muscles and tattoos stay. */
void UPG2CustomizationComponent::ReplaceSkin(
	USkeletalMeshComponent& Body, int32 Element, UMaterialInterface* Skin) const
{
	const UMaterialInterface* Before = Body.GetMaterial(Element);
	UMaterialInstanceDynamic* Material = Body.CreateDynamicMaterialInstance(Element, Skin);
	if (!Before || !Material)
		return;
	for (const FName& Parameter : {MaterialSlots.SkinToneParam, MaterialSlots.NormalBlendingParam})
	{
		if (float Value = 0.0f; Before->GetScalarParameterValue(Parameter, Value))
			Material->SetScalarParameterValue(Parameter, Value);
	}
	for (const FName& Parameter : {MaterialSlots.TattooParam, MaterialSlots.Normal01Param, MaterialSlots.Normal02Param})
	{
		if (UTexture* Texture = nullptr; Before->GetTextureParameterValue(Parameter, Texture))
			Material->SetTextureParameterValue(Parameter, Texture);
	}
	for (const FName& Parameter : {MaterialSlots.InkColorParam, MaterialSlots.BrowColorParam})
	{
		if (FLinearColor Color; Before->GetVectorParameterValue(Parameter, Color))
			Material->SetVectorParameterValue(Parameter, Color);
	}
}

void UPG2CustomizationComponent::OnRaceLoaded(UPG2ContentLoaderPackage* Package)
{
	USkeletalMeshComponent* Body = Boxer ? Boxer->Mesh : nullptr;
	if (!Body || !HasDefaultBody() || Package != WantedSkin)
		return;
	TArray<int32> FaceElements = MaterialSlots.BloodElements;
	FaceElements.Add(MaterialSlots.FaceElement);
	TArray<int32> BodyElements = MaterialSlots.GetTattooElements();
	BodyElements.Add(MaterialSlots.BodyElement);
	for (const UPG2AssetItem* Entry : Package->GetAssetItems())
	{
		UMaterialInterface* Skin = Cast<UMaterialInterface>(Entry->GetLoadedObject());
		for (const int32 Element : Entry->GetTag() == FaceTag ? FaceElements : BodyElements)
			ReplaceSkin(*Body, Element, Skin);
	}
	SetBodyScalar(MaterialSlots.SweatParam, 0.0f, true);
	// The new skins haven't been hit yet.
	SetBloodMaterials();
}

void UPG2CustomizationComponent::SetBodyNormalMaps(int32 BodyType)
{
	if (BodyType < 1 || BodyType > static_cast<int32>(std::size(BodyLooks)))
		return;
	const FBodyLook& Look = BodyLooks[BodyType - 1];
	if (UPG2FighterProfile* Profile = Boxer ? Boxer->FighterProfile : nullptr)
	{
		SetMorph(*Profile, EMorphType::EMT_Morph_SPEED, Look.Speed);
		SetMorph(*Profile, EMorphType::EMT_Morph_HEALTH_Sculpt, Look.Health);
		SetMorph(*Profile, EMorphType::EMT_Morph_STRENGTH, Look.Strength);
	}
	LoadBodyNormalMaps(BodyType);
}

void UPG2CustomizationComponent::LoadBodyNormalMaps(int32 BodyType)
{
	if (BodyType < 1 || BodyType > static_cast<int32>(std::size(BodyLooks)))
		return;
	const FBodyLook& Look = BodyLooks[BodyType - 1];
	UPG2ContentLoaderPackage* Package = CreateMaterialPackage(&UPG2CustomizationComponent::OnNormalMapsLoaded);
	if (!Package)
		return;
	const auto Add = [&](const TCHAR* Kind, const FName& Tag)
	{
		const FString Name = FString::Printf(TEXT("T_BODY_%s%s_00_N"), Look.Maps, Kind);
		Package->AddAssetItem(UPG2AssetItem::CreateFromPath(TEXT("Skins/Textures/") + Name + TEXT(".") + Name, Tag));
	};
	Add(TEXT("Mass"), MaterialSlots.Normal01Param);
	Add(TEXT("Sculpt"), MaterialSlots.Normal02Param);
	WantedMuscles = ContentLoader->AddPackage(Package, LookPriority);
}

void UPG2CustomizationComponent::OnNormalMapsLoaded(UPG2ContentLoaderPackage* Package)
{
	if (!Boxer || !HasDefaultBody() || Package != WantedMuscles)
		return;
	for (const int32 Element : {MaterialSlots.BodyElement, MaterialSlots.RightTattooElement,
			 MaterialSlots.LeftTattooElement, MaterialSlots.ChestTattooElement, MaterialSlots.BackTattooElement})
	{
		UMaterialInstanceDynamic* Material = GetDynamicMaterial(Boxer->Mesh, Element);
		for (const UPG2AssetItem* Entry : Package->GetAssetItems())
		{
			if (Material)
				Material->SetTextureParameterValue(Entry->GetTag(), Cast<UTexture>(Entry->GetLoadedObject()));
		}
	}
}

void UPG2CustomizationComponent::ApplyMorphs(const FFighterMorphs& Morphs)
{
	if (!Boxer || !Boxer->Mesh)
		return;
	if (UPG2BoxerAnimInstance* Animation = Boxer->GetBoxerAnimInstance())
		Animation->ApplyMorphs(Morphs);

	const FCustomizable* Body = GetWornItem(ESlot::ECAT_Body);
	if (!Body && Boxer->FighterProfile)
		Body = Boxer->FighterProfile->GetEquippedItem(ESlot::ECAT_Body);
	if (!Body)
		return;
	if (!Body->CustomBodyMorphs.IsEmpty())
		return Boxer->ApplyCustomMorphs();
	Boxer->Mesh->SetMorphTarget(TEXT("HEALTH Sculpt"), 0.0f);
	Boxer->Mesh->SetMorphTarget(TEXT("STRENGHT"), 0.0f);
}

void UPG2CustomizationComponent::SetBloodMaterials()
{
	UPG2FighterProfile* Profile = Boxer ? Boxer->FighterProfile : nullptr;
	if (!Profile || !Boxer->Mesh)
		return;
	const UPG2GameInstance* Game = Boxer->GetGameInstance<UPG2GameInstance>();
	UPG2PlayerProfile* Player = Game ? Game->GetPlayerProfile() : nullptr;
	if (!Game)
		Profile->ResetFightDamage();

	const float Damage[] = {Profile->RightEyeDamage / BPP_REYE_MAX_VALUE, Profile->LeftEyeDamage / BPP_LEYE_MAX_VALUE,
		Profile->NoseDamage / BPP_NOSE_MAX_VALUE, Profile->MouthDamage / BPP_MOUTH_MAX_VALUE};
	const bool bBlood = !Player || Player->GetOptions().bBloodShown;
	for (int32 Index = 0; bBlood && Index < MaterialSlots.BloodElements.Num(); ++Index)
	{
		const int32 Element = MaterialSlots.BloodElements[Index];
		UMaterialInstanceDynamic* Skin = Cast<UMaterialInstanceDynamic>(Boxer->Mesh->GetMaterial(Element));
		if (Skin && Element != 0)
			Skin->SetScalarParameterValue(TEXT("Blood"), Damage[Index]);
	}

	const FFighterMorphs Morphs = Profile->GetPlayerMorphs();
	Boxer->Mesh->SetMorphTarget(TEXT("Eye_Damage_R"), Morphs.Morph_Eye_Damage_R);
	Boxer->Mesh->SetMorphTarget(TEXT("Eye_Damage_L"), Morphs.Morph_Eye_Damage_L);
	Boxer->Mesh->SetMorphTarget(TEXT("Nose_Damage"), Morphs.Morph_Nose_Damage);
	if (UPG2BoxerAnimInstance* Animation = Boxer->GetBoxerAnimInstance())
		Animation->ApplyMorphs(Morphs);
}
