#include "MenuHUD/PG2MenuPanel.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "UI/Canvas/Texture2D.h"

void UPG2MenuPanel::HandleBack()
{
	if (UPG2HUDNavigation* Navigation = GetNavigation())
		Navigation->ShowPanel(Navigation->FindPanelByMenuName(TEXT("mainHub")));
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
