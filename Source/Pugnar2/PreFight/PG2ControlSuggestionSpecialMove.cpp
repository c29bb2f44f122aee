#include "PreFight/PG2ControlSuggestionSpecialMove.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "Gym/PG2ControlSpecialMoveItem.h"
#include "HUD/TWHUDImage.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/ItemTrade.h"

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
	const FString Name = GetGameInstance()->GetControllerItems()->GetSpecialMoveDisplayName(Move);
	// With the marks of its level
	UPG2ControlSpecialMoveIcon* Icon = UPG2ControlSpecialMoveIcon::Create(this);
	Icon->SetSize(Picture->GetSize() * 1.25f);
	Icon->AlignTo(Picture, {0.5f, 0.5f}, {0.5f, 0.5f});
	Icon->SetPicture(UPG2ControlSpecialMoveIcon::GetItemImage(Move.IconID));
	Icon->SetLevel(GetLevel(), false);
	bUpgrade = IsEquipped();
	if (!bUpgrade)
	{
		SetDescription(Name + TEXT("\n") + UPG2ControlSpecialMoveItem::Describe(*GetGameInstance(), Move, GetLevel()));
		return SetButton(GetText(TEXT("TRAINING"), TEXT("ACTIVATE")), PaletteMidGrey);
	}
	const int32 Gain = FMath::RoundToInt(Percent * Move.GetDamageGain(GetLevel()));
	// Only the last level has so many.
	constexpr int32 BeforeLast = 2;
	const FString Knockdown =
		GetLevel() == BeforeLast ? TEXT(", ") + GetText(TEXT("TRAINING"), TEXT("SPECIAL_MOVE_INSTANTKD")) : FString();
	SetDescription(FString::Printf(TEXT("%s\n%s +%d%% <arrow_green_up>%s"), *Name,
		*GetText(TEXT("TRAINING"), TEXT("SPECIAL_MOVE_DMG")), Gain, *Knockdown));
	const FCustomizable::FPrice Price = ItemTrade::GetUpgradePrice(*GetFighter(), Move);
	SetPriceButton(Price.Amount, Price.Currency);
}

bool UPG2ControlSuggestionSpecialMove::Act()
{
	// Another piece of advice may have activated a better one meanwhile.
	if (!bUpgrade)
		return UPG2ControlSpecialMoveItem::Choose(*GetGameInstance(), Proposal.SpecialMove, TEXT("PreFight"));
	return HasMoney(ItemTrade::GetUpgradePrice(*GetFighter(), *GetMove()))
		&& ItemTrade::Upgrade(*GetHUD()->GetPlayerProfileManager(), *GetMove(), TEXT("PreFight"));
}

FString UPG2ControlSuggestionSpecialMove::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *Proposal.SpecialMove, GetLevel());
}
