#include "Gym/PG2PanelTrainingMinigameJumpingRopeHUD.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDButton.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameJumpingRope.h"

static constexpr int32 RingSegments = 40;

static FLinearColor GetRingColor(EMinigameBonus Bonus)
{
	switch (Bonus)
	{
	case EMinigameBonus::EMB_Slomo:
		return {0.162f, 0.5089f, 1.0f, 1.0f};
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
	MakeHalf(true);
	MakeHalf(false);
	Super::Build();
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

	UTWHUDButton* Half = UTWHUDButton::Create(this);
	Half->Name = bLeftHalf ? TEXT("BtnLeftHalf") : TEXT("BtnRightHalf");
	Half->SetPosition(Size * FVector2D(bLeftHalf ? 0.0f : 0.5f, Top));
	Half->SetSize(Size * FVector2D(0.5f, 1.0f - Top));
	Half->bAnimateOnTouch = Half->bPlayReleaseSounds = false;
	Half->bSharesTouch = true;
	const auto Touch = [this, bLeftHalf](bool bTouched)
	{
		if (GetRope())
			GetRope()->TouchHalf(bLeftHalf, bTouched);
	};
	Half->OnPressed.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(true); });
	Half->OnReleased.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(false); });
	Half->OnCancelled.AddWeakLambda(this, [Touch](UTWHUDButton*) { Touch(false); });
}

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
			const FLinearColor Color = Circle.bActive ? GetRingColor(Circle.Bonus) : PaletteRed;
			Drawer.DrawCircle(Target, Color.CopyWithNewOpacity(Near * Circle.Alpha * DrawAlpha), RingSegments,
				Radius * Circle.Scale, Line);
		}
	}
}
