#include "Customization/PG2PanelCustomizationSkins.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlScrollboxDots.h"
#include "Core/OnScreenMessages.h"
#include "Customization/ItemOffer.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Customization/PG2ControlSkinDescription.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PanelLottery.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerStore.h"
#include "World/EngineUtils.h"
#include "World/PlayerController.h"

namespace
{
constexpr int32 VisibleCards = 3;
/** In cards from the middle. Whoever is further away isn't seen. */
constexpr float FurthestBoxer = 1.7f;

const FName BoxerTags[] = {
	TEXT("MenuBoxerSkin04"), TEXT("MenuBoxerSkin01"), TEXT("MenuBoxerSkin02"), TEXT("MenuBoxerSkin03")};

void Post(const TCHAR* Text, const APG2BoxerMenuDummy& Boxer)
{
	FOnScreenMessages::Get().Add(5.0f, FColor::White, Text + Boxer.GetName());
}
}

void UPG2PanelCustomizationSkins::Build()
{
	bWantsTick = true;
	bWithShop = GetGameInstance()->IsShopInventoryEnabled();
	if (!bWithShop)
	{
		GetAssets()->FillLayoutControlSkinDescription(LayoutsArray);
		return MakeButtons();
	}
	GetAssets()->FillLayoutControlSkinDescriptionShopInventory(LayoutsArray);
	MakeButtons();
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_2"), -1);
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_1"), 1);
}

void UPG2PanelCustomizationSkins::MakeButtons()
{
	const auto MakeButton = [this](const TCHAR* Area, const TCHAR* TextKey, void (UPG2PanelCustomizationSkins::*Do)())
	{
		UPG2ControlButtonRhomboid* Button =
			UPG2ControlButtonRhomboid::Create(this, Area, GetText(TEXT("CUSTOMIZATION"), TextKey));
		Button->OnReleased.AddWeakLambda(this, [this, Do](UTWHUDButton*) { (this->*Do)(); });
		return Button;
	};
	EquipButton = MakeButton(TEXT("area_btn_equip"), TEXT("EQUIP"), &UPG2PanelCustomizationSkins::Equip);
	LotteryButton = MakeButton(TEXT("area_btn_equip"), TEXT("EQUIP"), &UPG2PanelCustomizationSkins::OpenLottery);
	LotteryButton->SetCaption(GetText(TEXT("LOTTERY"), TEXT("WIN_IN_LOTTERY")));
	SubscriptionButton = MakeButton(TEXT("area_btn_equip"), TEXT("EQUIP"), &UPG2PanelCustomizationSkins::JoinClub);
	SubscriptionButton->SetCaption(GetText(TEXT("DOUBLECOINS"), TEXT("DC_GET")) + TEXT(" <subscription_icon>"));
	BuyButton = MakeCashButton(false);
	ExchangeButton = MakeCashButton(true);
	DiscountLabel = UTWHUDImage::Create(BuyButton, TEXT("discount_label"));
	DiscountLabel->AlignToParent({0.0f, 0.2f}, {0.5f, 1.0f});
	DiscountText = UTWHUDTextBox::Create(
		DiscountLabel, NAME_None, FString(), {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered});
	DiscountText->SetSize(DiscountLabel->GetSize());
	MakeButton(TEXT("area_btn_default"), TEXT("DEF_1_15"), &UPG2PanelCustomizationSkins::ShowDefault)
		->SetColor(PaletteSlate);
}

UPG2ControlButtonRhomboidCash* UPG2PanelCustomizationSkins::MakeCashButton(bool bWithContracts)
{
	UPG2ControlButtonRhomboidCash* Button =
		UPG2ControlButtonRhomboidCash::Create(this, TEXT("area_btn_equip"), GetText(TEXT("STORE"), TEXT("BUY")),
			FString(), {0}, {bWithContracts ? ECurrencyType::ECT_BoxerContract : ECurrencyType::ECT_Gems});
	Button->OnReleased.AddWeakLambda(this, [this, bWithContracts](UTWHUDButton*) { Buy(bWithContracts); });
	return Button;
}

void UPG2PanelCustomizationSkins::MakeArrow(const FName& Area, int32 Steps)
{
	UTWHUDButton* Arrow = UTWHUDButton::Create(this, Area);
	UTWHUDImage* Picture =
		UTWHUDImage::Create(Arrow, NAME_None, GetAssets()->GetImageId(TEXT("IT_button_arrow_gray_h")));
	Picture->bFlipX = Steps < 0;
	Picture->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Arrow->OnReleased.AddWeakLambda(this, [this, Steps](UTWHUDButton*) { Move(Steps); });
}

