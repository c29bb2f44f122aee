#include "UMG/Common/PG2Button.h"

#include "HUD/PG2HUDAssets.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/PayingTap.h"
#include "UI/Widgets/PointerEvent.h"
#include "UI/Widgets/WidgetPainter.h"
#include "World/PlayerController.h"

UPG2Button::UPG2Button()
{
	for (FSlateBrush* Brush : {&WidgetStyle.Normal, &WidgetStyle.Hovered, &WidgetStyle.Pressed, &WidgetStyle.Disabled})
		Brush->DrawAs = ESlateBrushDrawType::NoDrawType;
}

void UPG2Button::RebuildWidget()
{
	Super::RebuildWidget();
	OnClicked.AddUniqueDynamic(this, &UPG2Button::PlayClickedSound);
	OnReleased.AddUniqueDynamic(this, &UPG2Button::PlayReleasedSound);
}

void UPG2Button::ReleaseSlateResources(bool bReleaseChildren)
{
	OnClicked.RemoveDynamic(this, &UPG2Button::PlayClickedSound);
	OnReleased.RemoveDynamic(this, &UPG2Button::PlayReleasedSound);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2Button::SimulateClick()
{
	OnClicked.Broadcast();
	OnReleased.Broadcast();
}

void UPG2Button::PlayClickedSound()
{
	if (!bDisableTWSounds)
		PlaySound(ClickedSoundIndex);
}

void UPG2Button::PlayReleasedSound()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	if (ReleasedSoundIndex == INDEX_NONE && !bDisableTWSounds && Assets)
		ReleasedSoundIndex = Assets->ClickSound;
	PlaySound(ReleasedSoundIndex);
}

void UPG2Button::PlaySound(int32 Index) const
{
	const APlayerController* Player = GetOwningPlayer();
	APG2HUD* HUD = Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
	if (HUD && Index > 0)
		HUD->PlayUISound(HUD->Images->GetSound(Index));
}

bool UPG2Button::OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event)
{
	FPayingTap::Touch(Event.ScreenSpacePosition, true);
	return Super::OnPointerPressed(Geometry, Event);
}

void UPG2Button::OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event)
{
	const FPayingTap Tap(Event.ScreenSpacePosition);
	if (Tap.IsRepeated())
		Super::OnPointerLost();
	else
		Super::OnPointerReleased(Geometry, Event);
}

void UPG2Button::Paint(FWidgetPainter& Painter) const
{
	constexpr float PressedScale = 0.94f;
	Painter.Scale(IsPressed() ? PressedScale : 1.0f, [&] { Super::Paint(Painter); });
}
