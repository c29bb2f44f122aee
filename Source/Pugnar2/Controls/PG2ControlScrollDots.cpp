#include "Controls/PG2ControlScrollDots.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDButton.h"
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
		// Fingers need more room than eyes.
		UTWHUDButton* Button = UTWHUDButton::Create(this);
		Button->SetSize({Size.X / static_cast<float>(Count), Size.Y});
		Button->SetPosition({Middle - Button->GetSize().X * 0.5f, 0.0f});
		Button->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { OnDotTapped.Broadcast(Index); });
	}
	SelectFirst();
}

void UPG2ControlScrollDots::Select(int32 Index)
{
	const int32 Selected = FMath::Clamp(Index, 0, Dots.Num() - 1);
	for (int32 Other = 0; Other < Dots.Num(); ++Other)
		Dots[Other]->SetImageIndex(
			ControlAssets::FindImage(Other == Selected ? TEXT("IT_dot_active") : TEXT("IT_dot_inactive")));
}
