#include "Customization/PG2PanelCustomization.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Core/Optional.h"
#include "Customization/PG2CustomizationFilteringManager.h"
#include "Customization/PG2FrameCustomization.h"
#include "Customization/PG2PanelCustomizationColorPicker.h"
#include "Customization/PG2PanelCustomizationFilters.h"
#include "Customization/PG2PanelCustomizationSections.h"
#include "Customization/PG2PanelCustomizationSkins.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"

namespace
{
using enum ECustomizableAppearanceType;

struct FSectionRow
{
	/** ECAT_Max for a list of another kind. */
	ECustomizableAppearanceType Category;
	const TCHAR* TabKey;
	ECameraTarget Camera;
	/** Without one, he stands as he stood. */
	TOptional<EMenuBoxerIdleAnim> Idle = {};
};
/** Four to a group, from the clothes on. */
const FSectionRow SectionRows[UPG2PanelCustomization::SectionCount] = {
	{ECAT_Max, TEXT("SALES"), ECameraTarget::ECT_Customization},
	{ECAT_Gloves, TEXT("GLOVES"), ECameraTarget::ECT_Customization},
	{ECAT_Pants, TEXT("PANTS"), ECameraTarget::ECT_Customization},
	{ECAT_Boots, TEXT("SHOES"), ECameraTarget::ECT_Customization},
	{ECAT_Max, TEXT("HAIR SETS"), ECameraTarget::ECT_Face, EMenuBoxerIdleAnim::MBIA_IdleDefault},
	{ECAT_Hair, TEXT("HAIR"), ECameraTarget::ECT_Face},
	{ECAT_Moustache, TEXT("MUSTACHE"), ECameraTarget::ECT_Face, EMenuBoxerIdleAnim::MBIA_IdleDefault},
	{ECAT_Beard, TEXT("BEARD"), ECameraTarget::ECT_Face, EMenuBoxerIdleAnim::MBIA_IdleDefault},
	{ECAT_LeftTattoo, TEXT("LEFT ARM"), ECameraTarget::ECT_LeftTatoo, EMenuBoxerIdleAnim::MBIA_TattooLeft},
	{ECAT_RightTattoo, TEXT("RIGHT ARM"), ECameraTarget::ECT_RightTatoo, EMenuBoxerIdleAnim::MBIA_TattooRight},
	{ECAT_ChestTattoo, TEXT("CHEST"), ECameraTarget::ECT_ChestTatoo, EMenuBoxerIdleAnim::MBIA_TattooChest},
	{ECAT_BackTattoo, TEXT("UPPER BACK"), ECameraTarget::ECT_BackTatoo, EMenuBoxerIdleAnim::MBIA_TattooBack},
};
constexpr int32 TabCount = 4;
constexpr int32 SaleSection = 0, HairSetSection = 4;

void SetBoxerIdle(EMenuBoxerIdleAnim Idle)
{
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayIdle(Idle);
}

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("CUSTOMIZATION"), Key);
}

/** Of his things, how many could be improved. */
void CountUnleveled(const UPG2GameInstance& Game, ECustomizableAppearanceType Category)
{
	const UPG2FighterProfile& Fighter = *Game.GetPlayerProfile()->GetCurrentFighter();
	int32 Count = 0;
	for (const FString& ItemUID : Game.GetControllerItems()->GetItemsOfCategory(Category))
	{
		const FCustomizable* Item = Game.GetControllerItems()->FindItemInCategory(Category, ItemUID);
		Count += Item && ItemTrade::GetUpgradePrice(Fighter, *Item).Amount > 0;
	}
	Game.GetControllerAnalyticsHelper()->SetUnleveledItems(Category, Count);
}

bool IsHairSet(const FCustomizableSet& Set)
{
	return Set.Items[0] && IsHair(Set.Items[0]->Category);
}
}

