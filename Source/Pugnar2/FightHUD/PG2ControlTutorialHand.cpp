#include "FightHUD/PG2ControlTutorialHand.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlVirtualStick.h"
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
};

const FWay Ways[] = {
	{ETutorialGesture::Jab, TEXT("area_tap_blink"), TEXT("area_tap_blink")},
	{ETutorialGesture::Hook, TEXT("area_tap_blink_target_hooks_3"), TEXT("area_tap_blink_target_hooks_2")},
	{ETutorialGesture::Uppercut, TEXT("area_tap_blink_target_uppercut_1"), TEXT("area_tap_blink_target_uppercut_2")},
	{ETutorialGesture::BodyHit, TEXT("area_tap_blink_target_body_hits_1"), TEXT("area_tap_blink_target_body_hits_2")},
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

const TCHAR* const HereText = TEXT("TUTORIAL_GAMEPLAY_37");

/** What is written beside a hand. */
struct FHandTexts
{
	ETutorialGesture Gesture;
	const TCHAR* Right = nullptr;
	const TCHAR* Left = nullptr;
	/** For a haymaker. */
	const TCHAR* Held = nullptr;
	const TCHAR* RightOfPair = nullptr;
	const TCHAR* LeftOfPair = nullptr;
};

const FHandTexts Texts[] = {
	{ETutorialGesture::Jab, TEXT("TUTORIAL_GAMEPLAY_ICON_5"), TEXT("TUTORIAL_GAMEPLAY_ICON_9"),
		TEXT("TUTORIAL_GAMEPLAY_ICON_30"), TEXT("TUTORIAL_GAMEPLAY_ICON_30"), TEXT("TUTORIAL_GAMEPLAY_ICON_30")},
	{ETutorialGesture::Hook, TEXT("TUTORIAL_GAMEPLAY_ICON_6"), TEXT("TUTORIAL_GAMEPLAY_ICON_10"),
		TEXT("TUTORIAL_GAMEPLAY_ICON_31"), TEXT("TUTORIAL_GAMEPLAY_ICON_19"), TEXT("TUTORIAL_GAMEPLAY_ICON_20")},
	{ETutorialGesture::Uppercut, TEXT("TUTORIAL_GAMEPLAY_ICON_7"), TEXT("TUTORIAL_GAMEPLAY_ICON_11"),
		TEXT("TUTORIAL_GAMEPLAY_ICON_32"), TEXT("TUTORIAL_GAMEPLAY_ICON_21"), TEXT("TUTORIAL_GAMEPLAY_ICON_21")},
	{ETutorialGesture::BodyHit, TEXT("TUTORIAL_GAMEPLAY_ICON_8"), TEXT("TUTORIAL_GAMEPLAY_ICON_12"),
		TEXT("TUTORIAL_GAMEPLAY_ICON_33"), TEXT("TUTORIAL_GAMEPLAY_ICON_22"), TEXT("TUTORIAL_GAMEPLAY_ICON_22")},
	{ETutorialGesture::RopeCircle, nullptr, nullptr, nullptr, TEXT("TUTORIAL_GYM_3RS"), TEXT("TUTORIAL_GYM_3")},
	{ETutorialGesture::Clinch, HereText, HereText},
	{ETutorialGesture::Dodge, HereText, HereText},
	{ETutorialGesture::Focus, HereText, HereText},
	{ETutorialGesture::SpecialMove, HereText, HereText},
};

const FWay* FindWayOf(ETutorialGesture Gesture)
{
	return FindRow(Ways, &FWay::Gesture, Gesture);
}

const TCHAR* const RightJabText = TEXT("TUTORIAL_GAMEPLAY_72");
const TCHAR* const LeftJabText = TEXT("TUTORIAL_GAMEPLAY_73");
const TCHAR* const RightHookText = TEXT("TUTORIAL_GAMEPLAY_74");
const TCHAR* const LeftHookText = TEXT("TUTORIAL_GAMEPLAY_75");

void PutMiddle(UTWHUDObject* Object, const FVector2D& Point)
{
	Object->SetPosition(Point - Object->GetSize() * 0.5f);
}
}

struct FPunchSeries
{
	ETutorialGesture Gesture;
	/** For each. */
	float Seconds;
	TArray<FHandLesson> Lessons;
};

