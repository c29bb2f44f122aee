#include "Customization/PG2PopupFighterCreatorReward.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"

static const TCHAR* const Table = TEXT("POPUPS");

void UPG2PopupFighterCreatorReward::Init(UTWHUDObject* NewParent)
{
	constexpr int32 HeaderType = 2;
	Super::Init(NewParent);
	const UPG2FighterCreatorStatsManager* Creator = GetGame().GetFighterCreatorStatsManager();
	const int32 Coins = Creator ? Creator->GetSettings().InitialCoins : 0;
	const int32 Gems = Creator ? Creator->GetSettings().InitialGems : 0;
	const bool bBoth = Coins > 0 && Gems > 0;
	if (bBoth)
		GetAssets().AppendLayoutPopupUpdateRewardBoxingNight(LayoutsArray);
	else
		GetAssets().AppendLayoutPopupFinishedFirstStageReward(LayoutsArray);

	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_bg"));
	UPG2ControlFrameHeader::Create(
		Frame, TEXT("area_header"), HeaderType, GetText(Table, TEXT("POP REWARD")), TEXT("area_text_header"));
	const FString CoinsText = FString::Printf(TEXT("%d <coins_store_large>"), Coins);
	const FString GemsText = FString::Printf(TEXT("%d <diamond_store_large>"), Gems);
	if (bBoth)
		ShowRewards(Frame, GemsText, CoinsText);
	else
		ShowReward(Frame, Coins > 0 ? CoinsText : GemsText);
	MakeText(Frame, bBoth ? TEXT("area_text_description_top") : TEXT("area_text_desc2"),
		GetText(Table, TEXT("YOUR FIGHTER IS READY")), GetAssets().FontHandle72);
	MakeText(Frame, bBoth ? TEXT("area_text_description_bottom") : TEXT("area_text_desc3"),
		GetText(Table, TEXT("CLAIM YOUR REWARD")), GetAssets().FontHandle52, PalettePaleGold);
	MakeButton(Frame, bBoth ? TEXT("area_btn_claim") : TEXT("area_btn_tutorial"), GetText(Table, TEXT("POP THANKS")),
		PaletteGreen, [this] { Close(); })
		->AlignToX(Frame, 0.5f, 0.5f);
}

void UPG2PopupFighterCreatorReward::ShowRewards(UTWHUDObject* Frame, const FString& Diamonds, const FString& Coins)
{
	for (const TCHAR* Glow : {TEXT("area_tournaments_gold_glow_1"), TEXT("area_tournaments_gold_glow_2")})
		TurnForever(*MakeImage(Frame, Glow, TEXT("IT_Tournaments_gold_glow")));
	for (int32 Leaves = 1; Leaves <= 4; ++Leaves)
		MakeImage(Frame, *FString::Printf(TEXT("icon_prize_leaves_gold_%d"), Leaves));
	MakeText(Frame, TEXT("area_reward_hc"), Diamonds, GetAssets().FontHandle72);
	MakeText(Frame, TEXT("area_reward_sc"), Coins, GetAssets().FontHandle72);
}

void UPG2PopupFighterCreatorReward::ShowReward(UTWHUDObject* Frame, const FString& Reward)
{
	TurnForever(*MakeImage(Frame, TEXT("area_gold_glow"), TEXT("IT_Tournaments_gold_glow")));
	for (const bool bRight : {false, true})
	{
		UTWHUDImage* Laurel = MakeImage(
			Frame, bRight ? TEXT("area_laur_icon1_r") : TEXT("area_laur_icon1_l"), TEXT("IT_icon_prize_leaves_gold"));
		Laurel->bFlipX = !bRight;
		Laurel->AlignToX(Frame, bRight ? 0.65f : 0.35f, 0.5f);
	}
	UTWHUDTextBox* Text = MakeText(Frame, TEXT("area_text_value_of_points"), Reward, GetAssets().FontHandle100);
	Text->SetSize(Text->GetSize() * FVector2D(1.5f, 1.0f));
	Text->AlignToX(Frame, 0.5f, 0.5f);
}

void UPG2PopupFighterCreatorReward::OnShow()
{
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
}

void UPG2PopupFighterCreatorReward::Close()
{
	const UPG2GameEventsList& Events =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetControllerGameEvents()->GetEventsList();
	Dismiss();
	OnThanks.ExecuteIfBound();
	Events.SendNamePopupEvent();
}
