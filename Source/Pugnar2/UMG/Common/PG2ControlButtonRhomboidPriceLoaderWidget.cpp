#include "UMG/Common/PG2ControlButtonRhomboidPriceLoaderWidget.h"

#include "Game/PG2GameInstance.h"
#include "Store/PG2ControllerStore.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2PriceLoaderWidget.h"

void UPG2ControlButtonRhomboidPriceLoaderWidget::SetupPriceLoader(const FString& InProductId, bool bInFlag)
{
	if (InProductId.IsEmpty())
		return;
	bFlag = bInFlag;
	ProductId = InProductId;
	Countdown = 0.0f;
	SetButtonText(FString());
	ShowWaiting(true);
}

void UPG2ControlButtonRhomboidPriceLoaderWidget::ShowWaiting(bool bShown)
{
	bWaiting = bShown;
	if (ButtonRef)
		ButtonRef->SetIsEnabled(!bShown);
	if (LoaderImageRef)
		LoaderImageRef->SetVisibility(bShown ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
	if (bShown)
		PlayAnimation(TurnAnimationRef, 0.0f, 0);
	else
		StopAnimation(TurnAnimationRef);
}

FString UPG2ControlButtonRhomboidPriceLoaderWidget::GetProductPrice(const FString& InProductId) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerStore* Store = Game ? Game->GetControllerStore() : nullptr;
	return Store ? Store->GetProductDisplayPrice(InProductId) : FString();
}

void UPG2ControlButtonRhomboidPriceLoaderWidget::ShowMissing()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerStore* Store = Game ? Game->GetControllerStore() : nullptr;
	if (!Store || !Store->IsProductMissing(ProductId))
		return;
	// It may still come when the store is asked again.
	if (LoaderImageRef)
		LoaderImageRef->SetVisibility(ESlateVisibility::Collapsed);
	SetButtonText(Store->GetMissingPriceText());
}

void UPG2ControlButtonRhomboidPriceLoaderWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!bWaiting)
		return;
	if (!PollStorePrice(*this, ProductId, InDeltaTime, Countdown))
		return ShowMissing();
	ShowWaiting(false);
	SetButtonText(GetProductPrice(ProductId));
	OnPriceAvailable.Broadcast();
}
