#include "OfferScreens/PG2PopupOffer.h"

#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Offers/PG2ControllerOffers.h"

// What the clothes of an offer do. An area's name says for what, and whether it is the number or a picture.

namespace
{
using EPlace = ECustomizableAppearanceType;

/** All that they raise, the most first. */
TArray<TPair<EFighterStat, int32>> GetTotals(const UPG2ControllerItems::FItemList& Items)
{
	TArray<TPair<EFighterStat, int32>> Totals;
	for (int32 Index = 0; Index < 4; ++Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		const int32 Bonus = UPG2ControllerItems::GetTotalBonus(Stat, Items);
		if (Bonus > 0)
			Totals.Add({Stat, Bonus});
	}
	Totals.Sort([](const auto& A, const auto& B) { return A.Value > B.Value; });
	return Totals;
}
}

TPair<EFighterStat, int32> UPG2PopupOffer::GetAreaStat(const FString& Area) const
{
	const UPG2ControllerOffers* Offers = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOffers();
	const FStoreOfferInfo* Offer = Offers->FindOffer(Sale->GetOfferName());
	const UPG2ControllerItems::FItemList Items =
		Offer ? Offers->GetOfferItems(*Offer) : UPG2ControllerItems::FItemList();
	constexpr TPair<const TCHAR*, EPlace> Places[] = {{TEXT("_gloves"), EPlace::ECAT_Gloves},
		{TEXT("_pants"), EPlace::ECAT_Pants}, {TEXT("_shoes"), EPlace::ECAT_Boots}};
	for (const auto& [Ending, Place] : Places)
	{
		if (Area.EndsWith(Ending))
			return {
				UPG2ControllerItems::GetBonusStat(Place, Items), UPG2ControllerItems::GetBonusStatValue(Place, Items)};
	}
	if (Area.EndsWith(TEXT("_set")))
		return {UPG2ControllerItems::GetSetBonusStat(Items), UPG2ControllerItems::GetSetBonusValue(Items)};

	// "_3_1" is the first of three, and only seen when there are three; "_1" is the first of any number.
	const TArray<TPair<EFighterStat, int32>> Totals = GetTotals(Items);
	TArray<FString> Parts;
	Area.ParseIntoArray(Parts, TEXT("_"));
	const int32 Index = FCString::Atoi(*Parts.Last()) - 1, Group = FCString::Atoi(*Parts[Parts.Num() - 2]);
	const bool bShown = Totals.IsValidIndex(Index) && (Group == 0 || Group == Totals.Num());
	return bShown ? Totals[Index] : TPair<EFighterStat, int32>{EFighterStat::EFS_Max, 0};
}

bool UPG2PopupOffer::MakeStatArea(const FName& Area)
{
	const FString Name = Area.ToString();
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const bool bNumber = Name.StartsWith(TEXT("area_text_stats_bonus")),
			   bIcon = Name.StartsWith(TEXT("area_icon_stats"));
	if (!bNumber && !bIcon && !Name.Contains(TEXT("stats_plus_small")))
		return false;
	const auto [Stat, Bonus] = GetAreaStat(Name);
	if (Bonus < 1)
		return true;
	if (bNumber)
		UTWHUDTextBox::Create(this, Area, FString::FromInt(Bonus), Assets->FontHandle52);
	else
		UTWHUDImage::Create(
			this, Area, Assets->GetImageId(bIcon ? GetStatIconName(Stat) : FString(TEXT("IT_stats_plus_small"))));
	return true;
}
