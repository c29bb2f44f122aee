#include "Controls/PG2ControlLevelBar.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlLevelBar::Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewRectangle)
{
	Super::Init(NewParent, LayoutName, bNewRectangle);
	Caption = NSLOCTEXT("INGAME", "INGLEVEL", "LEVEL").ToString();
	LevelText = UTWHUDTextBox::Create(
		this, NAME_None, FString(), {.Font = ControlAssets::GetMenuFont(), .Alignment = TBA_Centered});
	LevelText->SetSize(Size);
	LevelText->bUseRenderTransform = true;
	OnLevelChanged(false);
}

void UPG2ControlLevelBar::SetCaption(const FString& NewCaption)
{
	Caption = NewCaption;
	OnLevelChanged(false);
}

void UPG2ControlLevelBar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (LevelText)
		LevelText->SetSize(NewSize);
}

void UPG2ControlLevelBar::OnLevelChanged(bool bGained)
{
	LevelText->SetText(FString::Printf(TEXT("%s %d"), *Caption, GetLevel()));
	if (bGained)
		Owner->TweenManager->AddOrReplaceTween(LevelText, TEXT("Bump"), &LevelText->Scale, FVector2D::UnitVector,
			FVector2D(1.2f), {.Duration = 0.25f, .LoopMode = TweenLoopMode_BounceOnce});
}
