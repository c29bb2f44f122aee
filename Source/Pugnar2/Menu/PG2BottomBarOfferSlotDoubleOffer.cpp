#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"

#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"

void UPG2BottomBarOfferSlotDoubleOffer::NativeConstruct()
{
	Super::NativeConstruct();
	if (!MainButtonRef)
		return;
	OnMainButtonReleased.Clear();
	MainButtonRef->OnReleased.AddUniqueDynamic(this, &UPG2BottomBarOfferSlotDoubleOffer::MainButtonReleased);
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
}
