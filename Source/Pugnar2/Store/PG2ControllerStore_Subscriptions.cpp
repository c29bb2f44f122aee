#include "Store/PG2ControllerStore.h"

#include "Club/PG2ControllerPopupSubscriptionWidgets.h"
#include "Core/Console.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Club/PG2PopupSubscription.h"
#include "Club/PG2PopupSubscriptionWidget.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/ServerTime.h"
#include "Store/PG2StoreUtils.h"
#include "Store/PG2VipManager.h"
#include "Store/ProductName.h"
#include "World/Engine.h"

// What members of the club get, and the popups in which one joins.

namespace
{
constexpr int32 PeriodCount = 3;
constexpr const TCHAR* PeriodNames[PeriodCount] = {TEXT("Weekly"), TEXT("Monthly"), TEXT("Yearly")};
/** The next period may have been paid for while the platform's store couldn't be asked. */
constexpr int64 GraceSeconds = 3 * SecondsPerDay;

int32 GetPeriod(int32 Type)
{
	return Type - PG2StoreSubscriptions::GetGroupOfType(Type) - 1;
}

const FAutoConsoleCommand ShowCommand(TEXT("ShowSubscription"), TEXT("Opens the popup of the club"),
	[](const TArray<FString>&)
	{
		const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
		if (Game && Game->GetControllerStore())
			Game->GetControllerStore()->ShowSubscriptionPopup(TEXT("Console"));
	});
}

FString UPG2ControllerStore::GetSubscriptionPrice(int32 Type, float Factor) const
{
	const FStorePriceBuffer* Price = FindPlan(Type);
	return Price ? FText::AsCurrency(FCString::Atof(*Price->Price) * Factor, Price->CurrencyCode).ToString()
				 : FString();
}

FString UPG2ControllerStore::GetIntroductoryPrice(int32 Type, int32& OutPeriods) const
{
	const FStorePriceBuffer* Price = FindPlan(Type);
	OutPeriods = Price ? Price->IntroductoryPeriods : 0;
	return Price ? Price->IntroductoryPrice : FString();
}

FStoreSubscriptionProduct UPG2ControllerStore::GetSubscriptionProduct(int32 Type) const
{
	const FStorePriceBuffer* Price = FindPlan(Type);
	return PG2StoreSubscriptions::ParseProduct(
		Price ? Price->ProductIdentifier : PG2StoreSubscriptions::GetProductId(Type));
}

bool UPG2ControllerStore::HasBeenMember(int32 Type) const
{
	return std::ranges::any_of(GetProfile()->GetSubscriptions(),
		[Group = PG2StoreSubscriptions::GetGroupOfType(Type)](const auto& Entry)
		{ return PG2StoreSubscriptions::IsProductOfType(Entry.Key, Group); });
}

bool UPG2ControllerStore::IsClubMember() const
{
	return GetSubscriptionGroups().ContainsByPredicate([this](int32 Group) { return IsSubscriptionActive(Group); });
}

bool UPG2ControllerStore::IsClubOpen() const
{
	return GetSubscriptionGroups().ContainsByPredicate(
		[this](int32 Group) { return GetSubscriptionConfig(Group).bCanBuySubscription; });
}

bool UPG2ControllerStore::IsPlanOnSale(int32 Group, int32 Period) const
{
	const FStoreSubscriptionConfig& Config = GetSubscriptionConfig(Group);
	const bool OnSale[PeriodCount] = {
		Config.bWeeklySubscriptionAvailable, Config.bMonthlySubscriptionAvailable, Config.bYearlySubscriptionAvailable};
	return Period >= 0 && Period < PeriodCount && OnSale[Period]
		&& IsPlanInTimeframe(
			PG2StoreSubscriptions::GetConfigSection(Group), FString(PeriodNames[Period]).ToUpper() + TEXT("_"));
}

// --- How long they last

