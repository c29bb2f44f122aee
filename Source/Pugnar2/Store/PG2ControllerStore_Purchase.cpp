#include "Store/PG2ControllerStore.h"

#include "Events/Deeds.h"
#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "Profile/ProfileNews.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PayingTap.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2VipManager.h"
#include "Store/ProductName.h"
#include "Store/PurchaseMessages.h"
#include "SystemSpinnerStatics.h"

namespace
{
/** Payers are told apart by what they have paid in all. */
constexpr float CentsPerDollar = 100.0f;
const TCHAR* const PurchaseSource = TEXT("Store");
/** Transactions for which the player has got his things. */
const TCHAR* const DeliveredRecord = TEXT("DeliveredTransactions");

/** By product, what the player pays for: a reduced pack may be sold as a smaller one's regular product. */
const TCHAR* const ChoicesRecord = TEXT("ChosenProducts");

/** Without a name, only the product is known. */
struct FChosenProduct
{
	FString Name;
	/** As the player saw them. */
	TArray<FString> Contents;
};

FChosenProduct ReadChoice(UPG2PlayerProfile& Profile, const FString& ProductId)
{
	FChosenProduct Choice;
	Profile.GetNamedRecord(ChoicesRecord).Get(GetProductName(ProductId)).ParseIntoArray(Choice.Contents, TEXT(","));
	if (!Choice.Contents.IsEmpty())
	{
		Choice.Name = Choice.Contents[0];
		Choice.Contents.RemoveAt(0);
	}
	return Choice;
}

void NoteChoice(UPG2PlayerProfile& Profile, const FString& ProductId, const FChosenProduct& Choice)
{
	FKeyedRecord& Choices = Profile.GetNamedRecord(ChoicesRecord);
	if (Choice.Name.IsEmpty())
		Choices.Remove(GetProductName(ProductId));
	else
		Choices.Set(GetProductName(ProductId), Choice.Name + TEXT(",") + FString::Join(Choice.Contents, TEXT(",")));
	Profile.Save();
}

/** What these things were. */
const TCHAR* const ProductsRecord = TEXT("DeliveredProducts");
/** The same of a profile that the player has given up. He gets them again. */
const TCHAR* const RescuedRecord = TEXT("RescuedProducts");

TArray<FStoreTransaction> ReadTransactions(UPG2PlayerProfile& Profile, const TCHAR* Record)
{
	TArray<FString> Entries;
	Profile.GetNamedRecord(Record).Text.ParseIntoArray(Entries, TEXT(";"));
	TArray<FStoreTransaction> Transactions;
	for (const FString& Entry : Entries)
	{
		FStoreTransaction& Transaction = Transactions.AddDefaulted_GetRef();
		Entry.Split(TEXT(":"), &Transaction.Id, &Transaction.ProductId);
	}
	return Transactions;
}

/** The latest suffice: the platform's store forgets them as soon as it can be reached. */
constexpr int32 MostRemembered = 50;

void RememberDelivery(UPG2PlayerProfile& Profile, const FString& TransactionId, const FString& ProductId)
{
	Profile.GetNamedRecord(DeliveredRecord).SetInt(TransactionId, 1);
	Profile.GetNamedRecord(ProductsRecord).Set(TransactionId, ProductId);
	Profile.GetNamedRecord(RescuedRecord).Remove(TransactionId);
	const TArray<FStoreTransaction> Delivered = ReadTransactions(Profile, DeliveredRecord);
	if (Delivered.Num() <= MostRemembered)
		return;
	Profile.GetNamedRecord(DeliveredRecord).Remove(Delivered[0].Id);
	Profile.GetNamedRecord(ProductsRecord).Remove(Delivered[0].Id);
}

/** What was paid for in the profile that the player has given up, and isn't in his own. */
TArray<FStoreTransaction> FindMissing(UPG2PlayerProfile& Profile, UPG2PlayerProfile& GivenUp)
{
	const FKeyedRecord& Delivered = Profile.GetNamedRecord(DeliveredRecord);
	const auto IsHere = [&Delivered](const FStoreTransaction& Transaction)
	{ return Delivered.GetInt(Transaction.Id) != 0; };
	TArray<FStoreTransaction> Paid = ReadTransactions(GivenUp, ProductsRecord);
	// Where his own has forgotten some, those before the first that both know are in it all the same.
	if (ReadTransactions(Profile, DeliveredRecord).Num() >= MostRemembered)
		Paid.RemoveAt(0, FMath::Max(Paid.IndexOfByPredicate(IsHere), 0));
	Paid.Append(ReadTransactions(GivenUp, RescuedRecord));
	Paid.RemoveAll(IsHere);
	return Paid;
}

/** Otherwise one from another device may still take its place. */
bool IsProfileSafe(const UPG2GameInstance& Game)
{
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	return !Server || !Server->IsServerEnabled() || Game.GetProfilesManager()->IsUploaded();
}

/** Whether the settings say what is in it. */
bool IsKnownOffer(const UPG2GameInstance& Game, const FString& ProductId)
{
	const FString PairName = UPG2ControllerDoubleOffer::ExtractOfferName(ProductId);
	const UPG2ControllerOffers* Offers = Game.GetControllerOffers();
	if (PairName.IsEmpty())
	{
		const FStoreOfferInfo* Offer = Offers ? Offers->FindStoreOfferByProduct(ProductId) : nullptr;
		return Offer && Offers->CanBeDelivered(*Offer);
	}
	const UPG2ControllerDoubleOffer* Pairs = Game.GetControllerDoubleOffer();
	return Pairs && Pairs->CanBeDelivered(PairName);
}
}

