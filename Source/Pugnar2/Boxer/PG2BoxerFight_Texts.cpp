#include "Boxer/PG2BoxerFight.h"

#include "Core/OnScreenMessages.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2SpecialMove.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

// What a boxer says on the screen, and the rest of what only the player's machine shows.

void APG2BoxerFight::ShowActionText(const FString& Text)
{
	OnActionText.Broadcast(this, Text, EPG2ActionText::Praise);
}

void APG2BoxerFight::MultiAddHUDActionTextPerfectDodge_Implementation()
{
	ShowActionText(NSLOCTEXT("POSTFIGHT", "PERFECT DODGE", "PERFECT DODGE").ToString() + TEXT("!!!"));
}

void APG2BoxerFight::MultiAddHUDActionTextDodge_Implementation()
{
	ShowActionText(NSLOCTEXT("OPTIONS", "OPTDODGE", "OPTDODGE").ToString() + TEXT("!"));
}

void APG2BoxerFight::MultiAddHUDActionTextFootwork_Implementation()
{
	ShowActionText(NSLOCTEXT("POSTFIGHT", "FOOTWORK", "FOOTWORK").ToString() + TEXT("!"));
}

void APG2BoxerFight::MultiAddHUDActionTextParry_Implementation()
{
	ShowActionText(NSLOCTEXT("POSTFIGHT", "PFPARRY", "PFPARRY").ToString() + TEXT("!!"));
}

void APG2BoxerFight::MultiShowSpecialMoveText_Implementation()
{
	const auto ReportMissing = [](const TCHAR* Name) {
		FOnScreenMessages::Get().Add(
			20.0f, FColor::Red, FString::Printf(TEXT("MultiShowSpecialMoveText: %s NULL"), Name));
	};
	if (!FighterProfile)
		ReportMissing(TEXT("FighterProfile"));
	const FSpecialMove* Move = FighterProfile ? FighterProfile->GetEquippedSpecialMove() : nullptr;
	if (!Move)
		return ReportMissing(TEXT("SpecialMove"));
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (!Game)
		return ReportMissing(TEXT("UPG2GameInstance"));
	const UPG2ControllerOnlineSettings* Settings = Game->GetControllerOnlineSettings();
	if (!Settings)
		return ReportMissing(TEXT("UPG2ControllerOnlineSettings"));
	const FString Text = FString::Printf(
		TEXT("%s LVL %d"), *Settings->GetGlossetText(TEXT("SPECIALMOVES"), Move->Name), SpecialMovePart + 1);
	OnActionText.Broadcast(this, Text, EPG2ActionText::SpecialMove);
}

void APG2BoxerFight::ServerAddHUDActionTextFootwork_Implementation()
{
	MultiAddHUDActionTextFootwork();
}

void APG2BoxerFight::ServerAddHUDActionTextParry_Implementation()
{
	MultiAddHUDActionTextParry();
}

void APG2BoxerFight::OnClinchMinigameTouch(uint8 TouchType)
{
	if (TouchType == ETouchType::Began && IsClinchActive())
		TapClinchMinigame();
}

void APG2BoxerFight::MultiStartClinch_Implementation(APG2BoxerFight* clinchinstigatorboxer)
{
	if (APG2FightClinchMinigame* Clinch = GetClinchMinigame())
		Clinch->StartMinigame(clinchinstigatorboxer);
	// A guest's button has to know when the next one may begin.
	if (!HasAuthority())
		++FightStatistic.ClinchInitation;
	if (IsLocalPlayer())
		PlaySoundHere(ESounds::BreathingFast);
	DeactivateGloveEffects();
}

void APG2BoxerFight::MultiSetClinchDelay_Implementation(float delay)
{
	RunTimer(ClinchTapTimer, delay);
}

void APG2BoxerFight::SelectBoost(const FString& BoostUID)
{
	UnheardBoost = BoostUID;
	ServerBoostSelected(BoostUID);
}

void APG2BoxerFight::TakeUnheardBoost()
{
	const FString BoostUID = UnheardBoost;
	if (!BoostUID.IsEmpty())
		ServerBoostSelected(BoostUID);
}

void APG2BoxerFight::MultiBoostSelected_Implementation(const FString& BoostUID)
{
	bBoostSelected = true;
	UnheardBoost.Empty();
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FBoost* Boost = Catalogue ? Catalogue->FindBoostByUID(BoostUID) : nullptr;
	if (Boost && FighterProfile)
		FighterProfile->AttachBoost(*Boost);
}
