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
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Net/NetDriver.h"
#include "Offers/PG2PanelBoosts.h"
#include "Online/PG2ControllerOnlineFight.h"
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
	// Whoever chooses a boost sees nothing of this, but has to know all the same.
	NewsText = UPG2ControlShadowText::Create(Parent, NAME_None, FString(), GetAssets()->FontHandle72, TBA_Centered);
	NewsText->Name = TEXT("NewsText");
	NewsText->SetWordWrap(true);
	NewsText->bVisible = false;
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
	ShowNews(*Fight);
}

void UPG2IngameHUD::ShowNews(const APG2GameStateFight& Fight)
{
	const bool bSilent = FNetDriver::IsSilentIn(*Fight.GetWorld())
		|| GetGameInstance()->GetControllerOnlineFight()->IsStandingStill();
	NewsText->bVisible = bSilent || (Fight.HasStandIn() && Fight.FightState < EFightState::FS_Fight);
	if (!NewsText->bVisible)
		return;
	NewsText->SetText(GetText(TEXT("ERRORMESSAGES"), bSilent ? TEXT("CONNECTION") : TEXT("STAND_IN")));
	const bool bHalf = UPG2PanelBoosts::IsOpen(Fight);
	NewsText->SetSize(Size * FVector2D(bHalf ? 0.42f : 0.8f, 0.2f));
	NewsText->AlignToParent({bHalf ? 0.235f : 0.5f, 0.45f}, {0.5f, 0.5f});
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
