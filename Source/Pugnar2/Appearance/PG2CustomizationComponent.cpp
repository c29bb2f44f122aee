#include "Appearance/PG2CustomizationComponent.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2Boxer.h"
#include "Core/OnScreenMessages.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Object/AssetLoading.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/Texture.h"

namespace
{
constexpr int32 ItemPriority = 2;

/** The order in which they are put on. */
constexpr ECustomizableAppearanceType ProfileSlots[] = {
	ECustomizableAppearanceType::ECAT_Hair,
	ECustomizableAppearanceType::ECAT_Beard,
	ECustomizableAppearanceType::ECAT_Moustache,
	ECustomizableAppearanceType::ECAT_Gloves,
	ECustomizableAppearanceType::ECAT_Pants,
	ECustomizableAppearanceType::ECAT_Boots,
	ECustomizableAppearanceType::ECAT_BackTattoo,
	ECustomizableAppearanceType::ECAT_RightTattoo,
	ECustomizableAppearanceType::ECAT_LeftTattoo,
	ECustomizableAppearanceType::ECAT_ChestTattoo,
	ECustomizableAppearanceType::ECAT_Body,
	ECustomizableAppearanceType::ECAT_Cloak,
};

bool IsOnTrunk(ECustomizableAppearanceType Slot)
{
	return Slot == ECustomizableAppearanceType::ECAT_ChestTattoo
		|| Slot == ECustomizableAppearanceType::ECAT_BackTattoo;
}

/** Boxers of the menus wear their cloaks. */
bool IsMenuBoxer(const APG2Boxer& Boxer)
{
	const UClass* MenuClass = FindObject<UClass>(ANY_PACKAGE, TEXT("PG2BoxerMenu"));
	return MenuClass && Boxer.IsA(MenuClass);
}

bool HasContent(const FCustomizable& Item)
{
	const FSoftObjectPath Path(UPG2AssetItem::ToContentPath(Item.Asset));
	return !Item.Asset.IsEmpty() && !FAssetFiles::Find(Path.GetLongPackageName()).IsEmpty();
}
}

UPG2CustomizationComponent::UPG2CustomizationComponent()
{
	DefaultTattoo = LoadObject<UTexture>(
		nullptr, TEXT("/Game/Characters/Boxer/Customization/Tattoos/AlwaysCook/T_DefaultTattoo.T_DefaultTattoo"));
	EmptySlots();
}

void UPG2CustomizationComponent::EmptySlots()
{
	for (const ESlot Slot : ProfileSlots)
	{
		EquippedItems.Add(Slot, nullptr);
		PrimaryColorOverrides.Add(Slot, FLinearColor::Transparent);
		SecondaryColorOverrides.Add(Slot, FLinearColor::Transparent);
	}
}

void UPG2CustomizationComponent::Initialize(UPG2ContentLoader* Loader, UPG2ControllerItems* Items)
{
	ContentLoader = Loader;
	ControllerItems = Items;
	EmptySlots();
	MaterialSlots = FBoxerMaterialsData();
	if (!Boxer || !Boxer->FighterProfile)
		return;
	Boxer->FighterProfile->ResetFightDamage();
	SetBloodMaterials();
}

void UPG2CustomizationComponent::BindBoxer(APG2Boxer* NewBoxer)
{
	Boxer = NewBoxer;
	if (!Boxer)
		return;
	DefaultGlovesMesh = Boxer->MeshGloves->SkeletalMesh;
	DefaultPantsMesh = Boxer->MeshPants->SkeletalMesh;
	DefaultShoesMesh = Boxer->MeshBoots->SkeletalMesh;
	DefaultMeshBody = Boxer->Mesh ? Boxer->Mesh->SkeletalMesh : nullptr;
	DefaultMeshCloak = Boxer->MeshCloak->SkeletalMesh;
	SetBloodMaterials();
}

void UPG2CustomizationComponent::EndPlay(const EEndPlayReason::Type Reason)
{
	if (Boxer)
		Boxer->GetWorldTimerManager().ClearTimer(ParticleTimer);
	Super::EndPlay(Reason);
}

void UPG2CustomizationComponent::FindServices()
{
	const UPG2GameInstance* Game = Boxer ? Boxer->GetGameInstance<UPG2GameInstance>() : nullptr;
	if (Game && !ContentLoader)
		ContentLoader = Game->GetContentLoader();
	if (Game && !ControllerItems)
		ControllerItems = Game->GetControllerItems();
}

