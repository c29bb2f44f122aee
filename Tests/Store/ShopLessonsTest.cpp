#include "Appearance/PG2CustomizationComponent.h"
#include "Career/CareerMapFixture.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Popups/PG2PopupController.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopAndInventoryBaseWidget.h"
#include "Store/PG2ShopIndexedButtonsWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UI/Widgets/GridPanel.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"

namespace
{
/** A shop with a trainer. */
class ShopLessons : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	const UPG2ShopAndInventoryBaseWidget* Widget = nullptr;

	ShopLessons()
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
			TEXT("ShopInventoryConfig"), TEXT(R"({"FeatureEnable": true, "TutorialEnabled": true})"));
		Shop.ReadConfiguration();
	}
	void Open(int32 Section)
	{
		UPG2PanelShopAndInventory::Open(*Game.GetHUD(), Section);
		Game.Run(0.5f);
		Widget = Shop.ShopAndInventoryBaseWidget;
	}
	void Press(UPG2Button* Button)
	{
		Button->SimulateClick();
		Game.Run(0.5f);
	}
	void PressFirstCard() { Press(CastChecked<UPG2ShopItemWidget>(Widget->ItemsGridRef->GetChildAt(0))->ButtonRef); }
};
}

TEST_F(ShopLessons, LeadFromTheGiftToTheFirstGlovesOn)
{
	Shop.SetStoreTutorialStep(ESITS_01_MenuInfo);
	// Where he was last.
	Shop.SetCurrentSection(ESIS_SHOP_COINS);
	Open(INDEX_NONE);

	Press(Widget->TutorialLayerRef->ButtonAllRef);
	PressFirstCard();
	Press(Widget->BuyButtonRef->ButtonRef);
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_05_GoInventory);
	Game.GameInstance->GetPlayerProfile()->AddCoins(100000);
	const FCustomizable* Trunks = Shop.GetShopItems(ESIS_SHOP_EQUIPMENT)[1].Item;
	ASSERT_TRUE(Shop.BuyItem(Trunks) && Shop.EquipItem(Trunks));
	Press(Widget->MainSectionsRef->GetButton(ESIMS_INVENTORY));
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_06_Try);
	const auto PressNewGloves = [&]
	{
		for (int32 Index = 0; Shop.GetStoreTutorialStep() == ESITS_06_Try && Index < 9; ++Index)
		{
			auto* Card = CastChecked<UPG2ShopItemWidget>(Widget->ItemsGridRef->GetChildAt(Index));
			if (Card->GetItem().ItemUID == Shop.GetConfig().TutorialItemsUIDs[0])
				Press(Card->ButtonRef);
		}
	};
	// What he wears comes first, and could only be taken off.
	PressFirstCard();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_06_Try);
	PressNewGloves();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_07_Equip);
	PressFirstCard();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_06_Try);
	PressNewGloves();
	Press(Widget->EquipButtonRef->ButtonRef);
	EXPECT_EQ(Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->GetEquippedItemUID(
				  ECustomizableAppearanceType::ECAT_Gloves),
		Shop.GetConfig().TutorialItemsUIDs[0]);
	Press(Widget->TutorialLayerRef->ButtonAllRef);
	EXPECT_FALSE(Shop.IsStoreTutorialActive());
}

TEST_F(ShopLessons, EndForWhoPutsHisGlovesOnInTheShopAndSellNoNewItemsMeanwhile)
{
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.AddCoins(100000);
	Shop.SetStoreTutorialStep(ESITS_01_MenuInfo);
	Open(ESIS_SHOP_EQUIPMENT);

	Press(Widget->TutorialLayerRef->ButtonAllRef);
	EXPECT_FALSE(Widget->RefreshButtonRef->IsVisible());
	PressFirstCard();
	Press(Widget->BuyButtonRef->ButtonRef);
	EXPECT_TRUE(Widget->RefreshButtonRef->IsVisible());
	Press(Widget->EquipButtonRef->ButtonRef);
	Press(Widget->MainSectionsRef->GetButton(ESIMS_INVENTORY));
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_08_Summary);
}

