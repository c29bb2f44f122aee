/*
 * Turns touches on either half of the screen into calls of the rope minigame, and draws that
 * minigame's circles as rings around two fixed targets. Build makes the two touch areas, whose
 * handlers look the minigame up at every touch because they exist before it does. Tick only
 * updates the line of text and its icon; the rings are painted straight from the minigame's
 * circles in Draw, so nothing about them is kept here.
 */
#include "Gym/PG2PanelTrainingMinigameJumpingRopeHUD.h"

#include "Controls/PG2ControlShadowText.h"
#include "FightHUD/PG2ControlIngameButtonFillUp.h"
#include "Gym/PG2RopeHalf.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameJumpingRope.h"

static constexpr int32 RingSegments = 40;

// Used for the rings and for the text, so that a hint has the colour of the ring it speaks of.
static FLinearColor GetRingColor(EMinigameBonus Bonus)
{
	switch (Bonus)
	{
	case EMinigameBonus::EMB_Slomo:
		return UPG2ControlIngameButtonFillUp::FocusColor;
	case EMinigameBonus::EMB_Multiplier:
		return PaletteGold;
	case EMinigameBonus::EMB_Time:
		return PaletteLime;
	default:
		return PaletteWhite;
	}
}

void UPG2PanelTrainingMinigameJumpingRopeHUD::Build()
{
	// The halves cover most of the screen, so they are made first and what Super::Build adds lies
	// in front of them.
	MakeHalf(true);
	MakeHalf(false);
	Super::Build();
	CommentText = UPG2ControlShadowText::Create(
		this, TEXT("area_tekst_comment"), FString(), GetAssets()->FontHandle52, TBA_Centered);
	CommentText->SetSize({Size.X * 0.6f, CommentText->GetSize().Y});
	CommentText->AlignToX(this, 0.5f, 0.5f);
	BonusIcon = UTWHUDImage::Create(this, TEXT("icon_focus_boost"));
}

void UPG2PanelTrainingMinigameJumpingRopeHUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	const APG2MinigameJumpingRope* Rope = GetRope();
	// A lesson silences the text and icon only. Draw doesn't ask IsTaught, so the rings stay
	// visible while somebody teaches.
	const bool bShown = Rope && Rope->IsMinigameStarted() && !Rope->IsMinigameEnded() && !IsTaught();
	CommentText->SetActive(bShown);
	BonusIcon->SetActive(bShown);
	if (!bShown)
		return;
	// The first active circle with a bonus decides the text, in the order of the minigame's array;
	// without one the general hint is shown.
	const FCircle* Gift = Rope->GetCircles().FindByPredicate(
		[](const FCircle& Circle) { return Circle.bActive && Circle.Bonus != EMinigameBonus::EMB_None; });
	Comment(Gift ? Gift->Bonus : EMinigameBonus::EMB_None);
}

void UPG2PanelTrainingMinigameJumpingRopeHUD::Comment(EMinigameBonus Bonus)
{
	const bool bGift = Bonus != EMinigameBonus::EMB_None;
	CommentText->SetText(bGift ? GetBonusText(Bonus) : GetText(TEXT("TRAINING"), TEXT("ROPE_INFO")));
	CommentText->SetTextColor(GetRingColor(Bonus));
	BonusIcon->bVisible = bGift;
	if (!bGift)
		return;
	BonusIcon->SetImageIndex(GetBonusPicture(Bonus), false, true);
	BonusIcon->AlignTo(CommentText, {0.5f, 0.5f}, {0.5f, 0.5f});
	// From the centred position the icon moves left by half the text and its own full width. With
	// a text of 300 and an icon of 60, its right edge ends 30 before the text begins.
	BonusIcon->SetPositionX(BonusIcon->GetPosition().X - CommentText->GetTextSize().X * 0.5f - BonusIcon->GetSize().X);
}

APG2MinigameJumpingRope* UPG2PanelTrainingMinigameJumpingRopeHUD::GetRope() const
{
	return Cast<APG2MinigameJumpingRope>(GetMinigame());
}

