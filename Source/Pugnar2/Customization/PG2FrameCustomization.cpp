#include "Customization/PG2FrameCustomization.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlImage3d.h"
#include "Customization/ItemOffer.h"
#include "Customization/PG2ControlItemLevel.h"
#include "Customization/PG2ControlItemSet.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Store/ItemTrade.h"

namespace
{
struct FStatTag
{
	EFighterStat Stat;
	const TCHAR* Icon;
};
constexpr FStatTag StatTags[] = {
	{EFighterStat::EFS_Stamina, TEXT("<icon_stamina_small>")},
	{EFighterStat::EFS_Health, TEXT("<icon_health_small>")},
	{EFighterStat::EFS_Strength, TEXT("<icon_strength_small>")},
	{EFighterStat::EFS_Speed, TEXT("<icon_speed_small>")},
};

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("CUSTOMIZATION"), Key);
}
}

void UPG2FrameCustomization::Init(UTWHUDObject* NewParent, const FCustomizable& NewItem, const FCustomizableSet* NewSet)
{
	Super::Init(NewParent, TEXT("area_tile_item"));
	ScaleWidthByHUDFactor();
	Item = &NewItem;
	Set = NewSet;
	UTWHUDButton* TouchArea = UTWHUDButton::Create(this);
	TouchArea->bAnimateOnTouch = false;
	TouchArea->SetSize(GetSize());
	TouchArea->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnTried.ExecuteIfBound(this); });
	UPG2MenuPanel::MakeTileFace(TouchArea);
	Picture = UPG2ControlImage3d::Create(this, TEXT("area_item_view_3"));
	Picture->AnchorLeftToParentLayout();
	Picture->bInputEnabled = false;
	MakeCaption();
	MakeMarks();

	BuyButton = MakeCashButton(TEXT("area_btn_buy"), GetText(TEXT("STORE"), TEXT("BUY")));
	BuyButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnBuy.ExecuteIfBound(this); });
	UpgradeButton = MakeCashButton(TEXT("area_btn_upgrade"), GetText(TEXT("UPGRADE")));
	UpgradeButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnUpgrade.ExecuteIfBound(this); });
	EquipButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_buy"), FString());
	EquipButton->AnchorRightToParentLayout();
	EquipButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnEquip.ExecuteIfBound(this); });

	StatusText = UTWHUDTextBox::Create(this, TEXT("area_text_unlock_condition"), FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle40,
			.Alignment = TBA_Right | TBA_Middle,
			.Color = PaletteOrange,
			.AdjustPosition = EHOAP_RIGHT});
	NewMark = UTWHUDImage::Create(this, TEXT("icon_notification"), INDEX_NONE, EHOAP_RIGHT);
	DiscountLabel = UTWHUDImage::Create(this, TEXT("discount_label"), INDEX_NONE, EHOAP_RIGHT);
	DiscountText = UTWHUDTextBox::Create(
		DiscountLabel, NAME_None, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered});
	DiscountText->SetSize(DiscountLabel->GetSize());
}

void UPG2FrameCustomization::MakeCaption()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const TCHAR* const RarityIcons[] = {
		nullptr, TEXT("IT_icon_RARE"), TEXT("IT_icon_unique"), TEXT("IT_icon_premium_sets")};
	const TCHAR* const Icon = RarityIcons[static_cast<int32>(ItemOffer::GetRarity(*Item))];
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(this, TEXT("area_item_name"),
		Set && !Set->Name.IsEmpty() ? Catalogue->GetSetDisplayName(*Set) : Catalogue->GetItemDisplayName(*Item),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
	if (Icon)
		UTWHUDImage::Create(this, TEXT("icon_RARE"), Assets.GetImageId(Icon), EHOAP_LEFT);
	else
		Name->SetPositionX(Name->GetPosition().X - 45.0f * Owner->UIScale);
	StatsText = UTWHUDTextBox::Create(this, TEXT("area_text_item_description"), FString(),
		{.Font = Assets.FontHandle40, .Alignment = TBA_Left | TBA_Top, .AdjustPosition = EHOAP_LEFT});
	StatsText->SetPositionX(Name->GetPosition().X);
}

