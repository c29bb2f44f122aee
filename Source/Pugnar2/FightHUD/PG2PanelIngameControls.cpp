#include "FightHUD/PG2PanelIngameControls.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2ControlScheme.h"
#include "Controls/PG2ControlVirtualStick.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2ControlDodgeVirtualStick.h"
#include "FightHUD/PG2ControlIngameButtonFillUp.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2TutorialManager.h"

namespace
{
bool IsPulled(const UPG2ControlVirtualStick& Stick)
{
	// A thumb rolls a little while it taps.
	constexpr float ShortestPull = 0.9f;
	return Stick.GetOutput().Size() >= ShortestPull;
}

FLinearColor MoveColor(const FLinearColor& From, const FLinearColor& To, float MostChange)
{
	const auto Move = [&](float Start, float End)
	{ return Start + FMath::Clamp(End - Start, -MostChange, MostChange); };
	return {Move(From.R, To.R), Move(From.G, To.G), Move(From.B, To.B), Move(From.A, To.A)};
}
}

void UPG2PanelIngameControls::Build()
{
	// These buttons belong to one way of playing.
	UPG2PlayerProfile* Player = GetGameInstance()->GetPlayerProfile();
	if (Player->GetControlScheme() != EControlScheme::Development)
		Player->SetControlScheme(EControlScheme::Buttons);
	// The boxer was there first, and still listens to the gestures of another.
	if (APG2BoxerFight* Boxer = GetBoxer())
		Boxer->SetupTouchControls();
	if (GetGameInstance()->ShouldUseIPhoneIngameLayout())
		GetAssets()->FillLayoutPanelIngameControlsIPhone(LayoutsArray);
	else
		GetAssets()->FillLayoutPanelIngameControlsClassic(LayoutsArray);
	MakeBlockStick();
	MakeDodgeStick();
	MakeButtons();
}

void UPG2PanelIngameControls::MakeBlockStick()
{
	BlockFrame = UTWHUDImage::Create(this, TEXT("btn_block_frame"));
	BlockStick = UPG2ControlVirtualStick::Create(this, TEXT("btn_block_frame"));
	BlockStick->Name = TEXT("BtnBlock");
	BlockStick->SetKnobImage(TEXT("btn_block_move"), INDEX_NONE);
	SetParries(true);
	BlockStick->OnStickPressed.AddWeakLambda(this, [this](UPG2ControlVirtualStick*) { HoldBlock(true); });
	BlockStick->OnStickReleased.AddWeakLambda(this, [this](UPG2ControlVirtualStick*) { HoldBlock(false); });
	BlockStick->OnStickCancelled.AddWeakLambda(this, [this](UPG2ControlVirtualStick*) { HoldBlock(false); });
	// A guard that is moved to a side parries there, and is up again in the middle.
	BlockStick->OnStickMoved.AddWeakLambda(this,
		[this](UPG2ControlVirtualStick*, float X, float)
		{
			if (APG2BoxerFight* Boxer = GetBoxer())
				Boxer->OnTouchDrag(FVector(-X, 0.0f, 2.0f));
		});
}

void UPG2PanelIngameControls::HoldBlock(bool bHeld)
{
	if (APG2BoxerFight* Boxer = GetBoxer())
		Boxer->HoldBlock(bHeld);
}

void UPG2PanelIngameControls::MakeDodgeStick()
{
	DodgeStick = UPG2ControlDodgeVirtualStick::Create(this, TEXT("btn_dodge"));
	DodgeStick->Name = TEXT("BtnDodge");
	// A tap steps nowhere, wherever on the button it lands.
	DodgeStick->bRelativeGrab = true;
	DodgeStick->OnStickPressed.AddWeakLambda(this,
		[this](UPG2ControlVirtualStick*)
		{
			bDodgeWaits = true;
			DodgeInTime();
		});
	DodgeStick->OnStickReleased.AddWeakLambda(this,
		[this](UPG2ControlVirtualStick* Stick)
		{
			APG2BoxerFight* Boxer = GetBoxer();
			if (Boxer && IsPulled(*Stick))
				Boxer->StepAside(Stick->GetOutput());
			else if (Boxer && bDodgeWaits)
				Boxer->DodgeButtonPressed(true);
		});
}

void UPG2PanelIngameControls::DodgeInTime()
{
	APG2BoxerFight* Boxer = GetBoxer();
	// Where he would only step, the finger may still tell where to, unless a punch comes.
	if (!Boxer || !bDodgeWaits || !DodgeStick->IsPressed() || IsPulled(*DodgeStick) || Boxer->HasTimeToChooseStep())
		return;
	bDodgeWaits = false;
	Boxer->DodgeButtonPressed(true);
}

void UPG2PanelIngameControls::MakeButtons()
{
	FocusButton = UPG2ControlIngameButtonFillUp::Create(
		this, TEXT("btn_boost_ring"), TEXT("btn_boost_placeholder"), UPG2ControlIngameButtonFillUp::FocusColor);
	FocusButton->Name = TEXT("BtnFocus");
	FocusButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (APG2BoxerFight* Boxer = GetBoxer())
				Boxer->InputFocus();
		});

	SpecialMoveButton = UPG2ControlIngameButtonFillUp::Create(
		this, TEXT("btn_special_move_ring"), TEXT("btn_special_move"), PaletteGold);
	SpecialMoveButton->Name = TEXT("BtnSpecialMove");
	SpecialMoveButton->ShowLevels();
	const auto Tell = [](UTWHUDButton*)
	{ FOnScreenMessages::Get().Add(5.0f, FColor::Green, TEXT("SpecialMoveButton Clicked!")); };
	SpecialMoveButton->OnPressed.AddWeakLambda(this, Tell);
	SpecialMoveButton->OnReleased.AddWeakLambda(this, Tell);
	SpecialMoveButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (APG2BoxerFight* Boxer = GetBoxer())
				Boxer->InputSpecialMove();
		});

	ClinchButton = UTWHUDButton::Create(this, TEXT("btn_clinch"));
	ClinchButton->Name = TEXT("BtnClinch");
	ClinchRing = UTWHUDImage::Create(ClinchButton, NAME_None, GetAssets()->GetImageId(TEXT("IT_joystick_ring")));
	ClinchRing->SetColor(FLinearColor(1.0f, 0.1f, 0.05f, 1.0f));
	ClinchIcon = UTWHUDImage::Create(ClinchButton, TEXT("btn_clinch"));
	ClinchButton->OnPressed.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			APG2BoxerFight* Boxer = GetBoxer();
			if (Boxer && Boxer->CanStartClinch())
				Boxer->InputClinch();
		});
}

