#include "Offers/PG2ControllerOffers.h"

#include "Object/TypeRegistry.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Events/EventOffers.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"
#include "Store/ProductName.h"

namespace
{
/** Of the settings that describe the whole offer. */
const TCHAR* const ParametricEnding = TEXT("ParamBased");
/** Before it stands how the offer is sold. */
constexpr int32 FirstAmount = 4;

/** It has been used since, and is paid for again. */
bool IsSpent(const FString& Reward)
{
	const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Reward);
	return Type != EPG2RewardType::PremiumPass
		&& (Type == EPG2RewardType::Boost || PG2StoreUtils::GetRewardItem(Reward).IsEmpty());
}
}

FString UPG2ControllerOffers::GetOfferTriggerName(EOfferTrigger Trigger)
{
	return Trigger < EOfferTrigger::StarChampionship
		? StaticEnum<EOfferTrigger>()->GetNameStringByValue(static_cast<int64>(Trigger))
		: FString();
}

void UPG2ControllerOffers::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	AnswerEvents();
	if (GameInstance->GetControllerOfferWidgets())
		GameInstance->GetControllerOfferWidgets()->Follow(*this);
}

void UPG2ControllerOffers::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	OffersCooldownTime = Settings.GetInt(TEXT("OffersCooldownTime"), TEXT("SegmentationConfig"), OffersCooldownTime);
	const FString Section = TEXT("StoreOffersConfig");
	StoreOffers.Empty();
	for (const FString& Key : Settings.GetSectionKeys(Section))
		StoreOffers.Emplace(Key, Settings.GetString(Key, Section));
	StoreProductsToReplaceAfterPurchase = ReadReplacements(TEXT("ListOfStoreProductsToReplaceAfterPurchase"));
	OffersToReplaceAfterPurchase = ReadReplacements(TEXT("ListOfOffersToReplaceAfterPurchase"));
	RebuildTimelines();
}

void UPG2ControllerOffers::AnswerEvents()
{
	const TWeakObjectPtr<UPG2ControllerOffers> Offers = this;
	FEventOffers::IsAvailable = [Offers](const FString& Name)
	{ return Offers.IsValid() && Offers->IsOfferAvailable(Name); };
	FEventOffers::CanBeTaken = [Offers](const FString& Name) { return Offers.IsValid() && Offers->CanBeTaken(Name); };
	FEventOffers::IsOwned = [Offers](const FString& Name)
	{
		const FStoreOfferInfo* Offer = Offers.IsValid() ? Offers->FindOffer(Name) : nullptr;
		return Offer && Offers->AreItemsOwned(*Offer);
	};
	FEventOffers::FindForItem = [Offers](const FString& ItemUID)
	{
		const auto HasItem = [&](const FStoreOfferInfo& Offer)
		{
			return Offers->IsOfferAvailable(Offer.OfferName)
				&& Offers->GetOfferItems(Offer).ContainsByPredicate(
					[&](const FCustomizable* Item) { return Item->ItemUID == ItemUID; });
		};
		const FStoreOfferInfo* Found = Offers.IsValid() ? Offers->StoreOffers.FindByPredicate(HasItem) : nullptr;
		return Found ? Found->OfferName : FString();
	};
	FEventOffers::GetPrice = [Offers](const FString& Name)
	{
		const FStoreOfferInfo* Offer = Offers.IsValid() ? Offers->FindOffer(Name) : nullptr;
		const UPG2ControllerStore* Store = Offer ? Offers->GameInstance->GetControllerStore() : nullptr;
		return Store ? FCString::Atof(*Store->GetProductPrice(Offers->GetProductId(*Offer))) : 0.0;
	};
	FEventOffers::Show = [Offers](const FString& Name, EOfferTrigger Place, const TFunction<void()>& OnClosed)
	{
		const FSimpleDelegate Closed = FSimpleDelegate::CreateLambda([OnClosed] { OnClosed ? OnClosed() : void(); });
		const bool bShown =
			Offers.IsValid() && Offers->TryShowOffer({Name, Place, FString(), Closed, true}, true, false);
		if (!bShown)
			Closed.ExecuteIfBound();
		return bShown;
	};
	FEventOffers::ShowForTrigger = [Offers](EOfferTrigger Trigger)
	{
		if (Offers.IsValid())
			Offers->ShowTriggerOffer(Trigger);
	};
}

TMap<FString, FString> UPG2ControllerOffers::ReadReplacements(const TCHAR* Key) const
{
	TMap<FString, FString> Replacements;
	for (const FString& Entry : GameInstance->GetControllerOnlineSettings()->GetStringArray(Key, TEXT("StoreConfig")))
	{
		TArray<FString> Names;
		if (Entry.ParseIntoArray(Names, TEXT("->")) == 2)
			Replacements.Add(Names[0], Names[1]);
	}
	return Replacements;
}

UPG2PlayerProfile* UPG2ControllerOffers::GetProfile() const
{
	return GameInstance->GetPlayerProfile();
}

