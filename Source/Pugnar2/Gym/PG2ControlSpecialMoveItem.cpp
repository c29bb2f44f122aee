#include "Gym/PG2ControlSpecialMoveItem.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Core/Clock.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/SettingFactor.h"
#include "Store/ItemTrade.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("TRAINING"), Key);
}

UPG2ControlSpecialMoveItem* UPG2ControlSpecialMoveItem::Create(UTWHUDObject* Parent, const FString& MoveUID)
{
	UPG2ControlSpecialMoveItem* Item = NewObject<UPG2ControlSpecialMoveItem>();
	Item->SpecialMoveUID = MoveUID;
	Item->Init(Parent, TEXT("area_skills_area_1"));
	Item->ScaleWidthByHUDFactor();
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
	UPG2MenuPanel::MakeTileFace(this);
	SpecialMoveIcon = UPG2ControlSpecialMoveIcon::Create(this);
	SpecialMoveIcon->AnchorLeftToParentLayout();
	SpecialMoveIcon->SetPicture(UPG2ControlSpecialMoveIcon::GetItemImage(GetMove().IconID));
	const UTWHUDTextBox* Title = UTWHUDTextBox::Create(this, TEXT("area_skill_name"),
		GetGame()->GetControllerItems()->GetSpecialMoveDisplayName(GetMove()),
		{.Font = Assets.FontHandle72,
			.Alignment = TBA_Left | TBA_Middle,
			.Color = PaletteWhite,
			.AdjustPosition = EHOAP_LEFT});
	DescriptionText = UTWHUDTextBox::Create(this, TEXT("area_skill_description"), FString(),
		{.Font = Assets.FontHandle40, .bWraps = true, .Alignment = TBA_Left | TBA_Top, .Color = PaletteGrey70});
	DescriptionText->ScaleWidthByHUDFactor();
	DescriptionText->AlignToX(Title, 0.0f, 0.0f);
	UpgradeDescriptionText = UTWHUDTextBox::Create(this, TEXT("atea_text_upgrade_description"), FString(),
		{.Font = Assets.FontHandle40,
			.bWraps = true,
			.Alignment = TBA_Left | TBA_Top,
			.Color = PaletteGold,
			.AdjustPosition = EHOAP_RIGHT});
	MakeLockedText();
	MakeKnockdownIcon();
	ActionButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_active_btn"), GetText(TEXT("ACTIVATE")));
	ActionButton->AnchorRightToParentLayout();
	ActionButton->Name = FName(TEXT("BtnUse_") + SpecialMoveUID);
	ActionButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Activate(); });
	UpgradeButton = UPG2ControlButtonRhomboidCash::Create(
		this, TEXT("area_max_btn"), GetText(TEXT("TRAINING UPGRADE")), FString(), {1}, {ECurrencyType::ECT_Coins});
	UpgradeButton->AnchorRightToParentLayout();
	UpgradeButton->Name = FName(TEXT("BtnTrain_") + SpecialMoveUID);
	UpgradeButton->bCollapseWhenBought = false;
	UpgradeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Upgrade(); });
	SkipButton = UPG2ControlButtonRhomboidCash::Create(
		this, TEXT("area_max_btn"), GetText(TEXT("TRAINING UNLOCK")), FString(), {1}, {ECurrencyType::ECT_Gems});
	SkipButton->AnchorRightToParentLayout();
	SkipButton->Name = FName(TEXT("BtnSkip_") + SpecialMoveUID);
	SkipButton->bCollapseWhenBought = false;
	SkipButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { SkipTraining(); });
	NotificationIcon = UTWHUDImage::Create(this, TEXT("icon_notification"), INDEX_NONE, EHOAP_RIGHT);
	bWantsTick = true;
}

void UPG2ControlSpecialMoveItem::MakeKnockdownIcon()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	KnockdownIcon = UTWHUDImage::Create(this, TEXT("icon_Knock_Down"), INDEX_NONE, EHOAP_LEFT);
	const FVector2D Room = KnockdownIcon->GetSize();
	KnockdownIcon->SetSize(Room * 0.4f);
	KnockdownIcon->SetImageIndex(Assets.GetImageId(TEXT("IT_icon_Knock_Down")), false, true);
	KnockdownIcon->AlignToX(DescriptionText, 0.0f, 0.0f);
	KnockdownIcon->SetPositionY(KnockdownIcon->GetPosition().Y + Room.Y * 0.2f);
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(KnockdownIcon, NAME_None, GetText(TEXT("SPECIAL_MOVE_INSTANTKD")),
		{.Font = Assets.FontHandle40, .Alignment = TBA_Left | TBA_Middle, .Color = PaletteGold});
	Text->SetSize(Room * FVector2D(1.4f, 0.4f));
	Text->AlignToParent({1.2f, 0.5f}, {0.0f, 0.5f});
}