void UPG2ControllerStore::Trigger(const FString& ProductId, const FString& Choice, const TArray<FString>& Contents)
{
	// The platform's store asks the player; a second question would only confuse him.
	if (ProductId.IsEmpty() || std::exchange(bPurchaseRunning, true))
		return;
	const FChosenProduct Chosen{Choice, Contents};
	NoteChoice(*GetProfile(), ProductId, Chosen);
	// It may answer before a double tap is over.
	FPayingTap::Note();
	USystemSpinnerStatics::ShowSystemSpinner();
	const auto OnDone = [this, ProductId, Chosen](EStoreResult Result, const FStoreTransaction& Transaction)
	{
		// His profile may have come from another device meanwhile.
		NoteChoice(*GetProfile(), ProductId, Chosen);
		OnBought(ProductId, Result, Transaction.Id);
	};
	IPlatformStore::Get().Buy(GetFullId(ProductId), FOnStorePurchase::CreateWeakLambda(this, OnDone));
}

void UPG2ControllerStore::AddPurchaseListener(const FString& ProductId, const FString& Source)
{
	Sources.Add(GetProductName(ProductId), Source);
}

FStorePurchase UPG2ControllerStore::MakePurchase(const FString& ProductId) const
{
	const FString Name = GetProductName(ProductId);
	FStorePurchase Purchase{.ProductId = Name, .Source = Sources.FindRef(Name)};
	const FStorePriceBuffer* Price = FindPrice(Name);
	if (!Price)
		return Purchase;
	Purchase.Price = FCString::Atof(*Price->Price);
	Purchase.CurrencyCode = Price->CurrencyCode;
	Purchase.PriceInDollars = Purchase.Price
		* GameInstance->GetControllerOnlineSettings()->GetFloat(Price->CurrencyCode, TEXT("DollarRates"), 1.0f);
	return Purchase;
}

void UPG2ControllerStore::OnBought(const FString& ProductId, EStoreResult Result, const FString& TransactionId)
{
	bPurchaseRunning = false;
	USystemSpinnerStatics::HideSystemSpinner();
	const FStorePurchase Purchase = MakePurchase(ProductId);
	Sources.Remove(Purchase.ProductId);
	if (Result != EStoreResult::Success && IsStoreSuccess(Result))
		return GiveWhatIsOwned(Purchase);
	// The offer was withdrawn while he paid. What he has paid for comes when somebody knows again what is in it.
	if (Result == EStoreResult::Success && !IsKnown(Purchase.ProductId))
		return OnPurchaseResult.Broadcast(EStoreResult::Cancelled, Purchase, false);
	if (Result != EStoreResult::Success || Deliver(Purchase, TransactionId))
		EndPurchase(Result, Purchase);
}

