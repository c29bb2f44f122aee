#include "Offers/PG2ControllerDoubleOffer.h"

#include "Core/DateTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "HUD/PG2HUDAssets.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"
#include "Store/ProductName.h"

namespace
{
const FString Section = TEXT("DoubleOffer");
const TCHAR* const FeatureSection = TEXT("SegmentationFeatures");
const FString ProductEnd = TEXT("_double_offer");
const TCHAR* const Weekdays[] = {TEXT("Monday"), TEXT("Tuesday"), TEXT("Wednesday"), TEXT("Thursday"), TEXT("Friday"),
	TEXT("Saturday"), TEXT("Sunday")};

TArray<FString> ReadNames(const FString& Text)
{
	return PG2Utils::SplitString(Text.ToLower(), TEXT(","), true, true);
}

template <typename Element>
const Element& PickOne(const TArray<Element>& Elements)
{
	return Elements[FMath::RandHelper(Elements.Num())];
}
}

void UPG2ControllerDoubleOffer::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	Pairs.Empty();
	bPairMode = Settings.GetBool(TEXT("DoubleOfferPairMode"), Section);
	FString Text;
	for (int32 Number = 1;
		 Settings.TryGetString(TEXT("DoubleOfferPair") + FString::FromInt(Number), Section, Text) && !Text.IsEmpty();
		 ++Number)
	{
		const TArray<FString> Names = ReadNames(Text);
		if (Names.Num() > 2)
			Pairs.Add({Names[0], Names[1], Names[2]});
	}
	ReadDiscountLevels();
}

const UPG2ControllerOnlineSettings& UPG2ControllerDoubleOffer::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

int64 UPG2ControllerDoubleOffer::GetServerTime() const
{
	// Who pays for others without a connection keeps them when it is back.
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	return Store && Profile ? Store->GetReceiptTimestamp() + Profile->GetUtcOffsetSeconds() : 0;
}

FString UPG2ControllerDoubleOffer::GetRerolledOffers() const
{
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	// They hold until the end of the day, so one that holds longer was drawn with a clock that was ahead.
	const int64 Left = Profile->GetDoubleOfferExpiry() - GetServerTime();
	return Left > 0 && Left <= SecondsPerDay ? Profile->GetDoubleOfferText() : FString();
}

void UPG2ControllerDoubleOffer::ReadDiscountLevels()
{
	const TArray<int32> Before = std::exchange(
		DiscountLevels, FPG2PlayerParameters(*GameInstance, FeatureSection).GetInts(TEXT("DoubleOfferDiscounts")));
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	// Before, they were those of everybody.
	const UPG2ControllerSegmentation* Groups = GameInstance->GetControllerSegmentation();
	const bool bGroupWasKnown = std::exchange(bGroupKnown, Groups && Groups->IsInitialized());
	if (!Profile || !bGroupWasKnown || Before.Num() < 2 || DiscountLevels.Num() < 2
		|| (DiscountLevels[0] <= Before[0] && DiscountLevels[1] <= Before[1]))
		return;
	Profile->SetDoubleOfferDiscountRaised(true);
	// The career map tells him.
	Profile->SetDoubleOfferNotice(true);
	OnOffersChanged.Broadcast();
}

// --- Which offers there are

FString UPG2ControllerDoubleOffer::GetWeekdayName(int32 DayIndex)
{
	return DayIndex >= 0 && DayIndex < GetArrayCount(Weekdays) ? Weekdays[DayIndex] : TEXT("");
}

int32 UPG2ControllerDoubleOffer::GetSecondsToDayEnd() const
{
	return static_cast<int32>(SecondsPerDay - GetServerTime() % SecondsPerDay);
}

TArray<FString> UPG2ControllerDoubleOffer::GetOffersForDay(int32 DayIndex) const
{
	const FString Rerolled = GetRerolledOffers();
	return ReadNames(
		Rerolled.IsEmpty() ? GetSettings().GetString(TEXT("Offers") + GetWeekdayName(DayIndex), Section) : Rerolled);
}

TArray<FString> UPG2ControllerDoubleOffer::GetTodayOffers() const
{
	return GetOffersForDay(static_cast<int32>(FDateTime::FromUnixTimestamp(GetServerTime()).GetDayOfWeek()));
}

