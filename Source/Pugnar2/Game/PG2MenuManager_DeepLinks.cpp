#include "Game/PG2MenuManager.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

namespace
{
const FString DeepLinkSource = TEXT("Deeplink");

struct FScreenWord
{
	const TCHAR* Word;
	/** Null for words that lead nowhere. */
	const TCHAR* MenuName = nullptr;
};

// The first word found decides.
constexpr FScreenWord ScreenWords[] = {
	{TEXT("store"), TEXT("store")},
	{TEXT("stage")},
	{TEXT("chapter")},
	{TEXT("event")},
	{TEXT("fightercreator"), TEXT("fighterCreator")},
	{TEXT("itemid"), TEXT("customization")},
	{TEXT("boxerspresentation")},
	{TEXT("friendsnews"), TEXT("friends")},
	{TEXT("friendsinvite"), TEXT("friends")},
	{TEXT("friendslist"), TEXT("friends")},
	{TEXT("friendslastplayed"), TEXT("friends")},
	{TEXT("mainhub"), TEXT("mainHub")},
	{TEXT("traininggym"), TEXT("gym")},
	{TEXT("trainingstats"), TEXT("gym")},
	{TEXT("trainingspecialmoves"), TEXT("gym")},
	{TEXT("trainingperks"), TEXT("gym")},
	{TEXT("lotterymain"), TEXT("lottery")},
	{TEXT("lotterybuymorecards"), TEXT("lotteryPacks")},
	{TEXT("optionsmain"), TEXT("options")},
	{TEXT("customizationitems"), TEXT("customization")},
	{TEXT("customizationskins"), TEXT("customization")},
	{TEXT("customizationtattoos"), TEXT("customization")},
	{TEXT("customizationhairiness"), TEXT("customization")},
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

/** Links may not take anything away. */
int32 GetAmount(const FString& Text)
{
	return FMath::Max(FCString::Atoi(*Text), 0);
}

template <ECurrencyType Currency>
void GiveCurrency(UPG2GameInstance& Game, const FString& Amount)
{
	Game.GetPlayerProfileManager()->AddCurrency(GetAmount(Amount), Currency, true, DeepLinkSource);
}

void GiveExperience(UPG2GameInstance& Game, const FString& Amount)
{
	Game.GetPlayerProfileManager()->AddExperience(GetAmount(Amount));
}

void GiveItemSet(UPG2GameInstance& Game, const FString& SetUID)
{
	const UPG2ControllerItems* Items = Game.GetControllerItems();
	UPG2FighterProfile* Fighter = Game.GetPlayerProfile()->GetCurrentFighter();
	const FCustomizableSet* Set = Items
		? Items->ItemSets.FindByPredicate([&SetUID](const FCustomizableSet& Each) { return Each.ItemSetUID == SetUID; })
		: nullptr;
	if (!Set || !Fighter)
		return;
	for (const FCustomizable* Item : Set->Items)
	{
		if (Item)
			Fighter->EquipItem(Item->Category, Item->ItemUID);
	}
}

struct FRewardWord
{
	const TCHAR* Word;
	/** Null for what the game doesn't have yet. */
	void (*Give)(UPG2GameInstance& Game, const FString& Value) = nullptr;
	int32 ValueCount = 1;
};

constexpr FRewardWord RewardWords[] = {
	{TEXT("coins"), &GiveCurrency<ECurrencyType::ECT_Coins>},
	{TEXT("diamonds"), &GiveCurrency<ECurrencyType::ECT_Gems>},
	{TEXT("lotteryprize")},
	{TEXT("iset"), &GiveItemSet},
	{TEXT("sdeck")},
	{TEXT("gdeck")},
	{TEXT("bdeck")},
	{TEXT("deck"), nullptr, 2},
	{TEXT("xp"), &GiveExperience},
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
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	const FScreenWord* Screen = Navigation && !Parts.IsEmpty() ? FindWord(ScreenWords, Parts[0]) : nullptr;
	if (!Screen || !Screen->MenuName)
		return;
	const bool bLacksItem = FString(Screen->Word) == TEXT("itemid") && Parts.Num() < 2;
	if (!bLacksItem)
		Navigation->OpenPanel(Screen->MenuName);
}

void UPG2MenuManager::HandleMinigameDeepLink(const TArray<FString>& Parts)
{
	if (const FMinigameWord* Minigame = Parts.IsEmpty() ? nullptr : FindWord(MinigameWords, Parts[0]))
		OpenMinigame(Minigame->Type, false);
}

void UPG2MenuManager::HandleGetDeepLink(const TArray<FString>& Parts)
{
	if (!GameInstance->GetPlayerProfileManager())
		return;
	for (int32 Index = 0; Index + 1 < Parts.Num();)
	{
		const FRewardWord* Reward = FindWord(RewardWords, Parts[Index]);
		if (Reward && Reward->Give)
			Reward->Give(*GameInstance, Parts[Index + 1]);
		Index += 1 + (Reward ? Reward->ValueCount : 1);
	}
	GameInstance->GetPlayerProfile()->Save();
}

void UPG2MenuManager::HandleBuyDeepLink(const TArray<FString>& Parts)
{
	UPG2PlayerProfileManager* Purse = GameInstance->GetPlayerProfileManager();
	if (!Purse || Parts.Num() < 4 || !Parts[0].Contains(TEXT("item")) || Parts[0].Contains(TEXT("bundle")))
		return;

	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Item = Items ? Items->FindItem(GetValue(Parts[1])) : nullptr;
	UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	const int32 Price = FCString::Atoi(*GetValue(Parts[3]));
	const bool bDiamonds = Parts[2].Contains(TEXT("diamonds"));
	if (!Item || !Fighter || Price < 1 || (!bDiamonds && !Parts[2].Contains(TEXT("coins"))))
		return;

	const ECurrencyType Currency = bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
	if (!Purse->SpendCurrencyWithEvent(Price, Currency, Item->ItemUID))
	{
		GameInstance->GetMenuHUD()->ShowPopupNotEnough(
			bDiamonds ? ENotEnoughPopups::PopType_Diamonds : ENotEnoughPopups::PopType_Coins);
		return;
	}
	Fighter->EquipItem(Item->Category, Item->ItemUID);
	GameInstance->GetPlayerProfile()->Save();
}