void UPG2ControllerStore::EndPurchase(EStoreResult Result, const FStorePurchase& Purchase)
{
	// What the store can't tell yet may still be paid for.
	if (Result != EStoreResult::Unknown)
		NoteChoice(*GetProfile(), Purchase.ProductId, {});
	OnPurchaseResult.Broadcast(Result, Purchase, Result == EStoreResult::Restored);
	// Whatever it was bought in may have closed by now.
	PurchaseMessages::ShowFailure(GameInstance->GetMenuHUD(), Result);
}

void UPG2ControllerStore::GiveWhatIsOwned(const FStorePurchase& Purchase)
{
	const int32 Plan = PG2StoreSubscriptions::ParseProduct(Purchase.ProductId).Type;
	if (Plan != StoreSubscription_None)
		return UpdateSubscriptions([this, Purchase, Plan]
			{ EndPurchase(IsSubscriptionActive(Plan) ? EStoreResult::Restored : EStoreResult::Failed, Purchase); });

	const auto OnOpen = [this, Purchase](const TArray<FStoreTransaction>& Transactions)
	{
		// It may also be one whose things were given long ago, and that the store only forgets now.
		const bool bDue = Transactions.ContainsByPredicate(
			[&](const FStoreTransaction& Transaction)
			{
				return IsSameProduct(Transaction.ProductId, Purchase.ProductId)
					&& !GetProfile()->GetNamedRecord(DeliveredRecord).GetInt(Transaction.Id);
			});
		OnOpenTransactions(Transactions);
		if (bDue)
			return;
		if (!CanBeRestored(Purchase.ProductId))
			return EndPurchase(EStoreResult::Failed, Purchase);
		GiveProduct(Purchase, true);
		GetProfile()->Save();
		EndPurchase(EStoreResult::Restored, Purchase);
	};
	IPlatformStore::Get().QueryOpenTransactions(FOnStoreTransactions::CreateWeakLambda(this, OnOpen));
}

bool UPG2ControllerStore::IsKnown(const FString& ProductId) const
{
	return FindPack(ProductId) || PG2StoreSubscriptions::ParseProduct(ProductId).bSubscription
		|| IsKnownOffer(*GameInstance, ProductId);
}

bool UPG2ControllerStore::CanBeRestored(const FString& ProductId) const
{
	// What can be bought again and again was used up, and memberships have an end. What today's settings don't know
	// would count as given for ever.
	const FStoreItemData* Pack = FindPack(ProductId);
	return !(Pack && Pack->IsConsumable) && !PG2StoreSubscriptions::ParseProduct(ProductId).bSubscription
		&& IsKnown(ProductId);
}

bool UPG2ControllerStore::Deliver(const FStorePurchase& Purchase, const FString& TransactionId)
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile)
		return false;
	const bool bNew = !Profile->GetNamedRecord(DeliveredRecord).GetInt(TransactionId);
	const auto Give = [&]
	{
		RememberDelivery(*Profile, TransactionId, Purchase.ProductId);
		GiveProduct(Purchase, false);
		Profile->AddProgressPoints(FMath::RoundToInt(Purchase.PriceInDollars * CentsPerDollar));
		Deeds::Tell(GameInstance.Get(), EDeed::RealMoneySpent);
	};
	if (bNew)
		ProfileNews::Deliver(*Profile, Give);
	if (Profile->Save(true))
		UnfinishedTransactions.AddUnique(TransactionId);
	return bNew;
}

void UPG2ControllerStore::RescuePurchases(UPG2PlayerProfile& GivenUp)
{
	const auto Note = [&]
	{
		for (const FStoreTransaction& Transaction : FindMissing(*GetProfile(), GivenUp))
			GetProfile()->GetNamedRecord(RescuedRecord).Set(Transaction.Id, Transaction.ProductId);
	};
	ProfileNews::Deliver(*GetProfile(), Note);
	if (GetProfile()->GetNamedRecord(RescuedRecord).Text.IsEmpty())
		return;
	GetProfile()->Save(true);
	FinishTransactions();
}

