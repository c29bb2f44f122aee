#include "Gym/PG2ControlSpecialMoveItem.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Palette.h"

static FString GetText(const TCHAR* Key)
{
	return FText::FromStringTable(TEXT("TRAINING"), Key).ToString();
}

UPG2ControlSpecialMoveItem* UPG2ControlSpecialMoveItem::Create(UTWHUDObject* Parent, const FString& MoveUID)
{
	UPG2ControlSpecialMoveItem* Item = NewObject<UPG2ControlSpecialMoveItem>();
	Item->SpecialMoveUID = MoveUID;
	Item->Init(Parent, TEXT("area_skills_area_1"));
	Item->Build();
	return Item;
}

APG2HUD* UPG2ControlSpecialMoveItem::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2GameInstance* UPG2ControlSpecialMoveItem::GetGame() const
{
	return Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2FighterProfile* UPG2ControlSpecialMoveItem::GetFighter() const
{
	return GetGame()->GetPlayerProfile()->GetCurrentFighter();
}

const FSpecialMove& UPG2ControlSpecialMoveItem::GetMove() const
{
	return *GetGame()->GetControllerItems()->FindSpecialMove(SpecialMoveUID);
}

void UPG2ControlSpecialMoveItem::Build()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const UPG2ControllerOnlineSettings* Settings = GetGame()->GetControllerOnlineSettings();
	UPG2MenuPanel::MakeTileFace(this);
	SpecialMoveIcon = UPG2ControlSpecialMoveIcon::Create(this);
	SpecialMoveIcon->SetPicture(UPG2ControlSpecialMoveIcon::GetItemImage(GetMove().IconID));
	UTWHUDTextBox::Create(this, TEXT("area_skill_name"), Settings->GetGlossetText(TEXT("SPECIALMOVES"), GetMove().Name),
		Assets.FontHandle72, false, TBA_Left | TBA_Middle);
	DescriptionText = UTWHUDTextBox::Create(
		this, TEXT("area_skill_description"), FString(), Assets.FontHandle40, true, TBA_Left | TBA_Top, PaletteGrey70);
	ActionButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_active_btn"), GetText(TEXT("ACTIVATE")));
	ActionButton->Name = FName(TEXT("BtnUse_") + SpecialMoveUID);
	ActionButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Activate(); });
	UpgradeButton = UPG2ControlButtonRhomboidCash::Create(
		this, TEXT("area_max_btn"), GetText(TEXT("TRAINING UPGRADE")), FString(), {1}, {ECurrencyType::ECT_Coins});
	UpgradeButton->Name = FName(TEXT("BtnTrain_") + SpecialMoveUID);
	UpgradeButton->bCollapseWhenBought = false;
	UpgradeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Upgrade(); });
}

bool UPG2ControlSpecialMoveItem::CanBeTrained(const UPG2FighterProfile& Fighter, const FSpecialMove& Move)
{
	const int32 Level = Fighter.GetSpecialMoveLevel(Move.SpecialMoveUID);
	return Level > 0 && Move.UpgradeCosts.IsValidIndex(Level - 1) && Move.UpgradeCurrency.IsValidIndex(Level - 1);
}

FString UPG2ControlSpecialMoveItem::GetDescription() const
{
	const FSpecialMove& Move = GetMove();
	FString Text = GetGame()->GetControllerOnlineSettings()->GetGlossetText(TEXT("SPECIALMOVES"), Move.Description);
	const float Gain = Move.GetDamageGain(GetFighter()->GetSpecialMoveLevel(SpecialMoveUID));
	if (CanBeTrained(*GetFighter(), Move) && Gain > 0.0f)
		Text +=
			FString::Printf(TEXT("\n%s (+%d%%)"), *GetText(TEXT("SPECIAL_MOVE_DMG")), FMath::RoundToInt(Gain * 100.0f));
	return Text;
}

void UPG2ControlSpecialMoveItem::Refresh(int32 LockedUntilStage)
{
	const UPG2FighterProfile& Fighter = *GetFighter();
	const bool bKnown = Fighter.HasSpecialMove(SpecialMoveUID);
	const FSpecialMove* InUse = Fighter.GetEquippedSpecialMove();
	const bool bInUse = InUse && InUse->SpecialMoveUID == SpecialMoveUID;
	SpecialMoveIcon->SetLevel(Fighter.GetSpecialMoveLevel(SpecialMoveUID), !bKnown);
	DescriptionText->SetText(bKnown || LockedUntilStage <= 0
			? GetDescription()
			: FString::Printf(TEXT("%s %d"),
				*FText::FromStringTable(TEXT("CAREER"), TEXT("UNLOCKABLE IN STAGE")).ToString(), LockedUntilStage));
	ActionButton->SetActive(bKnown);
	ActionButton->SetCaption(GetText(bInUse ? TEXT("ACTIVATED") : TEXT("ACTIVATE")));
	ActionButton->SetColor(bInUse ? PaletteGrey24 : PaletteGreen);

	const bool bTrainable = bKnown && CanBeTrained(Fighter, GetMove());
	UpgradeButton->SetActive(bTrainable);
	if (!bTrainable)
		return;
	const int32 Next = Fighter.GetSpecialMoveLevel(SpecialMoveUID) - 1;
	UpgradeButton->SetPriceList({GetMove().UpgradeCosts[Next]}, {GetMove().UpgradeCurrency[Next]});
}

void UPG2ControlSpecialMoveItem::Activate()
{
	if (!GetFighter()->EquipSpecialMove(SpecialMoveUID))
		return;
	GetGame()->GetPlayerProfile()->Save();
	OnChanged.Broadcast();
}

void UPG2ControlSpecialMoveItem::Upgrade()
{
	const int32 Next = GetFighter()->GetSpecialMoveLevel(SpecialMoveUID) - 1;
	if (!CanBeTrained(*GetFighter(), GetMove())
		|| !GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetMove().UpgradeCosts[Next], GetMove().UpgradeCurrency[Next], SpecialMoveUID))
		return;
	GetFighter()->RaiseSpecialMoveLevel(SpecialMoveUID);
	GetGame()->GetPlayerProfile()->Save();
	OnChanged.Broadcast();
}
