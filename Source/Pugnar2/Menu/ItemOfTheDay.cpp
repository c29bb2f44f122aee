#include "Menu/ItemOfTheDay.h"

#include "Core/DateTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopBuyableItemBuyButtonWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/WidgetHelpers.h"

static FCustomizable::FPrice ReadPrice(const FString& Text)
{
	FCustomizable::FPrice Price;
	UPG2ControllerNewsBar::ParsePrice(Text, Price.Currency, Price.Amount);
	return Price;
}

FItemOfTheDay FItemOfTheDay::Read(const UPG2GameInstance& Game, const FString& Text)
{
	FItemOfTheDay Result;
	const TArray<FString> Parts = PG2Utils::SplitString(Text, TEXT(","), true, true);
	if (Parts.IsEmpty())
		return Result;
	const TArray<FString> Words = PG2Utils::SplitString(Parts[0], TEXT(" "), true, true);
	if (Words.Num() > 1 && Game.GetControllerItems())
		Result.Item = Game.GetControllerItems()->FindItem(Words[1]);
	if (Parts.Num() > 1)
		Result.Price = ReadPrice(Parts[1]);
	Result.FullPrice = Parts.Num() > 2 ? ReadPrice(Parts[2]) : Result.Price;
	return Result;
}

bool FItemOfTheDay::IsForSale(const UPG2GameInstance& Game) const
{
	return Item && !Game.GetPlayerProfile()->GetCurrentFighter()->HasItem(Item->Category, Item->ItemUID)
		&& Price.Amount >= 1 && FullPrice.Currency == Price.Currency && FullPrice.Amount >= Price.Amount;
}

void FItemOfTheDay::Show(
	const UPG2GameInstance& Game, UPG2ShopItemWidget& Card, UPG2ShopBuyableItemBuyButtonWidget& BuyButton) const
{
	Card.Setup(EShopItemMode::Reward, Game.GetControllerShopInventory()->GetItemShopInfo(Item->ItemUID));
	BuyButton.Initialize();
	BuyButton.SetPrice(Price.Currency, Price.Amount, FullPrice.Amount);
	WidgetHelpers::SetText(BuyButton.TextRef, GetText(TEXT("STORE"), TEXT("BUY")));
}

FString FItemOfTheDay::FindPopupContent(const UPG2GameInstance& Game)
{
	constexpr int32 MostGaps = 2;
	const TCHAR* const Section = TEXT("ItemPopup");
	const FConfigSection Settings(*Game.GetControllerOnlineSettings(), Section);
	const int64 Now = ServerTime::GetNow();
	const auto GetDay = [](int64 Time) { return FDateTime::FromUnixTimestamp(Time).GetDayOfYear(); };
	int32 Gaps = 0;
	for (int32 Number = 1; Now >= 0 && Gaps <= MostGaps; ++Number)
	{
		const FString Popup = TEXT("Popup") + FString::FromInt(Number);
		const TArray<FString> Date = Settings.GetStringArray(Popup + TEXT("Date"));
		if (Date.IsEmpty() && Number == 1)
			break;
		if (Date.IsEmpty())
			++Gaps;
		// The same offers come back each year.
		else if (GetDay(PG2Utils::ParseDateToUnixTime(Date[0])) == GetDay(Now))
			return Settings.GetString(Date.Num() > 1 ? Date[1] : Popup + TEXT("Content"));
	}
	return FString();
}