bool UPG2ControllerStore::IsSubscriptionActive(int32 Type) const
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile)
		return false;
	const int64 Now = GetReceiptTimestamp();
	const int32 Wanted = Type == StoreSubscription_None ? StoreSubscription_Any : Type;
	for (const auto& [Product, Record] : Profile->GetSubscriptions())
	{
		if (Record.bValid && Record.ValidUntil + GraceSeconds > Now
			&& PG2StoreSubscriptions::IsProductOfType(Product, Wanted))
			return true;
	}
	return false;
}

void UPG2ControllerStore::Tick(float)
{
	constexpr int64 SecondsBetweenQuestions = 60;
	if (!GetProfile())
		return;
	GetProfile()->bUnlimitedCondition = IsMicroSubscriptionActive();
	FinishDelivered();
	const int64 Now = GetReceiptTimestamp();
	if (FMath::Abs(Now - LastQuestion) < SecondsBetweenQuestions)
		return;
	const TMap<FString, FPurchaseRecord>& Records = GetProfile()->GetSubscriptions();
	const bool bDoubtful = std::ranges::any_of(Records,
		[this, Now](const auto& Entry)
		{
			const FPurchaseRecord& Record = Entry.Value;
			// It may have been renewed, also while the device slept for weeks, or have ended early by a clock that was
			// ahead.
			return Record.bValid
				? Record.ValidUntil <= Now && Record.ValidUntil + GraceSeconds > FMath::Min(Now, LastAnswer)
				: Record.ValidUntil > Now;
		});
	if (!bDoubtful)
		return;
	LastQuestion = Now;
	UpdateSubscriptions([] {});
}

FPurchaseRecord& UPG2ControllerStore::GetSubscriptionRecord(const FString& ProductId) const
{
	TMap<FString, FPurchaseRecord>& Records = GetProfile()->GetSubscriptions();
	for (auto& [Product, Record] : Records)
	{
		if (IsSameProduct(Product, ProductId))
			return Record;
	}
	return Records.Add(GetProductName(ProductId));
}

void UPG2ControllerStore::RecordSubscription(const FStorePurchase& Purchase, int32 Type)
{
	FPurchaseRecord& Record = GetSubscriptionRecord(Purchase.ProductId);
	const int64 Now = GetReceiptTimestamp();
	Record.ProductId = Purchase.ProductId;
	Record.Price = Purchase.Price;
	Record.Currency = Purchase.CurrencyCode;
	Record.ValidUntil = FMath::Max(Record.ValidUntil, Now) + PG2StoreSubscriptions::GetPeriodDays(Type) * SecondsPerDay;
	Record.bValid = true;
	NotePlan(Type);
	// A free trial is shorter, say.
	UpdateSubscriptions([] {});
}

void UPG2ControllerStore::UpdateSubscriptions(const TFunction<void()>& OnDone)
{
	const auto OnAnswer = [this, OnDone](const TArray<FStoreSubscription>& Subscriptions)
	{
		// Whoever has been a member hears of that, at least, once the store is there.
		if (!Subscriptions.IsEmpty())
			LastAnswer = GetReceiptTimestamp();
		// Of several purchases of one plan, the last counts.
		TMap<FString, FStoreSubscription> Latest;
		for (const FStoreSubscription& Each : Subscriptions)
		{
			FStoreSubscription& Known = Latest.FindOrAdd(Each.ProductId);
			Known = Each.Until > Known.Until ? Each : Known;
		}
		for (const auto& [ProductId, Subscription] : Latest)
			OnSubscriptionKnown(Subscription);
		OnDone();
	};
	IPlatformStore::Get().QuerySubscriptions(FOnStoreSubscriptions::CreateWeakLambda(this, OnAnswer));
}

