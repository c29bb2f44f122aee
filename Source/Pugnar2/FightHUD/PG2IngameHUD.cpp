#include "FightHUD/PG2IngameHUD.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlShadowText.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2ClinchMinigameBar.h"
#include "FightHUD/PG2KnockdownMinigameBar.h"
#include "FightHUD/PG2PanelIngameBarHP.h"
#include "FightHUD/PG2PanelIngameControls.h"
#include "FightHUD/PG2PanelSelectedBoost.h"
#include "FightHUD/PG2PanelTVStripe.h"
#include "FightHUD/PG2PanelTapToSkip.h"
#include "FightHUD/PG2PanelTutorial.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Net/NetDriver.h"
#include "Platform/PicturesAhead.h"
#include "Shared/GameText.h"
#include "UI/Canvas/Texture2D.h"
#include "World/MatineeActor.h"
#include "World/PlayerController.h"
#include "World/World.h"

/** What comes up is drawn in this frame, and those within the HUD have had their turn already. */
static void CatchUp(UTWHUDObject* Display)
{
	Display->Tick(0.0f);
}

static void SetShown(UTWHUDObject* Display, bool bShown)
{
	if (Display->bActive == bShown)
		return;
	Display->SetActive(bShown);
	if (!bShown)
		return;
	Display->OnShow();
	CatchUp(Display);
}

static void AddTextures(UTWHUDObject& Object, TArray<FTextureRef>& Textures)
{
	UTWHUDImage* Image = Cast<UTWHUDImage>(&Object);
	if (Image && Image->GetTexture())
		Textures.Add(Image->GetTexture()->Resource);
	for (UTWHUDObject* Child : Object.Children)
		AddTextures(*Child, Textures);
}

void UPG2IngameHUD::Build()
{
	Stripe = Make<UPG2PanelTVStripe>(this);
	Bars = Make<UPG2PanelIngameBarHP>(this);
	Controls = Make<UPG2PanelIngameControls>(this);
	SelectedBoosts = Make<UPG2PanelSelectedBoost>(this);
	KnockdownBar = Make<UPG2KnockdownMinigameBar>(this);
	ClinchBar = Make<UPG2ClinchMinigameBar>(this);
	Tutorial = Make<UPG2PanelTutorial>(this);
	TapToSkip = Make<UPG2PanelTapToSkip>(this);
	SilenceText = UPG2ControlShadowText::Create(
		this, NAME_None, GetText(TEXT("ERRORMESSAGES"), TEXT("CONNECTION")), GetAssets()->FontHandle72, TBA_Centered);
	SilenceText->Name = TEXT("SilenceText");
	SilenceText->SetSize(Size * FVector2D(0.8f, 0.1f));
	SilenceText->AlignToParent({0.5f, 0.45f}, {0.5f, 0.5f});
	SilenceText->bVisible = false;
	Bars->SetActive(false);
	Controls->SetActive(false);
	ReadPicturesAhead();
}

/** Whoever boxes shall never wait for a file. */
void UPG2IngameHUD::ReadPicturesAhead()
{
	TArray<FTextureRef> Textures;
	AddTextures(*this, Textures);
	FPicturesAhead::Read(Textures);
}

void UPG2IngameHUD::Tick(float DeltaSeconds)
{
	const APG2GameStateFight* Fight = GetFight();
	if (!Fight)
		return;
	ShowRound(*Fight, GetBoxer() && Fight->IsRoundInProgress() && !IsWatchingScene());
	SetShown(Stripe, Fight->FightState == EFightState::FS_Break);
	SetShown(TapToSkip, TapToSkip->IsUseful());
	SetShown(Tutorial, Tutorial->IsUseful());
	const FNetDriver* Line = Fight->GetWorld()->GetNetDriver();
	SilenceText->bVisible = Line && Line->IsSilent();
}

bool UPG2IngameHUD::IsWatchingScene() const
{
	const APlayerController* Player = GetBoxer()->GetWorld()->GetFirstPlayerController();
	return Player && Cast<AMatineeActor>(Player->GetViewTarget());
}

void UPG2IngameHUD::ShowRound(const APG2GameStateFight& Fight, bool bRound)
{
	const bool bDown = bRound && Fight.IsKnockdownActive();
	const bool bClinch = bRound && Fight.Clinch && Fight.Clinch->IsActive();
	SetShown(Bars, bRound);
	SetShown(Controls, bRound && !bDown && !bClinch && !GetBoxer()->IsKnockedDown());
	if (bDown && !KnockdownBar->bActive)
	{
		KnockdownBar->Start();
		CatchUp(KnockdownBar);
	}
	if (bClinch && !ClinchBar->bActive)
	{
		ClinchBar->Start();
		CatchUp(ClinchBar);
	}

	// What the last knockdown showed may be forgotten by now.
	if (bRound && !bWasRound)
		ReadPicturesAhead();
	constexpr float BoostSeconds = 3.5f;
	if (bRound && !bWasRound && !Tutorial->IsUseful())
		SelectedBoosts->ShowSelectedBoosts(BoostSeconds);
	bWasRound = bRound;
}
