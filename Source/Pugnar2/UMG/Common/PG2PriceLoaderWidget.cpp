/*
 * Shows a turning picture until the store knows a product, then hides it and tells its listeners.
 * StartLoading arms the wait, and NativeTick polls through PollStorePrice until the answer is yes.
 */
#include "UMG/Common/PG2PriceLoaderWidget.h"

#include "Game/PG2GameInstance.h"
#include "Store/PG2ControllerStore.h"
#include "UMG/Common/PG2Image.h"

bool PollStorePrice(const UPG2UserWidget& Widget, const FString& ProductId, float DeltaTime, float& Countdown)
{
	constexpr float Interval = 1.0f;
	Countdown -= DeltaTime;
	if (Countdown > 0.0f)
		return false;
	// Adding keeps the overrun: a countdown at -0.1 goes on from 0.9, so the pace holds.
	Countdown += Interval;
	const UPG2GameInstance* Game = Widget.GetPG2GameInstance();
	return Game && Game->GetControllerStore() && Game->GetControllerStore()->ContainsProductId(ProductId);
}

void UPG2PriceLoaderWidget::StartLoading(const FString& InProductId, bool bInFlag)
{
	if (InProductId.IsEmpty())
		return;
	bFlag = bInFlag;
	ProductId = InProductId;
	Countdown = 0.0f;
	bWaiting = true;
	if (LoaderImageRef)
		LoaderImageRef->SetVisibility(ESlateVisibility::SelfHitTestInvisible);
	PlayAnimation(TurnAnimationRef, 0.0f, 0);
}

void UPG2PriceLoaderWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!bWaiting || !PollStorePrice(*this, ProductId, InDeltaTime, Countdown))
		return;
	// Cleared before the broadcast, so that a listener may call StartLoading again from within it.
	bWaiting = false;
	StopAnimation(TurnAnimationRef);
	if (LoaderImageRef)
		LoaderImageRef->SetVisibility(ESlateVisibility::Collapsed);
	OnPriceAvailable.Broadcast();
}
