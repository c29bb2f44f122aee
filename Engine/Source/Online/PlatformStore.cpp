#include "Online/PlatformStore.h"

#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "World/Ticker.h"

#include <random>

DEFINE_LOG_CATEGORY_STATIC(LogStore, Log, All);

namespace
{
const FAutoConsoleCommand SellCommand(TEXT("store.Sell"),
	TEXT("What can be bought for money: PRODUCT PRICE, with the DAYS of a subscription, and its PRICE for the first "
		 "PERIODS; nothing closes the store"),
	[](const TArray<FString>& Words)
	{
		if (Words.Num() < 2)
			FScriptedStore::Get().Products.Empty();
		else
		{
			const auto GetNumber = [&Words](int32 Index)
			{ return Words.IsValidIndex(Index) ? FCString::Atof(*Words[Index]) : 0.0f; };
			FScriptedStore::Get().Products.Add({Words[0], GetNumber(1), TEXT("USD"), static_cast<int32>(GetNumber(2)),
				GetNumber(3), static_cast<int32>(GetNumber(4))});
		}
	});

const FAutoConsoleCommand AnswerCommand(TEXT("store.Answer"),
	TEXT("How purchases end: 1 well, 2 badly, 3 cancelled, 6 restored, 7 had already"),
	[](const TArray<FString>& Words)
	{ FScriptedStore::Get().Answer = static_cast<EStoreResult>(Words.IsEmpty() ? 1 : FCString::Atoi(*Words[0])); });

/** Does something to a product. */
TFunction<void(const TArray<FString>&)> ForProduct(void (FScriptedStore::*Action)(const FString&))
{
	return [Action](const TArray<FString>& Words)
	{
		if (!Words.IsEmpty())
			(FScriptedStore::Get().*Action)(Words[0]);
	};
}

const FAutoConsoleCommand ApproveCommand(
	TEXT("store.Approve"), TEXT("PRODUCT is paid for late"), ForProduct(&FScriptedStore::Approve));
const FAutoConsoleCommand CancelCommand(
	TEXT("store.Cancel"), TEXT("The subscription PRODUCT isn't renewed"), ForProduct(&FScriptedStore::Cancel));
const FAutoConsoleCommand RefundCommand(
	TEXT("store.Refund"), TEXT("The money for PRODUCT goes back"), ForProduct(&FScriptedStore::Refund));

/** One purchase. */
struct FBookEntry
{
	FString Id;
	FString ProductId;
	/** The game hasn't said yet that the player got something for it. */
	bool bOpen = false;
	/** Seconds since 1970. */
	int64 Bought = 0;
	int32 PeriodDays = 0;
	/** 0 as long as it is renewed. */
	int64 End = 0;

	/** Of what is paid for by now. */
	int64 GetUntil() const
	{
		constexpr int64 SecondsPerDay = 86400;
		const int64 Period = PeriodDays * SecondsPerDay;
		const int64 Passed = FMath::Max<int64>(FClock::GetUtc().ToUnixTimestamp() - Bought, 0);
		return End != 0 ? End : Bought + (Passed / Period + 1) * Period;
	}
};

class FBooks
{
public:
	TArray<FBookEntry> Entries;

	FBooks()
	{
		const TSharedPtr<FJsonObject> Saved = FPaths::FileExists(Path) ? LoadJsonFile(Path) : nullptr;
		if (!Saved)
			return;
		for (const auto& [Id, Value] : Saved->Values)
		{
			const TSharedPtr<FJsonObject> Entry = Value->AsObject();
			Entries.Add({Id, Entry->GetStringField(TEXT("Product")), Entry->GetBoolField(TEXT("Open")),
				Entry->GetInt64Field(TEXT("Bought")), Entry->GetIntegerField(TEXT("PeriodDays")),
				Entry->GetInt64Field(TEXT("End"))});
		}
	}

	void Save() const
	{
		const TSharedPtr<FJsonObject> Saved = MakeShared<FJsonObject>();
		for (const FBookEntry& Each : Entries)
		{
			const TSharedPtr<FJsonObject> Entry = MakeShared<FJsonObject>();
			Entry->SetStringField(TEXT("Product"), Each.ProductId);
			Entry->SetBoolField(TEXT("Open"), Each.bOpen);
			Entry->SetNumberField(TEXT("Bought"), Each.Bought);
			Entry->SetNumberField(TEXT("PeriodDays"), Each.PeriodDays);
			Entry->SetNumberField(TEXT("End"), Each.End);
			Saved->SetObjectField(Each.Id, Entry);
		}
		SaveJsonFile(Path, Saved);
	}

private:
	FString Path = FPaths::ProjectSavedDir() + TEXT("Private/PlatformStore.json");
};

/** Never twice, also when the game's own chance begins anew. */
FString MakeTransactionId()
{
	std::random_device Random;
	return FString::Printf(TEXT("%08X%08X%08X"), Random(), Random(), Random());
}
}

