#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "Host/Play/ScreenNames.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2StoreUtils.h"

TEST(OpenScreens, ShowAtOnceWhatThePlayerGets)
{
	FClock::Stop(FDateTime(2026, 12, 31, 12));
	const FCareerMapFixture Game;
	const auto OpenShop = [&](int32 Section)
	{ return [&Game, Section] { UPG2PanelShopAndInventory::Open(*Game.GetHUD(), Section); }; };
	const struct
	{
		TFunction<void()> Open;
		const TCHAR* Reward;
		/** It comes with the reward, or goes. */
		const TCHAR* Sign;
		bool bComes = true;
	} Cases[] = {
		{[&] { Game.GetNavigation()->OpenPanel(TEXT("newProfile")); }, TEXT("Item body_8"), TEXT("NextBoxerButtonRef")},
		{[&] { Game.GetNavigation()->OpenPanel(TEXT("mainHub")); }, TEXT("BronzeTicket 1"),
			TEXT("icon_notification_lottery")},
		{[&]
			{
				Game.GetNavigation()->OpenPanel(TEXT("gym"));
				Game.GetNavigation()->FindPanel<UPG2PanelTrainingMain>()->OpenSpecialMovesTab();
			},
			TEXT("SpecialMove SpecialMove_02"), TEXT("BtnTrain_SpecialMove_02")},
		{OpenShop(ESIS_INVENTORY_BOXERS), TEXT("Item body_3"), TEXT("Veteran")},
		{OpenShop(ESIS_SHOP_BOXERS), TEXT("Item body_4"), TEXT("Caveman"), false},
		{[&] { Game.GameInstance->GetControllerBoxingPassWidgets()->ShowMainWidget(); }, TEXT("PremiumPass"),
			TEXT("UNLOCK"), false},
	};
	for (const auto& [Open, Reward, Sign, bComes] : Cases)
	{
		SCOPED_TRACE(FString(Reward).ToUtf8());
		Open();
		Game.Run(1.0f);
		EXPECT_EQ(FScreenNames::Find(Sign).IsSet(), !bComes);
		PG2StoreUtils::GrantReward(*Game.GameInstance->GetPlayerProfileManager(), Reward, TEXT("Test"));
		Game.Run(0.2f);
		EXPECT_EQ(FScreenNames::Find(Sign).IsSet(), bComes);
	}
	FClock::Restart();
}