TArray<FString> UPG2ControllerDoubleOffer::GetSideOfferNames(bool bLeft) const
{
	return ReadNames(bLeft ? GetSettings().GetString(TEXT("LeftOfferIds"), Section, TEXT("Metal, Clown, Caveman"))
						   : GetSettings().GetString(TEXT("RightOfferIds"), Section, TEXT("Golem, Djinn, Iceberg")));
}

FDoubleOfferInfo UPG2ControllerDoubleOffer::BuildOfferInfo(const FString& OfferName, int32 DiscountIndex) const
{
	const UPG2ControllerOnlineSettings& Settings = GetSettings();
	FDoubleOfferInfo Info;
	Info.OfferName = OfferName.TrimStartAndEnd().ToLower();
	Info.DiscountIndex = DiscountIndex;
	FString OwnSection = Section + TEXT("_") + Info.OfferName, Prefix;
	if (Settings.GetString(TEXT("SkinUID"), OwnSection).IsEmpty())
	{
		OwnSection = Section;
		Prefix = Info.OfferName + TEXT("Offer");
	}
	const TArray<FString> Products =
		Settings.GetStringArray(Prefix + TEXT("DiscountIds"), OwnSection, Info.OfferName + ProductEnd);
	Info.ProductId = Products.IsValidIndex(DiscountIndex) ? Products[DiscountIndex] : Info.OfferName + ProductEnd;
	Info.SkinUID = Settings.GetString(Prefix + TEXT("SkinUID"), OwnSection);
	// Nobody sells a boxer whom the catalogue doesn't have.
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	if (Items && !Items->FindItem(Info.SkinUID))
		Info.SkinUID.Empty();

	// In the order in which a group of players may have other amounts.
	int32* const Amounts[] = {&Info.XP, &Info.Diamonds, &Info.GoldCards, &Info.SilverCards, &Info.BronzeCards};
	const TCHAR* const Keys[] = {
		TEXT("XP"), TEXT("Diamonds"), TEXT("GoldCards"), TEXT("SilverCards"), TEXT("BronzeCards")};
	const FPG2PlayerParameters Others(*GameInstance, FeatureSection);
	for (int32 Index = 0; Index < GetArrayCount(Keys); ++Index)
	{
		const FString Other = Others.GetElement(Section + Info.OfferName, Index);
		*Amounts[Index] =
			Other.IsNumeric() ? FCString::Atoi(*Other) : Settings.GetInt(Prefix + Keys[Index], OwnSection);
	}
	Info.BonusXPPercentage =
		Settings.GetIntFromList(TEXT("BonusXPPercentagesPerDiscount"), Section, DiscountIndex, INDEX_NONE);
	constexpr int32 UsualBonuses[] = {0, 20, 40};
	if (Info.BonusXPPercentage == INDEX_NONE)
		Info.BonusXPPercentage = DiscountIndex >= 0 && DiscountIndex < 3
				&& Settings.GetString(TEXT("BonusXPPercentagesPerDiscount"), Section).IsEmpty()
			? UsualBonuses[DiscountIndex]
			: 0;
	return Info;
}

bool UPG2ControllerDoubleOffer::IsSkinOwned(const FString& SkinUID) const
{
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	return Fighter && Fighter->HasItem(ECustomizableAppearanceType::ECAT_Body, SkinUID);
}

bool UPG2ControllerDoubleOffer::IsOfferOwned(const FString& OfferName) const
{
	const FString SkinUID = BuildOfferInfo(OfferName, 0).SkinUID;
	return SkinUID.IsEmpty() || IsSkinOwned(SkinUID);
}

TArray<const FDoubleOfferPairInfo*> UPG2ControllerDoubleOffer::GetUnownedPairs() const
{
	TArray<const FDoubleOfferPairInfo*> Unowned;
	for (const FDoubleOfferPairInfo& Pair : Pairs)
	{
		if (!IsOfferOwned(Pair.LeftOfferName) && !IsOfferOwned(Pair.RightOfferName))
			Unowned.Add(&Pair);
	}
	return Unowned;
}

int32 UPG2ControllerDoubleOffer::CountUnownedOffers(bool bLeft) const
{
	if (bPairMode)
		return GetUnownedPairs().Num();
	return GetSideOfferNames(bLeft)
		.FilterByPredicate([this](const FString& Name) { return !IsOfferOwned(Name); })
		.Num();
}