void UPG2PanelCustomizationSkins::OnShow()
{
	TArray<const FCustomizable*> Skins;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	for (int32 Index = 0; Catalogue && Index < Catalogue->Bodies.Num(); ++Index)
	{
		const FCustomizable& Skin = Catalogue->Bodies[Index];
		const bool bHidden = Skin.HiddenIfNotBought || Skin.TavonItem || Skin.LuskoItem;
		if (!bHidden || GetFighter()->HasItem(Skin.Category, Skin.ItemUID))
			Skins.Add(&Skin);
	}
	SetItems(Skins);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_CustomizationSkins, false);
}

void UPG2PanelCustomizationSkins::OnHide()
{
	if (ScrollBox)
	{
		Dots->Destroy();
		ScrollBox->Destroy();
	}
	Dots = nullptr;
	ScrollBox = nullptr;
	Cards.Empty();
	ReloadedCards.Empty();
	LastCentredCard = INDEX_NONE;
	BoxerCards.Init(INDEX_NONE, SceneBoxers.Num());
	PlaceBoxers();
}

void UPG2PanelCustomizationSkins::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	if (!bNewActive)
		OnHide();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->SetBoxerVisible(!bNewActive);
}

void UPG2PanelCustomizationSkins::Tick(float DeltaSeconds)
{
	PlaceBoxers();
}

void UPG2PanelCustomizationSkins::SetItems(const TArray<const FCustomizable*>& Items)
{
	OnHide();
	FindSceneBoxers();
	ScrollBox = UTWHUDScrollbox::Create(this, TEXT("area_scrolllist"));
	ScrollBox->SetPosition({0.0f, ScrollBox->GetPosition().Y});
	const int32 CardWidth = FMath::RoundToInt(GetSize().X / VisibleCards);
	ScrollBox->SetSize({static_cast<float>(CardWidth * VisibleCards), ScrollBox->GetSize().Y});
	ScrollBox->SetHorizontal(true);
	ScrollBox->SetPageSize(CardWidth);
	ScrollBox->SetPageMagnet(0.6f);

	TArray<const FCustomizable*> Entries = Items;
	Entries.Add(nullptr);
	const FVector2D CardSize(static_cast<float>(CardWidth), ScrollBox->GetSize().Y);
	for (const FCustomizable* Skin : Entries)
	{
		UPG2ControlSkinDescription* Card = UPG2ControlSkinDescription::Create(ScrollBox->ScrollArea, Skin, CardSize);
		// The first one can stand in the middle, too.
		Card->SetPosition({CardSize.X * static_cast<float>(Cards.Num() + 1), 0.0f});
		Cards.Add(Card);
	}
	// After the last one comes the first one again. Very few would be seen twice.
	const bool bRing = Cards.Num() > VisibleCards + 1;
	ScrollBox->SetLooping(bRing);
	ScrollBox->ScrollArea->SetSize({CardSize.X * static_cast<float>(Cards.Num() + (bRing ? 0 : 2)), CardSize.Y});
	ScrollBox->OnScrolled.AddWeakLambda(this, [this](UTWHUDScrollbox*, float, float) { OnScrolled(); });
	ScrollBox->SendToBack();
	Dots = UPG2ControlScrollboxDots::Create(this, TEXT("area_dot_big_button"), ScrollBox);
	const int32 Worn = Cards.IndexOfByPredicate(
		[](const UPG2ControlSkinDescription* Card) { return Card->GetSkin() && Card->IsEquipped(); });
	ScrollBox->ScrollToDistance(static_cast<float>(CardWidth * (Worn != INDEX_NONE ? Worn : 1)));
	OnScrolled();
}

UPG2ControlSkinDescription* UPG2PanelCustomizationSkins::GetCentredCard() const
{
	return ScrollBox ? Cards[ScrollBox->GetPageIndex() % Cards.Num()] : nullptr;
}

float UPG2PanelCustomizationSkins::GetOffset(const UPG2ControlSkinDescription& Card) const
{
	const float CardWidth = FMath::Max(Card.GetSize().X, 1.0f);
	return (Card.GetAbsolutePosition().X + CardWidth / 2.0f - GetSize().X / 2.0f) / CardWidth;
}

void UPG2PanelCustomizationSkins::OnScrolled()
{
	for (UPG2ControlSkinDescription* Card : Cards)
		Card->SetCarouselOffset(GetOffset(*Card));
	const int32 Before = std::exchange(LastCentredCard, Cards.Find(GetCentredCard()));
	if (Before != INDEX_NONE && Before != LastCentredCard)
		InterfaceSound::Play(TEXT("CUE_GUI_MapSlide"));
	AssignBoxers();
	UpdateButtons();
}

// --- Boxers