void UPG2FrameCustomization::MakeMarks()
{
	const float Scale = Owner->UIScale;
	if (!Set && Item->GetLevelCount() > 1)
	{
		LevelMarks = UPG2ControlItemLevel::Create(this, FVector2D(290.0f, 40.0f) * Scale);
		LevelMarks->SetPosition(FVector2D(18.0f, 272.0f) * Scale);
	}
	const FCustomizableSet* Shown = Set ? Set : Item->OwningSet;
	if (!Shown || (!Set && ItemOffer::GetRarity(*Item) != EItemRarity::Premium))
		return;
	// Hair has no numbers that need the room.
	const float Height = (Set ? 92.0f : 46.0f) * Scale;
	SetRow = UPG2ControlItemSet::Create(this, *Shown, Height);
	SetRow->SetPosition({StatsText->GetPosition().X, 272.0f * Scale - Height});
}

UPG2ControlButtonRhomboidCash* UPG2FrameCustomization::MakeCashButton(const FName& Area, const FString& Caption)
{
	// The area is that of the button alone; the price stands before it.
	constexpr float WholeWidth = 512.0f / 246.0f;
	UPG2ControlButtonRhomboidCash* Button =
		UPG2ControlButtonRhomboidCash::Create(this, Area, Caption, FString(), {0}, {ECurrencyType::ECT_Coins});
	Button->AnchorRightToParentLayout();
	const FVector2D Single = Button->GetSize();
	Button->SetPositionX(Button->GetPosition().X - Single.X * (WholeWidth - 1.0f));
	Button->SetSize(Single * FVector2D(WholeWidth, 1.0f));
	return Button;
}

void UPG2FrameCustomization::ShowButtons(bool bShown)
{
	for (UTWHUDObject* Button : TArray<UTWHUDObject*>{BuyButton, EquipButton, UpgradeButton})
		Button->Alpha = bShown ? 1.0f : 0.0f;
}

// --- What the fighter has

UPG2FighterProfile* UPG2FrameCustomization::GetFighter() const
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	return Game && Game->GetPlayerProfile() ? Game->GetPlayerProfile()->GetCurrentFighter() : nullptr;
}

const FFighterInventoryItem* UPG2FrameCustomization::FindRecord() const
{
	return GetFighter() ? GetFighter()->FindInventoryItem(Item) : nullptr;
}

const FString& UPG2FrameCustomization::GetItemUID() const
{
	return Item->ItemUID;
}

TArray<const FCustomizable*> UPG2FrameCustomization::GetItems() const
{
	if (!Set)
		return {Item};
	return {Set->Items[0], Set->Items[1], Set->Items[2]};
}

ECustomizableAppearanceType UPG2FrameCustomization::GetSlot(const FCustomizable& Part) const
{
	return ListSlot != ECustomizableAppearanceType::ECAT_Max ? ListSlot : Part.Category;
}

bool UPG2FrameCustomization::IsOwned() const
{
	for (const FCustomizable* Part : GetItems())
	{
		if (!GetFighter() || !GetFighter()->HasItem(Part->Category, Part->ItemUID))
			return false;
	}
	return true;
}

void UPG2FrameCustomization::ShowPicture()
{
	Picture->SetItems(GetItems());
}

void UPG2FrameCustomization::ReleaseScene()
{
	Picture->ReleaseScene();
}

