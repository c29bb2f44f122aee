#include "Store/RandomPacks.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Lottery/PG2PanelPacksLottery.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerStore.h"

TArray<FStoreItemData> RandomPacks::GetPacks(const UPG2GameInstance& Game)
{
	TArray<TSharedPtr<FJsonObject>> Objects;
	Game.GetControllerOnlineSettings()->CollectSectionItems(TEXT("StorePacks"), Objects);
	TArray<FStoreItemData> Packs;
	for (const TSharedPtr<FJsonObject>& Object : Objects)
	{
		FPG2ConfigRow Row;
		Row.AddFields(*Object);
		// What is in it is known too late for anybody who sells for real money.
		if (const FStoreItemData Pack(Row); Pack.IsSoldForGameMoney() && Pack.ItemsNumber > 0)
			Packs.Add(Pack);
	}
	return FStoreItemData::Arrange(Packs, Game.GetControllerStore()->GetSettings().PacksDisplayOrder);
}

FString RandomPacks::GetName(const FStoreItemData& Pack)
{
	return GetText(TEXT("STORE"), *Pack.StoreItemId.ToUpper());
}

FString RandomPacks::Describe(const FStoreItemData& Pack)
{
	return GetText(TEXT("STORE"), TEXT("PICK_X_CARDS")).Replace(TEXT("<X>"), *FString::FromInt(Pack.ItemsNumber));
}

bool RandomPacks::Buy(APG2HUD& HUD, const FStoreItemData& Pack)
{
	const UPG2GameInstance* Game = HUD.GetGameInstance<UPG2GameInstance>();
	UPG2PanelPacksLottery* Table = HUD.GetNavigation()->FindPanel<UPG2PanelPacksLottery>();
	if (!Table
		|| !HUD.GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Pack.GetGamePrice(), Pack.GetGameCurrency(), Pack.StoreItemId))
		return false;
	// The new pack takes the place of one that he left for another screen.
	Table->GiveUnclaimedPrizes();
	Table->PackTitle = GetName(Pack);
	Table->SetPickCount(Pack.ItemsNumber);
	// From here on the cards are his, whatever happens.
	Table->StartPick();
	HUD.GetNavigation()->ShowPanel(Table);
	if (UPG2ControllerAnalyticsHelper* Helper = Game->GetControllerAnalyticsHelper())
		Helper->AddRandomPackBought();
	Game->GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::CardPackBought,
		{{.Name = TEXT("ScreenName"), .StringValue = TEXT("Random Packs")},
			{.Name = TEXT("PackId"), .StringValue = Pack.StoreItemId},
			{.Name = TEXT("Price"), .StringValue = FString::FromInt(Pack.GetGamePrice())}});
	Game->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::CardPackKind, {{.Name = TEXT("Type"), .StringValue = Pack.StoreItemId}});
	return true;
}