TEST_F(ShopLessons, WaitWhileThePlayerLooksAtOtherThingsOrGetsMoney)
{
	Shop.SetStoreTutorialStep(ESITS_03_Occasion);
	Open(ESIS_SHOP_EQUIPMENT);

	Press(Widget->SectionsRef->GetButton(ESIS_SHOP_APPEARANCE));
	PressFirstCard();
	EXPECT_EQ(Shop.GetCurrentSection(), ESIS_SHOP_APPEARANCE);
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_03_Occasion);

	Press(Widget->SectionsRef->GetButton(ESIS_SHOP_EQUIPMENT));
	PressFirstCard();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_04_Buy);
	// As from the popup that tells him what he lacks.
	Open(ESIS_SHOP_COINS);
	PressFirstCard();
	EXPECT_EQ(Shop.GetCurrentSection(), ESIS_SHOP_COINS);
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_04_Buy);
}

TEST(Shop, NobodyBuysWhatCameIntoThePlaceOfHisChoice)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.AddCoins(100000);
	Profile.AddGems(1000);
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_SHOP_EQUIPMENT);
	Game.Run(0.5f);
	const UPG2ShopAndInventoryBaseWidget* Widget = Shop.ShopAndInventoryBaseWidget;
	CastChecked<UPG2ShopItemWidget>(Widget->ItemsGridRef->GetChildAt(0))->ButtonRef->SimulateClick();
	const FString Chosen = Shop.GetShopItems(0)[0].ItemUID;
	while (Shop.GetShopItems(0)[0].ItemUID == Chosen)
		ASSERT_TRUE(Shop.BuyRefresh(0));
	const int32 Coins = Profile.GetCoins(), Gems = Profile.GetGems();
	Widget->BuyButtonRef->ButtonRef->SimulateClick();
	EXPECT_EQ(Profile.GetCoins(), Coins);
	EXPECT_EQ(Profile.GetGems(), Gems);
}

TEST(Shop, WhoCannotPayForNewItemsStillBuysWhatHeHasChosen)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_SHOP_EQUIPMENT);
	Game.Run(0.5f);
	const UPG2ShopAndInventoryBaseWidget* Widget = Shop.ShopAndInventoryBaseWidget;
	const auto* Card = CastChecked<UPG2ShopItemWidget>(Widget->ItemsGridRef->GetChildAt(0));
	Card->ButtonRef->SimulateClick();
	Widget->RefreshButtonRef->ButtonRef->SimulateClick();
	ASSERT_TRUE(Game.GetHUD()->CheckPopupVisible());
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	Game.GameInstance->GetPlayerProfile()->AddCoins(100000);
	Game.GameInstance->GetPlayerProfile()->AddGems(1000);
	Widget->BuyButtonRef->ButtonRef->SimulateClick();
	EXPECT_TRUE(Shop.IsItemOwned(Card->GetItem().Item));
}

TEST(Shop, WhatIsImprovedStaysChosenWhereverItsCardGoes)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	Game.GameInstance->GetPlayerProfile()->AddCoins(100000);
	const FString Gloves = TEXT("glo_com02_01");
	for (const FString& Thing : {Gloves, FString(TEXT("pan_com03_04"))})
	{
		const FCustomizable* Item = Game.GameInstance->GetControllerItems()->FindItem(Thing);
		ASSERT_TRUE(Shop.BuyItem(Item) && Shop.EquipItem(Item));
	}
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_INVENTORY_GEAR, Gloves);
	Game.Run(0.5f);
	const UPG2ShopAndInventoryBaseWidget* Widget = Shop.ShopAndInventoryBaseWidget;
	const auto IsFirst = [&]
	{ return CastChecked<UPG2ShopItemWidget>(Widget->ItemsGridRef->GetChildAt(0))->GetItem().ItemUID == Gloves; };
	const bool bFirst = IsFirst();
	Widget->UpgradeButtonRef->ButtonRef->SimulateClick();
	EXPECT_NE(IsFirst(), bFirst);
	Widget->UpgradeButtonRef->ButtonRef->SimulateClick();
	EXPECT_EQ(Shop.GetItemShopInfo(Gloves).OwnedLevel, 2);
}

