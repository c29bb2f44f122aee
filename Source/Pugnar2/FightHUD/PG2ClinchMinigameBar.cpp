#include "FightHUD/PG2ClinchMinigameBar.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlRhomboid.h"
#include "Controls/PG2ControlShadowText.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2ControlTutorialHand.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2TutorialBase.h"

namespace
{
constexpr FLinearColor PlayerColor{0.0f, 1.0f, 0.0f, 1.0f};
constexpr FLinearColor OpponentColor{1.0f, 0.0f, 0.0f, 1.0f};
constexpr FLinearColor FocusColor{0.3f, 0.3f, 1.0f, 1.0f};
/** Both boxers may be in focus. */
constexpr FLinearColor OpponentFocusColor{0.0f, 0.0f, 0.6f, 1.0f};

const FLinearColor& GetSideColor(
	const APG2BoxerFight* Boxer, const FLinearColor& Usual, const FLinearColor& InFocus = FocusColor)
{
	return Boxer && Boxer->bFocusActive ? InFocus : Usual;
}
}

UPG2ControlRhomboid* UPG2ClinchMinigameBar::MakeBar(UTWHUDObject* Parent, const FName& Area) const
{
	UPG2ControlRhomboid* NewBar = UPG2ControlRhomboid::Create(Parent, Area);
	if (Bar)
		NewBar->SetSize(Bar->GetSize());
	// Both ends lean outwards.
	NewBar->Slants.RightTop = std::exchange(NewBar->Slants.RightBottom, 0);
	NewBar->bMirrorY = true;
	return NewBar;
}

void UPG2ClinchMinigameBar::Build()
{
	GetAssets()->FillLayoutClinchMinigameBar(LayoutsArray);
	Bar = MakeBar(this, TEXT("area_clinch_bar"));
	// The slants stick out at both ends.
	const float Margin = Bar->GetSize().Y * 0.5f;
	Fill = UTWHUDObject::Create(this);
	Fill->bClipChildren = true;
	Fill->SetPosition(Bar->GetPosition() - FVector2D(Margin, 0.0f));
	PlayersBar = MakeBar(Fill, NAME_None);
	PlayersBar->SetPosition({Margin, 0.0f});
	Icon = UTWHUDImage::Create(this, TEXT("icon_clinch"));
	for (int32 Arrow = 1; Arrow <= 2 * ArrowsPerSide; ++Arrow)
		Arrows.Add(UTWHUDImage::Create(Icon, FName(FString::Printf(TEXT("clinch_arrow_%d"), Arrow))));
	TipText = UPG2ControlShadowText::Create(this, TEXT("area_text_tip"), FString(), GetAssets()->FontHandle52);
	// Small letters need more room.
	if (Owner->GetScreenSize().X < 1000.0f)
	{
		TipText->SetPositionX(TipText->GetPosition().X - 0.2f * TipText->GetSize().X);
		TipText->SetSize(TipText->GetSize() * 1.4f);
	}
	TapText = UPG2ControlShadowText::Create(
		this, TEXT("area_text_top"), NSLOCTEXT("INGAME", "TAP!", "TAP!").ToString(), GetAssets()->FontHandle200);
	// Its areas are those of lessons.
	GetAssets()->AppendLayoutPanelTutorialCommands(LayoutsArray);
	PunchHand = UPG2ControlTutorialHand::Create(this);
	SetActive(false);
}

void UPG2ClinchMinigameBar::Start()
{
	const APG2GameStateFight* Fight = GetFight();
	const bool bPlayerClinches = Fight->Clinch->GetClinchingBoxer() == GetBoxer();
	RoleText = bPlayerClinches ? NSLOCTEXT("INGAME", "GP_String_ClinchA", "TAP TO HOLD HIM AND RECOVER").ToString()
							   : NSLOCTEXT("INGAME", "GP_String_ClinchD", "TAP TO BREAK FREE").ToString();
	TipText->SetText(RoleText);
	TipText->Alpha = 1.0f;
	TipClock = 0.5f;
	bTipShowsHint = false;
	Phase = 0.0f;
	SetActive(true);
	if (!MayPunch())
		return PunchHand->Hide();
	PunchHand->Show({ETutorialGesture::ClinchPunches});
	FOnScreenMessages::Get().Add(10.0f, FColor::Cyan, TEXT("APG2BoxerFight::ShowClinchHud()"));
}

