#include "Customization/BoxerPortrait.h"

#include "Career/OpponentFighter.h"
#include "Career/PG2CareerSettings.h"
#include "Controllers/CacheTextureContainer.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Core/Crypto/Digest.h"
#include "Core/Forever.h"
#include "Customization/PG2RenderIconManager.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/Texture2D.h"
#include "UMG/Common/PG2Image.h"

namespace
{
/** Changes when boxers begin to look different. */
const FString PictureVersion = TEXT("6");

FString MakeKey(const FEventOpponent& Opponent, int32 Pose)
{
	const FString Look = PictureVersion + Opponent.DisplayName + FString::Join(Opponent.ItemIds, TEXT(","));
	return FString::Printf(TEXT("Boxer%d_"), Pose) + FMD5::HashString(Look);
}

/** Has the picture taken, unless it is there or on its way. */
void Request(UCacheTextureContainer& Container, const FString& Key, const FVector2D& Size,
	const FFighterAppearance& Appearance, const TArray<FString>& Items, int32 Pose = 0)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const UPG2GameInstance* Game = Catalogue ? Catalogue->GetGameInstance() : nullptr;
	const APG2HUD* HUD = Game ? Game->GetMenuHUD() : nullptr;
	APG2RenderIconManager* Manager = HUD ? HUD->GetIconManager() : nullptr;
	const FString Task = FString::Printf(TEXT("CareerNewIcon(%d)"), Pose) + Key;
	if (!Manager || !Game->GetContentLoader() || Container.GetTexture() || Manager->IsWanted(Task))
		return;
	FPG2RenderIconCustomParameters Looks;
	Looks.bApplyAppearance = true;
	Looks.Appearance = Appearance;
	Looks.BoxerItems = Items;
	UPG2ContentLoaderPackage* Package = Game->GetContentLoader()->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
	Manager->RequestIcon(Size, Package,
		FPG2OnIconRendered::CreateWeakLambda(
			&Container, [&Container](UTextureRenderTarget2D* Target) { Container.OnRenderFinished(0, Target); }),
		FSimpleDelegate(), 0, Task, &Looks);
}

UCacheTextureContainer& RequestFace(const UPG2FighterProfile& Fighter)
{
	constexpr float Width = 256.0f;
	const FFighterAppearance& Looks = Fighter.Appearance;
	const TArray<FString> Items = DescribeItems(Fighter, Looks);
	FString Text = PictureVersion + FString::Join(Items, TEXT(","));
	for (const uint8 Number : {static_cast<uint8>(Looks.Race), Looks.SkinTone, Looks.EyesColor})
		Text += FString::Printf(TEXT(" %d"), Number);
	for (const uint8 Morph : Looks.Morphs)
		Text += FString::Printf(TEXT(" %d"), Morph);
	const FString Key = TEXT("Face_") + FMD5::HashString(Text);
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(Key);
	Container->LoadIfNeeded();
	Request(*Container, Key, FVector2D(Width), Looks, Items);
	return *Container;
}

/** By the image that shows their pictures. */
TMap<const UObject*, TWeakObjectPtr<UCacheTextureContainer>>& GetShown()
{
	static auto& Shown = MakeForever<TMap<const UObject*, TWeakObjectPtr<UCacheTextureContainer>>>();
	return Shown;
}

void Listen(UObject& Image, UCacheTextureContainer& Container, const TFunction<void(UTexture2D&)>& Apply)
{
	BoxerPortrait::Forget(Image);
	GetShown().Add(&Image, &Container);
	Container.AddListener(FOnCacheTextureChanged::FDelegate::CreateWeakLambda(&Image,
							  [Apply](UTexture2D* Texture)
							  {
								  if (Texture)
									  Apply(*Texture);
							  }),
		true);
}

void ShowWhenTaken(UObject& Image, const FEventOpponent& Opponent, int32 Pose, const FVector2D& Size,
	const TFunction<void(UTexture2D&)>& Apply)
{
	const FString Key = MakeKey(Opponent, Pose);
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(Key);
	Container->LoadIfNeeded();
	Listen(Image, *Container, Apply);
	Request(*Container, Key, Size, Opponent.Appearance, Opponent.ItemIds, Pose);
}
}

void BoxerPortrait::Show(UPG2Image& Image, const FEventOpponent& Opponent, const FString& UsualPicture, int32 Pose)
{
	Image.SetTWImageAtlasName(UsualPicture);
	Image.ApplyTWImageAtlas(true);
	constexpr FLinearColor Shadow(0.0f, 0.0f, 0.0f, 0.6f);
	Image.SetBrushTintColor(Shadow);
	ShowWhenTaken(Image, Opponent, Pose, Image.Brush.ImageSize,
		[&Image](UTexture2D& Texture)
		{
			FSlateBrush Picture(FLinearColor::White);
			Picture.ImageSize = Image.Brush.ImageSize;
			Picture.ResourceObject = &Texture;
			Image.SetBrush(Picture);
		});
}

void BoxerPortrait::Show(UTWHUDImage& Image, const FEventOpponent& Opponent, const FString& UsualPicture)
{
	// Larger screens show the same picture.
	const FVector2D PictureSize(525.0f, 720.0f);
	Image.SetImageIndex(UPG2HUDAssets::Get()->GetImageId(UsualPicture), false, true);
	ShowWhenTaken(Image, Opponent, 0, PictureSize,
		[&Image](UTexture2D& Texture)
		{
			Image.SetTexture(
				&Texture, false, true, FVector2D(), FVector2D(Texture.GetSurfaceWidth(), Texture.GetSurfaceHeight()));
		});
}

void BoxerPortrait::Show(UPG2ControlPlayerAvatar& Avatar, const UPG2FighterProfile& Fighter)
{
	Listen(Avatar, RequestFace(Fighter), [&Avatar](UTexture2D& Texture) { Avatar.SetPortrait(Texture); });
}

void BoxerPortrait::Forget(const UObject& Image)
{
	if (UCacheTextureContainer* Last = GetShown().FindRef(&Image).Get())
		Last->RemoveListener(&Image);
	GetShown().Remove(&Image);
}

void BoxerPortrait::Prepare(const UPG2FighterProfile& Fighter)
{
	RequestFace(Fighter);
}
