#include "Menu/PG2BottomBarOfferSlot.h"

#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"

void UPG2BottomBarOfferSlot::NativeConstruct()
{
	Super::NativeConstruct();
	if (!MainButtonRef)
		return;
	OnMainButtonReleased.Clear();
	OnRelease(MainButtonRef, &UPG2BottomBarOfferSlot::MainButtonReleased);
}

void UPG2BottomBarOfferSlot::ReleaseSlateResources(bool bReleaseChildren)
{
	if (MainButtonRef)
		MainButtonRef->OnReleased.RemoveDynamic(this, &UPG2BottomBarOfferSlot::MainButtonReleased);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2BottomBarOfferSlot::SetUp(const FString& FirstImageAtlasName, const FString& SecondImageAtlasName,
	const FString& ButtonText, int32 ButtonTime)
{
	if (MainImageRef)
		MainImageRef->ShowAtlasItem(FirstImageAtlasName);
	SetVisibility(ESlateVisibility::Visible);
	if (!ControlTimerWidgetRef)
		return;
	constexpr float SecondsForEach = 3.0f;
	ControlTimerWidgetRef->OnTimerFinished.Clear();
	ControlTimerWidgetRef->StartTimer(static_cast<float>(FMath::Max(ButtonTime, 0)), ButtonTime > 0);
	if (ButtonTime <= 0)
		return ControlTimerWidgetRef->SetTimerText(ButtonText);
	ControlTimerWidgetRef->SetBlinkText(ButtonText);
	ControlTimerWidgetRef->SetBlinkInterval(SecondsForEach);
	ControlTimerWidgetRef->OnTimerFinished.AddWeakLambda(this, [this] { SetVisibility(ESlateVisibility::Collapsed); });
}