void UPG2PanelCustomization::Build()
{
	GetAssets()->FillLayoutCustomizationTiles(LayoutsArray);
	GetAssets()->FillLayoutControlNavigationBar(LayoutsArray);
	if (!APG2BoxerMenu::GetInstance())
		ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	SectionsPanel = Make<UPG2PanelCustomizationSections>(this);
	SectionsPanel->OnGroupPressed.BindUObject(this, &UPG2PanelCustomization::SetGroup);
	MakeTabBars();
	MakeButtons();

	FilteringManager = NewObject<UPG2CustomizationFilteringManager>(this);
	FilteringManager->Initialize(GetFighter());
	ColorPicker = Make<UPG2PanelCustomizationColorPicker>(this);
	ColorPicker->OnClosed.BindWeakLambda(this,
		[this]
		{
			FinishChange();
			for (UPG2FrameCustomization* Tile : SectionsPanel->GetTiles())
			{
				if (Tile->UpdateEquipped())
					Tile->ShowPicture();
			}
		});
	FiltersPanel = Make<UPG2PanelCustomizationFilters>(this);
	FiltersPanel->FilteringManager = FilteringManager;
	FiltersPanel->OnApplied.BindWeakLambda(this,
		[this]
		{
			FiltersPanel->SetActive(false);
			SelectSection(Section);
		});
	SkinsPanel = Make<UPG2PanelCustomizationSkins>(this);
	// In front of everything that can be left.
	GetAssets()->FillLayoutPanelSurgeonButtons(LayoutsArray);
	MakeBackButton(TEXT("btn_exit"));
	HintText = UPG2ControlTutorialText::Create(this);
	UTWHUDButton* Anywhere = UTWHUDButton::Create(HintText);
	Anywhere->SetSize(Owner->GetScreenSize());
	Anywhere->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { CloseHint(); });
}

void UPG2PanelCustomization::MakeTabBars()
{
	for (int32 First = 0; First < SectionCount; First += TabCount)
	{
		const auto Caption = [First](int32 Tab) { return GetText(SectionRows[First + Tab].TabKey); };
		UPG2ControlNavigationBar* Bar =
			UPG2ControlNavigationBar::Create(this, Caption(0), Caption(1), Caption(2), Caption(3));
		Bar->OnTabChanged.AddWeakLambda(this,
			[this, First](FName Tab)
			{
				for (int32 Index = First; Index < First + TabCount; ++Index)
				{
					if (Tab == FName(GetText(SectionRows[Index].TabKey)))
						return SelectSection(Index);
				}
			});
		TabBars.Add(Bar);
	}
}

void UPG2PanelCustomization::MakeButtons()
{
	ColorButton =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_color"), TEXT("<icon_color> ") + GetText(TEXT("COLOR")));
	ColorButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OpenColorPicker(); });
	FiltersButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_filters"), GetText(TEXT("FILTERS")));
	FiltersButton->SetColor(PaletteSlate);
	FiltersButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			FiltersPanel->SetActive(true);
			FiltersPanel->OnShow();
		});
	SurgeonButton = UPG2ControlButtonRhomboid::Create(this, TEXT("btn_surgeon"), GetText(TEXT("SURGEON")));
	SurgeonButton->SetColor(PaletteSlate);
	SurgeonButton->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { GetNavigation()->OpenPanel(TEXT("surgeon")); });
	// Between the way back and the surgeon.
	SpecialOfferButton =
		UPG2ControlButtonRhomboid::Create(this, NAME_None, ::GetText(TEXT("MAIN_MENU"), TEXT("SPECIAL OFFER")));
	SpecialOfferButton->SetSize(SurgeonButton->GetSize());
	SpecialOfferButton->SetPosition(SurgeonButton->GetPosition() - FVector2D(SurgeonButton->GetSize().X * 1.02f, 0.0f));
	SpecialOfferButton->SetColor(PaletteGold);
	SpecialOfferButton->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { GetNavigation()->OpenPanel(TEXT("specialOffer")); });
}

void UPG2PanelCustomization::PrepareFighter()
{
	if (GetFighter())
	{
		GetFighter()->ValidateInventory();
		GetFighter()->RefreshVipItems(GetHUD()->GetVipManager()->IsProfileVip());
		GetGameInstance()->GetControllerStore()->GiveClubBoxers(*GetFighter());
		ItemTrade::GiveRewardsOfSets(*GetFighter());
		if (const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager())
			Lottery->ClearUnownedItemMarks(*GetPlayerProfile());
	}
	if (const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer())
	{
		Career->RefreshCareerItemStates();
		Career->RefreshSetItemStates();
	}
	DressBoxer();
}

void UPG2PanelCustomization::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	PrepareFighter();
	FilteringManager->Initialize(GetFighter());
	FiltersPanel->SetActive(false);
	ColorPicker->SetActive(false);
	SectionsPanel->SetActive(true);
	SetGroup(Overview);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->SetInteractionEnabled(false, true);
	GetGameInstance()->GetControllerOffers()->ShowTriggerOffer(EOfferTrigger::Customization);
}

void UPG2PanelCustomization::OnHide()
{
	CloseHint();
	SectionsPanel->ReleaseTiles();
	// His own boxer is seen again, too.
	SkinsPanel->SetActive(false);
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->CancelPendingLoads();
	// What was only tried on comes off again.
	DressBoxer();
	SetBoxerIdle(EMenuBoxerIdleAnim::MBIA_IdleDefault);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(false, false);
		Scene->ResetBoxerAndCamera();
	}
}

