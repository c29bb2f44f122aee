/*
 * Gives widgets their way to the HUD, the game instance and the sounds, and sets off chosen
 * buttons by colour. Focusing remembers buttons and factor, since unfocusing has to undo exactly
 * that scaling; opacity is left alone throughout.
 */
#include "UMG/Common/PG2UserWidget.h"

#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/PG2Button.h"
#include "World/PlayerController.h"

static FLinearColor ScaleColor(const FLinearColor& Color, float Factor)
{
	return (Color * Factor).CopyWithNewOpacity(Color.A);
}

APG2HUD* UPG2UserWidget::GetHUD() const
{
	const APlayerController* Player = GetOwningPlayer();
	return Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
}

UPG2GameInstance* UPG2UserWidget::GetPG2GameInstance() const
{
	return GetGameInstance<UPG2GameInstance>();
}

void UPG2UserWidget::PlaySound(const TCHAR* Sound, float Volume) const
{
	APG2HUD* HUD = GetHUD();
	if (const UPG2HUDAssets* Assets = UPG2HUDAssets::Get(); HUD && Assets)
		HUD->PlayUISound(HUD->Images->GetSound(Assets->FindSound(Sound)), 0.0f, Volume);
}

void UPG2UserWidget::SetColorScaled(float Factor)
{
	SetColorAndOpacity(ScaleColor(ColorAndOpacity, 1.0f / Factor));
}

void UPG2UserWidget::FocusButtons(const TArray<UPG2Button*>& Buttons, float Factor)
{
	if (Factor < 1.0f || Buttons.IsEmpty())
		return;
	// Has to come before the new values are stored, as it still needs the old factor and the old
	// buttons.
	UnfocusButtons();
	FocusFactor = Factor;
	FocusedButtons = Buttons;
	SetColorScaled(Factor);
	ScaleButtons(Factor);
}

void UPG2UserWidget::UnfocusButtons()
{
	if (FocusedButtons.IsEmpty())
		return;
	// SetColorScaled divides, so the reciprocal multiplies: with a factor of 2, a colour at 0.5
	// returns to 1.
	SetColorScaled(1.0f / FocusFactor);
	ScaleButtons(1.0f / FocusFactor);
	FocusedButtons.Empty();
}

void UPG2UserWidget::ScaleButtons(float Factor)
{
	for (UPG2Button* Button : FocusedButtons)
	{
		if (Button)
			Button->SetColorAndOpacity(ScaleColor(Button->ColorAndOpacity, Factor));
	}
}
