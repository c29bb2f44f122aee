#include "Store/PG2FrameStoreSpecialOffer.h"

#include "Controls/KeepSlantsInside.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlTimer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Store/ItemTrade.h"
#include "Store/ItemTrial.h"

namespace
{
FCustomizable::FPrice GetPrice(const FSpecialOfferConfig& Offer)
{
	return Offer.PriceSoft > 0 ? FCustomizable::FPrice{Offer.PriceSoft, ECurrencyType::ECT_Coins}
							   : FCustomizable::FPrice{Offer.PriceHard, ECurrencyType::ECT_Gems};
}
}

void UPG2FrameStoreSpecialOffer::Init(UTWHUDObject* NewParent, const FSpecialOfferConfig& Offer)
{
	Super::Init(NewParent);
	Item = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerItems()->FindItem(Offer.ItemUID);
	TryOutNumber = Offer.TryOutNumber;
	UPG2MenuPanel::MakeWideFace(this, TEXT("area_tile_time_offer"));
	if (const int32 Background = UPG2HUDAssets::Get()->GetImageId(Offer.BackgroundAsset))
		UTWHUDImage::Create(this, TEXT("area_img_background"), Background);
	Write(TEXT("area_text_time_offer_header"), GetText(TEXT("MAIN_MENU"), TEXT("SPECIAL OFFER")),
		UPG2HUDAssets::Get()->FontHandle100, PaletteGold);
	ShowTime();
	ShowItem();
	MakeBuyButton(Offer);
	MakeTrialButton();
}

void UPG2FrameStoreSpecialOffer::Write(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
{
	UTWHUDTextBox::Create(this, Area, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
}

void UPG2FrameStoreSpecialOffer::ShowTime()
{
	const UPG2ControllerSpecialOffer* Offers = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerSpecialOffer();
	UPG2ControlTimer* Timer = UPG2ControlTimer::Create(this, TEXT("area_text_time_offer_time"), PaletteWhite, true,
		TBA_Centered, static_cast<float>(Offers->GetSecondsLeft()));
	Timer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { OnEnded.ExecuteIfBound(); });
}

void UPG2FrameStoreSpecialOffer::ShowItem()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const auto MakeText = [&](const TCHAR* Area, int32 Font, const FLinearColor& Color)
	{
		return UTWHUDTextBox::Create(
			this, Area, FString(), {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
	};
	UPG2ControlReward* Preview = UPG2ControlReward::Create(this, TEXT("area_item_preview"),
		MakeText(TEXT("area_text_time_offer_title"), Assets->FontHandle72, PaletteGold),
		MakeText(TEXT("area_text_time_offer_description"), Assets->FontHandle52, PaletteWhite));
	Preview->SetHighlighted(true);
	Preview->SetRewardFromCode(TEXT("Item ") + Item->ItemUID);
}

void UPG2FrameStoreSpecialOffer::MakeBuyButton(const FSpecialOfferConfig& Offer)
{
	const FCustomizable::FPrice Price = GetPrice(Offer);
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, TEXT("img_btn_special_offer_price"),
		FString::FormatAsNumber(Price.Amount) + TEXT(" ") + FCurrencyLook::Find(Price.Currency).SmallTag);
	Button->SetColor(PaletteRed);
	Button->OnReleased.AddWeakLambda(this, [this, Offer](UTWHUDButton*) { Buy(Offer); });
}

void UPG2FrameStoreSpecialOffer::MakeTrialButton()
{
	const UPG2FighterProfile& Fighter =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile()->GetCurrentFighter();
	if (TryOutNumber < 1 || !ItemTrial::CanStart(Fighter, *Item))
	{
		const int32 Left = ItemTrial::GetFightsLeft(Fighter, *Item);
		if (Left > 0)
			Write(TEXT("area_btn_read_more"), GetCountedText(TEXT("STORE"), TEXT("TRIAL_LEFT"), Left),
				UPG2HUDAssets::Get()->FontHandle40, PaletteWhite);
		return;
	}
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_read_more"), GetText(TEXT("STORE"), TEXT("TRY_IT")));
	KeepSlantsInside(Button);
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { StartTrial(); });
}

void UPG2FrameStoreSpecialOffer::Buy(const FSpecialOfferConfig& Offer)
{
	UPG2PlayerProfileManager& Purse = *CastChecked<APG2HUD>(Owner)->GetPlayerProfileManager();
	if (ItemTrade::BuyFor(GetPrice(Offer), Purse, {Item}, {.bWear = true}))
		OnEnded.ExecuteIfBound();
}

void UPG2FrameStoreSpecialOffer::StartTrial()
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	ItemTrial::Start(*Game->GetPlayerProfile()->GetCurrentFighter(), *Item, TryOutNumber);
	Game->GetPlayerProfile()->Save();
	Game->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::TrialStarted, {{.Name = TEXT("TrialType"), .StringValue = Item->ItemUID}});
	OnEnded.ExecuteIfBound();
}
