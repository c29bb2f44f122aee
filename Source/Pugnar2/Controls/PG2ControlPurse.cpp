#include "Controls/PG2ControlPurse.h"

#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Palette.h"

namespace
{
struct FCoin
{
	const TCHAR* Area;
	const TCHAR* Icon;
	ECurrencyType Currency;
};
constexpr FCoin Coins[] = {
	{TEXT("area_text_coins"), TEXT("IT_soft_currency"), ECurrencyType::ECT_Coins},
	{TEXT("area_text_diamonds"), TEXT("IT_hard_currency"), ECurrencyType::ECT_Gems},
	{TEXT("area_text_tickets"), TEXT("IT_instantstandup_icon"), ECurrencyType::ECT_StandUpTicket},
};
}

UPG2ControlPurse* UPG2ControlPurse::Create(UTWHUDObject* Parent)
{
	UPG2ControlPurse* Purse = Make<UPG2ControlPurse>(Parent);
	const UPG2HUDAssets* Assets = Cast<UPG2HUDAssets>(Purse->Owner->Images);
	// White numbers are lost on a bright floor.
	UPG2ControlRectangle* Plate =
		UPG2ControlRectangle::Create(Purse, Coins[0].Area, PaletteBlack.CopyWithNewOpacity(0.65f));
	for (const FCoin& Coin : Coins)
		Purse->Counters.Add(UPG2ControlAnalogCounter::Create(
			Purse, Coin.Area, Assets->FontHandle72, 0, true, Assets->GetImageId(Coin.Icon)));
	const UTWHUDObject* Last = Purse->Counters.Last();
	const float Margin = 0.3f * Last->GetSize().Y;
	Plate->SetSize({Last->GetPosition().X + Last->GetSize().X + Margin - Plate->GetPosition().X, Last->GetSize().Y});
	return Purse;
}

void UPG2ControlPurse::Refresh(bool bInstant)
{
	const UPG2PlayerProfileManager* Profile = Cast<APG2HUD>(Owner)->GetPlayerProfileManager();
	for (int32 Index = 0; Index < Counters.Num(); ++Index)
		Counters[Index]->SetValue(Profile->GetCurrencyAmount(Coins[Index].Currency), bInstant);
}

void UPG2ControlPurse::Blink(ECurrencyType Currency)
{
	for (int32 Index = 0; Index < Counters.Num(); ++Index)
	{
		if (Coins[Index].Currency == Currency)
			Owner->TweenManager->AddOrReplaceTween(Counters[Index], TEXT("Blink"), &Counters[Index]->Alpha, 1.0f, 0.1f,
				{.Duration = 0.4f, .LoopMode = TweenLoopMode_BounceOnce});
	}
}
