#pragma once

#include "Appearance/PG2BoxerMaterialsData.h"
#include "Fighter/PG2FighterAppearance.h"
#include "Fighter/PG2FighterMorphs.h"
#include "World/ActorComponent.h"
#include "World/TimerManager.h"
#include "PG2CustomizationComponent.generated.h"

class APG2Boxer;
class UMaterialInstanceDynamic;
class UMaterialInterface;
class UParticleSystem;
class UParticleSystemComponent;
class UPG2AssetItem;
class UPG2ContentLoader;
class UPG2ContentLoaderPackage;
class UPG2ControllerItems;
class UPG2FighterProfile;
class USkeletalMesh;
class USkeletalMeshComponent;
class UTexture;
enum class EPG2AssetStatus : uint8;
struct FCustomizable;

/** Whether everything was there, and what was asked for. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FOnAppearanceLoaded, bool, UPG2ContentLoaderPackage*);

/** Dresses one boxer: skin and face, hair, clothes and tattoos of his fighter, and what the fight did to him. */
UCLASS()
class UPG2CustomizationComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	using ESlot = ECustomizableAppearanceType;

	UPG2CustomizationComponent();

	// clang-format off
	UPROPERTY() APG2Boxer* Boxer;
	UPROPERTY() UPG2ControllerItems* ControllerItems;
	UPROPERTY() UTexture* DefaultTattoo;
	UPROPERTY() FBoxerMaterialsData MaterialSlots;
	// What the boxer has on when a slot is empty.
	UPROPERTY() USkeletalMesh* DefaultGlovesMesh;
	UPROPERTY() USkeletalMesh* DefaultPantsMesh;
	UPROPERTY() USkeletalMesh* DefaultShoesMesh;
	UPROPERTY() USkeletalMesh* DefaultMeshBody;
	UPROPERTY() USkeletalMesh* DefaultMeshCloak;
	// clang-format on

	FOnAppearanceLoaded OnAppearanceLoaded;
	/** Something of what a profile has him wear isn't there yet. */
	bool IsDressing() const { return bDressingFromProfile; }
	/** Colours come from what the fighter owns. */
	bool bUseColorOverrides = false;
	/** Colours that a screen tries on. They count when they can be seen. */
	TMap<ESlot, FLinearColor> PrimaryColorOverrides;
	TMap<ESlot, FLinearColor> SecondaryColorOverrides;

	void Initialize(UPG2ContentLoader* Loader, UPG2ControllerItems* Items);
	void BindBoxer(APG2Boxer* NewBoxer);
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;

	// --- Dressing

	/** With the flag, skin and face stay as they are. */
	void LoadFromProfile(UPG2FighterProfile* Profile, bool bKeepAppearance = false);
	/** Tries one item on. Without force, nothing happens to an item that is worn already. */
	void EquipItem(const FCustomizable* Item, bool bForce = false);
	/** The same for another slot than the catalogue's: tattoos fit both arms. */
	void EquipItemInSlot(const FCustomizable* Item, ESlot Slot, bool bForce);
	void ApplyItems(const TArray<UPG2AssetItem*>& Entries);
	void ClearPart(ESlot Slot) { SetPart(Slot, nullptr); }
	void CancelPendingLoads();
	const FCustomizable* GetWornItem(ESlot Slot) const { return EquippedItems.FindRef(Slot); }
	UFUNCTION(BlueprintPure)
	bool HasDefaultBody() const;

	// Null empties the slot.
	void SetPart(ESlot Slot, UObject* Asset);
	void SetHair(APG2Boxer* Target, UObject* Asset);
	void SetBeard(APG2Boxer* Target, UObject* Asset);
	void SetMoustache(APG2Boxer* Target, UObject* Asset);
	void SetGloves(APG2Boxer* Target, UObject* Asset);
	void SetPants(APG2Boxer* Target, UObject* Asset);
	void SetBoots(APG2Boxer* Target, UObject* Asset);
	void SetChestTattoo(APG2Boxer* Target, UObject* Asset);
	void SetBackTattoo(APG2Boxer* Target, UObject* Asset);
	void SetRightTattoo(APG2Boxer* Target, UObject* Asset);
	void SetLeftTattoo(APG2Boxer* Target, UObject* Asset);
	void SetBody(APG2Boxer* Target, UObject* Asset);
	void SetCloak(APG2Boxer* Target, UObject* Asset);

	// --- Materials

	void SetPartColors(ESlot Slot, const FLinearColor& Primary, const FLinearColor& Secondary);
	void SetPartMaterialParameter(ESlot Slot, const FLinearColor& Color);
	void SetPartSecondaryColor(ESlot Slot, const FLinearColor& Color);
	/** From 0 to 1. */
	void SetSkinTone(float Tone);
	void SetEyeColor(int32 Index);
	void SetRace(EFighterRace Race, bool bKeepMorphs, UPG2FighterProfile* Profile);
	void SetRimLight(float Strength);
	void SetSweat(float Intensity);
	void ApplyBodyBlend(float Blend);
	void SetBodyBlend(float Blend);
	void SetMorphGroup(float Value);
	/** By what the boxer is best at: strength 1, stamina 2, speed 3, health 4. */
	void SetBodyNormalMaps(int32 BodyType);
	void ApplyMorphs(const FFighterMorphs& Morphs);
	/** Shows what the running fight did to the face. */
	UFUNCTION(BlueprintCallable)
	void SetBloodMaterials();