void UPG2PanelTrainingMinigameJumpingRopeHUD::MakeHalf(bool bLeftHalf)
{
	// What is at the top can be reached without a jump.
	constexpr float Top = 0.2f;
	// Where a lesson's hand points.
	UTWHUDObject* Target = UTWHUDObject::Create(this);
	Target->Name = bLeftHalf ? TEXT("RopeTargetLeft") : TEXT("RopeTargetRight");
	Target->SetPosition(GetTarget(bLeftHalf));

	UPG2RopeHalf* Half = Make<UPG2RopeHalf>(this);
	Half->Name = bLeftHalf ? TEXT("BtnLeftHalf") : TEXT("BtnRightHalf");
	Half->SetPosition(Size * FVector2D(bLeftHalf ? 0.0f : 0.5f, Top));
	Half->SetSize(Size * FVector2D(0.5f, 1.0f - Top));
	Half->bAnimateOnTouch = Half->bPlayReleaseSounds = false;
	Half->bSharesTouch = true;
	// bClicked is read when the event fires, not when the handler is made; UPG2RopeHalf sets it at
	// the start of each touch.
	const auto Touch = [this, bLeftHalf, Half](bool bTouched)
	{
		if (GetRope())
			GetRope()->TouchHalf(bLeftHalf, bTouched, Half->bClicked);
	};
	Half->OnPressed.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(true); });
	Half->OnReleased.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(false); });
	// A cancelled touch counts as a release, or the minigame would go on believing that the half
	// is held.
	Half->OnCancelled.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(false); });
}

// Relative to the panel, for both the lesson's marker and the rings, so the two can't drift apart.
// Draw has to add its DrawPosition.
FVector2D UPG2PanelTrainingMinigameJumpingRopeHUD::GetTarget(bool bLeftHalf) const
{
	return Size * FVector2D(bLeftHalf ? 0.17f : 0.83f, 0.6f);
}

void UPG2PanelTrainingMinigameJumpingRopeHUD::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	Super::Draw(Drawer, DrawPosition, DrawAlpha);
	const APG2MinigameJumpingRope* Rope = GetRope();
	if (!Rope || !Rope->IsMinigameStarted() || Rope->IsMinigameEnded())
		return;
	const float Radius = Size.Y * 0.075f;
	const float Line = FMath::Max(Size.Y * 0.008f, 2.0f);
	const FCircle* Waiting = Rope->GetWaitingCircle();
	for (const bool bLeftHalf : {true, false})
	{
		// Comparing with the other hand's type lets a circle that belongs to neither hand alone
		// pass on both sides, so it is drawn twice and lights both targets.
		const ECircleType OtherHand = bLeftHalf ? ECircleType::Left : ECircleType::Right;
		const FVector2D Target = DrawPosition + GetTarget(bLeftHalf);
		const bool bNow = Waiting && Waiting->Type != OtherHand;
		Drawer.DrawFilledCircle(
			Target, (bNow ? PaletteGold : PaletteDarkGrey).CopyWithNewOpacity(0.65f * DrawAlpha), RingSegments, Radius);
		Drawer.DrawCircle(Target, PaletteGold.CopyWithNewOpacity(DrawAlpha), RingSegments, Radius, Line);
		for (const FCircle& Circle : Rope->GetCircles())
		{
			if (Circle.Type == OtherHand)
				continue;
			// It comes out of nothing while it is large.
			const float Near = FMath::Clamp(APG2MinigameJumpingRope::StartScale - Circle.Scale, 0.0f, 1.0f);
			const FLinearColor Color = Circle.bActive ? GetRingColor(Circle.Bonus)
				: Circle.bHit						  ? PaletteLime
													  : PaletteRed;
			// The ring lies exactly on the target's edge at a scale of 1; at 2 it has twice the
			// radius.
			Drawer.DrawCircle(Target, Color.CopyWithNewOpacity(Near * Circle.Alpha * DrawAlpha), RingSegments,
				Radius * Circle.Scale, Line);
		}
	}
}