TEST(Shop, WhatIsTriedOnLooksAsItWillOnceItIsHis)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	Game.GameInstance->GetPlayerProfile()->AddBoxerContracts(10);
	UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	const FString Rose = TEXT("tattoo_arm_2"), Sailor = TEXT("body_7");
	Fighter.AddInventoryItem(ECustomizableAppearanceType::ECAT_RightTattoo, Rose);
	const auto* Boxer = Game.GetWorld()->SpawnActor<APG2BoxerMenu>();
	for (const auto& [Section, Thing] : {std::pair(ESIS_INVENTORY_TATTOO, Rose), std::pair(ESIS_SHOP_BOXERS, Sailor)})
	{
		UPG2PanelShopAndInventory::Open(*Game.GetHUD(), Section, Thing);
		Game.Run(0.5f);
		const FCustomizable* Item = Game.GameInstance->GetControllerItems()->FindItem(Thing);
		const auto GetLook = [&]
		{
			TArray<FString> Look;
			for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
			{
				const FCustomizable* Worn =
					Boxer->CustomizationComponent->GetWornItem(static_cast<ECustomizableAppearanceType>(Slot));
				Look.Add(Worn ? Worn->ItemUID : FString());
			}
			return Look;
		};
		const TArray<FString> Tried = GetLook();
		EXPECT_TRUE(Tried.Contains(Thing));
		ASSERT_TRUE((Shop.IsItemOwned(Item) || Shop.BuyItem(Item)) && Shop.EquipItem(Item));
		Boxer->CustomizationComponent->LoadFromProfile(&Fighter);
		EXPECT_EQ(GetLook(), Tried) << *Thing;
	}
}

TEST(Shop, WhoLooksLikeAnotherBoxerIsAskedBeforeHeTriesOnATattoo)
{
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	FCareerMapFixture Game;
	UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	const auto* Boxer = Game.GetWorld()->SpawnActor<APG2BoxerMenu>();
	const auto Choose = [&](int32 Section, const TCHAR* Thing)
	{
		UPG2PanelShopAndInventory::Open(*Game.GetHUD(), Section, Thing);
		Game.Run(0.5f);
		IPG2PopupInterface* Question = Game.GetHUD()->GetPopupController()->GetTopPopup();
		return Question ? Cast<UPG2SimpleMessagePopupWidget>(Question->GetPopupObject()) : nullptr;
	};
	Fighter.AddInventoryItem(ECustomizableAppearanceType::ECAT_ChestTattoo, TEXT("tattoo_chest_2"));
	Fighter.AddInventoryItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("glo_com02_01"));
	Fighter.EquipItem(Body, TEXT("body_24"));
	EXPECT_FALSE(Choose(ESIS_INVENTORY_GEAR, TEXT("glo_com02_01")));
	auto* Question = Choose(ESIS_INVENTORY_TATTOO, TEXT("tattoo_chest_2"));
	ASSERT_TRUE(Question);
	Question->ButtonRightRef->ButtonRef->SimulateClick();
	Game.Run(0.5f);
	EXPECT_FALSE(Fighter.GetEquippedItem(Body));
	const FCustomizable* Tried =
		Boxer->CustomizationComponent->GetWornItem(ECustomizableAppearanceType::ECAT_ChestTattoo);
	ASSERT_TRUE(Tried) << "he sees at once what he has chosen";
	EXPECT_TEXT(Tried->ItemUID, TEXT("tattoo_chest_2"));
}

TEST(Shop, ShowsTheBoxerForWhomThePlayerIsLedThere)
{
	FCareerMapFixture Game;
	const UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	const FString Boxer = TEXT("body_39");
	const auto IsSeen = [&]
	{
		UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_SHOP_BOXERS, Boxer);
		Game.Run(0.5f);
		const UPG2ShopAndInventoryBaseWidget& Widget = *Shop.ShopAndInventoryBaseWidget;
		const FGeometry& List = Widget.ItemsScrollBoxRef->GetCachedGeometry();
		for (int32 Index = 0; Index < Widget.ItemsGridRef->GetChildrenCount(); ++Index)
		{
			const auto& Card = *CastChecked<UPG2ShopItemWidget>(Widget.ItemsGridRef->GetChildAt(Index));
			const FGeometry& Place = Card.GetCachedGeometry();
			const float Top = List.AbsoluteToLocal(Place.GetAbsolutePosition()).Y;
			if (Card.GetItem().ItemUID == Boxer)
				return Top >= -1.0f && Top + Place.Size.Y <= List.Size.Y + 1.0f;
		}
		return false;
	};
	EXPECT_TRUE(IsSeen());
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.5f);
	EXPECT_TRUE(IsSeen());
}

