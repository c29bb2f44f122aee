#include "PreFight/PG2ControlSuggestionSpecialMove.h"

#include "Events/Deeds.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Economy/PG2DailyTask.h"

const FSpecialMove* UPG2ControlSuggestionSpecialMove::GetMove() const
{
	return GetGameInstance()->GetControllerItems()->FindSpecialMove(Proposal.SpecialMove);
}

bool UPG2ControlSuggestionSpecialMove::IsEquipped() const
{
	const FSpecialMove* Equipped = GetFighter()->GetEquippedSpecialMove();
	return Equipped && Equipped->SpecialMoveUID == Proposal.SpecialMove;
}

int32 UPG2ControlSuggestionSpecialMove::GetLevel() const
{
	return FMath::Max(GetFighter()->GetSpecialMoveLevel(Proposal.SpecialMove), 1);
}

void UPG2ControlSuggestionSpecialMove::Fill()
{
	constexpr float Percent = 100.0f;
	const FSpecialMove& Move = *GetMove();
	const UPG2ControllerOnlineSettings& Settings = *GetGameInstance()->GetControllerOnlineSettings();
	const FString Name = Settings.GetGlossetText(TEXT("SPECIALMOVES"), Move.Name);
	SetPicture(Move.IconID);
	if (!IsEquipped())
	{
		SetDescription(Name + TEXT("\n") + Settings.GetGlossetText(TEXT("SPECIALMOVES"), Move.Description));
		return SetButton(GetText(TEXT("TRAINING"), TEXT("ACTIVATE")), PaletteRed);
	}
	const int32 Gain = FMath::RoundToInt(Percent * Move.GetDamageGain(GetLevel()));
	SetDescription(
		FString::Printf(TEXT("%s\n%s +%d%%"), *Name, *GetText(TEXT("TRAINING"), TEXT("SPECIAL_MOVE_DMG")), Gain));
	const int32 Upgrade = GetLevel() - 1;
	if (Move.UpgradeCosts.IsValidIndex(Upgrade) && Move.UpgradeCurrency.IsValidIndex(Upgrade))
		SetPriceButton(Move.UpgradeCosts[Upgrade], Move.UpgradeCurrency[Upgrade]);
}

bool UPG2ControlSuggestionSpecialMove::Act()
{
	if (!IsEquipped())
		return GetFighter()->EquipSpecialMove(Proposal.SpecialMove);
	const FSpecialMove& Move = *GetMove();
	const int32 Upgrade = GetLevel() - 1;
	if (!Move.UpgradeCosts.IsValidIndex(Upgrade) || !Move.UpgradeCurrency.IsValidIndex(Upgrade)
		|| !Pay(Move.UpgradeCosts[Upgrade], Move.UpgradeCurrency[Upgrade], Proposal.SpecialMove))
		return false;
	GetFighter()->RaiseSpecialMoveLevel(Proposal.SpecialMove);
	// As in the gym, it takes its time.
	if (UPG2ControllerTimeGates* Gates = GetGameInstance()->GetControllerTimeGates())
		Gates->StartSpecialMoveGate(Proposal.SpecialMove);
	Deeds::Tell(GetGameInstance(), EDeed::SpecialMoveTrained);
	return true;
}

FString UPG2ControlSuggestionSpecialMove::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *Proposal.SpecialMove, GetLevel());
}