void UPG2ControlSpecialMoveItem::MakeLockedText()
{
	// Longer than the button that will be there.
	constexpr float Width = 2.2f;
	LockedText = UTWHUDTextBox::Create(this, TEXT("area_locked_btn"), FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle52,
			.Alignment = TBA_Right | TBA_Middle,
			.Color = PaletteGold,
			.AdjustPosition = EHOAP_RIGHT});
	const FVector2D Room = LockedText->GetSize();
	LockedText->SetPositionX(LockedText->GetPosition().X - Room.X * (Width - 1.0f));
	LockedText->SetSize({Room.X * Width, Room.Y});
}

FString UPG2ControlSpecialMoveItem::Describe(const UPG2GameInstance& Game, const FSpecialMove& Move, int32 Level)
{
	FString Text = Game.GetControllerOnlineSettings()->GetGlossetText(TEXT("SPECIALMOVES"), Move.Description);
	TArray<FString> Values;
	if (Move.ForEachLvlDescValues.ParseIntoArray(Values, TEXT(",")) == 0)
		return Text;
	const FString& Value = Values[FMath::Clamp(Level - 1, 0, Values.Num() - 1)];
	for (const TCHAR* Placeholder : {TEXT("<number>"), TEXT("<X>"), TEXT("<value>")})
		Text = Text.Replace(Placeholder, *Value);
	return Text;
}

FString UPG2ControlSpecialMoveItem::DescribeUpgrade() const
{
	const FSpecialMove& Move = GetMove();
	const int32 Level = GetFighter()->GetSpecialMoveLevel(SpecialMoveUID);
	const float Gain = Move.GetDamageGain(Level);
	if (ItemTrade::GetUpgradePrice(*GetFighter(), Move).Amount <= 0 || Gain <= 0.0f)
		return FString();
	FString Text =
		FString::Printf(TEXT("%s (+%d%% )"), *GetText(TEXT("SPECIAL_MOVE_DMG")), FMath::RoundToInt(Gain * 100.0f));
	// Only the last level has so many.
	if (Level + 1 == UPG2ControlSpecialMoveIcon::MarkCount)
		Text += TEXT(", ") + GetText(TEXT("SPECIAL_MOVE_INSTANTKD"));
	return Text;
}

void UPG2ControlSpecialMoveItem::Refresh(int32 LockedUntilStage)
{
	const UPG2FighterProfile& Fighter = *GetFighter();
	const bool bKnown = Fighter.HasSpecialMove(SpecialMoveUID);
	const FSpecialMove* InUse = Fighter.GetEquippedSpecialMove();
	const bool bInUse = InUse && InUse->SpecialMoveUID == SpecialMoveUID;
	SpecialMoveIcon->SetLevel(Fighter.GetSpecialMoveLevel(SpecialMoveUID), !bKnown);
	KnockdownIcon->SetActive(Fighter.GetSpecialMoveLevel(SpecialMoveUID) == UPG2ControlSpecialMoveIcon::MarkCount);
	DescriptionText->SetText(Describe(*GetGame(), GetMove(), Fighter.GetSpecialMoveLevel(SpecialMoveUID)));
	UpgradeDescriptionText->SetText(DescribeUpgrade());
	LockedText->SetActive(!bKnown && LockedUntilStage > 0);
	LockedText->SetText(
		FString::Printf(TEXT("%s %d"), *GetText(TEXT("CAREER"), TEXT("UNLOCKABLE IN STAGE")), LockedUntilStage));
	ActionButton->SetActive(bKnown);
	ActionButton->SetCaption(GetText(bInUse ? TEXT("ACTIVATED") : TEXT("ACTIVATE")));
	ActionButton->SetColor(bInUse ? PaletteGrey24 : PaletteGreen);

	// Whoever was about to skip the last second doesn't pay for the next level, whose price stands there now.
	constexpr double ReactionSeconds = 0.5;
	const bool bTrained = ShownSeconds > 0;
	ShownSeconds = bKnown ? GetTrainingSeconds() : 0;
	if (bTrained && ShownSeconds <= 0)
		UnseenUntil = FClock::GetSeconds() + ReactionSeconds;
	SkipButton->SetActive(ShownSeconds > 0);
	Pulse(ShownSeconds > 0);
	if (ShownSeconds > 0)
		ShowTraining();
	const FCustomizable::FPrice Price = ItemTrade::GetUpgradePrice(Fighter, GetMove());
	const bool bTrainable = bKnown && ShownSeconds <= 0 && Price.Amount > 0;
	UpgradeButton->SetActive(bTrainable);
	NotificationIcon->SetActive(CanTrain());
	UpgradeButton->SetPriceList({Price.Amount}, {Price.Currency});
}

bool UPG2ControlSpecialMoveItem::CanTrain() const
{
	const FCustomizable::FPrice Price = ItemTrade::GetUpgradePrice(*GetFighter(), GetMove());
	return Price.Amount > 0 && GetHUD()->GetPlayerProfileManager()->GetCurrencyAmount(Price.Currency) >= Price.Amount;
}

