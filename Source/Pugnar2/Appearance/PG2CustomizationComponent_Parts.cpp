#include "Appearance/PG2CustomizationComponent.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2Boxer.h"
#include "Boxer/PG2BoxerAnimInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/Texture.h"
#include "World/ParticleSystemComponent.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr float ParticleCheckTime = 0.2f;
constexpr float PantsParticleScale = 1.2f;

/** The player's own boxer, while the main menu shows him. */
bool IsInMainHub(const APG2Boxer& Boxer)
{
	const APlayerController* Player = Boxer.GetWorld()->GetFirstPlayerController();
	const APG2HUD* HUD = Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
	const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	return Navigation && APG2BoxerMenu::GetInstance() == &Boxer
		&& Cast<UPG2PanelMainHub>(Navigation->GetCurrentPanel());
}

const FName GlovesTag(TEXT("gloves")), PantsTag(TEXT("pants")), ShoesTag(TEXT("shoes"));
}

UPG2CustomizationComponent::FSetPart UPG2CustomizationComponent::GetSetter(ESlot Slot)
{
	static constexpr FSetPart Setters[] = {
		&UPG2CustomizationComponent::SetHair,
		&UPG2CustomizationComponent::SetBeard,
		&UPG2CustomizationComponent::SetMoustache,
		&UPG2CustomizationComponent::SetGloves,
		&UPG2CustomizationComponent::SetPants,
		&UPG2CustomizationComponent::SetBoots,
		&UPG2CustomizationComponent::SetChestTattoo,
		&UPG2CustomizationComponent::SetBackTattoo,
		&UPG2CustomizationComponent::SetRightTattoo,
		&UPG2CustomizationComponent::SetLeftTattoo,
		&UPG2CustomizationComponent::SetBody,
		&UPG2CustomizationComponent::SetCloak,
	};
	return Slot < ESlot::ECAT_Max ? Setters[static_cast<int32>(Slot)] : nullptr;
}

void UPG2CustomizationComponent::SetPart(ESlot Slot, UObject* Asset)
{
	if (const FSetPart Set = GetSetter(Slot))
		(this->*Set)(Boxer, Asset);
}

USkeletalMeshComponent* UPG2CustomizationComponent::GetMesh(ESlot Slot) const
{
	switch (Boxer ? Slot : ESlot::ECAT_Max)
	{
	case ESlot::ECAT_Hair:
		return Boxer->MeshHairSK;
	case ESlot::ECAT_Beard:
		return Boxer->MeshBeard;
	case ESlot::ECAT_Moustache:
		return Boxer->MeshMustache;
	case ESlot::ECAT_Gloves:
		return Boxer->MeshGloves;
	case ESlot::ECAT_Pants:
		return Boxer->MeshPants;
	case ESlot::ECAT_Boots:
		return Boxer->MeshBoots;
	case ESlot::ECAT_Cloak:
		return Boxer->MeshCloak;
	case ESlot::ECAT_Max:
		return nullptr;
	default:
		return Boxer->Mesh;
	}
}

void UPG2CustomizationComponent::WearMesh(USkeletalMeshComponent* Component, UObject* Asset, USkeletalMesh* Default)
{
	Component->EmptyOverrideMaterials();
	USkeletalMesh* Mesh = Cast<USkeletalMesh>(Asset);
	Component->SetSkeletalMesh(Mesh ? Mesh : Default);
}

void UPG2CustomizationComponent::SetHair(APG2Boxer* Target, UObject* Asset)
{
	if (!Target)
		return;
	Target->MeshHairSK->EmptyOverrideMaterials();
	USkeletalMesh* Mesh = Cast<USkeletalMesh>(Asset);
	Target->MeshHairSK->SetVisibility(Mesh != nullptr);
	if (!Mesh)
		return SetBrowColor(FLinearColor::Black);
	Target->MeshHairSK->SetSkeletalMesh(Mesh, true);
	GetDynamicMaterial(Target->MeshHairSK, MaterialSlots.HairElementA);
	GetDynamicMaterial(Target->MeshHairSK, MaterialSlots.HairElementB);
}

void UPG2CustomizationComponent::SetFacialHair(USkeletalMeshComponent* Component, int32 BodyElement, UObject* Asset)
{
	Component->EmptyOverrideMaterials();
	USkeletalMesh* Mesh = Cast<USkeletalMesh>(Asset);
	Component->SetVisibility(Mesh != nullptr);
	if (Mesh)
		Component->SetSkeletalMesh(Mesh);

	// Whoever doesn't wear it as a mesh may have it painted on his skin.
	if (UMaterialInterface* Painted = Cast<UMaterialInterface>(Asset))
		Boxer->Mesh->SetMaterial(BodyElement, UMaterialInstanceDynamic::Create(Painted, Boxer->Mesh));
	else if (UMaterialInstanceDynamic* Skin = GetDynamicMaterial(Boxer->Mesh, BodyElement))
		Skin->SetScalarParameterValue(MaterialSlots.AlphaParam, 0.0f);
}

