#include "Controls/PG2ControlImage3d.h"

#include "Controllers/CacheTextureContainer.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Core/Crypto/Digest.h"
#include "Core/Files/FileManager.h"
#include "Core/OnScreenMessages.h"
#include "Customization/PG2RenderIconManager.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetFiles.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
constexpr float LargestPicture = 4096.0f;
/** A picture may be drawn that much larger than it is. */
constexpr float MostEnlargement = 1.3f;

void Say(const FColor& Color, const FString& Text)
{
	FOnScreenMessages::Get().Add(5.0f, Color, Text);
}

/** Another one when the files of an item have changed, so that old pictures aren't used any more. */
int64 GetFilesStamp(const UPG2ContentLoaderPackage& Package)
{
	// Grows when all items begin to look different.
	int64 Stamp = 5;
	const auto AddFilesOf = [&Stamp](const FPG2AssetItemRef& Asset)
	{
		for (const FAssetFile& File : FAssetFiles::Find(Asset.Path.GetLongPackageName()))
			Stamp += IFileManager::Get().GetTimeStamp(*File.File).ToUnixTimestamp();
	};
	for (const UPG2AssetItem* Item : Package.GetAssetItems())
	{
		AddFilesOf(Item->MainObject);
		for (const FPG2AssetItemRef& Asset : Item->AdditionalObjects)
			AddFilesOf(Asset);
	}
	return Stamp;
}
}

void UPG2ControlImage3d::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName, INDEX_NONE);
	BackImage = UTWHUDMaterialImage::Create(this, NAME_None, INDEX_NONE);
	FrontImage = UTWHUDMaterialImage::Create(this, NAME_None, INDEX_NONE);
	BackImage->SetActive(false);
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this);
	LoadingIndicator->HideDownloading();
	SetSize(Size);
	ShowLoading(false);
}

UPG2ControlImage3d* UPG2ControlImage3d::CreateUnseen(const APG2HUD& HUD)
{
	constexpr float PictureSize = 300.0f;
	UPG2ControlImage3d* Image = Create(HUD.RootObject);
	Image->SetSize(FVector2D(PictureSize));
	Image->bVisible = Image->bInputEnabled = false;
	return Image;
}

void UPG2ControlImage3d::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!LoadingIndicator)
		return;
	BackImage->SetSize(NewSize);
	FrontImage->SetSize(NewSize);
	constexpr float IndicatorPart = 0.35f;
	LoadingIndicator->SetSize(FVector2D(NewSize.GetMin() * IndicatorPart));
	LoadingIndicator->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2ControlImage3d::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	ShowLoading(!HasImage() && !Items.IsEmpty() && !bCancelled);
}

void UPG2ControlImage3d::ShowLoading(bool bLoading)
{
	if (bLoading)
		LoadingIndicator->ShowLoadingCircle();
	else
		LoadingIndicator->HideLoadingCircle();
	LoadingIndicator->SetActive(bLoading);
}

void UPG2ControlImage3d::SetItems(const TArray<const FCustomizable*>& NewItems, int32 NewPriority,
	const FString& NewExtraKey, const FPG2RenderIconCustomParameters* NewAppearance)
{
	OnImageReady.Broadcast(false);
	bCancelled = false;
	Priority = NewPriority;
	ExtraKey = NewExtraKey;
	if (NewItems.IsEmpty())
		return;
	Appearance = NewAppearance ? *NewAppearance : FPG2RenderIconCustomParameters();
	const bool bNew = NewItems.ContainsByPredicate([this](const FCustomizable* Item) { return !Items.Contains(Item); });
	if (bNew)
		SetCachedTexture(nullptr);
	Items = NewItems;
	ShowEffect();
	LoadItemAssets();
}

bool UPG2ControlImage3d::HasEffect() const
{
	// It belongs to the thing, not to a boxer who wears it.
	return Items.Num() == 1 && !Items[0]->Background.IsEmpty() && !Appearance.bApplyAppearance;
}