IPlatformStore& IPlatformStore::Get()
{
	return FScriptedStore::Get();
}

FScriptedStore& FScriptedStore::Get()
{
	static FScriptedStore Store;
	return Store;
}

void FScriptedStore::QueryProducts(const TArray<FString>& ProductIds, const FOnStoreProducts& OnDone)
{
	const TArray<FStoreProduct> Found = Products.FilterByPredicate(
		[&ProductIds](const FStoreProduct& Product) { return ProductIds.Contains(Product.ProductId); });
	const EStoreResult Result = Found.IsEmpty() ? EStoreResult::Failed : EStoreResult::Success;
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Result, Found); });
}

void FScriptedStore::Buy(const FString& ProductId, const FOnStorePurchase& OnDone)
{
	const bool bSold =
		Products.ContainsByPredicate([&](const FStoreProduct& Product) { return Product.ProductId == ProductId; });
	const EStoreResult Result = bSold ? Answer : EStoreResult::Failed;
	FStoreTransaction Transaction{FString(), ProductId};
	if (Result == EStoreResult::Success)
		Transaction.Id = Sell(ProductId);
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Result, Transaction); });
}

FString FScriptedStore::Sell(const FString& ProductId) const
{
	const FStoreProduct* Product =
		Products.FindByPredicate([&](const FStoreProduct& Each) { return Each.ProductId == ProductId; });
	FBooks Books;
	Books.Entries.Add(
		{MakeTransactionId(), ProductId, true, FClock::GetUtc().ToUnixTimestamp(), Product ? Product->PeriodDays : 0});
	Books.Save();
	return Books.Entries.Last().Id;
}

void FScriptedStore::Approve(const FString& ProductId)
{
	Sell(ProductId);
}

void FScriptedStore::Cancel(const FString& ProductId)
{
	FBooks Books;
	for (FBookEntry& Entry : Books.Entries)
	{
		if (Entry.ProductId == ProductId && Entry.PeriodDays > 0)
			Entry.End = Entry.GetUntil();
	}
	Books.Save();
}

void FScriptedStore::Refund(const FString& ProductId)
{
	FBooks Books;
	for (FBookEntry& Entry : Books.Entries)
	{
		if (Entry.ProductId == ProductId)
			Entry.End = FClock::GetUtc().ToUnixTimestamp();
	}
	Books.Save();
}

void FScriptedStore::QueryOpenTransactions(const FOnStoreTransactions& OnDone)
{
	FTicker::GetCoreTicker().ExecuteNextTick(
		[=]
		{
			TArray<FStoreTransaction> Open;
			for (const FBookEntry& Entry : FBooks().Entries)
			{
				// A closed store tells nobody.
				if (Entry.bOpen && !Products.IsEmpty())
					Open.Add({Entry.Id, Entry.ProductId});
			}
			OnDone.ExecuteIfBound(Open);
		});
}

void FScriptedStore::FinishTransaction(const FString& TransactionId)
{
	FBooks Books;
	if (FBookEntry* Entry =
			Books.Entries.FindByPredicate([&](const FBookEntry& Each) { return Each.Id == TransactionId; }))
		Entry->bOpen = false;
	Books.Save();
}

void FScriptedStore::QuerySubscriptions(const FOnStoreSubscriptions& OnDone)
{
	TArray<FStoreSubscription> Subscriptions;
	for (const FBookEntry& Entry : FBooks().Entries)
	{
		if (Entry.PeriodDays > 0 && !Products.IsEmpty())
			Subscriptions.Add({Entry.ProductId, Entry.GetUntil()});
	}
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Subscriptions); });
}

void FScriptedStore::ShowSubscriptions()
{
	PG_LOG(LogStore, Log, TEXT("The player sees what he has subscribed to"));
}

void FScriptedStore::Restore(const FOnStoreRestore& OnDone)
{
	TArray<FString> Ids;
	for (const FBookEntry& Entry : FBooks().Entries)
	{
		// Who has his money back has nothing to restore.
		if (Entry.PeriodDays > 0 || Entry.End == 0)
			Ids.AddUnique(Entry.ProductId);
	}
	const EStoreResult Result = Products.IsEmpty() ? EStoreResult::Failed : EStoreResult::Restored;
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Result, Ids); });
}