void UPG2PanelCustomization::HandleBack()
{
	if (HintTile)
		CloseHint();
	else if (FiltersPanel->bVisible)
		FiltersPanel->SetActive(false);
	else if (ColorPicker->bVisible)
		ColorPicker->Cancel();
	else if (Group != Overview)
		SetGroup(Overview);
	else
		Super::HandleBack();
}

void UPG2PanelCustomization::OnProfileReplaced()
{
	PrepareFighter();
	if (Group < Clothes)
		return SetGroup(Group);
	// It shows the colours of what he wore before.
	if (ColorPicker->bVisible)
		ColorPicker->Cancel();
	RefreshTiles();
}

void UPG2PanelCustomization::OnProfileChanged()
{
	if (Group == Skins)
		SkinsPanel->RefreshCards();
	else if (Group >= Clothes && !HintTile)
		RefreshTiles();
}

// --- Groups and sections

void UPG2PanelCustomization::SetGroup(int32 NewGroup)
{
	// By group; the overview is counted with the screen itself.
	constexpr EGameEvent GroupEvents[] = {EGameEvent::None, EGameEvent::SpecialItemsEntered, EGameEvent::ClothesEntered,
		EGameEvent::HairEntered, EGameEvent::TattoosEntered};
	if (NewGroup != Group && NewGroup < GetArrayCount(GroupEvents))
		GetGameInstance()->GetControllerGameEvents()->SendEvent(GroupEvents[NewGroup]);
	Group = NewGroup;
	FilteringManager->bFilteringActive = Group == Clothes;
	GetPlayerProfile()->Save();
	// Prices stand where the tiles of the groups were.
	if (Group != Overview)
		FPayingTap::Note();
	SkinsPanel->SetActive(Group == Skins);
	SectionsPanel->SetActive(Group != Skins);
	for (int32 Index = 0; Index < TabBars.Num(); ++Index)
		TabBars[Index]->SetActive(Index == Group - Clothes);
	APG2SceneManager* Scene = APG2SceneManager::Get();
	if (Scene)
		Scene->RestoreBoxerPlacement();
	if (Group >= Clothes)
		return SelectTab((Group - Clothes) * TabCount);

	UpdateButtons();
	DressBoxer();
	SetBoxerIdle(EMenuBoxerIdleAnim::MBIA_IdleDefault);
	if (Group == Skins)
		return SkinsPanel->OnShow();
	SectionsPanel->ShowOverview(FindSpecialOffer(), PickRandomCompleteHairSet());
	UpdateNewBadges();
	if (Scene)
		Scene->ChangeCamera(ECameraTarget::ECT_MainCustomization, true);
}

void UPG2PanelCustomization::UpdateButtons()
{
	SurgeonButton->SetActive(Group == Overview);
	SpecialOfferButton->SetActive(Group == Overview && FindSpecialOffer());
	FiltersButton->SetActive(Group == Clothes);
	const ECustomizableAppearanceType Category = GetSectionCategory();
	ColorButton->SetActive(
		Group >= Clothes && Category <= ECAT_Boots && GetFighter() && GetFighter()->GetEquippedItem(Category));
}

void UPG2PanelCustomization::SelectTab(int32 NewSection)
{
	TabBars[NewSection / TabCount]->Select(*GetText(SectionRows[NewSection].TabKey));
	SelectSection(NewSection);
}

ECustomizableAppearanceType UPG2PanelCustomization::GetSectionCategory() const
{
	return Group >= Clothes ? SectionRows[Section].Category : ECAT_Max;
}

void UPG2PanelCustomization::SelectSection(int32 NewSection)
{
	CloseHint();
	// They belong to the things of the old tab.
	FiltersPanel->SetActive(false);
	if (ColorPicker->bVisible)
		ColorPicker->Cancel();
	GetPlayerProfile()->Save();
	Section = NewSection;
	const TArray<FListedItem> Wanted = GetItems(Section).FilterByPredicate(
		[this](const FListedItem& Entry) { return Entry.Set || FilteringManager->Passes(*Entry.Item); });
	for (UPG2FrameCustomization* Tile : SectionsPanel->ShowItems(Wanted))
	{
		Tile->OnTried.BindUObject(this, &UPG2PanelCustomization::TryOn);
		Tile->OnBuy.BindUObject(this, &UPG2PanelCustomization::Buy);
		Tile->OnEquip.BindUObject(this, &UPG2PanelCustomization::Equip);
		Tile->OnUpgrade.BindUObject(this, &UPG2PanelCustomization::Upgrade);
	}
	UpdateButtons();
	UpdateNewBadges();
	if (SectionRows[Section].Idle)
		SetBoxerIdle(*SectionRows[Section].Idle);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(SectionRows[Section].Camera);
	if (Section == SaleSection)
		GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[MENU] Entered to Sales"));
	if (!IsClothing(GetSectionCategory()))
		return;
	ShowHint();
	CountUnleveled(*GetGameInstance(), GetSectionCategory());
}