const FStoreOfferInfo* UPG2ControllerOffers::FindOffer(const FString& OfferName) const
{
	return OfferName.IsEmpty() ? nullptr
							   : StoreOffers.FindByPredicate(
								   [&OfferName](const FStoreOfferInfo& Offer) { return Offer.OfferName == OfferName; });
}

const FStoreOfferInfo* UPG2ControllerOffers::FindStoreOfferByProduct(const FString& ProductId) const
{
	const FString Name = GetProductName(ProductId);
	const FStoreOfferInfo* Offer =
		StoreOffers.FindByPredicate([&Name](const FStoreOfferInfo& Each) { return Each.Name == Name; });
	// Some players buy it under another name.
	return Offer ? Offer
				 : StoreOffers.FindByPredicate(
					 [&](const FStoreOfferInfo& Each) { return GetProductName(GetProductId(Each)) == Name; });
}

bool UPG2ControllerOffers::IsParametric(const FString& OfferName) const
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	return Settings.GetBool(TEXT("ParamBasedOffersEnabled"), TEXT("FeatureOfferWidgets"))
		&& !Settings.GetStringArray(TEXT("ExcludedOffers"), TEXT("OffersParametricConfig")).Contains(OfferName)
		&& !FPG2PlayerParameters(*GameInstance).GetText(OfferName + ParametricEnding).IsEmpty();
}

FString UPG2ControllerOffers::GetParameter(const FString& OfferName, int32 Index, const FString& Default) const
{
	const FString Text =
		FPG2PlayerParameters(*GameInstance)
			.GetElement(IsParametric(OfferName) ? OfferName + ParametricEnding : OfferName, Index, Default);
	// Some groups have nothing but a rule, where others have another product.
	const bool bRule = Text.StartsWith(TEXT("U-")) || Text.StartsWith(TEXT("H-"));
	return bRule ? Default : Text;
}

FString UPG2ControllerOffers::GetProductId(const FStoreOfferInfo& Offer) const
{
	return GetReplacementStoreProduct(GetParameter(Offer.OfferName, 0, Offer.Name));
}

TArray<FString> UPG2ControllerOffers::ParseContents(const TArray<FString>& Elements)
{
	return Elements.FilterByPredicate(
		[](const FString& Element)
		{
			const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Element);
			const bool bThing = Type != EPG2RewardType::Boost && !PG2StoreUtils::GetRewardItem(Element).IsEmpty();
			return Type != EPG2RewardType::Unknown && (bThing || PG2StoreUtils::GetRewardAmount(Element) > 0);
		});
}

TArray<FString> UPG2ControllerOffers::GetContents(const FStoreOfferInfo& Offer) const
{
	int32 Parameter = FirstAmount;
	const bool bParametric = IsParametric(Offer.OfferName);
	TArray<FString> Contents;
	for (const FString& Reward : Offer.Contents)
	{
		const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Reward);
		const bool bThing = Type != EPG2RewardType::Boost && !PG2StoreUtils::GetRewardItem(Reward).IsEmpty();
		if (!bThing && bParametric)
			continue;
		FString Kind, Amount;
		// One card, or the premium pass, may stand there without a number.
		if (bThing || !Reward.Split(TEXT(" "), &Kind, &Amount))
		{
			Contents.Add(Reward);
			continue;
		}
		// Between the amounts may stand rules, or nothing.
		const FString OtherAmount = GetParameter(Offer.OfferName, Parameter++);
		Amount = OtherAmount.IsNumeric() ? OtherAmount : Amount;
		// Boosts may even be other ones.
		const FString OtherKind =
			Type == EPG2RewardType::Boost ? GetParameter(Offer.OfferName, Parameter++) : FString();
		Kind = PG2StoreUtils::ParseRewardType(OtherKind) == EPG2RewardType::Boost ? OtherKind : Kind;
		Contents.Add(Kind + TEXT(" ") + Amount);
	}
	if (bParametric)
	{
		for (const FString& Reward : FPG2PlayerParameters(*GameInstance).GetTexts(Offer.OfferName + ParametricEnding))
			Contents.AddUnique(Reward.TrimStartAndEnd());
	}
	return ParseContents(Contents);
}

TArray<FString> UPG2ControllerOffers::GetStoreOfferNames() const
{
	TArray<FString> Names;
	for (const FStoreOfferInfo& Offer : StoreOffers)
		Names.Add(Offer.Name);
	return Names;
}

TArray<const FCustomizable*> UPG2ControllerOffers::GetOfferItems(const FStoreOfferInfo& Offer) const
{
	TArray<const FCustomizable*> Found;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FString& Reward : Items ? GetContents(Offer) : TArray<FString>())
	{
		const bool bItem = PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::Item;
		if (const FCustomizable* Item = bItem ? Items->FindItem(PG2StoreUtils::GetRewardItem(Reward)) : nullptr)
			Found.Append(Items->GetWithClothes(*Item));
	}
	return Found;
}

TArray<FString> UPG2ControllerOffers::GetOfferItemIds() const
{
	TArray<FString> UIDs;
	for (const FStoreOfferInfo& Offer : StoreOffers)
	{
		for (const FCustomizable* Item : GetOfferItems(Offer))
			UIDs.AddUnique(Item->ItemUID);
	}
	return UIDs;
}

