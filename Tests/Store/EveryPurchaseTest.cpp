#include "Career/CareerMapFixture.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/TWHUDTextBox.h"
#include "Host/Play/ScreenNames.h"
#include "Online/PlatformStore.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2PopupRandomPack.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/RandomPacks.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/GameplayStatics.h"

namespace
{
using FNames = TArray<const TCHAR*>;

/** Pays for everything that is sold for coins, diamonds and contracts, with a quick finger, and without money. */
class EveryPurchase : public testing::Test
{
protected:
	FCareerMapFixture Game;
	UPG2GameInstance& Instance = *Game.GameInstance;

	struct FPurchase
	{
		const TCHAR* What;
		TFunction<void()> Open;
		/** What is tapped one after the other; the last one pays. */
		FNames Taps;
		/** A discount token may make it cheaper. */
		bool bToken = false;
	};

	EveryPurchase()
	{
		constexpr int32 Learnt = 4;
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		GetProfile().SetServerValue(EPlayerStep::GymLesson, Learnt);
		GetProfile().GetCurrentFighter()->AddSpecialMove(TEXT("SpecialMove_01"));
		GetProfile().GetCurrentFighter()->AddInventoryItem(
			ECustomizableAppearanceType::ECAT_Gloves, TEXT("glo_com02_01"));
		GetProfile().AddDiscountTokens(100);
		// Without him nobody pays for other boxers.
		FScriptedStore::Get().Products = {{TEXT("com.tessaryworks.pugnar2.golem_double_offer"), 4.99f, TEXT("USD")}};
		// The lottery is read with the level.
		UGameplayStatics::OpenLevel(&Instance, TEXT("Menu_Back"));
		Wait(1.0f);
	}
	~EveryPurchase() override
	{
		FScriptedStore::Get().Reset();
		FClock::Restart();
	}

	void Wait(float Seconds) const
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		Game.Run(Seconds);
	}
	UPG2PlayerProfile& GetProfile() const { return *Instance.GetPlayerProfile(); }
	UPG2PlayerProfileManager& GetPurse() const { return *Instance.GetPlayerProfileManager(); }

	TArray<FPurchase> GetPurchases();
	void Tap(const FVector2D& Place) const;
	/** Answers the place of the button that pays. */
	TOptional<FVector2D> GoTo(const FPurchase& Purchase) const;
	void Leave() const;
	TArray<int32> GetMoney() const;
	/** What the boxer has, and how good it is. */
	FString GetThings() const;
	void SetMoney(int32 Amount) const;
	/** The number stands somewhere on the screen. */
	static bool IsWritten(const TArray<FString>& Texts, int32 Number);
	TArray<FString> ReadScreen() const;
};

constexpr ECurrencyType Money[] = {ECurrencyType::ECT_Coins, ECurrencyType::ECT_Gems, ECurrencyType::ECT_BoxerContract};

