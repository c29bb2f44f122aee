#include "FightHUD/PG2ControlIngameButtonFillUp.h"

#include "HUD/TWHUDFillImage.h"
#include "HUD/TWHUDImage.h"

UPG2ControlIngameButtonFillUp* UPG2ControlIngameButtonFillUp::Create(
	UTWHUDObject* Parent, const FName& RingArea, const FName& IconArea, const FLinearColor& FillColor)
{
	UPG2ControlIngameButtonFillUp* Button = NewObject<UPG2ControlIngameButtonFillUp>();
	Button->Init(Parent, RingArea);
	const int32 RingImage = Button->Layout.ImageId;
	Button->Ring = UTWHUDFillImage::Create(Button, RingArea, RingImage, RingImage, true);
	Button->Ring->SetColors(FillColor, FLinearColor(1.0f, 1.0f, 1.0f, 0.25f));
	Button->Icon = UTWHUDImage::Create(Button, IconArea);
	Button->SetState(false, 0.0f);
	return Button;
}

void UPG2ControlIngameButtonFillUp::SetState(bool bAvailable, float Fill)
{
	Icon->SetColor(FLinearColor::White.CopyWithNewOpacity(bAvailable ? 1.0f : 0.35f));
	Ring->SetValue(Fill);
}
