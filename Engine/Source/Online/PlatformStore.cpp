#include "Online/PlatformStore.h"

#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "World/Ticker.h"

#include <random>

namespace
{
const FAutoConsoleCommand SellCommand(TEXT("store.Sell"),
	TEXT("What can be bought for money: PRODUCT PRICE, or nothing to close the store"),
	[](const TArray<FString>& Words)
	{
		if (Words.Num() < 2)
			FScriptedStore::Get().Products.Empty();
		else
			FScriptedStore::Get().Products.Add({Words[0], FCString::Atof(*Words[1]), TEXT("USD")});
	});

const FAutoConsoleCommand AnswerCommand(TEXT("store.Answer"), TEXT("How purchases end: 1 well, 2 badly, 3 cancelled"),
	[](const TArray<FString>& Words)
	{ FScriptedStore::Get().Answer = static_cast<EStoreResult>(Words.IsEmpty() ? 1 : FCString::Atoi(*Words[0])); });

/** All transactions, each with its product and whether it is open. */
class FBooks
{
public:
	FBooks()
	{
		const TSharedPtr<FJsonObject> Saved = FPaths::FileExists(Path) ? LoadJsonFile(Path) : nullptr;
		Entries = Saved ? Saved : MakeShared<FJsonObject>();
	}

	TArray<FStoreTransaction> GetTransactions(bool bOnlyOpen) const
	{
		TArray<FStoreTransaction> Found;
		for (const auto& [Id, Entry] : Entries->Values)
		{
			const TSharedPtr<FJsonObject> Transaction = Entry->AsObject();
			if (!bOnlyOpen || Transaction->GetBoolField(TEXT("Open")))
				Found.Add({Id, Transaction->GetStringField(TEXT("Product"))});
		}
		return Found;
	}

	void Write(const FStoreTransaction& Transaction, bool bOpen) const
	{
		const TSharedPtr<FJsonObject> Entry = MakeShared<FJsonObject>();
		Entry->SetStringField(TEXT("Product"), Transaction.ProductId);
		Entry->SetBoolField(TEXT("Open"), bOpen);
		Entries->SetObjectField(Transaction.Id, Entry);
		SaveJsonFile(Path, Entries);
	}

private:
	FString Path = FPaths::ProjectSavedDir() + TEXT("Private/PlatformStore.json");
	TSharedPtr<FJsonObject> Entries;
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
	{
		Transaction.Id = MakeTransactionId();
		FBooks().Write(Transaction, true);
	}
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Result, Transaction); });
}

void FScriptedStore::QueryOpenTransactions(const FOnStoreTransactions& OnDone)
{
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(FBooks().GetTransactions(true)); });
}

void FScriptedStore::FinishTransaction(const FString& TransactionId)
{
	const FBooks Books;
	for (const FStoreTransaction& Transaction : Books.GetTransactions(true))
	{
		if (Transaction.Id == TransactionId)
			Books.Write(Transaction, false);
	}
}

void FScriptedStore::Restore(const FOnStoreRestore& OnDone)
{
	TArray<FString> Ids;
	for (const FStoreTransaction& Transaction : FBooks().GetTransactions(false))
		Ids.AddUnique(Transaction.ProductId);
	const EStoreResult Result = Products.IsEmpty() ? EStoreResult::Failed : EStoreResult::Restored;
	FTicker::GetCoreTicker().ExecuteNextTick([=] { OnDone.ExecuteIfBound(Result, Ids); });
}
