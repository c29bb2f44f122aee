#include "Customization/PG2PanelFighterCreatorFace.h"

#include "Controls/PG2ControlSlider.h"
#include "Customization/PG2PanelFighterCreatorFaceCategories.h"
#include "Customization/PG2PanelFighterCreatorFaceDetail.h"
#include "Customization/PG2PanelFighterCreatorHairColorPicker.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/TWHUD.h"
#include "Menu/PG2SceneManager.h"

namespace
{
using enum EFighterCreatorAttribute;

struct FFaceSection
{
	/** As in FaceSliders. */
	int32 Category;
	const TCHAR* TextKey;
	const TCHAR* ReportName;
	const TCHAR* Icon;
};
constexpr FFaceSection FaceSections[] = {
	{0, TEXT("EYES"), TEXT("Eyes"), TEXT("IT_icon_face_section_eyes")},
	{2, TEXT("NOSE"), TEXT("Nose"), TEXT("IT_icon_face_section_nose")},
	{5, TEXT("HEAD"), TEXT("Head"), TEXT("IT_icon_face_section_head")},
	{1, TEXT("MOUTH"), TEXT("Mouth"), TEXT("IT_icon_face_section_mouth")},
	{4, TEXT("JAW"), TEXT("Jaw"), TEXT("IT_icon_face_section_jaw")},
	{3, TEXT("EARS"), TEXT("Ears"), TEXT("IT_icon_face_section_ear")},
};

/** By attribute; the first one has no slider. */
const TCHAR* const SliderTexts[] = {nullptr, TEXT("EYEBROWS POSITION"), TEXT("EYEBROWS SIZE"),
	TEXT("EYEBROWS ROTATION"), TEXT("ATTITUDE"), TEXT("NOSE POSITION"), TEXT("TIP POSITION"), TEXT("NOSE SIZE"),
	TEXT("NOSE WIDTH"), TEXT("NOSE ROTATION"), TEXT("HEAD HEIGHT"), TEXT("HEAD WIDTH"), TEXT("CONVEXITY"),
	TEXT("CHEEK WIDTH"), TEXT("MOUTH POSITION"), TEXT("MOUTH SIZE"), TEXT("MOUTH WIDTH"), TEXT("LIPS THICKNESS"),
	TEXT("JAW POSITION"), TEXT("JAW WIDTH"), TEXT("JAW HEIGHT"), TEXT("PROTRUSION"), TEXT("EARS WIDTH"),
	TEXT("EARS SIZE")};
}

void UPG2PanelFighterCreatorFace::Build()
{
	Sliders.SetNum(FaceSliders::Count + 1);
	SectionChanged.Init(false, GetArrayCount(FaceSections));
	Categories = Make<UPG2PanelFighterCreatorFaceCategories>(this);
	Categories->OnSectionPressed.BindWeakLambda(this, [this](int32 Index) { ShowSection(Sections[Index]); });
	Categories->OnColorPressed.BindUObject(this, &UPG2PanelFighterCreatorFace::OpenColorPicker);
	for (int32 Index = 0; Index < GetArrayCount(FaceSections); ++Index)
		MakeSection(Index);
	GetEyes()->OnEyeColorSelected.BindWeakLambda(this,
		[this](int32 Index)
		{
			bEyeColorChanged = true;
			if (APG2SceneManager* Scene = APG2SceneManager::Get())
				Scene->SetEyesColor(static_cast<uint8>(Index));
		});
	ColorPicker = Make<UPG2PanelFighterCreatorHairColorPicker>(this);
	LoadFromFighter();
	ShowSection(nullptr);
}

void UPG2PanelFighterCreatorFace::MakeSection(int32 Index)
{
	const FFaceSection& Row = FaceSections[Index];
	UPG2PanelFighterCreatorFaceDetail* Section = Make<UPG2PanelFighterCreatorFaceDetail>(this);
	Section->SetTitle(GetCreatorText(Row.TextKey), Row.Icon);
	Sections.Add(Section);
	if (Index == 0)
		Section->AddEyeColors();
	for (const EFighterCreatorAttribute Attribute : FaceSliders::GetSliders(Row.Category))
	{
		const int32 Number = static_cast<int32>(Attribute);
		UPG2ControlSlider* Slider = Section->AddSlider(GetCreatorText(SliderTexts[Number]));
		Slider->OnValueChanged.AddWeakLambda(this,
			[Attribute](UPG2ControlSlider*, float X, float)
			{
				if (APG2SceneManager* Scene = APG2SceneManager::Get())
					Scene->SetFaceAttributeMorph(Attribute, X);
			});
		Slider->OnReleased.AddWeakLambda(this, [this, Index](UPG2ControlSlider*) { SectionChanged[Index] = true; });
		Sliders[Number] = Slider;
	}
	Section->PlaceSliders();
}

