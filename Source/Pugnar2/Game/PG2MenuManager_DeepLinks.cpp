#include "Game/PG2MenuManager.h"

#include "Core/Log.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Customization/PG2PanelCustomization.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupMonetizationResult.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsInviteWidget.h"
#include "Social/PG2PanelFriends.h"
#include "Social/PG2PanelMenuFriendsMain.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2PanelSpecialOffer.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2StoreUtils.h"

DEFINE_LOG_CATEGORY_STATIC(LogLinkedPurchases, Log, All);

namespace
{
const FString DeepLinkSource = TEXT("Deeplink");

/** Not in the ring or in the gym, which no link leads out of. */
bool IsInMenus(const UPG2GameInstance& Game)
{
	const APG2HUD* HUD = Game.GetMenuHUD();
	return HUD && HUD->GetMenuInitializeFlag() == EInitializeHUD::LoadingMainMenu;
}

UPG2HUDNavigation* FindMenus(const UPG2GameInstance& Game)
{
	return IsInMenus(Game) ? Game.GetMenuHUD()->GetNavigation() : nullptr;
}

void ShowMenu(UPG2HUDNavigation& Navigation, const TCHAR* MenuName)
{
	Navigation.Uncover(Navigation.FindPanelByMenuName(MenuName));
	Navigation.OpenPanel(MenuName);
}

/** The part of a screen that a link means. The texts are the link's parts, with the word. */
using FChoosePage = void (*)(const UPG2GameInstance& Game, const TArray<FString>& Parts);

template <typename PanelType>
PanelType* FindPanel(const UPG2GameInstance& Game)
{
	return Game.GetMenuHUD()->GetNavigation()->FindPanel<PanelType>();
}

template <void (UPG2PanelTrainingMain::*Tab)()>
void ChooseTab(const UPG2GameInstance& Game, const TArray<FString>&)
{
	if (UPG2PanelTrainingMain* Training = FindPanel<UPG2PanelTrainingMain>(Game))
		(Training->*Tab)();
}

template <UPG2PanelCustomization::EGroup Group>
void ChooseGroup(const UPG2GameInstance& Game, const TArray<FString>&)
{
	if (UPG2PanelCustomization* Customization = FindPanel<UPG2PanelCustomization>(Game))
		Customization->SetGroup(Group);
}

void ChooseItem(const UPG2GameInstance& Game, const TArray<FString>& Parts)
{
	if (UPG2PanelCustomization* Customization = FindPanel<UPG2PanelCustomization>(Game))
		Customization->ShowItemCategory(Parts[1]);
}

void ChooseInvitations(const UPG2GameInstance& Game, const TArray<FString>&)
{
	if (UPG2PanelMenuFriendsMain* OlderScreen = FindPanel<UPG2PanelMenuFriendsMain>(Game))
		OlderScreen->ShowInviteTab();
	else if (UPG2FriendsInviteWidget::IsPossible(Game))
		Game.GetControllerFriendsWidgets()->OpenInviteFriendsPopup();
}

void ChooseFriendsList(const UPG2GameInstance& Game, const TArray<FString>&)
{
	if (UPG2PanelMenuFriendsMain* OlderScreen = FindPanel<UPG2PanelMenuFriendsMain>(Game))
		OlderScreen->ShowFriendsTab();
}

void ChooseHistory(const UPG2GameInstance& Game, const TArray<FString>&)
{
	if (FindPanel<UPG2PanelFriends>(Game))
		Game.GetControllerFriendsWidgets()->OpenMoreInfoPopup();
}

void OpenShop(const UPG2GameInstance& Game, const TArray<FString>& Parts)
{
	UPG2HUDNavigation& Navigation = *Game.GetMenuHUD()->GetNavigation();
	const FString Wanted = FString::Join(Parts, TEXT(" "));
	if (UPG2PanelSpecialOffer* Packs = FindPanel<UPG2PanelSpecialOffer>(Game); Packs && Wanted.Contains(TEXT("packs")))
	{
		Navigation.Uncover(Packs);
		Navigation.ShowPanel(Packs);
		return Packs->ShowRandomPacks();
	}
	const int32 Section = Wanted.Contains(TEXT("softcurrency")) ? ESIS_SHOP_COINS
		: Wanted.Contains(TEXT("hardcurrency"))					? ESIS_SHOP_DIAMONDS
																: ESIS_SHOP_EQUIPMENT;
	Navigation.Uncover(FindPanel<UPG2PanelShopAndInventory>(Game));
	UPG2PanelShopAndInventory::Open(*Game.GetMenuHUD(), Section, FString());
}

/** Words with neither a menu nor a page lead nowhere. */
struct FScreenWord
{
	const TCHAR* Word;
	const TCHAR* MenuName = nullptr;
	FChoosePage ChoosePage = nullptr;
};

// The first word found decides.
constexpr FScreenWord ScreenWords[] = {
	{TEXT("store"), nullptr, OpenShop},
	{TEXT("stage")},
	{TEXT("chapter")},
	{TEXT("event")},
	// Who can follow a link has a boxer already, and may change him.
	{TEXT("fightercreator"), TEXT("surgeon")},
	{TEXT("itemid"), TEXT("customization"), ChooseItem},
	{TEXT("boxerspresentation")},
	{TEXT("friendsnews"), TEXT("friends"), ChooseHistory},
	{TEXT("friendsinvite"), TEXT("friends"), ChooseInvitations},
	{TEXT("friendslist"), TEXT("friends"), ChooseFriendsList},
	{TEXT("friendslastplayed"), TEXT("friends"), ChooseHistory},
	{TEXT("mainhub"), TEXT("mainHub")},
	{TEXT("traininggym"), TEXT("gym"), ChooseTab<&UPG2PanelTrainingMain::OpenGymTab>},
	{TEXT("trainingstats"), TEXT("gym"), ChooseTab<&UPG2PanelTrainingMain::OpenStatsTab>},
	{TEXT("trainingspecialmoves"), TEXT("gym"), ChooseTab<&UPG2PanelTrainingMain::OpenSpecialMovesTab>},
	{TEXT("trainingperks"), TEXT("gym")},
	{TEXT("lotterymain"), TEXT("lottery")},
	{TEXT("lotterybuymorecards"), TEXT("lottery")},
	{TEXT("optionsmain"), TEXT("options")},
	{TEXT("customizationitems"), TEXT("customization"), ChooseGroup<UPG2PanelCustomization::Clothes>},
	{TEXT("customizationskins"), TEXT("customization"), ChooseGroup<UPG2PanelCustomization::Skins>},
	{TEXT("customizationtattoos"), TEXT("customization"), ChooseGroup<UPG2PanelCustomization::Tattoos>},
	{TEXT("customizationhairiness"), TEXT("customization"), ChooseGroup<UPG2PanelCustomization::Hair>},
	{TEXT("specialofferdetails"), TEXT("specialOffer")},
};

struct FMinigameWord
{
	const TCHAR* Word;
	EMinigameType Type;
};

constexpr FMinigameWord MinigameWords[] = {
	{TEXT("jumpingropeminigame"), EMinigameType::MT_JumpingRope},
	{TEXT("heavybagminigame"), EMinigameType::MT_HeavyBag},
	{TEXT("doubleendbagminigame"), EMinigameType::MT_SpeedBag},
};

struct FRewardWord
{
	const TCHAR* Word;
	/** What it is called elsewhere; nothing where the link says that itself. */
	const TCHAR* Reward = TEXT("");
};

constexpr FRewardWord RewardWords[] = {
	{TEXT("coins"), TEXT("Coins ")},
	{TEXT("diamonds"), TEXT("Diamonds ")},
	{TEXT("lotteryprize")},
	{TEXT("iset"), TEXT("Set ")},
	{TEXT("sdeck"), TEXT("SilverTicket ")},
	{TEXT("gdeck"), TEXT("GoldTicket ")},
	{TEXT("bdeck"), TEXT("BronzeTicket ")},
	{TEXT("xp"), TEXT("XP ")},
};

template <typename Row, size_t Count>
const Row* FindWord(const Row (&Rows)[Count], const FString& Part)
{
	const Row* Found =
		std::find_if(std::begin(Rows), std::end(Rows), [&Part](const Row& Each) { return Part.Contains(Each.Word); });
	return Found != std::end(Rows) ? Found : nullptr;
}

/** "Item;boots_3" holds "boots_3". */
FString GetValue(const FString& Part)
{
	FString Value;
	Part.Split(TEXT(";"), nullptr, &Value);
	FString(Value).Split(TEXT(";"), &Value, nullptr);
	return Value;
}
}