void UPG2ControlImage3d::ShowEffect()
{
	FrontImage->SetActive(HasEffect());
	if (!HasEffect())
		return;
	const auto Show = [this](UTWHUDMaterialImage* Image, const TCHAR* Side)
	{
		const FString Name = Items[0]->Background + Side;
		Image->SetMaterialTexture(UPG2AssetItem::ToContentPath(TEXT("FX/") + Name + TEXT(".") + Name));
	};
	Show(BackImage, TEXT("_Back"));
	Show(FrontImage, TEXT("_Front"));
}

void UPG2ControlImage3d::LoadItemAssets()
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	UPG2ContentLoader* Loader = Game ? Game->GetContentLoader() : nullptr;
	if (!Loader)
		return;
	ShowLoading(!HasImage());
	const int32 Number = ++LoadNumber;
	const auto Build = [this, Number](UPG2ContentLoaderPackage* Loaded)
	{
		if (Number == LoadNumber)
			BuildIcon(Loaded);
	};
	UPG2ContentLoaderPackage* Package = Loader->CreatePackage(FOnPackageLoaded::CreateWeakLambda(this, Build),
		FOnPackageFailed::CreateWeakLambda(this,
			[this, Build](UPG2ContentLoaderPackage* Loaded, EPG2AssetStatus Status)
			{
				// Many clothes are the usual ones in other colours and have no asset of their own.
				if (Status != EPG2AssetStatus::Cancelled)
					Build(Loaded);
				else
					RenderTargetCancelled();
			}));
	for (const FCustomizable* Item : Items)
		Package->AddAssetItem(UPG2AssetItem::Create(*Item));
	constexpr int32 UsualPriority = 3;
	LoadingIndicator->SetDownloadTask(Loader->AddPackage(Package, UsualPriority + FMath::Clamp(Priority, -1, 1)));
}

FString UPG2ControlImage3d::MakeCacheKey() const
{
	FString Text;
	for (const FCustomizable* Item : Items)
	{
		const FVector& Offset = Item->IconLocationOffset;
		Text += Item->ItemUID + FString::Printf(TEXT("X=%3.3f Y=%3.3f Z=%3.3f"), Offset.X, Offset.Y, Offset.Z);
	}
	for (const auto& [UID, Properties] : Appearance.ItemProperties)
		Text += UID + Properties;
	return TEXT("Icon_") + FMD5::HashString(Text + ExtraKey);
}

int32 UPG2ControlImage3d::ComputeLooksHash() const
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2FighterProfile* Fighter = Game ? Game->GetPlayerProfile()->GetCurrentFighter() : nullptr;
	TArray<FColor> Colors;
	for (const FCustomizable* Item : Items)
	{
		if (Fighter && Fighter->HasItem(Item->Category, Item->ItemUID))
		{
			const UPG2FighterProfile::FItemColors Own = Fighter->GetItemColors(Item->Category, Item->ItemUID);
			Colors.Append({Own.Primary, Own.Secondary});
		}
		else
			Colors.Append({Item->PrimaryColor, Item->SecondaryColor});
	}
	uint32 Hash = FCrc::MemCrc32(Colors.GetData(), Colors.Num() * static_cast<int32>(sizeof(FColor)));
	if (Appearance.bApplyAppearance)
	{
		const FFighterAppearance& Looks = Appearance.Appearance;
		const uint8 Skin[] = {static_cast<uint8>(Looks.Race), Looks.SkinTone, Looks.EyesColor};
		Hash = FCrc::MemCrc32(Skin, sizeof(Skin), Hash);
		Hash = FCrc::MemCrc32(Looks.Morphs, sizeof(Looks.Morphs), Hash);
		for (const FString& Item : Appearance.BoxerItems)
			Hash = FCrc::MemCrc32(*Item, Item.Len() * static_cast<int32>(sizeof(TCHAR)), Hash);
	}
	return static_cast<int32>(Hash);
}

