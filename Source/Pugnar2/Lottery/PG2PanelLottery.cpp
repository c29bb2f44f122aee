#include "Lottery/PG2PanelLottery.h"

#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PanelLotteryBuy.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/PayingTap.h"

void UPG2PanelLottery::Build()
{
	GetAssets()->AppendLayoutPanelLottery(LayoutsArray);
	LotteryTable::Make(this, 0.75f);
	BuyPanel = UPG2PanelLotteryBuy::Create(this);
	MakeBackButton(TEXT("area_btn_back"));
}

void UPG2PanelLottery::OnShow()
{
	// Its prices stand where the hub has its tiles.
	FPayingTap::Note();
	if (const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager())
		Lottery->ClearUnownedItemMarks(*GetPlayerProfile());
	GetHUD()->ChangeTopBarState(true);
	BuyPanel->OnShow();
}

void UPG2PanelLottery::ScrollToDeck(const FString& DeckName)
{
	BuyPanel->ScrollToDeck(DeckName);
}

void UPG2PanelLottery::HandleBack()
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	GetNavigation()->OpenPanel(
		Lottery && !Lottery->GetBestHeldCard().IsEmpty() ? TEXT("lotteryDeck") : TEXT("careerMap"));
}