TEST(Shop, ShowsClothesInTheColorsThatThePlayerHasGivenThem)
{
	constexpr ECustomizableAppearanceType Place = ECustomizableAppearanceType::ECAT_Gloves;
	const FString Gloves = TEXT("glo_com02_01");
	FCareerMapFixture Game;
	UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Fighter.EquipItem(Place, Gloves);
	Fighter.SetItemPrimaryColor(Place, Gloves, FColor(255, 0, 0));
	Fighter.SetItemSecondaryColor(Place, Gloves, FColor(0, 255, 0));
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_INVENTORY_GEAR, Gloves);
	Game.Run(0.5f);
	const UPG2ShopAndInventoryBaseWidget& Widget =
		*Game.GameInstance->GetControllerShopInventory()->ShopAndInventoryBaseWidget;
	// What he wears comes first.
	const auto& Card = *CastChecked<UPG2ShopItemWidget>(Widget.ItemsGridRef->GetChildAt(0));
	EXPECT_TEXT(Card.GetItem().ItemUID, *Gloves);
	EXPECT_EQ(Card.PictureImageRef->ColorAndOpacity, FLinearColor(1.0f, 0.0f, 0.0f));
	EXPECT_EQ(Card.TrimImageRef->ColorAndOpacity, FLinearColor(0.0f, 1.0f, 0.0f));
}

TEST(Shop, LeadsBackToWhereThisVisitBegan)
{
	FCareerMapFixture Game;
	UPG2HUDNavigation& Navigation = *Game.GetHUD()->GetNavigation();
	const auto Visit = [&](std::initializer_list<const TCHAR*> Menus)
	{
		for (const TCHAR* Menu : Menus)
		{
			Navigation.OpenPanel(Menu);
			Game.Run(0.2f);
		}
		Navigation.FindPanelByMenuName(TEXT("store"))->HandleBack();
		return Navigation.GetCurrentMenuName();
	};
	EXPECT_TEXT(Visit({TEXT("careerMap"), TEXT("store"), TEXT("vip"), TEXT("store")}), "careerMap");
	EXPECT_TEXT(Visit({TEXT("store"), TEXT("mainHub"), TEXT("vip"), TEXT("store")}), "mainHub");
}

TEST(Shop, LeadsOnAfterAFightAlsoForWhoLooksAtAllThatIsSoldMeanwhile)
{
	FCareerMapFixture Game;
	UPG2HUDNavigation& Navigation = *Game.GetNavigation();
	int32 LedOn = 0;
	const auto GoBack = [&] { CastChecked<UPG2MenuPanel>(Navigation.GetCurrentPanel())->HandleBack(); };
	const auto LeadOn = [&]
	{
		++LedOn;
		Navigation.OpenPanel(TEXT("careerMap"));
	};
	const auto Open = [&]
	{
		UPG2PanelShopAndInventory::Open(
			*Game.GetHUD(), ESIS_SHOP_EQUIPMENT, FString(), FSimpleDelegate::CreateLambda(LeadOn));
	};
	Open();
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_SHOP_COINS);
	GoBack();
	EXPECT_EQ(LedOn, 1);

	Open();
	Navigation.OpenPanel(TEXT("vip"));
	GoBack();
	Navigation.OpenPanel(TEXT("vip"));
	// For more points.
	UPG2PanelShopAndInventory::Open(*Game.GetHUD(), ESIS_SHOP_DIAMONDS);
	GoBack();
	EXPECT_EQ(LedOn, 2);

	// Another visit leads back as usual.
	for (const TCHAR* Menu : {TEXT("mainHub"), TEXT("vip")})
	{
		Open();
		Navigation.OpenPanel(TEXT("mainHub"));
		Navigation.OpenPanel(Menu);
		Navigation.OpenPanel(TEXT("shopAndInventory"));
		GoBack();
		EXPECT_TEXT(Navigation.GetCurrentMenuName(), "mainHub");
	}
	EXPECT_EQ(LedOn, 2);
}
