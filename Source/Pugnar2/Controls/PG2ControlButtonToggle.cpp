#include "Controls/PG2ControlButtonToggle.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"

static constexpr float UnselectedAlpha = 0.3f;

void UPG2ControlButtonToggle::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& LeftText,
	const FString& RightText, int32 LeftIconIndex, int32 RightIconIndex)
{
	Super::Init(NewParent, LayoutName);
	TouchArea = UTWHUDButton::Create(this);
	TouchArea->Name = TEXT("TouchArea");
	TouchArea->bAnimateOnTouch = false;
	TouchArea->bPlayPressSound = true;
	if (const UPG2HUDAssets* Assets = UPG2HUDAssets::Get())
		TouchArea->PressSoundIndex = Assets->FindSound(TEXT("CUE_GUI_Generic_Click_FingerDown"));
	TouchArea->OnReleased.AddUObject(this, &UPG2ControlButtonToggle::OnClicked);
	Track = UPG2ControlRhomboid::Create(this, NAME_None, (PaletteDarkGrey * 1.3f).CopyWithNewOpacity(1.0f));
	Knob = UPG2ControlRhomboid::Create(this, NAME_None, PaletteGreen);

	const FString Texts[] = {LeftText, RightText};
	const int32 IconIndices[] = {LeftIconIndex, RightIconIndex};
	for (int32 Side = 0; Side < 2; ++Side)
	{
		Labels[Side] = UTWHUDTextBox::Create(
			this, NAME_None, Texts[Side], {.Font = ControlAssets::GetSecondMenuFont(), .Alignment = TBA_Centered});
		Icons[Side] = IconIndices[Side] > 0 ? UTWHUDImage::Create(this, NAME_None, IconIndices[Side]) : nullptr;
	}
	SetSize(Size * FVector2D(1.5f, 0.7f));
}

void UPG2ControlButtonToggle::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Labels[1])
		PlaceParts();
}

void UPG2ControlButtonToggle::PlaceParts()
{
	TouchArea->SetSize(Size);
	Track->SetSize(Size);
	const FVector2D Half(Size.X / 2.0f, Size.Y);
	Knob->SetSize(Half);
	for (int32 Side = 0; Side < 2; ++Side)
	{
		const FVector2D Place(Half.X * static_cast<float>(Side), 0.0f);
		Labels[Side]->SetPosition(Place);
		Labels[Side]->SetSize(Half);
		if (Icons[Side])
			Icons[Side]->SetPosition(Place + (Half - Icons[Side]->GetSize()) * 0.5f);
	}
	MoveTo(State, 0.0f);
}

void UPG2ControlButtonToggle::OnClicked(UTWHUDButton* Button)
{
	if (bLocked || Owner->TweenManager->FindTween(this, TEXT("ToggleButtonSwitch")))
		return;
	for (const FToggleMaySwitch& Asked : MaySwitch)
	{
		if (Asked.IsBound() && !Asked.Execute(this))
			return;
	}
	Switch();
}

void UPG2ControlButtonToggle::Switch(bool bAnimate)
{
	constexpr float SwitchDuration = 0.25f;
	MoveTo(1 - State, bAnimate ? SwitchDuration : 0.0f);
	OnSwitched.Broadcast(this);
}

void UPG2ControlButtonToggle::MoveTo(int32 NewState, float Duration)
{
	State = NewState;
	const auto Tween = [&](const TCHAR* TweenName, float* Value, float Target)
	{
		if (Owner && Owner->TweenManager)
			Owner->TweenManager->AddOrReplaceTween(this, TweenName, Value, *Value, Target,
				{.Duration = Duration, .Method = InterpolationMethod_Smoothstep});
		else
			*Value = Target;
	};
	Tween(TEXT("ToggleButtonSwitch"), &Knob->Position.X, State == 0 ? 0.0f : Size.X / 2.0f);
	for (int32 Side = 0; Side < 2; ++Side)
	{
		const float SideAlpha = Side == State ? 1.0f : UnselectedAlpha;
		Tween(TEXT("ToggleButtonSwitchAlpha"), &Labels[Side]->Alpha, SideAlpha);
		if (Icons[Side])
			Tween(TEXT("ToggleButtonSwitchImageAlpha"), &Icons[Side]->Alpha, SideAlpha);
	}
}
