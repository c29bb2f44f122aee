#include "FightHUD/PG2ControlTutorialHand.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "Training/PG2TutorialBase.h"

namespace
{
constexpr float PressSeconds = 1.0f;
constexpr float HoldSeconds = 1.0f;
constexpr float ReleaseSeconds = 0.5f;

struct FWay
{
	ETutorialGesture Gesture;
	/** Areas; a tap stays where it is. */
	const TCHAR* From;
	const TCHAR* To;
	/** The control on which the finger lies. Of some there are two, "…Left" and "…Right". */
	const TCHAR* Control = nullptr;
	/** Of the texts that explain the punch, with the right and with the left hand. */
	const TCHAR* RightText = nullptr;
	const TCHAR* LeftText = nullptr;
};

const FWay Ways[] = {
	{ETutorialGesture::Jab, TEXT("area_tap_blink"), TEXT("area_tap_blink"), nullptr,
		TEXT("TUTORIAL_GAMEPLAY_ICON_5"), TEXT("TUTORIAL_GAMEPLAY_ICON_9")},
	{ETutorialGesture::Hook, TEXT("area_tap_blink_target_hooks_3"), TEXT("area_tap_blink_target_hooks_2"), nullptr,
		TEXT("TUTORIAL_GAMEPLAY_ICON_6"), TEXT("TUTORIAL_GAMEPLAY_ICON_10")},
	{ETutorialGesture::Uppercut, TEXT("area_tap_blink_target_uppercut_1"), TEXT("area_tap_blink_target_uppercut_2"),
		nullptr, TEXT("TUTORIAL_GAMEPLAY_ICON_7"), TEXT("TUTORIAL_GAMEPLAY_ICON_11")},
	{ETutorialGesture::BodyHit, TEXT("area_tap_blink_target_body_hits_1"), TEXT("area_tap_blink_target_body_hits_2"),
		nullptr, TEXT("TUTORIAL_GAMEPLAY_ICON_8"), TEXT("TUTORIAL_GAMEPLAY_ICON_12")},
	{ETutorialGesture::Block, nullptr, nullptr, TEXT("BtnBlock")},
	{ETutorialGesture::Parry, nullptr, nullptr, TEXT("BtnBlock")},
	{ETutorialGesture::Dodge, nullptr, nullptr, TEXT("BtnDodge")},
	{ETutorialGesture::StepAside, nullptr, nullptr, TEXT("BtnDodge")},
	{ETutorialGesture::StepBack, nullptr, nullptr, TEXT("BtnDodge")},
	{ETutorialGesture::StepForward, nullptr, nullptr, TEXT("BtnDodge")},
	{ETutorialGesture::Focus, nullptr, nullptr, TEXT("BtnFocus")},
	{ETutorialGesture::SpecialMove, nullptr, nullptr, TEXT("BtnSpecialMove")},
	{ETutorialGesture::Clinch, nullptr, nullptr, TEXT("BtnClinch")},
	{ETutorialGesture::RopeCircle, nullptr, nullptr, TEXT("RopeTarget")},
	{ETutorialGesture::Target, nullptr, nullptr, TEXT("BtnTarget0")},
};

const FWay* FindWayOf(ETutorialGesture Gesture)
{
	return FindRow(Ways, &FWay::Gesture, Gesture);
}

void PutMiddle(UTWHUDObject* Object, const FVector2D& Point)
{
	Object->SetPosition(Point - Object->GetSize() * 0.5f);
}
}

UPG2ControlTutorialHand* UPG2ControlTutorialHand::Create(UTWHUDObject* Parent)
{
	UPG2ControlTutorialHand* Hand = Make<UPG2ControlTutorialHand>(Parent);
	Hand->SetSize(Parent->GetSize());
	Hand->bWantsTick = true;

	UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const auto AddImage = [&](const TCHAR* Picture)
	{ return UTWHUDImage::Create(Hand, NAME_None, Assets->GetImageId(Picture)); };
	Hand->Arrow = AddImage(TEXT("IT_arrow"));
	Hand->Arrow->bUseRenderTransform = true;
	Hand->JabsDot = AddImage(TEXT("IT_joystick_ring"));
	Hand->ImageTapResponse = AddImage(TEXT("IT_joystick_ring"));
	Hand->ImageTapResponse->bUseRenderTransform = true;
	Hand->IconFinger = AddImage(TEXT("IT_finger_point_up"));
	Hand->ClockIcon = AddImage(TEXT("IT_icon_clock"));
	for (UTWHUDImage* Ring : {Hand->JabsDot, Hand->ImageTapResponse})
		Ring->SetSize(FVector2D(Parent->GetSize().Y * 0.08f));
	Hand->IconFinger->SetSize(Hand->IconFinger->GetSize() * 1.5f);
	Hand->Arrow->SetSize(Hand->Arrow->GetSize() * 2.0f);
	Hand->TextGround = UPG2ControlRectangle::Create(Hand, NAME_None, PaletteBlack.CopyWithNewOpacity(0.6f));
	Hand->TextBoxInfo = UTWHUDTextBox::Create(
		Hand, TEXT("area_text_commands"), FString(), Assets->FontHandle72, false, TBA_Centered, PaletteWhite);
	Hand->Hide();
	return Hand;
}

const UTWHUDObject* UPG2ControlTutorialHand::FindControl(const UTWHUDObject* Root, const FName& Name)
{
	if (Root->Name == Name)
		return Root;
	for (const UTWHUDObject* Child : Root->Children)
	{
		if (const UTWHUDObject* Found = FindControl(Child, Name))
			return Found;
	}
	return nullptr;
}

