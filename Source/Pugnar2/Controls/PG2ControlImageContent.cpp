#include "Controls/PG2ControlImageContent.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "MenuHUD/PG2HUD.h"
#include "UI/Canvas/Texture2D.h"

void UPG2ControlImageContent::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	LoadingCircle = UPG2ControlLoadingIndicator::Create(this);
	LoadingCircle->SetSize(Size);
	LoadingCircle->SetActive(false);
}

void UPG2ControlImageContent::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (LoadingCircle)
		LoadingCircle->SetSize(NewSize);
}

void UPG2ControlImageContent::SetContent(const FString& Path)
{
	// One that couldn't be had may come now.
	if (Path.Equals(ContentPath) && (bWaitsForContent || bHasContent || Path.IsEmpty()))
		return;
	ContentPath = Path;
	bHasContent = false;
	SetTexture(nullptr, false, false, FVector2D(), FVector2D());
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	bWaitsForContent = HUD && !Path.IsEmpty();
	LoadingCircle->SetActive(bWaitsForContent && bShowLoadingCircle);
	if (!bWaitsForContent)
		return;
	if (!HUD->ContentServerTextureLoadedDelegate.IsBoundToObject(this))
		HUD->ContentServerTextureLoadedDelegate.AddUObject(this, &UPG2ControlImageContent::OnTextureArrived);
	if (UTexture2D* Texture = HUD->GetContentServerTexture(Path))
		ShowContent(Texture);
}

void UPG2ControlImageContent::ShowPicture(const FString& Picture)
{
	if (Picture.Contains(TEXT("/")))
		return SetContent(Picture);
	ContentPath.Empty();
	bWaitsForContent = false;
	LoadingCircle->SetActive(false);
	SetImageIndex(ControlAssets::FindImage(*Picture), false, true);
}

void UPG2ControlImageContent::OnTextureArrived(UTexture2D*)
{
	UTexture2D* const* Known = Cast<APG2HUD>(Owner)->ContentServerLoadedTextures.Find(ContentPath);
	// Null is one that is still on its way.
	if (bWaitsForContent && Known && *Known)
		ShowContent(*Known);
	else if (!Known)
	{
		bWaitsForContent = false;
		LoadingCircle->SetActive(false);
	}
}

void UPG2ControlImageContent::ShowContent(UTexture2D* Texture)
{
	bWaitsForContent = false;
	bHasContent = true;
	LoadingCircle->SetActive(false);
	SetTexture(Texture, false, true, FVector2D(), {Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()});
}
