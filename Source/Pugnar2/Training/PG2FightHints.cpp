#include "Training/PG2FightHints.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2ControllerFlexTutorials.h"

namespace
{
constexpr struct
{
	EPlayerStep Step;
	int32 UPG2ControllerFlexTutorials::*Variant;
	FString UPG2ControllerFlexTutorials::*Text;
	ETutorialGesture Gesture;
	EGameEvent Event;
} Hints[] = {
	{EPlayerStep::KnockdownHint, &UPG2ControllerFlexTutorials::Tutorial_KD,
		&UPG2ControllerFlexTutorials::Tutorial_KD_Hints, ETutorialGesture::LookAtKnockdowns,
		EGameEvent::KnockdownLesson},
	{EPlayerStep::StaminaHint, &UPG2ControllerFlexTutorials::Tutorial_Stamina,
		&UPG2ControllerFlexTutorials::Tutorial_Stamina_Hints, ETutorialGesture::LookAtStamina,
		EGameEvent::StaminaLesson},
};
constexpr int32 KnockdownHint = 0;
constexpr int32 StaminaHint = 1;
}

bool APG2FightHints::IsNews(int32 Hint) const
{
	const UPG2ControllerFlexTutorials* Config = GetPG2GameInstance()->GetControllerFlexTutorials();
	return Config && Config->*Hints[Hint].Variant != 0
		&& GetPG2GameInstance()->GetPlayerProfile()->GetServerValue(Hints[Hint].Step) == 0;
}

bool APG2FightHints::WillExplainKnockdown(const APG2BoxerFight& Boxer) const
{
	return Boxer.IsKnockedDown() && Boxer.IsLocalPlayer() && !Boxer.IsAIPlaying() && IsNews(KnockdownHint);
}

bool APG2FightHints::CanRead(const APG2BoxerFight& Player) const
{
	const APG2HUD* HUD = GetPG2GameInstance()->GetMenuHUD();
	const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	const bool bLeaves = Navigation && Navigation->GetCurrentPanel();
	// Nobody reads in the middle of a special move or a clinch.
	return !Player.IsKnockedDown() && !IsSyncAction(Player.Action) && !bLeaves;
}

int32 APG2FightHints::FindHint(const APG2BoxerFight& Player) const
{
	constexpr float LowStamina = 0.25f;
	// Whoever lets the computer box for him needs no advice.
	if (Player.IsAIPlaying())
		return INDEX_NONE;
	if (Player.KDcounter > 0 && IsNews(KnockdownHint))
		return KnockdownHint;
	return Player.Stamina < Player.TotalStamina * LowStamina && IsNews(StaminaHint) ? StaminaHint : INDEX_NONE;
}

void APG2FightHints::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	// The picture has to come back first.
	constexpr float Recovery = 1.0f;
	APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2BoxerFight* Player = Fight ? Fight->GetBoxerPlayer() : nullptr;
	if (!Player || !Fight->IsRoundRunning() || !CanRead(*Player))
	{
		SecondsOnHisFeet = 0.0f;
		return;
	}
	SecondsOnHisFeet += DeltaSeconds;
	if (IsRunning() || SecondsOnHisFeet < Recovery)
		return;
	if (const int32 Hint = FindHint(*Player); Hint != INDEX_NONE)
		Show(Hint);
	else
		// New settings may have taken away what the bell waited for.
		Fight->SetRoundClockFrozen(false);
}

void APG2FightHints::Show(int32 Hint)
{
	Shown = Hint;
	GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(Hints[Hint].Step, 1);
	GetPG2GameInstance()->GetControllerGameEvents()->SendEvent(Hints[Hint].Event);
	SetGamePaused(true);
}

FTutorialView APG2FightHints::GetView() const
{
	if (!IsRunning())
		return {};
	return {.Number = Shown,
		.Text = GetPG2GameInstance()->GetControllerFlexTutorials()->*Hints[Shown].Text,
		.Gesture = Hints[Shown].Gesture,
		.bTapToContinue = true,
		.bInterrupts = true};
}

void APG2FightHints::OnTapToContinue(UTWHUDObject* Sender)
{
	Shown = INDEX_NONE;
	SetGamePaused(false);
	GetGameStateFight(this)->SetRoundClockFrozen(false);
}
