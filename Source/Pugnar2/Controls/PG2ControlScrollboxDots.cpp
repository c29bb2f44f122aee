#include "Controls/PG2ControlScrollboxDots.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlScrollboxDots::Init(UTWHUDObject* NewParent, const FName& LayoutName, UTWHUDScrollbox* NewScrollBox)
{
	Super::Init(NewParent, LayoutName);
	ScrollBox = NewScrollBox;
	const TArray<FLayoutData>& Areas = GetLayoutOwner()->LayoutsArray;
	const auto GetWidth = [&](const TCHAR* Area) { return UTWHUDAssets::FindLayout(Areas, Area).Size.X; };
	const float Distance = GetWidth(TEXT("area_distance_between_dots"));
	OtherScale = GetWidth(TEXT("area_dot_small")) / GetWidth(TEXT("area_dot_big"));
	// Fingers need more room than eyes, but not that of the neighbours.
	const FVector2D ButtonSize(FMath::Min(Size.X, Distance), Size.Y);
	const int32 Count = ScrollBox->GetPageCount();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(this);
		Button->SetSize(ButtonSize);
		const float FromMiddle = static_cast<float>(Index) - static_cast<float>(Count - 1) * 0.5f;
		Button->SetPosition({(Size.X - ButtonSize.X) * 0.5f + FromMiddle * Distance, 0.0f});
		Button->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { ScrollBox->ScrollToIndex(Index); });

		UTWHUDImage* Dot = UTWHUDImage::Create(Button, TEXT("area_dot_big"), ControlAssets::FindImage(TEXT("IT_dot")));
		Dot->bUseRenderTransform = true;
		Dot->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
		Dots.Add(Dot);
	}
	ScrollBox->OnScrolled.AddUObject(this, &UPG2ControlScrollboxDots::OnScrolled);
	Highlight(0);
}

void UPG2ControlScrollboxDots::OnScrolled(UTWHUDScrollbox* Box, float X, float Y)
{
	if (!Dots.IsEmpty())
		Highlight(Box->GetPageIndex() % Dots.Num());
}

void UPG2ControlScrollboxDots::Highlight(int32 Index)
{
	if (Index == Highlighted)
		return;
	Highlighted = Index;
	for (int32 Other = 0; Other < Dots.Num(); ++Other)
	{
		UTWHUDImage* Dot = Dots[Other];
		const bool bCurrent = Other == Index;
		const FTWHUDTweenRun Run{.Duration = 0.4f, .Method = InterpolationMethod_Smoothstep};
		Owner->TweenManager->AddOrReplaceTween(
			Dot, TEXT("FadeIn"), &Dot->Alpha, Dot->Alpha, bCurrent ? 1.0f : 0.4f, Run);
		Owner->TweenManager->AddOrReplaceTween(
			Dot, TEXT("FadeIn"), &Dot->Scale, Dot->Scale, FVector2D(bCurrent ? 1.0f : OtherScale), Run);
	}
}