void UPG2MenuManager::HandleScreenDeepLink(const TArray<FString>& Parts)
{
	UPG2HUDNavigation* Navigation = FindMenus(*GameInstance);
	const FScreenWord* Screen = Navigation && !Parts.IsEmpty() ? FindWord(ScreenWords, Parts[0]) : nullptr;
	if (!Screen || (Screen->ChoosePage == ChooseItem && Parts.Num() < 2))
		return;
	if (Screen->MenuName)
		ShowMenu(*Navigation, Screen->MenuName);
	if (Screen->ChoosePage)
		Screen->ChoosePage(*GameInstance, Parts);
}

void UPG2MenuManager::HandleMinigameDeepLink(const TArray<FString>& Parts)
{
	const FMinigameWord* Minigame = Parts.IsEmpty() ? nullptr : FindWord(MinigameWords, Parts[0]);
	if (Minigame && FindMenus(*GameInstance))
		OpenMinigame(Minigame->Type, false);
}

void UPG2MenuManager::HandleGetDeepLink(const TArray<FString>& Parts)
{
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	for (int32 Index = 0; Index + 1 < Parts.Num(); Index += 2)
	{
		const FRewardWord* Reward = FindWord(RewardWords, Parts[Index]);
		if (Reward)
			PG2StoreUtils::GrantReward(Purse, Reward->Reward + Parts[Index + 1], DeepLinkSource, {.bWear = true});
		else if (Parts[Index].Contains(TEXT("deck")) && Index + 2 < Parts.Num())
		{
			UPG2DailyLotteryManager::GiveCards(*GameInstance->GetPlayerProfile(), Parts[Index + 1].ToUpper(),
				FMath::Max(FCString::Atoi(*Parts[Index + 2]), 0), DeepLinkSource);
			++Index;
		}
	}
	GameInstance->GetPlayerProfile()->Save();
}

