#include "Customization/PG2PanelFighterCreatorBody.h"

#include "Career/OpponentFighter.h"
#include "Controls/PG2ControlImage3d.h"
#include "Controls/PG2ControlSlider.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2SceneManager.h"

namespace
{
struct FSkinType
{
	const TCHAR* Area;
	const TCHAR* TextKey;
};
constexpr FSkinType SkinTypes[] = {
	{TEXT("area_skin_type_1"), TEXT("CAUCASIAN")},
	{TEXT("area_skin_type_2"), TEXT("ASIAN")},
	{TEXT("area_skin_type_3"), TEXT("AFROAMERICAN")},
	{TEXT("area_skin_type_4"), TEXT("LATINO")},
};
}

void UPG2PanelFighterCreatorBody::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorBody(LayoutsArray);
	for (const FSkinType& Type : SkinTypes)
	{
		const int32 Index = SkinTypeTiles.Num();
		UTWHUDButton* Tile = MakeSkinTypeTile(Type.Area, Type.TextKey);
		Tile->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { SelectSkinType(Index); });
		SkinTypeTiles.Add(Tile);
	}
	MarkChoice(SkinTypeTiles[0]);

	UTWHUDButton* ToneTile = MakeTileButton(TEXT("area_skin_tone"));
	ToneTile->bAnimateOnTouch = false;
	SkinToneSlider =
		MakeSlider(ToneTile, TEXT("area_text_slider_name"), TEXT("volume_bar"), GetCreatorText(TEXT("SKIN TONE")));
	SkinToneSlider->OnValueChanged.AddWeakLambda(this,
		[](UPG2ControlSlider*, float X, float)
		{
			if (APG2SceneManager* Scene = APG2SceneManager::Get())
				Scene->SetSkinTone(X);
		});
	SkinToneSlider->OnReleased.AddWeakLambda(this, [this](UPG2ControlSlider*) { bChanged = true; });
}

UTWHUDButton* UPG2PanelFighterCreatorBody::MakeSkinTypeTile(const TCHAR* Area, const TCHAR* TextKey)
{
	UTWHUDButton* Tile = MakeTileButton(Area);
	const FVector2D TileSize = Tile->GetSize();
	UPG2ControlImage3d* Portrait = UPG2ControlImage3d::Create(Tile, NAME_None);
	Portrait->SetSize(FVector2D(0.8f * TileSize.Y));
	Portrait->AlignToParent({0.5f, 0.8f}, {0.5f, 1.0f});
	Portrait->bInputEnabled = false;
	Portraits.Add(Portrait);
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Tile, NAME_None, GetCreatorText(TextKey), {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered});
	Text->SetSize(TileSize * FVector2D(1.0f, 0.18f));
	Text->SetPositionY(0.8f * TileSize.Y);
	return Tile;
}

void UPG2PanelFighterCreatorBody::ShowPortraits()
{
	const APG2SceneManager* Scene = APG2SceneManager::Get();
	const FCustomizable* Gloves =
		GetFighter() ? GetFighter()->GetEquippedItem(ECustomizableAppearanceType::ECAT_Gloves) : nullptr;
	for (int32 Type = 0; Gloves && Type < Portraits.Num(); ++Type)
	{
		FPG2RenderIconCustomParameters Looks;
		Looks.bApplyAppearance = true;
		Looks.Appearance = GetFighter()->Appearance;
		Looks.Appearance.Race = static_cast<EFighterRace>(Type + static_cast<int32>(EFighterRace::EFR_White));
		Looks.Appearance.SkinTone = 127;
		if (Scene && Scene->bCreatorMode)
			Scene->WearFirstItems(Looks.Appearance);
		Looks.BoxerItems = DescribeItems(*GetFighter(), Looks.Appearance);
		Portraits[Type]->SetItem(Gloves, 0, FString::Printf(TEXT("CareerNewIcon Origin%d"), Type), &Looks);
	}
}

float UPG2PanelFighterCreatorBody::GetSkinToneValue() const
{
	return SkinToneSlider->GetValue().X;
}

void UPG2PanelFighterCreatorBody::SelectSkinType(int32 Type)
{
	APG2SceneManager* Scene = APG2SceneManager::Get();
	if (Type == SelectedSkinType || !SkinTypeTiles.IsValidIndex(Type))
		return;
	SelectedSkinType = Type;
	bChanged = true;
	MarkChoice(SkinTypeTiles[Type]);
	if (!Scene)
		return;
	Scene->SetRace(Type);
	if (Scene->bCreatorMode)
		MoveSkinTone(0.5f);
	OnSkinTypeSelected.ExecuteIfBound();
}

void UPG2PanelFighterCreatorBody::MoveSkinTone(float Value)
{
	SkinToneSlider->SetValueX(Value);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->SetSkinTone(Value);
}

void UPG2PanelFighterCreatorBody::ResetSkinType()
{
	SelectSkinType(0);
}

void UPG2PanelFighterCreatorBody::Randomize()
{
	// Once in five times the type stays.
	SelectSkinType(FMath::RandHelper(SkinTypeTiles.Num() + 1));
	MoveSkinTone(FMath::FRand());
	bChanged = false;
}

void UPG2PanelFighterCreatorBody::LoadFromFighter()
{
	const UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	SkinToneSlider->SetValueX(Fighter->GetSkinTone() / 255.0f);
	const int32 Type = static_cast<int32>(Fighter->GetRace()) - static_cast<int32>(EFighterRace::EFR_White);
	if (!SkinTypeTiles.IsValidIndex(Type))
		return;
	SelectedSkinType = Type;
	MarkChoice(SkinTypeTiles[Type]);
}

void UPG2PanelFighterCreatorBody::OnSectionShown()
{
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_Body);
	LoadFromFighter();
	ShowPortraits();
}