void UPG2ControllerStore::OnSubscriptionKnown(const FStoreSubscription& Subscription)
{
	const int32 Type = PG2StoreSubscriptions::ParseProduct(Subscription.ProductId).Type;
	if (!GetProfile() || Type == StoreSubscription_None)
		return;
	const bool bRuns = Subscription.Until > GetReceiptTimestamp();
	const bool bWasActive = IsSubscriptionActive(Type);
	// Long gone, and perhaps another profile's.
	if (!bWasActive && !bRuns)
		return;
	// Whoever is in the ring when it ends boxes as a member to the last bell.
	if (!bRuns && GameInstance->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight))
		return;
	FPurchaseRecord& Record = GetSubscriptionRecord(Subscription.ProductId);
	if (Record.bValid == bRuns && Record.ValidUntil == Subscription.Until)
		return;
	const FStorePurchase Purchase = MakePurchase(Subscription.ProductId);
	const bool bNewHere = !bWasActive && Record.ValidUntil == 0;
	Record.ProductId = Purchase.ProductId;
	Record.ValidUntil = Subscription.Until;
	Record.bValid = bRuns;
	if (bNewHere)
		Enrol(Purchase, Type);
	NotePlan(Type);
	GetProfile()->Save();
}

void UPG2ControllerStore::NotePlan(int32 Type) const
{
	// Not only in the next frame: screens ask as soon as they hear of the purchase.
	GetProfile()->bUnlimitedCondition = IsMicroSubscriptionActive();
	const int32 Group = PG2StoreSubscriptions::GetGroupOfType(Type);
	if (Group == StoreSubscription_None)
		return;
	for (int32 Period = 0; Period < PeriodCount; ++Period)
	{
		if (IsSubscriptionActive(PG2StoreSubscriptions::GetTypeForPeriod(Group, Period)))
			GetProfile()->SetStoreString(PG2StoreSubscriptions::GetGroupCode(Group), PeriodNames[Period]);
	}
}

int32 UPG2ControllerStore::GetMemberPeriod(int32 Group) const
{
	const FString Plan = GetProfile()->FindNamedValue(PG2StoreSubscriptions::GetGroupCode(Group));
	for (int32 Period = PeriodCount - 1; Period > 0; --Period)
	{
		if (Plan == PeriodNames[Period])
			return Period;
	}
	return 0;
}

// --- What members get

void UPG2ControllerStore::Enrol(const FStorePurchase& Purchase, int32 Type)
{
	const FString Group = PG2StoreSubscriptions::GetGroupCode(Type);
	if (Type == StoreSubscription_Micro || Type == StoreSubscription_Micro_Old)
		GetProfile()->SetMicroSubscriptionBought(true);
	if (Group.IsEmpty())
		return;
	UPG2PlayerProfile& Profile = *GetProfile();
	Profile.SetStoreFloat(Group, Purchase.Price);
	Profile.SetSubscriptionPurchaseText(Group, Purchase.CurrencyCode);
	Profile.SetSubscriptionStatus(Group, TEXT("Success"));
	const FString& Boxer = GetSubscriptionConfig(PG2StoreSubscriptions::GetGroupOfType(Type)).BoxerBodyId;
	PG2StoreUtils::GrantReward(
		GetPlayerPurse(*GameInstance), TEXT("Item ") + Boxer, TEXT("Subscription"), {.bWear = true});
	// With a set of his own.
	const FCustomizable* Body = GameInstance->GetControllerItems()->FindItem(Boxer);
	if (Body && !Body->SetUID.IsEmpty())
		PG2StoreUtils::GrantReward(
			GetPlayerPurse(*GameInstance), TEXT("Set ") + Body->SetUID[0], TEXT("Subscription"), {.bWear = true});
}

TArray<const FCustomizable*> UPG2ControllerStore::GetClubBoxers() const
{
	TArray<const FCustomizable*> Boxers;
	for (const int32 Group : GetSubscriptionGroups())
	{
		if (IsSubscriptionActive(Group))
			Boxers.Add(GameInstance->GetControllerItems()->FindItem(GetSubscriptionConfig(Group).BoxerBodyId));
	}
	Boxers.Remove(nullptr);
	return Boxers;
}

void UPG2ControllerStore::GiveClubBoxers(UPG2FighterProfile& Fighter) const
{
	const UPG2ControllerItems& Items = *GameInstance->GetControllerItems();
	for (const FCustomizable* Boxer : GetClubBoxers())
	{
		for (const FCustomizable* Each : Items.GetWithClothes(*Boxer))
		{
			if (!Fighter.HasItem(Each->Category, Each->ItemUID))
				Fighter.AddInventoryItem(Each->Category, Each->ItemUID);
		}
	}
}