void UPG2CustomizationComponent::LoadFromProfile(UPG2FighterProfile* Profile, bool bKeepAppearance)
{
	if (!Boxer)
		return;
	Boxer->FighterProfile = Profile;
	if (!Profile)
	{
		FOnScreenMessages::Get().Add(5.0f, FColor::Green,
			TEXT(
				"UPG2CustomizationComponent::LoadFromProfile : I Cannot wear ANYTHING if You pass me NULL profile :("));
		return;
	}

	bDressingFromProfile = true;
	FindServices();
	TakeItemsFromProfile(*Profile);
	const bool bKeepSkin = bKeepAppearance && !IsOwnSkinCovered();
	if (!IsBodyWorn())
		SetBody(Boxer, nullptr);
	// Everybody has his own build: that of a body that is worn, or the fighter's again.
	Boxer->ApplyMorphs(Profile->GetPlayerMorphs());
	if (!bKeepSkin && !IsBodyWorn())
		ApplyBaseAppearance(*Profile);
	RequestEquippedItemAssets();
	if (!Boxer->GetGameInstance())
		Profile->ResetFightDamage();
	SetBloodMaterials();
}

void UPG2CustomizationComponent::TakeItemsFromProfile(const UPG2FighterProfile& Profile)
{
	const bool bMenu = IsMenuBoxer(*Boxer);
	bRobeTriedOn = false;
	for (const ESlot Slot : ProfileSlots)
	{
		const bool bWorn = Slot != ESlot::ECAT_Cloak || bMenu;
		EquippedItems.Add(Slot, bWorn ? Profile.GetEquippedItem(Slot) : nullptr);
		PrimaryColorOverrides.FindOrAdd(Slot).A = 0.0f;
		SecondaryColorOverrides.FindOrAdd(Slot).A = 0.0f;
	}
	// A body that the catalogue no longer has would hide the fighter's own looks for good.
	if (!GetWornItem(ESlot::ECAT_Body))
		Boxer->FighterProfile->SetEquippedItem(ESlot::ECAT_Body, FString());
}

/** Who has no class looks like what he is best at. */
static int32 GetBodyType(const UPG2FighterProfile& Profile)
{
	const int32 Class = static_cast<int32>(Profile.GetSpecialization());
	if (Class > 0)
		return Class;
	int32 Best = 0;
	for (int32 Stat = 1; Stat < TrainedStatCount; ++Stat)
	{
		if (Profile.GetStat(static_cast<EFighterStat>(Stat)) > Profile.GetStat(static_cast<EFighterStat>(Best)))
			Best = Stat;
	}
	return Best + 1;
}

void UPG2CustomizationComponent::ApplyBaseAppearance(UPG2FighterProfile& Profile)
{
	SetSkinTone(Profile.GetSkinTone() / 255.0f);
	SetEyeColor(Profile.GetEyesColorIndex());
	SetRace(Profile.GetRace(), false, &Profile);
	// Not written back: every time some of it would be lost to rounding.
	ApplyBodyBlend(FMath::Clamp(Profile.GetPlayerMorphs().Morph_BELLY, 0.0f, 1.0f));
	LoadBodyNormalMaps(GetBodyType(Profile));
	ApplyMorphs(Profile.GetPlayerMorphs());
}

bool UPG2CustomizationComponent::IsBodyWorn() const
{
	return !HasDefaultBody();
}

bool UPG2CustomizationComponent::HasDefaultBody() const
{
	const UPG2FighterProfile* Profile = Boxer ? Boxer->FighterProfile : nullptr;
	return !GetWornItem(ESlot::ECAT_Body) && !(Profile && Profile->GetEquippedItem(ESlot::ECAT_Body));
}

UPG2ContentLoaderPackage* UPG2CustomizationComponent::CreateItemPackage(bool bFromProfile)
{
	return ContentLoader->CreatePackage(
		FOnPackageLoaded::CreateWeakLambda(
			this, [this, bFromProfile](UPG2ContentLoaderPackage* Package) { OnItemsLoaded(Package, bFromProfile); }),
		FOnPackageFailed::CreateWeakLambda(this,
			[this, bFromProfile](UPG2ContentLoaderPackage* Package, EPG2AssetStatus Status)
			{ OnItemsFailed(Package, Status, bFromProfile); }));
}

void UPG2CustomizationComponent::RequestEquippedItemAssets()
{
	UPG2ContentLoaderPackage* Package = ContentLoader ? CreateItemPackage(true) : nullptr;
	for (const auto& [Slot, Item] : EquippedItems)
	{
		if (!Item)
			ClearPart(Slot);
		else if (Package && HasContent(*Item))
			Package->AddAssetItem(UPG2AssetItem::Create(*Item));
		else
			ApplyItem(*Item, nullptr);
	}
	if (Package && !Package->IsEmpty())
		ContentLoader->AddPackage(Package, ItemPriority);
	else
		bDressingFromProfile = false;
}

void UPG2CustomizationComponent::OnItemsLoaded(UPG2ContentLoaderPackage* Package, bool bFromProfile)
{
	ApplyItems(Package->GetAssetItems());
	if (!bFromProfile)
		return;
	bDressingFromProfile = false;
	OnAppearanceLoaded.Broadcast(true, Package);
}