void UPG2PanelCustomizationSkins::FindSceneBoxers()
{
	if (!SceneBoxers.IsEmpty() || !Owner->GetWorld())
		return;
	for (const FName& Tag : BoxerTags)
	{
		for (TActorIterator<APG2BoxerMenuDummy> Boxer(Owner->GetWorld()); Boxer; ++Boxer)
		{
			if (Boxer->ActorHasTag(Tag))
				SceneBoxers.Add(*Boxer);
		}
	}
	BoxerCards.Init(INDEX_NONE, SceneBoxers.Num());
	for (int32 Slot = 0; Slot < SceneBoxers.Num(); ++Slot)
		SceneBoxers[Slot]->CustomizationComponent->OnAppearanceLoaded.AddWeakLambda(this,
			[this, Slot](bool bLoaded, UPG2ContentLoaderPackage*)
			{
				if (!bLoaded)
					ReloadSceneBoxer(Slot);
			});
}

void UPG2PanelCustomizationSkins::ReloadSceneBoxer(int32 Slot)
{
	// What there isn't at all would be asked for without end.
	const int32 Card = BoxerCards[Slot];
	if (!Cards.IsValidIndex(Card) || ReloadedCards.Contains(Card))
		return;
	ReloadedCards.Add(Card);
	Post(TEXT("OnBoxerAppearanceLoaded: Failed: Trying reload Boxer="), *SceneBoxers[Slot]);
	DressSceneBoxer(Slot, Card);
}

void UPG2PanelCustomizationSkins::AssignBoxers()
{
	const auto IsNear = [this](int32 Card)
	{ return Cards.IsValidIndex(Card) && FMath::Abs(GetOffset(*Cards[Card])) < FurthestBoxer; };
	for (int32 Card = 0; Card < Cards.Num(); ++Card)
	{
		if (!IsNear(Card) || BoxerCards.Contains(Card))
			continue;
		const int32 Free = BoxerCards.IndexOfByPredicate([&](int32 Other) { return !IsNear(Other); });
		if (Free != INDEX_NONE)
			DressSceneBoxer(Free, Card);
	}
}

void UPG2PanelCustomizationSkins::DressSceneBoxer(int32 Slot, int32 Card)
{
	BoxerCards[Slot] = Card;
	APG2BoxerMenuDummy* Boxer = SceneBoxers[Slot];
	Post(TEXT("Starting Loading Boxer="), *Boxer);
	UPG2FighterProfile* Model = Boxer->CreateNewFighterProfile();
	Model->Appearance = GetFighter()->Appearance;
	Model->Inventory = GetFighter()->Inventory;
	Cards[Card]->DressModel(*Model);
	Boxer->SetProfile(Model);
	Boxer->PlayIdle();
}

void UPG2PanelCustomizationSkins::PlaceBoxers()
{
	// The middle one stands in front. Further back, the same way on the screen is longer.
	constexpr float MiddlePlace = -100.0f, StepBack = 45.0f, CameraPlace = 290.0f, Height = 70.0f;
	const float WayPerDistance = 0.2968f * Owner->GetWidening();
	for (int32 Slot = 0; Slot < SceneBoxers.Num(); ++Slot)
	{
		const int32 Card = BoxerCards[Slot];
		const float Offset = Cards.IsValidIndex(Card) ? GetOffset(*Cards[Card]) : FurthestBoxer;
		const bool bDressed = !SceneBoxers[Slot]->CustomizationComponent->IsDressing();
		SceneBoxers[Slot]->SetShown(bVisible && bDressed && FMath::Abs(Offset) < FurthestBoxer);
		const float Forward = MiddlePlace - StepBack * FMath::Min(FMath::Abs(Offset), 1.0f);
		SceneBoxers[Slot]->SetActorLocationAndRotation(
			FVector(Forward, -Offset * WayPerDistance * (CameraPlace - Forward), Height),
			FRotator(0.0f, 14.0f * Offset, 0.0f));
	}
}

