#include "FightHUD/PG2IngameBar.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Shared/PG2Palette.h"

UPG2IngameBar* UPG2IngameBar::Create(UTWHUDObject* Parent, const FName& LayoutName, bool bMirrored)
{
	UPG2IngameBar* Bar = Make<UPG2IngameBar>(Parent, LayoutName);
	Bar->ScaleWidthByHUDFactor();
	Bar->bMirrored = bMirrored;
	Bar->bWantsTick = true;

	constexpr float FrameWidth = 0.12f;
	const FVector2D Frame(Bar->Size.Y * FrameWidth);
	UPG2ControlRectangle* Background =
		UPG2ControlRectangle::Create(Bar, NAME_None, PaletteBlack.CopyWithNewOpacity(0.65f));
	Background->SetPosition(-Frame);
	Background->SetSize(Bar->Size + Frame * 2.0f);
	Bar->PossiblePart = UPG2ControlRectangle::Create(Bar, NAME_None, PaletteGrey24);
	Bar->NowPart = UPG2ControlRectangle::Create(Bar, NAME_None, PaletteWhite);
	Bar->ChangedPart = UPG2ControlRectangle::Create(Bar, NAME_None, PaletteWhite);
	// The picture fades out towards its edge.
	constexpr float GlowSize = 5.0f;
	Bar->Glow = UTWHUDImage::Create(Bar, NAME_None, Bar->Owner->Images->GetImageId(TEXT("IT_particle")));
	Bar->Glow->SetSize(FVector2D(Bar->Size.Y * GlowSize));
	Bar->Glow->Alpha = 0.0f;
	return Bar;
}

void UPG2IngameBar::PlacePart(UPG2ControlRectangle* Part, float From, float To) const
{
	const float Start = bMirrored ? 1.0f - To : From;
	Part->SetPosition({FMath::FloorToFloat(Start * Size.X), 0.0f});
	Part->SetSize({FMath::FloorToFloat((To - From) * Size.X), Size.Y});
	Part->bVisible = To > From;
}

void UPG2IngameBar::SetFill(float Now, float Possible)
{
	Now = FMath::Clamp(Now, 0.0f, 1.0f);
	// What comes back little by little is nothing to look at.
	constexpr float SuddenGain = 0.01f;
	if (ShownNow >= 0.0f && (Now < ShownNow || Now > ShownNow + SuddenGain))
	{
		ChangedFrom = ChangedAlpha > 0.0f ? ChangedFrom : ShownNow;
		ChangedAlpha = 1.0f;
	}
	ShownNow = Now;
	PlacePart(PossiblePart, 0.0f, FMath::Clamp(Possible, 0.0f, 1.0f));
	PlacePart(NowPart, 0.0f, Now);
	const float Before = ChangedAlpha > 0.0f ? ChangedFrom : Now;
	PlacePart(ChangedPart, FMath::Min(Now, Before), FMath::Max(Now, Before));
}

void UPG2IngameBar::SetColors(const FLinearColor& Now, const FLinearColor& Possible)
{
	constexpr float Shine = 1.3f;
	NowPart->SetVerticalShade(Now, Shine);
	PossiblePart->SetColor(Possible);
}

void UPG2IngameBar::SetGlow(const FLinearColor& Color)
{
	Glow->SetColor(Color.CopyWithNewOpacity(1.0f));
	Glow->Alpha = Color.A;
	Glow->AlignTo(this, {bMirrored ? 1.0f - GetFill() : GetFill(), 0.5f}, {0.5f, 0.5f});
}

void UPG2IngameBar::Tick(float DeltaSeconds)
{
	constexpr float FadeRate = 2.0f;
	ChangedAlpha = FMath::Max(ChangedAlpha - FadeRate * DeltaSeconds, 0.0f);
	ChangedPart->Alpha = ChangedAlpha;
}