void UPG2ControllerStore::FinishDelivered()
{
	// The note and the things are written together. The platform's store mustn't forget the transaction before: a game
	// that ends too soon, or a profile that comes from another device, finds it still open.
	if (UnfinishedTransactions.IsEmpty() || !IsProfileSafe(*GameInstance)
		|| !GameInstance->GetProfilesManager()->SaveForGood())
		return;
	for (const FString& Id : std::exchange(UnfinishedTransactions, {}))
	{
		if (GetProfile()->GetNamedRecord(DeliveredRecord).GetInt(Id))
			IPlatformStore::Get().FinishTransaction(Id);
	}
}

void UPG2ControllerStore::FinishTransactions()
{
	if (Prices.IsEmpty())
		TriggerQuery();
	if (bQueryRunning)
		bFinishAfterQuery = true;
	else
		AskForOpenTransactions();
}

void UPG2ControllerStore::AskForOpenTransactions()
{
	const auto OnOpen = [this](const TArray<FStoreTransaction>& Transactions)
	{
		TArray<FStoreTransaction> Due = Transactions;
		Due.Append(ReadTransactions(*GetProfile(), RescuedRecord));
		// Who thanks for it at once takes the note back.
		const bool bEarlier = std::exchange(bArrivedLate, true);
		const bool bArrived = !OnOpenTransactions(Due).IsEmpty();
		bArrivedLate &= bArrived || bEarlier;
		UpdateSubscriptions([] {});
		if (bArrived)
			OnArrivedLate.Broadcast();
	};
	IPlatformStore::Get().QueryOpenTransactions(FOnStoreTransactions::CreateWeakLambda(this, OnOpen));
}

TArray<FStorePurchase> UPG2ControllerStore::OnOpenTransactions(const TArray<FStoreTransaction>& Transactions)
{
	TArray<FStorePurchase> Delivered;
	for (const FStoreTransaction& Transaction : Transactions)
	{
		const FStorePurchase Purchase = MakePurchase(Transaction.ProductId);
		const bool bHasIt = GetProfile()->GetNamedRecord(DeliveredRecord).GetInt(Transaction.Id) != 0;
		if ((!bHasIt && !IsKnown(Purchase.ProductId)) || !Deliver(Purchase, Transaction.Id))
			continue;
		Delivered.Add(Purchase);
		EndPurchase(EStoreResult::Success, Purchase);
	}
	return Delivered;
}

void UPG2ControllerStore::RestorePurchases()
{
	// What the player never got comes whole, and first: restoring gives only what lasts.
	const auto OnOpen = [this](const TArray<FStoreTransaction>& Transactions)
	{
		const TArray<FStorePurchase> Delivered = OnOpenTransactions(Transactions);
		IPlatformStore::Get().Restore(FOnStoreRestore::CreateWeakLambda(this,
			[this, Delivered](EStoreResult Result, const TArray<FString>& ProductIds)
			{ OnRestored(Result, ProductIds, Delivered); }));
	};
	IPlatformStore::Get().QueryOpenTransactions(FOnStoreTransactions::CreateWeakLambda(this, OnOpen));
}

void UPG2ControllerStore::OnRestored(
	EStoreResult Result, const TArray<FString>& ProductIds, TArray<FStorePurchase> Purchases)
{
	for (const FString& ProductId : ProductIds)
	{
		if (!IsStoreSuccess(Result) || !CanBeRestored(GetProductName(ProductId)))
			continue;
		const FStorePurchase& Purchase = Purchases.Add_GetRef(MakePurchase(ProductId));
		GiveProduct(Purchase, true);
		OnPurchaseResult.Broadcast(EStoreResult::Restored, Purchase, true);
	}
	if (!Purchases.IsEmpty() && GetProfile())
		GetProfile()->Save();
	UpdateSubscriptions(
		[this, Result, Purchases]
		{
			TArray<FStorePurchase> All = Purchases;
			for (const auto& [Product, Record] : GetProfile()->GetSubscriptions())
			{
				if (IsSubscriptionActive(PG2StoreSubscriptions::ParseProduct(Product).Type))
					All.Add(MakePurchase(Product));
			}
			OnRestoreFinished.Broadcast(Result, All);
		});
}