void UPG2PanelCustomizationSkins::UpdateButtons()
{
	const UPG2ControlSkinDescription* Card = GetCentredCard();
	EquipButton->SetActive(Card && Card->IsOwned());
	const FCustomizable* Wanted = Card && !Card->IsOwned() ? Card->GetSkin() : nullptr;
	LotteryButton->SetActive(Wanted && Wanted->OnlyAvailableInLottery);
	SubscriptionButton->SetActive(
		Wanted && !Wanted->OnlyAvailableInLottery && UPG2ControllerItems::Get()->IsSubscriptionLocked(*Wanted));
	const bool bForSale = Wanted && ItemTrade::IsForSale(*Wanted);
	const FCustomizable::FPrice Price = bForSale ? Card->GetPrice() : FCustomizable::FPrice();
	const FCustomizable::FPrice Contracts = bForSale ? Card->GetContractPrice() : FCustomizable::FPrice();
	BuyButton->SetActive(Price.Amount > 0);
	BuyButton->SetPriceList({Price.Amount}, {Price.Currency});
	ExchangeButton->SetActive(Contracts.Amount > 0 && (bWithShop || Price.Amount <= 0));
	ExchangeButton->SetPriceList({Contracts.Amount}, {Contracts.Currency});
	// Two ways to pay stand side by side.
	const bool bBoth = BuyButton->bVisible && ExchangeButton->bVisible;
	const auto Place = [this, bBoth](UTWHUDObject* Button, const TCHAR* OwnArea)
	{ Button->SetPositionX(GetLayoutPosition(LayoutsArray, bBoth ? OwnArea : TEXT("area_btn_equip")).X); };
	Place(BuyButton, TEXT("area_btn_buy"));
	Place(ExchangeButton, TEXT("area_btn_exchangecontracts"));
	const int32 Discount = Wanted ? ItemOffer::GetDiscountPercent(Wanted->Promotion) : 0;
	DiscountLabel->SetActive(Discount > 0);
	DiscountText->SetText(FString::Printf(TEXT("-%d%%"), Discount));
	if (!Card)
		return;
	EquipButton->SetCaption(GetText(TEXT("CUSTOMIZATION"), Card->IsEquipped() ? TEXT("EQUIPPED") : TEXT("EQUIP")));
	EquipButton->SetColor(Card->IsEquipped() ? PaletteSlate : PaletteGreen);
}

void UPG2PanelCustomizationSkins::Buy(bool bWithContracts)
{
	if (!GetCentredCard() || !GetCentredCard()->BuySkin(bWithContracts))
		return;
	InterfaceSound::Play(TEXT("CUE_GUI_ContractCardTurn"));
	RefreshAfterChange();
}

void UPG2PanelCustomizationSkins::OpenLottery()
{
	GetNavigation()->OpenPanel(TEXT("lottery"));
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (UPG2PanelLottery* Decks = GetNavigation()->FindPanel<UPG2PanelLottery>(); Decks && Lottery)
		Decks->ScrollToDeck(Lottery->FindDeckWithItem(GetCentredCard()->GetSkin()->ItemUID));
}

void UPG2PanelCustomizationSkins::JoinClub()
{
	WantedSkin = GetCentredCard()->GetSkin();
	UPG2ControllerStore& Store = *GetGameInstance()->GetControllerStore();
	if (!Store.OnPurchaseResult.IsBoundToObject(this))
		Store.OnPurchaseResult.AddWeakLambda(
			this, [this](EStoreResult Result, const FStorePurchase&, bool) { OnPurchase(IsStoreSuccess(Result)); });
	Store.ShowSubscriptionPopup(TEXT("UPG2PanelCustomization::OnButtonGetInSubscriptionReleased"));
}

void UPG2PanelCustomizationSkins::OnPurchase(bool bSuccess)
{
	if (!bSuccess)
		WantedSkin = nullptr;
	if (!WantedSkin || UPG2ControllerItems::Get()->IsSubscriptionLocked(*WantedSkin))
		return;
	// Who joins somewhere else, later, doesn't find himself in another body.
	ItemTrade::Give(*GetHUD()->GetPlayerProfileManager(), *std::exchange(WantedSkin, nullptr), {.bWear = bVisible});
	if (bVisible)
		RefreshAfterChange();
}

void UPG2PanelCustomizationSkins::Equip()
{
	UPG2ControlSkinDescription* Card = GetCentredCard();
	if (!Card || Card->IsEquipped())
		return;
	Card->EquipSkin(false);
	RefreshAfterChange();
}

void UPG2PanelCustomizationSkins::RefreshCards()
{
	for (UPG2ControlSkinDescription* Card : Cards)
		Card->SetCarouselOffset(GetOffset(*Card));
	UpdateButtons();
}

void UPG2PanelCustomizationSkins::RefreshAfterChange()
{
	DressBoxer(true);
	RefreshCards();
	const int32 Slot = BoxerCards.Find(Cards.Find(GetCentredCard()));
	if (Slot != INDEX_NONE)
		SceneBoxers[Slot]->PlayGesture(TEXT("MenuBoxer01"));
}

void UPG2PanelCustomizationSkins::ShowDefault()
{
	ScrollBox->ScrollToIndex(Cards.Num() - 1);
}

void UPG2PanelCustomizationSkins::Move(int32 Steps)
{
	ScrollBox->ScrollToIndex(ScrollBox->GetPageIndex() + Steps);
}
