#include "Customization/PG2PanelFighterCreatorSpecializationCategories.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2PanelSingleFighterStat.h"
#include "Controls/PG2ControlSlider.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
const FName ShowTween(TEXT("FCreatorStatsShow")), HideTween(TEXT("FCreatorStatsHide"));

struct FClassTile
{
	const TCHAR* Area;
	const TCHAR* TextKey;
	EFighterStat Stat;
};
/** From class 1 on. */
constexpr FClassTile ClassRows[] = {
	{TEXT("area_specialization_frame_tile_1"), TEXT("STRENGTH"), EFighterStat::EFS_Strength},
	{TEXT("area_specialization_frame_tile_2"), TEXT("STAMINA"), EFighterStat::EFS_Stamina},
	{TEXT("area_specialization_frame_tile_3"), TEXT("SPEED"), EFighterStat::EFS_Speed},
	{TEXT("area_specialization_frame_tile_4"), TEXT("HEALTH"), EFighterStat::EFS_Health},
};

struct FSkillRow
{
	const TCHAR* IconArea;
	const TCHAR* NameArea;
	const TCHAR* DescriptionArea;
};
constexpr FSkillRow SkillRows[] = {
	{TEXT("area_icon_name_of_specialmoves"), TEXT("area_text_name_of_specialmoves"),
		TEXT("area_text_specialmoves_description")},
	{TEXT("area_icon_name_of_perks"), TEXT("area_text_name_of_perks"), TEXT("area_text_perks_description")},
};

/** Puts the values in the places that the text has for them. */
FString FillInNumbers(FString Text, const FString& Values)
{
	TArray<FString> Numbers;
	Values.ParseIntoArray(Numbers, TEXT(","));
	for (const FString& Number : Numbers)
	{
		FString Before, After;
		if (!Text.Split(TEXT("<X>"), &Before, &After) && !Text.Split(TEXT("<number>"), &Before, &After))
			break;
		Text = Before + Number + After;
	}
	return Text;
}
}

void UPG2PanelFighterCreatorSpecializationCategories::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorSpecializationCategories(LayoutsArray);
	GetAssets()->FillLayoutPanelMenuCarrierPlayerStats(LayoutsArray);
	MakeClassTiles();
	MakeSkills();
	MakeSliders();
	MakeStatsPanel();
}

void UPG2PanelFighterCreatorSpecializationCategories::MakeClassTiles()
{
	constexpr FTilePattern Pattern = {TEXT("area_specialization_frame_tile_1"),
		TEXT("area_text_name_of_specialization"), TEXT("area_icon_name_of_specialization")};
	for (int32 Index = 0; Index < GetArrayCount(ClassRows); ++Index)
	{
		const FClassTile& Row = ClassRows[Index];
		UTWHUDButton* Tile =
			MakeTile(Pattern, Row.Area, GetText(TEXT("CAREER"), Row.TextKey), GetStatIconName(Row.Stat));
		Tile->OnReleased.AddWeakLambda(this,
			[this, Index](UTWHUDButton*)
			{
				SelectClass(Index + 1, true);
				if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
					Boxer->PlayGesture(TEXT("MenuBoxer01"));
			});
		ClassTiles.Add(Tile);
	}
}

void UPG2PanelFighterCreatorSpecializationCategories::MakeSkills()
{
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_specialization_icons_description_frame"));
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	for (const FSkillRow& Row : SkillRows)
	{
		UTWHUDImage* Icon = UTWHUDImage::Create(Frame, Row.IconArea, INDEX_NONE, EHOAP_LEFT);
		SkillIcons.Add(Icon);
		SkillNames.Add(UTWHUDTextBox::Create(Frame, Row.NameArea, FString(),
			{.Font = GetAssets()->FontHandle52,
				.Alignment = TBA_Left | TBA_Middle,
				.Color = PaletteGold,
				.AdjustPosition = EHOAP_LEFT}));
		SkillDescriptions.Add(UTWHUDTextBox::Create(Frame, Row.DescriptionArea, FString(),
			{.Font = GetAssets()->FontHandle32,
				.bWraps = true,
				.Alignment = TBA_Left | TBA_Top,
				.Color = PaletteGrey70,
				.AdjustPosition = EHOAP_LEFT}));
	}
}