void UPG2ControllerStore::WelcomeMember(const FStorePurchase& Purchase, int32 Type)
{
	Enrol(Purchase, Type);
	if (PG2StoreSubscriptions::GetGroupCode(Type).IsEmpty())
		return;
	const int32 Period = GetPeriod(Type);
	const FStoreSubscriptionConfig& Config = GetSubscriptionConfig(Type);
	ExtendSubscription(Type);
	if (Config.bVipPointsReceiving)
		UPG2VipManager::GivePoints(*GameInstance, Config.GetVipPoints(Period));
	const bool bBonus = GiveSubscriptionBonus(Period);
	PopupReport::Send(*GameInstance, TEXT("subscription.purchase"),
		{.Texts = {{TEXT("subscriptionFrom"), SubscriptionPlace},
			 {TEXT("subscriptionPeriod"), FString(TEXT("Purchase")) + PeriodNames[Period]},
			 {TEXT("subscriptionBonus"), bBonus ? TEXT("true") : TEXT("false")}},
			.Floats = {{TEXT("subscriptionPriceUSD"), Purchase.PriceInDollars}}});
}

bool UPG2ControllerStore::CanClaimSubscriptionReward(int32 Group) const
{
	int64 Now = 0;
	if (!GetProfile() || !GetServerTime(Now))
		return false;
	const FString Code = PG2StoreSubscriptions::GetGroupCode(Group);
	const int64 Today = Now / SecondsPerDay;
	return GetSubscriptionConfig(Group).bDebugClaim
		|| (IsSubscriptionActive(Group)
			&& GetProfile()->GetPastMoment(TEXT("ClubClock") + Code, GetProfile()->FindNamedCounter(Code), Today) < Today);
}

bool UPG2ControllerStore::ClaimSubscriptionReward(int32 Group, const TArray<FString>& Rewards, bool bNewMember)
{
	const TCHAR* const Source = TEXT("Subscription");
	int64 Now = 0;
	if ((!bNewMember && !CanClaimSubscriptionReward(Group)) || !GetServerTime(Now))
		return false;
	UPG2PlayerProfile& Profile = *GetProfile();
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	for (const FString& Reward : Rewards)
		PG2StoreUtils::GrantReward(Purse, Reward, Source);

	const FString Code = PG2StoreSubscriptions::GetGroupCode(Group);
	const int32 Count = Profile.GetSubscriptionClaimCount(Code);
	Profile.SetStoreInt(Code, static_cast<int32>(Now / SecondsPerDay));
	Profile.SetSubscriptionClaimCount(Code, Count + 1);
	Profile.Save();
	PopupReport::Send(*GameInstance, TEXT("subscription.dailyReward"),
		{.Texts = {{TEXT("subscriptionPeriod"), Profile.FindNamedValue(Code)}}, .Integers = {{TEXT("day"), Count}}});
	if (UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents())
		Events->RegisterEventOccurrence(EGameEvent::SubscriptionReward,
			{{.Name = TEXT("Type"), .StringValue = Profile.FindNamedValue(Code)},
				{.Name = TEXT("Day"), .StringValue = FString::FromInt(Count)}});
	return true;
}

int32 UPG2ControllerStore::GetSecondsToNextReward() const
{
	int64 Now = 0;
	return GetServerTime(Now) ? static_cast<int32>(SecondsPerDay - Now % SecondsPerDay) : 0;
}

// --- The bonus for those who join soon

void UPG2ControllerStore::OpenSubscriptionBonus()
{
	const UPG2ControllerOnlineSettings& Online = *GameInstance->GetControllerOnlineSettings();
	bool bAny = false;
	for (int32 Period = 0; Period < PeriodCount; ++Period)
	{
		const FString Section = FString(TEXT("SubscriptionBonus.")) + PeriodNames[Period];
		const int32 Amount = Online.GetInt(TEXT("RewardAmount"), Section);
		const int32 Minutes = Online.GetInt(TEXT("DurationMinutes"), Section);
		const bool bActive =
			Online.GetString(TEXT("Active"), Section).Equals(TEXT("true")) && Amount > 0 && Minutes > 0;
		const bool bDiamonds = bActive && Online.GetString(TEXT("Currency"), Section) == TEXT("hc");
		GetProfile()->SetSubscriptionBonus(Period, bDiamonds, bActive ? Amount : 0, bActive ? Minutes : 0);
		bAny |= bActive;
	}
	if (bAny)
		GetProfile()->StartSubscriptionBonusWindow();
}