const FStoreItemData* UPG2ControllerStore::FindPack(const FString& ProductId) const
{
	const auto IsSoldAsIt = [&ProductId](const FStoreItemData& Pack)
	{
		return Pack.GetAllProductIds().ContainsByPredicate(
			[&ProductId](const FString& Id) { return ProductId == Id || ProductId.EndsWith(TEXT(".") + Id); });
	};
	const FString Chosen = GetProfile() ? ReadChoice(*GetProfile(), ProductId).Name : FString();
	const FStoreItemData* Pack = Products.FindByPredicate(
		[&](const FStoreItemData& Each) { return Each.StoreItemId == Chosen && IsSoldAsIt(Each); });
	return Pack ? Pack : Products.FindByPredicate(IsSoldAsIt);
}

void UPG2ControllerStore::GiveProduct(const FStorePurchase& Purchase, bool bRestored)
{
	UPG2PlayerProfile* Profile = GetProfile();
	// Nobody gets the same thing twice by asking for what he has.
	if (!Profile || (bRestored && Profile->IsProductPurchased(Purchase.ProductId)))
		return;
	const FStoreSubscriptionProduct Subscription = PG2StoreSubscriptions::ParseProduct(Purchase.ProductId);
	UPG2ControllerDoubleOffer* DoubleOffer = GameInstance->GetControllerDoubleOffer();
	UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers();
	const FString PairName = UPG2ControllerDoubleOffer::ExtractOfferName(Purchase.ProductId);
	const FChosenProduct Choice = ReadChoice(*Profile, Purchase.ProductId);
	if (Subscription.bSubscription)
	{
		RecordSubscription(Purchase, Subscription.Type);
		WelcomeMember(Purchase, Subscription.Type);
	}
	else if (const FStoreItemData* Pack = FindPack(Purchase.ProductId))
		GivePack(*Pack);
	else if (DoubleOffer && !PairName.IsEmpty())
		DoubleOffer->GrantOffer(PairName, DoubleOffer->FindDiscountIndex(PairName, Purchase.ProductId), bRestored);
	else if (Offers && !bRestored && !Choice.Contents.IsEmpty())
		Offers->GrantOffer(Choice.Name, Choice.Contents);
	else if (Offers)
		Offers->GrantStoreOfferContents(Purchase.ProductId, bRestored);

	Profile->AddPurchasedProduct(Purchase.ProductId);
	if (!bRestored && !Purchase.CurrencyCode.IsEmpty())
		Profile->SetLastPurchaseCurrencyCode(Purchase.CurrencyCode);
}

void UPG2ControllerStore::GivePack(const FStoreItemData& Pack)
{
	const UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	const ECurrencyType Currency = Packs ? Packs->GetPackCurrency(Pack) : ECurrencyType::ECT_None;
	// Reports tell tokens for the road apart by where they come from.
	const bool bRoadToken = Currency == ECurrencyType::ECT_RoadToGloryToken;
	GetPlayerPurse(*GameInstance)
		.AddCurrency(Pack.GetFullAmount(), Currency, true, bRoadToken ? TEXT("RoadToGloryTokenIap") : PurchaseSource,
			bRoadToken ? FString() : Pack.StoreItemId);
	UPG2VipManager::GivePoints(*GameInstance, Pack.VipPoints);
}

bool UPG2ControllerStore::BuyWithInGameMoney(const FStoreItemData& Pack)
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile || !Pack.IsSoldForGameMoney())
		return false;
	if (!GetPlayerPurse(*GameInstance)
			 .SpendCurrencyWithEvent(Pack.GetGamePrice(), Pack.GetGameCurrency(), Pack.StoreItemId))
		return false;
	GivePack(Pack);
	return true;
}