void UPG2PanelIngameControls::Tick(float DeltaSeconds)
{
	Clock += DeltaSeconds;
	const APG2BoxerFight* Boxer = GetBoxer();
	if (!Boxer)
		return;
	DodgeInTime();
	const float Focus = Boxer->TotalFocus > 0.0f ? Boxer->Focus / Boxer->TotalFocus : 0.0f;
	FocusButton->SetState(Focus >= 1.0f || Boxer->bFocusActive, Focus);
	// Each third is worth a stronger move.
	constexpr float FirstLevel = 0.33f;
	SpecialMoveButton->SetState(Boxer->SpecialMove >= FirstLevel, Boxer->SpecialMove);
	ShowBlock(*Boxer, DeltaSeconds);
	ShowClinch(*Boxer);
	HideLocked(*Boxer, GetFight()->TutorialManager);
}

void UPG2PanelIngameControls::HideLocked(const APG2BoxerFight& Boxer, const APG2TutorialManager* Lesson)
{
	const auto Restrict = [&](UTWHUDObject* Control, bool bUseful, int32 Feature, EFlexTutorialOption Option)
	{ Control->bVisible = Control->bInputEnabled = bUseful && Boxer.IsControlOffered(Feature, Option); };
	Restrict(BlockStick, true, PG2Features::BlockButton, EFlexTutorialOption::VisibleBlockButton);
	BlockFrame->bVisible = BlockStick->bVisible;
	Restrict(DodgeStick, true, PG2Features::DodgeButton, EFlexTutorialOption::VisibleDodgeButton);
	Restrict(FocusButton, true, PG2Features::SuperFocus, EFlexTutorialOption::VisibleFocusButton);
	Restrict(SpecialMoveButton, true, PG2Features::SpecialMove, EFlexTutorialOption::VisibleSMButton);
	Restrict(ClinchButton, ClinchButton->bVisible, PG2Features::ClinchButton, EFlexTutorialOption::VisibleClinchButton);
	// A lesson may teach what the player's own controls leave out.
	SetParries(Lesson || PG2Utils::HasBitFlag(Boxer.FeatureMask, PG2Features::Parry));
}

void UPG2PanelIngameControls::SetParries(bool bNewParries)
{
	if (std::exchange(bParries, bNewParries) == bNewParries)
		return;
	BlockStick->SetAxisLocks(!bParries, true);
	BlockStick->SetTouchSpace(bParries ? FName(TEXT("area_btn_block_active_space")) : NAME_None);
	BlockFrame->SetImageIndex(
		GetAssets()->GetImageId(bParries ? TEXT("IT_btn_block_frame") : TEXT("IT_btn_block_only_frame")));
}

/** From green to red, which means that the next punch breaks the guard. */
void UPG2PanelIngameControls::ShowBlock(const APG2BoxerFight& Boxer, float DeltaSeconds)
{
	FLinearColor Target = PaletteWhite;
	if (Boxer.IsBlocking(0.0f))
	{
		const float Spent = FMath::Min(
			static_cast<float>(Boxer.BlockHits) / static_cast<float>(FMath::Max(HITS_TO_BREAK_BLOCK - 1, 1)), 1.0f);
		const float Warmth = Spent * 0.75f;
		Target = Spent >= 1.0f
			? FLinearColor(1.0f, 0.0f, 0.0f)
			: FLinearColor(FMath::Min(2.0f * Warmth, 1.0f), FMath::Min(2.0f - 2.0f * Warmth, 1.0f), 0.0f);
	}
	BlockFrame->SetColor(MoveColor(BlockFrame->Color, Target, 3.0f * DeltaSeconds));
}

void UPG2PanelIngameControls::ShowClinch(const APG2BoxerFight& Boxer)
{
	const bool bPossible = Boxer.CanClinch() && !Boxer.IsInEscapeState() && !Boxer.IsKnockedDown()
		&& !IsClinchAction(Boxer.Action) && !(Boxer.Opponent && IsClinchAction(Boxer.Opponent->Action));
	ClinchButton->bVisible = ClinchButton->bInputEnabled = bPossible;
	// Shortly before the bell, or while the other one falls, it would do nothing.
	const bool bReady = Boxer.CanStartClinch();
	ClinchIcon->SetColor(bReady ? PaletteWhite : FLinearColor(0.4f, 0.4f, 0.4f));
	ClinchRing->bVisible = bReady;
	constexpr float RingsASecond = 2.3f;
	constexpr float RingSize = 1.7f;
	const float Phase = std::fmod(Clock * RingsASecond, 1.0f);
	ClinchRing->Alpha = 1.0f - Phase;
	ClinchRing->SetSize(ClinchButton->GetSize() * (RingSize * (0.5f + 0.5f * Phase)));
	ClinchRing->AlignTo(ClinchIcon, {0.5f, 0.5f}, {0.5f, 0.5f});
}