bool UPG2ControlTutorialHand::HasControl(ETutorialGesture Gesture)
{
	const FWay* Way = FindWayOf(Gesture);
	return Way && Way->Control;
}

void UPG2ControlTutorialHand::Show(ETutorialGesture Gesture, bool bLeft, bool bHold)
{
	SetActive(FindWayOf(Gesture) != nullptr);
	if (!bActive)
		return;
	bHolds = bHold;
	Clock = 0.0f;
	ShownGesture = Gesture;
	bShownLeft = bLeft;
	FindWay();
	PlaceArrow();
	PlaceText();
	Tick(0.0f);
}

const UTWHUDObject* UPG2ControlTutorialHand::FindShownControl() const
{
	const TCHAR* const Control = FindWayOf(ShownGesture)->Control;
	if (!Control)
		return nullptr;
	const UTWHUDObject* Found = FindControl(Owner->RootObject, Control);
	return Found ? Found
				 : FindControl(Owner->RootObject, *(FString(Control) + (bShownLeft ? TEXT("Left") : TEXT("Right"))));
}

void UPG2ControlTutorialHand::FindWay()
{
	const FWay& Way = *FindWayOf(ShownGesture);
	if (const UTWHUDObject* Control = FindShownControl())
	{
		From = To = Control->GetAbsolutePosition() + Control->GetSize() * 0.5f;
		const FVector2D Push = Control->GetSize() * 0.5f;
		if (ShownGesture == ETutorialGesture::Dodge || ShownGesture == ETutorialGesture::StepAside)
			To.X += ShownGesture == ETutorialGesture::StepAside && !bShownLeft ? Push.X : -Push.X;
		if (ShownGesture == ETutorialGesture::StepBack || ShownGesture == ETutorialGesture::StepForward)
			To.Y += ShownGesture == ETutorialGesture::StepBack ? Push.Y : -Push.Y;
		if (ShownGesture == ETutorialGesture::Parry)
			To.X += Control->GetSize().X * (bShownLeft ? -0.4f : 0.4f);
		return;
	}
	// The areas lie on a button of this way of playing.
	const FVector2D Aside = Size * FVector2D(bShownLeft ? 0.1f : -0.1f, 0.1f);
	const auto GetPoint = [&](const TCHAR* Area)
	{
		const FVector2D Point = GetLayoutPosition(GetLayoutOwner()->LayoutsArray, Area ? Area : TEXT("area_tap_blink"));
		return FVector2D(bShownLeft ? Size.X - Point.X : Point.X, Point.Y) + Aside;
	};
	From = GetPoint(Way.From);
	To = GetPoint(Way.To);
}

void UPG2ControlTutorialHand::PlaceArrow()
{
	const FVector2D Way = To - From;
	Arrow->bVisible = !Way.IsZero();
	Arrow->Angle = FMath::RadiansToDegrees(FMath::Atan2(Way.Y, Way.X));
	PutMiddle(Arrow, (From + To) * 0.5f);
}

void UPG2ControlTutorialHand::PlaceText()
{
	const TCHAR* const Key = bShownLeft ? FindWayOf(ShownGesture)->LeftText : FindWayOf(ShownGesture)->RightText;
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	TextBoxInfo->bVisible = TextGround->bVisible = Key && Lessons;
	if (!TextBoxInfo->bVisible)
		return;
	TextBoxInfo->SetText(Lessons->ResolveText(Key));
	const float Middle =
		FMath::Clamp((From.X + To.X) * 0.5f, TextBoxInfo->GetSize().X * 0.4f, Size.X - TextBoxInfo->GetSize().X * 0.4f);
	TextBoxInfo->SetPosition(
		{Middle - TextBoxInfo->GetSize().X * 0.5f, FMath::Max(From.Y, To.Y) + IconFinger->GetSize().Y * 1.2f});
	TextGround->SetSize({TextBoxInfo->GetTextSize().X * 1.15f, TextBoxInfo->GetSize().Y});
	TextGround->AlignTo(TextBoxInfo, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2ControlTutorialHand::Tick(float DeltaSeconds)
{
	Clock += DeltaSeconds;
	// Some controls move, or come later.
	if (HasControl(ShownGesture))
		FindWay();
	const float Held = bHolds ? HoldSeconds : 0.0f;
	const float Time = FMath::Fmod(Clock, PressSeconds + Held + ReleaseSeconds);
	const bool bPressed = Time < PressSeconds + Held;
	const bool bHeld = bHolds && Time >= PressSeconds && bPressed;
	const float Part =
		bPressed ? FMath::Min(Time / PressSeconds, 1.0f) : 1.0f - (Time - PressSeconds - Held) / ReleaseSeconds;
	const FVector2D Tip = FMath::Lerp(From, To, Part);

	constexpr FVector2D FingerTip(0.4f, 0.05f);
	const FVector2D Raised(0.0f, bPressed ? 0.0f : Size.Y * 0.03f);
	IconFinger->SetPosition(Tip - IconFinger->GetSize() * FingerTip + Raised);
	JabsDot->Alpha = bPressed ? 1.0f : 0.0f;
	PutMiddle(JabsDot, Tip);
	// A ring that spreads from the point of the touch.
	const float Ring = FMath::Min(Time / 0.6f, 1.0f);
	ImageTapResponse->Scale = FVector2D(1.0f, 1.0f) * (0.5f + 1.5f * Ring);
	ImageTapResponse->Alpha = bPressed ? 1.0f - Ring : 0.0f;
	PutMiddle(ImageTapResponse, From);
	ClockIcon->bVisible = bHeld;
	ClockIcon->SetPosition(Tip - FVector2D(ClockIcon->GetSize().X * 1.8f, ClockIcon->GetSize().Y * 0.5f));
}
