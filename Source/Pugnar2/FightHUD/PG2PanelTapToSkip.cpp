#include "FightHUD/PG2PanelTapToSkip.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlShadowText.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2EntranceManager.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Training/PG2TutorialManager.h"

void UPG2PanelTapToSkip::Build()
{
	GetAssets()->FillLayoutPanelBoosts(LayoutsArray);
	TapToSkipButton = UTWHUDButton::Create(this);
	TapToSkipButton->Name = TEXT("TapToSkip");
	TapToSkipButton->SetSize(Size);
	TapToSkipButton->bAnimateOnTouch = false;
	TapToSkipButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnTapToSkip(); });
	GetHUD()->AddTapAnywhere(TapToSkipButton);

	TapToSkipTextBox = UPG2ControlShadowText::Create(TapToSkipButton, TEXT("area_text_tap_to_continue"),
		NSLOCTEXT("INGAME", "TAP TO SKIP", "TAP TO SKIP").ToString(), GetAssets()->FontHandle52, TBA_Centered);
	TapToSkipTextBox->AlignToX(TapToSkipButton, 0.5f, 0.5f);
	Owner->TweenManager->AddTween(TapToSkipTextBox, TEXT("TapToSkip"), &TapToSkipTextBox->Alpha, 1.0f, 0.2f,
		{.Duration = 0.7f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	SetActive(false);
}

bool UPG2PanelTapToSkip::IsOpponentCounted() const
{
	const APG2FightKDMinigame* Knockdown = GetFight() ? GetFight()->Knockdown : nullptr;
	return Knockdown && Knockdown->IsActive() && Knockdown->GetKnockedDownBoxer() != GetBoxer();
}

bool UPG2PanelTapToSkip::IsUseful() const
{
	const APG2GameStateFight* Fight = GetFight();
	if (!Fight)
		return false;
	const APG2TutorialManager* Lesson = Fight->TutorialManager;
	if (Lesson && (Lesson->IsInStage0() || (Lesson->IsRunning() && Lesson->GetView().bComplete)))
		return false;
	// It says what the player waits for.
	if (Fight->IsWaitingForOtherPlayer())
		return true;
	// Nobody shortens the count over a boxer of somebody else.
	if (IsOpponentCounted())
		return !Fight->IsPvP();
	return Fight->EntrancesManager && Fight->EntrancesManager->IsTapToSkipEnabled();
}

FString UPG2PanelTapToSkip::GetInvitation() const
{
	const APG2GameStateFight* Fight = GetFight();
	const APG2EntranceManager* Entrance = Fight ? Fight->EntrancesManager : nullptr;
	if (Fight && Fight->IsWaitingForGuest())
		return GetText(TEXT("BOXER'SPRESENTATION"), TEXT("PREALONE"));
	if ((Fight && Fight->IsWaitingForOtherPlayer()) || (Entrance && Entrance->IsWaitingForOpponent()))
		return GetText(TEXT("BOXER'SPRESENTATION"), TEXT("PREWAITING"));
	return NSLOCTEXT("INGAME", "TAP TO SKIP", "TAP TO SKIP").ToString();
}

void UPG2PanelTapToSkip::Tick(float DeltaSeconds)
{
	TapToSkipTextBox->SetText(GetInvitation());
	// After the fight a tap changes the view before it leads on.
	TapToSkipTextBox->bVisible = GetFight() && GetFight()->FightState != EFightState::FS_Summary;
}

void UPG2PanelTapToSkip::OnTapToSkip()
{
	APG2GameStateFight* Fight = GetFight();
	if (Fight && Fight->IsWaitingForGuest())
		GetGameInstance()->GetFightController()->BackToMenuLevel();
	else if (IsOpponentCounted())
		Fight->OnAIGetUpSkipped();
	else if (Fight && Fight->EntrancesManager)
		Fight->EntrancesManager->OnTapToSkip();
	else if (Fight)
		Fight->ServerSkipStep();
}