void UPG2FrameCustomization::Refresh()
{
	const FFighterInventoryItem* Record = FindRecord();
	const bool bOwned = IsOwned();
	const bool bOnlyWon = Item->OnlyAvailableInLottery && !bOwned;
	const bool bUsable = !bOnlyWon && (!Record || Record->bMarked || bOwned);
	NewMark->SetActive(!Set && GetFighter() && ItemOffer::IsNew(*Item, *GetFighter()));
	BuyButton->SetActive(!bOwned && bUsable);
	EquipButton->SetActive(bOwned);
	StatusText->SetActive(!bUsable);
	StatusText->SetText(bOnlyWon ? GetText(TEXT("LOTTERY"), TEXT("WIN_IN_LOTTERY"))
			: Record			 ? Record->MarkNote
								 : FString());
	ShowPrice();
	ShowStats();
	ShowUpgrade();
	UpdateEquipped();
	if (LevelMarks)
		LevelMarks->ShowLevel(Record && Record->IsOwned() ? Record->Level + 1 : 0);
	if (SetRow && GetFighter())
		SetRow->Refresh(*GetFighter());
}

void UPG2FrameCustomization::ShowPrice()
{
	const int32 Discount = IsOwned() ? 0 : ItemOffer::GetDiscountPercent(Item->Promotion);
	DiscountLabel->SetActive(Discount > 0);
	DiscountText->SetText(FString::Printf(TEXT("-%d%%"), Discount));
	if (!GetFighter())
		return;
	const FCustomizable::FPrice Price = GetPrice();
	BuyButton->SetPriceList({Price.Amount}, {Price.Currency});
}

FCustomizable::FPrice UPG2FrameCustomization::GetPrice() const
{
	return Set ? ItemOffer::GetSetPrice(*Set, *GetFighter()) : ItemOffer::GetItemPrice(*Item);
}

bool UPG2FrameCustomization::Buy(UPG2PlayerProfileManager& Purse) const
{
	return ItemTrade::BuyFor(GetPrice(), Purse, GetItems(), {.Name = GetItemUID()});
}

void UPG2FrameCustomization::ShowStats()
{
	const FFighterInventoryItem* Record = FindRecord();
	const bool bOwned = Record && Record->IsOwned();
	const int32 Level = bOwned ? Record->Level : 0;
	int32 Room = 3;
	FString Text;
	// The whole set says it all.
	const bool bSetWorn = SetRow && !Set && GetFighter() && UPG2ControlItemSet::IsWorn(*Item->OwningSet, *GetFighter());
	for (const FStatTag& Tag : StatTags)
	{
		const int32 Value = bSetWorn ? 0 : Item->GetStatBonusAtLevel(Tag.Stat, Level);
		if (Value == 0 || Room-- <= 0)
			continue;
		Text += FString::Printf(TEXT("%s %d"), Tag.Icon, Value);
		const int32 Gain = Item->GetStatBonusAtLevel(Tag.Stat, Level + 1) - Value;
		if (bOwned && Gain > 0)
			Text += FString::Printf(TEXT(" <color=3b941f>(+%d)</color>"), Gain);
		Text += TEXT("   ");
	}
	// Some can do what nothing else can.
	if (Item->ResolvedBoost)
		Text += TEXT("<color=cf9734>") + UPG2ControllerItems::Get()->GetItemDescription(*Item) + TEXT("</color>");
	StatsText->SetText(Text);
}

void UPG2FrameCustomization::ShowUpgrade()
{
	const FCustomizable::FPrice Price =
		GetFighter() ? ItemTrade::GetUpgradePrice(*GetFighter(), *Item) : FCustomizable::FPrice();
	UpgradeButton->SetActive(Price.Amount > 0 && !Set);
	UpgradeButton->SetPriceList({Price.Amount}, {Price.Currency});
}

bool UPG2FrameCustomization::UpdateEquipped()
{
	bool bEquipped = GetFighter() != nullptr;
	for (const FCustomizable* Part : GetItems())
		bEquipped = bEquipped && GetFighter()->IsItemEquipped(GetSlot(*Part), Part->ItemUID);
	EquipButton->SetCaption(GetText(bEquipped ? TEXT("EQUIPPED") : TEXT("EQUIP")));
	EquipButton->SetColor(bEquipped ? PaletteSlate : PaletteGreen);
	return bEquipped;
}
