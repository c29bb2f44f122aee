#include "Controls/PG2ControlScrollDots.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"

void UPG2ControlScrollDots::Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 Count)
{
	Super::Init(NewParent, LayoutName);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		UTWHUDImage* Dot = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_dot_inactive")));
		const float Middle = Size.X * (static_cast<float>(Index) + 0.5f) / static_cast<float>(Count);
		Dot->SetPosition(FVector2D(Middle, Size.Y * 0.5f) - Dot->GetSize() * 0.5f);
		Dots.Add(Dot);
	}
	SelectFirst();
}

void UPG2ControlScrollDots::Select(int32 Index)
{
	Selected = FMath::Clamp(Index, 0, Dots.Num() - 1);
	for (int32 Other = 0; Other < Dots.Num(); ++Other)
		Dots[Other]->SetImageIndex(
			ControlAssets::FindImage(Other == Selected ? TEXT("IT_dot_active") : TEXT("IT_dot_inactive")));
}