void UPG2MenuManager::HandleBuyDeepLink(const TArray<FString>& Parts)
{
	if (!IsInMenus(*GameInstance) || Parts.Num() < 2)
		return;
	if (Parts[0].Contains(TEXT("pack")))
		return BuyLinkedPack(FCString::Atoi(*Parts[0].Right(1)), Parts[1]);
	const bool bItem = Parts[0].Contains(TEXT("item")) && Parts.Num() >= 4;
	if (Parts[0].Contains(TEXT("bundle"))
			? BuyLinkedBundle(Parts[1])
			: bItem && BuyForLink(GetValue(Parts[1]), Parts[2], FCString::Atoi(*GetValue(Parts[3])), FString()))
		ShowBought();
}

void UPG2MenuManager::ShowBought() const
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD || !HUD->GetNavigation())
		return;
	// The boxer there wears it already.
	if (HUD->GetNavigation()->GetCurrentMenuName() == TEXT("mainHub"))
		HUD->GetNavigation()->GetCurrentPanel()->OnShow();
	UPG2PopupMonetizationResult::Open(*HUD);
}

void UPG2MenuManager::BuyLinkedPack(int32 Number, const FString& Currency)
{
	UPG2ControllerShopMicropayments* Shop = GameInstance->GetControllerShopMicropayments();
	const bool bDiamonds = Currency.Contains(TEXT("diamonds"));
	if (!Shop || (!bDiamonds && !Currency.Contains(TEXT("coins"))))
		return;
	const TArray<FStoreItemData> Packs = Shop->GetPacks(bDiamonds ? SMBT_Diamonds : SMBT_Coins);
	if (!Packs.IsValidIndex(Number - 1))
		return;
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogDesignEvent(TEXT("[Deeplink] IAP"));
	Shop->BuyOnceKnown(Packs[Number - 1]);
}