const UTWHUDObject* UPG2ControlSpecialMoveItem::GetNextButton() const
{
	const FSpecialMove* InUse = GetFighter()->GetEquippedSpecialMove();
	const bool bInUse = InUse && InUse->SpecialMoveUID == SpecialMoveUID;
	if (bInUse && UpgradeButton->bActive)
		return UpgradeButton;
	return ActionButton;
}

bool UPG2ControlSpecialMoveItem::Choose(const UPG2GameInstance& Game, const FString& MoveUID, const TCHAR* Where)
{
	UPG2FighterProfile& Fighter = *Game.GetPlayerProfile()->GetCurrentFighter();
	if (!Fighter.EquipSpecialMove(MoveUID))
		return false;
	Deeds::Tell(&Game, EDeed::SpecialMoveChosen);
	Game.GetControllerAnalytics()->LogEvent(TEXT("profile.activateSpecialMove"),
		{.Texts = {{TEXT("name"), MoveUID}, {TEXT("where"), Where}},
			.Integers = {{TEXT("specialMoveLevel"), Fighter.GetSpecialMoveLevel(MoveUID)}}});
	Game.GetPlayerProfile()->Save();
	return true;
}

void UPG2ControlSpecialMoveItem::Activate()
{
	if (Choose(*GetGame(), SpecialMoveUID, TEXT("Gym")))
		OnChanged.Broadcast();
}

void UPG2ControlSpecialMoveItem::Upgrade()
{
	if (FClock::GetSeconds() >= UnseenUntil
		&& ItemTrade::Upgrade(*GetHUD()->GetPlayerProfileManager(), GetMove(), TEXT("Gym")))
		OnChanged.Broadcast();
}

// --- Training takes its time

int32 UPG2ControlSpecialMoveItem::GetTrainingSeconds() const
{
	UPG2ControllerTimeGates* Gates = GetGame()->GetControllerTimeGates();
	return Gates ? static_cast<int32>(Gates->GetSpecialMoveSecondsLeft(SpecialMoveUID)) : 0;
}

int32 UPG2ControlSpecialMoveItem::GetSkipPrice() const
{
	const int32 Level = GetFighter()->GetSpecialMoveLevel(SpecialMoveUID, true);
	const UPG2ControllerTimeGates* Gates = GetGame()->GetControllerTimeGates();
	int32 Price = Gates ? Gates->GetSpecialMoveGateCost(GetMove(), Level - 1) : 1;
	// The less is left, the less it costs.
	for (const FPG2ConfigRow& Row : GetGame()->GetControllerOnlineSettings()->GetRows(TEXT("TimeGateSetup")))
	{
		const float Share =
			FCString::Atof(*Row.Get(TEXT("GemPerMinute"))) * FCString::Atof(*Row.Get(TEXT("Multyplier")));
		if (Share > 0.0f)
			Price = FMath::Min(
				Price, FMath::DivideAndRoundUp(SettingFactor::MultiplyAndRoundUp(GetTrainingSeconds(), Share), 60));
		break;
	}
	return FMath::Max(Price, 1);
}

FString UPG2ControlSpecialMoveItem::FormatTrainingTime(int32 Seconds)
{
	return FString::Printf(TEXT("%d:%02d"), Seconds / 60, Seconds % 60);
}

void UPG2ControlSpecialMoveItem::ShowTraining()
{
	DescriptionText->SetText(
		GetText(TEXT("TRAINING IN PROGRESS")) + TEXT("  <clock> ") + FormatTrainingTime(ShownSeconds));
	SkipButton->SetPriceList({GetSkipPrice()}, {ECurrencyType::ECT_Gems});
}

void UPG2ControlSpecialMoveItem::Pulse(bool bBusy)
{
	const FName TweenName = TEXT("Busy");
	Owner->TweenManager->RemoveTweens(SpecialMoveIcon, TweenName);
	SpecialMoveIcon->Alpha = 1.0f;
	if (bBusy)
		Owner->TweenManager->AddTween(SpecialMoveIcon, TweenName, &SpecialMoveIcon->Alpha, 1.0f, 0.4f,
			{.Duration = 1.0f, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2ControlSpecialMoveItem::Tick(float DeltaSeconds)
{
	if (ShownSeconds <= 0)
		return;
	const int32 Seconds = GetTrainingSeconds();
	if (Seconds == ShownSeconds)
		return;
	if (Seconds <= 0)
		return OnChanged.Broadcast();
	ShownSeconds = Seconds;
	ShowTraining();
}

void UPG2ControlSpecialMoveItem::SkipTraining()
{
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetSkipPrice(), ECurrencyType::ECT_Gems, SpecialMoveUID + TEXT(" Cooldown")))
		return;
	GetGame()->GetControllerTimeGates()->FinishSpecialMoveGate(SpecialMoveUID);
	OnChanged.Broadcast();
}