void UPG2PanelFighterCreatorSpecializationCategories::MakeSliders()
{
	// Side by side below the skills.
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_specialization_slider_frame"));
	const UTWHUDObject* Skills = SkillIcons[0]->Parent;
	const float Gap = 14.0f * Owner->UIScale;
	const float Bottom = Frame->GetPosition().Y + Frame->GetSize().Y;
	const float Top = Skills->GetPosition().Y + Skills->GetSize().Y + Gap;
	Frame->SetPosition({Skills->GetPosition().X, Top});
	Frame->SetSize({Skills->GetSize().X, Bottom - Top});
	MakeTileFace(Frame);

	const auto MakeHalf = [&](const TCHAR* TextKey, float Left)
	{
		const FVector2D Half = Frame->GetSize() * FVector2D(0.44f, 0.45f);
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(
			Frame, NAME_None, GetCreatorText(TextKey), {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered});
		Text->SetSize(Half);
		Text->SetPosition({Left * Frame->GetSize().X, 0.06f * Frame->GetSize().Y});
		FSliderSetup Setup;
		Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
		Setup.InitialValue = {0.5f, 0.0f};
		UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Frame, NAME_None, Setup);
		Slider->SetSize({Half.X, 42.0f * Owner->UIScale});
		Slider->SetPosition({Left * Frame->GetSize().X, 0.62f * Frame->GetSize().Y});
		Slider->OnReleased.AddWeakLambda(this, [this](UPG2ControlSlider*) { FadeStatsTo(0.0f); });
		return Slider;
	};
	MassSlider = MakeHalf(TEXT("MASS"), 0.04f);
	MassSlider->OnValueChanged.AddWeakLambda(this, [this](UPG2ControlSlider*, float X, float) { SetMass(X); });
	MuscleSlider = MakeHalf(TEXT("MUSCLE SCULPTURE"), 0.52f);
	MuscleSlider->OnValueChanged.AddWeakLambda(this, [this](UPG2ControlSlider*, float X, float) { SetMuscles(X); });
}

void UPG2PanelFighterCreatorSpecializationCategories::MakeStatsPanel()
{
	StatsPanel = UTWHUDObject::Create(this, TEXT("area_tile_player1"));
	StatsPanel->ScaleWidthByHUDFactor();
	StatsPanel->bInputEnabled = false;
	StatsPanel->Alpha = 0.0f;
	// Two by two below the knees: the body is what is being chosen.
	const FVector2D Column = StatsPanel->GetSize();
	StatsPanel->SetSize(Column * FVector2D(2.0f, 0.54f));
	MakeTileFace(StatsPanel);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		StatRows.Add(UPG2PanelSingleFighterStat::Create(StatsPanel, static_cast<EFighterStat>(Stat)));
	const FVector2D First = StatRows[0]->GetPosition(), Cell(Column.X, Column.Y / TrainedStatCount);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		StatRows[Stat]->SetPosition(First + Cell * FVector2D(Stat % 2, Stat / 2));
	StatsPanel->SetPositionY(StatsPanel->GetPosition().Y + Column.Y * 0.46f);
	StatsPanel->bUseRenderTransform = true;
	StatsPanel->Pivot = {0.0f, 1.0f};
	StatsPanel->Scale = FVector2D(0.78f);
}

// --- The choice

void UPG2PanelFighterCreatorSpecializationCategories::SetMass(float Value)
{
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->SetMorphGroup(Value);
}

void UPG2PanelFighterCreatorSpecializationCategories::SetMuscles(float Value)
{
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->SetBodyBlend(Value);
}

void UPG2PanelFighterCreatorSpecializationCategories::SelectClass(int32 Class, bool bReset)
{
	UPG2FighterProfile* Fighter = GetFighter();
	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	if (!ClassTiles.IsValidIndex(Class - 1) || !Fighter || !Creator)
		return;
	SelectedClass = Class;
	MarkChoice(ClassTiles[Class - 1]);
	Fighter->SetSpecialization(static_cast<EFighterSpecialization>(Class));
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->SetBodyNormalMaps(Class);

	StartStats = Creator->GetStats(true, UPG2FighterCreatorStatsManager::GetStatsType(Fighter->GetSpecialization()));
	// The gym knows only the first class's limits.
	EndStats = Creator->GetStats(false, EFighterStatsType::FighterStatsType_Powerhouse);
	if (bReset)
	{
		MassSlider->SetValueX(0.5f);
		MuscleSlider->SetValueX(0.5f);
		SetMass(0.5f);
		SetMuscles(0.5f);
		ApplyStartStats();
	}
	ShowSkills();
	ShowStats();
}