bool UPG2MenuManager::BuyMissingDiamonds(int32 Missing) const
{
	UPG2ControllerShopMicropayments* Shop = GameInstance->GetControllerShopMicropayments();
	const TOptional<FStoreItemData> Pack =
		Shop ? Shop->FindSmallestPack(SMBT_Diamonds, Missing) : TOptional<FStoreItemData>();
	if (!Pack)
		return false;
	PG_LOG(LogLinkedPurchases, Log, TEXT("Buy Pack"));
	PG_LOG(LogLinkedPurchases, Log, TEXT("Current Gems = %d"), GameInstance->GetPlayerProfile()->GetGems());
	PG_LOG(LogLinkedPurchases, Log, TEXT("Pack Gems    = %d"), Pack->Amount);
	PG_LOG(LogLinkedPurchases, Log, TEXT("Needed Gems  = %d"), Missing);
	PG_LOG(LogLinkedPurchases, Log, TEXT("Pack ID      = %s"), *Pack->StoreItemId);
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogDesignEvent(TEXT("[Deeplink] IAP"));
	Shop->BuyOnceKnown(*Pack);
	return true;
}

bool UPG2MenuManager::BuyForLink(const FString& ItemUID, const FString& Currency, int32 Price, const FString& Name)
{
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Item = Items ? Items->FindItem(ItemUID) : nullptr;
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	const bool bDiamonds = Currency.Contains(TEXT("diamonds"));
	if (!Item || !Fighter || Fighter->HasItem(Item->Category, ItemUID) || Price < 1
		|| (!bDiamonds && !Currency.Contains(TEXT("coins"))))
		return false;
	const ECurrencyType Money = bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
	if (!ItemTrade::BuyFor(
			{Price, Money}, *GameInstance->GetPlayerProfileManager(), {Item}, {.Name = Name, .bWear = true}))
	{
		if (!Name.IsEmpty())
			PG_LOG(LogLinkedPurchases, Log, TEXT("--BUY PACK FOR BUNDLE "));
		if (!bDiamonds || !BuyMissingDiamonds(Price - GameInstance->GetPlayerProfile()->GetGems()))
			GameInstance->GetMenuHUD()->ShowPopupNotEnough(
				bDiamonds ? ENotEnoughPopups::PopType_Diamonds : ENotEnoughPopups::PopType_Coins);
		return false;
	}
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogDesignEvent(TEXT("[Deeplink] Purchase occurred"));
	return true;
}

bool UPG2MenuManager::BuyLinkedBundle(const FString& Contents)
{
	TArray<FString> Pieces;
	Contents.ParseIntoArray(Pieces, TEXT(";"));
	TMap<FString, FString> Values;
	for (int32 Index = 0; Index + 1 < Pieces.Num(); Index += 2)
		Values.Add(Pieces[Index], Pieces[Index + 1]);
	if (!BuyForLink(Values.FindRef(TEXT("Item")), Values.FindRef(TEXT("Currency")),
			FCString::Atoi(*Values.FindRef(TEXT("Price"))), TEXT("Bundle")))
		return false;
	UPG2PlayerProfileManager& Purse = *GameInstance->GetPlayerProfileManager();
	if (const FString* Experience = Values.Find(TEXT("XP")))
		PG2StoreUtils::GrantReward(Purse, TEXT("XP ") + *Experience, DeepLinkSource);
	PG_LOG(LogLinkedPurchases, Log, TEXT("Give Cards"));
	if (const FString* Deck = Values.Find(TEXT("Card")))
		UPG2DailyLotteryManager::GiveCards(*GameInstance->GetPlayerProfile(), Deck->ToUpper(), 1, DeepLinkSource);
	GameInstance->GetPlayerProfile()->Save();
	return true;
}

void UPG2MenuManager::HandleFriendsDeepLink(const TArray<FString>& Parts)
{
	UPG2HUDNavigation* Navigation = FindMenus(*GameInstance);
	if (!Navigation || !GameInstance->GetPlayerProfileManager())
		return;
	ShowMenu(*Navigation, TEXT("friends"));

	const FString Reward = FString::Join(Parts, TEXT(" "));
	UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	if (!Fighter || Reward.IsEmpty() || Fighter->Career.UsedDeepLink == Reward)
		return;
	Fighter->Career.UsedDeepLink = Reward;
	PG2StoreUtils::GrantReward(*GameInstance->GetPlayerProfileManager(), Reward, DeepLinkSource);
	GameInstance->GetPlayerProfile()->Save();
}
