#include "Customization/BoxerPortrait.h"

#include "Career/PG2CareerSettings.h"
#include "Controllers/CacheTextureContainer.h"
#include "Core/Crypto/Digest.h"
#include "Customization/PG2RenderIconManager.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/Texture2D.h"
#include "UMG/Common/PG2Image.h"

namespace
{
/** Changes when boxers begin to look different. */
const FString PictureVersion = TEXT("2");

FString MakeKey(const FEventOpponent& Opponent)
{
	return TEXT("Boxer_")
		+ FMD5::HashString(PictureVersion + Opponent.DisplayName + FString::Join(Opponent.ItemIds, TEXT(",")));
}

/** An image that shows somebody else now has no more use for the last one's picture. */
void Listen(UPG2Image& Image, UCacheTextureContainer& Container)
{
	static TMap<const UPG2Image*, TWeakObjectPtr<UCacheTextureContainer>>& Shown =
		*new TMap<const UPG2Image*, TWeakObjectPtr<UCacheTextureContainer>>;
	if (UCacheTextureContainer* Last = Shown.FindRef(&Image).Get())
		Last->RemoveListener(&Image);
	Shown.Add(&Image, &Container);
	Container.AddListener(FOnCacheTextureChanged::FDelegate::CreateWeakLambda(&Image,
							  [&Image](UTexture2D* Texture)
							  {
								  if (!Texture)
									  return;
								  FSlateBrush Picture(FLinearColor::White);
								  Picture.ImageSize = Image.Brush.ImageSize;
								  Picture.ResourceObject = Texture;
								  Image.SetBrush(Picture);
							  }),
		true);
}
}

void BoxerPortrait::Show(UPG2Image& Image, const FEventOpponent& Opponent, const FString& UsualPicture)
{
	Image.SetTWImageAtlasName(UsualPicture);
	Image.ApplyTWImageAtlas(true);
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const UPG2GameInstance* Game = Items ? Items->GetGameInstance() : nullptr;
	const APG2HUD* HUD = Game ? Game->GetMenuHUD() : nullptr;
	APG2RenderIconManager* Manager = HUD ? HUD->GetIconManager() : nullptr;
	if (!Manager || !Game->GetContentLoader())
		return;

	const FString Key = MakeKey(Opponent);
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(Key);
	Container->LoadIfNeeded();
	Listen(Image, *Container);
	const FString Task = TEXT("CareerNewIcon ") + Key;
	if (Container->GetTexture() || Manager->IsWanted(Task))
		return;
	FPG2RenderIconCustomParameters Looks;
	Looks.bApplyAppearance = true;
	Looks.Appearance = Opponent.Appearance;
	Looks.BoxerItems = Opponent.ItemIds;
	UPG2ContentLoaderPackage* Package = Game->GetContentLoader()->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
	Manager->RequestIcon(Image.Brush.ImageSize, Package,
		FPG2OnIconRendered::CreateWeakLambda(
			Container, [Container](UTextureRenderTarget2D* Target) { Container->OnRenderFinished(0, Target); }),
		FSimpleDelegate(), 0, Task, &Looks);
}

UTexture2D* BoxerPortrait::Find(const FEventOpponent& Opponent)
{
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(MakeKey(Opponent));
	Container->LoadIfNeeded();
	return Container->GetTexture();
}