void UPG2CustomizationComponent::SetBeard(APG2Boxer* Target, UObject* Asset)
{
	if (Target)
		SetFacialHair(Target->MeshBeard, MaterialSlots.BeardBodyElement, Asset);
}

void UPG2CustomizationComponent::SetMoustache(APG2Boxer* Target, UObject* Asset)
{
	if (Target)
		SetFacialHair(Target->MeshMustache, MaterialSlots.MoustacheBodyElement, Asset);
}

void UPG2CustomizationComponent::SetGloves(APG2Boxer* Target, UObject* Asset)
{
	if (Target)
		WearMesh(Target->MeshGloves, Asset, DefaultGlovesMesh);
}

void UPG2CustomizationComponent::SetPants(APG2Boxer* Target, UObject* Asset)
{
	if (Target)
		WearMesh(Target->MeshPants, Asset, DefaultPantsMesh);
}

void UPG2CustomizationComponent::SetBoots(APG2Boxer* Target, UObject* Asset)
{
	if (Target)
		WearMesh(Target->MeshBoots, Asset, DefaultShoesMesh);
}

void UPG2CustomizationComponent::SetTattoo(int32 Element, UObject* Texture)
{
	UMaterialInstanceDynamic* Material = GetDynamicMaterial(Boxer ? Boxer->Mesh : nullptr, Element);
	if (Material)
		Material->SetTextureParameterValue(
			MaterialSlots.TattooParam, Cast<UTexture>(Texture) ? Cast<UTexture>(Texture) : DefaultTattoo);
}

void UPG2CustomizationComponent::SetChestTattoo(APG2Boxer* Target, UObject* Asset)
{
	SetTattoo(MaterialSlots.ChestTattooElement, Asset);
}

void UPG2CustomizationComponent::SetBackTattoo(APG2Boxer* Target, UObject* Asset)
{
	SetTattoo(MaterialSlots.BackTattooElement, Asset);
}

void UPG2CustomizationComponent::SetRightTattoo(APG2Boxer* Target, UObject* Asset)
{
	SetTattoo(MaterialSlots.RightTattooElement, Asset);
}

void UPG2CustomizationComponent::SetLeftTattoo(APG2Boxer* Target, UObject* Asset)
{
	SetTattoo(MaterialSlots.LeftTattooElement, Asset);
}

bool UPG2CustomizationComponent::IsOwnSkinCovered() const
{
	return bSkinPainted || (Boxer->Mesh && Boxer->Mesh->SkeletalMesh != DefaultMeshBody);
}

void UPG2CustomizationComponent::SetBody(APG2Boxer* Target, UObject* Asset)
{
	if (!Target || !Target->Mesh)
		return;
	USkeletalMesh* Mesh = Cast<USkeletalMesh>(Asset);
	// The fighter's own skin keeps what he looks like.
	if (Mesh || IsOwnSkinCovered())
		WearMesh(Target->Mesh, Mesh, DefaultMeshBody);
	// Fights leave their traces on anybody's skin.
	for (int32 Element = 0; Mesh && Element < Target->Mesh->GetNumMaterials(); ++Element)
		GetDynamicMaterial(Target->Mesh, Element);
	UMaterialInterface* Skin = Cast<UMaterialInterface>(Asset);
	bSkinPainted = Skin != nullptr;
	for (int32 Element = 0; Skin && Element < Target->Mesh->GetNumMaterials(); ++Element)
	{
		// His eyes stay his own.
		if (Element < MaterialSlots.EyeElement || Element >= MaterialSlots.FaceElement)
			Target->Mesh->SetMaterial(Element, UMaterialInstanceDynamic::Create(Skin, Target->Mesh));
	}
}

void UPG2CustomizationComponent::SetCloak(APG2Boxer* Target, UObject* Asset)
{
	if (!Target)
		return;
	Target->MeshCloak->EmptyOverrideMaterials();
	if (Cast<USkeletalMesh>(Asset))
		Target->MeshCloak->SetSkeletalMesh(Cast<USkeletalMesh>(Asset));
	else if (UMaterialInterface* Cloth = Cast<UMaterialInterface>(Asset))
	{
		Target->MeshCloak->SetSkeletalMesh(DefaultMeshCloak);
		for (int32 Element = 0; Element < Target->MeshCloak->GetNumMaterials(); ++Element)
			Target->MeshCloak->SetMaterial(Element, Cloth);
	}
	// Elsewhere it would hide what is looked at.
	const bool bAtHome = IsInMainHub(*Target);
	const bool bShown = Asset && (bRobeTriedOn || bAtHome);
	Target->MeshCloak->SetVisibility(bShown);
	if (!bShown)
		return;
	Target->MeshCloak->SetMorphTarget(TEXT("HOOD_003"), 1.0f);
	if (bAtHome)
		static_cast<APG2BoxerMenu*>(Target)->PlayGesture(TEXT("MenuBoxer01"));
}

