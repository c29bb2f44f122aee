#include "MenuHUD/PG2MenuPanel.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Palette.h"
#include "UI/Canvas/Texture2D.h"

void UPG2MenuPanel::HandleBack()
{
	if (UPG2HUDNavigation* Navigation = GetNavigation())
		Navigation->ShowPanel(Navigation->GetReturnPanel());
}

APG2HUD* UPG2MenuPanel::GetHUD() const
{
	return Cast<APG2HUD>(Owner);
}

UPG2HUDAssets* UPG2MenuPanel::GetAssets() const
{
	return Cast<UPG2HUDAssets>(Owner->Images);
}

UPG2HUDNavigation* UPG2MenuPanel::GetNavigation() const
{
	return GetHUD() ? GetHUD()->GetNavigation() : nullptr;
}

UPG2GameInstance* UPG2MenuPanel::GetGameInstance() const
{
	return Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2PlayerProfile* UPG2MenuPanel::GetPlayerProfile() const
{
	return GetGameInstance() ? GetGameInstance()->GetPlayerProfile() : nullptr;
}

UTWHUDButton* UPG2MenuPanel::MakeTileButton(const FName& Area)
{
	UTWHUDButton* Tile = UTWHUDButton::Create(this, Area);
	Tile->PressedScale = 0.97f;
	Tile->ScaleWidthByHUDFactor();
	MakeTileFace(Tile);
	return Tile;
}

void UPG2MenuPanel::MakeTileFace(UTWHUDObject* Tile)
{
	constexpr FLinearColor Top(0.045f, 0.065f, 0.12f, 0.94f), Bottom(0.015f, 0.02f, 0.045f, 0.94f);
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(Tile, NAME_None, Top);
	Face->SetVerticalGradient(Top, Bottom);
	Face->SetSize(Tile->GetSize());
	UPG2ControlRectangle::Create(Tile, NAME_None, PaletteGold)
		->SetSize({Tile->GetSize().X, FMath::Max(6.0f * Tile->Owner->UIScale, 2.0f)});
}

UTWHUDObject* UPG2MenuPanel::MakeWideFace(UTWHUDObject* Parent, const FName& Area)
{
	UTWHUDObject* Tile = UTWHUDObject::Create(Parent, Area);
	Tile->ScaleWidthByHUDFactor();
	MakeTileFace(Tile);
	return Tile;
}

void UPG2MenuPanel::AddPadlockIfClosed(UTWHUDButton* Button, const TCHAR* MenuName, const FVector2D& Anchor)
{
	if (UPG2HUDNavigation::HasPanelClass(MenuName))
		return;
	UTWHUDImage* Padlock = UTWHUDImage::Create(Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_klodka")));
	Padlock->AlignToParent(Anchor, Anchor);
}

void UPG2MenuPanel::MarkAsWayBack(UPG2ControlButtonRhomboid* Button)
{
	constexpr FVector2D ArrowSize(225.0f, 53.0f);
	Button->SetColor(PaletteDarkGrey);
	UTWHUDImage* Arrow = UTWHUDImage::Create(Button, NAME_None, UPG2HUDAssets::Get()->GetImageId(TEXT("IT_icon_back")));
	Arrow->SetSize(ArrowSize * Button->Owner->UIScale);
	Arrow->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

UTWHUDButton* UPG2MenuPanel::MakeBackButton(const FName& Area, const FString& Caption)
{
	UPG2ControlButtonRhomboid* Back = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
	if (Caption.IsEmpty())
		MarkAsWayBack(Back);
	else
		Back->SetColor(PaletteDarkGrey);
	Back->ReleaseSoundIndex = GetAssets()->FindSound(TEXT("CUE_GUI_Back"));
	Back->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { HandleBack(); });
	if (GetHUD())
		GetHUD()->AddBackButtonWidget(Back);
	return Back;
}

void UPG2MenuPanel::AskAgainWhenOpen(const UTWHUDTextBox* Message)
{
	const auto AskAgain = [this, Message]
	{
		if (IsEnabled() && Message->bActive)
			OnShow();
	};
	if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
		Server->CallWhenOpen(this, AskAgain);
}

UTexture2D* UPG2MenuPanel::LoadPicture(const TCHAR* PictureName) const
{
	const FString Folder = TEXT("/Game/GUI/Atlases/Initial");
	const bool bSmallDevice = Owner->TextureScale < 1.0f;
	return LoadObject<UTexture2D>(nullptr, *((bSmallDevice ? Folder / TEXT("Low") : Folder) / PictureName));
}

void UPG2MenuPanel::ShowBackdrop(UTWHUDImage* Image, const TCHAR* PictureName, float UpperPart) const
{
	UTexture2D* Texture = LoadPicture(PictureName);
	if (!Texture)
		return;
	const FVector2D Part(Texture->GetSurfaceWidth(), UpperPart * Texture->GetSurfaceHeight());
	Image->SetTexture(Texture, false, false, FVector2D(), Part);
	Image->SetSize(Part * (Size.X / Part.X));
	Image->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2MenuPanel::DrawDarkness(UTWDraw& Drawer, const FVector2D& DrawPosition, float Opacity) const
{
	if (Opacity > 0.0f)
		Drawer.DrawFilledRect(DrawPosition - Size, Size * 3.0f, FLinearColor::Black.CopyWithNewOpacity(Opacity));
}
