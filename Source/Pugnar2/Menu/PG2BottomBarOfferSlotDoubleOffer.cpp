#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"

#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"

void UPG2BottomBarOfferSlotDoubleOffer::NativeConstruct()
{
	Super::NativeConstruct();
	if (!MainButtonRef)
		return;
	OnMainButtonReleased.Clear();
	OnRelease(MainButtonRef, &UPG2BottomBarOfferSlotDoubleOffer::MainButtonReleased);
}

void UPG2BottomBarOfferSlotDoubleOffer::ReleaseSlateResources(bool bReleaseChildren)
{
	if (MainButtonRef)
		MainButtonRef->OnReleased.RemoveDynamic(this, &UPG2BottomBarOfferSlotDoubleOffer::MainButtonReleased);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2BottomBarOfferSlotDoubleOffer::SetUp(const FString& FirstImageAtlasName, const FString& SecondImageAtlasName,
	const FString& ButtonText, int32 ButtonTime)
{
	if (LeftImageRef)
		LeftImageRef->ShowAtlasItem(FirstImageAtlasName);
	if (RightImageRef)
		RightImageRef->ShowAtlasItem(SecondImageAtlasName);
	SetVisibility(ESlateVisibility::Visible);
	const UPG2ControllerDoubleOffer* Offers = GetPG2GameInstance()->GetControllerDoubleOffer();
	if (!ControlTimerWidgetRef || !Offers)
		return;
	constexpr float LastHours = 6.0f * 3600.0f;
	ControlTimerWidgetRef->StartTimer(static_cast<float>(Offers->GetSecondsToDayEnd()));
	ControlTimerWidgetRef->SetTimerParams(LastHours, FLinearColor::Red);
}