FDoubleOfferPairInfo UPG2ControllerDoubleOffer::FindPair(
	const FString& LeftOfferName, const FString& RightOfferName) const
{
	const FDoubleOfferPairInfo* Found = Pairs.FindByPredicate([&](const FDoubleOfferPairInfo& Pair)
		{ return Pair.LeftOfferName.Equals(LeftOfferName) && Pair.RightOfferName.Equals(RightOfferName); });
	return Found ? *Found : FDoubleOfferPairInfo();
}

bool UPG2ControllerDoubleOffer::IsDoubleOfferAvailable() const
{
	const UPG2ControllerOnlineSettings& Settings = GetSettings();
	const TArray<FString> Today = GetTodayOffers();
	if (Settings.GetString(TEXT("ShowDoubleOffer"), TEXT("StoreConfig"), TEXT("true")).Contains(TEXT("false"))
		|| (bPairMode && GetUnownedPairs().IsEmpty()) || Today.Num() < 2
		|| (IsOfferOwned(Today[0]) && IsOfferOwned(Today[1])))
		return false;
	const FString Weekday =
		GetWeekdayName(static_cast<int32>(FDateTime::FromUnixTimestamp(GetServerTime()).GetDayOfWeek()));
	const TArray<FString> ActiveDays = Settings.GetStringArray(TEXT("ActiveDays"), Section);
	return ActiveDays.IsEmpty() || ActiveDays.Contains(Weekday);
}

// --- Buying

FString UPG2ControllerDoubleOffer::ExtractOfferName(const FString& ProductIdentifier)
{
	FString Offer;
	GetProductName(ProductIdentifier).Split(ProductEnd, &Offer, nullptr);
	return Offer;
}

TArray<int32> UPG2ControllerDoubleOffer::GetShownLevels() const
{
	TArray<int32> Levels =
		DiscountLevels.IsEmpty() ? GetSettings().GetIntArray(TEXT("Discounts"), Section, TEXT("0, 0")) : DiscountLevels;
	Levels.SetNum(2);
	return Levels;
}

int32 UPG2ControllerDoubleOffer::FindDiscountIndex(const FString& OfferName, const FString& ProductIdentifier) const
{
	// Levels may differ only in what they bring. Then it is the one that the player has seen.
	const int32 Today = GetTodayOffers().Find(OfferName);
	const bool bRight = Today == INDEX_NONE ? GetSideOfferNames(false).Contains(OfferName) : Today == 1;
	const int32 Shown = GetShownLevels()[bRight];
	if (ProductIdentifier.EndsWith(BuildOfferInfo(OfferName, Shown).ProductId))
		return Shown;
	constexpr int32 MostLevels = 10;
	for (int32 Index = MostLevels - 1; Index > 0; --Index)
	{
		const FString ProductId = BuildOfferInfo(OfferName, Index).ProductId;
		if (ProductId != OfferName + ProductEnd && ProductIdentifier.EndsWith(ProductId))
			return Index;
	}
	return 0;
}

TArray<FString> UPG2ControllerDoubleOffer::GetProductIds() const
{
	constexpr int32 LevelCount = 3;
	TArray<FString> Ids;
	for (const bool bLeft : {true, false})
	{
		for (const FString& Name : GetSideOfferNames(bLeft))
		{
			for (int32 Level = 0; Level < LevelCount; ++Level)
				Ids.AddUnique(BuildOfferInfo(Name, Level).ProductId);
		}
	}
	for (const FDoubleOfferPairInfo& Pair : Pairs)
		Ids.AddUnique(Pair.PairId);
	return Ids;
}

TArray<FString> FDoubleOfferInfo::GetRewards() const
{
	TArray<FString> Rewards;
	for (const auto& [Kind, Amount] : {std::pair(TEXT("Diamonds "), Diamonds),
			 std::pair(TEXT("BronzeTicket "), BronzeCards), std::pair(TEXT("SilverTicket "), SilverCards),
			 std::pair(TEXT("GoldTicket "), GoldCards), std::pair(TEXT("XP "), XP * (BonusXPPercentage + 100) / 100)})
	{
		if (Amount > 0)
			Rewards.Add(Kind + FString::FromInt(Amount));
	}
	return Rewards;
}

const FDoubleOfferPairInfo* UPG2ControllerDoubleOffer::FindPairByName(const FString& OfferName) const
{
	return Pairs.FindByPredicate(
		[&OfferName](const FDoubleOfferPairInfo& Each) { return ExtractOfferName(Each.PairId) == OfferName; });
}

