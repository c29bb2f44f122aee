#include "OfferScreens/PG2PopupOffer.h"

#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Offers/PG2ControllerOffers.h"

#include <algorithm>

// What the clothes of an offer do. An area's name says for what, and whether it is the number or a picture.

namespace
{
using EPlace = ECustomizableAppearanceType;

struct FGarment
{
	EPlace Place;
	/** Of the names of its areas. */
	const TCHAR* Ending;
	const TCHAR* Picture;
};
constexpr FGarment Garments[] = {{EPlace::ECAT_Gloves, TEXT("_gloves"), TEXT("IT_cloth_gloves")},
	{EPlace::ECAT_Pants, TEXT("_pants"), TEXT("IT_cloth_pants")},
	{EPlace::ECAT_Boots, TEXT("_shoes"), TEXT("IT_cloth_boots")}};

const FGarment* FindGarment(EPlace Place)
{
	const FGarment* Garment = std::ranges::find(Garments, Place, &FGarment::Place);
	return Garment != std::end(Garments) ? Garment : nullptr;
}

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
	for (const FGarment& Garment : Garments)
	{
		if (Area.EndsWith(Garment.Ending))
			return {UPG2ControllerItems::GetBonusStat(Garment.Place, Items),
				UPG2ControllerItems::GetBonusStatValue(Garment.Place, Items)};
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

void UPG2PopupOffer::MakeGarments(const FName&)
{
	constexpr float TimesIcon = 2.8f;
	const UPG2ControllerOffers* Offers = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOffers();
	const FStoreOfferInfo* Offer = Offers->FindOffer(Sale->GetOfferName());
	for (const FCustomizable* Item : Offer ? Offers->GetOfferItems(*Offer) : UPG2ControllerItems::FItemList())
	{
		const FGarment* Garment = FindGarment(Item->Category);
		if (!Garment)
			continue;
		const FName Area(FString(TEXT("area_icon_stats")) + Garment->Ending);
		const UTWHUDObject* Icon = UTWHUDObject::Create(this, Area);
		for (const auto& [Part, Color] :
			{std::pair(TEXT("_main"), Item->PrimaryColor), std::pair(TEXT("_trim"), Item->SecondaryColor)})
		{
			UTWHUDImage* Picture = UTWHUDImage::Create(
				this, NAME_None, UPG2HUDAssets::Get()->GetImageId(FString(Garment->Picture) + Part));
			Picture->SetColor(Color.ReinterpretAsLinear());
			Picture->SetSize(Icon->GetSize() * TimesIcon);
			Picture->AlignTo(Icon, {1.0f, 0.0f}, {0.5f, 1.0f});
		}
	}
}

void UPG2PopupOffer::MakeStatArea(const FName& Area)
{
	const FString Name = Area.ToString();
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	// From a piece of clothing to its number.
	if (Name.StartsWith(TEXT("area_stats_line")))
	{
		UTWHUDImage::Create(this, Area, Assets->GetImageId(TEXT("IT_offer_stats_line")));
		return;
	}
	const auto [Stat, Bonus] = GetAreaStat(Name);
	if (Bonus < 1)
		return;
	if (Name.StartsWith(TEXT("area_text_stats_bonus")))
		UTWHUDTextBox::Create(this, Area, FString::FromInt(Bonus), {.Font = Assets->FontHandle52});
	else
		UTWHUDImage::Create(this, Area,
			Assets->GetImageId(Name.StartsWith(TEXT("area_icon_stats")) ? GetStatIconName(Stat)
																		: FString(TEXT("IT_stats_plus_small"))));
}