void UPG2CustomizationComponent::OnItemsFailed(
	UPG2ContentLoaderPackage* Package, EPG2AssetStatus Status, bool bFromProfile)
{
	if (!bFromProfile)
		return;
	bDressingFromProfile = false;
	OnAppearanceLoaded.Broadcast(false, Package);
}

void UPG2CustomizationComponent::EquipItem(const FCustomizable* Item, bool bForce)
{
	if (Item)
		EquipItemInSlot(Item, Item->Category, bForce);
}

void UPG2CustomizationComponent::EquipItemInSlot(const FCustomizable* Item, ESlot Slot, bool bForce)
{
	FOnScreenMessages::Get().Add(5.0f, FColor::Green, Item->Description);
	const FCustomizable* Worn = GetWornItem(Slot);
	if (!bForce && Worn && Worn->ItemUID == Item->ItemUID)
		return;

	EquippedItems.Add(Slot, Item);
	bRobeTriedOn = Slot == ESlot::ECAT_Cloak;
	FindServices();
	if (!ContentLoader || !HasContent(*Item))
		return ApplyItem(*Item, nullptr);
	UPG2ContentLoaderPackage* Package = CreateItemPackage(false);
	Package->AddAssetItem(UPG2AssetItem::Create(*Item));
	ContentLoader->AddPackage(Package, ItemPriority);
}

void UPG2CustomizationComponent::CancelPendingLoads()
{
	if (ContentLoader)
		ContentLoader->CancelAll();
}

void UPG2CustomizationComponent::ApplyItems(const TArray<UPG2AssetItem*>& Entries)
{
	if (!Boxer || !ControllerItems)
		return;
	for (const UPG2AssetItem* Entry : Entries)
	{
		// What he had on while this was loading may be something else by now.
		const FCustomizable* Item = ControllerItems->FindItem(Entry->GetItemUID());
		if (Item && (GetWornItem(Item->Category) == Item || GetWornItem(ESlot::ECAT_LeftTattoo) == Item))
			ApplyItem(*Item, Entry->GetLoadedObject());
	}
	RequestItemParticles(Entries);
}

void UPG2CustomizationComponent::ApplyItem(const FCustomizable& Item, UObject* Asset)
{
	const ESlot Slot = Item.Category;
	if (!Boxer || (IsBodyWorn() && IsOnTrunk(Slot)))
		return;
	if (Slot == ESlot::ECAT_RightTattoo || Slot == ESlot::ECAT_LeftTattoo)
		return ApplyArmTattoo(Item, Asset);
	if (const FSetPart Set = GetSetter(Slot))
		(this->*Set)(Boxer, IsBodyWorn() && IsHair(Slot) ? nullptr : Asset);
	if (Slot == ESlot::ECAT_Body && Boxer->FighterProfile)
		Boxer->ApplyMorphs(Boxer->FighterProfile->GetPlayerMorphs());
	ApplyItemColors(Item);
}

/** The catalogue has one list for both arms. */
void UPG2CustomizationComponent::ApplyArmTattoo(const FCustomizable& Item, UObject* Asset)
{
	const auto IsWorn = [&](ESlot Slot)
	{
		const FCustomizable* Worn = GetWornItem(Slot);
		return Worn && Worn->ItemUID == Item.ItemUID;
	};
	for (const ESlot Slot : {ESlot::ECAT_RightTattoo, ESlot::ECAT_LeftTattoo})
	{
		if (!IsWorn(Slot))
			continue;
		SetPart(Slot, Asset);
		SetInk(Slot, Item.PrimaryColor.ReinterpretAsLinear());
	}
}

void UPG2CustomizationComponent::ApplyItemColors(const FCustomizable& Item)
{
	FLinearColor Primary = Item.PrimaryColor.ReinterpretAsLinear();
	FLinearColor Secondary = Item.SecondaryColor.ReinterpretAsLinear();
	const FLinearColor TriedPrimary = PrimaryColorOverrides.FindRef(Item.Category);
	const FLinearColor TriedSecondary = SecondaryColorOverrides.FindRef(Item.Category);
	const UPG2FighterProfile* Profile = Boxer->FighterProfile;
	const FFighterInventoryItem* Owned = Profile ? Profile->Inventory.FindItem(Item.Category, Item.ItemUID) : nullptr;
	const auto TakeOwn = [&]
	{
		const UPG2FighterProfile::FItemColors Own = Profile->GetItemColors(Item.Category, Item.ItemUID);
		Primary = Own.Primary.ReinterpretAsLinear();
		Secondary = Own.Secondary.ReinterpretAsLinear();
	};
	if (bUseColorOverrides && Owned && Owned->IsOwned())
		TakeOwn();
	else if (TriedPrimary.A > 0.0f && TriedSecondary.A > 0.0f)
	{
		Primary = TriedPrimary;
		Secondary = TriedSecondary;
	}
	else if (Owned && Owned->PrimaryColor.A > 0)
		TakeOwn();
	SetPartColors(Item.Category, Primary, IsHair(Item.Category) ? FLinearColor::White : Secondary);
}