static const FPunchSeries* FindSeries(ETutorialGesture Gesture)
{
	using enum ETutorialGesture;
	static const FPunchSeries All[] = {
		{AnyPunch, 2.5f,
			{{Jab, false, true}, {Jab}, {Hook, false, true}, {Uppercut, false, true}, {BodyHit, false, true}}},
		{Combination, 1.5f,
			{{.Gesture = Jab, .TextKey = RightJabText}, {.Gesture = Jab, .TextKey = RightJabText},
				{.Gesture = Jab, .bLeft = true, .TextKey = LeftJabText}, {.Gesture = Hook, .TextKey = RightHookText},
				{.Gesture = Hook, .bLeft = true, .TextKey = LeftHookText}}},
		{ClinchPunches, 1.5f,
			{{.Gesture = Hook, .TextKey = RightHookText}, {.Gesture = Hook, .bLeft = true, .TextKey = LeftHookText}}},
	};
	return FindRow(All, &FPunchSeries::Gesture, Gesture);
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
	Hand->TextBoxInfo = UTWHUDTextBox::Create(Hand, TEXT("area_text_commands"), FString(),
		{.Font = Assets->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteWhite});
	Hand->Hide();
	return Hand;
}

UTWHUDObject* UPG2ControlTutorialHand::FindControl(UTWHUDObject* Root, const FName& Name)
{
	if (Root->Name == Name)
		return Root;
	for (UTWHUDObject* Child : Root->Children)
	{
		if (UTWHUDObject* Found = FindControl(Child, Name))
			return Found;
	}
	return nullptr;
}

bool UPG2ControlTutorialHand::HasControl(ETutorialGesture Gesture)
{
	const FWay* Way = FindWayOf(Gesture);
	return Way && Way->Control;
}

void UPG2ControlTutorialHand::Show(const FHandLesson& NewLesson)
{
	Hide();
	SeriesStep = 0;
	Series = FindSeries(NewLesson.Gesture);
	SetActive(Series || FindWayOf(NewLesson.Gesture));
	if (bActive)
		Begin(Series ? Series->Lessons[0] : NewLesson);
}

void UPG2ControlTutorialHand::Hide()
{
	MoveStick(FVector2D());
	SetActive(false);
}

void UPG2ControlTutorialHand::Begin(const FHandLesson& NewLesson)
{
	Lesson = NewLesson;
	Clock = 0.0f;
	FindWay();
	PlaceArrow();
	PlaceText();
	Tick(0.0f);
}

void UPG2ControlTutorialHand::MoveStick(const FVector2D& Offset)
{
	if (Stick.IsValid() && !Stick->IsPressed())
		Stick->SetKnobOffset(Offset);
}

UTWHUDObject* UPG2ControlTutorialHand::FindShownControl() const
{
	const TCHAR* const Control = FindWayOf(Lesson.Gesture)->Control;
	if (!Control)
		return nullptr;
	UTWHUDObject* Found = FindControl(Owner->RootObject, Control);
	return Found ? Found
				 : FindControl(Owner->RootObject, *(FString(Control) + (Lesson.bLeft ? TEXT("Left") : TEXT("Right"))));
}

void UPG2ControlTutorialHand::FindWay()
{
	const FWay& Way = *FindWayOf(Lesson.Gesture);
	UTWHUDObject* Control = FindShownControl();
	Stick = Cast<UPG2ControlVirtualStick>(Control);
	if (Control)
	{
		From = To = Control->GetAbsolutePosition() + Control->GetSize() * 0.5f;
		const FVector2D Push = Control->GetSize() * 0.5f;
		if (Lesson.Gesture == ETutorialGesture::StepAside)
			To.X += Lesson.bLeft ? -Push.X : Push.X;
		if (Lesson.Gesture == ETutorialGesture::StepBack || Lesson.Gesture == ETutorialGesture::StepForward)
			To.Y += Lesson.Gesture == ETutorialGesture::StepBack ? Push.Y : -Push.Y;
		if (Lesson.Gesture == ETutorialGesture::Parry)
			To.X += Control->GetSize().X * (Lesson.bLeft ? -0.4f : 0.4f);
		return;
	}
	// The areas lie on a button of this way of playing.
	const FVector2D Aside = Size * FVector2D(Lesson.bLeft ? 0.1f : -0.1f, 0.1f);
	const auto GetPoint = [&](const TCHAR* Area)
	{
		const FVector2D Point = GetLayoutPosition(GetLayoutOwner()->LayoutsArray, Area ? Area : TEXT("area_tap_blink"));
		return FVector2D(Lesson.bLeft ? Size.X - Point.X : Point.X, Point.Y) + Aside;
	};
	From = GetPoint(Way.From);
	To = GetPoint(Way.To);
	if (Lesson.bInwards)
		To.X += FMath::Abs(To.Y - From.Y) * (Lesson.bLeft ? 0.7f : -0.7f);
}