private:
	using FSetPart = void (UPG2CustomizationComponent::*)(APG2Boxer*, UObject*);

	UPROPERTY()
	UPG2ContentLoader* ContentLoader;
	// What was asked for last. Earlier wishes may come later.
	UPROPERTY()
	UPG2ContentLoaderPackage* WantedSkin;
	UPROPERTY()
	UPG2ContentLoaderPackage* WantedMuscles;
	/** Has every slot. The items belong to the catalogue. */
	TMap<ESlot, const FCustomizable*> EquippedItems;
	bool bDressingFromProfile = false;
	/** Somebody else's, on the fighter's own body. */
	bool bSkinPainted = false;
	bool bRobeTriedOn = false;
	bool bGlovesHaveParticle = false;
	bool bPantsHaveParticle = false;
	bool bBootsHaveParticle = false;
	FTimerHandle ParticleTimer;

	static FSetPart GetSetter(ESlot Slot);
	void EmptySlots();
	void FindServices();
	void TakeItemsFromProfile(const UPG2FighterProfile& Profile);
	void ApplyBaseAppearance(UPG2FighterProfile& Profile);
	void RequestEquippedItemAssets();
	UPG2ContentLoaderPackage* CreateItemPackage(bool bFromProfile);
	void OnItemsLoaded(UPG2ContentLoaderPackage* Package, bool bFromProfile);
	void OnItemsFailed(UPG2ContentLoaderPackage* Package, EPG2AssetStatus Status, bool bFromProfile);
	/** Null for an item that the content has nothing of: the boxer's own clothes take its colours. */
	void ApplyItem(const FCustomizable& Item, UObject* Asset);
	void ApplyArmTattoo(const FCustomizable& Item, UObject* Asset);
	void ApplyItemColors(const FCustomizable& Item);
	bool IsBodyWorn() const;
	bool IsOwnSkinCovered() const;

	void RequestItemParticles(const TArray<UPG2AssetItem*>& Entries);
	void OnItemParticlesLoaded(UPG2ContentLoaderPackage* Package);
	void SetItemParticle(ESlot Slot, UParticleSystem* Template);
	void UpdateParticles();

	USkeletalMeshComponent* GetMesh(ESlot Slot) const;
	void WearMesh(USkeletalMeshComponent* Component, UObject* Asset, USkeletalMesh* Default);
	void SetFacialHair(USkeletalMeshComponent* Component, int32 BodyElement, UObject* Asset);
	void SetTattoo(int32 Element, UObject* Texture);
	/** Made when the element has none that can be changed. Null without a material. */
	static UMaterialInstanceDynamic* GetDynamicMaterial(USkeletalMeshComponent* Component, int32 Element);
	void SetColor(ESlot Slot, const FName& Parameter, const FLinearColor& Color);
	void SetInk(ESlot Slot, const FLinearColor& Color);
	void SetBrowColor(const FLinearColor& HairColor);
	/** On every element of the body that has it. */
	void SetBodyScalar(const FName& Parameter, float Value, bool bOnlyChanged);

	UPG2ContentLoaderPackage* CreateMaterialPackage(
		void (UPG2CustomizationComponent::*OnLoaded)(UPG2ContentLoaderPackage*));
	void ReplaceSkin(USkeletalMeshComponent& Body, int32 Element, UMaterialInterface* Skin) const;
	void OnRaceLoaded(UPG2ContentLoaderPackage* Package);
	void LoadBodyNormalMaps(int32 BodyType);
	void OnNormalMapsLoaded(UPG2ContentLoaderPackage* Package);
};