FString UPG2ControllerOffers::GetReplacementStoreProduct(const FString& Product) const
{
	const FString* Replacement = StoreProductsToReplaceAfterPurchase.Find(Product);
	return Replacement && GetProfile()->IsProductPurchased(*Replacement) ? *Replacement : Product;
}

FString UPG2ControllerOffers::GetReplacementOffer(const FString& OfferName) const
{
	const FString Replacement = OffersToReplaceAfterPurchase.FindRef(OfferName);
	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	const bool bBought = !Replacement.IsEmpty() && Offer && GetProfile()->IsProductPurchased(Offer->Name);
	return bBought ? Replacement : OfferName;
}

TArray<const FCustomizable*> UPG2ControllerOffers::GetOfferBoxers(const FStoreOfferInfo& Offer) const
{
	return GetOfferItems(Offer).FilterByPredicate(
		[](const FCustomizable* Item) { return Item->Category == ECustomizableAppearanceType::ECAT_Body; });
}

int32 UPG2ControllerOffers::CountOwned(const TArray<const FCustomizable*>& Items) const
{
	const UPG2FighterProfile* Fighter = GetProfile()->GetCurrentFighter();
	return static_cast<int32>(std::ranges::count_if(
		Items, [Fighter](const FCustomizable* Item) { return Fighter->HasItem(Item->Category, Item->ItemUID); }));
}

bool UPG2ControllerOffers::AreItemsOwned(const FStoreOfferInfo& Offer) const
{
	// A boxer is still the player's when he has sold the shoes that came with him.
	TArray<const FCustomizable*> Items = GetOfferBoxers(Offer);
	if (Items.IsEmpty())
		Items = GetOfferItems(Offer);
	return !Items.IsEmpty() && CountOwned(Items) == Items.Num();
}

int32 UPG2ControllerOffers::GetOfferTotalValue(const FString& OfferName) const
{
	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	if (!Offer)
		return 0;
	int32 Value = 0;
	for (const FCustomizable* Item : GetOfferItems(*Offer))
		// Only what is new to the player brings some.
		Value += CountOwned({Item}) > 0 ? 0 : Item->ExperienceOnPurchase;
	for (const FString& Reward : GetContents(*Offer))
	{
		if (PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::XP)
			Value += PG2StoreUtils::GetRewardAmount(Reward);
	}
	return Value;
}

void UPG2ControllerOffers::GrantStoreOfferContents(const FString& ProductId, bool bRestored)
{
	// Where the store has a pack of that name, this one isn't asked. Without it, nobody else gives what was shown.
	if (const FStoreOfferInfo* Offer = FindStoreOfferByProduct(ProductId))
		GrantOffer(Offer->OfferName, GetContents(*Offer), bRestored);
}

void UPG2ControllerOffers::GrantOffer(const FString& OfferName, const TArray<FString>& Contents, bool bRestored)
{
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	for (const FString& Reward : Contents)
	{
		if (!bRestored || !IsSpent(Reward))
			PG2StoreUtils::GrantReward(Purse, Reward, OfferName, {.bPaid = !bRestored});
	}
	const FOfferRules Rules = GetRules(OfferName);
	if (Rules.bOnce)
		GetProfile()->FinishOffer(Rules.Variant);
	GetProfile()->SetAdsRemoved(true);
	GetProfile()->Save();
}

TMap<FString, FString> UPG2ControllerOffers::DescribeContents(const TArray<FString>& Rewards)
{
	static constexpr std::pair<EPG2RewardType, const TCHAR*> Kinds[] = {
		{EPG2RewardType::HardCurrency, TEXT("Diamonds")},
		{EPG2RewardType::SoftCurrency, TEXT("Coins")},
		{EPG2RewardType::XP, TEXT("XP")},
		{EPG2RewardType::GoldTicket, TEXT("GoldCards")},
		{EPG2RewardType::SilverTicket, TEXT("SilverCards")},
		{EPG2RewardType::BronzeTicket, TEXT("BronzeCards")},
		{EPG2RewardType::StandUpTicket, TEXT("StandupTickets")},
		{EPG2RewardType::DiscountToken, TEXT("PromoCoupons")},
		{EPG2RewardType::UnlimitedEnergy, TEXT("ConsumableContentTimeLimitedUnlimitedEnergy")},
	};
	TArray<FString> Labels, Amounts;
	for (const auto& [Type, Label] : Kinds)
	{
		int32 Amount = 0;
		for (const FString& Reward : Rewards)
			Amount += PG2StoreUtils::ParseRewardType(Reward) == Type ? PG2StoreUtils::GetRewardAmount(Reward) : 0;
		if (Amount < 1)
			continue;
		Labels.Add(Label);
		Amounts.Add(FString::FromInt(Amount));
	}
	return {{TEXT("itemsList"), FString::Join(Labels, TEXT(", "))},
		{TEXT("itemsAmount"), FString::Join(Amounts, TEXT(", "))}};
}