void UPG2ControlTutorialHand::PlaceArrow()
{
	const FVector2D Way = To - From;
	Arrow->bVisible = !Way.IsZero();
	Arrow->Angle = FMath::RadiansToDegrees(FMath::Atan2(Way.Y, Way.X));
	PutMiddle(Arrow, (From + To) * 0.5f);
}

const TCHAR* UPG2ControlTutorialHand::FindTextKey() const
{
	const FHandTexts* Own = FindRow(Texts, &FHandTexts::Gesture, Lesson.Gesture);
	if (Lesson.TextKey || !Own)
		return Lesson.TextKey;
	if (Lesson.bPair)
		return Lesson.bLeft ? Own->LeftOfPair : Own->RightOfPair;
	if (Lesson.bHold)
		return Own->Held;
	return Lesson.bLeft ? Own->Left : Own->Right;
}

void UPG2ControlTutorialHand::PlaceText()
{
	const TCHAR* const Key = FindTextKey();
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	TextBoxInfo->bVisible = TextGround->bVisible = Key && Lessons;
	if (!TextBoxInfo->bVisible)
		return;
	TextBoxInfo->SetText(Lessons->ResolveText(Key));
	const float Middle =
		FMath::Clamp((From.X + To.X) * 0.5f, TextBoxInfo->GetSize().X * 0.4f, Size.X - TextBoxInfo->GetSize().X * 0.4f);
	// Below the hand, unless the screen ends there.
	const float Below = FMath::Max(From.Y, To.Y) + IconFinger->GetSize().Y * 1.2f;
	const bool bRoomBelow = Below + TextBoxInfo->GetSize().Y < Size.Y * 0.95f;
	const float Above = FMath::Min(From.Y, To.Y) - IconFinger->GetSize().Y - TextBoxInfo->GetSize().Y;
	TextBoxInfo->SetPosition({Middle - TextBoxInfo->GetSize().X * 0.5f, bRoomBelow ? Below : Above});
	TextGround->SetSize({TextBoxInfo->GetTextSize().X * 1.15f, TextBoxInfo->GetSize().Y});
	TextGround->AlignTo(TextBoxInfo, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2ControlTutorialHand::Tick(float DeltaSeconds)
{
	Clock += DeltaSeconds;
	if (Series && Clock >= Series->Seconds)
	{
		SeriesStep = (SeriesStep + 1) % Series->Lessons.Num();
		return Begin(Series->Lessons[SeriesStep]);
	}
	// Some controls move, or come later.
	if (HasControl(Lesson.Gesture))
		FindWay();
	const float Held = Lesson.bHold ? HoldSeconds : 0.0f;
	const float Time = FMath::Fmod(Clock, PressSeconds + Held + ReleaseSeconds);
	const bool bPressed = Time < PressSeconds + Held;
	const bool bHeld = Lesson.bHold && Time >= PressSeconds && bPressed;
	const float Part =
		bPressed ? FMath::Min(Time / PressSeconds, 1.0f) : 1.0f - (Time - PressSeconds - Held) / ReleaseSeconds;
	const FVector2D Tip = FMath::Lerp(From, To, Part);
	MoveStick(bPressed ? Tip - From : FVector2D());

	// At the lower edge of the screen it comes from above.
	const bool bAbove = FMath::Max(From.Y, To.Y) + IconFinger->GetSize().Y > Size.Y;
	const FVector2D FingerTip(0.4f, bAbove ? 0.95f : 0.05f);
	const FVector2D Raised(0.0f, bPressed ? 0.0f : Size.Y * (bAbove ? -0.03f : 0.03f));
	IconFinger->bFlipY = bAbove;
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