FVector2D UPG2ControlImage3d::GetPictureSize() const
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const float Content = Game ? Game->GetContentScaleFactor() : 0.0f;
	const float Scale = Content == 0.0f ? 1.0f : FMath::Clamp(Content, 0.1f, 3.0f);
	return FVector2D(FMath::Min(Size.GetMax() * Scale * UPG2GameInstance::GetRenderIconsScale(), LargestPicture));
}

void UPG2ControlImage3d::BuildIcon(UPG2ContentLoaderPackage* Package)
{
	const FString Key = MakeCacheKey();
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(Key);
	Container->LoadIfNeeded();
	const int32 Colors = ComputeLooksHash();
	const int64 Stamp = GetFilesStamp(*Package);
	const FVector2D Wanted = GetPictureSize();
	const FIntPoint Known = Container->GetSize();
	const bool bUsable = Container->GetTexture() && Container->GetParamsHash() == Colors
		&& Container->GetSourceStamp() == Stamp
		&& Wanted.X <= static_cast<float>(FMath::Min(Known.X, Known.Y)) * MostEnlargement;
	SetCachedTexture(Container);
	if (bUsable)
		return;
	Container->SetParamsHash(Colors, false);
	Container->SetSourceStamp(Stamp, false);
	CreateIcon(Package);
	Say(FColor::Blue, TEXT("Creating new cache: ") + Key);
}

APG2RenderIconManager* UPG2ControlImage3d::GetIconManager() const
{
	const APG2HUD* HUD = Cast<APG2HUD>(Owner);
	return HUD ? HUD->GetIconManager() : nullptr;
}

void UPG2ControlImage3d::CreateIcon(UPG2ContentLoaderPackage* Package)
{
	APG2RenderIconManager* Manager = GetIconManager();
	if (!Manager)
	{
		Say(FColor::Red, TEXT("UPG2ControlImage3d::CreateIcon MissedRequestDraw"));
		return RenderTargetCancelled();
	}
	// One that moves isn't worth keeping.
	const bool bLive = ExtraKey.Contains(TEXT("StarChampionshipBoxer"));
	Manager->RequestIcon(GetPictureSize(), Package,
		FPG2OnIconRendered::CreateWeakLambda(CachedTexture,
			[Container = CachedTexture, bLive](UTextureRenderTarget2D* Target)
			{ Container->OnRenderFinished(bLive ? 1 : 0, Target); }),
		FSimpleDelegate::CreateUObject(this, &UPG2ControlImage3d::RenderTargetCancelled), Priority, ExtraKey,
		Appearance.IsEmpty() ? nullptr : &Appearance);
}

void UPG2ControlImage3d::SetCachedTexture(UCacheTextureContainer* Container)
{
	if (Container == CachedTexture)
		return;
	if (CachedTexture)
		CachedTexture->RemoveListener(this);
	CachedTexture = Container;
	IconTexture = nullptr;
	if (CachedTexture)
		CachedTexture->AddListener(
			FOnCacheTextureChanged::FDelegate::CreateUObject(this, &UPG2ControlImage3d::OnCacheReady), true);
}

void UPG2ControlImage3d::OnCacheReady(UTexture2D* Texture)
{
	IconTexture = Texture;
	if (Texture)
		SetTexture(Texture, false, false, FVector2D(), {Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()});
	ShowLoading(!Texture && !bCancelled);
	OnImageReady.Broadcast(Texture != nullptr);
}

void UPG2ControlImage3d::RenderTargetCancelled()
{
	Say(FColor::Red, TEXT("UPG2ControlImage3d::RenderTargetCancelled"));
	bCancelled = true;
	ShowLoading(false);
}

void UPG2ControlImage3d::ReleaseScene()
{
	bCancelled = true;
	++LoadNumber;
	Items.Empty();
	ShowEffect();
	SetCachedTexture(nullptr);
	ShowLoading(false);
}

void UPG2ControlImage3d::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	if (!HasImage())
		return;
	// Children are drawn after this.
	if (HasEffect())
		BackImage->Draw(Drawer, DrawPosition, DrawAlpha);
	Super::Draw(Drawer, DrawPosition, DrawAlpha);
}
