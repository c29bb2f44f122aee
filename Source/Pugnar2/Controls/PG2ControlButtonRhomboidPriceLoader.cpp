#include "Controls/PG2ControlButtonRhomboidPriceLoader.h"

#include "Controls/ControlAssets.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"
#include "Store/PG2ControllerStore.h"

static const FName CircleTween(TEXT("LoadingCircle"));

void UPG2ControlButtonRhomboidPriceLoader::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText)
{
	Super::Init(NewParent, LayoutName, CaptionText);
	LoadingCircle = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_icon_loading")));
	LoadingCircle->bUseRenderTransform = true;
	LoadingCircle->SetActive(false);
	SetSize(Size);
}

void UPG2ControlButtonRhomboidPriceLoader::SetSize(const FVector2D& NewSize)
{
	constexpr float Part = 0.7f;
	Super::SetSize(NewSize);
	if (!LoadingCircle)
		return;
	LoadingCircle->SetSize({NewSize.Y * Part, NewSize.Y * Part});
	LoadingCircle->SetPosition((NewSize - LoadingCircle->GetSize()) * 0.5f);
}

void UPG2ControlButtonRhomboidPriceLoader::SetProductId(const FString& NewProductId, bool bNewKeepText)
{
	if (NewProductId.IsEmpty() || !Owner)
		return;
	ProductId = NewProductId;
	bKeepText = bNewKeepText;
	TimeLeft = 0.0f;
	bWaiting = bWantsTick = true;
	if (!bKeepText)
		SetCaption(FString());
	LoadingCircle->SetActive(true);
	Owner->TweenManager->AddOrReplaceTween(LoadingCircle, CircleTween, &LoadingCircle->Angle, 0.0f, 360.0f,
		{.Duration = 1.0f, .LoopMode = TweenLoopMode_Repeat});
}

void UPG2ControlButtonRhomboidPriceLoader::ShowMissing(const UPG2ControllerStore& Store)
{
	LoadingCircle->SetActive(false);
	if (!bKeepText)
		SetCaption(Store.GetMissingPriceText());
}

void UPG2ControlButtonRhomboidPriceLoader::Tick(float DeltaSeconds)
{
	constexpr float Interval = 0.5f;
	Super::Tick(DeltaSeconds);
	if (!bWaiting)
		return;
	TimeLeft -= DeltaSeconds;
	if (TimeLeft > 0.0f)
		return;
	TimeLeft += Interval;
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerStore* Store = Game ? Game->GetControllerStore() : nullptr;
	if (!Store || !Store->ContainsProductId(ProductId))
	{
		// It may still come when the store is asked again.
		if (Store && Store->IsProductMissing(ProductId))
			ShowMissing(*Store);
		return;
	}
	bWaiting = false;
	Owner->TweenManager->RemoveTweens(LoadingCircle, CircleTween);
	LoadingCircle->SetActive(false);
	if (!bKeepText)
		SetCaption(Store->GetProductDisplayPrice(ProductId));
	OnPriceLoaded.Broadcast();
}