int32 UPG2ControllerStore::GetSubscriptionBonus(int32 Period) const
{
	UPG2PlayerProfile& Profile = *GetProfile();
	return Profile.IsSubscriptionBonusGranted() || Profile.GetSubscriptionBonusRemaining(Period) <= 0
		? 0
		: Profile.GetSubscriptionBonusAmount(Period);
}

bool UPG2ControllerStore::GiveSubscriptionBonus(int32 Period)
{
	const int32 Amount = GetSubscriptionBonus(Period);
	if (Amount < 1)
		return false;
	const bool bDiamonds = GetProfile()->IsSubscriptionBonusHardCurrency(Period);
	GetPlayerPurse(*GameInstance)
		.AddCurrency(
			Amount, bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins, true, TEXT("SubscriptionBonus"));
	GetProfile()->SetSubscriptionBonusGranted();
	return true;
}

// --- The popups

void UPG2ControllerStore::ShowSubscriptionPopup(const FString& Where)
{
	const TArray<int32> Joined =
		GetSubscriptionGroups().FilterByPredicate([this](int32 Group) { return IsSubscriptionActive(Group); });
	// Whoever pays for two gets both gifts, one after the other.
	const int32* Due = Joined.FindByPredicate([this](int32 Group) { return CanClaimSubscriptionReward(Group); });
	if (!Joined.IsEmpty())
		return OpenSubscriptionPopup(Where, Due ? *Due : Joined[0], true);
	const bool bSecondGroup = !GetSubscriptionConfig(StoreSubscription_A).bCanBuySubscription
		&& GetSubscriptionConfig(StoreSubscription_D).bCanBuySubscription;
	OpenSubscriptionPopup(Where, bSecondGroup ? StoreSubscription_D : StoreSubscription_A, false);
}

void UPG2ControllerStore::OpenSubscriptionPopup(const FString& Where, int32 Group, bool bOwned)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2PopupController* Popups = HUD ? HUD->GetPopupController() : nullptr;
	if (!Popups || Popups->IsPopupOfClassShown(UPG2PopupSubscription::StaticClass()))
		return;
	SubscriptionPlace = Where;
	TriggerQuery();
	if (!GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("UMGVersion_Enabled"), TEXT("Subscription.Config")))
		return UPG2PopupSubscription::Create(Popups, Group, Where)->Open();
	const UPG2ControllerPopupSubscriptionWidgets* Classes = GameInstance->GetControllerPopupSubscriptionWidgets();
	UClass* Class = Group == StoreSubscription_A ? Classes->PopupSubscriptionWidget_A
		: Group == StoreSubscription_D			 ? Classes->PopupSubscriptionWidget_D
												 : nullptr;
	if (!Class || Popups->IsPopupOfClassShown(Class))
		return;
	auto* Popup = UPG2PopupWidget::Make<UPG2PopupSubscriptionWidget>(HUD, Class);
	if (!Popup)
		return;
	Popup->Init(Group, bOwned, Where);
	Popup->Present();
}

bool UPG2ControllerStore::ShowSubscriptionRewardIfDue()
{
	if (std::exchange(bSkipNextPopup, false) || bRewardReminded)
		return false;
	for (const int32 Group : GetSubscriptionGroups())
	{
		if (!GetSubscriptionConfig(Group).bDailyRewardsReceiving || !IsSubscriptionActive(Group)
			|| !CanClaimSubscriptionReward(Group))
			continue;
		bRewardReminded = true;
		OpenSubscriptionPopup(TEXT("CareerMapPopup"), Group, true);
		return true;
	}
	return false;
}
