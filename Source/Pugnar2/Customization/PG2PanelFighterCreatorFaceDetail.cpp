#include "Customization/PG2PanelFighterCreatorFaceDetail.h"

#include "Appearance/FaceSliders.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2SceneManager.h"

static constexpr float RestingScale = 0.7f;

void UPG2PanelFighterCreatorFaceDetail::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorFaceDetail(LayoutsArray);
	Frame = UTWHUDObject::Create(this, TEXT("area_tiles"));
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
}

void UPG2PanelFighterCreatorFaceDetail::SetTitle(const FString& Title, const TCHAR* Icon)
{
	UTWHUDObject* Place = UTWHUDObject::Create(Frame, TEXT("area_icon_face_section"));
	Place->AnchorLeftToParentLayout();
	UTWHUDTextBox::Create(Frame, TEXT("area_text_face_section_title"), Title,
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
	UTWHUDImage::Create(Frame, NAME_None, GetAssets()->GetImageId(Icon))->AlignTo(Place, {0.5f, 0.5f}, {0.5f, 0.5f});
}

UPG2ControlSlider* UPG2PanelFighterCreatorFaceDetail::AddSlider(const FString& Caption)
{
	UTWHUDObject* Row = UTWHUDObject::Create(Frame, TEXT("area_face_section"));
	Row->ScaleWidthByHUDFactor();
	Rows.Add(Row);
	return MakeSlider(Row, TEXT("area_text_slider_name"), TEXT("volume_bar"), Caption);
}

void UPG2PanelFighterCreatorFaceDetail::PlaceSliders()
{
	const UTWHUDObject* Room = UTWHUDObject::Create(Frame, TEXT("area_sliders"));
	// The colours of the eyes come first.
	const float Top = EyeColorButtons.IsEmpty() ? 0.0f : Rows[0]->GetSize().Y;
	const float Step = (Room->GetSize().Y - Top) / static_cast<float>(Rows.Num());
	const float Gap = Step - Rows[0]->GetSize().Y;
	for (int32 Index = 0; Index < Rows.Num(); ++Index)
		Rows[Index]->SetPositionY(Room->GetPosition().Y + Top + Step * static_cast<float>(Index) + Gap / 2.0f);
}

// --- Eyes

void UPG2PanelFighterCreatorFaceDetail::AddEyeColors()
{
	for (int32 Index = 0; Index < GetArrayCount(FaceSliders::EyeColors); ++Index)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(Frame, *FString::Printf(TEXT("area_eye_big_%d"), Index + 1));
		Button->bAnimateOnTouch = false;
		Button->bUseRenderTransform = true;
		UTWHUDImage* Iris = UTWHUDImage::Create(Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_img_eye_colour")));
		Iris->SetSize(Button->GetSize());
		Iris->SetColor(FaceSliders::EyeColors[Index].ReinterpretAsLinear());
		UTWHUDImage::Create(Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_img_eye_middle")))
			->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
		Button->OnReleased.AddUObject(this, &UPG2PanelFighterCreatorFaceDetail::SelectEyeColorButton);
		EyeColorButtons.Add(Button);
		Button->Scale = FVector2D(Index == SelectedEyeColor ? 1.0f : RestingScale);
	}
}

void UPG2PanelFighterCreatorFaceDetail::ResizeEye(int32 Index, float Scale)
{
	UTWHUDButton* Button = EyeColorButtons[Index];
	Owner->TweenManager->AddOrReplaceTween(
		Button, TEXT("EnlargeEye"), &Button->Scale, Button->Scale, FVector2D(Scale), {.Duration = 0.2f});
}

void UPG2PanelFighterCreatorFaceDetail::SelectEyeColorButton(UTWHUDButton* Button)
{
	const int32 Index = EyeColorButtons.Find(Button);
	if (Index == INDEX_NONE || Index == SelectedEyeColor)
		return;
	SetEyeColor(Index, false);
	OnEyeColorSelected.ExecuteIfBound(Index);
}

void UPG2PanelFighterCreatorFaceDetail::SetEyeColor(int32 Index, bool bApply)
{
	if (EyeColorButtons.IsEmpty())
		return;
	const int32 Wanted = FMath::Clamp(Index, 0, EyeColorButtons.Num() - 1);
	if (Wanted != SelectedEyeColor)
	{
		ResizeEye(SelectedEyeColor, RestingScale);
		ResizeEye(Wanted, 1.0f);
	}
	SelectedEyeColor = Wanted;
	if (APG2SceneManager* Scene = bApply ? APG2SceneManager::Get() : nullptr)
		Scene->SetEyesColor(static_cast<uint8>(Wanted));
}

void UPG2PanelFighterCreatorFaceDetail::RandomEyeColor()
{
	SetEyeColor(FMath::RandHelper(EyeColorButtons.Num()), true);
}

void UPG2PanelFighterCreatorFaceDetail::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	if (bNewActive && GetFighter())
		SetEyeColor(GetFighter()->GetEyesColorIndex(), false);
}