TArray<EveryPurchase::FPurchase> EveryPurchase::GetPurchases()
{
	APG2HUD& HUD = *Game.GetHUD();
	const auto OpenShop = [&HUD](int32 Section)
	{ return [&HUD, Section] { UPG2PanelShopAndInventory::Open(HUD, Section); }; };
	const auto OpenPanel = [this](const TCHAR* Menu)
	{ return [this, Menu] { Game.GetNavigation()->OpenPanel(Menu); }; };
	return {
		{TEXT("clothes"), OpenShop(ESIS_SHOP_EQUIPMENT), {TEXT("PG2ShopItemWidget"), TEXT("BuyButtonRef")}, true},
		{TEXT("other clothes to choose from"), OpenShop(ESIS_SHOP_EQUIPMENT), {TEXT("RefreshButtonRef")}},
		{TEXT("hair"), OpenShop(ESIS_SHOP_APPEARANCE), {TEXT("PG2ShopItemWidget"), TEXT("BuyButtonRef")}, true},
		{TEXT("a boxer"), OpenShop(ESIS_SHOP_BOXERS), {TEXT("Caveman"), TEXT("BuyButtonRef")}},
		{TEXT("coins"), OpenShop(ESIS_SHOP_COINS), {TEXT("6,000"), TEXT("BuyButtonRef")}},
		{TEXT("better gloves"), OpenShop(ESIS_INVENTORY_GEAR),
			{TEXT("Dockyard Bruiser Gloves"), TEXT("UpgradeButtonRef")}},
		{TEXT("a premium stage"),
			[this, &HUD]
			{
				UPG2CareerPremiumStagePopupWidget::Open(HUD, 0,
					Game.Career->GetNewCareerManager()->GetFirstSideEventIndex(0),
					ECareerPremiumStagePopupMode::ECPSPM_BUY_ACCESS);
			},
			{TEXT("AccessButtonRef")}},
		{TEXT("a picture"), [&HUD] { UPG2NewProfileAvatarChangePopupWidget::Open(HUD); },
			{TEXT("750"), TEXT("BuyButtonRef")}},
		{TEXT("another country"),
			[this, &HUD]
			{
				// The last flag is taken, and stands beside this one.
				GetProfile().GetCurrentFighter()->SetNationality(TEXT("CN"));
				UPG2NewProfileFlagNameChangePopupWidget::Open(HUD);
			},
			{TEXT("FlagButtonRef"), TEXT("OKButtonRef")}},
		{TEXT("rest"),
			[this]
			{
				GetProfile().RefillCondition(-2);
				GetProfile().SetServerValue(EPlayerStep::FirstRefill, 1);
				Game.GetNavigation()->OpenEnergyRefill();
			},
			{TEXT("SingleRefillButton")}},
		{TEXT("lottery cards"), OpenPanel(TEXT("lottery")), {TEXT("buy_silver_card")}},
		{TEXT("a pack of cards"),
			[this, &HUD]
			{
				HUD.GetPopupController()->ShowPopup(
					UPG2PopupRandomPack::Create(HUD.GetPopupController(), RandomPacks::GetPacks(Instance)[0]));
			},
			{TEXT("tile_btn_thanks")}},
		{TEXT("the special offer"), OpenPanel(TEXT("specialOffer")), {TEXT("img_btn_special_offer_price")}},
		{TEXT("another pair of boxers"), [this] { UPG2PopupDoubleOffer::OpenPopup(Instance, TEXT("Test")); },
			{TEXT("btn_double_offer_reroll")}},
		{TEXT("rounds with the heavy bag"),
			[this]
			{
				GetProfile().GetCurrentFighter()->SetTrainingSlots(EFighterStat::EFS_Strength, 0);
				Game.GetNavigation()->OpenPanel(TEXT("gym"));
			},
			{TEXT("GYM"), TEXT("BtnRefillHeavyBag")}},
		{TEXT("something on sale"), OpenPanel(TEXT("customization")), {TEXT("area_tile_2"), TEXT("BUY")}, true},
		{TEXT("gloves in the wardrobe"), OpenPanel(TEXT("customization")),
			{TEXT("area_tile_2"), TEXT("GLOVES"), TEXT("TAP TO CONTINUE"), TEXT("BUY")}, true},
		{TEXT("a special move"), OpenPanel(TEXT("gym")), {TEXT("SPECIAL MOVES"), TEXT("BtnTrain_SpecialMove_01")}},
	};
}

void EveryPurchase::Tap(const FVector2D& Place) const
{
	GEngine->GameViewport->InputTouch(0, ETouchType::Began, Place);
	Game.Frame();
	GEngine->GameViewport->InputTouch(0, ETouchType::Ended, Place);
	Game.Frame();
}

TOptional<FVector2D> EveryPurchase::GoTo(const FPurchase& Purchase) const
{
	TOptional<FVector2D> Place;
	Purchase.Open();
	for (const TCHAR* Name : Purchase.Taps)
	{
		if (Place)
			Tap(*Place);
		Wait(1.0f);
		const TOptional<FNamedThing> Thing = FScreenNames::Find(Name);
		if (!Thing)
			return {};
		Place = Thing->GetCentre();
	}
	return Place;
}

void EveryPurchase::Leave() const
{
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
	Wait(1.0f);
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	Wait(0.5f);
}

TArray<int32> EveryPurchase::GetMoney() const
{
	TArray<int32> Amounts;
	for (const ECurrencyType Type : Money)
		Amounts.Add(GetPurse().GetCurrencyAmount(Type));
	return Amounts;
}

FString EveryPurchase::GetThings() const
{
	const FFighterInventory& Inventory = GetProfile().GetCurrentFighter()->Inventory;
	FString Things;
	for (int32 Category = 0; Category < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Category)
	{
		for (const FFighterInventoryItem& Item :
			*Inventory.GetItems(static_cast<ECustomizableAppearanceType>(Category)))
		{
			if (Item.IsOwned())
				Things += FString::Printf(TEXT("%s %d, "), *Item.ItemUID, Item.Level);
		}
	}
	for (const FFighterSpecialMove& Move : Inventory.SpecialMoves)
		Things += FString::Printf(TEXT("%s %d, "), *Move.UID, Move.Level);
	return Things;
}