bool UPG2PanelCustomization::IsLocked(const FCustomizable* Item) const
{
	const FFighterInventoryItem* Record = GetFighter() ? GetFighter()->FindInventoryItem(Item) : nullptr;
	return Record && Record->bPremiumLocked;
}

bool UPG2PanelCustomization::IsListed(const FCustomizable& Item) const
{
	const FFighterInventoryItem* Record = GetFighter() ? GetFighter()->FindInventoryItem(&Item) : nullptr;
	// Newer clothes are found in the shop, a few at a time.
	const bool bInShop = Item.V2 && IsClothing(Item.Category) && GetGameInstance()->IsShopInventoryEnabled();
	const bool bHidden = Item.HiddenIfNotBought || Item.TavonItem || Item.LuskoItem || bInShop || IsLocked(&Item);
	return !bHidden || (Record && Record->IsOwned());
}

TArray<FListedItem> UPG2PanelCustomization::GetItems(int32 OfSection) const
{
	TArray<FListedItem> Items;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Catalogue)
		return Items;
	if (OfSection == HairSetSection)
	{
		for (const FCustomizableSet& Set : Catalogue->ItemSets)
		{
			if (IsHairSet(Set) && !IsLocked(Set.Items[0]) && !IsLocked(Set.Items[1]) && !IsLocked(Set.Items[2]))
				Items.Add({Set.Items[0], &Set, ECAT_Max});
		}
		return Items;
	}
	const ECustomizableAppearanceType Category = SectionRows[OfSection].Category;
	for (const FString& ItemUID : Catalogue->GetItemsOfCategory(Category))
	{
		const FCustomizable* Item =
			Category == ECAT_Max ? Catalogue->FindItem(ItemUID) : Catalogue->FindItemInCategory(Category, ItemUID);
		const bool bMeant = OfSection != SaleSection
			|| (Item && IsClothing(Item->Category) && Item->Promotion != EPromotionType::EPT_None);
		if (Item && bMeant && IsListed(*Item))
			Items.Add({Item, nullptr, Category});
	}
	return Items;
}

void UPG2PanelCustomization::ShowItemCategory(const FString& ItemUID)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FCustomizable* Item = Catalogue ? Catalogue->FindItem(ItemUID) : nullptr;
	if (!Item)
		return;
	if (Item->Category == ECAT_Body)
		return SetGroup(Skins);
	for (int32 Index = 0; Index < SectionCount; ++Index)
	{
		if (SectionRows[Index].Category != Item->Category)
			continue;
		SetGroup(Clothes + Index / TabCount);
		SelectTab(Index);
		SectionsPanel->ScrollToItem(ItemUID);
	}
}

// --- Badges and counts

bool UPG2PanelCustomization::HasNewItems(int32 OfSection) const
{
	return GetItems(OfSection).ContainsByPredicate(
		[this](const FListedItem& Entry) { return !Entry.Set && ItemOffer::IsNew(*Entry.Item, *GetFighter()); });
}

void UPG2PanelCustomization::UpdateNewBadges()
{
	if (!GetFighter())
		return;
	// Boxers are always worth a look.
	TArray<bool> Groups = {true, false, false, false};
	for (int32 Index = 0; Index < SectionCount; ++Index)
	{
		const bool bNew = HasNewItems(Index);
		Groups[Index / TabCount + 1] |= bNew;
		TabBars[Index / TabCount]->SetNotification(*GetText(SectionRows[Index].TabKey), bNew);
	}
	SectionsPanel->SetBadges(Groups);
}

const FCustomizable* UPG2PanelCustomization::FindSpecialOffer() const
{
	const UPG2ControllerSpecialOffer* Offers = GetGameInstance()->GetControllerSpecialOffer();
	return Offers && Offers->HasActiveOffer() ? UPG2ControllerItems::Get()->FindItem(Offers->GetActiveOffer()->ItemUID)
											  : nullptr;
}

const FCustomizableSet* UPG2PanelCustomization::PickRandomCompleteHairSet() const
{
	TArray<const FCustomizableSet*> Complete;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	for (const FListedItem& Entry : GetItems(HairSetSection))
	{
		if (Catalogue->IsItemSetOwned(*Entry.Set))
			Complete.Add(Entry.Set);
	}
	return Complete.IsEmpty() ? nullptr : Complete[FMath::RandHelper(Complete.Num())];
}