void UPG2PanelFighterCreatorSpecializationCategories::ApplyStartStats()
{
	for (int32 Stat = 0; Stat < FMath::Min(StartStats.Num(), TrainedStatCount) && GetFighter(); ++Stat)
		GetFighter()->SetStat(static_cast<EFighterStat>(Stat), StartStats[Stat]);
}

void UPG2PanelFighterCreatorSpecializationCategories::ShowSkills()
{
	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	const UPG2ControllerOnlineSettings* Texts = GetGameInstance()->GetControllerOnlineSettings();
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Catalogue || !Texts)
		return;
	const EFighterStatsType Type = UPG2FighterCreatorStatsManager::GetStatsType(GetFighter()->GetSpecialization());
	const auto Show = [&](int32 Row, const TCHAR* Group, const auto* Skill)
	{
		if (!Skill)
			return;
		constexpr const TCHAR* Kinds[] = {TEXT("SPECIAL MOVE"), TEXT("PERK")};
		SkillNames[Row]->SetText(
			::GetText(TEXT("ONBOARDING 1.3"), Kinds[Row]) + TEXT(": ") + Texts->GetGlossetText(Group, Skill->Name));
		SkillDescriptions[Row]->SetText(
			FillInNumbers(Texts->GetGlossetText(Group, Skill->Description), Skill->ForEachLvlDescValues));
		SkillIcons[Row]->SetImageIndex(
			GetAssets()->GetImageId(UPG2FighterCreatorStatsManager::GetItemIcon(Skill->IconID)), false, true);
	};
	Show(0, TEXT("SPECIALMOVES"), Catalogue->FindSpecialMove(Creator->GetSpecialMove(Type)));
	Show(1, TEXT("PERKS"), Catalogue->FindPerk(Creator->GetPerk(Type)));
}

void UPG2PanelFighterCreatorSpecializationCategories::ShowStats()
{
	int32 Most = 1;
	for (const int32 Value : EndStats)
		Most = FMath::Max(Most, Value);
	for (int32 Stat = 0; Stat < FMath::Min(StartStats.Num(), StatRows.Num()); ++Stat)
	{
		StatRows[Stat]->SetBar(static_cast<float>(StartStats[Stat]) / static_cast<float>(Most), 0.0f);
		StatRows[Stat]->StatTotalValueBox->SetText(
			FString::Printf(TEXT("%d/%d"), StartStats[Stat], EndStats.IsValidIndex(Stat) ? EndStats[Stat] : 0));
	}
	FadeStatsTo(1.0f);
	Owner->TweenManager->AddTween(StatsPanel, HideTween, &StatsPanel->Alpha, 1.0f, 0.0f,
		{.Duration = 0.6f, .Delay = 3.5f, .Method = InterpolationMethod_Smoothstep});
}

void UPG2PanelFighterCreatorSpecializationCategories::FadeStatsTo(float TargetAlpha)
{
	Owner->TweenManager->RemoveTweens(StatsPanel, ShowTween);
	Owner->TweenManager->RemoveTweens(StatsPanel, HideTween);
	Owner->TweenManager->AddTween(
		StatsPanel, ShowTween, &StatsPanel->Alpha, StatsPanel->Alpha, TargetAlpha, {.Duration = 0.4f});
}

void UPG2PanelFighterCreatorSpecializationCategories::Randomize()
{
	SelectClass(1 + FMath::RandHelper(ClassTiles.Num()), true);
	MassSlider->SetValueX(FMath::FRand());
	MuscleSlider->SetValueX(FMath::FRand());
	SetMass(MassSlider->GetValue().X);
	SetMuscles(MuscleSlider->GetValue().X);
}

void UPG2PanelFighterCreatorSpecializationCategories::OnSectionShown()
{
	StatsPanel->Alpha = 0.0f;
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_Body);
	const int32 Class = GetFighter() ? static_cast<int32>(GetFighter()->GetSpecialization()) : 0;
	SelectClass(ClassTiles.IsValidIndex(Class - 1) ? Class : 1, !ClassTiles.IsValidIndex(Class - 1));
	if (!GetFighter())
		return;
	const FFighterMorphs Morphs = GetFighter()->GetPlayerMorphs();
	MassSlider->SetValueX(Morphs.Morph_CHEST);
	MuscleSlider->SetValueX(Morphs.Morph_BELLY);
}
