#include "Menu/PG2SceneManager.h"

#include "Appearance/FaceSliders.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Customization/PG2PanelFighterCreatorBody.h"
#include "Customization/PG2PanelFighterCreatorFace.h"
#include "Customization/PG2PanelFighterCreatorSpecializationCategories.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"

namespace
{
constexpr int32 RaceCount = 4;

/** The class that suits each race best. */
constexpr int32 RaceClasses[RaceCount] = {2, 3, 1, 4};

uint8 ToByte(float Share)
{
	return static_cast<uint8>(FMath::Clamp(Share, 0.0f, 1.0f) * 255.0f);
}
}

void APG2SceneManager::SetAppearancePanels(UPG2PanelFighterCreatorFace* Face, UPG2PanelFighterCreatorBody* Body,
	UPG2PanelFighterCreatorSpecializationCategories* Specialization)
{
	FacePanel = Face;
	BodyPanel = Body;
	SpecializationPanel = Specialization;
}

UPG2FighterProfile* APG2SceneManager::GetShownFighter() const
{
	return IsValid(MenuBoxer) ? MenuBoxer->FighterProfile : nullptr;
}

void APG2SceneManager::SetFaceAttributeMorph(EFighterCreatorAttribute Attribute, float Value)
{
	if (UPG2FighterProfile* Fighter = GetShownFighter())
		FaceSliders::Apply(Attribute, Value, *Fighter);
}

void APG2SceneManager::WriteFaceSliders(int32 Category)
{
	for (const EFighterCreatorAttribute Slider : FaceSliders::GetSliders(Category))
		SetFaceAttributeMorph(Slider, FacePanel->GetFaceAttributeSliderValue(Slider));
}

void APG2SceneManager::RandomizeFaceCategory(int32 Category)
{
	if (!FacePanel)
		return;
	for (const EFighterCreatorAttribute Slider : FaceSliders::GetSliders(Category))
		FacePanel->SetFaceAttributeSliderValue(Slider, FMath::FRand());
	WriteFaceSliders(Category);
}

void APG2SceneManager::RandomizeAppearance(int32 Kind)
{
	if (Kind == 0 && BodyPanel)
		BodyPanel->Randomize();
	if (Kind != 1 || !FacePanel)
		return;
	FacePanel->RandomizeEyeColor();
	for (int32 Category = 0; Category < FaceSliders::CategoryCount; ++Category)
		RandomizeFaceCategory(Category);
}

void APG2SceneManager::WearFirstItems(FFighterAppearance& Appearance) const
{
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2FighterCreatorStatsManager* Creator = Game ? Game->GetFighterCreatorStatsManager() : nullptr;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Creator || !Catalogue)
		return;
	TArray<const FCustomizable*> Items;
	for (const FString& ItemUID : Creator->GetDefaultItems())
		Items.Add(Catalogue->FindItem(ItemUID));
	Items.Append(Creator->GetRaceItems(Appearance.Race));
	for (const FCustomizable* Item : Items)
	{
		if (Item)
			Appearance.SetItem(Item->Category, Item->ItemUID);
	}
}

void APG2SceneManager::SetRace(int32 Race)
{
	const bool bKnown = Race >= 0 && Race < RaceCount;
	if (bKnown)
		CurrentRace = Race;
	UPG2FighterProfile* Fighter = GetShownFighter();
	if (!Fighter)
		return;
	const EFighterRace Shown = static_cast<EFighterRace>(CurrentRace + static_cast<int32>(EFighterRace::EFR_White));
	Fighter->Appearance.SetRace(Shown);
	if (BodyPanel)
		SetSkinTone(BodyPanel->GetSkinToneValue());

	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const bool bNewFighter =
		bCreatorMode && (!Game || !Game->GetMenuManager() || !Game->GetMenuManager()->IsProfileCreated());
	if (bNewFighter && FacePanel)
	{
		for (int32 Category = 0; Category < FaceSliders::CategoryCount; ++Category)
			WriteFaceSliders(Category);
	}
	if (bKnown && SpecializationPanel)
		SpecializationPanel->SelectClass(RaceClasses[Race], bNewFighter);

	if (bCreatorMode && bKnown)
	{
		WearFirstItems(Fighter->Appearance);
		MenuBoxer->CustomizationComponent->LoadFromProfile(Fighter, true);
	}
	MenuBoxer->CustomizationComponent->SetRace(Shown, false, Fighter);
	if (const UPG2FighterCreatorStatsManager* Creator = Game ? Game->GetFighterCreatorStatsManager() : nullptr)
		SetEyesColor(Creator->GetRaceEyeColor(Shown));
}

void APG2SceneManager::SetSkinTone(float Value)
{
	if (UPG2FighterProfile* Fighter = GetShownFighter())
		Fighter->Appearance.SetSkinTone(ToByte(Value));
}

void APG2SceneManager::SetEyesColor(uint8 Value)
{
	if (UPG2FighterProfile* Fighter = GetShownFighter())
		Fighter->Appearance.SetEyesColor(Value);
}