bool UPG2ControllerDoubleOffer::CanBeDelivered(const FString& OfferName) const
{
	const FDoubleOfferPairInfo* Pair = FindPairByName(OfferName);
	return Pair ? CanBeDelivered(Pair->LeftOfferName) && CanBeDelivered(Pair->RightOfferName)
				: !BuildOfferInfo(OfferName, 0).SkinUID.IsEmpty();
}

void UPG2ControllerDoubleOffer::GrantOffer(const FString& OfferName, int32 DiscountIndex, bool bRestored)
{
	if (const FDoubleOfferPairInfo* Pair = FindPairByName(OfferName))
	{
		// What was granted first changes the offers, and perhaps the pair.
		const FDoubleOfferPairInfo Both = *Pair;
		const TArray<int32> Levels = GetShownLevels();
		GrantOffer(Both.LeftOfferName, Levels[0], bRestored);
		return GrantOffer(Both.RightOfferName, Levels[1], bRestored);
	}
	const FDoubleOfferInfo Info = BuildOfferInfo(OfferName, DiscountIndex);
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	// What can be spent comes only once.
	for (const FString& Reward : bRestored ? TArray<FString>() : Info.GetRewards())
		PG2StoreUtils::GrantReward(Purse, Reward, Section);
	// The boxer is what the player paid for.
	if (!Info.SkinUID.IsEmpty())
		PG2StoreUtils::GrantReward(Purse, TEXT("Item ") + Info.SkinUID, Section, {.bPaid = !bRestored});
	// Who pays is left alone by adverts.
	GameInstance->GetPlayerProfile()->SetAdsRemoved(true);
}

// --- Other offers until midnight

FString UPG2ControllerDoubleOffer::RerollSide(const FString& Present, bool bLeft) const
{
	TArray<FString> Others = GetSideOfferNames(bLeft);
	Others.RemoveAll([&](const FString& Name) { return Name == Present || IsOfferOwned(Name); });
	return Others.IsEmpty() ? Present : PickOne(Others);
}

void UPG2ControllerDoubleOffer::Reroll(bool bLeft, bool bRight)
{
	const TArray<FString> Today = GetTodayOffers();
	if (Today.Num() < 2)
		return;
	FString Left = Today[0], Right = Today[1];
	if (bPairMode)
	{
		TArray<const FDoubleOfferPairInfo*> Others = GetUnownedPairs();
		Others.RemoveAll([&](const FDoubleOfferPairInfo* Pair)
			{ return Pair->LeftOfferName == Left && Pair->RightOfferName == Right; });
		if (!Others.IsEmpty())
		{
			const FDoubleOfferPairInfo* Pair = PickOne(Others);
			Left = Pair->LeftOfferName;
			Right = Pair->RightOfferName;
		}
	}
	else
	{
		Left = bLeft ? RerollSide(Left, true) : Left;
		Right = bRight ? RerollSide(Right, false) : Right;
	}
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	Profile->SetDoubleOffer(Left + TEXT(",") + Right, GetServerTime() + GetSecondsToDayEnd());
	Profile->Save();
	OnOffersChanged.Broadcast();
}

void UPG2ControllerDoubleOffer::RerollRandomSide()
{
	const float Chance = FMath::FRand();
	// Nobody pays to see the same two again.
	const bool bOnlyLeft = CountUnownedOffers(false) < 2, bOnlyRight = CountUnownedOffers(true) < 2;
	Reroll(bOnlyLeft || Chance < 0.33f || Chance >= 0.66f, bOnlyRight || Chance >= 0.33f);
}

void UPG2ControllerDoubleOffer::OnSkinAcquired(const FString& SkinUID)
{
	const TArray<FString> Today = GetTodayOffers();
	for (int32 Side = 0; Side < FMath::Min(Today.Num(), 2); ++Side)
	{
		if (BuildOfferInfo(Today[Side], 0).SkinUID.Equals(SkinUID))
			return Reroll(Side == 0, Side == 1);
	}
}

int32 UPG2ControllerDoubleOffer::GetSkinIconAsset(const FString& SkinName)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	for (const TCHAR* Name : {TEXT("metal"), TEXT("golem"), TEXT("clown"), TEXT("djinn"), TEXT("caveman"),
			 TEXT("iceberg"), TEXT("santa"), TEXT("rudolph")})
	{
		if (Assets && SkinName.Contains(Name))
			return Assets->GetImageId(FString::Printf(TEXT("IT_%s_boxer"), Name));
	}
	return INDEX_NONE;
}
