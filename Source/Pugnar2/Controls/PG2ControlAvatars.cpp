/*
 * Holds avatars and their profiles in two arrays with the same index, next to the slots that say
 * where each may go. Adding a player piles all avatars up again, and Expand sends them to their
 * slots. Clicks arrive with the index of the avatar and either spread the pile or are passed on
 * with the profile.
 */
#include "Controls/PG2ControlAvatars.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTweenManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

void UPG2ControlAvatars::Init(UTWHUDObject* NewParent, const FName& LayoutName, const TArray<FName>& SlotLayoutNames)
{
	Super::Init(NewParent, LayoutName);
	for (const FName& SlotName : SlotLayoutNames)
		Slots.Add(UTWHUDObject::Create(this, SlotName));
}

void UPG2ControlAvatars::Clear()
{
	for (UPG2ControlPlayerAvatar* Avatar : Avatars)
		Avatar->Destroy();
	Avatars.Empty();
	Players.Empty();
	bCollapsed = false;
}

void UPG2ControlAvatars::AddPlayer(UPG2PlayerProfile* Profile)
{
	const int32 Index = Avatars.Num();
	if (Index >= Slots.Num())
		return;
	const FVector2D AvatarSize = Slots[Index]->GetSize();
	UPG2ControlPlayerAvatar* Avatar = UPG2ControlPlayerAvatar::Create(this);
	Avatar->SetSize(AvatarSize);
	Avatar->SetPlayer(Profile);
	Avatars.Add(Avatar);
	Players.Add(Profile);

	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(Avatar, NAME_None, PaletteWhite);
	Frame->SetSize(AvatarSize);
	Frame->OutlineThickness = 1.0f;
	// Fingers are larger than avatars.
	UTWHUDButton* Button = UTWHUDButton::Create(Avatar);
	// Twice the size, moved back by half: an avatar of 40 gets a touch area of 80 that starts at
	// -20 and so stays centred.
	Button->SetSize(AvatarSize * 2.0f);
	Button->SetPosition(AvatarSize * -0.5f);
	Button->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { OnAvatarClicked(Index); });

	constexpr float Shift = 2.0f;
	// Also brings back those that were spread out. Each lies 2 further right and down than the one
	// before, the third at (4, 4).
	for (int32 Other = 0; Other < Avatars.Num(); ++Other)
		Avatars[Other]->SetPosition(FVector2D(Shift * static_cast<float>(Other)));
	bCollapsed = true;
}

void UPG2ControlAvatars::Expand(bool bAnimate)
{
	bCollapsed = false;
	// All start from the corner of the pile, without their small shifts. Without animation the
	// duration is 0.
	for (int32 Index = 0; Index < Avatars.Num(); ++Index)
		Owner->TweenManager->AddOrReplaceTween(Avatars[Index], TEXT("AvatarsCollapseAnim"), &Avatars[Index]->Position,
			FVector2D(), Slots[Index]->GetPosition(), {.Duration = bAnimate ? 0.25f : 0.0f});
}

void UPG2ControlAvatars::OnAvatarClicked(int32 Index)
{
	// A single avatar has nothing to spread, so its first tap already opens the player.
	if (bCollapsed && Avatars.Num() > 1)
		Expand(true);
	else
		OnPlayerClicked.Broadcast(Players[Index]);
}
