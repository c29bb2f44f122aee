#pragma once

#include "Core/Array.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

/** How the store answered a request. Statistics know the numbers. */
enum class EStoreResult : int32
{
	Unknown,
	Success,
	Failed,
	Cancelled,
	Invalid,
	NotAllowed,
	Restored,
	AlreadyOwned
};

/** Whether the player has now what was asked for. */
constexpr bool IsStoreSuccess(EStoreResult Result)
{
	return Result == EStoreResult::Success || Result == EStoreResult::Restored || Result == EStoreResult::AlreadyOwned;
}

/** Something that is sold for money. */
struct FStoreProduct
{
	FString ProductId;
	float Price = 0.0f;
	FString CurrencyCode;
	/** Of a subscription: it is paid for again when they are over. */
	int32 PeriodDays = 0;
	/** It may cost less for the first periods. */
	float IntroductoryPrice = 0.0f;
	int32 IntroductoryPeriods = 0;
};

/** What the player has subscribed to, now or earlier. */
struct FStoreSubscription
{
	FString ProductId;
	/** Seconds since 1970. Renewals, refunds and the player himself move it. */
	int64 Until = 0;
};

/** Money that has been paid. The transaction is open until the game says that the player got something for it. */
struct FStoreTransaction
{
	FString Id;
	FString ProductId;
};

DECLARE_DELEGATE_TwoParams(FOnStoreProducts, EStoreResult Result, const TArray<FStoreProduct>& Products);
/** The transaction has no identifier when nothing was paid. */
DECLARE_DELEGATE_TwoParams(FOnStorePurchase, EStoreResult Result, const FStoreTransaction& Transaction);
DECLARE_DELEGATE_OneParam(FOnStoreTransactions, const TArray<FStoreTransaction>& Transactions);
DECLARE_DELEGATE_OneParam(FOnStoreSubscriptions, const TArray<FStoreSubscription>& Subscriptions);
DECLARE_DELEGATE_TwoParams(FOnStoreRestore, EStoreResult Result, const TArray<FString>& ProductIds);

/** The shop of the device's maker, where players pay with money. It answers on a later frame. */
class IPlatformStore
{
public:
	virtual ~IPlatformStore() = default;

	static IPlatformStore& Get();

	virtual void QueryProducts(const TArray<FString>& ProductIds, const FOnStoreProducts& OnDone) = 0;
	virtual void Buy(const FString& ProductId, const FOnStorePurchase& OnDone) = 0;
	/** From earlier runs, too: the game may have ended right after the player paid. */
	virtual void QueryOpenTransactions(const FOnStoreTransactions& OnDone) = 0;
	virtual void FinishTransaction(const FString& TransactionId) = 0;
	/** Nothing while the store can't be reached. */
	virtual void QuerySubscriptions(const FOnStoreSubscriptions& OnDone) = 0;
	/** Its own page, where the player changes and ends them. */
	virtual void ShowSubscriptions() = 0;
	/** What the player bought for good, on this device or another. */
	virtual void Restore(const FOnStoreRestore& OnDone) = 0;
};

/**
 * Stands in for the store. It sells nothing until "store.Sell PRODUCT PRICE" puts something on its shelves, or
 * "store.Sell PRODUCT PRICE DAYS" a subscription; "store.Answer NUMBER" is how purchases end from then on. Its books
 * lie beside the game's saves.
 */
class FScriptedStore : public IPlatformStore
{
public:
	static FScriptedStore& Get();

	TArray<FStoreProduct> Products;
	EStoreResult Answer = EStoreResult::Success;

	void Reset() { *this = FScriptedStore(); }
	/** What the game has stopped waiting for is paid after all: parents agree late, and banks are slow. */
	void Approve(const FString& ProductId);
	/** The player doesn't want his subscription to go on after what he has paid for. */
	void Cancel(const FString& ProductId);
	/** The money goes back, and with it everything that the player had for it. */
	void Refund(const FString& ProductId);

	virtual void QueryProducts(const TArray<FString>& ProductIds, const FOnStoreProducts& OnDone) override;
	virtual void Buy(const FString& ProductId, const FOnStorePurchase& OnDone) override;
	virtual void QueryOpenTransactions(const FOnStoreTransactions& OnDone) override;
	virtual void FinishTransaction(const FString& TransactionId) override;
	virtual void QuerySubscriptions(const FOnStoreSubscriptions& OnDone) override;
	virtual void ShowSubscriptions() override;
	virtual void Restore(const FOnStoreRestore& OnDone) override;

private:
	/** Writes it into the books, and gives the number of the transaction. */
	FString Sell(const FString& ProductId) const;
};