// --- What surrounds gloves, trousers and boots

void UPG2CustomizationComponent::RequestItemParticles(const TArray<UPG2AssetItem*>& Entries)
{
	static const TMap<ESlot, FName> Tags{
		{ESlot::ECAT_Gloves, GlovesTag}, {ESlot::ECAT_Pants, PantsTag}, {ESlot::ECAT_Boots, ShoesTag}};
	if (!ContentLoader)
		return;
	UPG2ContentLoaderPackage* Package = ContentLoader->CreatePackage(
		FOnPackageLoaded::CreateUObject(this, &UPG2CustomizationComponent::OnItemParticlesLoaded), FOnPackageFailed());
	for (const UPG2AssetItem* Entry : Entries)
	{
		const FCustomizable* Item = ControllerItems->FindItem(Entry->GetItemUID());
		const FName* Tag = Item ? Tags.Find(Item->Category) : nullptr;
		if (Tag && !Item->Particles.IsEmpty())
			Package->AddAssetItem(UPG2AssetItem::CreateFromPath(Item->Particles, *Tag));
		else if (Tag)
			SetItemParticle(Item->Category, nullptr);
	}
	if (!Package->IsEmpty())
		ContentLoader->AddPackage(Package);
}

void UPG2CustomizationComponent::OnItemParticlesLoaded(UPG2ContentLoaderPackage* Package)
{
	for (const UPG2AssetItem* Entry : Package->GetAssetItems())
	{
		const ESlot Slot = Entry->GetTag() == GlovesTag ? ESlot::ECAT_Gloves
			: Entry->GetTag() == PantsTag				? ESlot::ECAT_Pants
														: ESlot::ECAT_Boots;
		SetItemParticle(Slot, Cast<UParticleSystem>(Entry->GetLoadedObject()));
	}
}

void UPG2CustomizationComponent::SetItemParticle(ESlot Slot, UParticleSystem* Template)
{
	if (!Boxer)
		return;
	for (UParticleSystemComponent* Particle : {Boxer->LeftGloveParticle, Boxer->RightGloveParticle,
			 Boxer->LeftShoeParticle, Boxer->RightShoeParticle, Boxer->PantsParticle})
		Particle->Deactivate();

	const auto Wear = [Template](std::initializer_list<UParticleSystemComponent*> Particles)
	{
		for (UParticleSystemComponent* Particle : Particles)
			Particle->SetTemplate(Template);
		return Template != nullptr;
	};
	if (Slot == ESlot::ECAT_Gloves)
		bGlovesHaveParticle = Wear({Boxer->LeftGloveParticle, Boxer->RightGloveParticle});
	else if (Slot == ESlot::ECAT_Boots)
		bBootsHaveParticle = Wear({Boxer->LeftShoeParticle, Boxer->RightShoeParticle});
	else
	{
		bPantsHaveParticle = Wear({Boxer->PantsParticle});
		Boxer->PantsParticle->SetRelativeScale3D(FVector(PantsParticleScale));
	}
	Boxer->GetWorldTimerManager().SetTimer(
		ParticleTimer, this, &UPG2CustomizationComponent::UpdateParticles, ParticleCheckTime, true);
}

void UPG2CustomizationComponent::UpdateParticles()
{
	const bool bDown = IsKnockdownAction(Boxer->Action) && !IsKnockdownSpectatorAction(Boxer->Action);
	const bool bShown = !Boxer->IsHidden() && !bDown;
	const auto Switch = [bShown](UParticleSystemComponent* Particle, bool bWorn)
	{
		if ((bShown && bWorn) == Particle->IsActive())
			return;
		if (bShown && bWorn)
			Particle->Activate();
		else
			Particle->Deactivate();
	};
	Switch(Boxer->LeftGloveParticle, bGlovesHaveParticle);
	Switch(Boxer->RightGloveParticle, bGlovesHaveParticle);
	Switch(Boxer->LeftShoeParticle, bBootsHaveParticle);
	Switch(Boxer->RightShoeParticle, bBootsHaveParticle);
	Switch(Boxer->PantsParticle, bPantsHaveParticle);
}