float UPG2PanelFighterCreatorFace::GetFaceAttributeSliderValue(EFighterCreatorAttribute Attribute) const
{
	if (Attribute == FAS_EyesColor)
		return static_cast<float>(GetEyes()->GetEyeColor());
	const int32 Number = static_cast<int32>(Attribute);
	return Sliders.IsValidIndex(Number) ? FMath::Clamp(Sliders[Number]->GetValue().X, 0.0f, 1.0f) : 0.0f;
}

void UPG2PanelFighterCreatorFace::SetFaceAttributeSliderValue(EFighterCreatorAttribute Attribute, float Value)
{
	const int32 Number = static_cast<int32>(Attribute);
	if (Attribute == FAS_EyesColor)
		GetEyes()->SetEyeColor(FMath::TruncToInt(Value), true);
	else if (Sliders.IsValidIndex(Number))
		Sliders[Number]->SetValueX(Value);
}

void UPG2PanelFighterCreatorFace::LoadFromMorphs(const FFighterMorphs& Morphs)
{
	for (int32 Number = 1; Number < Sliders.Num(); ++Number)
		Sliders[Number]->SetValueX(FaceSliders::GetValue(static_cast<EFighterCreatorAttribute>(Number), Morphs));
}

void UPG2PanelFighterCreatorFace::LoadFromFighter()
{
	if (!GetFighter())
		return;
	LoadFromMorphs(GetFighter()->GetPlayerMorphs());
	GetEyes()->SetEyeColor(GetFighter()->GetEyesColorIndex(), false);
	ColorPicker->MarkColor();
}

void UPG2PanelFighterCreatorFace::RandomizeEyeColor()
{
	GetEyes()->RandomEyeColor();
}

// --- Parts of the face

void UPG2PanelFighterCreatorFace::ShowSection(UPG2FighterCreatorPage* Section)
{
	if (CurrentSection)
		CurrentSection->SetActive(false);
	CurrentSection = Section ? Section : Categories;
	CurrentSection->SetActive(true);
	if (!Section)
		Categories->RefreshTiles(*this);
	OnSectionChanged.ExecuteIfBound();
}

bool UPG2PanelFighterCreatorFace::HasOpenSection() const
{
	return CurrentSection != Categories;
}

bool UPG2PanelFighterCreatorFace::CloseSection()
{
	if (CurrentSection == Categories)
		return false;
	ShowSection(nullptr);
	return true;
}

bool UPG2PanelFighterCreatorFace::IsItemEquipped(ECustomizableAppearanceType Category) const
{
	return GetFighter() && GetFighter()->GetEquippedItem(Category);
}

void UPG2PanelFighterCreatorFace::OpenColorPicker(ECustomizableAppearanceType Category)
{
	if (!IsItemEquipped(Category))
		return;
	ColorPicker->SetCategory(Category);
	ShowSection(ColorPicker);
}

void UPG2PanelFighterCreatorFace::OnSectionShown()
{
	LoadFromFighter();
	ShowSection(nullptr);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_Face_FC);
}

FString UPG2PanelFighterCreatorFace::ChangedSectionsText() const
{
	TArray<FString> Names;
	for (int32 Index = 0; Index < SectionChanged.Num(); ++Index)
	{
		if (SectionChanged[Index])
			Names.Add(FaceSections[Index].ReportName);
	}
	return Names.IsEmpty() ? FString(TEXT("None")) : FString::Join(Names, TEXT(", "));
}

void UPG2PanelFighterCreatorFace::ClearChangedFlags()
{
	SectionChanged.Init(false, SectionChanged.Num());
	bEyeColorChanged = false;
}
