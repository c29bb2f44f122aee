#include "Controls/PG2ControlImageContent.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "RemoteConfig/PG2AssetItem.h"
#include "RemoteConfig/PG2ContentLoader.h"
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
	if (Path.Equals(ContentPath))
		return;
	ContentPath = Path;
	SetTexture(nullptr, false, false, FVector2D(), FVector2D());
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	UPG2ContentLoader* Loader = Game ? Game->GetContentLoader() : nullptr;
	LoadingCircle->SetActive(Loader && bShowLoadingCircle && !Path.IsEmpty());
	if (Loader && !Path.IsEmpty())
		Loader->LoadAssetItem(UPG2AssetItem::CreateFromPath(Path),
			FOnAssetItemLoaded::CreateUObject(this, &UPG2ControlImageContent::OnContentLoaded, Path),
			FOnAssetItemFailed::CreateUObject(this, &UPG2ControlImageContent::OnContentFailed, Path));
}

void UPG2ControlImageContent::ShowPicture(const FString& Picture)
{
	if (Picture.Contains(TEXT("/")))
		return SetContent(Picture);
	ContentPath.Empty();
	LoadingCircle->SetActive(false);
	SetImageIndex(ControlAssets::FindImage(*Picture), false, true);
}

void UPG2ControlImageContent::OnContentLoaded(UPG2AssetItem* Item, FString Path)
{
	// Meanwhile it may have been asked for another one.
	if (!Path.Equals(ContentPath))
		return;
	LoadingCircle->SetActive(false);
	if (UTexture2D* Texture = Cast<UTexture2D>(Item->GetLoadedObject()))
		SetTexture(Texture, false, true, FVector2D(), {Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()});
}

void UPG2ControlImageContent::OnContentFailed(UPG2AssetItem* Item, EPG2AssetStatus Status, FString Path)
{
	if (Path.Equals(ContentPath))
		LoadingCircle->SetActive(false);
}
