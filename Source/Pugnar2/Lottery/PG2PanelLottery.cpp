#include "Lottery/PG2PanelLottery.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PanelLotteryBuy.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"

void UPG2PanelLottery::Build()
{
	GetAssets()->AppendLayoutPanelLottery(LayoutsArray);
	LotteryTable::Make(this);
	BuyPanel = UPG2PanelLotteryBuy::Create(this);
	BackButton = Cast<UPG2ControlButtonRhomboid>(MakeBackButton(TEXT("area_btn_back")));
	if (UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager())
		Lottery->OnCardsChanged.AddUObject(this, &UPG2PanelLottery::NameWayBack);
}

void UPG2PanelLottery::OnShow()
{
	// Its prices stand where the hub has its tiles.
	FPayingTap::Note();
	GetHUD()->ChangeTopBarState(true);
	BuyPanel->OnShow();
	NameWayBack();
}

bool UPG2PanelLottery::HasCards() const
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	return Lottery && !Lottery->GetBestHeldCard().IsEmpty();
}

void UPG2PanelLottery::NameWayBack()
{
	BackButton->SetCaption(
		HasCards() ? GetText(TEXT("LOTTERY"), TEXT("PLAY")) : GetText(TEXT("OPTIONS"), TEXT("BACK")));
	BackButton->SetColor(HasCards() ? PaletteRed : PaletteSlate);
}

void UPG2PanelLottery::ScrollToDeck(const FString& DeckName)
{
	BuyPanel->ScrollToDeck(DeckName);
}

void UPG2PanelLottery::HandleBack()
{
	GetNavigation()->OpenPanel(HasCards() ? TEXT("lotteryDeck") : TEXT("careerMap"));
}
