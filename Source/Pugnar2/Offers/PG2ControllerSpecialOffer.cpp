#include "Offers/PG2ControllerSpecialOffer.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerStore.h"

void UPG2ControllerSpecialOffer::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	Config = {};
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("SpecialOffersList")))
		Config = FSpecialOfferConfigList(Row);
	for (const FString& Id : Config.SpecialOffersList)
	{
		FSpecialOfferConfig Offer(Settings.GetRow(Id));
		Offer.StartTimestamp = UPG2ControllerStore::ParseDateToUnixTime(Offer.StartTime);
		Offer.EndTimestamp = UPG2ControllerStore::ParseDateToUnixTime(Offer.EndTime);
		if (Offer.StartTimestamp > 0 && Offer.EndTimestamp > 0)
			Config.Offers.Add(Offer);
	}
}

int64 UPG2ControllerSpecialOffer::GetNow() const
{
	int64 Now = 0;
	if (const UPG2ControllerStore* Store = GameInstance->GetControllerStore())
		Store->GetServerTime(Now);
	return Now;
}

int64 UPG2ControllerSpecialOffer::GetSecondsLeft() const
{
	const FSpecialOfferConfig* Offer = GetActiveOffer();
	return Offer ? Offer->EndTimestamp - GetNow() : 0;
}

const FSpecialOfferConfig* UPG2ControllerSpecialOffer::GetActiveOffer() const
{
	return Config.Offers.FindByPredicate([Now = GetNow()](const FSpecialOfferConfig& Offer)
		{ return Offer.StartTimestamp < Now && Now < Offer.EndTimestamp; });
}

bool UPG2ControllerSpecialOffer::HasActiveOffer() const
{
	const FSpecialOfferConfig* Offer = GetActiveOffer();
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Item = Offer && Items ? Items->FindItem(Offer->ItemUID) : nullptr;
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	return Item && (!Fighter || !Fighter->HasItem(Item->Category, Item->ItemUID));
}