/** Only who holds the other one may, and only with a boost for it. */
bool UPG2ClinchMinigameBar::MayPunch() const
{
	return GetFight()->Clinch->GetClinchingBoxer() == GetBoxer() && GetBoxer()->GetModifiers().ClinchPunches >= 1.0f;
}

void UPG2ClinchMinigameBar::Tick(float DeltaSeconds)
{
	const APG2GameStateFight* Fight = GetFight();
	const APG2BoxerFight* Boxer = GetBoxer();
	if (!Fight || !Boxer || !Fight->Clinch || !Fight->Clinch->IsActive())
		return SetActive(false);
	Phase += 2.0f * DeltaSeconds;
	ShowBalance(*Fight->Clinch, *Boxer);
	TapText->Alpha = GetPulse(0);
	if (MayPunch())
		AlternateTips(DeltaSeconds);
}

void UPG2ClinchMinigameBar::AlternateTips(float DeltaSeconds)
{
	constexpr float TipSeconds = 2.0f;
	TipClock += DeltaSeconds;
	if (TipClock > TipSeconds)
	{
		TipClock -= TipSeconds;
		bTipShowsHint = !bTipShowsHint;
		TipText->SetText(
			bTipShowsHint ? NSLOCTEXT("INGAME", "GP_String_ClinchP", "SWIPE TO PUNCH HIM").ToString() : RoleText);
	}
	const bool bFading = TipClock < 0.5f || TipClock > 1.5f;
	TipText->Alpha = bFading ? 1.0f - FMath::Cos(TipClock * PI) : 1.0f;
}

void UPG2ClinchMinigameBar::ShowBalance(const APG2FightClinchMinigame& Clinch, const APG2BoxerFight& Boxer)
{
	const float Balance = Clinch.GetBalance();
	const float Share = Clinch.GetClinchingBoxer() == &Boxer ? Balance : 1.0f - Balance;
	Bar->SetColors(false, GetSideColor(Boxer.Opponent, OpponentColor, OpponentFocusColor));
	PlayersBar->SetColors(false, GetSideColor(&Boxer, PlayerColor));
	const float Height = Bar->GetSize().Y;
	Fill->SetSize({Share * (Bar->GetSize().X + Height), Height});
	Icon->AlignToX(Fill, 1.0f, 0.5f);
	ShowArrows(Clinch.GetTapRate(&Boxer) - Clinch.GetTapRate(Boxer.Opponent), Boxer);
}

int32 UPG2ClinchMinigameBar::GetArrowCount(float TapDifference)
{
	const float Lead = FMath::Abs(TapDifference);
	if (Lead >= 10.0f)
		return 3;
	return Lead >= 5.0f ? 2 : Lead > 0.0f ? 1 : 0;
}

void UPG2ClinchMinigameBar::ShowArrows(float PlayersLead, const APG2BoxerFight& Boxer)
{
	const int32 Shown = GetArrowCount(PlayersLead);
	for (int32 Index = 0; Index < Arrows.Num(); ++Index)
	{
		const bool bPlayers = Index >= ArrowsPerSide;
		const int32 Step = Index % ArrowsPerSide;
		Arrows[Index]->bVisible = bPlayers == (PlayersLead >= 0.0f) && Step < Shown;
		Arrows[Index]->SetColor(
			bPlayers ? GetSideColor(&Boxer, PlayerColor) : GetSideColor(Boxer.Opponent, OpponentColor));
		Arrows[Index]->Alpha = GetPulse(Step);
	}
}

/** Arrows light up one after the other. */
float UPG2ClinchMinigameBar::GetPulse(int32 Step) const
{
	return 0.6f + 0.4f * FMath::Sin((Phase - static_cast<float>(Step) * 2.0f / 3.0f) * PI);
}
