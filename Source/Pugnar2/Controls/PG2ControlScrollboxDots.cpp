#include "Controls/PG2ControlScrollboxDots.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlScrollboxDots::Init(UTWHUDObject* NewParent, const FName& LayoutName, UTWHUDScrollbox* NewScrollBox)
{
	Super::Init(NewParent, LayoutName);
	ScrollBox = NewScrollBox;
	const int32 Count = ScrollBox->GetPageCount();
	// Fingers need more room than eyes.
	const FVector2D ButtonSize(Size.Y);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(this);
		Button->SetSize(ButtonSize);
		Button->SetPosition({Size.X * 0.5f + (static_cast<float>(Index) - Count * 0.5f) * ButtonSize.X, 0.0f});
		Button->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { ScrollBox->ScrollToIndex(Index); });

		UTWHUDImage* Dot = UTWHUDImage::Create(Button, NAME_None, ControlAssets::FindImage(TEXT("IT_dot")));
		Dot->bUseRenderTransform = true;
		Dot->SetPosition((ButtonSize - Dot->GetSize()) * 0.5f);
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
			Dot, TEXT("FadeIn"), &Dot->Scale, Dot->Scale, FVector2D(bCurrent ? 1.4f : 1.0f), Run);
	}
}