void EveryPurchase::SetMoney(int32 Amount) const
{
	for (const ECurrencyType Type : Money)
	{
		GetPurse().SpendCurrency(GetPurse().GetCurrencyAmount(Type), Type);
		GetPurse().AddCurrency(Amount, Type, false, FString());
	}
	GetProfile().Save();
}

void ReadObject(const UTWHUDObject& Object, TArray<FString>& Texts)
{
	if (!Object.bVisible)
		return;
	if (const UTWHUDTextBox* Text = Cast<UTWHUDTextBox>(&Object))
		Texts.Add(Text->GetText());
	for (const UTWHUDObject* Child : Object.Children)
		ReadObject(*Child, Texts);
}

TArray<FString> EveryPurchase::ReadScreen() const
{
	TArray<FString> Texts;
	ReadObject(*Game.GetHUD()->RootObject, Texts);
	FWidgetScreen::Get().FindShown(
		[&Texts](const UWidget& Widget)
		{
			if (const UTextBlock* Text = Cast<UTextBlock>(&Widget))
				Texts.Add(Text->GetText().ToString());
			return false;
		});
	return Texts;
}

bool EveryPurchase::IsWritten(const TArray<FString>& Texts, int32 Number)
{
	return Texts.ContainsByPredicate(
		[Number](const FString& Text)
		{
			FString Digits;
			for (const TCHAR Char : Text.Replace(TEXT(","), TEXT("")) + TEXT(" "))
			{
				if (FChar::IsDigit(Char))
					Digits += Char;
				else if (std::exchange(Digits, FString()) == FString::FromInt(Number))
					return true;
			}
			return false;
		});
}
}

TEST_F(EveryPurchase, CostsOnceWhatTheScreenSaysAndIsKept)
{
	constexpr int32 Plenty = 765432;
	for (const FPurchase& Purchase : GetPurchases())
	{
		SCOPED_TRACE(FString(Purchase.What).ToUtf8());
		// Who has nothing gets nothing.
		SetMoney(0);
		const TOptional<FVector2D> Button = GoTo(Purchase);
		if (!Button)
		{
			ADD_FAILURE() << "isn't sold: " << FString::Join(ReadScreen(), TEXT(", ")).ToUtf8();
			Leave();
			continue;
		}
		Tap(*Button);
		Wait(0.5f);
		EXPECT_EQ(GetMoney(), TArray<int32>({0, 0, 0}));
		Leave();

		SetMoney(Plenty);
		const int32 Tokens = GetProfile().GetDiscountTokens();
		const TOptional<FVector2D> Again = GoTo(Purchase);
		ASSERT_TRUE(Again) << "It was given for nothing.";
		const TArray<FString> Texts = ReadScreen();
		Tap(*Again);
		const TArray<int32> After = GetMoney();
		const int32 Paid = Plenty - FMath::Min(After[0], FMath::Min(After[1], After[2]));
		EXPECT_GT(Paid, 0);
		// A sale may take off more.
		EXPECT_LE(Tokens - GetProfile().GetDiscountTokens(), Purchase.bToken);
		EXPECT_TRUE(IsWritten(Texts, Paid)) << Paid << " were paid";
		Tap(*Again);
		EXPECT_EQ(GetMoney(), After) << "The second tap pays again.";

		// The program ends at once, and nothing is lost.
		const FString Things = GetThings();
		Instance.GetProfilesManager()->ReloadProfile();
		EXPECT_EQ(GetMoney(), After);
		EXPECT_TEXT(GetThings(), *Things);
		Leave();
	}
}

TEST_F(EveryPurchase, WhatIsntShownCostsNothing)
{
	SetMoney(1000);
	UPG2PopupDoubleOffer::OpenPopup(Instance, TEXT("Test"));
	Wait(1.0f);
	const TOptional<FNamedThing> Reroll = FScreenNames::Find(TEXT("btn_double_offer_reroll"));
	ASSERT_TRUE(Reroll);
	// The store has no boxers any more, and what the player wanted to buy failed.
	FScriptedStore::Get().Products = {{TEXT("com.tessaryworks.pugnar2.diamonds_1"), 0.99f, TEXT("USD")}};
	FScriptedStore::Get().Answer = EStoreResult::Failed;
	Instance.GetControllerStore()->TriggerQuery();
	Wait(0.5f);
	Instance.GetControllerStore()->Trigger(TEXT("diamonds_1"));
	Wait(0.5f);
	Game.GetHUD()->GetPopupController()->RequestCloseTopPopup();
	Wait(1.0f);
	ASSERT_FALSE(FScreenNames::Find(TEXT("btn_double_offer_reroll")));
	Tap(Reroll->GetCentre());
	EXPECT_EQ(GetMoney(), TArray<int32>({1000, 1000, 1000}));
}
